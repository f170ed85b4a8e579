"use strict";

ouvrirSession(3);

// By which the style sheet multiplies its own sizes.
const enTailles = (categorie, reglages) =>
  Object.entries(reglages)
    .map(([taille, nom]) => `--${taille}:${proportion(categorie, nom)};`)
    .join("");

// The home page: the way to each space that is open.
GEspace.page = (app) => {
  const accueil = Lecture.enfant(app.racine, "PageAccueil");
  const texte = (nom) => reglage(accueil, nom);
  const fond = Lecture.texte(accueil, "Entete.CouleurFond") || "#2B3A67"; // white is a choice here
  const encre = encreLisible(texte("NomEtablissementCouleurTexte") || "#FFFFFF", fond);
  const logo = texte("AdresseLogoEtablissement");
  const urls = new Map(Lecture.enfants(app.general, "Url").map((url) => [Lecture.genre(url), Lecture.libelle(url)]));

  // Without a choice the page follows the visitor's light or dark setting.
  document.body.style.background = texte("Corps.CouleurFond");

  const acces = (espace) => {
    const url = urls.get(reglage(espace, "NumeroGenreEspace"));
    const carte = reglage(espace, "CouleurFond") || "#FFFFFF";
    const accent = encreLisible(reglage(espace, "CouleurTexte") || "#2B3A67", carte);
    const tailles = enTailles(espace, {
      nom: "NomEspaceTailleTexte",
      hauteur: "BoutonAccesEspaceHauteur",
      longueur: "BoutonAccesEspaceLongueur",
    });
    return (
      url !== undefined &&
      html`
      <li style=${`--accent:${accent};--carte:${carte};${tailles}`}>
        <a href=${Adresse.dePage(url)}>
          <strong>${reglage(espace, "NomEspace")}</strong>
          <span>${reglage(espace, "TexteInformatif")}</span>
          ${icone("suivant")}
        </a>
      </li>`
    );
  };
  const hauteur = texte("AvecEnteteHauteurFixe") ? "EnteteHauteurFixe" : "EnteteHauteurPourcentage";
  const tailles = enTailles(accueil, { nom: "NomEtablissementTailleTexte", hauteur });
  return [
    html`
      <header class="enseigne" style=${`background:${fond};color:${encre};${tailles}`}>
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
