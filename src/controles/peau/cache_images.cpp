/*
 * Keeps one copy of each picture under a key built from its class and name. GetImage makes the
 * picture on the first request, with the treatment registered for that key if there is one, else
 * from the graphic resources. InitTraitementsImage registers the treatments that write a letter on
 * a coloured background, and DeclarerRessourcesDaltoniennes declares the names whose cached copies
 * OublierImagesDaltoniennes drops later.
 */
#include "controles/peau/cache_images.h"

#include "application/langues/traductions.h"
#include "controles/peau/dessins.h"

namespace {

// Cut from the front of a translation key to get the picture's name:
// "ApplicationCXImageLettrePauses" gives "Pauses". A key in the table must therefore start with
// it.
constexpr std::string_view kDebutCleLettre = "ApplicationCXImageLettre";

struct ImageLettre {
  Texte lettre;  // its key ends with the name of the picture
  // Name of the picture under the letter, loaded when the letter's picture is made.
  std::string_view fond;
  int taille;
  TColor couleur;
};

constexpr ImageLettre kImagesLettres[] = {
    {Texte{"ApplicationCXImageLettreCoursCumulable", "C"}, "CarreBlanc16", 9, clBlack},
    {Texte{"ApplicationCXImageLettreCoursFixe", "F"}, "CarreOrange16", 9, clWhite},
    {Texte{"ApplicationCXImageLettreCoursMobile", "M"}, "CarreBlanc16", 9, clBlack},
    {Texte{"ApplicationCXImageLettreCoursVariable", "V"}, "CarreMarron16", 9, clWhite},
    {Texte{"ApplicationCXImageLettreJoursFeries", "F"}, "DiagFicheCoursBlanc", 7, clRed},
    {Texte{"ApplicationCXImageLettrePauseDejeuner", "D"}, "DiagFicheCoursMarron", 7, clWhite},
    {Texte{"ApplicationCXImageLettrePauses", "P"}, "DiagFicheCoursMarron", 7, clWhite},
    {Texte{"ApplicationCXImageLettreIncompatibiliteMatiere", "I"}, "DiagFicheCoursBleuClair", 7, clBlack},
    {Texte{"ApplicationCXImageLettreIntercours", "I"}, "DiagFicheCoursMarron", 7, clWhite},
    {Texte{"ApplicationCXImageLettreIncompatibiliteSite", "S"}, "DiagFicheCoursRose", 7, clWhite},
    {Texte{"ApplicationCXImageLettreMaximumHoraireRessourceJour", "J"}, "DiagFicheCoursJaune", 7, clBlack},
    {Texte{"ApplicationCXImageLettreMaximumHoraireMatiereJour", "J"}, "DiagFicheCoursBleuClair", 7, clBlack},
    {Texte{"ApplicationCXImageLettreMaximumHoraireRessourceHebdo", "H"}, "DiagFicheCoursJaune", 7, clBlack},
    {Texte{"ApplicationCXImageLettreMaximumHoraireMatiereHebdo", "H"}, "DiagFicheCoursBleuClair", 7, clBlack},
    {Texte{"ApplicationCXImageLettreMaximumJoursParAn", "A"}, "DiagFicheCoursMauve", 7, clBlack},
    {Texte{"ApplicationCXImageLettreMaximumJoursParSemaine", "S"}, "DiagFicheCoursMauve", 7, clBlack},
    {Texte{"ApplicationCXImageLettreMaximumDemiJourParSemaine", "D"}, "DiagFicheCoursMauveDemi", 7, clBlack},
    {Texte{"ApplicationCXImageLettreGroupeSalle", "G"}, "DiagFicheCoursBlanc", 9, clBlack},
    {Texte{"ApplicationCXImageLettreCoursCumulable12Encadrer", "C"}, "CarreBlanc12", 8, clBlack},
    {Texte{"ApplicationCXImageLettreCoursFixe12Encadrer", "F"}, "CarreOrange12", 8, clWhite},
    {Texte{"ApplicationCXImageLettreCoursMobile12Encadrer", "M"}, "CarreBlanc12", 8, clBlack},
    {Texte{"ApplicationCXImageLettreCoursVariable12Encadrer", "V"}, "CarreMarron12", 8, clWhite},
};

}  // namespace

void TGestionCacheImages::AjouterTraitement(const std::string& cle, std::unique_ptr<TTraitementImage> traitement) {
  FTraitements[cle] = std::move(traitement);
  // Without this, a picture already made for the key would go on being returned in place of the
  // new treatment's.
  FImages.erase(cle);
}

QImage TGestionCacheImages::GetImage(std::string_view nom, ClasseGraphique classe) {
  const std::string cle = Cle(nom, classe);
  // A new key gets a null image here, which stands for "not made yet". A name without a resource
  // is cached too, as the small transparent image that ChargerGraphiqueRessource returns for it.
  QImage& image = FImages[cle];
  if (image.isNull()) {
    const auto traitement = FTraitements.find(cle);
    image =
        traitement == FTraitements.end() ? ChargerGraphiqueRessource(classe, nom) : traitement->second->Traitement();
  }
  return image;
}

void TGestionCacheImages::OublierImagesDaltoniennes() {
  // Other pictures stay. The dropped ones are loaded again on the next GetImage, under the mode in
  // force then.
  std::erase_if(FImages, [](const auto& image) { return CleDaltonienDeclaree(image.first); });
}

void DeclarerRessourcesDaltoniennes() {
  for (const std::string_view nom : NomsImagesAVarianteDaltonienne()) {
    // Declared for this class only: the same name asked for with another class keeps its ordinary
    // colours.
    DeclarerRessourceDaltonien(ClasseGraphique::TQoPngImage, nom);
  }
}

void InitTraitementsImage(TGestionCacheImages& cache) {
  for (const auto& [lettre, fond, taille, couleur] : kImagesLettres) {
    // The letter is translated now, not when the picture is made. Calling this function again
    // replaces the treatments and drops the pictures they had made.
    cache.AjouterTraitement(TGestionCacheImages::Cle(lettre.cle.substr(kDebutCleLettre.size())),
                            std::make_unique<TTraitementImageEcriture>(
                                ClasseGraphique::TQoPngImage, std::string(fond), TraduireCle(lettre.cle),
                                TFont{.Size = taille, .Color = couleur, .Style = kGras}));
  }
}
