#include "fenetres/aide/description_message.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

#include "fondation/serialisation/formatter.h"
#include "plateforme/fichiers/archive.h"

namespace {

constexpr const char* kRacineMessage = "TQoTraductionEditeur";
constexpr const char* kElementsDesTypes[] = {"Aucun", "Boite", "Information", "Confirmation", "Aide"};
constexpr std::pair<const char*, int TEnteteTexteRiche::*> kMargesDuTexte[] = {{"Gauche", &TEnteteTexteRiche::Gauche},
                                                                               {"Haut", &TEnteteTexteRiche::Haut},
                                                                               {"Droite", &TEnteteTexteRiche::Droite},
                                                                               {"Bas", &TEnteteTexteRiche::Bas}};

template <Enumere E>
E ValeurNommee(const std::string& nom) {
  const auto& noms = enumerations::kNoms<E>;
  const auto trouve = std::ranges::find(noms, nom);
  if (trouve == noms.end()) throw EReadError("Message formaté : valeur inconnue \"" + nom + '"');
  return static_cast<E>(trouve - noms.begin());
}

int Pixels(pugi::xml_attribute attribut) { return std::clamp(attribut.as_int(), 0, 10'000); }

TQoBDBoutons BoutonsNommes(std::string noms) {
  std::ranges::replace(noms, ',', ' ');
  std::istringstream mots(noms);
  TQoBDBoutons boutons;
  for (std::string nom; mots >> nom;) boutons.Ajouter(ValeurNommee<TQoBDBouton>(nom));
  return boutons;
}

}  // namespace

DescriptionMessage DescriptionMessage::Lire(std::string_view xml) {
  pugi::xml_document document;
  const bool lu = document.load_buffer(xml.data(), xml.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
  const pugi::xml_node racine = document.child(kRacineMessage);
  if (!lu || !racine) throw EReadError("Message formaté illisible");

  DescriptionMessage message{.TexteRiche = racine.child_value("TexteRiche"),
                             .Titre = racine.attribute("Titre").value(),
                             .LargeurEditeur = Pixels(racine.attribute("LargeurEditeur")),
                             .HauteurEditeur = Pixels(racine.attribute("HauteurEditeur"))};
  for (const auto& [nom, marge] : kMargesDuTexte) message.Header.*marge = Pixels(racine.child("Header").attribute(nom));
  for (std::size_t type = 0; TEditeurPossible & editeur : message.TypesPossibles) {
    const pugi::xml_node element = racine.child(kElementsDesTypes[type++]);
    editeur.Possible = element.attribute("Possible").as_bool(editeur.Possible);
    if (const auto boutons = element.attribute("Boutons")) editeur.Boutons = BoutonsNommes(boutons.value());
  }
  if (const auto type = racine.attribute("TypeCourant"))
    message.TypeCourant = ValeurNommee<TQoTypeEditeur>(type.value());
  return message;
}

DescriptionMessage DescriptionMessage::Charger(const Archive& module, const std::string& identifiant) {
  const std::optional<Octets> xml = module.Lire("DFM/" + identifiant);
  if (!xml) throw EReadError("Message formaté introuvable : " + identifiant);
  return Lire(*xml);
}

std::string DescriptionMessage::Ecrire() const {
  pugi::xml_document document;
  pugi::xml_node racine = document.append_child(kRacineMessage);
  racine.append_attribute("Titre") = Titre.c_str();
  racine.append_attribute("LargeurEditeur") = LargeurEditeur;
  racine.append_attribute("HauteurEditeur") = HauteurEditeur;
  racine.append_attribute("TypeCourant") = ValeurEnumereeEnTexte(TypeCourant).c_str();
  pugi::xml_node entete = racine.append_child("Header");
  for (const auto& [nom, marge] : kMargesDuTexte) entete.append_attribute(nom) = Header.*marge;
  for (std::size_t type = 0; const TEditeurPossible& editeur : TypesPossibles) {
    pugi::xml_node element = racine.append_child(kElementsDesTypes[type++]);
    element.append_attribute("Possible") = editeur.Possible;
    element.append_attribute("Boutons") = NomsValeurs(editeur.Boutons).c_str();
  }
  racine.append_child("TexteRiche").text() = TexteRiche.c_str();
  std::ostringstream xml;
  document.save(xml, "  ");
  return xml.str();
}
