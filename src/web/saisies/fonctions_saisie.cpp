#include "web/saisies/fonctions_saisie.h"

#include <sstream>

#include "plateforme/chiffres.h"
#include "regles/affichage/textes.h"
#include "regles/droits/mots_de_passe.h"
#include "web/sessions/session_utilisateur.h"

namespace {

// Equal for an entry that is sent again under its IDSaisie; empty without one.
std::string EmpreinteSaisie(const std::string& idSaisie, pugi::xml_node parametres) {
  if (idSaisie.empty()) return {};
  std::ostringstream document;
  parametres.print(document, "", pugi::format_raw);
  return Md5().Ajouter(idSaisie).Ajouter(document.str()).EnHexa();
}

// A new password takes the place of one that he knows, or of none: whoever signed in with an older one may have sent
// his before he was shut out. Only the main server can tell.
void NommerMotsDePasse(pugi::xml_node parametres, const std::string& connus) {
  constexpr const char* kVariable = "MotDePasseConnus";
  Xml x;
  x.CreerString(kVariable, connus);
  TXmlDonneesProduit::Retirer(parametres, kVariable);
  TXmlDonneesProduit::Ajouter(parametres, x);
}

// Whoever sits down at a page that was left open does not know it. The main server has no use for it.
bool DonneMotDePasseActuel(Appel& a) {
  constexpr const char* kVariable = "MotDePasseActuel";
  const Objet_SessionutilisateurXML& session = Objet_SessionutilisateurXML::De(a);
  const std::string donne = a.GetString(kVariable);
  TXmlDonneesProduit::Retirer(a.parametres, kVariable);
  const std::string actuel = MotDePasseRessource(a.base, session.Utilisateur(), Lisibilite::EnClair);
  return !session.EstUnePage || (!donne.empty() && EgauxEnTempsConstant(donne, actuel));
}

}  // namespace

// A browser that got no answer cannot know whether its entry waits here: sent again without new uploads, it keeps
// its number.
void EcrireSaisie(Appel& a, TypeGenreSaisie genre) {
  Objet_SessionutilisateurXML& session = Objet_SessionutilisateurXML::De(a);
  auto& saisie = session.Saisie;
  const std::string empreinte = EmpreinteSaisie(session.IDSaisieAppel, a.parametres);
  const auto fichiers = saisie.Fichiers.find(session.IDSaisieAppel);
  if (empreinte.empty() || empreinte != saisie.DerniereEmpreinte || fichiers != saisie.Fichiers.end()) {
    if (genre == GS_MotDePasse) NommerMotsDePasse(a.parametres, session.MotsDePasseConnus());
    const Cardinal requete = session.Services.Saisies.EcrireRequeteSaisie(
        {.GenreSaisieClientLeger = genre,
         .IDSaisieClientLeger = session.IDSaisieAppel,
         .IdentAuteur = session.IdentUtilisateur,
         .Auteur = StrProfesseurNumero(a.base, session.Utilisateur(), {.Nom = true, .Prenom = true}),
         .Fichiers = fichiers != saisie.Fichiers.end() ? fichiers->second : nullptr},
        a.parametres);
    if (requete == 0) return;
    saisie.DerniereEmpreinte = empreinte;
    saisie.DerniereRequete = requete;
    if (genre == GS_MotDePasse) saisie.MotDePasseChoisi = saisie.NouveauMotDePasse;
    saisie.Fichiers.erase(session.IDSaisieAppel);
  }
  a.x.CreerCategorie("Traitement", {.N = TypeIdent(saisie.DerniereRequete)});
}

void SaisirMotDePasse(Appel& a) {
  if (!DonneMotDePasseActuel(a)) return;
  Objet_SessionutilisateurXML& session = Objet_SessionutilisateurXML::De(a);
  const std::string motDePasse = a.GetString("MotDePasseNouveau");
  session.Saisie.NouveauMotDePasse = Md5().Ajouter(motDePasse).EnHexa();
  if (EstMotDePasseProfesseurAcceptable(a.base, session.Utilisateur(), motDePasse)) EcrireSaisie(a, GS_MotDePasse);
}

void TraiterTraitementEnCours(Appel& a) {
  const THttpBufferSaisieClientLeger& saisies = Objet_SessionutilisateurXML::De(a).Services.Saisies;
  const Cardinal requete = TXmlDonneesProduit::GetNumero(a.parametres.child("Traitement")).value_or(0);
  if (saisies.UneRequeteSaisiesEstEnAttente(requete)) {
    a.x.CreerCategorie("Traitement", {.N = TypeIdent(requete)});
  } else if (const EchecSaisie* echec = saisies.Echec(requete, a.session.IdentUtilisateur)) {
    a.x.CreerCategorie("Echec", {.G = echec->Genre, .L = echec->Message});
  }
}

void VerifierMotDePasseModifie(Appel& a) {
  const Objet_SessionutilisateurXML& session = Objet_SessionutilisateurXML::De(a);
  const std::string actuel = MotDePasseRessource(a.base, session.Utilisateur(), Lisibilite::EnClair);
  a.x.CreerBoolean("MotDePasseModifie",
                   EgauxEnTempsConstant(Md5().Ajouter(actuel).EnHexa(), session.Saisie.NouveauMotDePasse));
}

void AnnoncerTransfertDeFichier(Appel& a) {
  constexpr std::size_t kTailleMaxNom = 1024;  // more than any disk takes: a longer name announces no file
  Objet_SessionutilisateurXML::De(a).Saisie.FichierAnnonce = a.GetString("NomFichier").substr(0, kTailleMaxNom);
}
