"use strict";

// Choosing weeks.

const nomSemaine = (app, semaine) => app.annee.ecrireSemaine(semaine, app.t("Du"), app.t("Au"));
const numeroSemaine = (app, semaine) => `${app.t("Semaine")} ${app.annee.numero(semaine)}`;
const titreSemaine = (app, semaine) => `${numeroSemaine(app, semaine)}, ${nomSemaine(app, semaine)}`;
const nommerSemaines = (app, numeros) => numeros.map((ident) => ({ ident, nom: nomSemaine(app, ident) }));

// One of them, with a step to each side.
function choixSemaine(app, semaine, choisir, permises = app.annee.semaines) {
  const pas = (image, texte, sens) => {
    const voisine = permises[permises.indexOf(semaine) + sens];
    return boutonIcone(image, app.t(texte), () => choisir(voisine), { cle: image, inactif: !voisine });
  };
  Annonce.dire(titreSemaine(app, semaine));
  return html`
    <div class="semaines">
      ${pas("precedent", "SemainePrecedente", -1)}
      <small>${numeroSemaine(app, semaine)}</small>
      ${listeDeChoix(nommerSemaines(app, permises), semaine, choisir, { libelle: app.t("Semaine"), cle: "semaine" })}
      ${pas("suivant", "SemaineSuivante", 1)}
    </div>`;
}

// The whole year in a line: the weeks with courses stand out, those that are not published cannot be chosen.
function friseDePresence(app, choisie, { consultables, occupees }, choisir) {
  const { annee } = app;
  const mois = (semaine) => annee.ecrire(annee.date(semaine, 0), "moisC");
  const touche = (semaine) => html`
    <button type="button" class=${occupees.has(semaine) && "occupee"} data-cle=${`semaine-${semaine}`}
      data-mois=${semaine > 1 && mois(semaine) !== mois(semaine - 1) && mois(semaine)}
      aria-pressed=${String(semaine === choisie)} aria-current=${semaine === annee.semaineDuJour && "date"}
      title=${titreSemaine(app, semaine)} aria-label=${titreSemaine(app, semaine)}
      disabled=${!consultables.has(semaine)} onclick=${() => choisir(semaine)}>${annee.numero(semaine)}</button>`;
  return parFleches(html`<div role="toolbar" aria-label=${app.t("Semaine")}>${annee.semaines.map(touche)}</div>`);
}

// Any of them, month by month, each by the date of its first day. It changes the set `choisies`.
function choixSemaines(app, permises, choisies, surChangement) {
  const { annee } = app;
  const touche = (semaine) => {
    const changer = ({ currentTarget }) => {
      basculer(choisies, semaine, !choisies.has(semaine));
      currentTarget.ariaPressed = choisies.has(semaine);
      surChangement();
    };
    return html`
      <button type="button" class="bouton" aria-pressed=${String(choisies.has(semaine))} onclick=${changer}
        title=${titreSemaine(app, semaine)} aria-label=${titreSemaine(app, semaine)}>
        ${annee.ecrire(annee.date(semaine, 0), "n")}
      </button>`;
  };
  const mois = [];
  for (const semaine of permises) {
    const nom = annee.ecrire(annee.date(semaine, 0), "moisC");
    if (mois.at(-1)?.nom !== nom) mois.push({ nom, touches: [] });
    mois.at(-1).touches.push(touche(semaine));
  }
  return parFleches(html`
    <div class="mois" role="toolbar" aria-label=${app.t("ReservationDeSalle.Semaines")}>
      ${mois.map(({ nom, touches }) => html`<div><span>${nom}</span>${touches}</div>`)}
    </div>`);
}
