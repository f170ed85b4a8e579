/*
 * Gathers the switches and numeric settings of the libraries in one table, each with its path,
 * default and description. Each member hands *this to its constructor, which adds it to the list
 * kept by the base class, so declaring a member is all it takes to register it. The template type
 * decides which kind of value the option becomes in the property tree.
 */
#pragma once

#include "fondation/options/options.h"

// The switches of the rooms that know nothing of the product.
struct TOptionsWrapperLibrairies : TOptionsWrapper {
  TOptionsWrapperLibrairies() : TOptionsWrapper("TOptionsWrapperLibrairies", "Options librairies") {}

  // A path without a dot is a plain value at the top of the tree. No option can then be called
  // "debug.x", because TProprietes throws when a path leads through a plain value.
  TOption<bool> Debug{*this, "debug", false, "active le mode de debug (accès aux menus + infos détaillées)"};
  TOption<bool> AssertionsAsmInt3{*this, "assertions.asm_int_3", false,
                                  SansEffetIci("point d'arrêt automatique sur assertion fausse")};
  TOption<bool> TraceActif{*this, "trace.actif", false, SansEffetIci("activation des traces")};
  TOption<bool> XiDebugXi{*this, "xi.debugxi", false, SansEffetIci("debug des xi")};
  TOption<bool> XiDecalageXi{*this, "xi.decalagexi", false,
                             SansEffetIci("décalage numéros articles des xi (désactivez pour cacher les bugs)")};
  TOption<bool> XiVerifReferencement{
      *this, "xi.verifreferencement", false,
      SansEffetIci("assert sur référencements invalides (désactivez pour cacher les bugs)")};
  TOption<bool> XiVerifXiModifie{*this, "xi.verifximodifie", false, "vérification de non validation"};
  TOption<bool> XiCheckIndexes{*this, "xi.checkIndexes", false, "vérification des indexes"};
  // The one Boolean of this table that starts as true.
  TOption<bool> XiIgnoreCheckCurrent{*this, "xi.IgnoreCheckCurrent", true,
                                     SansEffetIci("ignore interdiction usage article \"courant\"")};
  TOption<bool> NetBaseAffichageTrace{*this, "netbase.affichageTrace", false,
                                      "Affichage du compte rendu de la lecture et écriture"};
  TOption<bool> ResultatBaseTracer{*this, "resultatbase.tracer", false,
                                   "trace dans le journal d'événements chaque déclenchement d'un TResultatBase"};
  // A sibling of "resultatbase.tracer" and not a child of it: that name holds a plain value, so it
  // cannot be a sub-tree too.
  TOption<bool> ResultatBaseTracerPileAppel{
      *this, "resultatbase.tracerpileappel", false,
      "trace dans le journal d'événements la pile d'appels après le déclenchement d'un TResultatBase"};
  // Integer rather than Cardinal, because the default -1 needs a signed type.
  TOption<Integer> ResultatBaseProfondeurPileAppels{*this, "resultatbase.profondeurpileappels", -1,
                                                    "Profondeur pile d'appels (-1 pour tracer la pile complète)"};
  TOption<bool> ServeurHttpDesactiverFiltreFichiers{*this, "serveurhttp.desactiverfiltrefichiers", false,
                                                    "Désactiver le filtrage des fichiers Http"};
  // Paths ignore letter case, so "sms.tracersms" would name this same option.
  TOption<bool> SmsTracerSms{*this, "SMS.TracerSMS", false, SansEffetIci("Désactiver l'envoi des SMS et Tracer")};
  TOption<bool> SmsTracerReponse{*this, "SMS.TracerReponse", false, SansEffetIci("Tracer la réponse")};
  TOption<Cardinal> ReseauTaillePaquetsFlux{*this, "reseau.TaillePaquetsFlux", 64,
                                            "Taille des \"paquets\" lors de l'envoi de flux (en Ko)"};
  TOption<Cardinal> ReseauTraceChargementBase{*this, "reseau.TraceChargementBase", 0,
                                              "Trace des temps de transfert de flux"};
};
