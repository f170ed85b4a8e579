// Every operation, called at random by its declaration: here, through the copy, and in trials.
// A longer run: HASARD_GRAINE=2 HASARD_PASSES=20 test_services --gtest_filter='*AuHasard*'
// HASARD_TRACE=1 prints each call before it is made, for one that does not come back.

#include <fmt/format.h>

#include <ranges>

#include "regles/verification/verification.h"
#include "services/cours/cours.h"
#include "services/interfaces/administration/copies.h"
#include "services/listes/proxies_cx.h"
#include "tests/services/banc.h"
#include "tests/services/hasard/invariants.h"
#include "tests/services/hasard/releve.h"
#include "tests/services/hasard/tirage.h"

namespace {

// Their first steps stay when a later one fails.
const std::set<std::string> kSansTransaction = {"IServiceDemandeReservation.Creer",
                                                "IServiceMatiereCursus.AjouterMatieresPourElementsDuGenre",
                                                "IServiceSalle.GenererSallesDuGroupe"};
// They leave the rest of the family, or the test of what is free, to their caller.
const std::set<std::string_view> kBriques = {"Fractionner",
                                             "CreerRelationCours",
                                             "ModifierRelationCours",
                                             "SupprimerRelationCours",
                                             "AjouterGroupeDeSalles",
                                             "CreerRelationRessources",
                                             "ModifierProtection",
                                             "AjouterRessourceNumero",
                                             "SupprimerRelationCoursCoursEtRessource"};

struct OperationsAuHasard : BancEcole {
  enum class Voie { Locale, Distante, Simulation };
  struct Issue {
    IResultat Resultat;
    bool Echec = false;
  };

  void SetUp() override {
    for (const char* login : {"ANNE", "BOB"}) comptes.DefinirAdministrateur(login, "secret");
    service<IServiceAdministreUtilisateur>().Synchroniser(net.GetVersionLue());
    for (const Cardinal cours : base.Cours.Filtrer(&TypeCours::ParenteCours, TypeParenteCours::CoursSimple)) {
      if (tirage.UneFoisSur(4)) continue;  // few of the school's own may be split
      base.Cours.Modifier(cours, [](TypeCours& r) { r.Fractionnement = TypeGenreFractionnement::SansSuperposition; });
    }
    net.EcrireBase();  // its copies of users named accounts that did not exist yet
    proprietaire.Actualiser();
    replique.Actualiser();
  }

  // Each once; those on courses, which have the most to go wrong, several times.
  std::vector<std::pair<TGuid, std::size_t>> passe() {
    std::vector<std::pair<TGuid, std::size_t>> operations;
    for (const auto& [guid, service] : ProxiesDe(base).Services()) {
      for (std::size_t rang = 0; rang < service->Operations.size(); ++rang) {
        operations.insert(operations.end(), guid == IServiceCours::kIdentite.Guid ? 5 : 1, {guid, rang});
      }
    }
    std::ranges::shuffle(operations, tirage.Hasard);
    return operations;
  }

  void changeDUtilisateur() {
    utilisateur.SetValeurLogin(tirage.UneFoisSur(3) ? "" : tirage.UneFoisSur(2) ? "ANNE" : "BOB");
    utilisateur.Administrateur = !tirage.UneFoisSur(4);
    utilisateur.Refuses.clear();
    for (int reste = tirage.UneFoisSur(6) ? 30 : 0; reste > 0; --reste) {
      utilisateur.Refuses.insert(TypeDroit(tirage.Nombre(64)));
    }
  }

  Issue appelle(Voie voie) {
    const auto simulation = voie == Voie::Simulation ? base.CreerTransaction(true) : nullptr;
    try {
      const IResultat resultat = appel.Appeler();
      return {resultat, resultat && resultat->GetEstUneErreur()};
    } catch (const EResultat& refus) {
      return {refus.GetResultat(), true};
    } catch (const std::runtime_error&) {
    } catch (const std::exception& exception) {
      signale(fmt::format("throws {}: {}", typeid(exception).name(), exception.what()));
    }
    return {nullptr, true};
  }

  bool doitToutLaisser(const Issue& issue) const {
    if (!issue.Echec || kSansTransaction.contains(appel.Nom)) return false;
    return !appel.ParElement || !aReussiEnPartie(issue.Resultat);
  }

  // A step of an array operation may be one itself.
  static bool aReussiEnPartie(const IResultat& resultat) {
    const auto* total = dynamic_cast<const TResultatOperationTableau*>(resultat.get());
    return total && (total->GetNombreSucces() > 0 || std::ranges::any_of(total->Fils(), aReussiEnPartie));
  }

  void joue(const TGuid& guid, std::size_t rang) {
    const Voie voie = tirage.UneFoisSur(8) ? Voie::Simulation : tirage.UneFoisSur(2) ? Voie::Locale : Voie::Distante;
    const TServiceInvocable& service = ProxiesDe(voie == Voie::Distante ? copie : base).AccederService(guid);
    changeDUtilisateur();
    appel = tirage.Appel(service, *service.Operations[rang]);
    reussites[appel.Nom] += !appelleEtVerifie(voie).Echec;
  }

  Issue appelleEtVerifie(Voie voie) {
    appel.Texte += std::array{" here", " through the copy", " in a trial"}[static_cast<int>(voie)];
    SCOPED_TRACE(appel.Nom + appel.Texte);
    if (ReglageDuHasard("HASARD_TRACE", 0)) fmt::print(stderr, "{}{}\n", appel.Nom, appel.Texte);

    const bool sains = anomalies(appel.IdentsCours).empty();
    const Cardinal dernierCours = base.Cours.GetCompteurIdent();
    const Issue issue = appelle(voie);
    const Releve::Changements ici = proprietaire.Actualiser(), laBas = replique.Actualiser();
    const bool memesFichiers = std::exchange(fichiers, disque()) == fichiers;

    if (net.EnTransaction() || base.Cours.OperationUtilisateur() != TO_OperationNulle || EstEnPlacementCours(c)) {
      signale("has not ended");
    }
    if (voie == Voie::Simulation || doitToutLaisser(issue)) {
      if (!ici.Aucun() || !laBas.Aucun()) signale("changed the base, and " + TexteComplet(issue.Resultat));
      if (!memesFichiers) signale("changed the files");
    }
    if (manqueSonDroit() && !ici.Aucun()) signale("changed the base without its right");
    verifieLaCopie(ici);
    verifieLaCopie(laBas);
    verifieLesTables(ici);
    verifieLesDoubles();
    if (sains && !ici.Aucun()) verifieLesCours(dernierCours);
    return issue;
  }

  // What the operation declares that its caller must be allowed.
  bool manqueSonDroit() const {
    switch (appel.Operation->Droit) {
      case DroitDAppel::Aucun:
        return false;
      case DroitDAppel::Creation:
        return !utilisateur.ALeDroit(TypeDroit::CreationDeCours);
      case DroitDAppel::Suppression:
        return !utilisateur.ALeDroit(TypeDroit::SuppressionDeCours) && !appel.Valeur<bool>("AForcerLesDroits");
      case DroitDAppel::Modification:
      case DroitDAppel::ModificationDesSemaines:
        break;
    }
    return !utilisateur.ALeDroit(TypeDroit::ModificationDeCours);
  }

  void verifieLaCopie(const Releve::Changements& changements) {
    signale(TexteComplet(changements.Erreurs));
    if (changements.Reglages && proprietaire.Reglages() != replique.Reglages()) signale("the copy has other settings");
    for (const Releve::Changement changement : changements.Articles) {
      if (proprietaire.Article(changement) == replique.Article(changement)) continue;
      signale("the copy differs in " + base.Tables()[changement.Table]->NomClasse());
    }
  }

  void verifieLesTables(const Releve::Changements& changements) {
    std::set<const TXiClientServeur_*> changees, liees;
    for (const auto [rang, ident] : changements.Articles) {
      const TXiClientServeur_& table = *base.Tables()[rang];
      changees.insert(&table);
      liees.insert(&table);
      if (table.IdentEnNumero(ident) != 0) continue;
      for (const TReferencement* inverse : table.ReferencesInverses()) liees.insert(&inverse->Owner());
    }
    for (const TXiClientServeur_* table : liees) signale(ReferencesRompues(*table));
    for (const TXiClientServeur_* table : changees) signale(ReglesViolees(base, *table));
  }

  // Where a call brings about a new one.
  void verifieLesDoubles() {
    const std::uint64_t revision = base.Cours.Revision() + base.RelationCours.Revision() + base.LiensPartie.Revision() +
                                   base.RelationRessources.Revision() + base.Ressource.Revision();
    if (std::exchange(revisionDesDoubles, revision) == revision) return;
    const DoublesReservations avant = std::exchange(doubles, ChercherDoublesReservations(base));
    const bool nouveau = std::ranges::any_of(doubles, [&](const auto& un) {
      const auto ancien = avant.find(un.first);
      return ancien == avant.end() || !ancien->second.Contient(un.second);
    });
    if (nouveau && !kBriques.contains(appel.Operation->Nom)) signale("a double booking");
  }

  // Those that the call named, which were sound before it, and those that it made.
  void verifieLesCours(Cardinal dernierAvant) {
    TCardinalDynArray idents = appel.IdentsCours;
    const bool nommes = !idents.empty();
    for (Cardinal ident = dernierAvant + 1; ident <= base.Cours.GetCompteurIdent(); ++ident) {
      if (nommes || base.Cours.IdentEnNumero(ident) == 0) idents.push_back(ident);
    }
    for (const Anomalie& anomalie : anomalies(idents)) {
      const Cardinal famille = base.Cours.NumeroEnIdent(TRequetesCours::NumeroPere(base, anomalie.Numero));
      if (kBriques.contains(appel.Operation->Nom)) inachevees.insert(famille);
      if (!inachevees.contains(famille)) signale(std::string(anomalie.Motif));
    }
  }

  Anomalies anomalies(const TCardinalDynArray& identsCours) const {
    Anomalies toutes;
    for (const Cardinal ident : identsCours) {
      const Cardinal cours = base.Cours.IdentEnNumero(ident);
      const Cardinal pere = base.RelationParenteCours.NumeroDuPere(cours);
      std::ranges::move(AnomaliesDuCours(base, pere != 0 ? pere : cours), std::back_inserter(toutes));
    }
    return toutes;
  }

  // The next start finds or makes the articles that the base cannot do without.
  void verifieLesArticlesInitiaux() {
    const auto simulation = base.CreerTransaction(true);
    for (const auto& table : base.Tables()) {
      TGestionnaireArticlesInitiaux* gestionnaire = base.GestionnaireDe(*table);
      if (!gestionnaire) continue;
      EXPECT_NO_THROW(gestionnaire->GererArticleVide(false)) << table->NomClasse();
      EXPECT_NO_THROW(gestionnaire->GererArticlesPreExistants(false)) << table->NomClasse();
    }
  }

  // Once for each operation: a long run goes on to the next finding.
  void signale(const std::string& faute) {
    if (!faute.empty() && signalees.emplace(appel.Operation->Nom, faute).second) ADD_FAILURE() << faute;
  }

  Tirage tirage{ReglageDuHasard("HASARD_GRAINE", 1)};
  const TServiceCX& c = dynamic_cast<const TProxiesServicesCX&>(ProxiesDe(base)).Service();
  Releve proprietaire{net}, replique{netCopie};
  std::map<std::string, Octets> fichiers = disque();
  AppelTire appel;
  DoublesReservations doubles = ChercherDoublesReservations(base);
  std::uint64_t revisionDesDoubles = 0;
  std::set<Cardinal> inachevees;  // families that a step left to its caller: a later split of one shows nothing
  std::map<std::string, int> reussites;
  std::set<std::pair<std::string_view, std::string>> signalees;
};

TEST_F(OperationsAuHasard, NoCallBreaksTheBaseItsCopyOrItsFilesLent) {
  for (unsigned reste = ReglageDuHasard("HASARD_PASSES", 1); reste > 0; --reste) {
    for (const auto& [guid, rang] : passe()) joue(guid, rang);
    verifieLaRelecture();
    verifieLesArticlesInitiaux();
  }
  for (const auto& entree : std::filesystem::directory_iterator(dossier / "")) {
    EXPECT_THAT(entree.path().filename().string(), testing::HasSubstr("Ecole")) << "a name has left its folder";
  }
  const auto jamais = std::ranges::count(reussites | std::views::values, 0);
  EXPECT_LT(jamais, std::ssize(reussites) / 2) << "the arguments are too far from valid ones to show much";
}

// They ask for no right. Those on links count the students or the changed weeks of a resource anew; the last one
// repairs.
const std::set<std::string_view> kSansDroit = {"AjouterGroupeDeSalles",
                                               "AjouterRessourceNumero",
                                               "CreerRelationCours",
                                               "MettreAJourDomaineModifie",
                                               "ModifierAppelOblig",
                                               "ModifierAppelObligTableau",
                                               "ModifierCursus",
                                               "ModifierCursusTableau",
                                               "ModifierEtatDemandeTableau",
                                               "ModifierRespecterPausesTableau",
                                               "RemplacerRessourcesPourTableau",
                                               "RetirerDeLaRessource",
                                               "RetirerTableauDeLaRessource",
                                               "RetirerTableauDuTableauRessources",
                                               "SoustraireRessourceNumero",
                                               "SupprimerRelationCours",
                                               "SupprimerRelationCoursCoursEtRessource",
                                               "VerifierBase"};

struct SansAucunDroit : OperationsAuHasard {
  SansAucunDroit() {
    utilisateur.Administrateur = false;
    for (int droit = 0; droit < 256; ++droit) utilisateur.Refuses.insert(TypeDroit(droit));
  }

  void retientLesGroupes() {
    for (const Cardinal numero : base.Ressource.Filtrer(&TypeRessource::Genre, TypeGenreRessource::Groupe)) {
      groupes.insert(base.Ressource.Get(numero).Ident);
    }
  }
  // Groups belong to everybody, as do the tables that no right speaks of.
  bool estProtege(Releve::Changement changement) const {
    const TXiClientServeur_* const table = base.Tables()[changement.Table].get();
    if (table == &base.Ressource) return !groupes.contains(changement.Ident);
    return table == &base.Matiere || table == &base.Eleve || table == &base.Cours || table == &base.Cursus ||
           table == &base.Module || table == &base.Calendrier;
  }

  std::set<Cardinal> groupes;
};

TEST_F(SansAucunDroit, NobodyChangesWhatARightProtectsLent) {
  for (const auto& [guid, service] : ProxiesDe(base).Services()) {
    for (const OperationBase* operation : service->Operations) {
      for (int essai = 0; essai < 30; ++essai) {
        appel = tirage.Appel(*service, *operation);
        retientLesGroupes();
        appelle(Voie::Locale);
        retientLesGroupes();
        const bool force = appel.Parametres.contains("AForcerLesDroits") && appel.Valeur<bool>("AForcerLesDroits");
        const Releve::Changements changements = proprietaire.Actualiser();
        if (force || kSansDroit.contains(operation->Nom)) continue;
        if (std::ranges::any_of(changements.Articles, [&](const auto& c) { return estProtege(c); })) {
          signale(appel.Nom + " asks for no right");
        }
      }
    }
  }
}

struct SuppressionsDansLEcole : OperationsAuHasard {
  // Null for a service that deletes nothing.
  static const OperationBase* suppression(const TServiceInvocable& service) {
    for (const std::string_view nom : {"Supprimer", "SupprimerTableau"}) {
      const auto trouvee = std::ranges::find(service.Operations, nom, &OperationBase::Nom);
      if (trouvee != service.Operations.end()) return *trouvee;
    }
    return nullptr;
  }

  // First those that the most tables refer to.
  static TCardinalDynArray parAttaches(const TXiClientServeur_& table) {
    std::multimap<std::ptrdiff_t, Cardinal, std::greater<>> classes;
    for (const Cardinal numero : table.Numeros()) {
      const auto attache = [&](const auto* inverse) { return table.ArticleEstReferencePar(numero, inverse->Owner()); };
      classes.emplace(std::ranges::count_if(table.ReferencesInverses(), attache), numero);
    }
    const auto numeros = classes | std::views::values;
    return {numeros.begin(), numeros.end()};
  }

  // The most attached one that lets itself be deleted.
  bool supprimeUnArticle(const TServiceInvocable& service, const OperationBase& operation) {
    do appel = tirage.Appel(service, operation);
    while (!appel.PremiereTable);  // its array may be empty
    const TXiClientServeur_& table = *appel.PremiereTable;
    for (const Cardinal numero : parAttaches(table)) {
      appel = tirage.Appel(service, operation);
      appel.Texte = fmt::format(" of {}", numero);
      if (operation.Nom == "Supprimer") *static_cast<Cardinal*>(appel.Valeurs[1].get()) = numero;
      if (operation.Nom != "Supprimer") *static_cast<TCardinalDynArray*>(appel.Valeurs[1].get()) = {numero};
      appelleEtVerifie(Voie::Locale);
      if (!table.Existe(numero)) return true;
    }
    return false;
  }

  // Gives articles to the tables that the school leaves empty or uses whole.
  void ajouteDesArticles(const TServiceInvocable& service) {
    for (const OperationBase* operation : service.Operations) {
      if (!operation->Nom.starts_with("Creer") && operation->Nom != "Ajouter") continue;
      for (int essai = 0, crees = 0; essai < 60 && crees < 8; ++essai) {
        appel = tirage.Appel(service, *operation);
        crees += !appelleEtVerifie(Voie::Locale).Echec;
      }
    }
  }
};

TEST_F(SuppressionsDansLEcole, EachKindOfArticleGoesWithAllThatIsAttachedLent) {
  for (const auto& [guid, service] : ProxiesDe(base).Services()) {
    const OperationBase* operation = suppression(*service);
    if (!operation) continue;
    if (supprimeUnArticle(*service, *operation)) continue;
    ajouteDesArticles(*service);
    EXPECT_TRUE(supprimeUnArticle(*service, *operation)) << service->Identite.Nom;
  }
  verifieLaRelecture();
}

}  // namespace
