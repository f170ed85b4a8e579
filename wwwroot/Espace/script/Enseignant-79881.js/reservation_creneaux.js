"use strict";

// What the server says of the request that is being written: what hinders each slot, and the rooms of the chosen one.

// Among the diagnostics.
const kOccupations = [1, 2, 3, 4];
const kFerie = 15;
const kHorsGrille = 18;

const lireObstacle = (diagnostic) => ({
  genre: Lecture.genre(diagnostic),
  ressources: Lecture.enfants(diagnostic, "Ressource").map(Lecture.article),
});

class CreneauxReservation {
  grille = html`<div class="champs"></div>`;
  salles = html`<div class="champs"></div>`;
  #reponse = null; // to the latest state of the form
  #tour = 0;

  constructor(app, vue, deplacee) {
    Object.assign(this, { app, vue, deplacee, demande: vue.demande, filtre: vue.filtre });
  }

  #t(cle) {
    return this.app.t(`ReservationDeSalle.${cle}`);
  }

  // His own courses and requests of the first week.
  demandeDeCours() {
    const [semaine] = enOrdre(this.demande.semaines);
    return [
      sousOnglet(Onglet.reservation),
      variables({ AvecCours: true, AvecCoursDemande: true }),
      demandeDeSemaine(semaine),
    ];
  }

  // A request that is moved is in its own way. The main server cancels it first, and then finds what else is.
  #chevaucheLaDeplacee(place) {
    const { deplacee, demande } = this;
    return (
      Boolean(deplacee) &&
      deplacee.semaines.some((semaine) => demande.semaines.has(semaine)) &&
      place < deplacee.place + deplacee.duree &&
      deplacee.place < place + demande.duree
    );
  }

  async actualiser() {
    const tour = ++this.#tour;
    this.grille.ariaBusy = this.salles.ariaBusy = "true";
    this.#reponse = this.#demander(() => tour === this.#tour);
    const reponse = await this.#reponse.catch((echec) => echec);
    if (tour !== this.#tour) return;
    this.grille.ariaBusy = this.salles.ariaBusy = null;
    if (reponse instanceof Error) {
      remplir(
        this.grille,
        panneauMessage(this.app.raison(reponse), this.app.t("Actualiser"), () => this.actualiser()),
      );
      return remplir(this.salles);
    }
    remplir(this.grille, this.#grille(reponse), html`<p class="note">${this.app.t("Reservation.Legende")}</p>`);
    remplir(this.salles, this.#salles(reponse));
  }

  async #demander(estAttendue) {
    const { app, demande, filtre } = this;
    if (demande.semaines.size === 0) throw refus(this.#t("ErreurSemaines"));
    const nommees = (nom, idents) => [...idents].map((N) => categorie(nom, { N }));
    const retenues = filtre.salles.map(({ ident }) => ident);
    const avecFiltre = retenues.length < filtre.toutes.length;
    const cours = [
      variable("Duree", demande.duree),
      demande.matiere > 0 && categorie("Matiere", { N: demande.matiere }),
    ];
    const reponse = await app.session.appeler(
      "PageReservationDeSalle",
      this.demandeDeCours(),
      cours,
      variables({ AvecDiagnostic: true, AvecFiltreSalle: avecFiltre }),
      semaines("Domaine", demande.semaines),
      nommees("Promotion", demande.publics),
      nommees("Salle", demande.salles),
      avecFiltre && nommees("SalleFiltree", retenues),
    );
    const places = Lecture.liste(reponse, "ListePlaces", "Place").map((place, numero) => ({
      nombre: Number(Lecture.libelle(place).split("|")[1]),
      obstacles: Lecture.enfants(place, "Diagnostic")
        .map(lireObstacle)
        .filter(({ genre }) => !kOccupations.includes(genre) || !this.#chevaucheLaDeplacee(numero)),
    }));
    // The rooms are told for one week at a time.
    let libres = filtre.toutes.map(({ ident }) => ident);
    for (const semaine of demande.place === null ? [] : demande.semaines) {
      if (libres.length === 0 || !estAttendue()) break;
      const salles = await app.session.appeler(
        "PageReservationDeSalle_SallesDeDemande",
        cours,
        variables({ Place: demande.place, NumeroSemaine: semaine }),
      );
      const cetteSemaine = new Set(Lecture.enfants(salles, "Salle").map(Lecture.ident));
      libres = libres.filter((ident) => cetteSemaine.has(ident));
    }
    if (this.#chevaucheLaDeplacee(demande.place)) libres.push(...this.deplacee.salles.map(({ ident }) => ident));
    return { places, libres: new Set(libres), cours: lireCours(Lecture.enfant(reponse, "ListeCours"), app.annee) };
  }

  // Of the chosen slot.
  async obstacles() {
    const { places } = await this.#reponse.catch(() => this.#demander(() => false));
    return places[this.demande.place]?.obstacles ?? [];
  }

  // Who books for a term takes these weeks out of it.
  #feries(place) {
    const { annee } = this.app;
    const dates = enOrdre(this.demande.semaines).map((semaine) => annee.date(semaine, annee.colonne(place)));
    return dates.filter((date) => annee.estFerie(date)).map((date) => annee.ecrire(date, "n mois"));
  }

  // What hinders that place. The school may keep the reasons to itself.
  expliquer(obstacles, place) {
    if (obstacles.some(({ genre }) => genre === kHorsGrille)) return [this.#t("Message.HorsGrille")];
    if (!this.vue.permet("AfficherDiagnostic")) return obstacles.length > 0 ? [this.#t("Message.Occupe")] : [];
    const textes = this.app.liste("ReservationDeSalle.Diagnostics");
    return obstacles.map(({ genre, ressources }) => {
      const precisions = genre === kFerie ? this.#feries(place).join(", ") : nommer(ressources);
      return [textes[genre] ?? textes[kOccupations[0]], precisions].filter(Boolean).join(" : ");
    });
  }

  #grille({ places, cours }) {
    const { app, demande } = this;
    const { annee } = app;
    const numeros = enOrdre(demande.semaines);
    const seule = numeros.length === 1;
    const total = this.filtre.salles.length;
    const cellule = (place) => {
      const { nombre = 0, obstacles = [] } = places[place] ?? {};
      const [colonne, heure] = [annee.colonne(place), place % annee.placesParJour];
      const seance = cours.find((sien) => sien.colonne === colonne && sien.debut <= heure && heure < sien.fin);
      const choisie =
        demande.place !== null &&
        annee.colonne(demande.place) === colonne &&
        place >= demande.place &&
        place < demande.place + demande.duree;
      // A request may still be made for it, to set things right; but nobody takes it for a day to come.
      const passee = annee.date(numeros.at(-1), colonne) < annee.aujourdhui;
      const sorte = choisie ? "choisie" : seance ? "sienne" : (obstacles.length > 0 || passee) && "genee";
      const couleurs = seance && couleursDe(seance.demande ? { fond: kSansCouleur } : seance);
      const nomSeance = seance?.debut === heure && nomsDe(seance, Contenu.matiere);
      const jour = annee.ecrire(annee.date(numeros[0], colonne), seule ? "jour n mois" : "jour");
      const quand = `${jour} ${annee.debuts[heure]}`;
      const bilan = this.expliquer(obstacles, place).join(" ; ") || compterSalles(app, nombre);
      return html`
        <button type="button" class=${`bouton ${sorte || ""}`} data-cle=${place}
          aria-pressed=${String(place === demande.place)} style=${couleurs || `--part:${nombre / (total || 1)}`}
          title=${bilan} aria-label=${[nomSeance, quand, bilan].filter(Boolean).join(", ")}
          onclick=${() => this.vue.changer({ place })}>
          ${nomSeance || (obstacles.length === 0 && !seance && (!choisie || place === demande.place) && nombre)}
        </button>`;
    };
    const titre = (colonne) => {
      const date = annee.date(numeros[0], colonne);
      return html`
        <span aria-current=${seule && annee.estAujourdhui(date) && "date"}>
          ${annee.ecrire(date, seule ? "jourC n" : "jourC")}
        </span>`;
    };
    return tableauDeCreneaux(app, titre, intervalle(0, annee.placesParJour - 1), cellule);
  }

  #salles({ places, libres }) {
    const { app, demande, filtre } = this;
    if (demande.place === null) return html`<p class="note">${this.#t("Bandeau2")}</p>`;
    const retenues = new Set(filtre.salles);
    const offertes = filtre.toutes.filter((salle) => retenues.has(salle) || demande.salles.has(salle.ident));
    const proposer = (salle) =>
      caseACocher(
        [salle.nom, html`<small class="note">${decrireSalle(app, salle)}</small>`],
        demande.salles.has(salle.ident),
        (cochee) => {
          basculer(demande.salles, salle.ident, cochee);
          this.vue.changer();
        },
        { cle: `salle-${salle.ident}` },
      );
    const groupe = (rang, salles) =>
      salles.length > 0 &&
      html`
      <fieldset>
        <legend>${app.liste("ReservationDeSalle.genreDemande")[rang]}</legend>
        <div class="salles">${salles.map(proposer)}</div>
      </fieldset>`;
    const estPermise = (ident) => demande.salles.has(ident) || this.vue.permet("AutoriserSaisieInvalide");
    const raisons = this.expliquer(places[demande.place]?.obstacles ?? [], demande.place);
    const quand = ecrireCreneau(app, demande.semaines, demande.place, demande.duree);
    Annonce.dire(raisons.join(". "));
    return [
      html`<p class="quand">${quand}</p>`,
      libres.size > 0 && demande.salles.size === 0 && html`<p class="note">${app.t("Reservation.SansSalle")}</p>`,
      raisons.length > 0 && html`<ul class="obstacles">${raisons.map((raison) => html`<li>${raison}</li>`)}</ul>`,
      groupe(
        0,
        offertes.filter(({ ident }) => libres.has(ident)),
      ) || html`<p class="note">${this.#t("AucuneSalleDisponible")}</p>`,
      groupe(
        1,
        offertes.filter(({ ident }) => !libres.has(ident) && estPermise(ident)),
      ),
    ];
  }
}
