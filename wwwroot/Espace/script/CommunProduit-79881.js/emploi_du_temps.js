"use strict";

// The timetable of somebody: which weeks, in which form, with which courses.

const kLarge = matchMedia("(min-width: 43.75rem)");
const kSemainesDuPlanning = 4;

const kFormes = [
  { nom: "grille", icone: "emploi", texte: "AffichageEnGrille" },
  { nom: "liste", icone: "liste", texte: "AffichageEnListe" },
  { nom: "planning", icone: "planning", texte: "AffichageEnPlanning" },
];

// The courses of others that the timetables of these kinds show too. The address has the letters of those that are
// not as they are at first.
const kFiltres = [
  { lettre: "t", nom: "AvecTdOption", texte: "MasquerTD", genres: [1], auDebut: true },
  { lettre: "p", nom: "AvecPromotion", texte: "MasquerPromotion", genres: [4, 5], auDebut: true },
  { lettre: "l", nom: "AvecLien", texte: "MasquerLien", genres: [4, 5], auDebut: false },
];
const lireFiltres = (lettres = "") =>
  Object.fromEntries(kFiltres.map(({ lettre, nom, auDebut }) => [nom, auDebut !== lettres.includes(lettre)]));

// As a list: only that form of the answer tells of each of the courses that overlap.
const demandeDeSemaine = (semaine) => variables({ GenrePeriodeKRT: 1, NumeroSemaine: semaine, GenreAffichageKRT: 1 });

// Its courses, and the places at which the resource is not available.
async function lireSemaine(app, ressource, semaine, ...options) {
  const reponse = await app.session.appeler(
    "FonctionEmploiDuTemps",
    ressource.categorie,
    demandeDeSemaine(semaine),
    options,
  );
  const liste = Lecture.enfant(reponse, "ListeCours");
  if (!liste) return { semaine, cours: [], nonPlaces: [], fermees: new Set(), consultable: false };
  const zones = Lecture.liste(reponse, "Disponibilites", "Disponibilite");
  const tous = lireCours(liste, app.annee);
  return {
    semaine,
    cours: tous.filter(({ colonne }) => colonne !== null),
    nonPlaces: tous.filter(({ colonne }) => colonne === null),
    fermees: new Set(zones.flatMap((zone) => intervalle(...Lecture.libelle(zone).split(">").map(Number)))),
    consultable: true,
  };
}

// Whether grids tell something that lists do not, or tell it in another way.
function estGrilleAPart(reglages) {
  const liste = Lecture.deGenre(reglages, "Affichage", kListe);
  return lireGenres(reglages, kGrille).some((genre) => {
    const pareil = Lecture.deGenre(liste, "Genre", Lecture.genre(genre));
    return !pareil || reglage(pareil, "ModeAffichage") !== reglage(genre, "ModeAffichage");
  });
}

// The server then writes the courses once more, as if all of them stood behind one box of a grid.
async function lireGrille(app, ressource, { semaine, cours }, options) {
  const demande = { GenrePeriodeKRT: 1, NumeroSemaine: semaine, Debut: 0, Fin: app.annee.nonPlace - 1 };
  const reponse = await app.session.appeler(
    "FonctionRenvoyerKRTCoursMultiple",
    ressource.categorie,
    variables(demande),
    options,
  );
  const lus = new Map(lireCours(Lecture.enfant(reponse, "ListeCours"), app.annee).map((lu) => [lu.ident, lu.contenus]));
  for (const seance of cours) {
    const programme = seance.contenus[Contenu.programme]; // they are shortened there
    seance.enGrille = { contenus: { ...(lus.get(seance.ident) ?? seance.contenus), [Contenu.programme]: programme } };
  }
}

class VueEmploiDuTemps {
  #connues = new Map(); // weeks, by number and filters
  #dernieres = new Map(); // as they were last read, by the same keys
  #voulu = ""; // what is shown, or on its way
  #semaines = null; // those that are shown
  #situee = ""; // the week and the day that were last brought into view
  #nommee = null;

  constructor(app, onglet, sousOnglet, ressource) {
    Object.assign(this, { app, sousOnglet, ressource, vue: `${onglet.genre} ${ressource.cle}` });
    this.reglages = app.reglagesRessource(ressource.genre);
    const sien = ressource.cle === app.utilisateur?.cle;
    this.titre = html`<h1>${(!sien && app.noms.get(ressource.cle)) || sousOnglet.libelle}</h1>`;
    this.groupes = html`<div class="groupes"></div>`;
    this.commandes = html`<div class="commandes"></div>`;
    this.avecPresence = reglage(this.reglages, "AfficherDomainePresence");
    this.frise = html`<div class="presence" hidden=${!this.avecPresence}></div>`;
    this.corps = html`<div class="semaine"></div>`;
    this.pied = html`<div class="ligne"></div>`;
    this.element = html`
      <section class="emploi suivie">
        <div class="entete">${this.titre}${this.groupes}${this.commandes}</div>
        ${this.frise}${this.corps}${this.pied}
      </section>`;
    this.element.rafraichir = (ouverte) => this.#rafraichir(ouverte);
    this.element.redater = () => this.#semaines && this.#dessiner(this.#semaines);
    kLarge.onchange = () => this.element.isConnected && this.afficher(Adresse.lire());
  }

  async afficher({ s, a, f }) {
    const { annee } = this.app;
    const formes = this.#formes();
    this.semaine = annee.semaine(s);
    this.forme = formes.find(({ nom }) => nom === a)?.nom ?? (kLarge.matches ? "grille" : "liste");
    this.filtres = f ?? "";
    const voulu = [this.semaine, this.forme, this.filtres, annee.aujourdhui, kLarge.matches].join();
    if (voulu !== this.#voulu) {
      this.#voulu = voulu;
      this.#commander(formes);
      this.corps.ariaBusy = "true";
      const derniere = Math.min(
        this.semaine + (this.forme === "planning" ? kSemainesDuPlanning - 1 : 0),
        annee.nombreSemaines,
      );
      const semaines = intervalle(this.semaine, derniere);
      const lues = Promise.all(semaines.map((semaine) => this.#charger(semaine)));
      const presence = this.app.annuaire.presenter(this.ressource, this.filtres).catch(() => null);
      // In a tunnel another week's courses would stay below these dates, though he may have read these ones before.
      attendre(2000).then(() => {
        if (voulu !== this.#voulu || !this.corps.ariaBusy || this.#semaines?.[0].semaine === this.semaine) return;
        const anciennes = semaines.map((semaine) => this.#dernieres.get(this.#cle(semaine)));
        if (anciennes.every(Boolean)) return this.#dessiner(anciennes);
        this.#semaines = null;
        remplir(this.corps);
      });
      const resultat = await lues.catch((echec) => echec);
      if (voulu !== this.#voulu) return; // somebody went on in the meantime
      this.#dessiner(resultat);
      presence.then((annee) => annee && voulu === this.#voulu && this.#situer(annee));
      // Not for who has just refused his password: each call would ask for it again.
      if (this.#semaines) {
        this.#nommee ??= this.#nommer(); // who it is can come second
        if (derniere < annee.nombreSemaines) this.#charger(derniere + 1).catch(() => {});
      }
    }
    // A course may have been opened or closed meanwhile. Of another view that is on its way it is not shown here.
    if (this.element.isConnected && !this.app.contenu.ariaBusy) this.#ouvrirCours(Adresse.lire().c);
  }

  // Another week is asked for in any case, unless somebody has just refused his password.
  #rafraichir(ouverte) {
    if (!ouverte && !this.#semaines) return;
    const adresse = Adresse.lire();
    const estLaMeme = this.semaine === this.app.annee.semaine(adresse.s);
    if (!ouverte && estLaMeme) return this.#dessiner(this.#semaines);
    this.#connues.forEach((connue) => (connue.date = 0));
    [this.#voulu, this.#nommee] = ["", null];
    return this.afficher(adresse);
  }

  #changer(parties) {
    return this.app.aller({ ...Adresse.lire(), c: undefined, ...parties });
  }

  // A list is all that a phone can show of a week at once.
  #formes() {
    const avecListe = !kLarge.matches || reglage(this.reglages, "AvecAffichageEnListe");
    return kFormes.filter(({ nom }) => nom !== "liste" || avecListe);
  }

  #commander(formes) {
    const { app, ressource } = this;
    // On phones they stand below what they change: that comes into view.
    const choisir = (a) => (this.#changer({ a }), kLarge.matches || this.titre.focus());
    const forme = ({ nom, icone, texte }) =>
      boutonIcone(icone, app.t(texte), () => choisir(nom), { cle: nom, enfonce: nom === this.forme });
    const filtres = kFiltres.filter(({ genres }) => genres.includes(ressource.genre));
    const agenda = app.t("TelechargementKrTFormatICal.Hint"); // spaces for phones have no texts for it
    const exporter = () => ouvrirAgenda(app, ressource, this.semaine, lireFiltres(this.filtres));
    this.outils ??= html`
      <div class="outils">
        ${filtres.length > 0 && boutonIcone("filtre", app.t("Filtres"), () => this.#ouvrirFiltres(filtres))}
        ${agenda && reglage(this.reglages, "AvecExportICAL") && boutonIcone("agenda", agenda, exporter)}
        ${boutonIcone("imprimer", app.t("Imprimer"), () => print())}
      </div>`;
    this.outils.classList.toggle("filtre", filtres.length > 0 && this.filtres !== "");
    // Phones have the courses first.
    const outils = [html`<div class="formes">${formes.map(forme)}</div>`, this.outils];
    const semaine = choixSemaine(app, this.semaine, (s) => this.#changer({ s }));
    remplir(this.commandes, semaine, kLarge.matches && outils);
    remplir(this.pied, !kLarge.matches && outils);
  }

  #ouvrirFiltres(filtres) {
    const { app } = this;
    const proposer = ({ lettre, nom, texte }) =>
      caseACocher(app.t(texte), !lireFiltres(this.filtres)[nom], () => {
        const f = this.filtres.includes(lettre) ? this.filtres.replace(lettre, "") : this.filtres + lettre;
        this.#changer({ f: f || undefined });
      });
    ouvrirFenetre(app.t("Filtres"), app.t("Fermer"), html`<div class="fiche">${filtres.map(proposer)}</div>`, () =>
      this.outils.firstElementChild.focus(),
    );
  }

  async #nommer() {
    this.titre.textContent = await this.app.titreDe(this.sousOnglet, this.ressource);
    if (this.element.isConnected) this.app.titrer(this.titre.textContent);
    if ([1, 2, 4, 5].includes(this.ressource.genre) && this.app.publie(1))
      await this.#proposerGroupes().catch(() => {});
  }

  // The week within the year; an empty one leads to the next that has courses.
  #situer(presence) {
    const { app } = this;
    if (!this.avecPresence) return;
    const choisir = (s) => this.#changer({ s });
    remplir(this.frise, friseDePresence(app, this.semaine, presence, choisir));
    const occupees = enOrdre(presence.occupees).filter((semaine) => semaine !== this.semaine);
    const proche = occupees.find((semaine) => semaine > this.semaine) ?? occupees.at(-1);
    const aller = () => (choisir(proche), this.titre.focus());
    const vide = proche && this.corps.querySelector(".vide");
    if (vide) remplir(vide, vide.firstChild, bouton(app.t("ProchainsCours", nomSemaine(app, proche)), aller));
  }

  // A class, and the groups into which its students are split.
  async #proposerGroupes() {
    const { app } = this;
    const groupes = await app.annuaire.groupesDe(this.ressource);
    const choisir = async (cle) => {
      await app.aller(Adresse.pour(cle));
      await app.emploi.#nommee;
      viser(app.contenu, "groupe");
    };
    if (groupes[0]?.ident.startsWith("1-")) groupes[0].nom = app.t("TouteLaPromotion");
    if (groupes[0]?.ident.startsWith("2-")) groupes[0].nom = app.t("TousSesCours");
    const options = { libelle: app.t("Fenetre.Promotion.Titre"), cle: "groupe" };
    remplir(this.groupes, groupes.length > 1 && listeDeChoix(groupes, this.ressource.cle, choisir, options));
  }

  get #avecGrille() {
    return (kLarge.matches || this.forme === "grille") && estGrilleAPart(this.reglages);
  }
  #cle(semaine) {
    return `${semaine} ${this.filtres} ${this.#avecGrille}`;
  }

  #charger(semaine) {
    const options = variables({ ...lireFiltres(this.filtres), AvecIndisponibilites: true });
    const [cle, avecGrille] = [this.#cle(semaine), this.#avecGrille];
    const lire = async () => {
      const lue = await lireSemaine(this.app, this.ressource, semaine, options);
      // Without its answer grids tell what lists do.
      if (avecGrille && lue.cours.length > 0) await lireGrille(this.app, this.ressource, lue, options).catch(() => {});
      this.#dernieres.set(cle, lue);
      return lue;
    };
    // Without a network nobody loses what he had.
    const garder = (echec) => (echec.cause === kReseau && this.#dernieres.get(cle)) || Promise.reject(echec);
    return retenir(this.#connues, cle, () => lire().catch(garder));
  }

  #dessiner(resultat) {
    const { app } = this;
    this.corps.ariaBusy = null;
    if (resultat instanceof Error) {
      [this.#semaines, this.#voulu] = [null, ""];
      return remplir(this.corps, app.panneauEchec(resultat));
    }
    this.#semaines = resultat;
    const dessin = this.#dessin();
    const [premiere] = resultat;
    const vide =
      resultat.every(({ cours }) => cours.length === 0) &&
      panneauVide(app.t(premiere.consultable ? "MessageSelectionHorsDomPres" : "MessageSelectionHorsDomConsult"));
    const avecNonPlaces = reglage(Lecture.deGenre(this.reglages, "Affichage", 2), "AfficherCoursNonPlace");
    const nouveau = html`
      <div class="semaine">
        ${vide || dessin[this.forme](resultat)}${avecNonPlaces && dessin.nonPlaces(premiere)}
      </div>`;
    this.corps.querySelector(".cours[title]")?.removeAttribute("title"); // the one that the pointer is on
    if (nouveau.isEqualNode(this.corps)) return; // who reads it is not disturbed
    remplir(this.corps, ...nouveau.childNodes);
    this.#situerLeJour();
  }

  // A phone shows a day or two of the list, and of the grid: today, or else the first, comes into view with its week.
  #situerLeJour() {
    const situation = [this.semaine, this.forme, this.app.annee.aujourdhui].join();
    if (this.#situee === situation) return;
    this.#situee = situation;
    const jour = this.corps.querySelector(".jour[aria-current]") ?? this.corps.querySelector(".jours > .jour");
    const { top, bottom } = jour?.getBoundingClientRect() ?? {};
    if (top < 0 || bottom > innerHeight) jour.scrollIntoView();
    this.corps.querySelector(".grille th[aria-current]")?.scrollIntoView({ block: "nearest", inline: "center" });
  }

  #dessin() {
    return new DessinSemaines(this.app, this.reglages, ({ ident, semaine }) =>
      this.#changer({ s: this.semaine, c: semaine === this.semaine ? ident : `${ident}-${semaine}` }),
    );
  }

  // On paper a week is always a grid, whatever the screen shows.
  imprimer() {
    const { annee } = this.app;
    const semaine = this.#semaines?.[0].semaine ?? this.semaine; // the one that was chosen may still be on its way
    const dernier = annee.date(semaine, annee.joursOuvres.length - 1);
    const millesime = annee.ecrire(dernier, "an") ? "" : dernier.getUTCFullYear(); // its name may tell it
    return [
      html`<h1>${this.app.noms.get(this.ressource.cle)}</h1>`,
      html`<p>${titreSemaine(this.app, semaine)} ${millesime}</p>`,
      this.#semaines && this.#dessin().grille(this.#semaines),
    ];
  }

  // The window follows the address: going back closes it. It may stay open for days, and tells what the week does.
  #ouvrirCours(cle) {
    const { fenetre } = this;
    if (!cle) return fenetre?.element.close();
    const [ident, semaine = this.semaine] = cle.split("-").map(Number);
    const seances = this.#semaines?.flatMap(({ cours, nonPlaces }) => [...cours, ...nonPlaces]);
    const seance = seances?.find((cours) => cours.ident === ident && cours.semaine === semaine);
    const contenu = JSON.stringify({ ...seance, enGrille: undefined }); // only wide screens ask for that
    if (fenetre?.cle === cle && (!seances || fenetre.contenu === contenu)) return fenetre.element.relire();
    fenetre?.element.close();
    const quitter = () => {
      const { c, ...adresse } = Adresse.lire();
      if (c !== cle) return;
      // Who came with this address has no page of ours to go back to.
      if (seance && history.state) return history.back();
      this.app.changerAdresse(adresse);
      this.app.afficher();
    };
    if (seance) {
      const element = ouvrirFiche(this.app, this.ressource, seance, () => {
        if (this.fenetre?.element !== element) return; // another one has taken its place
        this.fenetre = null;
        quitter();
      });
      this.fenetre = { cle, contenu, element };
    } else if (seances && !this.corps.ariaBusy) {
      // All of the week is there: moved or cancelled since its address was kept, the course would hold it for good.
      quitter();
    }
  }
}
