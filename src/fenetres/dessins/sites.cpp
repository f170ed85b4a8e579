/*
 * Paints cells that name sites beside their colours, with a triangle for one site or with squares
 * for a list. For a list, the names and signs are first turned into pieces, the pieces are
 * measured to find where the row starts, and they are then drawn from left to right. Measuring and
 * drawing share the same width function, so the two must change together.
 */
#include "fenetres/dessins/sites.h"

#include <QPainterPath>
#include <algorithm>
#include <string>
#include <vector>

#include "application/langues/textes_communs.h"
#include "plateforme/valeur_provisoire.h"
#include "types/graphisme/contraste.h"

namespace {

constexpr Texte RS_SiteIncoherent{"EcrCoursAffSiteAucunAvecIncohérence", "Aucun (sites incohérents)"};

constexpr int kMargeDesSites = 2;
constexpr int kPlaceDuCarre = 13;

void PeindreTriangle(TCanvas& canvas, const QRectF& place, TColor couleur) {
  QPainterPath triangle(place.bottomLeft());
  triangle.lineTo(place.center().x(), place.top());
  triangle.lineTo(place.bottomRight());
  canvas.fillPath(triangle, canvas.Couleur(couleur));
}

// A name, or a sign between names.
struct MorceauDeSites {
  std::string Texte;
  const TColor* Couleur = nullptr;  // of its square
  bool Signe = false;               // all that follows goes with it when it finds no room
};

// The text about disagreeing sites wins when both options are set.
std::string TexteSansSite(const CarresDeSites& carres) {
  return carres.AvecTxtIncoherence ? RS_SiteIncoherent() : carres.AvecTexteSiVide ? SupConstAucun() : "";
}

// Two named sites A and B with chevrons give five pieces: the opening sign, A, the comma, B and
// the closing sign. The pieces point at the colours inside the span, which must therefore outlive
// them.
std::vector<MorceauDeSites> MorceauxDe(std::span<const TypeNomEtCouleur> sites, const CarresDeSites& carres) {
  const bool chevrons = carres.AvecChevrons && !sites.empty() &&
                        std::ranges::none_of(sites, [](const TypeNomEtCouleur& site) { return site.Nom.empty(); });
  std::vector<MorceauDeSites> morceaux;
  if (chevrons) morceaux.push_back({"<< "});
  for (const TypeNomEtCouleur& site : sites) {
    // Comparing addresses finds the first site, which has no comma before it.
    if (&site != sites.data()) morceaux.push_back({.Texte = ", ", .Signe = true});
    morceaux.push_back(site.Nom.empty()
                           ? MorceauDeSites{TexteSansSite(carres)}
                           : MorceauDeSites{site.Nom, carres.PeindreCouleurSite ? &site.Couleur : nullptr});
  }
  if (chevrons) morceaux.push_back({.Texte = ">> ", .Signe = true});
  return morceaux;
}

int LargeurDe(TCanvas& canvas, const MorceauDeSites& morceau) {
  return (morceau.Couleur ? kPlaceDuCarre : 0) + canvas.TextWidth(morceau.Texte);
}

// In a cell 100 wide with pieces of 60, 36 pixels are free, so a centred row starts 2 + 18 pixels
// from the left. A row that is too long would have a negative indent; it starts at the left margin
// instead, and its beginning stays visible.
int DebutDesSites(TCanvas& canvas, const TRect& rect, std::span<const MorceauDeSites> morceaux, int format) {
  int libre = rect.Width() - 2 * kMargeDesSites;
  for (const MorceauDeSites& morceau : morceaux) libre -= LargeurDe(canvas, morceau);
  const int retrait = (format & Qt::AlignHCenter) != 0 ? libre / 2 : (format & Qt::AlignRight) != 0 ? libre : 0;
  return rect.Left + kMargeDesSites + std::max(retrait, 0);
}

TRect PlaceDuCarre(const TRect& rect, int x, bool grille) {
  if (grille) return {x, rect.Top + 1, x + 7, rect.Bottom - 1};
  // Three pixels at least stay free above and below: a cell 20 high gets a square 13 high,
  // starting 3 below its top.
  const int hauteur = std::min(rect.Height() - 2 * 3, 13), haut = rect.Top + (rect.Height() - hauteur) / 2;
  return {x + kPlaceDuCarre - 10, haut, x + kPlaceDuCarre - 2, haut + hauteur};
}

void PeindreCarre(TCanvas& canvas, const TRect& place, int limite, TColor couleur) {
  // A contrasting rectangle goes first and the colour one pixel inside it, which leaves an
  // outline. Both stop at the limit, so a square never leaves its cell on the right.
  const ValeurProvisoire pinceau(canvas.Brush.Color, CouleurTexteContrastee(DepuisQt(canvas.Couleur(couleur))));
  canvas.FillRect({place.Left, place.Top, std::min(place.Right, limite), place.Bottom});
  canvas.Brush.Color = couleur;
  canvas.FillRect({place.Left + 1, place.Top + 1, std::min(place.Right - 1, limite), place.Bottom - 1});
}

}  // namespace

void AfficherSiteAvecTriangleCouleur(const TXiSite& sites, TCanvas& canvas, const TRect& rect, std::string_view chaine,
                                     const TriangleDeSite& triangle) {
  canvas.FillRect(rect);
  // With the triangle in front, it covers pixels 3 to 11 and the text starts at 15.
  const int debut = rect.Left + (triangle.PeindreCouleurSite && triangle.CouleurAvantChaine ? 15 : 5);
  canvas.DrawText({debut, rect.Top, rect.Right, rect.Bottom}, chaine, Qt::AlignVCenter | Qt::TextSingleLine);
  const int hauteur = rect.Height();
  if (!triangle.PeindreCouleurSite || hauteur < 5) return;

  // Up to 14 high, the triangle fills the cell but for a pixel above and below. Above that it
  // stays 8 or 9 high: a cell of 20 has a margin of 6 and a triangle of 8.
  const int marge = hauteur <= 14 ? 1 : (hauteur - 8) / 2;
  const QRectF place(triangle.CouleurAvantChaine ? debut - 12 : debut + canvas.TextWidth(chaine) + 4, rect.Top + marge,
                     8, hauteur - (hauteur <= 14 ? 2 : std::max(2 * marge, 7)));
  // The clip and the smoothing below end with the restore.
  canvas.save();
  canvas.setClipRect(EnQt(rect), Qt::IntersectClip);
  canvas.setRenderHint(QPainter::Antialiasing);
  // One pixel larger on each side, the white triangle forms a border around the coloured one.
  PeindreTriangle(canvas, place.adjusted(-1, -1, 1, 1), clWhite);
  PeindreTriangle(canvas, place, sites.GetColCouleur(triangle.NumeroSitePourCouleur));
  canvas.restore();
}

void AfficherSitesAvecCarreCouleur(TCanvas& canvas, const TRect& rect, std::span<const TypeNomEtCouleur> sites,
                                   const CarresDeSites& carres) {
  canvas.FillRect(rect);
  const bool grille = carres.GenreAffichage == TypeGenreAffichageSites::GA_Grille;
  const std::vector<MorceauDeSites> morceaux = MorceauxDe(sites, carres);
  int x = DebutDesSites(canvas, rect, morceaux, grille ? int{Qt::AlignHCenter} : carres.Options);
  for (const MorceauDeSites& morceau : morceaux) {
    const int fin = x + LargeurDe(canvas, morceau);
    // A sign without room ends the row, so no comma is left hanging before a name that could not
    // follow.
    if (morceau.Signe && fin >= rect.Right) return;
    if (morceau.Couleur) {
      PeindreCarre(canvas, PlaceDuCarre(rect, x, grille), rect.Right, *morceau.Couleur);
      x += kPlaceDuCarre;
    }
    // The horizontal alignment is already in x; applying it again would shift each piece within
    // the rest of the cell.
    canvas.DrawText({x, rect.Top, rect.Right, rect.Bottom}, morceau.Texte,
                    (carres.Options & Qt::AlignVertical_Mask) | Qt::TextSingleLine);
    x = fin;
  }
}

void AfficherSiteAvecCarreCouleur(TCanvas& canvas, const TRect& rect, const TypeNomEtCouleur& site,
                                  const CarresDeSites& carres) {
  AfficherSitesAvecCarreCouleur(canvas, rect, {&site, 1}, carres);
}

void AfficherSiteAvecCarreCouleur(const TXiSite& sites, TCanvas& canvas, const TRect& rect, Cardinal site,
                                  const CarresDeSites& carres) {
  // Site 0 gets colour 0 without a lookup, but its name is still asked for.
  AfficherSiteAvecCarreCouleur(canvas, rect, {sites.GetNom(site), site == 0 ? 0 : sites.GetColCouleur(site)}, carres);
}
