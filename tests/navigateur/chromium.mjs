// Drives a Chromium without a screen, through the pipe that it offers to its developers.
import { spawn } from "node:child_process";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

const kAttente = 60000;

export async function ouvrirChromium() {
  const profil = mkdtempSync(join(tmpdir(), "chromium-"));
  const processus = spawn(
    "chromium",
    [
      "--headless=new",
      "--no-sandbox",
      "--disable-gpu",
      "--disable-dev-shm-usage",
      "--no-first-run",
      "--disable-background-networking",
      "--disable-component-update",
      "--hide-scrollbars",
      "--remote-debugging-pipe",
      `--user-data-dir=${profil}`,
      "about:blank",
    ],
    // In another locale it cannot open a file whose name has an accent.
    { stdio: ["ignore", "ignore", "ignore", "pipe", "pipe"], env: { ...process.env, LC_ALL: "C.UTF-8" } },
  );
  const [, , , vers, depuis] = processus.stdio;
  const attentes = new Map();
  const ecouteurs = new Set();
  const pages = [];
  let numero = 0;
  let reste = "";
  depuis.setEncoding("utf8").on("data", (texte) => {
    const messages = (reste + texte).split("\0");
    reste = messages.pop();
    for (const message of messages.map(JSON.parse)) {
      const attente = attentes.get(message.id);
      attentes.delete(message.id);
      if (!attente) ecouteurs.forEach((ecouteur) => ecouteur(message));
      else if (message.error) attente.abandonner(new Error(message.error.message));
      else attente.reprendre(message.result);
    }
  });
  const commander = (method, params = {}, sessionId = undefined) =>
    new Promise((reprendre, abandonner) => {
      attentes.set(++numero, { reprendre, abandonner });
      vers.write(`${JSON.stringify({ id: numero, method, params, sessionId })}\0`);
    });

  return {
    // A page of its own visitor, as wide as a phone or a screen.
    async ouvrirPage(url, { largeur = 1280, hauteur = 850, mobile = false, sombre = false } = {}) {
      const { browserContextId } = await commander("Target.createBrowserContext");
      const { targetId } = await commander("Target.createTarget", { url: "about:blank", browserContextId });
      const { sessionId } = await commander("Target.attachToTarget", { targetId, flatten: true });
      const page = new Page((methode, parametres) => commander(methode, parametres, sessionId), mobile);
      ecouteurs.add((message) => message.sessionId === sessionId && page.noter(message));
      for (const domaine of ["Page", "Runtime", "Network", "Log"]) await page.commander(`${domaine}.enable`);
      await page.commander("Emulation.setDeviceMetricsOverride", {
        width: largeur,
        height: hauteur,
        deviceScaleFactor: mobile ? 2 : 1,
        mobile,
      });
      await page.commander("Emulation.setTouchEmulationEnabled", { enabled: mobile });
      // No iPhone tells a page that it is about to be left.
      if (mobile)
        await page.commander("Page.addScriptToEvaluateOnNewDocument", {
          source: "addEventListener('beforeunload', (evenement) => evenement.stopImmediatePropagation(), true)",
        });
      if (sombre)
        await page.commander("Emulation.setEmulatedMedia", {
          features: [{ name: "prefers-color-scheme", value: "dark" }],
        });
      await page.commander("Emulation.setFocusEmulationEnabled", { enabled: true });
      page.fermer = () => commander("Target.disposeBrowserContext", { browserContextId });
      pages.push(page);
      await page.aller(url);
      return page;
    },
    async fermerPages() {
      for (const page of pages.splice(0)) await page.fermer();
    },
    async fermer() {
      const fin = new Promise((reprendre) => processus.once("exit", reprendre));
      await commander("Browser.close").catch(() => {});
      await fin;
      rmSync(profil, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}

class Page {
  erreurs = [];
  octets = 0; // received since the page was opened
  #requetes = new Set(); // not answered yet
  #evenements = new Map();
  #touchee = 0; // when the last touch began
  #premiere = 0; // when the first half of a double touch was, for the browser

  constructor(commander, tactile) {
    Object.assign(this, { commander, tactile });
  }

  noter({ method, params }) {
    this.#evenements.get(method)?.(params);
    if (method === "Runtime.consoleAPICalled" && params.type === "error") this.erreurs.push(params.args[0].description);
    if (method === "Runtime.exceptionThrown")
      this.erreurs.push(params.exceptionDetails.exception?.description ?? params.exceptionDetails.text);
    if (method === "Log.entryAdded" && params.entry.level === "error")
      this.erreurs.push(`${params.entry.text} ${params.entry.url ?? ""}`);
    // Nobody tells what became of the requests of a page that is left.
    if (method === "Page.frameNavigated" && !params.frame.parentId) this.#requetes.clear();
    if (method === "Network.requestWillBeSent") this.#requetes.add(params.requestId);
    if (method === "Network.loadingFinished" || method === "Network.loadingFailed")
      this.#requetes.delete(params.requestId);
    if (method === "Network.loadingFinished") this.octets += params.encodedDataLength;
  }

  // The next event of that name.
  evenement(nom) {
    return new Promise((reprendre) => this.#evenements.set(nom, reprendre));
  }

  async aller(url) {
    await this.commander("Page.navigate", { url });
    await this.attendre("document.readyState === 'complete'");
  }

  async evaluer(expression) {
    const { result, exceptionDetails } = await this.commander("Runtime.evaluate", {
      expression,
      returnByValue: true,
      awaitPromise: true,
    });
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text);
    return result.value;
  }

  // Until it has shown all that it asked the server for. Behind a window it may wait for its visitor.
  async attendreCalme() {
    const occupe = "(document.querySelector('dialog') ?? document).querySelector('[aria-busy], [inert]')";
    do await this.attendre(`!${occupe} && document.getAnimations().length === 0`);
    while (this.#requetes.size > 0);
  }

  // Until the expression is true; answers its value.
  async attendre(expression) {
    for (const limite = Date.now() + kAttente; Date.now() < limite;) {
      // A page that is just being left cannot answer.
      const valeur = await this.evaluer(`(() => { try { return ${expression}; } catch { return false; } })()`).catch(
        () => false,
      );
      if (valeur) return valeur;
      await new Promise((reprendre) => setTimeout(reprendre, 20));
    }
    throw new Error(
      `${expression} stays false; the page shows: ${await this.evaluer("document.body.innerText")}\n${this.erreurs.join("\n")}`,
    );
  }

  // The first element that matches, once its text or its label holds this one. Answers the expression that finds it. A
  // window that was closed goes with the next frame, and the page is drawn anew: whoever writes before loses it.
  async trouver(selecteur, texte = "") {
    const element = `[...document.querySelectorAll(${JSON.stringify(selecteur)})]
      .find((e) => (e.textContent + e.ariaLabel).includes(${JSON.stringify(texte)}))`;
    await this.attendre(`!document.querySelector("dialog:not([open])") && ${element} !== undefined`);
    return element;
  }

  async lire(selecteur, texte = "") {
    // The page may draw it anew meanwhile.
    const [lu] = await this.attendre(`[${await this.trouver(selecteur, texte)}.textContent.trim()]`);
    return lu;
  }

  compter(selecteur) {
    return this.evaluer(`document.querySelectorAll(${JSON.stringify(selecteur)}).length`);
  }

  // By script, whatever lies over it: for tests about something else than the way there.
  async cliquer(selecteur, texte = "") {
    await this.attendre(`(${await this.trouver(selecteur, texte)}.click(), true)`);
  }

  // Where a hand reaches the element without scrolling, or null.
  async point(selecteur, texte = "") {
    return this.evaluer(`{ const element = ${await this.trouver(selecteur, texte)};
      const [{ x, y, width, height }] = element.getClientRects();
      const milieu = { x: x + width / 2, y: y + height / 2 };
      element.contains(document.elementFromPoint(milieu.x, milieu.y)) ? milieu : null; }`);
  }

  // As visitors do, with the mouse or on a phone with a finger: a label passes the click on to its field, and a second
  // one hits whatever the first has put there.
  async pointer(selecteur, texte = "", clics = 1) {
    const element = await this.trouver(selecteur, texte);
    await this.attendreCalme();
    let point = await this.point(selecteur, texte);
    if (!point) {
      await this.evaluer(`${element}.scrollIntoView({ block: "center" })`);
      point = await this.point(selecteur, texte);
    }
    if (!point) throw new Error(`Something lies over ${selecteur} ${texte}`);
    for (let clic = 1; clic <= clics; clic++) {
      await this.attendreCalme();
      await this.presser(point, clic);
    }
  }

  // At once, whatever the page is still waiting for.
  async presser({ x, y }, clickCount = 1) {
    // Browsers take two touches within half a second for a double one, which no hand makes by chance.
    const reste = this.#touchee + 500 - Date.now();
    if (this.tactile && clickCount === 1 && reste > 0) await new Promise((reprendre) => setTimeout(reprendre, reste));
    this.#touchee = Date.now();
    if (this.tactile) {
      // The second half follows at once, however busy the machine is.
      const timestamp = clickCount === 1 ? (this.#premiere = Date.now() / 1000) : this.#premiere + 0.1;
      await this.commander("Input.dispatchTouchEvent", { type: "touchStart", timestamp, touchPoints: [{ x, y }] });
      await this.commander("Input.dispatchTouchEvent", { type: "touchEnd", timestamp, touchPoints: [] });
      return;
    }
    for (const type of ["mousePressed", "mouseReleased"]) {
      await this.commander("Input.dispatchMouseEvent", { type, x, y, button: "left", clickCount });
    }
  }

  // Into whatever has the keyboard, at its caret.
  ecrire(text) {
    return this.commander("Input.insertText", { text });
  }

  // In place of what the field holds.
  async taper(selecteur, texte) {
    await this.pointer(selecteur);
    await this.commander("Input.dispatchKeyEvent", { type: "keyDown", key: "a", commands: ["selectAll"] });
    await this.ecrire(texte);
  }

  async choisir(selecteur, texte) {
    const option = await this.trouver(`${selecteur} option`, texte);
    await this.evaluer(`{ const option = ${option}; option.selected = true;
      option.closest("select").dispatchEvent(new Event("change")); }`);
  }

  async touche(key) {
    const parametres = {
      key,
      windowsVirtualKeyCode: {
        Tab: 9,
        Enter: 13,
        Escape: 27,
        " ": 32,
        ArrowLeft: 37,
        ArrowUp: 38,
        ArrowRight: 39,
        ArrowDown: 40,
      }[key],
      text: { Enter: "\r", " ": " " }[key],
    };
    await this.commander("Input.dispatchKeyEvent", { type: "keyDown", ...parametres });
    await this.commander("Input.dispatchKeyEvent", { type: "keyUp", ...parametres });
  }

  // With that key alone.
  async atteindre(selecteur, touche = "Tab") {
    await this.trouver(selecteur);
    for (let essai = 0; essai < 100; essai++) {
      if (await this.evaluer(`document.activeElement.matches(${JSON.stringify(selecteur)})`)) return;
      await this.touche(touche);
    }
    throw new Error(`${touche} does not lead to ${selecteur}`);
  }

  async actionner(selecteur, touche = "Enter") {
    await this.atteindre(selecteur);
    await this.touche(touche);
  }

  // Answers the window for choosing files that this button opens.
  async donnerFichiers(selecteur, texte, ...files) {
    await this.commander("Page.setInterceptFileChooserDialog", { enabled: true });
    const ouverture = this.evenement("Page.fileChooserOpened");
    await this.evaluer(`${await this.trouver(selecteur, texte)}.focus()`);
    await this.touche("Enter");
    await this.commander("DOM.setFileInputFiles", { files, backendNodeId: (await ouverture).backendNodeId });
  }

  async photographier(fichier) {
    await this.evaluer("scrollTo(0, 0)");
    const { data } = await this.commander("Page.captureScreenshot");
    writeFileSync(fichier, data, "base64");
  }

  // The page as it would leave the printer.
  async imprimer() {
    const { data } = await this.commander("Page.printToPDF", { preferCSSPageSize: true, printBackground: true });
    return Buffer.from(data, "base64");
  }
}
