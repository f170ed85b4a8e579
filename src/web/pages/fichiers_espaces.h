#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "domaine/web/types_http.h"

template <typename... Espaces>
constexpr std::uint8_t EnsembleEspaces(Espaces... espaces) {
  return static_cast<std::uint8_t>(((1u << espaces) | ...));
}
inline constexpr std::uint8_t kTousLesEspaces = 0xFF;
inline constexpr std::uint8_t kSansAccueil = kTousLesEspaces & ~EnsembleEspaces(HttpEspace_Accueil);
inline constexpr std::uint8_t kEspacesOrdinaires =
    kSansAccueil & ~EnsembleEspaces(HttpMobile_Enseignants, HttpMobile_Etudiants);

// A file of the browser client.
struct TypeFichierEspaces {
  std::string_view NomFichier;  // below "wwwroot"
  std::uint8_t Espaces = 0;     // whose pages load it
  std::string_view Media = {};
  std::string_view Progression = {};  // "false": it does not advance the progress bar
};

// All of them: pages load theirs in this order. Their names stand in pages that browsers keep, and in other programs.
inline constexpr auto kFichiersEspaces = std::to_array<TypeFichierEspaces>({
    {"css/ObjetMessageInformatif-62945.css", kTousLesEspaces, "", "false"},
    {"script/ObjetsGraphiques/ObjetMessageInformatif-61771.js", kTousLesEspaces, "", "false"},
    {"images/css/Ombre-61586.css", kEspacesOrdinaires, "screen"},
    {"Espace/css/Impression-52430.css", kEspacesOrdinaires, "print"},
    {"Produit/css/ObjetFenetreStyle-54892.css", kSansAccueil, "screen"},
    {"xsl/enseignant.xsl"},
    {"xsl/diplome.xsl"},
    {"xsl/salle.xsl"},
    {"xsl/etudiant.xsl"},
    {"images/coche_rouge.png"},
    {"images/Ferie.png"},
    {"images/FerieIE6.png"},
    {"images/Ferie_IT.png"},
    {"images/FerieIE6_IT.png"},
    {"images/CroixFermeture.png"},
    {"images/BtnPrecedent.png"},
    {"images/BtnSuivant.png"},
    {"images/CurseurVertical.png"},
    {"images/MessageConfirmation.png"},
    {"images/MessageInformation.png"},
    {"images/logoorsolen_20.gif"},
    {"images/LogoOrsolen.png"},
    {"images/fle_bas.gif"},
    {"images/EtatEnEchec.png"},
    {"images/EtatNonPlacable.png"},
    {"images/EtatNonPlace.png"},
    {"images/EtatPlace.png"},
    {"images/VerrouRouge.png"},
    {"favicon.ico"},
    {"curseurs/CurseurDetailCours.cur"},
    {"curseurs/CurseurKRTRessource.cur"},
    {"curseurs/CurseurPinceauRouge.cur"},
    {"curseurs/CurseurPeriodeCloturee.cur"},
    {"curseurs/CurseurPeriodeCloturee_IT.cur"},
    {"images/Ombre.png"},
    {"images/precedent.png"},
    {"images/precedent-inactif.png"},
    {"images/suivant.png"},
    {"images/suivant-inactif.png"},
    {"images/AfficherPromoPlusTD.png"},
    {"images/AfficherTDPlusPromo.png"},
    {"images/AfficherTDPlusLien.png"},
    {"images/Zoom.png"},
    {"images/PostIt.png"},
    {"images/coche_grise.png"},
    {"images/coche_verte.png"},
    {"images/FicheCours.png"},
    {"images/fleche_bas.png"},
    {"images/fleche_droite.png"},
    {"images/fleche_bas_blanc.png"},
    {"images/fleche_droite_blanc.png"},
    {"images/fleche_haut.png"},
    {"images/CadenaFermeBlanc.png"},
    {"images/CadenaFermeNoir.png"},
    {"images/CadenaOuvertBlanc.png"},
    {"images/CadenaOuvertNoir.png"},
    {"images/iCalDownload.png"},
    {"images/ListeSupprimer.png"},
    {"images/ListeSupprimerInactif.png"},
    {"images/Programme.png"},
    {"images/ProgrammeEtDocJoint.png"},
    {"images/AppelFait.png"},
    {"images/attendre.gif"},
    {"images/VerrouPeriodeActiveGris.png"},
    {"images/AideActive_Petit.png"},
    {"images/ImprimerActif_Petit.png"},
    {"images/ImprimerInactif_Petit.png"},
    {"images/Mobile.png"},
    {"images/TelephonePortable.png"},
    {"images/SeDeconnecter.png"},
    {"images/ValiderInactif_Petit.png"},
    {"images/ValiderActif_Petit.png"},
    {"images/Telecharger.png"},
    {"images/Trombone.png"},
    {"images/Trombone_Blanc.png"},
    {"mobile/images/BoutonDroit.png"},
    {"mobile/images/BoutonGauche.png"},
    {"mobile/images/Droit.png"},
    {"mobile/images/Attendre.gif"},
    {"mobile/images/fond vierge.png"},
    {"mobile/images/home_button.png"},
    {"mobile/images/retour_button.png"},
    {"Espace/script/Librairie-63076.js", kTousLesEspaces},
    {"Espace/script/CommunProduit-79881.js", kTousLesEspaces},
    {"Espace/script/Accueil-78076.js", EnsembleEspaces(HttpEspace_Accueil)},
    {"Espace/script/Enseignant-79881.js", EnsembleEspaces(HttpEspace_Enseignants)},
    {"Espace/script/Etudiant-78076.js", EnsembleEspaces(HttpEspace_Etudiants)},
    {"Espace/script/Invite-78076.js", EnsembleEspaces(HttpEspace_Invites)},
    {"Espace/script/KRT-78076.js", EnsembleEspaces(HttpEspace_KRT)},
    {"mobile/script/Etudiant-78076.js", EnsembleEspaces(HttpMobile_Etudiants)},
    {"mobile/script/Enseignant-78076.js", EnsembleEspaces(HttpMobile_Enseignants)},
    {"Espace/css/Accueil-64799.css", EnsembleEspaces(HttpEspace_Accueil)},
    {"Espace/css/Enseignant-65120.css", EnsembleEspaces(HttpEspace_Enseignants)},
    {"Espace/css/Etudiant-64799.css", EnsembleEspaces(HttpEspace_Etudiants)},
    {"Espace/css/Invite-64799.css", EnsembleEspaces(HttpEspace_Invites)},
    {"Espace/css/KRTStyle-64799.css", EnsembleEspaces(HttpEspace_KRT)},
    {"mobile/css/Etudiant-64799.css", EnsembleEspaces(HttpMobile_Etudiants)},
    {"mobile/css/Enseignant-64799.css", EnsembleEspaces(HttpMobile_Enseignants)},
});

// What the build found in these files.
struct TypeEmpreinteFichier {
  std::int32_t Taille;
  std::string_view Md5;
};
extern const std::array<TypeEmpreinteFichier, kFichiersEspaces.size()> kEmpreintesFichiersEspaces;
