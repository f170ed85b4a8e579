// An entry when something breaks on its way: it is never lost in silence, and never applied twice.
import assert from "node:assert/strict";
import { mkdtempSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { test } from "node:test";
import { patienter } from "./site.mjs";
import {
  avancer,
  choisie,
  choisirPremier,
  connecter,
  demanderUneSalle,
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
  Vue,
} from "./visite.mjs";

// Else the main server would refuse the same request when it comes a second time.
preparer({ ecole: { "Espace#0/ReservationDeSalle/AutoriserSaisieInvalide": true } });

const kEnregistree = "Votre demande est enregistrée.";

async function remplir(commentaire) {
  const page = await enseignant(Vue.reservation);
  await page.pointer("[data-cle=suivant]"); // on a Friday few slots are left
  await demanderUneSalle(page, commentaire);
  return page;
}

const commentaire = (page) => page.evaluer("document.querySelector('textarea').value");

async function compterDemandes(texte) {
  const page = await enseignant(Vue.demandes);
  return page.evaluer(
    `[...document.querySelectorAll("article")].filter((a) => a.textContent.includes("${texte}")).length`,
  );
}

test("without a main server the form stays, and is saved when that is back", async () => {
  const page = await remplir("Avant");
  await site.serveur.tuer();
  await patienter(async () => !(await site.estPublie()));
  assert.match(await valider(page), /Réessayez plus tard/);
  assert.equal(await commentaire(page), "Avant");
  await site.ouvrirServeur();
  await patienter(() => site.estPublie());
  assert.equal(await valider(page), kEnregistree);
  assert.equal(await compterDemandes("Avant"), 1);
});

test("when the main server dies during the call, the page does not say that it is saved", async () => {
  const page = await remplir("Pendant");
  await detourner(
    page,
    `async (nom, appeler) => {
    const reponse = await appeler();
    if (nom === "TraitementEnCours" && window.envoyee) window.demandes = (window.demandes ?? 0) + 1;
    window.envoyee ||= nom === "SaisieReservationDeSalle";
    return reponse;
  }`,
  );
  site.serveur.signaler("SIGSTOP");
  await page.cliquer(".validation .plein");
  await page.attendre("window.demandes >= 2");
  await site.serveur.tuer();
  await page.trouver(".etat", "attend son retour");
  await site.ouvrirServeur();
  assert.match(await issue(page), /n'a pas pu être confirmé/);
  assert.equal(await commentaire(page), "Pendant");
  assert.equal(await compterDemandes("Pendant"), 0);
  assert.equal(await valider(page), kEnregistree);
  assert.equal(await compterDemandes("Pendant"), 1);
});

// The connection breaks when the first answer to that function is on its way, until `coupe` is false.
const perdreLaReponse = (page, fonction) =>
  detourner(
    page,
    `async (nom, appeler) => {
    if (window.coupe) throw new TypeError();
    const reponse = await appeler();
    if (nom !== "${fonction}" || window.coupe === false) return reponse;
    window.coupe = true;
    throw new TypeError();
  }`,
  );

// Attaches a file to the first content of the programme.
async function joindre(page, fichier) {
  await page.cliquer(".contenu [data-cle^=joindre]");
  await page.donnerFichiers("dialog button", "Ajouter des documents", fichier);
  await page.trouver("dialog .note", "à envoyer");
  await page.touche("Escape");
}

test("an entry whose answer was lost is not made again", async () => {
  const page = await remplir("Après");
  await perdreLaReponse(page, "SaisieReservationDeSalle");
  assert.match(await valider(page), /n'a pas pu être confirmé/);
  await patienter(() => compterDemandes("Après"));
  await page.evaluer("window.coupe = false");
  assert.equal(await valider(page), kEnregistree);
  assert.equal(await compterDemandes("Après"), 1);
});

test("a request whose answer was lost does not pass for one of another room", async () => {
  for (const listePubliee of [true, false]) {
    const texte = `Ailleurs ${listePubliee}`;
    const page = await remplir(texte);
    await page.evaluer(`{ const { app } = document.querySelector(".saisie").saisie, { adresseDe } = app;
      app.adresseDe = (vue) => (vue === 9 && !${listePubliee} ? undefined : adresseDe.call(app, vue)); 0 }`);
    await perdreLaReponse(page, "SaisieReservationDeSalle");
    assert.match(await valider(page), /n'a pas pu être confirmé/);
    await patienter(() => compterDemandes(texte));
    await page.evaluer("window.coupe = false");
    await page.cliquer(".reservation .panneau button"); // asks for the rooms again
    await page.pointer(".salles label:has(:checked)");
    await page.attendreCalme();
    const salle = await page.evaluer("document.querySelector('.salles label:last-child span').firstChild.data");
    await page.pointer(".salles label:last-child");
    assert.equal(await valider(page), kEnregistree);
    const liste = await enseignant(Vue.demandes);
    assert.ok((await liste.lire("article", texte)).includes(salle), `${salle}, ${listePubliee}`);
  }
});

test("an entry that still waits when its answer was lost is not made again", async () => {
  const page = await remplir("Patience");
  await detourner(
    page,
    `async (nom, appeler) => {
    const reponse = await appeler();
    if (nom === "SaisieReservationDeSalle" && (window.envois = (window.envois ?? 0) + 1) === 1) throw new TypeError();
    return reponse;
  }`,
  );
  site.serveur.signaler("SIGSTOP");
  assert.match(await valider(page), /n'a pas pu être confirmé/);
  await page.cliquer(".validation .plein");
  await page.attendre("window.envois === 2");
  site.serveur.signaler("SIGCONT");
  assert.equal(await issue(page), kEnregistree);
  assert.equal(await compterDemandes("Patience"), 1);
});

test("whoever leaves by a link or signs out is asked what becomes of his text, and is gone then", async () => {
  for (const ecran of [kEcran, kTelephone]) {
    for (const [sortie, suite] of [
      ["a.etablissement", ".accueil"],
      ["[aria-label='Se déconnecter']", ".entree"],
    ]) {
      const page = await enseignant(Vue.compte, ecran);
      await page.pointer(".vues a", "Programme");
      await page.taper("textarea", "Inachevé");
      for (const choix of ["Annuler", "Annuler", "Non"]) {
        await page.pointer(sortie);
        await page.trouver("dialog", "Souhaitez-vous valider");
        assert.equal(await commentaire(page), "Inachevé");
        await page.cliquer("dialog form button", choix);
      }
      await page.trouver(suite);
      const adresse = await page.evaluer("location.href");
      await page.evaluer("history.back()");
      await page.attendre(`location.href !== "${adresse}" && document.querySelector(".entree") !== null`);
    }
  }
});

test("whoever stops the page that he was leaving for goes on as before, and is asked again", async () => {
  const page = await remplir("Abandonné");
  await page.evaluer("document.querySelector('a.etablissement').href = 'javascript:0'"); // no page comes, as if stopped
  const partir = async () => {
    await page.pointer("a.etablissement");
    await page.cliquer("dialog form button", "Non");
  };
  await partir();
  await page.taper("textarea", "Finalement");
  await partir();
  site.serveur.signaler("SIGSTOP");
  setTimeout(() => site.serveur.signaler("SIGCONT"), 500);
  assert.equal(await valider(page), kEnregistree);
  assert.equal(await compterDemandes("Finalement"), 1);
});

test("a link out of the page waits for the entry that is on its way", async () => {
  const page = await remplir("Sortie");
  site.serveur.signaler("SIGSTOP");
  await page.cliquer(".validation .plein");
  await page.cliquer("a.etablissement");
  site.serveur.signaler("SIGCONT");
  await page.trouver(".accueil");
  assert.equal(await compterDemandes("Sortie"), 1);
});

test("a double click makes one request, and says so", async () => {
  const page = await remplir("Double");
  await page.pointer(".validation .plein", "", 2);
  assert.equal(await page.lire(".etat"), kEnregistree);
  assert.equal(await compterDemandes("Double"), 1);
});

test("a page that a suspended site has turned away is asked for again, without signing in", async () => {
  const page = await enseignant(Vue.compte);
  await site.serveur.tuer();
  await patienter(async () => !(await site.estPublie()));
  await page.cliquer(".vues a", "Indisponibilités");
  assert.match(await page.lire(".panneau"), /Réessayez plus tard/);
  await site.ouvrirServeur();
  await patienter(() => site.estPublie());
  await page.cliquer(".panneau button");
  await page.trouver(".indisponibilites");
});

test("a document arrives although its announcement got no answer, and its entry was lost", async () => {
  const fichier = join(site.dossier, "Notes.txt");
  writeFileSync(fichier, "Notes");
  const page = await enseignant(Vue.programmes);
  await detourner(
    page,
    `async (nom, appeler) => {
    if (nom === "SaisieProgramme" && !window.perdue) throw (window.perdue = new TypeError());
    const reponse = await appeler();
    if (nom === "AnnonceTransfertDeFichier" && !window.coupe) throw (window.coupe = new TypeError());
    return reponse;
  }`,
  );
  await page.cliquer("[data-cle=documents]");
  await page.donnerFichiers("dialog button", "Ajouter des documents", fichier);
  await page.trouver("dialog .note", "à envoyer");
  await page.cliquer("dialog .plein");
  assert.match(await issue(page), /ne répond pas/);
  assert.ok(await page.evaluer("GEspace.session.ranimer().then(Boolean)")); // not mute
  assert.match(await valider(page), /n'a pas pu être confirmé/);
  assert.equal(await valider(page), "Votre saisie est enregistrée.");
});

test("a document arrives although the network has swallowed the end of its transfer", async () => {
  const fichier = join(site.dossier, "Fin.txt");
  writeFileSync(fichier, "Fin");
  const page = await enseignant(Vue.programmes);
  await page.evaluer(`{ const [appeler, minuter] = [fetch, setTimeout];
    setTimeout = (suite, duree) => minuter(suite, duree / 20);
    fetch = (chemin, options) => {
      if (window.avalee || options.body.get("nomdefonction") !== "ConfirmationTransfertDeFichier")
        return appeler(chemin, options);
      window.avalee = true;
      return new Promise((_, perdre) => options.signal.addEventListener("abort", perdre));
    }; 0 }`);
  await joindre(page, fichier);
  assert.equal(await valider(page), "Votre saisie est enregistrée.");
  assert.ok(await page.evaluer("avalee"));
});

test("a photo whose entry got no answer is not saved twice, whatever another page has written since", async () => {
  const fichier = join(site.dossier, "image.jpg");
  writeFileSync(fichier, "Tableau");
  const [page, autre] = [await enseignant(Vue.programmes), await enseignant(Vue.programmes)];
  await perdreLaReponse(page, "SaisieProgramme");
  await joindre(page, fichier);
  await page.taper("textarea", "Voir la photo");
  assert.match(await valider(page), /n'a pas pu être confirmé/);
  await patienter(async () => {
    const lue = await enseignant(Vue.programmes);
    return (await commentaire(lue)) === "Voir la photo";
  });
  await autre.taper("textarea", "Pour mardi");
  assert.match(await valider(autre), /aussi été modifié/);
  assert.equal(await valider(autre), "Votre saisie est enregistrée.");
  await page.evaluer("window.coupe = false");
  assert.equal(await valider(page), "Votre saisie est enregistrée.");
  assert.equal(await commentaire(page), "Voir la photo\nPour mardi");
  assert.equal(await page.evaluer("document.body.textContent.match(/image[^.]*\\.jpg/g).length"), 1);
});

test("who goes on after an entry without an answer saves the rest, and his photo once", async () => {
  const fichier = join(site.dossier, "IMG_1.jpg");
  writeFileSync(fichier, "Schéma");
  const page = await enseignant(Vue.programmes);
  await perdreLaReponse(page, "SaisieProgramme");
  await joindre(page, fichier);
  await page.taper("textarea", "Pour mardi");
  assert.match(await valider(page), /n'a pas pu être confirmé/);
  await patienter(async () => (await commentaire(await enseignant(Vue.programmes))) === "Pour mardi");
  await page.evaluer("window.coupe = false");
  await page.taper("textarea", "Pour jeudi");
  assert.equal(await valider(page), "Votre saisie est enregistrée.");
  assert.equal(await commentaire(page), "Pour jeudi");
  assert.equal(await page.evaluer("document.body.textContent.match(/IMG_1/g).length"), 1);
});

// Holds the first upload until `partir()` is called.
const retenirLeTransfert = (page) =>
  detourner(
    page,
    `async (nom, appeler) => {
    if (nom === "AnnonceTransfertDeFichier") {
      window.transferts = (window.transferts ?? 0) + 1;
      await new Promise((suite) => (window.partir = suite));
    }
    return appeler();
  }`,
  );

test("what another page writes while a photo is on its way stays, and the photo leaves once", async () => {
  const fichier = join(site.dossier, "Tableau.jpg");
  writeFileSync(fichier, "Tableau");
  for (const reste of [true, false]) {
    const [page, autre] = [await enseignant(Vue.programmes), await enseignant(Vue.programmes)];
    await retenirLeTransfert(page);
    await joindre(page, fichier);
    await page.taper("textarea", `Voir le tableau ${reste}`);
    await page.cliquer(".validation .plein");
    await page.attendre("'partir' in window");
    await autre.taper("textarea", `Pour mardi ${reste}`);
    assert.equal(await valider(autre), "Votre saisie est enregistrée.");
    const peutFermer = () => page.evaluer("dispatchEvent(new Event('beforeunload', { cancelable: true }))");
    if (!reste) {
      await page.cliquer(".vues a", "Compte");
      await page.cliquer("dialog form button", "Oui");
      await page.trouver("main[aria-busy]");
      assert.equal(await peutFermer(), false);
    }
    await page.evaluer("partir()");
    if (reste) {
      assert.match(await issue(page), /aussi été modifié/);
      assert.equal(await valider(page), "Votre saisie est enregistrée.");
    }
    const attendu = `Pour mardi ${reste}\nVoir le tableau ${reste}`;
    await patienter(async () => (await commentaire(await enseignant(Vue.programmes))) === attendu);
    await patienter(peutFermer);
    assert.equal(await page.evaluer("transferts"), 1);
  }
});

test("what is refused while somebody reads the question whether he leaves is not lost", async () => {
  const fichier = join(site.dossier, "Carte.jpg");
  writeFileSync(fichier, "Carte");
  const [page, autre] = [await enseignant(Vue.programmes), await enseignant(Vue.programmes)];
  await retenirLeTransfert(page);
  await joindre(page, fichier);
  await page.taper("textarea", "Voir la carte");
  await page.cliquer(".validation .plein");
  await page.attendre("'partir' in window");
  await autre.taper("textarea", "Pour vendredi");
  assert.equal(await valider(autre), "Votre saisie est enregistrée.");
  await page.cliquer(".vues a", "Compte");
  await page.trouver("dialog", "Quitter cette page");
  await page.evaluer("partir()");
  assert.match(await issue(page), /aussi été modifié/);
  await page.cliquer("dialog form button", "Oui");
  await page.trouver("dialog", "Souhaitez-vous valider");
  await page.cliquer("dialog form button", "Oui");
  await page.trouver(".compte");
  assert.equal(await commentaire(await enseignant(Vue.programmes)), "Pour vendredi\nVoir la carte");
});

test("a photo whose entry never arrived is not taken for another one of that name", async () => {
  const [page, autre] = [await enseignant(Vue.programmes), await enseignant(Vue.programmes)];
  await detourner(
    page,
    `(nom, appeler) => {
    if (nom === "SaisieProgramme" && !window.perdue) throw (window.perdue = new TypeError());
    return appeler();
  }`,
  );
  for (const [ouverte, contenu, reponse] of [
    [page, "Le cœur", /n'a pas pu être confirmé/],
    [autre, "La main", /est enregistrée/],
  ]) {
    const fichier = join(mkdtempSync(join(site.dossier, "photo-")), "schema.jpg");
    writeFileSync(fichier, contenu);
    await joindre(ouverte, fichier);
    assert.match(await valider(ouverte), reponse);
  }
  assert.equal(await valider(page), "Votre saisie est enregistrée.");
  assert.equal(await page.evaluer("document.body.textContent.match(/schema[^.]*\\.jpg/g).length"), 2);
});

test("a file that has changed on the disk since it was chosen is named, and can be chosen again", async () => {
  const fichier = join(site.dossier, "Sujet.txt");
  writeFileSync(fichier, "Brouillon");
  const page = await enseignant(Vue.programmes);
  await joindre(page, fichier);
  writeFileSync(fichier, "");
  assert.match(await valider(page), /Sujet.txt.* a changé ou disparu/);
  writeFileSync(fichier, "Sujet corrigé");
  await page.cliquer("[data-cle=documents]");
  await page.donnerFichiers("dialog button", "Mettre à jour : Sujet.txt", fichier);
  // Firefox reads what is there now, be it empty.
  await page.evaluer("File.prototype.arrayBuffer = async () => new ArrayBuffer(0); 0");
  await page.cliquer("dialog .plein");
  assert.match(await issue(page), /Sujet.txt.* a changé ou disparu/);
  await page.evaluer("delete File.prototype.arrayBuffer");
  assert.equal(await valider(page), "Votre saisie est enregistrée.");
  const lien = await page.trouver("a", "Sujet.txt");
  assert.equal(await page.evaluer(`fetch(${lien}.href).then((reponse) => reponse.text())`), "Sujet corrigé");
});

test("a photo that never left is not taken for that of another page", async () => {
  const fichier = join(site.dossier, "photo.jpg");
  writeFileSync(fichier, "Craie");
  const page = await enseignant(Vue.programmes);
  await perdreLaReponse(page, "SaisieProgramme");
  await page.taper("textarea", "Deux photos");
  assert.match(await valider(page), /n'a pas pu être confirmé/);
  await patienter(async () => (await commentaire(await enseignant(Vue.programmes))) === "Deux photos");
  await page.evaluer(`{ window.coupe = false;
    const envoyer = XMLHttpRequest.prototype.send;
    XMLHttpRequest.prototype.send = function () { XMLHttpRequest.prototype.send = envoyer; this.abort(); this.onloadend(); }; 0 }`);
  await joindre(page, fichier);
  assert.match(await valider(page), /ne répond pas/);
  const autre = await enseignant(Vue.programmes);
  await joindre(autre, fichier);
  assert.equal(await valider(autre), "Votre saisie est enregistrée.");
  assert.equal(await valider(page), "Votre saisie est enregistrée.");
  assert.equal(await page.evaluer("document.body.textContent.match(/photo[^.]*\\.jpg/g).length"), 2);
});

test("what is taken back after an entry without an answer does not stay unseen", async () => {
  const page = await enseignant(Vue.appel);
  await page.pointer(".seances-appel li:nth-child(2) a");
  const absent = "document.querySelector('.eleves input').checked";
  await page.pointer(".eleves label");
  const voulu = await page.evaluer(absent);
  await perdreLaReponse(page, "SaisieAbsences");
  assert.match(await valider(page), /n'a pas pu être confirmé/);
  const adresse = await page.evaluer("location.hash.slice(1)");
  const relire = async () => {
    const autre = await enseignant(adresse);
    await autre.trouver(".eleves");
    return autre.evaluer(absent);
  };
  await patienter(async () => (await relire()) === voulu);
  await page.pointer(".eleves label");
  await page.cliquer(".validation .plein");
  assert.match(await issue(page), /ne répond pas/);
  await page.evaluer("window.coupe = false");
  await page.cliquer(".vues a", "Compte");
  await page.cliquer("dialog form button", "Oui");
  await page.trouver(".etat", "Cette page montre maintenant ce qui est enregistré");
  assert.equal(await page.evaluer(absent), voulu);
  await page.pointer(".eleves label");
  assert.equal(await valider(page), "Votre saisie est enregistrée.");
  assert.equal(await relire(), !voulu);
});

test("who goes on otherwise after an entry without an answer has what he took back saved, too", async () => {
  const appel = await enseignant(Vue.appel);
  await appel.pointer(".seances-appel li:nth-child(2) a");
  const feuille = await appel.evaluer("location.hash.slice(1)");
  const indisponibilites = await enseignant(Vue.indisponibilites);
  const demiJours = await indisponibilites.evaluer(
    "[...document.querySelectorAll('td > .Disponible')].map(({ dataset }) => `[data-cle='${dataset.cle}']`)",
  );
  for (const [page, fonction, adresse, [premier, second]] of [
    [appel, "SaisieAbsences", feuille, [".eleves label", ".eleves label:nth-child(2)"]],
    [indisponibilites, "SaisieIndisponibilites", Vue.indisponibilites, demiJours],
  ]) {
    const lire = async (lue) => {
      await lue.trouver(premier);
      const choisis = `${JSON.stringify([premier, second])}.map((choix) =>
        document.querySelector(choix).matches(":has(:checked), [aria-pressed=true]"))`;
      return lue.evaluer(choisis);
    };
    const avant = await lire(page);
    await perdreLaReponse(page, fonction);
    await page.pointer(premier);
    assert.match(await valider(page), /n'a pas pu être confirmé/);
    await patienter(async () => (await lire(await enseignant(adresse)))[0] !== avant[0]);
    await page.evaluer("window.coupe = false");
    await page.pointer(premier);
    await page.pointer(second);
    assert.equal(await valider(page), "Votre saisie est enregistrée.");
    assert.deepEqual(await lire(await enseignant(adresse)), [avant[0], !avant[1]], fonction);
  }
});

test("a cancellation without an answer is made again by who leaves", async () => {
  const reservation = await remplir("Annulation");
  assert.equal(await valider(reservation), kEnregistree);
  const page = await enseignant(Vue.demandes);
  await detourner(
    page,
    `(nom, appeler) => {
    if (nom === "SaisieReservationDeSalle" && !window.perdue) throw (window.perdue = new TypeError());
    return appeler();
  }`,
  );
  const carte = await page.trouver("article", "Annulation");
  await page.evaluer(`[...${carte}.querySelectorAll("button")].at(-1).click()`);
  await page.cliquer("dialog form button", "Oui");
  assert.match(await issue(page), /n'a pas pu être confirmé/);
  await page.cliquer(".vues a", "Réserver");
  await page.cliquer("dialog form button", "Oui");
  await page.trouver(".reservation");
  assert.match(await (await enseignant(Vue.demandes)).lire("article", "Annulation"), /Annulée/);
});

test("when the connection breaks during the last upload, only that one is repeated, and left pages give way", async () => {
  const fichiers = [1, 2, 3, 4, 5].map((rang) => join(site.dossier, `Film${rang}.mp4`));
  fichiers.forEach((fichier) => writeFileSync(fichier, Buffer.alloc(9_900_000)));
  let page;
  for (let ouverte = 1; ouverte <= 3; ouverte++) {
    page = await enseignant(Vue.programmes);
    await page.evaluer(`{ const envoyer = XMLHttpRequest.prototype.send;
      XMLHttpRequest.prototype.send = function (corps) {
        if (++window.envois >= 5 && window.coupe) this.upload.onprogress = () => this.abort();
        return envoyer.call(this, corps);
      };
      [window.coupe, window.envois] = [true, 0]; 0 }`);
    await page.cliquer("[data-cle=documents]");
    await page.donnerFichiers("dialog button", "Ajouter des documents", ...fichiers);
    await page.trouver("dialog .note", "à envoyer");
    await page.cliquer("dialog .plein");
    assert.match(await issue(page), /ne répond pas/);
    assert.match(await valider(page), /ne répond pas/);
  }
  await page.evaluer("window.coupe = false");
  assert.equal(await valider(page), "Votre saisie est enregistrée.");
  assert.equal(await page.evaluer("window.envois"), 7);
});

test("a form outlives its session, also when the password is not given at once", async () => {
  const page = await remplir("Session");
  await redemarrer(page);
  await page.cliquer(".validation .plein");
  await page.trouver("dialog .connexion");
  await page.touche("Escape");
  assert.match(await issue(page), /session a expiré/);
  await page.cliquer(".validation .plein");
  await connecter(page, site.motDePasse);
  assert.equal(await issue(page), kEnregistree);
  assert.equal(await compterDemandes("Session"), 1);
});

test("what the main server refuses is told in its words, and stays in the form", async () => {
  const page = await enseignant(Vue.programmes);
  const nom = await page.evaluer("document.querySelector('.contenu:nth-child(2) input').value");
  await page.taper("textarea", "À garder");
  await page.taper(".contenu input", nom);
  assert.match(await valider(page), /a déjà un contenu nommé/);
  assert.equal(await commentaire(page), "À garder");
});

test("pages that are open when another year comes begin again with it", async () => {
  const promotions = await ouvrir("/etudiant#o=3");
  const page = await enseignant(`${Vue.appel}&${choisie(9)}`);
  const debut = await page.lire(".semaines option");
  await site.serveur.tuer();
  await patienter(async () => !(await site.estPublie()));
  site.creerEcole("--date", new Date(Date.now() - 28 * 24 * 3600 * 1000).toLocaleDateString("fr"));
  await site.ouvrirServeur();
  await patienter(() => site.estPublie());

  await promotions.pointer(".noms a");
  await promotions.attendre(`document.querySelector(".semaines option").textContent !== "${debut}"`);
  await page.pointer("[data-cle=suivant]");
  await page.trouver(".entree");
  await entrer(page);
  assert.notEqual(await page.lire(".semaines option"), debut);
  assert.doesNotMatch(await page.evaluer("location.hash"), /s=/);
});

test("in a tunnel a page marks today and shows the week that it has read ahead, and out of it all others", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await page.attendreCalme();
  await page.evaluer(`{ const [appeler, minuter] = [fetch, setTimeout];
    setTimeout = (suite, duree) => minuter(suite, tunnel ? duree / 20 : duree);
    fetch = (chemin, options) => tunnel
      ? new Promise((_, perdre) => options.signal?.addEventListener("abort", perdre))
      : appeler(chemin, options);
    window.tunnel = true; }`);
  // To another working day of the week that is shown.
  await avancer(page, [2, 1, -1, -1, -1, -1, 3][await page.evaluer("new Date().getDay()")]);
  const jour = await page.evaluer("new Date().toLocaleDateString('fr', { weekday: 'long' })");
  await page.evaluer("document.dispatchEvent(new Event('visibilitychange'))");
  assert.match(await page.lire(".grille th[aria-current]"), new RegExp(jour));
  const montrer = async (tunnel) => {
    const lundi = await page.lire(".grille thead th:nth-child(2)");
    await page.cliquer("[data-cle=suivant]");
    await page.evaluer(`window.tunnel = ${tunnel}; 0`);
    await page.attendreCalme();
    assert.notEqual(await page.lire(".grille thead th:nth-child(2)"), lundi);
    assert.equal(await page.compter(".panneau"), 0);
  };
  await montrer(true);
  await montrer(false);
});

test("the list of requests follows what was booked elsewhere, and leaves a cancellation in doubt alone", async () => {
  const [page, autre] = [await enseignant(Vue.demandes), await remplir("Ailleurs")];
  const revenir = async () => {
    await avancer(page, 1 / 100);
    await page.evaluer("document.dispatchEvent(new Event('visibilitychange'))");
  };
  assert.equal(await valider(autre), kEnregistree);
  await revenir();
  const carte = await page.trouver("article", "Ailleurs");
  await detourner(page, `(nom, appeler) => nom.startsWith("Saisie") ? Promise.reject(new TypeError()) : appeler()`);
  await page.evaluer(`[...${carte}.querySelectorAll("button")].at(-1).click()`);
  await page.cliquer("dialog form button", "Oui");
  const doute = await issue(page);
  await revenir();
  await page.evaluer("GEspace.session.ranimer().then(() => GEspace.session.ranimer()).then(Boolean)");
  assert.equal(await page.compter("dialog"), 0);
  assert.equal(await issue(page), doute);
});

test("while nobody answers, only courses that he has read before stand below the dates that were chosen", async () => {
  const page = await ouvrir("/etudiant");
  await choisirPremier(page, "romotion");
  await page.attendreCalme();
  const lundi = ".grille thead th:nth-child(2)";
  const date = JSON.stringify(await page.lire(lundi));
  await avancer(page, 1 / 100);
  await page.evaluer("fetch = () => new Promise(() => {}); 0");
  await page.cliquer("[data-cle=suivant]"); // it was read ahead
  await page.attendre(`document.querySelector("${lundi}").textContent.trim() !== ${date}`);
  await page.cliquer("[data-cle=suivant]");
  await page.attendre("document.querySelector('.semaine[aria-busy]:empty')");
});

test("a screen whose first call was lost begins again by itself", async () => {
  const page = await ouvrir("/test.html");
  await page.commander("Page.addScriptToEvaluateOnNewDocument", {
    source: `{ const minuter = setInterval; setInterval = (suite, duree) => minuter(suite, duree / 50); }`,
  });
  await page.commander("Network.setBlockedURLs", { urls: ["*/appelfonction*"] });
  await page.aller(`${site.adresse}/invite`);
  await page.trouver("[role=alert]", "ne répond pas");
  await page.commander("Network.setBlockedURLs", { urls: [] });
  await page.trouver(".noms a");
});
