#include "fenetres/outils/fiche_protocole.h"

#include <fmt/format.h>

#include <QScrollBar>

#include "controles/boites/boite_de_dialogue.h"
#include "controles/peau/gestion_skin.h"
#include "fenetres/commun/formulaire.h"
#include "types/temps/dates.h"

namespace {

constexpr Texte RS_TraceTitre{"NetProtocol_RS_TraceTitre", "Trace Protocole Communication"};

struct ColonneDeTrace {
  Texte Titre;
  int Largeur;
  std::string (*Lire)(const TypeTraceProtocole&);
};

using Trace = const TypeTraceProtocole&;
constexpr ColonneDeTrace kColonnesDeTrace[] = {
    {Texte{"NetProtocol_RS_TraceColHeure", "Heure"}, 70, [](Trace t) { return FormaterDate("hh:nn:ss", t.LaDate()); }},
    {Texte{"NetProtocol_RS_TraceColOrdre", "Ordre"}, 320,
     [](Trace t) { return fmt::format("{} ({})", t.OrdreStr, t.OrdreID); }},
    {Texte{"NetProtocol_RS_TraceColSens", "Sens"}, 50,
     [](Trace t) { return std::string(t.EnEmission ? "-->" : "<--"); }},
    {Texte{"NetProtocol_RS_TraceColProto", "Proto."}, 70, [](Trace) { return std::string("???"); }},
    {Texte{"NetProtocol_RS_TraceColIP", "IP"}, 110, [](Trace t) { return t.Adresse.Address.EnChaine(); }},
    {Texte{"NetProtocol_RS_TraceColProcessus", "Processus"}, 100,
     [](Trace t) { return std::to_string(t.IdentClient); }},
};

}  // namespace

TFicheProtocole::TFicheProtocole(QWidget* proprietaire, TXiTraceProtocole& traces)
    : TQoSkinFormArrondie(proprietaire, RS_TraceTitre(), SkinDataDe(kSkinFenetres)),
      FTraces(traces),
      FAbonnement(traces.SurChangement.Add([this] { Actualiser(); })) {
  Resizeable = true;
  DefinirColonnes();
  QVBoxLayout* const page = Colonne(&Client());
  page->addWidget(ListeTraces, 1);
  page->addLayout(Rangee({nullptr, Bouton(TitreBouton(TQoBDBouton::QoBFermer), [this] { MasquerTraceProtocole(); })}));
  SetClientSize(
      {ListeTraces->LargeurTotale() + ListeTraces->verticalScrollBar()->sizeHint().width() + 2 * kMargePage + 10, 440});
  ListeTraces->SetColonneElastique(1);
}

void TFicheProtocole::DefinirColonnes() {
  ListeTraces->setAccessibleName(EnQt(RS_TraceTitre()));
  for (const ColonneDeTrace& colonne : kColonnesDeTrace) {
    const auto texte = [this, &colonne](Cardinal ligne) {
      return ligne - 1 < FTraces.Traces().size() ? colonne.Lire(FTraces.Traces()[ligne - 1]) : "";
    };
    ListeTraces->DefinirColonne({.Nom = std::string(colonne.Titre.cle),
                                 .Largeur = colonne.Largeur,
                                 .ProcedureDrawCellTitre = TitreDeColonne(colonne.Titre()),
                                 .ProcedureDrawCell = CelluleDeTexte(texte)});
  }
}

void TFicheProtocole::AfficherTraceProtocole() {
  show();
  raise();
  Actualiser();
}

void TFicheProtocole::Actualiser() {
  if (!isVisible()) return;
  ListeTraces->InitialiserNombreLignes(static_cast<Cardinal>(FTraces.Traces().size()));
  ListeTraces->Invalidate();
}
