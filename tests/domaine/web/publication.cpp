/*
 * Checks how the web settings of a base are completed when it is opened, and how rows for
 * settings, files, schools, letters and text messages are read from bytes and written back. The
 * settings form a tree in one table, where a row names its parent by Ident; reopening compares
 * that tree with the expected one. The row tests start from a few stored people and classes,
 * choose a layout through contexte.version, load bytes and look at the resulting record and at the
 * errors collected. Stored rows refer to others by Ident, records in memory by number, so a row
 * that is referred to must be loaded first.
 */
#include "tests/domaine/base.h"
#include "tests/domaine/octets.h"

namespace {

using testing::ElementsAre;

constexpr Cardinal kNombreReglages = 1555;  // of a new base

// The settings of a new base, by their path: Reglage({{"Espace", 1}, {"Onglet", 4}, {"Libelle"}}).
struct ReglagesPublication : testing::Test {
  struct Etape {
    const char* nom;
    Cardinal indice = 0;
  };
  // Walks down from the root, whose Ident is 0, looking up one name and index at each level. The
  // lookup wants the Ident of the parent while the table is read by number, hence the Get at each
  // step. Returns 0 as soon as a step is not found, so tests can also use it to show that a
  // setting is absent.
  Cardinal Numero(const std::vector<Etape>& chemin) const {
    Cardinal numero = 0;
    for (const auto& [nom, indice] : chemin) {
      const Cardinal pere = numero ? reglages.Get(numero).Ident : 0;
      numero = reglages.NumeroArticleDIdentPereNomEtIndice(pere, nom, indice);
      if (numero == 0) break;
    }
    return numero;
  }
  const TypePublicationSurInternet& Reglage(const std::vector<Etape>& chemin) const {
    return reglages.Get(Numero(chemin));
  }
  // Flips Publie along with the value, so that a test can tell whether the whole row was kept or
  // reset. The modifie flag is what decides between the two on reopening.
  void Changer(const std::vector<Etape>& chemin, const std::string& valeur, bool modifie) {
    TypePublicationSurInternet reglage = Reglage(chemin);
    reglage.Valeur = valeur;
    reglage.Publie = !reglage.Publie;
    reglage.Modifie = modifie;
    reglages.ModifierCS(Numero(chemin), reglage);
  }
  void RouvrirLaBase() { base.Xi.GestionnaireDe(reglages)->GererArticlesPreExistants(false); }

  BaseCX base;
  // A reference into base, which must therefore be declared first.
  TXiPublicationSurInternet& reglages = base.Xi.PublicationSurInternet;
};

TEST_F(ReglagesPublication, NewBasesHaveAllOfThem) {
  EXPECT_EQ(reglages.NombreArticles(), kNombreReglages);
  EXPECT_EQ(Reglage({{"Divers"}, {"NomEtablissement"}}).Valeur, TXiEtablissement::NomEtablissementParDefaut());
  EXPECT_EQ(Reglage({{"Espace", 1}, {"CouleurFond"}}).Valeur, "#CCCCFF");
  EXPECT_EQ(Reglage({{"Ressource", 3}, {"Affichage", 2}, {"NombreGenresEditable"}}).Valeur, "9");
  EXPECT_TRUE(Reglage({{"Espace"}, {"LongueurMotDePasse"}}).Modifie);
  EXPECT_EQ(reglages.NumerosArticlesDePereNumero(Numero({{"Divers"}})).size(), 2u);
}

TEST_F(ReglagesPublication, ReopeningABaseKeepsWhatUsersChangedAndNothingElse) {
  Changer({{"PageAccueil"}, {"EnteteHauteurFixe"}}, "200", true);
  Changer({{"PageAccueil"}, {"EnteteHauteurPourcentage"}}, "20", false);
  // A category that new bases do not have, with a child below it. Both must go: removing only the
  // parent would leave the final count one too high.
  const Cardinal ancienne = reglages.Creer([&](auto& r) { r.Nom = "AnciennePage"; });
  reglages.Creer([&](auto& r) {
    r.IdentPere = reglages.Get(ancienne).Ident;
    r.Nom = "Titre";
    r.TypeVariable = TypeHttpString;
  });
  reglages.DetruireCS(Numero({{"Divers"}, {"AvecFicheCours"}}));

  RouvrirLaBase();

  EXPECT_EQ(Reglage({{"PageAccueil"}, {"EnteteHauteurFixe"}}).Valeur, "200");
  EXPECT_FALSE(Reglage({{"PageAccueil"}, {"EnteteHauteurFixe"}}).Publie);
  EXPECT_EQ(Reglage({{"PageAccueil"}, {"EnteteHauteurPourcentage"}}).Valeur, "10");
  EXPECT_TRUE(Reglage({{"PageAccueil"}, {"EnteteHauteurPourcentage"}}).Publie);
  EXPECT_EQ(Numero({{"AnciennePage"}}), 0u);
  EXPECT_NE(Numero({{"Divers"}, {"AvecFicheCours"}}), 0u);
  EXPECT_EQ(reglages.NombreArticles(), kNombreReglages);

  // A second opening finds nothing left to correct and must not write at all, which an unchanged
  // revision shows.
  const std::uint64_t revision = reglages.Revision();
  RouvrirLaBase();
  EXPECT_EQ(reglages.Revision(), revision);
}

TEST_F(ReglagesPublication, ARefusedCategoryLeavesItsContentOut) {
  // Refuses a single row by its name. The hook sees the content as an untyped pointer; the cast
  // holds because the hook is attached to the settings table alone.
  struct SansReservation : THookXi {
    bool AvantCreation(Cardinal, const void* contenu) override {
      return static_cast<const TypePublicationSurInternet*>(contenu)->Nom != "ReservationDeSalle";
    }
  } refus;
  // The table is emptied first, since the hook acts on creation only and the existing rows would
  // otherwise stay.
  reglages.Vider();
  reglages.AjouterHook(refus);
  RouvrirLaBase();
  // The hook is a local object, so it is taken off the table before it goes out of scope.
  reglages.SupprimerHook(refus);
  EXPECT_EQ(reglages.NombreArticles(), kNombreReglages - 8);
  // Looks at the root on purpose: with its category refused, a child must not be created as a
  // top-level setting instead. The category and its content make up the 8 missing rows.
  EXPECT_EQ(Numero({{"AutoriserCommentaire"}}), 0u);
}

TEST_F(ReglagesPublication, OldBasesKeepTheirShortPasswords) {
  // The rows have to be created anew under the old version, as the default length depends on it;
  // rows already there would hide the difference.
  reglages.Vider();
  base.Net.SetVersion({"", 6, 0, 98, 0}, true);
  RouvrirLaBase();
  EXPECT_EQ(Reglage({{"Espace"}, {"LongueurMotDePasse"}}).Valeur, "0");
}

// A teacher, a student of two classes, a file; Idents are 100 above the numbers.
struct Publication : ArticlesStockes {
  // The two ranges do not overlap, so an Ident left where a number belongs is noticed. Ident 101
  // exists in several tables, for Curie and Durand among others, so the name found also tells
  // which table was searched.
  Publication() {
    base.Ressource.CreerArticle({.Ident = 101, .Nom = "Curie"});
    base.Ressource.CreerArticle({.Ident = 102, .Genre = TypeGenreRessource::Classe, .Nom = "L1"});
    base.Ressource.CreerArticle({.Ident = 103, .Genre = TypeGenreRessource::Classe, .Nom = "L2"});
    base.Eleve.CreerArticle({.Ident = 101, .Nom = "Durand"});
    base.RelationRessourceEleve.CreerArticle({.Ident = 101, .NumeroRessource = 2, .NumeroEleve = 1});
    base.RelationRessourceEleve.CreerArticle({.Ident = 102, .NumeroRessource = 3, .NumeroEleve = 1});
    base.FichierExterne.CreerArticle({.Ident = 101, .Genre = GenreLettreType, .CheminRelatif = "Relance.cou"});
    base.ProgrammeContenu.CreerArticle({.Ident = 101});
  }
};

TEST_F(Publication, CurrentLayoutsReadAndWriteTheSameBytes) {
  struct Cas {
    TXiClientServeur_& table;
    Octets octets;
  };
  // The order matters: setting 41 hangs below 40, the school refers to kind 50, the relation to
  // document 61, the sent letter to type 64 and the sent message to type 66.
  const std::vector<Cas> cas = {
      {base.PublicationSurInternet, Net(40u, 0u, "Espace", 0u, 2u, "", "", true, false)},
      {base.PublicationSurInternet, Net(41u, 40u, "CouleurFond", 4u, 0u, "#FF8000", "#FFFFFF", false, true)},
      {base.FichierExterne, Net(60u, 1u, "42\\cours.pdf", std::int64_t{1} << 40, "900150983CD24FB0D6963F7D28E17F72")},
      {base.GenreEtablissement, Net(50u) + Court("Lycee", 25)},
      {base.Etablissement,
       Net(51u, "Lycée A", 1u, "1 rue B", 50u, "0130001A", "13000", "Marseille", "04", "05", true, 1u, "C:\\Exports")},
      {base.DocumentJoint, Net(61u, 101u, 101u, "C:\\cours.pdf")},
      {base.RelationDocumentJoint, Net(62u, 101u, 61u)},
      {base.FormatImpression, Net(63u, "Bulletin", 1u, 101u, 40000.5)},
      {base.LettreType, Net(64u, 2, "Relevé", 2, 99u, 15u, 101u, 40000.5, 1, 1, true, '\x1C', 1, true)},
      {base.LettreEnvoyee, Net(65u, 1, "Durand", 101u, 0, "Curie", "", 101u, 1, 40001.0, 101u, "Relevé", 64u, 4u)},
      {base.SMSType, Net(66u, 1, 0, 1, "Rentrée", "Bonne rentrée", true, '\x10', 0)},
      {base.SMSEnvoye, Net(67u, "PNS1", 40001.0, 1, "Durand", "L1", 101u, 0, "Curie", "0612", 101u, "Rentrée", 66u,
                           "Bonne rentrée", -1, "Refusé", 0.05, 2u, true)},
  };
  for (const auto& [table, octets] : cas) {
    // The row number is needed to write the record back, so a failed load ends the test here.
    const Cardinal numero = Charge(table, octets);
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), octets) << table.NomClasse();
  }
  EXPECT_THAT(Erreurs(), ElementsAre());
}

TEST_F(Publication, OlderLayoutsAreRead) {
  contexte.version = {7, 0, 98};
  const TypePublicationSurInternet& reglage =
      Lit(base.PublicationSurInternet, Net(42u, 7u) + Ansi("Libelle", 30) + Net('\0', 3u) + Ansi("\xC9l\xE8ve", 255) +
                                           Ansi("Eleve", 255) + Net('\3', true, true, '\0'));
  EXPECT_EQ(reglage.IdentPere, 7u);
  EXPECT_EQ(reglage.Indice, 3u);
  EXPECT_EQ(reglage.Valeur, "Élève");
  EXPECT_EQ(reglage.TypeVariable, TypeHttpString);
  EXPECT_TRUE(reglage.Modifie);

  const TypeFichierExterne& fichier =
      Lit(base.FichierExterne, Net(60u, 2u) + Ansi("Rappel.cou", 255) + Net(std::int64_t{70'000}) + Ansi("90AB", 65));
  EXPECT_EQ(fichier.CheminRelatif, "Rappel.cou");
  EXPECT_EQ(fichier.Taille, 70'000);
  EXPECT_EQ(fichier.Checksum, "90AB");

  // Loaded before the school, whose row holds Ident 50 and is resolved to the number of this kind.
  Charge(base.GenreEtablissement, Net(50u) + Ansi("Lyc\xE9", 25));
  const TypeEtablissement& etablissement =
      Lit(base.Etablissement, Net(51u) + Ansi("A", 255) + Net(1u) + Ansi("B", 255) + Net(50u) + Ansi("0130001A", 8) +
                                  Ansi("13000", 5) + Ansi("C", 30) + Ansi("04", 20) + Ansi("05", 20) + Net(true, '\1') +
                                  Ansi("D", 255));
  EXPECT_EQ(base.GenreEtablissement.Get(etablissement.NumeroGenreEtablissement).Libelle, "Lycé");
  EXPECT_EQ(etablissement.Fax, "05");
  EXPECT_EQ(etablissement.OrigineConstruction, OC_AUTRE);
  EXPECT_EQ(etablissement.CheminExportationVespalis, "D");

  EXPECT_EQ(Lit(base.DocumentJoint, Net(61u, 101u, 101u) + Ansi("C:\\cours.pdf", 255)).PathOriginalSurClient,
            "C:\\cours.pdf");
}

TEST_F(Publication, OlderMessagesGetWhatTheyDidNotStore) {
  contexte.version = {7, 0, 5};
  // The return type auto makes this a copy, so the first letter type can still be examined after
  // the second has been loaded.
  const auto lettre = [this](Cardinal ident, const char* libelle, Integer categorie, Integer genre) {
    return Lit(base.LettreType, Net(ident) + Ansi(libelle, 40) + Net(categorie, genre, 101u, 40000.5, false, true));
  };
  const TypeLettreType motDePasse = lettre(64, "Mot de passe", 1, 0);
  EXPECT_EQ(motDePasse.OrigineCreation, OCLT_Pre_EnsMotDePasse);
  EXPECT_EQ(motDePasse.Categorie, CM_MotDePasse);
  EXPECT_EQ(motDePasse.OptionsVisibilite, 0);
  EXPECT_TRUE(motDePasse.ProposeeParDefaut && motDePasse.EstExtrait && !motDePasse.FichierPresent);
  const TypeLettreType divers = lettre(65, "mot de passe", 0, 1);
  EXPECT_EQ(divers.OrigineCreation, OCLT_Utilisateur);
  EXPECT_EQ(divers.Categorie, CM_Divers);
  EXPECT_EQ(divers.GenreCible, GIM_Etudiant);
  EXPECT_EQ(divers.OptionsVisibilite, 1);

  // This layout holds only Idents for the person and the letter type. The names are looked up on
  // reading: Durand is student 101, the two relations give L1 and L2, and the label and category
  // come from letter type 64 loaded above.
  const TypeLettreEnvoyee& envoyee =
      Lit(base.LettreEnvoyee, Net(66u, 1, 101u, 40001.0) + Ansi("Commentaire", 50) + Net(101u, 64u));
  EXPECT_EQ(envoyee.NumeroCible, 1u);
  EXPECT_EQ(envoyee.NomDestinataire, "Durand");
  EXPECT_EQ(envoyee.NomClasseCible, "L1, L2");
  EXPECT_EQ(envoyee.LibelleLettreType, "Mot de passe");
  EXPECT_EQ(envoyee.Categorie, CM_MotDePasse);

  // The last letter is written as an escape because a hexadecimal escape takes in all the hex
  // digits that follow, and a plain e after E9 would become part of it.
  const TypeSMSType& smsType =
      Lit(base.SMSType, Net(67u, 5, 1) + Ansi("Bonne rentr\xE9\x65", 20) + Ansi("Texte", 160) + Net(true));
  EXPECT_EQ(smsType.OrigineCreation, OCSMST_Expl_EnsBonneRentree);
  EXPECT_EQ(smsType.GenreDestinataire, GIM_Enseignant);
  const TypeSMSEnvoye& sms =
      Lit(base.SMSEnvoye, Net(68u) + Ansi("PNS1", 15) + Net(40001.0, 2, 101u, 0u) + Ansi("0612", 20) + Net(-1) +
                              Ansi("Refus", 100) + Net(0.05) + Ansi("Texte", 160));
  EXPECT_EQ(sms.NomCible, "Curie");  // a kind that nobody knows is a teacher
  EXPECT_EQ(sms.LibelleSMSType, "");
  EXPECT_EQ(sms.Texte, "Texte");
  EXPECT_THAT(Erreurs(), ElementsAre());
}

TEST_F(Publication, AnOldSMSNeedsItsRecipient) {
  contexte.version = {7, 0, 5};
  // The zeros fill the rest of the row. Each text takes one byte more than its width, so 21 + 4 +
  // 101 + 8 + 161 = 295. Kind 1 is a student, whose name has to be looked up in this layout, so
  // Ident 0 is an error.
  Charge(base.SMSEnvoye, Net(68u) + Ansi("PNS1", 15) + Net(40001.0, 1, 0u, 0u) + Zeros(295));
  EXPECT_THAT(Erreurs(), testing::Contains("Article inexistant TXiEleve - IDENT = 0"));
}

TEST_F(Publication, RecipientsAreFoundByTheirKind) {
  const auto lettre = [this](Cardinal ident, Integer genre, Cardinal destinataire) {
    return Lit(base.LettreEnvoyee, Net(ident, genre, "", destinataire, 1, "", "", 101u, 1, 40001.0, 101u, "", 0u, 4u));
  };
  EXPECT_EQ(lettre(1, GIM_Etudiant, 101).NumeroDestinataire, 1u);
  EXPECT_EQ(lettre(2, GIM_Parent, 0).NumeroDestinataire, 0u);
  // With an unknown kind there is no table to search, so the recipient stays 0 although Ident 101
  // exists. The target has a kind of its own and is still found.
  const TypeLettreEnvoyee inconnu = lettre(3, 3, 101);
  EXPECT_EQ(inconnu.NumeroDestinataire, 0u);
  EXPECT_EQ(inconnu.NumeroCible, 1u);
  EXPECT_THAT(Erreurs(), ElementsAre());

  // Unlike the older layout, this one carries the names itself, so a missing person leaves the
  // number at 0 and reports nothing.
  const Octets sms = Net(1u, "P", 40001.0, 1, "", "", 101u, 0, "", "", 0u, "", 0u, "", 0, "", 0.0, 4u, true);
  EXPECT_EQ(Lit(base.SMSEnvoye, sms).NumeroDestinataire, 0u);
  EXPECT_THAT(Erreurs(), ElementsAre());  // the person may have been deleted since
}

}  // namespace
