/*
 * Moves the content of a base between one of its files and the objects of FNetBase. Reading picks
 * a format, has it split the image into a skeleton, and hands settings, items and commands to the
 * base in that order. Saving builds a whole image and replaces the file, while EcrireCommandes
 * only adds at the known end. FFichier is the open file: Lire from the file and EcrireCommandes
 * need it, whereas Ecrire takes it itself. Deviations that let the reading go on are gathered in
 * an IResultat; a broken structure throws.
 */
#include "moteur/fichiers/net_fichier.h"

#include <fmt/format.h>

#include <algorithm>

#include "application/langues/traductions.h"
#include "moteur/fichiers/formats.h"
#include "moteur/fichiers/pertes.h"
#include "moteur/netbase/exceptions_net.h"
#include "moteur/netbase/net_base.h"
#include "plateforme/erreurs_systeme.h"
#include "types/fichiers/file.h"

namespace fs = std::filesystem;

namespace {

constexpr Texte RS_LectureDeLaBase{"NetBase_RS_LectureDeLaBase", "Lecture de la base %s"};
constexpr Texte RS_ConversionDeLaBase{"NetBase_RS_ConversionDeLaBase", "Conversion de la base de %s en %s"};

IResultat ErreurNetFichier(const std::string& message, const EFichier& cause) {
  IResultat erreur;
  AjouterAErreur(erreur, std::make_shared<TErreur>(RaisonSansChemin(cause)), message);
  return erreur;
}

// What the link puts before an image, where that lies.
constexpr std::size_t kPlaceDuLien = 4096;

// Commands are written in today's form, and read in that of their file.
bool FormatDeCommandes(const TNetBase& base, const TNetFormatter& format, const TSqueletteNetFichier& squelette) {
  // The address is compared, not the class: formats of the same class with another signature or
  // encoding are different. Both conditions must hold before commands may be added to the file.
  return &format == &base.Environnement().Formats->GetNetFormatterEcriture() &&
         VersionsEgales(squelette.FEnteteNetFichier.VersionBase, base.GetVersionEcriture(), 3);
}

// What does not stop the reading.
IResultat AnomaliesDuFichier(const TNetBase& base, const TSqueletteNetFichier& squelette, const std::string& nom) {
  const std::string titre = fmt::format("TNetFichier.Lire : Erreur de lecture {}", nom);
  IResultat erreurs;
  // The identifier is optional, and a format that finds none in its files skips this test. Both
  // anomalies can be reported together.
  if (squelette.FIdentifiantBase && *squelette.FIdentifiantBase != base.IdentifiantBase()) {
    AjouterAErreur(erreurs, std::make_shared<TErreur>("IdentifiantBase différent dans le fichier " + nom), titre);
  }
  if (squelette.FCommandesPerdues) {
    AjouterAErreur(erreurs, std::make_shared<TErreur>(fmt::format("LireCommande {} : Erreur chargement", nom)), titre);
  }
  return erreurs;
}

std::string TitreDeLecture(const TNetBase& base) {
  const TypeVersion &lue = base.GetVersionLue(), &ecrite = base.GetVersionEcriture();
  // Only a base older than the version written is announced as a conversion; an equal or newer one
  // gets the plain title.
  if (!VersionInferieure(lue, ecrite, 3)) return RS_LectureDeLaBase(base.NomBase().filename().string());
  return RS_ConversionDeLaBase(VersionEnChaine(lue, false, 3), VersionEnChaine(ecrite, false, 3));
}

// A base that never had a file gets one to write into.
TypeModeOuvertureFichier ModeDeReouverture(const TNetBase& base) {
  return base.GetModeOuvertureFichier() == GOF_Aucun ? GOF_LectureEcriture : base.GetModeOuvertureFichier();
}

}  // namespace

void TNetFichier::SetNomFichier(fs::path nom, bool affecterSuffixe) {
  // An empty name changes nothing: the present name and the open file stay.
  if (nom.empty()) return;
  // Unless the suffix is to be taken over, the extension of `nom` is replaced: with FSuffixe
  // ".cmx", "Lycee.old" becomes "Lycee.cmx".
  if (affecterSuffixe && nom.has_extension()) FSuffixe = nom.extension();
  nom.replace_extension(FSuffixe);
  // Bases of several files come from a system to which "Lycee.SIT" is "LYCEE.sit".
  const fs::path exact = EstControleBase() ? "" : TFile::ExactFileCase(nom);
  // An empty answer keeps the name as it was built.
  if (!exact.empty()) nom = exact;
  // The open file belongs to the former name, so it is closed before that changes. Setting the
  // same name again keeps it open.
  if (nom != FNomFichier) FermerFichier();
  FNomFichier = std::move(nom);
}

IResultat TNetFichier::OuvrirFichier(TypeModeOuvertureFichier mode, bool attendreOuverture) {
  // A file that is already open stays as it is, whatever `mode` asks for.
  if (FFichier) return nullptr;
  // TFichierReseau accepts a file that does not exist yet, so opening has to test this itself;
  // CreerFichier leaves the test out.
  if (!LeFichierExiste()) {
    return std::make_shared<TErreur>(fmt::format("Le fichier {} n'existe pas", FNomFichier.string()));
  }
  try {
    FFichier.emplace(FNomFichier, mode, attendreOuverture);
    return nullptr;
  } catch (const EFichier& erreur) {
    return ErreurNetFichier(fmt::format("Impossible d'ouvrir le fichier {}", FNomFichier.string()), erreur);
  }
}

IResultat TNetFichier::CreerFichier(TypeModeOuvertureFichier mode) {
  FermerFichier();
  try {
    // This takes hold of the name; the file itself appears when it is first written.
    FFichier.emplace(FNomFichier, mode, false);
    return nullptr;
  } catch (const EFichier& erreur) {
    return ErreurNetFichier(fmt::format("Impossible de créer le fichier {}", FNomFichier.string()), erreur);
  }
}

bool TNetFichier::SupprimerFichier() {
  std::error_code erreur;
  fs::remove(FNomFichier, erreur);
  // A file that was not there also answers true, as remove reports no error for it.
  return !erreur;
}

std::uintmax_t TNetFichier::GetTailleFichier() const { return LeFichierExiste() ? fs::file_size(FNomFichier) : 0; }

void TNetFichier::VerifierValiditeFichierOuvert(bool tentativeCorrection) {
  // An open file whose name has vanished from the disk counts as invalid too.
  if (FFichier && LeFichierExiste()) return;
  if (!tentativeCorrection) Lever<EExceptionEcritureFichier>("Fichier ouvert invalide");
  FermerFichier();
  IResultat erreur;
  // OuvrirFichier refuses a missing file, so this can renew a lost opening but does not create the
  // file anew.
  AjouterAErreur(erreur, OuvrirFichier(ModeDeReouverture(FNetBase)), "RéOuverture fichier impossible");
  if (erreur) throw EExceptionEcritureFichier(erreur);
}

const TNetFormatter& TNetFichier::FormatDe(std::string_view image) const {
  const TNetFormatter* format = FNetBase.Environnement().Formats->ChercherClasseLecture(image, FSuffixe);
  if (!format) Lever<EExceptionFormatFichierInconnu>("TNetFichier.Lire : Format de fichier inconnu");
  return *format;
}

IResultat TNetFichier::Lire(std::set<std::string>& lues, IProgression* progression) {
  const std::string message = fmt::format("TNetFichier.Lire : Erreur de lecture {}", FNomFichier.string());
  if (!FFichier) Lever<EExceptionLectureFichier>(message);
  try {
    // The image is held here until the inner Lire returns, since the elements of the skeleton
    // point into it.
    const Octets image = FFichier->Lire();
    return Lire(image, lues, progression);
  } catch (const EFichier& erreur) {
    throw EExceptionLectureFichier(ErreurNetFichier(message, erreur));
  }
}

IResultat TNetFichier::Lire(std::string_view image, std::set<std::string>& lues, IProgression* progression) {
  // A file that does not exist yet gives an empty image: there is nothing to read and no format to
  // look for.
  if (image.empty()) return nullptr;
  const TNetFormatter& format = FormatDe(image);
  const TSqueletteNetFichier squelette = format.ConstruireSquelette(image, FNomFichier.string());
  // An image that comes from a stream is not the content of FFichier, and its end would be a wrong
  // place to add commands.
  const bool duFichier = FFichier && !FNetBase.GetEtatsBase()[ebEnChargementDepuisStream];
  // For another format or version the end stays unset here, and EcrireCommandes then goes through
  // ChercherFin, which refuses such a file.
  if (duFichier && FormatDeCommandes(FNetBase, format, squelette)) FFichier->SetFin(squelette.FFin);
  // This is logged even for mere zeros behind the commands; AnomaliesDuFichier reports an error
  // only when FCommandesPerdues is set.
  if (squelette.FFin < image.size()) FNetBase.Journaliser("Commande incomplète ignorée", FNomFichier.string());
  // The version must be known before the rest: the title of the progress and the translation of
  // names depend on it.
  if (EstControleBase()) LireEntete(format, squelette);
  if (EstControleBase() && progression) {
    progression->Commencer(TitreDeLecture(FNetBase), FNetBase.NetFichiers().size() + FNetBase.NetDonnees().size());
  }
  // Has to precede the loop, because the tables need the reserved Idents while they are read,
  // before any command is carried out.
  ReserverIdents(format, squelette);
  IResultat erreurs = AnomaliesDuFichier(FNetBase, squelette, FNomFichier.string());
  for (const TElementSquelette& element : squelette.FElementsSquelette) {
    // Each element gets a reader of its own, bounded by its content, so one that is read wrongly
    // or skipped does not shift the next.
    Lecteur lecteur(element.FContenu, Lecteur::Tailles::Sans, format.GetEncodage());
    if (element.FGenre == GES_ParametresBase) {
      AjouterAErreur(erreurs, LireParametres(lecteur), "Erreur de lecture des paramètres");
    }
    if (element.FGenre == GES_NetDonnee) {
      AjouterAErreur(erreurs, LireDonnee(format, element.FNom, lecteur, lues), "Erreur de lecture donnees");
      if (progression) progression->Avancer();
    }
    if (element.FGenre == GES_Commandes)
      AjouterAErreur(erreurs, LireCommande(format, lecteur),
                     fmt::format("{} : Erreur de lecture", FNomFichier.string()));
  }
  return erreurs;
}

void TNetFichier::LireParametresSeulement() {
  // Reads by name, without FFichier, so the base need not be open.
  const Octets image = LireFichier(FNomFichier);
  const TNetFormatter& format = FormatDe(image);
  const TSqueletteNetFichier squelette = format.ConstruireSquelette(image, FNomFichier.string());
  // The settings are the first element in the formats that hold them: PARAM precedes DATA, and the
  // older settings file has no other element.
  Lecteur lecteur(squelette.FElementsSquelette.front().FContenu, Lecteur::Tailles::Sans, format.GetEncodage());
  // Deviations are only logged here, as the method returns nothing; damaged settings still throw.
  if (const IResultat ecarts = LireParametres(lecteur)) {
    FNetBase.Journaliser(FNomFichier.native(), TexteComplet(ecarts));
  }
}

void TNetFichier::LireEntete(const TNetFormatter& format, const TSqueletteNetFichier& squelette) {
  FNetBase.SetProduitLu(format.GetProduitOrsolen());
  FNetBase.SetVersion(squelette.FEnteteNetFichier.VersionBase, true);
  // A base loaded from a stream is opened at this point, once its product and version are set and
  // before its settings are read.
  if (FNetBase.GetEtatsBase()[ebEnChargementDepuisStream]) FNetBase.OuvrirBase();
}

IResultat TNetFichier::LireParametres(Lecteur& lecteur) {
  const auto refuser = [this] {
    Lever<EExceptionLectureStream>(fmt::format("LireEnteteFichier {} : Erreur chargement", FNomFichier.string()));
  };
  IResultat ecarts;
  try {
    ecarts = FNetBase.LireParametres(lecteur);
  } catch (const EReadError&) {
    refuser();
  }
  // Bytes left over are refused just like missing ones: either way the settings do not have the
  // expected layout.
  if (!lecteur.Fini()) refuser();
  return ecarts;
}

// `lire` must use this same `lecteur`, whose position is tested afterwards. If an item of 100
// bytes is read only up to 96, Fini is false and the exception below is thrown, as it is after an
// EReadError; the errors gathered so far are then dropped.
IResultat TNetFichier::LireEntierement(const std::string& nom, const Lecteur& lecteur,
                                       const std::function<IResultat()>& lire) {
  try {
    IResultat erreurs;
    AjouterAErreur(erreurs, lire(), "Erreur de désérialisation NetDonnee " + nom);
    if (lecteur.Fini()) return erreurs;
  } catch (const EReadError&) {
  }
  Lever<EExceptionLectureStream>(fmt::format("Différence de taille écrite et lue de la netdonnee {}", nom));
}

IResultat TNetFichier::LireDonnee(const TNetFormatter& format, const std::string& nom, Lecteur& lecteur,
                                  std::set<std::string>& lues) {
  // Only the formats with one file per table leave the name empty.
  if (nom.empty()) return LireTable(format, lecteur, lues);
  const std::string nomActuel = format.TraduireNomNetDonnee(nom, FNetBase.GetVersionLue());
  TCustomNetDonnee* donnee = FNetBase.NetDonneeParNom(nomActuel);
  // An unknown item is reported and its content passed over, without stopping the reading.
  if (!donnee) {
    return std::make_shared<TErreur>(
        fmt::format("La netdonnee {} est écrite dans le fichier mais n'est plus connue (peut-être normal)", nomActuel));
  }
  // Noted under its present name and before the reading, so `lues` tells what the file held, even
  // if reading it brings errors.
  lues.insert(nomActuel);
  return LireEntierement(nomActuel, lecteur, [&] { return donnee->Lire(lecteur); });
}

// Two tables may share the name of a file, but only the first was ever stored there.
IResultat TNetFichier::LireTable(const TNetFormatter& format, Lecteur& lecteur, std::set<std::string>& lues) {
  auto* table = FNetDonnees.empty() ? nullptr : dynamic_cast<TNetXi*>(FNetDonnees.front());
  // A file to which no table belongs is ignored without an error.
  if (!table) return nullptr;
  lues.insert(table->NomDonnee());
  return LireEntierement(table->NomDonnee(), lecteur,
                         [&] { return table->LireFichierDeTable(lecteur, format.GetTailleEnteteFichier()); });
}

// Tables get their initial articles once they are read, and before the commands: these find their Idents free, and the
// initial articles those that they had in the program which wrote the commands.
void TNetFichier::ReserverIdents(const TNetFormatter& format, const TSqueletteNetFichier& squelette) {
  for (const TElementSquelette& element : squelette.FElementsSquelette) {
    if (element.FGenre != GES_Commandes) continue;
    Lecteur lecteur(element.FContenu, Lecteur::Tailles::Sans, format.GetEncodage());
    try {
      const auto commande = std::dynamic_pointer_cast<TCommandeModificationArticle>(
          TCommandeModification::LireDepuisFichierCommandes(lecteur, format.GetFormatCommandes()));
      if (!commande || commande->Commande() != T_NetCommande::C) continue;
      // Translated in the same way as in LireCommande, so that the Ident is reserved in the table
      // which the command will reach.
      const std::string nom = format.TraduireNomNetDonnee(commande->NomDonnee(), FNetBase.GetVersionLue());
      const TNetXi* table = FNetBase.NetXiParNom(nom);
      // Covers both an unknown table and one that keeps no such record; neither has anything to
      // reserve.
      if (TypeIdentsEnLecture* idents = table ? table->IdentsEnLecture() : nullptr) {
        idents->ACreer.insert(commande->Ident());
      }
    } catch (const EReadError&) {  // told when its turn comes
    }
  }
}

IResultat TNetFichier::LireCommande(const TNetFormatter& format, Lecteur& lecteur) {
  try {
    const auto commande = TCommandeModification::LireDepuisFichierCommandes(lecteur, format.GetFormatCommandes());
    // A command that leaves bytes unread is treated like one that is too short.
    if (!lecteur.Fini()) throw EReadError();
    return FNetBase.TraiterCommande(*commande,
                                    format.TraduireNomNetDonnee(commande->NomDonnee(), FNetBase.GetVersionLue()));
  } catch (const EReadError&) {
    Lever<EExceptionLectureStream>(fmt::format("LireCommande {} : Erreur chargement", FNomFichier.string()));
  }
}

IResultat TNetFichier::EcrireImage(Octets& image, const std::set<std::string>& sansDonnees) const {
  const TNetDatabaseFormatter& format = FNetBase.Environnement().Formats->GetNetFormatterEcriture();
  const std::string message = fmt::format("{} : Erreur d'écriture", FNomFichier.string());
  // A copy, so that leaving out items does not change FNetDonnees. The filter has to run before
  // the header, which announces how many DATA blocks follow.
  std::vector<TCustomNetDonnee*> donnees = FNetDonnees;
  std::erase_if(donnees, [&](const TCustomNetDonnee* donnee) { return sansDonnees.contains(donnee->NomDonnee()); });
  IResultat erreurs;
  const std::optional<EtatFichier> present = TryEtat(FNomFichier);  // with its commands, hardly ever shorter
  // The present size plus 4096 is reserved: for a file of 1,000,000 bytes, 1,004,096. Without a
  // file nothing is reserved and the buffer grows as needed.
  TImageNetFichier ecriture(present ? present->taille + kPlaceDuLien : 0);
  ecriture.EcrireEntete({.Signature = format.GetSignature(), .VersionBase = FNetBase.GetVersionEcriture()},
                        donnees.size());
  ecriture.EcrireParametres([&](IFormatter& formatter) { FNetBase.EcrireParametres(formatter); });
  for (TCustomNetDonnee* donnee : donnees) {
    // The callback returns nothing, so the errors of an item leave it through this variable and
    // are then grouped under the name of the file.
    IResultat siennes;
    ecriture.EcrireDonnee(donnee->NomDonnee(), donnee->NomClasse(), [&](IFormatter& formatter) {
      AjouterAErreur(siennes, donnee->Ecrire(formatter), "Erreur de sérialisation NetDonnee " + donnee->NomDonnee());
    });
    AjouterAErreur(erreurs, siennes, message);
  }
  // The image is handed over even when there are errors; the caller decides what to do with it.
  image = ecriture.Prendre();
  return erreurs;
}

IResultat TNetFichier::Ecrire() {
  Octets image;
  // Built completely before the file is touched: an exception while serialising leaves the old
  // content in place.
  IResultat erreurs = EcrireImage(image);
  if (!FFichier) {
    if (const IResultat erreur = CreerFichier(ModeDeReouverture(FNetBase))) throw EExceptionEcritureFichier(erreur);
  }
  try {
    // Comes before the backup, so that a base opened only for reading throws without leaving a
    // .bak.
    FFichier->ExigerEcriture();
    // What could not be written now may still stand in the file before.
    if (TraduitUnePerte(erreurs) && LeFichierExiste())
      RemplacerFichier(fs::path(FNomFichier).replace_extension(".bak"), FFichier->Lire(), Lecteurs::Proprietaire);
    // Follows the backup, which reads the old content through the same FFichier. Errors of single
    // items do not prevent the replacement; they are returned after it.
    FFichier->Remplacer(image);
  } catch (const EFichier& erreur) {
    throw EExceptionEcritureFichierPhysique(
        ErreurNetFichier(fmt::format("TNetFichier.Ecrire : Erreur sur écriture {}", FNomFichier.string()), erreur));
  }
  return erreurs;
}

IResultat TNetFichier::EcrireParametresBases() {
  FNetBase.ExigerChargee();
  // The file is read and replaced below through FFichier, so an invalid opening is renewed first
  // or an exception is thrown.
  VerifierValiditeFichierOuvert(true);
  constexpr const char* kTitre = "Erreur lors de la réécriture des paramètres";
  TBinaryFormatter nouveaux;
  FNetBase.EcrireParametres(nouveaux);
  try {
    Octets image = FFichier->Lire();
    const TNetFormatter& format = FormatDe(image);
    const TSqueletteNetFichier squelette = format.ConstruireSquelette(image, FNomFichier.string());
    const std::string_view anciens = squelette.FElementsSquelette.front().FContenu;
    IResultat erreurs;
    // Only settings of equal length can be exchanged in place: 500 bytes for 500 leave the length
    // field and the blocks behind them valid. With 501, or with another format or version, the
    // whole base is written.
    if (FormatDeCommandes(FNetBase, format, squelette) && anciens.size() == nouveaux.Contenu().size()) {
      // `anciens` is a view into `image`, so the distance between the two pointers is where the
      // settings begin.
      std::ranges::copy(nouveaux.Contenu(), image.begin() + (anciens.data() - image.data()));
      // Whole commands are kept, while what follows FFin is cut off, so the file ends where the
      // next command belongs.
      FFichier->Remplacer(std::string_view(image).substr(0, squelette.FFin));
    } else {
      AjouterAErreur(erreurs, FNetBase.EcrireBase(), kTitre);
    }
    return erreurs;
  } catch (const EFichier& erreur) {
    throw EExceptionEcritureFichierPhysique(ErreurNetFichier(kTitre, erreur));
  }
}

std::size_t TNetFichier::ChercherFin() {
  const Octets image = FFichier->Lire();
  const TNetFormatter& format = FormatDe(image);
  const TSqueletteNetFichier squelette = format.ConstruireSquelette(image, FNomFichier.string());
  // Commands in today's form behind content of another form or version could not be read back with
  // it, so the base must be written whole first.
  if (!FormatDeCommandes(FNetBase, format, squelette)) {
    Lever<EExceptionEcritureFichier>("Une base convertie doit être enregistrée avant d'être modifiée");
  }
  return squelette.FFin;
}

void TNetFichier::EcrireCommandes(const TCommandes& commandes) {
  const std::string message =
      fmt::format("TNetFichier.EcrireCommandes : Erreur sur écriture commandes {}", FNomFichier.string());
  if (!FFichier) Lever<EExceptionEcritureFichier>(message);
  // The commands are put together in memory and added by one call, in the order of the list.
  TImageNetFichier ecriture;
  for (const auto& commande : commandes) {
    ecriture.EcrireCommande([&](IFormatter& formatter) { commande->EcrireDansFichierCommandes(formatter); });
  }
  // Set before the writing, so that a flush is still due when adding fails halfway.
  FNecessiteFlush = true;
  try {
    // The end is unknown when the file was opened without being read. The search reads it once;
    // later calls find the end already set.
    if (!FFichier->FinEstConnue()) FFichier->SetFin(ChercherFin());
    FFichier->Ajouter(ecriture.Prendre());
  } catch (const EFichier& erreur) {
    throw EExceptionEcritureFichier(ErreurNetFichier(message, erreur));
  }
}

void TNetFichier::Flush() {
  // Cleared even when the flush below throws; without an open file nothing else happens.
  FNecessiteFlush = false;
  try {
    if (FFichier) FFichier->Flush();
  } catch (const EFichier& erreur) {
    throw EExceptionEcritureFichierPhysique(ErreurNetFichier("", erreur));
  }
}

void TNetControleBase::SetMiseAJourActive(bool valeur) {
  // exchange stores the new value and returns the former one. Setting the same value again stops
  // here, so the lock is told only about changes.
  if (std::exchange(FMiseAJourActive, valeur) == valeur) return;
  IVerrouMiseAJour* const verrou = FNetBase.Environnement().VerrouMiseAJour;
  // An environment may have no such lock; the new value is stored all the same.
  if (!verrou) return;
  // Active updates release the lock, inactive ones take it.
  valeur ? verrou->DeverrouillerMAJ() : verrou->VerrouillerMAJ();
}
