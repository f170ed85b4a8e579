/*
 * Declares two tables and their files: one ties a quota of a subject to an element whose table
 * depends on GenreApport, the other ties such an article to a resource and a period. Both have a
 * layout for bases below 6.0.99 in which references are positions. After an article is read, the
 * first table reports a kind that is no longer used and the second clears a period without
 * calendar.
 */
#include "domaine/apportmatiere.h"

// GenreApport picks the table in which NumeroElement is looked for: the first entry is curricula,
// the third modules. Both layouts hold it before NumeroElement.
TXiApportMatiere::TXiApportMatiere(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiApportMatiere", "APPORTMATIERE")
                      .champ("Ident", &R::Ident)
                      .champ("QuotiteMatiere", &R::QuotiteMatiere)
                      .ref("NumeroMatiere", &R::NumeroMatiere, "TXiMatiere", Nul::NonDeclare, kRequise)
                      .champ("GenreApport", &R::GenreApport)
                      .refGenre("NumeroElement", &R::NumeroElement, "GenreApport", {"TXiCursus", "", "TXiModule"},
                                Nul::NonDeclare, kRequise)
                      .ref("NumeroType", &R::NumeroType, "TXiTypologieCours", Nul::NonDeclare, kMuette)
                      .fichier(".PAM")
                      .avant({6, 0, 99}, {"QuotiteMatiere",
                                          {"NumeroMatiere", kParPosition},
                                          "GenreApport",
                                          3,
                                          {"NumeroElement", kParPosition},
                                          {"NumeroType", kParPosition}})) {}

// Only adds an error to the context; the article itself stays as it was read.
void TXiApportMatiere::ApresLecture(R& apport, ContexteLecture& contexte) const {
  if (apport.GenreApport != TypeGenreApportAvant8_0_0::ApportClasse) return;
  AjouterAErreur(contexte.erreurs, std::make_shared<TErreur>("Plus d'apport de classe dans RelationApportMatiere"),
                 "Export TNetRelationApportMatiere");
}

TXiRelationApportPeriode::TXiRelationApportPeriode(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationApportPeriode", "RELATIONAPPORTPERIODE")
                      .champ("Ident", &R::Ident)
                      .ref("NoRessource", &R::NoRessource, "TXiRessource", Nul::NonDeclare, kRequise)
                      .ref("NoApportMatiere", &R::NoApportMatiere, "TXiApportMatiere", Nul::NonDeclare, kRequise)
                      .ref("NoCalendrier", &R::NoCalendrier, "TXiCalendrier", Nul::NonDeclare, kMuette)
                      .champ("IndicePeriode", &R::IndicePeriode)
                      .champ("EstCoche", &R::EstCoche)
                      .fichier(".RAP")
                      .existeDepuis({5, 0, 0})
                      .avant({6, 0, 99}, {{"NoRessource", kParPosition},
                                          {"NoApportMatiere", kParPosition},
                                          {"NoCalendrier", kParPosition},
                                          "IndicePeriode",
                                          "EstCoche",
                                          3})) {}

// The index counts periods of a calendar, so without one it is put back to 0 whatever the file
// held.
void TXiRelationApportPeriode::ApresLecture(R& relation, ContexteLecture&) const {
  if (relation.NoCalendrier == 0) relation.IndicePeriode = 0;
}
