#pragma once

#include "domaine/eleves/eleve.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/chiffres.h"
#include "tests/web/site.h"
#include "web/sessions/codage_flux.h"

// What a browser does between the page and the server. It never checks more than it must.
struct ClientDeTest {
  std::function<std::string(const std::string& chemin, const std::string& formulaire)> poster;
  std::string cle = {};  // of the session, once the user has signed in
  Cardinal session = 0;
  Cardinal ordre = 0;
  std::string arguments = {};  // more of them, as "&parametresCAS=4"

  // What the server answers, decoded.
  std::string Appeler(const std::string& nom, const std::string& parametres) {
    const std::string numero = CoderFlux(std::to_string(++ordre), cle, TypeCodageFlux::AES);
    return Lire(
        poster("/appelfonctionz" + std::to_string(100000 + session).substr(1) + "n" + numero + "y",
               "nomdefonction=" + nom + "&session=" + std::to_string(session) + "&numeroordrecommunication=" + numero +
                   "&parametre=" + Echapper(CoderFlux("<P>" + parametres + "</P>", cle, TypeCodageFlux::ClientLeger)) +
                   arguments));
  }
  void Ouvrir(TypeHttpEspace espace) {
    session = ordre = 0;
    cle.clear();
    Appeler("FonctionParametres", "<Espace G=\"" + std::to_string(espace) + "\"/>");
  }

  // The challenge of an answer, and what a browser answers to it.
  static std::string Challenge(const std::string& reponse) { return Variable(reponse, "Challenge"); }
  static std::string Repondre(const std::string& challenge, const std::string& motDePasse) {
    return CoderFlux(DecoderFlux(challenge, motDePasse, TypeCodageFlux::AES), motDePasse, TypeCodageFlux::AES);
  }
  static std::string Variable(const std::string& reponse, const std::string& nom) {
    const std::string balise = "<" + nom + " T=\"3\">";
    const std::size_t debut = reponse.find(balise);
    if (debut == std::string::npos) return {};
    return reponse.substr(debut + balise.size(), reponse.find('<', debut + 1) - debut - balise.size());
  }

  // True when the server says so.
  bool Authentifier(const std::string& parametres, const std::string& challenge, const std::string& motDePasse) {
    const std::string reponse =
        Appeler("FonctionAuthentificationSecurise", parametres + "<Challenge T=\"3\">" + challenge + "</Challenge>");
    const std::string recue = DecoderFlux(Variable(reponse, "Cle"), motDePasse, TypeCodageFlux::AES);
    if (!recue.empty()) cle = recue;
    return reponse.find("ISIDENTIFIED") != std::string::npos;
  }
  bool SeConnecter(const std::string& ressource, const std::string& motDePasse) {
    Appeler("FonctionIdentificationSecurise",
            "<ModeJeton T=\"2\">false</ModeJeton><NomRessource T=\"3\">mar</NomRessource>");
    const std::string challenge = Challenge(Appeler("FonctionConfirmationIdentification", ressource));
    return Authentifier(ressource, Repondre(challenge, motDePasse), motDePasse);
  }

  std::string Lire(const std::string& corps) {
    const std::size_t fin_session = corps.find("##"), fin_ordre = corps.find("&&");
    if (fin_ordre == std::string::npos) return corps;
    const Cardinal numero = LireNombre(corps.substr(0, fin_session));
    if (numero != 0) {
      session = numero;
      const std::string recu = corps.substr(fin_session + 2, fin_ordre - fin_session - 2);
      ordre = std::max(ordre, LireNombre(DecoderFlux(recu, cle, TypeCodageFlux::AES)));
    }
    return DecoderFlux(corps.substr(fin_ordre + 2), numero != 0 ? cle : "", TypeCodageFlux::ClientLeger);
  }
  static std::string Echapper(const std::string& texte) {
    std::string echappe;
    for (const char c : texte) echappe += "%" + EnHexa(std::string_view(&c, 1));
    return echappe;
  }
};

class SessionsDuSite : public SiteDeTest {
 protected:
  SessionsDuSite() { Publier("Espace", HttpEspace_Etudiants, true); }

  // Sends a form to a path as it stands, and answers the body.
  std::string Poster(const std::string& chemin, const std::string& formulaire) {
    const std::string octets = "POST " + chemin +
                               " HTTP/1.1\r\nContent-Type: application/x-www-form-urlencoded\r\nContent-Length: " +
                               std::to_string(formulaire.size()) + "\r\n\r\n";
    TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(octets)), adresse, 7, maintenant);
    connexion.Corps = formulaire;
    site->Serveur.SurEvenementPostSurCommunicationAvecServeur(connexion);
    TReponseHttp reponse(true);
    site->Serveur.Aiguilleur.GetTraitementRequeteHttp(TypeGenreRequeteHttp::GRH_Post, connexion.Chemin)
        ->VerifierEtComposerReponse(connexion, reponse);
    return Corps(reponse);
  }
  static std::string Corps(const TReponseHttp& reponse) {
    return reponse.CorpsStream ? reponse.CorpsStream->Brut().octets : reponse.Corps;
  }
  ClientDeTest Client(TypeHttpEspace espace) {
    ClientDeTest client{
        [this](const std::string& chemin, const std::string& formulaire) { return Poster(chemin, formulaire); }};
    client.Ouvrir(espace);
    return client;
  }

  Cardinal Ressource(TypeGenreRessource genre, Cardinal ident, const std::string& nom,
                     const std::string& motDePasse = "") {
    TypeRessource ressource;
    base.Xi.Ressource.InitialiserRessource(ressource, genre);
    ressource.Ident = ident;
    ressource.Nom = nom;
    ressource.MotDePasse = motDePasse;
    ressource.Identifiant = ressource.IdentifiantCAS = nom;
    return base.Xi.Ressource.CreerArticle(ressource);
  }

  Cardinal Eleve(Cardinal ident, const std::string& nom, const std::string& prenom) {
    auto eleve = base.Xi.Eleve.Nouveau();
    eleve.Ident = ident;
    eleve.Nom = nom;
    eleve.Prenom = prenom;
    eleve.Identifiant = eleve.IdentifiantCAS = nom;
    return base.Xi.Eleve.CreerArticle(eleve);
  }

  Boucle::Horloge::time_point maintenant = Boucle::Horloge::now();
  TIPAddress adresse = *TIPAddress::TryParse("192.0.2.7");
};
