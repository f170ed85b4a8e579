/*
 * Declares the storage of class partitions and sets their display flags after reading. Whether a
 * partition is shown extracted and unfolded depends on the version of the data and on the command
 * being carried out.
 */
#include "domaine/ressources/partition.h"

TXiPartition::TXiPartition(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiPartition", "PARTITION")
                      .champ("Ident", &R::Ident)
                      .champ("Nom", &R::Nom)
                      .ref("NumeroClasse", &R::NumeroClasse, "TXiRessource", Nul::Interdit)
                      .champ("CouleurParties", &R::CouleurParties)
                      .champ("EstExtrait", &R::EstExtrait)
                      .enMemoire()
                      .fichier(".PRT")
                      .avant({6, 0, 99},
                             {{"Nom", TexteAnsi(30)}, 1, "Ident", {"NumeroClasse", kParPosition}, "CouleurParties"})
                      .avant({7, 0, 99}, {"Ident", {"Nom", TexteAnsi(30)}, "NumeroClasse", "CouleurParties"})) {}

// TryGet lets a number without article give false instead of needing a check by the caller.
bool TXiPartition::LaPartitionEstDeployee(Cardinal numero) const {
  const R* partition = TryGet(numero);
  return partition && partition->EstDeployee;
}

void TXiPartition::ApresLecture(R& partition, ContexteLecture& contexte) const {
  // The lower bound is included and the upper one is not: 6.0.99 returns here, 7.0.99 goes on to
  // the command.
  if (contexte.version >= NumeroVersion{6, 0, 99} && contexte.version < NumeroVersion{7, 0, 99}) return;  // stay folded
  // Both flags are set together, and for this command alone; otherwise they stay as they were.
  if (contexte.commande == T_NetCommande::C) partition.EstExtrait = partition.EstDeployee = true;
}
