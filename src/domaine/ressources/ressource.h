/*
 * Defines one article type shared by teachers, taught groups and rooms, and the table that manages
 * it. The kind decides which fields have a meaning, which defaults are set and which lists an
 * article appears in. Creation goes through Nouveau or Creer, which need the kind from the start.
 * Most indexes begin with the kind, so a search stays within one sort of resource, while those on
 * logins, town, country and owner can also span kinds. Six nameless articles, one per kind, are
 * tracked by number and protected from change.
 */
#pragma once

#include "domaine/anciens/ressource_avant_8.h"
#include "domaine/cours/cours.h"
#include "domaine/referentiel/adresse.h"
#include "domaine/ressources/ressource_ex.h"
#include "domaine/table.h"

enum class TypeModeCalculHS : std::uint8_t { AvecT3Min, CalculReel };

struct TypeTelephoneProfesseur {
  std::string Fixe;
  TypeTelephonePortable Portable;
};
struct TypeInfoNaissanceProfesseur {
  TDateTime Date;
};

// One flat structure for all kinds. Fields that belong to another kind keep the initial values
// below, so a 0 or an empty text does not prove that the field applies: test Genre first.
struct TypeRessource {
  Cardinal Ident = 0;
  TypeGenreRessource Genre = TypeGenreRessource::Professeur;
  bool EstPublie = true;          // on the web
  bool HorsEnseignement = false;  // of a TD
  std::string Nom, Code;
  std::string Identifiant, IdentifiantCAS;  // logins, here and on the single sign-on service
  Integer TauxOccupation1 = 0, TauxOccupation2 = 0;
  // Both depend on the time grid, and TraduireRessource converts them when it changes.
  Cardinal MaxHeuresJour = 0, MaxHeuresHebdo = 0;  // in places
  Cardinal EffectifSaisi = 0, EffectifCalcule = 0;
  TypeDomaine DomaineModifie = TypeDomaine::Complet();
  TypeCausesReparation CauseReparation;
  Cardinal Proprietaire = 0;  // a user copy
  std::string Prenom;

  // Teachers.
  Cardinal NumeroCivilite = 0, NumeroStatut = 0;
  // Taken from the status of the teacher only when CFAActive is set; otherwise a new teacher
  // starts with 0.
  Integer QuotiteService = 0;
  // For a new teacher T1 and its two maxima are copied from the status, T2 is computed in
  // proportion to T1, and T3 is the remainder of QuotiteService.
  Integer QuotiteT1 = 0, QuotiteT1MaxHebdo = 0, QuotiteT1MaxCycle = 0, QuotiteT2 = 0, QuotiteT3 = 0;
  Integer NombreMoisDeTravail = 0, QuotiteMensuelle = 0;
  TypeModeCalculHS ModeCalculHS = TypeModeCalculHS::AvecT3Min;
  Integer OccupationPondere1 = 0, OccupationPondere2 = 0;
  std::string InfosProfesseur;
  std::string MotDePasse;  // in the clear, as the main server keeps it: never into a trace
  std::string Email, NomJF;
  TypeAdresse Adresse;
  TypeTelephoneProfesseur Telephone;
  TypeInfoNaissanceProfesseur InfoNaissance;
  // JoursParAnMaximum at 0 means no yearly limit. The other two are capped to the working days
  // when the grid changes.
  Integer JoursParAnMaximum = 0, JoursParSemaineMaximum = 0, DemiJoursParSemaineMaximum = 0;
  bool AvecReceptionSMS = false;

  // Groups, classes, TDs and options.
  Cardinal NumeroCalendrier = 0;
  // Set for a new class; a new group, TD or option starts without it.
  bool LiensSelonEleves = false;

  // Rooms.
  Cardinal NombreSalles = 0;  // above 1: any of so many rooms
  TypeProtectionAcces Protection = TypeProtectionAcces::AccesLibre;
  Cardinal NumeroSite = 0;
  std::string EmailResponsable;
  bool AccessibleALaReservation = false;
};

// Groups, classes, TDs and options: those who are taught.
inline bool EstUnPublic(const TypeRessource& ressource) {
  return ressource.Genre != TypeGenreRessource::Professeur && ressource.Genre != TypeGenreRessource::Salle;
}

// Teachers, groups, classes, TDs, options and rooms.
class TXiRessource : public TXiCX<TypeRessource> {
 public:
  explicit TXiRessource(TBaseXiCX& base);

  TypeGenreRessource GenreRessourceNumero(Cardinal numero) const;  // Salle for no resource
  bool ArticleNumeroEstDeGenre(Cardinal numero, const TypeListeGenreRessource& genres) const;
  TypeRessourceEx GetRessourceEx(Cardinal numero) const;
  // Works on an article in hand, even one not yet in the table; the overload by number looks it up
  // and answers false if it is missing.
  static bool EstUnGroupeDeSalles(const R& ressource) {
    return ressource.Genre == TypeGenreRessource::Salle && ressource.NombreSalles > 1;
  }
  bool EstUnGroupeDeSalles(Cardinal numero) const;
  bool AvecContrainteInterSemaines(Cardinal numero) const;  // a teacher whose days in the year are limited

  // Ascending.
  TCardinalDynArray NumerosArticlesDeGenre(TypeGenreRessource genre, bool avecTDOpt) const;
  TCardinalDynArray NumerosArticlesDeCalendrierNumero(Cardinal calendrier) const;
  TCardinalDynArray NumerosArticlesDeCiviliteNumero(Cardinal civilite) const;
  TCardinalDynArray NumerosArticlesDeSiteNumero(Cardinal site) const;
  TCardinalDynArray NumerosArticlesDeStatutNumero(Cardinal statut) const;
  TCardinalDynArray NumerosArticlesDeVilleAdresseNumero(Cardinal ville) const { return FIndexParVille.Lister(ville); }
  TCardinalDynArray NumerosArticlesDePaysAdresseNumero(Cardinal pays) const { return FIndexParPays.Lister(pays); }
  TCardinalDynArray NumerosArticlesDeProvinceAdresseNumero(Cardinal province) const;
  TCardinalDynArray NumerosArticlesDeProprietaireNumero(Cardinal proprietaire) const {
    return FIndexParProprietaire.Lister(proprietaire);
  }

  // A new resource of that kind.
  void InitialiserRessource(R& ressource, TypeGenreRessource genre) const;
  // The defaults of a resource depend on its kind.
  Neuf Nouveau(TypeGenreRessource genre) const {
    // The general article comes first, then InitialiserRessource replaces its content with the
    // defaults of the kind.
    Neuf ressource = TXiCX::Nouveau();
    InitialiserRessource(ressource, genre);
    return ressource;
  }
  // Creates a resource in one go and returns the number given by CreerCS. remplir runs after the
  // defaults, so what it sets wins over them, and before creation, so the article enters the table
  // already complete.
  template <std::invocable<R&> Remplir>
  Cardinal Creer(TypeGenreRessource genre, Remplir remplir) {
    Neuf ressource = Nouveau(genre);
    remplir(static_cast<R&>(ressource));
    // The article is moved away here and must not be used afterwards.
    return CreerCS(std::move(ressource));
  }
  // Resets an article to the defaults of the kind it already has.
  void InitialiserArticle(R& ressource) const override { InitialiserRessource(ressource, ressource.Genre); }

  // Each kind has a resource without a name, which stands for none: it stays as it is.
  Cardinal GetNumeroArticleVide(TypeGenreRessource genre) const { return FNumeroArticleVide[Rang(genre)]; }
  // Called by the manager of initial articles once the number is known.
  void SetNumeroArticleVide(TypeGenreRessource genre, Cardinal numero) { FNumeroArticleVide[Rang(genre)] = numero; }
  bool EstUnNumeroArticleVide(Cardinal numero) const;
  // Protection rests on the recorded numbers: until SetNumeroArticleVide is called for a kind, its
  // nameless article is treated like any other.
  bool EstModifiable(Cardinal numero) const override { return !EstUnNumeroArticleVide(numero); }
  bool EstSupprimable(Cardinal numero) const override { return !EstUnNumeroArticleVide(numero); }

  void Vider() override;

  // Belongs to the table rather than to its articles, which is why Vider has to empty it
  // separately.
  TInfosConversionAvant8 ConversionAvant8{FBase};

  IndexMultiple<&R::Genre, &R::Nom, &R::Prenom, &R::Code> FIndexParGenreEtNomEtPrenomEtCode{*this};
  IndexMultiple<&R::Genre, &R::Code, &R::Nom> FIndexParGenreEtCodeEtNom{*this};
  IndexMultiple<&R::Genre, &R::Prenom, &R::Nom> FIndexParGenrePrenomEtNom{*this};
  IndexMultiple<&R::Genre, &R::Email> FIndexParGenreEtEmail{*this};
  // Without the kind in the key, one search covers teachers, groups and rooms together.
  IndexMultiple<&R::Nom> FIndexParNom{*this};
  // The manager of initial articles searches this one with a kind and an empty name.
  IndexMultiple<&R::Genre, &R::Nom, &R::Code> FIndexParGenreNomEtCode{*this};
  // Gives the numbers of one kind in ascending order; NumerosArticlesDeGenre joins several such
  // runs.
  IndexMultiple<&R::Genre, &R::Ident> FIndexParGenreEtIdent{*this};
  IndexMultiple<&R::Genre, &R::Code> FIndexParGenreEtCode{*this};
  IndexMultiple<&R::Identifiant> FIndexParIdentifiant{*this};
  IndexMultiple<&R::IdentifiantCAS> FIndexParIdentifiantCAS{*this};
  IndexMultiple<&R::Genre, &R::Identifiant> FIndexParGenreEtIdentifiant{*this};
  IndexMultiple<&R::Genre, &R::IdentifiantCAS> FIndexParGenreEtIdentifiantCAS{*this};
  IndexMultiple<&R::Proprietaire> FIndexParProprietaire{*this};
  IndexMultiple<&R::Genre, &R::EmailResponsable> FIndexParGenreEtEmailResponsable{*this};
  // The key lies inside the nested address, reached through Dans.
  IndexMultiple<Dans<&R::Adresse, &TypeAdresse::Ville>> FIndexParVille{*this};
  IndexMultiple<Dans<&R::Adresse, &TypeAdresse::NumeroPays>> FIndexParPays{*this};

 protected:
  // The defaults follow the kind of the article passed as lue. If that is a room, for instance,
  // the article starts with one room and the default site for rooms.
  void InitialiserSelon(R& ressource, const R& lue) const override { InitialiserRessource(ressource, lue.Genre); }
  void RecopierChamps(R& ressource) const override;
  void ApresLecture(R& ressource, ContexteLecture& contexte) const override;

 private:
  void InitialiserProfesseur(R& professeur) const;
  void TraduireRessource(R& ressource) const;
  // Turns a kind into a position in FNumeroArticleVide, so the values of the enumeration must run
  // from 0 without gaps and stay below 6.
  static std::size_t Rang(TypeGenreRessource genre) { return static_cast<std::size_t>(genre); }

  // One slot per kind. The manager of initial articles loops over all the values of the
  // enumeration, so a new kind needs a slot here too. Each slot is written out because it is built
  // with a reference to the table.
  std::array<NombreSuivi, 6> FNumeroArticleVide = {NombreSuivi{*this}, NombreSuivi{*this}, NombreSuivi{*this},
                                                   NombreSuivi{*this}, NombreSuivi{*this}, NombreSuivi{*this}};
};
