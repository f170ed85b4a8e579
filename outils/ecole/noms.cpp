/*
 * Supplies the fixed vocabulary of the demonstration school: names of people, towns, lecture halls
 * and options, words for passwords, classes, and departments with their subjects. The word lists
 * are arrays private to this unit and are published as spans, so their users depend on the length
 * only at run time; classes and departments are published as arrays whose size belongs to the
 * type. Since names are drawn by position, adding, removing or moving an entry changes the school
 * that a given seed produces.
 */
#include "noms.h"

namespace {

// With 90 family names and 30 first names for each sex there are 2,700 pairs for each, so a large
// school has students of the same name. CreerEleve tells them apart by their birth date.
constexpr std::string_view kNoms[] = {
    "Martin",   "Bernard",  "Dubois",    "Thomas",   "Robert",   "Richard",  "Petit",     "Durand",     "Leroy",
    "Moreau",   "Simon",    "Laurent",   "Lefebvre", "Michel",   "Garcia",   "David",     "Bertrand",   "Roux",
    "Vincent",  "Fournier", "Morel",     "Girard",   "Andre",    "Mercier",  "Dupont",    "Lambert",    "Bonnet",
    "Francois", "Martinez", "Legrand",   "Garnier",  "Faure",    "Rousseau", "Blanc",     "Guerin",     "Muller",
    "Henry",    "Roussel",  "Nicolas",   "Perrin",   "Morin",    "Mathieu",  "Clement",   "Gauthier",   "Dumont",
    "Lopez",    "Fontaine", "Chevalier", "Robin",    "Masson",   "Sanchez",  "Nguyen",    "Boyer",      "Denis",
    "Lemaire",  "Duval",    "Joly",      "Gautier",  "Roger",    "Roche",    "Roy",       "Noel",       "Meyer",
    "Lucas",    "Meunier",  "Jean",      "Perez",    "Marchand", "Dufour",   "Blanchard", "Marie",      "Barbier",
    "Brun",     "Dumas",    "Brunet",    "Schmitt",  "Leroux",   "Colas",    "Fernandez", "Diallo",     "Benali",
    "Haddad",   "Traore",   "Carvalho",  "Kaya",     "Nowak",    "Rossi",    "Le Goff",   "Etcheverry", "Keller"};

constexpr std::string_view kFeminins[] = {
    "Camille",  "Léa",     "Manon",  "Chloé",    "Sarah",   "Inès",    "Jeanne", "Louise",   "Alice",   "Juliette",
    "Nathalie", "Sylvie",  "Céline", "Hélène",   "Claire",  "Sophie",  "Anne",   "Isabelle", "Valérie", "Aurélie",
    "Fatima",   "Yasmine", "Aïcha",  "Mathilde", "Pauline", "Margaux", "Lucie",  "Clara",    "Zoé",     "Romane"};
constexpr std::string_view kMasculins[] = {
    "Lucas",  "Hugo",     "Nathan", "Louis",   "Jules",  "Gabriel",  "Arthur",   "Raphaël", "Adam",    "Paul",
    "Pierre", "Philippe", "Alain",  "Olivier", "Marc",   "François", "Benoît",   "Julien",  "Nicolas", "Sébastien",
    "Karim",  "Mehdi",    "Moussa", "Antoine", "Maxime", "Théo",     "Baptiste", "Clément", "Simon",   "Victor"};
// With lists of equal length, a draw has the same range for either sex. A name added to one list
// needs a counterpart in the other, or the build stops here.
static_assert(std::size(kFeminins) == std::size(kMasculins));

// Chantier::MotDePasse joins two of these and a number from 10 to 99, as in Compas-Buvard-42; the
// same word may come twice. They are spelt without accents, even "Equerre" and "Planisphere",
// which keeps the passwords in plain ASCII whatever the keyboard or encoding.
constexpr std::string_view kMots[] = {"Cartable", "Encrier", "Boussole", "Tableau",     "Pupitre",
                                      "Plumier",  "Ardoise", "Compas",   "Planisphere", "Buvard",
                                      "Classeur", "Equerre", "Trombone", "Agrafe"};
constexpr std::string_view kNomsAmphis[] = {"Amphi Curie", "Amphi Descartes", "Amphi George Sand", "Amphi Césaire"};
// "Espagnol" is also a subject of the languages department below, so a label alone does not tell
// an option from a subject.
constexpr std::string_view kNomsOptions[] = {"Cybersécurité", "Science des données", "Entrepreneuriat", "Espagnol"};
// Used both as birthplace and as home town, each drawn separately, so a student often lives
// elsewhere than where he was born.
constexpr std::string_view kNomsVilles[] = {"Valmont",  "Rives-sur-Orne",   "Saint-Aubin", "Montclair", "Les Tilleuls",
                                            "Beaulieu", "Port-Sainte-Anne", "Villeneuve",  "La Ferté",  "Grandpré"};

}  // namespace

// The spans copy nothing: they point to the arrays above, which last as long as the program. A
// const at this level is private to its unit unless it is declared extern, so noms.h has to be
// included here for the other units to see them.
const std::span<const std::string_view> kNomsDeFamille = kNoms;
const std::span<const std::string_view> kPrenomsFeminins = kFeminins;
const std::span<const std::string_view> kPrenomsMasculins = kMasculins;
const std::span<const std::string_view> kMotsDePasse = kMots;
const std::span<const std::string_view> kAmphis = kNomsAmphis;
const std::span<const std::string_view> kOptions = kNomsOptions;
const std::span<const std::string_view> kVilles = kNomsVilles;

// Short name, then full name. The closing message of main gives "L1 MIAGE" as its example, so
// renaming that entry means changing the message too. The size is fixed in the type: an entry too
// many does not compile, while a missing one leaves an empty class without a warning.
const std::array<ClasseNommee, 6> kClasses = {{
    {"L1 MIAGE", "Licence 1 Méthodes informatiques appliquées à la gestion"},
    {"L2 MIAGE", "Licence 2 Méthodes informatiques appliquées à la gestion"},
    {"L3 MIAGE", "Licence 3 Méthodes informatiques appliquées à la gestion"},
    {"LP Données", "Licence professionnelle Métiers de la donnée"},
    {"M1 MIAGE", "Master 1 Ingénierie des systèmes d'information"},
    {"M2 MIAGE", "Master 2 Ingénierie des systèmes d'information"},
}};

// A code, a name and ten subjects for each department, 120 subjects in all. Here too a department
// left out without lowering the size would remain as an empty one at the end. The subject labels
// reach the user well beyond the timetable: RemplirProgrammes names programmes after them and
// prints them as titles in the PDFs, so they must fit CP1252 and hold no unpaired parenthesis.
const std::array<Departement, 12> kDepartements = {{
    {"INF",
     "Informatique",
     {"Algorithmique", "Bases de données", "Programmation objet", "Réseaux", "Systèmes d'exploitation",
      "Génie logiciel", "Compilation", "Sécurité", "Intelligence artificielle", "Architecture"}},
    {"MAT",
     "Mathématiques",
     {"Analyse", "Algèbre linéaire", "Probabilités", "Statistiques", "Recherche opérationnelle",
      "Mathématiques discrètes", "Géométrie", "Topologie", "Calcul scientifique", "Logique"}},
    {"GES",
     "Gestion",
     {"Comptabilité", "Droit des contrats", "Marketing", "Économie d'entreprise", "Gestion de projet",
      "Contrôle de gestion", "Finance", "Ressources humaines", "Fiscalité", "Logistique"}},
    {"LAN",
     "Langues et communication",
     {"Anglais", "Espagnol", "Expression écrite", "Communication orale", "Culture générale", "Projet professionnel",
      "Allemand", "Italien", "Traduction", "Phonétique"}},
    {"PHY",
     "Physique",
     {"Mécanique", "Optique", "Thermodynamique", "Électromagnétisme", "Physique quantique", "Acoustique", "Astronomie",
      "Électronique", "Matériaux", "Instrumentation"}},
    {"CHI",
     "Chimie",
     {"Chimie organique", "Chimie minérale", "Cinétique", "Chimie analytique", "Polymères", "Spectroscopie",
      "Électrochimie", "Chimie verte", "Catalyse", "Sécurité chimique"}},
    {"BIO",
     "Biologie",
     {"Génétique", "Écologie", "Biologie cellulaire", "Botanique", "Zoologie", "Microbiologie", "Physiologie",
      "Biochimie", "Immunologie", "Évolution"}},
    {"DRO",
     "Droit",
     {"Droit civil", "Droit pénal", "Droit constitutionnel", "Droit européen", "Droit du travail", "Procédure",
      "Droit administratif", "Histoire du droit", "Libertés publiques", "Droit de l'environnement"}},
    {"HIS",
     "Histoire",
     {"Histoire ancienne", "Histoire médiévale", "Histoire moderne", "Histoire contemporaine", "Archéologie",
      "Paléographie", "Histoire de l'art", "Historiographie", "Géographie", "Patrimoine"}},
    {"LET",
     "Lettres",
     {"Littérature française", "Littérature comparée", "Grammaire", "Stylistique", "Latin", "Grec ancien", "Théâtre",
      "Poésie", "Linguistique", "Ancien français"}},
    {"PSY",
     "Psychologie",
     {"Psychologie clinique", "Psychologie sociale", "Neurosciences", "Psychologie du développement", "Psychométrie",
      "Ergonomie", "Psychopathologie", "Cognition", "Éthologie", "Entretien clinique"}},
    {"SPO",
     "Sciences du sport",
     {"Anatomie", "Biomécanique", "Athlétisme", "Natation", "Sports collectifs", "Gymnastique", "Nutrition",
      "Pédagogie du sport", "Escalade", "Préparation physique"}},
}};
