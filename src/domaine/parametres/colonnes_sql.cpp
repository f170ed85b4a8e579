// The settings sets as SQL tables. Programs outside rely on these names and on their order.
#include <fmt/format.h>

#include "domaine/base_xi.h"
#include "domaine/parametres/configuration.h"
#include "domaine/parametres/demi_pension.h"
#include "domaine/parametres/etablissement_entete.h"
#include "domaine/parametres/libelle_heure.h"
#include "domaine/parametres/site.h"
#include "domaine/parametres/statut_professeur.h"
#include "domaine/parametres/taches.h"
#include "domaine/parametres/temps.h"
#include "moteur/controle/structure_sql.h"

namespace {

// Writes the four schedule columns that the automatic tasks have in common. The prefix keeps the
// tasks apart within one table: "EXPORTAUTOSQL" gives "EXPORTAUTOSQL_ACTIF", then the frequency,
// hour and interval.
void ColonnesHoraire(ColonnesSQL& colonnes, const std::string& prefixe, const TParametresTacheAuto& tache) {
  colonnes(prefixe + "_ACTIF", tache.Actif);
  colonnes(prefixe + "_FREQUENCE", tache.Frequence);
  colonnes(prefixe + "_HEURE", tache.Heure);
  colonnes(prefixe + "_INTERVALLE", tache.Intervalle);
}

// The prefixes are fixed here, unlike in ColonnesHoraire, so a second call for the same table
// would repeat the column names.
void ColonnesSauvegardes(ColonnesSQL& colonnes, const TypeParametresSauvegarde& sauvegarde,
                         const TypeParametresArchivage& archivage) {
  colonnes("SAUVSERVEUR_SAUVEGARDEACTIVE", sauvegarde.SauvegardeActive);
  colonnes("SAUVSERVEUR_FREQUENCESAUV", sauvegarde.FrequenceSauvegarde);
  colonnes("SAUVSERVEUR_REPERTOIRESAUV", sauvegarde.RepertoireSauvegarde, 255);
  colonnes("SAUVSERVEUR_DATEPROCHAINESAUV", sauvegarde.DateProchaineSauvegarde);
  colonnes("ARCHSERVEUR_ARCHIVAGEACTIF", archivage.ArchivageActif);
  colonnes("ARCHSERVEUR_HEUREARCHIVAGE", archivage.HeureArchivage);
  colonnes("ARCHSERVEUR_NOMBREARCHIVES", archivage.NombreArchives);
  colonnes("ARCHSERVEUR_REPERTOIREARCH", archivage.RepertoireArchivage, 255);
  colonnes("ARCHSERVEUR_DATEPROCHAINARCH", archivage.DateProchainArchivage);
  colonnes("ARCHSERVEUR_AVECFICHIEREXTERNE", archivage.AvecFichierExterne);
}

// Serves imports and exports alike. The position in `taches` also picks the short name, so
// kNomsCourtsAscii needs at least N entries, in the same order as the tasks.
template <typename Tache, std::size_t N>
void ColonnesAscii(ColonnesSQL& colonnes, std::string_view sens, const std::array<Tache, N>& taches) {
  for (std::size_t genre = 0; genre < N; ++genre) {
    // The precision cuts the short name to ten characters: a name "ABCDEFGHIJKL" after "IMPORAUTO"
    // gives "IMPORAUTOABCDEFGHIJ". Two names alike in their first ten characters would therefore
    // give the same columns.
    const std::string prefixe = fmt::format("{}{:.10}", sens, kNomsCourtsAscii[genre]);
    colonnes(prefixe + "_FORMAT", taches[genre].NomFormat, 255);
    colonnes(prefixe + "_REPERTOIRE", taches[genre].Repertoire, 255);
    // Only exports have a file name and an extension. The test is made at compile time, so the
    // type of the imports need not have these members.
    if constexpr (std::same_as<Tache, TParametresExportAutoASCII>) {
      colonnes(prefixe + "_NOMFICHIER", taches[genre].NomFichier, 255);
      colonnes(prefixe + "_EXTENSION", taches[genre].Extension, 255);
    }
    // The schedule closes each task's group, which makes eight columns for an export and six for
    // an import.
    ColonnesHoraire(colonnes, prefixe, taches[genre]);
  }
}

}  // namespace

// Hands over the columns in their order and returns the name of their table. The record number
// goes unused, since the values do not depend on it; the other sets that leave it unnamed work the
// same way.
std::string_view TParametresTemps::Colonnes(ColonnesSQL& colonnes, Cardinal) const {
  colonnes("PREMIEREDATE", FValeurs.PremiereDate);
  colonnes("DOMAINEVERROUILLAGE", FValeurs.DomaineVerrouillage);
  colonnes("CLOTUREAUTOMATIQUE", FValeurs.ClotureAutomatique);
  // The working days go out as one text, not as a column for each day.
  colonnes("JOURSOUVRES", FValeurs.JoursOuvres.JoursOuvresEnTexte(), 84);
  colonnes("DATEMAJSMS", FValeurs.DateMajSMS);
  colonnes("PLACESPARJOUR", FValeurs.PlacesParJour);
  colonnes("HEURESPARJOUR", FValeurs.HeuresParJour);
  return "CMX_PARAMETRESBASES_TEMPS";
}

// Some columns bear another name than their field: ACTIVATIONCFA takes CFAActive, and
// NOMFICHIERCOMPLETHTML takes FichierRacineHTML. A field can be renamed freely, but a column name
// cannot change without breaking its outside readers.
std::string_view TParametresConfiguration::Colonnes(ColonnesSQL& colonnes, Cardinal) const {
  colonnes("LIENSELONAUTRESCLASSES", FValeurs.LienSelonAutresClasses);
  colonnes("MODULESETCURSUSACTIVES", FValeurs.ModulesEtCursusActives);
  colonnes("SUIVIMODIFICATIONPAGEHTML", FValeurs.SuiviModificationPageHTML);
  colonnes("ACTIVATIONCFA", FValeurs.CFAActive);
  colonnes("NOMETABLISSEMENTSPR", FValeurs.NomEtablissementSPR, 255);
  colonnes("NOMFICHIERCOMPLETHTML", FValeurs.FichierRacineHTML, 255);
  colonnes("CONSERVERTRACE", FValeurs.ConserverTrace);
  colonnes("JOURSCONSERVATIONJOURNAUX", FValeurs.JoursConservationJournaux);
  colonnes("OLDEFFECTIFDESCOURSCALCULE", FValeurs.OldEffectifDesCoursCalcule);
  colonnes("GESTIONPARELEVES", FValeurs.GestionParEleves);
  colonnes("GESTIONEFFECTIFSAISI", FValeurs.GestionEffectif);
  colonnes("INDICATIFSMSDEFAUT", FValeurs.IndicatifSMSDefaut, 50);
  colonnes("BASECONSULTABLE", FValeurs.BaseConsultable);
  return "CMX_PARAMETRESBASES_CONFIG";
}

std::string_view TParametresStatutProfesseur::Colonnes(ColonnesSQL& colonnes, Cardinal) const {
  // The cast hands the value over as an Integer, whatever the field's own type.
  colonnes("NBMOISPARDEFAUT", static_cast<Integer>(FValeurs.NbMoisParDefaut));
  colonnes("T3MIN", FValeurs.T3Min);
  colonnes("CYCLET1", FValeurs.CycleT1);
  colonnes("SEUILHSS", FValeurs.SeuilHSS);
  colonnes("MAXHSS", FValeurs.MaxHSS);
  colonnes("SEUILHSA", FValeurs.SeuilHSA);
  colonnes("MAXHSA", FValeurs.MaxHSA);
  return "CMX_PARAMETRESBASES_STATUTENS";
}

// One record for each place of the day, so the number of rows follows the time grid: 40 places per
// day give 40 rows.
Cardinal TParametresLibelleHeure::NombreEnregistrements() const { return FBase.ParametresTemps->PlacesParJour; }

std::string_view TParametresLibelleHeure::Colonnes(ColonnesSQL& colonnes, Cardinal enregistrement) const {
  // Records count from 1 and places from 0: record 1 describes place 0, and record 40 place 39. A
  // record number of 0 has no place.
  const Cardinal place = enregistrement - 1;
  colonnes("H_PLACE", static_cast<Integer>(place));
  // The three columns of the start come first, then the same three for the end, from H_DEBUT to
  // H_FIN_VISIBLEIMPRESSION.
  for (const TypePositionPlage position : {H_Debut, H_Fin}) {
    const std::string nom = position == H_Debut ? "H_DEBUT" : "H_FIN";
    const TypeInfosHeure& heure = FValeurs.Heure(position, place);
    colonnes(nom, heure.StrHeure, 6);
    colonnes(nom + "_VISIBLEECRAN", heure.VisibleEcran);
    colonnes(nom + "_VISIBLEIMPRESSION", heure.VisibleImpression);
  }
  return "CMX_PARAMETRESBASES_LIBELHEURE";
}

std::string_view TParametresDemiPension::Colonnes(ColonnesSQL& colonnes, Cardinal) const {
  colonnes("ACTIVATION", FValeurs.Activation);
  colonnes("DEBUT", FValeurs.Debut);
  colonnes("FIN", FValeurs.Fin);
  colonnes("DUREE", FValeurs.Duree);
  // The set is written as the names of its members, in one text.
  colonnes("GENRESRESSOURCES", NomsValeurs(FValeurs.GenresRessources), 100);
  colonnes("REGROUPEMENTAUTOURDP", FValeurs.RegroupementAutourDP);
  colonnes("ESPACEMENTMINIMUMCLASSE", FValeurs.EspacementMinimumClasse);
  colonnes("ESPACEMENTMINIMUMPROFESSEUR", FValeurs.EspacementMinimumProfesseur);
  colonnes("PLACEDEMIJOURNEE", FValeurs.PlaceDemiJournee);
  // Column numbers start at 1: Pauses[0] gives PAUSEACTIVE1 and PAUSEPLACE1. A change in the
  // number of pauses changes the columns of the table.
  for (std::size_t i = 0; i < FValeurs.Pauses.size(); ++i) {
    colonnes(fmt::format("PAUSEACTIVE{}", i + 1), FValeurs.Pauses[i].Active);
    // The braces accept only a conversion that cannot lose a value; a wider type for Place would
    // stop compiling here.
    colonnes(fmt::format("PAUSEPLACE{}", i + 1), Integer{FValeurs.Pauses[i].Place});
  }
  return "CMX_PARAMETRESBASES_DEMIPENS";
}

std::string_view TParametresEtablissementEntete::Colonnes(ColonnesSQL& colonnes, Cardinal) const {
  colonnes("AFFICHERLELOGO", FValeurs.AfficherLeLogo);
  colonnes("TAILLEVERTICALE", FValeurs.TailleB);
  colonnes("TAILLEHORIZONTALE", FValeurs.TailleR);
  colonnes("AFFICHERLETEXTE", FValeurs.AfficherLeTexte);
  colonnes("PROPORTIONS", FValeurs.Proportions);
  colonnes("AFFICHAGEADROITE", FValeurs.AffichageADroite);
  colonnes("AFFICHAGECADRE", FValeurs.AffichageCadre);
  colonnes("ALIGNEMENTTEXTE", FValeurs.AlignementTexte);
  // The fonts get two fixed columns, outside the loop over the lines of text.
  colonnes("POLICE_L1", FValeurs.Police[0], 255);
  colonnes("POLICE_L2", FValeurs.Police[1], 255);
  // Each line gives five columns with one suffix, as TEXTE_L1 to COULEUR_L1 for index 0. The loop
  // runs over Texte but reads four other arrays at the same index, so none of them may be shorter
  // than Texte.
  for (std::size_t i = 0; i < FValeurs.Texte.size(); ++i) {
    const std::string ligne = fmt::format("_L{}", i + 1);
    colonnes("TEXTE" + ligne, FValeurs.Texte[i], 255);
    colonnes("AUTORISATIONTEXTE" + ligne, FValeurs.AutorisationTexte[i]);
    colonnes("HEIGHT" + ligne, Integer{FValeurs.Height[i]});
    colonnes("STYLE" + ligne, Integer{FValeurs.Style[i]});
    // The kind is given explicitly so that the value is treated as a colour and not as an ordinary
    // number.
    colonnes("COULEUR" + ligne, FValeurs.Couleur[i], ColonnesSQL::Genre::Couleur);
  }
  return "CMX_PARAMETRESBASES_ETABL";
}

// Shared helpers and single columns alternate here because the order of the calls is the order of
// the columns. Moving a line, or grouping the calls by task, would change the table that outside
// programs read.
std::string_view TParametresParametresTaches::Colonnes(ColonnesSQL& colonnes, Cardinal) const {
  colonnes("EXPORTAUTOVESPALIS_REPERTOIRE", FValeurs.ExportationAutoVespalis.Repertoire, 255);
  ColonnesHoraire(colonnes, "EXPORTAUTOVESPALIS", FValeurs.ExportationAutoVespalis);
  colonnes("EXPORTAUTOVESPALIS_GESTIONGP", FValeurs.ExportationAutoVespalis.GestionGroupe);
  ColonnesSauvegardes(colonnes, FValeurs.SauvegardeServeur, FValeurs.ArchivageServeur);
  // This prefix becomes part of each column name, so its spelling counts: it differs from the
  // "EXPORTAUTO" of the other exports.
  ColonnesAscii(colonnes, "EXPORAUTO", FValeurs.ExportAutoASCII);
  ColonnesAscii(colonnes, "IMPORAUTO", FValeurs.ImportAutoASCII);
  colonnes("EXPORTAUTOSQL_REPERTOIRE", FValeurs.ExportAutoSQL.Repertoire, 255);
  ColonnesHoraire(colonnes, "EXPORTAUTOSQL", FValeurs.ExportAutoSQL);
  colonnes("EXPORTAUTOSQL_FORMAT", FValeurs.ExportAutoSQL.Format);
  colonnes("EXPORTAUTOSQL_NOMFICHIER", FValeurs.ExportAutoSQL.NomFichier, 255);
  colonnes("EXPORTAUTOSQL_EXTENTION", std::string(), 255);
  return "CMX_PARAMETRESBASES_TACHES";
}

std::string_view TParametresSite::Colonnes(ColonnesSQL& colonnes, Cardinal) const {
  colonnes("ACTIVATION", FValeurs.Activation);
  for (std::size_t i = 0; i < FValeurs.Pauses.size(); ++i) {
    // The number stands inside the name here, as in PAUSE1ACTIVATION, whereas the half-board table
    // puts it at the end.
    colonnes(fmt::format("PAUSE{}ACTIVATION", i + 1), FValeurs.Pauses[i].Activation);
    colonnes(fmt::format("PAUSE{}POSITION", i + 1), FValeurs.Pauses[i].Position);
  }
  // Both limits are cast to Cardinal, so the column type does not depend on how the fields are
  // declared.
  colonnes("MAXCHANGEMENTPROF", static_cast<Cardinal>(FValeurs.MaxChangementProf));
  colonnes("MAXCHANGEMENTELEVES", static_cast<Cardinal>(FValeurs.MaxChangementEleves));
  return "CMX_PARAMETRESBASES_SITE";
}
