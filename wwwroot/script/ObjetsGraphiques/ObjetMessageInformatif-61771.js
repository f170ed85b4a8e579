"use strict";

// What pages are made of: elements, messages and windows. The first script of every page.

// Pages for large screens say nothing of their width, those for phones forbid to enlarge.
document.querySelector("meta[name=viewport]")?.remove();
document.head.append(Object.assign(document.createElement("meta"), {
  name: "viewport", content: "width=device-width, initial-scale=1",
}));

// The page tells of each of its files before it loads it. They are few and small: there is nothing to show yet.
var GMessageInformatifChargement = { Progresser() {} };

// Functions among the attributes listen to the event of that name; `false` and `undefined` leave the attribute out.
function creer(nom, attributs = {}, ...contenu) {
  const element = document.createElement(nom);
  for (const [cle, valeur] of Object.entries(attributs)) {
    if (typeof valeur === "function") element.addEventListener(cle, valeur);
    else if (valeur !== undefined && valeur !== false) element.setAttribute(cle, valeur === true ? "" : valeur);
  }
  element.append(...contenu.flat().filter((partie) => partie !== undefined && partie !== ""));
  return element;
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
  libres: "M5 21V4.5A1.5 1.5 0 0 1 6.5 3h11A1.5 1.5 0 0 1 19 4.5V21M3 21h18M15 12v.5",
  sortir: "M14 4h4.5A1.5 1.5 0 0 1 20 5.5v13a1.5 1.5 0 0 1-1.5 1.5H14M4 12h11M11 8l4 4-4 4",
};

function icone(nom) {
  const dessin = document.createElementNS("http://www.w3.org/2000/svg", "svg");
  dessin.setAttribute("viewBox", "0 0 24 24");
  dessin.setAttribute("class", "icone");
  dessin.setAttribute("aria-hidden", "true");
  const trait = document.createElementNS("http://www.w3.org/2000/svg", "path");
  trait.setAttribute("d", kIcones[nom]);
  dessin.append(trait);
  return dessin;
}

// A button that shows a picture only: its name is for those who point at it, or who do not see it.
const boutonIcone = (nom, libelle, surClic) =>
  creer("button", { type: "button", class: "bouton rond", title: libelle, "aria-label": libelle, click: surClic }, icone(nom));

// Read aloud as soon as its text changes.
const Annonce = {
  zone: creer("p", { class: "annonce", role: "status", "aria-live": "polite" }),
  dire(texte) { this.zone.textContent = texte; },
};

// In place of what could not be shown. With a text for the button there is something to do about it.
function panneauMessage(texte, bouton = "", surClic = undefined) {
  return creer("div", { class: "panneau", role: "alert" }, creer("p", {}, texte),
    bouton && creer("button", { type: "button", class: "bouton plein", click: surClic }, bouton));
}

// A window over the page; closed by Escape, by its cross and by a click beside it.
function ouvrirFenetre(titre, fermer, contenu, surFermeture = () => {}) {
  const entete = creer("header", {}, creer("h2", { id: "titre-fenetre" }, titre),
    boutonIcone("fermer", fermer, () => fenetre.close()));
  const fenetre = creer("dialog", {
    class: "fenetre",
    "aria-labelledby": "titre-fenetre",
    click: (evenement) => { if (evenement.target === fenetre) fenetre.close(); },
    close: () => { fenetre.remove(); surFermeture(); },
  }, creer("div", { class: "feuille" }, entete, contenu));
  document.getElementById("div").append(fenetre);
  fenetre.showModal();
  return fenetre;
}

// Without accents and letter case.
const simplifier = (texte) => texte.normalize("NFD").replace(/\p{M}/gu, "").toLowerCase();

const kNombrePropositions = 60;
let GNumeroRecherche = 0;

// A field that proposes what matches its text. `chercher` answers the elements { nom, ... } for a text, at once or later;
// `choisir` gets the one chosen.
function champRecherche(libelle, indication, chercher, choisir) {
  const ident = `recherche-${++GNumeroRecherche}`;
  const liste = creer("ul", { id: ident, role: "listbox", "aria-label": libelle, hidden: true });
  let elements = [];
  let actif = -1;

  const fermer = () => {
    liste.hidden = true;
    champ.setAttribute("aria-expanded", "false");
    champ.removeAttribute("aria-activedescendant");
  };
  const prendre = (element) => {
    champ.value = element.nom;
    fermer();
    choisir(element);
  };
  const activer = (rang) => {
    actif = rang;
    [...liste.children].forEach((option, i) => option.setAttribute("aria-selected", String(i === rang)));
    if (rang < 0) return champ.removeAttribute("aria-activedescendant");
    champ.setAttribute("aria-activedescendant", `${ident}-${rang}`);
    liste.children[rang].scrollIntoView({ block: "nearest" });
  };
  let demande = 0;
  const proposer = async (texte) => {
    const numero = ++demande;
    const trouves = await Promise.resolve(chercher(texte)).catch(() => []);
    if (numero !== demande || document.activeElement !== champ) return;
    elements = trouves.slice(0, kNombrePropositions);
    // The field keeps the focus while somebody points at the list.
    liste.replaceChildren(...elements.map((element, i) => creer("li", {
      id: `${ident}-${i}`, role: "option", pointerdown: (e) => e.preventDefault(), click: () => prendre(element),
    }, element.nom)));
    liste.hidden = elements.length === 0;
    champ.setAttribute("aria-expanded", String(!liste.hidden));
    activer(texte && elements.length ? 0 : -1);
  };
  const touches = {
    ArrowDown: () => (liste.hidden ? proposer(champ.value) : activer((actif + 1) % elements.length)),
    ArrowUp: () => activer((actif > 0 ? actif : elements.length) - 1),
    Enter: () => prendre(elements[actif]),
    Escape: fermer,
  };
  const aTraiter = (touche) =>
    touche === "ArrowDown" || (!liste.hidden && touche in touches && (touche !== "Enter" || actif >= 0));
  const champ = creer("input", {
    type: "text", class: "champ", role: "combobox", "aria-label": libelle, "aria-expanded": "false", "aria-controls": ident,
    "aria-autocomplete": "list", autocomplete: "off", spellcheck: "false", placeholder: indication,
    input: () => proposer(champ.value.trim()),
    // What stands there was chosen before: all the others are proposed.
    focus: () => { champ.select(); proposer(""); },
    blur: fermer,
    keydown: (e) => {
      if (!aTraiter(e.key)) return;
      e.preventDefault();
      touches[e.key]();
    },
  });
  return creer("div", { class: "recherche", role: "search" }, icone("chercher"), champ, liste);
}
