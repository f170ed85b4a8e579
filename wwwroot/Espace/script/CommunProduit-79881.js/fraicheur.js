"use strict";

// Pages stay open for days: phones bring them back, and screens hang on walls.

// The present week takes the place of the one that the address names. Its course is chosen anew: who calls Friday's
// roll on Monday must not note it for next Friday.
const revenirAuPresent = (app) => app.changerAdresse({ ...Adresse.lire(), s: undefined, c: undefined });

// Redraws the element with the class "suivie" once it is old: by itself where nobody has signed in, else when somebody
// comes back to the page. After the end of a week also a form about weeks in which nothing was entered yet: it would
// close the Monday that is over. An element with a function `rafraichir(ouverte, nouvelle)` redraws itself: `ouverte`
// is false when the server would ask for a password, `nouvelle` tells of another week.
function suivreLHorloge(app) {
  let [vueLe, semaineVue] = [Date.now(), app.annee.semaineCourante];
  let reprise = 0;
  // Nobody knows since when a roll has waited that the browser loads again. Older ones are reached from the list.
  const { v, s, c } = Adresse.lire();
  if (Number(v) === Onglet.appel && c && s < semaineVue) revenirAuPresent(app);

  const estNouvelle = () => app.annee.semaineCourante !== semaineVue;
  const formulairePasse = () =>
    estNouvelle() && !app.saisie?.enCours && app.contenu.querySelector(".vue:has(.saisie):has(.semaines)");

  const rafraichir = async () => {
    const formulaire = formulairePasse();
    const vue = app.contenu.querySelector(".suivie") ?? formulaire;
    const precedente = vueLe;
    if (!vue || document.hidden || Date.now() - precedente < kFraicheur) return;
    if (document.querySelector("dialog[open]")) return;
    vueLe = Date.now();
    vue.inert = vue === formulaire; // whoever wakes his phone calls the roll at once
    // Nobody gives his password again only to look at his page.
    const essai = app.utilisateur ? app.session.echanger("TraitementEnCours") : app.session.ranimer();
    const cause = await essai.then(
      () => null,
      (echec) => echec.cause,
    );
    if (cause === null || cause === kSession) return vue.isConnected && montrer(vue, cause === null);
    // A phone that wakes up has no network yet, and does not always tell when it has.
    vueLe = precedente;
    clearTimeout(reprise);
    reprise = setTimeout(rafraichir, 10_000);
  };

  const montrer = (vue, ouverte) => {
    const { semaineCourante } = app.annee;
    const nouvelle = estNouvelle();
    // A week that was not over when somebody chose it, and is now, gives way to the present one.
    const { s } = Adresse.lire();
    if (s >= semaineVue && s < semaineCourante) revenirAuPresent(app);
    semaineVue = semaineCourante;
    if (vue.rafraichir) vue.rafraichir(ouverte, nouvelle);
    else if (ouverte || nouvelle) app.afficher();
  };

  document.addEventListener("visibilitychange", rafraichir);
  document.addEventListener("close", rafraichir, true); // the window of a course, open since last week
  for (const nom of ["focus", "online"]) addEventListener(nom, rafraichir);
  // Who has signed in may have gone: his page does not keep his session open for others, but asks once a week.
  setInterval(() => (app.utilisateur && !estNouvelle()) || rafraichir(), 60_000);
}
