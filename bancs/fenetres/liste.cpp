// The same million rows in our list and in a QTableView of the same size, font and skin. Each frame shows rows that no
// other frame has shown, as when the thumb is pulled.
#include <fmt/format.h>
#include <malloc.h>

#include <QAbstractTableModel>
#include <QHeaderView>
#include <QScrollBar>
#include <QTableView>
#include <algorithm>
#include <array>
#include <ctime>
#include <stdexcept>

#include "controles/liste/string_list.h"
#include "controles/socle/bureau.h"
#include "mesures.h"

namespace {

constexpr int kLignes = 1'000'000;
constexpr int kLargeurColonne = 150;
constexpr int kImagesParSerie = 100;
constexpr int kSeries = 7;
// Its size is the number of columns, so kDebuts below needs an entry for each title.
constexpr std::array kTitres{"Nom", "Prénom", "Code", "Groupe", "Adresse", "Port"};
constexpr QSize kFenetre(930, 790);

// Counts for both lists; Serie compares it before and after to know that frames were really
// painted.
int cellulesLues = 0;

std::string Cellule(int ligne, int col) {
  ++cellulesLues;
  constexpr std::array kDebuts{"Lefèvre ", "Bérénice ", "U", "Scolarité ", "10.0.", ""};
  return kDebuts[col] + std::to_string(ligne);
}

class Modele : public QAbstractTableModel {
 public:
  int rowCount(const QModelIndex&) const override { return kLignes; }
  int columnCount(const QModelIndex&) const override { return kTitres.size(); }
  // Qt counts rows from 0, the texts from 1. Other roles get an empty QVariant, so they neither
  // build a text nor count as a cell read.
  QVariant data(const QModelIndex& cellule, int role) const override {
    return role == Qt::DisplayRole ? EnQt(Cellule(cellule.row() + 1, cellule.column())) : QVariant();
  }
  QVariant headerData(int col, Qt::Orientation sens, int role) const override {
    return role == Qt::DisplayRole && sens == Qt::Horizontal ? EnQt(kTitres[col]) : QVariant();
  }
};

double OctetsAlloues() {
  // Large blocks are mapped outside the heap and counted apart, so both figures are needed.
  const auto tas = mallinfo2();
  return static_cast<double>(tas.uordblks + tas.hblkhd);
}

// Milliseconds of processor for a frame, sent to the display.
double Serie(QAbstractScrollArea& vue, int serie) {
  // Work left over from before is done before the clock starts.
  Bureau::Courant().TraiterMessages();
  const int avant = cellulesLues;
  const std::clock_t debut = std::clock();
  for (int image = 0; image < kImagesParSerie; ++image) {
    // Adding 1 avoids position 0, where a new list already stands and nothing would change. The
    // first series ends at 100 x 1009 = 100,900, within the 200,000 rows of the warm-up; series 7
    // ends at 807,200, within the million.
    vue.verticalScrollBar()->setValue((serie * kImagesParSerie + image + 1) * 1009);
    // Paints at once. Left to the event loop, the updates of several positions could merge into
    // one frame.
    QApplication::sendPostedEvents(&vue, QEvent::UpdateRequest);
  }
  const double duree = 1000.0 * static_cast<double>(std::clock() - debut) / CLOCKS_PER_SEC;
  // Fewer than 100 cells a frame on average means that painting was skipped, and the time would be
  // worthless.
  if (cellulesLues - avant < 100 * kImagesParSerie) throw std::runtime_error("frames were not painted");
  return duree / kImagesParSerie;
}

bool Conclure(std::string_view mesure, double valeur, double cible) {
  fmt::print("{:<58} {:>8.3f}   target <= {}{}\n", mesure, valeur, cible, valeur <= cible ? "" : "   MISSED");
  return valeur <= cible;
}

}  // namespace

bool MesurerListe() {
  TKrTStringList liste;
  liste.AdopterLeSkin();
  for (int col = 0; col < std::ssize(kTitres); ++col) {
    // `col` is captured by value, as the function is called long after this loop has ended.
    liste.DefinirColonne(
        {.Nom = kTitres[col],
         .Largeur = kLargeurColonne,
         .ProcedureDrawCellTitre = TitreDeColonne(kTitres[col]),
         .ProcedureDrawCell = CelluleDeTexte([col](Cardinal ligne) { return Cellule(static_cast<int>(ligne), col); })});
  }
  liste.setGeometry({{}, kFenetre});
  liste.InitialiserNombreLignes(kLignes / 5);
  Bureau::Courant().AfficherPendantTraitement(liste);
  Serie(liste, 0);  // fonts and buffers are there from now on
  const double avant = OctetsAlloues();
  // Memory is compared between 200,000 and 1,000,000 rows, so what the list needs anyway drops
  // out. The target of 0.1 allows 80,000 bytes for the 800,000 rows added.
  liste.InitialiserNombreLignes(kLignes);
  Serie(liste, kSeries);
  const double octetsParLigne = std::max(OctetsAlloues() - avant, 0.0) / (kLignes - kLignes / 5);

  // Declared before the table, which uses it until its own end.
  Modele modele;
  QTableView table;
  table.setModel(&modele);
  table.setWordWrap(false);
  table.verticalHeader()->hide();
  // The same row height as ours, so that a frame holds about as many rows.
  table.verticalHeader()->setDefaultSectionSize(liste.Geometrie().Lignes.Pas(0));
  table.horizontalHeader()->setDefaultSectionSize(kLargeurColonne);
  // Beside our list, 10 pixels away, so that neither covers the other.
  table.setGeometry({liste.geometry().topRight() + QPoint(10, 0), kFenetre});
  Bureau::Courant().AfficherPendantTraitement(table);

  double notre = 1e9, leur = 1e9;
  for (int serie = 0; serie < kSeries; ++serie) {
    // The two take turns and the best of seven series counts, so a busy moment does not weigh on
    // one of them alone.
    notre = std::min(notre, Serie(liste, serie));
    leur = std::min(leur, Serie(table, serie));
  }
  fmt::print("a million rows, {} cells a frame: {:.2f} ms, QTableView {:.2f} ms\n",
             liste.VisibleRowCount() * liste.GetColCount(), notre, leur);
  // Concluded before the return, so that both lines are printed even if the first target is
  // missed.
  const bool rapide = Conclure("a frame, to QTableView's", notre / leur, 0.5);
  return Conclure("bytes for each row (less than a bit is none)", octetsParLigne, 0.1) && rapide;
}
