#pragma once

#include "fondation/options/options_librairies.h"

// Tables whose options start with other values in debug mode.
struct TOptionsWrapperDeveloppeur : TOptionsWrapper {
  TOptionsWrapperDeveloppeur(std::string_view classe, std::string_view nomOptions, bool debug)
      : TOptionsWrapper(classe, nomOptions), EnDebug(debug) {}
  const bool EnDebug;
};
template <typename T>
struct TOptionDeveloppeur : TOption<T> {
  TOptionDeveloppeur(TOptionsWrapperDeveloppeur& table, std::string_view chemin, T defaut, T enDebug,
                     std::string_view description)
      : TOption<T>(table, chemin, defaut, description) {
    if (table.EnDebug) *this = enDebug;
  }
  using TOption<T>::operator=;
};

struct TOptionsWrapperDebug : TOptionsWrapperDeveloppeur {
  explicit TOptionsWrapperDebug(bool debug)
      : TOptionsWrapperDeveloppeur("TOptionsWrapperDebug", "Options CX Debug", debug) {}

  using Option = TOptionDeveloppeur<bool>;
  Option NumeroCoursDansColonne{*this, "NumeroCoursDansColonne", false, true,
                                SansEffetIci("Active une colonne dans la liste avec le numéro du cours")};
  Option NumeroCoursDansBloc{*this, "NumeroCoursDansBloc", false, true,
                             SansEffetIci("Ajoute dans chaque bloc le numéro du cours")};
  Option NumeroCoursDansFicheCours{
      *this, "NumeroCoursDansFicheCours", false, true,
      SansEffetIci("Ajoute le numéro du cours et la place du gabarit dans le titre de la fiche cours")};
  Option SauvegardeEnMinutes{
      *this, "SauvegardeEnMinutes", false, false,
      "Remplace les heures par des minutes dans les fréquences des sauvegardes (monoposte et serveur)"};
  TOptionDeveloppeur<Integer> LimiteNbMessagesNouveauCalculateur{
      *this, "LimiteNbMessagesNouveauCalculateur", 0, 2,
      SansEffetIci("Limite le nb de messages (place, semaine) si l'évaluation diffère entre ancien et nouveau")};
  Option NumeroMemoCours{*this, "NumeroMemoCours", false, false,
                         SansEffetIci("Affiche le numéro article du mémo cours dans la cellule mémo avant le mémo")};
  Option AvecDemandeReservation{*this, "AvecDemandeReservation", false, false,
                                SansEffetIci("Affiche l'onglet demande de réservation en monoposte")};
  Option AncienneGrilleVisible{*this, "AncienneGrilleVisible", false, true,
                               SansEffetIci("Affiche les anciennes grilles")};
  Option PageDebogageServiceWeb{*this, "PageDebogageServiceWeb", false, true,
                                SansEffetIci("Active ou désactive la page de débogage du service web sous /debug")};
};

// Common to the maker's products.
struct TOptionsWrapperCommunProduits : TOptionsWrapper {
  TOptionsWrapperCommunProduits() : TOptionsWrapper("TOptionsWrapperCommunProduits", "Options CommunProduits") {}

  TOption<bool> Debug{*this, "debug", false, SansEffetIci("active le mode de debug")};
  TOption<Cardinal> ReseauTailleMaxFlux{*this, "reseau.TailleMaxFlux", 1024,
                                        "Taille maximale d'une base reçue du serveur (en Mo)"};
  TOption<bool> AutoriserMdpSprVide{*this, "autoriser_mdpSPR_vide", false,
                                    SansEffetIci("autorise un mot de passe vide pour SPR")};
  TOption<bool> TraceTacheCompactage{
      *this, "tracetachecompactage", false,
      SansEffetIci("active les traces de la tache de compactage dans le journal d'événements")};
  TOption<bool> AutoriserMotDePasseAdminVide{
      *this, "autoriser_motdepasseadminvide", false,
      SansEffetIci("supprime le contrôle sur la taille du mot de passe administrateur")};
  TOption<bool> DemandeExportStsUrlTestActive{*this, "demandeexportsts.urltestactive", false,
                                              SansEffetIci("activation url de test de demande d'export KRT vers STS")};
  TOption<std::string> DemandeExportStsUrlTest{*this, "demandeexportsts.urltest", "http://localhost/exportsts",
                                               SansEffetIci("url de test de demande d'export KRT vers STS")};
  TOption<bool> MajAutoServiceWebActif{*this, "majautoserviceweb.actif", true,
                                       SansEffetIci("activation de la mise à jour automatique par le service web")};
  TOption<bool> MajAutoServiceWebTestServeurMaj{*this, "majautoserviceweb.testserveurmaj", false,
                                                SansEffetIci("activation du serveur-test d'install des MAJ")};
  TOption<bool> MajAutoServiceWebUrlTestActive{
      *this, "majautoserviceweb.urltestactive", false,
      SansEffetIci("activation url de test du service web de MAJ Automatique")};
  TOption<std::string> MajAutoServiceWebUrlTest{*this, "majautoserviceweb.urltest", "http://localhost/majauto",
                                                SansEffetIci("url de test du service web de MAJ Automatique")};
  TOption<Cardinal> MajAutoServiceWebTimerSleep{*this, "majautoserviceweb.timersleep", 15,
                                                SansEffetIci("Temps (en ms) que l'application va mettre pour quitter")};
};

// The web server's pages for developers.
struct TOptionsWrapperHttpCX : TOptionsWrapperDeveloppeur {
  explicit TOptionsWrapperHttpCX(bool debug)
      : TOptionsWrapperDeveloppeur("TOptionsWrapperHttpCX", "Options CX .NET", debug) {}

  TOptionDeveloppeur<bool> Debug{*this, "Debug", false, true, "DEBUG"};
  TOptionDeveloppeur<bool> FenetreDebug{*this, "Fenêtre debug", false, true,
                                        "Fenêtre de debug sur le client leger par la touche ²"};
  TOptionDeveloppeur<bool> DoctypeSurEspaces{*this, "Doctype sur espaces", false, false,
                                             "Forcer le doctype sur les espaces"};
};

struct TOptionsWrapperImpressionCX : TOptionsWrapperDeveloppeur {
  explicit TOptionsWrapperImpressionCX(bool debug)
      : TOptionsWrapperDeveloppeur("TOptionsWrapperImpressionCX", "Options CX Impression", debug) {}

  TOptionDeveloppeur<bool> TraceCadre{*this, "TraceCadre", false, false, SansEffetIci("trace les cadres d'impression")};
  TOptionDeveloppeur<bool> ReinitialisationParametres{
      *this, "ReinitialisationParametres", false, false,
      SansEffetIci("Réinitialise parametres à chaque ouverture de fiche d'impression")};
};

// All tables of the program, read from their files. The option "debug" of the libraries is the debug mode: without it
// the developers' tables keep their defaults, whatever their files say.
class TOptionsApplication {
 public:
  using Confirmer = std::function<bool(const std::string& question)>;
  TOptionsApplication(const std::filesystem::path& dossier, const Confirmer& confirmer);

  TOptionsWrapperLibrairies Librairies;
  const bool ModeDebug;
  TOptionsWrapperDebug Debug{ModeDebug};
  TOptionsWrapperHttpCX HttpCX{ModeDebug};
  TOptionsWrapperImpressionCX ImpressionCX{ModeDebug};
  TOptionsWrapperCommunProduits CommunProduits;
};
