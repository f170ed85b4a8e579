#include <algorithm>

#include "modele.h"

namespace {

struct CaseDuJour {
  bool CoursAvant = false, CoursApres = false;
  int Distance = 0, LibresAvant = 0, LibresApres = 0;
};

std::vector<CaseDuJour> JourVide(int places, const std::set<int>& coupures) {
  std::vector<CaseDuJour> jour;
  for (int h = 0; h < places; ++h) {
    const auto suivante = coupures.upper_bound(h);
    jour.push_back({.LibresAvant = h - *std::prev(suivante), .LibresApres = *suivante - 1 - h});
  }
  return jour;
}

void OccuperLeJour(std::vector<CaseDuJour>& jour, int premiere, int derniere) {
  const auto en = [&](int h) -> CaseDuJour& { return jour.at(std::size_t(h)); };
  const int places = int(jour.size());
  for (int h = premiere - 1; h >= 0 && en(h).LibresApres != 0; --h) en(h).LibresApres = premiere - h - 1;
  for (int h = premiere - 1; h >= 0 && !en(h).CoursAvant; --h) en(h).Distance = premiere - h - 1;
  for (int h = derniere + 1; h < places && en(h).LibresAvant != 0; ++h) en(h).LibresAvant = h - derniere - 1;
  for (int h = derniere + 1; h < places && !en(h).CoursApres; ++h) en(h).Distance = h - derniere - 1;
  for (int h = premiere; h <= derniere; ++h) en(h).LibresAvant = en(h).LibresApres = 0;
  for (int h = 0; h <= derniere; ++h) en(h).CoursApres = true;
  for (int h = premiere; h < places; ++h) en(h).CoursAvant = true;
}

}  // namespace

int Modele::Esthetique(const Proces& p) const {
  std::set<int> coupures{0, parJour};
  if (midi.Activation) {
    coupures.insert({int(midi.Debut), int(std::max(midi.Debut, midi.Fin))});
  } else {
    coupures.insert(int(midi.PlaceDemiJournee));
  }
  std::vector<CaseDuJour> jour = JourVide(parJour, coupures);
  for (const Seance& s : p.Seances) {
    if (s.Jour == p.D.Jour) OccuperLeJour(jour, s.Heure, s.Heure + s.Duree - 1);
  }

  const CaseDuJour &ici = jour.at(std::size_t(p.D.Heure)), &bout = jour.at(std::size_t(p.D.Heure + duree - 1));
  const int trou = p.R.Genre == TypeGenreRessource::Professeur ? q.TrouProf : q.TrouClasse;
  const bool tient = ici.LibresApres >= duree - 1;
  const int reste = tient ? ici.LibresApres - duree + 1 : bout.LibresApres, avant = ici.LibresAvant;
  const int entame = tient ? 0 : bout.LibresAvant + bout.LibresApres + 1, plage = avant + ici.LibresApres + 1;
  const int perdu = plage * plage + entame * entame;

  int valeur = p.D.Heure % 2 == 1 && duree % 2 == 0 ? q.DemiHeure : 0;
  if (ici.CoursAvant && ici.CoursApres) {
    valeur -= duree * trou;
  } else if (ici.CoursAvant) {
    valeur += (reste * reste - perdu) * q.Regroupement / 100 + ici.Distance * trou;
  } else if (ici.CoursApres) {
    valeur += (avant * avant - perdu) * q.Regroupement / 100 + (ici.Distance - duree + 1) * trou;
  } else {
    valeur += (reste * reste + avant * avant - perdu - 100) * q.Regroupement / 100;
  }
  return valeur > 32767 ? 32766 : valeur < -32767 ? -32766 : valeur;
}

int Modele::Repulsion(const Proces& p) const {
  if (p.R.Genre == TypeGenreRessource::Professeur || !base.Matiere.Get(cours.NumeroMatiere).MaxHeuresJour) return 0;
  const auto repousse = [&](const Seance& s) {
    return CompteDansLesHeures(p.R, s) && base.Cours.Get(s.Cours).NumeroMatiere == cours.NumeroMatiere;
  };
  int total = 0;
  for (const Seance& s : p.Seances) {
    if (repousse(s) && s.Jour == p.D.Jour && !EstDirect(s.Cours, p.D)) total += s.Duree * jours;
    if (repousse(s) && std::abs(s.Jour - p.D.Jour) == 1) total += s.Duree;
  }
  // Courses that all leave no start in their day do not repel.
  for (const Cardinal semaine : q.Semaines) {
    for (const Seance& s : p.P.Seances.at(int(semaine))) {
      for (int heure = 0; heure + duree <= parJour; ++heure) {
        if (repousse(s) && !EstDirect(s.Cours, {s.Semaine, s.Jour, heure})) return total;
      }
    }
  }
  return 0;
}

int Modele::Attraction(const Proces& p) const {
  if (p.R.Genre != TypeGenreRessource::TD || !p.P.Presence.Contient(Cardinal(p.D.Semaine))) return 0;
  const auto partition = [&](Cardinal n) {
    return base.RelationRessourcePartition.NumeroPartitionDeRessourceNumero(n);
  };
  int total = 0;
  for (const Cardinal n : base.RelationCours.Numeros()) {
    const TypeRelationCours& r = base.RelationCours.Get(n);
    const TypeCours& autre = base.Cours.Get(r.NumeroCours);
    total += int(autre.Place) == p.D.Jour * parJour + p.D.Heure && int(autre.Duree) == duree &&
             r.NumeroRessource != p.P.Numero && partition(r.NumeroRessource) == partition(p.P.Numero) &&
             r.DomaineRelation.Contient(Cardinal(p.D.Semaine)) && ALieu(r.NumeroCours, p.D.Semaine);
  }
  return total;
}
