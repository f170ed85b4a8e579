#include "services/professeurs/professeur.h"

#include "domaine/cours/matiere.h"
#include "domaine/referentiel/civilite.h"
#include "domaine/referentiel/lieu.h"
#include "domaine/referentiel/pays.h"
#include "domaine/referentiel/province.h"
#include "domaine/ressources/relation_professeur_diplome.h"
#include "domaine/ressources/relation_ressource_matiere.h"
#include "plateforme/textes.h"
#include "regles/numeros.h"
#include "regles/ressources/ressources.h"

namespace {

auto LieuDeLAdresse(TServiceCX& c, Cardinal TypeAdresse::*champ, const TXiClientServeur_& lieux) {
  return Champ(c.Base.Ressource, SousChamp(&TypeRessource::Adresse, champ), Droit(c, TypeDroit::ModificationDeProf),
               EstUnProfesseurModifiable, DesigneOuNul(lieux));
}

// The bound follows the time grid.
auto AuPlusSelonLaGrille(const TBaseXiCX& base, Integer (*borne)(const TBaseXiCX&)) {
  return [&base, borne](const auto&, Cardinal, Integer valeur) { VerifierContexte(valeur <= borne(base)); };
}

void ModifierPrenomDeProfesseur(TServiceCX& c, Cardinal numero, const std::string& prenom) {
  c.Exiger(TypeDroit::ModificationDeProf);
  VerifierModifiable(c.Base.Ressource, numero);
  TypeRessource professeur = c.Base.Ressource.Get(numero);
  if (std::exchange(professeur.Prenom, prenom) == prenom) return;
  VerifierContexte(professeur.Genre == TypeGenreRessource::Professeur);
  RecrireRessourceUnique(c.Base, numero, professeur);
}

IResultat AutoriserLesSMS(TServiceCX& c, Cardinal numero, bool reception) {
  TXiRessource& ressources = c.Base.Ressource;
  c.Exiger(TypeDroit::ModificationDeProf);
  VerifierModifiable(ressources, numero);
  const TypeRessource& professeur = ressources.Get(numero);
  if (reception && !professeur.AvecReceptionSMS && professeur.Telephone.Portable.Numero.empty()) {
    return std::make_shared<TResultatBaseSMSimpossibleSansNoTelephone>(&ressources);
  }
  Champ(ressources, &TypeRessource::AvecReceptionSMS)(numero, reception);
  return nullptr;
}

void DefinirEtatCivil(IServiceProfesseur& s, TServiceCX& c) {
  using R = TypeRessource;
  TBaseXiCX& base = c.Base;
  s.ModifierCivilite = ChampDeProfesseur(c, &R::NumeroCivilite, Designe(base.Civilite));
  s.ModifierCiviliteDuTableau = c.EnTableau(s.ModifierCivilite);
  s.ModifierPrenom = std::bind_front(ModifierPrenomDeProfesseur, std::ref(c));
  s.ModifierNomJF = ChampDeProfesseur(c, &R::NomJF);
  s.ModifierDate = ChampDeProfesseur(c, SousChamp(&R::InfoNaissance, &TypeInfoNaissanceProfesseur::Date));

  s.ModifierAdresse1 = ChampDeProfesseur(c, SousChamp(&R::Adresse, &TypeAdresse::Adresse1));
  s.ModifierAdresse2 = ChampDeProfesseur(c, SousChamp(&R::Adresse, &TypeAdresse::Adresse2));
  s.ModifierAdresse3 = ChampDeProfesseur(c, SousChamp(&R::Adresse, &TypeAdresse::Adresse3));
  s.ModifierAdresse4 = ChampDeProfesseur(c, SousChamp(&R::Adresse, &TypeAdresse::Adresse4));
  s.ModifierCodePostal = ChampDeProfesseur(c, SousChamp(&R::Adresse, &TypeAdresse::CodePostal));
  s.ModifierVille = LieuDeLAdresse(c, &TypeAdresse::Ville, base.Lieu);
  s.ModifierProvince = LieuDeLAdresse(c, &TypeAdresse::NumeroProvince, base.Province);
  s.ModifierPays = LieuDeLAdresse(c, &TypeAdresse::NumeroPays, base.Pays);

  s.ModifierEmail = ChampDeProfesseur(c, &R::Email);
  s.ModifierTelephoneFixe = ChampDeProfesseur(c, SousChamp(&R::Telephone, &TypeTelephoneProfesseur::Fixe));
  s.ModifierTelephonePortable = ChampDeProfesseur(
      c, [](auto& r) -> auto& { return r.Telephone.Portable.Numero; });
  s.ModifierTelephonePortableIndicatif = ChampDeProfesseur(
      c, [](auto& r) -> auto& { return r.Telephone.Portable.Indicatif; });
  s.ModifierTelephonePortableIndicatifTableau = c.EnTableau(s.ModifierTelephonePortableIndicatif);
  s.ModifierReceptionSMS = std::bind_front(AutoriserLesSMS, std::ref(c));
  s.ModifierReceptionSMSTableau = c.EnTableau(s.ModifierReceptionSMS);
}

void DefinirMotsDePasse(IServiceProfesseur& s, TServiceCX& c) {
  s.ModifierMotDePasse = Champ(c.Base.Ressource, &TypeRessource::MotDePasse, Droit(c, TypeDroit::ModificationDeProf),
                               EstUnProfesseurModifiable, [&c](const auto&, Cardinal, const std::string& motDePasse) {
                                 if (LongueurUtf16(motDePasse) >= LongueurMinimaleMotDePasse(c.Base)) return;
                                 Refuser<TResultatBaseModificationElementImpossible>();
                               });
  s.ModifierMotDePasseDuTableau = c.EnTableau(s.ModifierMotDePasse);
  s.GenererAutomatiquementMotDePasseTableau = [&c](const TCardinalDynArray& professeurs, Cardinal longueur,
                                                   TypeOptionOperationTableau option) {
    return c.Tableau(c.Base.Ressource, professeurs, option, [&](Cardinal professeur) {
      ChampDeProfesseur(c, &TypeRessource::MotDePasse)(professeur, MotDePasseAuHasard(longueur));
    });
  };
}

void DefinirJoursDeTravail(IServiceProfesseur& s, TServiceCX& c) {
  using R = TypeRessource;
  s.ModifierJoursParAnMaximum = ChampDeProfesseur(c, &R::JoursParAnMaximum, AuPlus(BorneJoursParAnMaximum));
  s.ModifierJoursParAnMaximumTableau = c.EnTableau(s.ModifierJoursParAnMaximum);
  s.ModifierJoursParSemaineMaximum =
      ChampDeProfesseur(c, &R::JoursParSemaineMaximum, AuPlusSelonLaGrille(c.Base, NombreJoursOuvres));
  s.ModifierJoursParSemaineMaximumTableau = c.EnTableau(s.ModifierJoursParSemaineMaximum);
  s.ModifierDemiJoursParSemaineMaximum =
      ChampDeProfesseur(c, &R::DemiJoursParSemaineMaximum, AuPlusSelonLaGrille(c.Base, NombreDemiJoursOuvres));
  s.ModifierDemiJoursParSemaineMaximumTableau = c.EnTableau(s.ModifierDemiJoursParSemaineMaximum);
}

IResultat DonnerLesMatieresDeSesCours(TServiceCX& c, Cardinal professeur, TypeOptionOperationTableau option) {
  c.Exiger(TypeDroit::ModificationDeProf);
  VerifierContexte(c.Base.Ressource.GenreRessourceNumero(professeur) == TypeGenreRessource::Professeur);
  // One that he has already is no failure: it would take back the others.
  TCardinalDynArray matieres = MatieresDesCoursDeRessource(c.Base, professeur);
  const TCardinalDynArray siennes = c.Base.RelationRessourceMatiere.NumerosMatieresDeRessourceNumero(professeur);
  std::erase_if(matieres, [&](Cardinal matiere) { return FigureDans(siennes, matiere); });
  return c.Tableau(c.Base.Matiere, matieres, option, [&](Cardinal matiere) {
    Cardinal relation = 0;
    c.Acceder<IServiceRessource>().AjouterMatiere(professeur, matiere, TypeGenreRessource::Professeur, relation, 0);
  });
}

void DefinirEnseignements(IServiceProfesseur& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  s.AffecterMatieresEnseignees = [&](const TCardinalDynArray& professeurs, TypeOptionOperationTableau option) {
    return c.Tableau(base.Ressource, professeurs, option,
                     [&](Cardinal professeur) { return DonnerLesMatieresDeSesCours(c, professeur, option); });
  };
  s.AjouterDiplomePreferentielTableau = [&](const TCardinalDynArray& professeurs, Cardinal diplome,
                                            TypeOptionOperationTableau option) {
    return c.Tableau(base.Ressource, professeurs, option, [&](Cardinal professeur) {
      if (VerifierDiplomePreferentiel(c, professeur, diplome) != 0) return;
      base.RelationProfesseurDiplome.Creer([&](auto& r) {
        r.NumeroProfesseur = professeur;
        r.NumeroDiplome = diplome;
      });
    });
  };
  s.SupprimerDiplomePreferentielTableau = [&](const TCardinalDynArray& professeurs, Cardinal diplome,
                                              TypeOptionOperationTableau option) {
    return c.Tableau(base.Ressource, professeurs, option,
                     [&](Cardinal professeur) { SupprimerDiplomePreferentielProfesseur(c, professeur, diplome); });
  };
  s.SupprimerDiplomePreferentiel = [&](Cardinal diplome) {
    VerifierModifiableDuGenre(base.Ressource, diplome, kClassesEtParties);
    for (const Cardinal professeur : base.RelationProfesseurDiplome.NumerosProfesseursDeDiplomeNumero(diplome)) {
      SupprimerDiplomePreferentielProfesseur(c, professeur, diplome);
    }
  };
}

}  // namespace

void Definir(IServiceProfesseur& s, TServiceCX& c) {
  Definir(static_cast<IServiceRessource&>(s), c);
  s.Creer = [&c](const std::string& code, const std::string& nom, const std::string& prenom, Integer apport,
                 Cardinal& cree) {
    cree = CreerRessource(
        c,
        {.Genre = TypeGenreRessource::Professeur, .Code = code, .Nom = nom, .Prenom = prenom, .ApportAnnuel = apport});
  };
  DefinirEtatCivil(s, c);
  DefinirMotsDePasse(s, c);
  DefinirJoursDeTravail(s, c);
  DefinirEnseignements(s, c);
  DefinirQuotitesDesProfesseurs(s, c);
}
