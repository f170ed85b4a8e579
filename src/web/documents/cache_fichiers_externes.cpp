#include "web/documents/cache_fichiers_externes.h"

#include <map>
#include <utility>

#include "domaine/base_xi.h"
#include "plateforme/fichiers/fichier_en_ajout.h"
#include "services/fichiers/disque_transactionnel.h"
#include "services/interfaces/fichiers/fichier_externe.h"
#include "types/cryptage/hachage_md5.h"

namespace {

constexpr std::size_t kAnalysesParPas = 10;

constexpr EvenementCache Analyse(std::string_view description, Cardinal niveau = 2) {
  return {EvenementCache::kAnalyse, RS_PrioriteInfo, description, niveau};
}
constexpr EvenementCache Etape(std::string_view description) {
  return {EvenementCache::kTacheDeFond, RS_PrioriteInfo, description, 2};
}
constexpr EvenementCache Incident(std::string_view description, Cardinal niveau = 1) {
  return {EvenementCache::kTacheDeFond, RS_PrioriteWarning, description, niveau};
}

constexpr EvenementCache kReceptionEnErreur = Incident("Réception en erreur", 2);

constexpr std::string_view kNomsComptesRendus[] = {"CRFEX_OK",
                                                   "CRFEX_ErreurIndetermine",
                                                   "CRFEX_FichierInexistant",
                                                   "CRFEX_FichierVerrouille",
                                                   "CRFEX_FichierDesynchroniseBase",
                                                   "CRFEX_ErreurCopieFlux",
                                                   "CRFEX_ArticleInexistant",
                                                   "CRFEX_ErreurCreationRepertoire",
                                                   "CRFEX_ErreurRenommageFichierPhysique",
                                                   "CRFEX_ErreurSuppressionFichierPhysique"};

// To the table a size of 0 means that the content is not known. With a checksum it is that of an empty file.
bool AUnAutreContenu(const TXiFichierExterne& fichiers, Cardinal fichier, const TypeFichierExterne& nouveau) {
  const bool vide = nouveau.Taille == 0 && fichiers.TailleFichier(fichier) > 0 && nouveau.Checksum == Md5().EnHexa();
  return vide || fichiers.LeFichierPhysiqueExterneAEteModifie(fichier, nouveau);
}

// A copy before it has its name. Unless it was given that, it goes with its last holder.
struct CopieProvisoire {
  ~CopieProvisoire() { TryEffacer(Chemin); }
  // Does not wait for the disk: the next start examines all copies.
  void Ecrire(std::string_view contenu) const { FichierEnAjout(Chemin).Ajouter(contenu); }

  std::filesystem::path Chemin;
};

}  // namespace

TGestionnaireCacheFichiersExternes::TGestionnaireCacheFichiersExternes(TApplicationServeurHttp& application,
                                                                       TBaseXiCX& base, TInterlocuteur& serveur,
                                                                       CadenceCache cadence)
    : FApplication(application),
      FBase(base),
      FFichiers(base.FichierExterne),
      FCadence(cadence),
      FTelechargement(base, serveur, FJournal),
      FAtelier(application.GetBoucle()) {}

void TGestionnaireCacheFichiersExternes::Demarrer(const std::filesystem::path& nomBase) {
  Stopper();
  FJournal.Ouvrir(FApplication.Journal.GetJournalHTML().NomFichier().parent_path() / nomBase.stem(),
                  FApplication.RegistreApplication.LireValeurSession("JournalCacheFichiersExternes"));
  for (const Cardinal genre : FFichiers.GetListeGenreFichiersExternes(OGFEX_ASynchroniser)) {
    for (const Cardinal fichier : FFichiers.GetListeFichiersExternesDuGenre(genre)) Recenser(fichier);
  }
  FJournal.Ecrire(Analyse("Démarrage", 1), fmt::format("{} fichiers externes à analyser", FATraiter.NombreArticles()));
  if (!FFichiers.ExisteFichiersExternesASynchroniser()) return;
  FALAtelier = std::make_shared<std::set<Cardinal>>();
  FTimer = FApplication.GetBoucle().Minuterie(FCadence.Intervalle, true, [this] { ExecuterTacheDeFond(); });
  FAbonnement = FBase.Publisher().AbonnerXiCS(
      [this](TypeEvenement evenement, const void* nouveau) {
        Cardinal fichier = 0;
        const TypeOperation operation = TPublisherStd::OpEtArticle(evenement, fichier);
        OnChangeFichiersExternes(operation, fichier, static_cast<const TypeFichierExterne*>(nouveau));
      },
      FFichiers.NomClasse());
}

void TGestionnaireCacheFichiersExternes::Stopper() {
  FAbonnement = {};
  FTimer.Annuler();
  FALAtelier.reset();
  FATraiter.Vider();
  FTelechargement.Reset();
}

void TGestionnaireCacheFichiersExternes::AfficherJournal() const {
  if (JournalActif()) FJournal.Ouvert()->AfficherJournal(FApplication.RepertoireUserTemp());
}

bool TGestionnaireCacheFichiersExternes::EstSuspendu() const {
  return FApplication.IsModeExclusifInfo(TypeInfoModeExclusif::IME_ConsultationTemporaire);
}

void TGestionnaireCacheFichiersExternes::ExecuterTacheDeFond() {
  AvancerTelechargement();
  if (EstSuspendu()) return;
  for (const Cardinal fichier : FATraiter.ListeInfosFichiersParEtat(EFX_AAnalyser, kAnalysesParPas)) {
    AnalyserFichier(fichier);
  }
}

void TGestionnaireCacheFichiersExternes::ConfierALAtelier(Cardinal fichier, Tache travail,
                                                          std::function<void(bool)> suite) {
  FALAtelier->insert(fichier);
  FAtelier.Confier(std::move(travail), [fichier, suite = std::move(suite),
                                        aLAtelier = std::weak_ptr(FALAtelier)](std::exception_ptr erreur) {
    const auto confies = aLAtelier.lock();
    if (!confies) return;
    confies->erase(fichier);
    suite(!erreur);
  });
}

// --- Downloads

void TGestionnaireCacheFichiersExternes::AvancerTelechargement() {
  if (EstSuspendu()) return;
  const Cardinal fichier = FTelechargement.NumeroFichierExterne();
  switch (FTelechargement.Etat()) {
    case ET_Aucun:
      if (const Cardinal prochain = FATraiter.GetProchainFichierATelecharger()) {
        FJournal.Ecrire(Etape("Début téléchargement"), prochain);
        FTelechargement.CommencerTelechargement(prochain);
      }
      return;
    case ET_EnAttente:
      if (!FTelechargement.EnAttenteDepuisTropLongtemps(FCadence.Patience)) return;
      FJournal.Ecrire(Incident("En attente depuis trop longtemps"), fichier);
      return EchouerTelechargement();
    case ET_PretPourBoutSuivant:
      FJournal.Ecrire(Etape("téléchargement bout suivant"), fichier);
      return FTelechargement.TelechargerBoutSuivant();
    case ET_Termine:
      return Recevoir(fichier);
    case ET_EnErreur:
      return ConclureReception(fichier, false);
  }
}

void TGestionnaireCacheFichiersExternes::NotificationArriveeFlux(Cardinal identFichierExterne,
                                                                 std::string_view guidSession, std::string_view octets,
                                                                 TypeCompteRenduActionFichierExterne compteRendu) {
  if (!FTelechargement.Attend(identFichierExterne, guidSession)) return;
  const Cardinal fichier = FTelechargement.NumeroFichierExterne();
  if (compteRendu == CRFEX_OK) {
    FJournal.Ecrire(Etape("Arrivée flux"), fichier, std::to_string(octets.size()));
    FTelechargement.NotificationArriveeFlux(octets);
    if (FTelechargement.Etat() != ET_EnErreur) AvancerTelechargement();
    return;
  }
  const bool perdu = compteRendu == CRFEX_FichierInexistant || compteRendu == CRFEX_FichierDesynchroniseBase;
  EchouerTelechargement(perdu ? TypeErreur::Definitive : TypeErreur::Passagere);
  FJournal.Ecrire(Incident("Arrivée flux en erreur"), fichier, kNomsComptesRendus[compteRendu]);
}

std::string TGestionnaireCacheFichiersExternes::CheminProvisoire(Cardinal fichier, std::string_view nom) const {
  return FFichiers.CheminRelatif(fichier, TXiFichierExterne::TypeRepertoireGenre::Sans)
      .replace_filename(fmt::format(".{}", nom));
}

// Written beside its place: meanwhile the document may be renamed, replaced or deleted.
void TGestionnaireCacheFichiersExternes::Recevoir(Cardinal fichier) {
  if (FALAtelier->contains(fichier)) return;
  const std::string guid = FTelechargement.GuidSession();
  const std::string provisoire = CheminProvisoire(fichier, guid);
  const auto copie = std::make_shared<CopieProvisoire>();
  copie->Chemin = FFichiers.CheminComplet(FFichiers.Get(fichier).Genre, provisoire);
  ConfierALAtelier(
      fichier, [copie, contenu = FTelechargement.PrendreContenu()] { copie->Ecrire(contenu); },
      [this, fichier, guid, provisoire, copie](bool ecrite) {
        if (FTelechargement.GuidSession() != guid) return;
        if (ecrite) return ConclureReception(fichier, Installer(fichier, provisoire));
        FJournal.Ecrire(kReceptionEnErreur, fichier);
        FATraiter.Reporter(fichier);  // a disk may stay full for hours
        FTelechargement.Reset();
      });
}

// At once, since their teacher is about to look at them.
void TGestionnaireCacheFichiersExternes::Deposer(const TDictionnaireFlux& recus, Tache suite) {
  const auto parMd5 = std::make_shared<std::map<std::string, std::string_view>>();
  FAtelier.Confier(
      [parMd5, &recus] {
        for (const auto& [nom, flux] : recus) parMd5->emplace(Md5().Ajouter(flux->Contenu).EnHexa(), flux->Contenu);
      },
      [this, parMd5, suite = std::move(suite), aLAtelier = std::weak_ptr(FALAtelier)](std::exception_ptr) {
        const auto confies = aLAtelier.lock();
        if (!confies) return suite();
        for (const Cardinal fichier :
             FATraiter.ListeInfosFichiersParEtat(EFX_ATransferer, FATraiter.NombreArticles())) {
          const auto recu = parMd5->find(FFichiers.Get(fichier).Checksum);
          if (recu != parMd5->end() && !confies->contains(fichier)) Deposer(fichier, recu->second);
        }
        FAtelier.Confier([] {}, [suite](std::exception_ptr) { suite(); });  // behind the copies
      });
}

void TGestionnaireCacheFichiersExternes::Deposer(Cardinal fichier, std::string_view contenu) {
  const std::string md5 = FFichiers.Get(fichier).Checksum;
  const std::string provisoire = CheminProvisoire(fichier, fmt::format("{}.{}", md5, fichier));
  const auto copie = std::make_shared<CopieProvisoire>();
  copie->Chemin = FFichiers.CheminComplet(FFichiers.Get(fichier).Genre, provisoire);
  ConfierALAtelier(
      fichier, [copie, contenu] { copie->Ecrire(contenu); },
      [this, fichier, md5, provisoire, copie](bool ecrite) {
        if (!FATraiter.EstDansLEtat(fichier, EFX_ATransferer)) return;
        if (FFichiers.Get(fichier).Checksum != md5) return;  // replaced meanwhile
        if (!ecrite || !Installer(fichier, provisoire)) return FJournal.Ecrire(kReceptionEnErreur, fichier);
        FATraiter.SupprimerInfosFichier(fichier);
        if (FTelechargement.NumeroFichierExterne() == fichier) FTelechargement.Reset();
      });
}

bool TGestionnaireCacheFichiersExternes::Installer(Cardinal fichier, const std::string& provisoire) {
  const TypeFichierExterne& article = FFichiers.Get(fichier);
  auto& service = Acceder<IServiceFichierExterne>(FBase);
  service.SupprimerFichierPhysique(fichier);  // whatever stands in its way
  return service.RenommerFichierPhysique(provisoire, article.CheminRelatif, article.Genre);
}

void TGestionnaireCacheFichiersExternes::ConclureReception(Cardinal fichier, bool reussie) {
  FJournal.Ecrire(reussie ? Etape("Réception ok") : kReceptionEnErreur, fichier);
  if (!reussie) return EchouerTelechargement();
  FATraiter.SupprimerInfosFichier(fichier);
  FTelechargement.Reset();
  AvancerTelechargement();
}

void TGestionnaireCacheFichiersExternes::EchouerTelechargement(TypeErreur erreur) {
  FATraiter.MettreFichierEnErreur(FTelechargement.NumeroFichierExterne(), erreur);
  FTelechargement.Reset();
}

// --- Copies that were there at the start

// What is missing or was cut short needs no examination: a new site lacks all.
void TGestionnaireCacheFichiersExternes::Recenser(Cardinal fichier) {
  const std::optional<EtatFichier> copie = TryEtat(FFichiers.CheminComplet(fichier));
  const bool entiere = copie && std::cmp_equal(copie->taille, FFichiers.TailleFichier(fichier));
  FATraiter.AjouterOuModifierInfosFichier(fichier, entiere ? EFX_AAnalyser : EFX_ATransferer);
  if (copie && !entiere) JeterCopie(fichier);
}

void TGestionnaireCacheFichiersExternes::AnalyserFichier(Cardinal fichier) {
  if (FALAtelier->contains(fichier)) return;
  const std::filesystem::path chemin = FFichiers.CheminComplet(fichier);
  const std::optional<EtatFichier> etat = TryEtat(chemin);
  if (!etat || std::cmp_not_equal(etat->taille, FFichiers.TailleFichier(fichier))) {
    return ConclureAnalyse(fichier, false);
  }
  const auto md5 = std::make_shared<std::string>();
  ConfierALAtelier(
      fichier, [md5, chemin] { *md5 = MD5Fichier(chemin); },
      [this, md5, fichier](bool lue) {
        if (!FATraiter.EstDansLEtat(fichier, EFX_AAnalyser)) return;  // changed or deleted meanwhile
        ConclureAnalyse(fichier, lue ? std::optional(*md5 == FFichiers.Get(fichier).Checksum) : std::nullopt);
      });
}

void TGestionnaireCacheFichiersExternes::ConclureAnalyse(Cardinal fichier, std::optional<bool> synchrone) {
  if (!synchrone) return FATraiter.MettreFichierEnErreur(fichier);
  FJournal.Ecrire(Analyse(*synchrone ? "Fichier ok" : "Fichier à transférer"), fichier);
  if (*synchrone) return FATraiter.SupprimerInfosFichier(fichier);
  FATraiter.ModifierEtat(fichier, EFX_ATransferer);
  JeterCopie(fichier);
}

// --- Changes of the base

void TGestionnaireCacheFichiersExternes::OnChangeFichiersExternes(TypeOperation operation, Cardinal fichier,
                                                                  const TypeFichierExterne* nouveau) {
  if (!FFichiers.EstUnFichierExterneASynchroniser(fichier)) return;
  if (operation == cNotifApresCreation) {
    FJournal.Ecrire(Etape("Création sur broadcast"), fichier);
    FATraiter.AjouterOuModifierInfosFichier(fichier, EFX_ATransferer);
  } else if (operation == cNotifAvantSuppression) {
    FJournal.Ecrire(Etape("Suppression sur broadcast"), fichier);
    FATraiter.SupprimerInfosFichier(fichier);
    JeterCopie(fichier);
  } else if (operation == cNotifAvantModification && AUnAutreContenu(FFichiers, fichier, *nouveau)) {
    FJournal.Ecrire(Etape("Mise en téléchargement sur broadcast"), fichier);
    FATraiter.AjouterOuModifierInfosFichier(fichier, EFX_ATransferer);
    JeterCopie(fichier);
  } else if (operation == cNotifAvantModification && FFichiers.LeFichierPhysiqueExterneAEteRenomme(fichier, *nouveau)) {
    Renommer(fichier, *nouveau);
  }
}

// A copy that cannot follow its name is fetched again. By its date browsers know that it is not the file which had that
// name before.
void TGestionnaireCacheFichiersExternes::Renommer(Cardinal fichier, const TypeFichierExterne& nouveau) {
  const std::filesystem::path copie = FFichiers.CheminComplet(fichier);
  if (!TryEtat(copie)) return;
  std::error_code ignoree;
  last_write_time(copie, std::filesystem::file_time_type::clock::now(), ignoree);
  FJournal.Ecrire(Etape("Renommage sur broadcast"), fichier);
  const TypeFichierExterne& ancien = FFichiers.Get(fichier);
  auto& service = Acceder<IServiceFichierExterne>(FBase);
  if (service.RenommerFichierPhysique(ancien.CheminRelatif, nouveau.CheminRelatif, ancien.Genre)) return;
  FATraiter.AjouterOuModifierInfosFichier(fichier, EFX_ATransferer);
  JeterCopie(fichier);
}

void TGestionnaireCacheFichiersExternes::JeterCopie(Cardinal fichier) {
  if (FTelechargement.NumeroFichierExterne() == fichier) FTelechargement.Reset();
  Acceder<IServiceFichierExterne>(FBase).SupprimerFichierPhysique(fichier);
}
