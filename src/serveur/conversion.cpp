#include "serveur/conversion.h"

#include "application/dialogue.h"
#include "application/information_application.h"
#include "domaine/anciens/apport_matiere.h"
#include "domaine/net_base.h"
#include "moteur/fichiers/formats.h"
#include "moteur/netbase/exceptions_net.h"
#include "plateforme/fichiers/copies_partielles.h"
#include "serveur/original.h"
#include "services/interfaces/administration/copies.h"
#include "services/listes.h"
#include "types/fichiers/directory.h"
#include "utilisateurs/gestion_utilisateur_connecte.h"
#include "utilisateurs/lien_copies.h"

namespace fs = std::filesystem;

namespace {

constexpr Texte RS_CompteRefuse{"Conversion_RS_CompteRefuse", "Code ou mot de passe incorrect."};
constexpr Texte RS_FichiersManquants{"Conversion_RS_FichiersManquants",
                                     "Remettez d'abord en place les fichiers de la base qui manquent : %s"};

constexpr Texte RS_FichiersHomonymes{"Conversion_RS_FichiersHomonymes",
                                     "Les fichiers %s et %s ne diffèrent que par la casse : n'en laissez qu'un ici, "
                                     "celui de cette base."};

constexpr std::string_view kApports = "Apports des matières";

// The system that these files come from has room for one of them.
void RefuserUnHomonyme(const fs::path& fichier) {
  const std::string nom = fichier.filename();
  for (const std::string& autre :
       TDirectory::GetFiles(fichier.parent_path(), "*.*", TDirectory::TypeEntrees::Fichiers)) {
    if (autre != nom && ComparerTextes(autre, nom) == 0) Lever<EExceptionNet>(RS_FichiersHomonymes(nom, autre));
  }
}

class NetBaseAConvertir : public TNetBaseCX {
 public:
  NetBaseAConvertir(TBaseXiCX& base, const TypeEnvironnementNetBase& environnement,
                    const TGestionUtilisateurConnecte& connecte)
      : TNetBaseCX(base, environnement), FConnecte(connecte) {}

  const TFichiers& Originaux() const { return FOriginaux; }

 private:
  bool PeutConvertir() const override {
    return FConnecte.EstAdministrateurDuProfil() && FConnecte.GetGenreConnexion() == AutoriseModif;
  }
  void SignalerFichiersManquants(const TFichiers& fichiers) override {
    if (AccepterFichiersManquants(fichiers.size())) return;
    std::string noms;
    for (const fs::path& fichier : fichiers) noms.append(noms.empty() ? "" : ", ").append(fichier.filename());
    Lever<EExceptionNet>(RS_FichiersManquants(noms));
  }
  // The last moment at which the base has the files and the tables of its own version.
  IResultat FaireApresChargementBase(IProgression* progression) override {
    for (const auto& fichier : NetFichiers()) {
      if (!fichier->LeFichierExiste()) continue;
      if (fichier.get() != &ControleBase()) RefuserUnHomonyme(fichier->GetNomFichier());
      FOriginaux.push_back(fichier->GetNomFichier());
    }
    IResultat erreurs = TNetBaseCX::FaireApresChargementBase(progression);
    if (const auto* apports = BaseXiCX().TableDeClasse<TXiApportMatiere>()) {
      AjouterAErreur(erreurs, apports->Convertir(), kApports);
      AjouterAErreur(erreurs, BaseXiCX().TableDeClasse<TXiRelationApportPeriode>()->Convertir(), kApports);
    }
    return erreurs;
  }

  const TGestionUtilisateurConnecte& FConnecte;
  TFichiers FOriginaux;
};

}  // namespace

TypeConversion ConvertirBase(const fs::path& fichier, TComptesServeur& comptes, std::string_view login,
                             std::string_view motDePasse, IDialogue& dialogue) {
  TBaseXiCX base(0);
  TBaseXiUtilisateurs& utilisateurs = comptes.Gestion().GetBaseXiUTI();
  TGestionUtilisateurConnecte connecte(utilisateurs, base);
  connecte.Profil.SetIdentProfilServeurEnCours(comptes.IdentProfil());
  const TypeLoginCrypte crypte = CrypterLogin(login);
  if (connecte.VerifierUtilisateurPourConnexion(crypte, CrypterMotDePasse(motDePasse)).Resultat != LoginOk)
    throw std::runtime_error(RS_CompteRefuse());
  connecte.SetLogin(crypte);

  const TLienCopiesUtilisateurs copies(base, utilisateurs);
  NetBaseAConvertir netBase(base,
                            {.VersionEcriture = GetInformationApplicationCX().Version,
                             .Formats = &ListeNetFormatterClassCX(),
                             .Dialogue = &dialogue},
                            connecte);
  const std::shared_ptr<IProgression> progression = dialogue.CreerProgression();
  TypeConversion conversion;
  conversion.NonRepris = netBase.LireBaseDepuisFichiers(fichier, {.Progression = progression.get()});
  const TypeVersion& version = netBase.GetVersionLue();
  if (VersionsEgales(version, netBase.GetVersionEcriture(), 3)) return {};
  // Only now is it known how that version named the owners of articles.
  InstallerServicesLocaux(netBase, connecte);
  Acceder<IServiceAdministreUtilisateur>(base).Synchroniser(version);
  conversion.Original = NomDOriginal(netBase.NomBase(), version);
  TypeCopiesGardees originaux;
  for (const fs::path& ancien : netBase.Originaux()) {
    originaux[ancien] = fs::path(conversion.Original).replace_extension(ancien.extension());
  }
  EffacerCopiesPartielles(netBase.NomBase());
  EnregistrerEnGardant(originaux, netBase, progression.get());  // its errors are what the reading has told already
  return conversion;
}
