/*
 * Builds the display names that converting an old letter or SMS needs: a student's from Eleve,
 * anyone else's from Ressource.
 */
#include "domaine/anciens/messages.h"

#include "domaine/eleves/eleve.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/ressources/ressource.h"

std::string NomIndividuMessage(const TBaseXiCX& base, Integer genre, Cardinal numero) {
  const auto nom = [numero](const auto& table) {
    const auto* individu = table.TryGet(numero);
    // A number without an article gives an empty name, not an error.
    return individu ? individu->Nom : std::string();
  };
  return genre == GIM_Etudiant ? nom(base.Eleve) : nom(base.Ressource);
}

std::string NomsClassesIndividuMessage(const TBaseXiCX& base, Integer genre, Cardinal numero) {
  std::string noms;
  if (genre != GIM_Etudiant) return noms;
  for (const Cardinal classe : base.RelationRessourceEleve.ListeClassesDeLEleve(numero)) {
    // Any genre but GIM_Etudiant looks in Ressource, where the classes stand too.
    noms += (noms.empty() ? "" : ", ") + NomIndividuMessage(base, GIM_Enseignant, classe);
  }
  return noms;
}
