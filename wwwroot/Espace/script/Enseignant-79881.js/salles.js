"use strict";

// Rooms, what narrows their list, and how many are free.

const lireSalle = (salle) => ({
  ...Lecture.article(salle),
  capacite: Lecture.nombre(salle, "Capacite"),
  site: Lecture.article(Lecture.enfant(salle, "Site")),
  criteres: Lecture.enfants(salle, "SousFamille").map(Lecture.ident),
});

const decrireSalle = (app, { capacite, site }) =>
  [capacite > 0 && app.t("Salles.Places", capacite), Lecture.booleen(app.general, "AvecSite") && site.nom]
    .filter(Boolean)
    .join(" · ");

const compterSalles = (app, nombre) => app.compter(nombre, "SallesLibres.SalleLibre", "SallesLibres.SallesLibres");

class FiltreSalles {
  capacite = 0;
  site = 0;
  criteres = new Set(); // sub-families: a room must have them all

  constructor(app, reponse) {
    this.app = app;
    this.toutes = Lecture.liste(reponse, "ListeSalles", "Salle").map(lireSalle).sort(parNom);
    this.sites = Lecture.liste(reponse, "ListeSites", "Site").map(Lecture.article);
    this.familles = Lecture.liste(reponse, "ListeFamilles", "Famille");
  }

  get salles() {
    return this.toutes.filter(
      ({ capacite, site, criteres }) =>
        capacite >= this.capacite &&
        [0, site.ident].includes(this.site) &&
        [...this.criteres].every((critere) => criteres.includes(critere)),
    );
  }

  champs(surChangement) {
    const { app } = this;
    const changer = (parties) => {
      Object.assign(this, parties);
      surChangement();
    };
    const capacite = html`
      <input type="number" class="champ" min="0" max="99999" value=${this.capacite || undefined}
        oninput=${({ target }) => changer({ capacite: Math.max(Math.trunc(target.value), 0) })}>`;
    const sites = [{ ident: 0, nom: app.t("Salles.Indifferent") }, ...this.sites];
    const critere = ({ ident, nom }) =>
      caseACocher(nom, this.criteres.has(ident), (cochee) => {
        basculer(this.criteres, ident, cochee);
        surChangement();
      });
    const famille = (element) => html`
      <fieldset>
        <legend>${Lecture.libelle(element)}</legend>
        <div class="jetons">${Lecture.enfants(element, "SousFamille").map(Lecture.article).map(critere)}</div>
      </fieldset>`;
    return [
      html`
        <div class="paire">
          ${etiquette(app.t("Salles.Capacite"), capacite)}
          ${
            this.sites.length > 1 &&
            etiquette(
              app.t("Site"),
              listeDeChoix(sites, this.site, (site) => changer({ site })),
            )
          }
        </div>`,
      this.familles.map(famille),
    ];
  }
}

// The days of a week side by side, with a row for each of these places of the day. `cellule` gets a place of the week.
function tableauDeCreneaux(app, titreDuJour, places, cellule) {
  const { annee } = app;
  const ligne = (place) => html`
    <tr class=${place % annee.placesParHeure === 0 && "heure"}>
      <th scope="row">${annee.debuts[place]}</th>
      ${annee.joursOuvres.map((_, colonne) => html`<td>${cellule(colonne * annee.placesParJour + place)}</td>`)}
    </tr>`;
  const table = tableau(["", ...annee.joursOuvres.map((_, colonne) => titreDuJour(colonne))], places.map(ligne));
  table.className = "creneaux";
  return parFleches(table);
}

let GFiltreSallesLibres = null; // its choices stay from week to week
const GReservables = new Map();

// The Idents of the rooms that can be booked in that week.
async function lireReservables(app, semaine) {
  const possible = app.permetSaisie(Onglet.reservation) && app.adresseDe(Onglet.reservation);
  if (app.annee.cloturees.has(semaine) || !possible) return new Set();
  const page = await retenir(GReservables, "", () =>
    app.session.appeler("PageReservationDeSalle", sousOnglet(Onglet.reservation), variable("AvecDemande", true)),
  );
  return new Set(Lecture.liste(page, "ListeSalles", "Salle").map(Lecture.ident));
}

// How many rooms are free in each hour of a week; a click tells which.
async function vueSallesLibres(app, _ressource, { s }) {
  const { annee } = app;
  const semaine = annee.semaine(s);
  const reponse = await app.session.appeler("FonctionSallesLibres", semaines("Domaine", [semaine]));
  const libres = new Map(
    Lecture.liste(reponse, "ListePlaces", "Place").map((place) => {
      const [numero, idents = ""] = Lecture.libelle(place).split(">");
      return [Number(numero), new Set(idents.split("|").map(Number))];
    }),
  );
  const reservables = await lireReservables(app, semaine);
  const filtre = new FiltreSalles(app, reponse);
  const { capacite, site, criteres } = GFiltreSallesLibres ?? filtre;
  GFiltreSallesLibres = Object.assign(filtre, { capacite, site, criteres });

  const heures = intervalle(0, annee.placesParJour - 1).filter((place) => place % annee.placesParHeure === 0);
  const grille = html`<div class="carte libres"></div>`;
  const jour = (colonne) => {
    const date = annee.date(semaine, colonne);
    return html`
      <span aria-current=${annee.estAujourdhui(date) && "date"}>
        ${annee.ecrire(date, "jourC n")}${annee.estFerie(date) && html`<small class="note"> ${app.t("Ferie")}</small>`}
      </span>`;
  };
  const dessiner = () => {
    const { salles } = filtre;
    const cellule = (place) => {
      const colonne = annee.colonne(place);
      if (annee.estFerie(annee.date(semaine, colonne))) {
        return html`<button type="button" class="bouton genee" aria-label=${app.t("Ferie")} disabled></button>`;
      }
      const siennes = salles.filter(({ ident }) => libres.get(place)?.has(ident));
      return celluleSallesLibres(app, { semaine, place, salles: siennes, total: salles.length, reservables });
    };
    remplir(grille, tableauDeCreneaux(app, jour, heures, cellule));
  };
  dessiner();
  return html`
    <div class="volets suivie">
      <div class="champs">
        ${choixSemaine(app, semaine, (voulue) => app.aller({ ...Adresse.lire(), s: voulue }))}
        <div class="carte champs">${filtre.champs(dessiner)}</div>
      </div>
      ${grille}
    </div>`;
}

function celluleSallesLibres(app, { semaine, place, salles, total, reservables }) {
  const { annee } = app;
  const debut = place % annee.placesParJour;
  const fin = Math.min(debut + annee.placesParHeure, annee.placesParJour);
  const heure = { semaine, colonne: annee.colonne(place), debut, fin };
  const [quand, nombre, enCours] = [annee.ecrireSeance(heure), compterSalles(app, salles.length), annee.estEnCours(heure)];
  // A room leads to its booking.
  const nommee = ({ ident, nom }) => {
    if (!reservables.has(ident)) return html`<strong>${nom}</strong>`;
    const adresse = Adresse.ecrire({ ...app.adresseDe(Onglet.reservation), s: semaine, p: place, r: `3-${ident}` });
    return html`<a href=${adresse} title=${app.t("ReservationDeSalle.Menu.Reserver")}>${nom}</a>`;
  };
  const ligne = (salle) => html`<li>${nommee(salle)}<span class="note">${decrireSalle(app, salle)}</span></li>`;
  const ouvrir = () =>
    ouvrirFenetre(
      nombre,
      app.t("Fermer"),
      html`
      <div class="fiche"><p class="quand">${quand}</p><ul class="salles" tabindex="0">${salles.map(ligne)}</ul></div>`,
    );
  const passee = annee.date(semaine, heure.colonne) < annee.aujourdhui;
  return html`
    <button type="button" class=${passee ? "bouton genee" : "bouton"}
      style=${`--part:${salles.length / (total || 1)}`} data-cle=${place}
      aria-label=${`${nombre}, ${quand}`} aria-current=${enCours && "time"} autofocus=${enCours}
      disabled=${salles.length === 0} onclick=${ouvrir}>
      ${salles.length}
    </button>`;
}
