#pragma once

#include "domaine/base_xi.h"
#include "domaine/documents/message.h"

// Letters and SMS of bases below 7.0.99. These knew two kinds of people, teachers (0) and students (1), and the person
// concerned was the one who got the message.

inline Integer DestinataireAncien(Integer genre) { return genre == 1 ? GIM_Etudiant : GIM_Enseignant; }

template <typename Modele>
void ConvertirAncienModele(Modele& modele) {
  modele.Categorie = modele.Categorie == 1 ? CM_MotDePasse : CM_Divers;
  modele.GenreDestinataire = DestinataireAncien(modele.GenreDestinataire);
  modele.ProduitsUtilisateurs = {PQO_CX};
  modele.OptionsVisibilite = modele.GenreDestinataire == GIM_Etudiant ? 1 : 0;
}

// The field that tells the kind of the recipient, on 4 bytes: it decides where the recipient is looked for.
template <typename Message>
void LireDestinataireAncien(Message& message, std::string_view octets, ContexteLecture&) {
  message.GenreDestinataire = message.GenreCible = DestinataireAncien(Lecteur(octets).Read<Integer>());
}

std::string NomIndividuMessage(const TBaseXiCX& base, Integer genre, Cardinal numero);
std::string NomsClassesIndividuMessage(const TBaseXiCX& base, Integer genre, Cardinal numero);  // of a student

template <typename Message>
void ConvertirAncienMessage(const TBaseXiCX& base, Message& message) {
  message.NumeroCible = message.NumeroDestinataire;
  message.NomDestinataire = message.NomCible =
      NomIndividuMessage(base, message.GenreDestinataire, message.NumeroDestinataire);
  message.NomClasseCible = NomsClassesIndividuMessage(base, message.GenreDestinataire, message.NumeroDestinataire);
  message.ProduitEnvoyeur = PQO_CX;
}
