/*
 * Shows a set of options in a list where each can be edited, reset to its default, applied and
 * saved, or have its file deleted. The list numbers its rows from 1 and keeps 0 for no selection,
 * while the options count from 0, so each passage between them subtracts one. Neither writing nor
 * deleting the file reports a failure, so the form looks at the file afterwards and shows a
 * refusal when nothing happened.
 */
#include "fenetres/outils/fiche_parametrage.h"

#include "controles/boites/message_skinne.h"
#include "controles/peau/gestion_skin.h"
#include "fenetres/outils/saisie_propriete.h"

namespace {

constexpr Texte RS_CheminOption{"Parametrage_RS_Chemin", "Option"};
constexpr Texte RS_TypeOption{"Parametrage_RS_Type", "Type"};
constexpr Texte RS_ValeurOption{"Parametrage_RS_Valeur", "Valeur"};
constexpr Texte RS_DescriptionOption{"Parametrage_RS_Description", "Description"};
constexpr Texte RS_ModifierOption{"Parametrage_RS_Modifier", "Modifier"};
constexpr Texte RS_OptionParDefaut{"Parametrage_RS_ParDefaut", "Valeur par défaut"};
constexpr Texte RS_EnregistrerOptions{"Parametrage_RS_Enregistrer", "Appliquer et enregistrer"};
constexpr Texte RS_SupprimerFichierOptions{"Parametrage_RS_SupprimerFichier", "Supprimer le fichier"};
// The path of the file takes the place of the %s, here and in the two messages below.
constexpr Texte RS_QuestionFichierOptions{"Parametrage_RS_Question", "Supprimer le fichier %s ?"};
constexpr Texte RS_FichierOptionsNonSupprime{"Parametrage_RS_NonSupprime", "Le fichier %s n'a pas pu être supprimé."};
constexpr Texte RS_OptionsNonEnregistrees{"Parametrage_RS_NonEnregistrees",
                                          "Les options sont appliquées, mais le fichier %s n'a pas pu être écrit."};
constexpr Texte RS_OptionsNote{
    "Parametrage_RS_Note", "* : ce n'est pas la valeur par défaut. Certaines options ne sont lues qu'au démarrage."};

}  // namespace

// An empty folder is given, and the extension is removed: a file x.ini would give x.
std::string NomDesOptions(const TOptionsWrapper& options) { return options.FichierSauvegarde({}).replace_extension(); }

TQoFicheParametrageOrsolen::TQoFicheParametrageOrsolen(QWidget* proprietaire, TOptionsWrapper& options,
                                                       std::filesystem::path dossier)
    : TQoSkinFormArrondie(proprietaire, NomDesOptions(options), SkinDataDe(kSkinFenetres)),
      FOptions(options),
      FDossier(std::move(dossier)) {
  // The options are initialised before the list is defined and reads them.
  options.Initialiser();
  FListe = new ListeArticles(Definir());
  FListe->EditerAuPlusProche = true;
  TQobsSkinButton* const defaut = Bouton(RS_OptionParDefaut(), [this] {
    FOptions.AffecterValeurParDefautAOptionNumero(FListe->Selection() - 1);
    FListe->Actualiser();
  });
  // The reset button works only on a selected option whose value differs from its default. The
  // selection is tested first, since 0 less one is no option number.
  FListe->SurChoix = [=, this] {
    defaut->setEnabled(FListe->Selection() != 0 && !FOptions.EstValeurParDefaut(FListe->Selection() - 1));
  };
  TQobsSkinButton* const enregistrer = Bouton(RS_EnregistrerOptions(), [this] { Enregistrer(); });

  QVBoxLayout* const page = Colonne(&Client());
  page->addWidget(FListe, 1);
  page->addWidget(Note(RS_OptionsNote()));
  page->addWidget(FRefus);
  page->addLayout(Rangee({FListe->BoutonModifier(RS_ModifierOption(), 2), defaut,
                          Bouton(RS_SupprimerFichierOptions(), [this] { SupprimerFichier(); }), nullptr,
                          Bouton(SupConstAnnuler(), [this] { Close(); }), enregistrer}));
  enregistrer->setDefault(true);
  FListe->Actualiser();
  Resizeable = true;
  SetClientSize({920, 480});
}

// It runs before FListe is assigned, so it must not use the list; its callbacks capture the form
// and read the options anew at each call.
DefinitionListe TQoFicheParametrageOrsolen::Definir() {
  const auto lire = [this](auto texte) {
    // Row 3 reads option 2, and row 0 gives an empty text. With std::invoke, lambdas and member
    // functions of the options serve alike.
    return [this, texte](Cardinal rang) { return rang == 0 ? "" : std::invoke(texte, FOptions, rang - 1); };
  };
  const auto chemin = [](const TOptionsWrapper& options, std::size_t numero) {
    return options.GetOption(numero).first;
  };
  const auto valeur = [](const TOptionsWrapper& options, std::size_t numero) {
    // The star marks a value other than the default, as the note under the list explains.
    return options.GetTexteValeurOption(numero) + (options.EstValeurParDefaut(numero) ? "" : " *");
  };
  return {.Nom = GetCaption(),
          .Colonnes = {{.Titre = RS_CheminOption(), .Largeur = 240, .Lire = lire(chemin)},
                       {.Titre = RS_TypeOption(), .Largeur = 80, .Lire = lire(&TOptionsWrapper::GetNomTypeOption)},
                       {.Titre = RS_ValeurOption(),
                        .Largeur = 110,
                        .Lire = lire(valeur),
                        .Saisir = [this](Cardinal rang, TListCoord) { Editer(rang); }},
                       {.Titre = RS_DescriptionOption(), .Lire = lire(&TOptionsWrapper::GetDescriptionOption)}},
          .ColonneElastique = 3,
          .Lister = [this] { return IdentsDeUnA(FOptions.NbOptions()); }};
}

// The rank must be at least 1. The options supply the value, title and names, and the form only
// provides the box in which they are edited.
void TQoFicheParametrageOrsolen::Editer(Cardinal rang) {
  FOptions.EditerOptionNumero(rang - 1, [this](TypeValeurProp& valeur, const std::string& titre, auto noms) {
    return SaisirUneValeurPropriete(valeur, titre, noms, this);
  });
}

void TQoFicheParametrageOrsolen::Enregistrer() {
  // Applied before the file is written, so the new values hold even when the writing fails, as the
  // refusal says.
  FOptions.Valider();
  const std::filesystem::path fichier = FOptions.FichierSauvegarde(FDossier);
  std::error_code absent;
  // With an error code, a missing file gives the smallest possible time instead of an exception. A
  // file created by the save therefore has a different time and counts as written; one still
  // missing, or left untouched, has the same time twice and brings the refusal.
  const auto avant = last_write_time(fichier, absent);
  FOptions.ToFile(FDossier);  // it tells of no failure
  // Success closes the form; a refusal leaves it open for another try.
  last_write_time(fichier, absent) != avant ? done(mrOk) : FRefus->Dire(RS_OptionsNonEnregistrees(fichier.native()));
}

void TQoFicheParametrageOrsolen::SupprimerFichier() {
  const std::filesystem::path fichier = FOptions.FichierSauvegarde(FDossier);
  // Any answer but Yes, closing the box included, keeps the file.
  if (AfficherMessageSkinne({.Texte = RS_QuestionFichierOptions(fichier.native()),
                             .Type = GenreMessageSkinne::Confirmation,
                             .Boutons = mbYes | mbNo}) != mrYes) {
    return;
  }
  FOptions.DeleteFile(FDossier);  // it tells of no failure either
  // The file's absence is what counts, so one that never existed passes as deleted. The empty text
  // replaces an earlier refusal.
  FRefus->Dire(exists(fichier) ? RS_FichierOptionsNonSupprime(fichier.native()) : "");
}
