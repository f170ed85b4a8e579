#pragma once

#include <cstdint>
#include <iosfwd>
#include <memory>
#include <string>

#include "fenetres/aide/cadre_editeur.h"

// For a translator the window of the message stands inside the frame; in the program it is shown on its own.
enum class TypeEnvironnementEditeur : std::uint8_t { EETraduction, EEApplication };

// One formatted message: a rich text, a title, and the kind of window that shows them.
class TQoTraductionEditeur : public TQoSkinFrame {
 public:
  explicit TQoTraductionEditeur(QWidget* parent = nullptr,
                                TypeEnvironnementEditeur environnement = TypeEnvironnementEditeur::EETraduction,
                                TQobsSkinData* skinData = nullptr);

  const TypeEnvironnementEditeur Environnement;
  // Both are others after each change of kind.
  TQoCustomBoiteDeDialogue* MessageFormatte() const { return FBoiteDialogue.get(); }  // null for QoAucun
  TQoSkinCadreEditeur& Cadre() const;

  // A kind that is not possible gives way to the first that is, or to QoAucun. Text, margins and title stay.
  TQoTypeEditeur GetTypeCourant() const { return FMessage.TypeCourant; }
  void SetTypeCourant(TQoTypeEditeur type);
  const TEditeurPossible& GetTypePossible(TQoTypeEditeur type) const;
  void SetTypePossible(TQoTypeEditeur type, const TEditeurPossible& editeur);

  TQoModeEditeur GetMode() const { return FMode; }
  void SetMode(TQoModeEditeur mode) { Cadre().SetMode(FMode = mode); }
  const TEnteteTexteRiche& GetHeader() const { return Cadre().GetHeader(); }
  void SetHeader(const TEnteteTexteRiche& entete) { Cadre().SetHeader(entete); }
  std::string GetTexteRiche() const { return Cadre().GetRTFText(); }
  void SetTexteRiche(std::string texte) { Cadre().SetRTFText(std::move(texte)); }
  std::string GetTitre() const;
  void SetTitre(std::string titre);  // informations and questions keep their usual one

  // Of the client area of the box, or of the bare editor. The frame takes the size of the whole window.
  int GetLargeurEditeur() const { return TailleEditeur().width(); }
  int GetHauteurEditeur() const { return TailleEditeur().height(); }
  void SetLargeurEditeur(int largeur) { SetTailleEditeur({largeur, GetHauteurEditeur()}); }
  void SetHauteurEditeur(int hauteur) { SetTailleEditeur({GetLargeurEditeur(), hauteur}); }
  // Where the editor stands in the frame's parent.
  int LeftEditeur() const { return PositionEditeur().x(); }
  int TopEditeur() const { return PositionEditeur().y(); }

  // All of it but the mode. What cannot be read throws EReadError, and changes nothing.
  DescriptionMessage Enregistrer() const;
  std::string GetValeurDfm() const { return Enregistrer().Ecrire(); }
  void SetValeurDfm(std::string_view xml) { Prendre(DescriptionMessage::Lire(xml)); }
  void EcrireDansFlux(std::ostream& flux) const;
  void LireDepuisFlux(std::istream& flux);
  void Charger(const Archive& module, const std::string& identifiant);

 protected:
  void resizeEvent(QResizeEvent*) override { Remplir(); }

 private:
  void Prendre(DescriptionMessage message);
  TQoTypeEditeur TypeAdmis(TQoTypeEditeur voulu) const;
  std::unique_ptr<TQoCustomBoiteDeDialogue> CreerBoite();
  void CreerFenetre();
  QWidget& Fenetre() const;
  bool MontreLeTitre() const;
  void Remplir();
  QSize TailleEditeur() const;
  void SetTailleEditeur(QSize taille);
  QPoint PositionEditeur() const;

  DescriptionMessage FMessage;  // what the window holds counts, where it holds something
  TQoModeEditeur FMode = TQoModeEditeur::QoMVisualisation;
  // One of the two.
  std::unique_ptr<TQoCustomBoiteDeDialogue> FBoiteDialogue;
  std::unique_ptr<TQoSkinCadreEditeur> FCadrePropre;
};
