// What a teacher enters is there for everybody, and stays. Each test leaves in `durables` how a second browser sees it.
import assert from "node:assert/strict";
import { randomBytes } from "node:crypto";
import { mkdtempSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { test } from "node:test";
import { setTimeout as attendre } from "node:timers/promises";
import { patienter } from "./site.mjs";
import {
  avancer,
  choisie,
  demanderUneSalle,
  detourner,
  enseignant,
  entrer,
  issue,
  kTelephone,
  ouvrir,
  preparer,
  site,
  valider,
  validerAuClavier,
  verifier,
  Vue,
} from "./visite.mjs";

preparer();

const kEnregistree = "Votre saisie est enregistrée.";
const kPiege = `<img src=x onerror="alert(1)"> & « é » 😀`;

const kFauxLien = "[-]Piège[-]//ailleurs.example/ [-] à lire [+] pour mardi";

const kTableau = "\tLundi\tMardi\n8h\tTD\n    si  libre";

const kDocument = "Énoncé n°1 & 50% #2 👍🏿.bin";

// Its content, in a folder of its own.
function deposer(nom, contenu) {
  const fichier = join(mkdtempSync(join(site.dossier, "fichiers-")), nom);
  writeFileSync(fichier, contenu);
  return fichier;
}

const durables = [];
async function resteVrai(constater) {
  durables.push(constater);
  await constater();
}

test("a room is booked with the keyboard alone", async () => {
  const page = await enseignant(Vue.reservation);
  await page.atteindre(".creneaux .bouton");
  await page.atteindre(".creneaux td:last-child .bouton", "ArrowRight");
  await page.atteindre(".creneaux .bouton:not(.genee, .sienne)", "ArrowDown");
  await page.touche("Enter");
  await page.actionner(".salles input", " ");
  await page.attendreCalme();
  const salle = await page.evaluer("document.activeElement.nextElementSibling.firstChild.data");
  const quand = await page.lire(".reservation .quand");
  await verifier(page, "reservation remplie");
  await page.atteindre("textarea");
  await page.ecrire(kPiege);
  assert.equal(await validerAuClavier(page), "Votre demande est enregistrée.");

  await resteVrai(async () => {
    const autre = await enseignant(Vue.demandes);
    const demande = await autre.lire("article", kPiege);
    for (const texte of [quand, salle, "En attente"]) assert.ok(demande.includes(texte), `${texte} in ${demande}`);
    assert.equal(await autre.compter("img"), 0);
  });
});

test("a room is chosen before Enter in the form books it", async () => {
  const page = await enseignant(Vue.reservation);
  await page.pointer(".creneaux .bouton:not(.genee, .sienne)");
  await page.attendreCalme(); // its free rooms come from the server
  for (const champ of ["[type=number]", ".jetons input", ".salles input", ".paire select"]) {
    await page.evaluer(`document.querySelector(".reservation ${champ}").focus()`);
    await page.touche("Enter");
    assert.equal(await page.compter("[inert], .etat:is(.bon, .mauvais)"), 0, champ);
    await page.touche("Escape"); // some browsers open lists
  }
});

test("a room is booked for the rest of a term, without its holidays", async () => {
  const page = await enseignant(Vue.reservation);
  await page.choisir(".reservation", "Semestre 1");
  await page.pointer(".creneaux [title^='Jour férié']:not([title*=';'])");
  await page.attendreCalme();
  while ((await page.compter(".obstacles")) > 0) {
    const [, jour] = /^Jour férié : (\S+) /.exec(await page.lire(".obstacles"));
    await page.pointer(`.mois [aria-pressed=true][title*="du ${jour} "]`);
    await page.attendreCalme();
  }
  await demanderUneSalle(page, "Séminaire");
  assert.equal(await valider(page), "Votre demande est enregistrée.");

  // Its eighth week is the present one, and the ninth has no working day.
  const revenirApres = async (jours) => {
    await page.evaluer(`location.hash = "${Vue.demandes}"`);
    await page.trouver("article");
    await avancer(page, jours);
    await page.evaluer(`location.hash = "${Vue.reservation}"`);
    await page.trouver(".reservation select");
  };
  await revenirApres(-20 - (await page.evaluer("new Date().getDay() || 7"))); // Monday
  await page.choisir(".reservation", "Semestre 1");
  const choisies = "[...document.querySelectorAll('.mois button')].map(({ ariaPressed }) => ariaPressed).join()";
  assert.match(await page.evaluer(choisies), /^(false,)*true,false(,true){9}$/);
  await revenirApres(21 + 63);
  assert.ok(!(await page.lire(".reservation select")).includes("Semestre 1"));
});

test("who has taken every week out of a choice goes on with the present one", async () => {
  const page = await enseignant(Vue.reservation);
  const semaine = "document.querySelector('.semaines select').value";
  const presente = await page.evaluer(semaine);
  await page.choisir(".reservation", "Plusieurs semaines");
  await page.evaluer("document.querySelectorAll('.mois [aria-pressed=true]').forEach((touche) => touche.click())");
  await page.choisir(".reservation", "Une semaine");
  assert.equal(await page.evaluer(semaine), presente);
});

test("a slot that is taken tells why, and is not booked", async () => {
  const page = await enseignant(Vue.reservation, kTelephone);
  await page.cliquer(".creneaux .sienne", "Occupé");
  assert.match(await page.lire(".obstacles"), /^Occupé : /);
  await page.taper("textarea", "Reste ici");
  assert.match(await valider(page), /^Occupé : /);
  assert.equal(await page.evaluer("document.querySelector('textarea').value"), "Reste ici");
  await verifier(page, "reservation refusee");
});

test("a request for several weeks is made, moved and cancelled", async () => {
  const page = await enseignant(Vue.reservation, kTelephone);
  await page.choisir(".reservation", "Plusieurs semaines");
  await page.cliquer(".mois > :nth-child(6) button");
  await page.cliquer(".jetons label", "Vidéoprojecteur");
  await page.cliquer("summary", "Étudiants");
  await page.cliquer("details label");
  await page.attendreCalme();
  const avant = await demanderUneSalle(page, "Soutenances");
  await verifier(page, "reservation de semaines");
  assert.equal(await valider(page), "Votre demande est enregistrée.");

  const surLaDemande = async (action) => {
    await page.cliquer(".vues a", "Demandes en cours");
    const carte = await page.trouver("article:has(button)", "Soutenances");
    assert.match(await page.evaluer(`${carte}.textContent`), /Promotion.*Vidéoprojecteur.*Semaines.+, /s);
    await page.evaluer(
      `[...${carte}.querySelectorAll("button")].find((b) => b.textContent.includes("${action}")).click()`,
    );
  };
  await surLaDemande("Déplacer");
  await page.trouver(".choisie");
  await page.choisir(".reservation", "0h30"); // over its own place
  await page.attendreCalme();
  const apres = await page.lire(".reservation .quand");
  assert.notEqual(apres, avant);
  assert.equal(await valider(page), "Votre demande est enregistrée.");

  await surLaDemande("Annuler");
  await page.cliquer("dialog button", "Oui");
  assert.equal(await issue(page), "Votre demande est annulée.");
  const cartes = await page.evaluer("[...document.querySelectorAll('article')].map((carte) => carte.textContent)");
  const siennes = cartes.filter((carte) => carte.includes("Soutenances"));
  assert.deepEqual(
    siennes.map((carte) => [carte.includes("Annulée"), carte.includes(apres)]),
    [
      [true, true],
      [true, false],
    ],
  );

  // Next year's base is not there yet.
  await avancer(page, 400);
  await page.cliquer(".vues a", "Réserver");
  await page.pointer(".vues a", "Demandes en cours");
  assert.match(await page.lire("article", "Soutenances"), /^\S+ (\S+ \S+ 20\d\d, ).*Semaines\1/s);
});

test("a request for a period keeps that period when it is moved", async () => {
  const page = await enseignant(Vue.reservation);
  const periode = await page.lire(".reservation option:nth-child(3)");
  await page.choisir(".reservation", periode);
  // Some of its weeks are enough.
  await page.evaluer(
    "[...document.querySelectorAll('.mois [aria-pressed=true]')].slice(0, -2).forEach((semaine) => semaine.click())",
  );
  await page.attendreCalme();
  await demanderUneSalle(page, "Tutorat");
  assert.equal(await valider(page), "Votre demande est enregistrée.");

  const deplacer = async () => {
    await page.cliquer(".vues a", "Demandes en cours");
    const carte = await page.trouver("article:has(button)", "Tutorat");
    assert.match(
      await page.evaluer(`${carte}.textContent`),
      new RegExp(`Période.*${periode}.*Semaines[^,]+,[^,]+$`, "s"),
    );
    await page.evaluer(`${carte}.querySelector("button").click()`);
  };
  await deplacer();
  await page.trouver(".choisie");
  await page.choisir(".reservation", "0h30");
  await page.attendreCalme();
  assert.equal(await valider(page), "Votre demande est enregistrée.");
  await deplacer();
});

test("a half-day that is chosen twice is as it was, also in the weeks that were closed before", async () => {
  const page = await enseignant(Vue.indisponibilites);
  const cle = await page.evaluer(`document.querySelector("td > .Disponible").dataset.cle`);
  const choisir = () => page.pointer(`[data-cle="${cle}"]`);
  await page.pointer("[data-cle=suivant]");
  await choisir();
  assert.equal(await valider(page), kEnregistree);
  await page.pointer("[data-cle=precedent]");
  const frise = () => page.evaluer(`document.querySelector('[data-cle="${cle}"] .frise').innerHTML`);
  const avant = await frise();
  await page.evaluer(`{ const choix = document.querySelector(".etiquette select");
    choix.selectedIndex = choix.length - 1; choix.dispatchEvent(new Event("change")); }`);
  await choisir();
  assert.notEqual(await frise(), avant);
  await choisir();
  assert.equal(await frise(), avant);
  assert.equal(await page.compter(".validation .simple:not([hidden])"), 0);
});

test("a half-day is closed each week, also in one that another page has opened meanwhile", async () => {
  const page = await enseignant(Vue.indisponibilites);
  const cle = await page.evaluer(`document.querySelector("td > .Disponible").dataset.cle`);
  const demiJour = `[data-cle="${cle}"]`;
  await page.pointer("[data-cle=suivant]");
  await page.pointer(demiJour);
  assert.equal(await valider(page), kEnregistree);
  const ancienne = await enseignant(Vue.indisponibilites);
  await page.pointer(demiJour);
  assert.equal(await valider(page), kEnregistree);
  await ancienne.choisir(".etiquette", "chaque semaine");
  await ancienne.pointer(demiJour);
  assert.equal(await valider(ancienne), kEnregistree);
  assert.equal(await ancienne.compter(`${demiJour} :is(.ici, .ici + i).Indisponible`), 2);
  await ancienne.pointer(demiJour); // leaves all as it was
  assert.equal(await valider(ancienne), kEnregistree);
});

test("half-days are closed for several weeks, and others opened, with the keyboard alone", async () => {
  const page = await enseignant(Vue.indisponibilites);
  // From the first half-day: down to its day, then along that.
  const basculer = async (cle) => {
    await page.atteindre("td > button");
    await page.atteindre(`[data-cle^="1-"]`, "ArrowUp");
    await page.atteindre(`[data-cle^="${cle[0]}-"]`, "ArrowDown");
    await page.atteindre(`[data-cle$="-0"]`, "ArrowLeft");
    await page.atteindre(`[data-cle="${cle}"]`, "ArrowRight");
    await page.touche(" ");
  };
  const cle = (etat) => page.evaluer(`document.querySelector("td > .${etat}").dataset.cle`);
  await basculer(await cle("Travaillee"));
  assert.match(await issue(page), /^Vous avez cours/);
  const [fermee, ouverte] = [await cle("Disponible"), await cle("Indisponible")];
  await basculer(ouverte);
  await page.actionner(".etiquette select", "ArrowDown");
  await basculer(fermee);
  await verifier(page, "indisponibilites changees");
  const frises = "[...document.querySelectorAll('.frise i')].map((semaine) => semaine.classList[0]).join()";
  const voulues = await page.evaluer(frises);
  assert.equal(await validerAuClavier(page), kEnregistree);

  await resteVrai(async () => {
    const autre = await enseignant(Vue.indisponibilites);
    assert.equal(await autre.lire(`[data-cle="${fermee}"]`), "Indisponible");
    assert.equal(await autre.lire(`[data-cle="${ouverte}"]`), "Disponible");
    assert.equal(await autre.evaluer(frises), voulues);
  });
});

test("the roll is called with the keyboard alone, corrected with a finger, and stands in the student's report", async () => {
  const page = await enseignant(Vue.appel, kTelephone);
  await page.actionner(".seances-appel a");
  const nom = await page.lire(".eleves label");
  const jour = /\d+(er)? \S{3}/.exec(await page.lire(".tete h2"))[0];
  for (const caseACocher of [".eleves input", ".eleves label:nth-child(2) input", ".fin input"]) {
    await page.actionner(caseACocher, " ");
  }
  await verifier(page, "appel");
  assert.equal(await validerAuClavier(page), kEnregistree);
  await page.pointer(".eleves label:nth-child(2)"); // was only late
  assert.equal(await valider(page), kEnregistree);
  const adresse = await page.evaluer("location.hash.slice(1)");

  await resteVrai(async () => {
    const collegue = await enseignant(adresse);
    assert.equal(await collegue.lire(".seances-appel [aria-current] .pastille"), "Appel terminé");
    assert.equal(await collegue.lire(".fin .pastille"), "1 étudiant absent");
    await verifier(collegue, "appel");
    const etudiant = await ouvrir("/etudiant#o=4&v=14");
    await etudiant.taper("[role=combobox]", nom);
    await etudiant.pointer("[role=option]");
    assert.match(await etudiant.lire("tbody tr", jour), /1h30/);
    await verifier(etudiant, "releve");
  });
});

test("an older page of the roll takes nothing back, and tells how to end a call without absences", async () => {
  const pages = [];
  for (const lecture of [1, 2]) {
    pages.push(await enseignant(Vue.appel));
    await pages.at(-1).pointer(".seances-appel li:nth-last-child(1 of :not(:has(.pastille))) a");
    await pages.at(-1).trouver(".eleves");
  }
  const [ancienne, page] = pages;
  await page.pointer(".validation .plein");
  await page.trouver(".etat", "cochez «\u00A0Appel terminé\u00A0»");
  await page.pointer(".fin label");
  assert.equal(await valider(page), kEnregistree);
  await ancienne.pointer(".eleves label");
  assert.equal(await valider(ancienne), kEnregistree);
  assert.ok(await ancienne.evaluer("document.querySelector('.fin input').checked"));
});

test("a double click on a course calls nobody absent", async () => {
  const page = await enseignant(Vue.appel, { ...kTelephone, mobile: false });
  await page.pointer(".seances-appel li:nth-child(3) a", "", 2);
  await page.trouver(".eleves input");
  assert.equal(await page.compter(".validation .simple:not([hidden])"), 0);
  await page.pointer(".eleves label");
  await page.trouver(".validation .simple:not([hidden])");
});

test("the next week is pressed again and again, also where a click does not take the keyboard along", async () => {
  const page = await enseignant(`${Vue.appel}&s=15`);
  await page.evaluer("onmousedown = (evenement) => (evenement.preventDefault(), document.activeElement.blur()); 0");
  await page.pointer("[data-cle=suivant]", "", 3);
  await page.attendre("location.hash.endsWith('s=18')");
});

test("a thumb that pulls the page down loads that of students again, and signs no teacher out", async () => {
  const tirage = "getComputedStyle(document.documentElement).overscrollBehaviorY";
  assert.equal(await (await enseignant(Vue.appel, kTelephone)).evaluer(tirage), "none");
  assert.equal(await (await ouvrir("/etudiant", kTelephone)).evaluer(tirage), "auto");
});

test("an older browser, which drops each rule with :has, shows the hours of a course beside its name", async () => {
  const page = await enseignant("o=0&v=0", kTelephone);
  await page.trouver(".jour .heures");
  await page.evaluer(`for (const feuille of document.styleSheets) {
    for (let rang = feuille.cssRules.length; rang-- > 0;) {
      if (feuille.cssRules[rang].selectorText?.includes(":has(")) feuille.deleteRule(rang);
    }
  }`);
  const ecarts = await page.evaluer(`[...document.querySelectorAll(".jour .heures")].map((heures) =>
    heures.parentElement.querySelector("strong").getBoundingClientRect().left - heures.getBoundingClientRect().right)`);
  assert.ok(ecarts.every((ecart) => ecart > 0), ecarts.join());
});

// As a student finds it: in the sheet of a course, within the weeks of a planning.
async function lireDocument(enseignantDuCours, nom) {
  const page = await ouvrir(`/etudiant#o=2&${choisie(11)}&a=planning`);
  await page.taper("[role=combobox]", enseignantDuCours);
  await page.pointer("[role=option]");
  await page.cliquer(".cours:has(.icone)");
  const adresse = await page.evaluer(`${await page.trouver("dialog a.document", nom)}.href`);
  assert.equal(await page.compter("dialog :is(.document, .programme, img)"), 2); // whatever its description imitates
  const description = await page.evaluer("document.querySelector('dialog .libelle-long').innerText");
  assert.ok(description.replaceAll("\r", "").startsWith(kTableau), description);
  await verifier(page, "fiche avec programme");
  const reponse = await site.demander(adresse);
  assert.ok(reponse.ok);
  return Buffer.from(await reponse.arrayBuffer());
}

test("a programme is written with the keyboard alone, and a student gets its document byte for byte", async () => {
  const octets = Buffer.concat([randomBytes(100_000), Buffer.from("\r\n--\r\n\0")]);
  const [fichier, tropGrand] = [deposer(kDocument, octets), deposer("Film.mp4", Buffer.alloc(10_000_001))];

  const page = await enseignant(Vue.programmes);
  const ancien = await page.evaluer(`${await page.trouver(".contenu a.document")}.href`);
  assert.match(await (await patienter(() => site.demander(ancien).then((essai) => essai.ok && essai))).text(), /^%PDF/);

  // The new programme takes a service from the old one.
  await page.actionner("summary");
  const service = await page.evaluer("document.querySelector('.services :checked').dataset.cle");
  await page.actionner(".services :checked", " ");
  await page.actionner("[data-cle=creer]");
  await page.ecrire("Projet");
  await page.actionner(`[data-cle="${service}"]`, " ");
  await page.actionner("[data-cle=ajouter] + button");
  await page.actionner("dialog input");
  for (const [champ, texte] of [
    ["input", "Sujet"],
    ["[type=number]", "99"],
    ["textarea", `${kTableau}\n${kPiege}\n${kFauxLien}`],
  ]) {
    await page.atteindre(`.contenu:last-child ${champ}`);
    await page.ecrire(texte);
  }
  await page.actionner(".contenu:last-child [data-cle^=monter]");
  await page.actionner(".contenu:first-child [data-cle^=joindre]");
  await page.donnerFichiers("dialog button", "Ajouter des documents", fichier, tropGrand);
  assert.match(await page.lire("dialog .erreur", "Film"), /dépasse 10\sMo/);
  await verifier(page, "documents");
  await page.actionner("dialog .plein");
  assert.equal(await issue(page), kEnregistree);
  assert.ok(await page.evaluer("document.querySelector('progress').position > 0.99"));
  await verifier(page, "programme");

  await resteVrai(async () => {
    const autre = await enseignant(Vue.programmes);
    await autre.cliquer(".onglets-programmes button", "Projet");
    assert.deepEqual(
      await autre.evaluer("[...document.querySelectorAll('.contenu :is(input, textarea)')].map(({ value }) => value)"),
      ["Sujet", "99", `${kTableau}\n${kPiege}\n${kFauxLien}`, "Contenu 1", "1", ""],
    );
    assert.ok((await lireDocument(site.identifiant, kDocument)).equals(octets));
  });
});

test("a programme is copied and deleted, a document replaced and deleted", async () => {
  const fichier = deposer("Autre.pdf", "%PDF nouveau");
  const page = await enseignant(Vue.programmes, kTelephone);
  const adresse = await page.evaluer(`${await page.trouver(".contenu a.document")}.href`);
  await page.pointer("button", "Dupliquer", 2);
  await page.pointer(".contenu:nth-child(2) button", "Supprimer", 2);
  await page.cliquer("dialog button", "Oui");
  await page.cliquer("[data-cle=documents]");
  await page.donnerFichiers("dialog button", "Mettre à jour : Cours001.pdf", fichier);
  await page.trouver("dialog .note", "à envoyer");
  await verifier(page, "documents");
  await page.cliquer("dialog .plein");
  assert.equal(await issue(page), kEnregistree);
  assert.match(await page.lire(".onglets-programmes [aria-current]"), /^Copie de /);
  assert.equal(await page.compter(".contenu"), 3);
  assert.equal(await (await site.demander(adresse)).text(), "%PDF nouveau");

  await page.cliquer(".ligne button", "Supprimer");
  await page.cliquer("dialog button", "Oui");
  await page.attendre("!document.querySelector('.onglets-programmes').textContent.includes('Copie')");
  await page.cliquer("[data-cle=documents]");
  await page.cliquer("dialog button", "Supprimer : Cours001.pdf");
  await page.cliquer("dialog button", "Oui");
  await page.attendre("!document.querySelector('.fichiers').textContent.includes('Cours001')");
  await page.cliquer("dialog .plein");
  assert.equal(await issue(page), kEnregistree);
  assert.equal(await page.compter(".contenu .document"), 0);
});

test("a page that stayed open undoes nothing that another one has written", async () => {
  const [ancienne, page] = [await enseignant(Vue.programmes), await enseignant(Vue.programmes)];
  await page.taper("[data-cle=nom]", "Algo");
  await page.taper(".contenu textarea", "Du soir");
  await page.taper(".contenu:nth-child(2) [type=number]", "1");
  // He reads on while he writes, and his machine is slow.
  await page.evaluer(`addEventListener("wheel", () => { for (const fin = Date.now() + 300; Date.now() < fin;); })`);
  const molette = { type: "mouseWheel", deltaX: 0, deltaY: 100, ...(await page.point(":focus")) };
  await Promise.all([page.commander("Input.dispatchMouseEvent", molette), attendre(50).then(() => page.ecrire("7"))]);
  await page.cliquer(".contenu:nth-child(3) button", "Supprimer");
  await page.cliquer("dialog button", "Oui");
  assert.equal(await valider(page), kEnregistree);
  await ancienne.taper(".contenu textarea", "Du matin");
  await ancienne.taper(".contenu:nth-child(2) textarea", "Autre");
  await ancienne.taper(".contenu:nth-child(3) textarea", "Revient");
  assert.match(await valider(ancienne), /aussi été modifié/);
  await verifier(ancienne, "textes reunis");
  assert.equal(await valider(ancienne), kEnregistree);
  const valeurs = (champ) => ancienne.evaluer(`[...document.querySelectorAll("${champ}")].map(({ value }) => value)`);
  assert.deepEqual(await valeurs("[data-cle=nom]"), ["Algo"]);
  assert.deepEqual((await valeurs(".contenu textarea")).slice(0, 3), ["Du soir\nDu matin", "Autre", "Revient"]);
  assert.equal((await valeurs(".contenu [type=number]"))[1], "17");
});

test("photos that a phone gives one name are all kept, also from two pages, and under names of any length", async () => {
  const photographier = async (page, nom, contenu) => {
    await page.cliquer(".contenu [data-cle^=joindre]");
    await page.donnerFichiers("dialog button", "Ajouter des documents", deposer(nom, contenu));
    await page.trouver("dialog .note", "à envoyer");
    await page.touche("Escape");
  };
  const [page, autre] = [await enseignant(Vue.programmes, kTelephone), await enseignant(Vue.programmes)];
  const long = `${"é".repeat(110)}.jpg`;
  const photos = [
    ["image.jpg", "1"],
    ["image.jpg", "2"],
    [long, "3"],
    [long, "4"],
    ["notes.txt ", "5"],
    ["TP\\cours\t1.txt", "6"], // from an archive that was packed on Windows
  ];
  for (const photo of photos) await photographier(page, ...photo);
  await photographier(autre, "image.jpg", "7");
  for (const visiteur of [page, autre]) assert.equal(await valider(visiteur), kEnregistree);

  const liens = await autre.evaluer(
    "[...document.querySelectorAll('.contenu a.document')].map((lien) => [lien.textContent.trim(), lien.href])",
  );
  const lus = new Map();
  for (const [nom, adresse] of liens) {
    const reponse = await patienter(() => site.demander(adresse).then((essai) => essai.ok && essai));
    lus.set(nom, await reponse.text());
  }
  const longs = [`${"é".repeat(98)}.jpg`, `${"é".repeat(96)} (2).jpg`];
  const noms = ["image.jpg", "image (2).jpg", ...longs, "notes.txt", "TP cours 1.txt"];
  for (const [rang, nom] of [...noms, "image (3).jpg"].entries()) assert.equal(lus.get(nom), String(rang + 1), nom);
});

test("who brings more documents than there is room for is told so, and saves fewer", async () => {
  const page = await enseignant(Vue.programmes);
  const films = Array.from({ length: 10 }, (_, rang) => deposer(`Film ${rang}.mp4`, Buffer.alloc(10_000_000)));
  await page.cliquer("[data-cle=documents]");
  await page.donnerFichiers("dialog button", "Ajouter des documents", ...films);
  await page.cliquer("dialog .plein");
  assert.match(await issue(page), /Film 9.mp4.* n'a pas été accepté/);
  await page.cliquer("[data-cle=documents]");
  for (let rang = 0; rang < 9; rang++) {
    await page.cliquer("dialog button", `Supprimer : Film ${rang}.mp4`);
    await page.cliquer("dialog button", "Oui");
    await page.attendre(`!document.querySelector(".fichiers").textContent.includes("Film ${rang}")`);
  }
  await page.cliquer("dialog .plein");
  assert.equal(await page.lire(".etat.bon"), kEnregistree);
});

test("text that was copied from slides is saved at once", async () => {
  const page = await enseignant(Vue.programmes);
  await page.taper(".contenu input", "Le\vsujet");
  await page.taper("textarea", "Un\vDeux\x02");
  assert.equal(await valider(page), kEnregistree);
  const champs = "['input', 'textarea'].map((champ) => document.querySelector(`.contenu ${champ}`).value)";
  assert.deepEqual(await page.evaluer(champs), ["Le sujet", "Un\nDeux"]);
});

test("text is thrown away only by who says so, not by one Enter too many or by a thumb that missed", async () => {
  const page = await enseignant(Vue.programmes, kTelephone);
  const textes = "[...document.querySelectorAll('.contenu textarea')].map(({ value }) => value)";
  const avant = await page.evaluer(textes);
  await page.taper("textarea", "Une demi-heure");
  const ecrits = await page.evaluer(textes);
  for (const bouton of [".validation .simple", ".contenu [data-cle^=supprimer]"]) {
    for (const touche of ["Enter", "Escape"]) {
      await page.actionner(bouton);
      await page.trouver("dialog[open]");
      await page.touche(touche);
      await page.attendre("!document.querySelector('dialog')");
      assert.deepEqual(await page.evaluer(textes), ecrits, bouton);
      assert.ok(await page.evaluer(`document.activeElement.matches("${bouton}")`), bouton);
    }
  }
  const { x, y } = await page.point(".validation .plein");
  await page.pointer(".validation button", "Annuler");
  await page.trouver("dialog[open]");
  assert.notEqual(await page.evaluer(`document.elementFromPoint(${x}, ${y}).value`), "Oui");
  await page.pointer("dialog form button", "Oui");
  await page.attendre("!document.querySelector('dialog')");
  assert.deepEqual(await page.evaluer(textes), avant);
});

test("who leaves an entry that is not saved is asked, and may stay, save it or drop it", async () => {
  const page = await enseignant(Vue.programmes);
  const description = "document.querySelector('textarea')?.value";
  const partir = async (reponse) => {
    await page.cliquer(".vues a", "Compte");
    await page.trouver("dialog", "Souhaitez-vous valider");
    await verifier(page, "question");
    await page.cliquer("dialog form button", reponse);
  };
  await page.taper("textarea", "À garder");
  await partir("Annuler");
  await page.attendre(`location.hash === "#${Vue.programmes}" && ${description} === "À garder"`);
  assert.equal(await page.evaluer("dispatchEvent(new Event('beforeunload', { cancelable: true }))"), false);
  for (const reponse of ["Oui", "Non"]) {
    await partir(reponse);
    await page.trouver(".compte");
    await page.cliquer(".vues a", "Programme");
    assert.equal(await page.attendre(description), "À garder");
    await page.taper("textarea", "À oublier");
  }
});

test("a thumb that goes back from the first view is asked about his text, and leaves at once without one", async () => {
  const page = await ouvrir("/", kTelephone);
  const revenir = () => page.evaluer("history.back()");
  const textes = "[...document.querySelectorAll('.contenu textarea')].map(({ value }) => value).join()";
  await page.aller(`${site.adresse}/enseignant#${Vue.programmes}`);
  await entrer(page);
  const avant = await page.evaluer(textes);
  await page.taper(".contenu textarea", "Une demi-heure");
  const ecrits = await page.evaluer(textes);
  for (const touche of ["Annuler", "Annuler", "Non"]) {
    await page.attendre("!history.state?.seuil"); // whoever stays has his step back once the question has gone
    assert.equal(await page.evaluer(textes), ecrits);
    await revenir();
    await page.pointer("dialog button", touche);
  }
  await page.attendre("location.pathname === '/'");
  // Whoever comes next finds the door.
  await page.evaluer("history.forward()");
  await page.trouver(".connexion");
  assert.equal(await page.compter("textarea, .utilisateur"), 0);
  await entrer(page);
  assert.equal(await page.evaluer(textes), avant);
  await revenir();
  await page.attendre("location.pathname === '/'");
  // Phones load pages again.
  await page.evaluer("history.forward()");
  await entrer(page);
  await page.commander("Page.reload");
  await page.trouver(".connexion");
  await revenir();
  await page.attendre("location.pathname === '/'");
});

test("enlarged four times, a form has the window for itself", async () => {
  const page = await enseignant(Vue.programmes, { largeur: 320, hauteur: 212 });
  await page.taper("textarea", "Agrandi");
  assert.equal(await page.evaluer("document.elementFromPoint(160, 190).closest('.validation')"), null);
  assert.equal(await valider(page), kEnregistree);
});

test("who goes back twice is asked once", async () => {
  const page = await enseignant(Vue.compte);
  for (const vue of ["Indisponibilités", "Programme"]) {
    await page.cliquer(".vues a", vue);
    await page.trouver("h1", vue);
  }
  await page.taper("textarea", "En suspens");
  for (const vue of [Vue.indisponibilites, Vue.compte]) {
    await page.evaluer("history.back()");
    await page.attendre(`location.hash === "#${vue}"`);
  }
  assert.equal(await page.compter("dialog"), 1);
  await page.touche("Escape");
  await page.attendre(
    `location.hash === "#${Vue.programmes}" && document.querySelector("textarea").value === "En suspens"`,
  );
});

test("the password is changed with the keyboard alone, and cannot be read on its way", async () => {
  const page = await enseignant(Vue.compte);
  await detourner(
    page,
    `(nom, appeler, corps) => {
    if (nom === "SaisieMotDePasse") window.parametre = corps.get("parametre");
    return appeler();
  }`,
  );
  const essayer = async (...textes) => {
    for (const [rang, texte] of textes.entries()) {
      await page.atteindre(`.compte label:nth-child(${rang + 1}) input`);
      await page.ecrire(texte);
    }
    await page.touche("Enter");
    return issue(page);
  };
  const nouveau = "Un été à Valmont, ##7 !";
  assert.match(await essayer("faux", nouveau, nouveau), /actuel est incorrect/);
  assert.match(await essayer(site.motDePasse, nouveau, "autre"), /sont différentes/);
  assert.match(await essayer(site.motDePasse, "court", "court"), /au moins 12/);
  const personnel = `${site.identifiant}@univ-valmont.example`;
  assert.match(await essayer(site.motDePasse, personnel, personnel), /n'a pas été modifié/);
  // Nor does it take a page that was left open to have another one.
  const reponse = await page.evaluer(
    `GEspace.session.saisir("SaisieMotDePasse", "", variable("MotDePasseNouveau", "Nacelle-Topaze-91"))
      .then(({ childElementCount }) => childElementCount)`,
  );
  assert.equal(reponse, 0);
  assert.equal(await essayer(site.motDePasse, nouveau, nouveau), "Votre mot de passe a été modifié.");
  assert.match(await page.evaluer("window.parametre"), /^[0-9A-F]+$/);
  site.motDePasse = nouveau;
  await resteVrai(() => enseignant(Vue.compte));
});

test("blanks around a password, which nobody sees, are none of it, unless it has had them from before", async () => {
  const ancien = site.motDePasse;
  const choisi = "Janvier-2027-Neige";
  const changer = async (nouveau) => {
    const page = await enseignant(Vue.compte, kTelephone);
    for (const [rang, texte] of [site.motDePasse, nouveau, nouveau].entries()) {
      await page.taper(`.compte label:nth-child(${rang + 1}) input`, texte);
    }
    assert.equal(await valider(page), "Votre mot de passe a été modifié.");
    return page;
  };
  const page = await changer(`${choisi} `); // phones put one behind the words that they propose
  for (const saisi of [choisi, `${choisi}\t`, ` ${choisi} `]) {
    site.motDePasse = saisi;
    await enseignant(Vue.compte);
  }

  const avecBlanc = `${choisi} `;
  await page.evaluer(`GEspace.session.saisir("SaisieMotDePasse", "",
    variables({ MotDePasseActuel: "${choisi}", MotDePasseNouveau: "${avecBlanc}" }))`);
  await patienter(() =>
    page.evaluer(`GEspace.session.appeler("FonctionVerifierMotDePasse")
      .then((reponse) => Lecture.booleen(reponse, "MotDePasseModifie"))`),
  );
  site.motDePasse = avecBlanc;
  await changer(ancien);
  site.motDePasse = ancien;
});

test("all five are still there after both programs were killed", async () => {
  await site.tuer();
  await site.ouvrir();
  assert.equal(durables.length, 5);
  for (const constater of durables) await constater();
});

// Which gives it another Ident in this one.
test("a roll is saved though the office has changed its course in another week, and never as that of another course", async () => {
  const page = await enseignant(Vue.appel, kTelephone);
  await page.pointer(".seances-appel li:nth-last-child(2) a");
  await page.pointer(".eleves label");
  const seance = "document.querySelector('.saisie').saisie.vue.seance";
  const fin = await page.evaluer(`${seance}.ident = 999999; ${seance}.fin++`); // as if it were shorter now, too
  assert.notEqual(await valider(page), kEnregistree);
  await page.evaluer(`${seance}.fin = ${fin}`);
  assert.equal(await valider(page), kEnregistree);
  await page.trouver(".seances-appel [aria-current=true]");
});

test("who takes back what was refused sees why it was", async () => {
  const page = await enseignant(Vue.indisponibilites);
  const cle = await page.evaluer("document.querySelector('td > .Travaillee').dataset.cle");
  // As if the office had placed all courses since.
  await page.evaluer(`{ const { saisie } = document.querySelector(".saisie");
    saisie.page.forEach(({ travaillees }) => travaillees.clear()); saisie.vue.montrer(saisie.page); }`);
  await page.pointer(`[data-cle="${cle}"]`);
  assert.match(await valider(page), /^Vous avez cours/);
  await page.pointer(".validation .simple");
  await page.pointer("dialog [value=Oui]");
  await page.trouver(`.Travaillee[data-cle="${cle}"]`);
  assert.equal(await page.evaluer("document.querySelector('.etat').textContent"), "");
});
