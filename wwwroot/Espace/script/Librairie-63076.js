"use strict";

// What every space knows: how to talk to the server, and what the answers mean. Nothing here touches the page.

// MD5 and AES-128 block by block: browsers offer neither, and no cryptography at all on plain HTTP.

const kDecalagesMd5 = [[7, 12, 17, 22], [5, 9, 14, 20], [4, 11, 16, 23], [6, 10, 15, 21]];
const kConstantesMd5 = Int32Array.from({ length: 64 }, (_, i) => Math.floor(Math.abs(Math.sin(i + 1)) * 2 ** 32));

// What round i mixes into the digest, and the word of the block that it takes.
const melangeMd5 = (i, b, c, d) =>
  i < 16 ? (b & c) | (~b & d) : i < 32 ? (d & b) | (~d & c) : i < 48 ? b ^ c ^ d : c ^ (b | ~d);
const motMd5 = (i) => (i < 16 ? i : i < 32 ? 5 * i + 1 : i < 48 ? 3 * i + 5 : 7 * i) & 15;

function md5(octets) {
  const mots = new Int32Array(((octets.length + 72) >> 6) * 16);
  octets.forEach((octet, i) => { mots[i >> 2] |= octet << ((i % 4) * 8); });
  mots[octets.length >> 2] |= 0x80 << ((octets.length % 4) * 8);
  mots[mots.length - 2] = octets.length * 8;
  const etat = new Int32Array([0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476]);
  for (let bloc = 0; bloc < mots.length; bloc += 16) {
    let a = etat[0], b = etat[1], c = etat[2], d = etat[3];
    for (let i = 0; i < 64; i++) {
      const somme = (a + melangeMd5(i, b, c, d) + kConstantesMd5[i] + mots[bloc + motMd5(i)]) | 0;
      const decalage = kDecalagesMd5[i >> 4][i % 4];
      a = d;
      d = c;
      c = b;
      b = (b + ((somme << decalage) | (somme >>> (32 - decalage)))) | 0;
    }
    etat[0] += a;
    etat[1] += b;
    etat[2] += c;
    etat[3] += d;
  }
  return new Uint8Array(etat.buffer);
}

const doubler = (octet) => ((octet << 1) ^ (octet & 0x80 ? 0x11b : 0)) & 0xff;

const kBoiteAes = new Uint8Array(256);
const kBoiteInverseAes = new Uint8Array(256);
for (let p = 1, q = 1, premier = true; premier || p !== 1; premier = false) {
  p ^= doubler(p);
  q ^= q << 1;
  q ^= q << 2;
  q ^= q << 4;
  q &= 0xff;
  if (q & 0x80) q ^= 0x09;
  const tourne = (n) => (q << n) | (q >> (8 - n));
  kBoiteAes[p] = q ^ tourne(1) ^ tourne(2) ^ tourne(3) ^ tourne(4) ^ 0x63;
}
kBoiteAes[0] = 0x63;
kBoiteAes.forEach((sortie, entree) => { kBoiteInverseAes[sortie] = entree; });

function clesDeToursAes(cle) {
  const cles = new Uint8Array(176);
  cles.set(cle);
  for (let i = 16, tour = 1; i < 176; i += 4) {
    let mot = [...cles.subarray(i - 4, i)];
    if (i % 16 === 0) {
      mot = [mot[1], mot[2], mot[3], mot[0]].map((octet) => kBoiteAes[octet]);
      mot[0] ^= tour;
      tour = doubler(tour);
    }
    mot.forEach((octet, j) => { cles[i + j] = cles[i - 16 + j] ^ octet; });
  }
  return cles;
}

function melangerColonnes(bloc, facteurs) {
  const fois = (octet, facteur) => {
    let produit = 0;
    for (let o = octet, f = facteur; f; f >>= 1, o = doubler(o)) if (f & 1) produit ^= o;
    return produit;
  };
  return bloc.map((_, i) => facteurs.reduce((somme, facteur, j) =>
    somme ^ fois(bloc[(i & 12) + ((i + j) & 3)], facteur), 0));
}

function chiffrerBlocAes(bloc, cles) {
  let etat = bloc.map((octet, i) => octet ^ cles[i]);
  for (let tour = 1; tour <= 10; tour++) {
    const range = etat.map((_, i) => kBoiteAes[etat[(i + 4 * (i & 3)) & 15]]);
    const melange = tour < 10 ? melangerColonnes(range, [2, 3, 1, 1]) : range;
    etat = melange.map((octet, i) => octet ^ cles[16 * tour + i]);
  }
  return etat;
}

function dechiffrerBlocAes(bloc, cles) {
  let etat = bloc.map((octet, i) => octet ^ cles[160 + i]);
  for (let tour = 9; tour >= 0; tour--) {
    const range = etat.map((_, i) => kBoiteInverseAes[etat[(i - 4 * (i & 3)) & 15]] ^ cles[16 * tour + i]);
    etat = tour > 0 ? melangerColonnes(range, [14, 11, 13, 9]) : range;
  }
  return etat;
}

function blocParBlocAes(octets, cle, traiter) {
  const cles = clesDeToursAes(cle);
  const resultat = new Uint8Array(octets.length);
  for (let i = 0; i < octets.length; i += 16) resultat.set(traiter(octets.subarray(i, i + 16), cles), i);
  return resultat;
}

// The codings of the calls. All start with a digest of the text and the key, then the length of the text.

const kLongueurEntete = 42;

const enOctets = (texte) => new TextEncoder().encode(texte);
const enHexadecimal = (octets) =>
  Array.from(octets, (octet) => octet.toString(16).padStart(2, "0")).join("").toUpperCase();
const entete = (texte, cle) => enHexadecimal(md5(enOctets(texte + cle))) + String(texte.length).padStart(10, "0");

const lettresAuHasard = (nombre) =>
  String.fromCharCode(...crypto.getRandomValues(new Uint8Array(nombre)).map((octet) => 65 + (octet % 26)));

// For documents.
const Leger = {
  coder: (texte, cle = "") => `${entete(texte, cle)}${Leger.decaler(texte, 1)}##`,

  // Null when the key is wrong or something is missing.
  decoder(code, cle = "") {
    const texte = Leger.decaler(code.slice(kLongueurEntete, -2), -1);
    return code.endsWith("##") && code.startsWith(entete(texte, cle)) ? texte : null;
  },

  decaler(texte, sens) {
    const unites = new Uint16Array(texte.length);
    for (let i = 0; i < unites.length; i++) unites[i] = texte.charCodeAt(i) + sens * (1 + i % 2);
    return new TextDecoder("utf-16le").decode(unites);
  },
};

// For order numbers, challenges and keys.
const Secret = {
  coder(texte, cle = "", lettres = lettresAuHasard) {
    const complet = `${texte}##`;
    const rempli = complet + lettres(-complet.length & 15);
    const octets = enOctets(rempli);
    const blocs = new Uint8Array((octets.length + 15) & ~15);
    blocs.set(octets);
    return entete(rempli, cle) + enHexadecimal(blocParBlocAes(blocs, md5(enOctets(cle)), chiffrerBlocAes));
  },

  // Null when the key is wrong: a password can be refused without asking the server.
  decoder(code, cle = "") {
    const paires = code.slice(kLongueurEntete).match(/../g) ?? [];
    if (paires.length === 0 || paires.length % 16 !== 0) return null;
    const octets = Uint8Array.from(paires, (paire) => parseInt(paire, 16));
    const blocs = blocParBlocAes(octets, md5(enOctets(cle)), dechiffrerBlocAes);
    const rempli = new TextDecoder().decode(blocs).replace(/\0+$/, "");
    return code.startsWith(entete(rempli, cle)) ? rempli.split("##")[0] : null;
  },
};

// The documents that are sent: pure ASCII, because the server does not join characters that addresses cut into bytes.
const enAscii = (valeur) => String(valeur).replace(/[^ !#-%'-;=?-}]/gu, (c) => `&#${c.codePointAt(0)};`);

function categorie(nom, attributs = {}, ...contenu) {
  const debut = nom + Object.entries(attributs).map(([cle, valeur]) => ` ${cle}="${enAscii(valeur)}"`).join("");
  return contenu.length > 0 ? `<${debut}>${contenu.join("")}</${nom}>` : `<${debut}/>`;
}

const variable = (nom, valeur, attributs = {}) =>
  categorie(nom, { ...attributs, T: { number: 1, boolean: 2, string: 3 }[typeof valeur] }, enAscii(valeur));

// A set of weeks, in increasing order.
const semaines = (nom, numeros) => categorie(nom, { T: 8 }, `[${numeros.join(",")}]`);

// The documents that are received.
const Lecture = {
  enfants: (element, nom) => Array.from(element?.children ?? []).filter((enfant) => enfant.tagName === nom),
  enfant: (element, ...noms) => noms.reduce((e, nom) => Lecture.enfants(e, nom)[0], element),
  texte: (element, ...noms) => Lecture.enfant(element, ...noms)?.textContent ?? "",
  nombre: (element, ...noms) => Number(Lecture.texte(element, ...noms)),
  booleen: (element, ...noms) => Lecture.texte(element, ...noms) === "true",
  // "[1..3,8]" as a set.
  semaines(element, ...noms) {
    const suites = Lecture.texte(element, ...noms).match(/\d+(\.\.\d+)?/g) ?? [];
    return new Set(suites.flatMap((suite) => {
      const [premiere, derniere = premiere] = suite.split("..").map(Number);
      return Array.from({ length: derniere - premiere + 1 }, (_, i) => premiere + i);
    }));
  },
  // "05/03/2011", with or without the time.
  date(element, ...noms) {
    const [jour, mois, annee] = Lecture.texte(element, ...noms).slice(0, 10).split("/").map(Number);
    return annee ? new Date(Date.UTC(annee, mois - 1, jour)) : null;
  },
  genre: (element) => Number(element.getAttribute("G") ?? 0),
  libelle: (element) => element?.getAttribute("L") ?? "",
};

// Why a call was not answered. Its text is the server's own, when there was one.
class EchecAppel extends Error {
  constructor(cause, texte = "") {
    super(texte);
    this.cause = cause;
  }
}
const kSession = "session";  // expired: a new one may do
const kRefus = "refus";      // the server says why
const kReseau = "reseau";    // nobody answered

const kOuverture = "FonctionParametres";

// A session of the server.
class Session {
  #numero = 0;
  #ordre = 0;
  #cle = "";
  #precedent = Promise.resolve();
  #renouvellement = null;

  constructor(espace) { this.espace = espace; }

  // Opens another one after this one has expired; fails when that is not possible.
  renouveler = () => this.ouvrir();

  get authentifiee() { return this.#cle !== ""; }

  // Answers the settings and the texts of the space.
  ouvrir() { return this.echanger(kOuverture, categorie("Espace", { G: this.espace })); }

  // Everything travels under this key once the server has given it.
  authentifier(cle) { this.#cle = cle; }

  async appeler(fonction, ...contenu) {
    await this.#renouvellement;
    try {
      return await this.echanger(fonction, ...contenu);
    } catch (echec) {
      if (echec.cause !== kSession) throw echec;
    }
    this.#renouvellement ??= Promise.resolve(this.renouveler()).finally(() => { this.#renouvellement = null; });
    await this.#renouvellement;
    return this.echanger(fonction, ...contenu);
  }

  // One call at a time: the numbers of two could pass each other. Answers the root of the document.
  echanger(fonction, ...contenu) {
    const appel = this.#precedent.then(() => this.#envoyer(fonction, categorie("P", {}, ...contenu)));
    this.#precedent = appel.catch(() => {});
    return appel;
  }

  async #envoyer(fonction, document) {
    if (fonction === kOuverture) [this.#numero, this.#ordre, this.#cle] = [0, 0, ""];
    this.#ordre++;
    const ordre = Secret.coder(String(this.#ordre), this.#cle);
    const corps = new URLSearchParams({
      nomdefonction: fonction,
      session: this.#numero,
      numeroordrecommunication: ordre,
      parametre: Leger.coder(document, this.#cle),
      ...(this.#cle && { cryptage: "Leger" }),
      ...(fonction.startsWith("Saisie") && { IDSaisie: this.#ordre }),
    });
    const chemin = `/appelfonctionz${String(this.#numero).padStart(5, "0")}n${ordre}y`;
    const reponse = await fetch(chemin, { method: "POST", body: corps }).catch(() => null);
    if (!reponse?.ok) throw new EchecAppel(kReseau);
    return this.#recevoir(await reponse.text());
  }

  #recevoir(corps) {
    const [, numero, ordre, code] = /^(\d+)##(.*?)&&(.*)$/s.exec(corps) ?? [];
    if (code === undefined) throw new EchecAppel(kSession);
    if (numero === "0") throw Session.#echec(Session.#lire(Leger.decoder(code)));
    const texte = Leger.decoder(code, this.#cle);
    if (texte === null) throw new EchecAppel(kSession);
    this.#numero = Number(numero);
    this.#ordre = Math.max(this.#ordre, Number(Secret.decoder(ordre, this.#cle)));
    return Session.#lire(texte);
  }

  static #lire(texte) {
    return texte ? new DOMParser().parseFromString(texte, "text/xml").documentElement : null;
  }

  static #echec(document) {
    const erreur = Lecture.enfant(document, "Erreur");
    const genre = erreur ? Lecture.genre(erreur) : 0;
    const texte = Lecture.texte(erreur, "Message") || Lecture.texte(erreur, "Titre");
    return new EchecAppel(genre >= 10 && genre < 20 ? kSession : kRefus, texte);
  }
}

// The school year: weeks count from 1, columns are the working days of a week, places the slots of a day, both from 0.
const kJour = 24 * 3600 * 1000;

class Annee {
  // `noms`: those of days, from Monday, and of months, in full and short.
  constructor(general, noms) {
    this.noms = noms;
    const liste = (nom) => Lecture.texte(general, nom).split("!!");
    this.aujourdhui = Lecture.date(general, "Jour");
    this.premiereDate = Lecture.date(general, "PremiereDate");
    const jours = (Lecture.date(general, "DerniereDate") - this.premiereDate) / kJour + 1;
    this.nombreSemaines = Math.min(52, Math.ceil(jours / 7));
    this.joursOuvres = [...Lecture.semaines(general, "JoursOuvres")];
    this.joursFeries = Lecture.texte(general, "JoursFeries");
    this.placesParJour = Lecture.nombre(general, "PlacesParJour");
    this.placesParHeure = Lecture.nombre(general, "PlacesParHeure");
    this.nonPlace = Lecture.nombre(general, "NonPlace");
    this.reperes = liste("LibelleHeures");
    this.debuts = liste("LibelleHeuresDebut");
    this.fins = liste("LibelleHeuresFin");
  }

  // After its last working day, the next one.
  get semaineCourante() {
    const jours = (this.aujourdhui - this.premiereDate) / kJour + 7 - this.joursOuvres.at(-1);
    const semaine = Math.floor(jours / 7) + 1;
    return Math.min(Math.max(semaine, 1), this.nombreSemaines);
  }

  date(semaine, colonne) {
    return new Date(this.premiereDate.getTime() + ((semaine - 1) * 7 + this.joursOuvres[colonne] - 1) * kJour);
  }
  colonne(place) { return Math.floor(place / this.placesParJour); }
  estAujourdhui(date) { return date.getTime() === this.aujourdhui.getTime(); }
  estFerie(date) { return this.joursFeries[(date - this.premiereDate) / kJour] === "1"; }

  // From the beginning of a place to the end of another.
  heures(place, placeFin) {
    return `${this.debuts[place % this.placesParJour]} – ${this.fins[placeFin % this.placesParJour]}`;
  }

  // "jour n mois" is "lundi 28 décembre", "jourC n moisC" is "lun. 28 déc.".
  ecrire(date, modele) {
    const jour = (date.getUTCDay() + 6) % 7;
    const mois = date.getUTCMonth();
    const mots = {
      jour: this.noms.jours[jour],
      jourC: this.noms.joursCourts[jour],
      n: date.getUTCDate(),
      mois: this.noms.mois[mois],
      moisC: this.noms.moisCourts[mois],
    };
    return modele.replace(/\w+/g, (mot) => mots[mot]);
  }
  ecrireJour(date) { return this.ecrire(date, "jour n mois"); }

  // "du 26 au 30 septembre", "du 28 sept. au 2 octobre".
  ecrireSemaine(semaine, du, au) {
    const [premier, dernier] = [0, this.joursOuvres.length - 1].map((colonne) => this.date(semaine, colonne));
    const memeMois = premier.getUTCMonth() === dernier.getUTCMonth();
    const debut = this.ecrire(premier, memeMois ? "n" : "n moisC");
    return `${du} ${debut} ${au} ${this.ecrire(dernier, "n mois")}`;
  }
}

// The content of a course by the number that the answers give it.
const Contenu = {
  matiere: 0,
  enseignants: 1,
  salles: 3,
  ponderation: 4,
  memo: 5,
  seance: 6,
  typologie: 7,
  site: 10,
  programme: 11,
  groupes: 12,
  promotions: 13,
  td: 14,
  options: 15,
};

// "Dupont#N#12#P#true[+]Durand#N#13#P#false": names, with the Ident of those whose timetable may be opened.
function lireElements(texte) {
  return texte.split("[+]").filter(Boolean).map((element) => {
    const [nom, suite = ""] = element.split("#N#");
    const [ident, publie] = suite.split("#P#");
    // "<L1 Droit> L1 Droit TD2": groups come behind their class, also when their name tells it.
    return { nom: nom.replace(/^<(.+)> (?=\1)/, ""), ident: publie === "true" ? Number(ident) : 0 };
  });
}

const kSansCouleur = "#D9E9EC";

// The courses of an answer, as far as they can be shown: in the list of a week those that overlap follow the box that
// stands for them, which tells nothing more.
function lireCours(listeCours, annee) {
  const genres = Lecture.enfants(listeCours, "Contenu").map(Lecture.genre);
  return Lecture.enfants(listeCours, "Cours").map((element) => {
    // Only the last field may hold the separator.
    const [position, demande, , nombre, , fond, , , ...reste] = Lecture.libelle(element).split("|");
    const [place, duree] = position.split(">").map(Number);
    const textes = reste.join("|").split("?!");
    const contenus = demande === "true" ? { [Contenu.matiere]: textes[0] }
      : Object.fromEntries(genres.map((genre, i) => [genre, textes[i] ?? ""]));
    const debut = place % annee.placesParJour;
    return {
      ident: Number(element.getAttribute("N")),
      semaine: Lecture.genre(element),
      nombre: Number(nombre),
      fond: /^#[0-9A-F]{6}$/i.test(fond) ? fond : kSansCouleur,
      contenus,
      colonne: place < annee.nonPlace ? annee.colonne(place) : null,
      debut,
      fin: debut + duree,
    };
  }).filter((cours) => cours.nombre === 1);
}

// Courses of a day, by groups of those that overlap; in a group each list holds courses that follow one another.
function regrouper(cours) {
  const groupes = [];
  for (const seance of [...cours].sort((a, b) => a.debut - b.debut || b.fin - a.fin)) {
    let groupe = groupes.at(-1);
    if (!groupe || seance.debut >= groupe.fin) {
      groupe = { debut: seance.debut, fin: seance.fin, listes: [] };
      groupes.push(groupe);
    }
    groupe.fin = Math.max(groupe.fin, seance.fin);
    const liste = groupe.listes.find((precedents) => precedents.at(-1).fin <= seance.debut);
    if (liste) liste.push(seance);
    else groupe.listes.push([seance]);
  }
  return groupes;
}

// Colours as "#RRGGBB".
const composantes = (couleur) => [1, 3, 5].map((i) => parseInt(couleur.slice(i, i + 2), 16));

function luminance(couleur) {
  const [r, v, b] = composantes(couleur).map((c) => (c <= 10 ? c / 3294.6 : ((c / 255 + 0.055) / 1.055) ** 2.4));
  return 0.2126 * r + 0.7152 * v + 0.0722 * b;
}

function contraste(a, b) {
  const [sombre, claire] = [luminance(a), luminance(b)].sort((x, y) => x - y);
  return (claire + 0.05) / (sombre + 0.05);
}

// The text colour itself where it can be read on that ground, else black or white.
function encreLisible(encre, fond) {
  if (contraste(encre, fond) >= 4.5) return encre;
  return contraste("#000000", fond) >= contraste("#FFFFFF", fond) ? "#000000" : "#FFFFFF";
}

// Part of the colour on white.
const eclaircir = (couleur, part) =>
  `#${composantes(couleur).map((c) => Math.round(255 - (255 - c) * part).toString(16).padStart(2, "0")).join("")}`;
