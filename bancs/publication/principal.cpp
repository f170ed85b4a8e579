#include "mesures.h"

int main() { MesurerPremiereReponse(); }
