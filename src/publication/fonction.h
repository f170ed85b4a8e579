#pragma once

#include <atomic>
#include <memory>

#include "fondation/valeurs/ensemble_de.h"
#include "publication/appel.h"

// HOW TO WRITE A FUNCTION OF THE BROWSER CLIENT
//
// It is a plain function that reads the call and writes the elements of its answer, in the order in which they are to
// stand. cours/domaine_presence.cpp is a complete one; its test bears the same name.
//
//   void FicheSalle(Appel& a) {
//     const Num<TypeRessource> salle = a.GetNumero<TypeRessource>("Salle");     // N of <Salle N="812"/>
//     Xml::Element fiche(a.x, "Fiche", {.N = salle.Ident(a.base), .L = salle.Libelle(a.base)});
//     a.x.CreerCardinal("Capacite", EffectifRessource(a.base, salle));          // asks regles/cours/effectifs.h
//     if (a.GetBoolean("AvecSite")) EcrireSite(a, salle);
//   }
//
// Names of elements, their order and the types of variables bind: the browser client knows them. An exception ends the
// answer: what was written stays, "Erreur" follows. The row below makes it a function that browsers may call.

// Parts of the base that change together. A trial, as of a course in a free room, changes only `EmploiDuTemps`;
// `Noms` are those of resources and students, which seldom change by day.
enum class TypeRevision : std::uint8_t { Parametres, Noms, EmploiDuTemps, Autres };
using TypeRevisions = EnsembleDe<TypeRevision>;
constexpr TypeRevisions kTouteLaBase = {TypeRevision::Parametres, TypeRevision::Noms, TypeRevision::EmploiDuTemps,
                                        TypeRevision::Autres};

inline bool PourTous(const Appel&) { return true; }

struct Fonction {
  std::string_view Nom;                                // "FonctionDomaineDePresence"
  void (*Ecrire)(Appel&);                              // what stands below the root of the answer
  TypeEtapeSession Etape = TypeEtapeSession::Ouverte;  // before it, the answer is empty

  // Fills Appel::sujet. Neither the right nor the answer looks into the parameters for whom it is about.
  SujetAppel (&Sujet)(const Appel&) = SujetDeLaPage;
  bool (&Droit)(const Appel&);                  // whether the visitor may call it: no row compiles without
  bool (&Parametres)(const Appel&) = PourTous;  // whether they make sense
  void (*Refus)(Appel&) = nullptr;              // what is written instead; without it, nothing

  // For what takes long to write and many ask for in the same words: the answer serves again until one of these parts
  // changes. It must follow from the space, the rights, the parameters and the day. With none it is always made anew.
  TypeRevisions Depend = {};
  // When it follows from who has signed in, too, and from anything that the base says of him.
  bool (*EstPersonnelle)(const Appel&) = nullptr;
  void (*EcrireSession)(Appel&) = nullptr;  // goes behind it, and never serves anybody else

  // In the space of teachers "Professeur" is the one who has signed in, whatever the browser says. A function that
  // does not ask who calls gets none, so that one kept answer serves them all.
  bool SansProfesseur = false;
};

// The beginning of an answer that others got, or will get, too.
struct ReponseCommune {
  std::string Texte;
  mutable std::atomic<std::shared_ptr<const void>> Codee = {};  // for who sends it: its coded form, made on any thread
};

struct Reponse {
  std::shared_ptr<const ReponseCommune> Commune;  // null when there is none
  std::string Propre;                             // what follows

  std::string Texte() const { return Commune ? Commune->Texte + Propre : Propre; }
};
