// What a page says of a course, item by item.
#include <fmt/format.h>

#include <algorithm>

#include "application/langues/textes_communs.h"
#include "domaine/base_xi.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/ponderation.h"
#include "domaine/cursus/programme_contenu.h"
#include "domaine/documents/document_joint.h"
#include "domaine/documents/relation_document_joint.h"
#include "domaine/parametres/libelle_heure.h"
#include "domaine/parametres/site.h"
#include "domaine/parametres/temps.h"
#include "domaine/referentiel/site.h"
#include "domaine/reservations/demande_reservation.h"
#include "domaine/ressources/ressource.h"
#include "publication/calendriers/textes_rendu.h"
#include "publication/cours/http_cours.h"
#include "publication/parametres/http_traductions.h"
#include "publication/parametres/periode_consultation.h"
#include "publication/publication.h"
#include "publication/vocabulaire/separateurs.h"
#include "regles/affichage/textes.h"
#include "regles/cours/programmes.h"
#include "regles/cours/seances.h"
#include "regles/planning/sites.h"
#include "types/temps/dates.h"

using enum TypeGenreRessource;

namespace {

// The reader of a text splits it on these marks, "[+]" between entries and "[-]" between the parts
// of one. Names and descriptions therefore pass through EcarterSeparateurs before real marks are
// added behind them.
constexpr std::string_view kEntreRessources = "[+]", kEntreParties = "[-]";
constexpr std::string_view kHeures = "H";
// How a setting lets people and things be named.
enum ModeNom : std::size_t { ModeCode = 1, ModeNomOuLibelle, ModePrenomOuLibelleLong, ModeCivilite };

void AjouterIdentVisible(std::string_view marque, TypeIdent ident, std::string& texte) {
  const fmt::format_int chiffres(ident.valeur);
  texte.append(marque).append(chiffres.data(), chiffres.size());
}

// From there on stands one part.
void EcarterSeparateurs(std::string& texte, std::size_t debut) {
  // Only the text from debut on is treated, because what stands before it may already hold real
  // separators.
  EcarterSeparateur(texte, debut, kEntreRessources);
  EcarterSeparateur(texte, debut, kEntreParties);
}

void AjouterPartie(std::string_view partie, std::string& texte) {
  // The length is taken before appending, to mark where the new part begins.
  const std::size_t debut = texte.size();
  texte += partie;
  EcarterSeparateurs(texte, debut);
}

}  // namespace

void THttpCours::StrContenu(TypeGenreContenuCours contenu, std::string& texte) {
  switch (contenu) {
    case ContenuMatiere:
      return StrMatiere(texte);
    case ContenuEnseignants:
      return StrProfesseur(texte);
    case ContenuPublic:
    case ContenuGroupes:
      // ContenuPublic gives only the groups here. A caller that wants classes, TDs and options in
      // their absence has to test ADesGroupes itself, as CreerContenuFiche does.
      return StrGroupe(texte);
    case ContenuClasses:
      return StrClasse(texte);
    case ContenuTD:
      return StrTD(texte);
    case ContenuOptions:
      return StrOption(texte);
    case ContenuSalles:
      return StrSalle(texte);
    case ContenuPonderation:
      return StrPonderation(texte);
    case ContenuMemo:
      return StrMemo(texte);
    case ContenuNumeroSeance:
      return StrNumSeance(texte);
    case ContenuTypologie:
      return StrTypologie(texte);
    case ContenuDatesSeances:
      return StrDatesSeances(texte);
    case ContenuHoraire:
      // Week 0 leaves out the date and gives the hours alone.
      return StrHoraire(0, texte);
    case ContenuSite:
      return StrSite(texte);
    case ContenuProgramme:
      return StrProgramme(texte);
  }
}

void THttpCours::StrMatiere(std::string& texte) {
  constexpr Cardinal kMatiereVide = 1;
  // Numbers 0 and 1 both count as no subject, and nothing is written for them.
  if (FArticle->NumeroMatiere <= kMatiereVide) return;
  const TypeEnsembleHttp& modes = FModes[ContenuMatiere];
  AjouterPartie(
      FBase.Matiere.StrMatiereNumero(
          MatiereVue(),
          {.Code = modes[ModeCode], .Libelle = modes[ModeNomOuLibelle], .NomComplet = modes[ModePrenomOuLibelleLong]},
          "-"),
      texte);
  // The name may be the personalised one from MatiereVue, but the identifier is that of the
  // subject recorded in the course. It is added after the name has been treated, so its own marks
  // are left alone.
  if (FAffichage != AffichageInternetFiche)
    AjouterIdentVisible("#N#", Num<TypeMatiere>(FArticle->NumeroMatiere).Ident(FBase), texte);
}

bool THttpCours::ADesGroupes() const {
  // The group whose page is shown does not count, since it is not told again. If it is the only
  // one, the result is false and the classes, TDs and options are told instead.
  return std::ranges::any_of(
      FRessources, [this](const Visite& visite) { return visite.Genre == Groupe && visite.Ressource != FExclue; });
}

void THttpCours::StrRessourcesDeGenreDuCours(TypeGenreRessource genre, std::string& texte) {
  const std::size_t debut = texte.size();
  for (const Visite& visite : FRessources) {
    if (visite.Genre != genre || visite.Ressource == FExclue) continue;
    const TypeRessource* ressource = FBase.Ressource.TryGet(visite.Ressource);
    if (!ressource) continue;
    // Compared with the length at entry, not with an empty text, because the caller may already
    // have written something. Skipped resources add no separator.
    if (texte.size() != debut) texte += kEntreRessources;
    AjouterRessourceAffichee(visite.Ressource, *ressource, texte);
  }
}

void THttpCours::AjouterRessourceAffichee(Cardinal numero, const TypeRessource& ressource, std::string& texte) {
  const auto parties = [this](TypeGenreContenuCours contenu) {
    // FModes has 4 entries, so only contents numbered 0 to 3 may be passed: teachers use 1, the
    // public 2 and rooms 3.
    const TypeEnsembleHttp& modes = FModes[contenu];
    return PartiesRessource{.Code = modes[ModeCode],
                            .Nom = modes[ModeNomOuLibelle],
                            .NomComplet = modes[ModePrenomOuLibelleLong],
                            .Prenom = modes[ModePrenomOuLibelleLong],
                            .Civilite = modes[ModeCivilite]};
  };
  const std::size_t debut = texte.size();
  switch (ressource.Genre) {
    case Professeur:
      StrProfesseurNumero(FBase, numero, parties(ContenuEnseignants), texte);
      break;
    case Salle:
      StrSalleNumero(FBase, numero, parties(ContenuSalles), texte);
      break;
    case Groupe:
      // A group is written by its plain name, whatever modes are set; classes, TDs and options
      // share those of ContenuPublic.
      texte += ressource.Nom;
      break;
    default:
      StrPromotionNumero(FBase, numero, parties(ContenuPublic), texte);
  }
  // Has to come before "#N#" and "#P#" are added, and covers only this resource.
  EcarterSeparateurs(texte, debut);
  if (FAffichage == AffichageInternetFiche) return;
  AjouterIdentVisible("#N#", Num<TypeRessource>(numero).Ident(FBase), texte);
  // The pages can be opened when the resource is published, is not a group of rooms, and its
  // consultation period shares at least one week with those chosen. The period is looked up last,
  // once the cheaper tests have passed.
  const bool ouvrable = ressource.EstPublie && !TXiRessource::EstUnGroupeDeSalles(ressource) &&
                        !(PeriodeDesPages(numero, ressource) & FSemaines).EstVide();
  texte.append("#P#").append(ouvrable ? "true" : "false");
}

// In which weeks its own pages may be read. That follows from its kind and, for those who are taught, their calendar.
TypeDomaine THttpCours::PeriodeDesPages(Cardinal numero, const TypeRessource& ressource) {
  const TypeHttpRessourceInternet genre = ressource.Genre == Professeur ? RessourceInternetEnseignants
                                          : ressource.Genre == Salle    ? RessourceInternetSalles
                                                                        : RessourceInternetDiplomes;
  // Teachers and rooms get 0, so each of these kinds fills a single entry. Thirty classes on the
  // same calendar also need only one call of GetPeriodeConsultation.
  const Cardinal calendrier = genre == RessourceInternetDiplomes ? ressource.NumeroCalendrier : 0;
  const auto connue = std::ranges::find_if(FPeriodes, [&](const PeriodeConnue& periode) {
    return periode.Genre == genre && periode.Calendrier == calendrier;
  });
  if (connue != FPeriodes.end()) return connue->Semaines;
  // The period found for the first resource serves all others of the same kind and calendar.
  // Should it come to depend on anything else about a resource, the key must grow with it.
  FPeriodes.push_back({genre, calendrier, GetPeriodeConsultation(FAppel, {genre, numero})});
  return FPeriodes.back().Semaines;
}

void StrPlages(const TBaseXiCX& base, Cardinal premiere, Cardinal derniere, std::string& texte) {
  // Places count through the week while the labels are those of one day: with 20 places a day,
  // place 45 takes the label of place 5. The first place gives its start, the last one its end.
  const auto heure = [&](TypePositionPlage position, Cardinal place) -> const std::string& {
    return base.LibelleHeure->Heure(position, place % base.ParametresTemps->PlacesParJour).StrHeure;
  };
  texte.append(SupConstDe()).append(" ").append(heure(H_Debut, premiere)).append(" ");
  texte.append(SupConstA()).append(" ").append(heure(H_Fin, derniere));
}

void THttpCours::StrHoraire(Cardinal semaine, std::string& texte) const {
  if (semaine != 0) texte += SupConstLe() + FormaterDate(" d mmmm yyyy ", GetDate(semaine));
  // The last place is included, hence the - 1. A duration of 0 is raised to 1 so that the end does
  // not fall before the beginning: place 8 with duration 0 or 1 gives 8 to 8, with duration 4 it
  // gives 8 to 11.
  StrPlages(FBase, FArticle->Place, FArticle->Place + std::max(FArticle->Duree, 1u) - 1, texte);
}

void THttpCours::StrDuree(std::string& texte) const {
  texte += ConvertirDureeEnChaineGroupee(FBase, 2 * FArticle->Duree, kHeures);
}

void THttpCours::StrDatesSeances(std::string& texte) {
  // Counted from the first week of the course and within the weeks the visitor may consult, not
  // the weeks chosen. Without a session there is no text, and equal dates are written once.
  const BilanSeances bilan = FSeries.Bilan(FCours, FArticle->DomaineCours.PremiereSemaine(), FConsultables);
  if (bilan.Nombre == 0) return;
  texte += FormaterDate("dd mmm", bilan.DateDebut);
  if (bilan.DateFin != bilan.DateDebut) texte += " - " + FormaterDate("dd mmm", bilan.DateFin);
}

void THttpCours::StrNumSeance(std::string& texte) {
  // A rank belongs to one session, so nothing is written unless exactly one week was chosen. A
  // rank of 0 also gives no text.
  if (FSemaines.NombreSemaines() != 1) return;
  const Cardinal rang = FSeries.Bilan(FCours, FSemaines.PremiereSemaine()).Rang;
  if (rang != 0) texte.append(FAffichage == AffichageInternetFiche ? "" : "N°").append(std::to_string(rang));
}

void THttpCours::StrPonderation(std::string& texte) const {
  const TypePonderation* ponderation = FBase.Ponderation.TryGet(FArticle->NumeroPonderation);
  // No weighting and the default one look the same: neither is worth a mention.
  if (!ponderation || ponderation->Valeur == TypePonderation::kValeurDefaut) return;
  if (FAffichage != AffichageInternetListe) {
    texte += StrPonderationCours(FBase, FCours);
    return;
  }
  // How much shorter or, after "-", longer it counts.
  const Cardinal duree = FArticle->Duree;
  // Rounds to the nearest by adding half the divisor, in 64 bits so that the product cannot
  // overflow. If the default value were 100, duration 3 with a value of 50 would give (150 + 50) /
  // 100 = 2, so the course counts 1 shorter.
  const auto comptee =
      static_cast<Cardinal>((std::uint64_t{duree} * ponderation->Valeur + TypePonderation::kValeurDefaut / 2) /
                            TypePonderation::kValeurDefaut);
  if (comptee >= duree) texte += '-';
  // The smaller is taken from the larger, since these unsigned numbers cannot hold a negative
  // difference; the sign was written just above.
  texte += ConvertirDureeEnChaineGroupee(FBase, 2 * (comptee < duree ? duree - comptee : comptee - duree), kHeures);
}

void THttpCours::StrMemo(std::string& texte) const { texte += StrMemoCoursNumero(FBase, FCours); }
void THttpCours::StrTypologie(std::string& texte) const { texte += StrTypologieCours(FBase, FCours); }

void THttpCours::StrSite(std::string& texte) const {
  if (!FBase.ParametresSite->SitesActifs()) return;
  // A sheet says nothing when the course has no site of its own; the other displays still look for
  // the sites found by NumerosSitesDuCours.
  if (FArticle->NumeroSite == 0 && FAffichage == AffichageInternetFiche) return;
  const std::size_t debut = texte.size();
  for (const Cardinal site : TSites::NumerosSitesDuCours(FBase, FCours, FSemaines)) {
    if (texte.size() != debut) texte += kEntreRessources;
    AjouterPartie(FBase.Site.GetNom(site), texte);
  }
}

void THttpCours::StrProgramme(std::string& texte) const {
  const bool complet = FAffichage == AffichageInternetFiche || FAffichage == AffichageInternetListe;
  const std::size_t debut = texte.size();
  for (const Cardinal professeur :
       TRequetesCours::ListeRessourcesDeCoursNumero(FBase, FCours, FSemaines, {Professeur})) {
    // Each content becomes one entry: programme, name and description, then in full displays a
    // name and an address for each attached document, all separated by "[-]". Entries of different
    // sessions or teachers are separated by "[+]".
    for (const ProgrammeDeSeance& seance : ProgrammesDesSeances(FBase, FCours, professeur, FSemaines)) {
      const TypeProgrammeContenu* contenu = FBase.ProgrammeContenu.TryGet(seance.Contenu);
      // Tested before the separator is added, so that a missing content leaves no empty entry.
      if (!contenu) continue;
      if (texte.size() != debut) texte += kEntreRessources;
      AjouterPartie(NomProgrammeNumero(FBase, seance.Programme), texte);
      // The separator is appended while the argument is evaluated, before AjouterPartie measures
      // the text. It thus stands outside the part that is treated and stays intact.
      AjouterPartie(contenu->Nom, texte += kEntreParties);
      AjouterPartie(contenu->Description, texte += kEntreParties);
      // Outside sheets and lists, the first content found is enough and its documents are left
      // out.
      if (!complet) return;
      for (const Cardinal document :
           FBase.RelationDocumentJoint.NumerosDocumentsJointsDeProgrammeContenuNumero(seance.Contenu)) {
        const Cardinal fichier = FBase.DocumentJoint.Get(document).NumeroFichierExterne;
        AjouterPartie(TDocumentJoint::StrNomDocument(FBase, document), texte += kEntreParties);
        // The address is appended as it is, without the treatment given to names, which could
        // alter it.
        texte.append(kEntreParties).append(THttpDivers::GetUrlFichierExterne(FAppel, fichier));
      }
    }
  }
}

void THttpCours::StrDemande(std::string& texte) const {
  texte.append(RS_DemandeDu()).append(" ");
  // Needs a course tied to a request: FDemande is used without a test, so ask
  // EstLieAUneDemandeDeReservation first.
  texte += FormaterDate("dd/mm/yy", FBase.DemandeReservation.Get(FDemande).DateDemande);
}

std::string THttpDivers::GetUrlFichierExterne(const Appel& a, Cardinal fichier) {
  return a.publication.Site.UrlFichierExterne(fichier);
}
