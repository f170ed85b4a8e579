#include "publication/ressources/liste_ressources.h"

#include <algorithm>
#include <unordered_map>

#include "domaine/base_xi.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/eleves/eleve.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/textes.h"
#include "publication/vocabulaire/liste_sans_doublon.h"
#include "regles/affichage/textes.h"
#include "regles/cours/cours.h"
#include "regles/ressources/eleves.h"
#include "regles/ressources/ressources.h"
#include "types/textes/chaine.h"

namespace {

constexpr std::string_view kSeparateurListe = "!!";

// By what a visitor finds a resource, and how it is called then.
enum GenreRecherche : Cardinal { ParCode, ParNom, ParLibelleLong };

struct RechercheRessources {
  TypeHttpRessourceInternet Genre;
  Cardinal Par;
  std::string Debut;  // in small letters, "*" for all
  bool AvecNonPublies;
};

// The name or the code; students have no code.
std::string StrNomRechercheRessource(const TBaseXiCX& base, const RechercheRessources& recherche, Cardinal numero) {
  if (recherche.Genre == RessourceInternetEtudiants) {
    return recherche.Par == ParNom ? base.Eleve.Get(numero).Nom : std::string();
  }
  const TypeRessource& ressource = base.Ressource.Get(numero);
  switch (recherche.Par) {
    case ParCode:
      return ressource.Code;
    case ParNom:
      return ressource.Nom;
    case ParLibelleLong:
      return StrPromotionNumero(base, numero, {.NomComplet = true});
    default:
      return {};
  }
}

std::string AvecPrecision(std::string nom, std::string_view precision) {
  if (!precision.empty()) nom.append(" (").append(precision).append(")");
  return nom;
}

std::string NomEtPrenom(std::string_view nom, std::string_view prenom) {
  std::string texte;
  texte.reserve(64);  // for what tells him apart, too
  texte.append(nom).append(" ").append(prenom);
  TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(texte);
  return texte;
}

// What tells apart those who have the same name.
std::string StrNomCompletRessource(const TBaseXiCX& base, const RechercheRessources& recherche, Cardinal numero) {
  if (recherche.Genre == RessourceInternetEtudiants) {
    const TypeEleve& eleve = base.Eleve.Get(numero);
    return AvecPrecision(NomEtPrenom(eleve.Nom, eleve.Prenom), DateNaissanceEleveNumero(base, numero));
  }
  const TypeRessource& ressource = base.Ressource.Get(numero);
  const bool professeur = recherche.Genre == RessourceInternetEnseignants;
  const std::string nom = professeur ? NomEtPrenom(ressource.Nom, ressource.Prenom) : ressource.Nom;
  if (recherche.Par == ParCode) return AvecPrecision(ressource.Code, nom);
  if (recherche.Par == ParNom) return professeur ? AvecPrecision(nom, ressource.Code) : nom;
  return StrNomRechercheRessource(base, recherche, numero);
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

TCardinalDynArray CandidatsRecherche(const Appel& a, const RechercheRessources& recherche) {
  const bool filtre = THttpDonneesListeRessources::AvecFiltreOnglet(a);
  const Cardinal professeur = a.base.Ressource.IdentEnNumero(a.session.IdentUtilisateur);
  switch (recherche.Genre) {
    case RessourceInternetEnseignants:
      return ListeRessourcesDuGenreParNom(a.base, TypeGenreRessource::Professeur);
    case RessourceInternetDiplomes:
      return filtre ? ClassesDesCoursDeRessource(a.base, professeur)
                    : ListeRessourcesDuGenreParNom(a.base, TypeGenreRessource::Classe);
    case RessourceInternetEtudiants:
      return filtre ? ElevesDesCoursDeRessource(a.base, professeur) : a.base.Eleve.ListeArticlesParIdent();
    case RessourceInternetSalles:
      return ListeRessourcesDuGenreParNom(a.base, TypeGenreRessource::Salle);
    default:
      return {};
  }
}

bool EstProposable(const TBaseXiCX& base, const RechercheRessources& recherche, Cardinal numero) {
  if (recherche.Genre == RessourceInternetEtudiants) {
    return recherche.AvecNonPublies || base.Eleve.Get(numero).EstPublie;
  }
  const TypeRessource& ressource = base.Ressource.Get(numero);
  const bool uneSeule = recherche.Genre != RessourceInternetSalles || ressource.NombreSalles == 1;
  return uneSeule && (recherche.AvecNonPublies || ressource.EstPublie);
}

struct RessourceTrouvee {
  Cardinal Numero;
  std::string Nom;
  bool EstHomonyme = false;
};
using RessourcesTrouvees = std::vector<RessourceTrouvee>;

RessourcesTrouvees ChercherRessources(const Appel& a, const RechercheRessources& recherche) {
  RessourcesTrouvees trouvees;
  for (const Cardinal numero : CandidatsRecherche(a, recherche)) {
    if (!EstProposable(a.base, recherche, numero)) continue;
    std::string nom = StrNomRechercheRessource(a.base, recherche, numero);
    if (CorrespondNomRecherche(nom, recherche.Debut)) trouvees.push_back({numero, std::move(nom)});
  }
  return trouvees;
}

void MarquerHomonymes(RessourcesTrouvees& trouvees) {
  std::unordered_map<std::string_view, RessourceTrouvee*> parNom;
  for (RessourceTrouvee& trouvee : trouvees) {
    const auto [premiere, nouveau] = parNom.try_emplace(trouvee.Nom, &trouvee);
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

void EcrireRessourcesTrouvees(Appel& a, const RechercheRessources& recherche, const RessourcesTrouvees& trouvees) {
  std::string noms, numeros;
  for (const RessourceTrouvee& trouvee : trouvees) {
    if (!numeros.empty()) {
      noms += kSeparateurListe;
      numeros += kSeparateurListe;
    }
    AjouterNomSansSeparateur(
        noms, trouvee.EstHomonyme ? StrNomCompletRessource(a.base, recherche, trouvee.Numero) : trouvee.Nom);
    numeros += std::to_string(RessourceInternet{recherche.Genre, trouvee.Numero}.Ident(a.base).valeur);
  }
  EcrireRessourcesTrouvees(a.x, noms, numeros, a.GetString("NomRessource"));
}

void CreerListeRessourcesTrouvees(Appel& a, bool avecNonPublies) {
  if (a.GetBoolean("PourRessource") && a.sujet.Numero == 0) return;
  if (!a.sujet.Genre) return EcrireRessourcesTrouvees(a.x, "", "", a.GetString("NomRessource"));
  const RechercheRessources recherche{.Genre = *a.sujet.Genre,
                                      .Par = a.GetCardinal("GenreRecherche"),
                                      .Debut = Minuscules(a.GetString("NomRessource")),
                                      .AvecNonPublies = avecNonPublies};
  RessourcesTrouvees trouvees;
  if (a.sujet.Numero != 0) {
    trouvees.push_back({a.sujet.Numero, StrNomRechercheRessource(a.base, recherche, a.sujet.Numero)});
  } else {
    trouvees = ChercherRessources(a, recherche);
    MarquerHomonymes(trouvees);
  }
  EcrireRessourcesTrouvees(a, recherche, trouvees);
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

void Page(Appel& a) { EcrirePageRecherche(a, false); }
void PageIdentification(Appel& a) { EcrirePageRecherche(a, a.GetBoolean("AvecPublicationForcee")); }
void PageSurEchec(Appel& a) { EcrireRessourcesTrouvees(a.x, "", "", "*"); }

}  // namespace THttpDonneesListeRessources
