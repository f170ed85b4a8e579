#include "domaine/tables.h"
#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"
#include "tests/domaine/base.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

struct Lettres : testing::Test {
  Lettres() {
    fichier = base.FichierExterne.Creer([&](auto& r) {
      r.Genre = GenreLettreType;
      r.CheminRelatif = "Relance.cou";
    });
  }
  Cardinal Lettre(const char* libelle, Integer genre, Integer categorie, bool parDefaut = false) {
    return lettres.Creer([&](auto& r) {
      r.Libelle = libelle;
      r.Categorie = categorie;
      r.NumeroFichierExterne = fichier;
      r.GenreDestinataire = genre;
      r.ProposeeParDefaut = parDefaut;
    });
  }

  TBaseXiCX base{0};
  TXiLettreTypeCX& lettres = base.LettreType;
  Cardinal fichier;
};

TEST_F(Lettres, AreListedByCategoryThenLabel) {
  const Cardinal absence = Lettre("A", GIM_Etudiant, CM_Absence), divers = Lettre("B", GIM_Etudiant, CM_Divers);
  const Cardinal second = Lettre("D", GIM_Etudiant, CM_MotDePasse), premier = Lettre("C", GIM_Etudiant, CM_MotDePasse);
  const Cardinal enseignant = Lettre("A", GIM_Enseignant, CM_Absence, true);
  EXPECT_EQ(Lettre("a", GIM_Enseignant, CM_Divers), 0u);
  EXPECT_THAT(lettres.NumerosArticlesGenreDestinataire(GIM_Etudiant), ElementsAre(premier, second, divers, absence));
  EXPECT_THAT(lettres.NumerosArticlesGenresDestinataireEtCategories({GIM_Etudiant, GIM_Enseignant},
                                                                    {CM_Absence, CM_MotDePasse}),
              ElementsAre(enseignant, premier, second, absence));
  EXPECT_TRUE(lettres.AvecUnArticleProposeParDefautGenreDestinataireEtCategorie(GIM_Enseignant, CM_Absence));
  EXPECT_FALSE(lettres.AvecUnArticleProposeParDefautGenreDestinataireEtCategorie(GIM_Etudiant, CM_Absence));
}

TEST_F(Lettres, OnlyTheThreeOfTheProgramAreLocked) {
  const auto modifiable = [this](const char* libelle, Integer genre) {
    const Cardinal numero = Lettre(libelle, genre, CM_MotDePasse);
    lettres.Modifier(numero, [](auto& r) { r.OrigineCreation = OCLT_Pre_EnsMotDePasse; });
    return lettres.EstModifiable(numero);
  };
  EXPECT_TRUE(modifiable("Mot de passe", GIM_Etudiant));  // as an older base gives it
  EXPECT_FALSE(modifiable("Mot de passe", GIM_Enseignant));
  EXPECT_TRUE(modifiable("Copie", GIM_Enseignant));
}

TEST_F(Lettres, SentBetweenTwoDatesIncludeBothDays) {
  std::vector<Cardinal> envoyees;
  for (const double date : {3.0, 1.0, 2.0, 4.0}) {
    envoyees.push_back(base.LettreEnvoyee.Creer([&](auto& r) {
      r.DateEnvoi = TDateTime(date);
      r.NumeroFichierExterne = fichier;
    }));
    base.SMSEnvoye.Creer([&](auto& r) {
      r.PNSMID = std::to_string(date);
      r.DateEnvoi = TDateTime(date);
    });
  }
  const TDateTime debut(1), fin(3);
  EXPECT_THAT(base.LettreEnvoyee.NumerosArticlesGenreDestinataireEntreDeuxDates(GIM_Enseignant, debut, fin),
              ElementsAre(1, 2, 3));
  EXPECT_THAT(base.SMSEnvoye.NumerosArticlesGenreDestinataireEntreDeuxDates(GIM_Enseignant, debut, fin),
              ElementsAre(2, 3, 1));
}

TEST(LettresInitiales, AreCreatedOnceFromTheirDocuments) {
  const DossierDeTest courrier;
  std::filesystem::create_directory(courrier / "ENS_MOTDEPASSE.COU");  // cannot be read
  RemplacerFichier(courrier / "PAR_RELEVEABS.COU", "lettre");
  BaseCX base;
  TXiLettreTypeCX& lettres = base.Xi.LettreType;
  lettres.DossierDuCourrier = courrier / "";
  lettres.SetCreation([&](const TypeLettreType& lettre, const std::string& nomFichier, const Octets& document) {
    EXPECT_EQ(document, "lettre");
    TypeLettreType article = lettre;
    article.NumeroFichierExterne = base.Xi.FichierExterne.Creer([&](auto& r) {
      r.Genre = GenreLettreType;
      r.CheminRelatif = nomFichier;
    });
    return lettres.Creer([&](auto& r) { r = article; });
  });
  for (int fois = 0; fois < 2; ++fois) base.Xi.GestionnaireDe(lettres)->GererArticlesPreExistants(false);

  ASSERT_EQ(lettres.NombreArticles(), 1u);
  EXPECT_EQ(lettres.Get(1).Libelle, "Relevé d'absences");
  EXPECT_EQ(lettres.Get(1).GenreCible, GIM_Etudiant);
  EXPECT_FALSE(lettres.EstSupprimable(1));
  EXPECT_EQ(base.Xi.SMSType.NombreArticles(), 1u);
}

TEST(FormatsImpression, AreFoundByUserAndByDate) {
  TBaseXiCX base(0);
  const Cardinal fichier = base.FichierExterne.Creer([&](auto& r) { r.Genre = GenreFormatImpression; });
  const auto format = [&](const char* nom, TypeGenreFormatImpression genre, double date) {
    return base.FormatImpression.Creer([&](auto& r) {
      r.NomDuFormat = nom;
      r.GenreFormat = genre;
      r.NumeroFichierExterne = fichier;
      r.DateModification = TDateTime(date);
    });
  };
  const Cardinal bulletin = format("Bulletin", GFI_Modele, 2), affiche = format("Affiche", GFI_Modele, 2);
  const Cardinal recent = format("Zone", GFI_Modele, 3);
  const Cardinal perso = format("UTILISATEURS\\01_0000012C.imp", GFI_FormatPerso, 1);
  EXPECT_THAT(base.FormatImpression.GetListeModeles(), ElementsAre(recent, affiche, bulletin));
  EXPECT_EQ(base.FormatImpression.GetNumeroFormatPerso(1, 300), perso);
  EXPECT_EQ(base.FormatImpression.ConstruireNomFichierDeFormatNumero(bulletin), "Bulletin.mimp");
}

}  // namespace
