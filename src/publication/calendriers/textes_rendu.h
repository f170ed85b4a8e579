#pragma once

#include <string>
#include <string_view>

#include "application/langues/traductions.h"
#include "publication/calendriers/rendu_cours.h"

class TBaseXiCX;

inline constexpr Texte SupConstOptions{"SupConstOptions1", "Options"};  // of a class

// What stands before the name of a TD or an option.
enum class TypeParametreAffichage : std::uint8_t { PAI_Partition, PAI_Diplome };
using TypeParametresAffichage = EnsembleDe<TypeParametreAffichage>;

// Subjects and resources as a rendering asks for them. One that would have no text is told by its name.
namespace TImpChoixRendu {
std::string StrMatiereSelonRendu(const TBaseXiCX& base, Cardinal numero, const TRenduCoursCX::TypeRendu& rendu);
std::string StrEnseignantSelonRendu(const TBaseXiCX& base, Cardinal numero, const TRenduCoursCX::TypeRenduProf& rendu);
std::string StrRegroupementSelonRendu(const TBaseXiCX& base, Cardinal numero, const TRenduCoursCX::TypeRendu& rendu);
std::string StrSalleSelonRendu(const TBaseXiCX& base, Cardinal numero, const TRenduCoursCX::TypeRendu& rendu);
// A class, a TD or an option: all as the class is to be written, or each in its own way.
std::string StrDiplomeSelonRenduEtParams(const TBaseXiCX& base, Cardinal numero, const TRenduCoursCX::TypeRendu& rendu,
                                         const TypeParametresAffichage& parametres);
std::string StrDiplomeTDOptionSelonRenduEtParams(const TBaseXiCX& base, Cardinal numero, const TRenduCoursCX& rendu,
                                                 const TypeParametresAffichage& parametres);
}  // namespace TImpChoixRendu

// What tells somebody from all others, for people who read it.
namespace TCleUnique {
std::string StrEleve(const TBaseXiCX& base, Cardinal eleve, std::string_view separateur);
std::string StrRessource(const TBaseXiCX& base, Cardinal ressource, std::string_view separateur);
}  // namespace TCleUnique

namespace TEtablissement {
std::string StrNomEtablissementPrincipal(const TBaseXiCX& base);
std::string StrNumeroRNE(const TBaseXiCX& base, Cardinal etablissement);
}  // namespace TEtablissement

enum class TypologieAucun { Vide, Nommee };
std::string StrTypologieNumero(const TBaseXiCX& base, Cardinal typologie, TypologieAucun aucun);
std::string StrTypologieCours(const TBaseXiCX& base, Cardinal cours);

// How much an hour counts, in one of the ways that users choose: 1 as stored, 2 in minutes, 3 and 4 as a duration, 5 as
// a raw fraction, 6 as a reduced one ("1/2"), 7 its numerator, 8 its denominator, 9 and 10 as a decimal number. 0 is 6.
std::string StrPonderation(Cardinal valeur, Cardinal mode = 0);
enum class PonderationDefaut { Vide, Nommee };
std::string StrPonderationNumero(const TBaseXiCX& base, Cardinal ponderation, PonderationDefaut defaut,
                                 Cardinal mode = 0);
std::string StrPonderationCours(const TBaseXiCX& base, Cardinal cours, Cardinal mode = 0);
