#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <variant>

// A value on its way into a text.
struct ValeurTexte {
  std::variant<std::int64_t, double, std::string_view> valeur;

  ValeurTexte(std::integral auto entier) : valeur(static_cast<std::int64_t>(entier)) {}
  ValeurTexte(std::floating_point auto reel) : valeur(static_cast<double>(reel)) {}
  ValeurTexte(std::convertible_to<std::string_view> auto const& texte) : valeur(std::string_view(texte)) {}
};

// A text that users read, declared once with its key in the language modules and its French wording:
//
//   inline constexpr Texte RS_ProfilInconnu{"SupProfils_RS_ProfilInconnu", "Le profil \"%s\" n'existe pas."};
//
// RS_ProfilInconnu(nom) answers it in the current language, its "%s", "%d", "%.2f" or "%1:s" filled in; without
// values it is taken as it stands. The French module is made from these declarations when the program is built.
struct Texte {
  std::string_view cle;
  std::string_view francais;

  std::string operator()() const;
  template <typename... Valeurs>
  requires(sizeof...(Valeurs) > 0) std::string operator()(const Valeurs&... valeurs) const {
    return Remplir(std::initializer_list<ValeurTexte>{valeurs...});
  }

 private:
  std::string Remplir(std::span<const ValeurTexte> valeurs) const;
};

// Who knows the current language; it answers an empty text for a key that it lacks. Without one all is French.
void SetTraducteur(std::string (*traduire)(std::string_view cle));

std::string AvecRetoursChariot(std::string_view texte);  // a lone LF becomes CR LF
