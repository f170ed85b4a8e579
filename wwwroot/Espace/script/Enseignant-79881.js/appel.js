"use strict";

// The roll call: the courses of a week, and the students of the one that is chosen.

async function vueAppels(app, ressource, { o, v = Onglet.appel, s, c }) {
  const { annee } = app;
  // At the weekend the one that he has taught: what he enters then is of its courses.
  const semaine = annee.semaine(s ?? annee.semaineDuJour);
  const lireCoursDeSemaine = async () =>
    (await lireSemaine(app, ressource, semaine, sousOnglet(Onglet.appel))).cours.sort(parDate);
  const cours = await lireCoursDeSemaine();
  const choisi = cours.find(({ ident }) => ident === Number(c));
  const liste = html`<ul class="seances-appel"></ul>`;
  const estDuJour = ({ colonne }) => annee.estAujourdhui(annee.date(semaine, colonne));
  // The one that is going on, or else the first of today, is where the page begins.
  const lireEnCours = () => cours.find((seance) => annee.estEnCours(seance));
  const attendue = choisi ? undefined : (lireEnCours() ?? cours.find(estDuJour));
  const lien = (seance) => html`
    <li aria-current=${annee.estEnCours(seance) ? "time" : estDuJour(seance) && "date"}>
      <a href=${Adresse.ecrire({ o, v, s: semaine, c: seance.ident })} style=${couleursDe(seance)}
        aria-current=${seance.ident === choisi?.ident && "true"} autofocus=${seance.ident === attendue?.ident}
        data-cle=${!choisi && seance.ident}>
        <span class="note">${annee.ecrireSeance(seance)}</span>
        <strong>${nomsDe(seance, Contenu.matiere)}</strong>
        <span>${publicDe(seance)}</span>
        ${seance.appel && html`<span class="pastille bon">${app.t("Absence.AppelTermine")}</span>`}
      </a>
    </li>`;
  // A click that brings somebody back to this window would be lost with a link that is drawn anew before it ends.
  const lister = (seances) => {
    const nouvelle = html`<ul class="seances-appel">${seances.map(lien)}</ul>`;
    if (!nouvelle.isEqualNode(liste)) remplir(liste, ...nouvelle.childNodes);
  };
  lister(cours);
  const feuille = choisi && new FeuilleAppel(app, choisi, { cours, lireCoursDeSemaine, lireEnCours, lister });
  const consigne = app.t(cours.length > 0 ? "Appel.Consigne" : "MessageSelectionHorsDomPres");
  const vue = html`
    <div class=${choisi ? "volets ouvert" : "volets suivie"}>
      <div class="champs">${choixSemaine(app, semaine, (voulue) => app.aller({ o, v, s: voulue }))}${liste}</div>
      ${feuille ? await feuille.saisie.ouvrir() : panneauVide(consigne)}
    </div>`;
  vue.redater = () => lister(cours); // another course goes on now
  return vue;
}

const kContenusDuPublic = [Contenu.groupes, Contenu.promotions, Contenu.td, Contenu.options];
const publicDe = (seance) =>
  kContenusDuPublic
    .map((contenu) => nomsDe(seance, contenu))
    .filter(Boolean)
    .join(", ");

class FeuilleAppel {
  fonction = "SaisieAbsences";
  onglet = Onglet.appel;
  #absents = new Set();
  #termine = false;
  #tentes = null; // what attempts without an outcome have named: `eleves`, and whether `termine`

  // The page of the students does not tell whether the roll was called: the timetable does.
  constructor(app, seance, liste) {
    Object.assign(this, { app, seance, ...liste });
    this.rester();
    // Past the title of a long list nothing else tells whose roll the button sends.
    this.rappel = app.annee.ecrireSeance(seance);
    this.corps = html`<div class="carte champs suivie"></div>`;
    this.corps.rafraichir = (ouverte) => ouverte && this.saisie.rafraichir(); // a colleague may call the same roll
    this.saisie = new Saisie(app, this, this.corps);
  }

  // The office may have changed this course in another week since: then either part of it has another Ident.
  async #suivreCours() {
    const { app, seance } = this;
    const connus = this.cours.map(({ ident }) => ident);
    const cours = await this.lireCoursDeSemaine();
    if (cours.some(({ ident }) => ident === seance.ident)) return cours;
    const decrire = (autre) =>
      [app.annee.ecrireSeance(autre), nomsDe(autre, Contenu.matiere), publicDe(autre)].join("\n");
    const suite = cours.find((autre) => !connus.includes(autre.ident) && decrire(autre) === decrire(seance));
    if (suite) seance.ident = suite.ident;
    return cours;
  }

  async lire() {
    const { annee, session } = this.app;
    const cours = this.saisie.page ? await this.#suivreCours() : this.cours;
    const { ident, semaine, colonne } = this.seance;
    const date = annee.date(semaine, colonne).toISOString().slice(0, 10).split("-").reverse().join("/");
    const reponse = await session.appeler(
      "PageSaisieAbsence",
      sousOnglet(Onglet.appel),
      categorie("Cours", { N: ident }),
      categorie("Date", { T: 7 }, date),
    );
    const eleves = Lecture.liste(reponse, "ListeEleves", "Eleve").map((eleve) => this.#lireEleve(eleve));
    const termine = cours.some((seance) => seance.ident === ident && seance.appel);
    return { cours, termine, eleves: eleves.sort(parNom) };
  }

  // Absent is who misses any part of the course.
  #lireEleve(eleve) {
    const { semaine, colonne, debut, fin } = this.seance;
    const [premiere, derniere] = [debut, fin - 1].map((place) => colonne * this.app.annee.placesParJour + place);
    const absences = Lecture.enfants(eleve, "Absence")
      .map(lireAbsence)
      .filter(
        (absence) =>
          (absence.semaine < semaine || absence.place <= derniere) &&
          (absence.semaineFin > semaine || absence.placeFin >= premiere),
      );
    return { ...Lecture.article(eleve), absent: absences.length > 0, justifie: absences.some(({ reglee }) => reglee) };
  }

  montrer({ cours, termine, eleves }) {
    const { app, seance } = this;
    const t = (cle, ...valeurs) => app.t(`Absence.${cle}`, ...valeurs);
    const inactif = this.#cloturee || this.saisie.enLecture;
    this.#absents = new Set(eleves.filter(({ absent }) => absent).map(({ ident }) => ident));
    this.#termine = termine;
    this.#tentes = { eleves: [], termine: false };
    this.lister(cours);
    const compte = html`<span class="pastille"></span>`;
    const compter = () =>
      (compte.textContent = app.compter(this.#absents.size, "Absence.EleveAbsent", "Absence.ElevesAbsents"));
    const ligne = ({ ident, nom, absent, justifie }) =>
      caseACocher(
        [nom, justifie && html`<small class="note">${t("AbsenceJustifie")}</small>`],
        absent,
        (cochee) => {
          basculer(this.#absents, ident, cochee);
          compter();
          this.saisie.actualiser();
        },
        { cle: `${seance.ident}-${ident}`, inactif: inactif || justifie },
      );
    const terminer = (cochee) => {
      this.#termine = cochee;
      this.saisie.actualiser();
    };
    compter();
    remplir(
      this.corps,
      this.#titre(),
      this.#cloturee && html`<p class="erreur">${app.t("SaisieIndisponibilites.Message.Cloturee")}</p>`,
      eleves.length === 0
        ? panneauVide(t("AucunEleve"))
        : html`
          <fieldset>
            <legend>${inactif ? t("ElevesAbsents") : app.t("Appel.Absents")}</legend>
            <div class="eleves">${eleves.map(ligne)}</div>
          </fieldset>`,
      html`
        <div class="ligne fin">
          ${caseACocher(t("AppelTermine"), termine, terminer, { cle: `${seance.ident}-fin`, inactif })}${compte}
        </div>`,
    );
  }

  #titre() {
    const { app, seance } = this;
    const { annee } = app;
    // The keyboard goes from the course to its sheet, and back.
    const cle = seance.ident;
    const fermer = () => app.aller({ ...Adresse.lire(), c: undefined });
    const jour = annee.ecrireJour(annee.date(seance.semaine, seance.colonne));
    const heures = app.t("Absence.PourLeCoursDe", annee.debuts[seance.debut], annee.fins[seance.fin - 1]);
    return html`
      <div class="tete">
        <div>
          <h2 tabindex="-1" data-cle=${cle} autofocus>${app.t("Absence.AppelDu")} ${jour}</h2>
          <p class="note">${[heures, nomsDe(seance, Contenu.matiere), publicDe(seance)].filter(Boolean).join(" · ")}</p>
        </div>
        ${boutonIcone("fermer", app.t("Fermer"), fermer, { cle })}
      </div>`;
  }

  #differents({ eleves }) {
    return eleves.filter(({ ident, absent }) => absent !== this.#absents.has(ident));
  }

  get #cloturee() {
    return this.app.annee.cloturees.has(this.seance.semaine);
  }

  // With everybody there nothing else is to be entered.
  get aRemplir() {
    const { app } = this;
    return this.#termine || this.#cloturee ? undefined : app.t("Appel.ATerminer", app.t("Absence.AppelTermine"));
  }

  // Once another course goes on than when it was opened, or none any more: the same students may be here again.
  estPassee(autreJour) {
    return autreJour || ![this.seance, this.ouvertePendant].includes(this.lireEnCours());
  }

  rester() {
    this.ouvertePendant = this.lireEnCours();
  }

  estModifiee() {
    const { page } = this.saisie;
    return page.termine !== this.#termine || this.#differents(page).length > 0;
  }

  // The box stands on another page, too: only who has changed it here says something about it. What was taken back
  // since an attempt that may have been applied is changed as well.
  async decrire() {
    await this.#suivreCours();
    const { semaine, colonne, debut } = this.seance;
    const { page } = this.saisie;
    const termine = page.termine === this.#termine && !this.#tentes.termine ? undefined : this.#termine;
    const changes = [...new Set([...this.#tentes.eleves, ...this.#differents(page).map(({ ident }) => ident)])];
    const eleve = (ident) =>
      categorie("Eleve", { N: ident }, categorie("Absence", { E: this.#absents.has(ident) ? kCree : kSupprime }));
    return {
      contenu: [
        categorie("Cours", { N: this.seance.ident }),
        variables({
          NumeroSemaine: semaine,
          Place: colonne * this.app.annee.placesParJour + debut,
          AppelTermine: termine,
        }),
        categorie("ListeEleves", {}, changes.map(eleve)),
      ],
      // What the office has settled since stays as it is.
      estLa: (page, appliquee) =>
        (termine ?? page.termine) === page.termine &&
        !this.#differents(page).some(({ ident, justifie }) => changes.includes(ident) && !(appliquee && justifie)),
      sansIssue: () => (this.#tentes = { eleves: changes, termine: termine !== undefined }),
    };
  }
}
