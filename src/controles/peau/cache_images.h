#pragma once

#include <map>
#include <memory>
#include <string>

#include "controles/peau/images.h"

// Pictures that are loaded or made once.
class TGestionCacheImages {
 public:
  static std::string Cle(std::string_view nom, ClasseGraphique classe = ClasseGraphique::TQoPngImage) {
    return CleImage(classe, nom);
  }
  // It makes the picture of that key, in place of a resource.
  void AjouterTraitement(const std::string& cle, std::unique_ptr<TTraitementImage> traitement);
  QImage GetImage(std::string_view nom, ClasseGraphique classe = ClasseGraphique::TQoPngImage);
  void OublierImagesDaltoniennes();  // when that mode changes

 private:
  std::map<std::string, std::unique_ptr<TTraitementImage>> FTraitements;
  std::map<std::string, QImage> FImages;
};

// The pictures of timetables, once at the start: which have a colour-blind variant, which are a letter on a square.
void DeclarerRessourcesDaltoniennes();
void InitTraitementsImage(TGestionCacheImages& cache);
