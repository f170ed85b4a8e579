"use strict";

ouvrirSession(3);

// The home page: the way to each space that is open.
GEspace.page = (app) => {
  const accueil = Lecture.enfant(app.racine, "PageAccueil");
  const texte = (nom) => Lecture.texte(accueil, nom);
  const fond = texte("Entete.CouleurFond") || "#2B3A67";
  const encre = encreLisible(texte("NomEtablissementCouleurTexte") || "#FFFFFF", fond);
  const logo = texte("AdresseLogoEtablissement");
  const urls = new Map(Lecture.enfants(app.general, "Url").map((url) => [Lecture.genre(url), Lecture.libelle(url)]));

  // White is no choice: the page then follows the visitor's light or dark setting.
  if (!["", "#FFFFFF"].includes(texte("Corps.CouleurFond")))
    document.body.style.background = texte("Corps.CouleurFond");

  const acces = (espace) => {
    const url = urls.get(Lecture.nombre(espace, "NumeroGenreEspace"));
    const carte = Lecture.texte(espace, "CouleurFond") || "#FFFFFF";
    const accent = encreLisible(Lecture.texte(espace, "CouleurTexte") || "#2B3A67", carte);
    return (
      url !== undefined &&
      html`
      <li>
        <a href=${Adresse.dePage(url)} style=${`--accent:${accent};--carte:${carte}`}>
          <strong>${Lecture.texte(espace, "NomEspace")}</strong>
          <span>${Lecture.texte(espace, "TexteInformatif")}</span>
          ${icone("suivant")}
        </a>
      </li>`
    );
  };
  return [
    html`
      <header class="enseigne" style=${`background:${fond};color:${encre}`}>
        <div>
          ${/^https?:\/\/./.test(logo) && html`<img src=${logo} alt="">`}
          <h1>${app.etablissement}</h1>
          <p>${texte("TexteIntroductif")}</p>
        </div>
      </header>`,
    html`
      <main class="accueil">
        <ul>${Lecture.enfants(accueil, "AccesEspace").sort(parPosition).map(acces)}</ul>
      </main>`,
  ];
};
