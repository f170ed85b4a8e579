"use strict";

// Pages stay open for days: phones bring them back, and screens hang on walls.

// A view with the class "suivie" follows the clock. It is made again, unless its element has a function `rafraichir`:
// that gets whether the server can be asked without a password. If not, what the page knows will do.
function suivreLHorloge(app) {
  let [vueLe, semaineVue] = [Date.now(), app.annee.semaineCourante];

  const rafraichir = async () => {
    const vue = app.contenu.querySelector(".suivie");
    const precedente = vueLe;
    if (!vue || document.hidden || document.querySelector("dialog") || Date.now() - precedente < kFraicheur) return;
    vueLe = Date.now();
    // Nobody gives his password again only to look at his page.
    const essai = app.utilisateur ? app.session.echanger("TraitementEnCours") : app.session.ranimer();
    const cause = await essai.then(
      () => null,
      (echec) => echec.cause,
    );
    if (cause !== null && cause !== kSession) vueLe = precedente; // a phone that wakes up has no network yet
    else if (vue.isConnected) montrer(vue, cause === null);
  };

  const montrer = (vue, ouverte) => {
    const { semaineCourante } = app.annee;
    const nouvelle = semaineCourante !== semaineVue;
    // A week that was not over when somebody chose it, and is now, gives way to the present one.
    const { s, ...reste } = Adresse.lire();
    if (s >= semaineVue && s < semaineCourante) history.replaceState(history.state, "", Adresse.ecrire(reste));
    semaineVue = semaineCourante;
    if (vue.rafraichir) vue.rafraichir(ouverte);
    else if (ouverte || nouvelle) app.afficher();
  };

  document.addEventListener("visibilitychange", rafraichir);
  for (const nom of ["focus", "online"]) addEventListener(nom, rafraichir);
  // Who has signed in may have gone: his page does not keep his session open for others.
  setInterval(() => app.utilisateur || rafraichir(), 60_000);
}
