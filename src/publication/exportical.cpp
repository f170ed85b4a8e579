/*
 * Turns resources or students into iCalendar texts, and on demand into files. GenererFluxICAL
 * first settles which resources each calendar draws on, then has a RedactionIcal write it;
 * GenererICAL calls it for one subject at a time and names the file after that subject.
 * FOptions.EstEleve decides throughout whether a number means a student or a resource, so one
 * export cannot mix them.
 */
#include "publication/exportical.h"

#include "plateforme/fichiers.h"
#include "publication/redactionical.h"
#include "publication/textesrendu.h"
#include "regles/textes.h"
#include "types/chaine.h"
#include "types/dates.h"

std::string TExportIcalCX::StrCle(Cardinal sujet) const {
  return FOptions.EstEleve ? TCleUnique::StrEleve(FBase, sujet, " ") : TCleUnique::StrRessource(FBase, sujet, " ");
}

std::string TExportIcalCX::Identifiant(Cardinal sujet) const {
  return std::string(FOptions.EstEleve ? IdentifiantEleveNumero(FBase, sujet)
                                       : IdentifiantRessourceNumero(FBase, sujet));
}

std::vector<CalendrierIcal> TExportIcalCX::GenererFluxICAL(const TCardinalDynArray& sujets,
                                                           const TypeOptionsFiltreCours& filtre,
                                                           Deploiement deploiement) const {
  TypeRessourcesParGrille grilles;
  if (FOptions.EstEleve) {
    for (const Cardinal eleve : sujets) {
      // One grid for each student, with the resources he attends over the exported weeks; `filtre`
      // and `deploiement` count for resources only.
      grilles.push_back({0, eleve, RessourcesEleveSurDomaine(FBase, eleve, FOptions.Domaine)});
    }
  } else {
    grilles = RessourcesParGrilleDeRessources(FBase, sujets, filtre, deploiement);
  }
  std::vector<CalendrierIcal> calendriers;
  for (const TypeRessourceGrille& grille : grilles) {
    const Cardinal sujet = grille.NumeroRessourcePrincipale;
    if (sujet == 0) continue;
    std::string nom = StrCle(sujet);
    // A student's calendar names its resources too: key "K" with resources "A" and "B" gives "K
    // (A, B)".
    if (FOptions.EstEleve && !grille.RessourcesUtiles.empty()) {
      std::string ressources;
      for (const Cardinal ressource : grille.RessourcesUtiles) {
        ressources.append(ressources.empty() ? "" : ", ").append(TCleUnique::StrRessource(FBase, ressource, " "));
      }
      nom.append(" (").append(ressources).append(")");
    }
    RedactionIcal redaction(FBase, FOptions, FMaintenant, {sujet, Identifiant(sujet), StrCle(sujet), nom});
    CalendrierIcal calendrier = redaction.Rediger(grille.RessourcesUtiles);
    // An empty calendar is dropped only if the options ask for it, so the result may be shorter
    // than `sujets`.
    if (!calendrier.EstVide || !FOptions.IgnorerCalendrierVide) calendriers.push_back(std::move(calendrier));
  }
  return calendriers;
}

bool TExportIcalCX::GenererICAL(const TCardinalDynArray& sujets, const TypeOptionsFiltreCours& filtre,
                                const std::filesystem::path& repertoire, const NomsFichiers& noms) const {
  std::error_code erreur;
  std::filesystem::create_directories(repertoire, erreur);
  // Decides alone whether the export can go on; the error code above merely keeps
  // create_directories from throwing.
  if (!std::filesystem::is_directory(repertoire, erreur)) return false;
  for (const Cardinal sujet : sujets) {
    for (const CalendrierIcal& calendrier : GenererFluxICAL({sujet}, filtre, Deploiement::AvecParties)) {
      RemplacerFichier(repertoire / NomFichierGenere(sujet, noms), calendrier.Texte);
    }
  }
  return true;
}

std::string TExportIcalCX::NomFichierGenere(Cardinal sujet, const NomsFichiers& noms) const {
  std::string nom = noms.AvecUID ? Identifiant(sujet) : std::string();
  // True for an empty identifier as well as for one of spaces. The key then takes its place
  // whatever AvecCleUnique says, so that the name does not start out blank. With "x7" and key "K"
  // the name is "x7_K" if both are wanted, and "K" without the identifier.
  const bool sansUID = nom.find_first_not_of(' ') == std::string::npos;
  if (sansUID) {
    nom = StrCle(sujet);
  } else if (noms.AvecCleUnique) {
    nom.append("_").append(StrCle(sujet));
  }
  if (noms.AvecDateCreation) nom.append("_").append(FormaterDate("dd-mm-yyyy", FMaintenant));
  // Keys may hold characters that file names do not allow, or that would lead into another
  // directory. "A/B <1>" becomes "AB [1]".
  TMethodesChaine::RemplacerCaracteres(nom, "<", "[");
  TMethodesChaine::RemplacerCaracteres(nom, ">", "]");
  TMethodesChaine::EnleverCaracteres(nom, "?*,\"~/\\:|");
  return nom + ".ics";
}
