// Checks the models under content/ against what the game relies on. Run: node art/models/check.mjs; ends with 1 when something is wrong.
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { PLAN, SIZE } from './atlas.mjs';
import { CLIPS } from './clips.mjs';
import { LOOK } from './look.mjs';
import { rgb, sub } from './maths.mjs';
import { open } from './read.mjs';
import { BONES } from './rig.mjs';

const content = new URL('../../content/', import.meta.url), wrong = [], expect = (holds, text) => { if (!holds) wrong.push(text); };
const list = folder => readdirSync(new URL(folder, content)).map(name => folder + name);
const load = path => open(readFileSync(new URL(path, content)));
const triangles = ({ json }, mesh) => mesh.primitives.reduce((sum, p) => sum + json.accessors[p.indices].count / 3, 0);
const MOST = { Toy: 11000, ToyMatch: 2700, ToyLow: 1000 }, SUFFIX = { Toy: '', ToyMatch: '_match', ToyLow: '_low' };

function checkNumbers(path, { json, read }) {
    for (const mesh of json.meshes) for (const { attributes: a, indices } of mesh.primitives) {
        const n = json.accessors[a.POSITION].count;
        expect(read(indices).flat().every(i => i < n), `${path} ${mesh.name}: an index beyond the vertices`);
        expect(read(a.NORMAL).every(v => Math.abs(Math.hypot(...v) - 1) < .02), `${path} ${mesh.name}: a normal that is no unit vector`);
        if (!a.WEIGHTS_0) continue;
        const whole = read(a.WEIGHTS_0).every(w => Math.abs(w.reduce((x, y) => x + y) - 1) < .001);
        expect(whole, `${path} ${mesh.name}: weights that do not add up to 1`);
        expect(read(a.JOINTS_0).flat().every(j => j < BONES.length), `${path} ${mesh.name}: an unknown bone`);
    }
}

// Every corner of a triangle lies in the same section of the body's atlas, so no part ever shows another's colour.
function checkAtlas(path, { json, read }) {
    const section = ([u, v]) => Object.keys(PLAN).find(k => {
        const { x, y, w, h } = PLAN[k];
        return u * SIZE >= x + 2 && u * SIZE <= x + w - 2 && v * SIZE >= y + 2 && v * SIZE <= y + h - 2;
    });
    for (const mesh of json.meshes) for (const { attributes: a, indices } of mesh.primitives) {
        const where = read(a.TEXCOORD_0).map(section), corners = read(indices).flat();
        expect(where.every(Boolean), `${path} ${mesh.name}: a place outside all sections of the atlas`);
        expect(corners.every((c, i) => where[c] === where[corners[i - i % 3]]), `${path} ${mesh.name}: a triangle across two sections`);
    }
}

const heaviest = { Toy: 0, ToyMatch: 0, ToyLow: 0 };      // the heaviest part of each kind, summed
for (const folder of ['Hairs', 'Beards', 'Attachs', 'Eyebrows', 'Teeth']) {
    const worst = {};
    for (const path of list(`PlayerParts/${folder}/Meshes/`)) {
        const model = load(path), name = path.match(/(\w+)\.glb/)[1];
        checkNumbers(path, model);
        if (folder !== 'Teeth') checkAtlas(path, model);
        for (const size in SUFFIX) {
            const mesh = model.json.meshes.find(m => m.name === name + SUFFIX[size]);
            expect(mesh, `${path}: no mesh ${name + SUFFIX[size]}`);
            worst[size] = Math.max(worst[size] ?? 0, mesh ? triangles(model, mesh) : 0);
        }
    }
    for (const size in worst) heaviest[size] += worst[size];
}

for (const size in MOST) for (const name of [size, size.replace('Toy', 'ToyKeeper')]) {
    const path = `PlayerParts/Characters/Models/${name}.glb`, model = load(path), { json } = model;
    const bones = json.skins[0].joints.map(j => json.nodes[j].name), sum = triangles(model, json.meshes[0]) + heaviest[size];
    checkNumbers(path, model);
    checkAtlas(path, model);
    expect([json.meshes, json.meshes[0].primitives, json.materials].every(all => all.length === 1), `${path}: more than one draw call`);
    expect(bones.join() === BONES.map(b => b[0]).join(), `${path}: another skeleton`);
    expect(sum <= MOST[size], `${path}: ${sum} triangles with the heaviest parts, ${MOST[size]} allowed`);
    console.log(`${name}: ${triangles(model, json.meshes[0])} triangles, ${sum} with the heaviest parts of every kind`);
}

{
    const path = 'PlayerParts/Characters/Models/ToyMoves.glb', { json } = load(path), clips = json.animations.map(a => a.name);
    expect(json.skins[0].joints.map(j => json.nodes[j].name).join() === BONES.map(b => b[0]).join(), `${path}: another skeleton`);
    expect(clips.join() === CLIPS.map(c => c.name).join() && new Set(clips).size === clips.length, `${path}: other clips`);
    for (const name of ['Player', 'MenuPlayer']) {
        const text = readFileSync(new URL(`Controllers/${name}.controller.xml`, content), 'utf8');
        for (const [, clip] of text.matchAll(/(?:clip|<Clip name)="([^"]+)"/g)) expect(clips.includes(clip), `${name}: no clip ${clip}`);
    }
}

const grounds = list('Stadiums/').filter(path => !path.includes('.')).map(path => `${path}/`);
for (const path of ['Models/Balls/', ...grounds].flatMap(list).filter(path => path.endsWith('.glb'))) {
    const model = load(path);
    checkNumbers(path, model);
    console.log(`${path}: ${model.json.meshes.reduce((sum, m) => sum + triangles(model, m), 0)} triangles`);
}

// How far apart two colours are for the eye; a shirt stands out from 28 on.
const lab = hex => {
    const [r, g, b] = rgb(hex).map(c => c / 255).map(c => c <= .04045 ? c / 12.92 : ((c + .055) / 1.055) ** 2.4);
    const [x, y, z] = [
        (.4124 * r + .3576 * g + .1805 * b) / .9505,
        .2126 * r + .7152 * g + .0722 * b,
        (.0193 * r + .1192 * g + .9505 * b) / 1.089,
    ].map(t => t > .008856 ? Math.cbrt(t) : 7.787 * t + 16 / 116);
    return [116 * y - 16, 500 * (x - y), 200 * (y - z)];
};
for (const [ground, { grass }] of Object.entries(LOOK.stadium)) for (const green of grass) for (const shirt of LOOK.kit)
    expect(Math.hypot(...sub(lab(shirt), lab(green))) >= 28, `${ground}: a shirt in ${shirt} melts into the grass`);

const size = path => {
    const all = readdirSync(new URL(path, content), { withFileTypes: true });
    return all.reduce((sum, f) => sum + (f.isDirectory() ? size(`${path + f.name}/`) : statSync(new URL(path + f.name, content)).size), 0);
};
const total = ['PlayerParts/', 'Models/', 'Stadiums/'].reduce((sum, folder) => sum + size(folder), 0);
expect(total < 14e6, `${total} bytes in all`);
console.log(wrong.length ? wrong.join('\n') : `all well, ${(total / 1e6).toFixed(1)} MB`);
process.exit(wrong.length ? 1 : 0);
