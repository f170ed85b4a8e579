/*
 * Holds the statuses of teachers, which split a service quota into T1, T2 and T3, and derives from
 * them the T2 owed for a given T1. T2 is not stored: PartieT2 obtains it by subtraction, and the
 * coefficient is its ratio to T1. A manager supplies six initial statuses and makes sure that one
 * is the default. New teachers take their quotas from these figures.
 */
#include "domaine/ressources/statut_professeur.h"

#include <cmath>

#include "domaine/anciens/elements.h"
#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"

namespace {

// Finds or creates the initial statuses by name, and registers their numbers in the table.
class ArticlesInitiauxStatutProfesseur : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  void GererArticlesPreExistants(bool chercherSeulement) override {
    struct Statut {
      const char* nom;
      Integer t1;
    };
    static constexpr std::array<Statut, 6> kStatuts = {{{"PEG", 84000},
                                                        {"PETT", 84000},
                                                        {"PEPTP électricité", 88200},
                                                        {"PEPTP autre", 92400},
                                                        {"Formateur EPS", 92400},
                                                        {"Educateur sportif", 92400}}};
    TXiStatutProfesseur& statuts = FBaseXiCX.StatutProfesseur;
    for (const auto& [nom, t1] : kStatuts) {
      statuts.AjouterPreExistants(TrouverOuCreer(
          statuts, statuts.NumeroArticleDeNom(nom),
          [&](auto& r) {
            r.Nom = nom;
            // With no T2Forfait, PEG has 143500 - 84000 - 18450 = 41050 of T2.
            r.Quotite = 143500;
            r.T1 = t1;
            r.T3 = 18450;
          },
          chercherSeulement));
    }
    // An existing default is respected, and a call that may only search changes nothing.
    if (statuts.NumeroDefaut() != 0 || chercherSeulement) return;
    // The loop above has just found or created this name, so Get has an article to return.
    const Cardinal numero = statuts.NumeroArticleDeNom(kStatuts[0].nom);
    // A copy is changed, then handed to ModifierCS, so the modification goes through the table.
    TypeStatutProfesseur statut = statuts.Get(numero);
    statut.Defaut = true;
    statuts.ModifierCS(numero, statut);
  }
};

// In 64 bits: nothing says that the stored values make sense.
std::int64_t PartieT2(const TypeStatutProfesseur& statut) {
  // Widening the first operand carries the whole chain of subtractions into 64 bits.
  return std::int64_t{statut.Quotite} - statut.T1 - statut.T3 - statut.T2Forfait;
}

Declare<TypeStatutProfesseur> DeclareStatutProfesseur() {
  using R = TypeStatutProfesseur;
  // These three lists are shared by the older layouts below: a change to one alters each layout
  // that uses it. They describe files already written, so the order of the names must stay.
  const Declare<R>::Item nom = {"Nom", TexteAnsi(30)};
  const ElementsDe<R> service = {"Quotite", "T1", "T2Forfait", "T3", "Defaut"};
  const ElementsDe<R> semaine = {"QuotiteHebdomadaire", "MaxT1ParSemaine", "MaxT1ParCycle"};
  return Declare<R>("TXiStatutProfesseur", "STATUTPROFESSEUR")
      .champ("Ident", &R::Ident)
      .champ("Nom", &R::Nom, TexteCourt(30))
      .champ("Quotite", &R::Quotite)
      .champ("T1", &R::T1)
      .champ("T2Forfait", &R::T2Forfait)
      .champ("T3", &R::T3)
      .champ("Defaut", &R::Defaut)
      .champ("QuotiteHebdomadaire", &R::QuotiteHebdomadaire)
      .champ("MaxT1ParSemaine", &R::MaxT1ParSemaine)
      .champ("MaxT1ParCycle", &R::MaxT1ParCycle)
      .champ("DomaineApplication", &R::DomaineApplication)
      .fichier(".STP")
      .avant({5, 0, 3}, {nom, 1, "Quotite", "T1", "T3", "Defaut", 23})
      .avant({6, 0, 99}, Suite<R>({{nom, 1}, service, {3}, semaine, {{"DomaineApplication", kSurSeptOctets}, 1}}))
      .avant({7, 0, 99}, Suite<R>({{"Ident", nom}, service, semaine, {"DomaineApplication"}}));
}

}  // namespace

TXiStatutProfesseur::TXiStatutProfesseur(TBaseXiCX& base) : TXiCX(base, DeclareStatutProfesseur()) {
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxStatutProfesseur>(base));
}

double TXiStatutProfesseur::ValeurCoefficient(Cardinal numero) const {
  // No status gives a coefficient of 0, as does a T1 of 0 or less, which also avoids a division by
  // zero. PEG gives 41050 / 84000, about 0.4887.
  if (numero == 0) return 0;
  const R& statut = Get(numero);
  return statut.T1 > 0 ? static_cast<double>(PartieT2(statut)) / statut.T1 : 0;
}

Integer TXiStatutProfesseur::ValeurT2Theorique(Cardinal numero, Integer quotiteT1) const {
  // Rounded to the nearest whole number, not truncated: for PEG, a T1 of 42000 gives 20525.
  return static_cast<Integer>(std::llrint(ValeurCoefficient(numero) * quotiteT1));
}

// Unlike ValeurCoefficient, this does not treat 0 apart: pass an existing status.
Integer TXiStatutProfesseur::ValeurT2(Cardinal numero) const { return static_cast<Integer>(PartieT2(Get(numero))); }

// Finds the status whose coefficient is closest to valeur, which is expressed in ten-thousandths:
// 4887 finds a status like PEG, at about 4886.9.
Cardinal TXiStatutProfesseur::StatutProfesseurParCoefficient(double valeur) const {
  Cardinal trouve = 0;
  // The starting gap is the distance from valeur to 0, so a status must be closer than that. With
  // 2000 and PEG alone, the gap of about 2887 is too wide and the answer is 0. A valeur of 0 or
  // less also gives 0.
  double ecartMinimal = valeur;
  for (const Cardinal numero : Numeros()) {
    const double ecart = std::abs(ValeurCoefficient(numero) * 10000 - valeur);
    // On a tie the first status met is kept, as with PEG and PETT, whose initial figures are
    // equal.
    if (ecart >= ecartMinimal) continue;
    trouve = numero;
    ecartMinimal = ecart;
  }
  return trouve;
}

void TXiStatutProfesseur::Vider() {
  TXiCX::Vider();
  // These numbers refer to articles that have just been removed.
  FArticlesPreExistants.Clear();
}

void TXiStatutProfesseur::ApresLecture(R& statut, ContexteLecture&) const {
  // A status read without a domain of application is given the whole kAnneeDeService, so none is
  // left empty after reading.
  if (statut.DomaineApplication.EstVide()) statut.DomaineApplication = R::kAnneeDeService;
}
