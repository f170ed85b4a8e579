#include "http/arguments.h"

#include <algorithm>

#include "plateforme/chiffres.h"
#include "plateforme/encodages.h"
#include "plateforme/textes.h"

namespace {

constexpr std::size_t kNombreMaxChamps = 1000;

// Reads the digits after "%": blanks before them are skipped, one is enough. -1 when there is none.
int LireEchappement(std::string_view chiffres) {
  chiffres.remove_prefix(std::min(chiffres.find_first_not_of(' '), chiffres.size()));
  int code = -1;
  for (const char c : chiffres) {
    const int valeur = ValeurHexa(c);
    if (valeur < 0) break;
    code = std::max(code, 0) * 16 + valeur;
  }
  return code;
}

// `coder` appends what the code of an escape stands for.
template <typename Fonction>
std::string Decoder(std::string_view texte, Fonction coder) {
  std::string resultat;
  resultat.reserve(texte.size());
  for (std::size_t i = 0; i < texte.size(); ++i) {
    const int code = texte[i] == '%' ? LireEchappement(texte.substr(i + 1, 2)) : -1;
    if (code >= 0) {
      coder(resultat, code);
      i += 2;
    } else {
      resultat += texte[i] == '+' ? ' ' : texte[i];
    }
  }
  return resultat;
}

// Takes the first element off a list "a=1&b=2": its name, and its value still escaped.
std::pair<std::string_view, std::string_view> PrendreArgument(std::string_view& liste) {
  const std::string_view element = liste.substr(0, liste.find('&'));
  liste.remove_prefix(std::min(element.size() + 1, liste.size()));
  const std::string_view nom = element.substr(0, element.find('='));
  return {nom, element.substr(std::min(nom.size() + 1, element.size()))};
}

std::string_view Entre(std::string_view texte, std::string_view debut, std::string_view fin) {
  const auto position = texte.find(debut);
  if (position == std::string_view::npos) return {};
  texte.remove_prefix(position + debut.size());
  return texte.substr(0, texte.find(fin));
}

// Takes the header lines of a part off `reste`, with the empty line; answers the one that names the part.
std::string_view PrendreDisposition(std::string_view& reste) {
  constexpr std::string_view nomEntete = "Content-Disposition:";
  std::string_view disposition;
  while (!reste.empty()) {
    const std::string_view ligne = reste.substr(0, reste.find("\r\n"));
    reste.remove_prefix(std::min(ligne.size() + 2, reste.size()));
    if (ligne.empty()) break;
    if (EgauxSansCasseAscii(ligne.substr(0, nomEntete.size()), nomEntete)) disposition = ligne;
  }
  return disposition;
}

}  // namespace

std::string DecoderUrl(std::string_view texte) {
  std::string octets = Decoder(texte, [](std::string& resultat, int code) { resultat += static_cast<char>(code); });
  return EstUtf8(octets) ? octets : DepuisCp1252(octets);
}

std::string EncoderChemin(std::string_view chemin) {
  std::string code;
  for (const char c : chemin) {
    const bool sur = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '-' && c <= '9') || c == '_' || c == '~';
    code += sur ? std::string(1, c) : '%' + EnHexa({&c, 1});
  }
  return code;
}

std::string TransformerUrl(std::string_view url) {
  // The Kelvin sign becomes a plain "k": what a proxy closes would open under it.
  const bool kelvin = url.find("\u212A") != std::string_view::npos;
  std::string resultat = kelvin ? MinusculesAscii(url) : Minuscules(url);
  std::ranges::replace(resultat, '\\', '/');
  return resultat;
}

std::string NormaliserChemin(std::string_view chemin) {
  const auto gardeSaForme = [](char c) { return (c >= 'a' && c <= 'z') || (c >= '-' && c <= '9'); };  // "-./" too
  if (chemin.starts_with('/') && std::ranges::all_of(chemin, gardeSaForme)) return std::string(chemin);
  std::string resultat = TransformerUrl(DecoderUrl(chemin));
  if (!resultat.starts_with('/')) resultat.insert(0, "/");
  return resultat;
}

bool RemonteDansLesDossiers(std::string_view chemin) {
  while (!chemin.empty()) {
    const std::string_view segment = chemin.substr(0, chemin.find_first_of("/\\"));
    if (segment == "..") return true;
    chemin.remove_prefix(std::min(segment.size() + 1, chemin.size()));
  }
  return false;
}

std::optional<std::string> ExtraireParametre(std::string_view parametres, std::string_view nom) {
  while (!parametres.empty()) {
    const auto [lu, valeur] = PrendreArgument(parametres);
    if (EgauxSansCasseAscii(lu, nom)) return DecoderUrl(valeur);
  }
  return {};
}

std::string DecoderHexa(std::string_view texte) {
  std::string octets(texte.size() / 2, '\0');
  for (std::size_t i = 0; i < octets.size(); ++i) {
    const int haut = std::max(ValeurHexa(texte[2 * i]), 0);
    const int bas = std::max(ValeurHexa(texte[2 * i + 1]), 0);
    octets[i] = static_cast<char>(haut << 4 | bas);
  }
  return octets;
}

Formulaire::Formulaire(std::string_view corps) {
  TypeEncodage encodage;
  const std::size_t signature = DetecterEncodage(corps, encodage, TypeEncodage::Utf8);
  FTexte = DecoderTexte(corps.substr(signature), encodage);
  for (std::string_view reste = FTexte; !reste.empty() && FChamps.size() < kNombreMaxChamps;) {
    const auto [nom, valeur] = PrendreArgument(reste);
    FChamps.push_back({nom, valeur});
  }
}

Formulaire::Formulaire(std::string_view corps, std::string_view frontiere) {
  constexpr std::size_t kTailleMaxFrontiere = 70;  // RFC 2046; to look for a long one could take seconds
  if (frontiere.size() > kTailleMaxFrontiere) return;
  const std::string debut = "--" + std::string(frontiere) + "\r\n";
  const std::string fin = "\r\n--" + std::string(frontiere);
  while (FChamps.size() < kNombreMaxChamps) {
    const auto position = corps.find(debut);
    if (position == std::string_view::npos) return;
    corps.remove_prefix(position + debut.size());
    const std::string_view disposition = PrendreDisposition(corps);
    const auto taille = corps.find(fin);
    const bool entiere = taille != std::string_view::npos;
    FChamps.push_back({.Nom = Entre(disposition, " name=\"", "\""),
                       .Valeur = corps.substr(0, entiere ? taille : 0),
                       .NomFichier = Entre(disposition, " filename=\"", "\"")});
    if (!entiere) return;
    corps.remove_prefix(taille);
  }
}

std::optional<std::string> Formulaire::ExtraireArgumentUrlEncode(std::string_view nom) const {
  const auto champ = std::ranges::find_if(FChamps, [&](const Champ& c) { return EgauxSansCasseAscii(c.Nom, nom); });
  if (champ == FChamps.end()) return {};
  return Decoder(champ->Valeur, [](std::string& resultat, int code) {
    if (code >= 0x80) resultat += static_cast<char>(0xC0 | code >> 6);
    resultat += static_cast<char>(code < 0x80 ? code : 0x80 | (code & 0x3F));
  });
}

TArgumentMultipart Formulaire::ExtraireArgumentMultipart(std::string_view nom) const {
  for (const Champ& champ : FChamps) {
    if (EgauxSansCasseAscii(champ.Nom.substr(0, nom.size()), nom)) return {std::string(champ.NomFichier), champ.Valeur};
  }
  return {};
}
