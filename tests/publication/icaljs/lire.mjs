import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import ICAL from "ical.js";

const calendrier = new ICAL.Component(ICAL.parse(readFileSync(process.argv[2], "utf8")));
const evenements = calendrier.getAllSubcomponents("vevent").map((vevent) => new ICAL.Event(vevent));
assert.deepEqual(
  evenements.map((e) => [e.summary, e.location, e.startDate.toString(), e.endDate.toString()]),
  [
    ["Maths", "Salle B12", "2011-09-26T10:30:00", "2011-09-26T12:00:00"],
    ["Vacances", null, "2011-09-28", "2011-10-01"],
  ],
);
assert.equal(evenements[0].description, "Matière : Maths\nEnseignant : Martin\nTD : gr1\n");
