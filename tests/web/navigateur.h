/*
 * Plays the browser's side of a session: it numbers, encodes and sends forms, and decodes the
 * answers. Ouvrir starts a session, and SeConnecter answers the server's challenge and leaves the
 * session key in cle, which later calls use in both directions. Lire takes the session and order
 * numbers back from the answers, so the calls on one object must follow each other. How a form
 * reaches the server is left to poster.
 */
#pragma once

#include <functional>

#include "domaine/web/types_http.h"
#include "plateforme/chiffres.h"
#include "plateforme/textes.h"
#include "web/sessions/codage_flux.h"

// What a browser does between the page and the server. It never checks more than it must.
struct NavigateurDeTest {
  std::function<std::string(const std::string& chemin, const std::string& formulaire)> poster;
  std::string cle = {};  // of the session, once the user has signed in
  Cardinal session = 0;
  // Raised before each request and again by the answer: 1 is sent, the server answers 2, and the
  // next request bears 3.
  Cardinal ordre = 0;
  // Appended to the form as it stands, so it has to bring its own leading "&".
  std::string arguments = {};  // more of them, as "&parametresCAS=4"

  // What the server answers, decoded.
  std::string Appeler(const std::string& nom, const std::string& parametres) {
    // Encoded once, because path and form carry the same order number.
    const std::string numero = CoderFlux(std::to_string(++ordre), cle, TypeCodageFlux::AES);
    return Lire(poster(Chemin("/appelfonction", numero),
                       "nomdefonction=" + nom + "&session=" + std::to_string(session) +
                           "&numeroordrecommunication=" + numero + "&parametre=" +
                           Echapper(CoderFlux("<P>" + EnAscii(parametres) + "</P>", cle, TypeCodageFlux::ClientLeger)) +
                           arguments));
  }
  // The three steps of an upload. Answers what the server says to the file.
  std::string Televerser(const std::string& nom, const std::string& idSaisie, const std::string& idFichier,
                         const std::string& contenu, const std::string& nomAnnonce = "") {
    Appeler("AnnonceTransfertDeFichier",
            "<NomFichier T=\"3\">" + (nomAnnonce.empty() ? nom : nomAnnonce) + "</NomFichier>");
    // The file takes an order number of its own, between those of the announcement and the
    // confirmation.
    const std::string numero = CoderFlux(std::to_string(++ordre), cle, TypeCodageFlux::AES);
    std::string corps;
    for (const auto& [partie, valeur] : {std::pair("NumeroDeSession", std::to_string(session)),
                                         {"NumeroOrdreCommunication", numero},
                                         {"NomFichier", CoderFlux(nom, cle, TypeCodageFlux::ClientLeger)},
                                         {"IDSaisie", idSaisie},
                                         {"IDFichier", idFichier},
                                         {"fichier", contenu}}) {
      // The values go in raw, so none may contain the line "--frontiere". The leading dashes are
      // also how Entete knows an upload.
      corps += std::string("--frontiere\r\nContent-Disposition: form-data; name=\"") + partie + "\"\r\n\r\n" + valeur +
               "\r\n";
    }
    const std::string reponse = Lire(poster(Chemin("/uploadfichier", numero), corps + "--frontiere--\r\n"));
    Appeler("ConfirmationTransfertDeFichier", "");
    return reponse;
  }
  std::string Chemin(const std::string& page, const std::string& numero) const {
    // Session 42 becomes 00042: adding 100000 and dropping the first digit pads to five places,
    // which holds for sessions below 100000.
    return page + "z" + std::to_string(100000 + session).substr(1) + "n" + numero + "y";
  }
  // The header of the request that carries such a form.
  static std::string Entete(const std::string& chemin, const std::string& formulaire) {
    const char* type =
        formulaire.starts_with("--") ? "multipart/form-data; boundary=frontiere" : "application/x-www-form-urlencoded";
    return "POST " + chemin + " HTTP/1.1\r\nContent-Type: " + type +
           "\r\nContent-Length: " + std::to_string(formulaire.size()) + "\r\n\r\n";
  }
  // The number that an answer gives to an entry that waits; 0 without one.
  static Cardinal Traitement(const std::string& reponse) {
    const std::size_t debut = reponse.find("<Traitement N=\"");
    // 15 is the length of the text searched for. stoul stops at the closing quote, and throws if
    // no digit comes first.
    return debut == std::string::npos ? 0 : static_cast<Cardinal>(std::stoul(reponse.substr(debut + 15)));
  }

  void Ouvrir(TypeHttpEspace espace) {
    // All three are cleared before the call, since Appeler sends the session and encodes with the
    // key. The answer then brings the new session number.
    session = ordre = 0;
    cle.clear();
    Appeler("FonctionParametres", "<Espace G=\"" + std::to_string(espace) + "\"/>");
  }

  // The challenge of an answer, and what a browser answers to it.
  static std::string Challenge(const std::string& reponse) { return Variable(reponse, "Challenge"); }
  static std::string Repondre(const std::string& challenge, const std::string& motDePasse) {
    // Decoding and encoding again with the password shows that it is known without sending it.
    return CoderFlux(DecoderFlux(challenge, motDePasse, TypeCodageFlux::AES), motDePasse, TypeCodageFlux::AES);
  }
  static std::string Variable(const std::string& reponse, const std::string& nom) {
    const std::string balise = "<" + nom + " T=\"3\">";
    const std::size_t debut = reponse.find(balise);
    if (debut == std::string::npos) return {};
    // The value runs to the next "<": in <Cle T="3">AB</Cle> the tag takes 11 characters and the
    // next "<" is at 13, which leaves the two of AB.
    return reponse.substr(debut + balise.size(), reponse.find('<', debut + 1) - debut - balise.size());
  }

  // True when the server says so.
  bool Authentifier(const std::string& parametres, const std::string& challenge, const std::string& motDePasse) {
    const std::string reponse =
        Appeler("FonctionAuthentificationSecurise", parametres + "<Challenge T=\"3\">" + challenge + "</Challenge>");
    const std::string recue = DecoderFlux(Variable(reponse, "Cle"), motDePasse, TypeCodageFlux::AES);
    // The answer was still read with the former key; the new one counts from the next call.
    // Without a key in the answer, the old one stays.
    if (!recue.empty()) cle = recue;
    return reponse.find("ISIDENTIFIED") != std::string::npos;
  }
  // ressource is a piece of XML, not a bare name. It goes into both the confirmation and the
  // authentication, while the first call always searches for "mar".
  bool SeConnecter(const std::string& ressource, const std::string& motDePasse) {
    Appeler("FonctionIdentificationSecurise",
            "<ModeJeton T=\"2\">false</ModeJeton><NomRessource T=\"3\">mar</NomRessource>");
    const std::string challenge = Challenge(Appeler("FonctionConfirmationIdentification", ressource));
    return Authentifier(ressource, Repondre(challenge, motDePasse), motDePasse);
  }

  std::string Lire(const std::string& corps) {
    const std::size_t finSession = corps.find("##"), finOrdre = corps.find("&&");
    // An answer looks like 42##order&&document. Without "&&" it is plain text, returned as it is,
    // and the numbers stay.
    if (finOrdre == std::string::npos) return corps;
    const Cardinal numero = LireNombre(corps.substr(0, finSession));
    if (numero != 0) {
      session = numero;
      const std::string recu = corps.substr(finSession + 2, finOrdre - finSession - 2);
      // The larger of the two, so that the count never goes back.
      ordre = std::max(ordre, LireNombre(DecoderFlux(recu, cle, TypeCodageFlux::AES)));
    }
    // Session number 0 marks an answer outside the session, which is decoded without its key.
    return DecoderFlux(corps.substr(finOrdre + 2), numero != 0 ? cle : "", TypeCodageFlux::ClientLeger);
  }
  // Forms carry no UTF-8.
  static std::string EnAscii(const std::string& document) {
    if (EstAscii(document)) return document;
    std::string ascii;
    // é becomes &#233;, which the XML document reads as the same letter.
    for (const char16_t c : EnUtf16(document))
      ascii += c < 0x80 ? std::string(1, static_cast<char>(c)) : "&#" + std::to_string(c) + ";";
    return ascii;
  }
  static std::string Echapper(const std::string& texte) {
    std::string echappe;
    // Every byte is escaped, letters too ("A" gives %41), so no "&", "+" or "=" of the coded text
    // can be taken for a part of the form.
    for (const char c : texte) echappe += "%" + EnHexa(std::string_view(&c, 1));
    return echappe;
  }
};
