#pragma once

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>
#include <string>
#include <string_view>

class TObjetSerialisable;

// Turns what objects tell about themselves into indented lines, a debugging aid. Each call answers what it wrote.
class TCustomTraceur {
 public:
  TCustomTraceur() = default;
  // The lines also go to this file, from its beginning on, in code page 1252.
  explicit TCustomTraceur(const std::filesystem::path& fichier);

  std::string TracerChaine(std::string_view chaine);  // empty when switched off
  std::string TracerDebutParagraphe(std::string_view nom) { return TracerChaine(nom); }
  std::string TracerAttribut(std::string_view nom, std::string_view valeur);
  std::string TracerObjet(const TObjetSerialisable& objet);  // a parameter, an array, an order: each line of its trace
  void Effacer();                                            // the file's content

  void SetActif(bool actif) { FActif = actif; }
  void SetAvecNumerosDeLigne(bool avec) { FAvecNumerosDeLigne = avec; }
  void SetAvecDateEtHeure(bool avec) { FAvecDateEtHeure = avec; }
  void SetTailleIndent(int taille) { FTailleIndent = std::clamp(taille, 1, 8); }
  void SetIndentation(int indentation) { FIndentation = std::max(indentation, 0); }
  int GetIndentation() const { return FIndentation; }
  void SurLigne(std::function<void(std::string_view)> recevoir) { FSurLigne = std::move(recevoir); }

 private:
  std::string Prefixe() const;

  std::filesystem::path FNomFichier;
  std::fstream FFichier;
  bool FActif = true;
  bool FAvecNumerosDeLigne = false;
  bool FAvecDateEtHeure = false;
  int FIndentation = 0;
  int FTailleIndent = 2;
  int FLigneCourante = 0;
  std::function<void(std::string_view)> FSurLigne;
};

// An object that can describe itself. Without a tracer it answers the text alone.
class TCustomTracable {
 public:
  virtual ~TCustomTracable() = default;

  bool GetTraceActive() const { return FTraceActive; }
  void SetTraceActive(bool active) { FTraceActive = active; }

  // The name of the class, then, one level deeper, attributes and elements; these in full when `complet`.
  std::string Tracer(bool complet, TCustomTraceur* traceur = nullptr) const;
  virtual std::string TracerAttributs(TCustomTraceur&) const { return {}; }
  virtual std::string TracerElements(bool /*complet*/, TCustomTraceur&) const { return {}; }
  virtual std::string TraceDebug() const { return {}; }  // in one line

 protected:
  virtual std::string_view NomClasseTrace() const = 0;

 private:
  bool FTraceActive = true;
};
