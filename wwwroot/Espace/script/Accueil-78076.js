"use strict";

// The home page: the way to each space that is open.
GEspace.page = (app) => {
  const accueil = Lecture.enfant(app.racine, "PageAccueil");
  const texte = (nom) => Lecture.texte(accueil, nom);
  const fond = texte("Entete.CouleurFond") || "#2B3A67";
  const logo = texte("AdresseLogoEtablissement");
  const urls = new Map(Lecture.enfants(app.general, "Url").map((url) => [Lecture.genre(url), Lecture.libelle(url)]));
  const acces = Lecture.enfants(accueil, "AccesEspace")
    .filter((espace) => urls.has(Lecture.nombre(espace, "NumeroGenreEspace")))
    .sort((a, b) => Lecture.nombre(a, "Position") - Lecture.nombre(b, "Position"));

  return [
    creer("header", { class: "enseigne", style: `background:${fond};color:${encreLisible(texte("NomEtablissementCouleurTexte") || "#FFFFFF", fond)}` },
      creer("div", {}, /^https?:\/\/./.test(logo) ? creer("img", { src: logo, alt: "" }) : "",
        creer("h1", {}, Lecture.texte(app.racine, "Divers", "NomEtablissement")), creer("p", {}, texte("TexteIntroductif")))),
    creer("main", { class: "accueil" }, creer("ul", {}, acces.map((espace) => creer("li", {}, creer("a", {
      // The list of browsers that the server knows is older than this client.
      href: `/${urls.get(Lecture.nombre(espace, "NumeroGenreEspace")).replace(/^\//, "")}?FD=1`,
      style: `--accent:${encreLisible(Lecture.texte(espace, "CouleurTexte") || "#2B3A67", "#FFFFFF")}`,
    }, creer("strong", {}, Lecture.texte(espace, "NomEspace")), creer("span", {}, Lecture.texte(espace, "TexteInformatif")), icone("suivant")))))),
  ];
};
