/*
 * Builds one cursor for each row of kCurseurs, in the same order, and hands them out by number.
 * Fabriquer prefers a picture resource with the cursor's name; failing that, it takes a desktop
 * shape or puts a badge beside a drawn arrow. The table and its count of users are shared by the
 * whole program. A load that finds the count at 0 builds the cursors afresh, so loads and releases
 * must be paired.
 */
#include "controles/peau/curseurs.h"

#include <QCoreApplication>
#include <QPixmap>
#include <variant>
#include <vector>

#include "controles/peau/images.h"
#include "controles/peau/traits.h"

namespace {

// Text written on a small white square, which then serves as the badge.
struct Lettres {
  std::string_view texte;
};
struct Insigne {
  std::string_view image;
};

// Unless the language module has a picture of that name: one of the desktop's, or an arrow with a badge.
struct Curseur {
  // Looked up first as a resource. The row's place gives the cursor's number, so a row added in
  // the middle would shift those after it, and kCurseurClicDroit relies on the second.
  std::string_view nom;
  std::variant<Qt::CursorShape, Lettres, Insigne> forme;
};

// By number, from 1.
constexpr Curseur kCurseurs[] = {
    {"CurseurDoubleClic", Lettres{"2"}},
    {"CurseurClicDroit", Lettres{"≡"}},
    {"CurseurFlecheAvecPoigneeVersLeBas", Lettres{"↓"}},
    {"CurseurFlecheAvecPoigneeVersLeHaut", Lettres{"↑"}},
    {"CurseurFlecheAvecPoigneeDoubleVerticale", Qt::SplitVCursor},
    {"CurseurFlecheAvecPoigneeVersLaDroite", Lettres{"→"}},
    {"CurseurFlecheAvecPoigneeVersLaGauche", Lettres{"←"}},
    {"CurseurFlecheAvecPoigneeDoubleHorizontale", Qt::SplitHCursor},
    {"CurDeplacerFichier", Qt::DragMoveCursor},
    {"CurRangerFichier", Qt::DragCopyCursor},
    {"CurDetruireFichier", Insigne{"EtatEnEchec"}},
    {"CurseurAbsence", Lettres{"A"}},
    {"CurseurRetard", Lettres{"R"}},
    {"CurseurEclusion", Lettres{"E"}},
    {"CurseurSensInterdit", Qt::ForbiddenCursor},
    {"CurseurPinceau", Insigne{"Pinceau"}},
    {"CurseurPinceauBleu", Insigne{"PinceauBleu"}},
    {"CurseurPinceauMagenta", Insigne{"PinceauMagenta"}},
    {"CurseurPinceauViolet", Insigne{"PinceauViolet"}},
    {"CurseurPinceauBleuClair", Insigne{"PinceauBleuClair"}},
    {"CurseurPinceauOrange", Insigne{"PinceauOrange"}},
    {"CurseurPinceauRouge", Insigne{"PinceauRouge"}},
    {"CurseurPinceauVert", Insigne{"PinceauVert"}},
    {"CurseurCliclong", Lettres{"…"}},
    {"CurseurMainOuverte", Qt::OpenHandCursor},
    {"CurseurCreationCours", Insigne{"i+Vert"}},
    {"CurseurInfirmerie", Insigne{"i+Rouge"}},
    {"CurseurClic", Qt::PointingHandCursor},
    {"CurseurPinceauGris", Insigne{"PinceauGris"}},
    {"CurseurAssistantActive", Qt::WhatsThisCursor},
    {"CurseurPeriodeCloturee", Insigne{"VerrouRouge"}},
};

struct TableCurseurs {
  int usagers = 0;
  std::vector<QCursor> curseurs;
};

TableCurseurs& Curseurs() {
  static TableCurseurs table;
  return table;
}

// The tip of the arrow is near (1, 1), which is also the hot spot. A badge of 16 placed at 14 ends
// at 30, within the square of 32.
QCursor FlecheAvec(const QImage& insigne) {
  QImage image = NouvelleImage({32, 32});
  QPainter peintre(&image);
  peintre.setRenderHint(QPainter::Antialiasing);
  peintre.setPen(Qt::white);
  peintre.setBrush(Qt::black);
  peintre.drawPolygon(QPolygonF({{1.5, 1}, {12.5, 12.5}, {8, 12.5}, {10, 18}, {7.5, 19}, {5, 13.5}, {1.5, 17}}));
  peintre.drawImage(14, 14, insigne);
  peintre.end();
  return QCursor(QPixmap::fromImage(image), 1, 1);
}

QCursor Fabriquer(const Curseur& curseur) {
  using enum ClasseGraphique;
  // A resource picture has its hot spot in the top left corner.
  if (const auto image = ChercherGraphiqueRessource(curseur.nom)) return QCursor(QPixmap::fromImage(*image), 0, 0);
  if (const auto* insigne = std::get_if<Insigne>(&curseur.forme)) {
    return FlecheAvec(ChargerGraphiqueRessource(TQoPngImage, insigne->image));
  }
  if (const auto* lettres = std::get_if<Lettres>(&curseur.forme)) {
    return FlecheAvec(
        TTraitementImageEcriture(TQoPngImage, "CarreBlanc16", std::string(lettres->texte), {}).Traitement());
  }
  // The only alternative left after the two tests above, so this get cannot throw.
  return std::get<Qt::CursorShape>(curseur.forme);
}

}  // namespace

void ChargerCurseursPersonnalises() {
  TableCurseurs& table = Curseurs();
  // The count goes up even when nothing is loaded: the first call sees 0 and goes on, the second
  // sees 1 and returns.
  if (table.usagers++ > 0) return;
  // A reload finds the table still filled, so the routine is not registered a second time.
  if (table.curseurs.empty()) qAddPostRoutine([] { Curseurs().curseurs.clear(); });  // they must not outlive Qt
  table.curseurs.clear();
  for (const Curseur& curseur : kCurseurs) table.curseurs.push_back(Fabriquer(curseur));
}

// Only the count changes, so copies and later calls to CurseurPersonnalise still work.
void LibererCurseursPersonnalises() { --Curseurs().usagers; }

QCursor CurseurPersonnalise(int numero) {
  const std::vector<QCursor>& curseurs = Curseurs().curseurs;
  // Number 1 is at index 0.
  return numero >= 1 && numero <= std::ssize(curseurs) ? curseurs[numero - 1] : QCursor();
}
