#include "publication/calendriers/export_ical.h"

#include "application/langues/traductions.h"
#include "domaine/base_xi.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/fichiers/fichiers.h"
#include "publication/calendriers/redaction_ical.h"
#include "publication/calendriers/textes_rendu.h"
#include "regles/affichage/textes.h"
#include "types/temps/dates.h"
#include "types/textes/chaine.h"

namespace {

constexpr Texte RS_ExportIcalEnCoursEnseignant{"SupExportICAL_RS_ExportIcalEnCoursEnseignant",
                                               "Export des emplois du temps des enseignants au format iCal en cours"};
constexpr Texte RS_ExportIcalEnCoursDiplome{"SupExportICAL_RS_ExportIcalEnCoursDiplome",
                                            "Export des emplois du temps des promotions au format iCal en cours"};
constexpr Texte RS_ExportIcalEnCoursSalle{"SupExportICAL_RS_ExportIcalEnCoursSalle",
                                          "Export des emplois du temps des salles au format iCal en cours"};
constexpr Texte RS_ExportIcalEnCoursEtudiant{"SupExportICAL_RS_ExportIcalEnCoursEtudiant",
                                             "Export des emplois du temps des étudiants au format iCal en cours"};

}  // namespace

std::string TExportIcalCX::TitreDeLExport(const TypeRessourcesParGrille& grilles) const {
  if (FOptions.EstEleve) return RS_ExportIcalEnCoursEtudiant();
  const TypeRessource* premiere =
      grilles.empty() ? nullptr : FBase.Ressource.TryGet(grilles[0].NumeroRessourcePrincipale);
  if (!premiere) return {};
  switch (premiere->Genre) {
    case TypeGenreRessource::Professeur:
      return RS_ExportIcalEnCoursEnseignant();
    case TypeGenreRessource::Classe:
      return RS_ExportIcalEnCoursDiplome();
    case TypeGenreRessource::Salle:
      return RS_ExportIcalEnCoursSalle();
    default:
      return {};
  }
}

std::string TExportIcalCX::StrCle(Cardinal sujet) const {
  return FOptions.EstEleve ? TCleUnique::StrEleve(FBase, sujet, " ") : TCleUnique::StrRessource(FBase, sujet, " ");
}

std::string TExportIcalCX::Identifiant(Cardinal sujet) const {
  return std::string(FOptions.EstEleve ? IdentifiantEleveNumero(FBase, sujet)
                                       : IdentifiantRessourceNumero(FBase, sujet));
}

// Of a student with what he attends: "Durand Zoé (Première A, <Première A> gr1)".
std::string TExportIcalCX::NomCalendrier(const TypeRessourceGrille& grille) const {
  const std::string nom = StrCle(grille.NumeroRessourcePrincipale);
  if (!FOptions.EstEleve || grille.RessourcesUtiles.empty()) return nom;
  std::string ressources;
  for (const Cardinal ressource : grille.RessourcesUtiles) {
    ressources.append(ressources.empty() ? "" : ", ").append(TCleUnique::StrRessource(FBase, ressource, " "));
  }
  return nom + " (" + ressources + ")";
}

std::vector<CalendrierIcal> TExportIcalCX::GenererFluxICAL(const TypeRessourcesParGrille& grilles) const {
  std::vector<CalendrierIcal> calendriers;
  for (const TypeRessourceGrille& grille : grilles) {
    const Cardinal sujet = grille.NumeroRessourcePrincipale;
    if (sujet == 0) continue;
    RedactionIcal redaction(FBase, FOptions, FMaintenant,
                            {sujet, Identifiant(sujet), StrCle(sujet), NomCalendrier(grille)});
    CalendrierIcal calendrier = redaction.Rediger(grille.RessourcesUtiles);
    if (!calendrier.EstVide || !FOptions.IgnorerCalendrierVide) calendriers.push_back(std::move(calendrier));
  }
  return calendriers;
}

bool TExportIcalCX::GenererICAL(const TypeRessourcesParGrille& grilles, const std::filesystem::path& repertoire,
                                const NomsFichiers& noms, IProgression* progression) const {
  std::error_code erreur;
  std::filesystem::create_directories(repertoire, erreur);
  if (!std::filesystem::is_directory(repertoire, erreur)) return false;
  if (progression && !grilles.empty()) progression->Commencer(TitreDeLExport(grilles), grilles.size());
  for (const TypeRessourceGrille& grille : grilles) {
    for (const CalendrierIcal& calendrier : GenererFluxICAL({grille})) {
      RemplacerFichier(repertoire / NomFichierGenere(calendrier.Sujet, noms), calendrier.Texte);
    }
    if (progression) progression->Avancer();
  }
  return true;
}

bool TExportIcalCX::GenererICALTableauRessource(const TCardinalDynArray& sujets, const TypeOptionsFiltreCours& filtre,
                                                const std::filesystem::path& repertoire, const NomsFichiers& noms,
                                                IProgression* progression) const {
  return GenererICAL(FOptions.EstEleve
                         ? RessourcesParGrilleDEleves(FBase, sujets, FOptions.Domaine)
                         : RessourcesParGrilleDeRessources(FBase, sujets, filtre, Deploiement::AvecParties),
                     repertoire, noms, progression);
}

std::string TExportIcalCX::NomFichierGenere(Cardinal sujet, const NomsFichiers& noms) const {
  std::string nom = noms.AvecUID ? Identifiant(sujet) : std::string();
  const bool sansUID = nom.find_first_not_of(' ') == std::string::npos;
  if (sansUID) {
    nom = StrCle(sujet);
  } else if (noms.AvecCleUnique) {
    nom.append("_").append(StrCle(sujet));
  }
  if (noms.AvecDateCreation) nom.append("_").append(FormaterDate("dd-mm-yyyy", FMaintenant));
  TMethodesChaine::RemplacerCaracteres(nom, "<", "[");
  TMethodesChaine::RemplacerCaracteres(nom, ">", "]");
  TMethodesChaine::EnleverCaracteres(nom, "?*,\"~/\\:|");
  return nom + ".ics";
}
