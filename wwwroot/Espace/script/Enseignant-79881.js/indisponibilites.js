"use strict";

// The half-days on which a teacher is away, week by week.

class VueIndisponibilites {
  fonction = "SaisieIndisponibilites";
  onglet = Onglet.indisponibilites;
  // `voulues` has the weeks that were changed: true for those to close. `tentees` has those that attempts without an
  // outcome have named.
  #demiJours = [];
  #repetition = 0; // the last week that a choice is made for, when that is another one

  constructor(app) {
    this.app = app;
    const publiees = Lecture.semaines(app.reglages, "PeriodeConsultationIndispos");
    this.permises = app.annee.semaines.filter((semaine) => publiees.has(semaine));
    this.semaine = this.permises.find((semaine) => semaine >= app.annee.semaineCourante) ?? this.permises.at(-1);
    this.corps = html`<div class="indisponibilites"></div>`;
    this.saisie = new Saisie(app, this, this.corps);
  }

  async ouvrir() {
    return this.semaine ? this.saisie.ouvrir() : panneauVide(this.app.t("MessageSelectionHorsDomConsult"));
  }

  #t(cle, valeur) {
    return this.app.t(`SaisieIndisponibilites.${cle}`, valeur);
  }

  async lire() {
    const reponse = await this.app.session.appeler("FonctionDisponibilite", sousOnglet(Onglet.indisponibilites));
    return Lecture.liste(reponse, "ListeJour", "Jour").flatMap((jour) =>
      Lecture.enfants(jour, "DemiJour").map((demiJour) => ({
        jour: Lecture.genre(jour),
        partie: Lecture.genre(demiJour),
        fermees: Lecture.semaines(demiJour, "Indisponibilite"),
        entamees: Lecture.semaines(demiJour, "PartiellementIndisponible"),
        travaillees: Lecture.semaines(demiJour, "Travail"),
      })),
    );
  }

  montrer(page) {
    this.#demiJours = page.map((demiJour) => ({ ...demiJour, voulues: new Map(), tentees: new Set() }));
    this.#dessiner();
  }

  estModifiee() {
    return this.#demiJours.some(({ voulues }) => voulues.size > 0);
  }

  decrire() {
    const demiJours = this.#demiJours.map((demiJour) => ({ ...demiJour, voulues: this.#changees(demiJour) }));
    const ecrire = ({ partie, voulues }) => {
      const celles = (fermer) => [...voulues.keys()].filter((semaine) => voulues.get(semaine) === fermer);
      return (
        voulues.size > 0 &&
        categorie(
          "DemiJour",
          { G: partie, E: kModifie },
          semaines("Indisponibilite", celles(true)),
          semaines("Disponibilite", celles(false)),
        )
      );
    };
    const jours = this.app.annee.joursOuvres.map((jour) =>
      categorie("Jour", { G: jour }, demiJours.filter((demiJour) => demiJour.jour === jour).map(ecrire)),
    );
    return {
      contenu: categorie("ListeJour", {}, jours),
      estLa: (page) =>
        demiJours.every(({ voulues }, rang) =>
          [...voulues].every(([semaine, fermer]) => this.#estDeja(page[rang], semaine, fermer)),
        ),
      sansIssue: () =>
        demiJours.forEach(({ voulues, tentees }) => voulues.forEach((_, semaine) => tentees.add(semaine))),
    };
  }

  // With those that were taken back since an attempt that may have been applied.
  #changees({ fermees, entamees, voulues, tentees }) {
    const avant = [...tentees].filter((semaine) => !entamees.has(semaine));
    return new Map([...avant.map((semaine) => [semaine, fermees.has(semaine)]), ...voulues]);
  }

  #estDeja({ fermees, entamees }, semaine, fermer) {
    return fermer ? fermees.has(semaine) : !fermees.has(semaine) && !entamees.has(semaine);
  }

  #etat({ jour, voulues, fermees, entamees, travaillees }, semaine) {
    if (voulues.get(semaine) ?? fermees.has(semaine)) return "Indisponible";
    if (!voulues.has(semaine) && entamees.has(semaine)) return "PartiellementIndisponible";
    if (travaillees.has(semaine)) return "Travaillee";
    return this.app.annee.estFerie(this.#date(jour, semaine)) ? "Ferie" : "Disponible";
  }

  #date(jour, semaine) {
    const { annee } = this.app;
    return annee.date(semaine, annee.joursOuvres.indexOf(jour));
  }

  // Why nothing can be changed in that week.
  #obstacle(semaine) {
    const { annee, reglages } = this.app;
    if (this.saisie.enLecture) return this.app.t("Saisie.EnLecture");
    if (annee.cloturees.has(semaine)) return this.#t("Message.Cloturee");
    const delai = reglage(reglages, "DelaiMinSaisieIndispos");
    const tropTard = reglage(reglages, "AvecDelaiMinSaisieIndispos") && semaine <= annee.semaineDuJour + delai;
    return tropTard && this.#t(delai > 1 ? "Message.DelaiN" : "Message.Delai1", delai);
  }

  // Closes or opens it in all weeks of the repetition. A second time takes back what the first one has changed, and no
  // more: the school may have closed others of these weeks before. It opens the one that is shown, if that was closed
  // before, or in part.
  #basculer(demiJour) {
    const { voulues, fermees, entamees, travaillees } = demiJour;
    const premiere = voulues.get(this.semaine);
    const estTravaillee = premiere === undefined && this.#etat(demiJour, this.semaine) === "Travaillee";
    const obstacle = this.#obstacle(this.semaine) || (estTravaillee && this.#t("Message.Travaillee"));
    if (obstacle) return this.saisie.dire(obstacle, "mauvais");
    const fermer = premiere === undefined && !fermees.has(this.semaine) && !travaillees.has(this.semaine);
    const derniere = Math.max(this.semaine, this.#repetition);
    for (const semaine of this.permises.filter((permise) => permise >= this.semaine && permise <= derniere)) {
      if (premiere !== undefined && voulues.get(semaine) !== premiere) continue;
      const dejaFermee = fermees.has(semaine) || entamees.has(semaine);
      const reprend = premiere !== undefined && !(premiere && semaine === this.semaine && dejaFermee);
      const impossible = this.#obstacle(semaine) || (fermer && travaillees.has(semaine));
      // What is closed here already may have been opened on another page since.
      if (reprend || impossible || (!fermer && !dejaFermee)) voulues.delete(semaine);
      else voulues.set(semaine, fermer);
    }
    this.#dessiner();
    this.saisie.actualiser();
  }

  #dessiner() {
    const { app, semaine } = this;
    const { annee } = app;
    const { enLecture } = this.saisie;
    const parties = [...new Set(this.#demiJours.map(({ partie }) => partie))];
    const ligne = (jour, colonne) => html`
      <tr>
        <th scope="row">${annee.ecrire(annee.date(semaine, colonne), "jourC n")}</th>
        ${this.#demiJours.filter((demiJour) => demiJour.jour === jour).map((demiJour) => this.#cellule(demiJour))}
      </tr>`;
    const titres = ["", ...parties.map((partie) => app.liste("ListeDePartieJour")[partie])];
    const changer = (voulue) => {
      this.semaine = voulue;
      this.#dessiner();
    };
    remplir(
      this.corps,
      html`
        <div class="ligne">
          ${choixSemaine(app, semaine, changer, this.permises)}${!enLecture && this.#choixRepetition()}
        </div>`,
      !enLecture && html`<p class="note">${this.#obstacle(semaine) || app.t("Indisponibilites.Consigne")}</p>`,
      parFleches(tableau(titres, annee.joursOuvres.map(ligne))),
    );
  }

  #choixRepetition() {
    const { app } = this;
    const jusque = (ident) => {
      const date = app.annee.date(ident, app.annee.joursOuvres.length - 1);
      return { ident, nom: app.t("Indisponibilites.Jusque", app.annee.ecrire(date, "n mois")) };
    };
    const choix = [
      { ident: 0, nom: app.t("Indisponibilites.CetteSemaine") },
      ...this.permises.filter((semaine) => semaine > this.semaine).map(jusque),
    ];
    if (this.#repetition <= this.semaine) this.#repetition = 0;
    return etiquette(
      app.t("Indisponibilites.Repetition"),
      listeDeChoix(choix, this.#repetition, (derniere) => (this.#repetition = derniere)),
    );
  }

  #cellule(demiJour) {
    const { app, semaine } = this;
    const { jour, partie } = demiJour;
    const etat = this.#etat(demiJour, semaine);
    const nom = etat === "Ferie" ? app.t(etat) : this.#t(etat);
    const quand = `${app.annee.ecrireJour(this.#date(jour, semaine))}, ${app.liste("ListeDePartieJour")[partie]}`;
    const trait = (autre) => html`<i class=${this.#etat(demiJour, autre) + (autre === semaine ? " ici" : "")}></i>`;
    return html`
      <td>
        <button type="button" class=${`bouton ${etat}${demiJour.voulues.has(semaine) ? " change" : ""}`}
          aria-pressed=${String(etat === "Indisponible")} data-cle=${`${jour}-${partie}`}
          aria-label=${`${nom}, ${quand}`} onclick=${() => this.#basculer(demiJour)}>
          ${nom}<span class="frise" aria-hidden="true">${this.permises.map(trait)}</span>
        </button>
      </td>`;
  }
}
