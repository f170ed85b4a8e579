#include "controles/liste/accessibilite.h"

#include <QAccessibleWidget>
#include <map>

#include "controles/liste/abstract_list.h"

namespace {

class CelluleAccessible : public QAccessibleInterface, public QAccessibleTableCellInterface {
 public:
  CelluleAccessible(TKrTCustomAbstractList& liste, TListCoord cellule) : FListe(liste), FCellule(cellule) {}

  bool isValid() const override { return FCellule.X < FListe.GetColCount() && FCellule.Y < FListe.GetRowCount(); }
  QObject* object() const override { return nullptr; }
  QAccessibleInterface* parent() const override { return QAccessible::queryAccessibleInterface(&FListe); }
  QAccessibleInterface* child(int) const override { return nullptr; }
  QAccessibleInterface* childAt(int, int) const override { return nullptr; }
  int childCount() const override { return 0; }
  int indexOfChild(const QAccessibleInterface*) const override { return -1; }
  QString text(QAccessible::Text genre) const override {
    return genre == QAccessible::Name && isValid() ? EnQt(FListe.TexteCellule(FCellule.X, FCellule.Y)) : QString();
  }
  void setText(QAccessible::Text, const QString&) override {}
  QRect rect() const override { return EnQt(FListe.CellScreenRect(FCellule.X, FCellule.Y)); }
  QAccessible::Role role() const override { return EstUnTitre() ? QAccessible::ColumnHeader : QAccessible::Cell; }
  QAccessible::State state() const override {
    QAccessible::State etat;
    etat.selectable = !EstUnTitre();
    etat.selected = isSelected();
    etat.offscreen = rect().isEmpty();
    return etat;
  }
  void* interface_cast(QAccessible::InterfaceType type) override {
    return type == QAccessible::TableCellInterface ? static_cast<QAccessibleTableCellInterface*>(this) : nullptr;
  }

  bool isSelected() const override {
    return !EstUnTitre() && FListe.LaLigneEstSelectionnee(FListe.NumeroDeLigne(FCellule.Y));
  }
  QList<QAccessibleInterface*> columnHeaderCells() const override {
    if (FListe.GetFixedRows() == 0 || !isValid()) return {};
    return {table()->tableInterface()->cellAt(0, FCellule.X)};
  }
  QList<QAccessibleInterface*> rowHeaderCells() const override { return {}; }
  int columnIndex() const override { return FCellule.X; }
  int rowIndex() const override { return FCellule.Y; }
  int columnExtent() const override { return 1; }
  int rowExtent() const override { return 1; }
  QAccessibleInterface* table() const override { return parent(); }

 private:
  bool EstUnTitre() const { return FCellule.Y < FListe.GetFixedRows(); }

  TKrTCustomAbstractList& FListe;
  const TListCoord FCellule;
};

class ListeAccessible : public QAccessibleWidget, public QAccessibleTableInterface {
 public:
  explicit ListeAccessible(TKrTCustomAbstractList& liste)
      : QAccessibleWidget(&liste, QAccessible::Table), FListe(liste) {}
  ~ListeAccessible() override {
    for (const auto& [cellule, id] : FCellules) QAccessible::deleteAccessibleInterface(id);
  }

  void* interface_cast(QAccessible::InterfaceType type) override {
    if (type == QAccessible::TableInterface) return static_cast<QAccessibleTableInterface*>(this);
    return QAccessibleWidget::interface_cast(type);
  }
  int childCount() const override {
    return static_cast<int>(std::min<qint64>(qint64{rowCount()} * columnCount(), INT_MAX));
  }
  QAccessibleInterface* child(int rang) const override {
    return columnCount() > 0 ? cellAt(rang / columnCount(), rang % columnCount()) : nullptr;
  }
  int indexOfChild(const QAccessibleInterface* enfant) const override {
    const auto* cellule = dynamic_cast<const CelluleAccessible*>(enfant);
    return cellule ? cellule->rowIndex() * columnCount() + cellule->columnIndex() : -1;
  }
  QAccessibleInterface* childAt(int x, int y) const override {
    const QPoint point = FListe.viewport()->mapFromGlobal(QPoint(x, y));
    const TListCoord cellule = FListe.MouseCoord(point.x(), point.y());
    return cellAt(cellule.Y, cellule.X);
  }

  QAccessibleInterface* cellAt(int row, int col) const override {
    if (row < 0 || row >= rowCount() || col < 0 || col >= columnCount()) return nullptr;
    QAccessible::Id& id = FCellules[{row, col}];
    if (id == 0) id = QAccessible::registerAccessibleInterface(new CelluleAccessible(FListe, {col, row}));
    return QAccessible::accessibleInterface(id);
  }
  int rowCount() const override { return FListe.GetRowCount(); }
  int columnCount() const override { return FListe.GetColCount(); }
  QString columnDescription(int col) const override {
    return FListe.GetFixedRows() > 0 && cellAt(0, col) ? cellAt(0, col)->text(QAccessible::Name) : QString();
  }
  QString rowDescription(int) const override { return {}; }
  QAccessibleInterface* caption() const override { return nullptr; }
  QAccessibleInterface* summary() const override { return nullptr; }
  void modelChange(QAccessibleTableModelChangeEvent*) override {}

  // Whole rows are selected, never columns.
  QList<int> selectedRows() const override {
    QList<int> rows;
    for (const Cardinal ligne : FListe.LignesSelectionnees()) {
      if (isRowSelected(FListe.RangDeLigne(ligne))) rows.push_back(FListe.RangDeLigne(ligne));
    }
    return rows;
  }
  QList<QAccessibleInterface*> selectedCells() const override {
    QList<QAccessibleInterface*> cellules;
    for (const int row : selectedRows()) {
      for (int col = 0; col < columnCount(); ++col) cellules.push_back(cellAt(row, col));
    }
    return cellules;
  }
  int selectedRowCount() const override { return static_cast<int>(selectedRows().size()); }
  int selectedCellCount() const override { return selectedRowCount() * columnCount(); }
  bool isRowSelected(int row) const override {
    return row >= FListe.GetFixedRows() && row < rowCount() && FListe.LaLigneEstSelectionnee(FListe.NumeroDeLigne(row));
  }
  bool selectRow(int row) override {
    FListe.SelectionnerLigne({FListe.GetFixedCols(), row});
    return isRowSelected(row);
  }
  bool unselectRow(int row) override {
    if (!isRowSelected(row)) return false;
    FListe.EnleverSelection(FListe.NumeroDeLigne(row));
    FListe.InvalidateRow(row);
    FListe.SignalerSelection();
    return true;
  }
  QList<int> selectedColumns() const override { return {}; }
  int selectedColumnCount() const override { return 0; }
  bool isColumnSelected(int) const override { return false; }
  bool selectColumn(int) override { return false; }
  bool unselectColumn(int) override { return false; }

 private:
  TKrTCustomAbstractList& FListe;
  mutable std::map<std::pair<int, int>, QAccessible::Id> FCellules;  // those that were asked for
};

// Without moc, Qt knows a list by the name of its nearest class of its own.
QAccessibleInterface* FabriquerListeAccessible(const QString&, QObject* objet) {
  auto* liste = dynamic_cast<TKrTCustomAbstractList*>(objet);
  return liste ? new ListeAccessible(*liste) : nullptr;
}

}  // namespace

void RendreLesListesAccessibles() { QAccessible::installFactory(FabriquerListeAccessible); }  // Qt keeps it once

void AnnoncerSelection(TKrTCustomAbstractList& liste) {
  if (!QAccessible::isActive() || !liste.hasFocus() || liste.NombreLignesSelectionnees() == 0) return;
  QAccessibleTableInterface* table = QAccessible::queryAccessibleInterface(&liste)->tableInterface();
  if (auto* cellule =
          table ? table->cellAt(liste.RangDeLigne(liste.LigneSelectionnee(1)), liste.GetFixedCols()) : nullptr) {
    QAccessibleEvent focus(cellule, QAccessible::Focus);
    QAccessible::updateAccessibility(&focus);
  }
}
