#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "plateforme/types.h"

class TBaseXiCX;

// What users read of an article. Subjects: base.Matiere.StrMatiereNumero.

// What a text says of a resource. What stands in the second group counts for one kind only.
struct PartiesRessource {
  bool Code = false, Nom = false, NomComplet = false;
  bool Prenom = false, Civilite = false;  // "M. Dupont Marc"
  bool Classe = true, Partition = false;  // of a TD or an option: "<Première A> <Groupes> gr1"
  bool Groupe = false;                    // of a room: "B12 (Bâtiment B)"
  std::string_view Separateur = "-";      // between code, name and full name: "PREA - Première A"
};
// A teacher; a group, a class, a TD or an option; a room. The name stands there too when nothing else would. Empty for
// another kind.
std::string StrProfesseurNumero(const TBaseXiCX& base, Cardinal numero, const PartiesRessource& parties);
std::string StrPromotionNumero(const TBaseXiCX& base, Cardinal numero, const PartiesRessource& parties);
std::string StrSalleNumero(const TBaseXiCX& base, Cardinal numero, const PartiesRessource& parties);
// The same, written at the end of `texte`.
void StrProfesseurNumero(const TBaseXiCX& base, Cardinal numero, const PartiesRessource& parties, std::string& texte);
void StrPromotionNumero(const TBaseXiCX& base, Cardinal numero, const PartiesRessource& parties, std::string& texte);
void StrSalleNumero(const TBaseXiCX& base, Cardinal numero, const PartiesRessource& parties, std::string& texte);

// Single fields: they last as long as the article stays as it is.
namespace TRequetesVisuRessources {
std::string_view StrNomRessource(const TBaseXiCX& base, Cardinal ressource);
}  // namespace TRequetesVisuRessources
std::string_view IdentifiantRessourceNumero(const TBaseXiCX& base, Cardinal ressource);  // a blank when it is empty
std::string_view CiviliteRessource(const TBaseXiCX& base, Cardinal ressource);           // of a teacher
std::string_view NomCompletClasseNumero(const TBaseXiCX& base, Cardinal classe);         // of a TD or an option too
std::string_view LibelleSalleNumero(const TBaseXiCX& base, Cardinal salle);
std::string_view NomCiviliteNumero(const TBaseXiCX& base, Cardinal civilite);
std::string_view NomTypologieCoursNumero(const TBaseXiCX& base, Cardinal typologie);
std::string_view NomProgrammeNumero(const TBaseXiCX& base, Cardinal programme);
std::string_view StrMemoCoursNumero(const TBaseXiCX& base, Cardinal cours);
std::string_view IdentifiantEleveNumero(const TBaseXiCX& base, Cardinal eleve);
std::string_view NomEleveNumero(const TBaseXiCX& base, Cardinal eleve);

std::string NomPrenomEleveNumero(const TBaseXiCX& base, Cardinal eleve);
std::string DateNaissanceEleveNumero(const TBaseXiCX& base, Cardinal eleve);  // "05/09/1995", empty when not known
std::string AvecPrecision(std::string nom, std::string_view precision);       // "Aubin Zoé (05/09/1995)"
std::string ListeClassesDeLEleveNumero(const TBaseXiCX& base, Cardinal eleve, bool avecEt);  // "A, B et C"
std::string NomPartitionNumero(const TBaseXiCX& base, Cardinal partition);  // that of the options has one too

namespace TRequetesVisuLibelleHeure {
std::string StrPlace(const TBaseXiCX& base, Cardinal place, Cardinal duree = 0);  // "lun. 08h00", "lun. 08h00-09h30"
}  // namespace TRequetesVisuLibelleHeure

// Those of a teacher: base.DocumentJoint. A number that is no document throws EExceptionArticleInexistant.
namespace TDocumentJoint {
bool IlYAUnDocumentJointDeProfesseurEtNom(const TBaseXiCX& base, Cardinal professeur, std::string_view nom);
std::string CheminRelatifDocument(const TBaseXiCX& base, Cardinal document, bool avecRepertoireGenre);
std::int64_t TailleFichier(const TBaseXiCX& base, Cardinal document);
std::string StrNomDocument(const TBaseXiCX& base, Cardinal document);
Cardinal RangDocumentJoint(const TBaseXiCX& base, Cardinal document);  // of its file among all
}  // namespace TDocumentJoint

// A length in half places: " 1H30", "1 234H00". See ConvertirDureeEnChaine in domaine/temps/duree_places.h.
std::string ConvertirDureeEnChaineGroupee(const TBaseXiCX& base, Cardinal demiPlaces, std::string_view separateur = {});
