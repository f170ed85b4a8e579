/*
 * Answers a search for teachers, classes, students or rooms with names and numbers joined into two
 * parallel texts. Candidates are first turned into RessourceProposee entries, with the name in
 * small letters and the rank of the first bearer of that name; the search then runs over these
 * entries alone. Publication keeps the entries of a whole kind, while those limited to a teacher's
 * own courses are made anew for each call. Namesakes among the results are written with their
 * fuller name.
 */
#include "publication/ressources/liste_ressources.h"

#include <algorithm>
#include <unordered_map>

#include "domaine/base_xi.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/eleves/eleve.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/textes.h"
#include "publication/publication.h"
#include "publication/vocabulaire/liste_sans_doublon.h"
#include "regles/affichage/textes.h"
#include "regles/cours/cours.h"
#include "regles/numeros.h"
#include "regles/ressources/eleves.h"
#include "regles/ressources/ressources.h"
#include "types/textes/chaine.h"

namespace {

constexpr std::string_view kSeparateurListe = "!!";

// Trimming removes the blank that an empty first name or an empty name leaves at one end.
std::string NomEtPrenom(const std::string& nom, std::string_view prenom) {
  std::string texte = nom;
  texte.append(" ").append(prenom);
  TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(texte);
  return texte;
}

// Nom stays empty when the resource has nothing to be called by in this kind of search: a student
// otherwise than by name, or anything with ParRien. The list below drops such entries, but a
// caller that proposes a single resource still gets its Ident.
RessourceProposee Proposer(const TBaseXiCX& base, TypeHttpRessourceInternet genre, GenreRecherche par,
                           Cardinal numero) {
  if (genre == RessourceInternetEtudiants) {
    const TypeEleve& eleve = base.Eleve.Get(numero);
    if (par != ParNom) return {eleve.Ident, eleve.EstPublie};  // students have no code
    return {eleve.Ident, eleve.EstPublie, eleve.Nom,
            AvecPrecision(NomEtPrenom(eleve.Nom, eleve.Prenom), DateNaissanceEleveNumero(base, numero))};
  }
  const TypeRessource& ressource = base.Ressource.Get(numero);
  RessourceProposee proposee{ressource.Ident, ressource.EstPublie};
  const bool professeur = genre == RessourceInternetEnseignants;
  const std::string nom = professeur ? NomEtPrenom(ressource.Nom, ressource.Prenom) : ressource.Nom;
  switch (par) {
    case ParCode:
      proposee.Nom = ressource.Code;
      proposee.NomComplet = AvecPrecision(ressource.Code, nom);
      break;
    case ParNom:
      proposee.Nom = ressource.Nom;
      // The code tells teachers of the same name apart. Other resources have no such addition
      // here, so their full name equals the plain one.
      proposee.NomComplet = professeur ? AvecPrecision(nom, ressource.Code) : nom;
      break;
    case ParLibelleLong:
      proposee.Nom = proposee.NomComplet = StrPromotionNumero(base, numero, {.NomComplet = true});
      break;
    case ParRien:
      break;
  }
  return proposee;
}

RessourcesProposees Proposer(const TBaseXiCX& base, TypeHttpRessourceInternet genre, GenreRecherche par,
                             const TCardinalDynArray& numeros) {
  RessourcesProposees proposees;
  // Reserving is required, not just faster: the keys of premiers are views of names inside this
  // vector, and a reallocation would leave them dangling.
  proposees.reserve(numeros.size());
  std::unordered_map<std::string_view, Cardinal> premiers;
  for (const Cardinal numero : numeros) {
    RessourceProposee proposee = Proposer(base, genre, par, numero);
    // Skipped before it takes a rank, so Premier counts positions in the result, not in numeros.
    if (proposee.Nom.empty()) continue;
    proposee.Cherche = Minuscules(proposee.Nom);
    proposees.push_back(std::move(proposee));
    // try_emplace keeps the rank already stored for a name, so Martin, Durand, Martin get 0, 1, 0.
    // The comparison uses the name as written, not its small letters.
    proposees.back().Premier = premiers.try_emplace(proposees.back().Nom, proposees.size() - 1).first->second;
  }
  return proposees;
}

// Both in small letters.
bool CorrespondNomRecherche(std::string_view nom, std::string_view debut) {
  // An empty beginning finds nobody; asking for everyone takes an explicit "*".
  return !nom.empty() && !debut.empty() && (debut == "*" || nom.starts_with(debut));
}

// Goes from each course to the resources related to it, and from these to their class, so a TD
// counts for the class it belongs to. The result has the order of discovery, not that of the
// names; 0 means that a resource has no class.
TCardinalDynArray ClassesDesCoursDeRessource(const TBaseXiCX& base, Cardinal ressource) {
  ListeSansDoublon classes;
  for (const Cardinal cours : TRequetesCours::NumerosCoursDeRessourceNumero(base, ressource)) {
    for (const Cardinal relation : base.RelationCours.RelationsDuCours(cours)) {
      const Cardinal classe = NumeroClasseDeRessource(base, base.RelationCours.Get(relation).NumeroRessource);
      if (classe != 0) classes.Ajouter(classe);
    }
  }
  return classes.Prendre();
}

TCardinalDynArray ElevesDesCoursDeRessource(const TBaseXiCX& base, Cardinal ressource) {
  ListeSansDoublon eleves;
  // A student who belongs to two of these classes is kept once, where he was first met.
  for (const Cardinal classe : ClassesDesCoursDeRessource(base, ressource)) {
    for (const Cardinal eleve : ElevesDeClasse(base, classe)) eleves.Ajouter(eleve);
  }
  return eleves.Prendre();
}

// Groups of rooms are never shown.
TCardinalDynArray SallesSeules(const TBaseXiCX& base) {
  return Retenus(ListeRessourcesDuGenreParNom(base, TypeGenreRessource::Salle),
                 [&](Cardinal salle) { return base.Ressource.Get(salle).NombreSalles == 1; });
}

TCardinalDynArray CandidatsRecherche(const TBaseXiCX& base, TypeHttpRessourceInternet genre) {
  switch (genre) {
    case RessourceInternetEnseignants:
      return ListeRessourcesDuGenreParNom(base, TypeGenreRessource::Professeur);
    case RessourceInternetDiplomes:
      return ListeRessourcesDuGenreParNom(base, TypeGenreRessource::Classe);
    case RessourceInternetEtudiants:
      return base.Eleve.ListeArticlesParIdent();
    case RessourceInternetSalles:
      return SallesSeules(base);
    default:
      return {};
  }
}

// The result depends on who has signed in, so it cannot come from the lists that Publication
// shares. The kind must be set, and whatever is not students is treated as classes.
RessourcesProposees DesCoursDuProfesseur(const Appel& a, GenreRecherche par) {
  const Cardinal professeur = a.base.Ressource.IdentEnNumero(a.session.IdentUtilisateur);
  const bool etudiants = a.sujet.Genre == RessourceInternetEtudiants;
  return Proposer(
      a.base, *a.sujet.Genre, par,
      etudiants ? ElevesDesCoursDeRessource(a.base, professeur) : ClassesDesCoursDeRessource(a.base, professeur));
}

struct RessourceTrouvee {
  // Points into the list that was searched, which must therefore outlive the results.
  const RessourceProposee* Ressource;
  bool EstHomonyme = false;
};
using RessourcesTrouvees = std::vector<RessourceTrouvee>;

RessourcesTrouvees ChercherRessources(const RessourcesProposees& proposees, const std::string& debut,
                                      bool avecNonPubliees) {
  RessourcesTrouvees trouvees;
  // Holds a position plus one, so that 0 can mean none yet. With Premier 0, 1, 0 and all three
  // found, the third entry reads 1 and marks results 0 and 2 as namesakes. If the first is skipped
  // as unpublished, the slot stays 0, and a namesake left alone keeps its short name.
  TCardinalDynArray parNom(proposees.size());  // how many were found when the first one of that name was
  for (const RessourceProposee& proposee : proposees) {
    if (!avecNonPubliees && !proposee.EstPubliee) continue;
    if (!CorrespondNomRecherche(proposee.Cherche, debut)) continue;
    trouvees.push_back({&proposee});
    Cardinal& premiere = parNom[proposee.Premier];
    if (premiere == 0) {
      premiere = static_cast<Cardinal>(trouvees.size());
    } else {
      trouvees[premiere - 1].EstHomonyme = trouvees.back().EstHomonyme = true;
    }
  }
  return trouvees;
}

// One separator too many, and each name behind it would lead to the pages of somebody else.
void AjouterNomSansSeparateur(std::string& noms, std::string_view nom) {
  const std::size_t debut = noms.size();
  noms += nom;
  // A blank goes between two adjacent marks and behind one that ends the name: "A!!B" becomes "A!
  // !B", and "Fin!" becomes "Fin! ", so its mark cannot merge with the separator that follows. The
  // scan starts at the name just added and leaves earlier separators intact.
  for (std::size_t i = debut; (i = noms.find('!', i)) != std::string::npos;) {
    if (++i == noms.size() || noms[i] == '!') noms.insert(i, 1, ' ');
  }
}

void EcrireRessourcesTrouvees(Xml& x, std::string_view noms, std::string_view numeros, std::string_view libelle) {
  const Xml::Element liste(x, "ListeRessources");
  x.CreerString("Nom", noms);
  x.CreerString("Numero", numeros);
  x.CreerString("Libelle", libelle);
}

void EcrireRessourcesTrouvees(Appel& a, const RessourcesTrouvees& trouvees) {
  std::string noms, numeros;
  for (const auto& [ressource, estHomonyme] : trouvees) {
    // Tested on the numbers because a name may be empty, whereas a number always adds at least one
    // digit. Both texts get their separators together, so the nth name belongs to the nth number.
    if (!numeros.empty()) {
      noms += kSeparateurListe;
      numeros += kSeparateurListe;
    }
    AjouterNomSansSeparateur(noms, estHomonyme ? ressource->NomComplet : ressource->Nom);
    numeros += std::to_string(ressource->Ident);
  }
  EcrireRessourcesTrouvees(a.x, noms, numeros, a.GetString("NomRessource"));
}

void CreerListeRessourcesTrouvees(Appel& a, bool avecNonPubliees) {
  // The call asks for the user himself but he could not be determined: no list element is written,
  // unlike the case below, which writes an empty one.
  if (a.GetBoolean("PourRessource") && a.sujet.Numero == 0) return;
  if (!a.sujet.Genre) return EcrireRessourcesTrouvees(a.x, "", "", a.GetString("NomRessource"));
  // Values beyond the enumeration are brought down to ParRien before the cast: 9 becomes 3, which
  // gives no names and so an empty result.
  const auto par = static_cast<GenreRecherche>(std::min<Cardinal>(a.GetCardinal("GenreRecherche"), ParRien));
  // The subject is already one resource, so neither the text searched nor avecNonPubliees plays a
  // part.
  if (a.sujet.Numero != 0) {
    const RessourceProposee seule = Proposer(a.base, *a.sujet.Genre, par, a.sujet.Numero);
    return EcrireRessourcesTrouvees(a, {{&seule}});
  }
  const auto ecrire = [&](const RessourcesProposees& proposees) {
    const std::string debut = Minuscules(a.GetString("NomRessource"));
    EcrireRessourcesTrouvees(a, ChercherRessources(proposees, debut, avecNonPubliees));
  };
  const bool filtre = THttpDonneesListeRessources::AvecFiltreOnglet(a);
  // The filtered list is a temporary that lives until ecrire returns, long enough for the pointers
  // of the results.
  filtre ? ecrire(DesCoursDuProfesseur(a, par)) : ecrire(a.publication.Proposees(*a.sujet.Genre, par));
}

void EcrirePageRecherche(Appel& a, bool avecNonPublies) {
  CreerListeRessourcesTrouvees(a, avecNonPublies);
  a.x.CreerCategorie("Recherche", {.G = a.GetCardinal("GenreRecherche")});
}

}  // namespace

namespace THttpDonneesListeRessources {

SujetAppel Sujet(const Appel& a) {
  return a.GetBoolean("PourRessource") ? SujetAppel::Lire(a.base, a.parametres.child("Utilisateur"))
                                       : SujetAppel::DuGenre(a.GetCardinal("GenreRessource"));
}

bool AvecFiltreOnglet(const Appel& a) {
  // Positions of the two tabs in the settings of the teachers' space; they must follow the order
  // of the tabs there.
  constexpr Cardinal kPositionDiplomes = 3, kPositionEtudiants = 4;
  const bool etudiants = a.sujet.Genre == RessourceInternetEtudiants;
  // A call without a kind also ends here, since an empty optional equals neither value.
  if (a.espace != HttpEspace_Enseignants || (!etudiants && a.sujet.Genre != RessourceInternetDiplomes)) return false;
  return a.reglages.Categorie("Espace", HttpEspace_Enseignants)
      .CategorieParPosition("Onglet", etudiants ? kPositionEtudiants : kPositionDiplomes)
      .GetBoolean("AvecFiltre");
}

// Depends on the base and the two arguments alone, not on the call or the session, which is what
// allows the result to be kept and shared.
RessourcesProposees Proposees(const TBaseXiCX& base, TypeHttpRessourceInternet genre, GenreRecherche par) {
  return Proposer(base, genre, par, CandidatsRecherche(base, genre));
}

void Page(Appel& a) { EcrirePageRecherche(a, false); }
void PageIdentification(Appel& a) { EcrirePageRecherche(a, a.GetBoolean("AvecPublicationForcee")); }
void PageSurEchec(Appel& a) { EcrireRessourcesTrouvees(a.x, "", "", "*"); }

}  // namespace THttpDonneesListeRessources
