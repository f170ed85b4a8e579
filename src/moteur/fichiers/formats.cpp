/*
 * Finds the format that can read a file by showing its first bytes and extension to the reading
 * formats in turn; the first that accepts it is taken. That format then extracts the version from
 * the same bytes. The list for timetable bases is built at the first call and lives until the
 * program ends, so pointers to its formats stay valid.
 */
#include "moteur/fichiers/formats.h"

#include "moteur/fichiers/formats_anciens.h"
#include "plateforme/fichiers/fichiers.h"

namespace {

// Bases of the time before UTF-8.
class TNetDataBaseFormatterCX7 : public TNetDatabaseFormatter {
 public:
  TNetDataBaseFormatterCX7()
      : TNetDatabaseFormatter("TNetDataBaseFormatterCX7", 3342, PQO_CX, Lecteur::Encodage::Cp1252) {}

  FormeCommande GetFormatCommandes() const override { return FormeCommande::FichierAvantArticle; }
  std::string TraduireNomNetDonnee(const std::string& nom, const TypeVersion& version) const override {
    // Names are translated only for bases below 7.0.99; later ones pass unchanged.
    if (!VersionInferieureATableau(version, {7, 0, 99})) return nom;
    const std::string majuscules = MajusculesAscii(nom);
    // The comparison ignores ASCII case, but a name without translation is returned in its own
    // spelling.
    return majuscules == "COURRIERENVOYE" ? "LETTREENVOYEE" : majuscules == "SMS" ? "SMSENVOYE" : nom;
  }
};

}  // namespace

const TNetFormatter* TListeNetFormatterClass::ChercherClasseLecture(std::string_view debut,
                                                                    std::string_view suffixe) const {
  const auto concerne = [&](const auto& format) { return format->EstConcerneEnLecture(debut, suffixe); };
  const auto trouve = std::ranges::find_if(FLecture, concerne);
  return trouve == FLecture.end() ? nullptr : trouve->get();
}

TListeNetFormatterClass::Infos TListeNetFormatterClass::LireInfosVersionFichier(
    const std::filesystem::path& fichier) const {
  constexpr std::size_t kOctetsUtiles = 4096;  // more than the header of any format
  try {
    const std::optional<Octets> debut = TryLireFichier(fichier, kOctetsUtiles);
    if (!debut) return {-3};
    // The -1 stays when no format accepts the file; otherwise the format's own answer replaces it,
    // which may be -4.
    Infos infos{-1, ChercherClasseLecture(*debut, fichier.extension().string())};
    if (infos.format) infos.resultat = infos.format->InfosVersionFichier(*debut, infos.version);
    return infos;
  } catch (const EFichier& erreur) {
    return {.resultat = -2, .refus = erreur.code()};
  }
}

const TListeNetFormatterClass& ListeNetFormatterClassCX() {
  // This one object is both the writing format and an entry of the reading list. Code that
  // compares addresses to learn whether a file has the written format relies on that.
  static const auto courant = std::make_shared<const TNetDatabaseFormatter>("TSupFormatterSMPMonoFichier", 2120);
  // The first one judges a file by numbers that mean something else in the others: the order matters.
  static const TListeNetFormatterClass liste(courant, {std::make_shared<const TSupFormatterSMPMultiFichier>(),
                                                       std::make_shared<const TSupXiFormatterCompteur>(),
                                                       std::make_shared<const TNetXiMultiFichierSansEnteteFormatter>(),
                                                       courant, std::make_shared<const TNetDataBaseFormatterCX7>()});
  return liste;
}
