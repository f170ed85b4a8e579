// The program with a demonstration school, in a folder of its own.
import { execFileSync, spawn } from "node:child_process";
import { mkdtempSync, rmSync, symlinkSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";

const { PROGRAMME, ECOLE } = process.env;
// Other sites may show the timetables of teachers.
const kReglages =
  "<ROOT><PARAMETRESSERVEURHTTP><INTEGRERLESKRTPOURLESENSEIGNANTS>1</INTEGRERLESKRTPOURLESENSEIGNANTS></PARAMETRESSERVEURHTTP></ROOT>";

export class Site {
  #dossier = mkdtempSync(join(tmpdir(), "site-"));
  #port = 0;
  #processus;

  constructor() {
    for (const nom of ["Config.lng", "CxServeurHttp.fr.langue", "wwwroot"]) {
      symlinkSync(join(dirname(PROGRAMME), nom), join(this.#dossier, nom));
    }
    writeFileSync(join(this.#dossier, "CxServeurHttp.xcfg"), kReglages);
    const sortie = execFileSync(ECOLE, [join(this.#dossier, "Ecole.cmx")], { encoding: "utf8" });
    [, this.identifiant, this.motDePasse] = /identifiant (.+), mot de passe (\S+)/.exec(sortie);
  }

  get adresse() {
    return `http://127.0.0.1:${this.#port}`;
  }

  // On the same port as before.
  async ouvrir() {
    this.#processus = spawn(
      PROGRAMME,
      ["--", "--port", String(this.#port), "--base", join(this.#dossier, "Ecole.cmx")],
      {
        stdio: ["ignore", "ignore", "pipe"],
        env: {
          ...process.env,
          DISPLAY: "",
          ORSOLEN_DOSSIER: `${this.#dossier}/`,
          ORSOLEN_REGISTRE_MACHINE: join(this.#dossier, "machine.reg"),
          APPDATA: join(this.#dossier, "utilisateur"),
        },
      },
    );
    this.#port = await new Promise((reprendre, abandonner) => {
      let sortie = "";
      this.#processus.stderr
        .setEncoding("utf8")
        .on("data", (texte) => {
          sortie += texte;
          const port = /http:\/\/localhost:(\d+)\//.exec(sortie)?.[1];
          if (port) reprendre(Number(port));
        })
        .on("end", () => abandonner(new Error(`The program ended:\n${sortie}`)));
    });
  }

  async arreter() {
    const fin = new Promise((reprendre) => this.#processus.once("exit", reprendre));
    this.#processus.kill();
    await fin;
  }

  async fermer() {
    await this.arreter();
    rmSync(this.#dossier, { recursive: true });
  }
}
