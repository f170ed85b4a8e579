/*
 * Exercises a base in memory from three sides: its byte image, the commands received from a main
 * server, and nested transactions. The fixture fills base and leaves copie to read images back.
 * Many tests compare Image() before and after, so that a refused or undone change must leave the
 * same bytes. Events are gathered as text in entendus, where both their content and their order
 * can be checked.
 */
#include <gmock/gmock.h>

#include "moteur/netbase/exceptions_net.h"
#include "tests/moteur/base.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Puts the commands behind the image of the base, so that a reader meets the complete base first
// and then the changes to apply to it.
Octets AvecCommandes(Octets image, const TCommandes& commandes) {
  TImageNetFichier suite;
  for (const auto& commande : commandes) {
    suite.EcrireCommande([&](IFormatter& formatter) { commande->EcrireDansFichierCommandes(formatter); });
  }
  return image + suite.Prendre();
}

struct NetBase : testing::Test {
  NetBase() { base.Remplir(); }

  // What the main server would send about a site.
  std::shared_ptr<TCommandeModification> Commande(T_NetCommande genre, Cardinal ident, std::string nom) {
    // The site is created in a separate base that is not filled, so its number there tells nothing
    // about base. The receiver goes by Ident: the site with Ident 9 ends up as number 3 in base,
    // after the two of Remplir.
    BaseEssai serveur;
    serveur.Net.SetVersion(serveur.Net.GetVersionEcriture(), true);
    const Cardinal numero = serveur.Xi.Sites.CreerArticle({.Ident = ident, .Nom = std::move(nom)});
    return serveur.Net.NetXiParNom("SITE")->CreerCommande(genre, numero);
  }

  // As it arrives: through the bytes of the link.
  IResultat Recevoir(const TCommandeModification& commande) {
    TBinaryFormatter trame;
    trame.SerialiserObjet(&commande, FormatSerialisation::Complet);
    Lecteur lecteur(trame.Contenu());
    const auto recue = lecteur.DeserialiserObjet(FormatSerialisation::Complet);
    EXPECT_TRUE(lecteur.Fini());
    return base.Net.TraiterCommande(dynamic_cast<const TCommandeModification&>(*recue));
  }
  void Entendre(TypeEvenement evenement, const void* article) {
    std::string ligne;
    // A space follows each word, even the last. An event without an article therefore ends in a
    // space, as in "ApresCreation 3 ".
    for (const std::string& mot : evenement) ligne += mot + " ";
    if (article) ligne += static_cast<const TypeSite*>(article)->Nom;
    entendus.push_back(ligne);
  }

  BaseEssai base, copie;
  std::vector<std::string> entendus;
};

TEST_F(NetBase, IsWrittenAsItWasRead) {
  const Octets image = base.Image();
  EXPECT_EQ(copie.Lire(image), nullptr);
  EXPECT_TRUE(copie.Net.EstChargee());
  EXPECT_EQ(copie.Xi.Grille->Nom, "Lycée");
  // Goes from the relation to its course and on to the site, which shows that the numbers linking
  // the tables still point to the right articles after reading.
  const TypeRelationCours& relation = copie.Xi.Relations.Get(1);
  EXPECT_EQ(relation.Genre, TypeGenreRessource::Salle);
  EXPECT_EQ(copie.Xi.Sites.Get(copie.Xi.Cours.Get(relation.NumeroCours).NumeroSite).Nom, "Hiver");
  EXPECT_EQ(copie.Image(), image);
  EXPECT_EQ(copie.Lire(image), nullptr);  // over the old content
  EXPECT_EQ(copie.Image(), image);
}

TEST_F(NetBase, LeavesOutWhatLivesInMemoryAlone) {
  // This second course is the one left out of the image because of its NumeroCoursCopie. The copy
  // then has one course, but its Ident counter is still 2.
  base.Xi.Cours.Creer([&](auto& r) {
    r.Place = 6;
    r.NumeroCoursCopie = 1;
  });
  const IResultat erreurs = copie.Lire(base.Image());
  ASSERT_TRUE(erreurs);
  EXPECT_EQ(erreurs->Descendants().back()->GetMessage(), "COURS - Article non écrit");
  EXPECT_EQ(copie.Xi.Cours.NombreArticles(), 1u);
  EXPECT_EQ(copie.Xi.Cours.GetCompteurIdent(), 2u);
}

TEST_F(NetBase, IsReadWholeOrNotAtAll) {
  const Octets sansCommande = base.Image();
  const Octets image = AvecCommandes(sansCommande, {Commande(T_NetCommande::C, 3, "Printemps")});
  // Returns whether the image was read. A failure must be an EExceptionNet and leave copie closed,
  // without articles and with an empty name in its settings; another type of exception escapes and
  // fails the test.
  const auto lireOuFermer = [&](std::string_view abimee) {
    try {
      copie.Lire(abimee);
      return true;
    } catch (const EExceptionNet&) {
      EXPECT_FALSE(copie.Net.EstChargee());
      EXPECT_EQ(copie.NombreArticles(), 0u);
      EXPECT_EQ(copie.Xi.Grille->Nom, "");
      return false;
    }
  };
  // Below the size of the plain base the reading must fail. From that size on only the command is
  // incomplete, so the base is read without it and keeps its two sites.
  for (std::size_t taille = 1; taille < image.size(); ++taille) {
    ASSERT_EQ(lireOuFermer(std::string_view(image).substr(0, taille)), taille >= sansCommande.size()) << taille;
  }
  EXPECT_EQ(copie.Xi.Sites.NombreArticles(), 2u);  // a command cut short is none
  for (std::size_t position = 0; position < image.size(); ++position) {
    // Flips the lowest bit, the highest bit, then the whole byte. The result is not checked, since
    // an altered byte may still give a readable base; what counts is that a failure passes the
    // checks in lireOuFermer.
    for (const int masque : {0x01, 0x80, 0xFF}) {
      Octets abimee = image;
      abimee[position] = static_cast<char>(abimee[position] ^ masque);
      lireOuFermer(abimee);
    }
  }
  EXPECT_TRUE(lireOuFermer(image));
  EXPECT_EQ(copie.Xi.Sites.NombreArticles(), 3u);
}

TEST_F(NetBase, FollowsTheCommandsOfTheMainServer) {
  const auto abonnement =
      base.Xi.Publisher().AbonnerXiCS(std::bind_front(&NetBase::Entendre, static_cast<NetBase*>(this)), "TXiSite");
  EXPECT_FALSE(Recevoir(*Commande(T_NetCommande::C, 9, "Printemps")));
  // The counter jumps to the received Ident, although this is only the third site.
  EXPECT_EQ(base.Xi.Sites.GetCompteurIdent(), 9u);
  EXPECT_FALSE(Recevoir(*Commande(T_NetCommande::M, 9, "Automne")));
  EXPECT_EQ(base.Xi.Sites.Get(3).Nom, "Automne");
  EXPECT_FALSE(Recevoir(*Commande(T_NetCommande::S, 9, "Automne")));
  // Changing a site that is already deleted is no error and raises no event: the list below ends
  // with the deletion.
  EXPECT_FALSE(Recevoir(*Commande(T_NetCommande::M, 9, "Hiver")));  // nobody knows it any more
  EXPECT_THAT(entendus, ElementsAre("AvantCreation Printemps", "ApresCreation 3 ", "AvantModification 3 Automne",
                                    "ApresModification 3 ", "AvantSuppression 3 Automne", "ApresSuppression "));
}

TEST_F(NetBase, RefusesCommandsThatItCannotApply) {
  const TCommandeModificationArticle cas[] = {
      {"SITE", T_NetCommande::C, 9, 40, "trop court"},    // a site has a fixed size
      {"SITE", T_NetCommande::C, 9, 0, Octets(75, 'x')},  // another Ident inside
      {"RESSOURCE", T_NetCommande::C, 9, 0, "\x09"},      // texts, but not enough bytes
      {"INCONNUE", T_NetCommande::C, 9, 0, ""},
  };
  const Octets avant = base.Image();
  for (const auto& commande : cas) EXPECT_TRUE(Recevoir(commande)) << commande.NomDonnee();
  // Names are compared without regard to case, so "HIVER" collides with the "Hiver" that Remplir
  // created.
  const IResultat doublon = Recevoir(*Commande(T_NetCommande::C, 9, "HIVER"));
  ASSERT_TRUE(doublon);
  EXPECT_EQ(doublon->GetMessage(), "Impossible de créer un article (SITE) - Erreur = 2");
  EXPECT_EQ(base.Image(), avant);
  // A closed base refuses the command instead of starting to fill itself from it.
  base.Net.FermerBase();
  EXPECT_TRUE(Recevoir(*Commande(T_NetCommande::C, 9, "Printemps")));
  EXPECT_EQ(base.NombreArticles(), 0u);
}

TEST_F(NetBase, SettingsFollowCommandsToo) {
  TDictionnaireParametres parametres;
  parametres.Ajouter(std::make_shared<TParametreString>("", "Collège"));
  EXPECT_FALSE(Recevoir(TCommandeModificationParametreBase("TPS", 5, parametres)));
  EXPECT_EQ(base.Xi.Grille->Nom, "Collège");
  // An unknown set of settings is passed over without an error, whereas the unknown table in the
  // previous test gives one.
  EXPECT_FALSE(Recevoir(TCommandeModificationParametreBase("INCONNU", 5, parametres)));
  EXPECT_TRUE(Recevoir(TCommandeModificationParametreBase("TPS", 4, parametres)));  // a text for a number
}

TEST_F(NetBase, TransactionsTakeBackTablesAndSettings) {
  const Octets avant = base.Image();
  const auto changer = [&](const char* nom) {
    base.Xi.Sites.Creer([&](auto& r) { r.Nom = nom; });
    base.Xi.Grille.Modifier([&](auto& v) { v.Nom = nom; });
  };
  {
    const auto transaction = base.Xi.CreerTransaction(false);
    changer("Printemps");
    // Committing the inner transaction only hands its changes to the outer one. The four sites are
    // the two of Remplir plus one from each call of changer; leaving the block without a Commit on
    // the outer one takes both back.
    const auto interieure = base.Xi.CreerTransaction(false);
    changer("Automne");
    interieure->Commit();
    EXPECT_EQ(base.Xi.Sites.NombreArticles(), 4u);
  }
  EXPECT_EQ(base.Image(), avant);

  const auto exterieure = base.Xi.CreerTransaction(false);
  changer("Printemps");
  const auto oubliee = base.Xi.CreerTransaction(false);
  // A Commit while an inner transaction is still open throws and undoes everything. The inner one
  // is thereby finished too, so its own Rollback throws as well.
  EXPECT_THROW(exterieure->Commit(), std::logic_error);
  EXPECT_THROW(oubliee->Rollback(), std::logic_error);
  EXPECT_FALSE(base.Net.EnTransaction());
  EXPECT_EQ(base.Image(), avant);
}

TEST_F(NetBase, ATableJoinsEveryOpenTransactionAtItsFirstChange) {
  const Octets avant = base.Image();
  const auto creerUnSite = [&](const char* nom, bool garder) {
    const auto transaction = base.Xi.CreerTransaction(false);
    // FNumeroSitePrincipal is a plain field beside the articles; it must go back together with
    // them.
    base.Xi.Sites.FNumeroSitePrincipal = base.Xi.Sites.Creer([&](auto& r) { r.Nom = nom; });
    if (garder) transaction->Commit();
  };
  const auto exterieure = base.Xi.CreerTransaction(false);
  const auto moyenne = base.Xi.CreerTransaction(false);
  // Only "Avril" is committed, which makes three sites with the two of Remplir. The rollback of
  // "Mai" must return to the state after "Avril", not to the one before the first change.
  creerUnSite("Mars", false), creerUnSite("Avril", true), creerUnSite("Mai", false);
  moyenne->Commit();
  // No table changed inside this transaction, so its Rollback must not touch what the earlier ones
  // kept.
  base.Xi.CreerTransaction(false)->Rollback();
  EXPECT_EQ(base.Xi.Sites.NombreArticles(), 3u);
  EXPECT_EQ(base.Xi.Sites.Get(base.Xi.Sites.FNumeroSitePrincipal).Nom, "Avril");
  exterieure->Rollback();
  EXPECT_EQ(base.Image(), avant);
  EXPECT_EQ(base.Xi.Sites.FNumeroSitePrincipal, 0u);
  EXPECT_FALSE(base.Xi.Sites.EnTransaction());
}

TEST_F(NetBase, NobodyHearsOfATrial) {
  struct Services : IListeProxiesServices {
    void Vider() override {}
  };
  base.Net.SetProxiesServicesLocaux(std::make_unique<Services>());
  IListeProxiesServices* const ici = base.Xi.ListeProxies();
  base.Net.SetProxiesServicesDistants(std::make_unique<Services>());
  IListeProxiesServices* const distants = base.Xi.ListeProxies();
  EXPECT_NE(ici, distants);
  const auto abonnement =
      base.Xi.Publisher().AbonnerXiCS(std::bind_front(&NetBase::Entendre, static_cast<NetBase*>(this)), "TXiSite");
  {
    const auto essai = base.Xi.CreerTransaction(true);
    // Asked for as a real transaction, it still becomes a simulation because the one around it is.
    // While the trial lasts, ListeProxies() gives the local services again in place of the distant
    // ones.
    const auto interieure = base.Xi.CreerTransaction(false);
    EXPECT_TRUE(interieure->GetPourSimulation());
    EXPECT_EQ(base.Xi.ListeProxies(), ici);
    base.Xi.Sites.Creer([&](auto& r) { r.Nom = "Printemps"; });
  }
  EXPECT_THAT(entendus, IsEmpty());
  EXPECT_EQ(base.Xi.ListeProxies(), distants);
  EXPECT_TRUE(BaseEssai(1).Net.EnSimulation());
}

}  // namespace
