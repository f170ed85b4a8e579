#pragma once

#include "domaine/documents/resultat_fichier_externe.h"
#include "liaison/ordres/ordre_reseau.h"

// One piece of an external file, which a client asks of the main server without waiting: see documents/saisies.md.
class TOrdreTelechargementFichierExterne : public TRequeteReseau {
 public:
  std::string_view NomClasse() const override { return "TOrdreTelechargementFichierExterne"; }

  // Repeated in the answer.
  Cardinal FIBase = 0, FIdentFichierExterne = 0;
  std::string FGuidSession;  // names one download
  // Of the request.
  std::int64_t FPosition = 0, FTailleATelecharger = 0;
  // Of the answer.
  Octets FStream;
  TypeCompteRenduActionFichierExterne FCompteRendu = CRFEX_OK;

  bool EstPermis(const Appelant& appelant) const override { return appelant.Logue; }
  IResultat TraiterReponseAsynchrone(const ContexteOrdre& contexte) override;

  void SerialiserRequete(IFormatter& formatter) const override;
  void DeserialiserRequete(Lecteur& lecteur) override;
  void SerialiserReponse(IFormatter& formatter) const override;
  void DeserialiserReponse(Lecteur& lecteur) override;

 protected:
  IResultat Traiter(const ContexteOrdre& contexte) override;

 private:
  TypeCompteRenduActionFichierExterne LireBout(const TNetBase& netBase);
  void EcrireIdentite(IFormatter& formatter) const;
  void LireIdentite(Lecteur& lecteur);
};

// Keeps copies of the main server's files. A client lends it to its orders.
class IGestionnaireCacheFichiersExternes {
 public:
  virtual ~IGestionnaireCacheFichiersExternes() = default;
  virtual void NotificationArriveeFlux(Cardinal identFichierExterne, std::string_view guidSession,
                                       std::string_view octets, TypeCompteRenduActionFichierExterne compteRendu) = 0;
  // Of a file that is still to be examined or fetched. The highest comes first.
  virtual void RendrePrioritaireTelechargementFichierExterne(Cardinal numeroFichierExterne, Cardinal priorite) = 0;
  virtual bool JournalActif() const = 0;
  virtual void AfficherJournal() const = 0;
};
