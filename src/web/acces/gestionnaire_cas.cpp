/*
 * Answers the XML requests by which a portal learns the addresses of the spaces, finds out who a
 * visitor is and obtains a token for him. The two handlers at the end take the text from
 * "ParametresCAS"; the one for the proxy also deciphers it and checks access before handing it on.
 * TraiterRequeteCAS then chooses the answer by the name of the root element. Identification goes
 * through Federer once for each space of teachers or students, and may send the login to the main
 * server. All of it works on the shared FSite, which holds the base, the settings, the tokens and
 * the journal.
 */
#include "web/acces/gestionnaire_cas.h"

#include "application/information_application.h"
#include "domaine/eleves/eleve.h"
#include "domaine/ressources/ressource.h"
#include "http/cryptage_internet.h"
#include "plateforme/textes.h"
#include "regles/ressources/eleves.h"
#include "regles/ressources/ressources.h"
#include "types/temps/dates.h"

namespace {

// The G of "CodeErreur": the portal knows these numbers.
enum TypeCodeCAS : std::uint8_t {
  // Values follow their position, from 0 here to 7 for CodeCAS_NonActive, so a new code inserted
  // among them would shift those after it. Give an addition its own number, as the last one has.
  CodeCAS_Succes,
  CodeCAS_IPNonAutorisee,
  CodeCAS_Inconnu,
  CodeCAS_Plusieurs,
  CodeCAS_SansNom,
  CodeCAS_SansPrenom,
  CodeCAS_SansEspace,
  CodeCAS_NonActive,
  CodeCAS_Indechiffrable = 12,
};

// Answers to calls travel under the key of the portal too, and repeat what a visitor wrote: he can make one that holds
// a request. They begin with the number of a session.
bool EstReponseAUnAppel(std::string_view texte) {
  // Only the first character counts. An XML document cannot begin with a digit, so no readable
  // request is turned away. Empty text is left to LireDocument.
  return !texte.empty() && texte.front() >= '0' && texte.front() <= '9';
}

constexpr std::string_view kDeclaration = R"(<?xml version="1.0" encoding="UTF-8"?>)";

std::string StrVersion() {
  return GetInformationApplicationCX().StrVersionCX(3, false, false, TypeApplicationReseau::AR_Defaut);
}

// A missing element gives an empty string, as pugixml answers for a null node, so callers test for
// empty and cover both cases.
std::string Texte(pugi::xml_node requete, const char* nom) { return requete.child(nom).text().get(); }

// Refusals take the form of an answer to a federation, whatever was asked. The inner braces end
// the life of the root element before the text is taken; the other answers are built the same way.
std::string ComposerRefus(TypeCodeCAS code) {
  Xml x;
  x.Inserer(kDeclaration);
  {
    const Xml::Element racine(x, "CAS_FederationIdentitesReponse");
    x.CreerCategorie("CodeErreur", {.G = code});
  }
  return x.Prendre();
}

// Those who bear the name, and the code or the birth date when the portal knows it.
TCardinalDynArray ChercherEnseignants(const TBaseXiCX& base, pugi::xml_node requete) {
  TCardinalDynArray trouves = base.Ressource.FIndexParGenreEtNomEtPrenomEtCode.Lister(
      TypeGenreRessource::Professeur, Texte(requete, "nom"), Texte(requete, "prenom"));
  const std::string code = Texte(requete, "code");
  // The code narrows the list and never widens it. Of two namesakes with codes A and B, a request
  // with B keeps the second; one with C keeps nobody, and Federer answers CodeCAS_Inconnu although
  // the name exists. Without a code both stay, which gives CodeCAS_Plusieurs.
  if (!code.empty()) {
    std::erase_if(trouves, [&](Cardinal n) { return ComparerTextes(base.Ressource.Get(n).Code, code) != 0; });
  }
  return trouves;
}
TCardinalDynArray ChercherEtudiants(const TBaseXiCX& base, pugi::xml_node requete) {
  TCardinalDynArray trouves =
      base.Eleve.FIndexParNomPrenomEtDateNaissance.Lister(Texte(requete, "nom"), Texte(requete, "prenom"));
  const auto naissance = TXmlDonneesProduit::GetDateTime(requete.child("dateNaissance"));
  // A date that is missing or not later than the default TDateTime is ignored, and the name alone
  // decides. Otherwise whole days are compared, so the hour in either date does not matter.
  if (naissance && *naissance > TDateTime()) {
    std::erase_if(trouves, [&](Cardinal n) {
      return JourEntier(base.Eleve.Get(n).InfoNaissance.Date) != JourEntier(*naissance);
    });
  }
  return trouves;
}

// The main server keeps the login of somebody who was found by his name. Answers the number of the entry, or 0.
Cardinal SaisirIdentite(TSiteWeb& site, const RessourceInternet& utilisateur, pugi::xml_node requete) {
  const std::string libelle = utilisateur.Libelle(site.Base);
  const TypeIdent ident = utilisateur.Ident(site.Base);
  Xml x;
  x.CreerCategorie("Utilisateur", {.G = utilisateur.Genre, .N = ident, .L = libelle});
  // An xml_node is a handle, so this changes the caller's document. The old element goes first,
  // since Federer may run for two spaces on the same request: the second entry must name the
  // person just found and not the one before.
  TXmlDonneesProduit::Retirer(requete, "Utilisateur");
  TXmlDonneesProduit::Ajouter(requete, x);
  // The person found is both the author of the entry and the one it is about. The whole request
  // travels with it, login included.
  return site.Saisies.EcrireRequeteSaisie({.GenreSaisieClientLeger = GS_IdentiteCAS,
                                           .Auteur = libelle,
                                           .GenreNomme = utilisateur.Genre,
                                           .IdentNomme = static_cast<Cardinal>(ident.valeur)},
                                          requete);
}

// Writes who was found, if the school publishes him.
bool EcrireUtilisateur(Xml& x, const TBaseXiCX& base, TypeHttpEspace espace, Cardinal numero,
                       const std::string& identifiant, Cardinal saisie) {
  // Refusal comes before anything is written to x, so the answer then holds no "User" element at
  // all. The number is a place in the base, whereas the portal receives the Ident.
  std::string libelle;
  Attributs attributs;
  if (espace == HttpEspace_Enseignants) {
    const TypeRessource& professeur = base.Ressource.Get(numero);
    if (!professeur.EstPublie) return false;
    // The code is added only if there is one, so that the label does not end in a space. Students
    // get their birth date in the same way below.
    libelle = professeur.Nom + ' ' + professeur.Prenom + (professeur.Code.empty() ? "" : ' ' + professeur.Code);
    attributs = {.G = RessourceInternetEnseignants, .N = TypeIdent(professeur.Ident)};
  } else {
    const TypeEleve& eleve = base.Eleve.Get(numero);
    if (!eleve.EstPublie) return false;
    const TDateTime naissance = eleve.InfoNaissance.Date;
    libelle = eleve.Nom + ' ' + eleve.Prenom + (naissance > TDateTime() ? ' ' + DateEnChaine(naissance) : "");
    attributs = {.N = TypeIdent(eleve.Ident)};
  }
  attributs.L = libelle;
  // Stays open until the function returns, which puts the identifier and the number of the entry
  // inside it.
  const Xml::Element utilisateur(x, "User", attributs);
  x.CreerTexte("Identifiant", identifiant);
  if (saisie != 0) x.CreerCardinal("AvecSaisie", saisie);
  return true;
}

// A known login settles the matter, and the names in the request are then not looked at. Otherwise
// both names are required, and the search must leave exactly one person: two give
// CodeCAS_Plusieurs, none CodeCAS_Inconnu.
TypeCodeCAS Federer(Xml& x, TSiteWeb& site, TypeHttpEspace espace, pugi::xml_node requete) {
  const TBaseXiCX& base = site.Base;
  const bool enseignant = espace == HttpEspace_Enseignants;
  const std::string login = Texte(requete, "login");
  TCardinalDynArray trouves;
  const Cardinal connu =
      enseignant ? ProfesseurParIdentifiantCAS(base, login) : NumeroEleveDIdentifiantCAS(base, login);
  if (connu != 0) {
    trouves = {connu};
  } else if (Texte(requete, "nom").empty()) {
    return CodeCAS_SansNom;
  } else if (Texte(requete, "prenom").empty()) {
    return CodeCAS_SansPrenom;
  } else {
    trouves = enseignant ? ChercherEnseignants(base, requete) : ChercherEtudiants(base, requete);
  }
  if (trouves.size() > 1) return CodeCAS_Plusieurs;
  if (trouves.empty()) return CodeCAS_Inconnu;
  const RessourceInternet lui{enseignant ? RessourceInternetEnseignants : RessourceInternetEtudiants, trouves.front()};
  // Only somebody found by name with a login in the request causes an entry. A login that is
  // already known needs none, and 0 then leaves "AvecSaisie" out of the answer.
  const Cardinal saisie = connu == 0 && !login.empty() ? SaisirIdentite(site, lui, requete) : 0;
  // Somebody who is not published gets the same code as somebody who was not found.
  return EcrireUtilisateur(x, base, espace, lui.Numero, login, saisie) ? CodeCAS_Succes : CodeCAS_Inconnu;
}

}  // namespace

// Throws on text that cannot be read, and answers an empty string to a root element it does not
// know. The nodes passed on belong to document, so they must not outlive this call.
std::string TGestionnaireCAS::TraiterRequeteCAS(const std::string& requete, const std::string& adresse,
                                                Boucle::Horloge::time_point maintenant) {
  pugi::xml_document document;
  if (EstReponseAUnAppel(requete) || !TXmlDonneesProduit::LireDocument(requete, document)) {
    throw std::runtime_error("requête CAS illisible");
  }
  const pugi::xml_node racine = document.document_element();
  const std::string_view nom = racine.name();
  const TypeParametresServeurHttp& parametres = *FSite.Parametres;
  FSite.CopierPourDeveloppeurs(requete);
  // Returned without passing through CrypterPourPortail, because this is the answer whose
  // "encryption" element tells the portal whether a key is in use.
  if (nom == "CAS_Initialisation") return RepondreInitialisation();
  if (nom == "CAS_FederationIdentites") {
    const std::string reponse = RepondreFederationIdentites(racine, adresse);
    FSite.CopierPourDeveloppeurs(reponse);
    // Version and "#" stay outside the enciphered part. The token answer below has no such prefix.
    return StrVersion() + "#" + parametres.CrypterPourPortail(reponse);
  }
  if (nom == "CAS_DemandeJeton") return parametres.CrypterPourPortail(RepondreDemandeJeton(racine, maintenant));
  return {};
}

// This refusal and the two after it write to the journal and return their XML as it is, without
// the key of the portal.
std::string TGestionnaireCAS::RepondreIPNonAutorisee() const {
  EcrireActiviteCAS(Categorie::Erreur, "IP non autorisée");
  return ComposerRefus(CodeCAS_IPNonAutorisee);
}
std::string TGestionnaireCAS::RepondreCASNonActive() const {
  EcrireActiviteCAS(Categorie::Erreur, "CAS non activé");
  return ComposerRefus(CodeCAS_NonActive);
}
std::string TGestionnaireCAS::RepondreEchecCryptage() const {
  EcrireActiviteCAS(Categorie::Erreur, "Echec d'encryption/decryption");
  return ComposerRefus(CodeCAS_Indechiffrable);
}

std::string TGestionnaireCAS::RepondreInitialisation() const {
  Xml x;
  x.Inserer(kDeclaration);
  {
    const Xml::Element racine(x, "CAS_InitialisationReponse");
    x.CreerCategorie("CodeErreur", {.G = CodeCAS_Succes});
    x.CreerCategorie("version", {.G = 0, .L = StrVersion()});
    x.CreerBoolean("encryption", FSite.Parametres->ActiverEncryption);
    x.CreerString("NomEtablissement", FSite.Reponses.Parametres().Categorie("Divers").GetString("NomEtablissement"));
    const Xml::Element general(x, "ParametreGeneral");
    // The G of each address is written out here, 0 for teachers, 1 for students and 2 for guests;
    // it is not taken from TypeHttpEspace, so keep the number and the name together when changing
    // the order.
    x.CreerCategorie("Url", {.G = 0, .N = TypeIdent(0), .L = FSite.Parametres->NomEspaceEnseignants});
    x.CreerCategorie("Url", {.G = 1, .N = TypeIdent(0), .L = FSite.Parametres->NomEspaceEtudiants});
    x.CreerCategorie("Url", {.G = 2, .N = TypeIdent(0), .L = FSite.Parametres->NomEspaceInvites});
  }
  return x.Prendre();
}

std::string TGestionnaireCAS::RepondreFederationIdentites(pugi::xml_node requete, const std::string& adresse) const {
  Xml x;
  x.Inserer(kDeclaration);
  TypeCodeCAS general;
  {
    const Xml::Element racine(x, "CAS_FederationIdentitesReponse");
    const pugi::xml_node espaces = requete.child("Espaces");
    int reussis = 0;
    bool plusieurs = false;
    for (const pugi::xml_node noeud : espaces.children("Espace")) {
      const Cardinal genre = TXmlDonneesProduit::GetGenre(noeud).value_or(0);
      // Guests count as a success but get no "Espace" element, as the next line skips them along
      // with unknown spaces.
      if (genre == HttpEspace_Invites) ++reussis;  // guests have no names
      if (genre != HttpEspace_Enseignants && genre != HttpEspace_Etudiants) continue;
      const Xml::Element espace(x, "Espace", {.G = genre});
      const TypeCodeCAS code = Federer(x, FSite, static_cast<TypeHttpEspace>(genre), requete);
      x.CreerCategorie("CodeErreur", {.G = code});
      reussis += code == CodeCAS_Succes;
      plusieurs |= code == CodeCAS_Plusieurs;
    }
    // The overall code sums up the spaces. One success beside one unknown gives CodeCAS_Succes; a
    // success in two spaces, or as a teacher beside the guests' space, gives CodeCAS_Plusieurs.
    // Namesakes in one space give it too, even if another succeeded. With no success,
    // CodeCAS_SansEspace is kept for requests that list no space at all.
    general = plusieurs || reussis > 1 ? CodeCAS_Plusieurs
              : reussis == 1           ? CodeCAS_Succes
              : espaces.first_child()  ? CodeCAS_Inconnu
                                       : CodeCAS_SansEspace;
    x.CreerCategorie("CodeErreur", {.G = general});
  }
  // Each request leaves this line in the journal, and any result other than CodeCAS_Succes adds a
  // second one under the errors.
  EcrireActiviteCAS(Categorie::FederationIdentite, "IP : " + adresse);
  if (general != CodeCAS_Succes) EcrireActiviteCAS(Categorie::Erreur, "IP : " + adresse + " | Federation Identite");
  return x.Prendre();
}

std::string TGestionnaireCAS::RepondreDemandeJeton(pugi::xml_node requete, Boucle::Horloge::time_point maintenant) {
  // A missing element counts as 0, and the cast keeps the low eight bits: 300 would become 44.
  const auto octet = [&](const char* nom) {
    return static_cast<std::uint8_t>(TXmlDonneesProduit::GetCardinal(requete.child(nom)).value_or(0));
  };
  // Nobody signs in with the token of somebody who does not exist.
  const RessourceInternet utilisateur =
      RessourceInternet::Lire(FSite.Base, requete.child("Utilisateur")).value_or(RessourceInternet());
  // When no user could be read, the token is made for a default RessourceInternet and the answer
  // keeps its usual form, code included.
  const auto jeton =
      FSite.Jetons.CreerJetonHttp({.IdentUtilisateur = static_cast<Cardinal>(utilisateur.Ident(FSite.Base).valeur),
                                   .Genre = utilisateur.Genre,
                                   .Onglet = octet("Onglet"),
                                   .SousOnglet = octet("SousOnglet"),
                                   .Modalite = octet("Acces")},
                                  maintenant);
  Xml x;
  x.Inserer(kDeclaration);
  {
    const Xml::Element racine(x, "CAS_DemandeJetonReponse");
    x.CreerTexte("Identification", jeton.Identification);
    x.CreerTexte("Authentification", jeton.Authentification);
    x.CreerCategorie("CodeErreur", {.G = CodeCAS_Succes});
  }
  return x.Prendre();
}

void TGestionnaireCAS::EcrireActiviteCAS(Categorie categorie, const std::string& message) const {
  // Indexed by the value of Categorie, so the order must be that of the enumeration. A category
  // added there needs its text here at the same place, or the index would run past the end.
  constexpr std::string_view kCategories[] = {"[Federation Identite]", "[Activite]", "[Configuration]",
                                              "[Avertissement]", "[Erreur]"};
  if (!FSite.Parametres->OptionENTLog) return;
  FSite.JournalPortail.EcrireLigne(EnCp1252(std::string(kCategories[static_cast<std::size_t>(categorie)]) + '\t' +
                                            DateHeureEnChaine(Maintenant()) + "\t | \t" + message));
}

// Serves the first contact only: any other request, or unreadable text, leaves the body untouched.
// The parameter is read without deciphering, so a portal can ask before it knows whether
// encryption is on. The text is parsed here just for its root name, and again by
// TraiterRequeteCAS.
void TTraitementRequeteInitCAS::ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  const std::string requete = connexion.GetArgument("ParametresCAS");
  pugi::xml_document document;
  const bool initialisation = TXmlDonneesProduit::LireDocument(requete, document) &&
                              std::string_view(document.document_element().name()) == "CAS_Initialisation";
  if (initialisation) {
    reponse.Corps =
        TGestionnaireCAS(FSite).TraiterRequeteCAS(requete, connexion.AdresseClient().EnChaine(), connexion.Tour);
  }
}

void TTraitementRequeteProxyCAS::ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  const TypeParametresServeurHttp& parametres = *FSite.Parametres;
  TGestionnaireCAS gestionnaire(FSite);
  const TIPAddress adresse = connexion.AdresseClient();
  std::string requete = connexion.GetArgument("ParametresCAS");
  // The empty result is not judged here, so that the order of refusals below is kept.
  if (parametres.ActiverEncryption) {
    requete = TCryptageInternet::FluxDecrypteStringUtf8(requete, parametres.GetCleDEncryption());
  }
  // The first reason that applies is the one answered: access switched off, then the address, then
  // the text. Empty text means that the parameter was missing or that deciphering left nothing.
  // Text that is there but is not XML gets no refusal code, as TraiterRequeteCAS throws and
  // nothing here catches it.
  reponse.Corps = !parametres.ActiverLAccesENT              ? gestionnaire.RepondreCASNonActive()
                  : !parametres.EstPortailAutorise(adresse) ? gestionnaire.RepondreIPNonAutorisee()
                  : requete.empty()                         ? gestionnaire.RepondreEchecCryptage()
                                    : gestionnaire.TraiterRequeteCAS(requete, adresse.EnChaine(), connexion.Tour);
}
