"use strict";

ouvrirSession(4);

// The timetable of one resource within the page of another site; each kind has its colours.
GEspace.seul = true;
GEspace.ressourceOuverte = (onglet, ident) => `${kGenreDOnglet[onglet]}-${ident}`;
GEspace.couleurs = (app) => {
  const onglet = Lecture.deGenre(app.reglages, "Onglet", app.ouverture.onglet);
  const couleurs = Lecture.enfants(onglet, "Couleur").sort((a, b) => Lecture.genre(a) - Lecture.genre(b));
  const [fond, texte, intermediaire] = couleurs.map((couleur) => couleur.textContent);
  const espace = [0, 2, 1, 2][kGenreDOnglet[app.ouverture.onglet]]; // whose colours they have at first
  return [fond, texte, couleurChoisie(intermediaire, kReglages.CouleurIntermediaire[espace])];
};
