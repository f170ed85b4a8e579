/*
 * Carries service calls between a client and the main server. On the client,
 * ChargerProxiesDistants finds the server's list through a fixed bootstrap list and binds the
 * local one to it; from then on a call becomes a TOrdreInvocationService, which Appeler sends and
 * waits for. On the server, Traiter hands the order to TGestionnaireIdentificationReseau, which
 * picks the list by its identifier, checks that the caller may use the service and invokes it. A
 * list has to be declared on the server before clients can find it.
 */
#include "liaison/services/invocation.h"

#include "liaison/services/declarer.h"

namespace {

// The list by which every other is found.
constexpr TGuid kListeAmorce = "{B4FEE8AA-5808-40FE-8EDE-5ABFC6984C61}"_guid;

// Every list answers it, and none tells of it.
struct IServiceGestionProxies : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceGestionProxies", "{0EC02013-FAA4-4916-BCD2-556B43D6F34E}"_guid,
                                             0};
  using TServiceInvocable::TServiceInvocable;

  FONCTION(TypeTableauProxies, TableauProxies, Cardinal ATypeDeClient);
};

struct IServiceLocalisationProxies : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceLocalisationProxies",
                                             "{988F0D37-21DE-4D17-BADE-3E2A30EE991B}"_guid, kTousLesClients};
  using TServiceInvocable::TServiceInvocable;

  FONCTION(TGuid, IdentifiantListeProxies, Cardinal ATypeDeBase);
};

// The server's table is itself fetched by a service call, so a temporary list that holds just the
// management service makes that call. Both invokers have the same target but not the same
// authorisations: the fetch uses those of the bootstrap, later calls of `liste` use those passed
// in.
void RelierListe(TListeProxiesServicesInvocables& liste, TInterlocuteur& interlocuteur, const TGuid& cible,
                 const BaseServie& base, Integer autorisations) {
  TListeProxiesServicesInvocables guichet(nullptr);
  auto& gestion = guichet.Declarer<IServiceGestionProxies>();
  // The temporary list is matched against its own description, since asking the server for it
  // would already need this service.
  guichet.Relier(std::make_unique<TNetInvocateurService>(interlocuteur, cible, base.AutorisationsAmorce),
                 TypeTableauProxies{gestion.Decrire()});
  liste.Relier(std::make_unique<TNetInvocateurService>(interlocuteur, cible, autorisations),
               gestion.TableauProxies(base.TypeDeClient));
}

// `decrite` is captured by reference, so it has to live as long as `guichet` can be called.
void DefinirGestion(TListeProxiesServicesInvocables& guichet, const TListeProxiesServicesInvocables& decrite) {
  guichet.Declarer<IServiceGestionProxies>().TableauProxies = [&decrite](Cardinal typeDeClient) {
    return decrite.TableauProxies(typeDeClient);
  };
}

}  // namespace

Octets TNetInvocateurService::Appeler(const TGuid& service, Integer indiceMethode, OctetsPartages donnees,
                                      Integer autorisations) {
  TOrdreInvocationService ordre;
  ordre.IdentifiantCible = FIdentifiantCible;
  ordre.Service = service;
  ordre.IndiceMethode = indiceMethode;
  ordre.Suite = std::move(donnees);
  // The authorisations of the list and of the method are joined bit by bit: 18 for the user base
  // and 1 for a method give 19. A null result is success; anything else is thrown, so the caller
  // gets either the answered bytes or an exception.
  const IResultat echec = ordre.Executer(FInterlocuteur, FAutorisationsDeBase | autorisations, TComportementSynchrone);
  if (echec) DeclencherException(echec);
  return std::move(ordre.Donnees);
}

// A first gate. Before login the management service passes here for whatever target, but
// Offre::Service still refuses it when the base is not described before login.
bool TOrdreInvocationService::EstPermis(const Appelant& appelant) const {
  return appelant.Logue || IdentifiantCible == kListeAmorce || Service == IServiceGestionProxies::kIdentite.Guid;
}

void TOrdreInvocationService::SerialiserRequete(IFormatter& formatter) const {
  TRequeteReseau::SerialiserRequete(formatter);
  formatter.Write(IdentifiantCible);
  formatter.Write(Service);
  formatter.Write(IndiceMethode);
  // Only the length of Suite is written here. The reader takes length and bytes as one flux, so
  // the bytes must follow directly and this field must stay last.
  formatter.Write(static_cast<Integer>(Suite.Taille()));
}

void TOrdreInvocationService::DeserialiserRequete(Lecteur& lecteur) {
  TRequeteReseau::DeserialiserRequete(lecteur);
  IdentifiantCible = lecteur.Read<TGuid>();
  Service = lecteur.Read<TGuid>();
  IndiceMethode = lecteur.Read<Integer>();
  Suite = {Octets(lecteur.ReadFlux())};
}

void TOrdreInvocationService::SerialiserReponse(IFormatter& formatter) const {
  TRequeteReseau::SerialiserReponse(formatter);
  formatter.WriteFlux(Donnees);
}

void TOrdreInvocationService::DeserialiserReponse(Lecteur& lecteur) {
  TRequeteReseau::DeserialiserReponse(lecteur);
  Donnees = lecteur.ReadFlux();
}

IResultat TOrdreInvocationService::Traiter(const ContexteOrdre& contexte) {
  const auto& offres = contexte.Programme.Exiger<TGestionnaireIdentificationReseau>();
  // An order without a client counts as logged in. Refusals leave Invoquer as exceptions, hence
  // the constant null result.
  Donnees = offres.Invoquer(*this, !contexte.Client || contexte.Client->Logue);
  return nullptr;
}

void ChargerProxiesDistants(TListeProxiesServicesInvocables& liste, TInterlocuteur& interlocuteur,
                            const BaseServie& base) {
  TListeProxiesServicesInvocables amorce(nullptr);
  amorce.Declarer<IServiceLocalisationProxies>();
  RelierListe(amorce, interlocuteur, kListeAmorce, base, base.AutorisationsAmorce);
  // This call needs `amorce` bound by the line before. The identifier is new for each declaration
  // on the server, so it has to be asked for.
  const TGuid cible = amorce.Acceder<IServiceLocalisationProxies>().IdentifiantListeProxies(base.TypeDeBase);
  RelierListe(liste, interlocuteur, cible, base, base.AutorisationsDeBase);
}

struct TGestionnaireIdentificationReseau::Offre {
  Offre(const BaseServie& base, const TListeProxiesServicesInvocables& liste, Controle controle)
      : Base(base), Liste(liste), Controler(std::move(controle)) {
    DefinirGestion(Guichet, liste);
  }

  const TServiceInvocable& Service(const TGuid& guid, bool logue) const {
    const bool gestion = Guichet.ProxyRecense(guid);
    // Before login, the product base refuses even its management service, while the user base lets
    // that one through and nothing else.
    if (!logue && !(gestion && Base.DecriteAvantLogin)) throw std::runtime_error("Il faut d'abord se connecter");
    if (gestion) return Guichet.AccederService(guid);
    const TServiceInvocable& service = Liste.AccederService(guid);
    if (!(service.Identite.Visibilite & (Base.TypeDeClient | kServiceLocal))) {
      throw std::runtime_error("Service non recensé " + GuidEnChaine(guid));
    }
    // Reached by services of the list itself, not by the management service, which has returned
    // above. It refuses by throwing.
    if (Controler) Controler(service.Identite);
    return service;
  }

  const BaseServie Base;
  const TListeProxiesServicesInvocables& Liste;
  const Controle Controler;
  // Made anew with each Offre, so an identifier obtained before a list was replaced no longer
  // matches.
  const TGuid IdentifiantReseau = TQoFactoryGUID::Creer();
  TListeProxiesServicesInvocables Guichet{nullptr};
};

TGestionnaireIdentificationReseau::TGestionnaireIdentificationReseau() {
  DefinirGestion(FAmorce, FAmorce);
  // The lambda looks in FOffres at the time of the call, so bases declared or removed later are
  // taken into account.
  FAmorce.Declarer<IServiceLocalisationProxies>().IdentifiantListeProxies = [this](Cardinal typeDeBase) {
    const auto offre = FOffres.find(typeDeBase);
    if (offre == FOffres.end()) throw std::runtime_error("Le serveur n'offre aucun service pour cette base");
    return offre->second->IdentifiantReseau;
  };
}

// Defined here because the header knows Offre only by name, and destroying the unique_ptr needs
// the complete type.
TGestionnaireIdentificationReseau::~TGestionnaireIdentificationReseau() = default;

void TGestionnaireIdentificationReseau::DeclarerObjetReseau(const BaseServie& base,
                                                            const TListeProxiesServicesInvocables& liste,
                                                            Controle controle) {
  FOffres[base.TypeDeBase] = std::make_unique<Offre>(base, liste, std::move(controle));
}

void TGestionnaireIdentificationReseau::EnleverObjetReseau(const BaseServie& base) { FOffres.erase(base.TypeDeBase); }

Octets TGestionnaireIdentificationReseau::Invoquer(const TOrdreInvocationService& appel, bool logue) const {
  // The bootstrap list is answered without looking at `logue`: a client needs it to find the
  // others.
  if (appel.IdentifiantCible == kListeAmorce) {
    return FAmorce.AccederService(appel.Service).InvoquerLocalement(appel.IndiceMethode, appel.Suite.Ecrits);
  }
  for (const auto& [type, offre] : FOffres) {
    if (offre->IdentifiantReseau != appel.IdentifiantCible) continue;
    const TServiceInvocable& service = offre->Service(appel.Service, logue);
    // Prepare replaces the reading of Suite but not the checks, which Service has made by then.
    return appel.Prepare ? appel.Prepare(service) : service.InvoquerLocalement(appel.IndiceMethode, appel.Suite.Ecrits);
  }
  throw std::runtime_error("Liste de services inconnue " + GuidEnChaine(appel.IdentifiantCible));
}
