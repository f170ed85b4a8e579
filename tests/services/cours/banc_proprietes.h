#pragma once

#include "tests/services/cours/banc_familles.h"

// With two users of one group, of whom `moi` is connected, and the answers of array operations as text.
struct BancProprietes : BancFamilles {
  static constexpr auto kContexte = "Contexte d'appel incorrect", kDroits = "Droits insuffisants",
                        kHorsDomaine = "La modification demandée est inefficace sur le domaine",
                        kEchec = "Erreur sur traitement comptabilisée dans les Echecs";

  BancProprietes() { connecte(moi); }

  Cardinal copieDe(const std::string& nom, Cardinal original, Cardinal groupe) {
    return base.CopieUtilisateur.Creer([&](auto& r) {
      r.Nom = nom;
      r.NoOriginal = original;
      r.NoCopieGroupe = groupe;
    });
  }
  Cardinal groupeDe(const std::string& nom, Cardinal original) {
    return base.CopieGroupeUtilisateur.Creer([&](auto& r) {
      r.Nom = nom;
      r.NoOriginal = original;
    });
  }
  void connecte(Cardinal copieUtilisateur) {
    utilisateur.Numero = base.CopieUtilisateur.Get(copieUtilisateur).NoOriginal;
  }
  TCardinalDynArray fils(Cardinal pere) const { return base.RelationParenteCours.ListeFils(pere); }
  // The one that takes place in that week.
  const TypeCours& enSemaine(Cardinal cours, Cardinal semaine) const {
    for (const Cardinal numero : FilsOuCoursSeul(base, cours)) {
      if (base.Cours.Get(numero).DomaineCours.Contient(semaine)) return base.Cours.Get(numero);
    }
    throw std::logic_error("no session in that week");
  }

  const Cardinal scolarite = groupeDe("Scolarité", 90);
  const Cardinal moi = copieDe("Moi", 91, scolarite), lui = copieDe("Lui", 92, scolarite);
  TCardinalDynArray dest;
};

#define EXPECT_REFUS(appel, message) \
  EXPECT_THAT(refus([&]() -> IResultat { return appel; }), testing::HasSubstr(message))
