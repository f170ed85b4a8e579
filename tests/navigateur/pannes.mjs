// An entry when something breaks on its way: it is never lost in silence, and never applied twice.
import assert from "node:assert/strict";
import { test } from "node:test";
import { patienter } from "./site.mjs";
import { connecter, demanderUneSalle, enseignant, issue, site, valider, Vue } from "./visite.mjs";

const kEnregistree = "Votre demande est enregistrée.";

async function remplir(commentaire) {
  const page = await enseignant(Vue.reservation);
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

// `surAppel` is the text of a function that gets the name of each call, and a function that makes it.
const detourner = (page, surAppel) =>
  page.evaluer(`{ const vrai = fetch;
    fetch = (chemin, options) => (${surAppel})(options.body.get("nomdefonction"), () => vrai(chemin, options)); 0 }`);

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

test("an entry whose answer was lost is not made again", async () => {
  const page = await remplir("Après");
  await detourner(
    page,
    `async (nom, appeler) => {
    if (window.coupe) throw new TypeError();
    const reponse = await appeler();
    if (nom !== "SaisieReservationDeSalle") return reponse;
    window.coupe = true;
    throw new TypeError();
  }`,
  );
  assert.match(await valider(page), /n'a pas pu être confirmé/);
  await patienter(() => compterDemandes("Après"));
  await page.evaluer("window.coupe = false");
  assert.equal(await valider(page), kEnregistree);
  assert.equal(await compterDemandes("Après"), 1);
});

test("a form outlives its session", async () => {
  const page = await remplir("Session");
  await site.web.tuer();
  await site.ouvrirWeb();
  await page.cliquer(".validation .plein");
  await connecter(page, site.motDePasse);
  assert.equal(await issue(page), kEnregistree);
  assert.equal(await compterDemandes("Session"), 1);
});

test("what the main server refuses is told in its words, and stays in the form", async () => {
  const page = await enseignant(Vue.programmes);
  await page.taper("textarea", "Trop tard");
  const autre = await enseignant(Vue.programmes);
  await autre.cliquer(".contenu button", "Supprimer");
  assert.equal(await valider(autre), "Votre saisie est enregistrée.");
  assert.doesNotMatch(await valider(page), /enregistr/);
  assert.equal(await commentaire(page), "Trop tard");
});
