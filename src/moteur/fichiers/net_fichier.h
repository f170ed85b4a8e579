#pragma once

#include <set>

#include "moteur/fichiers/fichier_reseau.h"
#include "moteur/fichiers/net_formatter.h"
#include "moteur/modifications/commandes.h"
#include "moteur/netbase/net_donnee.h"

class IProgression;
class TNetBase;
using TCommandes = std::vector<std::shared_ptr<TCommandeModification>>;

// One file of a base and the data items in it. Today's bases have one, the control file below; those before 7.0 had
// one more for each table.
class TNetFichier {
 public:
  TNetFichier(TNetBase& netBase, std::string suffixe) : FNetBase(netBase), FSuffixe(std::move(suffixe)) {}
  virtual ~TNetFichier() = default;
  TNetFichier(const TNetFichier&) = delete;
  TNetFichier& operator=(const TNetFichier&) = delete;

  const std::string& GetSuffixe() const { return FSuffixe; }  // ".cmx"
  const std::filesystem::path& GetNomFichier() const { return FNomFichier; }
  // The extension is always the suffix; with `affecterSuffixe`, that of the name, if any, becomes the suffix first.
  // Another name closes the file.
  void SetNomFichier(std::filesystem::path nom, bool affecterSuffixe = false);

  void AjouterNetDonnee(TCustomNetDonnee& netDonnee) { FNetDonnees.push_back(&netDonnee); }
  const std::vector<TCustomNetDonnee*>& GetNetDonnees() const { return FNetDonnees; }  // in storage order
  void OublierNetDonnees() { FNetDonnees.clear(); }

  // The physical file, kept from others while it is open. These answer an error when it cannot be had. A created one
  // appears, or takes the place of what stood there, when it is first written.
  bool LeFichierExiste() const { return std::filesystem::exists(FNomFichier); }
  IResultat OuvrirFichier(TypeModeOuvertureFichier mode, bool attendreOuverture = false);
  IResultat CreerFichier(TypeModeOuvertureFichier mode);
  void FermerFichier() { FFichier.reset(); }
  bool EstOuvert() const { return FFichier.has_value(); }
  bool SupprimerFichier();  // true when it is no longer there
  std::uintmax_t GetTailleFichier() const;
  void VerifierValiditeFichierOuvert(bool tentativeCorrection);  // throws EExceptionEcritureFichier

  // The settings of a base that is not read otherwise.
  void LireParametresSeulement();
  // Reads an image into the base, or the physical file; the names of the data items found are added to `lues`. What
  // fails for one item or command is answered, what stops the reading throws an EExceptionNet.
  IResultat Lire(std::string_view image, std::set<std::string>& lues, IProgression* progression);
  IResultat Lire(std::set<std::string>& lues, IProgression* progression);
  IResultat EcrireImage(Octets& image, const std::set<std::string>& sansDonnees = {}) const;
  // The physical file holds the old or the new content, whatever happens.
  IResultat Ecrire();
  // The settings of now in the place of those in the file; the whole base when they take another size.
  IResultat EcrireParametresBases();
  void EcrireCommandes(const TCommandes& commandes);  // at its end; safe from a power cut after Flush
  bool AccepteDesCommandes() const { return FFichier && FFichier->FinEstConnue(); }  // as it was read or written last
  void Flush();
  bool NecessiteFlush() const { return FNecessiteFlush; }

 protected:
  virtual bool EstControleBase() const { return false; }

  TNetBase& FNetBase;

 private:
  const TNetFormatter& FormatDe(std::string_view image) const;
  void LireEntete(const TNetFormatter& format, const TSqueletteNetFichier& squelette);
  IResultat LireParametres(Lecteur& lecteur);
  IResultat LireDonnee(const TNetFormatter& format, const std::string& nom, Lecteur& lecteur,
                       std::set<std::string>& lues);
  IResultat LireTable(const TNetFormatter& format, Lecteur& lecteur, std::set<std::string>& lues);
  static IResultat LireEntierement(const std::string& nom, const Lecteur& lecteur,
                                   const std::function<IResultat()>& lire);
  void ReserverIdents(const TNetFormatter& format, const TSqueletteNetFichier& squelette);
  IResultat LireCommande(const TNetFormatter& format, Lecteur& lecteur);
  std::size_t ChercherFin();

  std::string FSuffixe;
  std::filesystem::path FNomFichier;
  std::vector<TCustomNetDonnee*> FNetDonnees;
  std::optional<TFichierReseau> FFichier;
  bool FNecessiteFlush = false;
};

// The first file of a base: it names the base and holds its settings. It also has the base's two switches.
class TNetControleBase : public TNetFichier {
 public:
  using TNetFichier::TNetFichier;

  bool FichierControleOuvert() const { return EstOuvert(); }
  // Changes made here are written to the file and sent. A copy of the main server's base does neither.
  bool SauverModifications() const { return FSauverModifications; }
  void SetSauverModifications(bool valeur) { FSauverModifications = valeur; }
  // Changes from the main server are let through.
  bool MiseAJourActive() const { return FMiseAJourActive; }
  void SetMiseAJourActive(bool valeur);

 protected:
  bool EstControleBase() const override { return true; }

 private:
  bool FSauverModifications = true;
  bool FMiseAJourActive = true;
};
