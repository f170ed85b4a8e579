#pragma once

#include "plateforme/chiffres.h"
#include "site.h"
#include "web/codageflux.h"

// What the browser client does between the page and the server.
class SessionsDuSite : public SiteDeTest {
 protected:
  using Date = Boucle::Horloge::time_point;

  // Sends a form to a path as it stands, and answers the body.
  std::string Poster(const std::string& chemin, const std::string& formulaire,
                     TIPAddress adresse = TIPAddress::Loopback()) {
    const std::string octets = "POST " + chemin +
                               " HTTP/1.1\r\nContent-Type: application/x-www-form-urlencoded\r\nContent-Length: " +
                               std::to_string(formulaire.size()) + "\r\n\r\n";
    TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(octets)), adresse, 7, maintenant);
    connexion.Corps = formulaire;
    site->Serveur.SurEvenementPostSurCommunicationAvecServeur(connexion);
    TReponseHttp reponse(true);
    site->Serveur.Aiguilleur.GetTraitementRequeteHttp(TypeGenreRequeteHttp::GRH_Post, connexion.Chemin)
        ->VerifierEtComposerReponse(connexion, reponse);
    return reponse.Corps;
  }

  Date maintenant = Boucle::Horloge::now();
};

// A browser with its session.
struct ClientDeTest {
  std::function<std::string(const std::string& chemin, const std::string& formulaire)> poster;
  std::string cle = {};  // of the session, once the user has signed in
  Cardinal session = 0;
  Cardinal ordre = 0;
  std::string autres = {};  // more arguments

  // What the server answers, decoded: the document, or "ErreurReponse".
  std::string Appeler(const std::string& nom, const std::string& parametres) {
    const std::string numero = CoderFlux(std::to_string(++ordre), cle, TypeCodageFlux::AES);
    const std::string code = std::to_string(100000 + session).substr(1) + "n" + numero;
    return Lire(poster("/appelfonctionz" + code + "y",
                       "nomdefonction=" + nom + "&session=" + std::to_string(session) +
                           "&numeroordrecommunication=" + numero + "&cryptage=Leger&parametre=" +
                           Echapper(CoderFlux("<P>" + parametres + "</P>", cle, TypeCodageFlux::ClientLeger)) +
                           autres));
  }

  std::string Lire(const std::string& corps) {
    const std::size_t fin_session = corps.find("##"), fin_ordre = corps.find("&&");
    if (fin_ordre == std::string::npos) return corps;
    const std::string document = corps.substr(fin_ordre + 2);
    if (const Cardinal numero = LireNombre(corps.substr(0, fin_session))) {
      session = numero;
      const std::string recu = corps.substr(fin_session + 2, fin_ordre - fin_session - 2);
      ordre = std::max(ordre, LireNombre(DecoderFlux(recu, cle, TypeCodageFlux::AES)));
      return DecoderFlux(document, cle, TypeCodageFlux::ClientLeger);
    }
    return DecoderFlux(document, "", TypeCodageFlux::ClientLeger);
  }

  static std::string Echapper(const std::string& texte) {
    std::string echappe;
    for (const char c : texte) echappe += "%" + EnHexa(std::string_view(&c, 1));
    return echappe;
  }
};
