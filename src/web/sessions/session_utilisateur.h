#pragma once

#include "http/compression.h"
#include "http/comptes.h"
#include "publication/publication.h"
#include "web/acces/identification.h"
#include "web/acces/jetons.h"
#include "web/parametres_serveur_http.h"
#include "web/saisies/buffer_saisie.h"

// A call as the browser sent it.
struct TypeAppelFonction {
  std::string Nom;
  std::string Parametre;  // the document that comes with it
  std::string NumeroOrdre = {};
  std::string Cryptage = {};
  std::string Visite = {};       // drawn by the page when it was loaded
  Cardinal SessionVerifiee = 0;  // the one whose numbers the path of the call showed
  TypeIdent IdentCas = {};       // the teacher for whom the portal of the school calls
  TIPAddress Adresse = {};       // of the visitor
  Boucle::Horloge::time_point Date = {};
  std::string IDSaisie = {};  // drawn by the browser: ties an entry to its files
  // Of an upload.
  std::string IDFichier = {};
  std::optional<std::string_view> Fichier = {};
};

// What the sessions of all browsers share.
struct ServicesSessions {
  Publication& Reponses;
  const TParametresServeurHttp& Parametres;
  THttpGestionJetonconnexionUtilisateur& Jetons;
  THttpBufferSaisieClientLeger& Saisies;
  TZCompresseurHttp& Compresseur;
  TComptesVisiteurs& Comptes;
  std::function<std::string(std::size_t)> GenererAleas;          // so many characters that nobody can guess
  std::function<void(const std::string& document)> Copier = {};  // what developers want to see
};

// What a visitor is doing: the space of his browser, who he is, what he may see. Functions that answer from it are rows
// of the table too, see De.
class Objet_SessionutilisateurXML : public TypeSessionHttp {
 public:
  Objet_SessionutilisateurXML(const ServicesSessions& services, Cardinal numero);

  // The document that answers; empty when the call makes no sense at this moment. Throws when its own cannot be read.
  Reponse Execute(const TypeAppelFonction& appel);

  bool EstAuthentifie() const { return Etape == TypeEtapeSession::Authentifiee; }
  Num<TypeRessource> Utilisateur() const;  // the teacher who has signed in; 0 too when the base has lost him
  // With the password that he knows; none when the portal of the school sent him.
  void SeConnecter(Num<TypeRessource> professeur, std::string motDePasse);
  void SeDeconnecter(TypeEtapeSession etape);  // what only he could see is closed again
  bool VientDuPortail() const;                 // or is about to
  // At each call; false when he may not go on. A new password shuts out whoever signed in with the old one, but not the
  // session in which it was chosen: that goes on with it. A guest who gave the password of a tab may until the school
  // changes a setting, such as that one: his browser then opens another session, and gives it again.
  bool ProlongerAcces();
  // Digests of those that he may replace by another one; empty when the portal sent him.
  std::string MotsDePasseConnus() const;

  const ServicesSessions& Services;
  bool EstUnePage = false;  // of ours: those draw a visit. Other clients do not ask for the present password
  std::string CleAES;       // what he and the server send each other is coded with it; empty until he has signed in
  TypeIdentification Identification;
  Boucle::Horloge::time_point DateAppel;  // of the present call
  TypeIdent IdentCasAppel;
  std::string IDSaisieAppel;

  // What the teacher has begun to enter: it goes when he does.
  struct SaisieEnCours {
    std::optional<std::string> FichierAnnonce;  // the one that is about to come: until then nothing else is answered
    std::map<std::string, std::shared_ptr<TDictionnaireFlux>> Fichiers;  // by IDSaisie
    std::string NouveauMotDePasse;                                       // digest of the one that he asked for last,
    std::string MotDePasseChoisi;                                        // of the one that was queued last
    std::string DerniereEmpreinte;                                       // of the last entry that was queued,
    Cardinal DerniereRequete = 0;                                        // and its number
  } Saisie;

  static Objet_SessionutilisateurXML& De(Appel& appel) {
    return static_cast<Objet_SessionutilisateurXML&>(appel.session);
  }

 private:
  Reponse Traiter(const TypeAppelFonction& appel);
  Reponse TraiterPremiereRequete(const TypeAppelFonction& appel);
  Reponse ExecuterFonction(const TypeAppelFonction& appel);
  bool GarderFichier(const TypeAppelFonction& appel);
  void ImposerParametres(pugi::xml_node parametres, const Fonction& fonction) const;
  void RemplirAutorisation();
  bool SuivreReglages();

  bool FPremiereRequete = true;
  bool FAutoriserLesRequetes = false;
  std::uint64_t FRevisionDroits = 0;  // of the settings from which they follow
  std::string FMotDePasse;            // with which he signed in, or the one that he has chosen since
};
