#pragma once

#include <string>
#include <string_view>

#include "domaine/web/types_http.h"
#include "plateforme/types.h"

class TBaseXiCX;

// Lists for the school's own programs on this machine, with the address of everybody's timetable. They are XML
// documents in ISO-8859-1: send them as they are. People who are not published stand there too.

// By the number of the list: 0 classes, 1 students, 2 teachers, 3 rooms, 4 classes with the address of the list of
// their students, 5 an empty document; empty for another one.
std::string ComposerExportDirect(const TBaseXiCX& base, Cardinal code);
std::string CreerListeXmlRessources(const TBaseXiCX& base, TypeHttpRessourceInternet genre);
std::string CreerListeXmlDiplomes(const TBaseXiCX& base);
// The students of the class with exactly that login; nobody when there is none.
std::string CreerListeXmlElevesDeDiplome(const TBaseXiCX& base, std::string_view identifiant);

// Where the timetable of a resource or a student stands, and the list of the students of a class: addresses within the
// site. Empty for who has no login.
std::string UrlEmploiDuTempsRessource(const TBaseXiCX& base, Cardinal numero, TypeHttpRessourceInternet genre);
std::string UrlListeElevesDiplome(const TBaseXiCX& base, Cardinal classe);
