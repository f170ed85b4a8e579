#pragma once

#include "moteur/index/index_type.h"
#include "moteur/tables/client_serveur.h"
#include "moteur/tables/decrire_champ.h"

// HOW TO DECLARE A TABLE
//
// A record, a class with its indexes, one declaration. From it follow the checks of references and their messages,
// and the stored form of every version. tests/moteur/tables.h holds six worked examples.
//
//   struct TypeTrajetSite {                      // values only; a default that a new article gets stands here
//     Cardinal Ident = 0, NumeroSiteA = 0, NumeroSiteB = 0;
//     Integer DureeTrajet = 0;
//   };
//   class TXiTrajetSite : public TXiClientServeur<TypeTrajetSite> {
//    public:
//     TXiTrajetSite();
//     Cardinal NumeroDuTrajet(Cardinal a, Cardinal b) const { return FIndexParSiteAEtSiteB.Trouver(a, b); }
//     IndexUnique<&R::NumeroSiteA, &R::NumeroSiteB> FIndexParSiteAEtSiteB{*this};   // see index_type.h
//   };
//   TXiTrajetSite::TXiTrajetSite()
//       : TXiClientServeur(Declare<R>("TXiTrajetSite", "TRAJETSITE")   // class in messages, name in files
//                              .champ("Ident", &R::Ident)              // in STORED order, whatever the record's
//                              .ref("NumeroSiteA", &R::NumeroSiteA, "TXiSite", Nul::Interdit)
//                              .ref("NumeroSiteB", &R::NumeroSiteB, "TXiSite", Nul::Interdit)
//                              .champ("DureeTrajet", &R::DureeTrajet)) {}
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
//   stored fields in order, a number stands for so many unused bytes; .avantSans({8, 0, 5}, {"Adresse.NumeroProvince"})
//   is the current layout without some fields, which become 0. Fields that a layout does not name keep what a new
//   article has; {"Champ", kAbsentZero} says 0. An Ident that is not stored is a new one. What needs a routine:
//   {36, [](R& r, std::string_view octets, ContexteLecture& contexte) { r.Proprietaire = ...; }}. Relire{44} goes back
//   to read the last 44 bytes again as the fields of another kind of article.
// Overrides, all optional: InitialiserArticle (defaults that are not constants), RecopierChamps (fields copied from
//   other tables), ApresLecture (after a record was read: contexte.commande tells a creation from a modification),
//   ApresChargement (after it was created), RefusEcriture (articles that are never stored), NumeroParDefaut,
//   EstModifiable, EstSupprimable. A number that the table keeps, as that of its default article, is a NombreSuivi:
//   transactions restore it.
// Lookups. By an index: Trouver, Lister, Compter, Egaux, Extraire. By a reference, which needs no index of its own:
//   Filtrer(&R::NumeroSiteB, site). Filtrer by a condition, or by another field, walks the table.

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
    for (std::size_t i = premier; i < champs.size(); ++i) {
      champs[i].condition = FCondition;
      if (forme.genre == FormeStockee::Court) champs[i].capacite = forme.capacite;
    }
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

  // The whole table, by ascending number.
  template <std::predicate<const R&> Condition>
  TCardinalDynArray Filtrer(Condition condition) const {
    TCardinalDynArray retenus;
    for (const Cardinal numero : this->Numeros()) {
      if (condition(Get(numero))) retenus.push_back(numero);
    }
    return retenus;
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

  // A record that began with the table's defaults: the only kind that it creates.
  class Neuf : public R {
    friend TXiClientServeur;
    explicit Neuf(const TXiClientServeur& table) : R() { table.InitialiserArticle(*this); }
  };
  Neuf Nouveau() const { return Neuf(*this); }
  virtual void InitialiserArticle(R& article) const { article = R(); }

  // Short texts are cut and copied fields filled, whatever the record holds there.
  Cardinal CreerCS(Neuf article) { return this->CreerCS_(static_cast<R*>(&article)); }
  void ModifierCS(Cardinal numero, R article) { this->ModifierCS_(numero, &article); }

  // base.Site.Creer([&](TypeSite& site) { site.Nom = nom; })
  template <std::invocable<R&> Remplir>
  Cardinal Creer(Remplir remplir) {
    Neuf article = Nouveau();
    remplir(static_cast<R&>(article));
    return this->CreerCS_(static_cast<R*>(&article));
  }
  template <std::invocable<R&> Changer>
  void Modifier(Cardinal numero, Changer changer) {
    R article = this->Get(numero);
    changer(article);
    this->ModifierCS_(numero, &article);
  }

  using TableTypee<T, TXiClientServeur_>::Filtrer;
  template <typename C>
  TCardinalDynArray Filtrer(C R::*champ, const std::type_identity_t<C>& valeur) const {
    if constexpr (std::same_as<C, Cardinal>) {
      const TReferencement* reference = this->ReferenceSimple(&(static_cast<R*>(this->Masque())->*champ));
      if (reference && valeur != 0) return reference->NumerosDeValeur(valeur);
    }
    return Filtrer([&](const R& article) { return article.*champ == valeur; });
  }

 protected:
  // Called for every record that is created, modified or read, once its references hold numbers.
  virtual void RecopierChamps(R& /*article*/) const {}
  virtual void InitialiserSelon(R& article, const R& /*lu*/) const { InitialiserArticle(article); }
  virtual void ApresLecture(R& /*article*/, ContexteLecture& /*contexte*/) const {}
  virtual std::string_view RefusEcriture(const R& /*article*/) const { return {}; }

 private:
  void InitialiserArticle_(void* article) const final { InitialiserArticle(*static_cast<R*>(article)); }
  void InitialiserSelon_(void* article, const void* lu) const final {
    InitialiserSelon(*static_cast<R*>(article), *static_cast<const R*>(lu));
  }
  void RecopierChamps_(void* article) const final { RecopierChamps(*static_cast<R*>(article)); }
  void ApresLecture_(void* article, ContexteLecture& contexte) const final {
    ApresLecture(*static_cast<R*>(article), contexte);
  }
  std::string_view RefusEcriture_(const void* article) const final {
    return RefusEcriture(*static_cast<const R*>(article));
  }
};
