#include "web/parametres_serveur_http.h"

#include <algorithm>
#include <variant>

#include "fondation/options/noeuds_xml.h"
#include "http/cryptage_internet.h"
#include "types/erreurs.h"

namespace {

constexpr const char* kNoeudParametres = "PARAMETRESSERVEURHTTP";

using V = TypeParametresServeurHttp;
struct ParametreStocke {
  const char* element;
  std::variant<std::string V::*, TypeDrapeau V::*, TypeGestionKeepAlive V::*, TypeMotDePasseCrypte V::*> champ;
};

// In the order of the file.
constexpr ParametreStocke kParametres[] = {
    {"PORT", &V::Port},
    {"AUTOPUBLICATION", &V::AutoPublication},
    {"PRECISERNOMPAGEACCUEIL", &V::PreciserNomPageAccueil},
    {"PRECISERNOMESPACEENSEIGNANTS", &V::PreciserNomEspaceEnseignants},
    {"PRECISERNOMESPACEADMINISTRATIFS", &V::PreciserNomEspaceAdministratifs},
    {"PRECISERNOMESPACEETUDIANTS", &V::PreciserNomEspaceEtudiants},
    {"PRECISERNOMESPACEINVITES", &V::PreciserNomEspaceInvites},
    {"NOMPAGEACCUEIL", &V::NomPageAccueil},
    {"NOMESPACEENSEIGNANTS", &V::NomEspaceEnseignants},
    {"NOMESPACEADMINISTRATIFS", &V::NomEspaceAdministratifs},
    {"NOMESPACEETUDIANTS", &V::NomEspaceEtudiants},
    {"NOMESPACEINVITES", &V::NomEspaceInvites},
    {"INTEGRERLESKRTPOURLESENSEIGNANTS", &V::IntegrerLesKRTPourLesEnseignants},
    {"INTEGRERLESKRTPOURLESETUDIANTS", &V::IntegrerLesKRTPourLesEtudiants},
    {"INTEGRERLESKRTPOURLESDIPLOMES", &V::IntegrerLesKRTPourLesDiplomes},
    {"INTEGRERLESKRTPOURLESSALLES", &V::IntegrerLesKRTPourLesSalles},
    {"OPTIONACTIVERLESLOGS", &V::OptionActiverLesLogs},
    {"OPTIONAUTORISERORSOLEN", &V::OptionAutoriserOrsolen},
    {"OPTIONACTIVERCOMPRESSION", &V::OptionActiverCompression},
    {"KEEPALIVE", &V::KeepAlive},
    {"ACTIVERLACCESENT", &V::ActiverLAccesENT},
    {"PERMETTREACCESENSEIGNANT", &V::PermettreAccesEnseignant},
    {"PERMETTREACCESETUDIANT", &V::PermettreAccesEtudiant},
    {"ACTIVERENCRYPTION", &V::ActiverEncryption},
    {"CLEDENCRYPTION", &V::CleDEncryptionMDP},
    {"CLEMODEDIRECT", &V::CleModeDirect},
    {"PROXYSAUTORISES", &V::ProxysAutorises},
};

// Reads the child `element` of `noeud`. A number that is missing or none leaves the default, a missing text is empty.
struct LectureParametre {
  pugi::xml_node noeud;
  const char* element;

  void operator()(std::string& valeur) const { valeur = TexteNoeudFils(noeud, element); }
  template <typename T>
  void operator()(T& nombre) const {
    nombre = static_cast<T>(EntierNoeudFils(noeud, element, static_cast<Integer>(nombre)));
  }
  void operator()(TypeMotDePasseCrypte& cle) const {
    if (!noeud.child(element)) return;
    try {
      cle = HexadecimalEnMotDePasseCrypte(TexteNoeudFils(noeud, element));
    } catch (const EConvertError&) {
      cle = CrypterMotDePasseTelQuel("");
    }
  }
};

struct EcritureParametre {
  pugi::xml_node noeud;
  const char* element;

  void operator()(const std::string& valeur) const { AjouterElement(noeud, element, valeur); }
  template <typename T>
  void operator()(const T& nombre) const {
    AjouterElementEntier(noeud, element, static_cast<Integer>(nombre));
  }
  void operator()(const TypeMotDePasseCrypte& cle) const {
    AjouterElement(noeud, element, MotDePasseCrypteEnHexadecimal(cle));
  }
};

void EcrireParametresServeurHttp(pugi::xml_node noeud, const TypeParametresServeurHttp& valeurs) {
  for (const ParametreStocke& parametre : kParametres) {
    std::visit([&](auto champ) { EcritureParametre{noeud, parametre.element}(valeurs.*champ); }, parametre.champ);
  }
  pugi::xml_node adresses = AjouterElement(noeud, "IPAUTORISEES");
  for (const std::string& adresse : valeurs.IPAutorisees) AjouterElement(adresses, "IP", adresse);
  AjouterElementEntier(AjouterElement(noeud, "OPTIONSENT"), "LOG", valeurs.OptionENTLog);
}

}  // namespace

bool TypeParametresServeurHttp::EstPortailAutorise(TIPAddress adresse) const {
  return ActiverLAccesENT && std::ranges::find(IPAutorisees, adresse.EnChaine()) != IPAutorisees.end();
}

std::string TypeParametresServeurHttp::CrypterPourPortail(std::string texte) const {
  return ActiverEncryption ? TCryptageInternet::FluxCrypteStringUtf8(texte, GetCleDEncryption()) : texte;
}

TParametresServeurHttp::TParametresServeurHttp(TPersistanceParametresApplicatif& persistance)
    : FPersistance(persistance) {
  if (const auto noeud = persistance.GetNodeRoot().child(kNoeudParametres)) Lire(noeud);
}

void TParametresServeurHttp::Lire(pugi::xml_node noeud) {
  for (const ParametreStocke& parametre : kParametres) {
    std::visit([&](auto champ) { LectureParametre{noeud, parametre.element}(FValeurs.*champ); }, parametre.champ);
  }
  for (const pugi::xml_node adresse : noeud.child("IPAUTORISEES").children("IP")) {
    FValeurs.IPAutorisees.push_back(TexteNoeud(adresse));
  }
  std::ranges::sort(FValeurs.IPAutorisees);
  LectureParametre{noeud.child("OPTIONSENT"), "LOG"}(FValeurs.OptionENTLog);
}

bool TParametresServeurHttp::Modifier(const std::function<void(TypeParametresServeurHttp&)>& changer) {
  changer(FValeurs);
  pugi::xml_node racine = FPersistance.GetNodeRoot();
  racine.remove_child(kNoeudParametres);
  EcrireParametresServeurHttp(racine.append_child(kNoeudParametres), FValeurs);
  return FPersistance.EcrireFichier();
}
