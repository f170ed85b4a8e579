"use strict";

// Why a call was not answered. Its text is the server's own, when there was one.
class EchecAppel extends Error {
  constructor(cause, texte = "") {
    super(texte);
    this.cause = cause;
  }
}
const kSession = "session"; // expired: a new one may do
const kRefus = "refus"; // the server says why
const kReseau = "reseau"; // nobody answered

const kOuverture = "FonctionParametres";

// Answers the body, or null. Only this older way tells how much has left.
const poster = (chemin, corps, surProgres) =>
  new Promise((reprendre) => {
    const requete = new XMLHttpRequest();
    requete.upload.onprogress = ({ loaded, total }) => surProgres(loaded / total);
    requete.onloadend = () => reprendre(requete.status === 200 ? requete.responseText : null);
    requete.open("POST", chemin);
    requete.send(corps);
  });

// A session of the server.
class Session {
  #numero = 0;
  #ordre = 0;
  #cle = "";
  #precedent = Promise.resolve();
  #renouvellement = null;
  #transfert = false;

  constructor(espace) {
    this.espace = espace;
  }

  // Opens another one after this one has expired; fails when that is not possible.
  renouveler = () => this.ouvrir();

  // Answers the settings and the texts of the space.
  ouvrir() {
    return this.echanger(kOuverture, categorie("Espace", { G: this.espace }));
  }

  // Everything travels under this key once the server has given it.
  authentifier(cle) {
    this.#cle = cle;
  }

  async appeler(fonction, ...contenu) {
    await this.#renouvellement;
    try {
      return await this.echanger(fonction, ...contenu);
    } catch (echec) {
      if (echec.cause !== kSession) throw echec;
    }
    this.#renouvellement ??= Promise.resolve(this.renouveler()).finally(() => {
      this.#renouvellement = null;
    });
    await this.#renouvellement;
    return this.echanger(fonction, ...contenu);
  }

  // Answers the root of the document.
  echanger(fonction, ...contenu) {
    return this.#aSonTour(() => this.#envoyer(fonction, contenu));
  }

  // An entry, with the files that were uploaded under that identifier. Nothing here sends it a second time.
  saisir(fonction, IDSaisie, ...contenu) {
    return this.#aSonTour(() => this.#envoyer(fonction, contenu, { IDSaisie }));
  }

  // Answers whether the server has kept the file. `surProgres` gets the part of it that has left, up to 1.
  televerser(IDSaisie, IDFichier, nom, fichier, surProgres) {
    return this.#aSonTour(async () => {
      await this.#envoyer("AnnonceTransfertDeFichier", [variable("NomFichier", nom)]);
      this.#transfert = true;
      const ordre = this.#prochainOrdre();
      const corps = new FormData();
      const champs = { NumeroDeSession: this.#numero, NumeroOrdreCommunication: ordre, IDSaisie, IDFichier };
      Object.entries({ ...champs, NomFichier: Leger.coder(nom, this.#cle) }).forEach((champ) => corps.set(...champ));
      corps.set("fichier", fichier, "fichier");
      try {
        return this.#recevoir(await poster(this.#chemin("uploadfichier", ordre), corps, surProgres)) === nom;
      } finally {
        await this.#clore().catch(() => {});
      }
    });
  }

  // The session stays mute until the end of a transfer has reached it: each call tries again.
  async #clore() {
    await this.#envoyer("ConfirmationTransfertDeFichier", []);
    this.#transfert = false;
  }

  // One call at a time: the numbers of two could pass each other.
  #aSonTour(appeler) {
    const appel = this.#precedent.then(() => this.#transfert && this.#clore()).then(appeler);
    this.#precedent = appel.catch(() => {});
    return appel;
  }

  #prochainOrdre() {
    return Secret.coder(String(++this.#ordre), this.#cle);
  }
  #chemin(nom, ordre) {
    return `/${nom}z${String(this.#numero).padStart(5, "0")}n${ordre}y`;
  }

  async #envoyer(fonction, contenu, champs = {}) {
    if (fonction === kOuverture) [this.#numero, this.#ordre, this.#cle] = [0, 0, ""];
    const ordre = this.#prochainOrdre();
    const corps = new URLSearchParams({
      nomdefonction: fonction,
      session: this.#numero,
      numeroordrecommunication: ordre,
      parametre: Leger.coder(categorie("P", {}, contenu), this.#cle),
      ...(this.#cle && { cryptage: "Leger" }),
      ...champs,
    });
    const texte = await fetch(this.#chemin("appelfonction", ordre), { method: "POST", body: corps })
      .then((reponse) => (reponse.ok ? reponse.text() : null))
      .catch(() => null);
    return Session.#lire(this.#recevoir(texte));
  }

  #recevoir(corps) {
    if (corps === null) throw new EchecAppel(kReseau);
    const [, numero, ordre, code] = /^(\d+)##(.*?)&&(.*)$/s.exec(corps) ?? [];
    if (code === undefined) throw this.#expirer();
    if (numero === "0") {
      this.#ordre--; // the server has not counted this call, and takes only those that are close to its count
      throw this.#echec(Session.#lire(Leger.decoder(code)));
    }
    const texte = Leger.decoder(code, this.#cle);
    if (texte === null) throw this.#expirer();
    this.#numero = Number(numero);
    this.#ordre = Math.max(this.#ordre, Number(Secret.decoder(ordre, this.#cle)));
    return texte;
  }

  static #lire(texte) {
    return texte ? new DOMParser().parseFromString(texte, "text/xml").documentElement : null;
  }

  #expirer() {
    this.#transfert = false;
    return new EchecAppel(kSession);
  }

  #echec(document) {
    const erreur = Lecture.enfant(document, "Erreur");
    const genre = erreur ? Lecture.genre(erreur) : 0;
    const texte = Lecture.texte(erreur, "Message") || Lecture.texte(erreur, "Titre");
    return genre >= 10 && genre < 20 ? this.#expirer() : new EchecAppel(kRefus, texte);
  }
}
