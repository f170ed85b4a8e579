"use strict";

// The window of a course: what is known of it, its programme, and all its sessions.

// What the sheet calls its texts, the titles above them, and the kinds of those that have timetables.
const kFiche = [
  { nom: "Enseignant", titre: "FicheCours.Enseignant", contenu: Contenu.enseignants, genre: 0 },
  { nom: "Groupe", titre: "FicheCours.Regroupement", contenu: Contenu.groupes },
  { nom: "Diplome", titre: "FicheCours.Diplome", contenu: Contenu.promotions, genre: 1 },
  { nom: "TD", titre: "FicheCours.TD", contenu: Contenu.td, genre: 4 },
  { nom: "Option", titre: "FicheCours.Option", contenu: Contenu.options, genre: 5 },
  { nom: "Salle", titre: "FicheCours.Salle", contenu: Contenu.salles, genre: 3 },
  { nom: "Site", titre: "FicheCours.Site", contenu: Contenu.site },
  { nom: "Typologie", titre: "Fenetre.Type", contenu: Contenu.typologie },
  { nom: "Seance", titre: "FicheCours.Seance", contenu: Contenu.seance },
  { nom: "Ponderation", titre: "FicheCours.Ponderation", contenu: Contenu.ponderation },
  { nom: "Memo", titre: "Information", contenu: Contenu.memo },
  { nom: "Programme", titre: "FicheCours.Programme", contenu: Contenu.programme },
];

// Nothing for what is empty.
const definition = (titre, valeur, large = false) =>
  valeur && html`<div class=${large && "large"}><dt>${titre}</dt><dd>${valeur}</dd></div>`;

function ouvrirFiche(app, ressource, seance, surFermeture) {
  const details = html`<dl class="definitions"></dl>`;
  const ordre = ordonner(kFiche, ({ contenu }) => contenu, app.reglagesRessource(ressource.genre), kListe);
  // What the week told is there at once, the rest when it comes.
  const completer = (fiche) =>
    remplir(
      details,
      ordre.map(({ nom, titre, contenu, genre }) => {
        const texte = seance.contenus[contenu] || Lecture.texte(fiche, nom);
        const valeur =
          texte && (contenu === Contenu.programme ? programmesDeFiche(texte) : valeursDeFiche(app, genre, texte));
        return definition(app.t(titre), valeur, [Contenu.programme, Contenu.memo].includes(contenu));
      }),
    );
  const lire = () => {
    if (!reglage(Lecture.enfant(app.racine, "Divers"), "AvecFicheCours")) return;
    const demande = [categorie("Cours", { N: seance.ident }), variable("NumeroSemaine", seance.semaine)];
    app.session.appeler("FonctionRenvoyerFicheCours", ressource.categorie, demande).then(
      (reponse) => completer(Lecture.enfant(reponse, "FicheCours")),
      () => {},
    );
  };
  completer();
  lire();
  const place = seance.colonne !== null;
  const fenetre = ouvrirFenetre(
    nomsDe(seance, Contenu.matiere) || app.t("Detail"),
    app.t("Fermer"),
    html`
    <div class="fiche" style=${couleursDe(seance)}>
      <p class="quand">${place ? app.annee.ecrireSeance(seance) : app.t("NonPlace")}</p>
      ${details}${place && detailSeances(app, ressource, seance)}
    </div>`,
    surFermeture,
  );
  fenetre.relire = lire;
  return fenetre;
}

// Names, with links to the timetables that may be opened from here.
function valeursDeFiche(app, genre, texte) {
  const lien = (nom, ident) => {
    const adresse = Adresse.ecrire(Adresse.pour(`${genre}-${ident}`));
    return html`<a href=${adresse} title=${app.t("AccederEmploiDuTemps", nom)}>${nom}</a>`;
  };
  const element = ({ nom, ident, ouvrable }) =>
    html`<li>${ouvrable && app.publie(genre) ? lien(nom, ident) : nom}</li>`;
  return html`<ul>${lireElements(texte).map(element)}</ul>`;
}

// "name[-]content[-]description[-]document[-]its address..."
function lireProgrammes(texte = "") {
  return texte
    .split("[+]")
    .filter(Boolean)
    .map((partie) => {
      const [nom, titre, description, ...suite] = partie.split("[-]");
      const documents = suite.flatMap((document, i) => (i % 2 === 0 ? [{ nom: document, url: suite[i + 1] }] : []));
      return { nom, titre, description, documents };
    });
}

const programmesDeFiche = (texte) =>
  lireProgrammes(texte).map(
    ({ nom, titre, description, documents }) => html`
  <div class="programme">
    <p><strong>${titre}</strong> · ${nom}</p>
    <p class="libelle-long">${description}</p>
    <div class="documents">${documents.map(lienDocument)}</div>
  </div>`,
  );

// Its name alone without an address, or with one that leaves the site.
function lienDocument({ nom, url = "" }) {
  if (!/^\/?\w[^:]*$/.test(url)) return html`<span class="document">${icone("joindre")}${nom}</span>`;
  return html`<a class="document" href=${url} target="_blank" rel="noopener">${icone("joindre")}${nom}</a>`;
}

// They are asked for when somebody unfolds them.
function detailSeances(app, ressource, seance) {
  const liste = html`<div></div>`;
  const charger = async ({ target }) => {
    if (!target.open || liste.querySelector("ol")) return;
    remplir(liste, await listeDeSeances(app, ressource, seance).catch((echec) => panneauVide(app.raison(echec))));
  };
  return html`
    <details class="seances" ontoggle=${charger}><summary>${app.t("DetailDesSeances")}</summary>${liste}</details>`;
}

async function listeDeSeances(app, ressource, { ident, semaine }) {
  const { annee } = app;
  const reponse = await app.session.appeler(
    "FonctionListeDeSeances",
    ressource.categorie,
    categorie("Cours", { N: ident }),
    semaines("Domaine", [semaine]),
  );
  const seances = lireCours(Lecture.enfant(reponse, "ListeCours"), annee).filter(({ colonne }) => colonne !== null);
  const estOuverte = (seance) => seance.ident === ident && seance.semaine === semaine;
  const compter = (nombre, un, plusieurs) =>
    app.compter(nombre, `FicheDetailSeances.${un}`, `FicheDetailSeances.${plusieurs}`);
  const total = Lecture.nombre(reponse, "Service", "NbrSeancesPubliees");
  const publiees = seances.length < total && `, ${compter(seances.length, "SeancePublie", "SeancesPubliees")}`;
  return [
    html`<p class="note">${compter(total, "Seance", "Seances")}${publiees}</p>`,
    lignesDeSeances(annee, seances, estOuverte),
  ];
}

function lignesDeSeances(annee, seances, estMarquee) {
  const ligne = (seance) => {
    const noms = ["salles", "site", "typologie", "ponderation", "memo"].map((nom) => nomsDe(seance, Contenu[nom]));
    const titres = lireProgrammes(seance.contenus[Contenu.programme]).map(({ titre }) => titre);
    return html`
      <li aria-current=${estMarquee(seance) && "true"}>
        <strong>${annee.ecrire(annee.date(seance.semaine, seance.colonne), "jourC n moisC")}</strong>
        <span>${annee.heures(seance.debut, seance.fin - 1)}</span>
        <span>${[...noms, ...titres].filter(Boolean).join(" · ")}</span>
      </li>`;
  };
  return html`<ol>${seances.sort(parDate).map(ligne)}</ol>`;
}
