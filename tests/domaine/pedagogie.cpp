/*
 * Checks that teaching tables, from families to programmes, take a record in the current byte
 * layout and give back the same bytes. The fixture first creates the articles that the records
 * name; Charge then reads the bytes into a table, and Ecrit writes the resulting article for
 * comparison. Bytes name other articles by Ident while the fixture's own links are numbers, so a
 * round trip also tests the conversion both ways.
 */
#include "base.h"
#include "octets.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// One article of each table that others refer to, under an Ident that is not its number.
struct Pedagogie : ArticlesStockes {
  Pedagogie() {
    base.CopieGroupeUtilisateur.CreerArticle({.Ident = 7, .Nom = "Profs"});
    base.CopieUtilisateur.CreerArticle({.Ident = 8, .NoOriginal = 3, .Nom = "DUPONT"});
    base.Calendrier.CreerArticle({.Ident = 11, .Libelle = "Année"});
    base.Eleve.CreerArticle({.Ident = 12, .Nom = "Durand"});
    base.TypologieCours.CreerArticle({.Ident = 13, .Nom = "TD"});
    base.Matiere.CreerArticle({.Ident = 14, .Libelle = "Physique"});
    base.Site.CreerArticle({.Ident = 15, .Nom = "Nord"});
    base.Ressource.CreerArticle({.Ident = 16, .Genre = TypeGenreRessource::Classe, .Nom = "1 A"});
    // A second resource, number 2, lets the RessourceCursus case link 31 to curriculum 23, a pair
    // other than the one article 28 already holds (16 and 23).
    base.Ressource.CreerArticle({.Ident = 31, .Nom = "Curie"});
    base.Cours.CreerArticle({.Ident = 17});
    base.ModeleCours.CreerArticle({.Ident = 18, .Nom = "TP"});
    base.Famille.CreerArticle({.Ident = 21, .Genres = {GF_Classes, GF_Salles}, .Nom = "Équipement"});
    // The 1 is the number of the family created just above, whose Ident is 21. It holds because
    // that family is the first of its table: creating another before it would silently move this
    // link and the similar ones below.
    base.SousFamille.CreerArticle({.Ident = 22, .NumeroFamille = 1, .Nom = "PC"});
    base.Cursus.CreerArticle({.Ident = 23, .Libelle = "Licence", .Code = "L1"});
    base.Module.CreerArticle({.Ident = 24, .Libelle = "Optique"});
    base.LibelleMatiereCursus.CreerArticle({.Ident = 25, .Libelle = "Majeure"});
    base.MatiereCursus.CreerArticle({.Ident = 26, .NumeroMatiere = 1, .NumeroElement = 1});
    base.ApportCursus.CreerArticle({.Ident = 27, .NumeroMatiereCursus = 1, .NumeroType = 1});
    base.RessourceCursus.CreerArticle({.Ident = 28, .NumeroRessource = 1, .NumeroCursus = 1});
    base.Programme.CreerArticle({.Ident = 29, .Nom = "Ondes", .NoRessource = 1});
    base.DemandeReservation.CreerArticle({.Ident = 30, .NumeroDemandeur = 1, .DomaineDemande = kSemaine3});
  }
};

TEST_F(Pedagogie, CurrentLayoutsReadAndWriteTheSameBytes) {
  struct Cas {
    TXiClientServeur_& table;
    Octets octets;
  };
  // The type of an argument decides its size in the bytes: 101u takes four, '\5' one, 4.5 eight.
  // In RelationFamille the byte after the second value tells which table that value belongs to:
  // with '\3', 12 is the pupil, with '\6', 24 is the module. Likewise '\0' goes with group 7 and
  // '\1' with user 8.
  const std::vector<Cas> cas = {
      {base.Famille, Net(101u, '\5', "Langues")},
      {base.SousFamille, Net(102u, 21u, "Vidéo")},
      {base.RelationFamille, Net(103u, 12u, '\3', 21u, 22u)},
      {base.RelationFamille, Net(104u, 24u, '\6', 21u, 22u)},
      {base.ProtectionRessource, Net(105u, '\2', 16u, '\0', 7u)},
      {base.ProtectionCours, Net(106u, 17u, '\1', 8u)},
      {base.ProtectionModeleCours, Net(107u, 18u, '\0', 7u)},
      {base.DemandeReservation,
       Net(108u, 4u, 1, 8u, kSemaine52, 13u, 14u, 30u, 15u, 11u, 2, 0xFFFFFFFF, 1, 45000.5, 3, 45001.5, 8u, 17u) +
           Net("Avec un piano", "Absent", 8u)},
      {base.DemandeReservationRessource, Net(109u, 30u, 16u, kSemaine52, '\2')},
      {base.DemandeReservationDestinataire, Net(110u, 30u, '\0', 7u)},
      {base.DemandeReservationSousFamille, Net(111u, 30u, 22u)},
      {base.Cursus, Net(112u, "Licence", "L2", 8u)},
      {base.Module, Net(113u, "Ondes", "", 0u)},
      {base.RelationCursusModule, Net(114u, 23u, 24u)},
      {base.LibelleMatiereCursus, Net(115u, "Mineure", 2.5)},
      {base.MatiereCursus, Net(116u, 14u, '\1', 24u, 25u, '\1', 4.5)},
      {base.ApportCursus, Net(117u, 26u, 0u, 36000)},
      {base.RessourceCursus, Net(118u, 31u, 23u, 11u, 2u)},
      {base.PersonnalisationCursus, Net(119u, 28u, 27u)},
      {base.Programme, Net(120u, "Optique", 16u, true)},
      {base.ProgrammeContenu, Net(121u, 29u, "Sons", "Vitesse du son", 3, 2)},
      {base.RelationProgrammeRessource, Net(122u, 29u, 14u, 16u, 5u)},
  };
  for (const auto& [table, octets] : cas) {
    const Cardinal numero = Charge(table, octets);
    // Zero means that no article was stored, so the test stops here rather than write an article
    // that does not exist.
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), octets) << table.NomClasse();
  }
  // An unknown reference can be noted here while its record is still stored, so a nonzero number
  // alone does not prove a good reading.
  EXPECT_THAT(Erreurs(), IsEmpty());
}

}  // namespace
