#include "domaine/droits/administre.h"
#include "fondation/valeurs/chaine_courte.h"
#include "tests/domaine/base.h"
#include "tests/domaine/octets.h"
#include "types/temps/dates.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using namespace std::string_literals;

// Idents are 100 above the numbers.
struct Personnes : ArticlesStockes {
  Personnes() {
    base.Civilite.CreerArticle({.Ident = 101, .Nom = "Mme"});
    base.CopieUtilisateur.CreerArticle({.Ident = 101, .Nom = "DUPONT"});
    base.Pays.CreerArticle({.Ident = 101, .Nom = "France", .Nationalite = "Française"});
    base.Province.CreerArticle({.Ident = 101, .Nom = "Québec"});
    base.Lieu.CreerArticle({.Ident = 101, .NumeroPays = 1, .Libelle = "Marseille"});
    base.ModaliteAdmission.CreerArticle({.Ident = 101, .Libelle = "Concours"});
    base.Eleve.CreerArticle({.Ident = 101, .Nom = "Durand"});
    base.Responsable.CreerArticle({.Ident = 101, .Nom = "Durand"});
    base.Ressource.CreerArticle({.Ident = 101, .Genre = TypeGenreRessource::Classe, .Nom = "1 A"});
  }
};

const Octets kAdresse = Net("1 rue Haute", "Bât. A", "", "", "13001", 101u, 101u, 101u);

TEST_F(Personnes, CurrentLayoutsReadAndWriteTheSameBytes) {
  struct Cas {
    TXiClientServeur_& table;
    Octets octets;
  };
  const std::vector<Cas> cas = {
      {base.Pays, Net(110u, "B", "Belgique", "Belge")},
      {base.Province, Net(111u, "Alberta")},
      {base.Lieu, Net(112u, 101u, "Lyon")},
      {base.ModaliteAdmission, Net(113u) + Court("Dossier", 60)},
      {base.Situation, Net(114u, "Marié")},
      {base.Profession, Net(115u, "Notaire")},
      {base.LienParente, Net(116u, "Mère")},
      {base.CopieGroupeUtilisateur, Net(117u, 0u, "Enseignants")},
      {base.Eleve, Net(118u, "login", "cas", 101u, "Curie", "Sklodowska", "Marie") + kAdresse +
                       Net("0491", "33", "612", "N1", 35000.5, 101u, 101u, true, false, "L3", 101u, "m@x", true) +
                       Octets(28, 'p') + Net(101u, true, false)},
      {base.Responsable, Net(119u, "Curie", "Pierre, Paul") + kAdresse +
                             Net("p@x", true, 114u, 101u, "0491", false, "+33", "613", "0492", true, false, 115u)},
      {base.RelationRessourceEleve, Net(121u, '\2', 101u, 118u)},
      {base.AbsenceEleve, Net(122u, 3u, 99u, 4u, 0u, 118u, true, 0u, 0u, 0u, 0u, 1, 2)},
      {base.RelationEleveResponsable, Net(120u, 118u, 119u, 2u, 116u, true, false)},
  };
  for (const auto& [table, octets] : cas) {
    const Cardinal numero = Charge(table, octets);
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), octets) << table.NomClasse();
  }
  EXPECT_THAT(Erreurs(), IsEmpty());
}

TEST_F(Personnes, OlderLayoutsBecomeCurrentRecords) {
  NoterPositions();
  const NumeroVersion avant7 = {6, 0, 98}, avant8 = {7, 0, 98}, avantProvinces = {8, 0, 4};
  const Octets adresseSansProvince = kAdresse.substr(0, kAdresse.size() - 4);
  struct Cas {
    TXiClientServeur_& table;
    NumeroVersion version;
    Octets ancien, actuel;
  };
  const std::vector<Cas> cas = {
      {base.Pays, avant7, Ansi("B", 3) + Ansi("Belgique", 30) + Ansi("Belge", 30), Net(1u, "B", "Belgique", "Belge")},
      {base.Pays, avant8, Net(110u) + Ansi("CH", 3) + Ansi("Suisse", 30) + Ansi("Suisse", 30),
       Net(110u, "CH", "Suisse", "Suisse")},
      {base.Lieu, avant7, Ansi("Lyon", 30) + Net('\0', 100), Net(1u, 101u, "Lyon")},
      {base.Lieu, avant8, Net(110u, 101u) + Ansi("Nice", 30), Net(110u, 101u, "Nice")},
      {base.ModaliteAdmission, avant7, Ansi("Dossier", 60), Net(1u) + Court("Dossier", 60)},
      {base.ModaliteAdmission, avant8, Net(110u) + Ansi("Examen", 60), Net(110u) + Court("Examen", 60)},
      {base.RelationRessourceEleve, avant7, Net(2, 100, 100), Net(1u, '\2', 101u, 101u)},
      {base.Responsable, avantProvinces,
       Net(110u, "Curie", "Pierre") + adresseSansProvince +
           Net("", true, 0u, 101u, "", false, "+33", "613", "", true, false, 0u),
       Net(110u, "Curie", "Pierre") + adresseSansProvince +
           Net(0u, "", true, 0u, 101u, "", false, "+33", "613", "", true, false, 0u)},
  };
  for (const auto& [table, version, ancien, actuel] : cas) {
    contexte.version = version;
    const Cardinal numero = Charge(table, ancien);
    ASSERT_NE(numero, 0u) << table.NomClasse();
    EXPECT_EQ(Ecrit(table, numero), actuel) << table.NomClasse();
  }
  EXPECT_THAT(Erreurs(), IsEmpty());
}

TEST_F(Personnes, OlderStudentsKeepWhatTheirBaseKnew) {
  base.Civilite.FNumeroArticleVide = base.Civilite.CreerArticle({.Ident = 102});
  NoterPositions();

  const auto eleve = [](const char* nom) {
    return Ansi("login", 80) + Ansi(nom, 25) +
           Ansi(
               "N\xE9"
               "e",
               25) +
           Ansi("Zo\xE9", 25);
  };
  const Octets adresse = Ansi("1 rue", 60) + Ansi("", 60) + Ansi("13001", 5), fixe = Ansi("0491", 20),
               numeros = Ansi("612", 20) + Ansi("N1", 16), cursus = Ansi("L3", 60), mail = Ansi("m@x", 60);
  const Octets parPosition = Zeros(1) + adresse + Net(100) + fixe + numeros + Zeros(5) + Net(35000.5, 100, 777, true) +
                             Zeros(7) + "\1" + cursus + Zeros(2) + Net(0) + mail;
  const Octets annee = Net(35000.5, 101u, 777u, true, true) + cursus + Net(101u) + mail + "\0"s;
  const Octets secrets = AncienTexteCrypte("Secret", 16) + AncienLogin("dupont");

  struct Cas {
    NumeroVersion version;
    Octets octets;
    const char* indicatif;
    bool publie, sms;
    Cardinal civilite, modalite;
  };
  const std::vector<Cas> cas = {
      {{5, 0, 8},
       Net(110u) + eleve("A") + parPosition + AncienTexteCrypte("Secret", 13) + Ansi("Dupont", 8) + Zeros(1),
       "33",
       true,
       false,
       2,
       0},
      {{6, 0, 98},
       Net(111u) + eleve("B") + parPosition + "\0"s + AncienTexteCrypte("Secret", 13) + Ansi("dupont", 8),
       "33",
       false,
       false,
       2,
       0},
      {{7, 0, 1},
       Net(112u) + eleve("C") + adresse + Net(101u) + fixe + numeros + annee + secrets,
       "33",
       false,
       false,
       2,
       1},
      {{7, 0, 4},
       Net(113u) + eleve("D") + adresse + Net(101u) + fixe + Ansi("+32", 20) + numeros + annee + secrets + "\1",
       "32",
       false,
       true,
       2,
       1},
      {{7, 0, 98},
       Net(114u) + eleve("E").insert(81, Net(101u)) + adresse + Net(101u) + fixe + Ansi("32", 20) + numeros + annee +
           secrets + "\1",
       "32",
       false,
       true,
       1,
       1},
  };
  for (const Cas& c : cas) {
    contexte.version = c.version;
    const TypeEleve& lu = Lit(base.Eleve, c.octets);
    EXPECT_EQ(lu.Identifiant + lu.NomJF + lu.Prenom, "loginNéeZoé");
    EXPECT_EQ(lu.Adresse.Adresse1 + lu.Adresse.CodePostal + lu.Telephone.Fixe, "1 rue130010491");
    EXPECT_EQ(lu.Telephone.Portable.Indicatif, c.indicatif);
    EXPECT_EQ(lu.Telephone.Portable.Numero + lu.NumeroNational + lu.InfoAnnee.Cursus + lu.Email, "612N1L3m@x");
    EXPECT_EQ(lu.InfoNaissance.Date, TDateTime(35000.5));
    EXPECT_TRUE(lu.InfoNaissance.Sexe && lu.InfoAnnee.Redoublant);
    EXPECT_EQ(lu.Adresse.Ville + lu.InfoNaissance.NumeroLieu + lu.Proprietaire, 3u);
    EXPECT_EQ(lu.InfoNaissance.Nationalite, 0u);
    EXPECT_EQ(lu.InfoAnnee.NumeroModaliteAdmission, c.modalite);
    EXPECT_EQ(lu.NumeroCivilite, c.civilite);
    EXPECT_EQ(lu.EstPublie, c.publie);
    EXPECT_EQ(lu.AvecReceptionSMS, c.sms);
    EXPECT_EQ(DecrypterMotDePasse(lu.Password), "SECRET");
  }
  EXPECT_THAT(Erreurs(), IsEmpty());
  EXPECT_EQ(base.CopieUtilisateur.NombreArticles(), 1u);
}

TEST_F(Personnes, OlderHoldersOfRightsAreFoundByName) {
  struct Cas {
    Octets ancien;
    TypeAdministre administre;
  };
  const std::vector<Cas> cas = {
      {"\0"s + Ansi("Profs", 32), {TypeGenreAdministre::Grp, 1}},
      {"\0"s + Ansi("profs", 32) + "xyz", {TypeGenreAdministre::Grp, 1}},
      {"\1"s + Ansi("dupont", 32), {TypeGenreAdministre::User, 1}},
      {"\1"s + AncienLogin("Martin"), {TypeGenreAdministre::User, 2}},
      {"\1"s + Ansi("", 32), {TypeGenreAdministre::User, 0}},
  };
  IResultat erreurs;
  for (const auto& [ancien, administre] : cas) {
    EXPECT_EQ(AdministreDeNetAdministreAncien(base, ancien, erreurs), administre);
  }
  EXPECT_EQ(erreurs, nullptr);
  AdministreDeNetAdministreAncien(base, "\2" + Ansi("X", 32), erreurs);
  EXPECT_EQ(erreurs->Descendants().front()->GetMessage(), "Valeur hors bornes TypeGenreAdministre (2)");
  EXPECT_THROW(AdministreDeNetAdministreAncien(base, "\1" + Octets(33, '!'), erreurs), EExceptionChaineCourte);
}

struct TypeUtilisateurEssai {
  Cardinal Ident = 0;
};
struct TXiUtilisateurEssai : TXiClientServeur<TypeUtilisateurEssai> {
  TXiUtilisateurEssai() : TXiClientServeur(Declare<R>("TXiUtilisateur", "Utilisateur").champ("Ident", &R::Ident)) {}
};

TEST_F(Personnes, CopiesFindTheirUserInAnotherBase) {
  const auto copie = [&](Cardinal ident, Cardinal original) { return Net(ident, original, "X", 0u); };
  EXPECT_EQ(Lit(base.CopieUtilisateur, copie(110, 900)).NoOriginal, 900u);  // no such base yet

  TBaseXi utilisateurs(0);
  utilisateurs.AjouterTable<TXiUtilisateurEssai>().CreerArticle({.Ident = 900});
  base.RelierAutreBase(&utilisateurs);
  base.DeclarerReferences();  // as when an old base brings tables of its own
  const Cardinal connu = Charge(base.CopieUtilisateur, copie(111, 900)),
                 inconnu = Charge(base.CopieUtilisateur, copie(112, 901));
  EXPECT_EQ(base.CopieUtilisateur.Get(connu).NoOriginal, 1u);
  EXPECT_EQ(base.CopieUtilisateur.Get(inconnu).NoOriginal, 0u);
  EXPECT_EQ(Ecrit(base.CopieUtilisateur, connu), copie(111, 900));
  EXPECT_EQ(Ecrit(base.CopieUtilisateur, inconnu), copie(112, 0));
  EXPECT_THAT(Erreurs(), IsEmpty());
}

TEST(ArticlesInitiauxCivilite, ANewBaseHasTheEmptyOneAndExamples) {
  BaseCX ecole;
  const TXiCivilite& civilites = ecole.Xi.Civilite;
  EXPECT_EQ(civilites.NombreArticles(), 4u);
  EXPECT_NE(civilites.NumeroArticleDeNom("Mlle"), 0u);
  EXPECT_EQ(civilites.Get(civilites.NumeroParDefaut()).Nom, "");
  EXPECT_FALSE(civilites.EstModifiable(civilites.NumeroParDefaut()));
}

TEST_F(Personnes, OnlyNewStudentsGetDefaults) {
  base.Civilite.FNumeroArticleVide = 1;
  base.CopieUtilisateur.CreerArticle({.Ident = 102, .NoOriginal = 3});
  base.CopieUtilisateur.SetUtilisateurConnecte([] { return 3; });
  base.ParametresConfiguration.Modifier([](auto& v) { v.IndicatifSMSDefaut = "32"; });
  auto eleve = base.Eleve.Nouveau();
  EXPECT_EQ(eleve.NumeroCivilite, 1u);
  EXPECT_EQ(eleve.Proprietaire, 2u);
  EXPECT_EQ(eleve.Telephone.Portable.Indicatif, "32");

  const Octets octets = Ecrit(base.Eleve, 1);
  for (const auto commande : {T_NetCommande::C, T_NetCommande::M}) {
    Lecteur lecteur(octets);
    contexte.commande = commande;
    base.Eleve.LireArticle(lecteur, &eleve, contexte);
    EXPECT_EQ(eleve.Proprietaire, 0u);
    EXPECT_EQ(eleve.Telephone.Portable.Indicatif, "");
    EXPECT_EQ(eleve.EstExtrait, commande == T_NetCommande::M);
    eleve.EstExtrait = true;
  }
}

TEST_F(Personnes, StudentsComeOfAgeOnTheirEighteenthBirthday) {
  ChampsDate jour = DecoderDate(Maintenant());
  if (jour.mois == 2) jour.jour = std::min(jour.jour, 28);  // eighteen years before a 29 February there was none
  const auto ne = [&](int annees, int jours) {
    const TDateTime naissance = EncoderDate({jour.annee - annees, jour.mois, jour.jour + jours});
    return base.Eleve.CreerArticle({.Ident = 200 + base.Eleve.NombreArticles(), .InfoNaissance = {.Date = naissance}});
  };
  EXPECT_TRUE(base.Eleve.LEleveNumeroEstMajeur(ne(18, 0)));
  EXPECT_FALSE(base.Eleve.LEleveNumeroEstMajeur(ne(18, 1)));
  EXPECT_FALSE(base.Eleve.LEleveNumeroEstMajeur(1));
  EXPECT_THROW(base.Eleve.LEleveNumeroEstMajeur(777), EExceptionArticleInexistant);
}

TEST_F(Personnes, GuardiansAreToldAsTheyWish) {
  const auto responsable = [&](const char* nom, bool sms, bool infos, const char* mail) {
    return base.Responsable.CreerArticle({.Ident = 200 + base.Responsable.NombreArticles(),
                                          .Nom = nom,
                                          .EMail = mail,
                                          .SMSAutorise = sms,
                                          .DestinataireEnvoiInfo = infos});
  };
  const Cardinal lettres = responsable("A", false, true, "  "), sms = responsable("B", true, false, "b@x"),
                 mail = responsable("C", false, true, "c@x");
  const TXiResponsable& table = base.Responsable;
  EXPECT_TRUE(table.AuMoinsUnResponsableDestinataireDesMessagesAbsence({777, 1, lettres}, true));
  EXPECT_FALSE(table.AuMoinsUnResponsableDestinataireDesMessagesAbsence({lettres, mail}, false));
  EXPECT_TRUE(table.AuMoinsUnResponsableDestinataireDesMessagesAbsence({lettres, sms}, false));
  EXPECT_FALSE(table.AuMoinsUnResponsableDestinataireDesEmailAbsence({lettres, sms}));
  EXPECT_TRUE(table.AuMoinsUnResponsableDestinataireDesEmailAbsence({lettres, mail}));

  const auto lie = [&](Cardinal numero, Cardinal niveau) {
    return base.RelationEleveResponsable.Creer([&](auto& r) {
      r.NumeroEleve = 1;
      r.NumeroResponsable = numero;
      r.Niveau = niveau;
    });
  };
  const Cardinal second = lie(lettres, 2), premier = lie(mail, 1);
  EXPECT_THAT(base.RelationEleveResponsable.NumerosArticlesDEleveNumero(1), ElementsAre(premier, second));
  EXPECT_THAT(base.RelationEleveResponsable.NumerosResponsablesDEleveNumero(1), ElementsAre(lettres, mail));
  EXPECT_EQ(lie(sms, 2), 0u);
}

TEST_F(Personnes, ProvincesToChooseFromBeginWithNone) {
  base.Province.CreerArticle({.Ident = 102, .Nom = "Alberta"});
  EXPECT_THAT(base.Province.RemplirProvinces(),
              ElementsAre(testing::Pair("", 0), testing::Pair("Alberta", 2), testing::Pair("Québec", 1)));
}

}  // namespace
