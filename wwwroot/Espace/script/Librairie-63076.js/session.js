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
const kAvecSecret = ["SaisieMotDePasse"]; // anybody can read the light coding

// In a tunnel nothing comes back, and nothing fails for minutes. A slow network has sent a byte by then.
const kSilence = 30_000;

// Answers the body, or null. Silence ends it only if it `cede`: nobody knows whether an entry has arrived.
async function demander(chemin, corps, cede) {
  const abandon = new AbortController();
  let attente;
  // In two halves: a phone that has slept meanwhile reads its answer a moment after it wakes up.
  const patienter = (suite = () => patienter(() => abandon.abort())) => {
    clearTimeout(attente);
    if (cede) attente = setTimeout(suite, kSilence / 2);
  };
  try {
    patienter();
    const reponse = await fetch(chemin, { method: "POST", body: corps, signal: abandon.signal });
    const [lecteur, decodeur] = [reponse.body.getReader(), new TextDecoder()];
    for (let texte = ""; ; ) {
      patienter();
      const { done, value = new Uint8Array() } = await lecteur.read(); // televisions of 2022 decode nothing undefined
      texte += decodeur.decode(value, { stream: !done });
      if (done) return reponse.ok ? texte : null;
    }
  } catch {
    return null;
  } finally {
    clearTimeout(attente);
  }
}

// The same for uploads. Only this older way tells how much has left.
const poster = (chemin, corps, surProgres) =>
  new Promise((reprendre) => {
    const requete = new XMLHttpRequest();
    requete.upload.onprogress = ({ loaded, total }) => surProgres(loaded / total);
    requete.onloadend = () => reprendre(requete.status === 200 ? requete.responseText : null);
    requete.open("POST", chemin);
    requete.send(corps);
  });

// The order numbers of a session. The server takes each one once, and only a little ahead of its own count.
class Ordres {
  #compte = 0; // of the calls that it has answered, as it last told
  #perdus = []; // without an answer: it may have counted them, or still be about to
  #servis = new Set(); // ahead of its count

  prochain(avance) {
    this.dernier = this.#compte + 1;
    while (this.#servis.has(this.dernier) || this.#perdus.includes(this.dernier)) this.dernier++;
    if (this.dernier > this.#compte + avance) this.dernier = this.#perdus.pop() ?? this.dernier;
    return this.dernier;
  }

  perdre() {
    this.#perdus.push(this.dernier);
  }

  compter(compte) {
    const aVenir = (ordres) => ordres.filter((ordre) => ordre > compte);
    this.#servis = new Set(aVenir([...this.#servis, this.dernier]));
    [this.#compte, this.#perdus] = [compte, aVenir(this.#perdus)];
  }
}
const kAvanceEnClair = 4;
const kAvanceAvecCle = 14;

// Tells this page from others, until its visitor signs in: they may have its address, and after a restart the number of
// its session.
const kVisite = lettresAuHasard(20);

// A session of the server.
class Session {
  #numero = 0;
  #ordres = new Ordres();
  #cle = "";
  #expiree = false; // until another one is open, with the same rights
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
    if (this.#expiree) await this.remplacer();
    try {
      return await this.echanger(fonction, ...contenu);
    } catch (echec) {
      if (echec.cause !== kSession) throw echec;
    }
    await this.remplacer();
    return this.echanger(fonction, ...contenu);
  }

  // Before calls that must all take place in one session.
  ranimer() {
    return this.appeler("TraitementEnCours");
  }

  // Fails once it has expired, and asks nobody for a password.
  sonder() {
    return this.#expiree ? Promise.reject(new EchecAppel(kSession)) : this.echanger("TraitementEnCours");
  }

  // Once for all calls that wait. Without a network the next one tries again.
  remplacer() {
    this.#expiree = true;
    return (this.#renouvellement ??= Promise.resolve(this.renouveler())
      .then(() => (this.#expiree = false))
      .finally(() => (this.#renouvellement = null)));
  }

  // For what can be asked again. Answers the root of the document.
  echanger(fonction, ...contenu) {
    return this.#aSonTour(() => this.#envoyer(fonction, contenu));
  }

  // An entry, with the files that were uploaded under that identifier. Nothing here sends it a second time.
  saisir(fonction, IDSaisie, ...contenu) {
    return this.#aSonTour(() => this.#envoyer(fonction, contenu, { IDSaisie }));
  }

  // Answers whether the server has kept the file. `surProgres` gets the part of it that has left, up to 1.
  televerser(IDSaisie, IDFichier, fichier, surProgres) {
    const nom = `fichier${IDFichier}`; // the entry names the document: this coding does not carry all characters
    return this.#aSonTour(async () => {
      this.#transfert = true;
      await this.#envoyer("AnnonceTransfertDeFichier", [variable("NomFichier", nom)]);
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
    return Secret.coder(String(this.#ordres.prochain(this.#cle ? kAvanceAvecCle : kAvanceEnClair)), this.#cle);
  }
  #chemin(nom, ordre) {
    return `/${nom}z${String(this.#numero).padStart(5, "0")}n${ordre}y`;
  }

  async #envoyer(fonction, contenu, saisie = null) {
    if (fonction === kOuverture) [this.#numero, this.#ordres, this.#cle] = [0, new Ordres(), ""];
    const ordre = this.#prochainOrdre();
    const corps = new URLSearchParams({
      nomdefonction: fonction,
      session: this.#numero,
      numeroordrecommunication: ordre,
      visite: kVisite,
      ...this.#coder(categorie("P", {}, contenu), kAvecSecret.includes(fonction)),
      ...saisie,
    });
    return Session.#lire(this.#recevoir(await demander(this.#chemin("appelfonction", ordre), corps, !saisie)));
  }

  #coder(document, secret) {
    if (secret) return { parametre: Secret.coder(document, this.#cle), cryptage: "AES" };
    return { parametre: Leger.coder(document, this.#cle), ...(this.#cle && { cryptage: "Leger" }) };
  }

  #recevoir(corps) {
    if (corps === null) {
      this.#ordres.perdre();
      throw new EchecAppel(kReseau);
    }
    const [, numero, ordre, code] = /^(\d+)##(.*?)&&(.*)$/s.exec(corps) ?? [];
    if (code === undefined) throw this.#expirer();
    if (numero === "0") throw this.#echec(Session.#lire(Leger.decoder(code)));
    const texte = Leger.decoder(code, this.#cle);
    if (texte === null) throw this.#expirer();
    this.#numero = Number(numero);
    this.#ordres.compter(Number(Secret.decoder(ordre, this.#cle)));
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

const kFraicheur = 5 * 60 * 1000;
// What was before a clock was set back seems to be still to come.
const estAncien = (date) => Math.abs(Date.now() - date) >= kFraicheur;

// What `lire` answered for that key a short while ago, or else what it answers now. Failures are not kept.
function retenir(connues, cle, lire) {
  const connue = connues.get(cle);
  if (connue && !estAncien(connue.date)) return connue.lue;
  const lue = lire();
  connues.set(cle, { date: Date.now(), lue });
  lue.catch(() => connues.delete(cle));
  return lue;
}
