#pragma once

#include <typeinfo>

#include "liaison/services/descripteurs.h"
#include "liaison/services/parametres.h"

class TBaseXi;
class TXiClientServeur_;
struct Codec;

// The request or the answer that a value travels in.
struct Trajet {
  TBaseXi* Base;
  void* const* Adresses;  // of the result, then of each argument
  bool EstReponse;
  // What was said of other parameters, some of which may be still to read: (parameter, value).
  std::vector<std::pair<std::size_t, std::uint8_t>> GenresLus;

  bool Porte(const Codec* codec) const;
  TXiClientServeur_& Table(const std::type_info& classe) const;  // void throws: a kind without articles
  std::string NomTable(const std::type_info& classe) const;      // empty for void
  std::uint8_t Genre(std::size_t parametre) const { return *static_cast<const std::uint8_t*>(Adresses[parametre + 1]); }

  // What a request names must exist. What an answer names may be gone by then, and reads as 0.
  Cardinal EnIdent(const TXiClientServeur_& table, Cardinal numero) const;
  Cardinal EnNumero(const TXiClientServeur_& table, Cardinal ident) const;
  void EcrireArticle(const std::type_info& classe, IFormatter& formatter, const void* article) const;
  void LireArticle(const std::type_info& classe, Lecteur& lecteur, void* article) const;
};

// One kind of parameter, as data: see declarer.h.
struct Codec {
  parametres::Passage Passage;
  bool SurPlace;  // an object whose new content comes back
  const std::type_info& Type;
  std::shared_ptr<void> (*Creer)();
  void (*Vider)(void* valeur);
  void (*Ecrire)(const Trajet&, IFormatter&, const void* valeur);
  void (*Lire)(Trajet&, Lecteur&, void* valeur);
  TSerialisateurParametre (*Decrire)(const Trajet&);

  bool Entrant() const { return Passage != parametres::Passage::Sortie; }
  bool Sortant() const { return SurPlace || !Entrant() || Passage == parametres::Passage::Variable; }
};
