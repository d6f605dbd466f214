// Takes the loading screen's pictures with the game itself.
import { copyFileSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { GROUNDS } from '../models/grounds.mjs';
import { LOOK } from '../models/look.mjs';
import { blend, range, rgb, smooth } from '../models/maths.mjs';
import { png } from '../models/png.mjs';
import { draw } from '../models/textures.mjs';
import { Studio } from './studio.mjs';

const here = fileURLToPath(new URL('.', import.meta.url)), root = join(here, '../..');
// In pixels of 1.5 to a unit, and of one for what stands far away: the first picture of each start waits for these.
const steps = 8, runner = { w: 630, h: 582, density: 1.5 }, toy = { w: 375, h: 340, density: 1 };
const dusk = rgb('#A4537F'), dark = rgb(LOOK.colour.plum);

// What was seen before black and before white tells how much of it one sees through.
function cutOut(black, white) {
    return draw(black.w, black.h, (x, y) => {
        const at = (y * black.w + x) * 4, b = black.px.subarray(at, at + 3), w = white.px.subarray(at, at + 3);
        const alpha = 1 - Math.max(0, w[0] - b[0], w[1] - b[1], w[2] - b[2]) / 255;
        return alpha < .02 ? [0, 0, 0, 0] : [...Array.from(b, c => Math.min(255, Math.round(c / alpha))), Math.round(alpha * 255)];
    });
}
// Behind him his shadow, found by looking at the same ground with and without him.
const withShadow = (toyed, ground, empty) => draw(toyed.w, toyed.h, (x, y) => {
    const at = (y * toyed.w + x) * 4, [r, g, b, a] = toyed.px.subarray(at, at + 4), own = a / 255;
    const shadow = .55 * smooth(.98, .78, ground.px[at + 1] / empty.px[at + 1]) * (1 - own), all = own + shadow;
    return all < .01 ? [0, 0, 0, 0] : [...[r, g, b].map((c, k) => Math.round((c * own + dark[k] * shadow) / all)), Math.round(all * 255)];
});
// Where he never is takes no memory; `Kit/Evening` knows where he stands.
const cut = ({ px, w }, [left, top, wide, tall]) => {
    const row = y => Buffer.from(px.buffer, px.byteOffset + ((top + y) * w + left) * 4, wide * 4);
    return { w: wide, h: tall, px: Buffer.concat(range(tall).map(row)) };
};
// pictures side by side, two clear pixels around each
function sheet(name, pictures, names, columns, density) {
    const [{ w, h }] = pictures, [wide, tall] = [w + 2, h + 2], rows = Math.ceil(pictures.length / columns);
    const all = { w: wide * columns + 2, h: tall * rows + 2, px: Buffer.alloc((wide * columns + 2) * (tall * rows + 2) * 4) };
    const place = i => [i % columns * wide + 2, (i / columns | 0) * tall + 2];
    pictures.forEach(({ px }, i) => {
        const [left, top] = place(i);
        for (const y of range(h)) Buffer.from(px.buffer, px.byteOffset + y * w * 4, w * 4).copy(all.px, ((top + y) * all.w + left) * 4);
    });
    writeFileSync(join(root, `content/Sprites/${name}.png`), png(all));
    const lines = names.map((one, i) => `  <Sprite name="${one}" rect="${place(i).join(' ')} ${w} ${h}"/>\n`);
    writeFileSync(join(root, `content/Sprites/${name}.sheet.xml`), `<Sheet pixelsPerUnit="${density}">\n${lines.join('')}</Sheet>\n`);
}

const studio = new Studio(process.argv[2]);
copyFileSync(join(here, 'Runner.controller.xml'), join(studio.folder, 'content/Runner.controller.xml'));
function shoot(file, size, changes, pictures) {
    let scene = readFileSync(join(here, file), 'utf8');
    for (const [from, to] of Object.entries(changes)) scene = scene.replaceAll(from, to);
    return studio.shoot(scene, size, pictures, 2);
}

const run = (ground, grass, somebody = true) =>
    shoot('Runner.xml', runner, { GROUND: ground, GRASS: grass, SOMEBODY: somebody }, somebody ? steps : 1);
const black = run('#000000', false), white = run('#FFFFFF', false), grassy = run('#FFFFFF', true), [empty] = run('#FFFFFF', true, false);
const runs = range(steps).map(i => cut(withShadow(cutOut(black[i], white[i]), grassy[i], empty), [108, 108, 360, 420]));
sheet('Runner', runs, range(steps).map(i => `run${i + 1}`), 4, runner.density);

const small = (place, ground) => shoot('Toy.xml', toy, { PLACE: place, GROUND: ground }, 1)[0];
const toys = GROUNDS.map(place => cutOut(small(place, '#000000'), small(place, '#FFFFFF')));
for (const { px } of toys) for (let i = 0; i < px.length; i += 4)
    for (const k of range(3)) px[i + k] = Math.round(blend(px[i + k], dusk[k], .42));      // far away in the dusk
sheet('Grounds', toys, GROUNDS, 5, toy.density);

// Sky, a haze where the grounds stand, and mown grass: the same from left to right.
const sky = [rgb('#2B1A48'), rgb('#D9607A')], grass = LOOK.stadium['city club'].grass.map(rgb), horizon = 806, line = 886;
writeFileSync(join(root, 'content/Sprites/Evening.png'), png(draw(4, 1334, (x, y) => {
    if (y >= line && y < line + 5) return [...rgb(LOOK.colour.paper), 255];
    if (y >= horizon) return [...grass[(y - horizon + 32) / 106 & 1], 255];
    return [...sky[0].map((c, k) => Math.round(blend(c, sky[1][k], .92 * smooth(-200, 700, y)))), 255];
})));
studio.close();
