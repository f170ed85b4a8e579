"use strict";

// As any keyboard writes it: without accents and letter case.
const kEnClair = { æ: "ae", đ: "d", ı: "i", ł: "l", ø: "o", œ: "oe", ß: "ss" };
const simplifier = (texte) =>
  texte.normalize("NFD").replace(/\p{M}/gu, "").toLowerCase().replace(/[^ -~]/g, (signe) => kEnClair[signe] ?? signe);

const kNombrePropositions = 60; // more come when the end of the list is near
let GNumeroRecherche = 0;

// Until the finger or the button of the mouse has let go, and its click has come: phones may wait for a second touch.
const relachement = () =>
  new Promise((reprendre) => {
    const finir = () => setTimeout(reprendre, 400);
    for (const nom of ["pointerup", "pointercancel"]) addEventListener(nom, finir, { once: true });
  });

// A field that proposes what matches its text. `chercher` answers the elements { nom, ... } for a text, at once or
// later; `choisir` gets the one chosen. `expliquer` tells why there is none, and gets the failure if there was one.
class ChampRecherche {
  #elements = [];
  #actif = -1;
  #demande = 0;
  #attendue = false; // proposals for what was typed are on their way
  #entree = false; // and the visitor has already taken the first of them
  #pression = null; // on a proposal: none takes the place of another meanwhile

  constructor(libelle, indication, { chercher, choisir, expliquer }) {
    Object.assign(this, { chercher, choisir, expliquer });
    this.ident = `recherche-${++GNumeroRecherche}`;
    // Choosing leaves the keyboard where it is, or where `choisir` puts it. A label around would take it back.
    const garder = (evenement) => evenement.preventDefault();
    const presser = (evenement) => {
      garder(evenement);
      const surBarre = evenement.target === this.liste; // some browsers do not tell when that is released
      if (evenement.button === 0 && !surBarre) this.#pression = relachement();
    };
    this.liste = html`
      <ul id=${this.ident} role="listbox" aria-label=${libelle} tabindex="-1" hidden onpointerdown=${presser}
        onclick=${garder} onscroll=${() => this.#surDefilement()}></ul>`;
    this.message = html`<p class="note" role="status"></p>`;
    this.champ = html`
      <input type="text" class="champ" role="combobox" aria-label=${libelle} aria-expanded="false"
        aria-controls=${this.ident} aria-autocomplete="list" autocomplete="off" spellcheck="false"
        placeholder=${indication} oninput=${() => this.proposer(this.champ.value.trim())}
        onfocus=${() => (this.champ.select(), this.proposer(""))} onblur=${() => this.fermer()}
        onkeydown=${(evenement) => this.#surTouche(evenement)}>`;
    this.element = html`<div class="recherche">${icone("chercher")}${this.champ}${this.liste}${this.message}</div>`;
  }

  async proposer(texte) {
    const demande = ++this.#demande;
    [this.#attendue, this.#entree] = [texte !== "", false];
    const trouves = await Promise.resolve(this.chercher(texte)).catch((echec) => echec);
    await this.#pression;
    if (demande !== this.#demande || document.activeElement !== this.champ) return;
    this.#attendue = false;
    const echec = trouves instanceof Error ? trouves : undefined;
    this.#elements = echec ? [] : trouves;
    this.message.textContent = texte && this.#elements.length === 0 ? this.expliquer(echec) : "";
    this.liste.replaceChildren();
    this.#allonger(0);
    this.liste.hidden = this.#elements.length === 0;
    this.champ.setAttribute("aria-expanded", String(!this.liste.hidden));
    this.#activer(texte && !this.liste.hidden ? 0 : -1);
    if (this.#entree && this.#actif === 0) this.#prendre(this.#elements[0]);
  }

  fermer() {
    this.#demande++;
    this.#pression = null; // whoever goes to another window may let go there
    this.#attendue = false;
    this.liste.hidden = true;
    this.message.textContent = "";
    this.champ.setAttribute("aria-expanded", "false");
    this.champ.removeAttribute("aria-activedescendant");
  }

  // Until it holds that rank, and some beyond.
  #allonger(rang) {
    const debut = this.liste.children.length;
    const option = (element, i) => html`
      <li id=${`${this.ident}-${debut + i}`} role="option" aria-selected="false"
        onclick=${() => this.#prendre(element)}>${element.nom}</li>`;
    if (rang >= debut) this.liste.append(...this.#elements.slice(debut, rang + kNombrePropositions).map(option));
  }

  #surDefilement() {
    const { scrollTop, scrollHeight, clientHeight, children } = this.liste;
    if (scrollHeight - scrollTop < 2 * clientHeight) this.#allonger(children.length);
  }

  #prendre(element) {
    this.champ.value = element.nom;
    this.fermer();
    this.choisir(element);
  }

  #activer(rang) {
    this.liste.children[this.#actif]?.setAttribute("aria-selected", "false");
    this.#actif = rang;
    this.champ.removeAttribute("aria-activedescendant");
    if (rang < 0) return;
    this.#allonger(rang);
    this.liste.children[rang].setAttribute("aria-selected", "true");
    this.champ.setAttribute("aria-activedescendant", `${this.ident}-${rang}`);
    this.liste.children[rang].scrollIntoView({ block: "nearest" });
  }

  #surTouche(evenement) {
    const ouverte = !this.liste.hidden;
    const nombre = this.#elements.length;
    const actions = {
      ArrowDown: () => (ouverte ? this.#activer((this.#actif + 1) % nombre) : this.proposer("")),
      ArrowUp: ouverte && (() => this.#activer((this.#actif > 0 ? this.#actif : nombre) - 1)),
      Enter: this.#attendue
        ? () => (this.#entree = true)
        : ouverte && this.#actif >= 0 && (() => this.#prendre(this.#elements[this.#actif])),
      Escape: ouverte && (() => this.fermer()),
    };
    if (!actions[evenement.key]) return;
    evenement.preventDefault();
    actions[evenement.key]();
  }
}
