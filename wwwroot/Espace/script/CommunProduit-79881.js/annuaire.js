"use strict";

// Finding a teacher, a class, a student or a room.

const demandeDeListe = (genre, debut, recherche) => [
  variable("GenreRecherche", recherche, { G: recherche }),
  variables({ GenreRessource: genre, NomRessource: debut, PourRessource: false }),
];

class Annuaire {
  #listes = new Map();
  #presentes = new Map(); // by key and filters
  #recherches = new Map(); // by kind, the one that the visitor chose

  constructor(app) {
    this.app = app;
  }

  // Learns the name of somebody. Answers the weeks that may be looked at, and those in which he has courses.
  presenter(ressource, filtres = "") {
    return retenir(this.#presentes, ressource.cle + filtres, async () => {
      const demande = [ressource.categorie, variables(lireFiltres(filtres))];
      const infos = Lecture.enfant(
        await this.app.session.appeler("FonctionDomaineDePresence", demande),
        "INFOSRESSOURCE",
      );
      const nom =
        Lecture.texte(infos, "NOMLONGRESSOURCE") || Lecture.article(Lecture.enfant(infos, "RessourceInternet")).nom;
      // The search tells namesakes apart.
      if (nom && !this.app.noms.get(ressource.cle)?.startsWith(nom)) this.app.noms.set(ressource.cle, nom);
      return {
        consultables: Lecture.semaines(infos, "PeriodeConsultation"),
        occupees: Lecture.semaines(infos, "DOMAINEPRESENCE"),
      };
    });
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
    const tous = await retenir(this.#listes, demande.join(), () =>
      this.demander("FonctionRenvoyerListeDeRessource", genre, demandeDeListe(...demande)),
    );
    const voulu = simplifier(texte === "*" ? "" : texte);
    // First names are listed for namesakes only: who types his is found all the same.
    const correspond = parcourable
      ? (nom) => ` ${simplifier(nom)}`.includes(` ${voulu}`)
      : (nom) => simplifier(nom).startsWith(voulu) || voulu.startsWith(`${simplifier(nom)} `);
    return tous.filter(({ nom }) => correspond(nom));
  }

  async demander(fonction, genre, demande) {
    const reponse = await this.app.session.appeler(fonction, demande);
    const [noms, idents] = ["Nom", "Numero"].map((nom) => Lecture.texte(reponse, "ListeRessources", nom).split("!!"));
    const elements = noms.map((nom, i) => ({ nom, cle: `${genre}-${idents[i]}` })).filter(({ nom }) => nom);
    elements.forEach(({ nom, cle }) => this.app.noms.has(cle) || this.app.noms.set(cle, nom));
    return genre === 2 ? elements.sort((a, b) => a.nom.localeCompare(b.nom)) : elements;
  }

  // Why a search by code, name or long label has found nobody.
  expliquer(recherche, echec) {
    const { app } = this;
    if (echec) return app.raison(echec);
    return Lecture.texte(Lecture.deGenre(app.racine, "RechercheGenerale", recherche), "MessageAucunElement");
  }

  // The class of a group or of a student with its groups, each of these below the name of its partition.
  async groupesDe(ressource) {
    const { app } = this;
    const reglages = app.reglagesRessource(ressource.genre === 2 ? 2 : 1);
    const [secondaire] = Lecture.enfants(reglages, "RechercheSecondaire").sort(parPosition);
    if (!secondaire) return [];
    const recherche = Lecture.nombre(secondaire, "NumeroGenreRecherche");
    const reponse = await app.session.appeler(
      "FonctionListeDeTDEtOptionDuDiplome",
      ressource.categorie,
      variable("GenreRecherche", recherche, { G: recherche }),
    );
    return [...reponse.getElementsByTagName("Ressource")].map((groupe) => ({
      ident: `${Lecture.genre(groupe)}-${Lecture.ident(groupe)}`,
      nom: Lecture.article(groupe).nom,
      rubrique: groupe.parentNode.tagName === "Cumul" && Lecture.libelle(groupe.parentNode),
    }));
  }

  champ(onglet) {
    const { app } = this;
    const genre = kGenreDOnglet[onglet.genre];
    const indication = Lecture.texte(app.reglagesRessource(genre), "MessageRecherche") || onglet.libelle;
    return new ChampRecherche(indication, indication, {
      chercher: (texte) => (texte ? this.#chercher(genre, texte) : []),
      choisir: ({ cle }) => app.aller(Adresse.pour(cle)),
      expliquer: (echec) => this.expliquer(this.#recherche(genre), echec),
    });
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
