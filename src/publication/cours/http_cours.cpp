/*
 * Holds the course being told and writes its box for the pages of a resource. The constructor
 * reads the settings of that resource and display; Choisir then loads a course with its people and
 * rooms, and the methods for date, subject, colour and box work on that choice until the next one.
 * A course tied to a reservation request takes its people, identifier and colours from the
 * request. Boxes are packed into one attribute, through a buffer that is reused from one course to
 * the next.
 */
#include "publication/cours/http_cours.h"

#include <fmt/format.h>

#include "domaine/base_xi.h"
#include "domaine/cours/appel.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/referentiel/site.h"
#include "domaine/reservations/demande_reservation.h"
#include "domaine/ressources/ressource.h"
#include "publication/parametres/periode_consultation.h"
#include "regles/planning/calendrier.h"
#include "regles/planning/demandes.h"
#include "regles/planning/sites.h"
#include "regles/ressources/eleves.h"
#include "regles/web/http_chaine.h"
#include "types/graphisme/contraste.h"

namespace {

constexpr TypeCouleurAffichage kDemandeLibre{0x00FF00}, kDemandeAvecProblemes{0x0000FF};

// The fields of L, into a text that serves again.
class ChampsBoite {
 public:
  // Empties the text at once, so a content passed to EcrireBoite must not be a view into the same
  // string.
  explicit ChampsBoite(std::string& texte) : FTexte(texte) { texte.clear(); }
  ChampsBoite& Ajouter(Cardinal nombre, char separateur = '|') {
    const fmt::format_int chiffres(nombre);
    return Ajouter(std::string_view(chiffres.data(), chiffres.size()), separateur);
  }
  ChampsBoite& Ajouter(std::string_view texte, char separateur = '|') {
    // The separator goes in front of a field and only after earlier text, so the first field has
    // none.
    if (!FTexte.empty()) FTexte += separateur;
    FTexte += texte;
    return *this;
  }

 private:
  std::string& FTexte;
};

void EcrireBoite(Xml& x, TypeIdent ident, const BoiteCours& boite, bool demande, bool appel, std::string_view contenu,
                 std::string& texte) {
  using namespace THttpChaine;
  ChampsBoite champs(texte);
  // Place 8 with duration 4 begins the text as "8>4"; the fields after that are separated by "|".
  champs.Ajouter(boite.Place).Ajouter(boite.Duree, '>').Ajouter(BooleanToString(demande));
  champs.Ajouter(static_cast<Cardinal>(boite.Etat)).Ajouter(boite.Nombre);
  champs.Ajouter(BooleanToString(boite.DansCoursMultiple));
  champs.Ajouter(TColorToString(boite.Couleurs.Fond)).Ajouter(TColorToString(boite.Couleurs.Texte));
  champs.Ajouter(BooleanToString(appel));
  // The content comes last and is left out together with its separator when empty, which shifts
  // none of the other fields.
  if (!contenu.empty()) champs.Ajouter(contenu);
  x.CreerCategorie("Cours", {.G = boite.Semaine, .N = ident, .L = texte});
}

}  // namespace

THttpCours::THttpCours(const Appel& a, const RessourceInternet& affichee, GenreTypeAffichageInternet affichage,
                       Ressources ressources)
    : FAppel(a),
      FBase(a.base),
      FAffichee(affichee),
      FAffichage(affichage),
      FConsultables(::SemainesConsultables(a, affichee)),
      FExclue(ressources == Ressources::Toutes || affichee.Genre == RessourceInternetEtudiants ? 0 : affichee.Numero),
      FSeries(a.base, TNOS_FonctionDuService,
              affichee.Genre == RessourceInternetEnseignants ? SeriesDeSeances::EnCommun::Professeur
                                                             : SeriesDeSeances::EnCommun::Public) {
  const CategoriePublication contenus =
      a.reglages.Categorie("Ressource", affichee.Genre).Categorie("Affichage", affichage);
  // Only the first contents, up to the size of FModes, have naming modes. The index is the
  // TypeGenreContenuCours value, so the order of that enum matters here.
  for (Cardinal contenu = 0; contenu < FModes.size(); ++contenu) {
    FModes[contenu] = contenus.Categorie("Genre", contenu).GetEnsemble("ModeAffichage");
  }
  // TDs and options take the choice of colour from the settings of RessourceInternetDiplomes.
  const bool partie = affichee.Genre == RessourceInternetTD || affichee.Genre == RessourceInternetOption;
  FGenreCouleur =
      GenreCouleurCours(FBase, a.reglages.Categorie("Ressource", partie ? RessourceInternetDiplomes : affichee.Genre));
}

bool THttpCours::Choisir(Cardinal cours, TypeDomaine semaines) {
  FCours = cours;
  FArticle = FBase.Cours.TryGet(cours);
  FSemaines = semaines;
  // The subject depends on the course and the weeks, so the one remembered for the previous choice
  // must go.
  FMatiere.reset();
  FDemande = TRequetesCours::GetNumeroDemandeDeReservation(FBase, cours);
  if (FDemande == 0) {
    RessourcesDuCours(FBase, cours, kToutesRessources, semaines, Liens::Reunis, FRessources);
  } else {
    FRessources.clear();
    // For a request, people and rooms are those asked for, whatever the weeks chosen.
    for (const Cardinal numero : TRequetesDemandeReservation::ListeRessource(FBase, FDemande, kToutesRessources)) {
      FRessources.push_back({.Ressource = numero, .Genre = FBase.Ressource.GenreRessourceNumero(numero)});
    }
  }
  // Memory answers slowly: all are asked for before the first one is read.
  for (const Visite& visite : FRessources) __builtin_prefetch(FBase.Ressource.Contenu(visite.Ressource));
  return FArticle != nullptr;
}

TDateTime THttpCours::GetDate(Cardinal semaine) const { return DateDePlace(FBase, semaine, FArticle->Place); }

// Classes and students may know the subject under another name.
Cardinal THttpCours::MatiereVue() {
  // Looked up on first use and kept until the next Choisir, since the colour and the text both
  // need it.
  if (!FMatiere) {
    const bool eleve = FAffichee.Genre == RessourceInternetEtudiants;
    const bool personnalisee = eleve || FAffichee.Genre == RessourceInternetDiplomes;
    FMatiere = personnalisee ? TRelationRessourceMatiere::NumeroMatiereOuMatierePerso(FBase, eleve, FAffichee.Numero,
                                                                                      FCours, FSemaines)
                             : FArticle->NumeroMatiere;
  }
  return *FMatiere;
}

TColor THttpCours::GetCouleur() {
  enum { ParMatiere = 0, ParTypologie = 7, ParSite = 10 };
  switch (FGenreCouleur) {
    case ParMatiere: {
      const TypeMatiere* matiere = FBase.Matiere.TryGet(MatiereVue());
      return matiere ? matiere->CouleurMatiere : 0;
    }
    case ParTypologie: {
      const TypeTypologieCours* typologie = FBase.TypologieCours.TryGet(FArticle->NumeroTypologie);
      return typologie ? typologie->Couleur : 0;
    }
    case ParSite: {
      const TCardinalDynArray sites = TSites::NumerosSitesDuCours(FBase, FCours, FSemaines);
      // A colour needs exactly one site: with none or several the result is 0, which
      // GetCouleurAffichage turns into the default colours.
      return sites.size() == 1 ? FBase.Site.GetColCouleur(sites.front()) : 0;
    }
    default:
      return 0;
  }
}

TypeCouleurAffichage THttpCours::GetCouleurAffichage() {
  const TColor couleur = GetCouleur();  // black is none, and so is a colour that the system chooses
  return couleur > 0 ? TypeCouleurAffichage{couleur, CouleurTexteContrastee(couleur)} : TypeCouleurAffichage();
}

void THttpCours::CreerCours(Xml& x, const BoiteCours& boite, std::string_view contenu) {
  // Looked up for the week of the box, so the same course may carry a different flag from one week
  // to another.
  const bool appel = FBase.Appel.NumeroArticleDeCoursEtSemaine(FCours, boite.Semaine) != 0;
  if (FDemande == 0) {
    return EcrireBoite(x, Num<TypeCours>(FCours).Ident(FBase), boite, false, appel, contenu, FBoite);
  }
  // Copied because the box belongs to the caller; only the colours change, according to whether
  // the request was free when it was made.
  BoiteCours demande = boite;
  const bool libre = FBase.DemandeReservation.Get(FDemande).EtatLorsDemande == eld_Libre;
  demande.Couleurs = libre ? kDemandeLibre : kDemandeAvecProblemes;
  EcrireBoite(x, Num<TypeDemandeReservation>(FDemande).Ident(FBase), demande, true, appel, contenu, FBoite);
}

void THttpCours::CreerCoursMultiple(Xml& x, const BoiteCours& boite, std::string_view contenu) {
  // Being static, it cannot use the shared buffer FBoite and needs a text of its own. The
  // identifier 0 stands where a single course would have its own.
  std::string texte;
  EcrireBoite(x, TypeIdent(0), boite, false, false, contenu, texte);
}
