#pragma once

#include "liaison/ordres/ordre_reseau.h"
#include "liaison/services/service.h"

// A call of a service on its way to the main server and back.
class TOrdreInvocationService : public TRequeteReseau {
 public:
  std::string_view NomClasse() const override { return "TOrdreInvocationService"; }

  TGuid IdentifiantCible;  // of a list of services
  TGuid Service;
  Integer IndiceMethode = 0;
  Octets Donnees;  // the parameters that are answered; those that are sent are its Suite
  // In the main server, in place of a Suite that was read elsewhere: calls that service, and answers such Donnees.
  std::function<Octets(const TServiceInvocable& service)> Prepare;

  bool EstPermis(const Appelant& appelant) const override;
  void SerialiserRequete(IFormatter& formatter) const override;
  void DeserialiserRequete(Lecteur& lecteur) override;
  void SerialiserReponse(IFormatter& formatter) const override;
  void DeserialiserReponse(Lecteur& lecteur) override;

 protected:
  IResultat Traiter(const ContexteOrdre& contexte) override;
};

// Calls the services of a main server.
class TNetInvocateurService : public IInvocateurService {
 public:
  TNetInvocateurService(TInterlocuteur& interlocuteur, const TGuid& cible, Integer autorisationsDeBase)
      : FInterlocuteur(interlocuteur), FIdentifiantCible(cible), FAutorisationsDeBase(autorisationsDeBase) {}

  Octets Appeler(const TGuid& service, Integer indiceMethode, OctetsPartages donnees, Integer autorisations);
  Octets Invoquer(const TGuid& service, Integer indiceMethode, Octets donnees, Integer autorisations) override {
    return Appeler(service, indiceMethode, {std::move(donnees)}, autorisations);
  }

 private:
  TInterlocuteur& FInterlocuteur;
  const TGuid FIdentifiantCible;
  const Integer FAutorisationsDeBase;
};

// One of the two bases whose services the main server offers.
struct BaseServie {
  Cardinal TypeDeBase;
  Cardinal TypeDeClient;
  Integer AutorisationsAmorce;  // of the calls that fetch the list
  Integer AutorisationsDeBase;  // of all later ones
  bool DecriteAvantLogin;
};
inline constexpr BaseServie kBaseProduit{1, kClientBaseProduit, 0, 1, false};
inline constexpr BaseServie kBaseUtilisateurs{2, kClientBaseUtilisateurs, 16, 18, true};

// The client's side. Asks the main server, in three calls, which of the services declared in `liste` it offers for that
// base; their calls go to it from now on. Throws when it cannot be asked. The interlocutor is lent to the list.
void ChargerProxiesDistants(TListeProxiesServicesInvocables& liste, TInterlocuteur& interlocuteur,
                            const BaseServie& base);

// The main server's side: the lists that clients can find and call. The program lends it to its orders (Hote::Offrir).
class TGestionnaireIdentificationReseau {
 public:
  TGestionnaireIdentificationReseau();
  ~TGestionnaireIdentificationReseau();

  // Under a new identifier, in place of the list that this base had. Lent. `controle` throws when the caller may not
  // use that service.
  using Controle = std::function<void(const IdentiteService&)>;
  void DeclarerObjetReseau(const BaseServie& base, const TListeProxiesServicesInvocables& liste,
                           Controle controle = {});
  void EnleverObjetReseau(const BaseServie& base);

  // Before its login a client may only ask where things are, and what the user base offers.
  Octets Invoquer(const TOrdreInvocationService& appel, bool logue) const;

 private:
  struct Offre;

  TListeProxiesServicesInvocables FAmorce{nullptr};
  std::map<Cardinal, std::unique_ptr<Offre>> FOffres;
};
