/*
 * Launches test orders, records their course as indented lines, and plays the executing side,
 * which throws or sleeps on demand. Lancer raises EnCours and sends at once or from a timer;
 * Conclure lowers it when the outcome is known, which is in Envoyer for a synchronous order or a
 * failed sending, and in TraiterReponseAsynchrone for an asynchronous answer. They reach
 * SuiviTestOrdres through the Hote, so it must be lent before an order is launched.
 */
#include "liaison/ordres/auto_test.h"

#include <fmt/format.h>

#include <thread>

#include "liaison/ordres/interlocuteurs.h"

namespace {

constexpr int kIndentationMax = 62;
constexpr Cardinal kTempsExecutionMax = 10;  // milliseconds: the whole server stands still meanwhile
constexpr std::string_view kReponseRecue = "Réception de la réponse";

}  // namespace

// The comma runs the reset first, which would otherwise wipe the opening line; EnCours and the
// indentation return to 0 with it.
void SuiviTestOrdres::PreparerTest() { *this = {}, Traces = {"Démarrage ..."}; }

void SuiviTestOrdres::TracerEvenement(std::string_view message, int indentation) {
  // A rise counts before the line and a fall after it, so a sending (+2) and its outcome (-2)
  // stand at the same depth: from 0 both print at 2, then 0 returns. The cap of 62 touches the
  // printing alone, so that deeper falls still balance the rises.
  if (indentation > 0) FIndentation += indentation;
  Traces.push_back(fmt::format("{:{}}{}", "", std::min(FIndentation, kIndentationMax), message));
  if (indentation < 0) FIndentation = std::max(FIndentation + indentation, 0);
}

void TTestEnvoiOrdresReseauAsynchroneEtSynchrone::Lancer(const ParametresTestOrdre& parametres,
                                                         TInterlocuteur& interlocuteur, Boucle& boucle) {
  Identificateur = parametres.Identificateur;
  GenererException = parametres.Exception && parametres.Synchrone;
  TempsExecutionServeur = parametres.TempsExecutionServeur;
  auto& suivi = interlocuteur.Programme.Exiger<SuiviTestOrdres>();
  suivi.TracerEvenement(fmt::format("Traitement de l'ordre n° {}", Identificateur.Valeur), 0);
  ++suivi.EnCours;
  if (!parametres.Retard) return Envoyer(interlocuteur, parametres.Synchrone);
  suivi.TracerEvenement(fmt::format("Armement du timer pour l'ordre n° {}", Identificateur.Valeur), 0);
  // The parameters are copied, but the interlocutor is held by reference and must still exist when
  // the timer fires.
  FTimerRetardement = boucle.Minuterie(
      *parametres.Retard, false, [this, &interlocuteur, parametres] { Envoyer(interlocuteur, parametres.Synchrone); });
}

void TTestEnvoiOrdresReseauAsynchroneEtSynchrone::Envoyer(TInterlocuteur& interlocuteur, bool synchrone) {
  auto& suivi = interlocuteur.Programme.Exiger<SuiviTestOrdres>();
  suivi.TracerEvenement(fmt::format("Envoi {} de l'ordre n° {} ({})", synchrone ? "synchrone" : "asynchrone",
                                    Identificateur.Valeur, NomClasse()),
                        2);
  try {
    // A result that is not null is an error. An asynchronous order without one stays open until
    // its answer comes.
    if (Executer(interlocuteur, 0, synchrone ? TComportementSynchrone : TComportementAsynchrone)) {
      Conclure(suivi, "Exception sur l'excécution");
    } else if (synchrone) {
      Conclure(suivi, kReponseRecue);
    }
  } catch (const std::exception&) {
    Conclure(suivi, "Exception sur l'envoi");
  }
}

void TTestEnvoiOrdresReseauAsynchroneEtSynchrone::Conclure(SuiviTestOrdres& suivi, std::string_view issue) const {
  suivi.TracerEvenement(fmt::format("{} de l'ordre n° {} ({})", issue, Identificateur.Valeur, NomClasse()), -2);
  --suivi.EnCours;
}

IResultat TTestEnvoiOrdresReseauAsynchroneEtSynchrone::TraiterReponseAsynchrone(const ContexteOrdre& contexte) {
  Conclure(contexte.Programme.Exiger<SuiviTestOrdres>(), kReponseRecue);
  return nullptr;
}

IResultat TTestEnvoiOrdresReseauAsynchroneEtSynchrone::Traiter(const ContexteOrdre& contexte) {
  // Whoever answers a search could otherwise put a web server to sleep, as long as he likes.
  if (!contexte.Client) contexte.Programme.Exiger<SuiviTestOrdres>();
  if (GenererException) throw std::runtime_error("TTestEnvoiOrdresReseauAsynchroneEtSynchrone");
  std::this_thread::sleep_for(std::chrono::milliseconds(std::min(TempsExecutionServeur.Valeur, kTempsExecutionMax)));
  return nullptr;
}
