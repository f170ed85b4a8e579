// Whether the day has left the data as everybody was told.
#include <fmt/ranges.h>

#include <map>
#include <ranges>

#include "bancs/journee/bilan.h"
#include "bancs/journee/navigateur.h"
#include "domaine/tables.h"
#include "serveur/serveur_principal.h"
#include "services/interfaces/administration/tests.h"
#include "tests/serveur/image.h"

namespace {

// Names the first few.
int ConstaterAucun(const std::vector<std::string>& fautifs, std::string_view constat) {
  const int echec = Constater(fautifs.empty(), constat);
  if (echec) {
    const auto cites = std::span(fautifs).first(std::min<std::size_t>(fautifs.size(), 5));
    fmt::print("          but for {}: {}\n", fautifs.size(), fmt::join(cites, ", "));
  }
  return echec;
}

// --- Entries

// Under each mark, what bears it: true when it is whole, a programme with its content, a document with its bytes.
std::map<std::string, std::vector<bool>> ReleverLesMarques(const TBaseXiCX& base) {
  std::map<std::string, std::vector<bool>> marques;
  for (const Cardinal numero : base.Programme.Numeros()) {
    const std::string& nom = base.Programme.Get(numero).Nom;
    marques[nom].push_back(base.ProgrammeContenu.NumeroArticleDeNoProgrammeEtNom(numero, nom) != 0);
  }
  for (const Cardinal numero : base.DemandeReservation.Numeros()) {
    marques[base.DemandeReservation.Get(numero).CommentaireDemandeur].push_back(true);
  }
  for (const Cardinal numero : base.DocumentJoint.Numeros()) {
    const auto chemin = base.FichierExterne.CheminComplet(base.DocumentJoint.Get(numero).NumeroFichierExterne);
    const std::string marque = chemin.stem().string() + '.';
    marques[marque].push_back(TryLireFichier(chemin) == ContenuDuDocument(marque));
  }
  return marques;
}

int VerifierLesSaisies(const std::vector<SaisieNotee>& notees, const TBaseXiCX& base) {
  std::map<std::string, SaisieNotee::TypeIssue> issues;
  for (const auto& [marque, issue] : notees) issues[marque] = issue;
  auto marques = ReleverLesMarques(base);
  const auto verifier = [&](SaisieNotee::TypeIssue voulue, bool peutManquer, bool peutYEtre, std::string_view constat) {
    std::vector<std::string> fautives;
    int nombre = 0;
    for (const auto& [marque, issue] : issues) {
      if (issue != voulue) continue;
      ++nombre;
      const std::vector<bool>& traces = marques[marque];
      if (!(traces.empty() ? peutManquer : peutYEtre && traces == std::vector{true})) fautives.push_back(marque);
    }
    return ConstaterAucun(fautives, fmt::format("{} {}", nombre, constat));
  };
  int echecs = verifier(SaisieNotee::Enregistree, false, true, "acknowledged entries are in the base exactly once");
  echecs += verifier(SaisieNotee::Refusee, true, false, "refused entries are not in the base");
  return echecs +
         verifier(SaisieNotee::Inconnue, true, true, "entries without an answer are in it once, or not at all");
}

// --- The copy of the web server

std::string SansHorodatage(const std::string& calendrier) {
  std::string cours = calendrier.substr(std::min(calendrier.find("BEGIN:VEVENT"), calendrier.size()));
  for (const std::string_view date : {"DTSTAMP:", "LAST-MODIFIED:"}) {
    for (std::size_t i = 0; (i = cours.find(date, i)) != cours.npos; ++i) cours.replace(i + date.size(), 16, 16, '0');
  }
  return cours;
}

// Whatever the order of its pieces: that of two courses at one place follows their numbers, which a reload changes.
std::size_t Resumer(std::string_view page, std::string_view entreLesMorceaux = "<") {
  std::size_t resume = 0;
  for (const auto morceau : std::views::split(page, entreLesMorceaux)) {
    resume += std::hash<std::string_view>()({morceau.begin(), morceau.end()});
  }
  return resume;
}

// A digest of each page, under its name. Together they show every course, and all that teachers have entered.
using Resumes = std::map<std::string, std::size_t>;
Resumes ResumerLeSite(Journee& journee) {
  constexpr std::string_view kAnneeEnListe =
      R"(<AvecTdOption T="2">true</AvecTdOption><Domaine T="8">[1..52]</Domaine>)"
      R"(<GenrePeriodeKRT T="1">2</GenrePeriodeKRT><GenreAffichageKRT T="1">1</GenreAffichageKRT>)";
  Resumes pages;
  Navigateur navigateur(journee);
  navigateur.Ouvrir(HttpEspace_Etudiants);
  for (const std::string& classe : journee.Qui.Classes) {
    const std::string annee = navigateur.Appeler(
        "FonctionEmploiDuTemps", fmt::format(R"(<RessourceInternet G="1" N="{}"/>{})", classe, kAnneeEnListe));
    ExigerDans(annee, "<Cours ");
    pages["the year of class " + classe] = Resumer(annee);
  }
  for (const Annuaire::Compte& enseignant : journee.Qui.Enseignants) {
    const std::string calendrier = navigateur.Calendrier(RessourceInternetEnseignants, enseignant.Ident);
    pages["the calendar of " + enseignant.Ident] = Resumer(SansHorodatage(calendrier), "END:VEVENT\r\n");
    navigateur.SeConnecter(enseignant);
    pages["the programmes of " + enseignant.Ident] = Resumer(navigateur.Appeler("PageProgramme", ""));
    pages["the requests of " + enseignant.Ident] = Resumer(navigateur.Appeler("PageDemandesReservationDeSalle", ""));
  }
  return pages;
}

// Beside what both programs show when they start afresh from the owner's file.
int VerifierLeSite(Journee& journee, const Resumes& duSoir) {
  journee.Machines.Demarrer();
  std::vector<std::string> autres;
  for (const auto& [nom, resume] : ResumerLeSite(journee)) {
    if (duSoir.at(nom) != resume) autres.push_back(nom);
  }
  journee.Machines.Arreter();
  return ConstaterAucun(autres, fmt::format("{} pages of the web server are those of the owner's file", duSoir.size()));
}

// --- The base

int VerifierLaCoherence(Planificateur& planificateur) {
  const TBaseXiCX& copie = planificateur.CopieAJour().BaseXiCX();
  TCardinalDynArray cours;
  bool anomalies = true;
  const IResultat erreur =
      Acceder<IServiceTests>(copie).VerifierBase(TypeGenreVerification::AvecExtraction, cours, anomalies);
  std::vector<std::string> trouvees;
  if (erreur || anomalies) {
    for (const Anomalie& anomalie : AnomaliesDeLaBase(copie)) trouvees.push_back(anomalie.Description());
    if (trouvees.empty()) trouvees.push_back(erreur ? TexteComplet(erreur) : "what the copy does not show");
  }
  return ConstaterAucun(trouvees, "the main server's verification of the base finds nothing");
}

}  // namespace

int VerifierLesDonnees(Journee& journee, Planificateur& planificateur) {
  int echecs = VerifierLaCoherence(planificateur);
  FaireUneDerniereSaisie(journee);
  const Resumes pages = ResumerLeSite(journee);
  const Octets copie = Image(planificateur.CopieAJour());
  journee.Machines.Arreter();
  {
    Boucle boucle;
    JournalEnMemoire journal;
    ServeurPrincipal proprietaire(boucle, journal, journee.Machines.Base);
    echecs += VerifierLesSaisies(journee.Saisies.Prendre(), proprietaire.Base);
    echecs += Constater(Image(proprietaire.NetBase) == copie,
                        fmt::format("{} bytes of a client's copy are those of the owner's file", copie.size()));
  }
  return echecs + VerifierLeSite(journee, pages);
}
