#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <set>

#include "serveur/saisies/saisie.h"

// What documents may take of the disk of that folder, in bytes. The rest is for the base: without room for it the
// server stops, for everybody.
std::uint64_t PlacePourDocuments(const std::filesystem::path& dossier);

// The documents of an entry of programmes.
class SaisieDocuments {
 public:
  SaisieDocuments(const Saisie& saisie, Cardinal professeur) : s(saisie), FProfesseur(professeur) {}

  void CreerEtModifier();                                       // first, so that contents can name them
  void Rattacher(Saisie::Noeud noeud, Cardinal contenu) const;  // a "DocumentJoint" of that content
  void Supprimer() const;                                       // last

 private:
  pugi::xml_object_range<pugi::xml_named_node_iterator> Liste() const {
    return s.Document.child("ListeDocumentJoints").children("DocumentJoint");
  }
  Cardinal SonDocument(Saisie::Noeud noeud) const;
  std::shared_ptr<TFluxSerialisable> PrendreFichier(Saisie::Noeud noeud);
  std::uint64_t PlaceLibre() const;
  std::string NomLibre(Saisie::Noeud noeud, Cardinal fichier) const;
  void Creer(Saisie::Noeud noeud);
  void Modifier(Saisie::Noeud noeud);

  const Saisie& s;
  const Cardinal FProfesseur;
  std::map<Cardinal, Cardinal> FNouveaux;  // by the N that the browser made up
  std::set<std::string> FFichiersPris;
  std::optional<std::uint64_t> FPlace;  // for files of this entry, in bytes; unknown until the first one
};
