#include "services/interfaces/parametres/taches.h"

#include "domaine/parametres/taches.h"
#include "services/service_cx.h"
#include "types/textes/chaine.h"

void Definir(IServiceParametresTaches& s, TServiceCX& c) {
  using Chaine = const std::string&;
  using Frequence = TypeFrequenceImportExport;
  using R = TypeParametresParametresTaches;
  TParametresParametresTaches& taches = c.Base.ParametresTaches;

  s.ModifierParametresExportAutoSQL = [&taches](Chaine dossier, bool actif, Frequence frequence, TDateTime heure,
                                                Integer intervalle, TypeFormatSpecifiqueSQL format, Chaine fichier) {
    Reglage(taches, &R::ExportAutoSQL)({{dossier, actif, frequence, heure, intervalle}, format, fichier});
  };
  s.ModifierParametresExportationVespalis = [&taches](Chaine dossier, bool actif, Frequence frequence, TDateTime heure,
                                                      Integer intervalle, TypeGestionGroupeExportVersVespalis groupes) {
    Reglage(taches, &R::ExportationAutoVespalis)({{dossier, actif, frequence, heure, intervalle}, groupes});
  };
  s.ModifierParametresExportICAL = [&taches](TypeGenreRessourceGrilleImp genre, Chaine dossier, Chaine fichier,
                                             Chaine extension, bool actif, Frequence frequence, TDateTime heure,
                                             Integer intervalle, bool avecUID, bool avecCle) {
    taches.Modifier([&](R& v) {
      v.ExportAutoICAL.at(genre) = {
          {dossier, actif, frequence, heure, intervalle}, fichier, extension, avecUID, avecCle};
    });
  };
  s.ModifierParametresExportASCII = [&taches](TypeExportAsciiAutomatique genre, Chaine format, Chaine dossier,
                                              Chaine fichier, Chaine extension, bool actif, Frequence frequence,
                                              TDateTime heure, Integer intervalle) {
    taches.Modifier([&](R& v) {
      v.ExportAutoASCII.at(genre) = {{dossier, actif, frequence, heure, intervalle}, format, fichier, extension};
    });
  };
  s.ModifierParametresImportASCII = [&taches](TypeImportAsciiAutomatique genre, Chaine format, Chaine dossier,
                                              bool actif, Frequence frequence, TDateTime heure, Integer intervalle) {
    taches.Modifier([&](R& v) {
      v.ImportAutoASCII.at(genre) = {{dossier, actif, frequence, heure, intervalle}, format};
    });
  };
  s.ModifierParametresSauvegardeServeur = [&taches](bool active, Cardinal heures, Chaine dossier, TDateTime prochaine) {
    Reglage(taches, &R::SauvegardeServeur)({active, heures, std::string(SansBlancsAutour(dossier)), prochaine});
  };
  s.ModifierParametresArchivageServeur = [&taches](bool actif, TDateTime heure, Cardinal nombre, Chaine dossier,
                                                   TDateTime prochain, bool avecFichiers) {
    Reglage(taches, &R::ArchivageServeur)(
        {actif, avecFichiers, heure, nombre, std::string(SansBlancsAutour(dossier)), prochain});
  };
}
