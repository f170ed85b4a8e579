"use strict";

// What the script of a space may change, and how its page starts.

// The numbers of the tabs and sub-tabs in the settings.
const Onglet = {
  mesDonnees: 0,
  compte: 1,
  enseignants: 2,
  promotions: 3,
  etudiants: 4,
  salles: 5,
  indisponibilites: 6,
  reservation: 8,
  demandes: 9,
  programmes: 10,
  debutDesCours: 11,
  sallesLibres: 12,
  appel: 13,
  releve: 14,
};
const kEmploisDuTemps = [Onglet.mesDonnees, Onglet.enseignants, Onglet.promotions, Onglet.etudiants, Onglet.salles];

// Kinds of resources: 0 teachers, 1 classes, 2 students, 3 rooms, 4 TDs, 5 options.
const kGenreDOnglet = { 2: 0, 3: 1, 4: 2, 5: 3 };
const kOngletDeGenre = [2, 3, 4, 5, 3, 3];

const GEspace = {
  page: null, // shows something else than timetables
  seul: false, // one timetable, without a way to others
  preparer: async () => {}, // before the first page is shown
  retablir: async () => {}, // gives a new session the rights of the one that has expired
  texteMobile: "", // the key of the text that leads to its version for phones
  porte: null, // the form that stands before a tab, if any
  estEntre: (app) => app.utilisateur !== null, // whether somebody has given a password
  ongletInitial: Onglet.mesDonnees, // the first one when the school does not publish it
  ongletPersonnel: Onglet.mesDonnees, // the tab of those who signed in
  // Whose timetable the page was opened for, by the tab and the Ident that it tells.
  ressourceOuverte: () => undefined,
  couleurs: (app) =>
    ["CouleurFond", "CouleurTexte", "CouleurIntermediaire", "CouleurListe"].map((nom) => reglage(app.reglages, nom)),
  // Besides timetables, by sub-tab. `composer` gets the application, the resource and the address, and answers what
  // stands below the title.
  vues: {
    [Onglet.debutDesCours]: { icone: "debut", composer: vueDebutDesCours },
    [Onglet.releve]: { icone: "absences", composer: vueReleveAbsences },
  },
  // Those that are needed before the server has sent any.
  textes: {
    Actualiser: "Actualiser",
    MessageErreurPage: "Une erreur s'est produite.",
    NonPublie: "Cet espace n'est pas publié.",
    SansReponse: "Le site ne répond pas. Vérifiez votre connexion, puis réessayez.",
  },
};

// The script of each space calls this: the settings are on their way while the page is still loading.
function ouvrirSession(espace) {
  GEspace.session = new Session(espace);
  GEspace.reglages = GEspace.session.ouvrir();
  // Told once there is a page. A screen on a wall that is switched on meanwhile has nobody who tries again.
  GEspace.reglages.catch(() => setInterval(() => fetch("?").then(({ ok }) => ok && location.reload()), 60_000));
}

// Called by the page, which tells what it was opened for.
function Start(_espace, _modeAcces, onglet, sousOnglet, ident, _inutilise, _inutilise2, libelle) {
  const ressource = ident ? GEspace.ressourceOuverte(onglet, ident) : undefined;
  const application = new Application(ident ? { onglet, sousOnglet, ident, ressource } : {});
  if (ressource && libelle) application.noms.set(ressource, libelle);
  const papier = document.getElementById("impression");
  addEventListener("beforeprint", () => {
    const { emploi, contenu } = application;
    remplir(papier, emploi?.element.isConnected ? emploi.imprimer() : contenu.cloneNode(true));
  });
  addEventListener("afterprint", () => papier.replaceChildren());
  application.demarrer();
}
