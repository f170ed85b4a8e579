/*
 * Asks where to save a file, with a frame of folder, list and name inside a standard box. The two
 * text fields hold the whole state: a change of folder fills the list again, and Fichier builds
 * the path from both. On QoBOK the box calls Valider before it closes, and stays open until that
 * accepts. The result is then read once more from the same fields.
 */
#include "controles/boites/dialogue_fichiers.h"

#include <QDir>
#include <QFormLayout>
#include <QKeyEvent>
#include <QListWidget>
#include <QStandardPaths>

#include "application/langues/traductions.h"
#include "controles/boites/boite_de_dialogue.h"
#include "controles/boites/message_skinne.h"
#include "controles/champs/edits.h"
#include "controles/peau/gestion_skin.h"

namespace {

constexpr Texte RS_FichiersDossier{"QoDialogueFichiers_RS_Dossier", "&Dossier"};
constexpr Texte RS_FichiersNom{"QoDialogueFichiers_RS_Nom", "&Nom"};
constexpr Texte RS_FichiersContenu{"QoDialogueFichiers_RS_Contenu", "Contenu du dossier"};
constexpr Texte RS_FichiersDossierInconnu{"QoDialogueFichiers_RS_DossierInconnu", "Le dossier \"%s\" n'existe pas."};
constexpr Texte RS_FichiersRemplacer{"QoDialogueFichiers_RS_Remplacer",
                                     "Le fichier \"%s\" existe déjà. Voulez-vous le remplacer ?"};

// Not Qt's own dialog, which runs loops of its own for its questions.
class CadreFichier : public TQoFrame {
 public:
  CadreFichier(QWidget* parent, QStringList motifs) : TQoFrame(parent), FMotifs(std::move(motifs)) {
    auto* formulaire = new QFormLayout(this);
    formulaire->setContentsMargins({});
    formulaire->addRow(EnQt(RS_FichiersDossier()), FDossier);
    formulaire->addRow(FContenu);
    formulaire->addRow(EnQt(RS_FichiersNom()), FNom);
    FContenu->setAccessibleName(EnQt(RS_FichiersContenu()));
    // Nothing else calls Lister: the list follows the folder only through this field.
    FDossier->OnChange = [this] { Lister(); };
    // Its text is copied first: opening a folder destroys the item.
    connect(FContenu, &QListWidget::itemActivated, this,
            [this](const QListWidgetItem* element) { Prendre(QString(element->text())); });
    // A single click on a folder leaves the typed name alone; activating it opens it.
    connect(FContenu, &QListWidget::itemClicked, this, [this](const QListWidgetItem* element) {
      if (!element->text().endsWith('/')) FNom->setText(element->text());
    });
    resize(520, 340);
  }

  void Proposer(const QString& dossier, const QString& nom) {
    FDossier->setText(dossier);
    FNom->setText(nom);
    FNom->selectAll();
    FNom->setFocus();
  }

  // Adds the extension of the first pattern only when the name matches none of them. With *.txt,
  // "notes" becomes "notes.txt" and "notes.dat" becomes "notes.dat.txt". No pattern, or *.* in
  // first place, adds nothing.
  QFileInfo Fichier() const {
    const QString nom = FNom->text().trimmed();
    const QString extension = FMotifs.value(0).startsWith("*.") && FMotifs[0] != "*.*" ? FMotifs[0].mid(1) : "";
    return QFileInfo(QDir(FDossier->text()), QDir::match(FMotifs, QFileInfo(nom).fileName()) ? nom : nom + extension);
  }

  // Answers whether the box may close. The folder test looks at the name as typed, before any
  // extension is added, so the name of an existing folder opens that folder.
  bool Valider() {
    const QString nom = FNom->text().trimmed();
    if (nom.isEmpty()) return false;
    if (QFileInfo(QDir(FDossier->text()), nom).isDir()) {
      // The slash is what tells Prendre that this is a folder.
      Prendre(nom + '/');
      FNom->clear();
      return false;
    }
    const QFileInfo fichier = Fichier();
    if (!fichier.absoluteDir().exists()) {
      AfficherMessageSkinne(
          {.Texte = RS_FichiersDossierInconnu(DepuisQt(fichier.absolutePath())), .Type = GenreMessageSkinne::Erreur});
      return false;
    }
    return !fichier.exists() || AfficherMessageSkinne({.Texte = RS_FichiersRemplacer(DepuisQt(fichier.fileName())),
                                                       .Type = GenreMessageSkinne::Confirmation,
                                                       .Boutons = mbYes | mbNo}) == mrYes;
  }

 protected:
  // Only in the name does Enter mean "Valider".
  void keyPressEvent(QKeyEvent* evenement) override {
    const bool entree = evenement->key() == Qt::Key_Return || evenement->key() == Qt::Key_Enter;
    // An accepted key stops here. One that is ignored travels up to the box, where Enter presses
    // the default button and Escape closes.
    evenement->setAccepted(entree && focusWidget() != FNom);
  }

 private:
  // cleanPath resolves the step upwards and drops the final slash: "../" taken from "/data/a"
  // gives "/data".
  void Prendre(const QString& element) {
    if (!element.endsWith('/')) return Proposer(FDossier->text(), element);
    FDossier->setText(QDir::cleanPath(QDir(FDossier->text()).absoluteFilePath(element)));
  }

  void Lister() {
    FContenu->clear();
    // AllDirs lists folders whatever the patterns say, and NoDot leaves "..", the way up. A folder
    // that does not exist gives an empty list.
    const QDir::SortFlags ordre = QDir::DirsFirst | QDir::IgnoreCase | QDir::Name;
    for (const QFileInfo& entree :
         QDir(FDossier->text()).entryInfoList(FMotifs, QDir::AllDirs | QDir::Files | QDir::NoDot, ordre)) {
      FContenu->addItem(entree.isDir() ? entree.fileName() + '/' : entree.fileName());
    }
  }

  QStringList FMotifs;
  TQobsSkinEdit* FDossier = new TQobsSkinEdit(this);
  QListWidget* FContenu = new QListWidget(this);
  TQobsSkinEdit* FNom = new TQobsSkinEdit(this);
};

}  // namespace

// Only composes the path; no folder is created.
std::filesystem::path TQoDialogueFichiers::RepertoireFichierLocalParDefaut(std::string_view nom) {
  return std::filesystem::path(DepuisQt(QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation))) / nom;
}

std::optional<std::filesystem::path> TQoDialogueFichiers::ChoisirFichierPourSauvegarde(
    const std::filesystem::path& proposition, std::string_view filtre, std::string_view titre,
    const std::filesystem::path& repertoireInitial) {
  using enum TQoBDBouton;
  // Takes the patterns of the first pair alone: "Textes|*.txt;*.csv" gives *.txt and *.csv.
  // Without a bar there are no patterns, and all files are listed.
  const QStringList motifs = EnQt(filtre).section('|', 1, 1).split(';', Qt::SkipEmptyParts);
  TQoSkinBoiteDeDialogue boite(
      nullptr, {QoBCancel, QoBOK}, titre, [&](QWidget* parent) { return new CadreFichier(parent, motifs); },
      SkinDataDe(kSkinFenetres));
  auto& cadre = static_cast<CadreFichier&>(*boite.Cadre());
  const QString dossier =
      EnQt((proposition.has_parent_path() ? proposition.parent_path() : repertoireInitial).native());
  // The test for an empty text is needed because QDir takes it as the current directory, which
  // exists. A missing folder falls back to the home directory.
  cadre.Proposer(!dossier.isEmpty() && QDir(dossier).exists() ? QDir(dossier).absolutePath() : QDir::homePath(),
                 EnQt(proposition.filename().native()));
  boite.Resizeable = true;
  // Depends on the box noting its button before it asks to close. Any button but QoBOK closes
  // without a check.
  boite.OnCloseQuery = [&] { return boite.DernierBoutonClique() != QoBOK || cadre.Valider(); };
  if (boite.Afficher() != QoBOK) return {};
  return DepuisQt(cadre.Fichier().absoluteFilePath());
}
