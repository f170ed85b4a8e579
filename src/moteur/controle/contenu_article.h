// Only the product's other programs use it.
#pragma once

#include "fondation/serialisation/formatter.h"
#include "moteur/tables/description.h"

class TIndexXi;
class TXi;

// Records as a developer wants to see them: the declared fields, in their order.

std::string DescriptionChamp(const TInfoChamp& champ);                      // "Nom @8 : Texte"
std::string StrContenuChamp(const TInfoChamp& champ, const void* article);  // "Durand"

// One text a field, "Nom:Durand" or "Durand"; "<>" for each when there is no article.
enum class NomsDesChamps { Sans, Avec };
std::vector<std::string> StrContenu(const DeclarationTable& table, const void* article, NomsDesChamps noms);
std::vector<const TInfoChamp*> CompareContenus(const DeclarationTable& table, const void* a,
                                               const void* b);  // that differ

// Texts one after the other, each behind its length, for a debugger to fetch in one piece.
class TDebugStream {
 public:
  void AjouterChaine(std::string_view chaine) { FFormatter.Write(chaine); }
  void AjouterNomsChamps(const DeclarationTable& table);
  void AjouterStrContenu(const DeclarationTable& table, const void* article);
  std::string_view Contenu() const { return FFormatter.Contenu(); }

  static std::vector<std::string> Decoder(std::string_view octets);  // as far as the lengths make sense

 private:
  TBinaryFormatter FFormatter;
};

// Blocks for a debugger's display: u32 $DEADBEEF, u32 length, a TDebugStream. Nothing when one cannot be built.
Octets VueNomsChamps(const TXi& table);
// Number and fields of so many articles from that rank on; in the order of creation without an index.
Octets VueArticles(const TXi& table, Cardinal rang, Cardinal nombre, const TIndexXi* index = nullptr);
