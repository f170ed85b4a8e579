#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "domaine/tables.h"
#include "moteur/fichiers/positions.h"
#include "types/cryptage/cryptage.h"

// Stored articles, written by hand value after value: Net(34u, "Amphi", true) + TexteAnsi("A", 16).
// u32 and i32 take 4 bytes, bool and char 1, double and TypeDomaine 8, a text its length before it.
template <typename... Valeurs>
Octets Net(const Valeurs&... valeurs) {
  TBinaryFormatter formatter;
  const auto ecrire = [&]<typename V>(const V& valeur) {
    if constexpr (std::same_as<V, TypeDomaine>) {
      formatter.Write(valeur.EnInt64());
    } else {
      formatter.Write(valeur);
    }
  };
  (ecrire(valeurs), ...);
  return formatter.Prendre();
}
inline Octets Zeros(std::size_t nombre) { return Octets(nombre, '\0'); }
// Short texts; the letters are given as they are stored: one byte each, or ASCII where each takes two.
inline Octets Ansi(std::string_view texte, std::size_t capacite) {
  return static_cast<char>(texte.size()) + std::string(texte) + Zeros(capacite - texte.size());
}
inline Octets Court(std::string_view texte, std::size_t capacite) {
  Octets octets = Net(static_cast<std::uint16_t>(texte.size()));
  for (const char lettre : texte) octets += {lettre, '\0'};
  return octets + Zeros(2 * (capacite - texte.size()));
}
inline constexpr TypeDomaine kSemaine3 = TypeDomaine::Semaine(3), kSemaine52 = TypeDomaine::Semaine(52);
inline Octets SeptOctets(TypeDomaine semaines) { return Net(semaines).substr(0, 7); }
// Scrambled texts of old bases: a salt, then letters of one byte.
inline Octets AncienTexteCrypte(std::string_view texte, std::size_t taille) {
  Octets bloc = "\1\2\3\4" + std::string(texte);
  bloc.resize(taille);
  CrypterTampon(bloc, 4, TypeTailleImpaire::Acceptee);
  return bloc;
}
inline Octets AncienLogin(std::string_view login) { return AncienTexteCrypte(login, 36); }

// The tables of a base, into which a test reads such articles.
struct ArticlesStockes : testing::Test {
  Cardinal Charge(TXiClientServeur_& table, const Octets& octets) {
    Lecteur lecteur(octets);
    const Cardinal numero = table.ChargerArticle(lecteur, contexte);
    EXPECT_TRUE(lecteur.Fini()) << table.NomClasse();
    return numero;
  }
  template <typename T>
  const typename T::R& Lit(T& table, const Octets& octets) {
    return table.Get(Charge(table, octets));
  }
  Octets Ecrit(const TXiClientServeur_& table, Cardinal numero) {
    TBinaryFormatter formatter;
    table.EcrireArticle(formatter, table.Contenu(numero), contexte.erreurs);
    return formatter.Prendre();
  }
  std::vector<std::string> Erreurs() const {
    std::vector<std::string> messages;
    if (!contexte.erreurs) return messages;
    for (const IResultat& erreur : contexte.erreurs->Descendants()) messages.push_back(erreur->GetMessage());
    return messages;
  }

  // For bases that refer by position: what stands now under number n had the position 100 n.
  void NoterPositions() {
    for (const auto& table : base.Tables()) {
      for (const Cardinal numero : table->Numeros()) {
        positions.NotifierCreationArticle(*table, numero, 100 * static_cast<Integer>(numero));
      }
    }
    contexte.positions = &positions;
  }

  TBaseXiCX base{0};
  ContexteLecture contexte;
  TGestionnaireCleEtrangereALaPosition positions;
};
