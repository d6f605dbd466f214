// Takes a picture of exported models in the look's light, to compare with the boards. Needs chromium.
// Run: node art/models/picture.mjs SCENES.json OUT.png, a list of scenes as view/viewer.js describes them, each with w and h; paths start at content/.
import { execFileSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { LOOK } from './look.mjs';

const [scenesFile, out] = process.argv.slice(2), scenes = JSON.parse(readFileSync(scenesFile)), content = new URL('../../content/', import.meta.url), files = {};
const collect = thing => {
    for (const path of [thing.model, thing.texture]) if (path) files[path] ??= readFileSync(new URL(path, content)).toString('base64');
    for (const other of [...(thing.wear ?? []), thing.ball]) if (other) collect(other);
};
for (const scene of scenes) scene.things.forEach(collect);

const width = Math.max(...scenes.map(s => s.x + s.w)), height = Math.max(...scenes.map(s => s.y + s.h)), folder = mkdtempSync(join(tmpdir(), 'picture-'));
const source = name => readFileSync(new URL(name, import.meta.url), 'utf8');
const page = `<!doctype html><meta charset="utf-8"><body style="margin:0;background:#2B1A48"><script>${source('read.mjs').replaceAll('export ', '')}${source('view/viewer.js')}
const files = ${JSON.stringify(files)}, scenes = ${JSON.stringify(scenes)}, light = ${JSON.stringify(LOOK.light)};
for (const k in files) files[k] = { bytes: Uint8Array.from(atob(files[k]), c => c.charCodeAt(0)) };
Viewer.prepare(files);
onload = () => { for (const s of scenes) {
    const c = document.createElement('canvas'); c.width = s.w; c.height = s.h; c.style.cssText = 'position:absolute;left:' + s.x + 'px;top:' + s.y + 'px'; document.body.append(c);
    try { Viewer.show(c, s, files, light); } catch (e) { document.body.append(String(e.stack)); }
} };
</script>`;
writeFileSync(join(folder, 'page.html'), page);
execFileSync('chromium', ['--headless', '--no-sandbox', '--disable-gpu', '--enable-unsafe-swiftshader', '--no-first-run', '--disable-background-networking', '--disable-component-update', '--disable-sync', '--hide-scrollbars',
    `--user-data-dir=${join(folder, 'profile')}`, `--window-size=${width},${height}`, `--screenshot=${out}`, pathToFileURL(join(folder, 'page.html')).href], { stdio: ['ignore', 'ignore', 'pipe'] });
rmSync(folder, { recursive: true, force: true });
