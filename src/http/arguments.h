#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// How a browser sends values: in the path, in the query string and in the two kinds of forms.

// Percent escapes and "+"; the bytes are UTF-8 when they are valid UTF-8, else code page 1252.
std::string DecoderUrl(std::string_view texte);

// Its inverse for a path: all but letters, digits, "/" and "-._~" is escaped.
std::string EncoderChemin(std::string_view chemin);

// The form under which addresses are kept and compared: "/" for "\", lower case.
std::string TransformerUrl(std::string_view url);
// The same for the path of a request: decoded first, and always with "/" in front.
std::string NormaliserChemin(std::string_view chemin);
// Whether one of its segments is "..".
bool RemonteDansLesDossiers(std::string_view chemin);

// Names are compared without letter case. Nothing when the argument is not there.
std::optional<std::string> ExtraireParametre(std::string_view parametres, std::string_view nom);

// UTF-8 from pairs of hexadecimal digits; another character counts as 0.
std::string DecoderHexa(std::string_view texte);

struct TArgumentMultipart {
  std::string NomFichier;
  std::string_view Contenu;  // lent by the body
};

// The body of a POST, cut once into its arguments. Those after the thousandth are not seen.
class Formulaire {
 public:
  explicit Formulaire(std::string_view corps);                     // "a=1&b=2"
  Formulaire(std::string_view corps, std::string_view frontiere);  // in parts; it borrows the body
  Formulaire(const Formulaire&) = delete;
  Formulaire& operator=(const Formulaire&) = delete;

  // Each escape is one character: UTF-8 sent in escapes is not put together again. Clients send such texts in
  // hexadecimal.
  std::optional<std::string> ExtraireArgumentUrlEncode(std::string_view nom) const;
  // The first part whose name begins with `nom`.
  TArgumentMultipart ExtraireArgumentMultipart(std::string_view nom) const;

 private:
  struct Champ {
    std::string_view Nom, Valeur, NomFichier = {};
  };
  std::string FTexte;
  std::vector<Champ> FChamps;
};
