#pragma once

#include "application/information_application.h"
#include "domaine/net_base.h"
#include "moteur/fichiers/formats.h"
#include "moteur/moteur.h"

// A whole base, empty, that a test fills, writes and reads.
struct BaseCX {
  explicit BaseCX(Cardinal rang = 0) : Xi(rang) {
    DeclarerClassesMoteur();
    Net.CreerBaseMemoire(nullptr, true);
  }

  // The content of its file.
  Octets Image() const {
    Octets image;
    if (const IResultat erreur = Net.ControleBase().EcrireImage(image)) DeclencherException(erreur);
    return image;
  }
  // As from the main server.
  IResultat Lire(std::string_view image) {
    TBinaryFormatter flux;
    flux.WriteFlux(image);
    Lecteur lecteur(flux.Contenu());
    return Net.LireBaseDepuisStream(lecteur);
  }

  TBaseXiCX Xi;
  TNetBaseCX Net{Xi,
                 {.VersionEcriture = GetInformationApplicationCX().Version, .Formats = &ListeNetFormatterClassCX()}};
};
