// What several pages of one teacher write into his programmes, without a browser: nothing is undone by a page that has
// not seen it.
import assert from "node:assert/strict";
import { webcrypto as crypto } from "node:crypto";
import { readdirSync, readFileSync } from "node:fs";
import { test } from "node:test";
import vm from "node:vm";

const lireScript = (nom, parties = /./) => {
  const dossier = new URL(`../../wwwroot/Espace/script/${nom}/`, import.meta.url);
  const retenues = readdirSync(dossier).filter((partie) => parties.test(partie));
  return retenues.sort().map((partie) => readFileSync(new URL(partie, dossier), "utf8"));
};
const scripts = [
  ...lireScript("Librairie-63076.js"),
  ...lireScript("Enseignant-79881.js", /^(saisie|programmes_.*|documents)\.js$/),
];
const noms = "ChangementsProgrammes, Reprise, categorie, estNouveau, homonyme, nommerDocument, nouvelIdent, parIdent, reprendre";
const { ChangementsProgrammes, Reprise, categorie, estNouveau, homonyme, nommerDocument, nouvelIdent, parIdent, reprendre } =
  vm.runInContext(`${scripts.join("")}; ({ ${noms} })`, vm.createContext({ crypto, structuredClone, TextEncoder }));

// "A5:text" is a content of that name with 5 sessions, and the Ident of its letter; "*" stands before new ones, "!" behind
// moved ones.
test("a page takes over what another one has written", () => {
  const lire = (texte) => {
    const contenus = texte.split(" ").map((mot) => {
      const [, nouveau, nom, seances, deplace, description] = /^(\*?)(\w)(\d?)(!?):?(.*)$/.exec(mot);
      const ident = nom.charCodeAt() + (nouveau ? 4_000_000_000 : 0);
      const lignes = description.replaceAll("/", "\n");
      return { ident, nom, description: lignes, seances: Number(seances || 1), documents: [], deplace };
    });
    return { documents: [], programmes: [{ ident: 1, nom: "P", services: [], contenus }] };
  };
  const ecrire = (contenu) =>
    `${estNouveau(contenu) ? "*" : ""}${contenu.nom}${contenu.seances}:${contenu.description.replaceAll("\n", "/")}`
      .replace(/1:/, ":")
      .replace(/:$/, "");
  for (const [avant, ici, ailleurs, attendu, aRelire = ""] of [
    ["A:un B", "A:un B:ici", "A:ailleurs B", "A:ailleurs B:ici"],
    ["A:un", "A:ici", "A:ailleurs", "A:ailleurs/ici", "A"],
    ["A:un/deux", "A:un/ici", "A:un/deux/ailleurs", "A:un/ailleurs/ici", "A"],
    ["A:un//deux//trois", "A:un//deux//trois//ici", "A:un//deux//trois//la", "A:un//deux//trois//la//ici", "A"],
    ["A:un", "A:pareil", "A:pareil", "A:pareil"],
    ["A:un", "A:ici", "A:ici/ailleurs", "A:ici/ailleurs"], // somebody has gone on there
    ["A B", "A B:ici", "A", "A *B:ici"], // deleted there
    ["A B", "A:ici B", "A", "A:ici"],
    ["A B", "A", "A:ailleurs B", "A:ailleurs"], // deleted here
    ["A B", "A", "A B:ailleurs", "A B:ailleurs", "B"],
    ["A B C", "C! A B", "Z A B C", "C Z A B"],
    ["A B C", "A B C:ici", "C B A", "C:ici B A"],
    ["A B", "A B *N *M", "Z A B", "Z A B *N *M"],
    ["A", "A *N:ici", "A N5:ailleurs", "A N5:ailleurs/ici", "N"],
    ["A", "A2 *N3", "A4 N5", "A2 N3"],
  ]) {
    const page = lire(ici);
    const reprise = new Reprise(lire(avant), page, lire(ailleurs));
    const cas = `${avant} > ${ici} | ${ailleurs}`;
    assert.equal(page.programmes[0].contenus.map(ecrire).join(" "), attendu, cas);
    assert.equal(reprise.aRelire.map(({ nom }) => nom).join(" "), aRelire, cas);
  }
});

// The elements of what `categorie` has written: their name, their attributes, what stands in them.
function lireDocument(texte) {
  const ouverts = [{ enfants: [], texte: "" }];
  const decoder = (code) => code.replace(/&#(\d+);/g, (_, caractere) => String.fromCodePoint(caractere));
  for (const [, fin, nom, attributs, vide, suite] of texte.matchAll(/<(\/?)(\w+)([^>]*?)(\/?)>|([^<]+)/g)) {
    if (suite) ouverts.at(-1).texte += decoder(suite);
    else if (fin) ouverts.pop();
    else {
      const paires = [...attributs.matchAll(/(\w)="([^"]*)"/g)].map(([, cle, valeur]) => [cle, decoder(valeur)]);
      const element = { nom, ...Object.fromEntries(paires), enfants: [], texte: "" };
      ouverts.at(-1).enfants.push(element);
      if (!vide) ouverts.push(element);
    }
  }
  return ouverts[0].enfants;
}

// A main server, as far as documents/saisies.md tells what becomes of programmes and documents.
class Serveur {
  programmes = [];
  documents = [];
  #prochain = 1;

  lire() {
    return structuredClone({
      programmes: this.programmes,
      documents: this.documents.map(({ photo, ...document }) => ({ ...document, url: photo })),
    });
  }

  appliquer(saisie, photos) {
    const [documents, programmes] = lireDocument(saisie);
    const nouveaux = new Map();
    for (const element of documents.enfants.filter(({ E }) => E !== "3")) {
      const document = this.#prendre(this.documents, element, {});
      document.photo = photos.get(Number(element.I));
      nouveaux.set(element.N, document.ident);
    }
    for (const element of programmes.enfants) {
      const programme = this.#prendre(this.programmes, element, { services: [], contenus: [] });
      const rangs = new Map();
      for (const enfant of element.enfants) {
        const contenu = this.#prendre(programme.contenus, enfant, { description: "", seances: 1, documents: [] });
        for (const { nom, texte, E, N } of enfant.enfants) {
          const document = nouveaux.get(N) ?? Number(N);
          if (nom === "Descriptif") contenu.description = texte;
          else if (nom === "NbrSeances") contenu.seances = Number(texte);
          else if (nom === "Ordre") rangs.set(contenu, Number(texte));
          else if (E === "3") contenu.documents = contenu.documents.filter((ident) => ident !== document);
          else contenu.documents.push(parIdent(this.documents, document).ident);
        }
      }
      const places = programme.contenus.filter((contenu) => !rangs.has(contenu));
      for (const [contenu, rang] of [...rangs].sort(([, a], [, b]) => a - b)) places.splice(rang - 1, 0, contenu);
      programme.contenus = places;
    }
    documents.enfants.filter(({ E }) => E === "3").forEach((element) => this.#prendre(this.documents, element));
  }

  // The one that an element stands for: created, renamed or deleted.
  #prendre(liste, { E, N, L }, vide) {
    const connu = liste.find(({ ident }) => ident === Number(N));
    assert.ok(E === "1" || connu, `${N} is unknown`);
    assert.ok(L === undefined || [undefined, connu].includes(homonyme(liste, L)), `${L} is taken`);
    if (E === "3") return liste.splice(liste.indexOf(connu), 1)[0];
    if (E !== "1") return Object.assign(connu, L !== undefined && { nom: L });
    liste.push({ ident: this.#prochain++, nom: L, ...vide });
    return liste.at(-1);
  }
}

// A page as it is used, and what `decrire` of the programmes does before its entry leaves.
class PageOuverte {
  constructor(serveur) {
    this.serveur = serveur;
    this.montrer();
  }

  montrer() {
    this.saisie = { page: this.serveur.lire() };
    Object.assign(this, this.serveur.lire(), { tentatives: [] });
  }

  // Without an answer the page does not know that its entry was applied, and goes on from what it shows.
  valider(repond = true) {
    while (reprendre(this, this.serveur.lire())?.length > 0);
    const ecrits = { programmes: structuredClone(this.programmes), documents: this.documents.map((d) => ({ ...d })) };
    const changements = new ChangementsProgrammes(this.saisie.page, ecrits);
    const photos = new Map(changements.envoyes.map(({ ident, fichier }) => [ident, fichier.photo]));
    this.serveur.appliquer(changements.ecrire().join(""), photos);
    assert.ok(changements.sontDans(this.serveur.lire(), true));
    if (repond) this.montrer();
    else this.tentatives.push(changements);
  }
}

// A photo that has taken the place of another one has its name and a mark.
test("whatever three pages do, nothing is lost that nobody has deleted, and photos stay where they were put", () => {
  for (let graine = 1; graine <= 300; graine++) {
    let suite = graine;
    const hasard = (nombre) => Math.floor((suite = (suite * 48271) % 2147483647) / 64) % nombre;
    const serveur = new Serveur();
    const contenus = ["A", "B", "C"].map((nom) => categorie("Contenu", { E: 1, L: nom }));
    serveur.appliquer(`<D/><P>${categorie("Programme", { E: 1, L: "P" }, contenus)}</P>`);
    const pages = [1, 2, 3].map(() => new PageOuverte(serveur));
    const ecrits = new Set(); // each a line or a photo
    const jointes = new Set(); // each a photo and a content
    const oublier = (texte) => texte.split("\n").forEach((ligne) => ecrits.delete(ligne));
    for (let pas = 1; pas <= 60; pas++) {
      const page = pages[hasard(3)];
      const [programme] = page.programmes;
      const rang = hasard(programme.contenus.length);
      const contenu = programme.contenus[rang];
      const nouveau = `${pas}.`;
      const recus = page.documents.filter(({ url }) => url);
      const document = recus[hasard(recus.length)];
      const [photo] = document?.url.split("'") ?? [];
      const detacher = (autre) => (autre.documents = autre.documents.filter((ident) => ident !== document.ident));
      const actions = {
        ecrire: () => (contenu.description = `${contenu.description}\n${nouveau}`.trim()),
        inserer() {
          const vide = { ident: nouvelIdent(), seances: 1, documents: [] };
          programme.contenus.splice(rang, 0, { ...vide, nom: nouveau, description: nouveau });
        },
        photographier() {
          const document = nommerDocument({ ident: nouvelIdent(), fichier: { name: "image.jpg", photo: nouveau } }, page);
          page.documents.push(document);
          contenu.documents = [...contenu.documents, document.ident];
          jointes.add(`${nouveau} ${contenu.nom}`);
        },
        remplacer: () => document && (document.fichier = { name: "image.jpg", photo: `${document.url}'` }),
        joindre() {
          if (!document) return;
          detacher(contenu);
          contenu.documents.push(document.ident);
          jointes.add(`${photo} ${contenu.nom}`);
        },
        jeter() {
          if (!document) return;
          programme.contenus.forEach(detacher);
          page.documents.splice(page.documents.indexOf(document), 1);
          ecrits.delete(photo);
        },
        effacer() {
          oublier(contenu.description);
          contenu.description = "";
        },
        supprimer: () => oublier(programme.contenus.splice(rang, 1)[0].description),
        deplacer() {
          programme.contenus.push(...programme.contenus.splice(rang, 1));
          contenu.deplace = true;
        },
        valider: () => page.valider(hasard(4) > 0),
      };
      const action = contenu ? Object.keys(actions)[hasard(10)] : "inserer";
      if (["ecrire", "inserer", "photographier"].includes(action)) ecrits.add(nouveau);
      actions[action]();
    }
    pages.forEach((page) => page.valider());
    const photos = new Map(serveur.documents.map(({ ident, photo }) => [ident, photo.split("'")[0]]));
    const finaux = serveur.programmes[0].contenus;
    const restes = [...finaux.flatMap(({ description }) => description.split("\n")), ...photos.values()];
    assert.deepEqual([...ecrits].filter((ecrit) => !restes.includes(ecrit)), [], `seed ${graine}`);
    const montrees = finaux.flatMap(({ nom, documents }) => documents.map((ident) => `${photos.get(ident)} ${nom}`));
    assert.deepEqual(montrees.filter((montree) => !jointes.has(montree)), [], `seed ${graine}`);
  }
});
