#include "moteur/modifications/commandes.h"

#include <cstring>

void TCommandeModification::Ecrire(IFormatter& formatter, bool dansFichier) const {
  if (!dansFichier) formatter.Write(FReponseAttendue);
  formatter.Write(FNomDonnee);
  EcrireContenu(formatter, dansFichier);
}

void TCommandeModification::Lire(Lecteur& lecteur, FormeCommande forme) {
  if (forme == FormeCommande::FichierPlusFormat) lecteur.ReadFlux();
  if (forme != FormeCommande::Fichier) FReponseAttendue = lecteur.Read<bool>();
  FNomDonnee = lecteur.Read<std::string>();
  LireContenu(lecteur, forme);
}

void TCommandeModification::EcrireDansFichierCommandes(IFormatter& formatter) const {
  formatter.Write(Alias());
  Ecrire(formatter, true);
}

std::shared_ptr<TCommandeModification> TCommandeModification::LireDepuisFichierCommandes(Lecteur& lecteur,
                                                                                         FormeCommande forme) {
  const auto objet = TSingletonMetaInfo::CreerInstance(lecteur.Read<std::string>());
  const auto commande = std::dynamic_pointer_cast<TCommandeModification>(objet);
  if (!commande) throw EReadError();
  commande->Lire(lecteur, forme);
  return commande;
}

TCommandeModificationArticle::TCommandeModificationArticle(std::string nomDonnee, T_NetCommande commande,
                                                           Cardinal ident, Integer taille, std::string_view netArticle)
    : TCommandeModification(std::move(nomDonnee)), FCommande(commande) {
  TBinaryFormatter article;
  article.Write(ident);
  article.Write(taille);
  article.WriteOctets(netArticle);
  FArticle = article.Prendre();
}

TCommandeModificationArticle::TCommandeModificationArticle(std::string nomDonnee, T_NetCommande commande,
                                                           Cardinal ident, Octets article)
    : TCommandeModification(std::move(nomDonnee)), FCommande(commande), FArticle(std::move(article)) {
  const Cardinal enTete[] = {ident, static_cast<Cardinal>(FArticle.size() - kEnTete)};
  std::memcpy(FArticle.data(), enTete, kEnTete);
}

Integer TCommandeModificationArticle::Taille() const {
  Lecteur article(std::string_view{FArticle});
  article.ReadOctets(sizeof(Cardinal));
  return article.Read<Integer>();
}

std::string_view TCommandeModificationArticle::NetArticle() const {
  Lecteur article(std::string_view{FArticle});
  article.ReadOctets(kEnTete);
  return article.ReadOctets(article.Reste());
}

void TCommandeModificationArticle::EcrireContenu(IFormatter& formatter, bool dansFichier) const {
  formatter.Write(static_cast<Integer>(FCommande));
  if (dansFichier) return formatter.WriteFlux(FArticle);
  formatter.WriteFlux(static_cast<char>(EstTemporaire) + FArticle);
}

void TCommandeModificationArticle::LireContenu(Lecteur& lecteur, FormeCommande forme) {
  const auto commande = lecteur.Read<Integer>();
  if (commande < 0 || commande > static_cast<Integer>(T_NetCommande::S)) throw EReadError();
  FCommande = static_cast<T_NetCommande>(commande);
  FEncodage = lecteur.GetEncodage();
  const bool enFlux = forme == FormeCommande::Reseau || forme == FormeCommande::Fichier;
  FArticle = enFlux ? lecteur.ReadFlux() : lecteur.ReadOctets(lecteur.Reste());
  if (forme == FormeCommande::Reseau) FArticle.erase(0, 1);  // the flag that every object on the link begins with
}

TCommandeModificationParametreBase::TCommandeModificationParametreBase(std::string nomParametresBase, Integer methode,
                                                                       TDictionnaireParametres parametres)
    : TCommandeModification("PARAMBASE"),
      FNomParametresBase(std::move(nomParametresBase)),
      FIdentifiantMethode(methode),
      FParametres(std::move(parametres)) {}

void TCommandeModificationParametreBase::EcrireContenu(IFormatter& formatter, bool) const {
  formatter.Write(FNomParametresBase);
  formatter.Write(FIdentifiantMethode);
  formatter.Write(static_cast<Integer>(FParametres.NombreCles()));
  for (const auto& [nom, parametre] : FParametres) {
    formatter.Write(nom);
    formatter.SerialiserObjet(parametre.get(), FormatSerialisation::Elements);
  }
}

void TCommandeModificationParametreBase::LireContenu(Lecteur& lecteur, FormeCommande) {
  FNomParametresBase = lecteur.Read<std::string>();
  FIdentifiantMethode = lecteur.Read<Integer>();
  for (std::size_t reste = lecteur.ReadNombre(); reste > 0; --reste) {
    const auto nom = lecteur.Read<std::string>();
    const auto parametre =
        std::dynamic_pointer_cast<TCustomParametre>(lecteur.DeserialiserObjet(FormatSerialisation::Elements));
    if (!parametre) throw EReadError();
    parametre->Nom = nom;
    FParametres.Ajouter(parametre);
  }
}
