"use strict";

// The home page: the way to each space that is open.
GEspace.page = (app) => {
  const accueil = Lecture.enfant(app.racine, "PageAccueil");
  const acces = Lecture.enfants(accueil, "AccesEspace").sort((a, b) => Lecture.nombre(a, "Position") - Lecture.nombre(b, "Position"));
  const liens = acces.map((espace) => {
    const url = Lecture.enfants(app.general, "Url").find((u) => Lecture.genre(u) === Lecture.nombre(espace, "NumeroGenreEspace"));
    return url ? creer("li", {}, creer("a", {
      href: `/${Lecture.libelle(url).replace(/^\//, "")}?FD=1`, style: `--accent:${Lecture.texte(espace, "CouleurTexte")}`,
    }, creer("strong", {}, Lecture.texte(espace, "NomEspace")), creer("span", {}, Lecture.texte(espace, "TexteInformatif")), icone("suivant"))) : "";
  });
  app.montrer(creer("section", { class: "accueil" }, creer("h1", {}, Lecture.texte(app.racine, "Divers", "NomEtablissement")),
    creer("p", {}, Lecture.texte(accueil, "TexteIntroductif")), creer("ul", {}, liens)));
};
