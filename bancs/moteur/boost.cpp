#include <boost/multi_index/composite_key.hpp>
#include <boost/multi_index/hashed_index.hpp>
#include <boost/multi_index/member.hpp>
#include <boost/multi_index/ordered_index.hpp>
#include <boost/multi_index_container.hpp>

#include "donnees.h"

namespace {

using namespace boost::multi_index;

struct Ligne : Lien {
  Cardinal Numero = 0;
};

template <auto Champ>
using Cle = member<Lien, std::remove_reference_t<decltype(Lien().*Champ)>, Champ>;

using Conteneur = multi_index_container<
    Ligne, indexed_by<hashed_unique<member<Ligne, Cardinal, &Ligne::Numero>>, hashed_unique<Cle<&Lien::Ident>>,
                      ordered_non_unique<composite_key<Ligne, Cle<&Lien::NumeroRessource>, Cle<&Lien::NumeroCours>>>,
                      ordered_non_unique<composite_key<Ligne, Cle<&Lien::NumeroCours>, Cle<&Lien::Genre>,
                                                       Cle<&Lien::NumeroRessource>>>>>;

// Without transactions: a change is taken back by its contrary.
class Boost : public Moteur {
 public:
  void Charger(const Donnees& donnees) override {
    FLignes.get<0>().reserve(donnees.liens.size() + 1);
    FLignes.get<1>().reserve(donnees.liens.size() + 1);
    for (const Lien& lien : donnees.liens) FLignes.insert({lien, lien.Ident});
  }
  std::uint64_t ParNumero(Cardinal numero) override { return FLignes.get<0>().find(numero)->NumeroRessource; }
  std::uint64_t ParIdent(Cardinal ident) override { return FLignes.get<1>().find(ident)->NumeroRessource; }
  std::uint64_t LiensDuCours(Cardinal cours) override {
    std::uint64_t somme = 0;
    const auto [debut, fin] = FLignes.get<3>().equal_range(std::make_tuple(cours));
    for (auto ligne = debut; ligne != fin; ++ligne) somme += Poids(*ligne);
    return somme;
  }
  std::uint64_t LiensDeRessource(Cardinal ressource) override {
    std::uint64_t somme = 0;
    const auto [debut, fin] = FLignes.get<2>().equal_range(std::make_tuple(ressource));
    for (auto ligne = debut; ligne != fin; ++ligne) somme += Poids(*ligne);
    return somme;
  }
  std::uint64_t ToutParcourir() override {
    std::uint64_t somme = 0;
    for (const Ligne& ligne : FLignes) somme += Poids(ligne);
    return somme;
  }
  void CreerEtAnnuler(const Lien& lien) override {
    Ligne ligne{lien, static_cast<Cardinal>(FLignes.size()) + 1};
    ligne.Ident = ligne.Numero;
    FLignes.erase(FLignes.insert(ligne).first);
  }
  void ModifierEtAnnuler(Cardinal numero, Cardinal ressource) override {
    const auto place = FLignes.get<0>().find(numero);
    const Cardinal avant = place->NumeroRessource;
    FLignes.modify(place, [ressource](Ligne& ligne) { ligne.NumeroRessource = ressource; });
    FLignes.modify(place, [avant](Ligne& ligne) { ligne.NumeroRessource = avant; });
  }
  void DetruireEtAnnuler(Cardinal numero) override {
    const auto place = FLignes.get<0>().find(numero);
    const Ligne ligne = *place;
    FLignes.erase(place);
    FLignes.insert(ligne);
  }

 private:
  Conteneur FLignes;
};

}  // namespace

std::unique_ptr<Moteur> CreerBoost() { return std::make_unique<Boost>(); }
