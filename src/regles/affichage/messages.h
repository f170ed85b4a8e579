// Only the product's other programs use it.
#pragma once

#include <string>
#include <string_view>

#include "domaine/documents/message.h"
#include "plateforme/types.h"

class TBaseXiCX;

// What users read of letters, SMS and the people who get them.

namespace TRequetesVisuMessage {

std::string LibelleLettreTypeNumero(const TBaseXiCX& base, Cardinal lettre, bool avecTexteSiVide);  // "Supprimé"
std::string NomFichierLettreTypeNumero(const TBaseXiCX& base, Cardinal lettre);
std::string_view LibelleSMSTypeNumero(const TBaseXiCX& base, Cardinal sms);
std::string_view PNSMIDSMSEnvoyeNumero(const TBaseXiCX& base, Cardinal sms);
std::string_view TelephoneSMSEnvoyeNumero(const TBaseXiCX& base, Cardinal sms);
std::string CategorieLettreTypeNumero(const TBaseXiCX& base, Cardinal lettre);
std::string CategorieLettreEnvoyeeNumero(const TBaseXiCX& base, Cardinal lettre);
std::string CategorieSMSTypeNumero(const TBaseXiCX& base, Cardinal sms);

struct PartiesIndividu {
  bool Prenom = false, Civilite = false;  // "M. Dupont Marc"
};
std::string NomIndividuNumeroEtGenre(const TBaseXiCX& base, Cardinal numero, TypeGenreIndividuMessage genre,
                                     PartiesIndividu parties = {});
std::string NomPrenomIndividuNumeroEtGenre(const TBaseXiCX& base, Cardinal numero, TypeGenreIndividuMessage genre);

}  // namespace TRequetesVisuMessage

// Of a guardian, without blanks around.
namespace TRequetesVisuResponsable {

std::string_view Adresse1(const TBaseXiCX& base, Cardinal responsable);
std::string_view Adresse2(const TBaseXiCX& base, Cardinal responsable);
std::string_view Adresse3(const TBaseXiCX& base, Cardinal responsable);
std::string_view Adresse4(const TBaseXiCX& base, Cardinal responsable);
std::string Adresses(const TBaseXiCX& base, Cardinal responsable);  // the four on one line
std::string_view CodePostal(const TBaseXiCX& base, Cardinal responsable);
std::string_view Ville(const TBaseXiCX& base, Cardinal responsable);
std::string_view Pays(const TBaseXiCX& base, Cardinal responsable);
std::string_view Civilite(const TBaseXiCX& base, Cardinal responsable);
std::string CiviliteNom(const TBaseXiCX& base, Cardinal responsable);
std::string CivilitePrenomsNom(const TBaseXiCX& base, Cardinal responsable);
std::string NomPrenoms(const TBaseXiCX& base, Cardinal responsable);
// By name: "Léa Durand  (Première A), Paul Durand".
std::string ListeEtudiants(const TBaseXiCX& base, Cardinal responsable, bool avecPromotion);

}  // namespace TRequetesVisuResponsable
