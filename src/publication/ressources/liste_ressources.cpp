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

// By what a visitor finds a resource, and how it is called then.
enum GenreRecherche : Cardinal { ParCode, ParNom, ParLibelleLong };

std::string AvecPrecision(std::string nom, std::string_view precision) {
  if (!precision.empty()) nom.append(" (").append(precision).append(")");
  return nom;
}

std::string NomEtPrenom(const std::string& nom, std::string_view prenom) {
  std::string texte = nom;
  texte.append(" ").append(prenom);
  TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(texte);
  return texte;
}

RessourceProposee Proposer(const TBaseXiCX& base, TypeHttpRessourceInternet genre, Cardinal par, Cardinal numero) {
  if (genre == RessourceInternetEtudiants) {
    const TypeEleve& eleve = base.Eleve.Get(numero);
    return {numero, eleve.Ident, eleve.EstPublie, par == ParNom ? eleve.Nom : ""};  // students have no code
  }
  const TypeRessource& ressource = base.Ressource.Get(numero);
  RessourceProposee proposee{numero, ressource.Ident, ressource.EstPublie};
  if (par == ParCode) proposee.Nom = ressource.Code;
  if (par == ParNom) proposee.Nom = ressource.Nom;
  if (par == ParLibelleLong) proposee.Nom = StrPromotionNumero(base, numero, {.NomComplet = true});
  return proposee;
}

// With what tells it apart from others of that name.
std::string NomComplet(const TBaseXiCX& base, TypeHttpRessourceInternet genre, Cardinal par,
                       const RessourceProposee& proposee) {
  if (genre == RessourceInternetEtudiants) {
    return AvecPrecision(NomEtPrenom(proposee.Nom, base.Eleve.Get(proposee.Numero).Prenom),
                         DateNaissanceEleveNumero(base, proposee.Numero));
  }
  const TypeRessource& ressource = base.Ressource.Get(proposee.Numero);
  const bool professeur = genre == RessourceInternetEnseignants;
  const std::string nom = professeur ? NomEtPrenom(ressource.Nom, ressource.Prenom) : ressource.Nom;
  if (par == ParCode) return AvecPrecision(ressource.Code, nom);
  if (par == ParNom) return professeur ? AvecPrecision(nom, ressource.Code) : nom;
  return proposee.Nom;
}

bool CorrespondNomRecherche(const std::string& nom, const std::string& debut) {
  return !nom.empty() && !debut.empty() && (debut == "*" || Minuscules(nom).starts_with(debut));
}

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

TCardinalDynArray CandidatsRecherche(const Appel& a, bool filtre) {
  const Cardinal professeur = a.base.Ressource.IdentEnNumero(a.session.IdentUtilisateur);
  switch (*a.sujet.Genre) {
    case RessourceInternetEnseignants:
      return ListeRessourcesDuGenreParNom(a.base, TypeGenreRessource::Professeur);
    case RessourceInternetDiplomes:
      return filtre ? ClassesDesCoursDeRessource(a.base, professeur)
                    : ListeRessourcesDuGenreParNom(a.base, TypeGenreRessource::Classe);
    case RessourceInternetEtudiants:
      return filtre ? ElevesDesCoursDeRessource(a.base, professeur) : TCardinalDynArray();
    case RessourceInternetSalles:
      return SallesSeules(a.base);
    default:
      return {};
  }
}

// Among whom the visitor searches: `neuves`, which is filled, or the students, who are many and ready.
const RessourcesProposees& Proposees(const Appel& a, Cardinal par, RessourcesProposees& neuves) {
  const bool filtre = THttpDonneesListeRessources::AvecFiltreOnglet(a);
  if (a.sujet.Genre == RessourceInternetEtudiants && par == ParNom && !filtre) return a.publication.Etudiants();
  for (const Cardinal numero : CandidatsRecherche(a, filtre)) {
    neuves.push_back(Proposer(a.base, *a.sujet.Genre, par, numero));
  }
  return neuves;
}

struct RessourceTrouvee {
  const RessourceProposee* Ressource;
  bool EstHomonyme = false;
};
using RessourcesTrouvees = std::vector<RessourceTrouvee>;

RessourcesTrouvees ChercherRessources(const RessourcesProposees& proposees, const std::string& debut,
                                      bool avecNonPubliees) {
  RessourcesTrouvees trouvees;
  for (const RessourceProposee& proposee : proposees) {
    if ((avecNonPubliees || proposee.EstPubliee) && CorrespondNomRecherche(proposee.Nom, debut)) {
      trouvees.push_back({&proposee});
    }
  }
  return trouvees;
}

void MarquerHomonymes(RessourcesTrouvees& trouvees) {
  std::unordered_map<std::string_view, RessourceTrouvee*> parNom;
  for (RessourceTrouvee& trouvee : trouvees) {
    const auto [premiere, nouveau] = parNom.try_emplace(trouvee.Ressource->Nom, &trouvee);
    if (!nouveau) premiere->second->EstHomonyme = trouvee.EstHomonyme = true;
  }
}

// One separator too many, and each name behind it would lead to the pages of somebody else.
void AjouterNomSansSeparateur(std::string& noms, std::string_view nom) {
  const std::size_t debut = noms.size();
  noms += nom;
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

void EcrireRessourcesTrouvees(Appel& a, Cardinal par, const RessourcesTrouvees& trouvees) {
  std::string noms, numeros;
  for (const auto& [ressource, estHomonyme] : trouvees) {
    if (!numeros.empty()) {
      noms += kSeparateurListe;
      numeros += kSeparateurListe;
    }
    AjouterNomSansSeparateur(noms, estHomonyme ? NomComplet(a.base, *a.sujet.Genre, par, *ressource) : ressource->Nom);
    numeros += std::to_string(ressource->Ident);
  }
  EcrireRessourcesTrouvees(a.x, noms, numeros, a.GetString("NomRessource"));
}

void CreerListeRessourcesTrouvees(Appel& a, bool avecNonPubliees) {
  if (a.GetBoolean("PourRessource") && a.sujet.Numero == 0) return;
  if (!a.sujet.Genre) return EcrireRessourcesTrouvees(a.x, "", "", a.GetString("NomRessource"));
  const Cardinal par = a.GetCardinal("GenreRecherche");
  if (a.sujet.Numero != 0) {
    const RessourceProposee seule = Proposer(a.base, *a.sujet.Genre, par, a.sujet.Numero);
    return EcrireRessourcesTrouvees(a, par, {{&seule}});
  }
  RessourcesProposees neuves;
  RessourcesTrouvees trouvees =
      ChercherRessources(Proposees(a, par, neuves), Minuscules(a.GetString("NomRessource")), avecNonPubliees);
  MarquerHomonymes(trouvees);
  EcrireRessourcesTrouvees(a, par, trouvees);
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
  constexpr Cardinal kPositionDiplomes = 3, kPositionEtudiants = 4;
  const bool etudiants = a.sujet.Genre == RessourceInternetEtudiants;
  if (a.espace != HttpEspace_Enseignants || (!etudiants && a.sujet.Genre != RessourceInternetDiplomes)) return false;
  return a.reglages.Categorie("Espace", HttpEspace_Enseignants)
      .CategorieParPosition("Onglet", etudiants ? kPositionEtudiants : kPositionDiplomes)
      .GetBoolean("AvecFiltre");
}

RessourcesProposees Etudiants(const TBaseXiCX& base) {
  RessourcesProposees etudiants;
  etudiants.reserve(base.Eleve.NombreArticles());
  for (const Cardinal numero : base.Eleve.ListeArticlesParIdent()) {
    etudiants.push_back(Proposer(base, RessourceInternetEtudiants, ParNom, numero));
  }
  return etudiants;
}

void Page(Appel& a) { EcrirePageRecherche(a, false); }
void PageIdentification(Appel& a) { EcrirePageRecherche(a, a.GetBoolean("AvecPublicationForcee")); }
void PageSurEchec(Appel& a) { EcrireRessourcesTrouvees(a.x, "", "", "*"); }

}  // namespace THttpDonneesListeRessources
