"use strict";

// Pages stay open for days: phones bring them back, and screens hang on walls.

// Redraws the element with the class "suivie" once it is old: by itself where nobody has signed in, else when somebody
// comes back to the page. On another day also a form about weeks in which nothing was entered yet: it would close the
// Monday that is over. A roll asks what is to become of its absences before it takes those of another course. An element
// with a function `rafraichir(ouverte, nouvelle)` redraws itself: `ouverte` is false when the server would ask for a
// password, `nouvelle` tells of another day; with `redater()` it marks what is present without the server.
function suivreLHorloge(app) {
  let vueLe = Date.now();
  let touchee = 0; // when somebody was last there
  let reprise = 0;
  const jourPresent = () => app.annee.aujourdhui / kJour;
  const estNouvelle = () => app.jour !== jourPresent();

  const formulairePasse = () => {
    if (!app.saisie) return null;
    const { vue, corps, enCours } = app.saisie;
    const cede = vue.estPassee?.(estNouvelle()) ?? (estNouvelle() && !enCours && !corps.rafraichir);
    return cede && app.contenu.querySelector(".semaines")?.closest(".vue");
  };

  const rafraichir = async () => {
    const formulaire = formulairePasse();
    if (!formulaire) rendre(); // its own course has begun since, or the other one is over
    // An entry that is on its way takes nothing in, whatever happens meanwhile.
    const vue = formulaire || app.contenu.querySelector(".suivie:not([inert])");
    const precedente = vueLe;
    if (!vue) return effacer(); // an entry that is on its way has the password, and reads its page again
    if (document.hidden || !estAncien(precedente)) return;
    const fenetre = document.querySelector("dialog[open]");
    // Whoever has opened it on the screen in the hall has gone. On a phone he may have left it there to read it today:
    // that of a course is read again with its week.
    const estOubliee = !app.utilisateur && estNouvelle() && estAncien(touchee);
    if (fenetre && (estOubliee || !fenetre.relire)) return estOubliee && fenetre.close();
    vueLe = Date.now();
    if (formulaire) formulaire.inert = true; // whoever wakes his phone calls the roll at once
    if (estNouvelle()) redater(vue);
    const { session, utilisateur, annee, saisie } = app;
    if (saisie?.corps.inert) await saisie.valider(); // if that fails, he has yet to be asked
    // Nobody gives his password again only to look at his page. A clock that is set right looks like days that have
    // gone, and a television whose zone nobody has set begins them at another hour: the server knows.
    const estDouteux = estNouvelle() || Math.abs(Date.now() - annee.lueLe) >= kJour / 24;
    const essai = utilisateur ? session.sonder() : estDouteux ? session.remplacer() : session.ranimer();
    const cause = await essai.then(
      () => null,
      (echec) => echec.cause,
    );
    if (cause !== null) vueLe = precedente; // as old as before
    const suite = formulaire ? quitter : montrer;
    if (cause === null || cause === kSession) return vue.isConnected && suite(vue, cause === null);
    // A phone that wakes up has no network yet, and does not always tell when it has.
    if (formulaire?.inert) saisie.dire(app.t("SansReponse"), "mauvais");
    clearTimeout(reprise);
    reprise = setTimeout(rafraichir, 10_000);
  };

  // Before the server is asked: a phone that wakes up in a tunnel gets no answer for long. A view that waits for one
  // still shows another week.
  const redater = (vue) => {
    if (vue.querySelector("[aria-busy]")) return;
    if (vue.redater) vue.redater();
    else vue.querySelectorAll("[aria-current=date]").forEach((hier) => (hier.ariaCurrent = null));
  };

  const montrer = (vue, ouverte) => {
    const nouvelle = estNouvelle();
    avertir(vue, ouverte);
    app.dater();
    if (vue.rafraichir) return vue.rafraichir(ouverte, nouvelle);
    if (!ouverte && !nouvelle) return vue.redater?.();
    // Whoever has not moved on from where the page began finds the course that is going on now, not yesterday's.
    if (nouvelle || vue.querySelector("[autofocus]:focus")) document.activeElement.blur();
    app.afficher();
  };

  const etat = html`<p class="etat"></p>`;
  const dire = (texte) => Annonce.dire((etat.textContent = texte));
  const relire = () => app.session.ranimer().then(rafraichir, (echec) => dire(app.raison(echec)));
  const avis = html`
    <div class="validation">${etat}<div class="actions">${bouton(app.t("Actualiser"), relire)}</div></div>`;

  // What he reads may have changed since his session has expired. Forms ask for the password once they are sent, and
  // what could not be shown has the same button.
  const avertir = (vue, ouverte) => {
    const avecBouton = app.saisie?.bouton.isConnected || vue.querySelector(".panneau");
    if (ouverte || !app.utilisateur || avecBouton) return effacer();
    if (!avis.isConnected) app.contenu.append(avis);
    dire(app.t(app.ouverture.ident ? "SessionExpireePortail" : "SessionExpiree"));
  };
  const effacer = () => {
    if (avis.contains(document.activeElement)) app.contenu.querySelector("h1").focus({ preventScroll: true });
    avis.remove();
  };

  // The form that was past takes entries in again.
  const rendre = () => {
    const formulaire = app.saisie && app.contenu.querySelector(".vue[inert]");
    if (!formulaire) return;
    formulaire.inert = false;
    app.saisie.actualiser();
  };

  const quitter = async (formulaire) => {
    if (!formulaire.inert || !app.saisie) return; // it is present again, or he is on his way to another view
    rendre();
    formulaire.querySelector("h2")?.scrollIntoView(); // it names the day that he is asked about
    vueLe = NaN; // never old: he is asked once
    await app.partir(() => {
      formulaire.inert = true;
      app.changerAdresse({ ...app.adresse, c: undefined });
      app.afficher();
    });
    [vueLe, app.jour] = [Date.now(), jourPresent()];
    if (!app.saisie) return;
    // Who stays knows what he has before him.
    app.changerAdresse({ ...app.adresse, j: app.jour });
    app.saisie.vue.rester?.();
  };

  const noter = () => (touchee = Date.now());
  for (const nom of ["visibilitychange", "pointerdown", "keydown"]) document.addEventListener(nom, noter, true);
  document.addEventListener("visibilitychange", rafraichir);
  // The window of a course, open since last week, or that of a password. Whoever waits for its answer has it first.
  const surFermeture = () => {
    const estEnvoyee = app.saisie?.corps.inert && !app.contenu.querySelector(".vue[inert]");
    const autreCours = estNouvelle() || app.saisie?.vue.lireEnCours?.(); // the same students may be here again
    if (estEnvoyee && !autreCours) effacer(); // he reads what becomes of his entry
    else rafraichir();
  };
  document.addEventListener("close", () => setTimeout(surFermeture), true);
  for (const nom of ["focus", "online"]) addEventListener(nom, rafraichir);
  // Who has signed in may have gone: his page does not keep his session open for others, but asks once a day.
  setInterval(() => (app.utilisateur && !estNouvelle()) || rafraichir(), 60_000);
}
