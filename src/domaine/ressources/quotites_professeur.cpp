/*
 * Prepares the weekly amounts of a teacher, by spreading his service over the weeks that apply,
 * and corrects them after reading. The weeks are the complete domain, unless CFAActive makes them
 * depend on the teacher's status.
 */
#include "domaine/ressources/quotites_professeur.h"

#include "domaine/base_xi.h"
#include "domaine/parametres/configuration.h"
#include "domaine/ressources/ressource.h"
#include "domaine/ressources/statut_professeur.h"

TXiQuotitesProfesseur::TXiQuotitesProfesseur(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiQuotitesProfesseur", "QUOTITEPROF")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroProfesseur", &R::NumeroProfesseur, "TXiRessource", Nul::Interdit)
                      .champ("Quotites", &R::Quotites)
                      .fichier(".APP")
                      .avant({6, 0, 99}, {{"NumeroProfesseur", kParPosition}, "Quotites"})) {}

void TXiQuotitesProfesseur::InitialiserPourProfesseur(Cardinal numero, R& quotites) const {
  InitialiserArticle(quotites);
  quotites.NumeroProfesseur = numero;
  const TypeRessource* professeur = FBase.Ressource.TryGet(numero);
  // An unknown teacher, or number 0, starts with a service of 0.
  Integer service = professeur ? professeur->QuotiteService : 0;
  TypeDomaine semaines = TypeDomaine::Complet();
  if (FBase.ParametresConfiguration->CFAActive) {
    const TXiStatutProfesseur& statuts = FBase.StatutProfesseur;
    const TypeStatutProfesseur* sien = professeur ? statuts.TryGet(professeur->NumeroStatut) : nullptr;
    // A teacher with a status of his own keeps his own service and takes only the weeks from it.
    // The default status supplies both.
    const TypeStatutProfesseur* statut = sien ? sien : statuts.TryGet(statuts.NumeroDefaut());
    // Without even a default status the article keeps its initial amounts, with only the teacher
    // filled in.
    if (!statut) return;
    if (!sien) service = statut->Quotite;
    semaines = statut->DomaineApplication;
  }
  // Avoids a division by zero when the status applies to no week. A service of 1080 over 36 weeks
  // gives 30 for each.
  if (!semaines.EstVide())
    quotites.Quotites.Remplir(service / static_cast<Integer>(semaines.NombreSemaines()), semaines);
}

void TXiQuotitesProfesseur::ApresLecture(R& quotites, ContexteLecture&) const {
  // Amounts that belong to no teacher are emptied.
  if (quotites.NumeroProfesseur == 0) quotites.Quotites.Vider();
}
