/*
 * Turns the numbers stored in letters and SMS into words for users, and checks which products may
 * appear in them. Each label function hands its own table to LibelleDe, which uses the number as a
 * position and answers an empty string outside the table.
 */
#include "domaine/documents/message.h"

#include <span>

#include "application/langues/traductions.h"
#include "types/erreurs.h"

namespace {

// The position is the enumerator's value: GIM_Parent is 2 and finds "Parent". A new enumerator
// needs its label at the same place.
constexpr std::array<Texte, 3> kGenresIndividuMessage = {Texte{"Type_GenreIndividuMessage_Enseignant", "Enseignant"},
                                                         Texte{"Type_GenreIndividuMessage_Etudiant", "Etudiant"},
                                                         Texte{"Type_GenreIndividuMessage_Parent", "Parent"}};
constexpr std::array<Texte, 3> kCategoriesMessage = {Texte{"SupCourrierModeleMotDePasse", "Mot de passe"},
                                                     Texte{"SupCourrierModeleDivers", "Divers"},
                                                     Texte{"Type_CategorieMessage_Absence", "Absence"}};
// The last two share one text: the origins for students and for guardians differ only by
// recipient.
constexpr std::array<Texte, 4> kOriginesLettreType = {
    Texte{"Type_OrigineCreationLettreType_Utilisateur", "Utilisateur"},
    Texte{"Type_OrigineCreationLettreType_MotDePasse", "Mot de passe"},
    Texte{"Type_OrigineCreationLettreType_ReleveAbsences", "Relevé d'absences"},
    Texte{"Type_OrigineCreationLettreType_ReleveAbsences", "Relevé d'absences"}};
constexpr std::array<Texte, 2> kOriginesSMSType = {Texte{"Type_OrigineCreationSMSType_Utilisateur", "Utilisateur"},
                                                   Texte{"Type_OrigineCreationSMSType_BonneRentree", "Bonne rentrée"}};
constexpr Texte RS_VisiblePourEtudiants{"Type_OptionVisibiliteMessage_Etudiants", "Etudiants"};

// The sign is tested before the cast, which would turn -1 into a huge position. With three labels,
// 2 gives the last one and 3 an empty string.
std::string LibelleDe(std::span<const Texte> libelles, Integer valeur) {
  return valeur >= 0 && valeur < std::ssize(libelles) ? libelles[static_cast<std::size_t>(valeur)]() : std::string();
}

}  // namespace

std::string GenreIndividuMessageEnLibelle(Integer genre) { return LibelleDe(kGenresIndividuMessage, genre); }
std::string CategorieMessageEnLibelle(Integer categorie) { return LibelleDe(kCategoriesMessage, categorie); }
std::string OrigineCreationLettreTypeEnLibelle(Integer origine) { return LibelleDe(kOriginesLettreType, origine); }
std::string OrigineCreationSMSTypeEnLibelle(Integer origine) { return LibelleDe(kOriginesSMSType, origine); }
// Compares the whole number instead of testing a bit, as CardinalEnOptionsVisibiliteMessage does:
// 3 gives an empty string.
std::string OptionsVisibiliteMessageEnLibelle(Integer options) {
  return options == 1 ? RS_VisiblePourEtudiants() : std::string();
}

// Whatever remains after removing the permitted products is foreign. An empty set leaves nothing
// and passes.
void VerifierProduitsMessage(const TypeProduitsMessage& produits) {
  if (!(produits - TypeProduitsMessage{PQO_KRT, PQO_VESPALIS, PQO_CX}).EstVide()) {
    throw ERangeError("Valeur hors limites");
  }
}
