#include "web/acces/identification.h"

#include "domaine/base_xi.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/chiffres.h"
#include "publication/ressources/liste_ressources.h"
#include "publication/vocabulaire/http_serialiser.h"
#include "web/sessions/codage_flux.h"
#include "web/sessions/session_utilisateur.h"

namespace {

constexpr std::size_t kTailleChallenge = 16;

bool EstEspaceAvecIdentification(const Appel& a) {
  return a.espace == HttpEspace_Enseignants || a.espace == HttpMobile_Enseignants;
}

// Who wants to sign in, and what proves that it is he. Without a key nobody can.
struct Candidat {
  Num<TypeRessource> Professeur;
  std::string Cle;
};

bool EstProfesseur(const Appel& a, Num<TypeRessource> ressource) {
  return a.base.Ressource.ArticleNumeroEstDeGenre(ressource, {TypeGenreRessource::Professeur}) &&
         !a.base.Ressource.EstUnNumeroArticleVide(ressource);
}

Candidat CandidatParMotDePasse(const Appel& a) {
  const auto ressource = a.GetRessourceInternet();
  if (!ressource || ressource->Genre != RessourceInternetEnseignants || !EstProfesseur(a, ressource->Numero)) return {};
  return {ressource->Numero, a.base.Ressource.Get(ressource->Numero).MotDePasse};
}

Candidat CandidatParJeton(const Appel& a, const Objet_SessionutilisateurXML& session) {
  const Cardinal jeton = session.Identification.Jeton;
  const TypeAccesJeton acces = session.Services.Jetons.GetAcces(jeton, session.DateAppel);
  const Cardinal professeur = a.base.Ressource.IdentEnNumero(acces.IdentUtilisateur);
  if (acces.Genre != RessourceInternetEnseignants || !EstProfesseur(a, professeur)) return {};
  return {professeur, session.Services.Jetons.GetJetonAuthentification(jeton, session.DateAppel)};
}

// Each challenge is sent once: an answer that was seen on its way is worth nothing. Nor does it count for whom the
// portal named in an earlier call: who has asked for it himself can read it.
void EnvoyerChallenge(Appel& a, const std::string& cle) {
  Objet_SessionutilisateurXML& session = Objet_SessionutilisateurXML::De(a);
  TypeIdentification& identification = session.Identification;
  identification.IdentCas = session.IdentCasAppel;
  identification.Challenge = cle.empty() ? "" : session.Services.GenererAleas(kTailleChallenge);
  const std::string code = cle.empty() ? "" : CoderFlux(identification.Challenge, cle, TypeCodageFlux::AES);
  identification.Remplissage = DechiffrerFlux(code, cle);
  a.x.CreerString("Challenge", code);
}

// The challenge, coded by somebody else than this server.
bool EstUneReponse(const TypeIdentification& identification, std::string_view code, const std::string& cle) {
  if (cle.empty() || identification.Challenge.empty()) return false;
  const std::string dechiffre = DechiffrerFlux(code, cle);
  return EgauxEnTempsConstant(AvantRemplissage(dechiffre), identification.Challenge) &&
         dechiffre != identification.Remplissage;
}

}  // namespace

void IdentificationSecurisee(Appel& a) {
  Objet_SessionutilisateurXML& session = Objet_SessionutilisateurXML::De(a);
  session.Identification = {.ModeJeton = a.GetBoolean("ModeJeton")};
  if (session.Identification.ModeJeton) {
    const Cardinal jeton = TXmlDonneesProduit::GetNumero(a.parametres.child("Utilisateur")).value_or(0);
    session.Identification.Jeton = jeton;
    EnvoyerChallenge(a, session.Services.Jetons.GetJetonAuthentification(jeton, session.DateAppel));
  } else if (!EstEspaceAvecIdentification(a)) {
    return session.SeDeconnecter(TypeEtapeSession::Ouverte);
  } else {
    THttpDonneesListeRessources::PageIdentification(a);
    if (session.IdentCasAppel != TypeIdent()) EnvoyerChallenge(a, session.Services.Parametres->GetCleModeDirect());
  }
  session.Etape = std::max(session.Etape, TypeEtapeSession::Identifiee);
}

void ConfirmationIdentification(Appel& a) {
  if (!EstEspaceAvecIdentification(a)) return;
  const Candidat candidat = CandidatParMotDePasse(a);
  if (!candidat.Cle.empty()) {
    const Xml::Element liste(a.x, "ListeRessources");
    a.x.CreerString("Nom", a.GetString("NomRessource"));
    a.x.CreerString("Numero", std::to_string(candidat.Professeur.Ident(a.base).valeur));
  }
  EnvoyerChallenge(a, candidat.Cle);
}

void AuthentificationSecurisee(Appel& a) {
  if (!EstEspaceAvecIdentification(a)) return;
  Objet_SessionutilisateurXML& session = Objet_SessionutilisateurXML::De(a);
  TypeIdentification& identification = session.Identification;
  Candidat candidat = identification.ModeJeton ? CandidatParJeton(a, session) : CandidatParMotDePasse(a);
  const bool parLePortail = !identification.ModeJeton && candidat.Professeur != 0 &&
                            candidat.Professeur.Ident(a.base) == identification.IdentCas;
  const std::string cle = parLePortail ? session.Services.Parametres->GetCleModeDirect() : candidat.Cle;

  session.SeDeconnecter(TypeEtapeSession::Identifiee);
  if (!EstUneReponse(identification, a.GetString("Challenge"), cle)) {
    a.x.CreerCategorie("IDENTIFICATION");
    return EnvoyerChallenge(a, candidat.Cle);
  }
  const Xml::Element categorie(a.x, "IDENTIFICATION");
  a.x.CreerBoolean("ISIDENTIFIED", true);
  if (identification.ModeJeton) session.Services.Jetons.SupprimerJeton(identification.Jeton);
  session.SeConnecter(candidat.Professeur, parLePortail || identification.ModeJeton ? "" : cle);
  a.x.CreerString("Cle", CoderFlux(session.CleAES, cle, TypeCodageFlux::AES));
  THttpDonneesConnexion::Professeur(a, candidat.Professeur);
}
