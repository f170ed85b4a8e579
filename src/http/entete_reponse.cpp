/*
 * Composes the head of an HTTP answer, from the status line to the blank line before the body, and
 * converts dates to and from the text its date fields carry. ComposerEntete adds field after field
 * through AjouterLigne and AjouterDate, which leave out those that are not set. DateHttp and
 * LireDateHttp rely on the same fixed positions and the same month table, so a change to one
 * concerns the other.
 */
#include <fmt/format.h>

#include "http/reponse.h"
#include "plateforme/textes.h"
#include "types/temps/dates.h"

namespace {

// Three letters per name and no separators, so that an index times 3 is the place of a name.
constexpr std::string_view kJours = "MonTueWedThuFriSatSun";
constexpr std::string_view kMois = "JanFebMarAprMayJunJulAugSepOctNovDec";

void AjouterLigne(std::string& entete, std::string_view nom, std::string_view valeur) {
  if (valeur.empty()) return;
  // The line break comes first, so a line stays open for AjouterType to extend, and ComposerEntete
  // ends the last one.
  entete.append("\r\n").append(nom).append(": ").append(valeur);
}

void AjouterDate(std::string& entete, std::string_view nom, TDateTime date) {
  if (date != TDateTime()) AjouterLigne(entete, nom, DateHttp(date));
}

void AjouterType(std::string& entete, const TReponseHttp& reponse) {
  if (reponse.TypeMime.empty()) return;
  AjouterLigne(entete, "Content-Type", reponse.TypeMime);
  // Continues the line just written; no other field may come in between.
  if (!reponse.Charset.empty()) entete.append("; charset=").append(reponse.Charset);
  if (!reponse.Boundary.empty()) entete.append("; boundary=").append(reponse.Boundary);
}

// What does not convert counts as 0.
int LireChamp(std::string_view texte, std::size_t position, std::size_t taille) {
  return EnNombre<int>(texte.substr(position, taille)).value_or(0);
}

}  // namespace

std::string ComposerEntete(std::string_view version, const TReponseHttp& reponse, std::uint64_t taille) {
  std::string entete;
  entete.reserve(384);
  entete.append(version).append(" ").append(fmt::format_int(reponse.Statut).c_str());
  entete.append(" ").append(reponse.Description);
  // A body from a file or stream leaves `Corps` empty, so `taille` is asked as well.
  if (!reponse.Corps.empty() || taille > 0) AjouterType(entete, reponse);
  // Written for an empty body too: "0" is not an empty value.
  AjouterLigne(entete, "Content-Length", fmt::format_int(taille).c_str());
  AjouterLigne(entete, "Content-Disposition", reponse.Disposition);
  AjouterLigne(entete, "Pragma", reponse.Pragma);
  AjouterLigne(entete, "Cache-Control", reponse.CacheControl);
  AjouterLigne(entete, "Connection", reponse.Connexion);
  AjouterLigne(entete, "Proxy-Connection", reponse.ConnexionProxy);
  AjouterLigne(entete, "Content-Encoding", reponse.FormatCompression);
  AjouterDate(entete, "Last-Modified", reponse.LastModified);
  AjouterDate(entete, "Date", reponse.Date);
  AjouterDate(entete, "Expires", reponse.Expires);
  AjouterLigne(entete, "WWW-Authenticate", reponse.Authentification);
  AjouterLigne(entete, "X-Frame-Options", reponse.Cadres);
  AjouterLigne(entete, "Cross-Origin-Opener-Policy", reponse.Ouvreurs);
  return entete += "\r\n\r\n";
}

// Digit by digit: two dates in the header of each file would otherwise cost more than to find the file.
std::string DateHttp(TDateTime date) {
  const ChampsDate champs = DecoderDate(date);
  std::string texte = "Jjj, 00 Mmm 0000 00:00:00";
  const auto ecrire = [&](std::size_t debut, std::size_t fin, int nombre) {
    // Fills from the right and pads with zeros: 7 between 5 and 7 becomes "07".
    for (; fin > debut; nombre /= 10) texte[--fin] = static_cast<char>('0' + nombre % 10);
  };
  // Monday comes as 2: (2 + 5) % 7 is 0, its place in `kJours`; Sunday, 1, gives 6.
  const auto jour = static_cast<std::size_t>((JourDeSemaine(date) + 5) % 7);  // from Monday on
  kJours.copy(&texte[0], 3, 3 * jour);
  ecrire(5, 7, champs.jour);
  kMois.copy(&texte[8], 3, 3 * static_cast<std::size_t>(champs.mois - 1));
  ecrire(12, 16, champs.annee);
  ecrire(17, 19, champs.heures);
  ecrire(20, 22, champs.minutes);
  ecrire(23, 25, champs.secondes);
  return texte;
}

std::optional<TDateTime> LireDateHttp(std::string_view texte) {
  // The last field ends at 25. The name of the day and what follows the seconds are not looked at.
  if (texte.size() < 25) return {};
  const auto mois = kMois.find(texte.substr(8, 3));
  if (mois == std::string_view::npos) return {};
  return TryEncoderDate({.annee = LireChamp(texte, 12, 4),
                         .mois = static_cast<int>(mois / 3) + 1,
                         .jour = LireChamp(texte, 5, 2),
                         .heures = LireChamp(texte, 17, 2),
                         .minutes = LireChamp(texte, 20, 2),
                         .secondes = LireChamp(texte, 23, 2)});
}
