#include "regles/ressources/liens.h"

#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/parametres/configuration.h"
#include "domaine/ressources/liens_partie.h"
#include "regles/ressources/controles.h"
#include "services/ressources/ressources.h"

using enum TypeGenreRessource;

namespace {

TypeListeGenreRessource GenresDesExtremites(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2) {
  return {base.Ressource.Get(ressource1).Genre, base.Ressource.Get(ressource2).Genre};
}

// Who creates TDs links them too.
void ExigerDroitsSurLien(const TServiceCX& c, TypeListeGenreRessource genres, Geste geste) {
  if (genres.Contient(Classe)) c.Exiger(TypeDroit::ModificationDeDiplome);
  if (!genres.Contient(TD) && !genres.Contient(Option)) return;
  if (geste != Geste::Creation || !c.ALeDroit(TypeDroit::CreationDeTD)) c.Exiger(TypeDroit::ModificationDeTD);
}

bool PartagentDesEleves(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2) {
  TCardinalDynArray eleves1, eleves2;
  return base.RelationRessourceEleve.RessourcesOntDesElevesCommuns(ressource1, ressource2, eleves1, eleves2);
}

void ExigerLienPossible(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2, bool avecUneClasse) {
  using TRequetesRessources::NumeroMere;
  if (ressource1 == ressource2) Refuser<TResultatBaseCreationImpossible>(&base.LiensPartie);
  const bool memeMere = NumeroMere(base, ressource1) == NumeroMere(base, ressource2);
  if (memeMere ? avecUneClasse : !PartagentDesEleves(base, ressource1, ressource2)) {
    Refuser<TResultatBaseLiensPartieEntreClasseEtTDOption>();
  }
  const TypeControleLien verdict = ControlerLienRessources(base, ressource1, ressource2);
  VerifierContexte(verdict != TypeControleLien::GenreIncorrect);
  if (verdict == TypeControleLien::DejaLiees) Refuser<TResultatBaseIncompatibiliteAffiliationLiensPartie>();
  if (verdict == TypeControleLien::CoursEnConflit) Refuser<TResultatBaseIncompatibiliteKrtLiensPartie>();
  if (verdict == TypeControleLien::Invalide) Refuser<TResultatBaseCreationImpossible>(&base.LiensPartie);
}

void FixerObligation(TBaseXiCX& base, Cardinal lien, bool obligatoire) {
  Champ(base.LiensPartie, &TypeLiensPartie::Obligatoire)(lien, obligatoire);
}

// 0 when they were linked already.
Cardinal Lier(TServiceCX& c, Cardinal ressource1, Cardinal ressource2, bool obligatoire) {
  TBaseXiCX& base = c.Base;
  const TypeListeGenreRessource genres = GenresDesExtremites(base, ressource1, ressource2);
  ExigerDroitsSurLien(c, genres, Geste::Creation);
  ExigerLienPossible(base, ressource1, ressource2, genres.Contient(Classe));
  if (genres.Contient(Option)) obligatoire = false;
  if (const Cardinal present = LienPartieEntreRessources(base, ressource1, ressource2)) {
    if (obligatoire) FixerObligation(base, present, true);
    return 0;
  }
  return base.LiensPartie.Creer([&](TypeLiensPartie& lien) {
    lien.Obligatoire = obligatoire;
    lien.NumeroRessource1 = ressource1;
    lien.NumeroRessource2 = ressource2;
  });
}

void Delier(TServiceCX& c, Cardinal ressource1, Cardinal ressource2, bool memeObligatoire) {
  TBaseXiCX& base = c.Base;
  ExigerDroitsSurLien(c, GenresDesExtremites(base, ressource1, ressource2), Geste::Suppression);
  const Cardinal lien = LienPartieEntreRessources(base, ressource1, ressource2, Extremites::Toutes);
  if (lien != 0 && (memeObligatoire || !base.LiensPartie.Get(lien).Obligatoire)) base.LiensPartie.DetruireCS(lien);
}

// `genre`: only the links with both ends of that kind.
void ImposerSiElevesCommuns(TBaseXiCX& base, const TCardinalDynArray& liens,
                            std::optional<TypeGenreRessource> genre = {}) {
  for (const Cardinal numero : liens) {
    const auto [ident, obligatoire, ressource1, ressource2] = base.LiensPartie.Get(numero);
    if (obligatoire) continue;
    if (genre && GenresDesExtremites(base, ressource1, ressource2) != TypeListeGenreRessource{*genre}) continue;
    if (PartagentDesEleves(base, ressource1, ressource2)) FixerObligation(base, numero, true);
  }
}

}  // namespace

void RendreObligatoiresLiensDeClasse(TBaseXiCX& base, Cardinal classe) {
  if (!base.Ressource.Get(classe).LiensSelonEleves) return;
  ImposerSiElevesCommuns(base, ListeLiensPartieDeClasse(base, classe), TD);
  if (!base.ParametresConfiguration->LienSelonAutresClasses) return;
  ImposerSiElevesCommuns(base, ListeLiensPartieDeRessource(base, classe), Classe);
}

void RendreObligatoiresLiensEntreMeres(TBaseXiCX& base) {
  ImposerSiElevesCommuns(base, ListeLiensPartieEntreClassesDifferentes(base));
}

void RendreFacultatifs(TBaseXiCX& base, const TCardinalDynArray& liens) {
  for (const Cardinal lien : liens) FixerObligation(base, lien, false);
}

void DefinirLiensDesRessources(IServiceRessource& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;

  s.AjouterLien = [&c](Cardinal ressource1, Cardinal ressource2, bool obligatoire, Cardinal& cree) {
    cree = Lier(c, ressource1, ressource2, obligatoire);
  };
  s.AjouterLiensAvecTableauRessources = [&](Cardinal ressource, const TCardinalDynArray& autres, Cardinal& nombre,
                                            TypeOptionOperationTableau option, bool obligatoire) {
    base.Ressource.VerifierReference(ressource, false);
    return c.Tableau(base.Ressource, autres, option, [&](Cardinal autre) {
      Lier(c, ressource, autre, obligatoire);
      ++nombre;
    });
  };

  s.ModifierObligatoireLiensEntreLesRessources = [&base](Cardinal ressource1, Cardinal ressource2, bool obligatoire) {
    for (const Cardinal ressource : {ressource1, ressource2}) base.Ressource.VerifierReference(ressource, false);
    FixerObligation(base, LienPartieEntreRessources(base, ressource1, ressource2), obligatoire);
  };
  s.TransformerLiensFacultatifsEnObligatoirePourPartiesAvecElevesCommuns = [&base] {
    for (const Cardinal classe : ListeRessourcesDuGenreParCode(base, Classe)) {
      RendreObligatoiresLiensDeClasse(base, classe);
    }
    if (base.ParametresConfiguration->LienSelonAutresClasses) RendreObligatoiresLiensEntreMeres(base);
  };
  s.TransformerLiensObligatoiresEnFacultatifs = [&base] {
    RendreFacultatifs(base, base.LiensPartie.NumerosArticles());
  };

  s.SupprimerLien = std::bind_front(Delier, std::ref(c));
  s.SupprimerLiensTableau = [&](Cardinal ressource, const TCardinalDynArray& autres, bool memeObligatoire,
                                TypeOptionOperationTableau option) {
    base.Ressource.VerifierReference(ressource, false);
    return c.Tableau(base.Ressource, autres, option,
                     [&](Cardinal autre) { Delier(c, ressource, autre, memeObligatoire); });
  };
  s.SupprimerTousLesLiens = [&](Cardinal ressource, bool memeObligatoire, TypeOptionOperationTableau option) {
    base.Ressource.VerifierReference(ressource, false);
    const TCardinalDynArray liees = ListeRessourcesLieesParLiensPartie(base, ressource);
    return liees.empty() ? nullptr : s.SupprimerLiensTableau(ressource, liees, memeObligatoire, option);
  };
}
