/*
 * Checks what happens to reference records, such as civilities, labels, places and schools, when
 * they are deleted while others use them. Depending on the kind, the deletion is refused, or it
 * succeeds and the users lose the reference or fall back to an empty record. The fixture supplies
 * one pupil and one responsible adult to bear these references. Other cases cover the identifier
 * kept when a whole record is replaced and the choice of the main school at start.
 */
#include "services/interfaces/eleves/eleve.h"
#include "services/interfaces/eleves/responsable.h"
#include "services/interfaces/references/etablissement.h"
#include "services/interfaces/references/libelles.h"
#include "services/interfaces/references/lieux.h"
#include "tests/services/creations.h"

namespace {

struct ServiceReferences : BancDeCreations {
  const IServiceEleve& eleves = service<IServiceEleve>();
  const IServiceResponsable& responsables = service<IServiceResponsable>();
  const Cardinal eleve = Cree(eleves.Creer, "Petit", "Léa", TDateTime(), true);
  const Cardinal parent = Cree(responsables.CreerSurModele, TypeResponsable{.Nom = "Petit"});
};

TEST_F(ServiceReferences, ADeletedCivilityGivesWayToTheEmptyOne) {
  const auto& civilites = service<IServiceCivilite>();
  const Cardinal civilite = Cree(civilites.Creer, "Éléonore"), vide = base.Civilite.FNumeroArticleVide;
  // The name is cut to five characters, accented letters counting as one each.
  EXPECT_EQ(base.Civilite.Get(civilite).Nom, "Éléon");
  const Cardinal professeur = cree(Professeur, "Durand");
  // Written straight into the table, without going through the teacher service.
  base.Ressource.Modifier(professeur, [&](auto& r) { r.NumeroCivilite = civilite; });
  eleves.ModifierCivilite(eleve, civilite), responsables.ModifierCivilite(parent, civilite);
  // The responsible adult blocks the deletion. Once he has given the civility up, the pupil and
  // the teacher do not: both receive the empty one.
  EXPECT_NE(refuse(civilites.Supprimer, civilite), "");
  responsables.ModifierCivilite(parent, 0);
  EXPECT_EQ(refuse(civilites.Supprimer, civilite), "");
  EXPECT_EQ(base.Eleve.Get(eleve).NumeroCivilite, vide);
  EXPECT_EQ(base.Ressource.Get(professeur).NumeroCivilite, vide);
  // The empty civility is the fallback for the others and cannot be deleted itself.
  EXPECT_EQ(refuse(civilites.Supprimer, vide), "Le traitement n'est pas autorisé sur un article par défaut");
}

TEST_F(ServiceReferences, OtherLabelsAreTakenFromThoseWhoBearThem) {
  // Creates a label, gives it to a bearer and deletes it while in use. Giving it a second time
  // must then fail, which proves that the label is really gone. The services differ in type but
  // share these members, hence the generic parameters; the service name in the message tells which
  // of the four calls failed.
  const auto essayer = [&](const auto& libelles, const auto& porter, Cardinal porteur) {
    const Cardinal libelle = Cree(libelles.Creer, "Essai");
    porter(porteur, libelle);
    EXPECT_EQ(refuse(libelles.Supprimer, libelle), "") << libelles.Identite.Nom;
    EXPECT_NE(refuse(porter, porteur, libelle), "") << libelles.Identite.Nom;
  };
  const auto& relations = service<IServiceRelationEleveResponsable>();
  const TypeRelationEleveResponsable relation{.NumeroEleve = eleve, .NumeroResponsable = parent, .Niveau = 1};
  essayer(service<IServiceModaliteAdmission>(), eleves.ModifierModaliteAdmission, eleve);
  essayer(service<IServiceProfession>(), responsables.ModifierProfession, parent);
  essayer(service<IServiceSituation>(), responsables.ModifierSituation, parent);
  essayer(service<IServiceLienParente>(), relations.ModifierLienParente, Cree(relations.CreerSurModele, relation));
}

TEST_F(ServiceReferences, AWholeRecordKeepsTheStoredIdent) {
  const Cardinal ident = base.Responsable.NumeroEnIdent(parent);
  // The 77 is ignored: the record is still found under its former identifier, with its new name.
  distant<IServiceResponsable>().Modifier(parent, {.Ident = 77, .Nom = "Grand"});
  EXPECT_EQ(copie.Responsable.Get(copie.Responsable.IdentEnNumero(ident)).Nom, "Grand");
}

TEST_F(ServiceReferences, PlacesInUseStay) {
  constexpr char kUtilise[] = "Erreur(s) lors de la suppression d'un article";
  const Cardinal pays = Cree(service<IServicePays>().Creer, "Syldavie", "syldave", "SY");
  const Cardinal lieu = Cree(service<IServiceLieu>().Creer, "Klow", pays);
  const Cardinal province = Cree(service<IServiceProvince>().Creer, "Nord");
  // The pupil holds the place and the province, and the place holds the country, so each of the
  // three deletions meets a user.
  eleves.ModifierLieu(eleve, lieu), eleves.ModifierProvinceAdresse(eleve, province);
  EXPECT_EQ(refuse(service<IServicePays>().Supprimer, pays), kUtilise);
  EXPECT_EQ(refuse(service<IServiceLieu>().Supprimer, lieu), kUtilise);
  EXPECT_EQ(refuse(service<IServiceProvince>().Supprimer, province), kUtilise);
  // Number 0 detaches the place from its country, which can then be deleted.
  service<IServiceLieu>().ModifierPaysTableau({lieu}, 0, kAnnulerSiErreur);
  EXPECT_EQ(refuse(service<IServicePays>().Supprimer, pays), "");
  // The country no longer exists, so a new place cannot refer to it.
  EXPECT_NE(refuse(service<IServiceLieu>().Creer, "Szohôd", pays, sortie), "");
}

TEST_F(ServiceReferences, ASchoolWithoutKindHasTheEmptyOne) {
  const auto& etablissements = service<IServiceEtablissement>();
  const auto& genres = distant<IServiceGenreEtablissement>();
  TypeGenreEtablissement modele{.Libelle = std::string(30, 'g')};
  Cardinal genre = 0;
  genres.CreerSurModele(modele, genre);
  // The creation writes the stored form back into the model: the caller sees the label cut to 25
  // characters, even through distant.
  EXPECT_EQ(modele.Libelle, std::string(25, 'g'));
  const Cardinal annexe = Cree(etablissements.Creer, 1u, "0130001A");
  etablissements.ModifierGenreEtablissement(annexe, genre);
  EXPECT_NE(refuse(genres.Supprimer, genre), "");
  // Number 0 is not stored as such: it is replaced by the number of the empty kind, which also
  // frees the other kind for deletion.
  etablissements.ModifierGenreEtablissement(annexe, 0);
  EXPECT_EQ(base.Etablissement.Get(annexe).NumeroGenreEtablissement,
            Cardinal{base.GenreEtablissement.FNumeroArticleVide});
  EXPECT_EQ(refuse(genres.Supprimer, genre), "");
}

TEST_F(ServiceReferences, TheNextStartHasAMainSchoolWhenNoneHasItsRank) {
  const auto& etablissements = service<IServiceEtablissement>();
  const Cardinal principal = base.Etablissement.FNumeroEtablissementPrincipal;
  // Leaves no school at rank 0, the rank that the main one must have.
  etablissements.ModifierRangEtablissement(principal, 1);
  // Plays the part of the next start. The school has no RNE number set by this case, so it is
  // taken back as the main one and returns to rank 0.
  net.GererArticlesInitiaux(false);
  EXPECT_EQ(base.Etablissement.FIndexParRangEtablissement.Lister(0u), TCardinalDynArray{principal});

  // With an RNE number as well as rank 1, the school is left as it is: the next start adds a
  // second school and makes that one the main one.
  etablissements.ModifierRangEtablissement(principal, 1), etablissements.ModifierNumeroRNE(principal, "0130001A");
  net.GererArticlesInitiaux(false);
  EXPECT_EQ(base.Etablissement.NombreArticles(), 2u);
  EXPECT_NE(Cardinal{base.Etablissement.FNumeroEtablissementPrincipal}, principal);
}

}  // namespace
