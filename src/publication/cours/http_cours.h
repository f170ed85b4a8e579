#pragma once

#include "domaine/cours/cours.h"
#include "publication/appel.h"
#include "publication/parametres/http_parametres.h"
#include "regles/cours/cours.h"
#include "regles/cours/seances.h"

// What pages tell of a course. The settings and the browser client know these numbers.
enum TypeGenreContenuCours : std::uint8_t {
  ContenuMatiere,
  ContenuEnseignants,
  ContenuPublic,  // the groups or, without one, classes, TDs and options
  ContenuSalles,
  ContenuPonderation,
  ContenuMemo,
  ContenuNumeroSeance,
  ContenuTypologie,
  ContenuDatesSeances,
  ContenuHoraire,
  ContenuSite,
  ContenuProgramme,
  ContenuGroupes,
  ContenuClasses,
  ContenuTD,
  ContenuOptions,
};

struct TypeCouleurAffichage {
  TColor Fond = 0xECE9D9, Texte = 0;
};

// The box of a course, or of several that overlap.
struct BoiteCours {
  Cardinal Semaine = 0;
  Cardinal Place = 0, Duree = 0;  // in the week
  TypeEtatCours Etat = TypeEtatCours::Pose;
  Cardinal Nombre = 1;
  bool DansCoursMultiple = false;
  TypeCouleurAffichage Couleurs;
};

// Tells courses to those who look at the pages of a resource.
//
//   THttpCours cours(a, ressource, AffichageInternetGrille);
//   if (cours.Choisir(numero, semaines)) cours.StrSalle(texte);
//
// Texts are written at the end of `texte`. Of several people or rooms each has "[+]" before it and, except in sheets,
// its Ident and whether its own pages may be opened behind it: "Martin#N#12#P#true[+]Dupont#N#13#P#false".
class THttpCours {
 public:
  // Whom the pages belong to is not told again, unless everybody is.
  enum class Ressources { SaufAffichee, Toutes };
  THttpCours(const Appel& a, const RessourceInternet& affichee, GenreTypeAffichageInternet affichage,
             Ressources ressources = Ressources::SaufAffichee);

  // The course that is told from now on, and the weeks that count. False when there is none.
  bool Choisir(Cardinal cours, TypeDomaine semaines);
  const TypeCours& Article() const { return *FArticle; }
  // The weeks that the visitor may see.
  TypeDomaine SemainesConsultables() const { return FConsultables; }
  bool EstLieAUneDemandeDeReservation() const { return FDemande != 0; }
  Cardinal PremiereSemaine() const { return (FArticle->DomaineCours & FSemaines).PremiereSemaine(); }
  TDateTime GetDate(Cardinal semaine) const;
  TypeCouleurAffichage GetCouleurAffichage();

  void CreerCours(Xml& x, const BoiteCours& boite, std::string_view contenu);
  static void CreerCoursMultiple(Xml& x, const BoiteCours& boite, std::string_view contenu);

  // One item, as the display tells it.
  void StrContenu(TypeGenreContenuCours contenu, std::string& texte);
  void StrMatiere(std::string& texte);
  void StrProfesseur(std::string& texte) { StrRessourcesDeGenreDuCours(TypeGenreRessource::Professeur, texte); }
  void StrGroupe(std::string& texte) { StrRessourcesDeGenreDuCours(TypeGenreRessource::Groupe, texte); }
  void StrClasse(std::string& texte) { StrRessourcesDeGenreDuCours(TypeGenreRessource::Classe, texte); }
  void StrTD(std::string& texte) { StrRessourcesDeGenreDuCours(TypeGenreRessource::TD, texte); }
  void StrOption(std::string& texte) { StrRessourcesDeGenreDuCours(TypeGenreRessource::Option, texte); }
  void StrSalle(std::string& texte) { StrRessourcesDeGenreDuCours(TypeGenreRessource::Salle, texte); }
  bool ADesGroupes() const;  // whose classes, TDs and options are not told then

  void StrHoraire(Cardinal semaine, std::string& texte) const;  // with the day, unless the week is 0
  void StrDuree(std::string& texte) const;
  void StrDatesSeances(std::string& texte);  // the first and the last one
  void StrNumSeance(std::string& texte);
  void StrPonderation(std::string& texte) const;
  void StrMemo(std::string& texte) const;
  void StrTypologie(std::string& texte) const;
  void StrSite(std::string& texte) const;
  void StrProgramme(std::string& texte) const;
  void StrDemande(std::string& texte) const;  // when it was made

 private:
  struct PeriodeConnue {
    TypeHttpRessourceInternet Genre;
    Cardinal Calendrier;
    TypeDomaine Semaines;
  };

  Cardinal MatiereVue();
  TColor GetCouleur();
  void StrRessourcesDeGenreDuCours(TypeGenreRessource genre, std::string& texte);
  void AjouterRessourceAffichee(Cardinal numero, const TypeRessource& ressource, std::string& texte);
  TypeDomaine PeriodeDesPages(Cardinal numero, const TypeRessource& ressource);

  const Appel& FAppel;
  const TBaseXiCX& FBase;
  const RessourceInternet FAffichee;
  const GenreTypeAffichageInternet FAffichage;
  const TypeDomaine FConsultables;
  const Cardinal FExclue;                  // 0: nobody
  std::array<TypeEnsembleHttp, 4> FModes;  // how those of the first contents are named
  Cardinal FGenreCouleur;
  std::vector<PeriodeConnue> FPeriodes;
  SeriesDeSeances FSeries;

  Cardinal FCours = 0, FDemande = 0;
  const TypeCours* FArticle = nullptr;
  TypeDomaine FSemaines;
  std::optional<Cardinal> FMatiere;
  Visites FRessources;
  std::string FBoite;
};

// "de 08h00 à 10h00", from the first to the last place, which may be those of any day.
void StrPlages(const TBaseXiCX& base, Cardinal premiere, Cardinal derniere, std::string& texte);

namespace THttpDivers {
std::string GetUrlFichierExterne(const Appel& a, Cardinal fichier);
}  // namespace THttpDivers
