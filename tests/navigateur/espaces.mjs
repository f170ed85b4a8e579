// What visitors see, in a real browser, from the program and its demonstration school.
import assert from "node:assert/strict";
import { readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { test } from "node:test";
import { patienter } from "./site.mjs";
import {
  avancer,
  choisirPremier,
  connecter,
  detourner,
  enseignant,
  entrer,
  issue,
  kEcran,
  kTelephone,
  ouvrir,
  preparer,
  redemarrer,
  site,
  valider,
  verifier,
  Vue,
} from "./visite.mjs";

// Other sites may show the timetables of teachers.
preparer({ web: "<INTEGRERLESKRTPOURLESENSEIGNANTS>1</INTEGRERLESKRTPOURLESENSEIGNANTS>" });

const semaine = (page) => page.evaluer("document.querySelector('.semaines select').value");

test("the home page leads to the open spaces", async () => {
  const page = await ouvrir("/", kTelephone);
  await page.attendre("document.querySelectorAll('.accueil a').length >= 3");
  await verifier(page, "accueil");
  await page.cliquer(".accueil a", "tudiant");
  await page.attendre("document.querySelector('.onglets [aria-current]')");
});

test("the first page of each space is light, also for a teacher who signs in", async (t) => {
  for (const [chemin, arriver] of [
    ["/", (page) => page.trouver(".accueil a")],
    ["/etudiant", (page) => choisirPremier(page, "romotion")],
    ["/enseignant", entrer],
  ]) {
    const page = await ouvrir(chemin, kTelephone);
    await arriver(page);
    await page.attendreCalme();
    t.diagnostic(`${chemin}: ${page.octets} bytes`);
    assert.ok(page.octets < 100_000, `${chemin}: ${page.octets} bytes`);
  }
});

test("students and guests begin at the classes, with the search ready", async () => {
  for (const chemin of ["/etudiant", "/invite"]) {
    const page = await ouvrir(chemin);
    await page.trouver(".noms a");
    assert.equal(await page.lire(".onglets [aria-current]"), "Promotions");
    assert.equal(await page.evaluer("document.activeElement.role"), "combobox");
  }
});

test("a school that has chosen no look sees ours", async () => {
  const variables = (elements) => `${elements}.flatMap(({ style }) => [...style].filter((nom) => nom.startsWith("--"))
    .map((nom) => nom + style.getPropertyValue(nom)))`;
  for (const chemin of ["/enseignant", "/etudiant", "/invite", "/mobile.enseignant", "/mobile.etudiant"]) {
    const page = await ouvrir(chemin);
    await page.trouver("h1");
    const [teinte, accent, ...autres] = await page.evaluer(variables("[document.documentElement]"));
    assert.match(teinte + accent, /^--teinte#.*--accent#/);
    assert.deepEqual(autres, ["--taille-nom1"], chemin);
    const aPart = "GEspace.reglages.then((racine) => Lecture.enfants(racine, 'Ressource').some(estGrilleAPart))";
    assert.equal(await page.evaluer(aPart), false, "courses are asked for once");
  }
  const accueil = await ouvrir("/");
  await accueil.trouver(".accueil a");
  const tailles = await accueil.evaluer(variables("[...document.querySelectorAll('header, li')]"));
  const proportions = new Set(tailles.filter((taille) => !taille.includes("#")));
  assert.deepEqual([...proportions].sort(), ["--hauteur1", "--longueur1", "--nom1"]);
});

// Goes through the tabs and the sub-tabs of a space, with the first name where one must be chosen.
async function visiterTout(page, espace) {
  const textes = (selecteur) =>
    page.evaluer(`[...document.querySelectorAll("${selecteur}")].map((lien) => lien.textContent.trim())`);
  await page.trouver(".onglets [aria-current]");
  for (const onglet of await textes(".onglets a")) {
    await page.cliquer(".onglets a", onglet);
    await page.trouver(".onglets [aria-current]", onglet);
    await page.attendreCalme();
    if (await page.compter(".choix")) {
      await verifier(page, `${espace} ${onglet}`);
      await page.taper("[role=combobox]", "*");
      await page.pointer("[role=option]");
      await page.trouver(".emploi");
    }
    const vues = await textes(".vues a");
    if (vues.length === 0) await verifier(page, `${espace} ${onglet} seul`);
    for (const vue of vues) {
      await page.cliquer(".vues a", vue);
      await page.trouver(".vues [aria-current]", vue);
      await verifier(page, `${espace} ${onglet} ${vue}`);
      assert.deepEqual(await textes(".vues a"), vues);
    }
  }
}

for (const ecran of [kEcran, kTelephone]) {
  test(`every tab of every space is in order, ${ecran.largeur} pixels wide`, async () => {
    await visiterTout(await ouvrir("/etudiant", ecran), "etudiant");
    await visiterTout(await ouvrir("/invite", { ...ecran, sombre: true }), "invite");
    const page = await ouvrir("/enseignant", ecran);
    await page.trouver(".connexion");
    await verifier(page, "connexion");
    await entrer(page);
    await visiterTout(page, "enseignant");
  });
}

test("the page of what is not published has a title and a language", async () => {
  await verifier(await ouvrir("/enseignant?identifiant=inconnu"), "non publie");
});

test("a whole day fits the window, with hours of one height", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await page.attendreCalme();
  const hauteurs = await page.evaluer(
    `[...document.querySelectorAll(".grille tbody tr")].map((tr) => tr.offsetHeight)`,
  );
  assert.ok(Math.max(...hauteurs) - Math.min(...hauteurs) <= 1, String(hauteurs));
  assert.ok(await page.evaluer("document.querySelector('.grille').getBoundingClientRect().bottom <= innerHeight"));
});

// Those of these texts that do not stand in their course as a whole, or below the sign of its documents.
const coupes = (page, selecteur) =>
  page.evaluer(`[...document.querySelectorAll("${selecteur}")].filter((texte) => {
    const portee = new Range();
    portee.selectNodeContents(texte);
    const cours = texte.closest(".cours");
    const [lui, bords, signe] = [portee, cours, cours.querySelector(".icone")].map((e) => e?.getBoundingClientRect());
    const milieu = (lui.top + lui.bottom) / 2;
    const estCouvert = lui.right > signe?.left && milieu > signe.top && milieu < signe.bottom;
    return lui.bottom > bords.bottom || lui.right > bords.right || estCouvert;
  }).map(({ textContent }) => textContent)`);

test("on a laptop courses beside each other say for which group they are", async () => {
  const page = await ouvrir("/etudiant", { largeur: 1200, hauteur: 600 });
  await page.evaluer("lireProgrammes = () => [{ documents: [{}] }]; 0");
  await choisirPremier(page, "romotion");
  await page.trouver(".serre .detail", "TD");
  const textes = await coupes(page, ".serre .detail");
  assert.deepEqual(textes.filter((texte) => texte.includes("TD")), []);
});

test("the same courses are a grid, a list or a planning, and a filter takes those of the TDs away", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  const nombre = await page.compter(".grille .cours");
  for (const [forme, cours] of [
    ["liste", ".jours .cours"],
    ["planning", ".planning > :first-child .cours"],
  ]) {
    await page.cliquer(".formes button", forme);
    await page.trouver(cours);
    assert.equal(await page.compter(cours), nombre);
    await verifier(page, forme);
  }
  await page.cliquer(".planning > :last-child .cours");
  await page.trouver("dialog .quand");
  await page.touche("Escape");
  await page.attendre("!location.hash.includes('c=')");

  await page.cliquer(".formes button", "grille");
  await page.trouver(".grille .cours", "TD1");
  await page.cliquer(".outils button", "Cours affichés");
  await page.cliquer("dialog label", "Masquer les cours de TD");
  await page.attendre("!document.querySelector('.grille').textContent.includes('TD1')");
  await verifier(page, "filtres");
  assert.ok((await page.compter(".grille .cours")) > 0);
});

test("a course tells all its sessions", async () => {
  for (const ecran of [kEcran, kTelephone]) {
    const page = await ouvrir("/etudiant", ecran);
    await choisirPremier(page, "romotion");
    await page.cliquer(".cours");
    await page.cliquer("dialog summary");
    const annonce = await page.lire(".seances .note");
    assert.equal(annonce, `${await page.compter(".seances li")} séances`);
    assert.equal(await page.compter(".seances [aria-current]"), 1);
    await verifier(page, "seances");
  }
});

test("students find a class, go through the weeks and open a course", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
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
  // Whoever keeps the address of the present week wants the one that is present then.
  for (const [pas, nommee] of [
    ["suivant", true],
    ["precedent", false],
  ]) {
    await page.cliquer(`.semaines [data-cle=${pas}]`);
    await page.attendre(`location.hash.includes("s=") === ${nommee}`);
  }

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
    await page.evaluer(`[...document.querySelectorAll("button, .onglets a, .vues a")]
    .filter((e) => e.offsetHeight && e.offsetHeight < 44).map((e) => e.outerHTML)`),
    [],
  );
});

test("a phone names a holiday, also where courses were placed before", async () => {
  const page = await ouvrir("/etudiant", kTelephone);
  await page.evaluer("Annee.prototype.estFerie = () => true; 0");
  await choisirPremier(page, "romotion");
  assert.match(await page.lire(".jour:has(.cours) h2"), / Férié$/);
  await verifier(page, "feries");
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

test("the search lists all for a star, and says when it finds nobody", async () => {
  const page = await ouvrir("/etudiant#o=4");
  await page.taper("[role=combobox]", "zzz");
  assert.equal(await page.lire(".recherche .note", "Aucun"), "Aucun résultat pour ce nom.");
  await verifier(page, "recherche vaine");
  await page.taper("[role=combobox]", "*");
  await page.trouver("[role=option]");
  const premiers = await page.compter("[role=option]");
  await page.touche("ArrowUp");
  assert.ok((await page.compter("[role=option]")) > premiers);
  assert.equal(await page.compter("[role=option]:last-child[aria-selected=true]"), 1);
});

test("a proposal stays under the mouse or the finger until that lets go, whatever is typed", async () => {
  for (const ecran of [kEcran, kTelephone]) {
    const page = await ouvrir("/etudiant", ecran);
    await page.taper("[role=combobox]", "*");
    const nom = await page.lire("[role=option]:last-child");
    await page.attendreCalme();
    const point = await page.point("[role=option]:last-child");
    const souris = (type) =>
      page.commander("Input.dispatchMouseEvent", { type, ...point, button: "left", clickCount: 1 });
    const doigt = (type, touchPoints) => page.commander("Input.dispatchTouchEvent", { type, touchPoints });
    await (ecran === kEcran ? souris("mousePressed") : doigt("touchStart", [point]));
    await page.ecrire("zzz");
    await page.attendreCalme();
    await (ecran === kEcran ? souris("mouseReleased") : doigt("touchEnd", []));
    await page.trouver("h1", nom);
  }
});

test("a proposal that was pressed and never released keeps nobody from searching", async () => {
  const page = await ouvrir("/etudiant");
  await page.taper("[role=combobox]", "*");
  await page.pointer(".recherche .champ");
  const point = await page.point("[role=option]");
  await page.commander("Input.dispatchMouseEvent", { type: "mousePressed", ...point, button: "left", clickCount: 1 });
  await page.evaluer("document.activeElement.blur()"); // as when another window comes to the front
  await page.evaluer("document.querySelector('[role=combobox]').focus()");
  await page.ecrire("zzz");
  await page.trouver(".recherche .note", "Aucun résultat");
});

test("the year shows the weeks that have courses, and an empty week leads to one of them", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await page.cliquer(".presence button:last-child:not(.occupee)");
  await page.trouver(".vide button", "Voir la semaine");
  await verifier(page, "semaine vide");
  await page.cliquer(".vide button");
  await page.trouver(".cours");
  assert.equal(await page.lire(".semaines small"), `Semaine ${await page.lire(".occupee[aria-pressed=true]")}`);
});

test("a student has a way to his class and his groups", async () => {
  const page = await ouvrir("/etudiant#o=4");
  await page.taper("[role=combobox]", "carvalho");
  await page.pointer("[role=option]");
  await page.trouver(".groupes option", "TD");
  await page.choisir(".groupes", "TD");
  await page.trouver("h1", "TD");
  assert.equal(await page.lire(".onglets [aria-current]"), "Promotions");
});

test("the beginning of a subject unfolds to its sessions", async () => {
  const page = await ouvrir("/etudiant", kTelephone);
  await choisirPremier(page, "romotion");
  await page.cliquer(".vues a", "Début des cours");
  const nombre = parseInt(await page.evaluer(`${await page.trouver(".tableau tbody td:last-child")}.firstChild.data`));
  await page.cliquer("tbody button");
  await verifier(page, "seances de matiere");
  assert.ok(nombre > 1);
  assert.equal(await page.compter("dialog li"), nombre);
});

test("a timetable is whole again for who comes back before the next view is there", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await page.attendreCalme();
  await detourner(page, "() => new Promise(() => {})");
  await page.cliquer(".vues a", "Début des cours");
  await page.trouver("main[aria-busy]");
  await page.evaluer("history.back()");
  await page.attendreCalme();
  assert.equal(await page.lire(".vues [aria-current]"), "Emploi du temps");
});

test("a window stays open after a double click, and an address that names nobody leads to the search", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await page.pointer(".grille td:nth-child(2) .cours", "", 2);
  assert.equal(await page.compter("dialog[open]"), 1);
  for (const ressource of ["<img src=x>", "0-1", "9-1"]) {
    await (await ouvrir(`/etudiant#o=3&r=${ressource}`)).trouver(".noms a");
  }
});

test("students and teachers have spaces for phones alone", async () => {
  const etudiants = await ouvrir("/mobile.etudiant", kTelephone);
  await etudiants.taper("[role=combobox]", "m");
  await etudiants.attendre("document.querySelector('[role=option]')");
  await etudiants.touche("Enter");
  await etudiants.attendre("document.querySelector('.cours')");
  await verifier(etudiants, "mobile etudiant");
  const enseignants = await ouvrir("/mobile.enseignant", kTelephone);
  await entrer(enseignants);
  await verifier(enseignants, "mobile enseignant");
});

test("the portal opens the page of a student at the sub-tab that it names", async () => {
  const page = await ouvrir("/etudiant#o=4");
  await page.taper("[role=combobox]", "m");
  await page.pointer("[role=option]");
  const ident = await page.attendre("/r=2-(\\d+)/.exec(location.hash)[1]");
  await page.attendreCalme();
  await page.evaluer(`history.replaceState(null, "", "#"); div.replaceChildren(); Start(1, 0, 4, 11, ${ident}, 0, 0)`);
  await page.trouver(".vue .tableau");
  assert.equal(await page.lire(".vues [aria-current]"), "Début des cours");
});

test("other sites show the timetable of a teacher", async () => {
  const page = await ouvrir(`/krt?genre=ENSEIGNANT&identifiant=${site.identifiant}`);
  await page.attendre("document.querySelector('.cours') && document.querySelector('h1').textContent");
  await verifier(page);
  assert.equal(await page.lire("h1"), "M. Martin Lucas");
  assert.equal(await page.evaluer("document.querySelector('[role=combobox]')"), null);
});

test("teachers sign in with their password, and again after their session has gone", async () => {
  const page = await ouvrir("/enseignant");
  await entrer(page, `${site.motDePasse}x`);
  await verifier(page);

  const depart = Number(await semaine(page));
  await redemarrer(page);
  await page.cliquer(".semaines .rond");
  await connecter(page, site.motDePasse);
  await page.attendre("!document.querySelector('dialog') && document.querySelector('.semaine:not([aria-busy]) > *')");
  assert.equal(Number(await semaine(page)), depart - 1);
  assert.deepEqual(page.erreurs, []);
});

test("on a phone a teacher signs in with three touches and his password, and once for each tab", async () => {
  const page = await ouvrir("/", kTelephone);
  await page.pointer(".accueil a", "nseignant");
  await page.pointer("[role=combobox]");
  await page.ecrire(site.identifiant);
  await page.pointer("[role=option]");
  await page.trouver("[type=password]:focus");
  await page.ecrire(site.motDePasse);
  await page.touche("Enter");
  await page.trouver(".emploi");

  // Phones load the pages again that they dropped.
  const vue = "o=0&v=13";
  await page.evaluer(`location.hash = "${vue}"`);
  await page.trouver(".seances-appel");
  assert.ok(!(await page.evaluer("JSON.stringify(sessionStorage)")).includes(site.motDePasse));
  await page.commander("Page.reload");
  await page.trouver("[type=password]:focus");
  await page.ecrire(site.motDePasse);
  await page.touche("Enter");
  await page.trouver(".seances-appel");

  await page.pointer(".sortie button");
  await page.trouver(".connexion");
  assert.equal(await page.attendre("document.activeElement.role"), "combobox");
  assert.equal(await page.evaluer("document.activeElement.value"), "");
});

test("people are found under the name that the site gives them, in any order", async () => {
  const page = await ouvrir("/enseignant");
  await entrer(page);
  const nom = await page.lire(".utilisateur");
  for (const saisi of [nom, nom.split(" ").reverse().join(" ")]) {
    const autre = await ouvrir("/enseignant");
    // As a password manager fills the form: nobody is tried whom the visitor has not named.
    await autre.pointer("[role=combobox]");
    await autre.ecrire(saisi);
    await connecter(autre, site.motDePasse);
    assert.match(await autre.lire(".erreur", "Sélectionnez"), /votre nom dans la liste/);
    await autre.pointer("[role=option]");
    await autre.touche("Enter");
    await autre.trouver(".emploi");
  }

  const etudiants = await ouvrir("/etudiant#o=4");
  await etudiants.taper("[role=combobox]", "martin");
  const eleve = await etudiants.lire("[role=option]", " ");
  // Dates of birth are for those whose first name does not suffice.
  assert.doesNotMatch(eleve, /\d/);
  const [lucas, autreLucas, anne] = ["Lucas (01/02/2007)", "Lucas (03/04/2008)", "Anne (05/06/2009)"];
  assert.deepEqual(
    await etudiants.evaluer(`{ const eleves = ${JSON.stringify([lucas, autreLucas, anne].map((nom) => ({ nom })))};
      cacherNaissances(eleves); eleves.map(({ nom }) => nom); }`),
    [lucas, autreLucas, "Anne"],
  );
  // The server asks for the very letter.
  const lister = `async (lettre) => lettre === "é" ? [{ nom: "Émery" }] : []`;
  assert.equal(await etudiants.evaluer(`chercherParNom("emery", false, ${lister}).then(([{ nom }]) => nom)`), "Émery");
  // An accent may be all that tells two apart who sign in.
  const noms = JSON.stringify(["Lefevre", "Lefèvre", "Morel Luc", "Morel Lucie"].map((nom) => ({ nom })));
  const attendus = { Lefèvre: "Lefèvre", LEFÈVRE: null, lefevre: null, "luc morel": "Morel Luc" };
  for (const [saisi, lui] of Object.entries(attendus)) {
    assert.equal(await etudiants.evaluer(`seulDeCeNom(${noms}, "${saisi}")?.nom ?? null`), lui, saisi);
  }
  await etudiants.taper("[role=combobox]", eleve.split(" ").reverse().join(" "));
  await etudiants.pointer("[role=option]", eleve);
  await etudiants.trouver("h1", eleve);
});

for (const [qui, onglet, nom] of [
  ["brothers and sisters", 4, "martin"],
  ["teachers of one name", 2, "bernard"],
]) {
  test(`${qui} have their first names also for who comes by a bookmark, and on paper`, async () => {
    const page = await ouvrir(`/etudiant#o=${onglet}`);
    await page.taper("[role=combobox]", nom);
    const voulu = await page.lire("[role=option]", " ");
    await page.pointer("[role=option]", voulu);
    await page.trouver("h1", voulu);
    const favori = await ouvrir(await page.evaluer("location.pathname + location.hash"));
    await favori.trouver("h1", voulu);
    await favori.evaluer("dispatchEvent(new Event('beforeprint'))");
    assert.equal(await favori.lire("#impression h1"), voulu);
  });
}

test("the keyboard stays within reach of what it has pressed, whatever becomes of that", async () => {
  const page = await ouvrir("/etudiant#o=3&s=51");
  const actif = () => page.evaluer("document.activeElement.dataset.cle ?? document.activeElement.className");
  const couper = (fonction) =>
    detourner(page, `(nom, appeler) => nom === "${fonction}" ? Promise.reject(new TypeError()) : appeler()`);
  await page.actionner(".noms a");
  await page.trouver(".vide");
  await page.actionner("[data-cle=suivant]");
  await page.trouver("[data-cle=suivant][aria-disabled]");
  assert.equal(await actif(), "suivant"); // the last week of the year

  await couper("FonctionEmploiDuTemps");
  await page.evaluer("location.hash = location.hash.replace(/s=\\d+/, '')");
  await page.actionner(".panneau button");
  await page.trouver(".panneau button");
  await page.attendreCalme();
  assert.equal(await actif(), "semaine"); // where the answer is told

  await page.aller(`${site.adresse}/enseignant#${Vue.appel}`);
  await couper("FonctionConfirmationIdentification");
  await page.trouver("[role=combobox]:focus");
  await page.ecrire(site.identifiant);
  await page.trouver("[role=option]");
  await page.touche("Enter");
  await page.trouver("[type=password]:focus");
  await page.ecrire(site.motDePasse);
  await page.actionner(".connexion button");
  await page.trouver(".erreur", "ne répond pas");
  assert.match(await actif(), /^bouton/);

  await page.evaluer("location.reload()");
  await entrer(page);
  await page.actionner(".seances-appel a");
  await page.trouver(".eleves");
  const cours = await actif();
  for (const _ of ["its cross", "the first student"]) await page.touche("Tab");
  assert.ok(await page.evaluer("document.activeElement.matches('.eleves input')"));
  await page.actionner(".tete button");
  await page.trouver(".vide");
  assert.equal(await actif(), cours);
  assert.ok(await page.evaluer("document.activeElement.matches('.seances-appel a')"));
});

test("the address of a class that is gone says so, and leads to the others", async () => {
  const page = await ouvrir("/etudiant#o=3&r=1-999999");
  assert.match(await page.lire("[role=alert]"), /n'existe plus/);
  await verifier(page, "promotion disparue");
  await page.pointer(".noms a");
  await page.trouver(".cours");
  assert.equal(await page.compter("[role=alert]"), 0);

  // Nor is it said on another page, to somebody who goes on before the others are there.
  const presse = await ouvrir("/etudiant#o=4");
  await presse.trouver("h1", "tudiants");
  await detourner(presse, "(nom, appeler) => nom.includes('Liste') ? new Promise(() => {}) : appeler()");
  await presse.evaluer("location.hash = 'o=3&r=1-999999'");
  await presse.trouver("main[aria-busy]");
  await presse.cliquer(".onglets a", "tudiants");
  await presse.trouver("main:not([aria-busy]) h1", "tudiants");
  assert.equal(await presse.compter("[role=alert]"), 0);
});

test("Enter takes the first proposal for what was typed, also when that is still on its way", async () => {
  const page = await ouvrir("/etudiant#o=4");
  await page.taper("[role=combobox]", "m");
  await page.trouver("[role=option]");
  await detourner(page, "async (nom, appeler) => (await new Promise((partir) => (window.partir = partir)), appeler())");
  await page.taper("[role=combobox]", "carvalho");
  await page.touche("Enter");
  await page.evaluer("partir(); fetch = () => new Promise(() => {})");
  await page.trouver("h1", "Carvalho");
});

test("visitors of open spaces never notice that their session has gone", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await redemarrer(page);
  await choisirPremier(page, "romotion");
  await verifier(page);
});

test("who changes his address never notices, also between his name and his password", async () => {
  const page = await ouvrir("/enseignant");
  // As the proxy before the site says it.
  const changer = (adresse) =>
    page.commander("Network.setExtraHTTPHeaders", { headers: { "X-Forwarded-For": adresse } });
  await changer("192.0.2.1");
  await page.taper("[role=combobox]", site.identifiant);
  await page.trouver("[role=option]");
  await page.touche("Enter");
  await changer("2001:db8::1");
  await connecter(page, site.motDePasse);
  await page.trouver(".emploi, .vue");
  await changer("192.0.2.2");
  await choisirPremier(page, "romotion");
  await verifier(page);
});

test("calendars can subscribe to what is shown", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await page.cliquer(".outils button", "agenda");
  const lireAgenda = async () => {
    const adresse = await page.attendre("document.querySelector('dialog a[download]').href");
    const agenda = await (await site.demander(adresse)).text();
    return { agenda, debuts: agenda.match(/^DTSTART:\S+/gm) };
  };
  const annee = await lireAgenda();
  assert.ok(annee.agenda.includes(`SUMMARY;LANGUAGE=fr:${await page.lire(".cours strong")}`));
  assert.ok(!annee.debuts[0].endsWith("Z"));

  await page.cliquer("dialog label", "semaines sélectionnées");
  await page.cliquer("dialog label", "fuseau horaire");
  const { debuts } = await lireAgenda();
  assert.equal(debuts.length, await page.compter(".grille .cours"));
  assert.ok(debuts.every((debut) => debut.endsWith("Z")));
  await verifier(page, "agenda");
});

test("a touch on the address of a calendar copies it, and says so", async () => {
  for (const [ecran, toucher] of [
    [kEcran, (page) => page.pointer(".adresse")],
    [kEcran, (page) => page.actionner(".adresse")],
    [kTelephone, (page) => page.pointer(".adresse")],
  ]) {
    const page = await ouvrir("/etudiant", ecran);
    await choisirPremier(page, "romotion");
    await page.pointer(".outils button", "agenda");
    await toucher(page);
    assert.match(await page.lire("dialog [role=status]", "dresse"), /^Adresse copiée/);
    const adresse = await page.lire(".adresse");
    assert.equal(await page.evaluer("String(getSelection())"), adresse);
    await page.evaluer("document.querySelector('dialog').close()");
    await page.cliquer(".onglets a", "tudiants");
    await page.trouver("[role=combobox]:focus");
    await page.commander("Input.dispatchKeyEvent", { type: "keyDown", key: "v", commands: ["paste"] });
    assert.equal(await page.evaluer("document.activeElement.value"), adresse);
  }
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

  const titre = () =>
    page.evaluer("dispatchEvent(new Event('beforeprint')), document.querySelector('#impression p').textContent");
  const avant = await titre();
  await detourner(page, "() => new Promise(() => {})");
  await page.choisir(".semaines", "juin");
  await page.trouver(".semaine[aria-busy]");
  assert.equal(await titre(), avant, "above the courses of that week");
});

test("a week of more than nine months ago tells its year, also on paper, and once", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await avancer(page, 300);
  await page.choisir(".semaines", ""); // the first one
  await page.attendreCalme();
  const [, an] = /(\d{4})$/.exec(await page.lire(".semaines option"));
  await page.evaluer("dispatchEvent(new Event('beforeprint'))");
  assert.deepEqual((await page.lire("#impression p")).match(/\d{4}/g), [an]);
});

test("what is chosen is told by the visitor's own colours", async () => {
  const page = await enseignant("o=0&v=0");
  await page.commander("Emulation.setEmulatedMedia", { features: [{ name: "forced-colors", value: "active" }] });
  const fond = (selecteur) => page.evaluer(`getComputedStyle(document.querySelector("${selecteur}")).backgroundColor`);
  for (const [element, choisi] of [
    [".onglets a", "[aria-current]"],
    [".vues a", "[aria-current]"],
    [".formes button", "[aria-pressed=true]"],
    [".presence button", "[aria-pressed=true]"],
  ]) {
    assert.notEqual(await fond(element + choisi), await fond(`${element}:not(${choisi})`), element);
  }
  await page.pointer(".onglets a", "demandes");
  await page.pointer(".creneaux .bouton:not(.genee, .sienne)");
  await page.trouver(".choisie");
  assert.notEqual(await fond(".creneaux .choisie"), await fond(".creneaux .bouton:not(.choisie)"));
});

test("a phone is wide enough for a subject without blanks", async () => {
  const page = await ouvrir("/etudiant", kTelephone);
  await choisirPremier(page, "romotion");
  await page.evaluer(`document.querySelector(".cours strong").textContent = "Anticonstitutionnellement".repeat(4)`);
  await verifier(page, "matiere longue");
  await page.pointer(".cours");
  await page.evaluer(`document.querySelector("dialog h2").textContent = "Anticonstitutionnellement".repeat(4)`);
  await page.pointer("dialog summary");
  await page.evaluer(`${await page.trouver("dialog ol span:last-child")}.textContent = "https://" + "reunion".repeat(9)`);
  await verifier(page, "fiche de matiere longue");
});

test("no form is wider than the smallest phone where letters are large", async () => {
  const page = await enseignant(Vue.compte, { ...kTelephone, largeur: 320 });
  await page.commander("Page.setFontSizes", { fontSizes: { standard: 21 } });
  for (const [nom, vue] of Object.entries(Vue)) {
    await page.evaluer(`location.hash = "${vue}"`);
    await page.attendre(`${await page.trouver(".vues [aria-current]")}.hash === "#${vue}"`);
    await verifier(page, `grandes lettres ${nom}`);
  }
});

test("a finger hits the hours of a room where letters are large", async () => {
  const page = await enseignant(Vue.reservation);
  await page.commander("Page.setFontSizes", { fontSizes: { standard: 24 } });
  const largeurs = await page.evaluer(`[...document.querySelectorAll(".creneaux .bouton")].map((e) => e.offsetWidth)`);
  assert.ok(Math.min(...largeurs) >= 44, String(largeurs));
});

test("a free room leads to its booking, and without a room the school chooses", async () => {
  const page = await enseignant(Vue.sallesLibres, kTelephone);
  const choisir = async () => {
    await page.pointer(".libres tr:nth-child(3) .bouton:enabled"); // this teacher has no course then
    const [quand, salle] = [await page.lire("dialog .quand"), await page.lire("dialog .salles a")];
    await page.pointer("dialog .salles a");
    assert.equal(await page.lire(".reservation .quand"), quand);
    assert.equal(await page.lire(".etat"), `${salle}, ${quand}`);
    assert.ok(await page.point(".validation button", "Réserver"), "its button needs scrolling");
    return salle;
  };
  await choisir();
  // Who only looks at rooms has entered nothing that he could lose.
  await page.evaluer("history.back()");
  const salle = await choisir();
  assert.ok((await page.lire(".salles label:has(:checked)")).startsWith(salle));
  assert.doesNotMatch(await page.lire(".reservation"), /attribuera/);
  await page.pointer(".salles :checked");
  await page.trouver(".reservation .note", "l'établissement attribuera une salle");
  await verifier(page, "salle libre");
  assert.equal(await valider(page), "Votre demande est enregistrée.");
});

test("a request is moved once, though an older list still shows it", async () => {
  const [page, ancienne] = [await enseignant(Vue.demandes, kTelephone), await enseignant(Vue.demandes)];
  const quand = await page.lire("article:has(button) h2");
  await page.pointer("article button", "Déplacer");
  assert.ok((await page.lire(".etat", ",")).endsWith(quand));
  assert.ok(await page.point(".validation button", "Déplacer"), "its button needs scrolling");
  for (const bouton of ["Annuler", "Déplacer"]) {
    await page.pointer(".creneaux .bouton:not(.genee, .sienne, .choisie)");
    await page.pointer(".validation button", bouton);
    if (bouton === "Annuler") await page.cliquer("dialog form button", "Oui");
  }
  assert.equal(await issue(page), "Votre demande est enregistrée.");
  assert.equal(await page.evaluer("location.hash"), `#${Vue.reservation}`);

  await ancienne.pointer("article button", "Déplacer");
  await ancienne.trouver(".vide", "n'est plus en attente");
  await verifier(ancienne, "demande deplacee");
});

test("who arrives while the site is suspended sees it once it is back, without doing anything", async () => {
  const page = await ouvrir("/test.html");
  const source = "{ const vrai = setInterval; setInterval = (suite, duree) => vrai(suite, duree / 100); }";
  await page.commander("Page.addScriptToEvaluateOnNewDocument", { source });
  await site.serveur.tuer();
  await patienter(async () => !(await site.estPublie()));
  await page.aller(`${site.adresse}/etudiant#o=4`);
  await page.trouver("h1", "Publication suspendue");
  await site.ouvrirServeur();
  await page.trouver("[role=combobox]");
});

test("a course that is opened in another tab shows its roll there", async () => {
  const liste = await enseignant(Vue.appel);
  const cours = await liste.evaluer("document.querySelector('.seances-appel a').hash.slice(1)");
  const page = await enseignant(cours);
  await page.trouver(".eleves");
});

test("a page of which a script is lost says so, and begins again", async () => {
  for (const perdu of ["objetmessageinformatif", "librairie", "communproduit", "script/etudiant"]) {
    const page = await ouvrir("/test.html", kTelephone);
    await page.commander("Network.setBlockedURLs", { urls: [`*${perdu}*.js`] });
    await page.aller(`${site.adresse}/etudiant#o=4`);
    await page.trouver("[role=alert]", "n'est pas arrivée en entier");
    await page.commander("Network.setBlockedURLs", { urls: [] });
    await page.pointer("[role=alert] button");
    assert.equal(await page.lire(".onglets [aria-current]"), "Étudiants", perdu);
  }
});

test("on paper a box stands before its student's name", async () => {
  const page = await enseignant(Vue.appel, kTelephone);
  await page.pointer(".seances-appel a");
  await page.trouver(".eleves input");
  await page.commander("Emulation.setEmulatedMedia", { media: "print" });
  await page.evaluer("dispatchEvent(new Event('beforeprint'))");
  const ecarts = await page.evaluer(`[...document.querySelectorAll("#impression .eleves label")].map((label) => {
    const [boite, nom] = [...label.children].map((element) => element.getClientRects()[0]);
    return Math.max(Math.abs(nom.top - boite.top), nom.left - boite.right); })`);
  assert.ok(Math.max(...ecarts) < 12, String(ecarts));
});

test("on paper a course of half an hour keeps its room", async () => {
  const page = await ouvrir("/etudiant", { largeur: 1060, hauteur: 750 }); // as wide as the sheet
  await page.evaluer(`{ const vrai = lireCours;
    lireCours = (...reponse) => vrai(...reponse).map((cours) => ({ ...cours, fin: cours.debut + 1 })); 0 }`);
  await choisirPremier(page, "romotion");
  await page.commander("Emulation.setEmulatedMedia", { media: "print" });
  await page.evaluer("dispatchEvent(new Event('beforeprint'))");
  for (const cote of [".bloc:not(.serre)", ".serre"]) {
    const salles = `#impression ${cote} .court strong + .detail`;
    assert.ok((await page.compter(salles)) > 0);
    assert.deepEqual(await coupes(page, salles), []);
  }
});

test("on paper the number of sessions and their hours are two numbers", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await page.cliquer(".vues a", "Début des cours");
  await page.trouver(".tableau");
  await page.commander("Emulation.setEmulatedMedia", { media: "print" });
  await page.evaluer("dispatchEvent(new Event('beforeprint'))");
  const cellule = await page.evaluer("document.querySelector('#impression td:last-child').innerText");
  assert.match(cellule, /^\d+\n\d+h\d\d$/);
});

test("unavailabilities tell their day, and which one is a holiday", async () => {
  const page = await enseignant(Vue.indisponibilites);
  assert.match(await page.evaluer("document.querySelector('td > button').ariaLabel"), /, lundi \d+.*, matin$/);
  while ((await page.compter("td > .Ferie")) === 0) await page.pointer("[data-cle=suivant]");
  assert.match(await page.lire("td > .Ferie"), /^Férié/);
});

test("a form of another site makes no page of an answer to a call", async () => {
  const page = await ouvrir("/invite");
  const evenements = ["Page.downloadWillBegin", "Page.frameNavigated"];
  const suite = Promise.race(evenements.map((nom) => page.evenement(nom).then(() => nom)));
  await page.evaluer(`document.body.innerHTML = "<form method=post action=/appelfonction></form>";
    document.forms[0].submit()`);
  assert.equal(await suite, "Page.downloadWillBegin");
});

test("a teacher who leaves the page has signed out, also for who goes back to it", async () => {
  const page = await enseignant(Vue.programmes);
  await page.aller(`${site.adresse}/test.html`);
  await page.evaluer("history.back()");
  await page.trouver(".connexion");
  assert.equal(await page.compter(".utilisateur, .contenu"), 0);
});

test("a password that was typed is gone once the page is left", async () => {
  const page = await ouvrir("/enseignant");
  await page.taper("[role=combobox]", site.identifiant);
  await page.pointer("[role=option]");
  await page.taper(".connexion [type=password]", site.motDePasse);
  await page.aller(`${site.adresse}/test.html`);
  await page.evaluer("history.back()");
  await page.attendre("document.querySelector('.connexion [type=password]')?.value === ''");
});

test("another site that opens the teachers' space has no hold on its window", async () => {
  const ailleurs = site.adresse.replace("127.0.0.1", "localhost");
  const page = await ouvrir("/test.html");
  await page.evaluer(`document.body.innerHTML = "<button>Ouvrir</button>";
    document.body.firstChild.onclick = () => (ouverte = open("${ailleurs}/enseignant")); 0`);
  await page.pointer("button");
  await page.attendre("ouverte.closed"); // as if it were
});

// A link in a mail may lead to another site, which sends the browser on: that looks as if the address had been typed.
test("the journals are cleared by a click on their own page, which no other page can hide within itself", async () => {
  const page = await ouvrir("/log.html?n=Evenements");
  const effacer = await page.evaluer(`${await page.trouver("a", "effacer")}.href`);
  await page.aller(effacer);
  assert.match(await page.lire("h1"), /Forbidden/);

  await page.aller(`${site.adresse}/invite`);
  const estVide = await page.evaluer(`new Promise((reprendre) => {
    const cadre = document.body.appendChild(document.createElement("iframe"));
    cadre.onload = () => reprendre(cadre.contentDocument === null);
    cadre.src = "/log.html?n=Evenements";
  })`);
  assert.ok(estVide);

  await page.aller(`${site.adresse}/log.html?n=Evenements`);
  await page.cliquer("a", "effacer");
  await page.attendre("location.search.includes('effacer')");
  assert.match(await page.lire("body"), /^Journal : Evenements/);
});

test("the journal of events finds them by dates without a year, also when the year has changed", async () => {
  const journal = "utilisateur/Orsolen/CxServeurHttp-8-TApplicationServeurHttp/JournalEvenements/Journal.log";
  const [modele] = readFileSync(join(site.web.dossier, journal), "utf8").split("<SCRIPT>AjouterEvenement");
  const fichier = join(site.dossier, "Journal.html");
  const page = await ouvrir("/");
  // What stands in "Du" and "au": month, day, hour, minute.
  const filtrer = async (dates, du, au) => {
    const lignes = dates.map(
      (date) => `<SCRIPT>AjouterEvenement ("1", "Base", "Remarque", "", "", "${date}", "12:00:00:0");</SCRIPT>`,
    );
    writeFileSync(fichier, modele + lignes.join("\r\n"));
    await page.aller(`file://${fichier}`);
    for (const [libelle, valeurs] of [[4, du], [5, au]]) {
      for (const [rang, valeur] of valeurs.entries()) {
        if (valeur) await page.taper(`label:nth-of-type(${libelle}) input:nth-of-type(${rang + 1})`, valeur);
      }
    }
    await page.touche("Enter");
    return page.evaluer("[...document.querySelectorAll('td:nth-child(6)')].map((date) => date.textContent).reverse()");
  };

  const hiver = ["30/11/2026", "01/12/2026", "31/12/2026", "10/01/2027"];
  const bissextile = ["28/02/2028", "29/02/2028", "01/03/2028"];
  for (const [dates, du, au, attendues] of [
    [hiver, ["12"], [], hiver.slice(1)],
    [hiver, ["12"], ["12"], hiver.slice(1, 3)],
    [hiver, ["12"], ["2"], hiver.slice(1)],
    [hiver, [], ["11"], hiver.slice(0, 1)], // has no 31st
    [hiver.slice(0, 3), ["12", "2"], ["1", "31"], hiver.slice(2, 3)], // still in December
    [hiver, ["", "10"], [], hiver.slice(3)],
    [["10/01/2026", ...hiver], ["1"], [], hiver.slice(3)],
    [bissextile, ["2", "29"], ["2", "29"], bissextile.slice(1, 2)],
    [bissextile, [], ["2"], bissextile.slice(0, 2)],
  ]) {
    assert.deepEqual(await filtrer(dates, du, au), attendues, `du ${du} au ${au}`);
  }
});

test("a name is found as any keyboard writes it, also by its words", async () => {
  const page = await ouvrir("/enseignant");
  for (const [nom, ...saisies] of [
    ["Élie", "Zoé Élie", "Élie Zoé", "elie zoe"],
    ["Lecœur", "Lecoeur", "lecoeur luc"],
    ["Œuvrard", "Oeuvrard", "œuvrard"],
    ["Žižek", "Zizek", "Slavoj Zizek"],
    ["Ørsted", "Orsted"],
    ["Òdena", "Odena"],
    ["Řezáč", "Rezac"],
    ["Țurcanu", "Turcanu"],
    ["Ţurcanu", "Turcanu"],
    ["Zizek", "Žižek"],
    ["Ёлкин", "Елкин"],
    ["Ѓорѓиев", "Горгиев"],
    ["Άννα", "Αννα"],
  ]) {
    // The server asks for the very letter, and tells no first name.
    const lister = `async (lettre) => lettre === "${nom[0].toLowerCase()}" ? [{ nom: "${nom}" }] : []`;
    for (const saisi of saisies) {
      const trouve = await page.evaluer(`chercherParNom("${saisi}", false, ${lister}).then(([il]) => il?.nom)`);
      assert.equal(trouve, nom, saisi);
    }
  }
});
