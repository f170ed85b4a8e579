#pragma once

#include "domaine/ressources/ressource.h"
#include "services/articles.h"
#include "services/interfaces/ressources/ressource.h"
#include "services/service_cx.h"

// What the services of all kinds of resources share. These run in the transaction of their caller and throw when they
// fail.

void DefinirCreationDesRessources(IServiceRessource& s, TServiceCX& c);
void DefinirSuppressionDesRessources(IServiceRessource& s, TServiceCX& c);
void DefinirProprietesDesRessources(IServiceRessource& s, TServiceCX& c);
void DefinirRelationsDesRessources(IServiceRessource& s, TServiceCX& c);
void DefinirPartitionsDesRessources(IServiceRessource& s, TServiceCX& c);
void DefinirLiensDesRessources(IServiceRessource& s, TServiceCX& c);
void DefinirMatieresDesRessources(IServiceRessource& s, TServiceCX& c);
void DefinirLibellesDesClasses(IServiceRessource& s, TServiceCX& c);
void DefinirProtectionsDesRessources(IServiceRessource& s, TServiceCX& c);
void DefinirDisponibilitesDesRessources(IServiceRessource& s, TServiceCX& c);

inline constexpr std::size_t kTailleNomFabrique = 30;  // of the names that are made for copies and series

// --- Guards

// Each kind has its own three rights; groups have none.
enum class Geste { Creation, Modification, Suppression };
bool ALeDroitDuGenre(const TServiceCX& c, Geste geste, TypeGenreRessource genre);
void ExigerDroitDuGenre(const TServiceCX& c, Geste geste, TypeGenreRessource genre);
// It exists; "Contexte d'appel incorrect" when it is of another kind. Answers its own.
TypeGenreRessource VerifierGenre(const TXiRessource& ressources, Cardinal numero, TypeListeGenreRessource genres);
TypeGenreRessource VerifierModifiableDuGenre(const TXiRessource& ressources, Cardinal numero,
                                             TypeListeGenreRessource genres);
void VerifierSalleSimple(const TXiRessource& ressources, Cardinal numero);  // a real one, not a group of rooms
void ExigerRessourceNonProtegee(const TServiceCX& c, Cardinal ressource);   // "Article protégé"

// No other resource of its kind has exactly this name, first name and code in the partition, which is 0 for none.
bool EstRessourceUniqueDansPartition(const TBaseXiCX& base, const TypeRessource& ressource, Cardinal partition,
                                     Cardinal sauf = 0);
// "Cet article existe déjà" when what it is to become has a namesake.
void RecrireRessourceUnique(TBaseXiCX& base, Cardinal numero, const TypeRessource& ressource);

// With OOT_AnnulerSiErreur a failure takes back the elements before it, too.
template <typename Boucle>
IResultat ToutOuRienSiAnnulation(const TServiceCX& c, TypeOptionOperationTableau option, Boucle boucle) {
  return option == kAnnulerSiErreur ? c.Transaction(boucle) : boucle();
}

// --- Changes

struct TypeRessourceACreer {
  TypeGenreRessource Genre;
  std::string_view Code, Nom, Prenom = {};
  Cardinal Partition = 0;
  bool LierAuxAutresTD = true;  // those of the other partitions of its class
  Cardinal Effectif = 0;        // of a class or a room
  bool EstArticleVide = false;  // then nothing is made that goes with it
  Integer ApportAnnuel = 0;
};
Cardinal CreerRessource(TServiceCX& c, const TypeRessourceACreer& demande);
std::string MotDePasseAuHasard(Cardinal longueur);
Cardinal LongueurMinimaleMotDePasse(const TBaseXiCX& base);

// With all that depends on them. The partitions that stay are still to be coloured again.
void SupprimerRessource(TServiceCX& c, Cardinal ressource);
void SupprimerPartition(TServiceCX& c, Cardinal partition, bool avecLaClasse);

void AjouterRessourceAPartition(TBaseXiCX& base, Cardinal partie, Cardinal partition);
void AttribuerCouleursPartitionsDeClasse(TBaseXiCX& base, Cardinal classe);
void MettreAJourEffectifCalculeGroupe(TBaseXiCX& base, Cardinal groupe);  // nothing for another kind

// Links between those who share students become obligatory.
void RendreObligatoiresLiensDeClasse(TBaseXiCX& base, Cardinal classe);
void RendreObligatoiresLiensEntreMeres(TBaseXiCX& base);
void RendreFacultatifs(TBaseXiCX& base, const TCardinalDynArray& liens);

// Both ask for the right to modify teachers. The first answers the article that joins the two, 0 when there is none.
Cardinal VerifierDiplomePreferentiel(const TServiceCX& c, Cardinal professeur, Cardinal diplome);
void SupprimerDiplomePreferentielProfesseur(TServiceCX& c, Cardinal professeur, Cardinal diplome);

// The full name of a class or a room: `article` is the one that it has, or 0. Answers the one that it has now.
template <typename Table, typename R>
Cardinal PoserNomComplet(Table& libelles, Cardinal article, Cardinal R::*de, Cardinal ressource,
                         const std::string& nom) {
  if (article == 0) {
    return libelles.Creer([&](R& libelle) {
      libelle.*de = ressource;
      libelle.NomComplet = nom;
    });
  }
  Champ(libelles, &R::NomComplet)(article, nom);
  return article;
}
