#include <cmath>

#include "domaine/parametres/statut_professeur.h"
#include "domaine/ressources/statut_professeur.h"
#include "services/professeurs/professeur.h"

namespace {

// Among the others, the first whose T2 is nearest to half its T1.
Cardinal StatutDeRemplacement(const TXiStatutProfesseur& statuts, Cardinal supprime) {
  TCardinalDynArray autres = statuts.ListeArticlesParIdent();
  std::erase(autres, supprime);
  const auto ecart = [&](Cardinal statut) { return std::abs(statuts.ValeurCoefficient(statut) - 0.5); };
  return autres.empty() ? 0 : std::ranges::min(autres, {}, ecart);
}

void DefinirStatutProfesseurParDefaut(TXiStatutProfesseur& statuts, Cardinal numero) {
  const auto parDefaut = Champ(statuts, &TypeStatutProfesseur::Defaut);
  if (const Cardinal ancien = statuts.NumeroDefaut()) parDefaut(ancien, false);
  parDefaut(numero, true);
}

void SupprimerStatut(TServiceCX& c, Cardinal numero) {
  TXiStatutProfesseur& statuts = c.Base.StatutProfesseur;
  TXiRessource& ressources = c.Base.Ressource;
  VerifierSupprimable(statuts, numero);
  const bool parDefaut = statuts.Get(numero).Defaut;
  const Cardinal remplacant = StatutDeRemplacement(statuts, numero);
  for (const Cardinal professeur : ressources.Filtrer(&TypeRessource::NumeroStatut, numero)) {
    if (ressources.EstModifiable(professeur)) {
      c.Acceder<IServiceProfesseur>().ModifierStatut(professeur, remplacant, true);
    } else {
      Champ(ressources, &TypeRessource::NumeroStatut)(professeur, remplacant);  // the one who stands for none
    }
  }
  statuts.DetruireCS(numero);
  if (parDefaut && remplacant != 0) DefinirStatutProfesseurParDefaut(statuts, remplacant);
}

}  // namespace

void Definir(IServiceStatutProfesseur& s, TServiceCX& c) {
  using R = TypeStatutProfesseur;
  TXiStatutProfesseur& statuts = c.Base.StatutProfesseur;

  s.Creer = [&statuts](const std::string& nom, Integer quotite, Integer t1, Integer t3, Cardinal& cree) {
    cree = statuts.Creer([&](R& statut) {
      statut.Nom = nom;
      statut.Quotite = quotite;
      statut.T1 = t1;
      statut.T3 = t3;
    });
  };
  s.ModifierNom = Champ(statuts, &R::Nom, VerifierModifiable);
  s.ModifierQuotite = Champ(statuts, &R::Quotite);
  s.ModifierT1 = Champ(statuts, &R::T1);
  s.ModifierT2Forfait = Champ(statuts, &R::T2Forfait);
  s.ModifierT3 = Champ(statuts, &R::T3);
  s.ModifierDefaut = Champ(statuts, &R::Defaut);
  s.ModifierMaxT1ParSemaine = Champ(statuts, &R::MaxT1ParSemaine);
  s.ModifierMaxT1ParCycle = Champ(statuts, &R::MaxT1ParCycle);
  s.ModifierQuotiteHebdo = Champ(statuts, &R::QuotiteHebdomadaire);
  s.ModifierDomaineApplication = [&statuts](Cardinal statut, TypeDomaine semaines) {
    statuts.VerifierReference(statut, false);
    if (!semaines.EstVide()) Champ(statuts, &R::DomaineApplication)(statut, semaines);
  };
  s.ModifierDomaineApplicationTableau = [&](TypeDomaine ajoutees, TypeDomaine enlevees,
                                            const TCardinalDynArray& numeros, TypeOptionOperationTableau option) {
    return c.Tableau(statuts, numeros, option, [&](Cardinal statut) {
      return s.ModifierDomaineApplication(statut, (statuts.Get(statut).DomaineApplication | ajoutees) - enlevees);
    });
  };
  s.Supprimer = std::bind_front(SupprimerStatut, std::ref(c));
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}

void Definir(IServiceParametresStatutProfesseur& s, TServiceCX& c) {
  using R = TypeParametresStatutProfesseur;
  TParametresStatutProfesseur& reglages = c.Base.ParametresStatutProfesseur;
  s.ModifierNbMoisParDefaut = [&reglages](Integer mois) {
    Reglage(reglages, &R::NbMoisParDefaut)(static_cast<Cardinal>(mois));
  };
  s.ModifierT3MinParDefaut = Reglage(reglages, &R::T3Min);
  s.ModifierCycleT1 = Reglage(reglages, &R::CycleT1);
  s.ModifierSeuilHSS = Reglage(reglages, &R::SeuilHSS);
  s.ModifierMaxHSS = Reglage(reglages, &R::MaxHSS);
  s.ModifierSeuilHSA = Reglage(reglages, &R::SeuilHSA);
  s.ModifierMaxHSA = Reglage(reglages, &R::MaxHSA);
}
