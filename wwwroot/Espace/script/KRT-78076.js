"use strict";

ouvrirSession(4);

// The timetable of one resource within the page of another site; each kind has its colours.
GEspace.seul = true;
GEspace.ressourceOuverte = (onglet, ident) => `${kGenreDOnglet[onglet]}-${ident}`;
GEspace.couleurs = (app) => {
  const onglets = Lecture.enfants(app.reglages, "Onglet");
  const onglet = onglets.find((candidat) => Lecture.genre(candidat) === app.ouverture.onglet);
  const couleurs = Lecture.enfants(onglet, "Couleur").sort((a, b) => Lecture.genre(a) - Lecture.genre(b));
  return couleurs.map((couleur) => couleur.textContent);
};
