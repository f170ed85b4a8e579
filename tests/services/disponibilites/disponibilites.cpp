#include "services/disponibilites/disponibilites.h"

#include <random>

#include "tests/services/cours/banc_proprietes.h"

namespace {

struct Disponibilites : BancProprietes {
  // "10-11[1] 12-15[1..2]"
  std::string lignes(Cardinal numero, TypeGenreDisponibilite genre = GRDisponibilite) const {
    std::map<Cardinal, std::string> textes;
    for (const Cardinal ligne : base.DisponibiliteCours.FIndexParNumeroArticleEtGenre.Lister(numero, genre)) {
      const TypeDisponibilite& r = base.DisponibiliteCours.Get(ligne);
      textes[r.PlaceDebut] += fmt::format("{}-{}{}", r.PlaceDebut, r.PlaceFin, r.DomaineDisponibilite.EnChaine());
    }
    std::string texte;
    for (const auto& [place, ligne] : textes) texte += (texte.empty() ? "" : " ") + ligne;
    return texte;
  }
  IResultat ajoute(Cardinal numero, Cardinal premierJour, Cardinal dernierJour, Cardinal debut, Cardinal fin) {
    return s.AjouterUneDisponibilite(numero, GRDisponibilite, De(1, 1), premierJour, dernierJour, debut, fin, resultat);
  }

  const Cardinal cours = fixe(De(1, 10), {ada});
  TypeResultatModificationDisponibilite resultat = RMI_Partielle;
};

TEST_F(Disponibilites, RowsAreCutAndJoined) {
  s.AjouterDisponibilite(cours, 12, 20, De(2, 2), GRDisponibilite);
  s.AjouterDisponibilite(cours, 10, 15, De(1, 1), GRDisponibilite);
  EXPECT_EQ(lignes(cours), "10-11[1] 12-15[1..2] 16-20[2]");
  s.AjouterDisponibilite(cours, 8, 13, De(1, 1), GRVoeu);
  EXPECT_EQ(lignes(cours, GRVoeu), "8-9[1]");
  s.EnleverDisponibilite(cours, 0, 30, De(1, 1), GRDisponibilite);
  EXPECT_EQ(lignes(cours), "12-20[2]");
  s.SupprimerDisponibilitesDuGenre(cours, GRDisponibilite);
  EXPECT_EQ(lignes(cours) + lignes(cours, GRVoeu), "8-9[1]");
}

TEST_F(Disponibilites, RowsOfAResourceEqualAModelOfCells) {
  constexpr Cardinal kPlaces = 12;
  std::mt19937 hasard(104);
  const auto jusqua = [&](Cardinal nombre) { return static_cast<Cardinal>(hasard() % nombre); };
  using Cases = std::array<std::array<TypeDomaine, kPlaces>, 2>;
  Cases modele{};
  for (int pas = 0; pas < 400; ++pas) {
    const auto genre = static_cast<TypeGenreDisponibilite>(jusqua(2));
    const Cardinal debut = jusqua(kPlaces), fin = debut + jusqua(kPlaces - debut);
    const TypeDomaine semaines = TypeDomaine::DepuisInt64(jusqua(8) << 1);
    const bool ajout = jusqua(2);
    (ajout ? AjouterDisponibiliteRessource : EnleverDisponibiliteRessource)(c, ada, genre, {{debut, fin}}, semaines);
    for (Cardinal place = debut; place <= fin; ++place) {
      modele[genre][place] = ajout ? modele[genre][place] | semaines : modele[genre][place] - semaines;
      modele[GRVoeu][place] -= modele[GRDisponibilite][place];
    }
    Cases lues{};
    for (const Cardinal numero : base.DisponibiliteRessource.NumerosArticlesDArticleNumero(ada)) {
      const TypeDisponibilite& r = base.DisponibiliteRessource.Get(numero);
      ASSERT_FALSE(r.DomaineDisponibilite.EstVide());
      ASSERT_TRUE(r.PlaceDebut == 0 || modele[r.Genre][r.PlaceDebut - 1] != r.DomaineDisponibilite) << "not joined";
      for (Cardinal place = r.PlaceDebut; place <= r.PlaceFin; ++place) {
        ASSERT_TRUE(std::exchange(lues[r.Genre][place], r.DomaineDisponibilite).EstVide()) << "shared place";
      }
    }
    ASSERT_TRUE(lues == modele) << "step " << pas;
  }
}

TEST_F(Disponibilites, DaysBecomePlacesOfTheFather) {
  const Cardinal dans = scinde(cours, De(1, 4)).first;
  inacheve = true;
  EXPECT_EQ(ajoute(dans, 3, 1, 2, 5), nullptr);
  EXPECT_EQ(resultat, RMI_OK);
  ajoute(dans, 1, 2, 2, 5);
  ajoute(dans, 3, 4, 0, 19);
  EXPECT_EQ(lignes(cours), "22-25[1] 42-45[1] 60-99[1]");
  EXPECT_EQ(lignes(dans), "");
}

TEST_F(Disponibilites, WhatLiesOutsideTheGridIsRefused) {
  EXPECT_REFUS(ajoute(cours, 0, 0xFFFFFFFF, 0, 1), kContexte);
  EXPECT_REFUS(ajoute(cours, 0, 0, 0, 20), kContexte);
  EXPECT_REFUS(ajoute(cours, 0, 0, 5, 4), kContexte);
  EXPECT_REFUS(s.AjouterDisponibilite(cours, 0, nulle, kAnnee, GRVoeu), kContexte);
  EXPECT_REFUS(s.EnleverDisponibilite(cours, 3, 2, kAnnee, GRVoeu), kContexte);
}

TEST_F(Disponibilites, AnArrayCountsWhatWasDoneAndWhatIsProtected) {
  const Cardinal protege = fixe(De(1, 10), {bob}), passe = fixe(De(20, 21), {bob});
  s.ModifierProtection(protege, TypeProtectionAcces::AccesProtege, lui);
  verrouille(De(20, 21));
  Cardinal traites = 0, partiels = 0, proteges = 0;
  EXPECT_NE(s.AjouterUneDisponibiliteDuTableau({cours, protege, passe}, GRVoeu, kAnnee, 0, 0, 0, 1, traites, partiels,
                                               proteges, OOT_ContinuerSiErreur),
            nullptr);
  EXPECT_EQ(std::tuple(traites, partiels, proteges), std::tuple(1, 0, 1));
  EXPECT_NE(s.EnleverUneDisponibiliteDuTableau({cours, protege, passe}, GRVoeu, kAnnee, 0, 0, 0, 1, traites, partiels,
                                               proteges, OOT_ContinuerSiErreur),
            nullptr);
  EXPECT_EQ(std::tuple(traites, partiels, proteges), std::tuple(1, 0, 2));
}

}  // namespace
