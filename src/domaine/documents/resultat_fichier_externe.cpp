/*
 * Gives the outcome of a file action its text, throws it as an exception and carries it through
 * serialisation. The outcome travels as a number, which is also the position of its text.
 */
#include "domaine/documents/resultat_fichier_externe.h"

#include "application/langues/traductions.h"

namespace {

// In the order of the enumeration: CRFEX_FichierVerrouille is 3 and finds the fourth text.
constexpr std::array<Texte, 10> kComptesRendus = {
    Texte{"ResultatFichierExterne_OK", "Succès"},
    Texte{"ResultatFichierExterne_ErreurIndetermine", "Erreur indéterminée"},
    Texte{"ResultatFichierExterne_FichierInexistant", "Le fichier externe n'existe pas dans la base"},
    Texte{"ResultatFichierExterne_FichierVerrouille", "Le fichier externe est utilisé par un autre processus"},
    Texte{"ResultatFichierExterne_FichierDesynchroniseBase",
          "Le fichier physique est desynchronisé des informations de la base"},
    Texte{"ResultatFichierExterne_ErreurCopieFlux", "Erreur de copie de flux"},
    Texte{"ResultatFichierExterne_ArticleInexistant", "L'article n'existe pas dans la base"},
    Texte{"ResultatFichierExterne_ErreurCreationRepertoire", "Erreur lors de la création des répertoires"},
    Texte{"ResultatFichierExterne_ErreurRenommage", "Erreur lors du renommage du fichier physique"},
    Texte{"ResultatFichierExterne_ErreurSuppression", "Erreur lors de la suppression du fichier physique"}};

}  // namespace

// Indexes without a check, so the value must stay below the table's size; DeserialiserTout sees to
// that for values it reads.
std::string TResultatFichierExterne::GetMessage() const { return kComptesRendus[FCompteRendu](); }

void TResultatFichierExterne::RaiseException(TypeCompteRenduActionFichierExterne compteRendu) {
  ::DeclencherException(std::make_shared<TResultatFichierExterne>(compteRendu));
}

// The base part goes first and the number after it; DeserialiserTout must read in the same order.
void TResultatFichierExterne::SerialiserTout(IFormatter& formatter, FormatSerialisation format) const {
  TResultat::SerialiserTout(formatter, format);
  formatter.Write(Cardinal{FCompteRendu});
}

void TResultatFichierExterne::DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) {
  TResultat::DeserialiserTout(lecteur, format);
  const auto lu = lecteur.Read<Cardinal>();
  // A number without a text, such as 10, becomes the undetermined error, so it still counts as an
  // error.
  FCompteRendu =
      lu < kComptesRendus.size() ? static_cast<TypeCompteRenduActionFichierExterne>(lu) : CRFEX_ErreurIndetermine;
}
