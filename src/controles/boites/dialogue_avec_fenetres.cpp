#include "controles/boites/dialogue_avec_fenetres.h"
#include "controles/boites/dialogue_fichiers.h"
#include "controles/peau/gestion_skin.h"

#include <QDeadlineTimer>
#include <QScopeGuard>

#include "controles/boites/message_skinne.h"
#include "controles/boites/messages.h"
#include "controles/boites/patience.h"
#include "controles/socle/bureau.h"

namespace {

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
  TDialogueSansFenetre::Afficher(titre, message);
  const MessageSkinne boite{std::string(message), std::string(titre), GenreMessageSkinne::Erreur};
  if (Bureau::Courant().GetBoucle().Profondeur() == 0) return AfficherMessageSkinneAvecDelai(boite, delai);
  const std::string cle = boite.Titre + '\n' + boite.Texte;
  if (!FNonLus->insert(cle).second) return;
  TQoCustomMessage::Empiler([boite, delai, cle, nonLus = FNonLus] {
    const auto lu = qScopeGuard([&] { nonLus->erase(cle); });
    AfficherMessageSkinneAvecDelai(boite, delai);
  });
}

bool TDialogueAvecFenetres::Confirmer(std::string_view titre, std::string_view question) {
  return AfficherMessageSkinne(
             {std::string(question), std::string(titre), GenreMessageSkinne::Confirmation, mbYes | mbNo}) == mrYes;
}

void TDialogueAvecFenetres::FairePatienter(std::string_view titre, std::string_view texte,
                                           const std::function<void()>& traitement) {
  TDialogueSansFenetre::Informer(titre, texte);
  FairePatienterSkinne(texte, traitement);
}

void TDialogueAvecFenetres::Informer(std::string_view titre, std::string_view texte) {
  TDialogueSansFenetre::Informer(titre, texte);
  Declencher(SurInformation, texte);
}
