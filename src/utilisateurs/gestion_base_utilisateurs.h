#pragma once

#include "utilisateurs/net_base_utilisateurs.h"

// The user base of a program. The main server gives it a file; a client fills it from the main server's streams.
class TGestionBaseUtilisateurs {
 public:
  // A relative name counts from the program's folder.
  explicit TGestionBaseUtilisateurs(TypeModeBaseUtilisateur mode, const std::filesystem::path& nomFichier = {});

  // The same two objects as long as this lives, whatever is read into them.
  TBaseXiUtilisateurs& GetBaseXiUTI() { return FBaseXiUTI; }
  const TBaseXiUtilisateurs& GetBaseXiUTI() const { return FBaseXiUTI; }
  TNetBaseUtilisateurs& GetNetBaseUTI() { return FNetBaseUTI; }
  const std::filesystem::path& GetNomFichierBase() const { return FNomFichier; }
  void Liberer();  // empties the tables and lets the file go

  // The file, created when missing. Only its owner may read it: it holds the passwords. An error is for the user to
  // read.
  IResultat Ouvrir(bool enregistrerApres);
  IResultat Enregistrer();  // nothing to do unless the file is open for writing
  IResultat RemplacerParFichier(const std::filesystem::path& autre);
  // Changes that are in the file before SurChangement tells of them. When they throw, or cannot be written, nothing has
  // changed and the exception goes on.
  void Modifier(const std::function<void()>& changements);

  // Partial: the profiles alone, which a client may see before it logs in.
  Octets SerialiserDansFlux(bool partielle);
  // A partial stream takes the place of the base; a whole one is merged into it. Answers what was wrong with single
  // articles. A stream that cannot be read throws: a partial one leaves the base empty, a whole one as it was.
  IResultat LireDepuisFlux(std::string_view flux, bool partielle);
  // Makes the base equal to that one. Articles that it had already keep their numbers.
  void FusionnerAvec(const TBaseXiUtilisateurs& recue);

 private:
  IResultat OuvrirFichier(const std::filesystem::path& nom, const TModeOuvertureFichierDynArray& strategies);
  bool EstInscriptible() const;
  void GarderLOriginal();

  std::filesystem::path FNomFichier;
  TBaseXiUtilisateurs FBaseXiUTI;
  TNetBaseUtilisateurs FNetBaseUTI{FBaseXiUTI};
  bool FEstAncienne = false;  // what the file holds
};
