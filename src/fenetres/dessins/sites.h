// Only the product's other programs use it.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "controles/socle/canvas.h"
#include "domaine/referentiel/site.h"
#include "domaine/ressources/ressource_ex.h"

// Cells that show sites with their colours. Each is filled with the brush first, and leaves the canvas as it was.

struct TriangleDeSite {
  bool PeindreCouleurSite = true;
  Cardinal NumeroSitePourCouleur = 0;
  bool CouleurAvantChaine = true;
};
void AfficherSiteAvecTriangleCouleur(const TXiSite& sites, TCanvas& canvas, const TRect& rect, std::string_view chaine,
                                     const TriangleDeSite& triangle);

enum class TypeGenreAffichageSites : std::uint8_t {
  GA_Liste,
  GA_Grille,  // centred, with bars in the place of squares
};
struct CarresDeSites {
  bool AvecTexteSiVide = false;     // for an empty name, which stands for no site
  bool AvecTxtIncoherence = false;  // that text, saying that the sites do not agree
  bool PeindreCouleurSite = true;
  bool AvecChevrons = false;  // around the names, unless one is empty
  TypeGenreAffichageSites GenreAffichage = TypeGenreAffichageSites::GA_Liste;
  int Options = Qt::AlignVCenter;  // where the names stand, as for TCanvas::DrawText
};
void AfficherSitesAvecCarreCouleur(TCanvas& canvas, const TRect& rect, std::span<const TypeNomEtCouleur> sites,
                                   const CarresDeSites& carres);
void AfficherSiteAvecCarreCouleur(TCanvas& canvas, const TRect& rect, const TypeNomEtCouleur& site,
                                  const CarresDeSites& carres);
void AfficherSiteAvecCarreCouleur(const TXiSite& sites, TCanvas& canvas, const TRect& rect, Cardinal site,
                                  const CarresDeSites& carres);
