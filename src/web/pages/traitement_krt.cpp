#include "web/pages/traitement_krt.h"

#include <algorithm>

#include "domaine/eleves/eleve.h"
#include "domaine/ressources/ressource.h"
#include "publication/parametres/http_parametres.h"
#include "publication/ressources/exports_directs.h"
#include "regles/affichage/textes.h"
#include "regles/ressources/eleves.h"
#include "regles/ressources/ressources.h"
#include "web/pages/page_espace.h"
#include "web/pages/pages_erreur.h"

namespace {

using P = TypeParametresServeurHttp;

struct TypeGenreKrt {
  std::string_view Nom;
  TypeDrapeau P::*Integrer;
  TypeHttpRessourceInternet Genre;
  TypeHttpOngletInternet Onglet;
};
constexpr TypeGenreKrt kGenres[] = {
    {"ENSEIGNANT", &P::IntegrerLesKRTPourLesEnseignants, RessourceInternetEnseignants, OngletInternetEnseignants},
    {"DIPLOME", &P::IntegrerLesKRTPourLesDiplomes, RessourceInternetDiplomes, OngletInternetDiplomes},
    {"SALLE", &P::IntegrerLesKRTPourLesSalles, RessourceInternetSalles, OngletInternetSalles},
    {"ETUDIANT", &P::IntegrerLesKRTPourLesEtudiants, RessourceInternetEtudiants, OngletInternetEtudiants},
};

Cardinal Trouver(const TBaseXiCX& base, TypeHttpRessourceInternet genre, const std::string& identifiant) {
  using enum TypeGenreRessource;
  if (genre == RessourceInternetEtudiants) return NumeroEleveDIdentifiant(base, identifiant);
  return RessourceDuGenreParIdentifiant(base,
                                        genre == RessourceInternetEnseignants ? Professeur
                                        : genre == RessourceInternetSalles    ? Salle
                                                                              : Classe,
                                        identifiant);
}

// Opens on somebody. The browser client finds classes and rooms by their Ident alone.
void Presenter(TypeOuvertureEspace& ouverture, const TBaseXiCX& base, const RessourceInternet& ressource) {
  ouverture.Ident = static_cast<Cardinal>(ressource.Ident(base).valeur);
  if (ressource.Genre == RessourceInternetEnseignants) {
    ouverture.Libelle = StrProfesseurNumero(base, ressource.Numero, {.Nom = true, .Prenom = true, .Civilite = true});
  } else if (ressource.Genre == RessourceInternetEtudiants) {
    const TypeEleve* eleve = base.Eleve.TryGet(ressource.Numero);
    ouverture.Libelle = NomPrenomEleveNumero(base, ressource.Numero);
    if (eleve) ouverture.Nom = eleve->Nom;
  }
}

// The pages to which a token may lead when the school publishes them.
struct TypeAccesDirect {
  TypeHttpRessourceInternet Genre;
  TypeHttpEspace Espace;
  std::initializer_list<std::uint8_t> SousOnglets;
};
const TypeAccesDirect kAccesDirects[] = {
    {RessourceInternetEnseignants, HttpEspace_Enseignants, {0, 2, 6, 8, 9, 10, 11, 12, 13}},
    {RessourceInternetEtudiants, HttpEspace_Etudiants, {4, 11, 14}},
};

bool EstAccesPermis(const ParametresPublication& reglages, const TypeAccesDirect& direct, const TypeAccesJeton& acces) {
  if (acces.Modalite == ModaliteAcces_Directe) return true;
  return std::ranges::find(direct.SousOnglets, acces.SousOnglet) != direct.SousOnglets.end() &&
         EstPublieOnglet(reglages, direct.Espace, static_cast<TypeHttpOngletInternet>(acces.Onglet),
                         static_cast<TypeHttpOngletInternet>(acces.SousOnglet), TypePublicationEspace::Exigee);
}

std::string ComposerListeExports() {
  constexpr const char* kNoms[] = {"Diplome", "Etudiants", "Professeurs", "Salles"};
  std::string page =
      "<html><head><title>Acc&eacute;s directe aux emplois du temps</title></head><body>"
      "<ol type=\"A\" style=\"font-family: Arial, Helvetica, sans-serif; font: normal;\">";
  for (int code = 0; const char* nom : kNoms) {
    page +=
        "<li><a href=\"emploidutemps?nomdefonction=FonctionExportListeDeRessourcePourRequeteDirecteEmploiDuTemps&"
        "RequeteDirectePourEmploiDuTempsXSLT=" +
        std::to_string(code++) + "\">" + nom + "</a></li>";
  }
  return page + "</ol></body></html>";
}

// In the code page that the document names.
void EnvoyerExport(TReponseHttp& reponse, std::string document) {
  reponse.TypeMime = "text/xml";
  reponse.CorpsStream = std::make_shared<TContenuHttp>(std::move(document));
}

Cardinal LireCodeExport(const std::string& texte) {
  if (const auto code = EnNombre<Cardinal>(texte)) return *code;
  throw std::invalid_argument("\"" + texte + "\" n'est pas un nombre");
}

}  // namespace

void TTraitementRequeteKrt::ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  reponse.Corps = ComposerPageNonPublie();
  const std::string identifiant = connexion.GetArgument("identifiant");
  const std::string genre = connexion.GetArgument("genre");
  if (identifiant.empty()) return;
  if (genre == "LISTEETUDIANT" && connexion.AdresseClient() == TIPAddress::Loopback()) {
    return EnvoyerExport(reponse, CreerListeXmlElevesDeDiplome(FSite.Base, identifiant));
  }
  const TypeGenreKrt* krt = std::ranges::find(kGenres, genre, &TypeGenreKrt::Nom);
  if (krt == std::end(kGenres) || !((*FSite.Parametres).*krt->Integrer)) return;
  const Cardinal numero = Trouver(FSite.Base, krt->Genre, identifiant);
  if (numero == 0) {
    reponse.Corps = ComposerPageRessourceNonTrouvee(identifiant);
    return;
  }
  TypeOuvertureEspace ouverture{.GenreEspace = HttpEspace_KRT, .Onglet = krt->Onglet, .SousOnglet = 0};
  Presenter(ouverture, FSite.Base, {krt->Genre, numero});
  reponse.Corps = ComposerPageEspace(FSite, connexion, reponse, ouverture);
}

void TTraitementRequeteDirect::ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  reponse.Corps = ComposerPageNonPublie();
  const auto [jeton, acces] = FSite.Jetons.UtiliserJetonHttp(connexion.GetArgument("identifiant"), connexion.Tour);
  const TypeAccesDirect* direct = std::ranges::find(kAccesDirects, acces.Genre, &TypeAccesDirect::Genre);
  const auto utilisateur = RessourceInternet::Trouver(FSite.Base, acces.Genre, acces.IdentUtilisateur);
  if (!utilisateur || direct == std::end(kAccesDirects) ||
      !EstAccesPermis(FSite.Reponses.Parametres(), *direct, acces)) {
    return;
  }
  TypeOuvertureEspace ouverture{.GenreEspace = direct->Espace,
                                .ModeAcces = acces.Modalite,
                                .Onglet = acces.Onglet,
                                .SousOnglet = acces.SousOnglet};
  Presenter(ouverture, FSite.Base, *utilisateur);
  const bool parJeton = acces.Genre == RessourceInternetEnseignants && acces.Modalite == ModaliteAcces_Jeton;
  if (parJeton) ouverture.Ident = jeton;
  reponse.Corps = ComposerPageEspace(FSite, connexion, reponse, ouverture);
}

void TTraitementRequeteEmploiDuTemps::ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  reponse.Corps = "404 Not Found";
  if (connexion.AdresseClient() != TIPAddress::Loopback()) return;
  if (connexion.GetArgument("nomdefonction").empty()) {
    reponse.Corps = ComposerListeExports();
    return;
  }
  const Cardinal code = LireCodeExport(connexion.GetArgument("RequeteDirectePourEmploiDuTempsXSLT"));
  std::string liste = ComposerExportDirect(FSite.Base, code);
  if (!liste.empty()) return EnvoyerExport(reponse, std::move(liste));
  reponse.Corps = "appel de fonction indefini";
}

void TTraitementRequeteTestJeton::ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  constexpr Cardinal kIdent = 27;
  const auto jeton = FSite.Jetons.CreerJetonHttp({.IdentUtilisateur = kIdent, .Modalite = 3}, connexion.Tour);
  FSite.Jetons.IP_Publique = TIPAddress::Loopback().EnChaine();
  FSite.Jetons.Port_Public = std::to_string(FSite.Serveur.Port());
  reponse.Corps = FSite.Jetons.ComposerPageJeton(jeton);
}
