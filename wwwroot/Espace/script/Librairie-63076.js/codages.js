"use strict";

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
