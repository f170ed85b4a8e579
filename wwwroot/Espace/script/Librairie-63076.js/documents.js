"use strict";

// The documents that are sent: pure ASCII, because the server does not join characters that addresses cut into bytes.
// No "#" follows another: two of them end a secret text.
const enAscii = (valeur) => String(valeur).replace(/[^ !$%'-;=?-}]/gu, (c) => `&#${c.codePointAt(0)};`);

// What somebody has typed or pasted, without what no answer brings back: control characters, and halves of others.
// Slides and word processors have line breaks of their own.
const enTexte = (saisi, saut = "\n") =>
  saisi
    .replace(/[\v\f\u2028\u2029]/g, saut)
    .replace(/[\0-\x08\x0E-\x1F\uFFFE\uFFFF]|\p{Surrogate}/gu, "")
    .trim();

// Attributes and variables that are undefined are left out, and so is content that is false. Lists stand for their
// elements.
function categorie(nom, attributs = {}, ...contenu) {
  const donnes = Object.entries(attributs).filter(([, valeur]) => valeur !== undefined);
  const debut = nom + donnes.map(([cle, valeur]) => ` ${cle}="${enAscii(valeur)}"`).join("");
  const parties = contenu.flat(Infinity).filter((partie) => partie || partie === "");
  return parties.length > 0 ? `<${debut}>${parties.join("")}</${nom}>` : `<${debut}/>`;
}

const variable = (nom, valeur, attributs = {}) =>
  categorie(nom, { ...attributs, T: { number: 1, boolean: 2, string: 3 }[typeof valeur] }, enAscii(valeur));

const variables = (valeurs) =>
  Object.entries(valeurs).flatMap(([nom, valeur]) => (valeur === undefined ? [] : variable(nom, valeur)));

// Names as people order them: "Amphi 2" comes before "Amphi 10".
const { compare: comparerNoms } = new Intl.Collator("fr", { numeric: true });
const parNom = (a, b) => comparerNoms(a.nom, b.nom);

const enOrdre = (numeros) => [...numeros].sort((a, b) => a - b);
const semaines = (nom, numeros) => categorie(nom, { T: 8 }, `[${enOrdre(numeros).join(",")}]`);

// From the first to the last, both included.
const intervalle = (premier, dernier) => Array.from({ length: dernier - premier + 1 }, (_, i) => premier + i);

// The documents that are received.
const Lecture = {
  enfants: (element, nom) => Array.from(element?.children ?? []).filter((enfant) => enfant.tagName === nom),
  enfant: (element, ...noms) => noms.reduce((e, nom) => Lecture.enfants(e, nom)[0], element),
  liste: (element, ...noms) => Lecture.enfants(Lecture.enfant(element, ...noms.slice(0, -1)), noms.at(-1)),
  deGenre: (element, nom, genre) => Lecture.enfants(element, nom).find((enfant) => Lecture.genre(enfant) === genre),
  texte: (element, ...noms) => Lecture.enfant(element, ...noms)?.textContent ?? "",
  nombre: (element, ...noms) => Number(Lecture.texte(element, ...noms)),
  booleen: (element, ...noms) => Lecture.texte(element, ...noms) === "true",
  // "[1..3,8]" as a set. Settings have a "1" or a "0" for each week.
  semaines(element, ...noms) {
    const texte = Lecture.texte(element, ...noms);
    if (!texte.startsWith("[")) return new Set(intervalle(1, texte.length).filter((rang) => texte[rang - 1] === "1"));
    const suites = texte.match(/\d+(\.\.\d+)?/g) ?? [];
    return new Set(
      suites.flatMap((suite) => {
        const [premiere, derniere = premiere] = suite.split("..").map(Number);
        return intervalle(premiere, derniere);
      }),
    );
  },
  // "05/03/2011", with or without the time.
  date(element, ...noms) {
    const [jour, mois, annee] = Lecture.texte(element, ...noms)
      .slice(0, 10)
      .split("/")
      .map(Number);
    return annee ? new Date(Date.UTC(annee, mois - 1, jour)) : null;
  },
  genre: (element) => Number(element?.getAttribute("G") ?? 0),
  ident: (element) => Number(element?.getAttribute("N") ?? 0),
  libelle: (element) => element?.getAttribute("L") ?? "",
  // "<L1 Droit> L1 Droit TD2", "L1 Droit : L1 Droit TD2": without the class, when the name of its group tells it.
  sansClasse: (nom) => nom.replace(/^<(.+?)> ?(?=\1)|^(.+) : (?=\2)|^<>/, ""),
  article: (element) => ({ ident: Lecture.ident(element), nom: Lecture.sansClasse(Lecture.libelle(element)) }),
};
