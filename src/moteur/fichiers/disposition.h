#pragma once

#include "fondation/serialisation/formatter.h"
#include "moteur/tables/referencement.h"

// One stored layout of a table's articles: the values one after the other, little-endian, references as Idents. A
// layout without free texts has a fixed size and travels as one block; the others value by value. The bytes are the
// same either way, but for enumerations: 1 byte in a block, 4 beside texts.
class DispositionArticle {
 public:
  DispositionArticle(const DeclarationTable& declaration, const std::vector<ElementStocke>& elements,
                     const std::vector<std::unique_ptr<TReferencement>>& references);

  bool EstFixe() const { return FTaille != 0; }
  Cardinal Taille() const { return FTaille; }  // 0 when not fixed
  bool PorteIdent() const { return FPorteIdent; }
  // Some fields mean something in some of the records only.
  bool DependDuGenre() const { return FDependDuGenre; }

  // Puts the stored values into the record. References still hold Idents, or positions. Fields that the record
  // `genre` has no use for are left as they are; null takes them all. False: all bytes are $FF, which stands for no
  // article.
  bool Lire(Lecteur& lecteur, void* article, const void* genre, ContexteLecture& contexte) const;
  // A first look, which consumes nothing: only the enumerations that every record has, among which is its kind.
  void LireGenre(Lecteur lecteur, void* genre, ContexteLecture contexte) const;
  // Second pass, once the whole record is read: Idents become numbers.
  void TrouverNumeros(void* article, const void* genre, ContexteLecture& contexte) const;

  void Ecrire(IFormatter& formatter, const void* article, IResultat& erreurs) const;
  // The bytes that a TBinaryFormatter would get, behind `marge` bytes that are left to the caller.
  Octets EnOctets(const void* article, IResultat& erreurs, std::size_t marge = 0) const;

 private:
  struct Pas {
    const TInfoChamp* champ;  // null: only bytes
    FormeStockee forme;
    Cardinal taille;  // stored bytes; 0 for a free text
    const ElementStocke::Fonction* fonction;
    const TReferencement* reference;
    Cardinal relus;

    // Ident in files, number in memory.
    bool SeTraduit(const void* article) const {
      return reference && !(reference->DUneAutreBase() && !reference->TableDest(article));
    }
    bool EstTexteLibre() const {
      if (forme.genre == FormeStockee::Hexadecimal) return true;
      return champ && champ->genre == GenreChamp::Texte && forme.genre == FormeStockee::Naturelle;
    }
    bool DitLeGenre() const { return champ && champ->estEnumeration && !champ->condition; }
    bool Concerne(const void* genre) const { return !champ || !champ->condition || !genre || champ->condition(genre); }
  };

  void PreparerEcriture();  // how much room an article takes at most
  void LireValeurs(Lecteur& lecteur, void* article, const void* genre, ContexteLecture& contexte) const;
  void Poser(const Pas& pas, std::string_view octets, void* article, ContexteLecture& contexte) const;
  template <typename Sortie>
  void EcrireValeurs(Sortie& sortie, const void* article, IResultat& erreurs) const;

  std::string FClasse;
  std::vector<Pas> FPas;
  std::vector<const TInfoChamp*> FTextesLibres;
  std::size_t FTailleSansTextesLibres = 0;
  std::size_t FPasJusquAuGenre = 0;
  Cardinal FTaille = 0;
  bool FPorteIdent = false;
  bool FDependDuGenre = false;
};
