/*
 * Fills in the two operations of the tests service: verifying the whole base, and writing the
 * report of the last verification to the journal. A verification runs the checks of the tables,
 * then the consistency tests, dates the result in the state of the base and hands back the courses
 * concerned. The two operations share the set of causes found, which each verification replaces.
 * The report therefore has to be asked for after the verification it describes.
 */
#include <fmt/format.h>

#include "application/information_application.h"
#include "application/journaux/chronometre.h"
#include "moteur/controle/verification.h"
#include "moteur/netbase/net_base_client_serveur.h"
#include "plateforme/processus.h"
#include "plateforme/textes.h"
#include "services/cours/cours.h"
#include "services/interfaces/administration/tests.h"
#include "services/verification/verification.h"
#include "types/temps/dates.h"

namespace {

// The checks that the program runs when it is idle, now and with our options. Answers whether they found something.
bool VerifierLesTables(const TNetBase& netBase, TypeGenreVerification genre) {
  using enum TypeOptionVerification;
  // Without a delegate there is nothing to run, which counts as nothing found.
  const std::shared_ptr<TCustomVerifiable> verifiable = netBase.DelegueVerifiable();
  if (!verifiable) return false;
  TOptionsVerification options{.FOptionsVerification = {OV_AvecTrace, OV_InvocationManuelle}};
  if (genre == TypeGenreVerification::AvecReparation) options.FOptionsVerification.Ajouter(OV_AvecCorrection);
  if (genre == TypeGenreVerification::AvecArret) options.FOptionsVerification.Ajouter(OV_ArretSurErreur);

  // The delegate keeps its own options and active flag for its idle runs. They are read before
  // ours replace them, and put back once Verifier has returned.
  const TypeOptionsVerification siennes = verifiable->GetOptionsVerification(options.FModeVerification);
  const bool active = verifiable->GetVerificationActive();
  verifiable->SetOptionsVerification(options.FModeVerification, options.FOptionsVerification);
  verifiable->SetVerificationActive(true);
  const IResultat erreurs = verifiable->Verifier(options);
  verifiable->SetOptionsVerification(options.FModeVerification, siennes);
  verifiable->SetVerificationActive(active);
  // An empty result means no error, so it is tested before it is asked.
  return erreurs && erreurs->GetEstUneErreur();
}

// Stored with the next writing of the whole base.
void DaterLaVerification(TNetBase& netBase, TypeGenreVerification genre, const BilanVerification& bilan) {
  const bool saine = bilan.Causes.EstVide();
  // A run that finds anomalies without repairing them leaves the earlier date standing; a clean
  // run or a repair moves it. A simulation writes nothing.
  if (netBase.EnSimulation() || (!saine && genre != TypeGenreVerification::AvecReparation)) return;
  TypeEtatVerifications& etat = dynamic_cast<TNetBaseClientServeurCX&>(netBase).EtatVerifications;
  TypeInfosVerifications infos = LireInfosVerifications(etat);
  infos.DerniereVerification = Maintenant();
  if (!saine) {
    // The stored counts have 16 bits. 70000 is kept as 65535, where a bare cast would give 4464.
    const auto borner = [](Cardinal nombre) { return static_cast<std::uint16_t>(std::min<Cardinal>(nombre, 0xFFFF)); };
    infos.DerniereReparation = infos.DerniereVerification;
    infos.NombreCours = borner(bilan.NombreCours);
    infos.NombreRessources = borner(bilan.NombreRessources);
  }
  // The infos were read from this same state, so a clean run keeps the date and counts of the last
  // repair.
  etat = EcrireInfosVerifications(infos);
}

std::string RapportDeReparation(const TNetBase& netBase, const TypeCausesReparation& causes) {
  using enum TypeCauseReparation;
  // For these six causes the report has a line with the tab alone, so it still has one line a
  // cause.
  constexpr TypeCausesReparation kSansNom = {
      PrenomInvalide,          PartitionOptionManquante,     LiensPartieInvalide,
      IndisponibiliteInvalide, ProctectionCoursSurCoursFils, ProtectionCoursSansCours};
  // Read once, so that the date and the hour agree even around midnight.
  const TDateTime maintenant = Maintenant();
  const std::string titre = fmt::format(
      "Réparation de la base \"{}\" (v.{}) par {} effectuée le {} à {} :", netBase.NomBase().stem().string(),
      VersionEnChaine(netBase.GetVersion(), false, 4),
      GetInformationApplicationCX().StrVersionCX(4, true, true, TypeApplicationReseau::AR_Defaut),
      DateEnChaine(maintenant), FormaterDate("hh:nn:ss", maintenant));
  // The underline is measured in UTF-16 units, because an accented letter takes several bytes in
  // UTF-8 and would make it too long.
  std::string rapport = titre + "\r\n" + std::string(LongueurUtf16(titre), '-') + "\r\n";
  for (const TypeCauseReparation cause : causes) {
    rapport += '\t';
    if (!kSansNom.Contient(cause)) rapport += ValeurEnumereeEnTexte(cause);
  }
  return rapport + "\r\n";
}

}  // namespace

void Definir(IServiceTests& s, TServiceCX& c) {
  // Held by both lambdas, so it outlives this function.
  const auto dernieresCauses = std::make_shared<TypeCausesReparation>();

  s.VerifierBase = [&c, dernieresCauses](TypeGenreVerification genre, TCardinalDynArray& repares, bool& anomalies) {
    // Held to the end of the verification. While it lasts, TesterCoursNumero answers true without
    // testing.
    const auto garde = OperationSurCours(c, TO_VerificationBase);
    if (c.Utilisateur.AutorisationsUtilisateurConnecte() == GA_Consult) Refuser<TResultatBaseDroitsInsuffisants>();
    anomalies = VerifierLesTables(c.NetBase, genre);
    const BilanVerification bilan = VerifierCoherenceBase(c, genre);
    DaterLaVerification(c.NetBase, genre, bilan);
    *dernieresCauses = bilan.Causes;
    repares = bilan.CoursRepares;
    // Added to what the checks of the tables answered, so either kind of finding is enough.
    anomalies |= !bilan.Causes.EstVide();
  };
  s.EcrireInfosVerificationsBase = [&c, dernieresCauses] {
    const std::filesystem::path& base = c.NetBase.NomBase();
    // A base without a file name is logged under the path of the executable.
    EcrireLog(base.empty() ? CheminExecutable() : base, RapportDeReparation(c.NetBase, *dernieresCauses));
  };
}
