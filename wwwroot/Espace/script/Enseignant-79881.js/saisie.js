"use strict";

// The way of an entry, from its form to the base and back: see documents/saisies.md.

const kCree = 1;
const kModifie = 2;
const kSupprime = 3;

const refus = (texte) => new EchecAppel(kRefus, texte);

// A form, and below it the line that tells what became of it. The view gives:
//   fonction       the name of its entry
//   onglet         the sub-tab that may be for reading only, if any
//   lire()         its page, as the server has it now
//   montrer(page)  draws that page, forgetting what was entered
//   estModifiee()
//   decrire(incertaine)
//                  { contenu, fichiers, estLa(page, appliquee), obstacle }, or throws a refusal. `incertaine` tells
//                  that an earlier attempt may have been applied; `obstacle` is a refusal that it may then have caused.
//                  `appliquee` tells that the main server has said so of this one, for what no page shows.
// and may give the texts `valider` and `succes`, `surEchec()`, `sansBoutons` when it calls `valider` itself, and
// `prete` when it can be sent as it was opened.
class Saisie {
  #envoi = null; // on its way
  #incertaine = false; // the last one may have been applied
  #perdue = null; // the last one, when the web server's answer never came: it may still wait there
  #quittee = false;

  constructor(app, vue, corps) {
    Object.assign(this, { app, vue, corps, enLecture: !app.permetSaisie(vue.onglet) });
    this.etat = html`<p class="etat" role="status"></p>`;
    this.progres = html`
      <progress aria-label=${app.t("SelecteurDeFichier.TransfertDePiecesJointes")} hidden></progress>`;
    this.annuler = bouton(app.t("Annuler"), () => this.#annuler());
    this.bouton = html`<button class="bouton plein" onclick=${uneFois()}>${vue.valider ?? app.t("Valider")}</button>`;
    const soumettre = (evenement) => {
      evenement.preventDefault();
      if (this.enLecture) return;
      if (vue.estModifiee() || vue.prete) this.valider();
      else this.dire(vue.aRemplir ?? app.t("Commandes.Validation.Inactif.Libelle"));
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

  get enCours() {
    return !this.enLecture && !this.#quittee && (this.#envoi !== null || this.vue.estModifiee());
  }

  // The view calls this after each change.
  actualiser() {
    this.annuler.hidden = !this.enCours || this.#envoi !== null;
    this.dire(this.enCours ? this.app.t("Message.SaisieNonValidee") : "");
  }

  dire(texte, ton = "") {
    if (this.etat.textContent !== texte) this.etat.textContent = texte;
    this.etat.className = `etat ${ton}`;
  }

  #montrer(page) {
    this.page = page;
    this.vue.montrer(page);
    this.actualiser();
  }

  // What an attempt without outcome has changed is shown too.
  async #annuler() {
    this.bouton.focus();
    this.#montrer(this.#incertaine ? await this.vue.lire().catch(() => this.page) : this.page);
  }

  // Answers whether the visitor may go to another view.
  async quitter() {
    const { app } = this;
    if (this.#envoi) {
      this.#quittee = (await questionner(app, app.t("Saisie.EnCours"), ["Non", "Oui"])) === "Oui";
    } else {
      const question = ["SaisieNonValidee", "SouhaitezVousValiderSaisie"].map((cle) => app.t(`Message.${cle}`));
      const choix = await questionner(app, question.join(" "), ["Oui", "Non", "Annuler"]);
      this.#quittee = choix === "Non" || (choix === "Oui" && this.element.reportValidity() && (await this.valider()));
    }
    return this.#quittee;
  }

  // Answers whether it is saved. Until it is, the form keeps what was entered.
  valider() {
    return (this.#envoi ??= this.#bloquer());
  }

  async #bloquer() {
    const { app, vue } = this;
    const champ = this.corps.contains(document.activeElement) && document.activeElement;
    if (champ) this.bouton.focus({ preventScroll: true });
    [this.corps.inert, this.bouton.ariaDisabled, this.annuler.hidden] = [true, "true", true];
    this.dire(app.t("DetailMessageAttente.Validation"), "attente");
    const resultat = await this.#enregistrer().catch((echec) => echec);
    [this.corps.inert, this.bouton.ariaDisabled, this.progres.hidden, this.#envoi] = [false, null, true, null];
    if (resultat instanceof Error) {
      this.actualiser();
      this.dire(app.raison(resultat), "mauvais");
      vue.surEchec?.();
      if (champ && document.activeElement === this.bouton) champ.focus();
      return false;
    }
    [this.#incertaine, this.#perdue] = [false, null];
    this.#montrer(resultat);
    this.dire(vue.succes ?? app.t("Saisie.Enregistree"), "bon");
    return true;
  }

  // Answers the page once it shows the change.
  async #enregistrer() {
    const { app, vue } = this;
    await app.session.ranimer();
    const { contenu, fichiers = [], estLa, obstacle } = await vue.decrire(this.#incertaine);
    if (this.#incertaine) {
      const page = await vue.lire();
      if (estLa(page, false)) return page;
    }
    if (obstacle) throw refus(obstacle);
    // Within one session the web server still has its files, or knows that it has queued it.
    const lesquels = fichiers.map(({ fichier }) => [fichier.name, fichier.size, fichier.lastModified]);
    const quoi = String([app.defi, contenu, lesquels]);
    const envoi = this.#perdue?.quoi === quoi ? this.#perdue : { quoi, identifiant: lettresAuHasard(16) };
    if (envoi !== this.#perdue) await this.#televerser(envoi.identifiant, fichiers);
    const appliquee = await this.#envoyer(envoi, contenu);
    this.#incertaine = true;
    const page = await vue.lire().catch(() => null);
    if (page && estLa(page, appliquee)) return page;
    throw refus(app.t("Saisie.NonConfirmee"));
  }

  async #televerser(identifiant, fichiers) {
    const { app, progres } = this;
    progres.max = fichiers.reduce((somme, { fichier }) => somme + fichier.size, 1);
    let partis = (progres.value = 0);
    for (const { ident, nom, fichier } of fichiers) {
      progres.hidden = false;
      this.dire(`${app.t("DetailMessageAttente.TransfertPiecesJointes")}\u00A0: ${nom}`, "attente");
      const avancer = (part) => (progres.value = partis + part * fichier.size);
      const garde = await app.session.televerser(identifiant, ident, fichier, avancer);
      if (!garde) throw refus(app.t("Documents.Refuse", nom));
      partis += fichier.size;
    }
    progres.hidden = true;
    this.dire(app.t("DetailMessageAttente.Validation"), "attente");
  }

  // Answers true when the main server has applied it, false when nobody knows; throws when it was refused.
  async #envoyer(envoi, contenu) {
    const { app } = this;
    let reponse;
    try {
      reponse = await app.session.saisir(this.vue.fonction, envoi.identifiant, contenu);
    } catch (echec) {
      if (echec.cause === kRefus) throw echec;
      this.#perdue = envoi;
      return false;
    }
    this.#perdue = null;
    const traitement = Lecture.enfant(reponse, "Traitement");
    if (!traitement) throw refus(this.vue.refusee ?? app.t("Saisie.Refusee"));
    const issue = await this.#attendre(Lecture.ident(traitement));
    const echec = Lecture.enfant(issue, "Echec");
    if (echec && Lecture.genre(echec) === 0) throw refus(Lecture.libelle(echec) || app.t("Saisie.Refusee"));
    return issue !== null && !echec;
  }

  // The answer that tells the outcome; null when the session has gone, or the visitor.
  async #attendre(numero) {
    for (let pause = 20; !this.#quittee; pause = Math.min(2 * pause, 1000)) {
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
