// Who works with the base, where people come from, who answers for the students.
#include <fmt/format.h>

#include "chantier.h"
#include "domaine/droits/copie_groupe_utilisateur.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/eleves/eleve.h"
#include "domaine/eleves/lien_parente.h"
#include "domaine/eleves/modalite_admission.h"
#include "domaine/eleves/profession.h"
#include "domaine/eleves/relation_eleve_responsable.h"
#include "domaine/eleves/responsable.h"
#include "domaine/eleves/situation.h"
#include "domaine/referentiel/civilite.h"
#include "domaine/referentiel/lieu.h"
#include "domaine/referentiel/pays.h"
#include "domaine/referentiel/province.h"
#include "noms.h"

namespace {

// So many articles whose text is one of the list, then the first ones again with a number.
template <typename Table, typename Texte>
void Enumerer(Table& table, Texte Table::R::*champ, std::initializer_list<std::string_view> noms, Cardinal nombre) {
  // The division counts the full passes over the list and the remainder picks the text. With three
  // names and a count of 5, the fourth article is "Administration 2" and the fifth "Scolarité 2".
  // The first pass has no number, so texts stay distinct as long as the list has no duplicates.
  for (Cardinal i = 0; i < nombre; ++i) {
    auto article = table.Nouveau();
    const auto tour = i / noms.size();
    const std::string_view nom = noms.begin()[i % noms.size()];
    article.*champ = tour ? fmt::format("{} {}", nom, tour + 1) : std::string(nom);
    table.CreerCS(article);
  }
}

void RemplirUtilisateurs(Chantier& c) {
  TBaseXiCX& base = c.Base;
  const Cardinal groupes = c.Selon(3, 10);
  Enumerer(base.CopieGroupeUtilisateur, &TypeCopieGroupeUtilisateur::Nom, {"Administration", "Scolarité", "Logistique"},
           groupes);
  Enumerer(base.CopieUtilisateur, &TypeCopieUtilisateur::Nom,
           {"ADMINISTRATEUR", "Secrétariat", "Planning", "Gestion des salles", "Accueil"}, c.Selon(5, 60));
  // As the user base numbers them.
  for (const Cardinal n : base.CopieGroupeUtilisateur.NumerosArticles()) {
    // The copy carries its own number as the original one, so both sides agree without a lookup.
    base.CopieGroupeUtilisateur.Modifier(n, [&](auto& groupe) { groupe.NoOriginal = n; });
  }
  for (const Cardinal n : base.CopieUtilisateur.NumerosArticles()) {
    base.CopieUtilisateur.Modifier(n, [&](auto& utilisateur) {
      utilisateur.NoOriginal = n;
      // Users are dealt to the groups in turn, both counted from 1. With three groups, user 3 is
      // in group 3 and user 4 is back in group 1.
      utilisateur.NoCopieGroupe = 1 + (n - 1) % groupes;
    });
  }
}

void RemplirPays(Chantier& c) {
  // France has to stay first, because RemplirReferences gives country 1 to every place.
  struct {
    const char *Code, *Nom, *Nationalite;
  } constexpr kPays[] = {{"FR", "France", "Française"},
                         {"BE", "Belgique", "Belge"},
                         {"SN", "Sénégal", "Sénégalaise"},
                         {"CA", "Canada", "Canadienne"}};
  for (const auto& [code, nom, nationalite] : kPays) {
    c.Base.Pays.Creer([&](auto& r) {
      r.Code = code;
      r.Nom = nom;
      r.Nationalite = nationalite;
    });
  }
  // Starts at 5 because the four countries above are already there. A count of 4 adds nothing, and
  // a count of 60 adds "Pays 05" to "Pays 60".
  for (Cardinal i = 5; i <= c.Selon(4, 60); ++i) {
    c.Base.Pays.Creer([&](auto& r) {
      r.Code = fmt::format("{:02}", i);
      r.Nom = fmt::format("Pays {:02}", i);
      r.Nationalite = fmt::format("Nationalité {:02}", i);
    });
  }
}

}  // namespace

void RemplirReferences(Chantier& c) {
  TBaseXiCX& base = c.Base;
  RemplirUtilisateurs(c);
  RemplirPays(c);
  Enumerer(base.Province, &TypeProvince::Nom, {"Québec", "Ontario"}, c.Selon(2, 20));
  for (Cardinal i = 0; i < c.Selon(10, 3000); ++i) {
    const std::string_view ville = kVilles[i % kVilles.size()];
    // Same wrap-around as in Enumerer: the number 2 appears once every town has been used.
    const auto tour = i / kVilles.size();
    base.Lieu.Creer([&](auto& r) {
      r.NumeroPays = 1;
      r.Libelle = tour ? fmt::format("{} {}", ville, tour + 1) : std::string(ville);
    });
  }
  Enumerer(base.ModaliteAdmission, &TypeModaliteAdmission::Libelle, {"Parcoursup", "Concours", "Équivalence"},
           c.Selon(3, 10));
  // At least the eight named ones are needed, since RemplirResponsables deals out professions 1 to
  // 8.
  Enumerer(base.Profession, &TypeProfession::Libelle,
           {"Agriculteur", "Artisan", "Cadre", "Employé", "Enseignant", "Infirmier", "Ouvrier", "Retraité"},
           c.Selon(8, 40));
  // RemplirResponsables deals out situations 1 to 5, so this list cannot get shorter without
  // changing it there.
  Enumerer(base.Situation, &TypeSituation::Libelle,
           {"En activité", "Sans emploi", "Retraité", "Congé parental", "Étudiant"}, c.Selon(5, 8));
  // The order counts: RemplirResponsables writes 1 for a man and 2 for a woman, which must remain
  // "Père" and "Mère".
  Enumerer(base.LienParente, &TypeLienParente::Libelle, {"Père", "Mère", "Tuteur", "Grand-parent"}, 4);
}

// A guardian for each of the first students, who answers for a brother or a sister too when there are guardians left.
void RemplirResponsables(Chantier& c) {
  TBaseXiCX& base = c.Base;
  // The students must have been created before, as their count is the divisor that deals the
  // guardians out.
  const Cardinal nombre = c.Selon(60, 50'000), eleves = base.Eleve.NombreArticles();
  // Indexed by the bool femme: 0 for a man, 1 for a woman.
  const Cardinal civilites[] = {base.Civilite.NumeroArticleDeNom("M."), base.Civilite.NumeroArticleDeNom("Mme")};
  // How many guardians each student has so far. Students are numbered from 1, so slot 0 stays
  // unused.
  std::vector<Cardinal> rangs(eleves + 1);
  const auto relier = [&](Cardinal responsable, Cardinal eleve, bool femme) {
    base.RelationEleveResponsable.Creer([&](auto& r) {
      r.NumeroEleve = eleve;
      r.NumeroResponsable = responsable;
      // The increment comes before the test on DestinataireBulletin, so the first guardian linked
      // to a student gets level 1 and is the only one to receive the school report.
      r.Niveau = ++rangs[eleve];
      r.NumeroLienParente = femme ? 2u : 1u;
      r.DestinataireBulletin = rangs[eleve] == 1;
      r.DestinataireCourrier = true;
    });
  };
  for (Cardinal i = 0; i < nombre; ++i) {
    // Goes round the students again when there are more guardians than students: with 40 students,
    // i = 40 gives student 1 a further guardian.
    const Cardinal numero = i % eleves + 1;
    const TypeEleve& eleve = base.Eleve.Get(numero);
    // One draw decides the first name, the civility and the kinship, which therefore agree.
    const bool femme = c.Hasard(2) != 0;
    auto responsable = base.Responsable.Nouveau();
    responsable.Nom = eleve.Nom;
    responsable.Prenoms = std::string(c.UnDe(femme ? kPrenomsFeminins : kPrenomsMasculins));
    responsable.Adresse = eleve.Adresse;
    responsable.NumeroSituation = 1 + i % 5;
    responsable.NumeroCivilite = civilites[femme];
    // The rank is padded to eight digits, so each guardian has a different number: i = 12 gives
    // 700000012.
    responsable.TelephonePortable = {.Indicatif = "33", .Numero = fmt::format("7{:08}", i)};
    responsable.SMSAutorise = i % 2 == 0;
    responsable.DestinataireEnvoiInfo = true;
    responsable.NumeroProfession = 1 + i % 8;

    // Guardians of the same family live at the student's address and differ by the apartment.
    responsable.Adresse.Adresse1 += fmt::format(", appartement {}", i + 1);
    // One guardian in four, beginning with the first, has no e-mail address.
    if (i % 4 != 0) responsable.EMail = fmt::format("famille{}@courriel.example", i + 1);
    const Cardinal article = base.Responsable.CreerCS(responsable);
    relier(article, numero, femme);
    // The modulo comes before the + 1, so the last student's neighbour is student 1. This second
    // link is made before the neighbour's own guardian comes up: guardian 1 is level 1 for student
    // 2, and guardian 2 only level 2.
    if (i % 3 == 0) relier(article, numero % eleves + 1, femme);
  }
}
