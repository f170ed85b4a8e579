"use strict";

// Colours as "#RRGGBB".
const composantes = (couleur) => [1, 3, 5].map((i) => parseInt(couleur.slice(i, i + 2), 16));

function luminance(couleur) {
  const [r, v, b] = composantes(couleur).map((c) => (c <= 10 ? c / 3294.6 : ((c / 255 + 0.055) / 1.055) ** 2.4));
  return 0.2126 * r + 0.7152 * v + 0.0722 * b;
}

function contraste(a, b) {
  const [sombre, claire] = [luminance(a), luminance(b)].sort((x, y) => x - y);
  return (claire + 0.05) / (sombre + 0.05);
}

// The text colour itself where it can be read on that ground, else black or white.
function encreLisible(encre, fond) {
  if (contraste(encre, fond) >= 4.5) return encre;
  return contraste("#000000", fond) >= contraste("#FFFFFF", fond) ? "#000000" : "#FFFFFF";
}

// Part of the colour on white.
const eclaircir = (couleur, part) =>
  `#${composantes(couleur)
    .map((c) =>
      Math.round(255 - (255 - c) * part)
        .toString(16)
        .padStart(2, "0"),
    )
    .join("")}`;

const kEncreDiscrete = "#625F6B"; // of the style sheets by day

// As much of the colour as lets these inks be read.
const palir = (couleur, ...encres) =>
  [1, 0.8, 0.6, 0.4, 0.2, 0.1]
    .map((part) => eclaircir(couleur, part))
    .find((fond) => encres.every((encre) => contraste(encre, fond) >= 4.5)) ?? "#FFFFFF";
