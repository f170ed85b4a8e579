#pragma once

#include "application/langues/traductions.h"
#include "domaine/base_xi.h"
#include "domaine/ressources/genre_ressource.h"
#include "fondation/serialisation/flux.h"
#include "liaison/services/service.h"
#include "regles/web/parametres_publication.h"
#include "regles/web/xml_donnees_produit.h"
#include "services/articles.h"

// One entry of documents/saisies.md while the main server applies it. All that it holds is the word of a browser, and
// the services check neither owners nor locked weeks: each reader below throws what the teacher is to be told, and the
// transaction around it takes everything back.
struct Saisie {
  using Noeud = pugi::xml_node;

  const TBaseXiCX& Base;
  const ParametresPublication& Reglages;
  const Noeud Document;
  const TDictionnaireFlux* const Fichiers;  // null without any

  template <typename I>
  I& Service() const {
    return Acceder<I>(Base);
  }

  Cardinal Professeur() const;  // who made it
  Cardinal Ressource(Noeud categorie, const TypeListeGenreRessource& genres) const;
  void ExigerSemainesOuvertes(TypeDomaine semaines) const;  // none is locked
  std::string PremierJour(TypeDomaine semaines) const;      // browsers show weeks under other numbers than ours
  // Where each article that it names or changes is costly: everybody waits while an entry is applied.
  void ExigerPeuDArticles(std::size_t auPlus) const;

  Noeud Unique(const char* nom) const;  // below the root
  static Cardinal Article(const TXiClientServeur_& table, Noeud categorie);
  static Cardinal ArticleOuAucun(const TXiClientServeur_& table, Noeud categorie);  // 0 without it, or for N="0"
  static GenreXmlEtat Etat(Noeud categorie) { return TXmlDonneesProduit::GetEtat(categorie).value_or(XmlEtat_Aucun); }
  static Cardinal Genre(Noeud categorie) { return TXmlDonneesProduit::GetGenre(categorie).value_or(0); }
  static std::string Libelle(Noeud categorie);
  // Variables. The number must be there; without the others: empty.
  static Cardinal Nombre(Noeud variable);
  static std::string Chaine(Noeud variable);
  static TypeDomaine Semaines(Noeud variable);
};

[[noreturn]] void RefuserSaisie(const std::string& message);
inline void Exiger(bool condition, const Texte& refus) {
  if (!condition) RefuserSaisie(refus());
}
void ExigerBienFormee(bool condition);  // what no browser of ours would send
void Reussir(const IResultat& resultat);

void SaisirMotDePasse(const Saisie& s);
void SaisirIndisponibilites(const Saisie& s);
void SaisirReservations(const Saisie& s);
void SaisirProgrammes(const Saisie& s);
void SaisirIdentiteCAS(const Saisie& s);
void SaisirAbsences(const Saisie& s);
