#pragma once

#include <array>

#include "controles/formes/forme_arrondie.h"
#include "controles/socle/frame.h"

// In the order in which they stand, from the left.
enum class TQoBDBouton : std::uint8_t {
  QoBAucun,
  QoBYes,
  QoBYesToAll,
  QoBNo,
  QoBNoToAll,
  QoBCancel,
  QoBOK,
  QoBRetry,
  QoBFermer,
  QoBCreer,
  QoBInterrompre,
};
using TQoBDBoutons = EnsembleDe<TQoBDBouton>;

TModalResult BoutonEnModalResult(TQoBDBouton bouton);
std::string TitreBouton(TQoBDBouton bouton);

// A modal box: a frame, whose size it takes, over a row of standard buttons. OnCloseQuery may refuse a button.
class TQoCustomBoiteDeDialogue : public AvecSkin<TQoCustomFormArrondie> {
 public:
  explicit TQoCustomBoiteDeDialogue(QWidget* proprietaire = nullptr, TQoBDBoutons boutons = {},
                                    std::string_view titre = {}, const TQoCustomFrameClass& classeCadre = {},
                                    TQobsSkinData* skinData = nullptr);
  static TQoCustomBoiteDeDialogue* GetBoiteDeDialogueParent(const QWidget* controle);

  // The button that closed it; BoutonDeFermeture for Escape, the cross, and the end of the program.
  virtual TQoBDBouton Afficher();
  TQoBDBouton DernierBoutonClique() const { return FDernierBoutonClique; }
  TQoBDBouton BoutonDeFermeture() const;

  TQoFrame* Cadre() const { return FCadre; }
  void SetClassOfCadre(const TQoCustomFrameClass& classe);
  void RetaillerBoite();  // to the size that the frame has now

  TQoBDBoutons GetBoutons() const { return FBoutonsVisibles; }
  void SetBoutons(TQoBDBoutons boutons);
  TQobsSkinButton* Bouton(TQoBDBouton bouton) const { return FBoutons[static_cast<std::size_t>(bouton)]; }  // or null
  TQoBDBouton GetBoutonFocused() const;
  void SetBoutonFocused(TQoBDBouton bouton);
  std::function<void(TQoBDBouton)> OnBoutonsClick;  // before the box closes

  void reject() override { FermerPar(BoutonDeFermeture(), {}); }

 protected:
  TQoCustomBoiteDeDialogue(QWidget* proprietaire, TQoCustomPanelTitre* titre);
  void CreerBoite(TQoBDBoutons boutons, std::string_view titre, const TQoCustomFrameClass& classeCadre,
                  TQobsSkinData* skinData);

  QMargins MargesClient() const override;
  void Disposer() override;
  void BoutonFermerClick() override { FermerPar(BoutonDeFermeture(), OnBoutonFermerTitreClick); }
  bool EstPoignee(QPoint) const override { return true; }

 private:
  void FermerPar(TQoBDBouton bouton, TNotifyEvent avant);
  int LargeurBoutons() const;

  TQoFrame* FCadre = nullptr;
  TQoBDBoutons FBoutonsVisibles;
  std::array<TQobsSkinButton*, kNombreValeurs<TQoBDBouton>> FBoutons{};
  TQoBDBouton FDernierBoutonClique = TQoBDBouton::QoBAucun;
};

// With the title band and the colours of the skin.
class TQoSkinBoiteDeDialogue : public TQoCustomBoiteDeDialogue {
 public:
  TQoSkinBoiteDeDialogue(QWidget* proprietaire, TQoBDBoutons boutons, std::string_view titre,
                         const TQoCustomFrameClass& classeCadre, TQobsSkinData* skinData, QImage image = {});

 protected:
  void AppliquerSkin(TQobsSkinData& skinData) override;
};
