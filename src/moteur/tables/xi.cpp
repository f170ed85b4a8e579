/*
 * Stores a table's articles in pages and keeps indexes, Ident map, occurrences and hooks in step
 * with them. A creation or modification must pass Accepter; then Noter journals the old content,
 * Remplacer applies the change and the hooks hear of it. A deletion only needs an existing
 * article. Marks cut the journal into nested transactions, and a table joins those of its base at
 * its first change or its own InitTransaction. A rollback plays the journal backwards through the
 * same Remplacer.
 */
#include "moteur/tables/xi.h"

#include <cassert>

#include "plateforme/aleatoire.h"
#include "plateforme/textes.h"

EExceptionArticleInexistant::EExceptionArticleInexistant(const TXi* table, Cardinal numero)
    : std::runtime_error((table ? table->NomClasse() + ' ' : "") + "Article inexistant"),
      FTable(table),
      FNumeroArticle(numero) {}

NombreSuivi::NombreSuivi(TXi& table) { table.FNombresSuivis.push_back(&FValeur); }

TXi::TXi(DeclarationTable declaration)
    : FDeclaration(std::move(declaration)),
      FChampIdent(FDeclaration.ChampDeNom("Ident")),
      FIndexCreation(*this),
      FMasque(CreerArticleIsole(*FDeclaration.gestion)) {
  for (const DeclarationReference& reference : FDeclaration.references) {
    const auto champ = std::ranges::find(FDeclaration.champs, reference.champ, &TInfoChamp::nom);
    if (champ != FDeclaration.champs.end()) FOccurrences.emplace_back(*this, *champ);
  }
  if (FChampIdent) AjouterIndex(1, CleIndex({{FChampIdent, false}}), true);
}

TXi::~TXi() {
  // Hooks learn of the end before the articles go, so they can drop their pointer to the table
  // while it still exists.
  for (THookXi* hook : FHooks) hook->SurDestructionTable();
  DetruireTout();
}

void TXi::DetruireTout() {
  for (const Cardinal numero : FNumeros) FDeclaration.gestion->detruire(Place(numero));
  FNumeros.Vider();
  FPages.clear();
}

// --- Articles

TCardinalDynArray TXi::NumerosArticles() const {
  TCardinalDynArray numeros;
  numeros.reserve(NombreArticles());
  for (const Cardinal numero : FNumeros) numeros.push_back(numero);
  return numeros;
}

void TXi::VerifierReference(Cardinal numero, bool zeroAutorise) const {
  if (!Existe(numero) && (numero != 0 || !zeroAutorise)) throw EExceptionArticleInexistant(this, numero);
}

Cardinal TXi::NumeroDArticleAleatoire() const {
  return NombreArticles() == 0 ? 0 : FNumeros.DuRang(NombreAleatoire(NombreArticles()) + 1);
}

// --- Changes

Cardinal TXi::CreerArticle_(const void* contenu) {
  const Cardinal numero = FNumeros.PlusPetitLibre();
  if (!Accepter(numero, nullptr, contenu)) {
    FResultat = kCreationRefusee;
    return 0;
  }
  Noter(numero);
  Remplacer(numero, contenu);
  for (THookXi* hook : FHooks) hook->ApresCreation(numero);
  FResultat = kCree;
  return numero;
}

bool TXi::ModifierArticle_(Cardinal numero, const void* contenu) {
  FIndexErreur = nullptr;
  const void* ancien = Contenu(numero);
  if (!ancien || !Accepter(numero, ancien, contenu)) {
    FResultat = ancien ? kModificationRefusee : kModificationAbsent;
    return false;
  }
  Noter(numero);
  Remplacer(numero, contenu);
  for (THookXi* hook : FHooks) hook->ApresModification(numero);
  FResultat = kFait;
  return true;
}

bool TXi::DetruireArticle(Cardinal numero) {
  FIndexErreur = nullptr;
  if (!Existe(numero)) {
    FResultat = kDestructionAbsent;
    return false;
  }
  Noter(numero);
  // Hooks get the content while it still stands; after Remplacer the slot holds no record, so
  // ApresDestruction receives only the number.
  for (THookXi* hook : FHooks) hook->AvantDestruction(numero, Place(numero));
  Remplacer(numero, nullptr);
  for (THookXi* hook : FHooks) hook->ApresDestruction(numero);
  FResultat = kFait;
  return true;
}

void TXi::Vider() {
  ++FRevision.numero;
  // The tracked numbers are saved here, before the last loop sets them to 0; saved later, a
  // rollback would restore zeros.
  CommencerTransactions();
  for (THookXi* hook : FHooks) hook->SurVider();
  for (const auto& index : FIndex) index->Vider();
  for (Occurrences& occurrences : FOccurrences) occurrences.Vider();
  if (EnTransaction()) {
    for (const Cardinal numero : NumerosArticles()) {
      Noter(numero);
      Remplacer(numero, nullptr);
    }
  } else {
    DetruireTout();
    FParIdent.Vider();
  }
  for (Cardinal* nombre : FNombresSuivis) *nombre = 0;
}

bool TXi::Accepter(Cardinal numero, const void* ancien, const void* nouveau) {
  FIndexErreur = nullptr;
  for (const auto& index : FIndex) {
    // The Ident index is judged through FParIdent; a number found there is no conflict when it is
    // the article's own, as in a modification that keeps its Ident.
    const bool accepte = index->FNumero == 1 ? IdentLibre(numero, nouveau) : index->Accepte(numero, ancien, nouveau);
    if (!accepte) {
      FIndexErreur = index.get();
      return false;
    }
  }
  for (THookXi* hook : FHooks) {
    if (!(ancien ? hook->AvantModification(numero, ancien, nouveau) : hook->AvantCreation(numero, nouveau))) {
      FIndexErreur = hook;
      return false;
    }
  }
  return true;
}

bool TXi::IdentLibre(Cardinal numero, const void* contenu) const {
  const Cardinal present = FParIdent.Numero(FChampIdent->De<Cardinal>(contenu));
  return present == 0 || present == numero;
}

void TXi::Noter(Cardinal numero) {
  if (!EnTransaction()) return;
  // The marks must take the journal's length before this entry goes in: a mark made afterwards
  // would count it as older, and its rollback would stop short of it.
  CommencerTransactions();
  const void* ancien = Contenu(numero);
  FJournal.push_back({numero, ancien ? CreerArticleIsole(*FDeclaration.gestion, ancien) : nullptr});
}

// The order of an index follows from the contents alone: a rollback takes articles out and puts them back as any
// other change does.
void TXi::Remplacer(Cardinal numero, const void* nouveau) {
  ++FRevision.numero;
  const void* ancien = Contenu(numero);
  std::uint64_t deplaces = 0;
  // Bit i is set when index i has to move the article: with indexes 0 and 2 touched, deplaces is
  // 5. Removal comes before Ranger because ancien points into the slot that Ranger overwrites or
  // destroys.
  for (std::size_t i = 0; i < FIndex.size(); ++i) {
    if (ancien && nouveau && FIndex[i]->MemePlace(ancien, nouveau)) continue;
    deplaces |= std::uint64_t{1} << i;
    if (ancien) FIndex[i]->Enlever(numero, ancien);
  }
  if (FChampIdent) SuivreIdent(numero, ancien, nouveau);
  for (Occurrences& occurrences : FOccurrences) occurrences.Suivre(ancien, nouveau);
  Ranger(numero, nouveau);
  // Placing waits until Ranger has stored the record, as the index is given the stored content,
  // not the caller's; a deletion places nothing.
  for (std::size_t i = 0; nouveau && i < FIndex.size(); ++i) {
    if (deplaces >> i & 1) FIndex[i]->Placer(numero, Place(numero));
  }
  if (!FControles.checkIndexes) return;
  for (const auto& index : FIndex) index->VerifierIndex();
}

void TXi::SuivreIdent(Cardinal numero, const void* ancien, const void* nouveau) {
  if (ancien) FParIdent.Retirer(FChampIdent->De<Cardinal>(ancien));
  if (nouveau) FParIdent.Ajouter(FChampIdent->De<Cardinal>(nouveau), numero);
}

void TXi::Ranger(Cardinal numero, const void* nouveau) {
  const TypeGestionContenuArticle& gestion = *FDeclaration.gestion;
  if (!nouveau) {
    gestion.detruire(Place(numero));
    FNumeros.Retirer(numero);
  } else if (Existe(numero)) {
    gestion.affecter(Place(numero), nouveau);
  } else {
    // Numbers 1 to kParPage fall in page 0, kParPage + 1 in page 1. A free slot is raw memory and
    // needs copier, while a number in use takes affecter.
    while (FPages.size() <= (numero - 1) / kParPage) {
      FPages.emplace_back(static_cast<std::byte*>(::operator new(kParPage* gestion.taille)));
    }
    gestion.copier(Place(numero), nouveau);
    FNumeros.Ajouter(numero);
  }
}

// --- Transactions

void TXi::InitTransaction() {
  RejoindreTransactions();
  FMarques.push_back({FJournal.size(), false});
}

void TXi::RejoindreTransactions() {
  // With a depth of 3 and one joined, the table enters lists 1 and 2 and gets two marks, one for
  // each end it will be told of.
  for (; FTransactions && FTransactionsRejointes < FTransactions->FProfondeur; ++FTransactionsRejointes) {
    FTransactions->FInscrites[FTransactionsRejointes].push_back(this);
    FMarques.push_back({FJournal.size(), false});
  }
}

// The numbers that the table keeps are saved at the first change, not when the transaction was asked for.
void TXi::CommencerTransactions() {
  RejoindreTransactions();
  // Walks outwards and stops at the first begun mark, since those outside it have begun too. Each
  // newly begun mark gets its own set of tracked numbers and its own HookInitTrans, so that each
  // can end alone: two numbers and three new marks push six values.
  for (auto marque = FMarques.rbegin(); marque != FMarques.rend() && !marque->commencee; ++marque) {
    marque->commencee = true;
    for (const Cardinal* nombre : FNombresSuivis) FNombresSauves.push_back(*nombre);
    for (THookXi* hook : FHooks) hook->HookInitTrans();
  }
}

void TXi::ValiderTransaction() {
  assert(!FMarques.empty());
  const bool commencee = FMarques.back().commencee;
  FMarques.pop_back();
  // An inner commit keeps its entries, because an enclosing transaction may still be rolled back
  // and needs them.
  if (FMarques.empty()) FJournal.clear();
  if (!commencee) return;
  FNombresSauves.resize(FNombresSauves.size() - FNombresSuivis.size());
  for (THookXi* hook : FHooks) hook->HookCommit();
}

void TXi::AnnulerTransaction() {
  assert(!FMarques.empty());
  const Marque marque = FMarques.back();
  FMarques.pop_back();
  if (!marque.commencee) return;
  // Newest first, so the oldest content of an article is put back last: for article 3 created,
  // then changed, the loop restores the first content, then removes the article. Remplacer writes
  // no journal, so the undo is not itself recorded.
  for (; FJournal.size() > marque.journal; FJournal.pop_back()) {
    Remplacer(FJournal.back().numero, FJournal.back().ancien.get());
  }
  // Backwards, because the values were pushed in the order of FNombresSuivis and the last one is
  // on top.
  for (auto nombre = FNombresSuivis.rbegin(); nombre != FNombresSuivis.rend(); ++nombre) {
    **nombre = FNombresSauves.back();
    FNombresSauves.pop_back();
  }
  for (THookXi* hook : FHooks) hook->HookRollback();
}

// --- Indexes

const TInfoChamp& TXi::ChampIndexable(const void* dansLeMasque) const {
  // A field is recognised by its address, so the pointer has to lead into this table's own
  // Masque(), not into another record of the type.
  const auto champ = std::ranges::find(FDeclaration.champs, dansLeMasque,
                                       [this](const TInfoChamp& c) -> const void* { return &c.De<char>(Masque()); });
  if (champ == FDeclaration.champs.end()) {
    throw EExceptionErreurCreationIndex("Erreur lors de la création de l'index : Champ de " + NomClasse() +
                                        " inexistant ou infos RTTI non renseignées ! : ");
  }
  if (champ->genre == GenreChamp::Brut) {
    throw EExceptionErreurCreationIndex("Erreur lors de la création de l'index : par de comparateur pour le champ \"" +
                                        champ->nom + '"');
  }
  return *champ;
}

TIndexComparaison& TXi::DeclarerIndex(CleIndex cle, bool unique, TIndexComparaison::Mode mode) {
  return AjouterIndex(++FDernierIndex, std::move(cle), unique, std::move(mode));
}

TIndexComparaison& TXi::AjouterIndex(Cardinal numero, CleIndex cle, bool unique, TIndexComparaison::Mode mode) {
  if (FIndex.size() == 64) throw EExceptionErreurCreationIndex(NomClasse() + " : trop d'index");  // see Remplacer
  return *FIndex.emplace_back(
      std::make_unique<TIndexComparaison>(*this, numero, std::move(cle), unique, std::move(mode)));
}

const TIndexComparaison* TXi::ChercherIndexPourChamps(const std::vector<const TInfoChamp*>& champs) const {
  const TIndexComparaison* trouve = nullptr;
  for (const auto& index : FIndex) {
    const auto& criteres = index->Cle().Criteres();
    if (!index->Uniforme() || criteres.size() < champs.size()) continue;
    // The fields must fill the first criteria, in whatever order: an index on A, B, C serves {B,
    // A} but not {A, C}. A uniformly unique index wins at once; otherwise the first match is kept.
    const bool enTete = std::all_of(champs.begin(), champs.end(), [&](const TInfoChamp* champ) {
      return std::any_of(criteres.begin(), criteres.begin() + static_cast<std::ptrdiff_t>(champs.size()),
                         [champ](const CleIndex::Critere& critere) { return critere.champ == champ; });
    });
    if (enTete && index->UniformementUnique()) return index.get();
    if (enTete && !trouve) trouve = index.get();
  }
  return trouve;
}

const Occurrences* TXi::OccurrencesDe(const TInfoChamp& champ) const {
  // Compared by address: a copy of the field's description finds nothing.
  const auto trouvees = std::ranges::find(FOccurrences, &champ, [](const Occurrences& o) { return &o.Champ(); });
  return trouvees == FOccurrences.end() ? nullptr : &*trouvees;
}

void TXi::SupprimerHook(THookXi& hook) {
  const auto dernier = std::find(FHooks.rbegin(), FHooks.rend(), &hook);
  if (dernier != FHooks.rend()) FHooks.erase(std::next(dernier).base());
}
