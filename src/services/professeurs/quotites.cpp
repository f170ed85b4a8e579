#include "domaine/parametres/configuration.h"
#include "domaine/parametres/statut_professeur.h"
#include "domaine/ressources/quotites_professeur.h"
#include "domaine/ressources/statut_professeur.h"
#include "services/professeurs/professeur.h"
#include "types/mathematique.h"

// The service of a teacher is T1 + T2 + T3 and a flat part of T2 that his status gives. T2 is in proportion to T1.

namespace {

constexpr Integer kQuotiteMaximale = 50'000'000;

// What is left of a service; statuses may hold any values.
Integer QuotiteRestante(std::int64_t total, std::initializer_list<Integer> parts) {
  for (const Integer part : parts) total -= part;
  VerifierContexte(std::in_range<Integer>(total));
  return static_cast<Integer>(total);
}

void RepartirDepuisT1(const TXiStatutProfesseur& statuts, TypeRessource& professeur, Integer t1) {
  const Integer forfait = statuts.Get(professeur.NumeroStatut).T2Forfait;
  professeur.QuotiteT1 = t1;
  professeur.QuotiteT2 = statuts.ValeurT2Theorique(professeur.NumeroStatut, t1);
  professeur.QuotiteT3 = QuotiteRestante(professeur.QuotiteService, {t1, professeur.QuotiteT2, forfait});
}

void RepartirDepuisT3(const TXiStatutProfesseur& statuts, TypeRessource& professeur, Integer t3) {
  const TypeStatutProfesseur& statut = statuts.Get(professeur.NumeroStatut);
  professeur.QuotiteT3 = t3;
  professeur.QuotiteT1 = MulDiv(QuotiteRestante(professeur.QuotiteService, {t3, statut.T2Forfait}), statut.T1,
                                QuotiteRestante(statut.Quotite, {statut.T3, statut.T2Forfait}));
  professeur.QuotiteT2 = statuts.ValeurT2Theorique(professeur.NumeroStatut, professeur.QuotiteT1);
}

auto PartDuService(TServiceCX& c, void (*repartir)(const TXiStatutProfesseur&, TypeRessource&, Integer)) {
  return [&c, &base = c.Base, repartir](Cardinal numero, Integer part) {
    c.Exiger(TypeDroit::ModificationDeProf);
    VerifierContexte(part <= kQuotiteMaximale);
    EstUnProfesseurModifiable(base.Ressource, numero);
    base.Ressource.Modifier(numero,
                            [&](TypeRessource& professeur) { repartir(base.StatutProfesseur, professeur, part); });
  };
}

// --- Week by week

Cardinal CreerQuotites(TBaseXiCX& base, Cardinal professeur) {
  TXiQuotitesProfesseur& table = base.QuotitesProfesseur;
  base.Ressource.VerifierReference(professeur, false);
  return table.Creer([&](TypeQuotitesProfesseur& article) { table.InitialiserPourProfesseur(professeur, article); });
}

template <std::invocable<TFixedArrayOfValeurHebdomadaire&> Changer>
void ChangerQuotites(TBaseXiCX& base, Cardinal professeur, Changer changer) {
  Cardinal numero = base.QuotitesProfesseur.NumeroArticleDeProfesseurNumero(professeur);
  if (numero == 0) numero = CreerQuotites(base, professeur);
  TFixedArrayOfValeurHebdomadaire quotites = base.QuotitesProfesseur.Get(numero).Quotites;
  changer(quotites);
  Champ(base.QuotitesProfesseur, &TypeQuotitesProfesseur::Quotites)(numero, quotites);
}

void FixerQuotiteHebdomadaire(TBaseXiCX& base, Cardinal professeur, Cardinal quotite, TypeDomaine semaines) {
  ChangerQuotites(base, professeur, [&](auto& quotites) {
    VerifierContexte(quotite <= Cardinal{kQuotiteMaximale});
    for (const Cardinal semaine : semaines) quotites[semaine] = static_cast<Integer>(quotite);
  });
}

// Into the weeks in which he owes something, or all. With apprentices the year of service is shorter.
void EtalerLeService(TBaseXiCX& base, Cardinal professeur) {
  const Integer service = base.Ressource.Get(professeur).QuotiteService;
  VerifierContexte(service >= 0);
  const TypeDomaine annee =
      base.ParametresConfiguration->CFAActive ? TypeStatutProfesseur::kAnneeDeService : TypeDomaine::Complet();
  ChangerQuotites(base, professeur, [&](auto& quotites) {
    const TypeDomaine travaillees = quotites.DomaineValeursPositives(TypeDomaine::Complet());
    quotites.Remplir(service / static_cast<Integer>(annee.NombreSemaines()),
                     travaillees.EstVide() ? TypeDomaine::Complet() : travaillees);
  });
}

// --- The whole service

void ModifierService(TServiceCX& c, Cardinal numero, Integer service) {
  TBaseXiCX& base = c.Base;
  c.Exiger(TypeDroit::ModificationDeProf);
  EstUnProfesseurModifiable(base.Ressource, numero);
  VerifierContexte(service >= 0 && service <= kQuotiteMaximale);
  const Integer ancien = base.Ressource.Get(numero).QuotiteService;
  base.Ressource.Modifier(numero, [&](TypeRessource& professeur) {
    const Integer tempsPlein = base.StatutProfesseur.Get(professeur.NumeroStatut).Quotite;
    professeur.QuotiteService = service;
    RepartirDepuisT3(base.StatutProfesseur, professeur,
                     MulDiv(service, base.ParametresStatutProfesseur->T3Min, tempsPlein));
  });
  if (!base.ParametresConfiguration->CFAActive || ancien == 0) EtalerLeService(base, numero);
}

void ChangerDeStatut(TServiceCX& c, Cardinal numero, Cardinal numeroStatut, bool avecApportHebdo) {
  TBaseXiCX& base = c.Base;
  c.Exiger(TypeDroit::ModificationDeProf);
  EstUnProfesseurModifiable(base.Ressource, numero);
  const TypeStatutProfesseur& statut = base.StatutProfesseur.Get(numeroStatut);
  base.Ressource.Modifier(numero, [&](TypeRessource& professeur) {
    professeur.NumeroStatut = numeroStatut;
    if (base.ParametresConfiguration->CFAActive) professeur.QuotiteService = statut.Quotite;
    RepartirDepuisT1(base.StatutProfesseur, professeur, statut.T1);
    professeur.QuotiteT1MaxHebdo = statut.MaxT1ParSemaine;
    professeur.QuotiteT1MaxCycle = statut.MaxT1ParCycle;
  });
  if (!avecApportHebdo) return;
  VerifierContexte(statut.QuotiteHebdomadaire >= 0 && statut.QuotiteHebdomadaire <= kQuotiteMaximale);
  ChangerQuotites(base, numero,
                  [&](auto& quotites) { quotites.Remplir(statut.QuotiteHebdomadaire, statut.DomaineApplication); });
}

}  // namespace

void DefinirQuotitesDesProfesseurs(IServiceProfesseur& s, TServiceCX& c) {
  using R = TypeRessource;
  TBaseXiCX& base = c.Base;

  s.ModifierQuotiteService = std::bind_front(ModifierService, std::ref(c));
  s.ModifierApportAnnuelDuTableau = c.EnTableau(s.ModifierQuotiteService);
  s.ModifierStatut = std::bind_front(ChangerDeStatut, std::ref(c));
  s.ModifierQuotiteT1 = PartDuService(c, RepartirDepuisT1);
  s.ModifierQuotiteT3 = PartDuService(c, RepartirDepuisT3);
  s.ModifierNombreMoisDeTravail = ChampDeProfesseur(c, &R::NombreMoisDeTravail);
  s.ModifierModeCalculHS = ChampDeProfesseur(c, &R::ModeCalculHS);
  s.ModifierQuotiteMensuelle = ChampDeProfesseur(c, &R::QuotiteMensuelle, AuPlus(kQuotiteMaximale));
  s.ModifierQuotiteT1MaxHebdo = ChampDeProfesseur(c, &R::QuotiteT1MaxHebdo, AuPlus(kQuotiteMaximale));
  s.ModifierQuotiteT1MaxCycle = ChampDeProfesseur(c, &R::QuotiteT1MaxCycle, AuPlus(kQuotiteMaximale));

  s.AjouterQuotites = [&base](Cardinal professeur, Cardinal& cree) { cree = CreerQuotites(base, professeur); };
  s.ModifierQuotiteHebdomadaire = std::bind_front(FixerQuotiteHebdomadaire, std::ref(base));
  s.AffecterQuotites = [&base](Cardinal professeur, Cardinal) { EtalerLeService(base, professeur); };  // the stored one
  s.EnleverQuotites = [&table = base.QuotitesProfesseur](Cardinal professeur) {
    const Cardinal numero = table.NumeroArticleDeProfesseurNumero(professeur);
    table.VerifierReference(numero, false);
    table.DetruireCS(numero);
  };
}
