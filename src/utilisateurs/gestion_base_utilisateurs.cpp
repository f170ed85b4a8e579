/*
 * Keeps one user base in step with a file or with streams. Opening reads or creates the file,
 * drops the articles that could not be saved again and notes whether the file has an older
 * version; the first save after that copies the original aside before it writes. A stream is read
 * into a temporary base and then merged, so the two long-lived objects stay the same. Foreseen
 * file errors come back as an IResultat, null meaning success, which Modifier turns into an
 * exception.
 */
#include "utilisateurs/gestion_base_utilisateurs.h"

#include <unistd.h>

#include <cerrno>

#include "application/langues/traductions.h"
#include "moteur/netbase/exceptions_net.h"
#include "plateforme/processus.h"

namespace fs = std::filesystem;

namespace {

constexpr Texte RS_LectureBaseProfilImpossible{"ImplGestionBaseUtilisateurs_RS_LectureBaseProfilImpossible",
                                               "Lecture de la base utilisateurs %s impossible"};
constexpr Texte RS_FichierLectureSeule{"ImplGestionBaseUtilisateurs_RS_FichierLectureSeule",
                                       "Le fichier %s est en lecture seule."};
constexpr Texte RS_FichierVerrouille{"ImplGestionBaseUtilisateurs_RS_FichierVerrouille",
                                     "Le fichier %s est en cours d'utilisation."};
constexpr Texte RS_DroitEcritureInsuffisant{"ImplGestionBaseUtilisateurs_RS_DroitEcritureInsuffisant",
                                            "Vous ne possédez pas les droits permettant d'écrire le fichier %s"};

// Goes by the owner's write bit, not by what this process could do: a file of mode 0444 counts as
// read-only even for root. A missing file on a writable disk does not count.
bool EstEnLectureSeule(const fs::path& fichier) {
  if (access(fichier.c_str(), W_OK) != 0 && errno == EROFS) return true;  // its disk is
  return fs::exists(fichier) && (fs::status(fichier).permissions() & fs::perms::owner_write) == fs::perms::none;
}

// The file of its lock may belong to somebody else.
bool EstVerrouillable(const fs::path& fichier) try {
  VerrouFichier::Prendre(fichier, Prise::Partagee, Prise::Exclusive);
  return true;
} catch (const EFichier&) {
  return false;
}

// Goes through the reasons until one fits. A missing file could not be created, hence the lack of
// rights; a file that is writable and whose lock can be tried is taken to be in use by somebody
// else.
[[noreturn]] void RefuserOuverture(const fs::path& fichier) {
  const Texte& raison = !fs::exists(fichier)         ? RS_DroitEcritureInsuffisant
                        : EstEnLectureSeule(fichier) ? RS_FichierLectureSeule
                        : !EstVerrouillable(fichier) ? RS_DroitEcritureInsuffisant
                                                     : RS_FichierVerrouille;
  Lever<EExceptionVerrouillageFichier>(raison(fichier.filename().string()));
}

struct TGestionnaireResultatVerrouillageFichierUTI : IGestionResultatVerrouillageFichier {
  void ModeRefuse(TNetBase&, TypeModeOuvertureFichier, const TFichiers& refuses,
                  std::optional<TypeModeOuvertureFichier> suivant) override {
    if (!suivant) RefuserOuverture(refuses.front());
  }
};

void ReserverAuProprietaire(const fs::path& fichier) {
  fs::permissions(fichier, fs::perms::owner_read | fs::perms::owner_write);
}

IResultat ErreurAvecCause(const std::string& message, const std::exception& cause) {
  IResultat erreur;
  AjouterAErreur(erreur, std::make_shared<TErreur>(TexteComplet(cause)), message);
  return erreur;
}

// What a file may hold but no image can carry: articles without an Ident, assignments of something that is gone.
void RetirerLesDebris(TBaseXiUtilisateurs& base) {
  for (const auto& table : base.Tables()) {
    for (const Cardinal numero : table->NumerosArticles()) {
      if (table->NumeroEnIdent(numero) == 0 || !table->ReferencesExternesValides(numero))
        table->DetruireArticle(numero);
    }
  }
}

IResultat LireImageEtEtats(TNetBaseUtilisateurs& netBase, std::string_view flux) {
  Lecteur lecteur(flux, Lecteur::Tailles::Avec);
  if (Lecteur(lecteur).ReadFlux().empty()) throw EReadError();  // or it would pass for a base without accounts
  IResultat erreurs = netBase.LireBaseDepuisStream(lecteur);
  netBase.DeserialiserDonneesMemoire(lecteur);
  return erreurs;
}

}  // namespace

TGestionBaseUtilisateurs::TGestionBaseUtilisateurs(TypeModeBaseUtilisateur mode, const fs::path& nomFichier)
    : FNomFichier(nomFichier.empty() ? fs::path() : CheminExecutable().parent_path() / nomFichier),
      FBaseXiUTI(0, mode) {}

void TGestionBaseUtilisateurs::Liberer() {
  FNetBaseUTI.FermerBase();
  FNetBaseUTI.FermerFichiers();
  FBaseXiUTI.GroupeUtilisateurs.OublierPreExistants();
}

// --- The file

IResultat TGestionBaseUtilisateurs::OuvrirFichier(const fs::path& nom,
                                                  const TModeOuvertureFichierDynArray& strategies) {
  const bool lectureSeule = FNetBaseUTI.FAutoriseVerrouillageLectureSeule;
  TGestionnaireResultatVerrouillageFichierUTI gestionnaire;
  try {
    // A missing file is created if it is this base's own; any other, such as the source of
    // RemplacerParFichier, has to exist.
    if (nom == FNomFichier && !fs::exists(nom)) {
      FNetBaseUTI.CreerBaseAvecFichiers(
          nom, {}, {{lectureSeule ? GOF_LectureEcriture : GOF_LectureEcritureExclusive}, &gestionnaire});
    } else {
      if (nom == FNomFichier && !lectureSeule && EstEnLectureSeule(nom)) RefuserOuverture(nom);
      FNetBaseUTI.LireBaseDepuisFichiers(nom, {strategies, &gestionnaire});
      FEstAncienne = !VersionsEgales(FNetBaseUTI.GetVersionLue(), FNetBaseUTI.GetVersionEcriture(), 3);
      RetirerLesDebris(FBaseXiUTI);
    }
    if (nom == FNomFichier && EstInscriptible()) ReserverAuProprietaire(nom);  // those of before may be open to all
    return nullptr;
  } catch (const EExceptionVerrouillageFichier& erreur) {
    return erreur.GetResultat();
  } catch (const std::exception& erreur) {
    // A failed read may have filled some tables, so they are emptied. The handler for a refused
    // lock, above, leaves them as they are.
    Liberer();
    return ErreurAvecCause(RS_LectureBaseProfilImpossible(nom.string()), erreur);
  }
}

IResultat TGestionBaseUtilisateurs::Ouvrir(bool enregistrerApres) {
  if (FNomFichier.empty()) return std::make_shared<TErreur>("La base utilisateurs n'a pas de fichier");
  TModeOuvertureFichierDynArray strategies = {GOF_LectureEcriture};
  if (FNetBaseUTI.FAutoriseVerrouillageLectureSeule) strategies.push_back(GOF_LectureSeule);
  if (IResultat erreur = OuvrirFichier(FNomFichier, strategies)) return erreur;
  return enregistrerApres ? Enregistrer() : nullptr;
}

bool TGestionBaseUtilisateurs::EstInscriptible() const {
  return FNetBaseUTI.ControleBase().EstOuvert() && FNetBaseUTI.GetModeOuvertureFichier() != GOF_LectureSeule;
}

IResultat TGestionBaseUtilisateurs::Enregistrer() {
  // Success, not an error: Modifier thus works on a base without a file, and Ouvrir with
  // enregistrerApres on a file that could only be opened for reading.
  if (!EstInscriptible()) return nullptr;
  try {
    if (FEstAncienne) GarderLOriginal();
    FNetBaseUTI.EcrireBase();
    return nullptr;
  } catch (const EExceptionNet& erreur) {
    return erreur.GetResultat();
  } catch (const EFichier& erreur) {
    return std::make_shared<TErreur>(erreur.what());
  }
}

// The programs of before cannot read the one that takes its place.
void TGestionBaseUtilisateurs::GarderLOriginal() {
  CopierFichiersBase(FNomFichier, NomDOriginal(FNomFichier, FNetBaseUTI.GetVersionLue()), {FNomFichier});
  // Cleared after the copy: if that throws, the next save tries again, and nothing has been
  // written over the original.
  FEstAncienne = false;
}

IResultat TGestionBaseUtilisateurs::RemplacerParFichier(const fs::path& autre) {
  // Opened by an object of its own, so a bad file is found while this base is still untouched.
  // That object has no file name, hence does not create `autre` or change its permissions.
  TGestionBaseUtilisateurs source(FBaseXiUTI.Mode);
  if (IResultat erreur = source.OuvrirFichier(autre, {GOF_LectureEcritureExclusive})) return erreur;
  if (FNomFichier.empty()) return nullptr;
  Liberer();
  IResultat erreur;
  try {
    // The file exists with owner-only access before the passwords go into it. Liberer has to come
    // first, as the copy goes to the very file this base holds open.
    if (!fs::exists(FNomFichier)) RemplacerFichier(FNomFichier, "", Lecteurs::Proprietaire);
    ReserverAuProprietaire(FNomFichier);
    source.FNetBaseUTI.EnregistrerUneCopieSous(FNomFichier);
  } catch (const std::exception& cause) {
    erreur = ErreurAvecCause(RS_DroitEcritureInsuffisant(FNomFichier.filename().string()), cause);
  }
  // Reopens after a failure too, or the program would go on with empty tables. The error of the
  // copy outranks that of the reopening.
  const IResultat reouverture = Ouvrir(false);
  return erreur ? erreur : reouverture;
}

void TGestionBaseUtilisateurs::Modifier(const std::function<void()>& changements) {
  const auto transaction = FBaseXiUTI.CreerTransaction(false);
  changements();
  if (const IResultat erreur = Enregistrer()) DeclencherException(erreur);
  transaction->Commit();
}

// --- Streams

Octets TGestionBaseUtilisateurs::SerialiserDansFlux(bool partielle) {
  // The accounts are the tables that a partial stream leaves out. LireImageEtEtats relies on the
  // order below: the base first, then the data in memory.
  const std::set<std::string> comptes = {"Utilisateur", "GroupeUtilisateurs", "AffectationUtilisateur"};
  TBinaryFormatterWithSize formatter;
  FNetBaseUTI.SerialiserBase(formatter, partielle ? comptes : std::set<std::string>());
  FNetBaseUTI.SerialiserDonneesMemoire(formatter);
  return formatter.Prendre();
}

IResultat TGestionBaseUtilisateurs::LireDepuisFlux(std::string_view flux, bool partielle) {
  if (partielle) Liberer();
  TBaseXiUtilisateurs recue(1, FBaseXiUTI.Mode);
  TNetBaseUtilisateurs netBase(recue);
  IResultat erreurs = LireImageEtEtats(netBase, flux);
  FusionnerAvec(recue);
  return erreurs;
}

// An article is refused when its name or login is still held by one that is on its way out: the next round takes it.
// Its assignments may then need one more.
void TGestionBaseUtilisateurs::FusionnerAvec(const TBaseXiUtilisateurs& recue) {
  // Say the login of account 5 passes to a new account 9: the first round can refuse 9 while 5
  // still has it, the second takes it, and a third serves its assignment. A round in which
  // everything is taken ends the loop early.
  bool toutPris = false;
  for (int tour = 0; tour < 3 && !toutPris; ++tour) {
    FBaseXiUTI.Desynchroniser();
    toutPris = FBaseXiUTI.FusionnerAvec(recue);
    FBaseXiUTI.Synchroniser();
  }
  FNetBaseUTI.GererArticlesInitiaux(true);
}
