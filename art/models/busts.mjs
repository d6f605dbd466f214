// The people who speak to the player, as pictures in the look's light: content/Characters.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { LOOK } from './look.mjs';
import { add, apply, chain, clamp, cross, dot, range, rgb, RX, RY, RZ, scale, smooth, sub, T, unit } from './maths.mjs';
import { png } from './png.mjs';
import { placed, Solid } from './solid.mjs';
import { onFace, strip } from './toy.mjs';

const players = JSON.parse(readFileSync(new URL('players.json', import.meta.url))), C = LOOK.colour;
const COACH = { face: .42, gear: 'cap', gearColour: C.coral, hair: '#CFC6D6', skin: '#C98556', shirt: C.coral, whistle: true };
const OWNER = {
    face: -.42, hairStyle: 'flat', hair: '#CFC6D6', beard: 'moustache', browStyle: 'bushy', gear: 'glasses', gearColour: C.sun,
    skin: '#F2C7A0', shirt: '#5A4388', tie: C.sun,
};
const PEOPLE = {
    ZobboCoach: { ...COACH, brow: .03 }, ZobboCoach_Happy: { ...COACH, brow: .03, happy: true },
    ClubOwner: { ...OWNER, brow: .05 }, ClubOwner_Angry: { ...OWNER, brow: .38, sad: true, skin: '#F0A98C' },
};
const WIDTH = 480, HEIGHT = 640, FINE = 2, EYE = [0, 1.5, 6], AT = [0, 1.27, 0], FOV = 12.4, SUN = unit([-.45, .3, .85]);

// --- the toy from the hips up ---

function figure(o) {
    const solid = new Solid(), M = RY(o.face), paint = colour => ({ colour: rgb(colour) });
    const loft = (at, rings, colour, seg = 40) => solid.loft(at, rings, paint(colour), { seg, step: .03 });
    const ball = (at, r, colour, square = 2) => solid.ball(at, r, paint(colour), { seg: 36, square });
    loft(M, [
        [.5, 0, 0, 2.8], [.495, .27, .2, 2.8], [.52, .345, .25, 2.8], [.62, .335, .245, 2.8],
        [.86, .285, .205, 2.8], [1.04, .245, .17, 2.8], [1.13, .16, .125, 2.5], [1.17, .09, .09, 2], [1.17, 0, 0, 2],
    ], o.shirt);
    for (const s of [-1, 1]) {
        const A = chain(M, T(s * .215, 1.05, 0), RZ(s * .32), RX(-.05)), E = chain(A, T(0, -.2, 0), RX(-.25));
        loft(A, [[-.22, 0, 0], [-.215, .06, .06], [0, .06, .06]], o.skin);
        loft(E, [[-.18, 0, 0], [-.15, .055, .055], [0, .055, .055], [.04, 0, 0]], o.skin);
        loft(A, [[-.215, 0, 0], [-.22, .1, .1], [-.2, .13, .13], [-.06, .105, .105], [.03, .072, .072], [.06, 0, 0]], o.shirt);
        ball(chain(E, T(0, -.21, 0)), .08, o.skin);
    }
    if (o.whistle) ball(chain(M, T(.02, .93, .225)), [.05, .035, .03], C.sun, 3);
    if (o.tie)
        loft(chain(M, T(0, .78, .222), RX(-.2)), [
            [-.2, 0, 0], [-.19, .03, .02, 4], [-.12, .055, .022, 4],
            [.2, .028, .02, 4], [.22, .04, .03, 4], [.27, .035, .03, 4], [.28, 0, 0],
        ], o.tie, 16);

    const H = chain(M, T(0, 1.14, .01)), gear = players.gear[o.gear];
    const slots = { hair: o.hair, hair2: o.hair, gear: o.gearColour, ink: C.ink, paper: C.paper };
    loft(H, [
        [0, 0, 0], [.005, .12, .12, 2.4], [.06, .215, .205, 2.5], [.2, .262, .245, 2.7],
        [.36, .262, .245, 2.7], [.49, .2, .19, 2.5], [.545, .09, .09, 2.2], [.555, 0, 0],
    ], o.skin, 48);
    const wear = (pieces, base = H, side = 0) => { for (const piece of pieces) for (const s of side ? [side] : piece.both ? [-1, 1] : [1]) {
        const at = chain(base, placed(piece, s)), colour = slots[piece.c ?? 'hair'];
        if (piece.ball) ball(at, piece.ball, colour, piece.n);
        else solid.loft(at, piece.loft, paint(colour), { seg: 40, step: .03, subdivide: piece.steps !== 1 });
    } };
    for (const s of [-1, 1]) {
        ball(chain(H, T(s * .262, .235, -.01)), [.035, .06, .045], o.skin);
        wear(players.brows[o.browStyle ?? 'soft'], chain(H, T(s * .1, .352, .226 + (gear.eyes ?? 0)), RZ(s * o.brow)), s);
    }
    wear(players.eyes.oval, chain(H, T(0, 0, gear.eyes ?? 0)));
    ball(chain(H, T(0, .2, .25)), [.036, .03, .034], o.skin);
    if (o.happy) {
        const top = x => .15 + .012 * x * x;
        onFace(solid, H, strip(0, .092, top, x => top(x) - .082 * Math.sqrt(1 - x * x), 30, 4), .008, paint('#7A2338'));
        onFace(solid, H, strip(0, .08, x => top(x) + .001, x => top(x) + .001 - .026 * Math.sqrt(1 - x * x), 30, 2), .012, paint(C.paper));
    } else {
        const bend = o.sad ? -.03 : .022, y = o.beard ? .1 : .118;
        const lips = strip(0, .06, x => y + bend * x * x, x => y + bend * x * x - .017 * Math.sqrt(1 - x * x * .9), 24);
        onFace(solid, H, lips, .009, paint('#7A2338'));
    }
    wear(players.hair[gear.hair ?? o.hairStyle ?? 'short']);
    if (o.beard) wear(players.beard[o.beard]);
    wear(gear.parts);
    return solid;
}

// --- the camera ---

// Axes of somebody who looks from a place at another: right, up, back.
const stand = (from, at) => {
    const back = unit(sub(from, at)), right = unit(cross([0, 1, 0], back));
    return [right, cross(back, right), back];
};

// Walks the pixels of every triangle: `seen(index of pixel, depth, weights, corners)` once per pixel in front of all before.
function rasterise(solid, project, w, h, seen) {
    const depth = new Float32Array(w * h).fill(Infinity), corners = solid.vertices.map(v => project(v.p));
    for (const triangle of solid.triangles) {
        const [a, b, c] = triangle.map(i => corners[i]), area = (b[0] - a[0]) * (c[1] - a[1]) - (c[0] - a[0]) * (b[1] - a[1]);
        if (!area) continue;
        const low = k => Math.max(0, Math.floor(Math.min(a[k], b[k], c[k])));
        const high = (k, most) => Math.min(most - 1, Math.ceil(Math.max(a[k], b[k], c[k])));
        for (let y = low(1); y <= high(1, h); y++) for (let x = low(0); x <= high(0, w); x++) {
            const u = ((b[0] - x) * (c[1] - y) - (c[0] - x) * (b[1] - y)) / area;
            const v = ((c[0] - x) * (a[1] - y) - (a[0] - x) * (c[1] - y)) / area, t = 1 - u - v;
            if (u < 0 || v < 0 || t < 0) continue;
            const z = u * a[2] + v * b[2] + t * c[2], i = y * w + x;
            if (z >= depth[i]) continue;
            depth[i] = z;
            seen?.(i, [u, v, t], triangle);
        }
    }
    return depth;
}

function picture(solid) {
    const w = WIDTH * FINE, h = HEIGHT * FINE, axes = stand(EYE, AT), zoom = h / 2 / Math.tan(FOV * Math.PI / 360);
    const project = p => {
        const q = sub(p, EYE), far = -dot(axes[2], q);
        return [w / 2 + dot(axes[0], q) / far * zoom, h / 2 - dot(axes[1], q) / far * zoom, far];
    };
    const MAP = 1400, sun = stand(add(AT, SUN), AT);
    const onMap = p => {
        const q = sub(p, AT);
        return [(dot(sun[0], q) / 1.6 + .5) * MAP, (.5 - dot(sun[1], q) / 1.6) * MAP, -dot(sun[2], q)];
    };
    const map = rasterise(solid, onMap, MAP, MAP), hits = new Array(w * h);
    rasterise(solid, project, w, h, (i, weights, triangle) => { hits[i] = [weights, triangle]; });
    const shadow = p => {
        const [x, y, z] = onMap(p).map((v, k) => k < 2 ? Math.round(v) : v);
        let open = 0;
        for (const dy of [-2, 0, 2]) for (const dx of [-2, 0, 2]) open += (map[(y + dy) * MAP + x + dx] ?? Infinity) > z - .012 ? 1 : 0;
        return open / 9;
    };
    const { lit, shade, rim } = LOOK.light, sums = new Float32Array(WIDTH * HEIGHT * 4);
    hits.forEach((hit, i) => {
        const [weights, triangle] = hit, [a, b, c] = triangle.map(k => solid.vertices[k]);
        const mix = key => a[key].map((_, k) => weights[0] * a[key][k] + weights[1] * b[key][k] + weights[2] * c[key][k]);
        const p = mix('p'), n = unit(mix('n')), bright = smooth(-.15, .6, dot(n, SUN)) * shadow(p);
        const edge = (1 - Math.max(0, dot(n, unit(sub(EYE, p))))) ** 3 * clamp(n[1] + .55) * .3;
        const out = (Math.floor(i / w / FINE) * WIDTH + Math.floor(i % w / FINE)) * 4;
        mix('colour').forEach((v, k) => {
            const dark = shade[k] * (.9 + .2 * n[1]);
            sums[out + k] += clamp(v / 255 * (dark + (lit[k] - dark) * bright) + rim[k] * edge);
        });
        sums[out + 3] += 1;
    });
    const px = new Uint8Array(WIDTH * HEIGHT * 4);
    for (let i = 0; i < px.length; i += 4) if (sums[i + 3]) {
        for (const k of range(3)) px[i + k] = Math.round(sums[i + k] / sums[i + 3] * 255);
        px[i + 3] = Math.round(sums[i + 3] / FINE ** 2 * 255);
    }
    return { w: WIDTH, h: HEIGHT, px };
}

const folder = new URL('../../content/Characters/', import.meta.url);
mkdirSync(folder, { recursive: true });
for (const [name, looks] of Object.entries(PEOPLE)) writeFileSync(new URL(`${name}.png`, folder), png(picture(figure(looks))));
