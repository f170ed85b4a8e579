/*
 * Declares the table of subjects taught in a curriculum or a module, and answers two questions
 * about the subject behind an article number.
 */
#include "domaine/cursus/matiere_cursus.h"

#include "domaine/cursus/libelle_matiere_cursus.h"

// GenreApport tells which table NumeroElement refers to, so the two table names must stay in the
// order of the enumeration: ApportCursus for TXiCursus, ApportModule for TXiModule.
TXiMatiereCursus::TXiMatiereCursus(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiMatiereCursus", "MATIERECURSUS")
                .champ("Ident", &R::Ident)
                .ref("NumeroMatiere", &R::NumeroMatiere, "TXiMatiere", Nul::Interdit)
                .champ("GenreApport", &R::GenreApport)
                .refGenre("NumeroElement", &R::NumeroElement, "GenreApport", {"TXiCursus", "TXiModule"}, Nul::Interdit)
                .ref("NumeroLibelle", &R::NumeroLibelle, "TXiLibelleMatiereCursus", Nul::Autorise)
                .champ("Nature", &R::Nature)
                .champ("ECTS", &R::ECTS)
                .fichier(".MCU")
                .existeDepuis({8, 0, 0})
                .avant({8, 0, 5}, {"Ident",
                                   "NumeroMatiere",
                                   "GenreApport",
                                   "NumeroElement",
                                   "NumeroLibelle",
                                   "Nature",
                                   {4, LireECTSEntiers<R>}})) {}

// TryGet lets an unknown number end in 0, where Get would throw.
Cardinal TXiMatiereCursus::NumeroMatiereDeMatiereCursusNumero(Cardinal numero) const {
  const R* article = TryGet(numero);
  return article ? article->NumeroMatiere : 0;
}

// Stops at the first article with that subject, and an empty list gives false.
bool TXiMatiereCursus::IlYAUneMatiereCursusDeMatiere(const TCardinalDynArray& numeros, Cardinal matiere) const {
  return std::any_of(numeros.begin(), numeros.end(),
                     [&](Cardinal numero) { return Get(numero).NumeroMatiere == matiere; });
}
