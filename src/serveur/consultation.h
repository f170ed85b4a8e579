#pragma once

class IUtilisateurConnecte;
struct IdentiteService;

// Most operations test no right: clients offer them only to accounts that may modify, and the main server does not take
// their word for it. Throws "Droits insuffisants" when he may only consult and that service is not among his.
void ExigerAccesAuService(const IUtilisateurConnecte& utilisateur, const IdentiteService& service);
