"""The calendar beside this file, as a second reader understands it. Without that reader the test is skipped."""
import datetime
import pathlib
import sys
import zoneinfo

try:
    import icalendar
except ImportError:
    sys.exit(77)

calendrier = icalendar.Calendar.from_ical(pathlib.Path(__file__).with_name("calendrier.ics").read_bytes())
evenements = calendrier.walk("VEVENT")
lus = [(e["SUMMARY"], e.get("LOCATION"), e["DTSTART"].dt.isoformat(), e["DTEND"].dt.isoformat()) for e in evenements]
assert lus == [
    ("Maths", "Salle B12", "2011-09-26T10:30:00", "2011-09-26T12:00:00"),
    ("Vacances", None, "2011-09-28", "2011-10-01"),
], lus
assert evenements[0]["DESCRIPTION"] == "Matière : Maths\nEnseignant : Martin\nTD : gr1\n"
# Agendas on the web read hours without a zone in the one that the header names, and else in UTC.
fuseau = zoneinfo.ZoneInfo(calendrier.get("X-WR-TIMEZONE", "UTC"))
debut = evenements[0]["DTSTART"].dt.replace(tzinfo=fuseau)
assert debut.astimezone(datetime.timezone.utc).isoformat() == "2011-09-26T08:30:00+00:00", debut
assert not any(composant.errors for composant in calendrier.walk())
