"use strict";

// The timetable of one resource within the page of another site; each kind has its colours.
GEspace.seul = true;
GEspace.couleurs = (app) => {
  const onglet = Lecture.enfants(app.reglages, "Onglet").find((candidat) => Lecture.genre(candidat) === app.ouverture.onglet);
  return Lecture.enfants(onglet, "Couleur").sort((a, b) => Lecture.genre(a) - Lecture.genre(b)).map((couleur) => couleur.textContent);
};
