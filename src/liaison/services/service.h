#pragma once

#include <functional>
#include <map>
#include <span>

#include "fondation/resultats/resultat_operation_tableau.h"
#include "fondation/valeurs/guid.h"
#include "liaison/services/parametres.h"
#include "moteur/netbase/liaison_base.h"

// HOW TO DECLARE A SERVICE: services/interfaces/planning/site.h shows one, services/planning/site.cpp says what its
// operations do. A line gives an operation its number (its place, behind those of the parent: other programs count on
// it), the forms of its parameters (parametres.h), its remote proxy and its dispatch in the main server.
#define FONCTION(type, nom, ...) \
  Operation<type(__VA_ARGS__)> nom { *this, #nom, #__VA_ARGS__ }
#define OPERATION(nom, ...) FONCTION(IResultat, nom, __VA_ARGS__)
#define PROCEDURE(nom, ...) FONCTION(void, nom, __VA_ARGS__)
// In a TServiceADroits, where the others do not compile.
#define OPERATION_AVEC_DROIT(droit, nom, ...) \
  Operation<IResultat(__VA_ARGS__)> nom { *this, droit, #nom, #__VA_ARGS__ }

class TBaseXi;
class TListeProxiesServicesInvocables;
class TProxyAutoServiceInvocable;
class TServiceADroits;
class TServiceInvocable;
enum class DroitDAppel : std::uint8_t;  // what an operation asks of whoever calls it: its service knows what it means
struct Codec;
struct TInfoMethodeServiceInvocable;
struct Trajet;

// Who may be told of a service: bits of its visibility.
inline constexpr Cardinal kClientBaseProduit = 4, kClientBaseUtilisateurs = 16, kTousLesClients = 0xFFFFFFFF;
inline constexpr Cardinal kServiceLocal = 0x80000000;  // this bit alone: it answers no call from the link

// Special authorisations of a call.
inline constexpr Integer kEnConsultTemporaire = 4, kEnModeExclusif = 8;
constexpr bool AutoriseeEnConsultTemporaire(Integer autorisations) { return autorisations & kEnConsultTemporaire; }
constexpr bool AutoriseeEnModeExclusif(Integer autorisations) { return autorisations & kEnModeExclusif; }

// All that does not depend on the types of an operation, compiled once. A call is an array of addresses: the place of
// the result first, then the arguments.
class OperationBase {
 public:
  OperationBase(const OperationBase&) = delete;

  const std::string_view Nom;
  const std::span<const Codec* const> Codecs;  // of the result, null for none, then of the parameters
  const Integer Indice;
  const DroitDAppel Droit;

  bool EstDefinie() const { return FCorps != nullptr; }
  bool EstParElement() const;  // it takes a TypeOptionOperationTableau
  // From now on `autour(corps)` runs the body of each call.
  void Encadrer(std::function<void(const std::function<void()>& corps)> autour);
  TInfoMethodeServiceInvocable Decrire() const;
  void Appeler(void* const* adresses) const;
  // A call that came over the link.
  void Recevoir(Lecteur& demande, IFormatter& reponse) const;
  // From now on it may be sent, unless the main server means something else by its number.
  void Rapprocher(const TProxyAutoServiceInvocable& publie);

 protected:
  OperationBase(TServiceInvocable& service, DroitDAppel droit, std::string_view nom, std::string_view declaration,
                std::span<const Codec* const> codecs);

  std::function<void(void* const*)> FCorps;
  bool FEnTransaction;

 private:
  std::vector<std::string_view> NomsParametres() const;
  void Executer(void* const* adresses) const;
  void Envoyer(void* const* adresses) const;
  void Ecrire(const Trajet& trajet, IFormatter& formatter) const;
  void Lire(Trajet trajet, Lecteur& lecteur) const;

  TServiceInvocable& FService;
  std::string_view FDeclaration;
  std::optional<Integer> FAutorisationsPubliees;
};

// OOT_AnnulerSiErreur, for who calls an operation: as each error is thrown, he need not read the result.
inline constexpr struct AnnulerSiErreur {
  constexpr operator TypeOptionOperationTableau() const { return TypeOptionOperationTableau::OOT_AnnulerSiErreur; }
} kAnnulerSiErreur;

template <typename Signature>
class Operation;

template <typename R, typename... P>
class Operation<R(P...)> : public OperationBase {
  template <typename A>
  static constexpr bool kEstOption = std::same_as<parametres::Valeur<A>, TypeOptionOperationTableau>;
  template <typename A>
  using ArgumentOuArret = std::conditional_t<kEstOption<A>, AnnulerSiErreur, parametres::Argument<A>>;

 public:
  // Both in declarer.h.
  Operation(TServiceInvocable& service, std::string_view nom, std::string_view declaration);
  Operation(TServiceADroits& service, DroitDAppel droit, std::string_view nom, std::string_view declaration);
  Operation(TServiceADroits& service, std::string_view nom, std::string_view declaration) = delete;

  // What its body throws, here or in the main server, comes out of the call.
  auto operator()(ArgumentOuArret<P>... arguments) const {
    return Executer(static_cast<parametres::Argument<P>>(arguments)...);
  }
  // This one may go on after errors: they stand in its result.
  [[nodiscard]] auto operator()(parametres::Argument<P>... arguments) const requires(kEstOption<P> || ...) {
    return Executer(arguments...);
  }

  // What it does in this program, in a transaction of its own unless it takes a TypeOptionOperationTableau: an
  // exception or an error takes everything back. A body that answers nothing has succeeded.
  template <std::invocable<parametres::Argument<P>...> Corps>
  void operator=(Corps corps) {
    FCorps = [corps](void* const* adresses) { Faire(corps, adresses, std::index_sequence_for<P...>()); };
  }
  // For the few whose first steps stay when a later one fails.
  Operation& SansTransaction() {
    FEnTransaction = false;
    return *this;
  }

 private:
  using Resultat = parametres::Valeur<std::conditional_t<std::is_void_v<R>, bool, R>>;

  auto Executer(parametres::Argument<P>... arguments) const {
    Resultat resultat{};
    void* const adresses[] = {&resultat, const_cast<parametres::Valeur<P>*>(&arguments)...};
    Appeler(adresses);
    if constexpr (!std::is_void_v<R>) return resultat;
  }

  template <typename Corps, std::size_t... I>
  static void Faire(const Corps& corps, void* const* adresses, std::index_sequence<I...>) {
    using namespace parametres;
    if constexpr (std::is_void_v<std::invoke_result_t<Corps, Argument<P>...>>) {
      static_assert(std::is_void_v<R> || std::same_as<R, IResultat>, "this operation answers a value");
      corps(static_cast<Argument<P>>(*static_cast<Valeur<P>*>(adresses[I + 1]))...);
    } else {
      static_assert(!std::is_void_v<R>, "a procedure answers nothing: throw what went wrong");
      *static_cast<Resultat*>(adresses[0]) =
          corps(static_cast<Argument<P>>(*static_cast<Valeur<P>*>(adresses[I + 1]))...);
    }
  }
};

struct IdentiteService {
  std::string_view Nom;
  TGuid Guid;
  Cardinal Visibilite = kClientBaseProduit;
  Integer AutorisationsSpeciales = 0;  // of each of its operations
};

// What every service interface derives from.
class TServiceInvocable {
 public:
  TServiceInvocable(TListeProxiesServicesInvocables& liste, IdentiteService identite)
      : ListeProxies(liste), Identite(identite) {}
  virtual ~TServiceInvocable() = default;
  TServiceInvocable(const TServiceInvocable&) = delete;

  std::shared_ptr<TProxyAutoServiceInvocable> Decrire() const;
  // The parameters of a call that came over the link; answers those that go back.
  Octets InvoquerLocalement(Integer indiceMethode, std::string_view donnees) const;

  TListeProxiesServicesInvocables& ListeProxies;
  const IdentiteService Identite;
  std::vector<OperationBase*> Operations;
};

// One each of whose operations must say what it asks of its callers, be it nothing.
class TServiceADroits : public TServiceInvocable {
 public:
  using TServiceInvocable::TServiceInvocable;
};

// Carries a call to the main server and waits for its answer; throws what was thrown there.
class IInvocateurService {
 public:
  virtual ~IInvocateurService() = default;
  virtual Octets Invoquer(const TGuid& service, Integer indiceMethode, Octets donnees,
                          Integer autorisationsSpeciales) = 0;
};

// The services of one base. An operation that has a body runs here, the others go to the invoker.
class TListeProxiesServicesInvocables : public IListeProxiesServices {
 public:
  // Without a base its services name no article and have no transactions.
  explicit TListeProxiesServicesInvocables(TBaseXi* base) : Base(base) {}

  // In place of the one that it had. The file that calls this includes declarer.h.
  template <typename I, typename... A>
  I& Declarer(A&... arguments) {
    return static_cast<I&>(DefinirProxy(std::make_unique<I>(*this, I::kIdentite, arguments...)));
  }
  // Throws "Service non recensé" when it has none.
  template <typename I>
  I& Acceder() const {
    return static_cast<I&>(AccederService(I::kIdentite.Guid));
  }
  TServiceInvocable& AccederService(const TGuid& service) const;
  bool ProxyRecense(const TGuid& service) const { return FProxies.contains(service); }
  const std::map<TGuid, TServiceInvocable*>& Services() const { return FProxies; }
  void Vider() override { FProxies.clear(); }

  // What a client of that type is told.
  std::vector<std::shared_ptr<TProxyAutoServiceInvocable>> TableauProxies(Cardinal typeDeClient) const;
  // Calls go there from now on. Services that were not published there are forgotten, except the local ones.
  void Relier(std::unique_ptr<IInvocateurService> invocateur,
              std::span<const std::shared_ptr<TProxyAutoServiceInvocable>> publies);
  IInvocateurService* Invocateur() const { return FInvocateur.get(); }

  TBaseXi* const Base;

 private:
  TServiceInvocable& DefinirProxy(std::unique_ptr<TServiceInvocable> service);

  std::vector<std::unique_ptr<TServiceInvocable>> FServices;  // forgotten ones too: a call may be waiting in them
  std::map<TGuid, TServiceInvocable*> FProxies;
  std::unique_ptr<IInvocateurService> FInvocateur;
};

// Acceder<IServiceSite>(base).ModifierNom(...): at the main server, or here in a trial and for the owner of the base.
const TListeProxiesServicesInvocables& ProxiesDe(const TBaseXi& base);
template <typename I>
I& Acceder(const TBaseXi& base) {
  return ProxiesDe(base).Acceder<I>();
}

// An error takes a transaction back; a result that is only a cancellation does not.
class ITransactionBase;
void CommitOuRollback(ITransactionBase& transaction, const IResultat& resultat);
