// Subjects, teachers, classes and their parts, rooms.
#include <fmt/format.h>

#include <set>

#include "chantier.h"
#include "domaine/cours/matiere.h"
#include "domaine/referentiel/civilite.h"
#include "domaine/referentiel/site.h"
#include "domaine/ressources/libelle_classe.h"
#include "domaine/ressources/libelle_salle.h"
#include "domaine/ressources/partition.h"
#include "domaine/ressources/relation_ressource_partition.h"
#include "domaine/ressources/relation_ressources.h"
#include "domaine/ressources/ressource.h"
#include "domaine/temps/calendrier.h"
#include "noms.h"
#include "plateforme/textes.h"

namespace {

// Prepares a resource without saving it, so that the caller can complete it before handing it to
// Creer.
TXiRessource::Neuf Nouvelle(Chantier& c, TypeGenreRessource genre, std::string nom, std::string code = "") {
  auto ressource = c.Base.Ressource.Nouveau(genre);
  // Classes, groups and parts follow the default calendar. Teachers and rooms are left without one
  // here.
  if (genre != TypeGenreRessource::Professeur && genre != TypeGenreRessource::Salle)
    ressource.NumeroCalendrier = c.Base.Calendrier.NumeroDuCalendrierParDefaut();
  ressource.Nom = std::move(nom);
  ressource.Code = std::move(code);
  return ressource;
}

// Each resource made here is also related to itself. Relier reads the saved article, so the
// resource has to be saved first, with its final name and code.
Cardinal Creer(Chantier& c, const TXiRessource::Neuf& ressource) {
  const Cardinal numero = c.Base.Ressource.CreerCS(ressource);
  c.Relier(numero, numero);
  return numero;
}

void RemplirMatieres(Chantier& c) {
  Cardinal rang = 0;
  for (Cardinal d = 0; d < c.Tailles.Departements; ++d) {
    const Departement& departement = kDepartements[d];
    for (Cardinal m = 0; m < c.Tailles.MatieresParDepartement; ++m) {
      // A department has ten subjects, after which they come again with a number. For m = 12 this
      // is the third subject followed by " 2", with code 113 after the department's letters.
      const Cardinal niveau = m / departement.Matieres.size();
      const std::string_view nom = departement.Matieres[m % departement.Matieres.size()];
      const std::string libelle = niveau ? fmt::format("{} {}", nom, niveau + 1) : std::string(nom);
      auto matiere = c.Base.Matiere.Nouveau();
      matiere.CodeMatiere = matiere.Identifiant = fmt::format("{}{}", departement.Sigle, 101 + m);
      matiere.Libelle = libelle;
      matiere.NomComplet = fmt::format("{} ({})", libelle, departement.Nom);
      // The rank runs on from one department to the next, so the colours do not start again with
      // each.
      matiere.CouleurMatiere = CouleurDeRang(rang++);
      // The other fillers find subjects through this list, in order of creation.
      c.Departements[d].Matieres.push_back(c.Base.Matiere.CreerCS(matiere));
    }
  }
  // Belongs to no department's list, so the code that picks subjects from these lists never comes
  // across it.
  auto interne = c.Base.Matiere.Nouveau();
  interne.CodeMatiere = interne.Identifiant = "REU";
  interne.Libelle = interne.NomComplet = "Réunion pédagogique";
  interne.EstPublie = false;
  c.Base.Matiere.CreerCS(interne);
}

void RemplirProfesseurs(Chantier& c) {
  // Logins already given, to keep each one unique.
  std::set<std::string> identifiants;
  const Cardinal civilites[] = {c.Base.Civilite.NumeroArticleDeNom("M."), c.Base.Civilite.NumeroArticleDeNom("Mme")};
  const Cardinal nombre = c.Tailles.Departements * c.Tailles.ProfesseursParDepartement;
  for (Cardinal i = 0; i < nombre; ++i) {
    const bool femme = i % 2;
    // The second and the last one have the same name.
    const Cardinal nom = i + 1 == nombre ? 1 : i;
    // Even ranks are men and odd ranks women. When the count is even, the last teacher is a woman
    // like the second, and the two share their first name as well as their family name.
    const auto prenoms = femme ? kPrenomsFeminins : kPrenomsMasculins;
    auto professeur = Nouvelle(c, TypeGenreRessource::Professeur,
                               std::string(kNomsDeFamille[nom % kNomsDeFamille.size()]), fmt::format("P{:04}", i + 1));
    // Halved because each list serves every other rank. The second term shifts the choice by one
    // at each pass over the family names: with 50 of them, ranks 0 and 50 share a family name but
    // ask for first names 0 and 26 before the modulo.
    professeur.Prenom = prenoms[(nom / 2 + nom / kNomsDeFamille.size()) % prenoms.size()];
    professeur.NumeroCivilite = civilites[femme];
    std::string identifiant = MinusculesAscii(professeur.Nom);
    std::erase(identifiant, ' ');
    const std::string racine = identifiant;
    // The insertion both tests and reserves the login. The number is added to the root and not to
    // the last attempt, which gives martin, martin2, martin3 and not martin23.
    for (int suite = 2; !identifiants.insert(identifiant).second; ++suite) identifiant = racine + std::to_string(suite);
    professeur.Identifiant = identifiant;
    professeur.Email = identifiant + "@univ-valmont.example";
    professeur.MotDePasse = c.MotDePasse();
    professeur.Telephone.Portable.Numero = fmt::format("6{:08}", c.Hasard(100'000'000));
    // Teachers are dealt to the departments in turn, so each ends up with
    // ProfesseursParDepartement of them.
    c.Departements[i % c.Tailles.Departements].Professeurs.push_back(Creer(c, professeur));
  }
}

Cardinal CreerPartie(Chantier& c, TypeGenreRessource genre, Cardinal partition, std::string nom) {
  const Cardinal partie = Creer(c, Nouvelle(c, genre, std::move(nom)));
  // The class is found through the partition, which must therefore exist. The class goes first and
  // the part second, as a group goes before its classes.
  c.Relier(c.Base.Partition.Get(partition).NumeroClasse, partie);
  c.Base.RelationRessourcePartition.Creer([&](auto& r) {
    r.NumeroRessource = partie;
    r.NumeroPartition = partition;
  });
  return partie;
}

Cardinal CreerPartition(Chantier& c, Cardinal classe, const char* nom) {
  return c.Base.Partition.Creer([&](auto& r) {
    r.Nom = nom;
    r.NumeroClasse = classe;
    // Taken from the class number, so all the partitions of one class have the same colour.
    r.CouleurParties = CouleurDeRang(classe);
    r.EstExtrait = true;
    r.EstDeployee = true;
  });
}

// The result only holds views, into kClasses or into textes. The caller owns textes and must keep
// it as long as it uses the names.
ClasseNommee NomDeClasse(const Chantier& c, Cardinal rang, std::array<std::string, 2>& textes) {
  // A small school takes its names straight from the table, so it can have no more than six
  // classes.
  if (!c.Plan.Grande) return kClasses[rang];
  constexpr std::string_view kNiveaux[] = {"Licence 1", "Licence 2", "Licence 3", "Master 1", "Master 2"};
  const Departement& departement = kDepartements[rang % kDepartements.size()];
  // The department changes fastest, then the level, then the group, which changes every 12 × 5 =
  // 60 classes. Rank 61 is the second department, "Licence 1", group 2.
  const Cardinal niveau = rang / kDepartements.size() % std::size(kNiveaux);
  const Cardinal groupe = rang / (kDepartements.size() * std::size(kNiveaux)) + 1;
  const std::string_view nom = kNiveaux[niveau];
  // First and last character of the level: "Licence 1" gives L1 and "Master 2" gives M2. This
  // needs levels that end in a single digit.
  textes = {fmt::format("{}{} {} {:02}", nom.front(), nom.back(), departement.Sigle, groupe),
            fmt::format("{} {}, groupe {}", nom, departement.Nom, groupe)};
  return {textes[0], textes[1]};
}

void RemplirClasses(Chantier& c) {
  for (Cardinal k = 0; k < c.Tailles.Classes; ++k) {
    std::array<std::string, 2> textes;
    const auto [nom, complet] = NomDeClasse(c, k, textes);
    Chantier::Classe classe;
    classe.Numero = Creer(c, Nouvelle(c, TypeGenreRessource::Classe, std::string(nom)));
    c.Base.LibelleClasse.Creer([&](auto& r) {
      r.NumeroClasse = classe.Numero;
      r.NomComplet = std::string(complet);
    });
    CreerPartition(c, classe.Numero, "");  // every class has one, for its options
    const Cardinal partition = CreerPartition(c, classe.Numero, "TD");
    for (Cardinal td = 1; td <= c.Tailles.TDParClasse; ++td) {
      classe.TD.push_back(CreerPartie(c, TypeGenreRessource::TD, partition, fmt::format("{} TD{}", nom, td)));
    }
    c.Classes.push_back(std::move(classe));
  }
  // Two for each of the classes that have any, from the third one on.
  for (Cardinal o = 0; o < c.Tailles.Options; o += 2) {
    // With six classes, options 0 and 1 go to the third class, 2 and 3 to the fourth, and after
    // the sixth it starts again with the first. They are made in pairs, so an odd count gives one
    // more.
    Chantier::Classe& classe = c.Classes[(o / 2 + 2) % c.Classes.size()];
    // The partition that the loop above made for the options, found again by class and name. Both
    // places must use the same name.
    const Cardinal partition = c.Base.Partition.NumeroArticleDeClasseEtNom(classe.Numero, "");
    for (Cardinal i = o; i < o + 2; ++i) {
      const std::string nom =
          fmt::format("{} {}", c.Base.Ressource.Get(classe.Numero).Nom, kOptions[i % kOptions.size()]);
      classe.Options.push_back(CreerPartie(c, TypeGenreRessource::Option, partition, nom));
    }
  }
}

void RemplirGroupes(Chantier& c) {
  for (Cardinal g = 0; g < c.Selon(2, 200); ++g) {
    const std::string nom = c.Plan.Grande ? fmt::format("Groupe {}", g + 1) : g == 0 ? "Licences" : "Masters";
    // Each group takes the next four classes, and the last one what is left: six classes give four
    // and two. The offset may not go past the end of the list, so the number of groups has to suit
    // the number of classes.
    const auto classes = std::span(c.Classes).subspan(g * 4);
    const auto siennes = classes.first(std::min<std::size_t>(4, classes.size()));
    auto groupe = Nouvelle(c, TypeGenreRessource::Groupe, nom);
    // Calculated from the planned sizes and not from the students themselves.
    groupe.EffectifCalcule = static_cast<Cardinal>(siennes.size()) * c.Tailles.ElevesParClasse;
    const Cardinal numero = Creer(c, groupe);
    for (const Chantier::Classe& classe : siennes) c.Relier(numero, classe.Numero);
  }
}

void RemplirSalles(Chantier& c) {
  const TCardinalDynArray sites = c.Base.Site.NumerosArticles();
  const auto creer = [&](GenreSalle genre, std::string nom, std::string complet, Cardinal places) {
    auto salle = Nouvelle(c, TypeGenreRessource::Salle, std::move(nom));
    // Read before the room is added to the list, so it is the room's position among those of its
    // kind.
    const Cardinal rang = static_cast<Cardinal>(c.Salles[genre].size());
    // Ordinary rooms are spread over the sites in turn, while lecture halls and computer rooms are
    // all on the first. At least one site must exist.
    salle.NumeroSite = sites[genre == SalleOrdinaire ? rang % sites.size() : 0];
    salle.EffectifSaisi = places;
    salle.AccessibleALaReservation = genre != Amphi;
    salle.EmailResponsable = "salles@univ-valmont.example";
    const Cardinal numero = Creer(c, salle);
    c.Base.LibelleSalle.Creer([&](auto& r) {
      r.NumeroSalle = numero;
      r.NomComplet = std::move(complet);
    });
    c.Salles[genre].push_back(numero);
  };
  for (Cardinal i = 0; i < c.Tailles.Amphis; ++i) {
    // Numbers take over when the list of names runs out, and they count the named halls too.
    const std::string nom = i < kAmphis.size() ? std::string(kAmphis[i]) : fmt::format("Amphi {}", i + 1);
    creer(Amphi, nom, fmt::format("{}, {} places", nom, 120), 120);
  }
  for (Cardinal i = 0; i < c.Tailles.SallesInformatiques; ++i) {
    creer(SalleInformatique, fmt::format("Info {}", i + 1), fmt::format("Salle informatique {}", i + 1), 24);
  }
  for (Cardinal i = 0; i < c.Tailles.Salles; ++i) {
    // Thirty rooms to a floor: i = 0 gives 101, i = 29 gives 130 and i = 30 gives 201.
    const Cardinal numero = 101 + i / 30 * 100 + i % 30;
    creer(SalleOrdinaire, fmt::format("B{}", numero), fmt::format("Bâtiment B, salle {}", numero), 36);
  }
  // Groups of rooms: any of them will do.
  for (Cardinal g = 0; g < c.Selon(1, 50); ++g) {
    // A group is itself a resource of the room kind, but it is not added to c.Salles, so code that
    // goes through the rooms there does not take it for a real one.
    auto groupe = Nouvelle(c, TypeGenreRessource::Salle, g ? fmt::format("Salles {}", g + 1) : "Salles Info");
    groupe.NombreSalles = 2;
    const Cardinal numero = Creer(c, groupe);
    // Groups share no room: the first has computer rooms 0 and 1, the second 2 and 3. There must
    // be twice as many computer rooms as groups.
    for (Cardinal i = 0; i < 2; ++i) c.Relier(numero, c.Salles[SalleInformatique][2 * g + i]);
  }
}

}  // namespace

// The relation keeps the kind, code and name of both resources as they are at the time of the
// call. Both must be saved already, and a later change of name has to be carried over here as
// well.
void Chantier::Relier(Cardinal ressource1, Cardinal ressource2) {
  const TypeRessource& a = Base.Ressource.Get(ressource1);
  const TypeRessource& b = Base.Ressource.Get(ressource2);
  Base.RelationRessources.Creer([&](auto& r) {
    r.NumeroRessource1 = ressource1;
    r.NumeroRessource2 = ressource2;
    r.GenreRessource1 = a.Genre;
    r.GenreRessource2 = b.Genre;
    r.CodeRessource1 = a.Code;
    r.NomRessource1 = a.Nom;
    r.CodeRessource2 = b.Code;
    r.NomRessource2 = b.Nom;
  });
}

void RemplirRessources(Chantier& c) {
  // Subjects and teachers are added to departments by index, so the departments must all exist
  // before the two calls that fill them.
  c.Departements.resize(c.Tailles.Departements);
  // Those that stand for none have the first numbers. Their password opens nothing, but must not change.
  const Cardinal personne = c.Base.Ressource.GetNumeroArticleVide(TypeGenreRessource::Professeur);
  c.Base.Ressource.Modifier(personne, [&](TypeRessource& r) { r.MotDePasse = c.MotDePasse(); });
  RemplirMatieres(c);
  RemplirProfesseurs(c);
  // Classes come before groups, because a group relates to its classes and counts them.
  RemplirClasses(c);
  RemplirGroupes(c);
  RemplirSalles(c);
}
