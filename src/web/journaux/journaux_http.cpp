#include "web/journaux/journaux_http.h"

#include <fmt/format.h>

#include "plateforme/textes.h"
#include "types/temps/dates.h"
#include "web/journaux/page_journal.h"

namespace {

constexpr Cardinal kTailleMaximaleEvenementsMo = 1024, kTailleMaximaleTracesMo = 5;

// A dot for each byte beyond ASCII.
std::string EnOctetsTrace(std::string octets) {
  for (char& c : octets) {
    if (static_cast<unsigned char>(c) >= 0x80) c = '.';
  }
  return octets;
}

// A dot for each character beyond ASCII: of those only the first byte counts.
std::string EnTexteTrace(std::string texte) {
  std::erase_if(texte, [](char c) { return (static_cast<unsigned char>(c) & 0xC0) == 0x80; });
  return EnOctetsTrace(std::move(texte));
}

// What a large file holds beyond that is left out: reading it would hold up the requests that wait.
std::string CorpsPourTrace(const TReponseHttp& reponse) {
  if (!reponse.CorpsStream) return reponse.Corps;
  const TBloc& bloc = reponse.CorpsStream->Brut();
  if (!bloc.fichier) return EnTexteTrace(bloc.octets);
  Octets octets(std::min(bloc.taille, TContenuHttp::kTailleMaxSurBoucle), '\0');
  octets.resize(LireMorceau(bloc.fichier, 0, octets.data(), octets.size()));
  return EnTexteTrace(std::move(octets));
}

bool EstTracable(const TQoConnexionHttp& connexion) { return !EgauxSansCasseAscii(connexion.Chemin, "Trace"); }

}  // namespace

const std::string& TJournalHttpCommun::Heure() {
  const std::time_t maintenant = std::time(nullptr);
  if (maintenant != FSeconde) {
    FSeconde = maintenant;
    FHeure = FormaterDate("hh:nn:ss", Maintenant());
  }
  return FHeure;
}

TLogHttpCommun::TLogHttpCommun(const std::filesystem::path& repertoire, Boucle& boucle)
    : TJournalHttpCommun(OptionsJournal{.fichier = repertoire / "Evenements" / ".log",
                                        .journalier = true,
                                        .tailleMaximaleMo = kTailleMaximaleEvenementsMo,
                                        .entete = EnteteJournalEvenements(true),
                                        .boucle = &boucle}) {}

void TLogHttpCommun::SurReponse(const TQoConnexionHttp& connexion, const TReponseHttp& reponse,
                                std::string_view /*entete*/) {
  FLigne.clear();
  const auto ligne = std::back_inserter(FLigne);
  fmt::format_to(ligne, "<SCRIPT>AjouterEvenement (\"{}\", \"{} (#{})\", \"{}\", \"", Heure(),
                 connexion.AdresseClient().EnChaine(), connexion.Ident, PourJournal(connexion.Requete.Methode));
  for (const char c : PourJournal(connexion.Chemin)) c == '/' ? FLigne += "\\\\" : FLigne += c;
  const std::string_view suivi = connexion.SuiviConnexion;
  fmt::format_to(ligne, "\", \"{}\", {});</SCRIPT>", reponse.Statut, suivi.empty() ? R"("", "", "", "")" : suivi);
  EcrireLigne(FLigne);
}

TTraceHttpCommun::TTraceHttpCommun(const std::filesystem::path& repertoire, Boucle& boucle)
    : TJournalHttpCommun(OptionsJournal{.fichier = repertoire / "Traces" / ".txt",
                                        .journalier = true,
                                        .tailleMaximaleMo = kTailleMaximaleTracesMo,
                                        .boucle = &boucle}) {}

void TTraceHttpCommun::SurEnteteRequete(const TQoConnexionHttp& connexion) {
  if (!EstTracable(connexion)) return;
  const TRequeteHttp& requete = connexion.Requete;
  EcrireLigne(fmt::format("{} (#{}), {:<<49}", Heure(), connexion.Ident, ""));
  EcrireLigne(fmt::format("{} {}{}{} {}", requete.Methode, connexion.Chemin, requete.Parametres.empty() ? "" : "?",
                          requete.Parametres, requete.Version));
  for (const std::string_view ligne : requete.Entetes) EcrireLigne(ligne);
  EcrireLigne("");
}

void TTraceHttpCommun::SurDonneesRequete(const TQoConnexionHttp& connexion) {
  if (!EstTracable(connexion)) return;
  // The coding of documents hides nothing from who reads this file.
  const bool secret = connexion.GetArgument("nomdefonction") == "SaisieMotDePasse";
  EcrireLigne(secret ? "nomdefonction=SaisieMotDePasse&parametre=*" : EnOctetsTrace(std::string(connexion.Corps)));
}

void TTraceHttpCommun::SurReponse(const TQoConnexionHttp& connexion, const TReponseHttp& reponse,
                                  std::string_view entete) {
  if (!EstTracable(connexion)) return;
  EcrireLigne(fmt::format("{} (#{}), {:><49}", Heure(), connexion.Ident, ""));
  EcrireLigne(entete);
  EcrireLigne(CorpsPourTrace(reponse));
}

template <typename Fonction>
void TGestionnaireJournauxHttp::Diffuser(Fonction enregistrer) {
  for (const auto& journal : FJournaux) {
    if (!journal->GetActif()) continue;
    try {
      enregistrer(*journal);
    } catch (const std::exception& erreur) {
      journal->EcrireLigne(erreur.what());  // the visitor gets his answer all the same
    }
  }
}

void TGestionnaireJournauxHttp::SurEnteteRequete(const TQoConnexionHttp& connexion) {
  Diffuser([&](TJournalHttpCommun& journal) { journal.SurEnteteRequete(connexion); });
}

void TGestionnaireJournauxHttp::SurDonneesRequete(const TQoConnexionHttp& connexion) {
  Diffuser([&](TJournalHttpCommun& journal) { journal.SurDonneesRequete(connexion); });
}

void TGestionnaireJournauxHttp::SurReponse(const TQoConnexionHttp& connexion, const TReponseHttp& reponse,
                                           std::string_view entete) {
  Diffuser([&](TJournalHttpCommun& journal) { journal.SurReponse(connexion, reponse, entete); });
}
