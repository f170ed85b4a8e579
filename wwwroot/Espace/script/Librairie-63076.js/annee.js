"use strict";

// The school year: weeks count from 1, columns are the working days of a week, places the slots of a day, both from 0.
const kJour = 24 * 3600 * 1000;

const jourDuVisiteur = () => {
  const maintenant = new Date();
  return Date.UTC(maintenant.getFullYear(), maintenant.getMonth(), maintenant.getDate());
};

class Annee {
  #jour; // when the server told it
  #ouverture = jourDuVisiteur();
  lueLe = Date.now();

  // `noms`: those of days, from Monday, and of months, in full and short; what stands between hours and minutes.
  // With `calendaire` weeks are shown under their numbers in the calendar.
  constructor(general, noms, calendaire) {
    Object.assign(this, { noms, calendaire });
    const liste = (nom) => Lecture.texte(general, nom).split("!!");
    this.#jour = Lecture.date(general, "Jour");
    this.premiereDate = Lecture.date(general, "PremiereDate");
    const jours = (Lecture.date(general, "DerniereDate") - this.premiereDate) / kJour + 1;
    this.nombreSemaines = Math.min(52, Math.ceil(jours / 7));
    this.joursOuvres = [...Lecture.semaines(general, "JoursOuvres")];
    this.cloturees = Lecture.semaines(general, "PeriodeCloturee");
    this.joursFeries = Lecture.texte(general, "JoursFeries");
    this.placesParJour = Lecture.nombre(general, "PlacesParJour");
    this.placesParHeure = Lecture.nombre(general, "PlacesParHeure");
    this.pause = ["DebPauseDejeune", "FinPauseDejeune"].map((nom) => Lecture.nombre(general, nom));
    this.nonPlace = Lecture.nombre(general, "NonPlace");
    this.reperes = liste("LibelleHeures");
    this.debuts = liste("LibelleHeuresDebut");
    this.fins = liste("LibelleHeuresFin");
  }

  // The clock of the visitor may be wrong, but it tells how many days have gone since the server was asked.
  get aujourdhui() {
    return new Date(this.#jour.getTime() + jourDuVisiteur() - this.#ouverture);
  }
  get semaines() {
    return intervalle(1, this.nombreSemaines);
  }
  get semaineDuJour() {
    return Math.floor((this.aujourdhui - this.premiereDate) / kJour / 7) + 1;
  }

  // The one that an address names, or else the present one.
  semaine(voulue) {
    return Math.min(Math.max(Math.trunc(voulue) || this.semaineCourante, 1), this.nombreSemaines);
  }

  // After its last working day, the next one.
  get semaineCourante() {
    const jours = (this.aujourdhui - this.premiereDate) / kJour + 7 - this.joursOuvres.at(-1);
    const semaine = Math.floor(jours / 7) + 1;
    return Math.min(Math.max(semaine, 1), this.nombreSemaines);
  }

  // As it is shown. In the calendar a week belongs to the year of its Thursday.
  numero(semaine) {
    if (!this.calendaire) return semaine;
    const jeudi = new Date(this.premiereDate.getTime() + ((semaine - 1) * 7 + 3) * kJour);
    return Math.floor((jeudi - Date.UTC(jeudi.getUTCFullYear(), 0, 1)) / kJour / 7) + 1;
  }

  date(semaine, colonne) {
    return new Date(this.premiereDate.getTime() + ((semaine - 1) * 7 + this.joursOuvres[colonne] - 1) * kJour);
  }
  colonne(place) {
    return Math.floor(place / this.placesParJour);
  }
  estAujourdhui(date) {
    return date.getTime() === this.aujourdhui.getTime();
  }
  // Whether it is going on. Hours are written "08h00".
  estEnCours({ semaine, colonne, debut, fin }) {
    const heure = (texte) => texte.replace(/\D+/, ":");
    const maintenant = new Date().toTimeString().slice(0, 5);
    return (
      this.estAujourdhui(this.date(semaine, colonne)) &&
      heure(this.debuts[debut]) <= maintenant &&
      maintenant < heure(this.fins[fin - 1])
    );
  }
  estFerie(date) {
    return this.joursFeries[(date - this.premiereDate) / kJour] === "1";
  }

  // From the beginning of a place to the end of another.
  heures(place, placeFin) {
    return `${this.debuts[place % this.placesParJour]}\u00A0– ${this.fins[placeFin % this.placesParJour]}`;
  }

  // "jour n mois" is "lundi 28 décembre", "jourC n moisC" is "lun. 28 déc.". "an" is empty for the last nine months and
  // what is to come: until next year's base is there, last September's dates would pass for those of the next one.
  ecrire(date, modele) {
    const jour = (date.getUTCDay() + 6) % 7;
    const mois = date.getUTCMonth();
    const mots = {
      jour: this.noms.jours[jour],
      jourC: this.noms.joursCourts[jour],
      n: date.getUTCDate() === 1 ? "1er" : date.getUTCDate(),
      mois: this.noms.mois[mois],
      moisC: this.noms.moisCourts[mois],
      an: this.aujourdhui - date > 270 * kJour ? date.getUTCFullYear() : "",
    };
    return modele.replace(/\w+/g, (mot) => mots[mot]).trim();
  }
  ecrireJour(date) {
    return this.ecrire(date, "jour n mois");
  }

  // "lundi 28 décembre, 08h00 – 09h30".
  ecrireSeance({ semaine, colonne, debut, fin }) {
    return `${this.ecrireJour(this.date(semaine, colonne))}, ${this.heures(debut, fin - 1)}`;
  }

  // "1h30".
  ecrireDuree(places) {
    const minutes = Math.round((places * 60) / this.placesParHeure);
    return `${Math.floor(minutes / 60)}${this.noms.heures}${String(minutes % 60).padStart(2, "0")}`;
  }

  // "du 26 au 30 septembre", "du 28 sept. au 2 octobre".
  ecrireSemaine(semaine, du, au) {
    const [premier, dernier] = [0, this.joursOuvres.length - 1].map((colonne) => this.date(semaine, colonne));
    const memeMois = premier.getUTCMonth() === dernier.getUTCMonth();
    const debut = this.ecrire(premier, memeMois ? "n" : "n moisC");
    const fin = this.ecrire(dernier, "an") ? "n moisC an" : "n mois"; // lists of weeks have no room for both in full
    return `${du} ${debut} ${au} ${this.ecrire(dernier, fin)}`;
  }
}
