"use strict";

// A teacher has more than one page open. Before an entry leaves, this one takes over what the others have written since
// it was read: so the entry names only what was changed here, and undoes nothing.

// Without what one page has taken away, with what the other has added.
function reunir(avant, ici, ailleurs, cle = (element) => element) {
  const sauf = (liste, autres) => liste.filter((element) => !autres.some((autre) => cle(autre) === cle(element)));
  return [...sauf(ailleurs, sauf(avant, ici)), ...sauf(sauf(ici, avant), ailleurs)];
}

// Line by line; those that are blank are no other's.
const reunirTextes = (...textes) =>
  reunir(...textes.map((texte) => texte.split("\n")), (ligne) => ligne.trim() || Symbol())
    .join("\n")
    .replace(/\n{3,}/g, "\n\n")
    .trim();

// In the order of `lus`. What is new or was moved here stands behind the same element as on this page.
function ranger(lus, siens) {
  siens.forEach((sien, rang) => {
    const place = lus.indexOf(sien);
    if (place >= 0 && !sien.deplace) return;
    if (place >= 0) lus.splice(place, 1);
    lus.splice(lus.indexOf(siens[rang - 1]) + 1, 0, sien);
  });
  return lus;
}

const contenusDe = ({ programmes }) => programmes.flatMap(({ contenus }) => contenus);
const elementsDe = (page) => [...page.documents, ...page.programmes, ...contenusDe(page)];
const choisir = (ancien, sien, lu) => (sien === ancien ? lu : sien);

class Reprise {
  aRelire = []; // what was changed on both pages: he has not seen yet what became of it

  // `ici` was `avant` until somebody changed it, and the server has `ailleurs` by now.
  constructor(avant, ici, ailleurs) {
    [avant, ailleurs] = structuredClone([avant, ailleurs]);
    const documents = new Map(ici.documents.map((document) => [document.ident, document]));
    ici.documents = this.#suivre(avant.documents, ici.documents, ailleurs.documents, this.#completerDocument);
    // A file that comes back has another Ident.
    for (const contenu of contenusDe(ici)) {
      contenu.documents = contenu.documents.map((ident) => documents.get(ident)?.ident);
    }
    for (const contenu of [avant, ici, ailleurs].flatMap(contenusDe)) {
      contenu.documents = contenu.documents.filter((ident) => parIdent(ici.documents, ident));
    }
    ici.programmes = this.#suivre(avant.programmes, ici.programmes, ailleurs.programmes, this.#completerProgramme);
  }

  // The elements that the server has, with what was changed here, and those that are new here.
  #suivre(anciens, siens, lus, completer) {
    // What is new on both pages is the same when it has one name, and so is what was made anew there. Not so documents
    // with a file or an address: another photo may have that name by now.
    const nouveaux = siens.filter(({ ident, fichier, url }) => !fichier && url === undefined && !parIdent(lus, ident));
    const suivis = lus.flatMap((lu) => {
      const ancien = parIdent(anciens, lu.ident);
      const sien = parIdent(siens, lu.ident) ?? (ancien ? undefined : homonyme(nouveaux, lu.nom));
      if (!sien) return this.#laisser(ancien, lu);
      completer(parIdent(anciens, sien.ident) ?? kVide, sien, lu);
      return Object.assign(sien, { ident: lu.ident });
    });
    const gardes = siens.filter(
      (sien) => suivis.includes(sien) || this.#revient(parIdent(anciens, sien.ident), sien, completer),
    );
    return ranger(suivis, gardes);
  }

  // One that this page has not, or no more: what was written there since is not deleted unseen.
  #laisser(ancien, lu) {
    if (ancien && empreinte(ancien) === empreinte(lu)) return [];
    if (ancien) this.aRelire.push(lu);
    return lu;
  }

  // One that the server has not, or no more: what was written here since comes back as new.
  #revient(ancien, sien, completer) {
    if (!ancien) return true;
    const disparu = { ...ancien, services: [], contenus: [] };
    completer(ancien, sien, disparu);
    sien.ident = nouvelIdent();
    delete sien.url; // of a document: nothing is there any more
    return empreinte(sien) !== empreinte(disparu);
  }

  #completerDocument = (ancien, document, lu) =>
    Object.assign(document, { nom: choisir(ancien.nom, document.nom, lu.nom), url: lu.url });

  #completerProgramme = (ancien, programme, lu) =>
    Object.assign(programme, {
      nom: choisir(ancien.nom, programme.nom, lu.nom),
      services: reunir(ancien.services, programme.services, lu.services, ({ cle }) => cle),
      contenus: this.#suivre(ancien.contenus, programme.contenus, lu.contenus, this.#completerContenu),
    });

  #completerContenu = (ancien, contenu, lu) => {
    const textes = [ancien, contenu, lu].map(({ description }) => description);
    const ecritDeuxFois = new Set(textes).size === 3;
    const description = (ecritDeuxFois ? reunirTextes : choisir)(...textes);
    if (ecritDeuxFois && description !== lu.description) this.aRelire.push(contenu);
    Object.assign(contenu, {
      nom: choisir(ancien.nom, contenu.nom, lu.nom),
      seances: choisir(ancien.seances ?? kSeancesAuDebut, contenu.seances, lu.seances),
      description,
      documents: reunir(ancien.documents, contenu.documents, lu.documents),
    });
  };
}

// Puts what was changed in `vue`, that of the programmes, onto `page`. Answers what he has to read again, or null when
// nobody has written since. If one of its `tentatives` was applied without his being told, he has gone on from there.
function reprendre(vue, page) {
  const { saisie } = vue;
  if (JSON.stringify(page) === JSON.stringify(saisie.page)) return null;
  const appliquee = vue.tentatives.findLast((tentative) => tentative.sontDans(page, true));
  if (appliquee) {
    saisie.page = appliquee.apres;
    adopter(vue, appliquee.identsDans(page, true));
  }
  const { aRelire } = new Reprise(saisie.page, vue, page);
  saisie.page = page;
  vue.tentatives = [];
  vue.documents.filter(estNouveau).forEach((document) => nommerDocument(document, vue));
  return aRelire;
}

// Gives what was new in that attempt the Idents of the server; its new files are there.
function adopter(vue, idents) {
  const identDe = (ident) => idents.get(ident) ?? ident;
  const envoyes = vue.saisie.page.documents.filter(estNouveau).map(({ fichier }) => fichier);
  for (const document of [...vue.saisie.page.documents, ...vue.documents]) {
    if (envoyes.includes(document.fichier)) delete document.fichier;
  }
  for (const element of [vue.saisie.page, vue].flatMap(elementsDe)) {
    element.ident = identDe(element.ident);
    if (element.documents) element.documents = element.documents.map(identDe);
  }
}
