#pragma once

// A developer's option, for the whole process: the first automatic backup of a base is due after a minute, not an hour.
void SetSauvegardeEnMinutes(bool actif);
