"use strict";

// A teacher's programmes and documents as they are read, and the entry that turns one state of them into another.
//
// A programme is { ident, nom, services, contenus }, a content { ident, nom, description, seances, documents }, with
// the Idents of its documents. A document is { ident, nom, url }, and has a `fichier` until that is uploaded.

const kPremierNouveau = 4_000_000_000; // Idents of what the base does not know yet
const estNouveau = ({ ident }) => ident >= kPremierNouveau;
const parIdent = (elements, voulu) => elements.find(({ ident }) => ident === voulu);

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

// Equal for programmes that say the same, whatever Idents their contents and documents have.
function empreinte({ nom, services, contenus }, documents) {
  const nomsDesDocuments = (idents) => idents.map((ident) => parIdent(documents, ident)?.nom).sort();
  return JSON.stringify([
    nom.trim(),
    services.map(({ cle }) => cle).sort(),
    contenus.map((contenu) => [
      contenu.nom.trim(),
      contenu.description.trim(),
      contenu.seances,
      nomsDesDocuments(contenu.documents),
    ]),
  ]);
}

// What differs between what the server had and what is wanted.
class ChangementsProgrammes {
  constructor(avant, apres) {
    Object.assign(this, { avant, apres });
    const disparus = (liste) => avant[liste].filter(({ ident }) => !parIdent(apres[liste], ident));
    this.programmesSupprimes = disparus("programmes");
    this.documentsSupprimes = disparus("documents");
    this.envoyes = apres.documents.filter(({ fichier }) => fichier);
    this.changes = apres.programmes.filter(
      (programme) =>
        estNouveau(programme) ||
        empreinte(programme, apres.documents) !==
          empreinte(parIdent(avant.programmes, programme.ident), avant.documents),
    );
  }

  get nombre() {
    return [this.programmesSupprimes, this.documentsSupprimes, this.envoyes, this.changes].flat().length;
  }

  // No page tells which bytes a document has that was there before.
  sontDans({ programmes, documents }, appliquee) {
    const empreintes = programmes.map((programme) => empreinte(programme, documents));
    return (
      this.changes.every((programme) => empreintes.includes(empreinte(programme, this.apres.documents))) &&
      this.envoyes.every(
        (envoye) => (estNouveau(envoye) || appliquee) && documents.some(({ nom }) => nom === envoye.nom),
      ) &&
      !this.programmesSupprimes.some(({ ident }) => parIdent(programmes, ident)) &&
      !this.documentsSupprimes.some(({ ident }) => parIdent(documents, ident))
    );
  }

  ecrire() {
    const supprimer = (nom, elements) => elements.map(({ ident }) => categorie(nom, { E: kSupprime, N: ident }));
    const envoyer = (document) => categorie("DocumentJoint", { ...this.#attributs(document), I: document.ident });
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

  #attributs(element) {
    return { E: estNouveau(element) ? kCree : kModifie, N: element.ident, L: element.nom.trim() };
  }

  #ecrireProgramme(programme, supprimer) {
    const { services, contenus } = parIdent(this.avant.programmes, programme.ident) ?? { services: [], contenus: [] };
    const nommees = (nom, articles) => articles.map(({ ident }) => categorie(nom, { N: ident }));
    const associer = ({ matiere, professeurs, publics }) =>
      categorie(
        "Service",
        { E: kCree },
        nommees("Matiere", [matiere]),
        nommees("Professeur", professeurs),
        nommees("Public", publics),
      );
    const ecrireContenu = (contenu, rang) => {
      const joints = parIdent(contenus, contenu.ident)?.documents ?? [];
      const joindre = (E, idents, sauf) =>
        idents.filter((N) => !sauf.includes(N)).map((N) => categorie("DocumentJoint", { E, N }));
      return categorie(
        "Contenu",
        this.#attributs(contenu),
        variables({ Descriptif: contenu.description.trim(), NbrSeances: contenu.seances, Ordre: rang + 1 }),
        joindre(kSupprime, joints, contenu.documents),
        joindre(kCree, contenu.documents, joints),
      );
    };
    return categorie(
      "Programme",
      this.#attributs(programme),
      programme.services.filter((service) => !services.some(({ cle }) => cle === service.cle)).map(associer),
      supprimer(
        "Contenu",
        contenus.filter(({ ident }) => !parIdent(programme.contenus, ident)),
      ),
      programme.contenus.map(ecrireContenu),
    );
  }
}
