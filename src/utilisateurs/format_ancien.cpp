/*
 * Turns a user base without a header into articles of today's tables, in two stages.
 * ConstruireSquelette walks through the image with a Decoupage, which checks the closing values
 * and cuts out four sections. LireSectionAncienne then takes one section at a time, splits it into
 * records of equal size and hands each to the function that creates articles for its table. The
 * assignments must come last: they name profiles, groups and users by Ident and are dropped when
 * these are not in their tables yet.
 */
#include "utilisateurs/format_ancien.h"

#include "application/langues/traductions.h"

namespace {

constexpr Texte RS_ProblemeLectureProfils{"NetFormatterBaseUtilisateursAncienne_RS_ProblemeLectureProfils",
                                          "Un problème est survenu lors de la lecture des profils serveur !"};
constexpr Texte RS_ProblemeLectureUtilisateurs{"NetFormatterBaseUtilisateursAncienne_RS_ProblemeLectureUtilisateurs",
                                               "Un problème est survenu lors de la lecture des utilisateurs !"};

const TypeVersion kVersionSansEntete{.NoVersion = 1};

// The sizes of the records, by the version of their section; 0 for a version that never was.
constexpr std::size_t kTaillesProfil[] = {0, 372, 420, 448, 456, 808};
// The sizes follow from the offsets read below: in version 10 the last flag is byte 167, so 168;
// in version 9 it is byte 90, so 91. Versions 3 to 6 and 8 are holes that TailleDeVersion refuses.
constexpr std::size_t kTaillesUtilisateur[] = {0, 80, 112, 0, 0, 0, 0, 112, 0, 91, 168};
// From version 7 on, the delay closes the record: it starts at 72 in version 7, at 71 in versions
// 8 and 9 and at 104 in version 10.
constexpr std::size_t kTaillesGroupe[] = {0, 72, 72, 72, 72, 72, 72, 76, 75, 75, 108};
constexpr std::size_t kTailleAffectation = 16;

// The first files with Unicode texts still said 9 for their users and groups.
constexpr Cardinal kProfilsUnicode = 5, kDerniereAnsi = 9, kUnicode = 10;

template <std::size_t N>
std::size_t TailleDeVersion(const std::size_t (&tailles)[N], Cardinal version, const char* inconnue) {
  if (version >= N || tailles[version] == 0) throw std::runtime_error(inconnue);
  return tailles[version];
}

// Finds the sections one after the other. What it hands out lacks the closing value.
class Decoupage {
 public:
  explicit Decoupage(std::string_view image) : FImage(image), FLecteur(image) {}

  // Must precede each Section: it notes where the section starts, so that what Section cuts out
  // begins with the version.
  Cardinal Version() {
    FDebut = FLecteur.Position();
    return FLecteur.Read<Cardinal>();
  }
  // Moves over the count, the Ident counter and the records, then cuts from the noted start. Three
  // assignments make 4 + 3 * 16 = 52 bytes after the count. The view points into the image, which
  // has to outlive it.
  std::string_view Section(std::size_t tailleArticle, Cardinal cloture, const std::string& malClose) {
    const std::size_t nombre = FLecteur.ReadNombre(tailleArticle);
    FLecteur.ReadOctets(sizeof(Cardinal) + nombre * tailleArticle);
    const std::string_view section = FImage.substr(FDebut, FLecteur.Position() - FDebut);
    if (FLecteur.Read<Cardinal>() != cloture) throw std::runtime_error(malClose);
    return section;
  }

 private:
  std::string_view FImage;
  Lecteur FLecteur;
  std::size_t FDebut = 0;
};

// One old record, read by offsets.
struct Enregistrement {
  std::string_view octets;
  Cardinal version;

  template <typename T>
  T A(std::size_t position) const {
    return Lecteur(octets.substr(position)).Read<T>();
  }
  // A text of 32 characters at offset 4 ends before offset 37 in ANSI and before 70 in Unicode,
  // which is where the next field of users and groups starts.
  template <std::size_t Capacite>
  std::string Texte(std::size_t position, bool unicode = false) const {
    return unicode ? A<ChaineCourte<Capacite>>(position).Texte() : A<ChaineCourteAnsi<Capacite>>(position).Texte();
  }
};

void CreerAncienProfil(const Enregistrement& e, TBaseXiUtilisateurs& base) {
  struct Positions {
    std::size_t port, base, poste, adresse, iconifier;
  };
  constexpr Positions kPositions[] = {{38, 40, 296, 328, 368},
                                      {38, 40, 296, 328, 418},
                                      {37, 68, 324, 356, 446},
                                      {37, 68, 324, 356, 454},
                                      {70, 132, 644, 708, 806}};
  const Positions& p = kPositions[e.version - 1];
  const bool unicode = e.version == kProfilsUnicode;
  TypeProfilServeur profil{.Ident = e.A<Cardinal>(0), .Nom = e.Texte<32>(4, unicode)};
  // An ANSI record without Ident or name still makes an article, a blank one, and its other fields
  // are not read. Groups in that state are left out altogether.
  if (!unicode && (profil.Ident == 0 || profil.Nom.empty())) {
    base.ProfilServeur.CreerArticle({});
    return;
  }
  profil.PortTcpEcoute = e.version <= 2 ? std::to_string(e.A<std::uint16_t>(p.port)) : e.Texte<30>(p.port, unicode);
  profil.BaseAssociee = e.Texte<255>(p.base, unicode);
  profil.PosteHote = e.Texte<30>(p.poste, unicode);
  std::ranges::copy(e.octets.substr(p.adresse + 4, 4), profil.AdresseHote.begin());  // behind family and port
  profil.Iconifier = e.A<bool>(p.iconifier);
  profil.DemarrerEnService = e.A<bool>(p.iconifier + 1);
  base.ProfilServeur.CreerArticle(profil);
}

TypeGenreUtilisateur GenreDuLogin(std::string_view login) {
  if (login == kLoginSuperviseur) return GU_SuperUtilisateur;
  if (login == kLoginInvite) return GU_Invite;
  return login == "ENT" ? GU_ENT : login == "SSO" ? GU_SSO : GU_Standard;
}

void LireAncienCompte(const Enregistrement& e, TypeUtilisateur& utilisateur) {
  if (e.version == kUnicode) {
    utilisateur.LoginUtilisateur = e.A<TypeLoginCrypte>(70);
    utilisateur.MotDePasse = e.A<TypeMotDePasseCrypte>(138);
    utilisateur.MDPModifiable = e.A<bool>(166);
    utilisateur.AdminPotentiel = e.A<bool>(167);
  } else if (e.version == kDerniereAnsi) {
    utilisateur.LoginUtilisateur = ConvertirAncienLoginCrypte(e.octets.substr(37, 36));
    utilisateur.MotDePasse = ConvertirAncienMotDePasseCrypte(e.octets.substr(73, 16), TypeCasse::Majuscules);
    utilisateur.MDPModifiable = e.A<bool>(89);
    utilisateur.AdminPotentiel = e.A<bool>(90);
  } else {
    const std::string login = e.Texte<3>(37);
    const TypeCasse casse = login == "ENT" || login == "SSO" ? TypeCasse::TelleQuelle : TypeCasse::Majuscules;
    // Both flags keep their distance from the password: they are bytes 57 and 79 in version 1, 88
    // and 110 in versions 2 and 7.
    const std::size_t motDePasse = e.version == 1 ? 41 : 72;
    utilisateur.LoginUtilisateur = CrypterLogin(login);
    utilisateur.MotDePasse = ConvertirAncienMotDePasseCrypte(e.octets.substr(motDePasse, 16), casse);
    utilisateur.MDPModifiable = e.A<bool>(motDePasse + 16);
    utilisateur.AdminPotentiel = e.A<bool>(motDePasse + 38);
  }
}

void CreerAncienUtilisateur(const Enregistrement& e, TBaseXiUtilisateurs& base) {
  TypeUtilisateur utilisateur{.Ident = e.A<Cardinal>(0), .NomUtilisateur = e.Texte<32>(4, e.version == kUnicode)};
  LireAncienCompte(e, utilisateur);
  // LireAncienCompte leaves the login encrypted; its plain text stands in for a missing name and
  // decides the kind of user. No record is skipped here, not even one whose Ident is 0.
  const std::string login = DecrypterLogin(utilisateur.LoginUtilisateur);
  if (utilisateur.NomUtilisateur.empty()) utilisateur.NomUtilisateur = login;
  utilisateur.GenreUtilisateur = GenreDuLogin(login);
  base.Utilisateur.CreerArticle(utilisateur);
}

// The same byte changed its meaning. A 2 gives GA_Modif up to version 8 and GA_ModifRestreinte
// from 9 on; a 1 is GA_Admin up to version 2 and GA_Modif later. Values above 3 end as GA_Consult,
// save in versions 3 to 8, where they give GA_Modif.
TypeGenreAutorisation AnciennesAutorisations(std::uint8_t valeur, Cardinal version) {
  if (version <= 2) return valeur <= 1 ? GA_Admin : valeur == 2 ? GA_Modif : GA_Consult;
  if (version <= 8 && (valeur == GA_ModifRestreinte || valeur > GA_Consult)) return GA_Modif;
  return static_cast<TypeGenreAutorisation>(std::min<std::uint8_t>(valeur, GA_Consult));
}

void CreerAncienGroupe(const Enregistrement& e, TBaseXiUtilisateurs& base) {
  TypeGroupeUtilisateurs groupe{.Ident = e.A<Cardinal>(0), .Nom = e.Texte<32>(4, e.version == kUnicode)};
  if (groupe.Ident == 0 || groupe.Nom.empty()) return;
  const std::size_t apresNom = e.version == kUnicode ? 70 : 37;
  groupe.Autorisations = AnciennesAutorisations(e.A<std::uint8_t>(apresNom), e.version);
  groupe.Droits = e.octets.substr(apresNom + 1, sizeof(TypeEnsembleDroits));
  if (e.version >= 7) {
    groupe.DeconnexionAuto = e.A<bool>(apresNom + 33);
    groupe.DelaiDeconnexion = e.A<Cardinal>(e.octets.size() - sizeof(Cardinal));
  }
  base.GroupeUtilisateurs.CreerArticle(groupe);
}

// The record names its three partners by Ident, the article by number. A partner that is not found
// has number 0, and the assignment is dropped rather than left pointing at nothing.
void CreerAncienneAffectation(const Enregistrement& e, TBaseXiUtilisateurs& base) {
  const Cardinal profil = base.ProfilServeur.IdentEnNumero(e.A<Cardinal>(4));
  const Cardinal groupe = base.GroupeUtilisateurs.IdentEnNumero(e.A<Cardinal>(8));
  const Cardinal utilisateur = base.Utilisateur.IdentEnNumero(e.A<Cardinal>(12));
  if (profil == 0 || groupe == 0 || utilisateur == 0) return;
  base.AffectationUtilisateur.CreerArticle({e.A<Cardinal>(0), profil, groupe, utilisateur});
}

}  // namespace

bool TNetFormatterBaseUtilisateursAncienne::EstConcerneEnLecture(std::string_view debut, std::string_view) const {
  return debut.size() < sizeof(std::uint16_t) || Lecteur(debut).Read<std::uint16_t>() != kSignatureBaseUtilisateurs;
}

// An empty file would load as a base without accounts, whose new supervisor has no password.
int TNetFormatterBaseUtilisateursAncienne::InfosVersionFichier(std::string_view debut, TypeVersion& version) const {
  version = kVersionSansEntete;
  return debut.empty() ? -1 : 1;
}

TSqueletteNetFichier TNetFormatterBaseUtilisateursAncienne::ConstruireSquelette(std::string_view image,
                                                                                const std::string&) const {
  TSqueletteNetFichier squelette{.FEnteteNetFichier = {.VersionBase = kVersionSansEntete}, .FFin = image.size()};
  Decoupage decoupage(image);
  const auto ajouter = [&](const char* nom, std::size_t taille, Cardinal cloture, const std::string& malClose) {
    squelette.FElementsSquelette.push_back({GES_NetDonnee, nom, decoupage.Section(taille, cloture, malClose)});
  };
  const Cardinal versionProfils = decoupage.Version();
  // Settles what a 9 means: beside profiles of version 5 it stands for 10, so users take 168 bytes
  // instead of 91. The section itself still says 9 afterwards, which is why LireSectionAncienne
  // decides by size.
  const auto versionSuivante = [&] {
    const Cardinal version = decoupage.Version();
    return version == kDerniereAnsi && versionProfils == kProfilsUnicode ? kUnicode : version;
  };
  ajouter("ProfilServeur", TailleDeVersion(kTaillesProfil, versionProfils, "Version ProfilServeur inconnue"), 555,
          RS_ProblemeLectureProfils());
  ajouter("Utilisateur", TailleDeVersion(kTaillesUtilisateur, versionSuivante(), "Version Utilisateurs inconnue"), 666,
          RS_ProblemeLectureUtilisateurs());
  ajouter("GroupeUtilisateurs",
          TailleDeVersion(kTaillesGroupe, versionSuivante(), "Version groupe utilisateurs inconnue"), 666,
          "Problème de lecture des groupes utilisateurs");
  // Called for the start it notes; the number itself is not used, as assignments have one size.
  decoupage.Version();
  ajouter("AffectationUtilisateur", kTailleAffectation, 555, "Problème de lecture de l'affectation utilisateur");
  return squelette;
}

void LireSectionAncienne(Lecteur& section, const TXiClientServeur_& table, TBaseXiUtilisateurs& base) {
  const auto lire = [&](TXiClientServeur_& cible, void (*creer)(const Enregistrement&, TBaseXiUtilisateurs&),
                        std::size_t tailleUnicode) {
    if (&cible != &table) return;
    const auto annoncee = section.Read<Cardinal>();
    const std::size_t nombre = section.ReadNombre();
    auto compteur = section.Read<Cardinal>();
    // Two users in 336 remaining bytes make 168 each, hence version 10 even if the section says 9.
    // The test for 0 keeps an empty section from a division by zero.
    const std::size_t taille = nombre == 0 ? 0 : section.Reste() / nombre;
    const Cardinal version = taille == tailleUnicode ? kUnicode : annoncee;  // as the skeleton has settled it
    while (!section.Fini()) {
      const Enregistrement enregistrement{section.ReadOctets(taille), version};
      // Keeps the counter at or above each Ident met, even in records that give no article: a
      // stored 5 and a record with Ident 9 give 9.
      compteur = std::max(compteur, enregistrement.A<Cardinal>(0));
      creer(enregistrement, base);
    }
    cible.SetCompteurIdent(compteur);
  };
  lire(base.ProfilServeur, CreerAncienProfil, 0);
  lire(base.Utilisateur, CreerAncienUtilisateur, kTaillesUtilisateur[kUnicode]);
  lire(base.GroupeUtilisateurs, CreerAncienGroupe, kTaillesGroupe[kUnicode]);
  lire(base.AffectationUtilisateur, CreerAncienneAffectation, 0);
}
