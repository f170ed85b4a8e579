#include "publication/pedagogie/contenus_cours.h"

#include "publication/vocabulaire/separateurs.h"

namespace {

constexpr std::string_view kEntreChamps = "?!";

constexpr std::array kOrdreContenus = {ContenuDatesSeances, ContenuHoraire,      ContenuMatiere,   ContenuEnseignants,
                                       ContenuPublic,       ContenuSalles,       ContenuSite,      ContenuPonderation,
                                       ContenuMemo,         ContenuNumeroSeance, ContenuTypologie, ContenuProgramme};

// The programme of a grid is shown where the sessions are told in detail.
GenreTypeAffichageInternet AffichageDuContenu(GenreTypeAffichageKRT affichage, TypeGenreContenuCours contenu) {
  if (affichage == AffichageInternetKRT_EnListe) return AffichageInternetListe;
  return contenu == ContenuProgramme ? AffichageInternetDetailSeances : AffichageInternetGrille;
}

ContenusCours::Champs ChampsPublies(const CategoriePublication& reglages, GenreTypeAffichageKRT affichage) {
  ContenusCours::Champs champs;
  for (const TypeGenreContenuCours contenu : kOrdreContenus) {
    if (!reglages.Categorie("Affichage", AffichageDuContenu(affichage, contenu)).EstPublie("Genre", contenu)) continue;
    if (contenu == ContenuPublic) {
      champs.insert(champs.end(), {ContenuClasses, ContenuGroupes, ContenuTD, ContenuOptions});
    } else {
      champs.push_back(contenu);
    }
  }
  return champs;
}

bool EstUnePartieDuPublic(TypeGenreContenuCours contenu) {
  return contenu == ContenuClasses || contenu == ContenuTD || contenu == ContenuOptions;
}

}  // namespace

ContenusCours::ContenusCours(const Appel& a, TypeHttpRessourceInternet affichee, GenreTypeAffichageKRT affichage) {
  if (affichage == AffichageInternetKRT_EnPlanning) {
    FChamps = {ContenuMatiere};
    FAvecSeparateurFinal = false;
  } else if (affichage == AffichageInternetKRT_EnListeDeroulante) {
    FChamps = {ContenuMatiere, ContenuEnseignants, ContenuClasses, ContenuTD, ContenuOptions, ContenuSalles};
    FAvecSeparateurFinal = false;
  } else {
    FChamps = ChampsPublies(a.reglages.Categorie("Ressource", affichee), affichage);
    FEstUneGrille = true;
    FAvecSeparateurFinal = FChamps.empty() || FChamps.back() != ContenuProgramme;
  }
}

void ContenusCours::CreerContenus(Xml& x) const {
  for (const TypeGenreContenuCours champ : FChamps) x.CreerCategorie("Contenu", {.G = champ});
}

const std::string& ContenusCours::StrContenuCours(THttpCours& cours) {
  FTexte.clear();
  if (FEstUneGrille && cours.EstLieAUneDemandeDeReservation()) {
    cours.StrDemande(FTexte);
    return FTexte += kEntreChamps;
  }
  const bool sansParties = FEstUneGrille && cours.ADesGroupes();
  for (const TypeGenreContenuCours champ : FChamps) {
    const std::size_t debut = FTexte.size();
    if (!sansParties || !EstUnePartieDuPublic(champ)) cours.StrContenu(champ, FTexte);
    EcarterSeparateur(FTexte, debut, kEntreChamps);
    FTexte += kEntreChamps;
  }
  if (!FAvecSeparateurFinal) FTexte.resize(FTexte.size() - kEntreChamps.size());
  return FTexte;
}
