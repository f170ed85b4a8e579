"use strict";

// Finding a teacher, a class, a student or a room.

const demandeDeListe = (genre, debut, recherche) => [
  variable("GenreRecherche", recherche, { G: recherche }),
  variables({ GenreRessource: genre, NomRessource: debut, PourRessource: false }),
];

// "Martin Lucas (MLU)": the code, or a date, only tells namesakes apart.
const sansPrecision = (nom) => nom.replace(/ \(.*\)$/, "");
const motsDe = (nom) => simplifier(sansPrecision(nom)).match(/[\p{L}\p{N}]+/gu) ?? [];

// The only one who may be meant by it; null when there are several, as "Lefevre" and "Lefèvre" for "lefevre".
function seulDeCeNom(trouves, saisi) {
  for (const forme of [String, simplifier, (nom) => String(motsDe(nom).sort())]) {
    const eux = trouves.filter(({ nom }) => forme(nom) === forme(saisi));
    if (eux.length > 0) return eux.length === 1 ? eux[0] : null;
  }
  return null;
}

// To the server "e" and "é" are two letters. Each of these may begin a name, and costs a call when nobody was found.
const kAccentuees = [..."àáâäåæçćčđéèêëģìíîïķłļñņòóôöøœřśšşșţțúùûüýÿźżžάέήίόύώёїѓќ"];
const avecAccents = (lettre) => [lettre, ...kAccentuees.filter((autre) => simplifier(autre)[0] === lettre)];

// Those whose name matches. `lister` answers who begins with a letter, or all for "*" when they can be looked through.
async function chercherParNom(texte, parcourable, lister) {
  if (!texte && !parcourable) return [];
  const premiers = await lister(parcourable ? "*" : texte[0].toLowerCase());
  if (["", "*"].includes(texte)) return premiers;
  const voulu = simplifier(texte);
  const parmi = (noms) =>
    noms.filter(({ nom }) =>
      parcourable ? ` ${simplifier(nom)}`.includes(` ${voulu}`) : simplifier(nom).startsWith(voulu),
    );
  const listerTous = async (lettres) => (parcourable ? premiers : (await Promise.all(lettres.map(lister))).flat());
  let trouves = parmi(premiers);
  if (trouves.length === 0) trouves = parmi(await listerTous(avecAccents(voulu[0])));
  if (trouves.length > 0) return trouves;

  // The words in any order; else, since only namesakes are listed with their first names, whose surname is one of them.
  const mots = motsDe(texte);
  if (mots.length < 2) return [];
  const tous = await listerTous([...new Set(mots.flatMap(([lettre]) => avecAccents(lettre)))]);
  const entiers = tous.filter(({ nom }) => mots.every((mot) => motsDe(nom).some((sien) => sien.startsWith(mot))));
  if (entiers.length > 0) return entiers;
  const rang = ({ nom }) => mots.indexOf(motsDe(nom)[0]);
  return tous
    .filter(({ nom }) => motsDe(nom).every((sien) => mots.includes(sien)))
    .sort((a, b) => rang(a) - rang(b));
}

// The server adds the date of birth for all who share a surname.
const sansNaissance = (nom) => nom.replace(/ \(\d\d\/\d\d\/\d{4}\)$/, "");

// It stays where the first name does not suffice.
function cacherNaissances(eleves) {
  const nombres = new Map();
  eleves.forEach(({ nom }) => nombres.set(sansNaissance(nom), (nombres.get(sansNaissance(nom)) ?? 0) + 1));
  eleves.forEach((eleve) => {
    if (nombres.get(sansNaissance(eleve.nom)) === 1) eleve.nom = sansNaissance(eleve.nom);
  });
}

class Annuaire {
  #listes = new Map();
  #presentes = new Map(); // by key and filters
  #recherches = new Map(); // by kind, the one that the visitor chose

  constructor(app) {
    this.app = app;
  }

  // Learns the name of somebody. Answers the weeks that may be looked at, and those in which he has courses.
  async presenter(ressource, filtres = "") {
    const presence = await retenir(this.#presentes, ressource.cle + filtres, async () => {
      const demande = [ressource.categorie, variables(lireFiltres(filtres))];
      const infos = Lecture.enfant(
        await this.app.session.appeler("FonctionDomaineDePresence", demande),
        "INFOSRESSOURCE",
      );
      const nom =
        Lecture.texte(infos, "NOMLONGRESSOURCE") || Lecture.article(Lecture.enfant(infos, "RessourceInternet")).nom;
      const { noms } = this.app;
      const estNomme = () => sansPrecision(noms.get(ressource.cle) ?? "").includes(nom);
      // The search tells namesakes apart, such as brothers and sisters: who comes by a bookmark has not searched.
      if (!estNomme() && [0, 2].includes(ressource.genre)) {
        noms.delete(ressource.cle);
        const parNom = demandeDeListe(ressource.genre, nom, 1);
        await this.demander("FonctionRenvoyerListeDeRessource", ressource.genre, parNom).catch(() => {});
      }
      if (!estNomme()) noms.set(ressource.cle, nom);
      return {
        existe: Lecture.ident(Lecture.enfant(infos, "RessourceInternet")) > 0,
        consultables: Lecture.semaines(infos, "PeriodeConsultation"),
        occupees: Lecture.semaines(infos, "DOMAINEPRESENCE"),
      };
    });
    // The server also names nobody where only the beginnings of courses are published.
    if (!presence.existe && this.app.adresseDe(kOngletDeGenre[ressource.genre])) this.app.remplacer(ressource);
    return presence;
  }

  // Few enough to be looked through, or meant to be.
  #estParcourable(genre) {
    return genre === 1 || genre === 3 || reglage(this.app.reglagesRessource(genre), "SaisieNomDansListe");
  }

  // By code, by name, by long label: those that the school offers, in its order.
  #recherchesOffertes(genre) {
    const nom = (ident) => reglage(Lecture.deGenre(this.app.racine, "RechercheGenerale", ident), "Libelle");
    const offertes = Lecture.enfants(this.app.reglagesRessource(genre), "Recherche").sort(parPosition);
    return offertes.map(Lecture.genre).map((ident) => ({ ident, nom: nom(ident) }));
  }
  #recherche(genre) {
    return this.#recherches.get(genre) ?? this.#recherchesOffertes(genre)[0]?.ident ?? 1;
  }

  async #chercher(genre, texte) {
    const recherche = this.#recherche(genre);
    return chercherParNom(texte, this.#estParcourable(genre), (debut) =>
      retenir(this.#listes, [genre, debut, recherche].join(), () =>
        this.demander("FonctionRenvoyerListeDeRessource", genre, demandeDeListe(genre, debut, recherche)),
      ),
    );
  }

  async demander(fonction, genre, demande) {
    const reponse = await this.app.session.appeler(fonction, demande);
    const [noms, idents] = ["Nom", "Numero"].map((nom) => Lecture.texte(reponse, "ListeRessources", nom).split("!!"));
    const elements = noms.map((nom, i) => ({ nom, cle: `${genre}-${idents[i]}` })).filter(({ nom }) => nom);
    elements.forEach(({ nom, cle }) => this.app.noms.has(cle) || this.app.noms.set(cle, sansNaissance(nom)));
    if (genre === 2) cacherNaissances(elements);
    return elements.sort(parNom);
  }

  // Why a search by code, name or long label has found nobody.
  expliquer(recherche, echec) {
    const { app } = this;
    if (echec) return app.raison(echec);
    return reglage(Lecture.deGenre(app.racine, "RechercheGenerale", recherche), "MessageAucunElement");
  }

  // The class of a group or of a student with its groups, each of these below the name of its partition.
  async groupesDe(ressource) {
    const { app } = this;
    const reglages = app.reglagesRessource(ressource.genre === 2 ? 2 : 1);
    const [secondaire] = Lecture.enfants(reglages, "RechercheSecondaire").sort(parPosition);
    if (!secondaire) return [];
    const recherche = reglage(secondaire, "NumeroGenreRecherche");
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
    const indication = reglage(app.reglagesRessource(genre), "MessageRecherche") || onglet.libelle;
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
