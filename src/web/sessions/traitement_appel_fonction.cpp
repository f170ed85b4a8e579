#include "web/sessions/traitement_appel_fonction.h"

#include "web/sessions/codage_flux.h"
#include "web/sessions/erreur_session.h"

namespace {

Cardinal SessionDuChemin(const TQoConnexionHttp& connexion) {
  const auto chemin = LireCheminAppel(NormaliserChemin(connexion.Requete.Chemin));
  return chemin ? chemin->Session : 0;
}

TypeIdent LireIdent(std::string_view texte) {
  const Cardinal ident = LireNombre(texte);
  return ident != 0 ? TypeIdent(ident) : TypeIdent();
}

// Answers are for scripts. A form of another site could open one as a page of ours, and the light coding makes markup
// of harmless text that it repeats.
void InterdireDAfficher(TReponseHttp& reponse) { reponse.Disposition = "attachment"; }

}  // namespace

bool TTraitementRequeteAppelFonction::EstAuthentifie(const TQoConnexionHttp& connexion) const {
  return FSite.Sessions.EstAuthentifiee(SessionDuChemin(connexion));
}

std::size_t TTraitementRequeteAppelFonction::TailleMaximaleCorps(const TQoConnexionHttp& connexion) const {
  constexpr std::size_t kTailleMax = 1 << 20;
  return EstAuthentifie(connexion) ? kTailleMax : kTailleMaxSansCompte;
}

std::string TTraitementRequeteAppelFonction::ComposerErreur(std::string_view titre, std::string_view message) const {
  return RenvoyerErreur(titre, message);
}

void TTraitementRequeteAppelFonction::ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  InterdireDAfficher(reponse);
  const std::string nom = connexion.GetArgument("nomdefonction");
  const Cardinal session = LireNombre(connexion.GetArgument("session"));
  connexion.EcrireDansLogEvenements(session, "", nom, "");  // in case the call fails
  if (nom == "PageCommune") {
    reponse.Corps = RenvoyerPageCommune();
    return;
  }
  // Only the portal of the school may speak for a teacher; what it gets it alone can read.
  const TypeParametresServeurHttp& parametres = *FSite.Parametres;
  const TIPAddress adresse = connexion.AdresseClient();
  const std::string cas = parametres.EstPortailAutorise(adresse) ? connexion.GetArgument("parametresCAS") : "";
  reponse.Charset = "UTF-8";
  reponse.CorpsStream =
      FSite.Sessions.Execute(session, {.Nom = nom,
                                       .Parametre = connexion.GetArgument("parametre"),
                                       .NumeroOrdre = connexion.GetArgument("numeroordrecommunication"),
                                       .Cryptage = connexion.GetArgument("cryptage"),
                                       .Visite = connexion.GetArgument("visite"),
                                       .SessionVerifiee = SessionDuChemin(connexion),
                                       .IdentCas = LireIdent(cas),
                                       .Adresse = adresse,
                                       .Date = connexion.Tour,
                                       .IDSaisie = connexion.GetArgument("IDSaisie")});
  if (!cas.empty()) {
    reponse.CorpsStream =
        std::make_shared<TContenuHttp>(parametres.CrypterPourPortail(reponse.CorpsStream->Brut().octets));
  }
  connexion.EcrireDansLogEvenements(FSite.Sessions.RenvoyerNumeroDerniereSessionConsultePourLog(), "", nom, "");
}

// Room is taken as soon as the header has come.
std::size_t TTraitementRequeteUploadFichier::TailleMaximaleCorps(const TQoConnexionHttp& connexion) const {
  constexpr std::size_t kTailleMaxFichier = 16 << 20;
  return EstAuthentifie(connexion) ? kTailleMaxFichier : kTailleMaxSansCompte;
}

void TTraitementRequeteUploadFichier::ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  InterdireDAfficher(reponse);
  const Cardinal session = LireNombre(connexion.GetArgument("NumeroDeSession"));
  if (session == 0) return;
  const std::string_view fichier = connexion.GetFichier("fichier").Contenu;
  reponse.Charset = "UTF-8";
  reponse.CorpsStream =
      FSite.Sessions.Execute(session, {.Nom = "VerificationCoheranceFichiers",
                                       .Parametre = connexion.GetArgument("NomFichier"),
                                       .NumeroOrdre = connexion.GetArgument("NumeroOrdreCommunication"),
                                       .SessionVerifiee = SessionDuChemin(connexion),
                                       .Adresse = connexion.AdresseClient(),
                                       .Date = connexion.Tour,
                                       .IDSaisie = connexion.GetArgument("IDSaisie"),
                                       .IDFichier = connexion.GetArgument("IDFichier"),
                                       .Fichier = fichier.data() ? std::optional(fichier) : std::nullopt});
}

void TTraitementRequeteErreurSurPost::ComposerReponse(TQoConnexionHttp& /*connexion*/, TReponseHttp& reponse) {
  reponse.Corps = RenvoyerErreur(HttpErreurRequete_PageExpiree_2);
}
