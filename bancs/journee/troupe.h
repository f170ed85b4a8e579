#pragma once

#include "bancs/journee/journee.h"

// Actors, each on a thread of his own, until the troupe is gone.
class Troupe {
 public:
  explicit Troupe(Journee& journee) : Jour(journee) {}
  ~Troupe();

  // He acts at random moments, so often on average. What he throws outside a reload is an incident.
  void Engager(std::string_view role, double parSeconde, std::function<void()> agir);
  template <typename Acteur>
  void Engager(std::string_view role, double parSeconde, int nombre) {
    while (nombre-- > 0) Engager(role, parSeconde, [acteur = std::make_shared<Acteur>(Jour)] { acteur->Agir(); });
  }

  Journee& Jour;

 private:
  std::vector<std::jthread> FActeurs;
};

// Each has a file beside this one.
void EngagerEtudiants(Troupe& troupe);
void EngagerAgendas(Troupe& troupe);
void EngagerEnseignants(Troupe& troupe);
void EngagerIntrus(Troupe& troupe);

// Once it is answered, all that the main server did before has reached the site.
void FaireUneDerniereSaisie(Journee& journee);
std::string ContenuDuDocument(const std::string& marque);  // as teachers upload it
