"use strict";

// The window that gives a timetable to calendars.

// Without `choisies` all the weeks that are published, also those to come.
function adresseAgenda({ genre, ident }, nom, { filtres, choisies, avecFuseau }) {
  const avec = kFiltres.map(({ nom, genres }) => Number(genres.includes(genre) && filtres[nom])).join("");
  const domaine = choisies ? `&d=[${enOrdre(choisies)}]` : "";
  const info = enHexadecimal(enOctets(`id=${ident}&g=${genre}&fh=${Number(avecFuseau)}&f=${avec}${domaine}`));
  const fichier = encodeURIComponent(nom.replace(/[^\p{L}\p{N}]+/gu, "_") || "agenda");
  return new URL(`/Telechargements/ical/${fichier}.ics?info=${info}`, location).href;
}

// Most phones have no program that the link could open. The way that waits for nobody's leave also works without TLS,
// and before another program comes to the front. Answers whether it is copied; it is selected in any case.
function copier(lien) {
  getSelection().selectAllChildren(lien);
  return document.execCommand("copy");
}

function ouvrirAgenda(app, ressource, semaine, filtres) {
  const t = (cle) => app.t(`TelechargementKrTFormatICal.${cle}`);
  const choisies = new Set([semaine]);
  const choix = { filtres, choisies: null, avecFuseau: false };
  const liens = html`<div class="fiche"></div>`;
  const touches = choixSemaines(app, app.annee.semaines, choisies, () => changer());
  const changer = (parties) => {
    Object.assign(choix, parties);
    touches.hidden = !choix.choisies;
    const adresse = adresseAgenda(ressource, app.noms.get(ressource.cle) ?? "", choix);
    const abonnement = adresse.replace(/^https?/, "webcal");
    const etat = html`<span class="note" role="status"></span>`;
    const surClic = ({ currentTarget }) =>
      (etat.textContent = t(copier(currentTarget) ? "AdresseCopiee" : "AdresseSelectionnee"));
    remplir(
      liens,
      choix.choisies?.size === 0
        ? html`<p class="erreur">${app.t("ReservationDeSalle.ErreurSemaines")}</p>`
        : [
            html`
              <p>
                ${t("ContenuFenetre2")} <a class="adresse" href=${abonnement} onclick=${surClic}>${adresse}</a>${etat}
              </p>`,
            html`<p>${t("ContenuFenetre1")}</p>`,
            html`<div class="actions"><a class="bouton plein" href=${adresse} download>${t("Telecharger")}</a></div>`,
          ],
    );
  };
  const option = (texte, groupe, valeur) =>
    caseACocher(t(texte), choix[groupe] === valeur, () => changer({ [groupe]: valeur }), { groupe });
  changer();
  ouvrirFenetre(
    t("TitreFenetre"),
    app.t("Fermer"),
    html`
    <div class="fiche">
      <fieldset>
        <legend>${app.t("ReservationDeSalle.Semaines")}</legend>
        ${option("SemainesPubliees", "choisies", null)}
        ${option("SemainesSelectionnees", "choisies", choisies)}${touches}
      </fieldset>
      <fieldset>
        <legend>${t("FuseauHoraire")}</legend>
        ${option("SansFuseauHoraire", "avecFuseau", false)}${option("AvecFuseauHoraire", "avecFuseau", true)}
      </fieldset>
      ${liens}
    </div>`,
  );
}
