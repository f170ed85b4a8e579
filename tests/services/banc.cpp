/*
 * Builds a bench in which an owner base with its file is mirrored by a second base, and checks
 * that the two stay equal. Commands from the owner are serialised, read back and applied to the
 * copy, while calls made through the copy's proxies travel the other way, as bytes, to the owner's
 * local services. Equality is judged on serialised articles, table by table, and on the block of
 * settings. The bench can also reread the owner from its image and its file, and check that a
 * refused call left the image unchanged.
 */
#include "tests/services/banc.h"

#include "application/information_application.h"
#include "moteur/modifications/commandes.h"
#include "moteur/parametres/bloc_parametres.h"
#include "outils/ecole/ecole.h"
#include "plateforme/fichiers/fichiers.h"
#include "services/resultats.h"

namespace {

// The first thing that a bench needs.
std::filesystem::path ApresDeclarations(std::filesystem::path chemin) {
  // Runs inside the initialiser of comptes, ahead of the bases and net bases declared after it, so
  // the classes are declared before those are constructed. The path is merely passed through.
  DeclarerClassesServices();
  return chemin;
}

TypeEnvironnementNetBase Environnement() {
  return {.VersionEcriture = GetInformationApplicationCX().Version, .Formats = &ListeNetFormatterClassCX()};
}

Octets ImageDe(const TNetBase& net) {
  Octets image;
  if (const IResultat erreur = net.ControleBase().EcrireImage(image)) DeclencherException(erreur);
  return image;
}

// By Ident: the two sides number their articles as they please.
Octets ArticlesDe(const TXiClientServeur_& table) {
  TBinaryFormatter flux;
  IResultat erreurs;
  for (const Cardinal numero : table.ListeArticlesParIdent()) table.EcrireArticle(flux, table.Contenu(numero), erreurs);
  EXPECT_EQ(TexteComplet(erreurs), "") << table.NomClasse();
  return flux.Prendre();
}

bool MemesArticles(const TNetBase& une, const TNetBase& autre, std::string_view nomDeLAutre) {
  bool egales = true;
  // Tables are paired by index, so both bases must list the same ones in the same order. The loop
  // goes on after a difference, and one run names every table that differs.
  for (std::size_t i = 0; i < une.BaseXi().Tables().size(); ++i) {
    const TXiClientServeur_& table = *une.BaseXi().Tables()[i];
    if (ArticlesDe(table) == ArticlesDe(*autre.BaseXi().Tables()[i])) continue;
    ADD_FAILURE() << nomDeLAutre << " differs in " << table.NomClasse();
    egales = false;
  }
  return egales;
}

void LireImage(TNetBase& net, const Octets& image) {
  TBinaryFormatter flux;
  flux.WriteFlux(image);
  Lecteur lecteur(flux.Contenu());
  EXPECT_EQ(TexteComplet(net.LireBaseDepuisStream(lecteur)), "");
}

class CommandesVersLaCopie : public INotifiantReseau {
 public:
  explicit CommandesVersLaCopie(TNetBase& copie) : FCopie(copie) {}
  void CommencerTraitementReseau() override {}
  void TerminerTraitementReseau() override {}
  void AjouterCommandeModif(std::shared_ptr<TCommandeModification> commande) override {
    TBinaryFormatter flux;
    // The copy receives an object rebuilt from bytes, not the owner's instance, so a field lost in
    // serialisation can show up as a difference between the bases.
    flux.SerialiserObjet(commande.get(), FormatSerialisation::Complet);
    Lecteur lecteur(flux.Contenu());
    const auto recue = lecteur.DeserialiserObjet(FormatSerialisation::Complet);
    EXPECT_EQ(TexteComplet(FCopie.TraiterCommande(dynamic_cast<TCommandeModification&>(*recue))), "");
  }

 private:
  TNetBase& FCopie;
};

class AppelsVersLeProprietaire : public IInvocateurService {
 public:
  explicit AppelsVersLeProprietaire(const TListeProxiesServicesInvocables& locaux) : FLocaux(locaux) {}
  Octets Invoquer(const TGuid& service, Integer indiceMethode, Octets donnees, Integer) override {
    // The call runs at once in the owner's service and its bytes are the answer; the last argument
    // is not used.
    return FLocaux.AccederService(service).InvoquerLocalement(indiceMethode, donnees);
  }

 private:
  const TListeProxiesServicesInvocables& FLocaux;
};

}  // namespace

Octets ReglagesDe(const TNetBase& net) {
  TBinaryFormatter flux;
  EcrireBlocParametres(flux, net.BaseXi(), net.GetVersionEcriture(), {});  // no command tells of a verification
  return flux.Prendre();
}

unsigned ReglageDuHasard(const char* variable, unsigned defaut) {
  const char* valeur = std::getenv(variable);
  // An unset variable gives the default and "12" gives 12. Text that does not start with a number,
  // even an empty one, makes std::stoul throw instead of falling back.
  return valeur ? static_cast<unsigned>(std::stoul(valeur)) : defaut;
}

BancServices::BancServices(Contenu contenu)
    : comptes(ApresDeclarations(dossier / "Ecole.profils"), "Ecole"),
      net(base, Environnement()),
      netCopie(copie, Environnement()) {
  for (TBaseXiCX* xi : {&base, &copie}) {
    xi->RelierAutreBase(&utilisateur.BaseUtilisateurs());
    // A callback cannot travel in an image, so each base is given its own. It asks for the number
    // at each call, so a test that sets Numero later is heeded.
    xi->CopieUtilisateur.SetUtilisateurConnecte([this] { return utilisateur.GetNumero(); });
    xi->FichierExterne.SetInstanciateurConfiguration(ConfigurationFichierExterneCX);
  }
  Remplir(contenu);
  JoindreLaCopie(InstallerServicesLocaux(net, utilisateur));
}

void BancServices::Remplir(Contenu contenu) {
  const std::filesystem::path fichier = dossier / "Ecole.cmx";
  if (contenu == Contenu::Neuf) return net.CreerBaseAvecFichiers(fichier);
  Ecole({.PremiereDate = TDateTime(45537)}, fichier).Ecrire();
  EXPECT_EQ(TexteComplet(net.LireBaseDepuisFichiers(fichier)), "");
}

void BancServices::JoindreLaCopie(const TListeProxiesServicesInvocables& locaux) {
  // The image must be loaded before the notifier is set. From then on the copy lives on commands
  // alone, and one issued between the two steps would be missing from it.
  LireImage(netCopie, image());
  net.SetNotifiantReseau(std::make_unique<CommandesVersLaCopie>(netCopie));
  // The invoker keeps a reference to locaux, which must therefore last as long as calls go through
  // the proxies.
  PreparerServicesDistants(netCopie, utilisateur)
      .Relier(std::make_unique<AppelsVersLeProprietaire>(locaux), locaux.TableauProxies(kClientBaseProduit));
}

void BancServices::TearDown() {
  EXPECT_FALSE(net.EnTransaction());
  // GoogleTest runs this even when the test body failed. A derived fixture with its own TearDown
  // has to call this one or lose both checks.
  EXPECT_TRUE(copieEgale());
}

Octets BancServices::image() const { return ImageDe(net); }

bool BancServices::copieEgale() const {
  // Settings are compared only once the articles agree. A difference in them gives false without a
  // message of its own.
  return MemesArticles(net, netCopie, "the copy") && ReglagesDe(net) == ReglagesDe(netCopie);
}

std::map<std::string, Octets> BancServices::disque() const {
  std::map<std::string, Octets> contenus;
  const std::filesystem::path racine = dossier / "Ecole";
  std::error_code absent;
  // With the error_code, a missing folder yields an empty map instead of an exception.
  for (const auto& entree : std::filesystem::recursive_directory_iterator(racine, absent)) {
    const std::string nom = entree.path().lexically_relative(racine);
    // A folder "a" holding "b" gives the keys "a/" and "a/b", so even an empty folder shows in a
    // comparison.
    contenus[entree.is_directory() ? nom + '/' : nom] = entree.is_directory() ? "" : LireFichier(entree.path());
  }
  return contenus;
}

void BancServices::verifieLaRelecture() {
  TBaseXiCX xi{0};
  xi.RelierAutreBase(&utilisateur.BaseUtilisateurs());
  TNetBaseCX relue(xi, Environnement());
  LireImage(relue, image());
  EXPECT_TRUE(MemesArticles(net, relue, "its image"));

  const std::filesystem::path fichier = dossier / "Ecole relue.cmx";
  net.TerminerTraitementServeur();
  // A copy is read, not the file that net works on. relue still holds the articles of the image,
  // so this reading has to replace them, not add to them.
  std::filesystem::copy_file(net.NomBase(), fichier, std::filesystem::copy_options::overwrite_existing);
  EXPECT_EQ(TexteComplet(relue.LireBaseDepuisFichiers(fichier)), "");
  EXPECT_TRUE(MemesArticles(net, relue, "its file"));
}

std::string BancServices::refus(const std::function<IResultat()>& appel) {
  const Octets avant = image();
  std::string message;
  try {
    const IResultat resultat = appel();
    // A null result or one that is no error counts as success and leaves before the comparison,
    // since a successful call may change the base.
    if (!resultat || !resultat->GetEstUneErreur()) return "";
    message = TexteComplet(resultat);
  } catch (const std::exception& exception) {
    message = TexteComplet(exception);
  }
  // Compared inside EXPECT_TRUE so that a failure prints the message and not two whole images.
  EXPECT_TRUE(image() == avant) << "changed the base, then failed: " << message;
  return message;
}
