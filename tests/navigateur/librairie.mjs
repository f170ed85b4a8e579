// The codings and the calls of the browser client, against a session written down byte by byte.
import assert from "node:assert/strict";
import { webcrypto as crypto } from "node:crypto";
import { readdirSync, readFileSync, statSync } from "node:fs";
import { test } from "node:test";
import vm from "node:vm";

const dossier = new URL("../../wwwroot/Espace/script/Librairie-63076.js/", import.meta.url);
const source = readdirSync(dossier)
  .sort()
  .map((nom) => readFileSync(new URL(nom, dossier), "utf8"))
  .join("");

// The script as a browser runs it, with another network and another reader of documents.
function charger(reseau = {}) {
  const navigateur = { crypto, AbortController, TextEncoder, TextDecoder, URLSearchParams, setTimeout, clearTimeout };
  const contexte = vm.createContext({ ...navigateur, ...reseau });
  return vm.runInContext(
    `${source}; ({ Leger, Secret, Session, Lecture, categorie, variable,
    enTexte, semaines, md5, enHexadecimal, enOctets, Annee, lireCours, nomsDe, parNom, regrouper, contraste,
    encreLisible, palir, kReglages })`,
    contexte,
  );
}
const { Leger, Secret, Lecture, categorie, variable, semaines, md5, enHexadecimal, enOctets, ...modele } = charger();
const remplir = (lettres) => (nombre) => lettres.slice(0, nombre);

const kMotDePasse = "Kd7vRt3MxPq8";
const kDefi = "f3Kq9ZtB1mXw7Rsd";
const kCle = "Zk4Lq8Ws2Xc6Vb0N";

test("digests", () => {
  assert.equal(enHexadecimal(md5(enOctets(kMotDePasse))), "7022324A8A5D9B0C6F625318CA79C2DF");
  assert.equal(enHexadecimal(md5(enOctets(""))), "D41D8CD98F00B204E9800998ECF8427E");
  for (const longueur of [55, 56, 63, 64, 65]) {
    // around the end of a block
    const texte = "a".repeat(longueur);
    assert.notEqual(Leger.decoder(Leger.coder(texte)), null);
  }
  assert.equal(enHexadecimal(md5(enOctets("1234567890".repeat(8)))), "57EDF4A22BE3C955AC49DA2E2107B67A");
});

test("documents", () => {
  const document = categorie("P", {}, categorie("Espace", { G: 0 }));
  const code = "1E8D0CE50C9AB4A0E418B4E5865077650000000022=R?>Fuqcdg!I>$1$0@=1Q@##";
  assert.equal(Leger.coder(document), code);
  assert.equal(Leger.decoder(code), document);
  assert.equal(Leger.decoder(code, "autre clé"), null);
  assert.equal(Leger.decoder(""), null);
  const semaine = categorie(
    "P",
    {},
    categorie("RessourceInternet", { G: 0, N: 4711 }),
    variable("GenrePeriodeKRT", 1),
    variable("NumeroSemaine", 10),
  );
  assert.equal(
    Leger.coder(semaine, kCle),
    'D3273F90CAF9D6644E0B83EE29293FFA0000000123=R?>SgtupwsefKovftogu"H?#2#"O?#6832$0@=IfpsgQgskpffMSV!V>$2$?3=1HgotfRftjqegLTU@=PvoftpUfobkog!V>$2$?31>0PvoftpUfobkog?>0R?##',
  );
});

test("pasted text", () => {
  const { enTexte } = modele;
  assert.equal(enTexte(" Un\vDeux\u2028Trois\n"), "Un\nDeux\nTrois");
  assert.equal(enTexte("Le\vsujet", " "), "Le sujet");
  assert.equal(enTexte("\0a\x02\t\x1F\uFFFFé😀\uD83D!"), "a\té😀!");
});

test("order numbers, challenges and keys", () => {
  assert.equal(
    Secret.coder("1", "", remplir("ABCDEFHJKMNPQRST")),
    "150B3DBDAD5ED7CE0669B78777F2BB7A0000000016F37BE5B577EA26179B1A9C001B28ECE0",
  );
  assert.equal(
    Secret.coder("5", kCle, remplir("ABCDEFHJKMNPQRST")),
    "659A907C0E14B2FF39603B11A044E7E5000000001618DB203D5554F838092E482FE0A08793",
  );
  const recu =
    "F1B63107E00AE44007E1C1FE234F728D0000000032CDDB3C284FEDC884E7FBF122F7053F58A3E6AB1862D19166756B6DA625C64FBF";
  assert.equal(Secret.decoder(recu, kMotDePasse), kDefi);
  assert.equal(Secret.decoder(recu, "faux"), null);
  assert.equal(
    Secret.coder(kDefi, kMotDePasse, remplir("TSRQPNMKJHFEDC")),
    "48547A0F28BD84D6C5F3BF331D6464750000000032CDDB3C284FEDC884E7FBF122F7053F58175B4E169BB47D0C7E287DD363A08E25",
  );
  assert.equal(
    Secret.decoder(
      "ED74DC851B0436DA4861F6D76A95BF3E0000000032D020B832965E51B496A9D575437C0542A3E6AB1862D19166756B6DA625C64FBF",
      kMotDePasse,
    ),
    kCle,
  );
  for (const texte of ["", "14 caractères!", "é".repeat(20), "a".repeat(14)]) {
    assert.equal(Secret.decoder(Secret.coder(texte, "clé"), "clé"), texte);
  }
});

test("texts travel as ASCII", () => {
  assert.equal(
    variable("Nom", 'Zoé "~" <&> 😀##', { G: 1 }),
    '<Nom G="1" T="3">Zo&#233; &#34;&#126;&#34; &#60;&#38;&#62; &#128512;&#35;&#35;</Nom>',
  );
  assert.equal(semaines("Domaine", [1, 2, 9]), '<Domaine T="8">[1,2,9]</Domaine>');
});

test("values of answers", () => {
  const racine = {
    children: [
      { tagName: "D", textContent: "[1..3,8]" },
      { tagName: "R", textContent: "01101" },
      { tagName: "J", textContent: "05/03/2011 14:07:09" },
    ],
  };
  assert.deepEqual([...Lecture.semaines(racine, "D")], [1, 2, 3, 8]);
  assert.deepEqual([...Lecture.semaines(racine, "R")], [2, 3, 5]);
  assert.equal(Lecture.date(racine, "J").toISOString().slice(0, 10), "2011-03-05");
  assert.equal(Lecture.texte(racine, "Absent", "Dessous"), "");
});

const element = (tagName, attributs, ...children) => ({
  tagName,
  children,
  getAttribute: (nom) => attributs[nom] ?? null,
});
const annee = (jour, calendaire = true) =>
  new modele.Annee(
    {
      children: Object.entries({
        Jour: jour,
        PremiereDate: "12/10/2026",
        DerniereDate: "10/10/2027",
        JoursOuvres: "[1..5]",
        PlacesParJour: "20",
        PlacesParHeure: "2",
        NonPlace: "140",
      }).map(([tagName, textContent]) => ({ tagName, textContent })),
    },
    {
      jours: [],
      joursCourts: [],
      mois: ["janvier", ..."fmamjjas", "octobre"],
      moisCourts: [..."jfmamjjason", "déc."],
    },
    calendaire,
  );

test("weeks of the year", () => {
  const semaines = ["12/10/2026", "25/12/2026", "26/12/2026", "28/12/2026", "01/10/2026", "01/12/2027"];
  assert.deepEqual(
    semaines.map((jour) => annee(jour).semaineCourante),
    [1, 11, 12, 12, 1, 52],
  );
  assert.equal(annee("12/10/2026").ecrireSemaine(12, "du", "au"), "du 28 déc. au 1er janvier");
  assert.equal(annee("12/10/2026").ecrireSemaine(1, "du", "au"), "du 12 au 16 octobre");
  // Next year's base is not there yet.
  assert.equal(annee("30/08/2027").ecrireSemaine(1, "du", "au"), "du 12 au 16 o 2026");
  assert.equal(annee("30/08/2027").ecrireSemaine(12, "du", "au"), "du 28 déc. au 1er janvier");
});

test("numbers of weeks", () => {
  const numeros = (calendaire) => [1, 12, 13, 52].map((semaine) => annee("12/10/2026", calendaire).numero(semaine));
  assert.deepEqual(numeros(true), [42, 53, 1, 40]);
  assert.deepEqual(numeros(false), [1, 12, 13, 52]);
});

test("a group is told before its class, since the end of a line is cut off", () => {
  for (const [contenu, ecrit, lu] of [
    [14, "<L1 Droit> TD1#N#5#P#true[+]<L2 Droit> TD1#N#6#P#false", "TD1 <L1 Droit>, TD1 <L2 Droit>"],
    [14, "<L1 Droit> L1 Droit TD1#N#5#P#true", "L1 Droit TD1"],
    [15, "<L1 Droit> Latin#N#7#P#true", "Latin <L1 Droit>"],
    [12, "<Langues> Latin#N#8#P#true", "<Langues> Latin"], // as somebody has named it
    [5, "<<Examen>> sans notes", "<<Examen>> sans notes"],
  ]) {
    assert.equal(modele.nomsDe({ contenus: { [contenu]: ecrit } }, contenu), lu);
  }
});

test("courses of a week", () => {
  const liste = element(
    "ListeCours",
    {},
    element("Contenu", { G: 0 }),
    element("Contenu", { G: 1 }),
    element("Contenu", { G: 5 }),
    element("Cours", {
      G: 10,
      N: 812,
      L: "26>4|false|2|1|false|#FFE0A0|#000000|false|Anglais#N#31?!Dupont#N#7#P#true?!a|b",
    }),
    element("Cours", { G: 10, N: 0, L: "40>6|false|2|2|false|#99FFFF|#000000|false|de 08h00 à 11h00" }),
    element("Cours", { G: 10, N: 9, L: "140>2|true|3|1|false|#FF0000|#000000|false|Demande du 01/02/26" }),
  );
  const [cours, demande, ...autres] = modele.lireCours(liste, annee("12/10/2026"));
  assert.equal(autres.length, 0); // the box of several courses is not one of them
  assert.deepEqual(
    { ...cours, contenus: { ...cours.contenus } },
    {
      ident: 812,
      demande: false,
      appel: false,
      semaine: 10,
      nombre: 1,
      fond: "#FFE0A0",
      colonne: 1,
      debut: 6,
      fin: 10,
      contenus: { 0: "Anglais#N#31", 1: "Dupont#N#7#P#true", 5: "a|b" },
    },
  );
  assert.deepEqual([demande.colonne, demande.contenus[0]], [null, "Demande du 01/02/26"]);
});

test("names stand in the order of their numbers", () => {
  const noms = ["Amphi 10", "amphi 2", "Zoologie", "Éthologie"].map((nom) => ({ nom }));
  assert.deepEqual(
    noms.sort(modele.parNom).map(({ nom }) => nom),
    ["amphi 2", "Amphi 10", "Éthologie", "Zoologie"],
  );
});

test("courses that overlap stand beside each other", () => {
  const cours = (debut, fin) => ({ debut, fin });
  const groupes = modele.regrouper([cours(8, 10), cours(2, 6), cours(0, 4), cours(4, 6), cours(6, 8)]);
  assert.deepEqual(
    [...groupes].map(({ debut, fin, listes }) => `${debut}-${fin} ${listes.map((liste) => liste.length)}`),
    ["0-6 2,1", "6-8 1", "8-10 1"],
  );
});

test("texts can be read on every colour", () => {
  assert.equal(modele.contraste("#000000", "#FFFFFF"), 21);
  for (let i = 0; i < 4096; i++) {
    const fond = `#${i.toString(16).padStart(3, "0").replace(/./g, "$&$&")}`;
    assert.ok(modele.contraste(modele.encreLisible("#777777", fond), fond) >= 4.5, fond);
    assert.ok(modele.contraste("#625F6B", modele.palir(fond, "#625F6B")) >= 4.5, fond);
  }
});

class DOMParser {
  // enough to know the answers apart
  parseFromString(texte) {
    const genre = /G="(\d+)"/.exec(texte)?.[1];
    const erreur = { tagName: "Erreur", children: [], getAttribute: () => genre };
    return { documentElement: { texte, children: genre ? [erreur] : [] } };
  }
}

// A server that answers each call with the next of these bodies and keeps what it got.
function jouer(...reponses) {
  const appels = [];
  const fetch = async (chemin, { body }) => {
    appels.push({ chemin, ...Object.fromEntries(body) });
    await new Promise(setImmediate);
    return new Response(reponses.shift());
  };
  return { appels, Session: charger({ fetch, DOMParser }).Session };
}
const repondre = (session, ordre, texte, cle = "") =>
  `${session}##${Secret.coder(String(ordre), cle)}&&${Leger.coder(texte, cle)}`;
const erreur = (genre) => `0##0&&${Leger.coder(`<ErreurReponse><Erreur G="${genre}"/></ErreurReponse>`)}`;

test("calls carry session and order", async () => {
  const { appels, Session } = jouer(repondre(2, 1, "<A/>"), repondre(2, 7, "<B/>"), repondre(2, 9, "<C&&##/>", kCle));
  const session = new Session(0);
  assert.equal((await session.ouvrir()).texte, "<A/>");
  await session.appeler("Deux");
  session.authentifier(kCle);
  assert.equal((await session.appeler("Trois")).texte, "<C&&##/>");

  const [premier, deuxieme, troisieme] = appels;
  assert.match(premier.chemin, /^\/appelfonctionz00000n[0-9A-F]{74}y$/);
  assert.equal(premier.nomdefonction, "FonctionParametres");
  assert.equal(premier.cryptage, undefined);
  assert.match(deuxieme.chemin, /^\/appelfonctionz00002n/);
  assert.equal(Secret.decoder(deuxieme.numeroordrecommunication), "2");
  assert.equal(Secret.decoder(troisieme.numeroordrecommunication, kCle), "8");
  assert.equal(Leger.decoder(troisieme.parametre, kCle), "<P/>");
  assert.match(premier.visite, /^[A-Z]{20}$/);
  assert.equal(deuxieme.visite, premier.visite);
});

test("an expired session is renewed once for all calls that wait", async () => {
  const { appels, Session } = jouer(
    repondre(2, 1, "<P/>"),
    erreur(11),
    erreur(11),
    repondre(3, 1, "<P/>"),
    repondre(3, 2, "<A/>"),
    repondre(3, 3, "<B/>"),
  );
  const session = new Session(1);
  await session.ouvrir();
  const reponses = await Promise.all([session.appeler("A"), session.appeler("B")]);
  assert.deepEqual(
    reponses.map((reponse) => reponse.texte),
    ["<A/>", "<B/>"],
  );
  assert.deepEqual(
    appels.map((appel) => `${appel.session} ${appel.nomdefonction}`),
    ["0 FonctionParametres", "2 A", "2 B", "0 FonctionParametres", "3 A", "3 B"],
  );
});

test("a full server is told apart from an expired session", async () => {
  const { appels, Session } = jouer(erreur(5));
  await assert.rejects(new Session(1).appeler("A"), { cause: "refus" });
  assert.equal(appels.length, 1);
});

test("whatever becomes of its calls, the server takes the order number of the next one", async () => {
  // a: answered; s: turned away by a suspended site; p: lost on its way there; r: its answer is lost; t: given up, and
  // the server takes the call after the next one that reaches it.
  const suites = [
    "s".repeat(20),
    "p".repeat(40),
    "pa".repeat(40),
    "ra".repeat(20),
    "prpsrpa".repeat(3),
    "aata".repeat(9),
    `${"t".repeat(14)}a`.repeat(3),
  ];
  for (const sorts of suites) {
    let [compte, sort, enRetard] = [0, "a", []];
    const servis = new Set();
    const servir = (ordre) => {
      const admis = ordre > compte && ordre < compte + 15 && !servis.has(ordre);
      servis.add(ordre);
      if (admis) compte++;
      return admis;
    };
    const fetch = async (_chemin, { body }) => {
      if (sort === "p") return Response.error();
      const cle = compte > 0 ? kCle : "";
      const ordre = Number(Secret.decoder(body.get("numeroordrecommunication"), cle));
      if (sort === "t") return enRetard.push(ordre) && Response.error();
      let texte = erreur(0);
      if (sort !== "s") texte = servir(ordre) ? repondre(2, compte, "<A/>", cle) : erreur(11);
      enRetard.splice(0).forEach(servir);
      return sort === "r" ? Response.error() : new Response(texte);
    };
    const session = new (charger({ fetch, DOMParser }).Session)(0);
    await session.ouvrir();
    session.authentifier(kCle);
    for (sort of sorts + "a".repeat(20)) {
      const cause = await session.echanger("A").then(
        () => "",
        (echec) => echec.cause,
      );
      assert.equal(cause, { a: "", s: "refus", p: "reseau", r: "reseau", t: "reseau" }[sort], sorts);
    }
  }
});

test("in a tunnel the page gives up what it only reads, not a slow answer, nor an entry", async () => {
  let maintenant = 0;
  const reveils = new Set();
  const horloge = {
    setTimeout: (suite, duree) => {
      const reveil = { suite, date: maintenant + duree };
      reveils.add(reveil);
      return reveil;
    },
    clearTimeout: (reveil) => reveils.delete(reveil),
  };
  const passer = async (secondes) => {
    maintenant += secondes * 1000;
    [...reveils].filter(({ date }) => date <= maintenant).forEach(({ suite }) => suite());
    await new Promise(setImmediate);
  };
  let liaison;
  const fetch = (_chemin, { signal }) =>
    new Promise((reprendre, abandonner) => {
      const corps = new ReadableStream({ start: (flux) => (liaison = { flux, repondre: () => reprendre(reponse) }) });
      const reponse = new Response(corps);
      const { flux } = liaison;
      signal.addEventListener("abort", () => {
        flux.error(signal.reason);
        abandonner(signal.reason);
      });
    });
  const session = new (charger({ fetch, DOMParser, ...horloge }).Session)(0);
  const ecrire = (texte) => liaison.flux.enqueue(new TextEncoder().encode(texte));
  const lire = (appel) => appel.then(({ texte }) => texte, ({ cause }) => cause);

  const perdu = lire(session.echanger("A"));
  const suivant = lire(session.echanger("B"));
  await passer(0);
  await passer(15);
  await passer(15);
  assert.equal(await perdu, "reseau");
  await passer(0);
  const reponse = repondre(2, 1, "<É/>");
  liaison.repondre();
  const silences = [20, 20, 3600, 20]; // his phone sleeps for an hour
  for (const [i, secondes] of silences.entries()) {
    await passer(secondes);
    ecrire(reponse[i]);
    await passer(0);
  }
  ecrire(reponse.slice(silences.length));
  liaison.flux.close();
  assert.equal(await suivant, "<É/>");

  const saisie = lire(session.saisir("SaisieAbsences", "x"));
  await passer(0);
  await passer(3600);
  liaison.repondre();
  await passer(3600);
  ecrire(repondre(2, 2, "<C/>"));
  liaison.flux.close();
  assert.equal(await saisie, "<C/>");
  assert.equal(reveils.size, 0);
});

// What the server sees to by itself, whatever the pages do.
const kDuServeur = `ActiverPeriodeConsultation AfficherLibelleLongSurBandeau AfficherPartition
  AfficherZonesIndisponibilites AutoriserJourFerieInvalide AvecFiltre GenreCouleurCours MotDePasse PeriodeConsultation
  PeriodeConsultation.Genre PeriodeConsultation.Semaines PeriodeConsultation.Semaines2`;
// What tells the window of these settings how they stand, and which of them may be chosen.
const kDeLeurFenetre = `ActifEditable AfficherEnseignantCivilite AfficherSalleLibelleLong Autre AvecChoixRecherche
  AvecChoixRechercheSecondaire AvecConsultationIndispos AvecIdentification AvecLibelleLongSurBandeau
  AvecZonesIndisponibilites FiltreEditable NombreAccesEspace NombreCouleurs NombreGenresEditable NombreOnglets Numero
  NumeroAffichage NumeroGenre NumeroGenreRessource PeriodeConsultation.Ressource PositionGenreEditable`;

test("pages obey all settings of the school that are theirs", () => {
  const lire = (chemin) => readFileSync(new URL(`../../${chemin}`, import.meta.url), "utf8");
  const declarations = lire("src/domaine/web/reglages_publication.cpp").matchAll(
    /(?:Nombre|Booleen|Chaine|Couleur|Traduction|ToutesLesSemaines)\("([\w.]+)"|\{"(\w+)", \w+, TypeHttp/g,
  );
  const declares = new Set([...declarations].map(([, nom, autre]) => nom ?? autre));
  const obeis = Object.keys(modele.kReglages);
  const connus = [...obeis, ...`${kDuServeur} ${kDeLeurFenetre}`.split(/\s+/)];
  assert.deepEqual(connus.sort(), [...declares].sort());

  const scripts = readdirSync(new URL("../../wwwroot/Espace/script", import.meta.url), { recursive: true })
    .filter((nom) => /\w+\.js$/.test(nom) && !nom.endsWith("reglages.js"))
    .map((nom) => `wwwroot/Espace/script/${nom}`)
    .filter((chemin) => statSync(new URL(`../../${chemin}`, import.meta.url)).isFile())
    .map(lire)
    .join("");
  assert.deepEqual(obeis.filter((nom) => !scripts.includes(`"${nom}"`)), []);
});
