#include "web/journaux/consultation_journal.h"

#include <fmt/format.h>

#include <algorithm>

#include "types/textes/chaine.h"

namespace {

// A page of another site, open in a browser of this machine, could give the address of an action to a picture, or send
// on to it whoever opens a link in a mail: "none" is all that the browser then tells. Over plain HTTP many tell where
// they come from only by the address of their page, which that site can hide.
bool VientDAilleurs(const TQoConnexionHttp& connexion) {
  const std::string_view origine = connexion.Entete("Sec-Fetch-Site");
  if (!origine.empty()) return origine != "same-origin";
  const std::string_view page = connexion.Entete("Referer");
  const bool estDIci =
      page.substr(std::min(page.find(':'), page.size())).starts_with(fmt::format("://{}/", connexion.Entete("Host")));
  return !estDIci && connexion.Entete("User-Agent").starts_with("Mozilla/");
}

// A day becomes part of a file's name: nothing but a plain name is one.
bool EstJour(std::string_view jour) { return !jour.empty() && NomFichierAscii(jour) == jour; }

std::string ComposerListeJournaux(const TListeJournauxHttp& journaux, std::string_view chemin) {
  std::string page;
  for (const auto& [nom, info] : journaux.GetListeJournaux()) {
    const bool actif = info.Journal->GetActif();
    page += fmt::format(
        "- <a href={0}?n={1}><B>{1}</B></a> - Le journal est {2}. Cliquez <a href={0}?n={1}&a={3}>ici</a> pour "
        "{4}.<BR>",
        chemin, nom, actif ? "activé" : "désactivé", actif ? "desactiver" : "activer",
        actif ? "le désactiver" : "l'activer");
  }
  return page.empty() ? "Aucun journaux trouvé" : "<B>Journaux disponibles : </B><BR>" + page;
}

std::string ComposerJournal(const IAdministrationJournal& journal, std::string_view chemin) {
  std::string jours;
  for (const std::string& fichier : journal.GetFichiers()) {
    const std::string jour = std::filesystem::path(fichier).stem();
    if (!EstJour(jour)) continue;
    jours += fmt::format(
        "- <a href={0}?n={1}&d={2}>log du {2}</a> (<a href={0}?n={1}&a=effacer&d={2}>effacer</a> ce log)<BR>", chemin,
        journal.GetNom(), jour);
  }
  return fmt::format("Journal : <B>{}</B><BR>{}<BR><a href={}>Revenir aux journaux</a>", journal.GetNom(),
                     jours.empty() ? "Aucun fichier trouvé" : jours, chemin);
}

}  // namespace

void TTraitementRequeteConsultationJournalHttp::ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  const std::string nom = connexion.GetArgument("n");
  const std::string action = connexion.GetArgument("a");
  const std::string jour = connexion.GetArgument("d");
  reponse.Cadres = "DENY";  // another site could lay it, unseen, under what it wants to be clicked
  if (!action.empty() && VientDAilleurs(connexion)) {
    reponse.Forbidden();
    return;
  }
  IAdministrationJournal* journal = FListeJournauxHttp.GetJournal(nom);
  const bool bascule = journal && (action == "activer" || action == "desactiver");
  if (bascule) FListeJournauxHttp.Activer(nom, action == "activer");
  if (nom.empty() || bascule) {
    reponse.Corps = ComposerListeJournaux(FListeJournauxHttp, connexion.Chemin);
  } else if (!journal) {
    reponse.NotFound();
  } else if (!action.empty() && action != "effacer") {
    reponse.NotAcceptable();
  } else if (action.empty() && !jour.empty()) {
    EnvoyerJour(*journal, connexion, reponse);
  } else {
    if (EstJour(jour)) journal->EffacerFichier(jour);
    FFichiers = {};  // a day that stays open keeps its room on the disk
    reponse.Corps = ComposerJournal(*journal, connexion.Chemin);
  }
}

void TTraitementRequeteConsultationJournalHttp::EnvoyerJour(const IAdministrationJournal& journal,
                                                            TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  TTraitementRequeteHttpFichier::ComposerReponse(connexion, reponse);
  reponse.Charset = "UTF-8";
  if (reponse.CorpsStream) reponse.TypeMime = journal.GetTypeMime();
}

std::string TTraitementRequeteConsultationJournalHttp::GetNomFichier(const TQoConnexionHttp& connexion) {
  const std::string jour = connexion.GetArgument("d");
  const IAdministrationJournal* journal = FListeJournauxHttp.GetJournal(connexion.GetArgument("n"));
  return journal && EstJour(jour) ? journal->GetNomFichier(jour) : std::filesystem::path();
}
