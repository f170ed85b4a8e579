// Pages that stay open over hours, nights and weeks, and addresses that are kept as long.
import assert from "node:assert/strict";
import { test } from "node:test";
import {
  avancer as reglerHorloge,
  choisie,
  choisirPremier,
  connecter,
  demanderUneSalle,
  detourner,
  enseignant,
  entrer,
  issue,
  kTelephone,
  ouvrir,
  preparer,
  redemarrer,
  site,
  valider,
  verifier,
  Vue,
} from "./visite.mjs";

preparer();

// Moves the server's day along: a clock that is only set right is another matter.
const avancer = async (page, jours) => {
  const avant = await page.evaluer("jourDuVisiteur()");
  await reglerHorloge(page, jours);
  await page.evaluer(`{ const { date } = Lecture, ecart = jourDuVisiteur() - ${avant};
    Lecture.date = (element, nom) =>
      nom === "Jour" ? new Date(date(element, nom).getTime() + ecart) : date(element, nom); 0 }`);
};

const semaine = (page) => page.evaluer("document.querySelector('.semaines select').value");

test("today's room is two touches from the home page of a phone, whatever the day", async () => {
  let jours = 0;
  for (let jour = 0; jour < 7; jour++) {
    const page = await ouvrir("/", kTelephone);
    for (const [selecteur, texte] of [
      [".accueil a", "tudiant"],
      [".noms a", ""],
    ]) {
      await page.trouver(selecteur, texte);
      await page.attendreCalme();
      assert.ok(await page.point(selecteur, texte), `${selecteur} needs scrolling`);
      if (selecteur === ".noms a") await avancer(page, jour);
      await page.pointer(selecteur, texte);
    }
    await page.trouver(".cours");
    await page.attendreCalme();
    if ((await page.compter(".jour[aria-current] .cours")) === 0) continue; // a holiday, or no working day
    assert.ok(await page.point(".jour[aria-current] .detail"), `in ${jour} days, today is out of sight`);
    await page.pointer("[data-cle=grille]");
    await page.trouver(".grille");
    await page.attendreCalme();
    assert.ok(await page.point(".grille th[aria-current]"), `in ${jour} days, today is out of the grid's sight`);
    jours++;
  }
  assert.ok(jours >= 3);
});

// Calls go one after the other: what the page asks for is answered before ours.
const laisserRepondre = async (page) => {
  for (let appel = 0; appel < 4; appel++) {
    await page.evaluer("GEspace.session.echanger('TraitementEnCours').then(() => 0, () => 0)");
  }
};

// As a phone does that brings the page back.
const revenir = async (page) => {
  await page.evaluer("document.dispatchEvent(new Event('visibilitychange'))");
  await page.attendreCalme();
};

test("a page that was left open shows the present week when somebody comes back to it", async () => {
  const page = await ouvrir("/etudiant", kTelephone);
  await choisirPremier(page, "romotion");
  const depart = Number(await semaine(page));
  await avancer(page, 7);
  await revenir(page);
  await page.attendre(`document.querySelector(".semaines select").value === "${depart + 1}"`);

  // Chosen by hand, and over since.
  await page.pointer(".semaines [data-cle=suivant]");
  await page.attendre(`document.querySelector(".semaines select").value === "${depart + 2}"`);
  await avancer(page, 14);
  await revenir(page);
  await page.attendre(`document.querySelector(".semaines select").value === "${depart + 3}"`);

  // In the past on purpose.
  await page.choisir(".semaines", "du"); // the first one
  await page.attendreCalme();
  const passee = await semaine(page);
  await avancer(page, 1);
  await revenir(page);
  assert.equal(await semaine(page), passee);
  await verifier(page, "semaine passee");
});

test("a page reads again by itself, but never for somebody who has signed in", async () => {
  for (const [chemin, arriver, relit] of [
    ["/etudiant", (page) => choisirPremier(page, "romotion"), true],
    ["/enseignant", entrer, false],
  ]) {
    const page = await ouvrir("/test.html");
    // Where it is not about to be midnight: another day is drawn anew.
    const timezoneId = new Date().getUTCHours() < 12 ? "UTC" : "Etc/GMT+12";
    await page.commander("Emulation.setTimezoneOverride", { timezoneId });
    const source = `window.reveils = []; setInterval = (reveil) => reveils.push(reveil);
      window.lectures = window.groupes = 0;`;
    await page.commander("Page.addScriptToEvaluateOnNewDocument", { source });
    await page.aller(site.adresse + chemin);
    await arriver(page);
    await page.attendreCalme();
    await detourner(
      page,
      `(nom, appeler) => {
        lectures += nom === "FonctionEmploiDuTemps";
        groupes += nom === "FonctionListeDeTDEtOptionDuDiplome"; // a student may have changed his
        return appeler();
      }`,
    );
    const reveiller = async () => {
      await page.evaluer("reveils.forEach((reveil) => reveil())");
      await laisserRepondre(page);
      return page.evaluer("lectures > 0");
    };
    assert.equal(await reveiller(), false, "too early");
    await page.commander("Input.dispatchMouseEvent", { type: "mouseMoved", ...(await page.point(".cours")) });
    await page.evaluer("window.lu = document.querySelector('.cours'); 0");
    await avancer(page, 1 / 100);
    assert.equal(await reveiller(), relit, chemin);
    await page.attendreCalme();
    assert.equal(await page.evaluer("groupes > 0"), relit, chemin);
    assert.ok(await page.evaluer("lu.isConnected"), "who reads it is not disturbed");
  }
});

test("a teacher who only looks at his page again is not asked for his password, but told that it is old", async () => {
  const page = await ouvrir("/enseignant", kTelephone);
  await entrer(page);
  await redemarrer(page);
  await avancer(page, 1 / 100);
  await page.evaluer("scrollTo(0, 300)"); // as on other days than Monday
  await revenir(page);
  await laisserRepondre(page);
  assert.equal(await page.compter("dialog, .panneau"), 0);
  assert.ok(await page.compter(".cours"));
  const actualiser = "main > .validation button";
  assert.ok(await page.point(actualiser), "out of sight");
  const tourner = (width, height) =>
    page.commander("Emulation.setDeviceMetricsOverride", { width, height, deviceScaleFactor: 2, mobile: true });
  await tourner(568, 320);
  await page.attendre("innerHeight === 320");
  assert.ok(await page.point(actualiser), "out of sight on a phone that is held sideways");
  await tourner(kTelephone.largeur, kTelephone.hauteur);

  // He has no password at hand.
  await page.pointer(actualiser);
  await page.pointer("dialog button", "Fermer");
  await laisserRepondre(page);
  assert.equal(await page.compter("dialog, .panneau"), 0);
  assert.ok(await page.compter(".cours"));

  // Nor is he asked twice when he wants to read on.
  await page.pointer("[data-cle=suivant]");
  await page.pointer("dialog button", "Fermer");
  await page.trouver(".panneau button");
  await laisserRepondre(page);
  assert.equal(await page.compter("dialog, main > .validation"), 0);

  // What he gives it for at last, and what he has read before, are as they are now.
  await page.evaluer(`{ const lire = lireCours; lireCours = (...champs) =>
    lire(...champs).map((cours) => ({ ...cours, contenus: { ...cours.contenus, [Contenu.salles]: "Salle 99" } })); 0 }`);
  await page.pointer(".panneau button");
  await connecter(page, site.motDePasse);
  await page.trouver(".cours", "Salle 99");
  await page.pointer("[data-cle=precedent]");
  await page.trouver(".cours", "Salle 99");
  assert.equal(await page.compter("main > .validation"), 0);
});

test("who gives his password again to cancel a request is not told any more that his session has expired", async () => {
  const page = await enseignant(Vue.demandes);
  await redemarrer(page);
  await avancer(page, 1 / 100);
  await revenir(page);
  await page.trouver("main > .validation button");
  await page.pointer(".demandes button", "Annuler");
  await page.pointer("dialog button", "Oui");
  await connecter(page, site.motDePasse);
  assert.equal(await issue(page), "Votre demande est annulée.");
  assert.equal(await page.compter("main > .validation"), 0);
});

test("a phone that wakes up without a network, or with an open course, shows the present week in the end", async () => {
  const page = await ouvrir("/enseignant", kTelephone);
  await entrer(page);
  const depart = Number(await semaine(page));
  await page.evaluer("{ const vrai = setTimeout; setTimeout = (suite, duree) => vrai(suite, duree / 100); 0 }");
  await detourner(page, "(nom, appeler) => (window.reseau ??= Promise.reject()).then(appeler)");
  await avancer(page, 7);
  await page.evaluer("document.dispatchEvent(new Event('visibilitychange'))");
  await page.attendre("'reseau' in window");
  assert.equal(Number(await semaine(page)), depart);
  await page.evaluer("reseau = Promise.resolve(); 0");
  await page.attendre(`document.querySelector(".semaines select").value === "${depart + 1}"`);

  await page.pointer(".cours");
  await page.trouver("dialog .quand");
  await avancer(page, 14);
  await revenir(page);
  await page.touche("Escape");
  await page.attendre(`document.querySelector(".semaines select").value === "${depart + 3}"`);
});

test("forms go on to the present week until something is entered, and name the date of that", async () => {
  for (const [vue, choix] of [
    [Vue.reservation, ".creneaux .bouton:not(.genee, .sienne)"],
    [Vue.indisponibilites, "td > .Disponible"],
  ]) {
    const page = await enseignant(vue);
    const depart = Number(await semaine(page));
    if (vue === Vue.reservation) await page.choisir(".paire", "2h00");
    await avancer(page, 7);
    await revenir(page);
    await page.attendre(`document.querySelector(".semaines select").value === "${depart + 1}"`);

    await page.pointer(choix);
    await avancer(page, 7);
    await revenir(page);
    await laisserRepondre(page);
    assert.equal(Number(await semaine(page)), depart + 1);
    if (vue === Vue.indisponibilites) continue;
    assert.equal(await page.lire(".paire option:checked"), "2h00");
    const [, date] = /^\S+ (\d+)(?:er)? \S+, \d\dh/.exec(await page.lire(".etat"));
    assert.ok((await page.lire(".creneaux thead")).includes(`. ${date}`), date);
    await page.pointer(".validation button", "Annuler");
    await page.cliquer("dialog form button", "Oui");
    await page.attendre(`document.querySelector(".semaines select").value === "${depart + 2}"`);
  }
});

test("an entry that is on its way takes nothing in, though somebody comes back to its page", async () => {
  const page = await enseignant(Vue.reservation);
  await demanderUneSalle(page, "Tutorat");
  await detourner(
    page,
    `(nom, appeler) => nom === "SaisieReservationDeSalle"
      ? new Promise((partir) => (window.partir = partir)).then(appeler)
      : appeler()`,
  );
  await avancer(page, 1 / 100);
  await page.pointer(".validation .plein");
  await page.attendre("'partir' in window");
  await page.evaluer("dispatchEvent(new Event('focus'))");
  assert.equal(await page.compter(".reservation[inert]"), 1);
  await page.evaluer("partir()");
  assert.equal(await issue(page), "Votre demande est enregistrée.");
});

test("a roll of a week that is over gives way to the courses of the present one, also when it is loaded again", async () => {
  const page = await enseignant(Vue.appel);
  const depart = Number(await semaine(page));
  await page.pointer(".seances-appel a");
  await page.trouver(".eleves");
  await avancer(page, 7);
  await revenir(page);
  await page.attendre(`document.querySelector(".semaines select").value === "${depart + 1}"`);
  assert.equal(await page.compter(".eleves"), 0);

  // On purpose, yesterday.
  await avancer(page, -8);
  await page.pointer("[data-cle=precedent]");
  await page.pointer("[data-cle=precedent]");
  await page.attendre(`document.querySelector(".semaines select").value === "${depart - 1}"`);
  await page.pointer(".seances-appel a");
  await page.trouver(".eleves");
  await revenir(page);
  assert.equal(await page.compter(".eleves"), 1);

  await page.commander("Page.reload");
  await page.trouver("[type=password]:focus");
  await connecter(page, site.motDePasse);
  await page.trouver(".seances-appel");
  assert.equal(Number(await semaine(page)), depart);
  assert.equal(await page.compter(".eleves"), 0);
});

test("a roll that was open over night asks for yesterday's absences, and gives way to today's courses", async () => {
  const page = await enseignant(Vue.appel, kTelephone);
  const ouvrirFeuille = async () => {
    await page.pointer(".seances-appel li:last-child a");
    await page.trouver(".eleves input");
    await page.attendreCalme();
  };
  const absents = () => page.compter(".eleves :checked");
  const passerLaNuit = async () => {
    await page.evaluer("document.querySelector('.eleves label:last-child').scrollIntoView()"); // past its date
    await avancer(page, 1);
    await revenir(page);
  };
  await ouvrirFeuille();
  await passerLaNuit();
  await page.trouver(".volets:not(.ouvert) .seances-appel");

  await ouvrirFeuille();
  const [avant, numero] = [await absents(), await semaine(page)];
  const cours = await page.evaluer("new URLSearchParams(location.hash).get('c')");
  await page.pointer(".eleves label:last-child");
  const seance = await page.lire(".etat");
  await passerLaNuit();
  await page.trouver("dialog button", "Oui");
  assert.ok(await page.evaluer("document.querySelector('.saisie h2').getBoundingClientRect().top >= 0"), "no date");
  await page.pointer("dialog button", "Annuler");
  assert.equal(await absents(), avant + 1);
  assert.equal(await page.lire(".etat"), seance, "who stays reads whose roll it is");
  await passerLaNuit();
  await page.pointer("dialog button", "Oui");
  await page.trouver(".volets:not(.ouvert) .seances-appel");
  await page.evaluer(`location.hash = "${Vue.appel}&s=${numero}&c=${cours}"`);
  await page.trouver(".eleves input");
  assert.equal(await absents(), avant + 1);
});

test("a week that was chosen gives way once it is over, also when a phone has dropped the page meanwhile", async () => {
  const page = await ouvrir("/etudiant", kTelephone);
  await choisirPremier(page, "romotion");
  const depart = Number(await semaine(page));
  for (const [jours, attendue] of [
    [14, depart], // it was to come
    [0, depart - 1],
  ]) {
    await avancer(page, -jours);
    await page.pointer("[data-cle=precedent]");
    await page.attendre(`location.hash.includes("s=${depart - 1}")`);
    await page.evaluer("window.avant = 1");
    await page.commander("Page.reload");
    await page.attendre("!window.avant && document.querySelector('.semaines select')");
    assert.equal(Number(await semaine(page)), attendue);
  }
});

test("without a network a page still knows which day it is", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  const marque = "document.querySelector('.grille th[aria-current]')?.textContent";
  const avant = JSON.stringify(await page.evaluer(`${marque} ?? ""`));
  await avancer(page, 8 - (await page.evaluer("new Date().getDay()"))); // Monday
  await revenir(page);
  await page.attendre(`${marque} !== ${avant} && ${marque}.includes("lundi")`);
  await detourner(page, "(nom, appeler) => (window.reseau ? appeler() : Promise.reject(new TypeError()))");
  await avancer(page, 1);
  await page.evaluer("document.dispatchEvent(new Event('visibilitychange'))");
  await page.trouver(".grille th[aria-current]", "mardi");

  // Nor does it lose whose timetable it shows once there is one again.
  await page.evaluer("window.reseau = true");
  await page.choisir(".semaines", "du"); // the first one
  await page.attendreCalme();
  await laisserRepondre(page);
  assert.ok(await page.compter(".emploi .cours"));
});

test("older browsers follow the clock, too, and show what was chosen", async () => {
  const page = await ouvrir("/test.html");
  // A television of 2022, and Firefox 115 on Windows 7.
  await page.commander("Page.addScriptToEvaluateOnNewDocument", {
    source: `delete Array.prototype.at;
      ["Busy", "Current", "Disabled", "Pressed"].forEach((nom) => delete Element.prototype["aria" + nom]);
      const { decode } = TextDecoder.prototype;
      TextDecoder.prototype.decode = function (...valeurs) {
        if (valeurs.length > 0 && !valeurs[0]) throw new TypeError();
        return decode.apply(this, valeurs);
      };
      const chercher = Element.prototype.querySelector;
      Element.prototype.querySelector = function (selecteur) {
        if (selecteur.includes(":has(")) throw new SyntaxError(selecteur);
        return chercher.call(this, selecteur);
      };`,
  });
  await page.aller(`${site.adresse}/enseignant#${Vue.reservation}`);
  await entrer(page);
  const depart = Number(await semaine(page));
  await avancer(page, 7);
  await revenir(page);
  await page.attendre(`document.querySelector(".semaines select").value === "${depart + 1}"`);
  await page.choisir(".reservation select", "Plusieurs semaines");
  await page.pointer(".mois button[aria-pressed=false]");
  assert.equal(await page.compter(".mois [aria-pressed=true]"), 2);
});

test("nobody calls today's roll on last week's sheet while his phone looks for a network", async () => {
  const page = await enseignant(Vue.appel, kTelephone);
  await page.pointer(".seances-appel a");
  await page.trouver(".eleves label");
  await page.attendreCalme();
  await page.evaluer("document.querySelector('.eleves label').scrollIntoView({ block: 'center' })");
  const eleve = await page.point(".eleves label");
  await detourner(
    page,
    "(nom, appeler) => (window.reseau ??= new Promise((oui) => (window.joindre = oui))).then(appeler)",
  );
  await avancer(page, 7);
  await page.evaluer("document.dispatchEvent(new Event('visibilitychange'))");
  await page.attendre("'reseau' in window");
  await page.commander("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [eleve] });
  await page.commander("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
  await page.evaluer("joindre()");
  await page.attendre("!document.querySelector('.eleves')");
});

// So many minutes after the beginning of a course as the list of rolls writes it: "lundi 4 janvier, 08h00 – 09h30".
const avancerA = async (page, seance, minutes) => {
  const mois = "janvier février mars avril mai juin juillet août septembre octobre novembre décembre".split(" ");
  const [, jour, nom, heure, minute] = /(\d+)\S* (\S+), (\d\d)\D(\d\d)/.exec(seance);
  const jours = await page.evaluer(`{
    const date = new Date();
    date.setMonth(${mois.indexOf(nom)}, ${jour});
    date.setHours(${heure}, ${Number(minute) + minutes}, 0, 0);
    if (date < new Date()) date.setFullYear(date.getFullYear() + 1);
    (date - new Date()) / ${24 * 3600 * 1000}; }`);
  await avancer(page, jours);
};
const revenirA = async (page, seance, minutes) => {
  await avancerA(page, seance, minutes);
  await revenir(page);
};

// Whenever a test runs: no bell rings within the next hour, and the day does not end.
const revenirPendantUnCours = async (page) => {
  await page.pointer("[data-cle=suivant]");
  await page.attendreCalme();
  const seance = await page.lire(".seances-appel .note");
  await revenirA(page, seance, 10);
  return seance;
};

test("the afternoon's roll of a class is not called on the morning's sheet", async () => {
  const page = await enseignant(Vue.appel, kTelephone);
  await page.pointer("[data-cle=suivant]");
  await page.attendreCalme();
  const seance = await page.lire(".seances-appel .note");
  const ouvrirFeuille = async () => {
    await page.pointer(".seances-appel a", seance);
    await page.trouver(".eleves input");
    await page.attendreCalme();
  };
  await revenirA(page, seance, -10);
  await ouvrirFeuille();
  await revenirA(page, seance, 10);
  assert.equal(await page.compter(".eleves"), 1, "it is the one that he has opened in time");
  await page.pointer(".tete button", "Fermer");
  await ouvrirFeuille();
  await revenirA(page, seance, 330);
  await page.trouver(".volets:not(.ouvert) .seances-appel");

  // What he corrects there tells whose it is, and is not taken away.
  await ouvrirFeuille();
  await page.pointer(".eleves label:last-child");
  assert.equal(await page.lire(".etat"), seance);
  await avancer(page, 1 / 24 / 6);
  await revenir(page);
  assert.equal(await page.compter("dialog"), 0);
});

test("a roll does not come back with the page that the phone has dropped", async () => {
  for (const estReste of [false, true]) {
    const page = await enseignant(`${Vue.appel}&${choisie(3)}`, kTelephone);
    await page.pointer(".seances-appel a");
    await page.pointer(".eleves label:has(:enabled)");
    if (estReste) {
      await page.pointer(".vues a", "Emploi du temps");
      await page.pointer("dialog button", "Annuler");
      await page.attendre("location.hash.includes('c=')");
    }
    await page.commander("Page.reload");
    await page.trouver("[type=password]:focus");
    await connecter(page, site.motDePasse);
    await page.trouver(".volets:not(.ouvert) .seances-appel");
  }
});

// All courses of a week on the day of that one, counted by the hour.
const reunir = (page, rang) =>
  page.evaluer(`{ const lire = lireCours; lireCours = (...champs) => {
    const cours = lire(...champs).sort((a, b) => a.debut - b.debut);
    return cours.map((seance) => ({ ...seance, colonne: cours[${rang}].colonne })); }; 0 }`);

test("a roll that gave way without a network takes absences in again once it is present", async () => {
  for (const [ouverte, regardee, presente] of [
    [-10, 160, 430], // before the bell, in the next course, and after that
    [-170, -60, 10], // in the course before, after that, and in its own
  ]) {
    const page = await enseignant(Vue.appel, kTelephone);
    await reunir(page, 1);
    await page.pointer("[data-cle=suivant]");
    await page.attendreCalme();
    const seance = await page.lire(".seances-appel li:nth-child(2) .note");
    await revenirA(page, seance, ouverte);
    await page.pointer(".seances-appel a", seance);
    await page.pointer(".eleves label:last-child");
    await ralentir(page, 0, true);
    const regarderA = async (minutes) => {
      await avancerA(page, seance, minutes);
      await page.evaluer("document.dispatchEvent(new Event('visibilitychange'))");
    };
    await regarderA(regardee);
    await page.trouver("[inert] .etat.mauvais");
    await regarderA(presente);
    assert.equal(await page.compter("[inert]"), 0);
    assert.equal(await page.lire(".etat"), seance);
    await ralentir(page, 0);
    assert.equal(await valider(page), "Votre saisie est enregistrée.");
  }
});

test("who gives his password again for a roll whose course is over reads that it is saved", async () => {
  const page = await enseignant(Vue.appel, kTelephone);
  const seance = await revenirPendantUnCours(page);
  await page.pointer(".seances-appel a", seance);
  await page.pointer(".eleves label:last-child");
  await redemarrer(page);
  await avancerA(page, seance, 100);
  await page.pointer(".validation .plein");
  await connecter(page, site.motDePasse);
  assert.equal(await issue(page), "Votre saisie est enregistrée.");
  await laisserRepondre(page);
  assert.equal(await page.compter(".etat.bon"), 1);
  await revenir(page); // for the next one
  await page.trouver(".volets:not(.ouvert) .seances-appel");
});

test("who gives his password again only in the next course does not call that one on the last sheet", async () => {
  for (const [leMemeJour, arrive] of [
    [true, true],
    [false, true],
    [true, false],
  ]) {
    const page = await enseignant(Vue.appel, kTelephone);
    if (leMemeJour) await reunir(page, 0);
    const seance = await revenirPendantUnCours(page);
    const suivante = await page.lire(".seances-appel li:nth-child(2) .note");
    await page.pointer(".seances-appel a", seance);
    await page.pointer(".eleves label:last-child");
    await redemarrer(page);
    await page.pointer(".validation .plein");
    await page.trouver("dialog [type=password]");
    await revenirA(page, suivante, 5);
    if (!arrive) {
      await detourner(
        page,
        `(nom, appeler) => nom !== "SaisieAbsences" || window.perdue ? appeler() : Promise.reject((window.perdue = true))`,
      );
    }
    await connecter(page, site.motDePasse);
    if (!arrive) await page.pointer("dialog button", "Oui");
    await page.trouver(".volets:not(.ouvert) .seances-appel");
  }
});

test("a roll is saved though the office has settled an absence since it was opened", async () => {
  const page = await enseignant(`${Vue.appel}&${choisie(3)}`, kTelephone);
  await page.pointer(".seances-appel a");
  await page.trouver(".eleves :disabled");
  await page.evaluer("document.querySelector('.eleves :disabled').disabled = false"); // as it was until then
  await page.pointer(".eleves label", "Absence justifiée");
  await page.pointer(".eleves label:first-child");
  assert.equal(await valider(page), "Votre saisie est enregistrée.");
  assert.equal(await page.compter(".eleves :checked:disabled"), 1);
  assert.equal(await page.compter(".eleves label:first-child :checked"), 1);
});

test("a list of courses that stayed open begins at the one that goes on now", async () => {
  const page = await enseignant(Vue.appel, kTelephone);
  await page.pointer("[data-cle=suivant]");
  await page.attendreCalme();
  const premiere = await page.lire(".seances-appel li:first-child .note");
  const derniere = await page.lire(".seances-appel li:last-child .note");
  await revenirA(page, premiere, 10);
  await page.pointer(".seances-appel a", premiere);
  await page.pointer(".tete button", "Fermer");
  await page.trouver(".seances-appel a:focus", premiere);
  await revenirA(page, derniere, 10);
  await page.trouver(".seances-appel a:focus", derniere);

  // It is over, and so is his session.
  await page.trouver(".seances-appel [aria-current=time]");
  await redemarrer(page);
  await revenirA(page, derniere, 200);
  await page.attendre("!document.querySelector('.seances-appel [aria-current=time]')");
});

test("the click that brings somebody back to his list opens the course, though his session has expired", async () => {
  const page = await enseignant(Vue.appel);
  await revenirPendantUnCours(page);
  await redemarrer(page);
  await avancer(page, 1 / 100);
  const point = await page.point(".seances-appel li:last-child a");
  const souris = (type) =>
    page.commander("Input.dispatchMouseEvent", { type, ...point, button: "left", clickCount: 1 });
  await page.evaluer("dispatchEvent(new Event('focus'))");
  await souris("mousePressed");
  await page.trouver("main > .validation button"); // the server has answered
  await souris("mouseReleased");
  await connecter(page, site.motDePasse);
  await page.trouver(".eleves");
});

test("at the weekend rolls are those of the week that is over, and on Monday those of the new one", async () => {
  const page = await enseignant(Vue.appel, kTelephone);
  const passer = async (jours, attendue) => {
    await avancer(page, jours);
    await revenir(page);
    await page.attendre(`document.querySelector(".semaines select").value === "${attendue}"`);
  };
  const depart = Number(await semaine(page));
  await passer(8 - (await page.evaluer("new Date().getDay() || 7")), depart + 1); // Monday
  await passer(5, depart + 1);
  await page.pointer(".seances-appel a");
  await page.trouver(".eleves");
  await passer(2, depart + 2);
  assert.equal(await page.compter(".eleves"), 0);
  await passer(6, depart + 2);
  await page.pointer("[data-cle=suivant]");
  await page.attendre(`document.querySelector(".semaines select").value === "${depart + 3}"`);
});

test("on the train a touch takes no timetable away", async () => {
  const page = await ouvrir("/etudiant", kTelephone);
  await choisirPremier(page, "romotion");
  await page.attendreCalme();
  await detourner(page, "(nom, appeler) => (window.reseau ? appeler() : Promise.reject(new TypeError()))");
  await avancer(page, 1 / 100);
  await revenir(page);
  await page.pointer("[data-cle=suivant]");
  await page.evaluer("history.back()");
  await page.attendre("!location.hash.includes('s=')");
  await page.pointer(".cours");
  await page.trouver("dialog .quand");
  await page.touche("Escape");
  await page.attendreCalme();
  assert.ok(await page.compter(".cours"));
  assert.equal(await page.compter(".panneau"), 0);
});

test("an address that was kept leads to its course for good, and to its week until that is over", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  const depart = Number(await semaine(page));
  await page.cliquer(".cours");
  const quand = await page.lire("dialog .quand");
  const cours = await page.evaluer("location.hash");
  await page.touche("Escape");
  await page.attendre("!location.hash.includes('c=')");
  await page.cliquer("[data-cle=suivant]");
  await page.attendre("location.hash.includes('s=')");
  const suivante = await page.evaluer("location.hash");
  await avancer(page, 21);
  for (const adresse of [cours, cours.replace(/j=\d+&/, "")]) {
    await page.evaluer(`location.hash = "${adresse}"`);
    assert.equal(await page.lire("dialog .quand"), quand);
    await page.touche("Escape"); // its week was not chosen, and is over
    await page.attendre(`document.querySelector(".semaines select").value === "${depart + 3}"`);
  }
  // Nor does a course hold its week that the school has moved or cancelled since.
  await page.evaluer(`location.hash = "${cours.replace(/c=\d+/, "c=999999")}"`);
  await page.attendre("!location.hash.includes('c=')");
  await page.attendre(`document.querySelector(".semaines select").value === "${depart + 3}"`);
  await page.evaluer(`location.hash = "${suivante}"`);
  await page.attendre(`document.querySelector(".semaines select").value === "${depart + 3}"`);

  // Before the year begins all of it can be seen, and once it has, another year's week is none of its own.
  await avancer(page, -200);
  await page.choisir(".semaines", "juin");
  await page.attendre("location.hash.includes('s=')");
  await page.attendreCalme();
  assert.match(await page.lire(".semaines option:checked"), /juin/);
  await avancer(page, 201);
  await page.evaluer("dispatchEvent(new Event('focus'))");
  await page.attendre("!location.hash.includes('s=')");
});

test("an address that was typed, or kept before it had a day, leads to its week until that is over", async () => {
  const page = await ouvrir("/etudiant", kTelephone);
  await choisirPremier(page, "romotion");
  const depart = Number(await semaine(page));
  const adresse = await page.evaluer("location.pathname + location.hash");
  for (const [voulue, montree] of [
    [depart - 1, depart],
    [depart + 1, depart + 1],
  ]) {
    const suite = `&s=${voulue}`;
    const autre = await ouvrir(adresse + suite, kTelephone);
    assert.equal(await autre.attendre("document.querySelector('.semaines select')?.value"), String(montree));
    // A bookmark that is opened where the site is open already.
    await page.evaluer(`location.hash += "${suite}"`);
    await page.attendre(`location.hash.includes("s=${voulue}") === ${voulue === montree}`);
    assert.equal(Number(await semaine(page)), montree);
  }
});

test("the screen in the hall shows the present week, whatever was left open there or its clock says", async () => {
  const page = await ouvrir("/invite");
  await choisirPremier(page, "romotion");
  const depart = Number(await semaine(page));
  const marque = "document.querySelector('thead th[aria-current]')?.textContent ?? ''";
  const aujourdhui = await page.evaluer(marque);
  await page.pointer(".cours");
  await page.trouver("dialog .quand");
  await reglerHorloge(page, 16); // the server is still at the same day
  await page.evaluer("dispatchEvent(new Event('focus'))");
  await page.attendre("!document.querySelector('dialog')");
  await laisserRepondre(page);
  await page.attendreCalme();
  assert.equal(Number(await semaine(page)), depart);
  assert.equal(await page.evaluer(marque), aujourdhui);
});

test("the screen in the hall follows the weeks also after its clock was set back", async () => {
  const page = await ouvrir("/invite");
  await choisirPremier(page, "romotion");
  const depart = Number(await semaine(page));
  await reglerHorloge(page, -16);
  await page.evaluer("dispatchEvent(new Event('focus'))");
  await laisserRepondre(page);
  await avancer(page, 7);
  await page.evaluer("dispatchEvent(new Event('focus'))");
  await page.attendre(`document.querySelector(".semaines select").value === "${depart + 1}"`);
});

test("a television whose time zone nobody has set marks the day of the school", async () => {
  const page = await ouvrir("/invite");
  await choisirPremier(page, "romotion");
  const marque = (jour) => page.trouver(".grille th[aria-current]", jour);
  const jours = await page.evaluer(`{ const lundi = new Date();
    lundi.setDate(lundi.getDate() + 8 - lundi.getDay());
    (lundi.setHours(10, 0, 0, 0) - Date.now()) / kJour; }`);
  await avancer(page, jours);
  await page.evaluer("dispatchEvent(new Event('focus'))");
  await marque("lundi");
  // There it is midnight.
  await page.evaluer(`{ const { date } = Lecture;
    Lecture.date = (element, nom) => new Date(date(element, nom).getTime() + (nom === "Jour" ? kJour : 0)); 0 }`);
  await reglerHorloge(page, 1 / 23);
  await page.evaluer("dispatchEvent(new Event('focus'))");
  await marque("mardi");
});

test("a class that was off the web for an hour is back on the screen in the hall", async () => {
  const page = await ouvrir("/invite");
  await choisirPremier(page, "romotion");
  await page.evaluer(`{ const { ident } = Lecture;
    Lecture.ident = (element) => (window.retiree && element?.tagName === "RessourceInternet" ? 0 : ident(element)); 0 }`);
  for (const retiree of [true, true, false]) {
    await page.evaluer(`window.retiree = ${retiree}`);
    await avancer(page, 1 / 100);
    await page.evaluer("dispatchEvent(new Event('focus'))");
    await laisserRepondre(page);
    await page.trouver(retiree ? "[role=alert]" : ".emploi .cours");
  }
});

test("who has left a course open in his phone finds it there the next morning, as it is then", async () => {
  const page = await ouvrir("/etudiant", kTelephone);
  await choisirPremier(page, "romotion");
  await page.pointer("[data-cle=suivant]"); // that week is not over at the weekend
  await page.attendreCalme();
  await page.pointer(".cours");
  await page.trouver("dialog .quand");
  await page.evaluer("window.ouverte = document.querySelector('dialog'); window.lire = lireCours; 0");
  const passer = async (jours, lues) => {
    await page.evaluer(`lireCours = (...champs) => lire(...champs)${lues}; 0`);
    await avancer(page, jours);
    await revenir(page);
    await laisserRepondre(page);
    await page.attendreCalme();
  };
  await passer(1, "");
  assert.ok(await page.evaluer("ouverte.open"), "who reads it is not disturbed");
  const deplacer = "(cours) => ({ ...cours, contenus: { ...cours.contenus, [Contenu.salles]: 'Salle 99' } })";
  await passer(1 / 100, `.map(${deplacer})`);
  await page.trouver("dialog .definitions", "Salle 99");
  assert.equal(await page.compter("dialog"), 1);
  await passer(1 / 100, ".slice(0, 0)");
  await page.attendre("!document.querySelector('dialog, .cours')");
});

test("a course that is opened or closed while its week is read again stays so", async () => {
  const page = await ouvrir("/etudiant", kTelephone);
  await choisirPremier(page, "romotion");
  await page.attendreCalme();
  await detourner(
    page,
    `(nom, appeler) => nom === "FonctionEmploiDuTemps" && !window.repondre
      ? new Promise((repondre) => (window.repondre = repondre)).then(appeler)
      : appeler()`,
  );
  const relire = async (pendant) => {
    await avancer(page, 1 / 100);
    await page.evaluer("window.repondre = null; document.dispatchEvent(new Event('visibilitychange'))");
    await page.attendre("window.repondre");
    await pendant();
    await page.evaluer("repondre()");
    await page.attendre("!document.querySelector('.semaine[aria-busy]')");
    return page.compter("dialog");
  };
  assert.equal(await relire(() => page.evaluer("document.querySelector('.cours').click()")), 1);
  assert.equal(await relire(() => page.touche("Escape")), 0);
});

// Each answer takes so many milliseconds more, or none comes.
const ralentir = (page, latency, offline = false) =>
  page.commander("Network.emulateNetworkConditions", {
    offline,
    latency,
    downloadThroughput: -1,
    uploadThroughput: -1,
  });

test("while the next roll is on its way, the one before takes no absences in", async () => {
  const page = await enseignant(Vue.appel);
  await page.pointer(".seances-appel li:first-child a");
  await page.trouver(".eleves input");
  await page.attendreCalme();
  const absents = await page.compter(".eleves :checked");
  const [eleve, suivant] = [await page.point(".eleves label"), await page.point(".seances-appel li:last-child a")];
  await ralentir(page, 1000);
  await page.presser(suivant);
  await page.attendre("document.querySelector('main').ariaBusy");
  await page.presser(eleve);
  assert.equal(await page.compter(".eleves :checked"), absents);
  assert.equal(await page.compter("main[aria-busy]"), 1, "too late");
  await page.trouver(".seances-appel li:last-child [aria-current=true]");

  // Who closes a sheet by its cross has the keyboard at its course.
  await page.pointer(".tete button", "Fermer");
  await page.attendre("document.activeElement.closest('.seances-appel li:last-child')");
});

test("who goes back to his roll while a timetable is on its way finds the roll, and no window before it", async () => {
  const page = await enseignant(Vue.appel);
  await page.pointer(".seances-appel a");
  await page.trouver(".eleves input");
  await page.evaluer(`window.fenetres = 0;
    new MutationObserver(() => (fenetres += document.querySelectorAll("dialog").length))
      .observe(document.getElementById("div"), { childList: true })`);
  await ralentir(page, 500);
  await page.pointer(".vues a", "Emploi du temps");
  await page.trouver(".emploi");
  await page.evaluer("history.back()");
  await page.trouver(".eleves input");
  await laisserRepondre(page);
  assert.equal(await page.compter(".eleves"), 1);
  assert.equal(await page.evaluer("fenetres"), 0);
});

test("an open roll shows what a colleague has noted in it, unless something was entered meanwhile", async () => {
  const [page, collegue] = [await enseignant(Vue.appel), await enseignant(Vue.appel)];
  for (const feuille of [page, collegue]) {
    await revenirPendantUnCours(feuille);
    await feuille.pointer(".seances-appel li:last-child a");
    await feuille.trouver(".eleves input");
    await feuille.attendreCalme();
  }
  const eleve = await page.point(".eleves label:first-child");
  await collegue.pointer(".eleves label:last-child");
  await valider(collegue);
  const absents = await collegue.compter(".eleves :checked");
  await ralentir(page, 1000);
  await avancer(page, 1 / 100);
  await page.evaluer("dispatchEvent(new Event('focus'))");
  await page.presser(eleve);
  await ralentir(page, 0);
  await laisserRepondre(page);
  assert.equal(await page.compter(".eleves label:first-child :checked"), 1);

  await page.presser(eleve); // he was there
  await avancer(page, 1 / 100);
  await revenir(page);
  await page.attendre(`document.querySelectorAll(".eleves :checked").length === ${absents}`);
  assert.equal(await page.compter(".eleves label:first-child :focus"), 1);
});

test("who comes back to his roll and goes on at once is asked nothing more, and loses nothing", async () => {
  const page = await enseignant(Vue.appel);
  await revenirPendantUnCours(page);
  await page.pointer(".seances-appel a");
  await page.pointer(".eleves label:last-child");
  const revenirPour = async (selecteur) => {
    const point = await page.point(selecteur);
    await ralentir(page, 500);
    await avancer(page, 1 / 100);
    await page.evaluer("dispatchEvent(new Event('focus'))");
    await page.presser(point);
  };
  const lireAdresse = () => page.evaluer("location.hash");
  const adresse = await lireAdresse();
  await revenirPour(".seances-appel li:last-child a");
  await page.trouver("dialog button", "Annuler");
  assert.notEqual(await lireAdresse(), adresse);
  await laisserRepondre(page);
  await page.pointer("dialog button", "Annuler");
  await page.attendre(`location.hash === "${adresse}"`);

  await revenirPour(".validation .plein");
  await page.trouver(".etat", "Enregistrement");
  await laisserRepondre(page);
  assert.equal(await page.compter("dialog"), 0);
  assert.equal(await issue(page), "Votre saisie est enregistrée.");
});

test("the record of absences follows the rolls while it is open", async () => {
  const appel = await enseignant(Vue.appel);
  await appel.pointer(".seances-appel a");
  const nom = await appel.lire(".eleves label:not(:has(:checked))");
  const page = await ouvrir("/etudiant#o=4", kTelephone);
  await page.taper("[role=combobox]", nom);
  await page.pointer("[role=option]");
  await page.pointer(".vues a", "bsences");
  await page.trouver(".vues [aria-current]", "bsences");
  await page.attendreCalme();
  const avant = await page.compter("tbody tr");
  await appel.pointer(".eleves label", nom);
  assert.equal(await valider(appel), "Votre saisie est enregistrée.");
  await avancer(page, 1 / 100);
  await revenir(page);
  await page.attendre(`document.querySelectorAll("tbody tr").length > ${avant}`);
  await page.evaluer("window.lue = document.querySelector('tbody tr'); 0");
  await avancer(page, 1 / 100);
  await revenir(page);
  await laisserRepondre(page);
  assert.ok(await page.evaluer("lue.isConnected"), "who reads it is not disturbed");
});

test("where rooms are booked, days that are over are told from those to come", async () => {
  for (const vue of [Vue.reservation, Vue.sallesLibres]) {
    const page = await enseignant(vue);
    const aujourdhui = await page.evaluer("new Date().getDay() || 7");
    await avancer(page, (aujourdhui > 5 ? 17 : 10) - aujourdhui); // Wednesday of the week after the one that is shown
    await revenir(page);
    await page.trouver(".creneaux thead [aria-current=date]", "mer.");
    const libres = (jour) => page.compter(`.creneaux td:nth-child(${jour + 1}) .bouton:not(.genee, .sienne)`);
    assert.deepEqual([await libres(1), await libres(2)], [0, 0]);
    assert.ok((await libres(3)) + (await libres(4)) + (await libres(5)) > 0);
    await page.pointer(".creneaux td:nth-child(2) .bouton:enabled:not(.sienne)"); // to set things right
    assert.match(await page.lire(".quand"), /^lundi/);
    await verifier(page, `jours passes ${vue}`);
  }
});
