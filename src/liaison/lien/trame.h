#pragma once

#include "liaison/lien/cryptage.h"
#include "liaison/lien/echange.h"
#include "plateforme/flux_zlib.h"

// One order as bytes, and back: documents/liaison.md draws them. No socket in here.

inline constexpr Cardinal kTailleMaxTrame = 0xC800000;

// The envelope in the clear around an order whose payload is `tete`, then `suite`.
Octets ComposerEnveloppe(Cardinal ordreId, TypeInfosEchange echange, std::string_view tete, std::string_view suite,
                         EffortZlib effort);
// Appends it as it travels: enciphered when there is a cipher.
void AppliquerModeFlux(std::string_view enveloppe, const TClassCryptageClientServeur* crypteur, Octets& sortie);

class TOrdreReseau;

struct Trame {
  Cardinal OrdreID = 0;
  TypeInfosEchange Echange;
  bool Chiffree = false;
  Octets Charge;
  std::shared_ptr<TOrdreReseau> Ordre;  // what the payload holds, when a helper thread has read it
};

// Cuts what a peer sends into frames.
class LecteurTrames {
 public:
  enum class Lecture {
    Incomplete,
    Lue,
    Rejetee  // this frame is gone; when its envelope could not be trusted, all that was buffered with it
  };

  void Ajouter(std::string_view octets);
  // The frame is consumed before anybody handles it. Without a cipher, enciphered frames are rejected.
  Lecture LireTrame(Trame& trame, const TClassCryptageClientServeur* crypteur);
  // The next frame in a reader of its own, for a helper thread, when it is there whole and large; else null.
  std::shared_ptr<LecteurTrames> DetacherGrande();
  bool EstVide() const { return FPosition == FRecus.size(); }
  void Vider();

  Cardinal TailleMax = kTailleMaxTrame;  // of a body, and of the payload that it holds

 private:
  Lecture Ouvrir(std::string_view zlib, Trame& trame);
  Lecture ToutRejeter();

  Octets FRecus;  // read from FPosition on
  std::size_t FPosition = 0;
  DecompresseurZlib FDecompresseur;
};
