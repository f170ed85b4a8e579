#include "fenetres/principale/groupe_de_travail.h"

#include <algorithm>

#include "controles/champs/panneaux.h"
#include "controles/peau/images.h"
#include "controles/peau/style.h"
#include "controles/socle/conversions.h"

std::vector<std::string> SplitAdresse(std::string_view adresse) {
  std::vector<std::string> parties;
  for (const QString& partie : EnQt(adresse).split('/', Qt::SkipEmptyParts)) parties.push_back(DepuisQt(partie));
  return parties;
}

AdresseAffichage AnalyseAdresse(std::string_view adresse) {
  std::vector<std::string> parties = SplitAdresse(adresse);
  parties.resize(3);
  return {parties[0], parties[1], parties[2]};
}

void TGroupeDeTravailCX::Ajouter(std::string nom, std::string_view titre, QWidget* page) {
  FNoms.push_back(std::move(nom));
  auto* defilement = new TQobsSkinScrollBox;  // on a small screen
  defilement->setFrameShape(QFrame::NoFrame);
  defilement->setFocusPolicy(Qt::NoFocus);
  defilement->setFocusProxy(page);
  defilement->setWidget(page);
  for (QWidget* fond : {page, defilement->viewport()}) fond->setAutoFillBackground(false);
  setTabEnabled(addTab(defilement, EnQt(titre)), false);
}

int TGroupeDeTravailCX::Rang(std::string_view onglet) const {
  const auto trouve = std::ranges::find(FNoms, onglet);
  return trouve == FNoms.end() ? -1 : static_cast<int>(trouve - FNoms.begin());
}

void TGroupeDeTravailCX::Masquer(std::string_view onglet) { setTabVisible(Rang(onglet), false); }

void TGroupeDeTravailCX::Activer(std::string_view onglet, bool actif) {
  if (EstActif(onglet) == actif) return;
  const bool quitte = !actif && currentIndex() == Rang(onglet);
  setTabEnabled(Rang(onglet), actif);
  if (quitte) setCurrentIndex(Rang(onglet));  // Qt has gone to a neighbour; it is the first one's turn
  PermuterSur1erAffichageAccessible();
}

void TGroupeDeTravailCX::PermuterSurAffichage(std::string_view onglet, std::string_view affichage) {
  if (!EstActif(onglet)) return;
  setCurrentIndex(Rang(onglet));
  if (affichage.empty()) return;
  QWidget* const page = currentWidget()->findChild<QWidget*>(EnQt(affichage));
  if (QTabWidget* const affichages = page ? currentWidget()->findChild<QTabWidget*>() : nullptr) {
    affichages->setCurrentWidget(page);
  }
}

void TGroupeDeTravailCX::PermuterSurAdresse(std::string_view adresse) {
  const AdresseAffichage cible = AnalyseAdresse(adresse);
  if (cible.GroupeDeTravail == ID) PermuterSurAffichage(cible.Onglet, cible.Affichage);
}

bool TGroupeDeTravailCX::PermuterSur1erAffichageAccessible() {
  if (isTabEnabled(currentIndex())) return false;
  const auto premier = std::ranges::find_if(FNoms, [this](const std::string& nom) { return EstActif(nom); });
  if (premier != FNoms.end()) setCurrentIndex(Rang(*premier));
  return premier != FNoms.end();
}

void TGroupeDeTravailCX::SetJeuxCouleurs(const TJeuxCouleurs& jeu) {
  FJeuxCouleurs = jeu;
  setPalette(PaletteDe(jeu));
}

const QImage& TGroupeDeTravailCX::GetImage(const std::string& identifiant) {
  if (!FListeImage.contains(identifiant)) {
    const std::optional<QImage> image = ChercherGraphiqueRessource(identifiant);
    if (!image) throw std::runtime_error("Ressource introuvable : " + identifiant);
    FListeImage.emplace(identifiant, *image);
  }
  return FListeImage.at(identifiant);
}
