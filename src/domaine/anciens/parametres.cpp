// The settings block of bases before version 7: values of all sets one after the other, without names.
#include "domaine/net_base.h"
#include "domaine/parametres/configuration.h"
#include "domaine/parametres/demi_pension.h"
#include "domaine/parametres/libelle_heure.h"
#include "domaine/parametres/site.h"
#include "domaine/parametres/statut_professeur.h"
#include "domaine/parametres/taches.h"
#include "domaine/parametres/temps.h"
#include "fondation/valeurs/chaine_courte.h"
#include "moteur/netbase/exceptions_net.h"
#include "types/textes/chaine.h"

namespace {

// 16-bit numbers by their place in the bytes.
template <std::size_t N>
struct MotsAnciens {
  std::array<std::uint16_t, N> mots;
  // The index is a byte offset, so it is halved: entete[6] is mots[3]. The caller must stay below
  // 2 * N, which is 24 for the 12 words of the header.
  std::uint16_t operator[](std::size_t octet) const { return mots[octet / 2]; }
};

// Must run before LireEnregistrementFixe: ConversionGrille is given the file's grid here, and the
// places of that record are converted through it afterwards.
void LireGrille(TBaseXiCX& base, const MotsAnciens<12>& entete) {
  base.ParametresTemps.Modifier([&](TypeParametresTemps& v) {
    v.PlacesParJour = entete[6];
    v.HeuresParJour = entete[10];
    v.JoursOuvres = TJoursOuvres::DepuisCardinal(entete[12]);
    // The grid is computed from the three values above; a failure ends the whole reading with an
    // exception.
    if (!v.CalculerGrille()) Lever<EExceptionLectureFichier>("Grille horaire incorrecte");
    if (base.ConversionGrille) base.ConversionGrille->Remplacer(v);
  });
}

void LireEnregistrementFixe(Lecteur& lecteur, TBaseXiCX& base, const MotsAnciens<12>& entete) {
  MotsAnciens<20> lus;
  // All 20 words, 40 bytes, are consumed even though only some are used, so that the next reader
  // starts right behind the record.
  for (std::uint16_t& mot : lus.mots) mot = lecteur.Read<std::uint16_t>();
  // Counts of places follow the file's grid; without a conversion they are kept as they are.
  const auto places = [&](Cardinal nombre) {
    return base.ConversionGrille ? base.ConversionGrille->Nombre(nombre) : nombre;
  };
  // Defaults come first, so that fields which this record does not set do not keep earlier values.
  base.DemiPension.Initialiser();
  base.DemiPension.Modifier([&](TypeParametresDemiPension& v) {
    v.PlaceDemiJournee = places(entete[14]);
    v.EspacementMinimumClasse = entete[18];
    v.EspacementMinimumProfesseur = entete[20];
    v.Activation = lus[10] != 0;
    v.Debut = places(lus[12]);
    v.Fin = places(lus[14]);
    v.Duree = places(lus[16]);
    v.RegroupementAutourDP = lus[20] != 0;
  });
  base.DemiPension.InitialiserAvecCorrection(true);
  base.ParametresStatutProfesseur.Modifier([&](TypeParametresStatutProfesseur& v) {
    v.AncienApportEnAnnuel = lus[4] == 1;
    v.NbMoisParDefaut = lus[8];
  });
  base.ParametresConfiguration.Modifier([&](TypeParametresConfiguration& v) {
    // The stored word has the opposite sense: 0 gives true.
    v.OldEffectifDesCoursCalcule = lus[18] == 0;
    v.GestionParEleves = lus[24] != 0;
    v.GestionEffectif = lus[26] != 0;
  });
}

void LireStatutsEtDates(FluxParametres& flux, TBaseXiCX& base) {
  base.ParametresStatutProfesseur.Modifier([&](TypeParametresStatutProfesseur& v) {
    flux(v.AncienApportParDefautProfesseur, v.SeuilHSS, v.MaxHSS, v.SeuilHSA, v.MaxHSA, v.CycleT1, v.T3Min);
  });
  base.ParametresTemps.Modifier([&](TypeParametresTemps& v) {
    // Seven bytes fill the low part of this number on a little-endian machine; starting from 0
    // keeps the eighth byte empty. Bytes 5, 1, 0, 0, 0, 0, 0 give 5 + 256 = 261.
    std::int64_t semaines = 0;
    flux(v.PremiereDate);
    flux.Octets({reinterpret_cast<char*>(&semaines), 7});
    v.DomaineVerrouillage = TypeDomaine::DepuisInt64(semaines);
  });
}

void LireGenresEtPublication(FluxParametres& flux, TBaseXiCX& base, const std::filesystem::path& nomBase) {
  base.DemiPension.Modifier([&](TypeParametresDemiPension& v) {
    std::uint8_t genres = 0;
    flux(genres);
    v.GenresRessources = ListeGenreRessourceEnGenresRessourcesEx(TypeListeGenreRessource(Cardinal{genres}));
  });
  base.ParametresConfiguration.Modifier([&](TypeParametresConfiguration& v) {
    // Read into a local because the file holds a short string, while the field takes its text.
    ChaineCourteAnsi<255> etablissement;
    flux(v.FichierRacineHTML, v.SuiviModificationPageHTML, etablissement);
    v.NomEtablissementSPR = etablissement.Texte();
    // Blanks go first, so a path of blanks only counts as empty and gets the default as well.
    TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(v.FichierRacineHTML);
    if (v.FichierRacineHTML.empty()) v.FichierRacineHTML = TParametresConfiguration::FichierCompletParDefaut(nomBase);
  });
}

}  // namespace

// lecteur and flux take turns on the same bytes, so the order of the calls is the layout of the
// block; moving one shifts all that follow.
IResultat TNetBaseCX::LireAnciensParametres(Lecteur& lecteur, const TypeEnteteParametres& mots) {
  constexpr std::size_t kOctetsInutiles = 168;
  const MotsAnciens<12> entete = {mots};
  FluxParametres flux(lecteur, {"", entete[0], entete[2], entete[4], entete[22]});
  TBaseXiCX& base = FBaseXiCX;
  LireGrille(base, entete);
  LireEnregistrementFixe(lecteur, base, entete);
  LireStatutsEtDates(flux, base);
  flux.Octets(EtatVerifications);
  base.LibelleHeure.Lire(flux);
  if (flux.Avant({6, 0, 99})) lecteur.ReadOctets(kOctetsInutiles);
  LireGenresEtPublication(flux, base, NomBase());
  base.ParametresTaches.LireAnciennesSauvegardes(flux);
  base.ParametresTemps.Modifier([&](auto& v) { flux(v.ClotureAutomatique); });
  base.ParametresConfiguration.Modifier([&](auto& v) { flux(v.ConserverTrace, v.JoursConservationJournaux); });
  base.ParametresSite.Lire(flux);
  base.ParametresConfiguration.Modifier([&](auto& v) { flux(v.LienSelonAutresClasses); });
  base.ParametresTaches.LireAncienExport(flux);
  base.ParametresConfiguration.Modifier([&](TypeParametresConfiguration& v) {
    if (!flux.Avant({5, 0, 6})) flux(v.ModulesEtCursusActives);
    // Set before the test, since older bases do not hold the value: 5.0.50 reads
    // ModulesEtCursusActives and leaves CFAActive false, 5.0.99 reads both.
    v.CFAActive = false;
    if (!flux.Avant({5, 0, 99})) flux(v.CFAActive);
  });
  return flux.Ecarts;
}
