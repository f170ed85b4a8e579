#include "web/sessions/session_utilisateur.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/chiffres.h"
#include "publication/parametres/http_parametres.h"
#include "publication/parametres/premiere_reponse.h"
#include "web/acces/autorisation_utilisateur.h"
#include "web/pages/espaces.h"
#include "web/sessions/fonctions.h"

namespace {

constexpr std::size_t kTailleCle = 16;
constexpr std::size_t kTailleMaxIDSaisie = 200;  // it stays in the session, and a longer one has no files

void LireParametre(const std::string& texte, pugi::xml_document& document) {
  if (!TXmlDonneesProduit::LireDocument(texte, document)) throw std::runtime_error("paramètres illisibles");
}

void Remplacer(pugi::xml_node parametres, const char* nom, const Attributs& attributs) {
  TXmlDonneesProduit::Retirer(parametres, nom);
  Xml x;
  x.CreerCategorie(nom, attributs);
  TXmlDonneesProduit::Ajouter(parametres, x);
}

bool EstSousOngletAvecRessourceImposee(pugi::xml_node sousOnglet) {
  constexpr TypeHttpOngletInternet kOnglets[] = {
      OngletInternetSaisieIndisponibilites, OngletInternetSaisieReserverSalle, OngletInternetDemandesEnCours,
      OngletInternetSaisieProgramme,        OngletInternetSallesLibres,        OngletInternetSaisieAbsence};
  const auto genre = TXmlDonneesProduit::GetGenre(sousOnglet);
  return genre && std::ranges::find(kOnglets, *genre) != std::end(kOnglets);
}

// Other sites may show the timetables of these kinds only.
void FermerRessourcesNonIntegrees(const TypeParametresServeurHttp& parametres, TypeAutorisationUtilisateur& droits) {
  const auto selon = [&](TypeDrapeau integre, TypeGenreAccesSurSite acces) {
    if (!integre) droits[acces] = Droit_Refuse;
  };
  selon(parametres.IntegrerLesKRTPourLesEnseignants, AccesSurSiteOnglet_EmploiDuTempsEnseignant);
  selon(parametres.IntegrerLesKRTPourLesDiplomes, AccesSurSiteOnglet_EmploiDuTempsDiplome);
  selon(parametres.IntegrerLesKRTPourLesEtudiants, AccesSurSiteOnglet_EmploiDuTempsEtudiant);
  selon(parametres.IntegrerLesKRTPourLesSalles, AccesSurSiteOnglet_EmploiDuTempsSalle);
}

}  // namespace

Objet_SessionutilisateurXML::Objet_SessionutilisateurXML(const ServicesSessions& services, Cardinal numero)
    : Services(services) {
  Numero = numero;
  ChallengeBis = services.GenererAleas(kTailleCle);
}

Reponse Objet_SessionutilisateurXML::Execute(const TypeAppelFonction& appel) {
  const Reponse reponse = Traiter(appel);
  if (Services.Reponses.Site.AvecDebug) {
    Services.Copier(appel.Parametre);
    Services.Copier(reponse.Texte());
  }
  return reponse;
}

Reponse Objet_SessionutilisateurXML::Traiter(const TypeAppelFonction& appel) {
  if (std::exchange(FPremiereRequete, false)) return TraiterPremiereRequete(appel);
  if (!FAutoriserLesRequetes || !SuivreReglages() || !EstUnNomDeFonction(appel.Nom)) return {};
  if (appel.Nom == "VerificationCoheranceFichiers") {
    const bool recu = Saisie.FichierAnnonce == appel.Parametre && (!appel.Fichier || GarderFichier(appel));
    return recu ? Reponse{.Commune = nullptr, .Propre = appel.Parametre} : Reponse();
  }
  if (EstAuthentifie() && appel.Nom == "ConfirmationTransfertDeFichier") Saisie.FichierAnnonce.reset();
  return Saisie.FichierAnnonce ? Reponse() : ExecuterFonction(appel);
}

// Only programmes have files.
bool Objet_SessionutilisateurXML::GarderFichier(const TypeAppelFonction& appel) {
  if (!PeutEcrire(SaisieSurServeur_Programme) || appel.IDSaisie.size() > kTailleMaxIDSaisie) return false;
  std::shared_ptr<TDictionnaireFlux>& fichiers = Saisie.Fichiers[appel.IDSaisie];
  const bool garde = Services.Saisies.AjouterStream(fichiers, appel.IDFichier, *appel.Fichier,
                                                    Services.Comptes.DeLaPersonne(IdentUtilisateur)) == RER_OK;
  // Its entry is not sent without it: what several such hold would leave nobody any room.
  if (!garde) Saisie.Fichiers.erase(appel.IDSaisie);
  return garde;
}

Reponse Objet_SessionutilisateurXML::TraiterPremiereRequete(const TypeAppelFonction& appel) {
  if (appel.Nom != kFonctionParametres.Nom) return {};
  EstUnePage = !appel.Visite.empty();
  pugi::xml_document document;
  LireParametre(appel.Parametre, document);
  const Cardinal espace = TXmlDonneesProduit::GetGenre(document.document_element().child("Espace")).value_or(0);
  Espace = THttpEspace::IndiceToEspace(static_cast<std::uint8_t>(std::min(espace, 255u)));
  Appel contexte(Services.Reponses, *this, {});  // all that counts is the space: everybody gets the same answer
  FAutoriserLesRequetes = EstPublieEspace(contexte.reglages, Espace);
  RemplirAutorisation();
  return Services.Reponses.Repondre(kFonctionParametres, contexte);
}

Reponse Objet_SessionutilisateurXML::ExecuterFonction(const TypeAppelFonction& appel) {
  pugi::xml_document document;
  LireParametre(appel.Parametre, document);
  DateAppel = appel.Date;
  IDSaisieAppel = appel.IDSaisie.substr(0, kTailleMaxIDSaisie + 1);
  IdentCasAppel = appel.IdentCas;
  const Fonction inconnue{.Nom = appel.Nom, .Ecrire = [](Appel&) {}, .Droit = PourTous};
  const Fonction* connue = TrouverFonction(appel.Nom);
  const Fonction& fonction = connue ? *connue : inconnue;
  ImposerParametres(document.document_element(), fonction);
  Appel contexte(Services.Reponses, *this, document.document_element());
  return Services.Reponses.Repondre(fonction, contexte);
}

Num<TypeRessource> Objet_SessionutilisateurXML::Utilisateur() const {
  return Services.Reponses.Base.Ressource.IdentEnNumero(IdentUtilisateur);
}

void Objet_SessionutilisateurXML::SeConnecter(Num<TypeRessource> professeur, std::string motDePasse) {
  IdentUtilisateur = Services.Reponses.Base.Ressource.NumeroEnIdent(professeur);
  CleAES = Services.GenererAleas(kTailleCle);
  FMotDePasse = std::move(motDePasse);
  Etape = TypeEtapeSession::Authentifiee;
  ElargirAutorisationUtilisateur(Droits);
}

bool Objet_SessionutilisateurXML::VientDuPortail() const {
  return EstAuthentifie() ? FMotDePasse.empty() : Identification.IdentCas != TypeIdent();
}

bool Objet_SessionutilisateurXML::ProlongerAcces() {
  if (!EstAuthentifie()) return OngletsValides.none() || Services.Reponses.Parametres().Revision() == FRevisionDroits;
  const TypeRessource* lui = Services.Reponses.Base.Ressource.TryGet(Utilisateur());
  if (!lui) return false;
  if (FMotDePasse.empty() || lui->MotDePasse == FMotDePasse) return true;
  // Without one nobody signs in, nor does a session go on as if the portal had sent him.
  if (lui->MotDePasse.empty() || Md5().Ajouter(lui->MotDePasse).EnHexa() != Saisie.MotDePasseChoisi) return false;
  FMotDePasse = lui->MotDePasse;
  return true;
}

std::string Objet_SessionutilisateurXML::MotsDePasseConnus() const {
  return FMotDePasse.empty() ? "" : Md5().Ajouter(FMotDePasse).EnHexa() + " " + Saisie.MotDePasseChoisi;
}

void Objet_SessionutilisateurXML::SeDeconnecter(TypeEtapeSession etape) {
  IdentUtilisateur = 0;
  CleAES.clear();
  Saisie = {};
  Etape = etape;
  RemplirAutorisation();
}

void Objet_SessionutilisateurXML::RemplirAutorisation() {
  const ParametresPublication& reglages = Services.Reponses.Parametres();
  FRevisionDroits = reglages.Revision();
  Droits = RemplirAutorisationUtilisateur(reglages, Espace);
  if (EstAuthentifie()) ElargirAutorisationUtilisateur(Droits);
}

// A session lasts as long as it is used: what the school closes is closed to it too. False when that is its space.
bool Objet_SessionutilisateurXML::SuivreReglages() {
  const ParametresPublication& reglages = Services.Reponses.Parametres();
  if (reglages.Revision() != FRevisionDroits) RemplirAutorisation();
  if (Espace == HttpEspace_KRT) FermerRessourcesNonIntegrees(*Services.Parametres, Droits);
  return EstPublieEspace(reglages, Espace);
}

// What the server knows better than the browser: the space, and in that of teachers who asks. On the pages where he
// enters something it is about himself.
void Objet_SessionutilisateurXML::ImposerParametres(pugi::xml_node parametres, const Fonction& fonction) const {
  if (parametres.child("Espace")) Remplacer(parametres, "Espace", {.G = Espace});
  if (fonction.SansProfesseur) return TXmlDonneesProduit::Retirer(parametres, "Professeur");
  if (Espace != HttpEspace_Enseignants) return;
  const TBaseXiCX& base = Services.Reponses.Base;
  const TypeIdent ident(IdentUtilisateur);
  const std::string libelle = Utilisateur().Libelle(base);
  Remplacer(parametres, "Professeur", {.N = ident, .L = libelle});
  if (EstSousOngletAvecRessourceImposee(parametres.child("SousOnglet"))) {
    Remplacer(parametres, "RessourceInternet", {.G = RessourceInternetEnseignants, .N = ident});
  }
}
