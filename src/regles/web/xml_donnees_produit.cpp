#include "regles/web/xml_donnees_produit.h"

#include <algorithm>

#include "regles/web/http_chaine.h"
#include "types/textes/retours_chariot.h"

namespace TXmlDonneesProduit {

namespace {

std::optional<Cardinal> GetAttributCardinal(Noeud categorie, const char* nom) {
  if (!categorie) return {};
  return THttpChaine::StringToCardinal(categorie.attribute(nom).value());
}

// What a codec makes of the text of a variable.
template <typename Codec>
auto Decoder(Noeud variable, TypeHttpVariable type, Codec codec) -> std::optional<decltype(codec(std::string()))> {
  const auto texte = GetValeur(variable, type);
  if (!texte) return {};
  return codec(*texte);
}

template <typename Condition>
Noeud Chercher(Noeud pere, const char* nom, Condition condition) {
  const auto fils = pere.children(nom);
  const auto trouve = std::find_if(fils.begin(), fils.end(), condition);
  return trouve == fils.end() ? Noeud() : *trouve;
}

// To remove an element takes as many calls within each other as it is deep, and each parameter is looked for among all:
// nobody may choose these numbers. The largest body that is admitted holds fewer real elements.
struct ControleTaille : pugi::xml_tree_walker {
  bool for_each(Noeud& noeud) override {
    elements += noeud.type() == pugi::node_element;
    return depth() < 50 && elements <= 50'000;
  }
  int elements = 0;
};

struct Renumerotation : pugi::xml_tree_walker {
  explicit Renumerotation(const std::map<Cardinal, Cardinal>& nouveaux) : nouveaux(nouveaux) {}
  bool for_each(Noeud& noeud) override {
    const auto nouveau = nouveaux.find(*GetNumero(noeud));
    if (nouveau != nouveaux.end()) noeud.attribute("N").set_value(nouveau->second);
    return true;
  }
  const std::map<Cardinal, Cardinal>& nouveaux;
};

}  // namespace

bool LireDocument(std::string_view texte, pugi::xml_document& document) {
  // A value may be a single blank.
  const unsigned options = pugi::parse_default | pugi::parse_ws_pcdata_single;
  ControleTaille controle;
  return document.load_buffer(texte.data(), texte.size(), options, pugi::encoding_utf8) &&
         document.first_child() == document.last_child() && document.traverse(controle);
}

std::optional<Cardinal> GetGenre(Noeud categorie) { return GetAttributCardinal(categorie, "G"); }
std::optional<Cardinal> GetNumero(Noeud categorie) { return GetAttributCardinal(categorie, "N"); }
std::optional<Cardinal> GetPosition(Noeud categorie) { return GetAttributCardinal(categorie, "P"); }
std::optional<Cardinal> GetIndice(Noeud categorie) { return GetAttributCardinal(categorie, "I"); }

std::optional<GenreXmlEtat> GetEtat(Noeud categorie) {
  const auto etat = GetAttributCardinal(categorie, "E");
  if (!etat) return {};
  return *etat < XmlEtat_FilsModification ? static_cast<GenreXmlEtat>(*etat) : XmlEtat_Aucun;
}

std::string GetLibelle(Noeud categorie) {
  return ConvertirRetoursChariot(categorie.attribute("L").value(), TypeRetourChariot::CrLf);
}

std::optional<std::string> GetValeur(Noeud variable, TypeHttpVariable type) {
  if (!variable) return {};
  if (GetAttributCardinal(variable, "T") != type) return "";
  std::string texte;  // a comment or a section may cut it
  for (const Noeud morceau : variable.children()) texte += morceau.value();
  return ConvertirRetoursChariot(texte, TypeRetourChariot::CrLf);
}

std::optional<bool> GetBoolean(Noeud variable) {
  return Decoder(variable, TypeHttpBoolean, THttpChaine::StringToBoolean);
}
std::optional<Cardinal> GetCardinal(Noeud variable) {
  return Decoder(variable, TypeHttpCardinal, THttpChaine::StringToCardinal);
}
std::optional<std::string> GetString(Noeud variable) { return GetValeur(variable, TypeHttpString); }
std::optional<TypeDomaine> GetDomaine(Noeud variable) {
  return Decoder(variable, TypeHttpDomaine, THttpChaine::StringCourteToTypeDomaine);
}
std::optional<TDateTime> GetDateTime(Noeud variable) {
  return Decoder(variable, TypeHttpDateTime, THttpChaine::StringToTDateTime);
}
std::optional<TypeEnsembleHttp> GetEnsemble(Noeud variable, std::size_t nombre) {
  return Decoder(variable, TypeHttpEnsemble,
                 [nombre](const std::string& texte) { return THttpChaine::StringToTypeEnsemble(texte, nombre); });
}

TCardinalDynArray GetListeIdents(Noeud pere, const char* nom) {
  TCardinalDynArray idents;
  for (const Noeud fils : pere.children(nom)) idents.push_back(*GetNumero(fils));
  std::erase(idents, 0u);
  return idents;
}

Noeud GetCategorieParGenre(Noeud pere, const char* nom, Cardinal genre) {
  return Chercher(pere, nom, [genre](Noeud fils) { return GetGenre(fils) == genre; });
}
Noeud GetCategorieParNumero(Noeud pere, const char* nom, Cardinal ident) {
  return Chercher(pere, nom, [ident](Noeud fils) { return GetNumero(fils) == ident; });
}
Noeud GetCategorieParLibelle(Noeud pere, const char* nom, std::string_view libelle) {
  return Chercher(pere, nom, [libelle](Noeud fils) { return GetLibelle(fils) == libelle; });
}

void Ajouter(Noeud pere, const Xml& elements) {
  pere.append_buffer(elements.Texte().data(), elements.Texte().size(), pugi::parse_default, pugi::encoding_utf8);
}

// In one pass: a document may hold a hundred thousand of them.
void Retirer(Noeud pere, const char* nom) {
  for (Noeud noeud = pere.child(nom); noeud;) {
    pere.remove_child(std::exchange(noeud, noeud.next_sibling(nom)));
  }
}

void Sauver(const pugi::xml_document& document, const std::filesystem::path& dossier) {
  std::error_code ignoree;
  std::filesystem::create_directories(dossier, ignoree);
  const std::filesystem::path fichier = dossier / (std::string(document.document_element().name()) + ".xml");
  document.save_file(fichier.c_str(), "", pugi::format_raw, pugi::encoding_utf8);
}

void ActualiserNumeros(Noeud noeud, const std::map<Cardinal, Cardinal>& nouveauxParAnciens) {
  Renumerotation renumerotation(nouveauxParAnciens);
  noeud.traverse(renumerotation);
}

}  // namespace TXmlDonneesProduit
