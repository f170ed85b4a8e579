#pragma once

#include "fondation/valeurs/parametres.h"
#include "moteur/tables/description.h"

// How a command is written: on the link, in the base files of today, in those of two older generations (only read).
enum class FormeCommande { Reseau, Fichier, FichierPlusFormat, FichierAvantArticle };

// One change of one data item of a base. It travels as an object, under the name of its class; base files hold it
// under its alias.
class TCommandeModification : public TObjetSerialisable {
 public:
  const std::string& NomDonnee() const { return FNomDonnee; }
  virtual std::string_view Alias() const = 0;

  // On the link.
  void SerialiserTout(IFormatter& formatter, FormatSerialisation) const override { Ecrire(formatter, false); }
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation) override { Lire(lecteur, FormeCommande::Reseau); }

  // In base files, the alias first. Reading a class that is no command, or a damaged one, throws EReadError.
  void EcrireDansFichierCommandes(IFormatter& formatter) const;
  static std::shared_ptr<TCommandeModification> LireDepuisFichierCommandes(Lecteur& lecteur, FormeCommande forme);

 protected:
  explicit TCommandeModification(std::string nomDonnee) : FNomDonnee(std::move(nomDonnee)) {}
  virtual void EcrireContenu(IFormatter& formatter, bool dansFichier) const = 0;
  virtual void LireContenu(Lecteur& lecteur, FormeCommande forme) = 0;

 private:
  void Ecrire(IFormatter& formatter, bool dansFichier) const;
  void Lire(Lecteur& lecteur, FormeCommande forme);

  std::string FNomDonnee;
  bool FReponseAttendue = false;
};

// "MA": an article is created, modified or deleted. It stays as it came until the table it is for takes it.
class TCommandeModificationArticle : public TCommandeModification {
 public:
  TCommandeModificationArticle() : TCommandeModification("") {}
  TCommandeModificationArticle(std::string nomDonnee, T_NetCommande commande, Cardinal ident, Integer taille,
                               std::string_view netArticle);
  // Without a copy: the net record stands in `article`, behind kEnTete bytes that are filled here.
  static constexpr std::size_t kEnTete = sizeof(Cardinal) + sizeof(Integer);
  TCommandeModificationArticle(std::string nomDonnee, T_NetCommande commande, Cardinal ident, Octets article);
  std::string_view NomClasse() const override { return "TCommandeModificationArticle"; }
  std::string_view Alias() const override { return "MA"; }

  T_NetCommande Commande() const { return FCommande; }
  // These throw EReadError when the article is damaged.
  Cardinal Ident() const { return Lecteur(std::string_view(FArticle)).Read<Cardinal>(); }
  Integer Taille() const;  // as the sender counts it: texts as pointers
  std::string_view NetArticle() const;
  Lecteur::Encodage Encodage() const { return FEncodage; }  // of its texts

 protected:
  void EcrireContenu(IFormatter& formatter, bool dansFichier) const override;
  void LireContenu(Lecteur& lecteur, FormeCommande forme) override;

 private:
  T_NetCommande FCommande = T_NetCommande::C;
  Octets FArticle;  // its Ident, its size, its net record
  Lecteur::Encodage FEncodage = Lecteur::Encodage::Utf8;
};

// "MP": a setting changes. The names of the parameters are those of the set's own settings.
class TCommandeModificationParametreBase : public TCommandeModification {
 public:
  TCommandeModificationParametreBase() : TCommandeModification("PARAMBASE") {}
  TCommandeModificationParametreBase(std::string nomParametresBase, Integer methode,
                                     TDictionnaireParametres parametres);
  std::string_view NomClasse() const override { return "TCommandeModificationParametreBase"; }
  std::string_view Alias() const override { return "MP"; }

  const std::string& NomParametresBase() const { return FNomParametresBase; }
  Integer IdentifiantMethode() const { return FIdentifiantMethode; }
  const TDictionnaireParametres& Parametres() const { return FParametres; }

 protected:
  void EcrireContenu(IFormatter& formatter, bool dansFichier) const override;
  void LireContenu(Lecteur& lecteur, FormeCommande forme) override;

 private:
  std::string FNomParametresBase;
  Integer FIdentifiantMethode = 0;
  TDictionnaireParametres FParametres;
};
