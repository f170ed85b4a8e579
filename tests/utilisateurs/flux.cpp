/*
 * Builds byte streams by hand, in the current layout and in older ones, and loads them into a
 * client's copy of the accounts. A stream is a sized image of the tables followed by the sized
 * states of the profiles, and the small builders nest in that order, so a test can alter one field
 * and leave the rest valid. Writing the copy back and comparing bytes shows that nothing was lost,
 * while a refused stream must leave the copy as it was. One test goes through a server's file
 * instead.
 */
#include <random>

#include "tests/application/dossier.h"
#include "tests/domaine/octets.h"
#include "tests/utilisateurs/base.h"
#include "utilisateurs/comptes_serveur.h"

namespace {

using testing::HasSubstr;

// The size goes in front and does not count its own bytes.
Octets AvecTaille(const Octets& octets) { return Net(static_cast<Integer>(octets.size())) + octets; }
// The image comes first, then a fixed header that ends with the number of states, then each state
// behind its own size.
Octets FluxDe(const Octets& image, const std::vector<Octets>& etats = {}) {
  Octets flux = AvecTaille(image) + Net(4, 0x01020304, 4, static_cast<Integer>(etats.size()));
  for (const Octets& etat : etats) flux += AvecTaille(etat);
  return flux;
}
// The ident names the profile that the state belongs to. The 7 is read back as TableauReserve3[0]
// and the closing 45000.5 as HeureActivation.
Octets EtatDe(Cardinal ident) { return Net(ident, true, true, false, true, 7) + Zeros(184) + Net(45000.5); }

// A table is a named block whose size covers all that follows it: a version, the number of
// articles, then each article behind the same four-byte mark.
Octets Bloc(const std::string& nom, const std::vector<Octets>& articles) {
  Octets contenu = Net(9u, static_cast<Integer>(articles.size()));
  for (const Octets& article : articles) contenu += Net(0x69547241u) + article;
  return Net("DATA", nom, "TNet" + nom) + AvecTaille(contenu);
}

// A whole stream, written by hand.
struct FluxEcrit {
  // The login is passed already encrypted and in hexadecimal, so that a test can hand in digits
  // that do not decode.
  Octets Utilisateur(Cardinal ident, const std::string& login) const {
    return Net(ident, 4u, "Nom " + std::to_string(ident), login, MotDePasseCrypteEnHexadecimal(motDePasse), true, false,
               "a@b", "uid");
  }
  Octets Flux() const {
    const Octets profil =
        Net(5u, "Demo", "49300", "Demo.cmx", "poste") + "\x0A\x01\x02\x03" + Net(1) + Zeros(72) + Net(2, true, false);
    // The idents 5, 6 and 7 of the profile, user and group are repeated in that order by
    // assignment 8; altering one of them here means altering it there as well.
    const Octets image = Net(std::uint16_t{341}, std::uint16_t{1}) + Ansi(produit, 255) +
                         Net(3u, 0u, 0u, 0u, 4, "PARAM", 0) + Bloc("ProfilServeur", {profil}) +
                         Bloc("Utilisateur", utilisateurs) +
                         Bloc("GroupeUtilisateurs", {Net(7u, "Lecteurs", autorisations, "\xFF\x80", true, 60u)}) +
                         Bloc("AffectationUtilisateur", {Net(8u, 5u, 6u, 7u)});
    return FluxDe(image, etats);
  }

  // Must stay before utilisateurs, whose initial value calls Utilisateur and reads this password.
  // Tests that name fields to replace must also follow the order of declaration.
  TypeMotDePasseCrypte motDePasse = CrypterMotDePasse("secret");
  std::string produit = "CORMALEX";
  Cardinal autorisations = 3;
  std::vector<Octets> utilisateurs = {Utilisateur(6, LoginCrypteEnHexadecimal(CrypterLogin("anne")))};
  std::vector<Octets> etats = {EtatDe(5)};
};

struct Copie : testing::Test {
  // Gives "lu" when nothing is thrown, even if LireDepuisFlux returns an error for an article it
  // left out; a refusal here means an exception.
  std::string Refus(const Octets& flux) {
    try {
      gestion.LireDepuisFlux(flux, false);
      return "lu";
    } catch (const std::exception& erreur) {
      return TexteComplet(erreur);
    }
  }
  TGestionBaseUtilisateurs gestion{modeCli};
  TBaseXiUtilisateurs& base = gestion.GetBaseXiUTI();
};

// An old record: zeros, but for these bytes at these offsets.
Octets Ancien(std::size_t taille, const std::map<std::size_t, Octets>& champs) {
  // A value that runs past the end would lengthen the record rather than fail, so sizes and
  // offsets have to agree.
  Octets octets = Zeros(taille);
  for (const auto& [position, valeur] : champs) octets.replace(position, valeur.size(), valeur);
  return octets;
}
// Older images have no named blocks: a section is a header with version and count, the articles
// one after the other, and a closing number that the reader checks.
Octets Section(Cardinal version, const std::vector<Octets>& articles, Cardinal cloture) {
  Octets section = Net(version, static_cast<Integer>(articles.size()), 1u);
  for (const Octets& article : articles) section += article;
  return section + Net(cloture);
}
// Profiles and assignments close with 555, users and groups with 666, which is why one empty
// section can serve for another.
const Octets kSansProfils = Section(1, {}, 555), kSansUtilisateurs = Section(1, {}, 666),
             kSansGroupes = kSansUtilisateurs, kSansAffectations = kSansProfils;

TEST_F(Copie, LitUnFluxEcritALaMainEtLeRendOctetPourOctet) {
  const Octets flux = FluxEcrit().Flux();
  EXPECT_EQ(gestion.LireDepuisFlux(flux, false), nullptr);
  const TypeProfilServeur& profil = base.ProfilServeur.Get(1);
  // The profile has ident 5 in the stream but number 1 in the copy. The address and
  // TableauReserve2 come from the image, EnService and the last two values from the state.
  EXPECT_EQ(std::tuple(profil.AdresseHote[0], profil.TableauReserve2[9], profil.Iconifier, profil.EnService,
                       profil.TableauReserve3[0], profil.HeureActivation.jours),
            std::tuple(10, 2, true, true, 7, 45000.5));
  const Cardinal anne = base.Utilisateur.NumeroDeLoginEnClair("anne");
  EXPECT_EQ(DecrypterMotDePasse(base.Utilisateur.Get(anne).MotDePasse), "SECRET");
  EXPECT_EQ(base.AffectationUtilisateur.GroupeDeLUtilisateurPourLeProfil(anne, 1)->Droits, "\xFF\x80");
  // Equal bytes prove that idents, order and even reserved fields survive the round trip.
  EXPECT_EQ(gestion.SerialiserDansFlux(false), flux);
}

TEST_F(Copie, NePerdQueLUtilisateurDontLesChiffresSontFaux) {
  FluxEcrit ecrit;
  // Both bad users go in front of the good one, so reading has to carry on past them. The error is
  // returned, not thrown, and user 6 remains.
  ecrit.utilisateurs.insert(ecrit.utilisateurs.begin(),
                            {ecrit.Utilisateur(2, std::string(136, 'a')), ecrit.Utilisateur(3, "AB")});
  EXPECT_THAT(TexteComplet(gestion.LireDepuisFlux(ecrit.Flux(), false)), HasSubstr("Valeur héxadécimale incorrecte"));
  EXPECT_EQ(base.Utilisateur.NumerosEnIdent(base.Utilisateur.NumerosArticles()), TCardinalDynArray{6});
}

TEST_F(Copie, ResteEntiereDevantUnFluxIllisible) {
  // The case of the product name does not matter, since this stream is read; another name is
  // refused below.
  const Octets bon = FluxEcrit{.produit = "Cormalex"}.Flux();
  ASSERT_EQ(Refus(bon), "lu");
  const Octets avant = gestion.SerialiserDansFlux(false);
  EXPECT_THAT(Refus(FluxEcrit{.produit = "AUTRE"}.Flux()), HasSubstr("nom de produit"));
  // The image still holds one profile but no state comes with it.
  EXPECT_THAT(Refus(FluxEcrit{.utilisateurs = {}, .etats = {}}.Flux()), HasSubstr("décalage entre nombre d'articles"));
  EXPECT_NE(Refus(FluxEcrit{.autorisations = 4}.Flux()), "lu");
  EXPECT_NE(Refus(FluxDe("")), "lu");
  // Cuts the stream after 0, 41, 82 bytes and so on, always short of its full size, so the break
  // falls in many different fields.
  for (std::size_t taille = 0; taille < bon.size(); taille += 41) EXPECT_NE(Refus(bon.substr(0, taille)), "lu");
  // After all these refusals the copy still writes the bytes it wrote before: a stream is taken
  // whole or not at all.
  EXPECT_EQ(gestion.SerialiserDansFlux(false), avant);
}

TEST_F(Copie, UnFluxPartielNePorteQueLesProfils) {
  BaseDeComptes serveur;
  serveur.Affecter(serveur.Utilisateur("anne", "secret"), "Consultation", serveur.Profil("Demo", "1"));
  // The copy is filled first, so that the partial stream has users and groups to clear.
  gestion.LireDepuisFlux(serveur.Gestion.SerialiserDansFlux(false), false);
  EXPECT_FALSE(base.Utilisateur.EstSupprimable(base.Utilisateur.NumeroDeLoginEnClair("SPR")));
  const Octets partiel = serveur.Gestion.SerialiserDansFlux(true);
  EXPECT_THAT(partiel, testing::Not(HasSubstr("Utilisateur")));
  gestion.LireDepuisFlux(partiel, true);
  EXPECT_EQ(base.ProfilServeur.Get(1).Nom, "Demo");
  EXPECT_EQ(base.Utilisateur.NombreArticles() + base.GroupeUtilisateurs.NombreArticles(), 0u);
}

// Few logins, so that they pass from one user to another between two merges.
TEST_F(Copie, EgaleLaBaseRecueQuoiQuElleAitTenuAvant) {
  BaseDeComptes serveur;
  const Cardinal profil = serveur.Profil("Demo", "1");
  // A fixed seed makes each run go through the same changes, so a failing round can be replayed.
  std::mt19937 hasard(7);
  const auto changer = [&] {
    const std::string login(1, static_cast<char>('a' + hasard() % 6));
    // Gives the numbers 3 to 7. With six logins for these few places, freed numbers and logins are
    // soon taken again by others.
    const Cardinal numero = 3 + hasard() % 5;
    if (!serveur.Xi.Utilisateur.Existe(numero)) {
      if (!serveur.Xi.Utilisateur.NumeroDeLoginEnClair(login))
        serveur.Affecter(serveur.Utilisateur(login), "Modification", profil);
    } else if (hasard() % 4 == 0) {
      // The assignment goes before its user, while the index can still find it by that user's
      // number.
      serveur.Xi.AffectationUtilisateur.DetruireCS(
          serveur.Xi.AffectationUtilisateur.FIndexParUtilisateur.Trouver(numero));
      serveur.Xi.Utilisateur.DetruireCS(numero);
    } else if (!serveur.Xi.Utilisateur.NumeroDeLoginEnClair(login)) {
      serveur.Xi.Utilisateur.Modifier(numero, [&](TypeUtilisateur& u) {
        u.LoginUtilisateur = CrypterLogin(login);
        u.NomUtilisateur = "M. " + login;
      });
    }
  };
  for (int tour = 0; tour < 100; ++tour) {
    for (int i = 0; i < 12; ++i) changer();
    const Octets flux = serveur.Gestion.SerialiserDansFlux(false);
    gestion.LireDepuisFlux(flux, false);
    // Stops at the first round that differs, since later ones would build on a copy already wrong.
    // The plain comparison keeps the bytes out of the message.
    ASSERT_TRUE(gestion.SerialiserDansFlux(false) == flux) << tour;
  }
}

TEST_F(Copie, LitLesAnciensProfils) {
  // Stored lowest byte first, 0x03020100 gives the address bytes 0, 1, 2, 3, hence the 3 expected
  // at index 3.
  const Octets adresse = Net(2, 0x03020100), deuxOctets = Net(std::uint16_t{49300});
  const Octets nom = Net(4u) + Ansi("D\xE9mo", 32), port = Ansi("49300", 30), fichier = Ansi("b.cmx", 255),
               poste = Ansi("p", 30);
  // The offsets follow the text fields. In the third layout the ident takes 4 bytes and the name
  // 33, so the port starts at 37, and its 31 bytes bring the file name to 68. The first two align
  // a two-byte port on 38. In the fifth, characters take two bytes: 4 + 66 = 70, then 70 + 62 =
  // 132.
  const Octets profils[] = {
      Ancien(372, {{0, nom}, {38, deuxOctets}, {40, fichier}, {296, poste}, {328, adresse}, {369, "\2"}}),
      Ancien(420, {{0, nom}, {38, deuxOctets}, {40, fichier}, {296, poste}, {328, adresse}, {419, "\2"}}),
      Ancien(448, {{0, nom}, {37, port}, {68, fichier}, {324, poste}, {356, adresse}, {447, "\2"}}),
      Ancien(456, {{0, nom}, {37, port}, {68, fichier}, {324, poste}, {356, adresse}, {455, "\2"}}),
      Ancien(808, {{0, Net(4u) + Court("D\xE9mo", 32)},
                   {70, Court("49300", 30)},
                   {132, Court("b.cmx", 255)},
                   {644, Court("p", 30)},
                   {708, adresse},
                   {807, "\2"}})};
  for (Cardinal version = 1; version <= 5; ++version) {
    const Octets image =
        Section(version, {profils[version - 1]}, 555) + kSansUtilisateurs + kSansGroupes + kSansAffectations;
    // No profile has ident 99, so this state must be ignored: its flags would otherwise make
    // Iconifier true.
    gestion.LireDepuisFlux(FluxDe(image, {EtatDe(99)}), true);
    const TypeProfilServeur& p = base.ProfilServeur.Get(1);
    EXPECT_EQ(std::tuple(p.Ident, p.Nom, p.PortTcpEcoute, p.BaseAssociee, p.PosteHote, p.AdresseHote[3], p.Iconifier,
                         p.DemarrerEnService),
              std::tuple(4u, "Démo", "49300", "b.cmx", "p", 3, false, true))
        << version;
  }
}

TEST(AncienFichierDeComptes, ResteTantQueRienNEstEcritPuisACoteDuNouveau) {
  const DossierDeTest dossier;
  const std::filesystem::path fichier = dossier / "Demo.profils";
  const Octets ancien = Section(1, {Ancien(372, {{0, Net(4u) + Ansi("Demo", 32)}})}, 555) + kSansUtilisateurs +
                        kSansGroupes + kSansAffectations;
  RemplacerFichier(fichier, ancien);
  TComptesServeur comptes(fichier, "Demo");
  EXPECT_TRUE(LireFichier(fichier) == ancien);
  // The first change rewrites the file and sets the old one aside under a versioned name; the
  // second must not set anything aside again, as the last check shows.
  for (const char* login : {"anne", "web"}) comptes.DefinirAdministrateur(login, "secret");
  EXPECT_FALSE(LireFichier(fichier) == ancien);
  EXPECT_TRUE(LireFichier(dossier / "Demo_V_1_0_0.profils") == ancien);
  EXPECT_FALSE(exists(dossier / "Demo_V_1_0_0_2.profils"));
}

TEST_F(Copie, LitLesAnciensUtilisateurs) {
  const Octets secret = AncienTexteCrypte("Secret", 16), ident = Net(4u);
  const Octets unicode =
      ident + Court("Anne", 32) + Net(CrypterLogin("anne"), CrypterMotDePasse("Secret"), false, true);
  // The profile version matters to the users as well: version 9 appears twice, with one-byte texts
  // after profiles of version 4 and two-byte texts after version 5. The first three records leave
  // the name at zero, and the login in capitals stands in for it. ENT keeps the case of its
  // password, the others get capitals.
  const struct {
    Cardinal versionProfils, version;
    Octets octets;
    std::string nom, motDePasse;
    TypeGenreUtilisateur genre;
  } cas[] = {
      {1, 1, Ancien(80, {{0, ident}, {37, Ansi("spr", 3)}, {41, secret}, {79, "\1"}}), "SPR", "SECRET",
       GU_SuperUtilisateur},
      {1, 2, Ancien(112, {{0, ident}, {37, Ansi("ENT", 3)}, {72, secret}, {110, "\1"}}), "ENT", "Secret", GU_ENT},
      {1, 7, Ancien(112, {{0, ident}, {37, Ansi("sso", 3)}, {72, secret}, {110, "\1"}}), "SSO", "SECRET", GU_SSO},
      {4, 9, ident + Ansi("H\xF4te", 32) + AncienLogin("inv") + secret + Net(false, true), "Hôte", "SECRET", GU_Invite},
      {5, 9, unicode, "Anne", "SECRET", GU_Standard},
      {1, 10, unicode, "Anne", "SECRET", GU_Standard}};
  for (const auto& c : cas) {
    gestion.LireDepuisFlux(FluxDe(Section(c.versionProfils, {}, 555) + Section(c.version, {c.octets}, 666) +
                                  kSansGroupes + kSansAffectations),
                           true);
    const TypeUtilisateur& u = base.Utilisateur.Get(1);
    EXPECT_EQ(std::tuple(u.NomUtilisateur, DecrypterMotDePasse(u.MotDePasse), u.GenreUtilisateur, u.MDPModifiable,
                         u.AdminPotentiel),
              std::tuple(c.nom, c.motDePasse, c.genre, false, true))
        << c.version;
    // The counter has to reach the ident just read, or a user created later could be given 4
    // again.
    EXPECT_EQ(base.Utilisateur.GetCompteurIdent(), 4u);
  }
}

TEST_F(Copie, LitLesAnciensGroupes) {
  const Octets nom = Net(4u) + Ansi("G", 32), droits(32, '\x55');
  // The same access byte changes meaning with the version: 2 is GA_Modif in 5 but
  // GA_ModifRestreinte in 9, and 7 is GA_Modif in 8 but GA_Consult in 10. The first three layouts
  // hold no delay, so 900 is filled in and automatic disconnection is off.
  const std::tuple<Cardinal, Octets, TypeGenreAutorisation, Cardinal> cas[] = {
      {1, nom + '\1' + droits + Zeros(2), GA_Admin, 900},
      {2, nom + '\4' + droits + Zeros(2), GA_Consult, 900},
      {5, nom + '\2' + droits + Zeros(2), GA_Modif, 900},
      {7, nom + '\3' + droits + Net(true, false, 60u), GA_Consult, 60},
      {8, nom + '\7' + droits + Net(true, 60u), GA_Modif, 60},
      {9, nom + '\2' + droits + Net(true, 60u), GA_ModifRestreinte, 60},
      {10, Net(4u) + Court("G", 32) + '\7' + droits + Net(true, 60u), GA_Consult, 60}};
  for (const auto& [version, octets, autorisations, delai] : cas) {
    // A record of zeros comes first and must be skipped, so that the real group gets number 1.
    const Octets groupes = Section(version, {Zeros(octets.size()), octets}, 666);
    gestion.LireDepuisFlux(FluxDe(kSansProfils + kSansUtilisateurs + groupes + kSansAffectations), true);
    const TypeGroupeUtilisateurs& g = base.GroupeUtilisateurs.Get(1);
    EXPECT_EQ(std::tuple(g.Nom, g.Autorisations, g.Droits, g.DeconnexionAuto, g.DelaiDeconnexion),
              std::tuple("G", autorisations, droits, delai == 60, delai))
        << version;
  }
}

TEST_F(Copie, LitLesAnciennesAffectationsGroupeAvantUtilisateur) {
  // Old assignments name the profile, the group, then the user, the reverse of today's order for
  // the last two. Group 3 and user 4 exist, so the second assignment is kept; the first asks for
  // group 4 and user 3 and is dropped. Version 77 is no obstacle in this section.
  const Octets image = Section(1, {Ancien(372, {{0, Net(2u) + Ansi("P", 32)}})}, 555) +
                       Section(1, {Ancien(80, {{0, Net(4u) + Ansi("U", 32)}})}, 666) +
                       Section(1, {Ancien(72, {{0, Net(3u) + Ansi("G", 32)}})}, 666) +
                       Section(77, {Net(1u, 2u, 4u, 3u), Net(2u, 2u, 3u, 4u)}, 555);
  gestion.LireDepuisFlux(FluxDe(image, {EtatDe(2)}), false);
  EXPECT_EQ(base.AffectationUtilisateur.NumerosEnIdent(base.AffectationUtilisateur.NumerosArticles()),
            TCardinalDynArray{2});
}

TEST_F(Copie, DitCeQuiClocheDansUneAncienneImage) {
  const Octets debut = kSansProfils + kSansUtilisateurs;
  // The sections before the faulty one are valid, so that reading gets as far as the error wanted.
  // The third image announces 2147483647 articles with hardly a byte behind them, and must end in
  // a read error.
  const std::pair<Octets, const char*> cas[] = {
      {Section(6, {}, 555), "Version ProfilServeur inconnue"},
      {Section(1, {}, 1), "lecture des profils serveur !"},
      {Net(1u, 0x7FFFFFFF, 0u, 555u), "Erreur de lecture"},
      {kSansProfils + Section(3, {}, 666), "Version Utilisateurs inconnue"},
      {kSansProfils + Section(1, {}, 1), "lecture des utilisateurs !"},
      {debut + Section(11, {}, 666), "Version groupe utilisateurs inconnue"},
      {debut + Section(1, {}, 1), "lecture des groupes utilisateurs"},
      {debut + kSansGroupes + Section(1, {}, 1), "l'affectation utilisateur"}};
  for (const auto& [image, message] : cas) EXPECT_THAT(Refus(FluxDe(image)), HasSubstr(message));
}

}  // namespace
