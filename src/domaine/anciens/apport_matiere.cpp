/*
 * Reads two tables of old bases and turns their articles into the records of later ones.
 * TXiApportMatiere finds or makes the subject of a curriculum or module, adds the contribution to
 * it and personalises it for classes where its type asks for that. TXiRelationApportPeriode then
 * looks up these new records by their contents, so its conversion has to run second. Both go on
 * after an article that fails and answer the errors together.
 */
#include "domaine/anciens/apport_matiere.h"

#include "domaine/base_xi.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/cursus/apport_cursus.h"
#include "domaine/cursus/personnalisation_cursus.h"
#include "domaine/cursus/relation_cursus_module.h"
#include "domaine/cursus/ressource_cursus.h"
#include "domaine/ressources/ressource.h"
#include "domaine/temps/calendrier.h"

namespace {

// An unknown position is an error, although an unknown Ident in later bases is none.
auto LirePositionDuCalendrier(const TBaseXiCX& base) {
  // The base is captured by reference: positions are looked up in its calendars when an article is
  // read, not when the layout is declared, and the base must outlive the layout.
  return [&base](TypeRelationApportPeriodeAvant8_0_0& relation, std::string_view octets, ContexteLecture& contexte) {
    relation.NoCalendrier = DeserialiserPosition(&base.Calendrier, Lecteur(octets).Read<Integer>(), kOptionnelle,
                                                 "TXiRelationApportPeriode", contexte);
  };
}

// What cannot be taken over costs one article, and is told.
template <typename Table, typename Conversion>
IResultat ConvertirChacun(const Table& anciens, Conversion convertir) {
  IResultat erreurs;
  for (const Cardinal numero : anciens.NumerosArticles()) {
    try {
      convertir(anciens.Get(numero));
    } catch (const std::exception& erreur) {
      // A throw ends the work on that article only. Records it had created before the throw are
      // not taken back here.
      AjouterAErreur(erreurs, std::make_shared<TErreur>(TexteComplet(erreur)), "Conversion de " + anciens.NomTable());
    }
  }
  return erreurs;
}

}  // namespace

// The table names for NumeroElement stand in the order of TypeGenreApportAvant8_0_0, so
// ApportCursus leads to TXiCursus and ApportModule to TXiModule. Changing the order of either
// means changing the other.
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

void TXiApportMatiere::ApresLecture(R& apport, ContexteLecture& contexte) const {
  // Such an article is reported, but its record stays as it was read.
  if (apport.GenreApport != TypeGenreApportAvant8_0_0::ApportClasse) return;
  AjouterAErreur(contexte.erreurs, std::make_shared<TErreur>("Plus d'apport de classe dans RelationApportMatiere"),
                 "Export TNetRelationApportMatiere");
}

TypeGenreApport TXiApportMatiere::ConvertirGenreApport(TypeGenreApportAvant8_0_0 genre) {
  // Everything that is not ApportCursus becomes ApportModule, ApportClasse included; whoever must
  // tell them apart has to look at the old value.
  return genre == TypeGenreApportAvant8_0_0::ApportCursus ? TypeGenreApport::ApportCursus
                                                          : TypeGenreApport::ApportModule;
}

IResultat TXiApportMatiere::Convertir() const {
  return ConvertirChacun(*this, [this](const R& ancien) { ConvertirApport(ancien); });
}

void TXiApportMatiere::ConvertirApport(const R& ancien) const {
  const TypeGenreApport genre = ConvertirGenreApport(ancien.GenreApport);
  TXiMatiereCursus& matieres = FBase.MatiereCursus;
  Cardinal matiere = matieres.NumeroArticleDeGenreElementEtMatiere(genre, ancien.NumeroElement, ancien.NumeroMatiere);
  // 0 means that no such subject exists yet. Old articles that differ only in type share one: for
  // subject 5 in curriculum 2 with types 1 and 3, the first article creates it, the second finds
  // it, and each adds its own contribution.
  if (matiere == 0) {
    matiere = matieres.Creer([&](auto& r) {
      r.NumeroMatiere = ancien.NumeroMatiere;
      r.GenreApport = genre;
      r.NumeroElement = ancien.NumeroElement;
    });
  }
  // A quantity of 0 still leaves the subject in the curriculum or module, but with no contribution
  // and so no personalisation.
  if (ancien.QuotiteMatiere == 0) return;
  const Cardinal apport = FBase.ApportCursus.Creer([&](auto& r) {
    r.NumeroMatiereCursus = matiere;
    r.NumeroType = ancien.NumeroType;
    r.QuotiteMatiere = ancien.QuotiteMatiere;
  });
  // Needs the number of the contribution just created, hence comes last.
  if (FBase.TypologieCours.FTypesDeGenreClasse.contains(ancien.NumeroType)) PersonnaliserClasses(ancien, apport);
}

void TXiApportMatiere::PersonnaliserClasses(const R& ancien, Cardinal apport) const {
  // A contribution to a curriculum concerns that one alone, a contribution to a module all the
  // curricula that use it. With module 4 in curricula 1 and 2, followed by two classes and one
  // class, three personalisations result.
  const TCardinalDynArray tousLesCursus =
      ancien.GenreApport == TypeGenreApportAvant8_0_0::ApportCursus
          ? TCardinalDynArray{ancien.NumeroElement}
          : FBase.RelationCursusModule.NumerosCursusDeModuleNumero(ancien.NumeroElement);
  for (const Cardinal cursus : tousLesCursus) {
    for (const Cardinal inscription : FBase.RessourceCursus.NumerosArticlesDeCursusNumero(cursus)) {
      const Cardinal ressource = FBase.RessourceCursus.Get(inscription).NumeroRessource;
      // Resources of other kinds may follow the same curriculum; they get nothing here.
      if (FBase.Ressource.GenreRessourceNumero(ressource) != TypeGenreRessource::Classe) continue;
      FBase.PersonnalisationCursus.Creer([&](auto& r) {
        r.NoRessourceCursus = inscription;
        r.NoApportCursus = apport;
      });
    }
  }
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
                                          {4, LirePositionDuCalendrier(base)},
                                          "IndicePeriode",
                                          "EstCoche",
                                          3})) {}

void TXiRelationApportPeriode::ApresLecture(R& relation, ContexteLecture&) const {
  // A period is counted within a calendar, so without one the index is brought back to 0.
  if (relation.NoCalendrier == 0) relation.IndicePeriode = 0;
}

IResultat TXiRelationApportPeriode::Convertir() const {
  return ConvertirChacun(*this, [this](const R& ancienne) { ConvertirRelation(ancienne); });
}

void TXiRelationApportPeriode::ConvertirRelation(const R& ancienne) const {
  // An unticked period asks for no personalisation and leaves no trace in the new base.
  if (!ancienne.EstCoche) return;
  const TCardinalDynArray inscriptions = FBase.RessourceCursus.NumerosArticlesDeRessourceNumero(ancienne.NoRessource);
  // With no enrolment there is nothing to personalise, and with two or more none is chosen.
  if (inscriptions.size() != 1) return;
  const Cardinal inscription = inscriptions.front(), apport = ApportConverti(ancienne.NoApportMatiere);
  // Ticked in several periods, it is personalised once.
  TXiPersonnalisationCursus& personnalisations = FBase.PersonnalisationCursus;
  // The pair may also exist because PersonnaliserClasses made it for a class. An apport of 0 means
  // that the old contribution has no counterpart, as when its quantity was 0.
  if (apport == 0 || personnalisations.NumeroArticleDeRessourceCursusEtApportCursus(inscription, apport)) return;
  personnalisations.Creer([&](auto& r) {
    r.NoRessourceCursus = inscription;
    r.NoApportCursus = apport;
  });
}

// The conversion keeps no table from old numbers to new ones, so the counterpart is found by the
// same values ConvertirApport stored: kind, element and subject give the subject's record, and
// that with the type gives the contribution. A change to what is stored there must be repeated
// here.
Cardinal TXiRelationApportPeriode::ApportConverti(Cardinal apportMatiere) const {
  const TypeApportMatiereAvant8_0_0& ancien = FBase.TableDeClasse<TXiApportMatiere>()->Get(apportMatiere);
  const Cardinal matiere = FBase.MatiereCursus.NumeroArticleDeGenreElementEtMatiere(
      TXiApportMatiere::ConvertirGenreApport(ancien.GenreApport), ancien.NumeroElement, ancien.NumeroMatiere);
  return FBase.ApportCursus.GetNumeroArticleDeMatiereCursusEtType(matiere, ancien.NumeroType);
}
