#include "moteur/index/index.h"

#include <bit>
#include <cassert>
#include <iterator>
#include <numeric>

#include "moteur/tables/xi.h"
#include "plateforme/grandes_pages.h"

void RevisionTable::RefuserPlage() const {
  throw EPlagePerimee(table.NomClasse() + " has changed while one of its indexes was walked: use Lister, not Egaux");
}

std::vector<Cardinal> TIndexXi::RangDesNumeros(const TCardinalDynArray& numeros) const {
  std::vector<Cardinal> rangs;
  for (const Cardinal numero : numeros) {
    if (const Cardinal rang = RangDuNumero(numero)) rangs.push_back(rang);
  }
  std::sort(rangs.begin(), rangs.end());
  rangs.erase(std::unique(rangs.begin(), rangs.end()), rangs.end());
  return rangs;
}

TCardinalDynArray TIndexXi::TrierNumeros(const TCardinalDynArray& numeros) const {
  TCardinalDynArray tries;
  std::copy_if(numeros.begin(), numeros.end(), std::back_inserter(tries), [&](Cardinal n) { return FXi.Existe(n); });
  std::sort(tries.begin(), tries.end(), [&](Cardinal a, Cardinal b) {
    const int ordre = ComparaisonArticles(FXi.Contenu(a), FXi.Contenu(b), 0);
    return ordre != 0 ? ordre < 0 : a < b;
  });
  return tries;
}

Cardinal TIndexCreation::NumeroDuRang(Cardinal rang) const { return FXi.Numeros().DuRang(rang); }
Cardinal TIndexCreation::RangDuNumero(Cardinal numero) const { return FXi.Numeros().Rang(numero); }
TCardinalDynArray TIndexCreation::NumerosArticles() const { return FXi.NumerosArticles(); }
Cardinal TIndexCreation::NombreArticles() const { return FXi.NombreArticles(); }

TIndexComparaison::TIndexComparaison(const TXi& xi, Cardinal numero, CleIndex cle, bool unique, Mode mode)
    : TIndexXi(xi), FNumero(numero), FCle(std::move(cle)), FUnique(unique), FMode(std::move(mode)) {
  for (const CleIndex::Critere& critere : FCle.Criteres()) {
    ++FNiveauOccurrences;
    if ((FOccurrences = xi.OccurrencesDe(*critere.champ))) break;
  }
}

TypeModeIndexation TIndexComparaison::ModeDe(const void* contenu) const {
  if (FMode) return FMode(contenu);
  return FUnique ? TypeModeIndexation::modeUnique : TypeModeIndexation::modeNonUnique;
}

// Equal keys: unique articles first, then by number.
bool TIndexComparaison::EstAvant(const BlocsTries::Entree& a, const BlocsTries::Entree& b) const {
  if (a.prefixe != b.prefixe) return a.prefixe < b.prefixe;
  if (!FCle.PrefixeSuffit(0)) {
    if (const int ordre = FCle.Comparer(FXi.Contenu(a.numero), FXi.Contenu(b.numero))) return ordre < 0;
  }
  if (FMode) {
    const auto modeA = FMode(FXi.Contenu(a.numero)), modeB = FMode(FXi.Contenu(b.numero));
    if (modeA != modeB) return modeA < modeB;
  }
  return a.numero < b.numero;
}

namespace {

// Keeps the order of equal prefixes. Bits that are the same in all of them, as most are, cost nothing.
void TrierParPrefixe(std::vector<BlocsTries::Entree>& entrees) {
  constexpr int kBits = 11;
  constexpr std::uint64_t kChiffre = (1 << kBits) - 1;
  if (std::ranges::is_sorted(entrees, {}, &BlocsTries::Entree::prefixe)) return;  // as Idents mostly are
  std::uint64_t variables = 0;
  for (const auto& entree : entrees) variables |= entree.prefixe ^ entrees.front().prefixe;
  GrandTableau<BlocsTries::Entree> triees(entrees.size());
  triees.resize(entrees.size());
  while (variables != 0) {
    const int decalage = std::countr_zero(variables);
    std::array<Cardinal, kChiffre + 1> places{};
    for (const auto& entree : entrees) ++places[entree.prefixe >> decalage & kChiffre];
    std::exclusive_scan(places.begin(), places.end(), places.begin(), Cardinal{0});
    for (const auto& entree : entrees) triees[places[entree.prefixe >> decalage & kChiffre]++] = entree;
    entrees.swap(triees);
    variables &= ~(kChiffre << decalage);
  }
}

}  // namespace

void TIndexComparaison::Preparer() const {
  FSansQuestion = 0;
  if (!FPret || FEnRetard.Nombre() != 0) Trier();
}

// All articles, or those that have changed among the others, which keep their order.
void TIndexComparaison::Trier() const {
  const NumerosEnUsage& aPlacer = FPret ? FEnRetard : FXi.Numeros();
  GrandTableau<BlocsTries::Entree> entrees(aPlacer.Nombre());
  for (const Cardinal numero : aPlacer) {
    const void* contenu = FXi.Contenu(numero);
    if (contenu && ModeDe(contenu) != TypeModeIndexation::modeNonIndexe) {
      entrees.push_back({FCle.Prefixe(contenu), numero});
    }
  }
  TrierParPrefixe(entrees);
  const auto estAvant = [this](const auto& a, const auto& b) { return EstAvant(a, b); };
  const bool aDepartager = FMode || !FCle.PrefixeSuffit(0);
  for (auto debut = entrees.begin(); aDepartager && debut != entrees.end();) {
    const auto fin = std::find_if(debut, entrees.end(), [&](const auto& e) { return e.prefixe != debut->prefixe; });
    std::sort(debut, fin, estAvant);
    debut = fin;
  }
  if (FPret) {
    const auto autres = FTries.Sauf(FEnRetard);
    std::vector<BlocsTries::Entree> toutes(autres.size() + entrees.size());
    std::ranges::merge(autres, entrees, toutes.begin(), estAvant);
    entrees.swap(toutes);
  }
  FPret = false;  // should memory run out meanwhile, the next query sorts all articles
  FTries.Remplir(entrees);
  FEnRetard.Vider();
  FPret = true;
}

void TIndexComparaison::Vider() {
  FTries.Vider();
  FPret = false;
  FEnRetard.Vider();
}

// When nobody has asked for a while, one pass over the index costs less than a search for each article that changes.
bool TIndexComparaison::Differer(Cardinal numero) {
  if (FEnRetard.Nombre() == 0 && ++FSansQuestion <= 64 + FTries.Nombre() / 32) return false;
  if (!FEnRetard.Contient(numero)) FEnRetard.Ajouter(numero);
  return true;
}

TIndexComparaison::Position TIndexComparaison::PlaceExacte(Cardinal numero, const void* contenu) const {
  const BlocsTries::Entree cherche{FCle.Prefixe(contenu), numero};
  return FTries.Chercher([&](std::uint64_t prefixe, const Cardinal& n) {
    if (n == numero) return false;  // found: to compare it with itself would take all criteria
    return prefixe != cherche.prefixe ? prefixe < cherche.prefixe : EstAvant({prefixe, n}, cherche);
  });
}

bool TIndexComparaison::MemePlace(const void* ancien, const void* nouveau) const {
  if (!FPret) return true;
  const TypeModeIndexation mode = ModeDe(ancien);
  return mode == ModeDe(nouveau) && (mode == TypeModeIndexation::modeNonIndexe || FCle.Comparer(ancien, nouveau) == 0);
}

bool TIndexComparaison::Accepte(Cardinal numero, const void* ancien, const void* nouveau) const {
  if (ModeDe(nouveau) != TypeModeIndexation::modeUnique) return true;
  if (ancien && !FMode && FCle.Comparer(ancien, nouveau) == 0) return true;
  const PlageArticles egaux = Egaux(nouveau);
  return std::all_of(egaux.begin(), egaux.end(), [numero](Cardinal egal) { return egal == numero; });
}

void TIndexComparaison::Enlever(Cardinal numero, const void* contenu) {
  if (!FPret || ModeDe(contenu) == TypeModeIndexation::modeNonIndexe || Differer(numero)) return;
  const Position place = PlaceExacte(numero, contenu);
  assert(FTries.Numero(place) == numero);  // else its key has changed without the table knowing
  FTries.Retirer(place);
}

void TIndexComparaison::Placer(Cardinal numero, const void* contenu) {
  if (!FPret || ModeDe(contenu) == TypeModeIndexation::modeNonIndexe || Differer(numero)) return;
  FTries.Inserer(PlaceExacte(numero, contenu), {FCle.Prefixe(contenu), numero});
}

bool TIndexComparaison::Introuvable(const void* masque, int niveau) const {
  return FOccurrences && (niveau <= 0 || niveau >= FNiveauOccurrences) &&
         FOccurrences->Aucune(FOccurrences->Champ().De<Cardinal>(masque));
}

TIndexComparaison::Position TIndexComparaison::Premier(const void* masque, int niveau, std::uint64_t prefixe) const {
  const std::uint64_t bits = FCle.Masque(niveau);
  if (FCle.PrefixeSuffit(niveau)) return FTries.Chercher([=](std::uint64_t p, const Cardinal&) { return p < prefixe; });
  return FTries.Chercher([&](std::uint64_t p, const Cardinal& numero) {
    return (p & bits) != prefixe ? (p & bits) < prefixe : FCle.Comparer(FXi.Contenu(numero), masque, niveau) < 0;
  });
}

PlageArticles TIndexComparaison::Egaux(const void* masque, int niveau) const {
  if (Introuvable(masque, niveau)) return {{{}, FXi.FRevision}, {{}, FXi.FRevision}};
  Preparer();
  const std::uint64_t bits = FCle.Masque(niveau), prefixe = FCle.Prefixe(masque, niveau);
  const Position premier = Premier(masque, niveau, prefixe);
  const Position fin = FTries.Suivre(premier, [&](std::uint64_t p, const Cardinal& numero) {
    if ((p & bits) != prefixe) return (p & bits) < prefixe;
    return FCle.PrefixeSuffit(niveau) || FCle.Comparer(FXi.Contenu(numero), masque, niveau) <= 0;
  });
  return {{{FTries, premier}, FXi.FRevision}, {{FTries, fin}, FXi.FRevision}};
}

Cardinal TIndexComparaison::TrouverNumero(const void* masque, int niveau) const {
  if (Introuvable(masque, niveau)) return 0;
  Preparer();
  const Cardinal numero = FTries.Numero(Premier(masque, niveau, FCle.Prefixe(masque, niveau)));
  return numero != 0 && FCle.Comparer(FXi.Contenu(numero), masque, niveau) == 0 ? numero : 0;
}

TCardinalDynArray TIndexComparaison::TrouverNumeros(const void* masque, int niveau) const {
  if (Introuvable(masque, niveau)) return {};
  const PlageArticles egaux = Egaux(masque, niveau);
  return {egaux.begin(), egaux.end()};
}

Cardinal TIndexComparaison::NombreArticlesEgaux(const void* masque, int niveau) const {
  const PlageArticles egaux = Egaux(masque, niveau);
  return static_cast<Cardinal>(std::distance(egaux.begin(), egaux.end()));
}

Cardinal TIndexComparaison::NombreArticles() const {
  Preparer();
  return FTries.Nombre();
}

int TIndexComparaison::ComparaisonArticles(const void* a, const void* b, int niveau) const {
  return FCle.Comparer(a, b, niveau);
}

Cardinal TIndexComparaison::NumeroDuRang(Cardinal rang) const {
  Preparer();
  return FTries.Numero(FTries.DuRang(rang));
}

Cardinal TIndexComparaison::RangDuNumero(Cardinal numero) const {
  const void* contenu = FXi.Contenu(numero);
  if (!contenu || ModeDe(contenu) == TypeModeIndexation::modeNonIndexe) return 0;
  Preparer();
  return FTries.Rang(PlaceExacte(numero, contenu));
}

Cardinal TIndexComparaison::RangArticle(const void* masque, Cardinal, int niveau) const {
  Preparer();
  return FTries.Rang(Premier(masque, niveau, FCle.Prefixe(masque, niveau)));
}

TCardinalDynArray TIndexComparaison::NumerosArticles() const {
  Preparer();
  TCardinalDynArray numeros;
  numeros.reserve(FTries.Nombre());
  for (const Cardinal numero : FTries) numeros.push_back(numero);
  return numeros;
}

std::string TIndexComparaison::ToString() const {
  std::string texte = "TIndexComparaison [";
  for (const auto& [champ, inverse] : FCle.Criteres()) {
    if (texte.back() != '[') texte += ", ";
    if (inverse) texte += '!';
    texte += champ->nom;
  }
  return texte + ']';
}

void TIndexComparaison::VerifierIndex() const {
  const TCardinalDynArray numeros = NumerosArticles();
  for (std::size_t i = 1; i < numeros.size(); ++i) VerifierVoisins(numeros[i - 1], numeros[i]);
}

void TIndexComparaison::VerifierVoisins(Cardinal premier, Cardinal second) const {
  const void *a = FXi.Contenu(premier), *b = FXi.Contenu(second);
  const int ordre = FCle.Comparer(a, b);
  if (ordre > 0) throw std::logic_error("Erreur de tri !");
  if (ordre < 0) return;
  const TypeModeIndexation mode = ModeDe(a);
  if (mode > ModeDe(b)) throw std::logic_error("Erreur de tri (mode indexation) !");
  if (ModeDe(b) == TypeModeIndexation::modeUnique) throw std::logic_error("Erreur de tri (doublon) !");
  if (mode == ModeDe(b) && premier > second) {
    throw std::logic_error("Erreur de tri (numéros articles sur tri non unique)");
  }
}
