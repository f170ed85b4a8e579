/*
 * Stores teachers, groups, classes, TDs, options and rooms in one table, and gives each kind its
 * own defaults, stored fields and lists. A new article is reset and filled by
 * InitialiserRessource, then completed by the caller and created. A separate manager finds or
 * creates one nameless article per kind and records its number in the table, which then refuses to
 * modify or delete it. When the time grid changes during reading, limits are converted and capped
 * to the new grid.
 */
#include "domaine/ressources/ressource.h"

#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/parametres/configuration.h"
#include "domaine/parametres/statut_professeur.h"
#include "domaine/parametres/temps.h"
#include "domaine/referentiel/civilite.h"
#include "domaine/referentiel/site.h"
#include "domaine/ressources/statut_professeur.h"
#include "domaine/temps/calendrier.h"
#include "types/cryptage/cryptage.h"

namespace {

// Provides the nameless article of each kind and tells the table its number.
class ArticlesInitiauxRessource : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  void GererArticleVide(bool chercherSeulement) override {
    TXiRessource& ressources = FBaseXiCX.Ressource;
    for (std::size_t i = 0; i < kNombreValeurs<TypeGenreRessource>; ++i) {
      const auto genre = static_cast<TypeGenreRessource>(i);
      // Only the kind and an empty name are given to the index, so the code plays no part in the
      // match.
      Cardinal numero = ressources.FIndexParGenreNomEtCode.Trouver(genre, "");
      if (numero == 0 && !chercherSeulement) {
        // Creer has already applied the defaults of the kind when this function runs, so it only
        // adds what differs. The default calendar is already there for a class; this line is what
        // gives it to the nameless group, TD and option.
        numero = ressources.Creer(genre, [&](TypeRessource& vide) {
          if (EstUnPublic(vide)) vide.NumeroCalendrier = FBaseXiCX.Calendrier.NumeroDuCalendrierParDefaut();
          // InitialiserProfesseur leaves the password empty, so the nameless teacher receives a
          // random one here.
          if (genre == TypeGenreRessource::Professeur)
            vide.MotDePasse = TCustomCodage::GetRandomString(12, {true, true, true});
        });
      }
      // Recorded even when it is 0, which happens when the call may only search and nothing was
      // found.
      ressources.SetNumeroArticleVide(genre, numero);
    }
  }
};

constexpr RegleReference kCalendrier = {SiAbsent::Defaut, SiAbsent::Defaut, SiAbsent::Zero, SiAbsent::Erreur};

// This test and the next serve twice: as conditions on stored fields in DeclareRessource, and as
// filters in the lists by civility, status and site.
bool EstProfesseur(const TypeRessource& r) { return r.Genre == TypeGenreRessource::Professeur; }
bool EstSalle(const TypeRessource& r) { return r.Genre == TypeGenreRessource::Salle; }

Declare<TypeTelephoneProfesseur> DeclareTelephoneProfesseur() {
  using R = TypeTelephoneProfesseur;
  return Declare<R>().champ("Fixe", &R::Fixe).groupe("Portable", &R::Portable, DeclareTelephonePortable());
}

Declare<TypeInfoNaissanceProfesseur> DeclareInfoNaissanceProfesseur() {
  using R = TypeInfoNaissanceProfesseur;
  return Declare<R>().champ("Date", &R::Date);
}

Declare<TypeRessource> DeclareRessource(TBaseXiCX& base) {
  using R = TypeRessource;
  Declare<R> ressources("TXiRessource", "RESSOURCE");
  // The conditions given to seulementSi read Genre, which is declared before the first of them.
  // Keep it there when adding fields, and place a new field under the condition that suits its
  // kind.
  ressources.champ("Ident", &R::Ident)
      .champ("Identifiant", &R::Identifiant)
      .champ("IdentifiantCAS", &R::IdentifiantCAS)
      .champ("Nom", &R::Nom)
      .champ("Code", &R::Code)
      .vide(4)
      .champ("EffectifSaisi", &R::EffectifSaisi)
      .champ("EffectifCalcule", &R::EffectifCalcule)
      .champ("EstPublie", &R::EstPublie)
      .champ("HorsEnseignement", &R::HorsEnseignement)
      .champ("MaxHeuresJour", &R::MaxHeuresJour)
      .champ("MaxHeuresHebdo", &R::MaxHeuresHebdo)
      .champ("DomaineModifie", &R::DomaineModifie)
      .ref("Proprietaire", &R::Proprietaire, "TXiCopieUtilisateur", Nul::Autorise, kMuette)
      .champ("Genre", &R::Genre)
      .seulementSi(EstProfesseur)
      .champ("QuotiteService", &R::QuotiteService)
      .champ("QuotiteT1", &R::QuotiteT1)
      .champ("QuotiteT1MaxHebdo", &R::QuotiteT1MaxHebdo)
      .champ("QuotiteT1MaxCycle", &R::QuotiteT1MaxCycle)
      .champ("QuotiteT2", &R::QuotiteT2)
      .champ("QuotiteT3", &R::QuotiteT3)
      .champ("NombreMoisDeTravail", &R::NombreMoisDeTravail)
      .champ("QuotiteMensuelle", &R::QuotiteMensuelle)
      .champ("ModeCalculHS", &R::ModeCalculHS)
      .ref("NumeroCivilite", &R::NumeroCivilite, "TXiCivilite", Nul::Autorise, kParDefaut)
      .ref("NumeroStatut", &R::NumeroStatut, "TXiStatutProfesseur", Nul::Autorise, kInconnuParDefaut)
      .champ("MotDePasse", &R::MotDePasse)
      .toujours()
      .champ("Prenom", &R::Prenom)
      .seulementSi(EstProfesseur)
      .champ("Email", &R::Email)
      .champ("NomJF", &R::NomJF)
      .groupe("Adresse", &R::Adresse, DeclareAdresse())
      .groupe("Telephone", &R::Telephone, DeclareTelephoneProfesseur())
      .groupe("InfoNaissance", &R::InfoNaissance, DeclareInfoNaissanceProfesseur())
      .seulementSi(EstUnPublic)
      .ref("NumeroCalendrier", &R::NumeroCalendrier, "TXiCalendrier", Nul::Autorise, kCalendrier)
      .champ("LiensSelonEleves", &R::LiensSelonEleves)
      .seulementSi(EstSalle)
      .champ("NombreSalles", &R::NombreSalles)
      .champ("Protection", &R::Protection)
      .ref("NumeroSite", &R::NumeroSite, "TXiSite", Nul::Autorise, kRequise)
      .champ("EmailResponsable", &R::EmailResponsable)
      .seulementSi(EstProfesseur)
      .champ("JoursParAnMaximum", &R::JoursParAnMaximum)
      .champ("JoursParSemaineMaximum", &R::JoursParSemaineMaximum)
      .champ("DemiJoursParSemaineMaximum", &R::DemiJoursParSemaineMaximum)
      .champ("AvecReceptionSMS", &R::AvecReceptionSMS)
      .seulementSi(EstSalle)
      .champ("AccessibleALaReservation", &R::AccessibleALaReservation)
      .toujours()
      .fichier(".RES");
  // The layouts older than version 8 are declared apart and need the base. The layout before 8.0.5
  // is then the present one less the province of the address.
  DeclarerRessourcesAvant8(ressources, base);
  return ressources.avantSans({8, 0, 5}, {"Adresse.NumeroProvince"});
}

}  // namespace

TXiRessource::TXiRessource(TBaseXiCX& base) : TXiCX(base, DeclareRessource(base)) {
  // The manager is handed over to the base with its ownership; the table keeps no pointer to it.
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxRessource>(base));
}

// --- Questions

TypeGenreRessource TXiRessource::GenreRessourceNumero(Cardinal numero) const {
  // A missing resource cannot be told from a room by this answer. Where the difference matters,
  // use ArticleNumeroEstDeGenre, which answers false for a missing one whatever the kinds asked.
  const R* ressource = TryGet(numero);
  return ressource ? ressource->Genre : TypeGenreRessource::Salle;
}

bool TXiRessource::ArticleNumeroEstDeGenre(Cardinal numero, const TypeListeGenreRessource& genres) const {
  const R* ressource = TryGet(numero);
  return ressource && genres.Contient(ressource->Genre);
}

TypeRessourceEx TXiRessource::GetRessourceEx(Cardinal numero) const {
  // The number must belong to an existing resource: this goes through Get and has no fallback.
  return {GenreRessourceEnGenreRessourceEx(Get(numero).Genre), numero};
}

bool TXiRessource::EstUnGroupeDeSalles(Cardinal numero) const {
  const R* ressource = TryGet(numero);
  // Passing the article selects the static overload, which does the real test: a room with
  // NombreSalles at 1 is a single room, with 3 it is a group.
  return ressource && EstUnGroupeDeSalles(*ressource);
}

bool TXiRessource::AvecContrainteInterSemaines(Cardinal numero) const {
  const R* ressource = TryGet(numero);
  // A yearly maximum of 0 means no limit, so a teacher with 0 answers false and one with 1 or more
  // answers true.
  return ressource && EstProfesseur(*ressource) && ressource->JoursParAnMaximum >= 1;
}

// --- Lists

TCardinalDynArray TXiRessource::NumerosArticlesDeGenre(TypeGenreRessource genre, bool avecTDOpt) const {
  TypeListeGenreRessource genres = {genre};
  // A set, so asking for TDs with avecTDOpt does not list the TDs twice.
  if (avecTDOpt) genres |= {TypeGenreRessource::TD, TypeGenreRessource::Option};
  TCardinalDynArray numeros;
  for (const TypeGenreRessource voulu : genres) {
    for (const Cardinal numero : FIndexParGenreEtIdent.Egaux(voulu)) numeros.push_back(numero);
  }
  // The numbers are gathered kind by kind, so the runs have to be merged: 2, 9 for classes
  // followed by 5 for TDs becomes 2, 5, 9.
  std::sort(numeros.begin(), numeros.end());
  return numeros;
}

TCardinalDynArray TXiRessource::NumerosArticlesDeCalendrierNumero(Cardinal calendrier) const {
  // Groups may hold a calendar as well, but they are not part of this list.
  const TypeListeGenreRessource genres = {TypeGenreRessource::Classe, TypeGenreRessource::TD,
                                          TypeGenreRessource::Option};
  return Filtrer([&](const R& r) { return r.NumeroCalendrier == calendrier && genres.Contient(r.Genre); });
}

TCardinalDynArray TXiRessource::NumerosArticlesDeCiviliteNumero(Cardinal civilite) const {
  // NumeroCivilite stays 0 on other kinds. Without the test on the kind, asking for 0 would also
  // return classes, rooms and the like. The lists by site and by status follow the same rule.
  return Filtrer([civilite](const R& r) { return r.NumeroCivilite == civilite && EstProfesseur(r); });
}

TCardinalDynArray TXiRessource::NumerosArticlesDeSiteNumero(Cardinal site) const {
  return Filtrer([site](const R& r) { return r.NumeroSite == site && EstSalle(r); });
}

TCardinalDynArray TXiRessource::NumerosArticlesDeStatutNumero(Cardinal statut) const {
  return Filtrer([statut](const R& r) { return r.NumeroStatut == statut && EstProfesseur(r); });
}

TCardinalDynArray TXiRessource::NumerosArticlesDeProvinceAdresseNumero(Cardinal province) const {
  // No test on the kind here, so 0 returns each resource whose address has no province. The table
  // is filtered article by article, whereas town and country have an index.
  return Filtrer([province](const R& r) { return r.Adresse.NumeroProvince == province; });
}

// --- Articles

void TXiRessource::InitialiserRessource(R& ressource, TypeGenreRessource genre) const {
  // Everything is wiped first, the number included, so that no field of a former kind survives.
  // InitialiserArticle passes the kind of this very article; that works because genre is received
  // by value, before the wipe.
  ressource = R();
  ressource.Genre = genre;
  ressource.Proprietaire = FBase.CopieUtilisateur.GetCopieUtilisateurDUtilisateurConnecte();
  // Groups, TDs and options get nothing beyond the kind and the owner: their calendar stays at 0.
  if (genre == TypeGenreRessource::Professeur) {
    InitialiserProfesseur(ressource);
  } else if (genre == TypeGenreRessource::Classe) {
    ressource.NumeroCalendrier = FBase.Calendrier.NumeroDuCalendrierParDefaut();
    ressource.LiensSelonEleves = true;
  } else if (genre == TypeGenreRessource::Salle) {
    // One room, hence not a group of rooms, for which the number must exceed 1.
    ressource.NombreSalles = 1;
    ressource.NumeroSite = FBase.Site.GetNumeroSiteParDefaut(TypeGenreSiteDe::SiteDeSalle);
    ressource.AccessibleALaReservation = true;
  }
}

// Expects an article just reset by InitialiserRessource: what is not assigned here keeps its
// initial value.
void TXiRessource::InitialiserProfesseur(R& professeur) const {
  professeur.NumeroCivilite = FBase.Civilite.FNumeroArticleVide;
  professeur.NombreMoisDeTravail = static_cast<Integer>(FBase.ParametresStatutProfesseur->NbMoisParDefaut);
  professeur.Telephone.Portable.Indicatif = FBase.ParametresConfiguration->IndicatifSMSDefaut;
  professeur.NumeroStatut = FBase.StatutProfesseur.NumeroDefaut();
  const TypeStatutProfesseur* statut = FBase.StatutProfesseur.TryGet(professeur.NumeroStatut);
  // Without a status there is nothing to derive the quotas from, and they remain at 0.
  if (!statut) return;
  if (FBase.ParametresConfiguration->CFAActive) professeur.QuotiteService = statut->Quotite;
  professeur.QuotiteT1 = statut->T1;
  // T2 is proportional to T1, so QuotiteT1 must be set before this call.
  professeur.QuotiteT2 = FBase.StatutProfesseur.ValeurT2Theorique(professeur.NumeroStatut, professeur.QuotiteT1);
  // T3 is what remains of the service once T1 and T2 are taken away. With CFAActive, 143500 in
  // all, 84000 of T1 and 41050 of T2 leave 18450. The first operand is widened so that the whole
  // subtraction is done in 64 bits.
  professeur.QuotiteT3 =
      static_cast<Integer>(std::int64_t{professeur.QuotiteService} - professeur.QuotiteT1 - professeur.QuotiteT2);
  professeur.QuotiteT1MaxHebdo = statut->MaxT1ParSemaine;
  professeur.QuotiteT1MaxCycle = statut->MaxT1ParCycle;
}

bool TXiRessource::EstUnNumeroArticleVide(Cardinal numero) const {
  // If the slot of a kind was set to 0 because its article was not found, 0 itself counts as a
  // nameless article.
  return std::find(FNumeroArticleVide.begin(), FNumeroArticleVide.end(), numero) != FNumeroArticleVide.end();
}

void TXiRessource::RecopierChamps(R& ressource) const {
  // The flag concerns TDs alone, so an article that changes kind cannot carry it along.
  if (ressource.Genre != TypeGenreRessource::TD) ressource.HorsEnseignement = false;
  std::string& indicatif = ressource.Telephone.Portable.Indicatif;
  // Rewritten in place through the reference, so the article holds the prefix in the form
  // IndicatifSansPlus returns.
  indicatif = IndicatifSansPlus(indicatif);
}

void TXiRessource::ApresLecture(R& ressource, ContexteLecture&) const {
  // Set only when a change of grid is under way. TraduireRessource dereferences it without a test
  // of its own.
  if (FBase.ConversionGrille) TraduireRessource(ressource);
}

// The time grid changes while the base is read: limits keep their length.
void TXiRessource::TraduireRessource(R& ressource) const {
  const TypeParametresTemps& grille = *FBase.ParametresTemps;
  // Converted first, capped afterwards: if a limit becomes 30 places and the new day has 24, 24 is
  // kept. The weekly limit is treated likewise with the places of the week.
  ressource.MaxHeuresJour = std::min(FBase.ConversionGrille->Nombre(ressource.MaxHeuresJour), grille.PlacesParJour);
  ressource.MaxHeuresHebdo =
      std::min(FBase.ConversionGrille->Nombre(ressource.MaxHeuresHebdo), grille.PlacesParSemaine);
  if (ressource.Genre != TypeGenreRessource::Professeur) return;
  const auto jours = static_cast<Integer>(grille.JoursOuvres.Count());
  // Counted in days, so there is nothing to convert, only a ceiling: the number of working days in
  // the new grid. Five working days allow at most 5 days and 10 half-days. The yearly maximum does
  // not depend on the grid and is left alone.
  ressource.JoursParSemaineMaximum = std::min(ressource.JoursParSemaineMaximum, jours);
  ressource.DemiJoursParSemaineMaximum = std::min(ressource.DemiJoursParSemaineMaximum, 2 * jours);
}

void TXiRessource::Vider() {
  TXiCX::Vider();
  // This data sits beside the articles, not in them, so emptying the table does not reach it.
  ConversionAvant8.Vider();
}
