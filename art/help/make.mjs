// Takes the pictures of the help with the game itself and draws the finger's way over them.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { actors } from '../evening/actors.mjs';
import { read, Studio } from '../evening/studio.mjs';
import { LOOK } from '../models/look.mjs';
import { blend, clamp, rgb } from '../models/maths.mjs';
import { png } from '../models/png.mjs';

const frames = 30, high = 300, two = 638, three = 414;    // two pixels a unit
const studio = new Studio(process.argv[2]), { model, player, ball } = actors(studio, frames);
const at = path => fileURLToPath(new URL(`../../content/${path}`, import.meta.url)), { night, paper, sun } = LOOK.colour;

// The hand of the sheet of icons; its finger's tip lies in its upper middle.
const icons = read(at('Sprites/Icons.png'), true);
const sheet = readFileSync(at('Sprites/Icons.sheet.xml'), 'utf8');
const [left, top, size] = sheet.match(/name="hand" rect="(\d+) (\d+) (\d+)/).slice(1).map(Number);

function paint({ w, px }, x, y, colour, share) {
    if (share > 0) rgb(colour).forEach((c, k) => { const i = (y * w + x) * 4 + k; px[i] = Math.round(blend(px[i], c, share)); });
}
// Everything within r of the way from a to b, or of its rim alone
function stroke(picture, a, b, r, colour, hollow = 0) {
    const [dx, dy] = [b[0] - a[0], b[1] - a[1]], length = dx * dx + dy * dy;
    for (let y = 0; y < picture.h; y++) for (let x = 0; x < picture.w; x++) {
        const t = length ? clamp(((x - a[0]) * dx + (y - a[1]) * dy) / length) : 0, d = Math.hypot(x - a[0] - t * dx, y - a[1] - t * dy);
        paint(picture, x, y, colour, clamp(r - d + .5) * (hollow ? clamp(d - hollow + .5) : 1));
    }
}
function hand(picture, [x0, y0]) {
    const scale = 1.1, wide = Math.round(size * scale), from = [Math.round(x0 - wide * .42), Math.round(y0 - wide * .1)];
    for (let y = 0; y < wide; y++) for (let x = 0; x < wide; x++) {
        const i = ((top + Math.floor(y / scale)) * icons.w + left + Math.floor(x / scale)) * 4, to = [from[0] + x, from[1] + y];
        if (to[0] < 0 || to[1] < 0 || to[0] >= picture.w || to[1] >= picture.h) continue;
        const light = icons.px[i] / 255;
        paint(picture, ...to, paper, icons.px[i + 3] / 255 * light);
        paint(picture, ...to, night, icons.px[i + 3] / 255 * (1 - light));
    }
}

// Places on the picture are shares of its width and height; without a beginning the finger taps.
function take(name, w, things, from, to, { eye = [0, 3.4, 9], down = 16, ground = 'Backyard' } = {}) {
    const [picture] = studio.shoot(`<Scene>
  <Object><GameEventDispatcher/></Object>
  <Object name="Eye" tag="MainCamera" position="${eye.join(' ')}" rotation="${down} 180 0">
    <Camera clear="Sky" fieldOfView="15.5" farthest="200"/>
  </Object>
  <Object name="Sun" rotation="40 238 0"><SunLight shadowDistance="14"/></Object>
  <Use template="Stadiums/${ground}/Field"/>
  ${things.join('\n  ')}
</Scene>`, { w, h: high }, 1, frames);
    const place = ([x, y]) => [x * w, y * high], end = place(to);
    if (from) {
        stroke(picture, place(from), end, 16, night);
        stroke(picture, place(from), end, 8, paper);
        stroke(picture, place(from), place(from), 22, night);
        stroke(picture, place(from), place(from), 17, paper);
    } else {
        stroke(picture, end, end, 52, night, 28);
        stroke(picture, end, end, 46, paper, 34);
    }
    hand(picture, end);
    mkdirSync(at('Sprites/HowToPlay'), { recursive: true });
    writeFileSync(at(`Sprites/HowToPlay/${name}.png`), png(picture));
}

// Who looks to the right of the picture is turned by -70. Models count x to the right, people and balls to the left.
const Z = 9, on = ([x, z]) => [-x, z + Z], eye = [0, 3.4, 9 + Z], cam = { eye };
const box = (name, boxes, colour) => model(name, p => boxes.forEach(([x, y, z, w, h]) => p.block(x, y, z + Z, w, h, .07, colour)));
take('Move', two, [player('Showcase', 'Run', .2, on([-.9, 0]), -70)], [.56, .72], [.72, .56], cam);
take('Sprint', two, [
    player('Showcase', 'Sprint', .2, on([-1.3, 0]), -86),
    box('Wind', [[-2.5, 1.3, 0, .6, .07], [-2.7, .9, 0, .6, .07], [-2.4, .5, 0, .6, .07]], paper),
], [.38, .76], [.8, .44], cam);
take('Pass', three, [
    player('Showcase', 'PassFollow', .1, on([-1.15, .3]), -70), player('Mokko', 'RunAsking', .3, on([1.25, -.6]), 57),
    ball(.4, .22, .6 + Z),
], [.36, .8], [.68, .62], cam);
take('Shoot', three, [
    player('Showcase', 'KickFollow', .1, on([-1.1, .4]), -109), ball(.3, .22, .5 + Z),
    box('Goal', [[.2, 0, -1.6, .1, 1.9], [2.6, 0, -1.6, .1, 1.9], [1.4, 1.85, -1.6, 2.5, .12]], '#FFFFFF'),
    model('Net', p => {
        for (let i = 1; i < 12; i++) p.block(.2 + i * .2, 0, -1.9 + Z, .02, 1.9, .02, paper);
        for (let i = 1; i < 10; i++) p.block(1.4, i * .2, -1.9 + Z, 2.4, .02, .02, paper);
    }),
], [.38, .82], [.7, .48], cam);
take('Dribble', three, [player('Showcase', 'Run', .2, on([-.75, 0]), -52), ball(-.05, .22, .5 + Z)], null, [.76, .42], cam);
take('Switch', two, [
    player('Showcase', 'Run', .45, on([-1.9, -.3]), -52), player('Mokko', 'Run', .2, on([-.3, 0]), -52),
    model('Ring', p => p.at(-.3, 0, Z).loft([[.03, .78, .78, 2], [.031, .62, .62, 2]], sun, 40)),
], null, [.78, .42], cam);
take('Tackle', two, [
    player('Showcase', 'Tackle0', .35, on([-1.5, .2]), -86), player('Away', 'Run', .2, on([1.2, -.2]), -69), ball(-1.9, .22, .2 + Z),
], [.42, .78], [.66, .62], cam);
// Shoot-outs: who shoots taps when the ball is where it shall go, who keeps when the glove is on the right one.
take('Aim', two, [
    player('Showcase', 'PenaltySwing', .2, on([-1.2, .5]), -109), ball(.4, .22, .6 + Z),
    box('Goal2', [[.2, 0, -1.6, .1, 1.9], [3.4, 0, -1.6, .1, 1.9], [1.8, 1.85, -1.6, 3.3, .12]], '#FFFFFF'),
], null, [.72, .4], cam);
take('Save', two, [
    player('Vorrin', 'KeeperGuards', .3, on([-.9, -.4]), -20),
    box('Goal3', [[-2.6, 0, -1.6, .1, 1.9], [.8, 0, -1.6, .1, 1.9], [-.9, 1.85, -1.6, 3.5, .12]], '#FFFFFF'),
    ball(-1.3, 1.1, .4 + Z),
], null, [.78, .46], cam);
// The passing drill: towards the ball
take('KickBack', two, [player('Showcase', 'PassSwing', .2, on([-.6, 0]), -70), ball(-2.3, .4, -.2 + Z)], [.42, .78], [.64, .6], cam);
studio.close();
