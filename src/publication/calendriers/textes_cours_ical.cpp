/*
 * Writes the texts of one session of a course as iCalendar lines: SUMMARY, LOCATION and
 * DESCRIPTION. TextesCoursIcal builds a TextesSeanceIcal, whose constructor reads the subject and
 * sorts the names of the shown resources into one list for each kind. The three texts are then put
 * together from these lists and a few further lookups, without changing them. AjouterLigneIcal
 * turns a text into a line and deals with control characters, so the texts may still hold line
 * breaks until then.
 */
#include "publication/calendriers/textes_cours_ical.h"

#include <algorithm>
#include <array>

#include "application/langues/traductions.h"
#include "domaine/base_xi.h"
#include "domaine/referentiel/site.h"
#include "domaine/ressources/ressource.h"
#include "publication/calendriers/textes_rendu.h"
#include "regles/affichage/textes.h"
#include "regles/cours/cours.h"
#include "regles/cours/effectifs.h"
#include "regles/planning/sites.h"
#include "types/textes/chaine.h"

using enum TypeGenreRessource;

namespace {

// Translated like the titles, so that the LANGUAGE parameter can follow the language they are
// written in.
constexpr Texte RS_LangueExportIcal{"SupExportICAL_RS_LangueExportIcal", "fr"};
constexpr Texte SupConstMatiere{"SupConstMatière2", "Matière"};
constexpr Texte SupConstPonderation{"SupConstPondération2", "Pondération"};
constexpr Texte SupConstMemo{"SupConstMemo1", "Mémo"};
constexpr Texte SupConstEtudiant{"SupConstEtudiant1", "Étudiant"};
constexpr Texte SupConstEtudiants{"SupConstMajEtudiants", "Étudiants"};

// By kind: one, several.
constexpr std::array<std::array<Texte, 2>, 5> kTitresRessources = {{
    {Texte{"SupConstEnseignant1", "Enseignant"}, Texte{"SupConstEnseignants1", "Enseignants"}},
    {Texte{"SupConstRegroupement1", "Regroupement"}, Texte{"SupConstRegroupements1", "Regroupements"}},
    {Texte{"SupConstDiplome2", "Promotion"}, Texte{"SupConstDiplomes2", "Promotions"}},
    {Texte{"SupConstParties", "TD"}, Texte{"SupConstParties", "TD"}},
    {Texte{"SupConstOption1", "Option"}, SupConstOptions},
}};

// An empty text counts as blank too, since nothing but blanks is found in it.
bool EstBlanc(std::string_view texte) { return texte.find_first_not_of(" \t\r\n") == std::string_view::npos; }

// Joins texts with commas and counts them. A blank text adds no comma but still counts: "A", " "
// and "B" give "A, B" with Nombre at 3, so Nombre tells how many resources there are, not how many
// names can be read.
struct ListeTextesIcal {
  std::string Texte;
  Cardinal Nombre = 0;

  void Ajouter(std::string texte) {
    ++Nombre;
    TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(texte);
    if (!Texte.empty() && !texte.empty()) Texte += ", ";
    Texte += texte;
  }
};
using ListesParGenre = std::array<ListeTextesIcal, kNombreValeurs<TypeGenreRessource>>;

class TextesSeanceIcal {
 public:
  // Keeps references to its three arguments, which must outlive it. LireRessources comes last
  // because it needs them set.
  TextesSeanceIcal(const TBaseXiCX& base, const TRenduCoursCX& rendu, const SeanceIcal& seance)
      : FBase(base), FRendu(rendu), FSeance(seance) {
    FMatiere = TImpChoixRendu::StrMatiereSelonRendu(base, seance.Matiere, rendu.FRenduMatiere);
    TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(FMatiere);
    LireRessources();
  }

  std::string Resume() const;
  std::string Lieu() const;
  std::string Description() const;

 private:
  void LireRessources();
  bool EstMontre(TypeGenreRessource genre) const;
  std::string StrRessource(TypeGenreRessource genre, Cardinal ressource) const;
  const ListeTextesIcal& Liste(TypeGenreRessource genre) const { return FListes[static_cast<std::size_t>(genre)]; }
  void AjouterContenu(std::string& description, Integer contenu) const;

  const TBaseXiCX& FBase;
  const TRenduCoursCX& FRendu;
  const SeanceIcal& FSeance;
  std::string FMatiere;
  ListesParGenre FListes;
};

// Kinds that are not shown are dropped before the sort, so their lists stay empty with Nombre at
// 0; the summary and the description count on that instead of testing the settings again. One sort
// by kind and name is enough to put the names in order within each list.
void TextesSeanceIcal::LireRessources() {
  TCardinalDynArray ressources;
  for (const Visite& visite : RessourcesDuCours(FBase, FSeance.Cours, kToutesRessources, FSeance.Semaine)) {
    if (EstMontre(visite.Genre)) ressources.push_back(visite.Ressource);
  }
  for (const Cardinal ressource : FBase.Ressource.FIndexParGenreEtNomEtPrenomEtCode.TrierNumeros(ressources)) {
    const TypeGenreRessource genre = FBase.Ressource.Get(ressource).Genre;
    FListes[static_cast<std::size_t>(genre)].Ajouter(StrRessource(genre, ressource));
  }
}

// The array follows the order of TypeGenreRessource, whose value is the index: a kind moved or
// inserted there must be moved or inserted here as well.
bool TextesSeanceIcal::EstMontre(TypeGenreRessource genre) const {
  const std::array rendus = {&FRendu.FEnseignant, &FRendu.FRegroupement, &FRendu.FDiplome,
                             &FRendu.FTD,         &FRendu.FOption,       &FRendu.FSalle};
  return rendus[static_cast<std::size_t>(genre)]->Actif;
}

std::string TextesSeanceIcal::StrRessource(TypeGenreRessource genre, Cardinal ressource) const {
  switch (genre) {
    case Professeur:
      return TImpChoixRendu::StrEnseignantSelonRendu(FBase, ressource, FRendu.FRenduProf);
    case Groupe:
      return TImpChoixRendu::StrRegroupementSelonRendu(FBase, ressource, FRendu.FRenduGroupe);
    case Salle:
      return TImpChoixRendu::StrSalleSelonRendu(FBase, ressource, FRendu.FRenduSalle);
    // Classes, TDs and options share one function, which takes the whole of the settings to find
    // what applies to the kind.
    default:
      return TImpChoixRendu::StrDiplomeTDOptionSelonRenduEtParams(FBase, ressource, FRendu, {});
  }
}

// A teacher reads for whom the course is, a room by whom it is given, all others what it is about.
std::string TextesSeanceIcal::Resume() const {
  ListeTextesIcal public_;
  if (FSeance.Vue == Professeur) {
    for (const TypeGenreRessource genre : {Groupe, Classe, TD, Option}) public_.Ajouter(Liste(genre).Texte);
  } else if (FSeance.Vue == Salle) {
    public_.Ajouter(Liste(Professeur).Texte);
  }
  // The subject steps in when the view has no public of its own, or when the kinds that would name
  // it are hidden or empty. FMatiere.Actif is not asked here; it governs the description.
  std::string resume = public_.Texte.empty() ? FMatiere : public_.Texte;
  const std::string typologie = FRendu.FTypologie.Actif ? StrTypologieCours(FBase, FSeance.Cours) : std::string();
  // For example "Maths - TP", if the type of the course is shown and has a name.
  if (!typologie.empty()) resume.append(" - ").append(typologie);
  return resume;
}

std::string TextesSeanceIcal::Lieu() const {
  // Sites complete the rooms: with rooms hidden there is no place at all, even if sites are shown.
  if (!FRendu.FSalle.Actif) return {};
  ListeTextesIcal sites;
  // With a single site in the base its name would tell nothing, so it is left out.
  if (FRendu.FSite.Actif && FBase.Site.NombreArticles() > 1) {
    for (const Cardinal site : TSites::NumerosSitesDuCours(FBase, FSeance.Cours, FSeance.Semaine)) {
      sites.Ajouter(FBase.Site.GetNom(site));
    }
  }
  return sites.Texte.empty() ? Liste(Salle).Texte : Liste(Salle).Texte + " - " + sites.Texte;
}

std::string TextesSeanceIcal::Description() const {
  std::string description;
  // The settings decide the order of the parts; a number that stands twice would write its part
  // twice.
  for (const Integer contenu : FRendu.FOrdreContenu.Items()) AjouterContenu(description, contenu);
  return description;
}

void TextesSeanceIcal::AjouterContenu(std::string& description, Integer contenu) const {
  // A backslash and the letter n, which is how iCalendar writes a line break inside a value, not a
  // real end of line. Each part ends with one: "Matière : Maths\n".
  const auto ajouter = [&](const Texte& titre, std::string_view texte) {
    description.append(titre()).append(" : ").append(texte).append("\\n");
  };
  // The text is looked up after the setting is checked, so a hidden element costs no search; a
  // blank text leaves out its title too.
  const auto ajouterSiPlein = [&](const TypeRenduInfoCours& rendu, const Texte& titre, auto lire) {
    if (!rendu.Actif) return;
    const auto texte = lire();
    if (!EstBlanc(texte)) ajouter(titre, texte);
  };
  switch (contenu) {
    case TRenduCoursCX::Contenu_Matiere:
      if (FRendu.FMatiere.Actif) ajouter(SupConstMatiere, FMatiere);
      break;
    case TRenduCoursCX::Contenu_Enseignants:
    case TRenduCoursCX::Contenu_Regroupements:
    case TRenduCoursCX::Contenu_Diplomes:
    case TRenduCoursCX::Contenu_TDs:
    case TRenduCoursCX::Contenu_Options: {
      // Contents 2 to 6 run in the same order as the first five kinds, so a subtraction finds the
      // kind: Contenu_TDs is 5, less 2 gives 3, the place of TDs in both the lists and the titles.
      // Reordering one of the enumerations breaks this.
      const auto genre = static_cast<std::size_t>(contenu - TRenduCoursCX::Contenu_Enseignants);
      const ListeTextesIcal& liste = FListes[genre];
      // The comparison serves as the index: 0 for the singular, 1 for the plural.
      if (liste.Nombre > 0) ajouter(kTitresRessources[genre][liste.Nombre > 1], liste.Texte);
      break;
    }
    case TRenduCoursCX::Contenu_Ponderation:
      ajouterSiPlein(FRendu.FPonderation, SupConstPonderation,
                     [&] { return StrPonderationCours(FBase, FSeance.Cours); });
      break;
    case TRenduCoursCX::Contenu_Memo:
      ajouterSiPlein(FRendu.FMemo, SupConstMemo, [&] { return StrMemoCoursNumero(FBase, FSeance.Cours); });
      break;
    case TRenduCoursCX::Contenu_Effectif: {
      const std::string effectif = FRendu.FEffectif.Actif ? TexteEffectifCours(FBase, FSeance.Cours) : std::string();
      // An empty text or a dash stands for no number to show, and the part is left out.
      if (!effectif.empty() && effectif != "-")
        ajouter(effectif == "1" ? SupConstEtudiant : SupConstEtudiants, effectif);
      break;
    }
    // Numbers without a part are passed over: in the default order these are 0, 7 to 11 and 15.
    default:
      break;
  }
}

// Control characters, the tabulator apart: a calendar that holds one is refused as a whole.
bool EstInterditIcal(char c) { return (static_cast<unsigned char>(c) < ' ' && c != '\t') || c == '\x7F'; }

}  // namespace

std::string TextesCoursIcal(const TBaseXiCX& base, const TRenduCoursCX& rendu, const SeanceIcal& seance) {
  const TextesSeanceIcal textes(base, rendu, seance);
  std::string lignes;
  const auto ajouter = [&](std::string_view nom, const std::string& valeur) {
    // A blank value drops the whole line, name included, instead of leaving an empty property.
    if (!EstBlanc(valeur)) AjouterLigneIcal(lignes, nom, valeur);
  };
  ajouter("SUMMARY", textes.Resume());
  ajouter("LOCATION", textes.Lieu());
  ajouter("DESCRIPTION", textes.Description());
  return lignes;
}

// Copies the value in stretches, from one forbidden character to the next. Line breaks among these
// become the written form "\n", the others vanish. The value is otherwise taken as it is, so
// whatever else needs iCalendar's notation must have it beforehand.
void AjouterLigneIcal(std::string& texte, std::string_view nom, std::string_view valeur) {
  texte.append(nom).append(";LANGUAGE=").append(RS_LangueExportIcal()).append(":");
  while (true) {
    // Without a forbidden character this is the length of the value: the last stretch is copied
    // and the loop ends.
    const auto fin = static_cast<std::size_t>(std::ranges::find_if(valeur, EstInterditIcal) - valeur.begin());
    texte.append(valeur.substr(0, fin));
    if (fin == valeur.size()) break;
    // A pair of carriage return and line feed must give one break, not two, so its first half is
    // dropped in silence and the second writes the break. "a\r\nb" becomes a, "\n", b; a carriage
    // return on its own counts as a break.
    const bool saut = valeur[fin] == '\n' || (valeur[fin] == '\r' && !valeur.substr(fin).starts_with("\r\n"));
    if (saut) texte.append("\\n");
    // Takes away the forbidden character as well, so the value shrinks at each turn and the loop
    // comes to an end.
    valeur.remove_prefix(fin + 1);
  }
  texte.append("\r\n");
}
