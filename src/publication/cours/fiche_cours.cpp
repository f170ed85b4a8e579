/*
 * Writes the sheet of one course in one week, and checks the password a visitor gives for a tab.
 * For the sheet, access is checked first, then one THttpCours is set on the course and asked for
 * each content that the settings publish, in their order, before the colours, duration, date and
 * hours. The password check compares the decoded challenge with the one kept in the session and
 * records a success there.
 */
#include "publication/cours/fiche_cours.h"

#include "domaine/base_xi.h"
#include "http/cryptage_internet.h"
#include "plateforme/chiffres.h"
#include "publication/cours/http_cours.h"
#include "publication/parametres/http_parametres.h"
#include "publication/ressources/donnees_ressource.h"

namespace {

// Dates and hours always stand at the end.
std::string_view NomVariableFiche(Cardinal contenu) {
  switch (contenu) {
    case ContenuMatiere:
      return "Matiere";
    case ContenuEnseignants:
      return "Enseignant";
    case ContenuSalles:
      return "Salle";
    case ContenuPonderation:
      return "Ponderation";
    case ContenuMemo:
      return "Memo";
    case ContenuNumeroSeance:
      return "Seance";
    case ContenuTypologie:
      return "Typologie";
    case ContenuSite:
      return "Site";
    case ContenuProgramme:
      return "Programme";
    case ContenuGroupes:
      return "Groupe";
    case ContenuClasses:
      return "Diplome";
    case ContenuTD:
      return "TD";
    case ContenuOptions:
      return "Option";
    // An empty name makes CreerVariableFiche write nothing. It covers the dates and hours, and
    // also ContenuPublic, which CreerContenuFiche splits up before asking for a name.
    default:
      return "";
  }
}

void CreerStringSiNonVide(Xml& x, std::string_view nom, std::string_view texte) {
  if (!texte.empty()) x.CreerString(nom, texte);
}

void CreerVariableFiche(Xml& x, THttpCours& cours, Cardinal contenu) {
  const std::string_view nom = NomVariableFiche(contenu);
  if (nom.empty()) return;
  std::string texte;
  cours.StrContenu(static_cast<TypeGenreContenuCours>(contenu), texte);
  CreerStringSiNonVide(x, nom, texte);
}

void CreerContenuFiche(Xml& x, THttpCours& cours, Cardinal contenu) {
  if (contenu != ContenuPublic) return CreerVariableFiche(x, cours, contenu);
  // Groups stand for the whole public; only without them are classes, TDs and options written,
  // each under its own name and only if it has text.
  if (cours.ADesGroupes()) return CreerVariableFiche(x, cours, ContenuGroupes);
  for (const TypeGenreContenuCours partie : {ContenuClasses, ContenuTD, ContenuOptions}) {
    CreerVariableFiche(x, cours, partie);
  }
}

}  // namespace

void CreerFicheCours(Appel& a) {
  const RessourceInternet ressource = a.GetRessourceInternet().value_or(RessourceInternet());
  const Cardinal numero = a.GetNumero<TypeCours>("Cours");
  // An unknown course leaves the answer without a sheet, whereas one outside the visitor's
  // timetable gets the refusal sheet below.
  if (!a.base.Cours.Existe(numero)) return;
  const TypeDomaine semaines = TypeDomaine::Semaine(a.GetCardinal("NumeroSemaine"));
  if (!THttpDonneesRessource::EstCoursDeLEmploiDuTemps(a.base, ressource, numero, semaines)) {
    return CreerFicheCoursNonAutorisee(a);
  }
  const Cardinal semaine = semaines.PremiereSemaine();
  THttpCours cours(a, ressource, AffichageInternetFiche);
  // Everything asked of cours afterwards depends on this choice, including the weeks for which
  // people and rooms are listed.
  cours.Choisir(numero, semaines);

  const Xml::Element fiche(a.x, "FicheCours");
  const CategoriePublication reglages =
      a.reglages.Categorie("Ressource", ressource.Genre).Categorie("Affichage", AffichageInternetFiche);
  // Positions in the settings start at 1, and their order is that of the variables in the sheet.
  for (Cardinal position = 1; position <= reglages.GetCardinal("NombreGenresEditable"); ++position) {
    const CategoriePublication genre = reglages.CategorieParPosition("Genre", position);
    // Only the remainder names the content: 3 and 131 both give ContenuSalles.
    if (genre.EstPubliee()) CreerContenuFiche(a.x, cours, genre.GetCardinal("NumeroGenre") % 128);
  }

  const TypeCouleurAffichage couleurs = cours.GetCouleurAffichage();
  a.x.CreerColor("CouleurFond", couleurs.Fond);
  a.x.CreerColor("CouleurTexte", couleurs.Texte);
  std::string duree, horaire;
  cours.StrDuree(duree);
  cours.StrHoraire(semaine, horaire);
  a.x.CreerString("Duree", duree);
  a.x.CreerDateTime("Date", cours.GetDate(semaine));
  a.x.CreerString("Horaire", horaire);
}

void CreerFicheCoursNonAutorisee(Appel& a) {
  const Xml::Element fiche(a.x, "FicheCours");
  a.x.CreerString("Duree", "Non autorisé");
}

void ValiderMotDePasseOnglet(Appel& a) {
  const Cardinal onglet = a.GetCardinal("NumeroGenreOnglet");
  const std::string motDePasse(MotDePasseOnglet(a.reglages, onglet));
  // The browser codes the challenge of the session with what the visitor wrote, and adds letters behind "##".
  const std::string dechiffre = TCryptageInternet::FluxDecrypteStringUtf8(a.GetString("Challenge"), motDePasse);
  // The tests on emptiness come first, so a tab without a password or a session without a
  // challenge is refused before any comparison. Without "##", find returns npos and the whole text
  // is compared. The comparison takes constant time so that its length does not tell how much of
  // the text matched.
  const bool valide =
      !motDePasse.empty() && !a.session.ChallengeBis.empty() &&
      EgauxEnTempsConstant(std::string_view(dechiffre).substr(0, dechiffre.find("##")), a.session.ChallengeBis);
  // A failed attempt changes nothing: a password recorded earlier for this tab stays.
  if (valide) a.session.MotsDePasseOnglets[onglet] = motDePasse;
  const Xml::Element parametre(a.x, "PARAMETRE");
  a.x.CreerBoolean("VALIDE", valide);
}
