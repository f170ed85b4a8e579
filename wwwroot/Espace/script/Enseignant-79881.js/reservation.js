"use strict";

// The form of a booking request: what is wanted, when it could be, and in which rooms.

const enAttente = (demandes, ident) =>
  demandes.find((demande) => demande.ident === ident && demande.etat === kEnAttente);

// What tells a request from others for the same hour; `salles` are Idents.
const empreinteDemande = ({ duree, semaines }, salles) => JSON.stringify([duree, enOrdre(semaines), enOrdre(salles)]);

class VueReservation {
  fonction = "SaisieReservationDeSalle";
  prete = false;
  onglet = Onglet.reservation;
  #touchee = false;
  #deplacee = null; // the request that this one replaces
  #connues = null; // those that there were before the first attempt without an outcome
  #tentees = []; // what each of these has asked for

  constructor(app) {
    this.app = app;
    this.valider = this.#t("Menu.Reserver");
    this.succes = app.t("Reservation.Enregistree");
    this.permises = app.annee.semaines.filter((semaine) => !app.annee.cloturees.has(semaine));
    // Enter in a field or on a box would send it before a room is chosen.
    const garder = (evenement) =>
      evenement.key === "Enter" && evenement.target.matches("input, select") && evenement.preventDefault();
    this.corps = html`<div class="reservation suivie" onkeydown=${garder}></div>`;
    this.corps.rafraichir = (_ouverte, nouvelle) => nouvelle && this.#suivreLaSemaine();
    this.saisie = new Saisie(app, this, this.corps);
  }

  #t(cle, valeur) {
    return this.app.t(`ReservationDeSalle.${cle}`, valeur);
  }
  permet(nom) {
    return reglage(Lecture.enfant(this.app.reglages, "ReservationDeSalle"), nom);
  }

  async ouvrir(adresse) {
    const { app } = this;
    if (this.permises.length === 0) return panneauVide(app.t("SemainesCloturees"));
    this.listes = await app.session.appeler(
      "PageReservationDeSalle",
      sousOnglet(Onglet.reservation),
      variable("AvecDemande", true),
    );
    const { demandes = [] } = adresse.d ? await lireDemandes(app) : {};
    this.#deplacee = enAttente(demandes, Number(adresse.d));
    // The list that led here may be old: what was to be moved must not become a second booking.
    if (adresse.d && !this.#deplacee) return panneauVide(app.t("Reservation.PlusEnAttente"));
    const libre = this.#salleLibre(adresse);
    this.prete = libre !== null;
    this.#preparer(this.#deplacee ?? libre ?? {});
    if (this.#deplacee) this.#quitterLesSemainesPassees();
    this.#dessiner();
    this.#actualiser();
    return this.saisie.element;
  }

  // The line beside the button tells what it would book. As long as it does, both stay in view.
  #actualiser() {
    const { app, demande, filtre, saisie } = this;
    if (demande.place === null) return saisie.actualiser();
    const salles = filtre.toutes.filter(({ ident }) => demande.salles.has(ident));
    const quand = ecrireCreneau(app, demande.semaines, demande.place, demande.duree);
    saisie.actualiser([nommer(salles), quand].filter(Boolean).join(", "));
  }

  // Nobody shall book a room for last Monday because his page is older. What he has chosen stays: he reads its date.
  #suivreLaSemaine() {
    if (this.#touchee && this.demande.place !== null) return;
    this.#quitterLesSemainesPassees();
    this.#dessiner();
    this.#actualiser();
  }

  #quitterLesSemainesPassees() {
    const { demande } = this;
    const { semaineCourante } = this.app.annee;
    const aVenir = [...demande.semaines].filter((semaine) => semaine >= semaineCourante);
    if (aVenir.length > 0) demande.semaines = new Set(aVenir);
    else Object.assign(demande, { semaines: new Set([this.#prochaineSemaine]), periode: null, place: null });
    this.prete &&= demande.place !== null;
  }

  get #prochaineSemaine() {
    const { semaineCourante } = this.app.annee;
    return this.permises.find((semaine) => semaine >= semaineCourante) ?? this.permises.at(-1);
  }

  // The list of free rooms leads here with one of them, and its hour.
  #salleLibre({ s, p, r = "" }) {
    const { annee } = this.app;
    const [semaine, place, ident] = [s, p, r.split("-")[1]].map(Number);
    const existe = annee.joursOuvres[annee.colonne(place)] && annee.debuts[place % annee.placesParJour];
    if (!existe || !this.permises.includes(semaine)) return null;
    return { semaines: [semaine], place, horsGrille: false, salles: [{ ident }] };
  }

  // What a request that is moved had, and else what is most often wanted.
  #preparer({ semaines: numeros = [], matiere, typologie, site, publics = [], salles = [], familles = [], ...reste }) {
    const idents = (articles) => new Set(articles.map(({ ident }) => ident));
    const ouvertes = numeros.filter((semaine) => this.permises.includes(semaine));
    this.filtre = Object.assign(new FiltreSalles(this.app, this.listes), {
      capacite: reste.capacite ?? 0,
      site: site?.ident ?? 0,
      criteres: idents(familles.flatMap(({ criteres }) => criteres)),
    });
    this.demande = {
      semaines: new Set(ouvertes.length > 0 ? ouvertes : [this.#prochaineSemaine]),
      periode: reste.periode?.ident ? { calendrier: reste.periode.ident, rang: reste.periode.rang } : null,
      duree: reste.duree ?? this.app.annee.placesParHeure,
      place: reste.horsGrille === false ? reste.place : null,
      matiere: matiere?.ident ?? 0,
      typologie: typologie?.ident ?? 0,
      publics: idents(publics),
      salles: idents(salles.filter((salle) => this.filtre.toutes.some(({ ident }) => ident === salle.ident))),
      commentaire: reste.commentaire ?? "",
    };
  }

  // His requests of the first week: the timetable shows them when the school does not publish their list.
  async lire() {
    const { app } = this;
    if (app.adresseDe(Onglet.demandes)) return (await lireDemandes(app)).demandes;
    const reponse = await app.session.appeler("PageReservationDeSalle", this.creneaux.demandeDeCours());
    return lireCours(Lecture.enfant(reponse, "ListeCours"), app.annee)
      .filter(({ demande }) => demande)
      .map(({ ident, colonne, debut }) => ({ ident, place: colonne * app.annee.placesParJour + debut }));
  }

  // The next request is often much like the last one, which the address forgets. Who takes his changes back still moves
  // the same request: it must not stay beside a new one.
  montrer(demandes) {
    [this.prete, this.#touchee] = [false, false];
    if (demandes) this.#deplacee &&= enAttente(demandes, this.#deplacee.ident);
    if (this.#deplacee) {
      this.#preparer(this.#deplacee);
    } else {
      Object.assign(this.demande, { place: null, salles: new Set(), commentaire: "" });
      this.app.changerAdresse(this.app.adresseDe(Onglet.reservation));
    }
    this.#quitterLesSemainesPassees();
    this.#dessiner();
  }

  // Looking around is no entry yet.
  estModifiee() {
    return this.#touchee && (this.demande.place !== null || this.demande.commentaire !== "");
  }

  surEchec() {
    this.creneaux.actualiser(); // somebody may have been quicker
  }

  changer(parties = {}) {
    Object.assign(this.demande, parties);
    this.#touchee = true;
    this.#actualiser();
    if (!("commentaire" in parties)) this.creneaux.actualiser();
  }

  async decrire(incertaine) {
    this.#touchee = true; // who has sent it is asked before it is lost
    const { demande, filtre } = this;
    const { place, periode } = demande;
    if (demande.semaines.size === 0) throw refus(this.#t("ErreurSemaines"));
    if (place === null) throw refus(this.#t("Message.SaisieInvalide"));
    const { annee } = this.app;
    if ((place % annee.placesParJour) + demande.duree > annee.placesParJour) throw refus(this.#t("Message.HorsGrille"));
    const obstacles = await this.creneaux.obstacles();
    if (!incertaine) [this.#connues, this.#tentees] = [new Set((await this.lire()).map(({ ident }) => ident)), []];
    const voulue = empreinteDemande(demande, demande.salles);
    const genee = (ident) => obstacles.some(({ ressources }) => ressources.some((autre) => autre.ident === ident));
    const ressources = (nom, idents) => [...idents].map((N) => categorie(nom, { G: Number(genee(N)), N }));
    const article = (nom, N) => N > 0 && categorie(nom, { N });
    return {
      contenu: categorie(
        "ListeDemandes",
        {},
        this.#deplacee && categorie("Demande", { E: kSupprime, N: this.#deplacee.ident }),
        categorie(
          "Demande",
          { E: kCree, G: Number(obstacles.length > 0) },
          variables({ Duree: demande.duree, Place: place, Capacite: filtre.capacite }),
          semaines("Domaine", demande.semaines),
          periode && categorie("Periode", { G: periode.rang, N: periode.calendrier }),
          article("Matiere", demande.matiere),
          article("Typologie", demande.typologie),
          article("Site", filtre.site),
          this.permet("AutoriserCommentaire") && variable("Commentaire", demande.commentaire),
          ressources("Promotion", demande.publics),
          ressources("Salle", demande.salles),
          [...filtre.criteres].map((N) => article("SousFamille", N)),
        ),
      ),
      obstacle: !this.permet("AutoriserSaisieInvalide") && this.creneaux.expliquer(obstacles, place).join(" ; "),
      estLa: (demandes, appliquee) =>
        demandes
          .filter((lue) => !this.#connues.has(lue.ident) && lue.place === place)
          .some((nouvelle) => appliquee || this.#estVoulue(nouvelle, voulue)),
      sansIssue: () => this.#tentees.push(voulue),
    };
  }

  // An earlier attempt may have booked another room, or another week. The timetable does not tell: there only a form
  // that has stayed the same finds it.
  #estVoulue(nouvelle, voulue) {
    const { etat, salles } = nouvelle;
    if (!salles) return this.#tentees.every((tentee) => tentee === voulue);
    const idents = salles.map(({ ident }) => ident);
    return etat !== kAnnulee && empreinteDemande(nouvelle, idents) === voulue;
  }

  #dessiner() {
    const { app, demande } = this;
    const deplacee = this.#deplacee;
    this.creneaux = new CreneauxReservation(app, this, deplacee);
    this.saisie.bouton.textContent = deplacee ? this.#t("Menu.Deplacer") : this.valider;
    this.aRemplir = this.#t(deplacee ? "Bandeau2" : "Message.SaisieInvalide");
    const commentaire = html`
      <textarea class="champ" rows="2" data-cle="commentaire" placeholder=${this.#t("FenetreCommentaire.Message")}
        oninput=${({ target }) => this.changer({ commentaire: enTexte(target.value) })}></textarea>`;
    commentaire.value = demande.commentaire;
    const zone = (titre, ...contenu) =>
      html`<section class="carte champs"><h2>${this.#t(titre)}</h2>${contenu}</section>`;
    remplir(
      this.corps,
      zone(
        "ZoneDemande",
        this.#choixPeriode(),
        this.#champsDemande(),
        this.filtre.champs(() => this.changer()),
      ),
      zone("ZoneCreneau", this.creneaux.grille),
      zone(
        "ZoneSalles",
        this.creneaux.salles,
        this.permet("AutoriserCommentaire") && !this.saisie.enLecture && etiquette(this.#t("Commentaire"), commentaire),
      ),
    );
    this.creneaux.actualiser();
  }

  // The periods of his calendars, as far as they are still open, and not over. Choosing one chooses its weeks `aVenir`:
  // those that are over, and those of holidays, would hinder each slot.
  #periodes() {
    const { annee, utilisateur } = this.app;
    const { calendriers } = utilisateur;
    const estAVenir = (semaine) =>
      semaine >= annee.semaineCourante &&
      annee.joursOuvres.some((_, colonne) => !annee.estFerie(annee.date(semaine, colonne)));
    return calendriers
      .flatMap((calendrier) =>
        Lecture.enfants(calendrier, "Periode").map((periode) => {
          const semaines = this.permises.filter((semaine) => Lecture.semaines(periode, "Domaine").has(semaine));
          return {
            nom: [calendriers.length > 1 && Lecture.libelle(calendrier), Lecture.libelle(periode)]
              .filter(Boolean)
              .join(" : "),
            calendrier: Lecture.ident(calendrier),
            rang: Lecture.genre(periode),
            semaines,
            aVenir: semaines.filter(estAVenir),
          };
        }),
      )
      .filter(({ aVenir }) => aVenir.length > 0);
  }

  // One week, any of them, or those of a period: what the school allows.
  #choixPeriode() {
    const { app, demande } = this;
    const plusieurs = this.permet("AutoriserSaisieMultiSemaine");
    const choix = [
      (plusieurs || this.permet("AutoriserSaisieMonoSemaine")) && { nom: app.t("Reservation.UneSemaine"), seule: true },
      plusieurs && { nom: app.t("Reservation.PlusieursSemaines") },
      ...(this.permet("AutoriserSaisieSurPeriode") ? this.#periodes() : []),
    ]
      .filter(Boolean)
      .map((element, ident) => ({ ...element, ident }));
    const detail = html`<div></div>`;
    const prendre = ({ seule, ...periode }, gardees = demande.semaines) => {
      const estLaMeme = periode.calendrier === demande.periode?.calendrier && periode.rang === demande.periode?.rang;
      const premiere = enOrdre(gardees).find((semaine) => semaine >= app.annee.semaineCourante);
      const unique = gardees.size === 1 ? [...gardees][0] : (premiere ?? this.#prochaineSemaine);
      demande.periode = periode.calendrier ? periode : null;
      demande.semaines = new Set(seule ? [unique] : estLaMeme ? gardees : (periode.aVenir ?? gardees));
      const changerUnique = (semaine) => (prendre({ seule }, new Set([semaine])), this.changer());
      remplir(
        detail,
        seule
          ? choixSemaine(app, unique, changerUnique, this.permises)
          : choixSemaines(app, periode.semaines ?? this.permises, demande.semaines, () => this.changer()),
      );
    };
    const initial = choix.find(({ seule, calendrier, rang }) =>
      demande.periode
        ? calendrier === demande.periode.calendrier && rang === demande.periode.rang
        : Boolean(seule) === (demande.semaines.size === 1),
    ) ??
      choix[0] ?? { seule: true };
    prendre(initial);
    const liste = listeDeChoix(choix, initial.ident, (ident) => (prendre(choix[ident]), this.changer()));
    return [choix.length > 1 && etiquette(this.#t("ZonePeriode"), liste), detail];
  }

  #champsDemande() {
    const { app, demande, listes } = this;
    const articles = (...noms) =>
      Lecture.liste(listes, ...noms)
        .map(Lecture.article)
        .sort(parNom);
    const choix = (titre, champ, elements) => {
      const offerts = champ === "duree" ? elements : [{ ident: 0, nom: "–" }, ...elements];
      if (!offerts.some(({ ident }) => ident === demande[champ])) demande[champ] = offerts[0].ident;
      return etiquette(
        this.#t(titre),
        listeDeChoix(offerts, demande[champ], (ident) => this.changer({ [champ]: ident })),
      );
    };
    const durees = intervalle(1, app.annee.placesParJour).map((ident) => ({
      ident,
      nom: app.annee.ecrireDuree(ident),
    }));
    if (this.saisie.enLecture) return choix("Duree", "duree", durees);
    const publics = articles("ListeRessources", "Ressource");
    const resume = html`<span class="note"></span>`;
    const resumer = () => (resume.textContent = nommer(publics.filter(({ ident }) => demande.publics.has(ident))));
    const proposer = ({ ident, nom }) =>
      caseACocher(nom, demande.publics.has(ident), (cochee) => {
        basculer(demande.publics, ident, cochee);
        resumer();
        this.changer();
      });
    resumer();
    return [
      html`
        <div class="paire">
          ${choix("Duree", "duree", durees)}
          ${choix("CoursOuTD", "typologie", articles("ListeTypologiesCours", "TypologieCours"))}
        </div>`,
      choix("Matiere", "matiere", articles("ListeMatieres", "Matiere")),
      publics.length > 0 &&
        html`
        <details>
          <summary>${this.#t("Etudiants")} ${resume}</summary><div class="jetons">${publics.map(proposer)}</div>
        </details>`,
    ];
  }
}
