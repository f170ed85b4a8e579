/*
 * Describes how calendars are stored, older file layouts included, and sees to it that a base has
 * its default calendar. The constructor hands the base a handler that finds or creates that
 * calendar, while ApresLecture works out which record is the default when an older base is read.
 * Both rest on EstParDefaut, the flag by which the default is looked up.
 */
#include "domaine/temps/calendrier.h"

#include "application/langues/textes_communs.h"
#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"

namespace {

class ArticlesInitiauxCalendrier : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  // The lambda fills a new record when the lookup of the default finds none; chercherSeulement is
  // passed on to limit the work to the search.
  void GererArticlesPreExistants(bool chercherSeulement) override {
    TXiCalendrier& calendriers = FBaseXiCX.Calendrier;
    TrouverOuCreer(
        calendriers, calendriers.NumeroDuCalendrierParDefaut(),
        [&](auto& r) {
          r.Libelle = SupConstDefaut();
          r.EstParDefaut = true;
        },
        chercherSeulement);
  }
};

}  // namespace

// None of the older layouts has EstParDefaut, so ApresLecture has to derive it. The last of them
// stores each period next to its label instead of one array after the other.
TXiCalendrier::TXiCalendrier(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiCalendrier", "CALENDRIER")
                .champ("Ident", &R::Ident)
                .champ("Libelle", &R::Libelle)
                .champ("Calendrier", &R::Calendrier)
                .champ("LibPeriodes", &R::LibPeriodes)
                .champ("EstParDefaut", &R::EstParDefaut)
                .fichier(".CAL")
                .avant({5, 0, 99},
                       {{"Libelle", TexteAnsi(10)}, {"Calendrier", kSurSeptOctets}, {"LibPeriodes", TexteAnsi(12)}})
                .avant({6, 0, 99},
                       {{"Libelle", TexteAnsi(30)}, {"Calendrier", kSurSeptOctets}, {"LibPeriodes", TexteAnsi(12)}})
                .avant({7, 0, 99}, {"Ident", {"Libelle", TexteAnsi(30)}, "Calendrier", {"LibPeriodes", TexteAnsi(12)}})
                .avant({8, 0, 5}, {"Ident", "Libelle", "Calendrier[0]", "LibPeriodes[0]", "Calendrier[1]",
                                   "LibPeriodes[1]", "Calendrier[2]", "LibPeriodes[2]", "Calendrier[3]",
                                   "LibPeriodes[3]", "Calendrier[4]", "LibPeriodes[4]"})) {
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxCalendrier>(base));
}

// In older bases the default calendar is the one without a name.
void TXiCalendrier::ApresLecture(R& calendrier, ContexteLecture& contexte) const {
  // From 8.0.5 on the flag is read from the file and must not be overwritten here.
  if (contexte.version >= NumeroVersion{8, 0, 5}) return;
  // The flag has to be set before the name is filled in, since the empty name is the one sign of
  // the default.
  calendrier.EstParDefaut = calendrier.Libelle.empty();
  if (calendrier.EstParDefaut) calendrier.Libelle = SupConstDefaut();
}
