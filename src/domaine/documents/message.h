#pragma once

#include "fondation/valeurs/ensemble_de.h"
#include "moteur/fichiers/net_formatter.h"

// Letters and SMS: what their templates and the messages sent have in common. Records keep these values as Integers,
// whatever another program put there.

enum TypeGenreIndividuMessage : std::uint8_t { GIM_Enseignant, GIM_Etudiant, GIM_Parent };
using TypeGenresIndividuMessage = EnsembleDe<TypeGenreIndividuMessage>;
// Where the numbers of these people are looked up: see refGenre.
inline std::vector<std::string> TablesIndividus() { return {"TXiRessource", "TXiEleve", "TXiResponsable"}; }

enum TypeCategorieMessage : std::uint8_t { CM_MotDePasse, CM_Divers, CM_Absence };
using TypeCategoriesMessage = EnsembleDe<TypeCategorieMessage>;

enum TypeOptionVisibiliteMessage : std::uint8_t { OVM_Etudiants };
using TypeOptionsVisibiliteMessage = EnsembleDe<TypeOptionVisibiliteMessage>;

// Who made the template: a user, or this program for a purpose of its own.
enum TypeOrigineCreationLettreType : std::uint8_t {
  OCLT_Utilisateur,
  OCLT_Pre_EnsMotDePasse,
  OCLT_Pre_EtuReleveAbs,
  OCLT_Pre_ParReleveAbs
};
enum TypeOrigineCreationSMSType : std::uint8_t { OCSMST_Utilisateur, OCSMST_Expl_EnsBonneRentree };

// PQO_KRT to PQO_CX: the products that send messages.
using TypeProduitMessage = TypeProduitOrsolen;
using TypeProduitsMessage = EnsembleDe<TypeProduitMessage>;
// Throws ERangeError for another product.
void VerifierProduitsMessage(const TypeProduitsMessage& produits);

// As users read them; empty for other values.
std::string GenreIndividuMessageEnLibelle(Integer genre);
std::string CategorieMessageEnLibelle(Integer categorie);
std::string OrigineCreationLettreTypeEnLibelle(Integer origine);
std::string OrigineCreationSMSTypeEnLibelle(Integer origine);
std::string OptionsVisibiliteMessageEnLibelle(Integer options);

constexpr Integer OptionsVisibiliteMessageEnCardinal(const TypeOptionsVisibiliteMessage& options) {
  return options.Contient(OVM_Etudiants) ? 1 : 0;
}
constexpr TypeOptionsVisibiliteMessage CardinalEnOptionsVisibiliteMessage(Integer options) {
  return options == 1 ? TypeOptionsVisibiliteMessage{OVM_Etudiants} : TypeOptionsVisibiliteMessage{};
}
