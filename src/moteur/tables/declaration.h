#pragma once

#include "moteur/tables/client_serveur.h"
#include "moteur/tables/decrire_champ.h"

// HOW TO DECLARE A TABLE
//
// A record, a class, one declaration. From it follow the indexes, the checks of references and their messages, the
// lookups, and the stored form of every version. tests/moteur/tables.h holds six worked examples.
//
//   struct TypeTrajetSite {                      // values only; a default that a new article gets stands here
//     Cardinal Ident = 0, NumeroSiteA = 0, NumeroSiteB = 0;
//     Integer DureeTrajet = 0;
//   };
//   class TXiTrajetSite : public TXiClientServeur<TypeTrajetSite> {
//    public:
//     TXiTrajetSite();
//     Cardinal NumeroArticleDeSiteAEtSiteB(Cardinal a, Cardinal b) const { return Trouver(2, a, b); }
//     TCardinalDynArray NumerosArticlesDeSiteANumero(Cardinal site) const { return Lister(2, site); }
//   };
//   TXiTrajetSite::TXiTrajetSite()
//       : TXiClientServeur(Declare<R>("TXiTrajetSite", "TRAJETSITE")   // class in messages, name in files
//                              .champ("Ident", &R::Ident)              // in STORED order, whatever the record's
//                              .ref("NumeroSiteA", &R::NumeroSiteA, "TXiSite", Nul::Interdit)
//                              .ref("NumeroSiteB", &R::NumeroSiteB, "TXiSite", Nul::Interdit)
//                              .champ("DureeTrajet", &R::DureeTrajet)
//                              .unique({"NumeroSiteA", "NumeroSiteB"})         // index 2; 1 is by Ident
//                              .multiple({"NumeroSiteB", "NumeroSiteA"})) {}   // index 3; "!Champ" descends
//
// Fields. Cardinal, Integer, bool, double, TDateTime, TypeDomaine, std::string, an enumeration or a set of one byte,
//   a std::array of these ("Nom[0]"...), any bytes. A short text is a std::string too: .champ("Nom", &R::Nom,
//   TexteCourt(30)). A nested record has a declaration of its own: .groupe("Adresse", &R::Adresse, DeclareAdresse())
//   gives "Adresse.Ville". Not stored: .enMemoire() after the field. Stored but unused bytes: .vide(4).
// References. In memory: Nul::Interdit, Autorise, or NonDeclare for a number that nobody checks. In files: Interdit
//   goes with kRequise, the others with kOptionnelle; another RegleReference is the last argument (kMuette, kParDefaut
//   with NumeroParDefaut of the table referred to, or your own four answers). .refGenre: the table depends on a field.
//   .refIdent: the field holds an Ident in memory too.
//   .refAutreBase: the table belongs to another base.
// Fields of some records only, as those of a room: .seulementSi(EstSalle) before them, .toujours() after; then
//   override InitialiserSelon, which makes a new article of the kind that was read.
// Older layouts, the lowest bound first: .avant({7, 0, 99}, {"Ident", {"Nom", TexteAnsi(30)}, 1, "Couleur"}) names the
// stored
//   fields in their order, a number stands for so many unused bytes; .avantSans({8, 0, 5}, {"Adresse.NumeroProvince"})
//   is the current layout without some fields, which become 0. Fields that a layout does not name keep what a new
//   article has; {"Champ", kAbsentZero} says 0. An Ident that is not stored is a new one. What needs a routine:
//   {36, [](R& r, std::string_view octets, ContexteLecture& contexte) { r.Proprietaire = ...; }}. Relire{44} goes back
//   to read the last 44 bytes again as the fields of another kind of article.
// Overrides, all optional: InitialiserArticle (defaults that are not constants), ApresLecture (after a record was
//   read: contexte.commande tells a creation from a modification), ApresChargement (after it was created),
//   RefusEcriture (articles that are never stored), NumeroParDefaut, EstModifiable, EstSupprimable. A number that
//   the table keeps, as that of its default article, is a NombreSuivi: transactions restore it.
// Lookups. Trouver, Lister, Compter, Egaux and Extraire take the index, then values for its first fields. A loop
//   without a copy: for (const Cardinal n : Egaux(3, cours)) Get(n)... Without an index: Filtrer,
//   by a condition or by the value of a field.

template <typename R>
class Declare : public DeclarationTable {
 public:
  using Condition = bool (*)(const R&);
  struct Item {  // of an older layout
    Item(const char* champ, FormeStockee forme = {}) : element{champ, forme} {}
    Item(Cardinal octets) : element{"", {}, octets} {}
    Item(Relire relire) : element{"", {}, 0, {}, relire.octets} {}
    template <std::invocable<R&, std::string_view, ContexteLecture&> F>
    Item(Cardinal octets, F fonction)
        : element{"", {}, octets, [fonction](void* article, std::string_view lus, ContexteLecture& contexte) {
                    fonction(*static_cast<R*>(article), lus, contexte);
                  }} {}
    ElementStocke element;
  };

  // A nested record needs no names.
  explicit Declare(std::string_view classe = {}, std::string_view nom = {}) {
    this->classe = classe;
    this->nom = nom;
    gestion = &kGestionContenu<R>;
  }

  template <typename T>
  Declare& champ(std::string_view nom, T R::*membre, FormeStockee forme = {}) {
    const std::size_t premier = champs.size();
    DecrireChamp<T>(champs, std::string(nom), Position(membre));
    for (std::size_t i = premier; i < champs.size(); ++i) champs[i].condition = FCondition;
    FDerniers = 1;
    elements.push_back({std::string(nom), forme});
    return *this;
  }
  Declare& ref(std::string_view nom, Cardinal R::*membre, std::string_view table, Nul nul) {
    return ref(nom, membre, table, nul, RegleDe(nul));
  }
  Declare& ref(std::string_view nom, Cardinal R::*membre, std::string_view table, Nul nul,
               const RegleReference& regle) {
    references.push_back({std::string(nom), {std::string(table)}, {}, nul, regle});
    return champ(nom, membre);
  }
  // `tables` in the order of the values of the kind field, "" for a value without a table.
  Declare& refGenre(std::string_view nom, Cardinal R::*membre, std::string_view champGenre,
                    std::vector<std::string> tables, Nul nul) {
    return refGenre(nom, membre, champGenre, std::move(tables), nul, RegleDe(nul));
  }
  Declare& refGenre(std::string_view nom, Cardinal R::*membre, std::string_view champGenre,
                    std::vector<std::string> tables, Nul nul, const RegleReference& regle) {
    references.push_back({std::string(nom), std::move(tables), std::string(champGenre), nul, regle});
    return champ(nom, membre);
  }
  Declare& refIdent(std::string_view nom, Cardinal R::*membre, std::string_view table, Nul nul) {
    references.push_back({std::string(nom), {std::string(table)}, {}, nul, kOptionnelle, true});
    return champ(nom, membre);
  }
  // To a table of another base, as that of the users: 0 for an article that it does not have.
  Declare& refAutreBase(std::string_view nom, Cardinal R::*membre, std::string_view table) {
    constexpr RegleReference regle = {SiAbsent::Zero, SiAbsent::Zero, SiAbsent::Zero, SiAbsent::Zero};
    references.push_back({std::string(nom), {std::string(table)}, {}, Nul::NonDeclare, regle, false, true});
    return champ(nom, membre);
  }
  template <typename S>
  Declare& groupe(std::string_view nom, S R::*membre, const Declare<S>& contenu) {
    FDerniers = Inclure(std::string(nom) + '.', Position(membre), contenu, FCondition);
    return *this;
  }

  Declare& enMemoire() {  // the last field or group is not stored
    elements.resize(elements.size() - FDerniers);
    return *this;
  }
  Declare& vide(Cardinal octets) {
    elements.push_back({"", {}, octets});
    return *this;
  }
  Declare& seulementSi(Condition condition) {
    FCondition = [condition](const void* article) { return condition(*static_cast<const R*>(article)); };
    return *this;
  }
  Declare& toujours() {
    FCondition = nullptr;
    return *this;
  }

  Declare& unique(std::vector<std::string> cle) { return index_({true, std::move(cle)}); }
  Declare& multiple(std::vector<std::string> cle) { return index_({false, std::move(cle)}); }
  // Holds some articles only, or some as unique and others not.
  Declare& partiel(std::vector<std::string> cle, TypeModeIndexation (*mode)(const R&)) {
    return index_(
        {false, std::move(cle), [mode](const void* article) { return mode(*static_cast<const R*>(article)); }});
  }
  // In the order of a routine: `niveau` is the number of key fields to compare, 0 for all.
  Declare& parMethode(bool unique, int (*comparer)(const R&, const R&, int niveau)) {
    return index_({unique, {}, nullptr, [comparer](const void* a, const void* b, int niveau) {
                     return comparer(*static_cast<const R*>(a), *static_cast<const R*>(b), niveau);
                   }});
  }

  Declare& fichier(std::string_view suffixe) {
    this->suffixe = suffixe;
    return *this;
  }
  Declare& existeDepuis(NumeroVersion version) {
    depuis = version;
    return *this;
  }
  Declare& avant(NumeroVersion version, const std::vector<Item>& items) {
    std::vector<ElementStocke> ancien;
    for (const Item& item : items) ancien.push_back(item.element);
    anciennes.push_back({version, std::move(ancien)});
    return *this;
  }
  Declare& avantSans(NumeroVersion version, const std::vector<std::string>& absents) {
    anciennes.push_back({version, ElementsSans(absents)});
    return *this;
  }

 private:
  static RegleReference RegleDe(Nul nul) { return nul == Nul::Interdit ? kRequise : kOptionnelle; }
  template <typename T>
  static std::size_t Position(T R::*membre) {
    const R article{};
    return static_cast<std::size_t>(reinterpret_cast<const char*>(&(article.*membre)) -
                                    reinterpret_cast<const char*>(&article));
  }
  Declare& index_(DeclarationIndex declaree) {
    index.push_back(std::move(declaree));
    return *this;
  }

  std::function<bool(const void*)> FCondition;
  std::size_t FDerniers = 0;  // stored items of the last field or group
};

// Typed access to a table of records R.
template <typename T, typename Base>
class TableTypee : public Base {
 public:
  using R = T;
  using Base::Base;

  // Lent until the article is deleted, or taken away by a rollback; a modification shows through.
  const R& Get(Cardinal numero) const {
    if (!this->Existe(numero)) throw EExceptionArticleInexistant(this, numero);
    return *reinterpret_cast<const R*>(this->Place(numero));
  }
  const R* TryGet(Cardinal numero) const { return static_cast<const R*>(this->Contenu(numero)); }

  // The window of the current article (see TXiCourant).
  R& ArticleCourant() { return *static_cast<R*>(this->Fenetre()); }

  Cardinal CreerArticle(const R& article) { return this->CreerArticle_(&article); }
  bool ModifierArticle(Cardinal numero, const R& article) { return this->ModifierArticle_(numero, &article); }

  // Articles whose first key fields in that index equal these values.
  template <typename... V>
  Cardinal Trouver(Cardinal index, const V&... valeurs) const {  // the first one, 0 when none
    const TIndexComparaison& ordre = this->IndexComparaison(index);
    return ordre.TrouverNumero(this->Masque(ordre.Cle().Criteres(), {ValeurCherchee(valeurs)...}), sizeof...(V));
  }
  template <typename... V>
  PlageArticles Egaux(Cardinal index, const V&... valeurs) const {
    const TIndexComparaison& ordre = this->IndexComparaison(index);
    return ordre.Egaux(this->Masque(ordre.Cle().Criteres(), {ValeurCherchee(valeurs)...}), sizeof...(V));
  }
  template <typename... V>
  TCardinalDynArray Lister(Cardinal index, const V&... valeurs) const {
    const PlageArticles egaux = Egaux(index, valeurs...);
    return {egaux.begin(), egaux.end()};
  }
  template <typename... V>
  Cardinal Compter(Cardinal index, const V&... valeurs) const {
    const PlageArticles egaux = Egaux(index, valeurs...);
    return static_cast<Cardinal>(std::distance(egaux.begin(), egaux.end()));
  }
  // One field of each of them.
  template <typename C, typename... V>
  std::vector<C> Extraire(C R::*champ, Cardinal index, const V&... valeurs) const {
    std::vector<C> extraits;
    for (const Cardinal numero : Egaux(index, valeurs...)) extraits.push_back(Get(numero).*champ);
    return extraits;
  }
  // The whole table, by ascending number.
  template <std::predicate<const R&> Condition>
  TCardinalDynArray Filtrer(Condition condition) const {
    TCardinalDynArray retenus;
    for (const Cardinal numero : this->Numeros()) {
      if (condition(Get(numero))) retenus.push_back(numero);
    }
    return retenus;
  }
  template <typename C>
  TCardinalDynArray Filtrer(C R::*champ, const std::type_identity_t<C>& valeur) const {
    return Filtrer([&](const R& article) { return article.*champ == valeur; });
  }
};

// A working table: no Ident, no references, nothing stored.
template <typename T>
using TXiC = TableTypee<T, TXiCourant>;

// A table of the base. What a class may say of its articles is virtual here.
template <typename T>
class TXiClientServeur : public TableTypee<T, TXiClientServeur_> {
 public:
  using R = T;
  using TableTypee<T, TXiClientServeur_>::TableTypee;

  virtual void InitialiserArticle(R& article) const { article = R(); }
  Cardinal CreerCS(R article) { return this->CreerCS_(&article); }
  void ModifierCS(Cardinal numero, const R& article) { this->ModifierCS_(numero, &article); }

 protected:
  virtual void InitialiserSelon(R& article, const R& /*lu*/) const { InitialiserArticle(article); }
  virtual void ApresLecture(R& /*article*/, ContexteLecture& /*contexte*/) const {}
  virtual std::string_view RefusEcriture(const R& /*article*/) const { return {}; }

 private:
  void InitialiserArticle_(void* article) const final { InitialiserArticle(*static_cast<R*>(article)); }
  void InitialiserSelon_(void* article, const void* lu) const final {
    InitialiserSelon(*static_cast<R*>(article), *static_cast<const R*>(lu));
  }
  void ApresLecture_(void* article, ContexteLecture& contexte) const final {
    ApresLecture(*static_cast<R*>(article), contexte);
  }
  std::string_view RefusEcriture_(const void* article) const final {
    return RefusEcriture(*static_cast<const R*>(article));
  }
};
