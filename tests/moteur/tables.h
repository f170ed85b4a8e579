/*
 * Declares small timetable tables by one pattern: a plain struct is the article, and a class over
 * TXiClientServeur hands its base a Declare chain with the fields, the references and the layouts
 * of older bases. Indexes are members built on *this, and most lookups go through them. Where a
 * record does not tell everything, overrides complete the article after reading, or refuse to
 * write it. References between tables are class names in text; Tables builds the tables and gives
 * them all to RelierTables.
 */
#pragma once

#include "moteur/tables/declaration.h"

// Tables of the timetable, some with fewer fields than the real ones: the examples to declare others from, and what
// the tests of the engine work on.

struct TypeSite {
  Cardinal Ident = 0;
  std::string Nom;
  Integer Couleur = 0;
  bool EstParDefaut = false;
};

// A short text, three older layouts, an article of which the table keeps the number.
class TXiSite : public TXiClientServeur<TypeSite> {
 public:
  // EstParDefaut is in neither full list and is named as missing up to the limit 8.0.6, so those
  // records carry no value for it. The two lists differ in the bare 1 alone.
  TXiSite()
      : TXiClientServeur(Declare<R>("TXiSite", "SITE")
                             .champ("Ident", &R::Ident)
                             .champ("Nom", &R::Nom, TexteCourt(30))
                             .champ("Couleur", &R::Couleur)
                             .champ("EstParDefaut", &R::EstParDefaut)
                             .fichier(".SIT")
                             .existeDepuis({5, 0, 0})
                             .avant({6, 0, 99}, {"Ident", {"Nom", TexteAnsi(30)}, 1, "Couleur"})
                             .avant({7, 0, 99}, {"Ident", {"Nom", TexteAnsi(30)}, "Couleur"})
                             .avantSans({8, 0, 6}, {"EstParDefaut"})) {}

  // The index is unique, so at most one site answers. A search without result gives 0, which is no
  // article's number.
  Cardinal NumeroArticleDeNom(std::string_view nom) const { return FIndexParNom.Trouver(nom); }
  bool EstSupprimable(Cardinal numero) const override { return numero != FNumeroSitePrincipal; }

  // Follows the transactions of its table: the random test expects a rollback to bring the former
  // value of such a number back, and Vider to set it to 0.
  NombreSuivi FNumeroSitePrincipal{*this};

  // Case does not count in the key: the cursor test finds "D" when asked for "d".
  IndexUnique<&R::Nom> FIndexParNom{*this};
  IndexMultiple<&R::EstParDefaut> FIndexParEstParDefaut{*this};
};

struct TypeTrajetSite {
  Cardinal Ident = 0, NumeroSiteA = 0, NumeroSiteB = 0;
  Integer DureeTrajet = 0;
};

// The plainest one: two references, two indexes, lookups of one line.
class TXiTrajetSite : public TXiClientServeur<TypeTrajetSite> {
 public:
  TXiTrajetSite()
      : TXiClientServeur(Declare<R>("TXiTrajetSite", "TRAJETSITE")
                             .champ("Ident", &R::Ident)
                             .ref("NumeroSiteA", &R::NumeroSiteA, "TXiSite", Nul::Interdit)
                             .ref("NumeroSiteB", &R::NumeroSiteB, "TXiSite", Nul::Interdit)
                             .champ("DureeTrajet", &R::DureeTrajet)
                             .fichier(".TSI")
                             .existeDepuis({5, 0, 0})) {}

  // Both parts of the key, in order: a trip from 3 to 5 is not found with 5 and 3.
  Cardinal NumeroArticleDeSiteAEtSiteB(Cardinal a, Cardinal b) const { return FIndexParSiteAEtSiteB.Trouver(a, b); }
  // With the first part of the key alone, the index gives the trips of this site A, sorted by
  // NumeroSiteB.
  TCardinalDynArray NumerosArticlesDeSiteANumero(Cardinal site) const { return FIndexParSiteAEtSiteB.Lister(site); }
  TCardinalDynArray NumerosSiteBsDeSiteANumero(Cardinal site) const {
    return FIndexParSiteAEtSiteB.Extraire(&R::NumeroSiteB, site);
  }
  // Neither index answers for A or B at once, so a condition is tested on the articles; a trip
  // from a site to itself is listed once.
  TCardinalDynArray NumerosArticlesDeSiteNumero(Cardinal site) const {
    return Filtrer([site](const R& r) { return r.NumeroSiteA == site || r.NumeroSiteB == site; });
  }

  // 3 to 5 and 5 to 3 are two keys. NumeroSiteA has to stay first, since the searches by site A
  // alone rely on it.
  IndexUnique<&R::NumeroSiteA, &R::NumeroSiteB> FIndexParSiteAEtSiteB{*this};
  IndexMultiple<&R::NumeroSiteB, &R::NumeroSiteA> FIndexParSiteBEtSiteA{*this};
};

struct TypeCursus {
  Cardinal Ident = 0;
  std::string Libelle, Code;
  Cardinal Proprietaire = 0;
};

// Free texts, so stored value by value; older layouts of fixed size; an owner that may be gone without a word.
class TXiCursus : public TXiClientServeur<TypeCursus> {
 public:
  // The limits go from the oldest layout to the newest. The oldest has no Ident, and Libelle
  // widens from 30 to 50 between the two full lists.
  TXiCursus()
      : TXiClientServeur(
            Declare<R>("TXiCursus", "CURSUS")
                .champ("Ident", &R::Ident)
                .champ("Libelle", &R::Libelle)
                .champ("Code", &R::Code)
                .ref("Proprietaire", &R::Proprietaire, "TXiCopieUtilisateur", Nul::Autorise, kMuette)
                .fichier(".CUR")
                .avant({6, 0, 99}, {{"Libelle", TexteAnsi(30)}, {"Code", TexteAnsi(20)}, {"Proprietaire", kAbsentZero}})
                .avant({7, 0, 99},
                       {"Ident", {"Libelle", TexteAnsi(50)}, {"Code", TexteAnsi(20)}, {"Proprietaire", kAbsentZero}})
                .avantSans({8, 0, 4}, {"Proprietaire"})) {}

  Cardinal NumeroArticleDeLibelleEtCode(std::string_view libelle, std::string_view code) const {
    return FIndexParLibelleEtCode.Trouver(libelle, code);
  }

  // Two cursus may share a Libelle as long as their Code differs.
  IndexUnique<&R::Libelle, &R::Code> FIndexParLibelleEtCode{*this};
  IndexMultiple<&R::Code, &R::Libelle> FIndexParCodeEtLibelle{*this};
  IndexMultiple<&R::Proprietaire> FIndexParProprietaire{*this};
};

// The numbers behind the names count: Genre is stored and sorts indexes, and the random test casts
// 0 to 5 to this type.
enum class TypeGenreRessource : std::uint8_t { Professeur, Groupe, Classe, TD, Option, Salle };

struct TypeRessource {
  Cardinal Ident = 0;
  std::string Nom, Code;
  TypeGenreRessource Genre = TypeGenreRessource::Professeur;
  std::string Email;          // of a teacher
  Cardinal NombreSalles = 1;  // of a room
  Cardinal NumeroSite = 0;    // of a room
};

// Fields that belong to one kind of article: only these are read and checked, the others are as in a new article.
class TXiRessource : public TXiClientServeur<TypeRessource> {
 public:
  // A condition set by seulementSi holds for the fields declared after it, until the next
  // seulementSi or toujours. Both conditions look at Genre, so Genre has to be declared before the
  // fields they govern.
  TXiRessource()
      : TXiClientServeur(Declare<R>("TXiRessource", "RESSOURCE")
                             .champ("Ident", &R::Ident)
                             .champ("Nom", &R::Nom)
                             .champ("Code", &R::Code)
                             .vide(4)
                             .champ("Genre", &R::Genre)
                             .seulementSi([](const R& r) { return r.Genre == TypeGenreRessource::Professeur; })
                             .champ("Email", &R::Email)
                             .seulementSi([](const R& r) { return r.Genre == TypeGenreRessource::Salle; })
                             .champ("NombreSalles", &R::NombreSalles)
                             .ref("NumeroSite", &R::NumeroSite, "TXiSite", Nul::Autorise, kRequise)
                             .toujours()) {}

  IndexMultiple<&R::Genre, &R::Nom, &R::Code> FIndexParGenreNomEtCode{*this};

 protected:
  // Genre is set after InitialiserArticle, which would otherwise put the default back. The default
  // of 1 for NombreSalles suits a room only: a Groupe ends with 0, a Salle starts from 1.
  void InitialiserSelon(R& article, const R& lu) const override {
    InitialiserArticle(article);
    article.Genre = lu.Genre;
    if (lu.Genre != TypeGenreRessource::Salle) article.NombreSalles = 0;
  }
};

enum class TypeParenteCours : std::uint8_t { CoursPere, CoursFils, CoursSimple };

struct TypeCours {
  Cardinal Ident = 0;
  TypeParenteCours ParenteCours = TypeParenteCours::CoursSimple;
  TypeDomaine DomaineCours;
  Cardinal Place = 0, Duree = 1, NumeroSite = 0;
  Cardinal NumeroCoursCopie = 0;  // the course that a local one copies
  bool EstExtrait = true;
};

// References to the table itself, fields that live in memory only.
class TXiCours : public TXiClientServeur<TypeCours> {
 public:
  // Unlike seulementSi, enMemoire marks the one field declared just before it, so it must follow
  // that field directly. Those fields therefore have no place in the old layout.
  TXiCours()
      : TXiClientServeur(Declare<R>("TXiCours", "COURS")
                             .champ("Ident", &R::Ident)
                             .champ("ParenteCours", &R::ParenteCours)
                             .champ("DomaineCours", &R::DomaineCours)
                             .champ("Place", &R::Place)
                             .champ("Duree", &R::Duree)
                             .vide(1)
                             .ref("NumeroSite", &R::NumeroSite, "TXiSite", Nul::Autorise)
                             .ref("NumeroCoursCopie", &R::NumeroCoursCopie, "TXiCours", Nul::Autorise)
                             .enMemoire()
                             .champ("EstExtrait", &R::EstExtrait)
                             .enMemoire()
                             .avant({6, 0, 99}, {"ParenteCours",
                                                 {"DomaineCours", kSurSeptOctets},
                                                 {"Place", kSurMot},
                                                 {"Duree", kSurMot},
                                                 {"NumeroSite", kParPosition}})) {}

  // At Place 10, a course of Duree 4 comes before one of Duree 2.
  IndexMultiple<&R::Place, Decroissant<&R::Duree>> FIndexParPlaceEtDuree{*this};

 protected:
  // A text is the reason for a refusal, an empty one lets the course be written. Both are
  // literals, so the view stays valid after the return.
  std::string_view RefusEcriture(const R& cours) const override { return cours.NumeroCoursCopie ? "Cours local" : ""; }
  // EstExtrait is not in the record: a course keeps the true of a new article unless the command
  // is C.
  void ApresLecture(R& cours, ContexteLecture& contexte) const override {
    if (contexte.commande == T_NetCommande::C) cours.EstExtrait = false;
  }
};

enum class TypePersistance : std::uint8_t { epBase, epLocale };

struct TypeRelationCours {
  Cardinal Ident = 0, NumeroRessource = 0, NumeroCours = 0;
  TypeGenreRessource Genre = TypeGenreRessource::Professeur;
  TypePersistance Persistance = TypePersistance::epBase;
  TypeDomaine DomaineRelation;
};

// The largest table. A field is taken from the article referred to, after the record was read.
class TXiRelationCours : public TXiClientServeur<TypeRelationCours> {
 public:
  // The resources come in twice: by class name for the declared reference, and as an object that
  // ApresLecture reads. That object is not owned and must outlive this table.
  explicit TXiRelationCours(const TXiRessource& ressources)
      : TXiClientServeur(Declare<R>("TXiRelationCours", "RELATIONCOURS")
                             .champ("Ident", &R::Ident)
                             .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
                             .ref("NumeroCours", &R::NumeroCours, "TXiCours", Nul::Interdit)
                             .champ("DomaineRelation", &R::DomaineRelation)
                             .champ("Genre", &R::Genre)
                             .enMemoire()
                             .champ("Persistance", &R::Persistance)
                             .enMemoire()
                             .fichier(".RLC")
                             .avant({6, 0, 99}, {{"NumeroRessource", kParPosition},
                                                 {"NumeroCours", kParPosition},
                                                 {"DomaineRelation", kSurSeptOctets},
                                                 1})),
        FRessources(ressources) {}

  TCardinalDynArray NumerosArticlesDeCoursNumero(Cardinal cours) const {
    return FIndexParCoursGenreEtRessource.Lister(cours);
  }
  // The first two parts of the key, so one kind only, such as the rooms of a course, sorted by
  // NumeroRessource.
  TCardinalDynArray NumerosArticlesDeCoursEtGenre(Cardinal cours, TypeGenreRessource genre) const {
    return FIndexParCoursGenreEtRessource.Lister(cours, genre);
  }

  IndexMultiple<&R::NumeroRessource, &R::NumeroCours> FIndexParRessourceEtCours{*this};
  IndexMultiple<&R::NumeroCours, &R::Genre, &R::NumeroRessource> FIndexParCoursGenreEtRessource{*this};

 protected:
  // The resources must be loaded before the relations, or their kind cannot be found. When TryGet
  // gives null, Genre stays as it was, Professeur in a new article.
  void ApresLecture(R& relation, ContexteLecture&) const override {
    if (const TypeRessource* ressource = FRessources.TryGet(relation.NumeroRessource))
      relation.Genre = ressource->Genre;
  }
  std::string_view RefusEcriture(const R& relation) const override {
    return relation.Persistance == TypePersistance::epLocale ? "Relation cours locale" : "";
  }

 private:
  const TXiRessource& FRessources;
};

struct TypeCalendrier {
  Cardinal Ident = 0;
  std::string Libelle;
  // Entry 0 is the whole domain; entries 1 to 4 are runs of 13 without gap or overlap, up to 52.
  std::array<TypeDomaine, 5> Calendrier = {TypeDomaine::Complet(), TypeDomaine::Intervalle(1, 13),
                                           TypeDomaine::Intervalle(14, 26), TypeDomaine::Intervalle(27, 39),
                                           TypeDomaine::Intervalle(40, 52)};
  std::array<std::string, 5> LibPeriodes;
  bool EstParDefaut = false;
};

// Arrays, which an older layout stored one period after the other; a flag that older bases told by an empty name.
class TXiCalendrier : public TXiClientServeur<TypeCalendrier> {
 public:
  // A name without an index covers a whole array, so the three oldest layouts hold all domains,
  // then all labels. The last list alternates them and has to name each element. It describes
  // records already written, so its five pairs must stay even if the arrays change.
  TXiCalendrier()
      : TXiClientServeur(
            Declare<R>("TXiCalendrier", "CALENDRIER")
                .champ("Ident", &R::Ident)
                .champ("Libelle", &R::Libelle)
                .champ("Calendrier", &R::Calendrier)
                .champ("LibPeriodes", &R::LibPeriodes)
                .champ("EstParDefaut", &R::EstParDefaut)
                .avant({5, 0, 99},
                       {{"Libelle", TexteAnsi(10)}, {"Calendrier", kSurSeptOctets}, {"LibPeriodes", TexteAnsi(12)}})
                .avant({6, 0, 99},
                       {{"Libelle", TexteAnsi(30)}, {"Calendrier", kSurSeptOctets}, {"LibPeriodes", TexteAnsi(12)}})
                .avant({7, 0, 99}, {"Ident", {"Libelle", TexteAnsi(30)}, "Calendrier", {"LibPeriodes", TexteAnsi(12)}})
                .avant({8, 0, 5}, {"Ident", "Libelle", "Calendrier[0]", "LibPeriodes[0]", "Calendrier[1]",
                                   "LibPeriodes[1]", "Calendrier[2]", "LibPeriodes[2]", "Calendrier[3]",
                                   "LibPeriodes[3]", "Calendrier[4]", "LibPeriodes[4]"})) {}

  IndexUnique<&R::Libelle> FIndexParLibelle{*this};
  IndexMultiple<&R::EstParDefaut> FIndexParEstParDefaut{*this};

 protected:
  // Before 8.0.5, an empty Libelle marks the default calendar: a record of 7.0.12 without text
  // gets true and "Défaut", one with a text keeps false. From 8.0.5 on the flag is stored, so
  // nothing is deduced.
  void ApresLecture(R& calendrier, ContexteLecture& contexte) const override {
    if (contexte.version < NumeroVersion{8, 0, 5} && calendrier.Libelle.empty()) {
      calendrier.EstParDefaut = true;
      calendrier.Libelle = "Défaut";
    }
  }
};

// The order has to match the list of tables in DeclareAdministre: Grp is 0 and leads to the
// groups, User is 1 and leads to the users.
enum class TypeGenreAdministre : std::uint8_t { Grp, User };

struct TypeAdministre {
  TypeGenreAdministre Genre = TypeGenreAdministre::Grp;
  Cardinal NumeroAdministre = 0;
};

// A nested record, declared once for the tables that hold one; its table depends on its kind.
inline Declare<TypeAdministre> DeclareAdministre() {
  return Declare<TypeAdministre>()
      .champ("Genre", &TypeAdministre::Genre)
      .refGenre("NumeroAdministre", &TypeAdministre::NumeroAdministre, "Genre",
                {"TXiCopieGroupeUtilisateur", "TXiCopieUtilisateur"}, Nul::Interdit);
}

struct TypeProtectionCours {
  Cardinal Ident = 0, NumeroCours = 0;
  TypeAdministre Administre;
};

class TXiProtectionCours : public TXiClientServeur<TypeProtectionCours> {
 public:
  TXiProtectionCours()
      : TXiClientServeur(Declare<R>("TXiProtectionCours", "PROTECTIONCOURS")
                             .champ("Ident", &R::Ident)
                             .ref("NumeroCours", &R::NumeroCours, "TXiCours", Nul::Interdit)
                             .groupe("Administre", &R::Administre, DeclareAdministre())) {}

  // Genre is in the key because the two tables number their articles separately: group 3 and user
  // 3 are different.
  IndexUnique<&R::NumeroCours, Dans<&R::Administre, &TypeAdministre::Genre>,
              Dans<&R::Administre, &TypeAdministre::NumeroAdministre>>
      FIndexParCoursGenreEtAdministre{*this};
  IndexMultiple<Dans<&R::Administre, &TypeAdministre::Genre>, Dans<&R::Administre, &TypeAdministre::NumeroAdministre>>
      FIndexParGenreEtAdministre{*this};
};

// The two copies of the user base, as far as references need them.
struct TypeCopie {
  Cardinal Ident = 0;
  std::string Nom;
};
class TXiCopie : public TXiClientServeur<TypeCopie> {
 public:
  // One class serves two tables, so the name comes from outside; it must be the one that
  // references give, such as "TXiCopieUtilisateur".
  explicit TXiCopie(std::string_view classe)
      : TXiClientServeur(Declare<R>(classe, classe).champ("Ident", &R::Ident).champ("Nom", &R::Nom)) {}

  IndexMultiple<&R::Nom> FIndexParNom{*this};
};

// All of them, as a base holds its tables.
struct Tables {
  // Members are built in this order, and it matters: ressources before relations, which keeps a
  // reference to it, then the list, then the linking.
  TXiCopie groupes{"TXiCopieGroupeUtilisateur"}, utilisateurs{"TXiCopieUtilisateur"};
  TXiSite sites;
  TXiTrajetSite trajets;
  TXiCursus cursus;
  TXiCalendrier calendriers;
  TXiRessource ressources;
  TXiCours cours;
  TXiRelationCours relations{ressources};
  TXiProtectionCours protections;
  // Addresses of the members above, valid for this very object. A new table has to be added here
  // too, or RelierTables does not receive it.
  std::vector<TXiClientServeur_*> toutes = {&groupes,     &utilisateurs, &sites, &trajets,   &cursus,
                                            &calendriers, &ressources,   &cours, &relations, &protections};
  std::vector<std::string> manquantes = RelierTables(toutes);
};
