/*
 * Holds the letterhead: a picture, its size and five lines of text. The picture travels apart from
 * the other settings: SetBitmapLogo stores it and sends it on as an object under method 0, and
 * TraiterCommandeModification unpacks that object and calls SetBitmapLogo again. The other fields
 * go through the numbered list in Reglages. Section stores everything together, picture first.
 */
#include "domaine/parametres/etablissement_entete.h"

#include "fondation/serialisation/flux.h"

namespace {

constexpr Integer kMethodeBitmapLogo = 0;

// A week of courses, black on white: a BMP file of 32 x 32 points.
Octets LogoParDefaut() {
  // The points begin after 14 + 40 bytes of headers and two colours of 4 bytes, hence 62. A row of
  // 32 points at one bit each is 4 bytes and needs no padding, so the whole file takes 62 + 128 =
  // 190 bytes.
  constexpr Cardinal kCote = 32, kDebutPoints = 62;
  TBinaryFormatter bmp;
  bmp.WriteOctets("BM");
  for (const Cardinal valeur : {kDebutPoints + 4 * kCote, 0u, kDebutPoints}) bmp.Write(valeur);
  for (const Cardinal valeur : {40u, kCote, kCote, 0x00010001u, 0u, 4 * kCote, 0u, 0u, 0u, 0u}) bmp.Write(valeur);
  for (const Cardinal couleur : {0x00FFFFFFu, 0x00000000u}) bmp.Write(couleur);
  for (Cardinal ligne = 0; ligne < kCote; ++ligne) {
    constexpr std::array<Cardinal, 4> kCours = {0x808080FF, 0x80FF8080, 0x8080FF80, 0xFF808080};
    // Rows 0, 8, 16 and 24 are solid lines; the seven rows after each share one pattern.
    bmp.Write(ligne % 8 == 0 ? 0xFFFFFFFF : kCours[ligne / 8]);
  }
  return bmp.Prendre();
}

// Picture and size are reset together. A picture supplied by the caller keeps the size already
// set.
void RetablirLogoParDefaut(TypeParametresEtablissementEntete& v) {
  v.BitmapLogo = LogoParDefaut();
  v.Proportions = true;
  v.TailleR = v.TailleB = 84;  // the picture is square
}

}  // namespace

void TParametresEtablissementEntete::Initialiser() {
  FValeurs = {};
  RetablirLogoParDefaut(FValeurs);
}

void TParametresEtablissementEntete::SetBitmapLogo(Octets bitmap) {
  Modifier([&](TypeParametresEtablissementEntete& v) {
    if (bitmap.empty()) return RetablirLogoParDefaut(v);
    v.BitmapLogo = std::move(bitmap);
  });
  if (GestionLocale()) return;
  TDictionnaireParametres parametres;
  // Taken from FValeurs because `bitmap` has been moved from by now, and because an empty argument
  // has become the default picture.
  parametres.Ajouter(std::make_shared<TParametreObject>(std::make_shared<TFluxSerialisable>(FValeurs.BitmapLogo)));
  FPersistance->NetModifier(*this, kMethodeBitmapLogo, parametres);
}

void TParametresEtablissementEntete::TraiterCommandeModification(Integer methode,
                                                                 const TDictionnaireParametres& parametres) {
  if (methode != kMethodeBitmapLogo) return TParametresCX::TraiterCommandeModification(methode, parametres);
  const TObject objet = parametres.Get<TObject>("");
  const auto* flux = dynamic_cast<const TFluxSerialisable*>(objet.get());
  // A null object and one of another class both end here, before anything is changed.
  if (!flux) throw EInvalidCast("TFluxSerialisable", objet ? objet->NomClasse() : "NIL");
  SetBitmapLogo(flux->Contenu);
}

void TParametresEtablissementEntete::Reglages(FluxReglages& flux, TypeParametresEtablissementEntete& v) const {
  flux(1, v.AfficherLeLogo);
  flux(2, v.TailleB);
  flux(3, v.TailleR);
  flux(4, v.AfficherLeTexte);
  flux(5, v.Proportions);
  flux(6, v.AffichageADroite);
  flux(7, v.AffichageCadre);
  flux(8, v.AlignementTexte);
  for (std::size_t i = 0; i < v.Texte.size(); ++i) {
    // Six numbers for each line of text: 9 to 14 for the first, 33 to 38 for the last. Number 0
    // belongs to the picture. Lines without a font of their own leave their third number unused,
    // so the others keep their places.
    const Integer ligne = 9 + 6 * static_cast<Integer>(i);
    flux(ligne, v.Texte[i]);
    flux(ligne + 1, v.AutorisationTexte[i]);
    if (i < v.Police.size()) flux(ligne + 2, v.Police[i]);
    flux.Comme<Integer>(ligne + 3, "", v.Height[i]);
    flux.Comme<Integer>(ligne + 4, "", v.Style[i]);
    flux(ligne + 5, v.Couleur[i]);
  }
}

void TParametresEtablissementEntete::Section(FluxParametres& flux, TypeParametresEtablissementEntete& v) const {
  // Reading starts from an empty buffer, so a record without a picture leaves the one in v alone.
  // When writing, the copy is simply moved back.
  Octets bitmap = flux.EnLecture() ? Octets() : v.BitmapLogo;
  flux.Flux(bitmap);
  if (!bitmap.empty()) v.BitmapLogo = std::move(bitmap);
  flux(v.AfficherLeLogo, v.TailleB, v.TailleR, v.AfficherLeTexte, v.Proportions, v.AffichageADroite, v.AffichageCadre,
       v.AlignementTexte);
  for (std::size_t i = 0; i < v.Texte.size(); ++i) {
    std::string sansPolice;  // every line has room for a font
    // For lines past the second, the font read is dropped and an empty one is written.
    std::string& police = i < v.Police.size() ? v.Police[i] : sansPolice;
    flux(v.Texte[i], v.AutorisationTexte[i], police, v.Height[i], v.Style[i], v.Couleur[i]);
  }
}
