"use strict";

// Without accents and letter case.
const simplifier = (texte) => texte.normalize("NFD").replace(/\p{M}/gu, "").toLowerCase();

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
    this.champ = html`
      <input type="text" class="champ" role="combobox" aria-label=${libelle} aria-expanded="false"
        aria-controls=${this.ident} aria-autocomplete="list" autocomplete="off" spellcheck="false"
        placeholder=${indication} oninput=${() => this.proposer(this.champ.value.trim())}
        onfocus=${() => (this.champ.select(), this.proposer(""))} onblur=${() => this.fermer()}
        onkeydown=${(evenement) => this.#surTouche(evenement)}>`;
    this.element = html`<div class="recherche">${icone("chercher")}${this.champ}${this.liste}</div>`;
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
