#pragma once

#include <array>

#include "application/langues/traductions.h"

// Words that several rooms show. What only one room says stands there.

inline constexpr Texte SupConstH{"SupConstH", "h"};  // between hours and minutes
inline constexpr Texte SupConstLe{"SupConstLe", "le"};
inline constexpr Texte SupConstDe{"SupConstDe", "de"};
inline constexpr Texte SupConstA{"SupConstà1", "à"};
inline constexpr Texte SupConstAucun{"SupConstAucun1", "Aucun"};
inline constexpr Texte SupConstDefaut{"SupConstDéfaut2", "Défaut"};
inline constexpr Texte SupConstCopieDe{"SupConstCopieDe", "Copie de"};

// Monday first.
inline constexpr std::array<Texte, 7> kNomsJours = {
    Texte{"SupConstLundi", "lundi"},       Texte{"SupConstMardi", "mardi"},       Texte{"SupConstMercredi", "mercredi"},
    Texte{"SupConstJeudi", "jeudi"},       Texte{"SupConstVendredi", "vendredi"}, Texte{"SupConstSamedi", "samedi"},
    Texte{"SupConstDimanche", "dimanche"},
};
inline constexpr std::array<Texte, 7> kNomsJoursCourts = {
    Texte{"SupConstLun.4", "lun."}, Texte{"SupConstMar.4", "mar."}, Texte{"SupConstMer.4", "mer."},
    Texte{"SupConstJeu.4", "jeu."}, Texte{"SupConstVen.4", "ven."}, Texte{"SupConstSam.4", "sam."},
    Texte{"SupConstDim.4", "dim."},
};
inline constexpr std::array<Texte, 12> kNomsMois = {
    Texte{"SupConstJanvier", "janvier"}, Texte{"SupConstFevrier", "février"},   Texte{"SupConstMars", "mars"},
    Texte{"SupConstAvril", "avril"},     Texte{"SupConstMai", "mai"},           Texte{"SupConstJuin", "juin"},
    Texte{"SupConstJuillet", "juillet"}, Texte{"SupConstAout", "août"},         Texte{"SupConstSeptembre", "septembre"},
    Texte{"SupConstOctobre", "octobre"}, Texte{"SupConstNovembre", "novembre"}, Texte{"SupConstDecembre", "décembre"},
};
inline constexpr std::array<Texte, 12> kNomsMoisCourts = {
    Texte{"SupConstJan.", "janv."},  Texte{"SupConstFev.", "févr."}, Texte{"SupConstMars", "mars"},
    Texte{"SupConstAvril", "avril"}, Texte{"SupConstMai", "mai"},    Texte{"SupConstJuin", "juin"},
    Texte{"SupConstJuil.", "juil."}, Texte{"SupConstAout", "août"},  Texte{"SupConstSept.", "sept."},
    Texte{"SupConstOct.", "oct."},   Texte{"SupConstNov.", "nov."},  Texte{"SupConstDec.", "déc."},
};
