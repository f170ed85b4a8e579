/*
 * Keeps, for a course and its resources, the weeks in which each symptom holds at each place, and
 * answers by uniting those weeks. TDiagnostic is one such table, with a row made when a cause is
 * first written. TDiagnostics holds one table for the course and one per resource, found by key,
 * and its questions read one table or unite several. Initialiser has to come before the additions,
 * because it empties the tables and settles how resources are keyed.
 */
#include "placement/resultats/diagnostics.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/ressource.h"

// Makes the row when the cause is new, so even a call that writes nothing leaves a row. The span
// survives the addition of other causes, since moving a vector keeps its buffer, but not
// Initialiser.
std::span<TypeDomaine> TDiagnostic::Ligne(TypeDiagnostic cause) {
  for (LigneSymptome& ligne : FLignes) {
    if (ligne.Cause == cause) return ligne.ParPlace;
  }
  FLignes.push_back({cause, std::vector<TypeDomaine>(FNombre)});
  return FLignes.back().ParPlace;
}

void TDiagnostic::Ajouter(Cardinal place, TypeDomaine domaine, TypeDiagnostic cause) {
  if (cause != DAucune && place < FNombre) Ligne(cause)[place] |= domaine;
}

void TDiagnostic::Ajouter(const TDiagnostic& autre) {
  for (const auto& [cause, ajoutes] : autre.FLignes) {
    const std::span<TypeDomaine> ligne = Ligne(cause);
    // The two tables may count different numbers of places; only those they share are merged.
    for (std::size_t place = 0; place < std::min(ligne.size(), ajoutes.size()); ++place) ligne[place] |= ajoutes[place];
  }
}

TypeDomaine TDiagnostic::DomaineParDiagnostics(Cardinal place, const TypeDiagnostics& raisons,
                                               TypeDomaine domaine) const {
  TypeDomaine semaines;
  for (const auto& [cause, parPlace] : FLignes) {
    if (place < FNombre && raisons.Contient(cause)) semaines |= parPlace[place];
  }
  return semaines & domaine;
}

TypeDiagnostics TDiagnostic::DiagnosticsParDomaine(Cardinal place, TypeDomaine domaine) const {
  TypeDiagnostics raisons;
  for (const auto& [cause, parPlace] : FLignes) {
    if (place < FNombre && !(parPlace[place] & domaine).EstVide()) raisons.Ajouter(cause);
  }
  return raisons;
}

void TDiagnostic::Fusionner(TTableauDomaine& parPlace) const {
  // Elements beyond this table's last place stay as they were, since DomaineProbleme is empty
  // there.
  for (Cardinal place = 0; place < parPlace.NombreElements(); ++place) parPlace[place] |= DomaineProbleme(place);
}

TDiagnostics::TDiagnostics(const TBaseXiCX& base)
    : FBase(&base), FNombrePlaces(base.ParametresTemps->PlacesParSemaine), FCours(FNombrePlaces) {}

// DomaineCours and DomainePotentiel are left alone: whoever uses the filters sets them separately.
void TDiagnostics::Initialiser(bool coursContraintEstUnPere) {
  FPere = coursContraintEstUnPere;
  FNombrePlaces = FBase->ParametresTemps->PlacesParSemaine;
  FCours = TDiagnostic(FNombrePlaces);
  FRessources.clear();
}

// The pointer holds only until the next new resource, which may move the tables. For a father,
// relations 3 and 5 of resource 12 both get the key {12, 0}, hence one table.
TDiagnostic* TDiagnostics::TablePourAjout(RessourceDiagnostiquee qui) {
  if (qui.Ressource == 0) return &FCours;
  const auto connue = std::ranges::find(FRessources, Cle(qui), &TableRessource::Qui);
  if (connue != FRessources.end()) return &connue->Diagnostic;
  const TypeRessource* ressource = FBase->Ressource.TryGet(qui.Ressource);
  if (!ressource) return nullptr;
  FRessources.push_back({Cle(qui), ressource->Genre == TypeGenreRessource::Salle, TDiagnostic(FNombrePlaces)});
  return &FRessources.back().Diagnostic;
}

void TDiagnostics::Ajouter(Cardinal place, TypeDomaine domaine, TypeDiagnostic cause, RessourceDiagnostiquee qui) {
  if (TDiagnostic* table = TablePourAjout(qui)) table->Ajouter(place, domaine, cause);
}

void TDiagnostics::Ajouter(const TDiagnostic& diagnostic, RessourceDiagnostiquee qui) {
  if (TDiagnostic* table = TablePourAjout(qui)) table->Ajouter(diagnostic);
}

// Resource 0 gets the empty table here, because the course's own symptoms are never filed in
// FRessources.
const TDiagnostic& TDiagnostics::DiagnosticRessource(RessourceDiagnostiquee qui) const {
  const auto connue = std::ranges::find(FRessources, Cle(qui), &TableRessource::Qui);
  return connue == FRessources.end() ? FAucun : connue->Diagnostic;
}

TypeDomaine TDiagnostics::FiltreDomaine(TypeDomaine domaine, TypeGenreDomaine genre) const {
  switch (genre) {
    case DHorsDomaineCours:
      return domaine - DomaineCours;
    case DDomaineCours:
      return domaine & DomaineCours;
    case DDomainePotentiel:
      return domaine & DomainePotentiel;
    default:
      return domaine;
  }
}

TypeDomaine TDiagnostics::DomaineUnePlaceLibre(TypeDomaine filtre, TypeGenreDomaine genre) const {
  TypeDomaine libres;
  for (Cardinal place = 0; place < FNombrePlaces; ++place) {
    // One closed resource is enough to close the place, so closures are united within a place and
    // openings across places. With filter weeks 1 to 3, a place closed in 1 and 2 and another
    // closed in 2 and 3 leave weeks 3 and 1; week 2 has no open place.
    TypeDomaine fermees = FCours.DomaineParDiagnostics(place, kSymptomesFermants);
    for (const TableRessource& table : FRessources) {
      if (!table.EstSalle) fermees |= table.Diagnostic.DomaineParDiagnostics(place, kSymptomesFermants);
    }
    libres |= filtre - fermees;
  }
  return FiltreDomaine(libres, genre);
}

TypeDomaine TDiagnostics::DomaineParDiagnosticsCumulRessources(Cardinal place, const TypeDiagnostics& raisons,
                                                               TypeDomaine domaine) const {
  TypeDomaine semaines;
  for (const TableRessource& table : FRessources) {
    semaines |= table.Diagnostic.DomaineParDiagnostics(place, raisons, domaine);
  }
  return semaines;
}

TypeDiagnostics TDiagnostics::DiagnosticsCumulRessourcesParDomaine(Cardinal place, TypeDomaine domaine) const {
  TypeDiagnostics raisons;
  for (const TableRessource& table : FRessources) raisons |= table.Diagnostic.DiagnosticsParDomaine(place, domaine);
  return raisons;
}
