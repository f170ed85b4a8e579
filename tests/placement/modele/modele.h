#pragma once

#include <map>
#include <set>
#include <vector>

#include "domaine/tables.h"

// What the evaluation of a course must answer, told as plainly as can be: one start and one week at a time, whole
// tables scanned, integers. It shares no code with src/placement, and must not come to.

// As the browser client numbers them.
enum Mal {
  Occupe = 1,
  Verrouille,
  Protege = 4,
  Sature,
  Espacement,
  CoursIndisponible,
  RessourceIndisponible,
  VoeuDuCours,
  VoeuDeRessource,
  Incompatible,
  MatiereParJour,
  MatiereParSemaine,
  Dejeuner,
  Ferie,
  RessourceParJour,
  RessourceParSemaine,
  HorsGrille,
  HeureDeTransition,
  Trajet,
  Transitions,
  JoursParAn = 24,
  JoursParSemaine,
  DemiJoursParSemaine,
  Recreation
};

struct Question {
  Cardinal Cours = 0;
  TypeDomaine Semaines;
  int Duree = 0;
  bool AvecFeries = true;
  int Regroupement = 30, TrouProf = -10, TrouClasse = -10, DemiHeure = 0;
  int VoeuRessource = 15, VoeuCours = 50, Repulsion = -10;
};

struct Verdict {
  // By rank of the participant, 0 for the course itself, and symptom: the courses to blame.
  std::map<std::pair<Cardinal, int>, std::set<Cardinal>> Maux;
  std::set<Cardinal> Directs;  // those that stand there
  int Valeur = 0;
};

class Modele {
 public:
  struct Seance {
    Cardinal Cours, Ressource;
    int Semaine, Jour, Heure, Duree;
  };
  struct Participant {
    Cardinal Numero;
    TCardinalDynArray Relations;
    TypeDomaine Presence;
    Cardinal Rang = 0;
    std::map<int, std::vector<Seance>> Seances = {};  // of other courses, by week, evaluated or not
  };

  Modele(const TBaseXiCX& base, const Question& question);

  Verdict Juger(int place, int semaine) const;
  const std::vector<Participant>& Participants() const { return participants; }
  // The weeks and days on which a teacher comes anyway.
  std::set<std::pair<int, int>> JoursDePresence(const Participant& p) const;
  // Every other protected course is the user's own.
  static bool EstAUnAutre(Cardinal cours) { return cours % 2 == 0; }

 private:
  struct Depart {
    int Semaine, Jour, Heure;
  };
  struct Proces {  // of one start, as far as one participant goes
    const Participant& P;
    const TypeRessource& R;
    Depart D;
    const std::vector<Seance>& Seances;  // of that week
    Verdict& V;
    void Note(Mal mal, Cardinal genant = 0) const;
  };

  void ListerParticipants();
  void ListerSeances(Participant& p) const;
  bool ALieu(Cardinal autre, int semaine) const;
  bool Concerne(const Participant& p, int semaine) const;
  bool Chevauche(const Seance& s, Depart d) const;
  bool EstDirect(Cardinal autre, Depart d) const;
  std::set<Cardinal> Sites(Cardinal numero, int semaine) const;
  int DureeDuTrajet(Cardinal depuis, Cardinal vers) const;
  int JourDeLAnnee(int semaine, int colonne) const;
  bool CompteDansLesHeures(const TypeRessource& r, const Seance& s) const;

  void JugerLeCours(Depart d, Verdict& v) const;
  void JugerDisponibilites(const TXiDisponibilite& table, Cardinal article, Cardinal rang, Depart d, Verdict& v) const;
  void JugerOccupation(const Proces& p) const;
  void JugerSaturation(const Proces& p) const;
  void JugerDejeuner(const Proces& p) const;
  void JugerHeures(const Proces& p) const;
  void JugerEspacement(const Proces& p) const;
  void JugerJours(const Proces& p) const;
  void JugerTrajets(const Proces& p) const;
  void JugerDelais(const Proces& p) const;
  void JugerPauses(const Proces& p) const;
  void JugerTransitions(const Proces& p) const;
  int Esthetique(const Proces& p) const;
  int Repulsion(const Proces& p) const;
  int Attraction(const Proces& p) const;

  const TBaseXiCX& base;
  const Question q;
  const TypeCours& cours;
  const TypeParametresDemiPension& midi;
  const int parJour, jours, duree;
  std::vector<Participant> participants;
  std::map<std::pair<Cardinal, int>, std::set<Cardinal>> sites;  // by course and week
  bool avecSites = false;
};
