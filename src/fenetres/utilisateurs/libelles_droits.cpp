#include "fenetres/utilisateurs/libelles_droits.h"

namespace {

using enum TypeDroit;

constexpr LibelleDroit kDroitsCours[] = {
    {CoursConsult, Texte{"Droits_CoursConsult", "Consulter les cours"}},
    {CreationSuppressionDeCours, Texte{"Droits_CreationSuppressionDeCours", "Créer et supprimer des cours"}},
    {CreationDeCours, Texte{"Droits_CreationDeCours", "Créer des cours"}},
    {ModificationDeCours, Texte{"Droits_ModificationDeCours", "Modifier des cours"}},
    {SuppressionDeCours, Texte{"Droits_SuppressionDeCours", "Supprimer des cours"}},
    {LancementPlacementAuto, Texte{"Droits_LancementPlacementAuto", "Lancer le placement automatique"}},
    {AutoriserEditionCalendrier, Texte{"Droits_AutoriserEditionCalendrier", "Modifier le calendrier"}},
    {AutoriserAccesAbsences, Texte{"Droits_AutoriserAccesAbsences", "Accéder aux absences"}},
};

constexpr LibelleDroit kDroitsEnseignants[] = {
    {EnseignantsConsult, Texte{"Droits_EnseignantsConsult", "Consulter les enseignants"}},
    {EnseignantsOccConsult, Texte{"Droits_EnseignantsOccConsult", "Consulter leur occupation"}},
    {ServicesProfsConsult, Texte{"Droits_ServicesProfsConsult", "Consulter leurs services"}},
    {CreationDeProf, Texte{"Droits_CreationDeProf", "Créer des enseignants"}},
    {ModificationDeProf, Texte{"Droits_ModificationDeProf", "Modifier des enseignants"}},
    {SuppressionDeProf, Texte{"Droits_SuppressionDeProf", "Supprimer des enseignants"}},
};

constexpr LibelleDroit kDroitsMatieres[] = {
    {ServicesMatiereConsult, Texte{"Droits_ServicesMatiereConsult", "Consulter les services des matières"}},
    {CreationDeMatiere, Texte{"Droits_CreationDeMatiere", "Créer des matières"}},
    {ModificationDeMatiere, Texte{"Droits_ModificationDeMatiere", "Modifier des matières"}},
    {SuppressionDeMatiere, Texte{"Droits_SuppressionDeMatiere", "Supprimer des matières"}},
    {CreationDeCursus, Texte{"Droits_CreationDeCursus", "Créer des cursus"}},
    {ModificationDeCursus, Texte{"Droits_ModificationDeCursus", "Modifier des cursus"}},
    {SuppressionDeCursus, Texte{"Droits_SuppressionDeCursus", "Supprimer des cursus"}},
};

constexpr LibelleDroit kDroitsDiplomes[] = {
    {ServicesClassesConsult, Texte{"Droits_ServicesClassesConsult", "Consulter les services des promotions"}},
    {CreationDeDiplome, Texte{"Droits_CreationDeDiplome", "Créer des promotions"}},
    {ModificationDeDiplome, Texte{"Droits_ModificationDeDiplome", "Modifier des promotions"}},
    {SuppressionDeDiplome, Texte{"Droits_SuppressionDeDiplome", "Supprimer des promotions"}},
    {CreationDeTD, Texte{"Droits_CreationDeTD", "Créer des TD"}},
    {ModificationDeTD, Texte{"Droits_ModificationDeTD", "Modifier des TD"}},
    {SuppressionDeTD, Texte{"Droits_SuppressionDeTD", "Supprimer des TD"}},
    {CreationDeEleve, Texte{"Droits_CreationDeEleve", "Créer des étudiants"}},
    {ModificationDeEleve, Texte{"Droits_ModificationDeEleve", "Modifier des étudiants"}},
    {SuppressionDeEleve, Texte{"Droits_SuppressionDeEleve", "Supprimer des étudiants"}},
};

constexpr LibelleDroit kDroitsSalles[] = {
    {ServicesSallesConsult, Texte{"Droits_ServicesSallesConsult", "Consulter les services des salles"}},
    {CreationDeSalle, Texte{"Droits_CreationDeSalle", "Créer des salles"}},
    {ModificationDeSalle, Texte{"Droits_ModificationDeSalle", "Modifier des salles"}},
    {SuppressionDeSalle, Texte{"Droits_SuppressionDeSalle", "Supprimer des salles"}},
    {RechercheDeSalle, Texte{"Droits_RechercheDeSalle", "Rechercher une salle"}},
    {ReservationDeSalle, Texte{"Droits_ReservationDeSalle", "Réserver une salle"}},
    {VisualisationReservationSalle, Texte{"Droits_VisualisationReservationSalle", "Voir les réservations"}},
    {AutoriserCreationDemandeReservation,
     Texte{"Droits_AutoriserCreationDemandeReservation", "Demander une réservation"}},
    {AutoriserCreationDemandeReservationSiSalleLibre,
     Texte{"Droits_AutoriserCreationDemandeReservationSiSalleLibre", "La demander si la salle est libre"}},
    {RepartirSalles, Texte{"Droits_RepartirSalles", "Répartir les salles"}},
    {AccesSallesDesCoursProteges, Texte{"Droits_AccesSallesDesCoursProteges", "Changer les salles des cours protégés"}},
};

constexpr LibelleDroit kDroitsDiffusion[] = {
    {ActivationImpressions, Texte{"Droits_ActivationImpressions", "Imprimer"}},
    {ActivationGenerationPDF, Texte{"Droits_ActivationGenerationPDF", "Produire des PDF"}},
    {ActivationPDFImprimable, Texte{"Droits_ActivationPDFImprimable", "Produire des PDF imprimables"}},
    {ActivationGenerationPagesHTML, Texte{"Droits_ActivationGenerationPagesHTML", "Produire des pages HTML"}},
    {ActivationExportKrtEnICal, Texte{"Droits_ActivationExportKrtEnICal", "Exporter en iCal"}},
    {ActivationEnvoiMails, Texte{"Droits_ActivationEnvoiMails", "Envoyer des courriels"}},
    {ActivationEmissionSMS, Texte{"Droits_ActivationEmissionSMS", "Envoyer des SMS"}},
    {ActivationLettresEtSMSTypes, Texte{"Droits_ActivationLettresEtSMSTypes", "Modifier les lettres et SMS types"}},
};

constexpr LibelleDroit kDroitsServeur[] = {
    {ActivationUsageExclusif, Texte{"Droits_ActivationUsageExclusif", "Passer en usage exclusif"}},
    {ActivationServiceWeb, Texte{"Droits_ActivationServiceWeb", "Utiliser le service web"}},
};

constexpr RubriqueDroits kRubriques[] = {
    {Texte{"Droits_RubriqueCours", "Cours"}, kDroitsCours},
    {Texte{"Droits_RubriqueEnseignants", "Enseignants"}, kDroitsEnseignants},
    {Texte{"Droits_RubriqueMatieres", "Matières et cursus"}, kDroitsMatieres},
    {Texte{"Droits_RubriqueDiplomes", "Promotions et étudiants"}, kDroitsDiplomes},
    {Texte{"Droits_RubriqueSalles", "Salles"}, kDroitsSalles},
    {Texte{"Droits_RubriqueDiffusion", "Diffusion"}, kDroitsDiffusion},
    {Texte{"Droits_RubriqueServeur", "Serveur"}, kDroitsServeur},
};

}  // namespace

std::span<const RubriqueDroits> RubriquesDesDroits() { return kRubriques; }
