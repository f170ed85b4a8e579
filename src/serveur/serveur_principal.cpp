#include "serveur/serveur_principal.h"

#include "application/information_application.h"
#include "domaine/documents/fichier_externe.h"
#include "domaine/droits/copie_utilisateur.h"
#include "moteur/fichiers/fichiers_base.h"
#include "moteur/fichiers/formats.h"
#include "moteur/fichiers/pertes.h"
#include "moteur/netbase/exceptions_net.h"
#include "plateforme/fichiers/copies_partielles.h"
#include "plateforme/processus.h"
#include "serveur/consultation.h"
#include "serveur/original.h"
#include "serveur/saisies/preparation.h"
#include "services/interfaces/administration/copies.h"
#include "services/interfaces/administration/saisies_net.h"
#include "services/listes.h"
#include "types/fichiers/file.h"
#include "types/temps/dates.h"

namespace fs = std::filesystem;

namespace {

constexpr Texte RS_FichierAbsent{"ServeurPrincipal_RS_FichierAbsent",
                                 "La base \"%s\" n'existe pas : indiquez un fichier .cmx."};
constexpr Texte RS_OuvertureImpossible{"ServeurPrincipal_RS_OuvertureImpossible",
                                       "La base \"%s\" ne peut pas être ouverte. %s"};
constexpr Texte RS_OriginalDeCetteVersion{"ServeurPrincipal_RS_OriginalDeCetteVersion",
                                          "%s. Celle de la version de ce programme est gardée à côté : %s"};
constexpr Texte RS_AConvertir{"ServeurPrincipal_RS_AConvertir",
                              "La base \"%s\" est d'une version antérieure. %s Lancez une fois, avec son code : "
                              "%s \"%s\" --convertir CODE"};
constexpr Texte RS_OriginalGarde{"ServeurPrincipal_RS_OriginalGarde",
                                 "Des articles n'ont pas pu être lus : le fichier d'origine est gardé dans %s"};
constexpr Texte RS_LiensVides{"ServeurPrincipal_RS_LiensVides",
                              "La base %s est servie entière, mais il manque un lien obligatoire à certains articles."};
constexpr Texte RS_ServieTelleQuelle{"ServeurPrincipal_RS_ServieTelleQuelle", "La base %s est servie telle quelle."};

// Whoever goes back to an earlier release finds the base that a later one has converted, and the original.
std::string PourquoiFermee(const fs::path& fichier, const std::exception& erreur) {
  const fs::path original = AvecSuffixeDeVersion(fichier, GetInformationApplicationCX().Version);
  const std::string raison = TexteComplet(erreur);
  return fs::exists(original) ? RS_OriginalDeCetteVersion(raison, original.native()) : raison;
}

}  // namespace

TComptesServeur OuvrirComptes(const fs::path& fichier) {
  if (!fs::is_regular_file(fichier)) throw std::runtime_error(RS_FichierAbsent(fichier.native()));
  const fs::path profils = fs::path(fichier).replace_extension(".profils");
  const fs::path presents = TFile::ExactFileCase(profils);
  return {presents.empty() ? profils : presents, fichier.stem().native()};
}

ServeurPrincipal::ServeurPrincipal(Boucle& boucle, IJournalEvenements& journal, const fs::path& fichier)
    : Liens(boucle, journal),
      Comptes(OuvrirComptes(fichier)),
      NetBase(Base, {.VersionEcriture = GetInformationApplicationCX().Version,
                     .Formats = &ListeNetFormatterClassCX(),
                     .Journal = &journal}),
      Connecte(Comptes.Gestion().GetBaseXiUTI(), Base),
      Lien(Liens, NetBase, Comptes, Connecte),
      FUtilisateurs(Lien.Programme, Comptes.Gestion(), Base, Connecte, FOffres, Lien.TousLogues) {
  if (Comptes.SontNouveaux()) {
    const fs::path& comptes = Comptes.Gestion().GetNomFichierBase();
    journal.AjoutEvenement("Base", RS_PrioriteWarning(), RS_ComptesNouveaux(comptes.native()), "");
  }
  Connecte.Profil.SetIdentProfilServeurEnCours(Comptes.IdentProfil());
  Base.CopieUtilisateur.SetUtilisateurConnecte([this] { return Connecte.GetNumero(); });
  Base.FichierExterne.SetInstanciateurConfiguration(ConfigurationFichierExterneCX);
  try {
    Ouvrir(fichier);
  } catch (const EExceptionConversionReservee& erreur) {
    throw std::runtime_error(
        RS_AConvertir(fichier.native(), erreur.what(), CheminExecutable().native(), fichier.native()));
  } catch (const std::exception& erreur) {
    throw std::runtime_error(RS_OuvertureImpossible(fichier.native(), PourquoiFermee(fichier, erreur)));
  }
  Lien.Programme.Offrir(FOffres);
  FOffres.DeclarerObjetReseau(kBaseProduit, InstallerServicesLocaux(NetBase, Connecte),
                              std::bind_front(ExigerAccesAuService, std::cref(Connecte)));
  // An account owns nothing until the timetable has a copy of it.
  Lien.Traiter([this] { Acceder<IServiceAdministreUtilisateur>(Base).Synchroniser(NetBase.GetVersionLue()); });
  FUtilisateurs.SurModification = [this] {
    Lien.DeconnecterLesComptesRetires();
    Acceder<IServiceAdministreUtilisateur>(Base).Synchroniser(NetBase.GetVersionEcriture());
  };
  auto& traiter = Acceder<IServiceRirazOve>(Base).TraiterSaisiesNet;
  traiter = [this](const std::string& document, const auto& fichiers) {
    return Saisies.TraiterSaisiesNet(document, fichiers.get());
  };
  const fs::path documents = Base.FichierExterne.GetRepertoireRacinePourGenre(GenreDocumentJoint);
  Lien.LireAilleurs = [indice = traiter.Indice, documents](std::string_view requete) {
    return PreparerSaisie(requete, indice, documents);
  };
}

ServeurPrincipal::~ServeurPrincipal() {
  FOffres.EnleverObjetReseau(kBaseProduit);
  NetBase.SetProxiesServicesLocaux(nullptr);
}

// What the reading has mended or added made no command: the file is written anew before the first one is added to it.
// Without any of that it can do without, as long as there is no room.
void ServeurPrincipal::Ouvrir(const fs::path& fichier) {
  NetBase.SessionDeTravail().SessionSuivie = true;
  const IResultat ecarts = NetBase.LireBaseDepuisFichiers(fichier);
  const fs::path bak = fs::path(fichier).replace_extension(".bak");
  for (const fs::path& ecrit : {fichier, bak, Comptes.Gestion().GetNomFichierBase()}) EffacerCopiesPartielles(ecrit);
  TypeCopiesGardees copies;
  if (TraduitUnePerte(ecarts)) {
    copies[fichier] = fichier.native() + FormaterDate("\".\"yyyymmdd\"-\"hhnnss", Maintenant());
  }
  const bool suffit = copies.empty() && !NetBase.EstModifiee() && NetBase.ControleBase().AccepteDesCommandes();
  try {
    const IResultat erreurs = EnregistrerEnGardant(copies, NetBase);
    if (TraduitUnePerte(erreurs)) NetBase.Journaliser(fichier.native(), TexteComplet(erreurs));
  } catch (const EExceptionEcritureFichier& erreur) {
    if (!suffit) throw;
    NetBase.Journaliser(RS_ServieTelleQuelle(fichier.native()), TexteComplet(erreur));
  }
  if (!ecarts) return;
  NetBase.Journaliser(copies.empty() ? RS_LiensVides(fichier.native()) : RS_OriginalGarde(copies[fichier].native()),
                      TexteComplet(ecarts));
}

std::uint16_t ServeurPrincipal::Ecouter(TIPEndPoint local) {
  const std::uint16_t port = Lien.Ecouter(local);
  Comptes.MettreEnService(NetBase.NomBase().filename().native(), port);
  return port;
}
