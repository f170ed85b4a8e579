"use strict";

// What browsers lack that nobody can renew.

// Televisions of 2022 have a Chromium of 2020.
Array.prototype.at ??= function (rang) {
  return this[rang < 0 ? this.length + rang : rang];
};

// Windows 7 ends with Firefox 115.
for (const nom of ["Busy", "Current", "Disabled", "Pressed"]) {
  const [propriete, attribut] = [`aria${nom}`, `aria-${nom.toLowerCase()}`];
  if (propriete in Element.prototype) continue;
  Object.defineProperty(Element.prototype, propriete, {
    get() {
      return this.getAttribute(attribut);
    },
    set(valeur) {
      if (valeur === null) this.removeAttribute(attribut);
      else this.setAttribute(attribut, valeur);
    },
  });
}
