"use strict";

// What is told of a whole year: when subjects begin, and what a student has missed.

async function vueDebutDesCours(app, ressource) {
  const { annee } = app;
  const options = variables({ AvecDetailSeance: true, ...lireFiltres() });
  const reponse = await app.session.appeler("FonctionDateDebutCours", ressource.categorie, options);
  const elements = Lecture.enfants(reponse, "Element");
  if (elements.length === 0) return panneauVide(app.t("DebutDesCours.AucunCours"));

  const seance = (semaine, place, placeFin) => html`
    <td>
      ${annee.ecrire(annee.date(semaine, annee.colonne(place)), "n moisC an")}
      <span class="heures">${annee.heures(place, placeFin)}</span>
    </td>`;
  const ligne = (element) => {
    const [nom, ...nombres] = Lecture.libelle(element).split("?!");
    const [semaine, place, placeFin, , derniereSemaine, dernierePlace, dernierePlaceFin] = nombres.map(Number);
    const seances = lireCours(Lecture.enfant(element, "ListeCours"), annee);
    const nombre = app.compter(seances.length, "DebutDesCours.Seance", "DebutDesCours.Seances");
    const duree = annee.ecrireDuree(seances.reduce((somme, { debut, fin }) => somme + fin - debut, 0));
    const detailler = () =>
      ouvrirFenetre(
        nom,
        app.t("Fermer"),
        html`
        <div class="seances" tabindex="0">
          <p class="note">${nombre} · ${duree}</p>${lignesDeSeances(annee, seances, () => false)}
        </div>`,
      );
    return html`
      <tr>
        <th scope="row">
          <button type="button" class="lien" title=${app.t("DeplierDetail")} onclick=${detailler}>${nom}</button>
        </th>
        ${seance(semaine, place, placeFin)}${seance(derniereSemaine, dernierePlace, dernierePlaceFin)}
        <td>${seances.length}<span class="heures" title=${app.t("DebutDesCours.Titre.Duree")}>${duree}</span></td>
      </tr>`;
  };
  const titres = ["Matiere", "PremiereSeance", "DerniereSeance", "NbSeancesTitre"];
  elements.sort((a, b) => comparerNoms(Lecture.libelle(a), Lecture.libelle(b)));
  const entetes = titres.map((titre) => app.t(`DebutDesCours.Titre.${titre}`));
  return html`<div class="defile">${tableau(entetes, elements.map(ligne))}</div>`;
}

// "week|place|week|place|settled", with "name|compulsory places missed|all places missed|..." for each subject.
function lireAbsence(element) {
  const [semaine, place, semaineFin, placeFin, reglee] = Lecture.libelle(element)
    .split("|")
    .map((champ) => JSON.parse(champ));
  const matieres = Lecture.enfants(element, "Matiere").map((matiere) => {
    const champs = Lecture.libelle(matiere).split("|");
    const [obligatoire, manque] = champs.slice(-4).map(Number);
    return { nom: champs.slice(0, -4).join("|"), obligatoire, manque };
  });
  return { semaine, place, semaineFin, placeFin, reglee, matieres };
}

// It follows what is entered, and leaves whoever reads it alone when nothing was.
async function vueReleveAbsences(app, ressource) {
  const composer = async () => html`<div class="vue suivie">${await composerReleve(app, ressource)}</div>`;
  const element = await composer();
  element.rafraichir = async (ouverte) => {
    const nouveau = ouverte && (await composer().catch(() => null));
    if (nouveau && !nouveau.isEqualNode(element)) remplir(element, ...nouveau.childNodes);
  };
  return element;
}

async function composerReleve(app, ressource) {
  const { annee } = app;
  const t = (cle) => app.t(`Absence.${cle}`);
  const reponse = await app.session.appeler("PageReleveAbsence", ressource.categorie);
  const absences = Lecture.liste(reponse, "ListeAbsences", "Absence").map(lireAbsence);
  if (absences.length === 0) return panneauVide(app.t("MessageAucuneDonneeExistante"));

  const jour = (semaine, place) => annee.ecrire(annee.date(semaine, annee.colonne(place)), "n moisC");
  const total = (matieres, champ) => annee.ecrireDuree(matieres.reduce((somme, matiere) => somme + matiere[champ], 0));
  const ligne = ({ semaine, place, semaineFin, placeFin, reglee, matieres }) => html`
    <tr>
      <th scope="row">
        ${[...new Set([jour(semaine, place), jour(semaineFin, placeFin)])].join(" – ")}
        <span class="heures">${annee.heures(place, placeFin)}</span>
      </th>
      <td>${total(matieres, "manque")}<span class="note">${nommer(matieres)}</span></td>
      <td><span class=${reglee ? "pastille bon" : "pastille mauvais"}>${app.t(reglee ? "Oui" : "Non")}</span></td>
    </tr>`;
  const toutes = absences.flatMap(({ matieres }) => matieres);
  const ligneMatiere = (nom) => {
    const siennes = toutes.filter((matiere) => matiere.nom === nom);
    return html`
      <tr>
        <th scope="row">${nom}</th><td>${total(siennes, "obligatoire")}</td><td>${total(siennes, "manque")}</td>
      </tr>`;
  };
  const noms = [...new Set(toutes.map(({ nom }) => nom))].sort(comparerNoms);
  const abrege = (cle) => html`<abbr title=${t(`Hint${cle}`)}>${t(cle)}</abbr>`;
  return [
    html`<h2>${t("ReleveAnnuelDAbsence")}</h2>`,
    tableau(["Date", "HeuresCoursManques", "Justifiee"].map(t), absences.map(ligne)),
    html`<h2>${t("DetailParMatiere")}</h2>`,
    tableau([t("Matiere"), abrege("AppelObligatoire"), abrege("Tous")], noms.map(ligneMatiere)),
  ];
}
