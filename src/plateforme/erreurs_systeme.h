#pragma once

#include <string>
#include <system_error>

// Why a system call failed, in French where users meet it.
std::string RaisonSysteme(const std::error_code& erreur);

// What an exception may tell somebody who works on another machine: of a file that failed, not where it lies here.
std::string RaisonSansChemin(const std::exception& erreur);
