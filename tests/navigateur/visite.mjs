// What the tests in a browser share: one site and one browser a file, and what holds on every page.
// With PHOTOS=FOLDER each page that is verified under a name leaves its picture there.
import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { after, afterEach, before } from "node:test";
import { ouvrirChromium } from "./chromium.mjs";
import { Site } from "./site.mjs";

export const kEcran = { largeur: 1280, hauteur: 850 };
export const kTelephone = { largeur: 390, hauteur: 844, mobile: true };

// "outils/preparer test" puts it there.
const kAxe = readFileSync(new URL("../../build/npm/node_modules/axe-core/axe.min.js", import.meta.url), "utf8");

export let site;
let chromium;
export const ouvrir = (chemin, ecran = kEcran) => chromium.ouvrirPage(site.adresse + chemin, ecran);

// Each file begins with this.
export function preparer(reglages = {}) {
  site = new Site(reglages);
  before(async () => {
    await site.ouvrir();
    chromium = await ouvrirChromium();
  });
  afterEach(() => chromium.fermerPages());
  after(async () => {
    await chromium?.fermer();
    await site.fermer();
  });
}

// All sessions are lost.
export async function redemarrer(page) {
  await page.attendreCalme();
  await site.web.tuer();
  await site.ouvrirWeb();
  // The page may have been reading the next week ahead.
  page.erreurs = page.erreurs.filter((erreur) => !erreur.includes("net::ERR_"));
}

// Opens the timetable of the first name of a tab.
export async function choisirPremier(page, onglet) {
  await page.cliquer(".onglets a", onglet);
  await page.cliquer(".noms a");
  await page.attendre("document.querySelector('.cours')");
}

export async function verifier(page, nom = "") {
  await page.attendreCalme();
  const largeur = await page.evaluer("screen.width < 700 ? screen.width : innerWidth");
  if (nom && process.env.PHOTOS) {
    await page.photographier(join(process.env.PHOTOS, `${largeur} ${nom}.png`.replace(/[ ']/g, "_")));
  }
  assert.deepEqual(page.erreurs, [], nom);
  assert.equal(await page.compter(".panneau"), 0, nom);
  const debordants = await page.evaluer(`[document.documentElement, ...document.querySelectorAll("nav, dialog")]
    .filter((element) => element.scrollWidth > Math.min(element.clientWidth, ${largeur})).map((element) => element.tagName)`);
  assert.deepEqual(debordants, [], `${nom}: too wide`);
  if (!(await page.evaluer("'axe' in window"))) await page.evaluer(`${kAxe};0`);
  const violations =
    await page.evaluer(`axe.run({ resultTypes: ["violations"], preload: false }).then(({ violations }) =>
    violations.flatMap(({ id, nodes }) => nodes.slice(0, 3).map(({ html, failureSummary }) => [id, html, failureSummary])))`);
  assert.deepEqual(violations, [], nom);
}

// Moves the clock of an open page by so many days.
export const avancer = (page, jours) =>
  page.evaluer(`{ const avant = Date, ecart = ${jours * 24 * 3600 * 1000};
    Date = class extends avant {
      constructor(...champs) { super(...(champs.length > 0 ? champs : [avant.now() + ecart])); }
      static now() { return avant.now() + ecart; }
    }; 0 }`);

// `surAppel` is the text of a function that gets the name of each call, a function that makes it, and its form. What is
// only read has none.
export const detourner = (page, surAppel) =>
  page.evaluer(`{ const vrai = fetch; fetch = (chemin, options) => options
    ? (${surAppel})(options.body.get("nomdefonction"), () => vrai(chemin, options), options.body)
    : vrai(chemin); 0 }`);

export async function connecter(page, motDePasse) {
  await page.taper(".connexion [type=password]", motDePasse);
  await page.touche("Enter");
}

// Signs in, after an attempt with a wrong password if there is one.
export async function entrer(page, fauxMotDePasse = "") {
  await page.taper("[role=combobox]", site.identifiant);
  await page.pointer("[role=option]");
  if (fauxMotDePasse) {
    await connecter(page, fauxMotDePasse);
    await page.attendre("document.querySelector('.erreur').textContent");
  }
  await connecter(page, site.motDePasse);
  await page.trouver(".emploi, .vue");
  await page.attendreCalme();
}

// The demonstration teacher in a browser of his own, at the view that this part of an address names.
export async function enseignant(vue, ecran = kEcran) {
  const page = await ouvrir(`/enseignant#${vue}`, ecran);
  await entrer(page);
  return page;
}

export const Vue = {
  compte: "o=0&v=1",
  indisponibilites: "o=0&v=6",
  programmes: "o=0&v=10",
  appel: "o=0&v=13",
  reservation: "o=7&v=8",
  sallesLibres: "o=5&v=12",
  demandes: "o=7&v=9",
};

// The part of an address that leads to a week, also to one that is over: it was chosen since.
export const choisie = (semaine) => `j=99999&s=${semaine}`;

// Answers what the page says once it knows the outcome of its entry.
export const issue = (page) => page.lire(".etat:is(.bon, .mauvais)");

export async function valider(page) {
  await page.pointer(".validation .plein");
  return issue(page);
}

export async function validerAuClavier(page) {
  await page.actionner(".validation .plein");
  return issue(page);
}

// Fills the booking form with the first slot and room that are free. Answers when that is.
export async function demanderUneSalle(page, commentaire) {
  const libres = ".creneaux .bouton:not(.genee, .sienne)";
  await page.attendreCalme(); // until then all slots of a new week look free
  const places = await page.evaluer(`[...document.querySelectorAll("${libres}")].map(({ dataset }) => dataset.cle)`);
  for (const place of places) {
    await page.pointer(`[data-cle="${place}"]`);
    await page.attendreCalme();
    assert.equal(await page.compter(".obstacles"), 0, "shown as free");
    const salle = (rang) => `.salles label:nth-child(${rang})`;
    for (let rang = 1; (await page.compter(salle(rang))) > 0; rang++) {
      await page.pointer(salle(rang));
      await page.attendreCalme();
      if ((await page.compter(".obstacles")) === 0) {
        await page.taper(".reservation textarea", commentaire);
        return page.lire(".reservation .quand");
      }
      // It is too far from the course before, or from the next one.
      await page.pointer(".salles :checked");
      await page.attendreCalme();
    }
  }
  throw new Error("No slot has a room that can be reached");
}
