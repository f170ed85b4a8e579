#pragma once

#include <map>
#include <optional>
#include <set>

#include "plateforme/boucle.h"
#include "types/collections/collection.h"
#include "web/documents/journal_cache.h"

enum TypeEtatFichierExterne : std::uint8_t { EFX_AAnalyser, EFX_ATransferer };

struct TypeInfosFichierATraiter {
  TypeEtatFichierExterne FEtat = EFX_AAnalyser;
  Boucle::Horloge::time_point FDate = Boucle::Horloge::now();  // of the last change of state, or failure
  Cardinal FNombreErreur = 0;                                  // in this state
  Cardinal FPriorite = 0;
};

// The external files, by their number, whose copy is still to be compared with the base or to be fetched. For a file
// that it does not hold, all but AjouterOuModifierInfosFichier do nothing.
class TTableInfosFichierATraiter {
 public:
  explicit TTableInfosFichierATraiter(JournalCache& journal) : FJournal(journal) {}

  void AjouterOuModifierInfosFichier(Cardinal fichier, TypeEtatFichierExterne etat);  // failures and priority stay
  void ModifierEtat(Cardinal fichier, TypeEtatFichierExterne etat);                   // forgets the failures
  void ModifierPriorite(Cardinal fichier, Cardinal priorite);
  // It goes behind its equals. It is given up at the 21st failure of its analysis, the 6th of its download.
  enum class TypeErreur { Passagere, Definitive };
  void MettreFichierEnErreur(Cardinal fichier, TypeErreur erreur = TypeErreur::Passagere);
  void Reporter(Cardinal fichier);  // behind all others; no failure of its own is counted
  void SupprimerInfosFichier(Cardinal fichier);
  void Vider();

  std::size_t NombreArticles() const { return FFichiers.size(); }
  bool EstDansLEtat(Cardinal fichier, TypeEtatFichierExterne etat) const;
  // The most urgent first, then the one that has waited longest.
  Cardinal GetProchainFichierATelecharger() const;  // 0: none
  TCardinalDynArray ListeInfosFichiersParEtat(TypeEtatFichierExterne etat, std::size_t auPlus) const;

 private:
  using Infos = TypeInfosFichierATraiter;
  struct Rang {
    TypeEtatFichierExterne Etat;
    Cardinal Urgence = 0;  // the highest priority has the lowest
    Boucle::Horloge::time_point Date{};
    Cardinal Fichier = 0;
    auto operator<=>(const Rang&) const = default;
  };
  static Rang RangDe(Cardinal fichier, const Infos& infos);
  std::optional<Infos> Trouver(Cardinal fichier) const;
  void Placer(Cardinal fichier, const Infos& infos);

  JournalCache& FJournal;
  std::map<Cardinal, Infos> FFichiers;
  std::set<Rang> FOrdre;
};
