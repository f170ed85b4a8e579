"use strict";

// What pages are made of: elements, messages, fields and windows. The first script of every page.

// Pages for large screens say nothing of their width, those for phones forbid to enlarge.
document.querySelector("meta[name=viewport]")?.remove();
document.head.append(
  Object.assign(document.createElement("meta"), { name: "viewport", content: "width=device-width, initial-scale=1" }),
);

// The page tells of each of its files before it loads it. They are few and small: there is nothing to show yet.
var GMessageInformatifChargement = { Progresser() {} };

const kModeles = new WeakMap(); // the markup of each place that writes some, read once

// One element. Values stand for whole attributes or for content, and are never read as markup: texts, elements and
// lists of both. Attributes that are false or undefined are left out; functions listen to the event.
//
//   html`<ul class="noms" onclick=${ouvrir}>${noms.map((nom) => html`<li>${nom}</li>`)}</ul>`
function html(textes, ...valeurs) {
  if (!kModeles.has(textes)) kModeles.set(textes, lireModele(textes));
  const copie = document.importNode(kModeles.get(textes), true);
  const noeuds = document.createTreeWalker(copie, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_COMMENT);
  const places = [];
  while (noeuds.nextNode()) places.push(noeuds.currentNode);
  for (const place of places) {
    if (place.nodeType === Node.COMMENT_NODE) {
      remplacer(place, valeurs[place.data]);
      continue;
    }
    const marques = [...place.attributes].filter(({ name }) => name[0] === ":");
    marques.forEach(({ name, value }) => attribuer(place, name, valeurs[value]));
  }
  return copie.firstElementChild;
}

// The rank of each value stands in its place: as a comment, or in an attribute whose name begins with ":".
function lireModele(textes) {
  const modele = document.createElement("template");
  const marquer = (debut, suite, i) => {
    const attribut = debut.replace(/([\w-]+)=$/, `:$1="${i - 1}"`);
    return (attribut === debut ? `${debut}<!--${i - 1}-->` : attribut) + suite;
  };
  modele.innerHTML = textes.reduce(marquer).trim();
  return modele.content;
}

function remplacer(place, valeur) {
  const vide = (partie) => partie === undefined || partie === null || partie === false || partie === "";
  place.replaceWith(...[valeur].flat(Infinity).filter((partie) => !vide(partie)));
}

function attribuer(element, marque, valeur) {
  element.removeAttribute(marque);
  const nom = marque.slice(1);
  if (typeof valeur === "function") element.addEventListener(nom.slice(2), valeur);
  else if (valeur !== undefined && valeur !== false) element.setAttribute(nom, valeur === true ? "" : valeur);
}

const kIcones = {
  precedent: "M15 5l-7 7 7 7",
  suivant: "M9 5l7 7-7 7",
  fermer: "M6 6l12 12M18 6L6 18",
  chercher: "M20 20l-4.5-4.5M17 10.5a6.5 6.5 0 1 1-13 0 6.5 6.5 0 0 1 13 0z",
  agenda: "M7 3v4M17 3v4M4 9.5h16M5.5 5h13A1.5 1.5 0 0 1 20 6.5v12a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 18.5v-12A1.5 1.5 0 0 1 5.5 5zM12 12v5M9.5 14.5h5",
  emploi: "M4 5h16v14H4zM4 10h16M9.5 10v9M14.5 10v9",
  imprimer: "M7 8V4h10v4M7 17H4V9.5A1.5 1.5 0 0 1 5.5 8h13A1.5 1.5 0 0 1 20 9.5V17h-3M7 14h10v6H7z",
  debut: "M6 21V4M6 5h11l-2.5 4L17 13H6",
  compte: "M16 8a4 4 0 1 1-8 0 4 4 0 0 1 8 0zM4.5 20.5c.8-4 3.7-6 7.5-6s6.7 2 7.5 6",
  absences: "M15 8a4 4 0 1 1-8 0 4 4 0 0 1 8 0zM3 20.5c.8-4 3.7-6 8-6 1.5 0 2.8.2 4 .7M16.5 16.5l4.5 4.5M21 16.5L16.5 21",
  programme: "M12 6.5C10 5 7 4.5 4 5v13c3-.5 6 0 8 1.5 2-1.5 5-2 8-1.5V5c-3-.5-6 0-8 1.5zM12 6.5v13",
  libres: "M5 21V4.5A1.5 1.5 0 0 1 6.5 3h11A1.5 1.5 0 0 1 19 4.5V21M3 21h18M15 12v.5",
  sortir: "M14 4h4.5A1.5 1.5 0 0 1 20 5.5v13a1.5 1.5 0 0 1-1.5 1.5H14M4 12h11M11 8l4 4-4 4",
};
const icone = (nom) =>
  html`<svg class="icone" viewBox="0 0 24 24" aria-hidden="true"><path d=${kIcones[nom]}></path></svg>`;

// A button that shows a picture only: its name is for those who point at it, or who do not see it.
const boutonIcone = (nom, libelle, surClic) => html`
  <button type="button" class="bouton rond" title=${libelle} aria-label=${libelle} onclick=${surClic}>
    ${icone(nom)}
  </button>`;

// Read aloud as soon as its text changes.
const Annonce = {
  zone: html`<p class="annonce" role="status" aria-live="polite"></p>`,
  dire(texte) {
    this.zone.textContent = texte;
  },
};

// In place of what could not be shown.
const panneauMessage = (texte, bouton, surClic) => html`
  <div class="panneau" role="alert">
    <p>${texte}</p>
    <button type="button" class="bouton plein" onclick=${surClic}>${bouton}</button>
  </div>`;

// A window over the page; closed by Escape, by its cross and by a click beside it.
function ouvrirFenetre(titre, fermer, contenu, surFermeture = () => {}) {
  const fenetre = html`
    <dialog class="fenetre" aria-labelledby="titre-fenetre">
      <div class="feuille">
        <header><h2 id="titre-fenetre">${titre}</h2>${boutonIcone("fermer", fermer, () => fenetre.close())}</header>
        ${contenu}
      </div>
    </dialog>`;
  fenetre.addEventListener("click", ({ target }) => target === fenetre && fenetre.close());
  fenetre.addEventListener("close", () => {
    fenetre.remove();
    surFermeture();
  });
  document.getElementById("div").append(fenetre);
  fenetre.showModal();
  return fenetre;
}

// Without accents and letter case.
const simplifier = (texte) =>
  texte
    .normalize("NFD")
    .replace(/\p{M}/gu, "")
    .toLowerCase();

const kNombrePropositions = 60;
let GNumeroRecherche = 0;

// A field that proposes what matches its text. `chercher` answers the elements { nom, ... } for a text, at once or
// later; `choisir` gets the one chosen.
class ChampRecherche {
  #elements = [];
  #actif = -1;
  #demande = 0;

  constructor(libelle, indication, chercher, choisir) {
    this.chercher = chercher;
    this.choisir = choisir;
    this.ident = `recherche-${++GNumeroRecherche}`;
    this.liste = html`<ul id=${this.ident} role="listbox" aria-label=${libelle} hidden></ul>`;
    // What stands in the field was chosen before: who enters it sees all the others.
    this.champ = html`
      <input type="text" class="champ" role="combobox" aria-label=${libelle} aria-expanded="false"
        aria-controls=${this.ident} aria-autocomplete="list" autocomplete="off" spellcheck="false"
        placeholder=${indication} oninput=${() => this.proposer(this.champ.value.trim())}
        onfocus=${() => (this.champ.select(), this.proposer(""))} onblur=${() => this.fermer()}
        onkeydown=${(evenement) => this.#surTouche(evenement)}>`;
    this.element = html`<div class="recherche" role="search">${icone("chercher")}${this.champ}${this.liste}</div>`;
  }

  async proposer(texte) {
    const demande = ++this.#demande;
    const trouves = await Promise.resolve(this.chercher(texte)).catch(() => []);
    if (demande !== this.#demande || document.activeElement !== this.champ) return;
    this.#elements = trouves.slice(0, kNombrePropositions);
    this.liste.replaceChildren(...this.#elements.map((element, i) => this.#option(element, i)));
    this.liste.hidden = this.#elements.length === 0;
    this.champ.setAttribute("aria-expanded", String(!this.liste.hidden));
    this.#activer(texte && !this.liste.hidden ? 0 : -1);
  }

  fermer() {
    this.#demande++;
    this.liste.hidden = true;
    this.champ.setAttribute("aria-expanded", "false");
    this.champ.removeAttribute("aria-activedescendant");
  }

  // The field keeps the focus while somebody points at the list.
  #option(element, rang) {
    return html`
      <li id=${`${this.ident}-${rang}`} role="option" onpointerdown=${(evenement) => evenement.preventDefault()}
        onclick=${() => this.#prendre(element)}>${element.nom}</li>`;
  }

  #prendre(element) {
    this.champ.value = element.nom;
    this.fermer();
    this.choisir(element);
  }

  #activer(rang) {
    this.#actif = rang;
    [...this.liste.children].forEach((option, i) => option.setAttribute("aria-selected", String(i === rang)));
    this.champ.removeAttribute("aria-activedescendant");
    if (rang < 0) return;
    this.champ.setAttribute("aria-activedescendant", `${this.ident}-${rang}`);
    this.liste.children[rang].scrollIntoView({ block: "nearest" });
  }

  #surTouche(evenement) {
    const ouverte = !this.liste.hidden;
    const nombre = this.#elements.length;
    const actions = {
      ArrowDown: () => (ouverte ? this.#activer((this.#actif + 1) % nombre) : this.proposer("")),
      ArrowUp: ouverte && (() => this.#activer((this.#actif > 0 ? this.#actif : nombre) - 1)),
      Enter: ouverte && this.#actif >= 0 && (() => this.#prendre(this.#elements[this.#actif])),
      Escape: ouverte && (() => this.fermer()),
    };
    if (!actions[evenement.key]) return;
    evenement.preventDefault();
    actions[evenement.key]();
  }
}
