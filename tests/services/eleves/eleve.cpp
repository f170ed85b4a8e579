#include "services/interfaces/eleves/eleve.h"

#include "domaine/parametres/configuration.h"
#include "regles/ressources/liens.h"
#include "services/interfaces/eleves/absence.h"
#include "services/interfaces/eleves/responsable.h"
#include "services/interfaces/pedagogie/famille.h"
#include "services/interfaces/ressources/professeur.h"
#include "services/interfaces/ressources/publics.h"
#include "tests/services/creations.h"

namespace {

struct ServiceEleves : BancDeCreations {
  Cardinal eleveNomme(const std::string& nom) { return Cree(eleves.Creer, nom, "A", TDateTime(), false); }
  Cardinal classeNommee(const std::string& nom) { return Cree(service<IServiceClasse>().Creer, nom, nom, 0u); }
  Cardinal tdDe(Cardinal classe, const std::string& nom) {
    const Cardinal partition = Cree(service<IServicePartition>().Creer, nom, classe);
    return Cree(service<IServiceTD>().Creer, nom, nom, partition, false, 0u);
  }
  void inscrit(Cardinal eleve, const TCardinalDynArray& ressources) {
    for (const Cardinal r : ressources) Cree(eleves.InsererDansLaRessource, eleve, r);
  }
  std::string lien(Cardinal a, Cardinal b) const {
    bool obligatoire = false;
    return !ExisteLienPartieAvecObligation(base, a, b, obligatoire) ? "aucun"
           : obligatoire                                            ? "obligatoire"
                                                                    : "facultatif";
  }

  const IServiceEleve& eleves = service<IServiceEleve>();
  const Cardinal lea = eleveNomme("Léa"), tom = eleveNomme("Tom");
};

TEST_F(ServiceEleves, WhatAnotherOneBearsIsRefused) {
  eleves.ModifierNumeroNational(lea, "n1"), eleves.ModifierIdentifiant(lea, "lea"),
      eleves.ModifierIdentifiantCAS(lea, "cas");
  EXPECT_EQ(refuse(eleves.ModifierNumeroNational, tom, "n1"), "Modification impossible");
  EXPECT_EQ(refuse(eleves.ModifierNumeroNational, lea, "N1"), "");
  EXPECT_EQ(eleves.ModifierIdentifiant(tom, "lea"), nullptr);
  EXPECT_EQ(eleves.ModifierIdentifiantCAS(tom, "cas"), nullptr);
  EXPECT_EQ(base.Eleve.Get(tom).Identifiant + base.Eleve.Get(tom).IdentifiantCAS, "");
  eleves.ModifierIdentifiantCAS(tom, "CAS");
  eleves.EffacerIdentifiantCASTableau({lea}, kAnnulerSiErreur);
  EXPECT_EQ(base.Eleve.Get(lea).IdentifiantCAS + base.Eleve.Get(tom).IdentifiantCAS, "CAS");
  EXPECT_EQ(refuse(eleves.ModifierNom, tom, "Léa"), "Modification impossible");
}

TEST_F(ServiceEleves, ADiallingCodeIsKeptAsTheCopiesReadIt) {
  eleves.ModifierTelephonePortableIndicatif(lea, "++32");
  base.ParametresConfiguration.Modifier([](auto& reglages) { reglages.IndicatifSMSDefaut = "+41"; });
  const Cardinal zoe = eleveNomme("Zoé"), martin = Cree(service<IServiceProfesseur>().Creer, "", "Martin", "", 0);
  EXPECT_EQ(base.Eleve.Get(lea).Telephone.Portable.Indicatif, "32");
  EXPECT_EQ(base.Eleve.Get(zoe).Telephone.Portable.Indicatif, "41");
  EXPECT_EQ(base.Ressource.Get(martin).Telephone.Portable.Indicatif, "41");
}

TEST_F(ServiceEleves, ChangesNeedTheirRightAndSMSANumber) {
  eleves.ModifierTelephonePortable(tom, "612345678");
  EXPECT_THAT(EchecsDe(eleves.ModifierReceptionSMSTableau({lea, tom}, true, OOT_ContinuerSiErreur)),
              testing::ElementsAre(lea));
  EXPECT_TRUE(base.Eleve.Get(tom).AvecReceptionSMS);
  EXPECT_NE(refuse(eleves.ModifierCivilite, lea, 0), "");
  EXPECT_EQ(refuse(eleves.ModifierLieu, lea, 0), "");
  const Cardinal classe = classeNommee("A1");
  utilisateur.Refuses = {TypeDroit::ModificationDeEleve, TypeDroit::SuppressionDeEleve,
                         TypeDroit::ModificationDeDiplome};
  EXPECT_EQ(refuse(eleves.ModifierAdresse2, lea, "x"), kSansLeDroit);
  EXPECT_EQ(refuse(eleves.ModifierIdentifiantCAS, lea, "x"), kSansLeDroit);
  EXPECT_EQ(refuse(eleves.InsererDansLaRessource, lea, classe, sortie), kSansLeDroit);
  EXPECT_EQ(refuse(eleves.Supprimer, lea), kSansLeDroit);
}

TEST_F(ServiceEleves, LinksLastAsLongAsAStudentNeedsThem) {
  base.ParametresConfiguration.Modifier([](auto& reglages) { reglages.LienSelonAutresClasses = true; });
  const Cardinal classe = classeNommee("A1"), autre = classeNommee("B1");
  service<IServiceClasse>().ModifierLiensSelonEleves(classe, true);
  const Cardinal td1 = tdDe(classe, "T1"), td2 = tdDe(classe, "T2");
  for (const Cardinal eleve : {lea, tom}) inscrit(eleve, {classe, td1, td2, autre});
  EXPECT_EQ(refuse(eleves.InsererDansLaRessource, lea, td1, sortie), kDejaLa);

  eleves.ModifierDiplome(lea, 0);
  EXPECT_THAT(base.RelationRessourceEleve.NumerosRessourcesDEleveNumero(lea), testing::IsEmpty());
  EXPECT_EQ(lien(td1, td2) + " " + lien(classe, autre), "obligatoire obligatoire");
  for (const bool supprimerLiensAuto : {false, true}) {
    const auto essai = base.CreerTransaction(true);
    eleves.RetirerDeLaRessource(tom, classe, supprimerLiensAuto);
    EXPECT_EQ(lien(td1, td2), supprimerLiensAuto ? "aucun" : "facultatif");
    EXPECT_EQ(lien(classe, autre), "aucun");
  }
  EXPECT_THAT(EchecsDe(eleves.RetirerTableauDeLaRessource({lea, tom}, td1, OOT_ContinuerSiErreur)),
              testing::ElementsAre(lea));
  EXPECT_EQ(eleves.RetirerTableauDuTableauRessources({lea, tom}, {classe, td2}, kAnnulerSiErreur), nullptr);
  EXPECT_THAT(base.RelationRessourceEleve.NumerosRessourcesDEleveNumero(tom), testing::ElementsAre(autre));
}

TEST_F(ServiceEleves, ADeletionTakesAllThatHangsOnHim) {
  const Cardinal classe = classeNommee("A1");
  inscrit(lea, {classe, tdDe(classe, "T1"), Cree(service<IServiceGroupe>().Creer, "G", "G", 0u)});
  service<IServiceAbsenceEleve>().AjouterPeriodeAbsence(lea, 1, 0, 1, 1, true);
  const auto& relations = distant<IServiceRelationEleveResponsable>();
  const Cardinal parent = Cree(distant<IServiceResponsable>().CreerSurModele, TypeResponsable{.Nom = "Père"});
  TypeRelationEleveResponsable relation{.NumeroEleve = lea, .NumeroResponsable = parent, .Niveau = 3};
  EXPECT_EQ(refuse(relations.CreerSurModele, relation, sortie), kHorsContexte);
  relation.Niveau = 2;
  Cree(relations.CreerSurModele, relation);
  const auto& familles = service<IServiceFamille>();
  const Cardinal famille = Cree(familles.Creer, TypeGenresFamilles{GF_Eleves}, "Régime");
  Cree(familles.AjouterSousFamilleAElement, Cree(service<IServiceSousFamille>().Creer, "Interne", famille), GF_Eleves,
       lea);
  familles.EnleverGenre(famille, GF_Eleves);

  EXPECT_EQ(TexteComplet(eleves.SupprimerTous(kAnnulerSiErreur)), "");
  EXPECT_EQ(base.Eleve.NombreArticles(), 0u);
  EXPECT_TRUE(base.Responsable.Existe(parent));
}

TEST_F(BancEcole, AllStudentsCanBeDeleted) {
  using enum TypeOptionOperationTableau;
  EXPECT_EQ(TexteComplet(service<IServiceEleve>().SupprimerTous(OOT_ContinuerSiErreur)), "");
  EXPECT_EQ(base.Eleve.NombreArticles() + base.RelationRessourceEleve.NombreArticles(), 0u);
}

}  // namespace
