#pragma once

#include <array>
#include <string>
#include <vector>

#include "controles/formes/bouton_image.h"
#include "controles/socle/activation.h"
#include "controles/socle/panel_arrondi.h"

class QLabel;

// From the right edge of the band to the left. TailleNormal comes and goes with Maximiser, and stands in its place.
enum class BoutonTitre : std::uint8_t {
  Fermer,
  PleinEcran,
  Maximiser,
  TailleNormal,
  Reduire,
  Configuration,
  Aide,
  Punaise,
  Contact,
  Photo,
  Assistant,
  BasculeCours,
};

// The title band: a picture, a title that may wrap, and buttons.
class TQoCustomPanelTitre : public TQoCustomPanelArrondi, public ITransmetteurActivation {
 public:
  explicit TQoCustomPanelTitre(QWidget* parent = nullptr);
  TQoTransmetteurActivation& TransmetteurActivation() final { return FTransmetteurActivation; }

  std::string GetCaption() const;
  void SetCaption(std::string_view titre);
  void SetAlignment(Qt::Alignment alignement);
  void SetImage(QImage image, TColor transparente = clFuchsia);  // empty: none
  void SetDegrade(bool degrade);
  void SetCouleursDegrade(TColor debut, TColor fin);

  void SetBouton(BoutonTitre bouton, bool present);
  // Null when it is absent. Whether it is enabled or down, and its hint, are its own.
  TQoFlatBoutonImage* Bouton(BoutonTitre bouton) const { return FBoutons[static_cast<std::size_t>(bouton)]; }
  void SetVisibiliteMaximiser(bool maximiserVisible);
  bool GetAfficherCoursSelection() const { return FCoursSelection; }
  void SetAfficherCoursSelection(bool afficher);
  void AffecterGraphicBasculeCours(QImage bande);
  void SetIdentifiantAide(std::string identifiant);  // the help assistant then answers the help button
  void SetHintBoutonAide(std::string bulle);

  // Its owner gives it a strip and a handler. Names are compared whatever their letter case.
  TQoFlatBoutonImage& AjouterUnBouton(int position, std::string nom);
  void SupprimerUnBouton(std::string_view nom);
  bool BoutonPersoExiste(std::string_view nom) const;

  TNotifyEvent OnFermerClick, OnPleinEcranClick, OnMaximiserClick, OnReduireClick, OnConfigurationClick, OnAideClick,
      OnPunaiseClick, OnContactClick, OnPhotoClick, OnAssistantClick, OnBasculeCoursClick;
  TNotifyEvent OnClick, OnDblClick;  // beside the buttons
  std::function<void(const QMouseEvent&)> OnMouseDown;

  // Its height follows its title.
  void SetVertAutoSize(bool automatique, int hauteurMinimale = 22);
  void SetVerticalAlignment(Qt::AlignmentFlag alignement);
  std::function<void(int ancienne, int nouvelle)> SurHauteurChange;
  void Disposer();
  int PositionApresTexte() const;
  int PositionAvantPermierBouton() const;  // 0 without buttons

 protected:
  virtual void AffecterGlyph(TQoFlatBoutonImage& bouton, std::string_view nom);
  void AffecterGlyphs();

  QBrush Fond() const override;
  void paintEvent(QPaintEvent* evenement) override;
  void resizeEvent(QResizeEvent* evenement) override;
  void changeEvent(QEvent* evenement) override;
  void mousePressEvent(QMouseEvent* evenement) override;
  void mouseReleaseEvent(QMouseEvent* evenement) override;
  void mouseDoubleClickEvent(QMouseEvent* evenement) override;

 private:
  struct BoutonPerso {
    std::string nom;
    TQoFlatBoutonImage* bouton;
  };
  std::vector<BoutonPerso>::const_iterator ChercherBoutonPerso(std::string_view nom) const;
  std::vector<TQoFlatBoutonImage*> BoutonsVisibles() const;  // from the right
  void CreerBouton(BoutonTitre bouton);
  void Cliquer(BoutonTitre bouton);
  int HautDe(int hauteur, int marge) const;

  TQoTransmetteurActivation FTransmetteurActivation{*this};
  QLabel* FLabelTitre;
  QImage FImage;
  std::array<TQoFlatBoutonImage*, kNombreValeurs<BoutonTitre>> FBoutons{};
  std::vector<BoutonPerso> FListeBoutonPerso;
  bool FCoursSelection = true;
  std::string FIdentifiantAide;
  std::string FHintBoutonAide;
  bool FVerticalAutoSize = true;
  int FHauteurMinimale = 22;
  Qt::AlignmentFlag FVerticalAlignment = Qt::AlignTop;
  bool FDegrade = true;
  TColor FCouleurDebutDegrade = clRed;
  TColor FCouleurFinDegrade = clGreen;
};
using TQoPanelTitre = TQoCustomPanelTitre;
