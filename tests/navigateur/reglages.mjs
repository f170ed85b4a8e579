// A school that has made other choices than the demonstration one, and has a portal.
import assert from "node:assert/strict";
import { test } from "node:test";
import { patienter } from "./site.mjs";
import {
  choisie,
  choisirPremier,
  demanderUneSalle,
  detourner,
  enseignant,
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

const kPiege = `<img src=x onerror=alert(1)> '); "&`;

preparer({
  ecole: {
    "Divers/NomEtablissement": kPiege,
    "PageAccueil/TexteIntroductif": kPiege,
    "PlanningGeneral/ConserverNumerosCalendaires": false,
    "PageAccueil/NomEtablissementTailleTexte": 60,
    "PageAccueil/EnteteHauteurFixe": 75,
    "PageAccueil/AccesEspace#1/NomEspaceTailleTexte": 20,
    "PageAccueil/AccesEspace#1/BoutonAccesEspaceLongueur": 200,
    "PageAccueil/AccesEspace#1/BoutonAccesEspaceHauteur": 150,
    "Ressource#1/RechercheSecondaire#1/NumeroGenreRecherche": 0,
    "Ressource#1/Affichage/Genre#8": true,
    "Ressource#1/Affichage/Genre#1/Position": 1,
    "Ressource#1/Affichage#2/Genre#9": false,
    "Ressource#3/MessageRecherche": kPiege,
    "Ressource#3/AfficherDomainePresence": false,
    "Ressource#3/AfficherLibelleLongSurBandeau": true,
    "Ressource#3/NePasAfficherDemiJournee": true,
    "Espace#0/SaisieNomDansListe": true,
    "Espace#0/AvecDelaiMinSaisieIndispos": true,
    "Espace#0/Onglet#7/Onglet#9": false,
    "Espace#0/Onglet#0/Onglet#10/AvecSaisie": false,
    "Espace#0/Onglet#0/Onglet#13/AvecSaisie": false,
    "Espace#0/ReservationDeSalle/AutoriserSaisieInvalide": true,
    "Espace#1/Onglet#5/Libelle": kPiege,
    "Espace#1/Entete.CouleurFond": "#1D5C4B",
    "Espace#1/EnteteNomTailleTexte": 24,
    "Espace#1/CouleurIntermediaire": "#3FA37C",
    "Espace#1/CouleurListe": "#CEF2D5", // which guests have at first
    "Espace#2/Onglet#3/AvecMotDePasse": true,
    "Espace#2/Onglet#3/MotDePasse": "Sésame",
  },
  web: `<ACTIVERLACCESENT>1</ACTIVERLACCESENT><IPAUTORISEES><IP>127.0.0.1</IP></IPAUTORISEES>
    <ACTIVERENCRYPTION>0</ACTIVERENCRYPTION>
    <PRECISERNOMPAGEACCUEIL>1</PRECISERNOMPAGEACCUEIL><NOMPAGEACCUEIL>accueil</NOMPAGEACCUEIL>
    <PRECISERNOMESPACEETUDIANTS>1</PRECISERNOMESPACEETUDIANTS><NOMESPACEETUDIANTS>eleves</NOMESPACEETUDIANTS>
    <PERMETTREACCESENSEIGNANT>1</PERMETTREACCESENSEIGNANT><PERMETTREACCESETUDIANT>1</PERMETTREACCESETUDIANT>`,
});

test("the texts of the school are never read as markup", async () => {
  for (const [chemin, selecteur] of [
    ["/accueil", "h1"],
    ["/eleves#o=5", ".onglets [aria-current]"],
  ]) {
    const page = await ouvrir(chemin);
    assert.equal(await page.lire(selecteur), kPiege);
    assert.equal(await page.compter("img"), 0);
    await verifier(page);
  }
});

test("pages lead to each other under the names that the school gave them", async () => {
  const page = await ouvrir("/eleves");
  await page.cliquer(".etablissement");
  await page.cliquer(".accueil a", "tudiant");
  await page.cliquer(".version a");
  await page.trouver(".choix");
  assert.equal(await page.evaluer("location.pathname"), "/mobile.eleves");
});

const style = (page, selecteur, propriete) =>
  page.evaluer(`getComputedStyle(document.querySelector(${JSON.stringify(selecteur)})).${propriete}`);

for (const ecran of [kEcran, kTelephone, { ...kEcran, sombre: true }]) {
  const nom = `${ecran.largeur} pixels wide${ecran.sombre ? ", in the dark" : ""}`;

  test(`names, buttons and the header have the sizes that the school gave them, ${nom}`, async () => {
    const page = await ouvrir("/accueil", ecran);
    await verifier(page, `accueil choisi${ecran.sombre ? " sombre" : ""}`);
    const mesurer = (selecteur) =>
      page.evaluer(`[...document.querySelectorAll("${selecteur}")].map((e) => [e.offsetWidth, e.offsetHeight])`);
    const [[large, basse], [etroite, haute]] = await mesurer(".accueil a");
    assert.ok(haute > 1.4 * basse, `${haute} and ${basse}`);
    assert.ok(etroite < large && etroite >= 300, `${etroite} and ${large}`);
  });

  test(`the header, what lies between and lists have the school's colours, ${nom}`, async () => {
    const page = await ouvrir("/eleves", ecran);
    await verifier(page, `liste choisie${ecran.sombre ? " sombre" : ""}`);
    assert.equal(await style(page, ".bandeau", "backgroundColor"), "rgb(29, 92, 75)");
    const sansChoix = ecran.sombre ? "rgb(34, 33, 42)" : "rgb(255, 255, 255)";
    assert.notEqual(await style(page, ".noms a", "backgroundColor"), sansChoix);
    await choisirPremier(page, "romotion");
    await verifier(page, `cours choisis${ecran.sombre ? " sombre" : ""}`);
  });
}

test("courses tell what the school has chosen for each form, in its order", async () => {
  const page = await ouvrir("/eleves#o=3");
  await page.cliquer(".noms a");
  const textes = await page.evaluer(`${await page.trouver(".grille .cours:not(.court)")}.innerText`);
  assert.match(textes, / - \d+ /, "its dates, which lists do not have");
  await page.cliquer("[data-cle=liste]");
  assert.equal(await style(page, ".jour .heures", "clipPath"), "inset(50%)");
});

test("only a grid asks for what it alone tells, and does without when nobody answers", async () => {
  for (const [ecran, demandes] of [
    [kTelephone, 0],
    [kEcran, 1],
  ]) {
    const page = await ouvrir("/eleves#o=3", ecran);
    await page.trouver(".noms a");
    await detourner(
      page,
      `(nom, appeler) => {
      if (nom !== "FonctionRenvoyerKRTCoursMultiple") return appeler();
      window.demandes = (window.demandes ?? 0) + 1;
      return Promise.reject(new TypeError());
    }`,
    );
    await page.cliquer(".noms a");
    await page.trouver(".cours strong");
    await page.attendreCalme();
    assert.equal(await page.evaluer("Math.min(window.demandes ?? 0, 1)"), demandes);
  }
});

test("weeks count from the beginning of the year, and groups go by their codes", async () => {
  const page = await ouvrir(`/eleves#o=3&${choisie(9)}`);
  await detourner(
    page,
    `(nom, appeler, corps) => {
    if (nom === "FonctionListeDeTDEtOptionDuDiplome") window.demande = Leger.decoder(corps.get("parametre"));
    return appeler();
  }`,
  );
  await page.cliquer(".noms a");
  assert.equal(await page.lire(".semaines small"), "Semaine 9");
  assert.match(await page.attendre("window.demande"), /<GenreRecherche[^>]*>0</);
});

test("a room has its long name, no line of weeks, and no half-day that is empty", async () => {
  const page = await ouvrir(`/eleves#o=5&${choisie(5)}`); // with its day off some rooms have only mornings
  await page.trouver(".noms a");
  const salles = await page.evaluer("[...document.querySelectorAll('.noms a')].map((a) => [a.textContent, a.hash])");
  const lignes = new Set();
  for (const [nom, adresse] of salles) {
    await page.evaluer(`location.hash = "${adresse}"`);
    await page.trouver("h1", nom);
    await page.attendreCalme();
    assert.notEqual(await page.lire("h1"), nom);
    assert.equal(await page.compter(".presence button"), 0);
    if (await page.compter(".cours")) lignes.add(await page.compter(".grille tbody tr"));
    if (lignes.size > 1) return;
  }
  assert.fail(`all days have ${[...lignes]} places`);
});

test("guests give the password of a tab once, however many sessions pass", async () => {
  const page = await ouvrir("/invite");
  const essayer = async (motDePasse) => {
    await page.taper(".connexion input", motDePasse);
    await page.touche("Enter");
  };
  await essayer("faux");
  await page.trouver(".erreur", "incorrect");
  await verifier(page, "onglet protege");
  await redemarrer(page);
  await essayer(" Sésame\t"); // as he has copied it
  await page.trouver(".noms a");
  await redemarrer(page);
  await choisirPremier(page, "romotion");

  await page.aller(`${site.adresse}/test.html`);
  await page.evaluer("history.back()"); // somebody else may be there now
  await page.trouver(".connexion");
});

test("teachers find their name in a list", async () => {
  const page = await ouvrir("/enseignant");
  await page.trouver("[role=option]", "Martin");
  await verifier(page, "connexion par liste");
});

test("unavailabilities are entered some weeks ahead", async () => {
  const page = await enseignant(Vue.indisponibilites);
  await page.cliquer("td > .Disponible");
  assert.match(await issue(page), /2 semaines à l'avance/);
  while ((await page.lire(".indisponibilites > .note")).includes("à l'avance"))
    await page.cliquer("[data-cle=suivant]");
  await page.cliquer("td > .Disponible");
  assert.equal(await valider(page), "Votre saisie est enregistrée.");
});

test("tabs for reading only show what they have, without a form", async () => {
  const page = await enseignant(Vue.programmes);
  await page.trouver(".programmes a.document");
  assert.equal(await page.compter(".vue :is(input, textarea, .plein, .simple)"), 0);
  await verifier(page, "programme en lecture");
  await page.cliquer(".vues a", "Saisie des absences");
  await page.pointer(".seances-appel a");
  await page.trouver(".eleves input");
  assert.equal(await page.compter(".vue :is(input:enabled, .plein)"), 0);
  await verifier(page, "appel en lecture");
});

test("requests are confirmed without their list, also those with problems", async () => {
  const page = await enseignant(Vue.reservation);
  await demanderUneSalle(page, "Libre");
  assert.equal(await valider(page), "Votre demande est enregistrée.");
  await page.cliquer(".creneaux .sienne", "Occupé");
  await page.trouver(".obstacles");
  assert.equal(await valider(page), "Votre demande est enregistrée.");
});

async function appelerPortail(nom, contenu) {
  const body = new URLSearchParams({ ParametresCAS: `<${nom}>${contenu}</${nom}>` });
  return (await site.demander("/appelProxyCAS", { method: "POST", body })).text();
}

const federer = async (identite = "") => {
  const demande = `<login T="3">mlucas</login>${identite}<Espaces><Espace G="0"/></Espaces>`;
  return /<User G="0" N="(\d+)"/.exec(await appelerPortail("CAS_FederationIdentites", demande))?.[1];
};

// The page of the portal, with that view of a teacher in its second frame.
async function ouvrirPortail(ident, onglet, sousOnglet) {
  const acces = `<Onglet T="1">${onglet}</Onglet><SousOnglet T="1">${sousOnglet}</SousOnglet><Acces T="1">4</Acces>`;
  const jeton = await appelerPortail("CAS_DemandeJeton", `<Utilisateur G="0" N="${ident}"/>${acces}`);
  const [identification, secret] = [...jeton.matchAll(/ification[^>]*>(\w+)</g)].map(([, texte]) => texte);
  const page = await ouvrir("/test.html", kTelephone);
  const cadres = `<iframe name="${secret}" src="/framejeton"></iframe>
    <iframe src="/enseignant?FD=1&identifiant=${identification}"></iframe>`;
  await page.evaluer(`document.body.innerHTML = ${JSON.stringify(cadres)}`);
  return page;
}

test("the portal learns a teacher by his name, knows him by his login for good, and opens his space", async () => {
  assert.equal(await federer(), undefined);
  const ident = await federer(`<nom T="3">Martin</nom><prenom T="3">Lucas</prenom>`);
  assert.equal(await patienter(federer), ident);
  await site.tuer();
  await site.ouvrir();
  assert.equal(await federer(), ident);

  const page = await ouvrirPortail(ident, 0, 10);
  assert.equal(
    await page.attendre("frames[1].document.querySelector('.vue:has(.programmes) h1').textContent"),
    "Programme",
  );

  await page.aller(`${site.adresse}/invite`);
  await page.evaluer("history.back()");
  await page.attendre("frames[1].document.body.innerText.includes('Rechargez-la')");
});

test("a thumb that goes back within the portal is asked about his text, and then leaves it at once", async () => {
  const page = await ouvrirPortail(await federer(`<nom T="3">Martin</nom><prenom T="3">Lucas</prenom>`), 7, 8);
  const texte = "frames[1].document.querySelector('textarea')";
  await page.attendre(texte);
  await page.evaluer(`${texte}.click(); ${texte}.value = "Une demi-heure"; ${texte}.dispatchEvent(new Event("input"))`);
  for (const touche of ["Annuler", "Non"]) {
    assert.equal(await page.evaluer(`${texte}.value`), "Une demi-heure");
    await page.evaluer("history.back()");
    await page.attendre(`(frames[1].document.querySelector("dialog [value=${touche}]").click(), true)`);
    await page.attendre("!frames[1]?.document.querySelector('dialog')");
  }
  await page.attendre("location.href === 'about:blank'");
});

test("no touch on the band of a page leads out of the portal", async () => {
  const page = await ouvrirPortail(await federer(`<nom T="3">Martin</nom><prenom T="3">Lucas</prenom>`), 0, 10);
  await page.attendre("frames[1].document.querySelector('.etablissement')?.textContent");
  assert.equal(await page.evaluer("frames[1].document.querySelectorAll('.bandeau [href*=FD]').length"), 0);
});
