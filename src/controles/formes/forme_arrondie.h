#pragma once

#include <QDialog>

#include "controles/champs/bouton.h"
#include "controles/formes/panel_titre.h"
#include "controles/socle/skinnable.h"

// A window without the desktop's frame: rounded corners, a border, a title band by which it is moved. Its controls go
// into `Client()`. It is a local or a member of whoever shows it.
class TQoCustomFormArrondie : public AvecArrondi<QDialog> {
 public:
  explicit TQoCustomFormArrondie(QWidget* proprietaire = nullptr);
  static TQoCustomFormArrondie* GetFormParent(const QWidget* controle);

  TQoCustomPanelArrondi& Client() { return *FClient; }
  QSize GetClientSize() const { return size().shrunkBy(MargesClient()); }
  void SetClientSize(QSize taille);
  void SetColor(TColor couleur);
  int GetBorderWidth() const { return FBorderWidth; }
  void SetBorderWidth(int largeur);     // never so little that the client area would reach the border
  void GererLimitesResolutionsEcran();  // no larger than its monitor; what does not fit is scrolled
  bool Resizeable = false;
  Qt::Edges BordsSousPoint(QPoint point) const;  // those that a drag from there moves

  TQoCustomPanelTitre& Titre() { return *FTitre; }  // for its buttons, its picture, its help
  std::string GetCaption() const { return FTitre->GetCaption(); }
  void SetCaption(std::string_view titre);
  bool GetAvecTitre() const { return FTitreVisible; }
  void SetAvecTitre(bool visible);  // the client area keeps its size
  void SetDblClickTitreMaximiser(bool maximiser);
  TNotifyEvent OnBoutonAideTitreClick, OnBoutonMaximiserTitreClick, OnBoutonFermerTitreClick,
      OnBoutonConfigutationTitreClick;

  // Modal. The ModalResult of the button that ended it; mrCancel when it was closed, or the program ends.
  TModalResult Afficher();
  // As Escape and the cross do. False when OnCloseQuery refuses.
  bool Close() { return FermerAvec(mrCancel); }
  std::function<bool()> OnCloseQuery;
  TNotifyEvent OnClose;  // it has been hidden that way, or by a button with a ModalResult
  bool FermerParEchap = true;

  void setVisible(bool visible) override;
  void reject() override { Close(); }
  void done(int resultat) override { FermerAvec(resultat); }

 protected:
  TQoCustomFormArrondie(QWidget* proprietaire, TQoCustomPanelTitre* titre);
  virtual QMargins MargesClient() const;
  virtual void Disposer();
  virtual void BoutonFermerClick();
  virtual bool EstPoignee(QPoint point) const { return FTitreVisible && FTitre->geometry().contains(point); }
  void PrendreCouleurs(const TJeuxCouleurs& jeu);

  bool event(QEvent* evenement) override;
  void paintEvent(QPaintEvent* evenement) override;
  void resizeEvent(QResizeEvent*) override { Disposer(); }
  void closeEvent(QCloseEvent* evenement) override;
  void keyPressEvent(QKeyEvent* evenement) override;
  void mousePressEvent(QMouseEvent* evenement) override;
  void mouseMoveEvent(QMouseEvent* evenement) override;

 private:
  bool FermerAvec(TModalResult resultat);
  void BasculerTaille();
  void SePlacer();
  void ChoisirCurseur(QPoint point);

  TQoCustomPanelTitre* FTitre;
  TQoCustomPanelArrondi* FClient;
  QWidget* FZoneClient;  // the client itself, or what scrolls it
  TColor FColor = kJeuxCouleurs[0].CouleurLight;
  int FBorderWidth = 4;
  bool FTitreVisible = true;
  bool FPrise = false;  // the left button went down where the window can be moved
};

// The base of the program's windows.
class TQoSkinFormArrondie : public AvecSkin<TQoCustomFormArrondie> {
 public:
  explicit TQoSkinFormArrondie(QWidget* proprietaire = nullptr, std::string_view titre = {},
                               TQobsSkinData* skinData = nullptr, QImage image = {});
  TEventInitSkinData OnPostInitSkinData;

 protected:
  void AppliquerSkin(TQobsSkinData& skinData) override;
};
