"use strict";

// The three forms of a timetable: a grid, a list of days, and a planning of several weeks.

// What matters most first: short courses show the beginning only.
const kDetails = "matiere salles groupes promotions td options enseignants typologie site memo".split(" ");
const kDetailsDeGrille = [...kDetails, "seance", "ponderation", "dates"];

const joursDe = (annee, semaine) =>
  annee.joursOuvres.map((_, colonne) => {
    const date = annee.date(semaine, colonne);
    return { colonne, date, aujourdhui: annee.estAujourdhui(date), ferie: annee.estFerie(date) };
  });

const couleursDe = ({ fond }) => {
  const clair = eclaircir(fond, 0.42);
  return `--trait:${fond};--clair:${clair};--encre:${encreLisible("#22202B", clair)};`;
};

class DessinSemaines {
  // `reglages` are those of the kind of resource; `ouvrir` gets the course that was chosen.
  constructor(app, reglages, ouvrir) {
    Object.assign(this, { app, annee: app.annee, reglages, ouvrir });
    const contenuDe = (nom) => Contenu[nom];
    const enGrille = lireGenres(reglages, kGrille).map(Lecture.genre);
    this.details = ordonner(kDetails, contenuDe, reglages, kListe);
    this.detailsDeGrille = ordonner(kDetailsDeGrille, contenuDe, reglages, kGrille).filter(
      (nom) => nom === "matiere" || enGrille.includes(genreDe(Contenu[nom])),
    );
  }

  // A course on the page, a button that opens it.
  #carte(seance, details, position = "") {
    const { annee } = this;
    const matiere = nomsDe(seance, Contenu.matiere);
    const textes = details.map((nom) => nomsDe(seance, Contenu[nom]));
    const [debut, fin] = [annee.debuts[seance.debut], annee.fins[seance.fin - 1]];
    const quand = seance.colonne !== null && annee.ecrireSeance(seance);
    const estCourte = 2 * (seance.fin - seance.debut) <= annee.placesParHeure;
    const infobulle = [...new Set([matiere, quand, ...textes])].filter(Boolean).join("\n"); // each text once
    const avecDocuments = lireProgrammes(seance.contenus[Contenu.programme]).some(({ documents }) => documents.length);
    return html`
      <button type="button" class=${["cours", quand && "datee", estCourte && "court"].filter(Boolean).join(" ")}
        style=${couleursDe(seance) + position}
        onpointerenter=${({ target }) => (target.title = infobulle)}
        onpointerleave=${({ target }) => target.removeAttribute("title")}
        onclick=${() => this.ouvrir(seance)}>
        ${quand && html`<span class="heures">${debut} <span>${fin}</span></span>`}
        ${textes.map((texte, i) =>
          details[i] === "matiere"
            ? html`<strong>${matiere}</strong>`
            : texte && html`<span class="detail">${texte}</span>`,
        )}
        ${avecDocuments && icone("joindre")}
      </button>`;
  }

  // The places of the day that are drawn. The school may leave out what is empty at the beginning and at the end, and
  // the mornings or the afternoons when they all are.
  #places(cours) {
    const { placesParJour, pause } = this.annee;
    const regle = (...noms) => cours.length > 0 && noms.every((nom) => reglage(this.reglages, nom));
    const premiere = Math.min(...cours.map(({ debut }) => debut));
    const derniere = Math.max(...cours.map(({ fin }) => fin));
    let [debut, fin] = [0, placesParJour];
    if (regle("NePasAfficherDemiJournee") && premiere >= pause[0]) debut = Math.min(premiere, pause[1]);
    if (regle("NePasAfficherDemiJournee") && derniere <= pause[1]) fin = Math.max(derniere, pause[0]);
    if (regle("NePasAfficherSequences", "DebutJournee")) debut = premiere;
    if (regle("NePasAfficherSequences", "FinJournee")) fin = derniere;
    return intervalle(debut, fin - 1);
  }

  liste([{ semaine, cours }]) {
    const jour = ({ colonne, date, aujourdhui, ferie }) => {
      const duJour = cours.filter((seance) => seance.colonne === colonne).sort(parDate);
      return this.#jour(this.annee.ecrireJour(date), duJour, aujourdhui, ferie);
    };
    const avecHeures = Lecture.deGenre(Lecture.deGenre(this.reglages, "Affichage", kListe), "Genre", Contenu.heures);
    return html`
      <div class=${avecHeures ? "jours" : "jours sans-heures"}>${joursDe(this.annee, semaine).map(jour)}</div>`;
  }

  nonPlaces({ nonPlaces }) {
    return nonPlaces.length > 0 && this.#jour(this.app.t("NonPlace"), nonPlaces);
  }

  #jour(titre, cours, aujourdhui, ferie) {
    return html`
      <section class="jour" aria-current=${aujourdhui && "date"}>
        <h2>${titre} ${ferie && html`<small class="note">${this.app.t("Ferie")}</small>`}</h2>
        ${
          cours.length === 0
            ? html`<p class="libre">–</p>`
            : html`<ul>${cours.map((seance) => html`<li>${this.#carte(seance, this.details)}</li>`)}</ul>`
        }
      </section>`;
  }

  // Rows are the slots of the day, and the cell of a course spans those that it lasts.
  grille([{ semaine, cours, fermees }]) {
    const { annee } = this;
    const jours = joursDe(annee, semaine);
    const places = this.#places(cours);
    const groupes = jours.map(({ colonne }) => regrouper(cours.filter((seance) => seance.colonne === colonne)));
    // Days with courses beside each other get more room.
    const largeurs = groupes.map((duJour) => 1 + Math.max(1, ...duJour.map(({ listes }) => listes.length)));
    const total = largeurs.reduce((somme, largeur) => somme + largeur);
    const plusCourt = Math.min(annee.placesParHeure, ...cours.map(({ debut, fin }) => fin - debut));
    const mesures = `--places:${annee.placesParHeure};--lignes:${places.length};--court:${plusCourt}`;

    const titre = ({ date, aujourdhui, ferie }) => html`
      <th scope="col" aria-current=${aujourdhui && "date"}>
        <div>
          <span>${annee.ecrire(date, "jour")}</span>
          ${annee.ecrire(date, "n\u00A0moisC")}${ferie && html`<small>${this.app.t("Ferie")}</small>`}
        </div>
      </th>`;
    const cellule = ({ colonne, ferie }, place) => {
      const groupe = groupes[colonne].find(({ debut, fin }) => debut <= place && place < fin);
      if (groupe) return groupe.debut === place && this.#celluleGroupe(groupe);
      if (ferie) return html`<td class="ferie"></td>`;
      const fermee = fermees.has(colonne * annee.placesParJour + place);
      return fermee
        ? html`<td class="fermee" title=${this.app.t("SaisieIndisponibilites.Indisponible")}></td>`
        : html`<td></td>`;
    };
    const reperes = places.filter((place) => place === places[0] || annee.reperes[place]);
    const ligne = (place) => {
      const rang = reperes.indexOf(place);
      const duree = (reperes[rang + 1] ?? places.at(-1) + 1) - place;
      return html`
        <tr class=${rang >= 0 && "heure"}>
          ${rang >= 0 && html`<th scope="row" rowspan=${duree}><span>${annee.debuts[place]}</span></th>`}
          ${jours.map((jour) => cellule(jour, place))}
        </tr>`;
    };
    return html`
      <div class="defile">
        <table class="grille" style=${mesures}>
          <colgroup>
            <col class="reperes">
            ${largeurs.map((largeur) => html`<col style=${`width:${(100 * largeur) / total}%`}>`)}
          </colgroup>
          <thead><tr><td></td>${jours.map(titre)}</tr></thead>
          <tbody>${places.map(ligne)}</tbody>
        </table>
      </div>`;
  }

  // Courses that overlap stand beside each other, with what the school shows in its grids.
  #celluleGroupe({ debut, fin, listes }) {
    const placer = (seance, rang) => {
      const position = `grid-area:${seance.debut - debut + 1} / ${rang + 1} / ${seance.fin - debut + 1}`;
      return this.#carte({ ...seance, ...seance.enGrille }, this.detailsDeGrille, position);
    };
    const grille = `repeat(${fin - debut}, minmax(0, 1fr)) / repeat(${listes.length}, minmax(0, 1fr))`;
    return html`
      <td class="occupe" rowspan=${fin - debut}>
        <div class=${listes.length > 1 ? "bloc serre" : "bloc"} style=${`grid-template: ${grille}`}>
          ${listes.map((liste, rang) => liste.map((seance) => placer(seance, rang)))}
        </div>
      </td>`;
  }

  // A line for each day, the hours from left to right.
  planning(semaines) {
    const { annee } = this;
    const places = this.#places(semaines.flatMap(({ cours }) => cours));
    const colonnes = (debut, fin) => `grid-column:${debut - places[0] + 1} / ${fin - places[0] + 1}`;
    const jour =
      (cours) =>
      ({ colonne, date, aujourdhui, ferie }) => html`
      <li aria-current=${aujourdhui && "date"}>
        <span>${annee.ecrire(date, "jourC n")}</span>
        <div class=${ferie ? "piste ferie" : "piste"}>
          ${cours
            .filter((seance) => seance.colonne === colonne)
            .sort(parDate)
            .map((seance) => this.#carte(seance, ["matiere"], colonnes(seance.debut, seance.fin)))}
        </div>
      </li>`;
    const reperes = () =>
      places
        .filter((place) => place % annee.placesParHeure === 0)
        .map((place) => html`<span style=${colonnes(place, place + 1)}>${annee.debuts[place]}</span>`);
    const bloc = ({ semaine, cours }) => html`
      <section>
        <h2>${titreSemaine(this.app, semaine)}</h2>
        <div class="piste reperes" aria-hidden="true">${reperes()}</div>
        <ul>${joursDe(annee, semaine).map(jour(cours))}</ul>
      </section>`;
    return html`
      <div class="defile">
        <div class="planning" style=${`--places:${annee.placesParHeure};--colonnes:${places.length}`}>
          ${semaines.map(bloc)}
        </div>
      </div>`;
  }
}
