// The settings of the published pages as a new base has them. Bases and browsers know them by these names.
#include <array>

#include "application/langues/traductions.h"
#include "domaine/web/publication_sur_internet.h"
#include "types/graphisme/couleurs.h"
#include "types/semaines/methodes_domaine.h"

namespace {

constexpr std::array<Texte, 3> kNomsEspaces = {Texte{"SupHttp.Espace.Enseignant", "Espace Enseignants"},
                                               Texte{"SupHttp.Espace.Etudiant", "Espace Étudiants"},
                                               Texte{"SupHttp.Espace.Invite", "Espace Invités"}};
constexpr Texte RS_TexteIntroductif{"EcrParametreInternetPublicationTexteIntroductif",
                                    "Choisissez l'espace que vous souhaitez consulter."};

constexpr Texte RS_OngletMesDonnees{"SupHttp.Onglet.MesDonnees", "Mes données"};
constexpr Texte RS_OngletCompte{"SupHttp.Onglet.Compte", "Compte"};
constexpr Texte RS_OngletEmploiDuTemps{"SupHttp.Onglet.EmploiDuTemps", "Emploi du temps"};
constexpr Texte RS_OngletDebutDesCours{"SupHttp.Onglet.DebutDesCours", "Début des cours"};
constexpr Texte RS_OngletIndisponibilite{"SupHttp.Onglet.Indisponibilite", "Indisponibilités"};
constexpr Texte RS_OngletProgramme{"SupHttp.Onglet.Programme", "Programme"};
constexpr Texte RS_OngletSaisieAbsence{"SupHttp.Onglet.SaisieAbsence", "Saisie des absences"};
constexpr Texte RS_OngletReleveAbsences{"SupHttp.Onglet.ReleveAbsences", "Relevé d'absences"};
constexpr Texte RS_OngletMesDemandes{"SupHttp.Onglet.MesDemandes", "Mes demandes"};
constexpr Texte RS_OngletReserverSalle{"SupHttp.Onglet.ReservationDeSalle.ReserverSalle", "Réserver une salle"};
constexpr Texte RS_OngletHistorique{"SupHttp.Onglet.ReservationDeSalle.Historique", "Demandes en cours"};
constexpr Texte RS_OngletSallesLibres{"SupHttp.Onglet.SallesLibres", "Salles libres"};
constexpr Texte RS_OngletEnseignants{"EcrParametreInternetPublicationOngletAutresEnseignants", "Enseignants"};
constexpr Texte RS_OngletDiplomes{"EcrParametreInternetPublicationOngletDiplomes", "Promotions"};
constexpr Texte RS_OngletEtudiants{"EcrParametreInternetPublicationOngletEtudiants", "Étudiants"};
constexpr Texte RS_OngletSalles{"EcrParametreInternetPublicationOngletSalles", "Salles"};

constexpr std::array<Texte, 4> kMessagesRecherche = {
    Texte{"EcrParametreInternetPublicationMessageRechercheEnseignants", "Recherchez un enseignant"},
    Texte{"EcrParametreInternetPublicationMessageRechercheDiplomes", "Recherchez une promotion"},
    Texte{"EcrParametreInternetPublicationMessageRechercheEtudiants", "Recherchez un étudiant"},
    Texte{"EcrParametreInternetPublicationMessageRechercheSalles", "Recherchez une salle"}};

constexpr std::array<Texte, 3> kLibellesRecherche = {
    Texte{"EcrParametreInternetPublicationRechercheParCodeLibelle", "Par code"},
    Texte{"EcrParametreInternetPublicationRechercheParNomLibelle", "Par nom"},
    Texte{"EcrParametreInternetPublicationRechercheParLibelleLong", "Par libellé long"}};
constexpr std::array<Texte, 3> kMessagesAucunElement = {
    Texte{"EcrParametreInternetPublicationRechercheParCodeMessageAucunElement", "Aucun résultat pour ce code."},
    Texte{"EcrParametreInternetPublicationRechercheParNomMessageAucunElement", "Aucun résultat pour ce nom."},
    Texte{"EcrParametreInternetPublicationRechercheParLibelleLongMessageAucunElement",
          "Aucun résultat pour ce libellé long."}};

// A setting, or a category and what it holds. One without a name is only its content.
struct Reglage {
  std::string nom;
  Cardinal indice;
  TypeHttpVariable type;
  std::string valeur;
  std::vector<Reglage> contenu = {};
  bool publie = true;
  bool modifie = false;
};
using Reglages = std::vector<Reglage>;

Reglage Categorie(const char* nom, Cardinal indice, Reglages contenu) {
  return {nom, indice, TypeHttpCategorie, "", std::move(contenu)};
}
Reglage Nombre(const char* nom, Cardinal valeur) { return {nom, 0, TypeHttpCardinal, std::to_string(valeur)}; }
Reglage Booleen(const char* nom, bool valeur) { return {nom, 0, TypeHttpBoolean, valeur ? "true" : "false"}; }
Reglage Chaine(const char* nom, std::string valeur) { return {nom, 0, TypeHttpString, std::move(valeur)}; }
Reglage Couleur(const char* nom, TColor valeur, Cardinal indice = 0) {
  return {nom, indice, TypeHttpColor, TMethodesConversionGraphique::TColorToStringHtml(valeur)};
}
Reglage ToutesLesSemaines(const char* nom) {
  return {nom, 0, TypeHttpDomaine, TMethodesDomaine::ToStringWithoutBracket(TypeDomaine::Complet())};
}
Reglage Traduction(const char* nom, const Texte& texte) { return {nom, 0, TypeHttpTraduction, std::string(texte.cle)}; }

Reglage Cache(Reglage reglage) {
  reglage.publie = false;
  return reglage;
}
Reglage Groupe(Reglages contenu) { return Categorie("", 0, std::move(contenu)); }
Reglage Si(bool condition, Reglages contenu) { return Groupe(condition ? std::move(contenu) : Reglages()); }

// --- Spaces and their tabs

Reglage Onglet(TypeHttpOngletInternet onglet, Cardinal position, Reglages contenu) {
  return Categorie("Onglet", onglet,
                   {Nombre("Position", position), Nombre("Numero", onglet), Groupe(std::move(contenu))});
}
Reglage Onglet(TypeHttpOngletInternet onglet, Cardinal position, const Texte& libelle, Reglages contenu = {}) {
  return Onglet(onglet, position, {Chaine("Libelle", libelle()), Groupe(std::move(contenu))});
}
// Whether the school may take it off its pages.
Reglage OngletFixe(TypeHttpOngletInternet onglet, Cardinal position, const Texte& libelle, Reglages contenu = {}) {
  return Onglet(onglet, position,
                {Cache(Booleen("ActifEditable", false)), Chaine("Libelle", libelle()), Groupe(std::move(contenu))});
}
Reglage OngletAuChoix(TypeHttpOngletInternet onglet, Cardinal position, const Texte& libelle, Reglages contenu = {}) {
  return Onglet(onglet, position,
                {Cache(Booleen("ActifEditable", true)), Chaine("Libelle", libelle()), Groupe(std::move(contenu))});
}
Reglage OngletSaisie(TypeHttpOngletInternet onglet, Cardinal position, const Texte& libelle) {
  return Cache(
      Onglet(onglet, position,
             {Booleen("AvecSaisie", true), Cache(Booleen("ActifEditable", false)), Chaine("Libelle", libelle())}));
}

Reglage PageAccueil() {
  const auto acces = [](TypeHttpEspace espace, TColor couleur) {
    return Categorie(
        "AccesEspace", espace,
        {Chaine("NomEspace", kNomsEspaces[espace]()), Nombre("NumeroGenreEspace", espace),
         Nombre("Position", 2 + espace), Nombre("BoutonAccesEspaceLongueur", 250),
         Nombre("BoutonAccesEspaceHauteur", 100), Couleur("CouleurFond", 0xFFFFFF), Couleur("CouleurTexte", couleur),
         Nombre("NomEspaceTailleTexte", 14), Chaine("TexteInformatif", "")});
  };
  return Categorie(
      "PageAccueil", 0,
      {Cache(Nombre("NombreAccesEspace", 4)), Chaine("TexteIntroductif", RS_TexteIntroductif()),
       Booleen("AvecEnteteHauteurFixe", true), Nombre("EnteteHauteurFixe", 150), Nombre("EnteteHauteurPourcentage", 10),
       Couleur("Entete.CouleurFond", 0x000099), Couleur("Corps.CouleurFond", 0xFFFFFF),
       Couleur("NomEtablissementCouleurTexte", 0xFFFFFF), Nombre("NomEtablissementTailleTexte", 26),
       Chaine("AdresseLogoEtablissement", "http://"), acces(HttpEspace_Enseignants, 0x031F63),
       acces(HttpEspace_Etudiants, 0x570F34), acces(HttpEspace_Invites, 0x10531F)});
}

// Blue, green, red: of the page, its texts, what lies between, its lists.
struct CouleursEspace {
  TColor fond, texte, intermediaire, liste;
};

Reglage Couleurs(Cardinal nombre, const CouleursEspace& couleurs) {
  return Groupe({Nombre("NombreCouleurs", nombre), Couleur("CouleurFond", couleurs.fond),
                 Couleur("CouleurTexte", couleurs.texte), Couleur("CouleurIntermediaire", couleurs.intermediaire),
                 Couleur("CouleurListe", couleurs.liste)});
}
Reglage Entete(TypeHttpEspace espace, TColor couleurTexte, Cardinal nombreOnglets) {
  return Groupe({Couleur("Entete.CouleurFond", 0xFFFFFF), Couleur("Entete.CouleurTexte", couleurTexte),
                 Booleen("EnteteRappelNom", true), Chaine("EnteteNom", kNomsEspaces[espace]()),
                 Nombre("EnteteNomTailleTexte", 18), Nombre("NombreOnglets", nombreOnglets)});
}

Reglage EspaceEnseignants(Cardinal longueurMotDePasse) {
  Reglage longueur = Nombre("LongueurMotDePasse", longueurMotDePasse);
  longueur.modifie = true;
  const Reglage filtre = Groupe({Cache(Booleen("FiltreEditable", true)), Cache(Booleen("AvecFiltre", false))});
  return Categorie(
      "Espace", HttpEspace_Enseignants,
      {Couleurs(4, {0xBADBFD, 0x031E63, 0xB7D2EF, 0xE5F7FF}),
       Nombre("NumeroGenreEspace", HttpEspace_Enseignants),
       Nombre("NumeroGenreRessource", RessourceInternetEnseignants),
       Booleen("AvecRecherche", true),
       Booleen("AfficherOnglets", true),
       Booleen("AvecIdentification", true),
       longueur,
       Nombre("NumeroGenreRecherche", 1),
       Booleen("SaisieNomDansListe", false),
       Entete(HttpEspace_Enseignants, 0x031E63, 5),
       Cache(Booleen("AvecConsultationIndispos", true)),
       ToutesLesSemaines("PeriodeConsultationIndispos"),
       Booleen("AvecDelaiMinSaisieIndispos", false),
       Nombre("DelaiMinSaisieIndispos", 2),
       Categorie("ReservationDeSalle", 0,
                 {Booleen("AutoriserSaisieMonoSemaine", true), Booleen("AutoriserSaisieMultiSemaine", false),
                  Booleen("AutoriserSaisieSurPeriode", false), Booleen("AfficherDiagnostic", true),
                  Booleen("AutoriserSaisieInvalide", false), Booleen("AutoriserJourFerieInvalide", true),
                  Booleen("AutoriserCommentaire", true)}),
       OngletFixe(OngletInternetMesDonnees, 0, RS_OngletMesDonnees,
                  {OngletFixe(OngletInternetMesDonnees, 0, RS_OngletEmploiDuTemps),
                   OngletFixe(OngletInternetDebutDesCours, 1, RS_OngletDebutDesCours),
                   OngletSaisie(OngletInternetSaisieIndisponibilites, 2, RS_OngletIndisponibilite),
                   OngletSaisie(OngletInternetSaisieProgramme, 3, RS_OngletProgramme),
                   OngletSaisie(OngletInternetSaisieAbsence, 4, RS_OngletSaisieAbsence),
                   OngletFixe(OngletInternetCompte, 5, RS_OngletCompte)}),
       Cache(OngletFixe(OngletInternetMesDemandes, 1, RS_OngletMesDemandes,
                        {OngletSaisie(OngletInternetSaisieReserverSalle, 0, RS_OngletReserverSalle),
                         OngletSaisie(OngletInternetDemandesEnCours, 1, RS_OngletHistorique)})),
       Cache(OngletAuChoix(OngletInternetEnseignants, 2, RS_OngletEnseignants,
                           {Cache(OngletAuChoix(OngletInternetEnseignants, 0, RS_OngletEmploiDuTemps)),
                            Cache(OngletAuChoix(OngletInternetDebutDesCours, 1, RS_OngletDebutDesCours))})),
       OngletAuChoix(OngletInternetDiplomes, 3, RS_OngletDiplomes,
                     {filtre, OngletAuChoix(OngletInternetDiplomes, 0, RS_OngletEmploiDuTemps),
                      OngletAuChoix(OngletInternetDebutDesCours, 1, RS_OngletDebutDesCours)}),
       Cache(OngletAuChoix(OngletInternetEtudiants, 4, RS_OngletEtudiants,
                           {filtre, Cache(OngletAuChoix(OngletInternetEtudiants, 0, RS_OngletEmploiDuTemps)),
                            Cache(OngletAuChoix(OngletInternetDebutDesCours, 1, RS_OngletDebutDesCours)),
                            Cache(OngletAuChoix(OngletInternetReleveAbsence, 2, RS_OngletReleveAbsences))})),
       OngletAuChoix(OngletInternetSalles, 5, RS_OngletSalles,
                     {OngletAuChoix(OngletInternetSalles, 0, RS_OngletEmploiDuTemps),
                      Cache(OngletAuChoix(OngletInternetSallesLibres, 1, RS_OngletSallesLibres))})});
}

Reglage EspaceEtudiants() {
  return Categorie(
      "Espace", HttpEspace_Etudiants,
      {Couleurs(3, {0xFFCCCC, 0x570F34, 0xE8D6D6, 0xFFF4F2}), Nombre("NumeroGenreEspace", HttpEspace_Etudiants),
       Nombre("NumeroGenreRessource", RessourceInternetEtudiants), Booleen("AvecRecherche", true),
       Booleen("AfficherOnglets", true), Booleen("AvecIdentification", false),
       Entete(HttpEspace_Etudiants, 0x570F34, 4),
       Cache(OngletFixe(OngletInternetEnseignants, 0, RS_OngletEnseignants,
                        {Cache(OngletFixe(OngletInternetEnseignants, 0, RS_OngletEmploiDuTemps)),
                         Cache(OngletFixe(OngletInternetDebutDesCours, 1, RS_OngletDebutDesCours))})),
       OngletFixe(OngletInternetEtudiants, 1, RS_OngletEtudiants,
                  {OngletFixe(OngletInternetEtudiants, 0, RS_OngletEmploiDuTemps),
                   OngletFixe(OngletInternetDebutDesCours, 1, RS_OngletDebutDesCours),
                   Cache(OngletFixe(OngletInternetReleveAbsence, 2, RS_OngletReleveAbsences))}),
       OngletFixe(OngletInternetDiplomes, 2, RS_OngletDiplomes,
                  {OngletFixe(OngletInternetDiplomes, 0, RS_OngletEmploiDuTemps),
                   OngletFixe(OngletInternetDebutDesCours, 1, RS_OngletDebutDesCours)}),
       Cache(OngletFixe(OngletInternetSalles, 3, RS_OngletSalles,
                        {Cache(OngletFixe(OngletInternetSalles, 0, RS_OngletEmploiDuTemps))}))});
}

Reglage EspaceInvites() {
  const Reglage motDePasse = Groupe({Booleen("AvecMotDePasse", false), Cache(Chaine("MotDePasse", ""))});
  return Categorie(
      "Espace", HttpEspace_Invites,
      {Couleurs(3, {0xD5F2CE, 0x10531F, 0xCFE1CB, 0xD5F2CE}), Nombre("NumeroGenreEspace", HttpEspace_Invites),
       Booleen("AvecRecherche", true), Booleen("AfficherOnglets", true), Booleen("AvecIdentification", false),
       Entete(HttpEspace_Invites, 0x10531F, 4),
       Cache(OngletFixe(OngletInternetEnseignants, 0, RS_OngletEnseignants,
                        {motDePasse, Cache(OngletFixe(OngletInternetEnseignants, 0, RS_OngletEmploiDuTemps)),
                         Cache(OngletFixe(OngletInternetDebutDesCours, 1, RS_OngletDebutDesCours))})),
       OngletFixe(OngletInternetDiplomes, 1, RS_OngletDiplomes,
                  {motDePasse, OngletFixe(OngletInternetDiplomes, 0, RS_OngletEmploiDuTemps),
                   OngletFixe(OngletInternetDebutDesCours, 1, RS_OngletDebutDesCours)}),
       Cache(OngletFixe(OngletInternetEtudiants, 2, RS_OngletEtudiants,
                        {motDePasse, Cache(OngletFixe(OngletInternetEtudiants, 0, RS_OngletEmploiDuTemps)),
                         Cache(OngletFixe(OngletInternetDebutDesCours, 1, RS_OngletDebutDesCours))})),
       OngletFixe(OngletInternetSalles, 3, RS_OngletSalles,
                  {motDePasse, OngletFixe(OngletInternetSalles, 0, RS_OngletEmploiDuTemps)})});
}

Reglage EspaceMobile(TypeHttpEspace espace, TypeHttpRessourceInternet ressource, TypeHttpOngletInternet onglet,
                     const Texte& libelle) {
  return Categorie("Espace", espace,
                   {Nombre("NumeroGenreEspace", espace), Nombre("NumeroGenreRessource", ressource),
                    Onglet(onglet, 1, libelle), Onglet(OngletInternetDebutDesCours, 2, RS_OngletDebutDesCours)});
}

Reglage EspaceKRT() {
  const auto onglet = [](TypeHttpOngletInternet genre, Cardinal position, const std::array<TColor, 3>& couleurs) {
    return Onglet(
        genre, position,
        {Couleur("Couleur", couleurs[0]), Couleur("Couleur", couleurs[1], 1), Couleur("Couleur", couleurs[2], 2)});
  };
  return Categorie("Espace", HttpEspace_KRT,
                   {Nombre("NumeroGenreEspace", HttpEspace_KRT),
                    onglet(OngletInternetEnseignants, 0, {0xBADBFD, 0x031E63, 0xB7D2EF}),
                    onglet(OngletInternetDiplomes, 1, {0xD5F2CE, 0x10531F, 0xCFE1CB}),
                    onglet(OngletInternetEtudiants, 2, {0xFFCCCC, 0x570F34, 0xE8D6D6}),
                    onglet(OngletInternetSalles, 3, {0xD5F2CE, 0x10531F, 0xCFE1CB})});
}

// --- Pages of teachers, classes, students, rooms...

struct GenreAffiche {
  Cardinal genre;
  bool publie = true;
};

// What the timetables, sheets and lists of a page tell of a course, in this order.
Reglage Affichage(Cardinal numero, TypeHttpRessourceInternet page, Cardinal nombreEditable, Cardinal positionEditable,
                  std::initializer_list<GenreAffiche> genres) {
  const bool salleParmiDAutres = page == RessourceInternetSalles && numero != 0;
  std::string choisi(80, '0');
  choisi[1] = '1';
  Reglages contenu = {
      Nombre("NumeroAffichage", numero),
      Si(numero == 2, {Booleen("AfficherCoursNonPlace", true), Cache(Booleen("AfficherEnseignantCivilite", true)),
                       Cache(Booleen("AfficherSalleLibelleLong", true))}),
      Cache(Nombre("NombreGenresEditable", nombreEditable - (salleParmiDAutres ? 1 : 0))),
      Cache(Nombre("PositionGenreEditable", positionEditable))};
  for (Cardinal position = 1; const auto& [genre, publie] : genres) {
    const bool autre = (genre == 1 && page == RessourceInternetEnseignants) ||
                       (genre == 2 && page == RessourceInternetDiplomes) || (genre == 3 && salleParmiDAutres);
    contenu.push_back(Categorie(
        "Genre", genre,
        {Nombre("Position", position++), Nombre("NumeroGenre", genre),
         Si(genre <= 3, {{"ModeAffichage", 0, TypeHttpEnsemble, choisi}}), Si(autre, {Booleen("Autre", true)})}));
    contenu.back().publie = publie;
  }
  return Categorie("Affichage", numero, std::move(contenu));
}

Reglage PageRessource(TypeHttpRessourceInternet page) {
  const bool classes = page == RessourceInternetDiplomes, eleves = page == RessourceInternetEtudiants;
  const auto recherche = [](const char* nom, Cardinal genre, Cardinal position) {
    return Categorie(nom, genre, {Nombre("Position", position), Nombre("NumeroGenreRecherche", genre)});
  };
  return Categorie(
      "Ressource", page,
      {recherche("Recherche", 1, 0),
       Si(!eleves, {recherche("Recherche", 0, 1)}),
       Si(classes, {Cache(recherche("Recherche", 2, 2))}),
       Si(classes || eleves, {recherche("RechercheSecondaire", 1, 0), Cache(Booleen("AfficherPartition", true))}),
       Booleen("AvecAffichageEnListe", true),
       Cache(Booleen("AvecChoixRecherche", !eleves)),
       Cache(Booleen("AvecChoixRechercheSecondaire", classes || eleves)),
       Chaine("MessageRecherche", kMessagesRecherche[std::min(page, RessourceInternetSalles)]()),
       Booleen("SaisieNomDansListe", false),
       Booleen("AfficherDomainePresence", true),
       Booleen("NePasAfficherSequences", false),
       Booleen("DebutJournee", true),
       Booleen("FinJournee", true),
       Booleen("NePasAfficherDemiJournee", false),
       Cache(Booleen("AvecLibelleLongSurBandeau", page == RessourceInternetSalles)),
       Cache(Booleen("AfficherLibelleLongSurBandeau", false)),
       Cache(Booleen("AvecZonesIndisponibilites", !eleves)),
       Booleen("AfficherZonesIndisponibilites", !eleves),
       Si(!eleves,
          {Booleen("ActiverPeriodeConsultation", false), Cache(Nombre("PeriodeConsultation.Semaines", 4)),
           Cache(Nombre("PeriodeConsultation.Semaines2", 4)), Cache(Nombre("PeriodeConsultation.Genre", 0)),
           Cache(Booleen("PeriodeConsultation.Ressource", classes)), Cache(ToutesLesSemaines("PeriodeConsultation"))}),
       Cache(Nombre("GenreCouleurCours", 0)),
       Booleen("AvecExportICAL", true),
       Affichage(0, page, 10, 0,
                 {{8, false}, {0}, {1}, {2}, {3}, {10, false}, {4, false}, {5, false}, {6, false}, {7, false}}),
       Cache(Affichage(1, page, 10, 0,
                       {{0}, {1}, {2}, {3}, {10, false}, {4, false}, {5, false}, {6, false}, {7, false}, {11, false}})),
       Affichage(2, page, 10, 1, {{9}, {0}, {1}, {2}, {3}, {10, false}, {4}, {5}, {6}, {7}, {11, false}}),
       Affichage(3, page, 9, 0, {{0}, {1}, {2}, {3}, {4, false}, {5, false}, {10, false}, {7, false}, {11, false}})});
}

Reglage PlanningGeneral() {
  return Categorie(
      "PlanningGeneral", 0,
      {Booleen("ConserverNumerosCalendaires", true), Cache(Nombre("PeriodeConsultation.Genre", 0)),
       Cache(Nombre("PeriodeConsultation.Semaines", 4)), Cache(Nombre("PeriodeConsultation.Semaines2", 4)),
       Cache(Booleen("PeriodeConsultation.Ressource", false)), Cache(ToutesLesSemaines("PeriodeConsultation"))});
}

Reglages Arborescence(const std::string& nomEtablissement, Cardinal longueurMotDePasse) {
  Reglages racine = {
      Categorie("Divers", 0, {Booleen("AvecFicheCours", false), Chaine("NomEtablissement", nomEtablissement)}),
      PageAccueil(),
      EspaceEnseignants(longueurMotDePasse),
      EspaceMobile(HttpMobile_Enseignants, RessourceInternetEnseignants, OngletInternetEnseignants,
                   RS_OngletEmploiDuTemps),
      EspaceEtudiants(),
      EspaceMobile(HttpMobile_Etudiants, RessourceInternetEtudiants, OngletInternetEtudiants, RS_OngletEtudiants),
      EspaceInvites(),
      EspaceKRT(),
      PlanningGeneral()};
  for (Cardinal page = RessourceInternetEnseignants; page <= RessourceInternetOption; ++page) {
    racine.push_back(PageRessource(static_cast<TypeHttpRessourceInternet>(page)));
  }
  // The kind of resource (TypeHttpRessourceInternet) that each general tab shows.
  for (Cardinal onglet = 0; const Cardinal ressource : {0, 0, 0, 1, 2, 3}) {
    racine.push_back(Categorie("OngletGeneral", onglet,
                               {Booleen("AvecRecherche", onglet >= 2), Nombre("NumeroGenreRessource", ressource)}));
    ++onglet;
  }
  for (Cardinal genre = 0; genre < kLibellesRecherche.size(); ++genre) {
    racine.push_back(Categorie("RechercheGenerale", genre,
                               {Traduction("Libelle", kLibellesRecherche[genre]),
                                Traduction("MessageAucunElement", kMessagesAucunElement[genre])}));
  }
  return racine;
}

void Ranger(const Reglages& reglages, Cardinal pere, std::vector<TypePublicationSurInternet>& liste) {
  for (const Reglage& reglage : reglages) {
    Cardinal ident = pere;
    if (!reglage.nom.empty()) {
      ident = static_cast<Cardinal>(liste.size() + 1);
      liste.push_back({ident, pere, reglage.nom, reglage.type, reglage.indice, reglage.valeur, reglage.valeur,
                       reglage.publie, reglage.modifie});
    }
    Ranger(reglage.contenu, ident, liste);
  }
}

}  // namespace

std::vector<TypePublicationSurInternet> ReglagesPublicationParDefaut(const std::string& nomEtablissement,
                                                                     Cardinal longueurMotDePasse) {
  std::vector<TypePublicationSurInternet> liste;
  Ranger(Arborescence(nomEtablissement, longueurMotDePasse), 0, liste);
  return liste;
}
