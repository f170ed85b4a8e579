#include "liaison/services/service.h"

#include "liaison/services/descripteurs.h"
#include "moteur/base_xi.h"

std::shared_ptr<TProxyAutoServiceInvocable> TServiceInvocable::Decrire() const {
  auto proxy = std::make_shared<TProxyAutoServiceInvocable>();
  proxy->Service = Identite.Guid;
  proxy->NomService = Identite.Nom;
  for (const OperationBase* operation : Operations) proxy->InfoMethodes.push_back(operation->Decrire());
  return proxy;
}

Octets TServiceInvocable::InvoquerLocalement(Integer indiceMethode, std::string_view donnees) const {
  if (Identite.Visibilite == kServiceLocal) {
    throw std::runtime_error("L'invocation à distance n'est pas autorisée pour ce type de service");
  }
  const auto rang = static_cast<std::size_t>(indiceMethode) - TProxyAutoServiceInvocable::kPremiereMethode;
  if (rang >= Operations.size()) {
    throw std::runtime_error(std::string(Identite.Nom) + " n'a pas de méthode " + std::to_string(indiceMethode));
  }
  Lecteur demande(donnees);
  TBinaryFormatter reponse;
  Operations[rang]->Recevoir(demande, reponse);
  return reponse.Prendre();
}

TServiceInvocable& TListeProxiesServicesInvocables::DefinirProxy(std::unique_ptr<TServiceInvocable> service) {
  FProxies[service->Identite.Guid] = service.get();
  return *FServices.emplace_back(std::move(service));
}

TServiceInvocable& TListeProxiesServicesInvocables::AccederService(const TGuid& service) const {
  const auto trouve = FProxies.find(service);
  if (trouve == FProxies.end()) throw std::runtime_error("Service non recensé " + GuidEnChaine(service));
  return *trouve->second;
}

TypeTableauProxies TListeProxiesServicesInvocables::TableauProxies(Cardinal typeDeClient) const {
  TypeTableauProxies proxies;
  for (const auto& [guid, service] : FProxies) {
    const Cardinal visibilite = service->Identite.Visibilite;
    if (visibilite != kServiceLocal && (visibilite & typeDeClient) != 0) proxies.push_back(service->Decrire());
  }
  return proxies;
}

void TListeProxiesServicesInvocables::Relier(std::unique_ptr<IInvocateurService> invocateur,
                                             std::span<const std::shared_ptr<TProxyAutoServiceInvocable>> publies) {
  FInvocateur = std::move(invocateur);
  std::erase_if(FProxies, [&](const auto& couple) {
    const TServiceInvocable& service = *couple.second;
    if (service.Identite.Visibilite == kServiceLocal) return false;
    const auto publie = std::ranges::find_if(publies, [&](const auto& p) { return p && p->Service == couple.first; });
    if (publie == publies.end()) return true;
    for (OperationBase* operation : service.Operations) operation->Rapprocher(**publie);
    return false;
  });
}

const TListeProxiesServicesInvocables& ProxiesDe(const TBaseXi& base) {
  if (!base.ListeProxies()) throw std::runtime_error("Cette base ne peut pas être modifiée : elle n'a pas de services");
  return static_cast<const TListeProxiesServicesInvocables&>(*base.ListeProxies());
}

void CommitOuRollback(ITransactionBase& transaction, const IResultat& resultat) {
  resultat && resultat->GetEstUneErreur() ? transaction.Rollback() : transaction.Commit();
}
