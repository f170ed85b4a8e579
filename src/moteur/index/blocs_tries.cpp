/*
 * Keeps entries sorted by prefix in blocks of at most 128, so that making or closing a gap shifts
 * entries within one block. A full block is cut in two or, at the very end, followed by a new one;
 * an emptied block is dropped, and the heads that searches rely on change along with the blocks.
 * Ranks come from running totals, which a change marks as stale from its block on and the next
 * rank request completes.
 */
#include "moteur/index/blocs_tries.h"

void BlocsTries::Inserer(Position position, Entree entree) {
  const bool finPleine = position == Position{FBlocs.size() - 1, kTaille};
  if (FBlocs.empty() || finPleine) {  // ascending keys leave full blocks behind them
    position = {FBlocs.size(), 0};
    FBlocs.push_back(std::make_unique<Bloc>());
    // Only holds the slot: the place is 0, so PoserTete fills it below.
    FTetes.emplace_back();
  } else if (FBlocs[position.bloc]->nombre == kTaille) {
    Couper(position.bloc);
    // After the cut at 64, place 100 becomes place 36 of the new block. Place 64 stays at the end
    // of the left one, so no head changes.
    if (position.place > kTaille / 2) position = {position.bloc + 1, position.place - kTaille / 2};
  }
  Bloc& bloc = *FBlocs[position.bloc];
  std::copy_backward(&bloc.numeros[position.place], &bloc.numeros[0] + bloc.nombre, &bloc.numeros[0] + bloc.nombre + 1);
  std::copy_backward(&bloc.prefixes[position.place], &bloc.prefixes[0] + bloc.nombre,
                     &bloc.prefixes[0] + bloc.nombre + 1);
  bloc.numeros[position.place] = entree.numero;
  bloc.prefixes[position.place] = entree.prefixe;
  ++bloc.nombre;
  assert(std::is_sorted(&bloc.prefixes[0], &bloc.prefixes[0] + bloc.nombre));
  ++FNombre;
  if (position.place == 0) PoserTete(position.bloc);
  ChangerDepuis(position.bloc);
}

void BlocsTries::Retirer(Position position) {
  // A search may answer the end of a block; the entry meant is then the first of the next.
  position = Normaliser(position);
  assert(position.bloc < FBlocs.size());
  Bloc& bloc = *FBlocs[position.bloc];
  std::copy(&bloc.numeros[position.place] + 1, &bloc.numeros[0] + bloc.nombre, &bloc.numeros[position.place]);
  std::copy(&bloc.prefixes[position.place] + 1, &bloc.prefixes[0] + bloc.nombre, &bloc.prefixes[position.place]);
  --bloc.nombre;
  --FNombre;
  ChangerDepuis(position.bloc);
  // No block may stay empty, since searches read its first number and Suivre its last entry.
  if (bloc.nombre == 0) {
    FBlocs.erase(FBlocs.begin() + static_cast<std::ptrdiff_t>(position.bloc));
    FTetes.erase(FTetes.begin() + static_cast<std::ptrdiff_t>(position.bloc));
  } else if (position.place == 0) {
    PoserTete(position.bloc);
  }
}

// Keeps the order, so the answer can go to Remplir as it is.
std::vector<BlocsTries::Entree> BlocsTries::Sauf(const NumerosEnUsage& numeros) const {
  std::vector<Entree> autres;
  autres.reserve(FNombre);
  for (const auto& bloc : FBlocs) {
    for (Cardinal i = 0; i < bloc->nombre; ++i) {
      if (!numeros.Contient(bloc->numeros[i])) autres.push_back({bloc->prefixes[i], bloc->numeros[i]});
    }
  }
  return autres;
}

void BlocsTries::Remplir(const std::vector<Entree>& entrees) {
  assert(std::ranges::is_sorted(entrees, {}, &Entree::prefixe));
  Vider();
  // That is 112 to a block: 300 entries give 112, 112 and 76.
  constexpr std::size_t kRempli = kTaille * 7 / 8;  // room for the changes that follow
  for (std::size_t debut = 0; debut < entrees.size(); debut += kRempli) {
    auto bloc = std::make_unique<Bloc>();
    bloc->nombre = static_cast<Cardinal>(std::min(kRempli, entrees.size() - debut));
    for (std::size_t i = 0; i < bloc->nombre; ++i) {
      bloc->numeros[i] = entrees[debut + i].numero;
      bloc->prefixes[i] = entrees[debut + i].prefixe;
    }
    FBlocs.push_back(std::move(bloc));
    FTetes.push_back(entrees[debut].prefixe);
  }
  FNombre = static_cast<Cardinal>(entrees.size());
}

void BlocsTries::Couper(std::size_t bloc) {
  auto suite = std::make_unique<Bloc>();
  Bloc& plein = *FBlocs[bloc];
  suite->nombre = plein.nombre = kTaille / 2;
  std::copy_n(&plein.numeros[kTaille / 2], kTaille / 2, suite->numeros.begin());
  std::copy_n(&plein.prefixes[kTaille / 2], kTaille / 2, suite->prefixes.begin());
  FBlocs.insert(FBlocs.begin() + static_cast<std::ptrdiff_t>(bloc) + 1, std::move(suite));
  FTetes.insert(FTetes.begin() + static_cast<std::ptrdiff_t>(bloc) + 1, 0);
  PoserTete(bloc + 1);
  ChangerDepuis(bloc);
}

Cardinal BlocsTries::Numero(Position position) const {
  position = Normaliser(position);
  return position.bloc < FBlocs.size() ? FBlocs[position.bloc]->numeros[position.place] : 0;
}

void BlocsTries::CumulerJusqua(std::size_t bloc) const {
  FCumuls.resize(FBlocs.size() + 1);
  // Total 0 is the zero that resize puts there, so the sums start at 1.
  for (FCumulsJustes = std::max<std::size_t>(FCumulsJustes, 1); FCumulsJustes <= bloc; ++FCumulsJustes) {
    FCumuls[FCumulsJustes] = FCumuls[FCumulsJustes - 1] + FBlocs[FCumulsJustes - 1]->nombre;
  }
}

// Needs no Normaliser: the end of a block and the start of the next give the same rank.
Cardinal BlocsTries::Rang(Position position) const {
  CumulerJusqua(position.bloc);
  return FCumuls[position.bloc] + position.place + 1;
}

BlocsTries::Position BlocsTries::DuRang(Cardinal rang) const {
  if (rang == 0 || rang > FNombre) return {FBlocs.size(), 0};
  CumulerJusqua(FBlocs.size());
  // With totals 0, 112, 224 and 300, rank 112 stops at index 1, so block 0, place 111; rank 113
  // stops at index 2, so block 1, place 0.
  const auto suivant = std::lower_bound(FCumuls.begin(), FCumuls.end(), rang);
  const auto bloc = static_cast<std::size_t>(suivant - FCumuls.begin()) - 1;
  return {bloc, rang - FCumuls[bloc] - 1};
}
