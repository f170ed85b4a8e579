// What a teacher enters is there for everybody, and stays. Each test leaves in `durables` how a second browser sees it.
import assert from "node:assert/strict";
import { randomBytes } from "node:crypto";
import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { test } from "node:test";
import { patienter } from "./site.mjs";
import { demanderUneSalle, enseignant, issue, kTelephone, ouvrir, site, valider, verifier, Vue } from "./visite.mjs";

const kEnregistree = "Votre saisie est enregistrée.";
const kPiege = `<img src=x onerror="alert(1)"> & « é » 😀`;

const kFauxLien = "[-]Piège[-]//ailleurs.example/";

const durables = [];
async function resteVrai(constater) {
  durables.push(constater);
  await constater();
}

test("a room is booked with the keyboard alone", async () => {
  const page = await enseignant(Vue.reservation);
  await page.atteindre(".creneaux .bouton");
  await page.touche("ArrowRight");
  await page.atteindre(".creneaux .bouton:not(.genee, .sienne)", "ArrowDown");
  await page.touche("Enter");
  await page.atteindre(".salles input");
  await page.touche(" ");
  await page.attendreCalme();
  const salle = await page.evaluer("document.activeElement.nextElementSibling.firstChild.data");
  const quand = await page.lire(".reservation .quand");
  await verifier(page, "reservation remplie");
  await page.atteindre("textarea");
  await page.commander("Input.insertText", { text: kPiege });
  await page.atteindre(".validation .plein");
  await page.touche("Enter");
  assert.equal(await issue(page), "Votre demande est enregistrée.");

  await resteVrai(async () => {
    const autre = await enseignant(Vue.demandes);
    const demande = await autre.lire("article", kPiege);
    for (const texte of [quand, salle, "En attente"]) assert.ok(demande.includes(texte), `${texte} in ${demande}`);
    assert.equal(await autre.compter("img"), 0);
  });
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
});

test("half-days are closed for several weeks, and others opened", async () => {
  const page = await enseignant(Vue.indisponibilites);
  await page.cliquer("td > .Travaillee");
  assert.match(await issue(page), /^Vous avez cours/);
  const cle = (etat) => page.evaluer(`document.querySelector("td > .${etat}").dataset.cle`);
  const [fermee, ouverte] = [await cle("Disponible"), await cle("Indisponible")];
  await page.cliquer(`[data-cle="${ouverte}"]`);
  await page.atteindre(".etiquette select");
  await page.touche("ArrowDown");
  await page.cliquer(`[data-cle="${fermee}"]`);
  await verifier(page, "indisponibilites changees");
  const frises = "[...document.querySelectorAll('.frise i')].map((semaine) => semaine.classList[0]).join()";
  const voulues = await page.evaluer(frises);
  assert.equal(await valider(page), kEnregistree);

  await resteVrai(async () => {
    const autre = await enseignant(Vue.indisponibilites);
    assert.equal(await autre.lire(`[data-cle="${fermee}"]`), "Indisponible");
    assert.equal(await autre.lire(`[data-cle="${ouverte}"]`), "Disponible");
    assert.equal(await autre.evaluer(frises), voulues);
  });
});

test("the roll is called on a phone, and the student's report has the absence", async () => {
  const page = await enseignant(Vue.appel, kTelephone);
  await page.cliquer(".seances-appel a");
  const nom = await page.lire(".eleves label");
  const jour = /\d+(er)? \S{3}/.exec(await page.lire(".tete h2"))[0];
  await page.atteindre(".eleves input");
  await page.touche(" ");
  await page.cliquer(".eleves label:nth-child(2)");
  await page.cliquer("label", "Appel terminé");
  await verifier(page, "appel");
  assert.equal(await valider(page), kEnregistree);
  await page.cliquer(".eleves label:nth-child(2)"); // was only late
  assert.equal(await valider(page), kEnregistree);
  const adresse = await page.evaluer("location.hash.slice(1)");

  await resteVrai(async () => {
    const collegue = await enseignant(adresse);
    assert.equal(await collegue.lire(".seances-appel [aria-current] .pastille"), "Appel terminé");
    assert.equal(await collegue.lire(".fin .pastille"), "1 élève absent");
    await verifier(collegue, "appel");
    const etudiant = await ouvrir("/etudiant#o=4&v=14");
    await etudiant.taper("[role=combobox]", nom);
    await etudiant.cliquer("[role=option]");
    assert.match(await etudiant.lire("tbody tr", jour), /1h30/);
    await verifier(etudiant, "releve");
  });
});

// As a student finds it: in the sheet of a course, within the weeks of a planning.
async function lireDocument(enseignantDuCours, nom) {
  const page = await ouvrir("/etudiant#o=2&s=11&a=planning");
  await page.taper("[role=combobox]", enseignantDuCours);
  await page.cliquer("[role=option]");
  await page.cliquer(".cours:has(.icone)");
  const adresse = await page.evaluer(`${await page.trouver("dialog a.document", nom)}.href`);
  assert.equal(await page.compter("dialog a[href*=ailleurs]"), 0);
  await verifier(page, "fiche avec programme");
  const reponse = await patienter(() => site.demander(adresse).then((essai) => essai.ok && essai));
  return Buffer.from(await reponse.arrayBuffer());
}

test("a programme is written, and a student gets its document byte for byte", async () => {
  const [fichier, tropGrand] = ["Énoncé n°1 & 50% #2.bin", "Film.mp4"].map((nom) => join(site.dossier, nom));
  const octets = Buffer.concat([randomBytes(100_000), Buffer.from("\r\n--\r\n\0")]);
  writeFileSync(fichier, octets);
  writeFileSync(tropGrand, Buffer.alloc(10_000_001));

  const page = await enseignant(Vue.programmes);
  const ancien = await page.evaluer(`${await page.trouver(".contenu a.document")}.href`);
  assert.match(await (await patienter(() => site.demander(ancien).then((essai) => essai.ok && essai))).text(), /^%PDF/);

  // The new programme takes a service from the old one.
  await page.cliquer("summary");
  const service = await page.evaluer("document.querySelector('.services :checked').dataset.cle");
  await page.cliquer(".services :checked");
  await page.cliquer("button", "Créer un programme");
  await page.commander("Input.insertText", { text: "Projet" });
  await page.cliquer(`[data-cle="${service}"]`);
  await page.cliquer("button", "Ajouter plusieurs contenus");
  await page.cliquer("dialog .plein");
  await page.taper(".contenu:last-child input", "Sujet");
  await page.taper(".contenu:last-child textarea", `${kPiege}\n${kFauxLien}`);
  await page.taper(".contenu:last-child [type=number]", "99");
  await page.cliquer(".contenu:last-child button", "précédent");
  await page.cliquer(".contenu button", "Documents joints");
  await page.donnerFichiers("dialog button", "Ajouter des documents", fichier, tropGrand);
  assert.match(await page.lire("dialog .erreur", "Film"), /dépasse 10 Mo/);
  await verifier(page, "documents");
  await page.cliquer("dialog .plein");
  assert.equal(await issue(page), kEnregistree);
  assert.ok(await page.evaluer("document.querySelector('progress').position > 0.99"));
  await verifier(page, "programme");

  await resteVrai(async () => {
    const autre = await enseignant(Vue.programmes);
    await autre.cliquer(".onglets-programmes button", "Projet");
    assert.deepEqual(
      await autre.evaluer("[...document.querySelectorAll('.contenu :is(input, textarea)')].map(({ value }) => value)"),
      ["Sujet", "99", `${kPiege}\n${kFauxLien}`, "Contenu 1", "1", ""],
    );
    assert.ok((await lireDocument(site.identifiant, "Énoncé n°1 & 50% #2.bin")).equals(octets));
  });
});

test("a programme is copied and deleted, a document replaced and deleted", async () => {
  const fichier = join(site.dossier, "Autre.pdf");
  writeFileSync(fichier, "%PDF nouveau");
  const page = await enseignant(Vue.programmes, kTelephone);
  const adresse = await page.evaluer(`${await page.trouver(".contenu a.document")}.href`);
  await page.cliquer("button", "Dupliquer");
  await page.cliquer(".contenu:last-child button", "Supprimer");
  await page.cliquer("[data-cle=documents]");
  await page.donnerFichiers("dialog button", "Mettre à jour : Cours001.pdf", fichier);
  await page.trouver("dialog .note", "à envoyer");
  await verifier(page, "documents");
  await page.cliquer("dialog .plein");
  assert.equal(await issue(page), kEnregistree);
  assert.match(await page.lire(".onglets-programmes [aria-current]"), /^Copie de /);
  assert.equal(await page.compter(".contenu"), 3);
  await patienter(async () => (await (await site.demander(adresse)).text()) === "%PDF nouveau");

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

test("the password is changed", async () => {
  const page = await enseignant(Vue.compte);
  const essayer = async (...textes) => {
    for (const [rang, texte] of textes.entries()) await page.taper(`.compte label:nth-child(${rang + 1}) input`, texte);
    await page.touche("Enter");
    return issue(page);
  };
  const nouveau = "Un été à Valmont, 7 !";
  assert.match(await essayer("faux", nouveau, nouveau), /actuel est incorrect/);
  assert.match(await essayer(site.motDePasse, nouveau, "autre"), /sont différentes/);
  assert.match(await essayer(site.motDePasse, "court", "court"), /au moins 12/);
  const personnel = `${site.identifiant}@univ-valmont.example`;
  assert.match(await essayer(site.motDePasse, personnel, personnel), /n'a pas été modifié/);
  assert.equal(await essayer(site.motDePasse, nouveau, nouveau), "Votre mot de passe a été modifié.");
  site.motDePasse = nouveau;
  await resteVrai(() => enseignant(Vue.compte));
});

test("all five are still there after both programs were killed", async () => {
  await site.tuer();
  await site.ouvrir();
  assert.equal(durables.length, 5);
  for (const constater of durables) await constater();
});
