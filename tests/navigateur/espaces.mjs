// What visitors see, in a real browser, from the program and its demonstration school.
import assert from "node:assert/strict";
import { after, before, test } from "node:test";
import { ouvrirChromium } from "./chromium.mjs";
import { Site } from "./site.mjs";

const kTelephone = { largeur: 390, hauteur: 844, mobile: true };
const site = new Site();
let chromium;
const ouvrir = (chemin, ecran) => chromium.ouvrirPage(site.adresse + chemin, ecran);

before(async () => {
  await site.ouvrir();
  chromium = await ouvrirChromium();
});
after(async () => {
  await chromium?.fermer();
  await site.fermer();
});

// What holds on every page, whatever it shows.
async function verifier(page) {
  assert.deepEqual(page.erreurs, []);
  const { debordement, anonymes, illisibles } = await page.evaluer(`({
    debordement: document.documentElement.scrollWidth - innerWidth,
    anonymes: [...document.querySelectorAll("button, a, input, select")].filter((e) =>
      e.getClientRects().length > 0 && !(e.getAttribute("aria-label") || e.textContent.trim() || e.closest("label"))).map((e) => e.outerHTML),
    illisibles: [...document.querySelectorAll(".cours")].filter((cours) => {
      const enHexa = (c) => "#" + c.match(/\\d+/g).slice(0, 3).map((n) => Number(n).toString(16).padStart(2, "0")).join("");
      const style = getComputedStyle(cours);
      return contraste(enHexa(style.color), enHexa(style.backgroundColor)) < 4.5;
    }).length,
  })`);
  assert.ok(debordement <= 0, `${debordement} pixels too wide`);
  assert.deepEqual(anonymes, []);
  assert.equal(illisibles, 0);
}

// Opens the timetable of the first name of a tab.
async function choisirPremier(page, onglet) {
  await page.cliquer(".onglets a", onglet);
  await page.cliquer(".noms a");
  await page.attendre("document.querySelector('.cours')");
}

const semaine = (page) => page.evaluer("document.querySelector('.semaines select').value");

test("the home page leads to the open spaces, and is light", async () => {
  const page = await ouvrir("/", kTelephone);
  await page.attendre("document.querySelectorAll('.accueil a').length >= 3");
  await verifier(page);
  await page.cliquer(".accueil a", "tudiant");
  await page.attendre("document.querySelector('.onglets [aria-current]')");
  await verifier(page);
  assert.ok(page.octets < 150_000, `${page.octets} bytes`);
});

test("students find a class, go through the weeks and open a course", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await verifier(page);
  assert.ok(
    await page.evaluer(`[...document.querySelectorAll(".grille tbody th")].every((th) => th.scope === "row")
    && document.querySelectorAll(".grille thead th[scope=col]").length >= 5`),
  );

  const depart = Number(await semaine(page));
  await page.cliquer(".semaines .rond:last-child");
  await page.attendre(`new URLSearchParams(location.hash.slice(1)).get("s") === "${depart + 1}"`);
  assert.equal(Number(await semaine(page)), depart + 1);
  await page.evaluer("history.back()");
  await page.attendre(
    `document.querySelector(".semaines select").value === "${depart}" && document.querySelector(".cours")`,
  );

  const matiere = await page.evaluer("document.querySelector('.cours strong').textContent");
  await page.cliquer(".cours");
  await page.attendre(`document.querySelector("dialog[open] h2").textContent === ${JSON.stringify(matiere)}`);
  await page.touche("Escape");
  await page.attendre("!document.querySelector('dialog') && !location.hash.includes('c=')");
});

test("the sheet of a course leads to its teacher, and can be sent to others", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await page.cliquer(".cours");
  await page.attendre("document.querySelector('dialog dd a')");
  const adresse = await page.evaluer("location.pathname + location.hash");
  const nom = await page.evaluer("document.querySelector('dialog dd a').textContent");
  await page.cliquer("dialog dd a");
  await page.attendre(`document.querySelector("h1").textContent.includes(${JSON.stringify(nom)})`);
  assert.equal(await page.evaluer("document.querySelector('dialog')"), null);

  const autre = await ouvrir(adresse);
  await autre.attendre("document.querySelector('dialog[open]')");
  await autre.touche("Escape");
  await autre.attendre("!location.hash.includes('c=') && document.querySelector('.cours')");
});

test("phones show a list a day, with targets for fingers", async () => {
  const page = await ouvrir("/etudiant", kTelephone);
  await choisirPremier(page, "romotion");
  await verifier(page);
  assert.ok(await page.evaluer("document.querySelectorAll('.jour').length >= 5 && !document.querySelector('.grille')"));
  assert.deepEqual(
    await page.evaluer(`[...document.querySelectorAll("button, .onglets a, .suite a")]
    .filter((e) => e.offsetHeight && e.offsetHeight < 44).map((e) => e.outerHTML)`),
    [],
  );
});

test("the search proposes, the keyboard chooses", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  const nom = await page.evaluer("[...document.querySelectorAll('h1')].at(-1).textContent");
  await page.cliquer(".onglets a", "romotion");
  await page.attendre("document.querySelector('.noms')");
  await page.taper("[role=combobox]", nom.toLowerCase());
  await page.attendre("document.querySelector('[role=option][aria-selected=true]')");
  await page.touche("Enter");
  await page.attendre(
    `document.querySelector("h1").textContent === ${JSON.stringify(nom)} && document.querySelector(".cours")`,
  );
});

test("students and teachers have spaces for phones alone", async () => {
  const etudiants = await ouvrir("/mobile.etudiant", kTelephone);
  await etudiants.taper("[role=combobox]", "m");
  await etudiants.attendre("document.querySelector('[role=option]')");
  await etudiants.touche("Enter");
  await etudiants.attendre("document.querySelector('.cours')");
  await verifier(etudiants);
  const enseignants = await ouvrir("/mobile.enseignant", kTelephone);
  await entrer(enseignants);
  await verifier(enseignants);
});

test("other sites show the timetable of a teacher", async () => {
  const page = await ouvrir(`/krt?genre=ENSEIGNANT&identifiant=${site.identifiant}`);
  await page.attendre("document.querySelector('.cours') && document.querySelector('h1').textContent");
  await verifier(page);
  assert.equal(await page.evaluer("document.querySelector('[role=combobox]')"), null);
});

test("guests see rooms and classes", async () => {
  const page = await ouvrir("/invite");
  for (const onglet of ["alle", "romotion"]) await choisirPremier(page, onglet);
  await verifier(page);
});

// All sessions are lost.
async function redemarrer(page) {
  await page.attendreCalme();
  await site.arreter();
  await site.ouvrir();
}

async function connecter(page, motDePasse) {
  await page.taper("form [type=password]", motDePasse);
  await page.touche("Enter");
}

// Signs in, after an attempt with a wrong password if there is one.
async function entrer(page, fauxMotDePasse = "") {
  await page.taper("[role=combobox]", site.identifiant);
  await page.attendre("document.querySelector('[role=option]')");
  await page.touche("Enter");
  if (fauxMotDePasse) {
    await connecter(page, fauxMotDePasse);
    await page.attendre("document.querySelector('.erreur').textContent");
  }
  await connecter(page, site.motDePasse);
  await page.attendre("document.querySelector('.cours')");
}

test("teachers sign in with their password, and again after their session has gone", async () => {
  const page = await ouvrir("/enseignant");
  await entrer(page, `${site.motDePasse}x`);
  await verifier(page);
  for (const vue of ["but des cours", "Indisponibilit", "Programme", "Compte"]) {
    await page.cliquer(".lien", vue);
    await page.attendre("document.querySelector('.vue table, .vue ol, .vue form')");
    await verifier(page);
    await page.cliquer(".lien", "Emploi du temps");
    await page.attendre("document.querySelector('.cours')");
  }

  const depart = Number(await semaine(page));
  await redemarrer(page);
  await page.cliquer(".semaines .rond");
  await connecter(page, site.motDePasse);
  await page.attendre("!document.querySelector('dialog') && document.querySelector('.semaine:not([aria-busy]) > *')");
  assert.equal(Number(await semaine(page)), depart - 1);
  assert.deepEqual(page.erreurs, []);
});

test("visitors of open spaces never notice that their session has gone", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await redemarrer(page);
  await choisirPremier(page, "romotion");
  await verifier(page);
});

test("calendars can subscribe to what is shown", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await page.cliquer(".outils button");
  const adresse = await page.attendre("document.querySelector('dialog a[download]').href");
  // Older versions of Node do not read the raw deflate that browsers get.
  const agenda = await (await fetch(adresse, { headers: { "Accept-Encoding": "identity" } })).text();
  assert.match(agenda, /^BEGIN:VCALENDAR\r\n/);
  assert.ok(
    agenda.includes(`SUMMARY;LANGUAGE=fr:${await page.evaluer("document.querySelector('.cours strong').textContent")}`),
  );
});

test("a week is printed on one sheet", async () => {
  const page = await ouvrir("/etudiant", kTelephone);
  await choisirPremier(page, "romotion");
  await page.evaluer(
    "addEventListener('beforeprint', () => { window.papier = document.getElementById('impression').innerHTML; })",
  );
  const feuille = await page.imprimer();
  assert.match(await page.evaluer("window.papier"), /<table class="grille".*class="cours/s);
  assert.equal(feuille.toString("latin1").match(/\/Type\s*\/Page\b/g).length, 1);
});
