#pragma once

#include <random>

#include "domaine/base_xi.h"
#include "liaison/services/descripteurs.h"
#include "liaison/services/service.h"

// An operation with its arguments, whatever their types.
struct AppelTire {
  const OperationBase* Operation;
  std::string Nom;                             // "IServiceSite.Creer"
  std::string Texte;                           // the arguments, for whoever reads a failure
  std::vector<std::shared_ptr<void>> Valeurs;  // the place of the result first
  std::map<std::string, void*> Parametres;
  TCardinalDynArray IdentsCours;                     // of the courses that it names
  const TXiClientServeur_* PremiereTable = nullptr;  // of the first article that it names
  bool ParElement = false;                           // it takes an option, and each element has its own transaction

  template <typename T>
  const T& Valeur(const std::string& nom) const {
    return *static_cast<const T*>(Parametres.at(nom));
  }
  IResultat Appeler() const;
};

// Draws arguments from the declaration of an operation alone. Most make sense, and name articles that have to do with
// each other; one call in four has some that no honest client would send.
class Tirage {
 public:
  explicit Tirage(unsigned graine) : Hasard(graine) {}

  Cardinal Nombre(std::size_t limite) { return static_cast<Cardinal>(Hasard() % limite); }
  bool UneFoisSur(Cardinal fois) { return Nombre(fois) == 0; }
  // The numbers are those of the service's base.
  AppelTire Appel(const TServiceInvocable& service, const OperationBase& operation);

  std::mt19937 Hasard;

 private:
  template <typename T>
  T Parmi(const std::vector<T>& valeurs) {
    return valeurs[Nombre(valeurs.size())];
  }
  bool Hostile() { return FHostile && UneFoisSur(3); }

  std::string Remplir(const Codec& codec, const TInfoParametreServiceInvocable& info, void* valeur);
  std::string RemplirOctet(const Codec& codec, void* valeur);
  std::string RemplirArticle(const TXiClientServeur_& table, void* article);
  template <typename T>
  std::string RemplirTableau(void* valeur, const auto& tirer);

  const TXiClientServeur_* Table(const TSerialisateurParametre& forme) const;
  Cardinal Numero(const TXiClientServeur_* table, std::string_view nom);
  Cardinal NumeroExistant(const TXiClientServeur_& table);
  void Retenir(const TXiClientServeur_& table, Cardinal numero);
  Cardinal Entier(std::string_view nom);
  double Reel(double origine);
  std::string Texte();
  TypeDomaine Semaines();

  AppelTire FAppel;
  const TBaseXiCX* FBase = nullptr;
  bool FHostile = false;
  std::optional<TypeDomaine> FSemaines;               // the last ones of this call
  std::size_t FLongueur = 1;                          // of the arrays of this call
  std::map<std::string, TCardinalDynArray> FVoisins;  // by table: Idents met lately, and those around them
};
