#include "donnees.h"

namespace {

struct Reference {
  Cardinal Ident = 0;
};
class TXiReference : public TXiClientServeur<Reference> {
 public:
  explicit TXiReference(std::string_view classe) : TXiClientServeur(Declare<R>(classe).champ("Ident", &R::Ident)) {}
};

class TXiLien : public TXiClientServeur<Lien> {
 public:
  TXiLien()
      : TXiClientServeur(Declare<R>("TXiLien", "LIEN")
                             .champ("Ident", &R::Ident)
                             .ref("NumeroRessource", &R::NumeroRessource, "Ressources", Nul::Interdit)
                             .ref("NumeroCours", &R::NumeroCours, "Cours", Nul::Interdit)
                             .champ("Genre", &R::Genre)
                             .champ("DomaineRelation", &R::DomaineRelation)) {}

  IndexMultiple<&R::NumeroRessource, &R::NumeroCours> FIndexParRessourceEtCours{*this};
  IndexMultiple<&R::NumeroCours, &R::Genre, &R::NumeroRessource> FIndexParCoursGenreEtRessource{*this};
};

class Tables : public Moteur {
 public:
  void Charger(const Donnees& donnees) override {
    for (Cardinal i = 1; i <= donnees.cours; ++i) FCours.CreerArticle({i});
    for (Cardinal i = 1; i <= donnees.ressources; ++i) FRessources.CreerArticle({i});
    Lecteur lecteur(donnees.image);
    for (ContexteLecture contexte; !lecteur.Fini();) FLiens.ChargerArticle(lecteur, contexte);
    FLiens.FIndexParRessourceEtCours.Ordre().Preparer();
    FLiens.FIndexParCoursGenreEtRessource.Ordre().Preparer();
  }
  std::uint64_t ParNumero(Cardinal numero) override { return FLiens.Get(numero).NumeroRessource; }
  std::uint64_t ParIdent(Cardinal ident) override { return FLiens.Get(FLiens.IdentEnNumero(ident)).NumeroRessource; }
  std::uint64_t LiensDuCours(Cardinal cours) override {
    std::uint64_t somme = 0;
    for (const Cardinal numero : FLiens.FIndexParCoursGenreEtRessource.Egaux(cours)) somme += Poids(FLiens.Get(numero));
    return somme;
  }
  std::uint64_t LiensDeRessource(Cardinal ressource) override {
    std::uint64_t somme = 0;
    for (const Cardinal numero : FLiens.FIndexParRessourceEtCours.Egaux(ressource)) somme += Poids(FLiens.Get(numero));
    return somme;
  }
  std::uint64_t ToutParcourir() override {
    std::uint64_t somme = 0;
    for (const Cardinal numero : FLiens.Numeros()) somme += Poids(FLiens.Get(numero));
    return somme;
  }
  void CreerEtAnnuler(const Lien& lien) override {
    FLiens.InitTransaction();
    if (FLiens.Creer([&](Lien& neuf) { neuf = lien; }) == 0) throw std::runtime_error("refused");
    FLiens.AnnulerTransaction();
  }
  void ModifierEtAnnuler(Cardinal numero, Cardinal ressource) override {
    FLiens.InitTransaction();
    Lien lien = FLiens.Get(numero);
    lien.NumeroRessource = ressource;
    FLiens.ModifierCS(numero, lien);
    FLiens.AnnulerTransaction();
  }
  void DetruireEtAnnuler(Cardinal numero) override {
    FLiens.InitTransaction();
    FLiens.DetruireCS(numero);
    FLiens.AnnulerTransaction();
  }

 private:
  TXiReference FCours{"Cours"}, FRessources{"Ressources"};
  TXiLien FLiens;
  std::vector<std::string> FManquantes = RelierTables({&FCours, &FRessources, &FLiens});
};

}  // namespace

std::unique_ptr<Moteur> CreerTables() { return std::make_unique<Tables>(); }
