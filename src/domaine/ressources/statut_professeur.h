#pragma once

#include "domaine/table.h"
#include "types/collections/ensemble.h"

struct TypeStatutProfesseur {
  static constexpr TypeDomaine kAnneeDeService = TypeDomaine::Intervalle(1, 41);

  Cardinal Ident = 0;
  std::string Nom;  // 30 characters
  // The service that is due, and its parts.
  Integer Quotite = 0, T1 = 0, T2Forfait = 0, T3 = 0;
  bool Defaut = false;
  Integer QuotiteHebdomadaire = 3500, MaxT1ParSemaine = 0, MaxT1ParCycle = 0;
  TypeDomaine DomaineApplication = kAnneeDeService;
};

// Under which terms teachers are employed.
class TXiStatutProfesseur : public TXiCX<TypeStatutProfesseur> {
 public:
  explicit TXiStatutProfesseur(TBaseXiCX& base);

  Cardinal NumeroArticleDeNom(std::string_view nom) const { return FIndexParNom.Trouver(nom); }
  Cardinal NumeroDefaut() const { return FIndexParDefaut.Trouver(true); }

  // T2 in proportion to T1; 0 for no status, and for one without T1.
  double ValeurCoefficient(Cardinal numero) const;
  Integer ValeurT2Theorique(Cardinal numero, Integer quotiteT1) const;
  Integer ValeurT2(Cardinal numero) const;
  // The status whose coefficient, taken 10000 times, is nearest; 0 when 0 is nearer still.
  Cardinal StatutProfesseurParCoefficient(double valeur) const;

  // That of a teacher whose status is not known any more.
  Cardinal NumeroParDefaut() const override { return StatutProfesseurParCoefficient(4887); }

  // Those that every base has stay as they are.
  void AjouterPreExistants(Cardinal numero) { FArticlesPreExistants.Add(numero); }
  bool EstModifiable(Cardinal numero) const override { return !FArticlesPreExistants.Contains(numero); }
  bool EstSupprimable(Cardinal numero) const override { return !FArticlesPreExistants.Contains(numero); }
  void Vider() override;

  IndexUnique<&R::Nom> FIndexParNom{*this};
  IndexMultiple<&R::Defaut> FIndexParDefaut{*this};

 protected:
  void ApresLecture(R& statut, ContexteLecture& contexte) const override;

 private:
  EnsembleCardinal FArticlesPreExistants;
};
