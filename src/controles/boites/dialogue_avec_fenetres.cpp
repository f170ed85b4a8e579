/*
 * Turns messages, questions and progress into windows. Error boxes and message sheets pass through
 * Dire, which records the text through the base class, then shows the window at once or queues it
 * if an event loop is running. FNonLus holds the keys of the queued ones until they have been
 * read. Questions are not queued, as their caller needs the answer.
 */
#include "controles/boites/dialogue_avec_fenetres.h"
#include "controles/boites/dialogue_fichiers.h"
#include "controles/peau/gestion_skin.h"

#include <QDeadlineTimer>
#include <QScopeGuard>

#include "application/information_application.h"
#include "controles/boites/fiche_patience.h"
#include "controles/boites/message_skinne.h"
#include "controles/boites/messages.h"
#include "controles/boites/patience.h"
#include "controles/socle/bureau.h"

namespace {

// With a maximum of 0 the endless window shows at once. Otherwise it stays hidden until a step
// comes after the delay, yet counts from the first step, so it opens with the progress already
// made.
class ProgressionEnFenetre : public IProgression {
 public:
  void Commencer(const std::string& titre, std::size_t maximum) override {
    const TQoPatienceOptions options =
        maximum == 0 ? TQoPatienceOptions{TQoPatienceOption::QoPOInfinie} : TQoPatienceOptions{};
    FFenetre.emplace(nullptr, SkinDataDe(kSkinFenetres), titre, options);
    maximum == 0 ? FFenetre->Afficher() : FFenetre->SetValeurMax(static_cast<std::int64_t>(maximum));
  }

  void Avancer() override {
    if (!FFenetre) return;
    if (FFenetre->isHidden() && FDiscretion.hasExpired()) FFenetre->Afficher();
    FFenetre->Progresser();
  }

 private:
  // In milliseconds, running from the creation of the object and not from Commencer.
  QDeadlineTimer FDiscretion{500};
  std::optional<TQoCustomPatienceSkinnable> FFenetre;
};

}  // namespace

std::shared_ptr<IProgression> TDialogueAvecFenetres::CreerProgression() {
  return std::make_shared<ProgressionEnFenetre>();
}

std::optional<std::filesystem::path> TDialogueAvecFenetres::ChoisirFichierPourSauvegarde(
    std::string_view titre, const std::filesystem::path& proposition, std::string_view filtre) {
  return TQoDialogueFichiers::ChoisirFichierPourSauvegarde(proposition, filtre, titre);
}

void TDialogueAvecFenetres::Afficher(std::string_view titre, std::string_view message) {
  AfficherAvecDelai(titre, message, {});
}

void TDialogueAvecFenetres::AfficherAvecDelai(std::string_view titre, std::string_view message,
                                              std::chrono::milliseconds delai) {
  // Owns copies of both texts: when the box is queued, the caller's views may be gone before it
  // shows.
  const MessageSkinne boite{std::string(message), std::string(titre), GenreMessageSkinne::Erreur};
  Dire(titre, message, [=] { AfficherMessageSkinneAvecDelai(boite, delai); });
}

void TDialogueAvecFenetres::AfficherMessage(std::string_view titre, std::string_view message) {
  Dire(titre, message, [texte = std::string(titre), trace = std::string(message) + '\n'] {
    const auto fiche = CreerFichePatience(SkinDataDe(kSkinBoites), GetInformationApplicationCX().NomApplication, texte,
                                          {.AvecTrace = true});
    fiche->Tracer(trace);
    fiche->Show();
    fiche->TerminerTraitement();
  });
}

// The journal comes first, so a repeated message is recorded each time even when its box is
// dropped.
void TDialogueAvecFenetres::Dire(std::string_view titre, std::string_view message, std::function<void()> montrer) {
  TDialogueSansFenetre::Afficher(titre, message);
  if (Bureau::Courant().GetBoucle().Profondeur() == 0) return montrer();
  const std::string cle = std::string(titre).append("\n").append(message);
  if (!FNonLus->insert(cle).second) return;
  TQoCustomMessage::Empiler([montrer = std::move(montrer), cle, nonLus = FNonLus] {
    // Erases the key once the box has closed, or if showing it throws. Until then the same title
    // and message add no second box; afterwards they can.
    const auto lu = qScopeGuard([&] { nonLus->erase(cle); });
    montrer();
  });
}

// Any answer but mrYes counts as a refusal.
bool TDialogueAvecFenetres::Confirmer(std::string_view titre, std::string_view question) {
  return AfficherMessageSkinne(
             {std::string(question), std::string(titre), GenreMessageSkinne::Confirmation, mbYes | mbNo}) == mrYes;
}

void TDialogueAvecFenetres::FairePatienter(std::string_view titre, std::string_view texte,
                                           const std::function<void()>& traitement) {
  // Names the base class to record the text without triggering SurInformation.
  TDialogueSansFenetre::Informer(titre, texte);
  FairePatienterSkinne(texte, traitement);
}

void TDialogueAvecFenetres::Informer(std::string_view titre, std::string_view texte) {
  TDialogueSansFenetre::Informer(titre, texte);
  Declencher(SurInformation, texte);
}
