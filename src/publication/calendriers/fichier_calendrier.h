#pragma once

#include "http/traitement.h"
#include "publication/calendriers/horaires_cours.h"
#include "publication/calendriers/ressources_grille.h"
#include "publication/publication.h"

// "/Telechargements/ical/NAME.ics?id=812&g=1": the timetable of a resource or a student for those who subscribe to it.
// 404 for whom `droit` refuses, 503 while the site is suspended.
//
//   id, g  whose: his Ident and his TypeHttpRessourceInternet
//   d      the weeks, as "[1..12]"; all when it names none
//   f      three times "0" or "1": with the TDs and options of a class; with the classes of a TD or an option; with
//          those that are linked with it. A class without them has an empty calendar.
//   fh     "1" for times in UTC
//   info   all of these in hexadecimal, in their place
class TTraitementRequeteFichierCalendrier : public TTraitementRequeteHttp {
 public:
  using Droit = bool(const Publication&, const RessourceInternet&);
  TTraitementRequeteFichierCalendrier(Publication& publication, Droit& droit)
      : FPublication(publication), FDroit(droit) {}

  static bool TFiltreRequeteFichierCalendrier(std::string_view chemin);

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;

 private:
  Publication& FPublication;
  Droit& FDroit;
  const std::string FNomFuseauHoraire = TMethodesFuseauHoraire::Nom();
};
