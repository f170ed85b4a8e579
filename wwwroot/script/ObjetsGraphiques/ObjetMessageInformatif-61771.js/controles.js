"use strict";

const kIcones = {
  precedent: "M15 5l-7 7 7 7",
  suivant: "M9 5l7 7-7 7",
  fermer: "M6 6l12 12M18 6L6 18",
  chercher: "M20 20l-4.5-4.5M17 10.5a6.5 6.5 0 1 1-13 0 6.5 6.5 0 0 1 13 0z",
  agenda:
    "M7 3v4M17 3v4M4 9.5h16M5.5 5h13A1.5 1.5 0 0 1 20 6.5v12a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 18.5v-12A1.5 1.5 0 0 1 5.5 5zM12 12v5M9.5 14.5h5",
  emploi: "M4 5h16v14H4zM4 10h16M9.5 10v9M14.5 10v9",
  imprimer: "M7 8V4h10v4M7 17H4V9.5A1.5 1.5 0 0 1 5.5 8h13A1.5 1.5 0 0 1 20 9.5V17h-3M7 14h10v6H7z",
  debut: "M6 21V4M6 5h11l-2.5 4L17 13H6",
  compte: "M16 8a4 4 0 1 1-8 0 4 4 0 0 1 8 0zM4.5 20.5c.8-4 3.7-6 7.5-6s6.7 2 7.5 6",
  absences:
    "M15 8a4 4 0 1 1-8 0 4 4 0 0 1 8 0zM3 20.5c.8-4 3.7-6 8-6 1.5 0 2.8.2 4 .7M16.5 16.5l4.5 4.5M21 16.5L16.5 21",
  programme: "M12 6.5C10 5 7 4.5 4 5v13c3-.5 6 0 8 1.5 2-1.5 5-2 8-1.5V5c-3-.5-6 0-8 1.5zM12 6.5v13",
  libres: "M5 21V4.5A1.5 1.5 0 0 1 6.5 3h11A1.5 1.5 0 0 1 19 4.5V21M3 21h18M15 12v.5",
  liste: "M9 6.5h11M9 12h11M9 17.5h11M4.5 6.5h.5M4.5 12h.5M4.5 17.5h.5",
  planning: "M4 5h8v3.5H4zM9 10.25h11v3.5H9zM6 15.5h8V19H6z",
  filtre: "M4 5h16l-6 7.5V19l-4-2v-4.5z",
  indisponible: "M20.5 12a8.5 8.5 0 1 1-17 0 8.5 8.5 0 0 1 17 0zM6 6l12 12",
  appel: "M9 5H6v16h12V5h-3M9 3.5h6v3H9zM9 14l2 2 4-4.5",
  plus: "M12 5v14M5 12h14",
  monter: "M6 14.5l6-6 6 6",
  descendre: "M6 9.5l6 6 6-6",
  supprimer: "M4.5 7h15M9.5 7V4h5v3M6.5 7l1 13h9l1-13",
  copier: "M8.5 8.5H20V20H8.5zM5 15.5H4V4h11.5v1",
  joindre: "M19 11.5l-7 7a4.5 4.5 0 0 1-6.5-6.5l7.5-7.5a3 3 0 0 1 4.3 4.3L10 16a1.5 1.5 0 0 1-2.2-2.2L14 7.5",
  envoyer: "M12 15V4M7.5 8.5L12 4l4.5 4.5M5 15v5h14v-5",
  recevoir: "M12 4v11M7.5 10.5L12 15l4.5-4.5M5 15v5h14v-5",
  aide: "M21 12a9 9 0 1 1-18 0 9 9 0 0 1 18 0zM9.5 9.5c0-3 5-3 5 0 0 2-2.5 2-2.5 4M12 16.8v.2",
  telephone:
    "M8.5 3h7A1.5 1.5 0 0 1 17 4.5v15a1.5 1.5 0 0 1-1.5 1.5h-7A1.5 1.5 0 0 1 7 19.5v-15A1.5 1.5 0 0 1 8.5 3zM11 18h2",
  sortir: "M10 4H5.5A1.5 1.5 0 0 0 4 5.5v13A1.5 1.5 0 0 0 5.5 20H10M9 12h11M16 8l4 4-4 4",
};
const icone = (nom) =>
  html`<svg class="icone" viewBox="0 0 24 24" aria-hidden="true"><path d=${kIcones[nom]}></path></svg>`;

// A button that shows a picture only: its name is for those who point at it, or who do not see it. One that can do
// nothing for now keeps the keyboard: it may have become so by being pressed.
const boutonIcone = (nom, libelle, surClic, { cle, inactif, enfonce } = {}) => html`
  <button type="button" class="bouton rond" title=${libelle} aria-label=${libelle} onclick=${!inactif && surClic}
    data-cle=${cle} aria-disabled=${inactif && "true"} aria-pressed=${enfonce?.toString()}>${icone(nom)}</button>`;

const bouton = (libelle, surClic, { image, cle } = {}) => html`
  <button type="button" class="bouton simple" onclick=${uneFois(surClic)} data-cle=${cle}>
    ${image && icone(image)}${libelle}
  </button>`;

const lienIcone = (nom, libelle, adresse, attributs) =>
  Object.assign(
    html`<a class="bouton rond" href=${adresse} title=${libelle} aria-label=${libelle}>${icone(nom)}</a>`,
    attributs,
  );

// For what a double click must not do twice.
const uneFois = (surClic) => (evenement) => (evenement.detail > 1 ? evenement.preventDefault() : surClic?.(evenement));

const etiquette = (libelle, champ) => html`<label class="etiquette"><span>${libelle}</span>${champ}</label>`;

// A check box, or a radio button when it belongs to a group. `surChangement` gets whether it is checked.
const caseACocher = (libelle, cochee, surChangement, { cle, inactif, groupe } = {}) => html`
  <label class="case">
    <input type=${groupe ? "radio" : "checkbox"} name=${groupe} checked=${cochee} disabled=${inactif} data-cle=${cle}
      onchange=${({ target }) => surChangement(target.checked)}>
    <span>${libelle}</span>
  </label>`;

// Of elements { ident, nom }, those of a `rubrique` below its name; `choisir` gets an ident.
function listeDeChoix(elements, choisi, choisir, { libelle, cle } = {}) {
  const liste = html`
    <select class="champ" aria-label=${libelle} data-cle=${cle}
      onchange=${({ target }) => choisir(elements[target.selectedIndex].ident)}></select>`;
  for (const { ident, nom, rubrique } of elements) {
    if (rubrique && !liste.querySelector(`:scope > optgroup:last-child[label="${CSS.escape(rubrique)}"]`)) {
      liste.append(html`<optgroup label=${rubrique}></optgroup>`);
    }
    (rubrique ? liste.lastChild : liste).append(
      html`<option value=${ident} selected=${ident === choisi}>${nom}</option>`,
    );
  }
  return liste;
}

const basculer = (ensemble, element, dedans) => (dedans ? ensemble.add(element) : ensemble.delete(element));

// Many buttons that are one stop of the tab key: the arrows go from one to the next, as they stand on the screen.
function parFleches(conteneur) {
  const boutons = () => [...conteneur.querySelectorAll("button:not(:disabled)")];
  const garder = (actif) => boutons().forEach((element) => (element.tabIndex = element === actif ? 0 : -1));
  garder(boutons().find((element) => element.ariaPressed === "true") ?? boutons()[0]);
  conteneur.addEventListener("focusin", ({ target }) => garder(target));
  conteneur.addEventListener("keydown", (evenement) => {
    const [dx, dy] =
      { ArrowLeft: [-1, 0], ArrowRight: [1, 0], ArrowUp: [0, -1], ArrowDown: [0, 1] }[evenement.key] ?? [];
    if (dx === undefined) return;
    evenement.preventDefault();
    const depart = evenement.target.getBoundingClientRect();
    const voisins = boutons().map((element) => {
      const { x, y } = element.getBoundingClientRect();
      const [devant, ecart] = [(x - depart.x) * dx + (y - depart.y) * dy, (x - depart.x) * dy + (y - depart.y) * dx];
      return { element, devant, distance: devant + 100 * Math.abs(ecart) };
    });
    voisins
      .filter(({ devant }) => devant > 2)
      .sort((a, b) => a.distance - b.distance)[0]
      ?.element.focus();
  });
  return conteneur;
}

const tableau = (titres, lignes) => html`
  <table class="tableau">
    <thead><tr>${titres.map((titre) => (titre ? html`<th scope="col">${titre}</th>` : html`<td></td>`))}</tr></thead>
    <tbody>${lignes}</tbody>
  </table>`;
