#include "publication/calendriers/redaction_ical.h"

#include <unordered_map>

#include "application/langues/traductions.h"
#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/ressource.h"
#include "domaine/temps/jour_ferie.h"
#include "publication/calendriers/textes_cours_ical.h"
#include "publication/calendriers/textes_rendu.h"
#include "regles/cours/cours.h"
#include "regles/planning/calendrier.h"
#include "regles/ressources/eleves.h"
#include "types/semaines/methodes_domaine.h"
#include "types/temps/dates.h"

namespace {

constexpr Texte RS_EmploiDuTemps{"SupExportICAL_RS_EmploiDuTemps", "Emploi du temps de"};
constexpr Texte RS_GenerePar{"SupExportICAL_RS_GenerePar", "généré par CORMALEX le"};
constexpr Texte RS_ValiditePeriode{"SupExportICAL_RS_ValiditePeriode", "valable sur la période"};
constexpr Texte SupConstSemaines{"SupConstSemaines1", "Semaines"};
constexpr Texte SupExportICALCours{"SupExportICALCours", "cours"};
constexpr Texte SupExportICALFerie{"SupExportICALFerie", "férié"};
constexpr Texte SupExportICALVacances{"SupExportICALVacances", "Vacances"};

constexpr double kMinutesDUnJour = 24 * 60;
constexpr std::string_view kDebutEvenement = "BEGIN:VEVENT\r\nCATEGORIES:CORMALEX\r\n";
constexpr std::string_view kFinEvenement = "END:VEVENT\r\n";
constexpr std::string_view kUID = "UID: ©Orsolen ";

void AjouterNombre(std::string& texte, int nombre, int chiffres) {
  texte.append(static_cast<std::size_t>(chiffres), '0');
  for (std::size_t i = texte.size(); nombre > 0 && chiffres-- > 0; nombre /= 10) {
    texte[--i] = static_cast<char>('0' + nombre % 10);
  }
}

void AjouterDateIcal(std::string& texte, const ChampsDate& date) {
  AjouterNombre(texte, date.annee, 4);
  AjouterNombre(texte, date.mois, 2);
  AjouterNombre(texte, date.jour, 2);
}

void AjouterDateHeureIcal(std::string& texte, TDateTime temps) {
  const ChampsDate date = DecoderDate(temps);
  AjouterDateIcal(texte, date);
  texte += 'T';
  AjouterNombre(texte, date.heures, 2);
  AjouterNombre(texte, date.minutes, 2);
  AjouterNombre(texte, date.secondes, 2);
}

std::string DateIcal(TDateTime jour) {
  std::string texte;
  AjouterDateIcal(texte, DecoderDate(jour));
  return texte;
}

std::string DateHeureIcalUtc(TDateTime utc) {
  std::string texte;
  AjouterDateHeureIcal(texte, utc);
  return texte + 'Z';
}

TDateTime JourOuvreDeSemaine(const TBaseXiCX& base, TypeJourCX jour, Cardinal semaine) {
  return TJourCX::DateDuJourCXEtDeLaSemaineNumero(jour, static_cast<int>(semaine), base.ParametresTemps->PremiereDate);
}

// The weeks in which the same resources attend a course as in this one: nothing that is told of it changes there.
TypeDomaine SemainesSemblables(const TBaseXiCX& base, Cardinal cours, Cardinal semaine) {
  TypeDomaine semblables = TypeDomaine::Complet();
  for (const Cardinal numero : base.RelationCours.RelationsDuCours(cours)) {
    const TypeDomaine presence = base.RelationCours.Get(numero).DomaineRelation;
    semblables = presence.Contient(semaine) ? semblables & presence : semblables - presence;
  }
  return semblables;
}

}  // namespace

RedactionIcal::RedactionIcal(const TBaseXiCX& base, const OptionsExportIcal& options, TDateTime maintenant,
                             SujetIcal sujet)
    : FBase(base),
      FOptions(options),
      FMaintenant(maintenant),
      FSujet(std::move(sujet)),
      FHoraires(base),
      FPremierJour(JourOuvreDeSemaine(base, base.ParametresTemps->JoursOuvres.RecupererLePremierJourOuvre(),
                                      options.Domaine.PremiereSemaine())),
      FDernierJour(JourOuvreDeSemaine(base, base.ParametresTemps->JoursOuvres.RecupererLeDernierJourOuvre(),
                                      options.Domaine.DerniereSemaine())),
      FInstant(DateHeureIcalUtc(TMethodesFuseauHoraire::TempsEnTempsUtc(maintenant)) + "\r\n"),
      FHorodatage("DTSTAMP:" + FInstant),
      FFerie(SupExportICALFerie()),
      FVacances(SupExportICALVacances()) {}

CalendrierIcal RedactionIcal::Rediger(const TCardinalDynArray& ressources) {
  AjouterEntete();
  AjouterEvenements(ressources);
  for (const Cardinal ferie : FBase.JourFerie.FIndexParDateDebut.NumerosArticles()) {
    AjouterEvenementFerie(FBase.JourFerie.Get(ferie));
  }
  Ligne("END:VCALENDAR", "");
  return {FSujet.Numero, std::move(FTexte), FEstVide};
}

void RedactionIcal::AjouterEntete() {
  const TJoursOuvres& jours = FBase.ParametresTemps->JoursOuvres;
  const auto periode = [&](std::string_view descripteur) {
    return TMethodesDomaineCX::ToStrDateCX(FBase, FOptions.Domaine, jours.RecupererLePremierJourOuvre(),
                                           jours.RecupererLeDernierJourOuvre(), descripteur);
  };
  Ligne("BEGIN:VCALENDAR", "");
  Ligne("PRODID:", "-//CORMALEX//CORMALEX.net//FR");
  Ligne("VERSION:", "2.0");
  Ligne("METHOD:", "PUBLISH");
  Ligne("X-CALSTART:", DateHeureIcalUtc(FPremierJour));
  Ligne("X-CALEND:", DateHeureIcalUtc(FDernierJour));
  AjouterLigneIcal(FTexte, "X-WR-CALNAME", "CMX - " + FSujet.NomCalendrier + " - " + periode("duau dd mm yyyy"));
  AjouterLigneIcal(
      FTexte, "X-WR-CALDESC",
      RS_EmploiDuTemps() + ' ' + FSujet.Nom + ' ' + RS_GenerePar() + ' ' + DateEnChaine(FMaintenant) + " - " +
          TEtablissement::StrNomEtablissementPrincipal(FBase) + " - " + RS_ValiditePeriode() + ' ' +
          periode("duau dd mmmm yyyy") + " - " + SupConstSemaines() + " : " +
          TMethodesDomaine::ToStrSemaineDomaine(FOptions.Domaine, FBase.ParametresTemps->PremiereDate, false));
  if (!FOptions.GestionFuseauHoraire && !FOptions.NomFuseauHoraire.empty()) {
    Ligne("X-WR-TIMEZONE:", FOptions.NomFuseauHoraire);
  }
}

void RedactionIcal::AjouterEvenements(const TCardinalDynArray& ressources) {
  std::vector<CoursIcal> liste = ListerCours(ressources);
  for (const Cardinal semaine : FOptions.Domaine) {
    std::optional<FuseauDeLaSemaine> fuseau;  // eight look-ups in the zone's rules: not for hours that stay local
    if (FOptions.GestionFuseauHoraire) fuseau.emplace(JourOuvreDeSemaine(FBase, 1, semaine));
    for (CoursIcal& cours : liste) {
      if (cours.Semaines.Contient(semaine)) AjouterEvenementCours(cours, semaine, fuseau);
    }
  }
}

std::vector<RedactionIcal::CoursIcal> RedactionIcal::ListerCours(const TCardinalDynArray& ressources) const {
  std::vector<CoursIcal> liste;
  std::unordered_map<Cardinal, TypeDomaine> deja;
  for (const Cardinal ressource : ressources) {
    for (const Visite& visite : CoursDeRessource(FBase, ressource, FOptions.Domaine)) {
      const TypeCours& cours = FBase.Cours.Get(visite.Cours);
      if (!cours.EstPlace() || cours.Place >= FBase.ParametresTemps->NONPLACE) continue;
      TypeDomaine& montrees = deja[visite.Cours];
      const TypeDomaine semaines = (visite.Domaine & cours.DomaineCours) - montrees;
      montrees |= semaines;
      if (!semaines.EstVide()) liste.push_back({visite.Cours, ressource, semaines});
    }
  }
  return liste;
}

void RedactionIcal::AjouterEvenementCours(CoursIcal& cours, Cardinal semaine,
                                          const std::optional<FuseauDeLaSemaine>& fuseau) {
  if (!cours.SemainesDeFin.Contient(semaine)) PreparerFin(cours, semaine);
  if (cours.Fin.empty()) return;
  const TypeCours& article = FBase.Cours.Get(cours.Numero);
  if (cours.Debut.empty()) {
    // Programs take a known event anew only when this has grown; and a renamed room, or a base that was put back,
    // changes it without its course.
    cours.Debut = "LAST-MODIFIED:" + FInstant + std::string(kUID) + FSujet.Identifiant + " - " + SupExportICALCours() +
                  " - " + std::to_string(article.Ident) + " - ";
  }
  FEstVide = false;
  const TDateTime jour = DateDePlace(FBase, semaine, article.Place);
  const HorairesCours::Horaire horaire = FHoraires.DuCours(article.Place, article.Duree);
  FTexte.append(kDebutEvenement).append(FHorodatage).append(cours.Debut).append(std::to_string(semaine)).append("\r\n");
  AjouterHoraire("DTSTART:", jour + horaire.debut / kMinutesDUnJour, fuseau);
  AjouterHoraire("DTEND:", jour + horaire.fin / kMinutesDUnJour, fuseau);
  FTexte.append(cours.Fin);
}

void RedactionIcal::PreparerFin(CoursIcal& cours, Cardinal semaine) const {
  const TypeDomaine seule = TypeDomaine::Intervalle(semaine, semaine);
  const Cardinal vue = TRelationRessourceMatiere::NumeroMatiereOuMatierePerso(FBase, FOptions.EstEleve, FSujet.Numero,
                                                                              cours.Numero, seule);
  const TypeMatiere* matiere = FBase.Matiere.TryGet(vue);
  cours.SemainesDeFin = SemainesSemblables(FBase, cours.Numero, semaine);
  cours.Fin.clear();
  if (!matiere || !matiere->EstPublie) return;
  const SeanceIcal seance = {cours.Numero, vue, FBase.Ressource.GenreRessourceNumero(cours.Ressource), seule};
  cours.Fin = TextesCoursIcal(FBase, FOptions.Rendu, seance).append(kFinEvenement);
}

void RedactionIcal::AjouterHoraire(std::string_view nom, TDateTime temps,
                                   const std::optional<FuseauDeLaSemaine>& fuseau) {
  FTexte.append(nom);
  AjouterDateHeureIcal(FTexte, fuseau ? fuseau->EnUtc(temps) : temps);
  FTexte.append(fuseau ? "Z\r\n" : "\r\n");
}

void RedactionIcal::AjouterEvenementFerie(const TypeJourFerie& ferie) {
  const bool avant = std::max(ferie.DateDebut, ferie.DateFin) < FPremierJour;
  const bool apres = std::min(ferie.DateDebut, ferie.DateFin) > FDernierJour;
  if (avant || apres) return;
  FTexte.append(kDebutEvenement).append(FHorodatage);
  Ligne(kUID, FSujet.Identifiant + " - " + FFerie + " - " + std::to_string(ferie.Ident));
  Ligne("DTSTART;VALUE=DATE:", DateIcal(std::max(ferie.DateDebut, FPremierJour)));
  Ligne("DTEND;VALUE=DATE:", DateIcal(std::min(ferie.DateFin, FDernierJour) + 1));
  AjouterLigneIcal(FTexte, "SUMMARY", ferie.DateDebut == ferie.DateFin ? FFerie : FVacances);
  FTexte.append(kFinEvenement);
}
