"use strict";

// How elements are made. This is part of the first script of every page.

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
      place.replaceWith(...sansVides(valeurs[place.data]));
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

const sansVides = (valeur) => [valeur].flat(Infinity).filter((partie) => partie || partie === 0);

function attribuer(element, marque, valeur) {
  element.removeAttribute(marque);
  const nom = marque.slice(1);
  if (typeof valeur === "function") element.addEventListener(nom.slice(2), valeur);
  else if (valeur !== undefined && valeur !== false) element.setAttribute(nom, valeur === true ? "" : valeur);
}

// Gives an element another content. The keyboard stays where it was, when that has a "data-cle" that comes back, and
// else goes on from the beginning of the new content. Answers whether it came back.
function remplir(conteneur, ...contenu) {
  const actif = document.activeElement;
  const dedans = actif !== conteneur && conteneur.contains(actif);
  conteneur.replaceChildren(...sansVides(contenu));
  if (!dedans) return false;
  if (actif.dataset.cle && viser(conteneur, actif.dataset.cle)) return true;
  conteneur.tabIndex = -1;
  conteneur.addEventListener("blur", () => conteneur.removeAttribute("tabindex"), { once: true });
  conteneur.focus({ preventScroll: true });
  return false;
}

function viser(conteneur, cle, options = { preventScroll: true }) {
  const element = conteneur.querySelector(`[data-cle="${CSS.escape(cle)}"]:not(:disabled)`);
  element?.focus(options);
  return element !== null;
}
