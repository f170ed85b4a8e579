"use strict";

// The way of an entry, from its form to the base and back: see documents/saisies.md.

const kCree = 1;
const kModifie = 2;
const kSupprime = 3;

const refus = (texte) => new EchecAppel(kRefus, texte);
const empecherDeFermer = (evenement) => evenement.preventDefault();

// A form, and below it the line that tells what became of it. The view gives:
//   fonction       the name of its entry
//   onglet         the sub-tab that may be for reading only, if any
//   lire()         its page, as the server has it now
//   montrer(page)  draws that page, forgetting what was entered
//   estModifiee()
//   decrire(incertaine)
//                  { contenu, fichiers, estLa(page, appliquee), sansIssue(), obstacle }, or throws a refusal.
//                  `incertaine` tells that an earlier attempt may have been applied; `obstacle` is a refusal that it
//                  may then have caused. `appliquee` tells that the main server has said so of this one, for what no
//                  page shows. `sansIssue` is called when this one has left and may have been applied.
// and may give the texts `valider`, `succes`, `relue` and `rappel` (of what is not sent yet), `surEchec()`,
// `sansBoutons` when it calls `valider` itself, and `prete` when it can be sent as it was opened.
class Saisie {
  #envoi = null; // on its way, or its page
  #incertaine = false; // the last one may have been applied
  #depot = null; // what the web server has of the next one
  quittee = false;

  constructor(app, vue, corps) {
    Object.assign(this, { app, vue, corps, enLecture: !app.permetSaisie(vue.onglet) });
    this.etat = html`<p class="etat" role="status"></p>`;
    this.progres = html`
      <progress aria-label=${app.t("SelecteurDeFichier.TransfertDePiecesJointes")} hidden></progress>`;
    this.annuler = bouton(app.t("Annuler"), () => this.#annuler());
    this.bouton = html`<button class="bouton plein" onclick=${uneFois()}>${vue.valider ?? app.t("Valider")}</button>`;
    const soumettre = (evenement) => {
      evenement.preventDefault();
      if (!this.enLecture && !this.#envoi) this.#soumettre();
    };
    this.element = html`
      <form class="saisie" onsubmit=${soumettre}>
        ${this.enLecture && html`<p class="note">${app.t("Saisie.EnLecture")}</p>`}
        ${corps}
        <div class="validation">
          ${this.etat}${this.progres}
          ${!vue.sansBoutons && !this.enLecture && html`<div class="actions">${this.annuler}${this.bouton}</div>`}
        </div>
      </form>`;
    this.element.saisie = this;
  }

  async ouvrir() {
    this.#montrer(await this.vue.lire());
    return this.element;
  }

  // Shows what others have entered since, unless something was entered here. Whatever fails, he keeps what he reads.
  async rafraichir() {
    const page = !this.enCours && (await this.vue.lire().catch(() => null));
    if (page && !this.enCours && JSON.stringify(page) !== JSON.stringify(this.page)) this.#montrer(page);
  }

  get enCours() {
    const { enLecture, quittee, vue } = this;
    return !enLecture && !quittee && (this.#envoi !== null || this.#incertaine || vue.estModifiee());
  }

  // The view calls this after each change, with what the button would send if it tells that. Whoever still writes has
  // stopped the page that he was leaving for.
  actualiser(texte) {
    this.quittee = false;
    this.annuler.hidden = !this.enCours || this.#envoi !== null;
    this.dire(texte ?? (this.enCours ? (this.vue.rappel ?? this.app.t("Message.SaisieNonValidee")) : ""));
  }

  dire(texte, ton = "") {
    if (this.etat.textContent !== texte) this.etat.textContent = texte;
    this.etat.className = `etat ${ton}`;
  }

  #montrer(page) {
    [this.page, this.#incertaine, this.#depot] = [page, false, null];
    this.vue.montrer(page);
    this.actualiser();
  }

  async #annuler() {
    const refusee = this.etat.classList.contains("mauvais");
    // Not the question of who leaves: there "Oui" saves what it would lose here.
    if ((await questionner(this.app, this.app.t("Saisie.Annuler"))) !== "Oui") return;
    this.bouton.focus();
    if (this.#incertaine) await this.#relire();
    // What has refused it may be new to this page, which would lead him to the same again.
    else if (refusee && (await this.#relire())) this.actualiser();
    else this.#montrer(this.page);
  }

  // Answers whether the visitor may go to another view.
  async quitter() {
    const { app } = this;
    if (this.#envoi) {
      const part = (await questionner(app, app.t("Saisie.EnCours"))) === "Oui";
      // It may have been refused while he was reading: then nothing is on its way any more.
      if (part && !this.#envoi && this.enCours) return this.quitter();
      this.quittee = part;
    } else {
      const question = ["SaisieNonValidee", "SouhaitezVousValiderSaisie"].map((cle) => app.t(`Message.${cle}`));
      const choix = await questionner(app, question.join(" "), ["Oui", "Non", "Annuler"], "Oui");
      this.quittee = choix === "Non" || (choix === "Oui" && this.element.reportValidity() && (await this.#soumettre()));
    }
    return this.quittee;
  }

  // Answers whether it is saved. Who has taken back by hand what may have been applied sees what is there instead.
  async #soumettre() {
    const { app, vue } = this;
    if (vue.estModifiee() || vue.prete || vue.sansBoutons) return this.valider();
    if (this.#incertaine) await this.#relire();
    else this.dire(vue.aRemplir ?? app.t("Commandes.Validation.Inactif.Libelle"));
    return false;
  }

  // Answers whether it is saved. Until it is, the form keeps what was entered.
  valider() {
    const succes = [this.vue.succes ?? this.app.t("Saisie.Enregistree"), "bon"];
    return (this.#envoi ??= this.#bloquer("Validation", () => this.#enregistrer(), succes));
  }

  // What an attempt without outcome has changed is shown, too.
  #relire() {
    const succes = [this.vue.relue ?? this.app.t("Saisie.Relue")];
    return (this.#envoi ??= this.#bloquer("Chargement", () => this.vue.lire(), succes));
  }

  // Takes nothing in until it has the page that `obtenir` answers. Answers whether there was one.
  async #bloquer(attente, obtenir, succes) {
    const { app, vue } = this;
    const champ = this.corps.contains(document.activeElement) && document.activeElement;
    if (champ) this.bouton.focus({ preventScroll: true });
    [this.quittee, this.corps.inert, this.bouton.ariaDisabled, this.annuler.hidden] = [false, true, "true", true];
    this.dire(app.t(`DetailMessageAttente.${attente}`), "attente");
    addEventListener("beforeunload", empecherDeFermer); // also from another page of ours: the entry would not leave
    const resultat = await obtenir().catch((echec) => echec);
    removeEventListener("beforeunload", empecherDeFermer);
    [this.corps.inert, this.bouton.ariaDisabled, this.progres.hidden, this.#envoi] = [false, null, true, null];
    if (resultat instanceof Error) {
      this.actualiser();
      this.dire(app.raison(resultat), "mauvais");
      vue.surEchec?.();
      if (champ && document.activeElement === this.bouton) champ.focus();
      return false;
    }
    this.#montrer(resultat);
    this.dire(...succes);
    return true;
  }

  // Answers the page once it shows the change.
  async #enregistrer() {
    const { app, vue } = this;
    await app.session.ranimer();
    let description = await this.#decrire();
    // An upload may take minutes, in which he has written on another page. After it only files that are new to this
    // session or to the entry leave.
    while (!description.page && (await this.#deposer(description))) description = await this.#decrire();
    if (description.page) return description.page;
    const appliquee = await this.#envoyer(description.contenu);
    this.#incertaine = true;
    const page = await vue.lire().catch(() => null);
    if (page && (await description.estLa(page, appliquee))) return page;
    description.sansIssue?.();
    throw refus(app.t("Saisie.NonConfirmee"));
  }

  // What is to be sent; or only `page`, when that shows that an earlier attempt was applied.
  async #decrire() {
    const { vue } = this;
    const description = await vue.decrire(this.#incertaine);
    if (this.#incertaine) {
      const page = await vue.lire();
      if (await description.estLa(page, false)) return { page };
    }
    if (description.obstacle) throw refus(description.obstacle);
    return description;
  }

  // Uploads the files that the web server has not got yet. Answers whether there were any.
  async #deposer({ contenu, fichiers = [] }) {
    const { defi } = this.app;
    if (!this.#depot?.convient(defi, contenu, fichiers)) this.#depot = new Depot(defi);
    const manquants = this.#depot.manquants(fichiers);
    if (manquants.length > 0) await this.#televerser(manquants);
    return manquants.length > 0;
  }

  async #televerser(fichiers) {
    const { app, progres } = this;
    const depot = this.#depot;
    progres.max = fichiers.reduce((somme, { fichier }) => somme + fichier.size, 1);
    let partis = (progres.value = 0);
    for (const { ident, nom, fichier } of fichiers) {
      progres.hidden = false;
      this.dire(`${app.t("DetailMessageAttente.TransfertPiecesJointes")}\u00A0: ${nom}`, "attente");
      const avancer = (part) => (progres.value = partis + part * fichier.size);
      // Once a file has changed, Chromium does not read it. Firefox does, but may send it empty, or never finish.
      const lu = await fichier.arrayBuffer().catch(() => null);
      if (lu?.byteLength !== fichier.size) throw refus(app.t("Documents.Change", nom));
      if (!(await app.session.televerser(depot.identifiant, ident, new Blob([lu]), avancer))) {
        this.#depot = null; // the web server has let go of the others, too
        throw refus(app.t("Documents.Refuse", nom));
      }
      depot.ajouter(ident, fichier);
      partis += fichier.size;
    }
    progres.hidden = true;
    this.dire(app.t("DetailMessageAttente.Validation"), "attente");
  }

  // Answers true when the main server has applied it, false when nobody knows; throws when it was refused.
  async #envoyer(contenu) {
    const { app } = this;
    const depot = this.#depot;
    let reponse;
    try {
      reponse = await app.session.saisir(this.vue.fonction, depot.identifiant, contenu);
    } catch (echec) {
      if (echec.cause === kRefus) throw echec;
      depot.perdre(contenu);
      return false;
    }
    const traitement = Lecture.enfant(reponse, "Traitement");
    if (!traitement) throw refus(this.vue.refusee ?? app.t("Saisie.Refusee"));
    this.#depot = null; // the files have gone with it
    const issue = await this.#attendre(Lecture.ident(traitement));
    const echec = Lecture.enfant(issue, "Echec");
    if (echec && Lecture.genre(echec) === 0) throw refus(Lecture.libelle(echec) || app.t("Saisie.Refusee"));
    return issue !== null && !echec;
  }

  // The answer that tells the outcome; null when the session has gone, or the visitor.
  async #attendre(numero) {
    for (let pause = 20; !this.quittee; pause = Math.min(2 * pause, 1000)) {
      try {
        const reponse = await this.app.session.echanger("TraitementEnCours", categorie("Traitement", { N: numero }));
        if (!Lecture.enfant(reponse, "Traitement")) return reponse;
      } catch (echec) {
        if (echec.cause === kSession) break;
        this.dire(this.app.t("Saisie.EnAttente"), "attente");
      }
      await attendre(pause);
    }
    return null;
  }
}

// The files of an entry that wait for it on the web server, as long as the session lasts.
class Depot {
  identifiant = lettresAuHasard(16);
  #fichiers = new Map(); // by the Idents that the entry gives them
  #perdue = null; // the entry that was sent for them and got no answer: it may wait there, with the files

  constructor(defi) {
    this.defi = defi; // of the session
  }

  ajouter(ident, fichier) {
    this.#fichiers.set(ident, fichier);
  }

  manquants(fichiers) {
    return fichiers.filter(({ ident, fichier }) => this.#fichiers.get(ident) !== fichier);
  }

  perdre(contenu) {
    this.#perdue = String(contenu);
  }

  // The web server knows an entry that it has queued only when that comes again as it was.
  convient(defi, contenu, fichiers) {
    const estLaPerdue = this.#perdue === String(contenu) && this.manquants(fichiers).length === 0;
    return defi === this.defi && (this.#perdue === null || estLaPerdue);
  }
}
