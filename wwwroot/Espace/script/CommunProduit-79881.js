// What the spaces have in common.

// Called by the page once it has loaded.
function Start (AGenreEspace, AModeAcces, AOnglet, ASousOnglet, AIdent, AReserve1, AReserve2, ALibelle, ANom) {
  var titre = document.createElement ("h1");
  titre.appendChild (document.createTextNode (document.title));
  document.getElementById ("div").appendChild (titre);
}
