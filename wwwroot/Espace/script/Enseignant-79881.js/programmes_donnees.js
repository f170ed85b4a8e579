"use strict";

// A teacher's programmes and documents as they are read, and the entry that turns one state of them into another.
//
// A programme is { ident, nom, services, contenus }, a content { ident, nom, description, seances, documents }, with
// the Idents of its documents. A document is { ident, nom, url }, and has a `fichier` until that is uploaded.

const kSeancesAuDebut = 1; // of a new content
const kPremierNouveau = 4_000_000_000; // Idents of what the base does not know yet
let GProchainNouveau = kPremierNouveau;
const nouvelIdent = () => GProchainNouveau++;
const estNouveau = ({ ident }) => ident >= kPremierNouveau;
const parIdent = (elements, voulu) => elements.find(({ ident }) => ident === voulu);

// The main server takes names for the same in whatever letter case, and none twice.
const { compare: comparerCommeServeur } = new Intl.Collator("fr", { sensitivity: "accent" });
const homonyme = (elements, nom) => elements.find((element) => comparerCommeServeur(element.nom, nom) === 0);
function nomLibre(elements, nommer) {
  for (let rang = 1; ; rang++) if (!homonyme(elements, nommer(rang))) return nommer(rang);
}

// A subject that is taught to some students by some teachers.
function creerService(matiere, professeurs, publics) {
  const ressources = enOrdre(new Set([...professeurs, ...publics].map(({ ident }) => ident)));
  return { cle: `${matiere.ident}:${ressources}`, matiere, professeurs, publics };
}

async function lireProgrammesEtDocuments(app) {
  const reponse = await app.session.appeler("PageProgramme", sousOnglet(Onglet.programmes));
  const articles = (parent, nom) => Lecture.enfants(parent, nom).map(Lecture.article);
  const nomme = (element) => ({ ident: Lecture.ident(element), nom: Lecture.libelle(element) });
  const lireService = (service) => ({
    ident: Lecture.ident(service),
    ...creerService(articles(service, "Matiere")[0], articles(service, "Professeur"), articles(service, "Public")),
  });
  const lireContenu = (contenu) => ({
    ...nomme(contenu),
    description: Lecture.texte(contenu, "Descriptif"),
    seances: Lecture.nombre(contenu, "NbrSeances"),
    documents: Lecture.enfants(contenu, "DocumentJoint").map(Lecture.ident),
  });
  const parOrdre = (a, b) => Lecture.nombre(a, "Ordre") - Lecture.nombre(b, "Ordre");
  return {
    programmes: Lecture.liste(reponse, "ListeProgrammes", "Programme").map((programme) => ({
      ...nomme(programme),
      services: Lecture.enfants(programme, "Service").map(lireService),
      contenus: Lecture.enfants(programme, "Contenu").sort(parOrdre).map(lireContenu),
    })),
    documents: Lecture.liste(reponse, "ListeDocumentJoints", "DocumentJoint").map((document) => ({
      ...nomme(document),
      url: Lecture.texte(document, "Url"),
    })),
  };
}

// What he teaches in the year, each with the number of its sessions. One form of the timetable names all who attend but
// the groups, another one the groups.
async function lireServices(app) {
  const lire = async (forme) =>
    lireCours(
      Lecture.enfant(
        await app.session.appeler(
          "PageProgramme",
          sousOnglet(Onglet.programmes),
          variables({ GenrePeriodeKRT: 2, GenreAffichageKRT: forme }),
          semaines("Domaine", app.annee.semaines),
        ),
        "ListeCours",
      ),
      app.annee,
    );
  const seanceDe = ({ ident, semaine }) => `${ident}-${semaine}`;
  const groupes = new Map((await lire(1)).map((seance) => [seanceDe(seance), seance.contenus[Contenu.groupes]]));
  const services = new Map();
  for (const seance of (await lire(3)).filter(({ colonne }) => colonne !== null)) {
    const contenus = { ...seance.contenus, [Contenu.groupes]: groupes.get(seanceDe(seance)) };
    const [matiere] = lireElements(contenus[Contenu.matiere]);
    if (!matiere) continue;
    const publics = kContenusDuPublic.flatMap((contenu) => lireElements(contenus[contenu]));
    const service = creerService(matiere, lireElements(contenus[Contenu.enseignants]), publics);
    services.set(service.cle, { ...service, seances: (services.get(service.cle)?.seances ?? 0) + 1 });
  }
  return [...services.values()];
}

// What an element has before anything was written in it.
const kVide = { nom: "", description: "", services: [], contenus: [], documents: [] };

// Equal for elements that say the same.
const empreinte = ({ nom, description = "", seances, fichier, services = [], documents = [], contenus = [] }) =>
  JSON.stringify([
    [nom, description, seances, fichier !== undefined],
    services.map(({ cle }) => cle).sort(),
    [...documents].sort(),
    contenus.map(empreinte),
  ]);

// True also when one of them cannot be read: then its name has to do.
async function aCeContenu(url, fichier) {
  try {
    const reponse = await fetch(url);
    return !reponse.ok || (await reponse.text()) === (await fichier.text());
  } catch {
    return true;
  }
}

// What differs between what the server has and what is wanted. An entry names nothing else.
class ChangementsProgrammes {
  constructor(avant, apres) {
    Object.assign(this, { avant, apres });
    const disparus = (liste) => avant[liste].filter(({ ident }) => !parIdent(apres[liste], ident));
    this.programmesSupprimes = disparus("programmes");
    this.documentsSupprimes = disparus("documents");
    this.envoyes = apres.documents.filter(({ fichier }) => fichier);
    this.changes = apres.programmes.filter((programme) => {
      const ancien = parIdent(avant.programmes, programme.ident);
      return !ancien || empreinte(ancien) !== empreinte(programme);
    });
  }

  get nombre() {
    return [this.programmesSupprimes, this.documentsSupprimes, this.envoyes, this.changes].flat().length;
  }

  #nouveauxDe(page) {
    return page.documents.filter(({ ident }) => !parIdent(this.avant.documents, ident));
  }

  // Whether the documents that are new on that page hold what was sent under their names: another page may have saved
  // another "image.jpg".
  async ontLeursFichiers(page) {
    const nouveaux = this.#nouveauxDe(page);
    const comparer = ({ nom, fichier }) => {
      const recu = homonyme(nouveaux, nom);
      return !recu || aCeContenu(recu.url, fichier);
    };
    return (await Promise.all(this.envoyes.filter(estNouveau).map(comparer))).every(Boolean);
  }

  // Whether that page says all of it, whatever else. No page tells which bytes a document has that was there before.
  sontDans(page, appliquee) {
    return this.identsDans(page, appliquee) !== null;
  }

  // The Idents that it gives to what is here, by those of here; or null when it does not say all of it.
  identsDans(page, appliquee) {
    const { avant, apres } = this;
    const nouveaux = this.#nouveauxDe(page);
    const ici = {
      programmes: structuredClone(apres.programmes),
      documents: apres.documents.map(({ fichier, ...document }) => document),
    };
    const elements = elementsDe(ici);
    const anciens = elements.map(({ ident }) => ident);
    const toutEstLa =
      this.envoyes.every((envoye) => (estNouveau(envoye) ? homonyme(nouveaux, envoye.nom) : appliquee)) &&
      new Reprise(avant, ici, page).aRelire.length === 0 &&
      new ChangementsProgrammes(page, ici).nombre === 0;
    return toutEstLa ? new Map(elements.map(({ ident }, rang) => [anciens[rang], ident])) : null;
  }

  ecrire() {
    const supprimer = (nom, elements) => elements.map(({ ident }) => categorie(nom, { E: kSupprime, N: ident }));
    const envoyer = (document) =>
      categorie("DocumentJoint", { ...this.#attributs(document, this.avant.documents), I: document.ident });
    // A service that goes from one programme to another leaves first.
    const anciens = this.changes.filter((programme) => !estNouveau(programme));
    const liberer = ({ ident, services }) =>
      categorie(
        "Programme",
        { N: ident },
        supprimer(
          "Service",
          parIdent(this.avant.programmes, ident).services.filter(
            (ancien) => !services.some(({ cle }) => cle === ancien.cle),
          ),
        ),
      );
    return [
      categorie(
        "ListeDocumentJoints",
        {},
        this.envoyes.map(envoyer),
        supprimer("DocumentJoint", this.documentsSupprimes),
      ),
      categorie(
        "ListeProgrammes",
        {},
        supprimer("Programme", this.programmesSupprimes),
        anciens.map(liberer),
        this.changes.map((programme) => this.#ecrireProgramme(programme, supprimer)),
      ),
    ];
  }

  // That element, and its name if it is new.
  #attributs({ ident, nom }, anciens) {
    const ancien = parIdent(anciens, ident);
    return { E: ancien ? kModifie : kCree, N: ident, L: nom === ancien?.nom ? undefined : nom };
  }

  #ecrireProgramme(programme, supprimer) {
    const { services, contenus } = parIdent(this.avant.programmes, programme.ident) ?? kVide;
    const nommees = (nom, articles) => articles.map(({ ident }) => categorie(nom, { N: ident }));
    const associer = ({ matiere, professeurs, publics }) =>
      categorie(
        "Service",
        { E: kCree },
        nommees("Matiere", [matiere]),
        nommees("Professeur", professeurs),
        nommees("Public", publics),
      );
    return categorie(
      "Programme",
      this.#attributs(programme, this.avant.programmes),
      programme.services.filter((service) => !services.some(({ cle }) => cle === service.cle)).map(associer),
      supprimer(
        "Contenu",
        contenus.filter(({ ident }) => !parIdent(programme.contenus, ident)),
      ),
      programme.contenus.map((contenu, rang) => this.#ecrireContenu(contenu, rang, contenus)),
    );
  }

  #ecrireContenu(contenu, rang, contenus) {
    const ancien = parIdent(contenus, contenu.ident) ?? kVide;
    const siChange = (champ) => (contenu[champ] === ancien[champ] ? undefined : contenu[champ]);
    const joindre = (E, idents, sauf) =>
      idents.filter((N) => !sauf.includes(N)).map((N) => categorie("DocumentJoint", { E, N }));
    const attributs = this.#attributs(contenu, contenus);
    const parties = [
      variables({
        Descriptif: siChange("description"),
        NbrSeances: siChange("seances"),
        Ordre: estNouveau(contenu) || contenu.deplace ? rang + 1 : undefined,
      }),
      joindre(kSupprime, ancien.documents, contenu.documents),
      joindre(kCree, contenu.documents, ancien.documents),
    ].flat();
    return (attributs.L !== undefined || parties.length > 0) && categorie("Contenu", attributs, parties);
  }
}
