#pragma once

#include <list>
#include <map>
#include <optional>
#include <pugixml.hpp>

#include "application/journaux/journal_evenements.h"
#include "application/journaux/traces.h"
#include "domaine/web/types_http.h"
#include "fondation/serialisation/flux.h"
#include "http/comptes.h"
#include "plateforme/boucle.h"
#include "regles/web/genre_saisie.h"

enum TypeEtatRequeteHttp : std::uint8_t { ER_Enregistree, ER_EnCoursDeTraitement };
enum TypeReponseEcritureRequete : std::uint8_t { RER_OK, RER_BufferSature, RER_BufferPlein, RER_BufferArrete };

struct TypeEnregistrementRequeteHttp {
  TypeEtatRequeteHttp EtatRequeteHttp = ER_Enregistree;
  Cardinal RequeteId = 0;
  Cardinal Tour = 0;  // the lowest leaves first, then the oldest
  TypeGenreSaisie GenreSaisieClientLeger = GS_MotDePasse;
  std::string Parametres;  // its document
  std::string IDSaisieClientLeger;
  Cardinal IdentAuteur = 0;  // of the teacher; 0: the portal
  std::string Auteur;        // as the journal names him
  TypeHttpRessourceInternet GenreNomme = RessourceInternetEnseignants;
  Cardinal IdentNomme = 0;                      // whom the portal names
  std::shared_ptr<TDictionnaireFlux> Fichiers;  // null without any
};

// Why an entry has left the queue without being known as saved. Browsers know these numbers.
enum TypeGenreEchecSaisie : std::uint8_t { ES_Refusee, ES_IssueInconnue };
struct EchecSaisie {
  TypeGenreEchecSaisie Genre = ES_Refusee;
  std::string Message;
};

// The entries that wait for the main server, and what became of those that failed. First come, first served, but the
// further ones of one author stand back.
class THttpBufferSaisieClientLeger {
 public:
  static constexpr std::size_t kSeuilSaturation = 4000;  // entries
  static constexpr std::size_t kTailleMaxFichier = 10'000'000;
  static constexpr std::size_t kTailleMaxTotale = 200'000'000;  // of all files; as much again of all documents

  // Stopped, until there is a main server.
  THttpBufferSaisieClientLeger(TTraceSimple& trace, IJournalEvenements& journal) : Trace(trace), FJournal(journal) {}

  TTraceSimple& Trace;
  Tache SurEcriture;  // an entry was queued

  void Arreter() { FEstArrete = true; }  // takes nothing new; what waits stays
  void Activer() { FEstArrete = false; }
  bool EstArrete() const { return FEstArrete; }
  std::size_t NombreRequetes() const { return FRequetes.size(); }
  bool EstVide() const { return FRequetes.empty(); }
  bool EstSature() const { return NombreRequetes() > kSeuilSaturation; }
  bool EstPlein() const { return FTailleDocuments > kTailleMaxTotale; }
  TypeReponseEcritureRequete Accueil() const;  // what a new entry or file would meet

  // The number of the entry; 0 when it is refused: as with files, nobody may hold more than he leaves free. `document`
  // gets the kind, in place of any that it claimed; the text, the numbers and the state of `saisie` are filled here.
  Cardinal EcrireRequeteSaisie(TypeEnregistrementRequeteHttp saisie, pugi::xml_node document);
  // Nobody may hold more than he leaves free: there is always room for somebody else.
  bool ADeLaPlace(std::string_view nom, std::string_view contenu, const TCompteVisiteur& auteur) const;
  // Adds a copy of the file to `fichiers`, which are made when null. It counts until its last holder lets it go.
  TypeReponseEcritureRequete AjouterStream(std::shared_ptr<TDictionnaireFlux>& fichiers, std::string_view nom,
                                           std::string_view contenu, const TComptesVisiteurs::Compte& auteur);

  // Null once it has left.
  const TypeEnregistrementRequeteHttp* UneRequeteSaisiesEstEnAttente(Cardinal requete) const;
  const EchecSaisie* Echec(Cardinal requete, Cardinal identAuteur) const;  // null unless it failed, and was his

  // The next one, which there must be. It stays, as being sent, until it is removed.
  const TypeEnregistrementRequeteHttp& LireRequete();
  void SupprimerRequete(std::optional<EchecSaisie> echec = {});
  // None of those that wait will be sent, or none of these.
  void Abandonner(const std::string& motif,
                  const std::function<bool(const TypeEnregistrementRequeteHttp&)>& sontVisees = {});

 private:
  bool EncombreLesAutres(Cardinal identAuteur) const;
  Cardinal ProchainTour(Cardinal identAuteur) const;
  struct EchecRetenu : EchecSaisie {
    Cardinal IdentAuteur;
  };
  void Oublier(const TypeEnregistrementRequeteHttp& saisie, std::optional<EchecSaisie> echec);
  void Tracer(std::string_view operation, const TypeEnregistrementRequeteHttp& saisie, std::size_t taille = 0);

  IJournalEvenements& FJournal;
  bool FEstArrete = true;
  Cardinal FIdentRequete = 0;
  Cardinal FTour = 0;     // of the entry that has left last
  Cardinal FDeparts = 0;  // in that round
  std::list<TypeEnregistrementRequeteHttp> FRequetes;
  std::map<Cardinal, EchecRetenu> FEchecs;  // of the latest ones
  std::size_t FTailleDocuments = 0;
  const std::shared_ptr<std::size_t> FTailleFichiers = std::make_shared<std::size_t>();
};
