/*
 * Creates, edits and deletes calendars, each operation asking for the kEdition right. The default
 * flag stays on one calendar at most: creation refuses a second default, Modifier keeps the stored
 * flag, and ModifierCalendrierParDefaut moves it. Deletion is refused while a resource or a
 * curriculum assignment names the calendar.
 */
#include "domaine/cursus/ressource_cursus.h"
#include "domaine/ressources/ressource.h"
#include "services/interfaces/planning/temps.h"
#include "services/service_cx.h"

void Definir(IServiceCalendrier& s, TServiceCX& c) {
  static constexpr TypeDroit kEdition = TypeDroit::AutoriserEditionCalendrier;
  TXiCalendrier& calendriers = c.Base.Calendrier;

  s.Creer = [&c, &calendriers](const std::string& libelle, Cardinal modele, bool parDefaut, Cardinal& cree) {
    c.Exiger(kEdition);
    VerifierContexte(!libelle.empty());
    if (parDefaut && calendriers.NumeroDuCalendrierParDefaut() != 0) {
      Refuser<TResultatBaseModificationElementImpossible>();
    }
    cree = calendriers.Creer([&](TypeCalendrier& neuf) {
      // The model is copied whole, so the fields that must differ are set after it.
      if (modele != 0) neuf = calendriers.Get(modele);
      neuf.Ident = 0;
      neuf.Libelle = libelle;
      neuf.EstParDefaut = parDefaut;
    });
  };
  s.Modifier = [&c, &calendriers](Cardinal numero, TypeCalendrier& calendrier) {
    c.Exiger(kEdition);
    // The caller's values for these two are overwritten with the stored ones, in the caller's own
    // object too.
    calendrier.Ident = calendriers.Get(numero).Ident;
    calendrier.EstParDefaut = calendriers.Get(numero).EstParDefaut;
    calendriers.ModifierCS(numero, calendrier);
  };
  s.ModifierLibelle = Champ(calendriers, &TypeCalendrier::Libelle, Droit(c, kEdition), VerifierModifiable);

  s.ModifierCalendrierParDefaut = [&c, &calendriers](Cardinal nouveau) -> IResultat {
    if (!c.Utilisateur.EstAdministrateurDuProfil()) Refuser<TResultatBaseDroitsInsuffisants>();
    c.Exiger(kEdition);
    const Cardinal ancien = calendriers.NumeroDuCalendrierParDefaut();
    if (nouveau == ancien) return std::make_shared<TResultatBaseAffectationCalendrierParDefaut>();
    const auto designer = Champ(calendriers, &TypeCalendrier::EstParDefaut);
    // The old default is cleared first, so that the two never hold the flag together.
    designer(ancien, false);
    designer(nouveau, true);
    return nullptr;
  };

  s.Supprimer = [&c, &calendriers](Cardinal calendrier) {
    c.Exiger(kEdition);
    calendriers.VerifierReference(calendrier, false);
    if (calendriers.ArticleEstReferencePar(calendrier, c.Base.Ressource) ||
        calendriers.ArticleEstReferencePar(calendrier, c.Base.RessourceCursus)) {
      Refuser<TResultatBaseElementAffecteAAutreElement>();
    }
    VerifierSupprimable(calendriers, calendrier);
    calendriers.DetruireCS(calendrier);
  };
  s.SupprimerTableau = [&c, supprimer = c.SuppressionEnTableau(s.Supprimer)](const TCardinalDynArray& numeros,
                                                                             TypeOptionOperationTableau option) {
    // Asked once up front, so a missing right ends the call before any calendar is tried.
    c.Exiger(kEdition);
    return supprimer(numeros, option);
  };
}
