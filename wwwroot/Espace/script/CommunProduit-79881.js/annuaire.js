"use strict";

// Finding a teacher, a class, a student or a room.

const demandeDeListe = (genre, debut, recherche) => [
  variable("GenreRecherche", recherche, { G: recherche }),
  variables({ GenreRessource: genre, NomRessource: debut, PourRessource: false }),
];

class Annuaire {
  #listes = new Map();
  #recherches = new Map(); // by kind, the one that the visitor chose

  constructor(app) {
    this.app = app;
  }

  async nomDe(ressource) {
    const { noms, session } = this.app;
    if (!noms.has(ressource.cle)) {
      const reponse = await session.appeler("FonctionDomaineDePresence", ressource.categorie);
      noms.set(ressource.cle, Lecture.article(Lecture.enfant(reponse, "INFOSRESSOURCE", "RessourceInternet")).nom);
    }
    return noms.get(ressource.cle);
  }

  // Few enough to be looked through, or meant to be.
  #estParcourable(genre) {
    return genre === 1 || genre === 3 || Lecture.booleen(this.app.reglagesRessource(genre), "SaisieNomDansListe");
  }

  // By code, by name, by long label: those that the school offers, in its order.
  #recherchesOffertes(genre) {
    const nom = (ident) => Lecture.texte(Lecture.deGenre(this.app.racine, "RechercheGenerale", ident), "Libelle");
    const offertes = Lecture.enfants(this.app.reglagesRessource(genre), "Recherche").sort(parPosition);
    return offertes.map(Lecture.genre).map((ident) => ({ ident, nom: nom(ident) }));
  }
  #recherche(genre) {
    return this.#recherches.get(genre) ?? this.#recherchesOffertes(genre)[0]?.ident ?? 1;
  }

  // Those of that kind whose name matches. The server is asked once for each first letter, or once for all.
  async #chercher(genre, texte) {
    const parcourable = this.#estParcourable(genre);
    if (!texte && !parcourable) return [];
    const demande = [genre, parcourable ? "*" : texte[0].toLowerCase(), this.#recherche(genre)];
    const cle = demande.join();
    if (!this.#listes.has(cle)) {
      this.#listes.set(cle, this.demander("FonctionRenvoyerListeDeRessource", genre, demandeDeListe(...demande)));
      this.#listes.get(cle).catch(() => this.#listes.delete(cle));
    }
    const voulu = simplifier(texte === "*" ? "" : texte);
    // First names are listed for namesakes only: who types his is found all the same.
    const correspond = parcourable
      ? (nom) => ` ${simplifier(nom)}`.includes(` ${voulu}`)
      : (nom) => simplifier(nom).startsWith(voulu) || voulu.startsWith(`${simplifier(nom)} `);
    return (await this.#listes.get(cle)).filter(({ nom }) => correspond(nom));
  }

  async demander(fonction, genre, demande) {
    const reponse = await this.app.session.appeler(fonction, demande);
    const [noms, idents] = ["Nom", "Numero"].map((nom) => Lecture.texte(reponse, "ListeRessources", nom).split("!!"));
    const elements = noms.map((nom, i) => ({ nom, cle: `${genre}-${idents[i]}` })).filter(({ nom }) => nom);
    elements.forEach(({ nom, cle }) => this.app.noms.set(cle, nom));
    return genre === 2 ? elements.sort((a, b) => a.nom.localeCompare(b.nom)) : elements;
  }

  champ(onglet) {
    const { app } = this;
    const genre = kGenreDOnglet[onglet.genre];
    const indication = Lecture.texte(app.reglagesRessource(genre), "MessageRecherche") || onglet.libelle;
    const chercher = (texte) => (texte ? this.#chercher(genre, texte) : []);
    return new ChampRecherche(indication, indication, chercher, ({ cle }) => app.aller(Adresse.pour(cle)));
  }

  // Nobody is chosen yet: a field, and the names when they can be looked through.
  async vue(onglet) {
    const { app } = this;
    const genre = kGenreDOnglet[onglet.genre];
    const elements = await this.#chercher(genre, "");
    const lien = ({ nom, cle }) => html`<li><a href=${Adresse.ecrire(Adresse.pour(cle))}>${nom}</a></li>`;
    const { element, champ } = this.champ(onglet);
    champ.autofocus = true;
    const offertes = this.#recherchesOffertes(genre);
    const changer = (recherche) => {
      this.#recherches.set(genre, recherche);
      app.afficher();
    };
    const options = { libelle: app.t("Type"), cle: "recherche" };
    return [
      html`
        <div class="ligne" role="search">
          ${element}${offertes.length > 1 && listeDeChoix(offertes, this.#recherche(genre), changer, options)}
        </div>`,
      elements.length > 0
        ? html`<ul class="noms">${elements.map(lien)}</ul>`
        : html`<p class="note">${app.t("MessageAideALaRechercheTotale")}</p>`,
    ];
  }
}
