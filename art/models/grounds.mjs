// The pitch with its goals, and what lies around it. Sizes are metres; the middle of the pitch is the origin, goals lie at z = +-30.
import { LOOK } from './look.mjs';
import { blend, range, rgb, RZ, smooth, T } from './maths.mjs';
import { both, count, Pen } from './pen.mjs';
import { PLACES } from './places.mjs';
import { boards } from './props.mjs';
import { Solid } from './solid.mjs';
import { draw } from './textures.mjs';

const { paper, coral, plum } = LOOK.colour;

const PITCH = {
    width: 20, length: 60, line: .13, band: 4,
    boards: 1.05,                     // how far behind the lines the ball is turned back
    goal: { width: 8, height: 3.05, post: .08, deep: 1.9, roof: 1.65 },
};
const X = PITCH.width / 2, Z = PITCH.length / 2, SECTIONS = 4;      // of a touch line: only those in view are drawn

export const GROUNDS = Object.keys(PLACES), lookOf = name => Object.values(LOOK.stadium)[GROUNDS.indexOf(name)];

// Numbers from 0 to 1, the same each time.
function dice() { let seed = 7; return () => (seed = seed * 16807 % 2147483647) / 2147483647; }
const context = name => ({ chance: dice(), full: lookOf(name).crowd, crowd: PLACES[name].crowd, look: lookOf(name) });

// Far things take on the glow of the sky, and walls grow darker towards their foot. away: a place's distance from where one looks.
function evening(pen, { sky: [, glow] }, away, most = .62) {
    const far = rgb(glow), shade = rgb(plum);
    return pen.tinted((colour, p, n) => {
        const haze = most * smooth(14, 55, away(p)), foot = n[1] < .5 ? .2 * (1 - smooth(0, 1.6, p[1])) : 0;
        return colour.map((c, k) => Math.round(blend(blend(c, shade[k], foot), far[k], haze)));
    });
}
const fromPitch = ([x, , z]) => Math.hypot(Math.max(0, Math.abs(x) - X), Math.max(0, Math.abs(z) - Z));

// Frames of ground around a rectangle, out to where the glow begins. The near end is left open as deep as the first of them.
const BEHIND = 12;
function apron(p, x, z, colour) {
    let [a, b] = [x, z];
    for (const wide of [BEHIND, 20, 32, 48]) {
        const [c, d] = [x + wide, z + wide];
        p.floor(-c, -d, c, -b, 0, colour);
        if (wide > BEHIND) p.floor(-c, b, c, d, 0, colour);
        p.floor(-c, -b, -a, b, 0, colour); p.floor(a, -b, c, b, 0, colour);
        [a, b] = [c, d];
    }
}

export function turf(name) {
    const grass = new Pen(), look = lookOf(name), { grass: [light, dark] } = look;
    const x = X + PITCH.boards, low = -Z - PITCH.boards, { band } = PITCH;
    const bands = (x, from, to) => {
        for (let z = Math.floor(from / band) * band; z < to; z += band)
            grass.floor(-x, Math.max(z, from), x, Math.min(z + band, to), 0, Math.round(z / band) % 2 ? dark : light);
    };
    bands(x, low, -low);
    apron(grass, x, -low, look.apron ?? dark);
    // Who guards our goal against a penalty looks from behind it: the grass goes on there.
    bands(x + BEHIND, -low, -low + BEHIND);
    return evening(grass, look, fromPitch, .95);
}

export function flags() {
    const p = new Pen();
    for (const s of both) for (const k of both) {
        p.post(k * X, 0, s * Z, 1.5, .04, .04, paper); p.block(k * (X - .25), 1.1, s * Z, .5, .34, .03, coral);
    }
    return p;
}

// Low boards where the ball is turned back: along the touch lines, and round the goals (e: the sign of z).
const END = Z + PITCH.boards, SIDE = X + PITCH.boards;
function sideBoards(p, colours, height) { for (const k of both) boards(p.at(k * SIDE, 0, 0, -k * Math.PI / 2), 2 * END, height, colours); }
function endBoards(p, colours, height, e) {
    const { width, deep } = PITCH.goal, open = width / 2 + .75, back = Z + deep + .45, short = SIDE - open, turn = e > 0 ? Math.PI : 0;
    for (const k of both) {
        boards(p.at(k * (open + short / 2), 0, e * END, turn), short, height, colours);
        boards(p.at(k * open, 0, e * (END + back) / 2, -k * Math.PI / 2), back - END, height, colours);
    }
    boards(p.at(0, 0, e * back, turn), 2 * open, height, colours);
}

// Name of the mesh -> what was drawn. Boards cast a shadow on the grass, the rest stands too far away.
// The near end is not drawn when the game looks over it.
export function surroundings(name) {
    const place = PLACES[name], height = name === 'Backyard' ? .45 : .7, c = context(name), out = {};
    const add = (mesh, fill) => { fill(out[mesh] = new Pen()); evening(out[mesh], c.look, fromPitch); };
    add('Boards', p => { sideBoards(p, place.boards, height); endBoards(p, place.boards, height, -1); });
    add('FarEnd', p => place.far(p.at(0, 0, -Z), c));
    add('NearEnd', p => { endBoards(p, place.boards, height, 1); place.near(p.at(0, 0, Z, Math.PI), c, 30); });
    const length = 2 * (Z + 3.4) / SECTIONS;
    for (const k of both) for (const i of count(SECTIONS)) {
        const along = (i - (SECTIONS - 1) / 2) * length, where = p => p.at(k * X, 0, along, -k * Math.PI / 2);
        add(`${k < 0 ? 'Left' : 'Right'}${i + 1}`, p => place.side(where(p), c, length, i, k));
    }
    return out;
}

function ring(p, x, z, r) {
    const edge = far => range(65).map(i => [x + Math.cos(i * Math.PI / 32) * far, .025, z + Math.sin(i * Math.PI / 32) * far]);
    p.strip(edge(r + PITCH.line / 2), edge(r - PITCH.line / 2), paper);
}

// The stage of the main menu: the players stand around the origin, the camera in front of them at +z.
export function home(name) {
    const things = new Pen(), grass = new Pen(), lines = new Pen(), c = context(name);
    const { grass: [light, dark], apron: around = dark } = c.look;
    const eye = ([, , z]) => 2.6 - z;      // the camera stands at z = 10.6
    for (const i of count(7)) grass.floor(-30, (i - 1) * 4 - 5, 30, i * 4 - 5, 0, i % 2 ? light : dark);
    for (const [from, to] of [[-9, -16], [-16, -26], [-26, -40], [-40, -64]]) for (const i of count(4))
        grass.floor((i - 2) * 45, to, (i - 1) * 45, from, 0, around);
    ring(lines, 0, .3, 2.5);
    PLACES[name].home(things, c);
    return { Things: evening(things, c.look, eye, .6), Grass: evening(grass, c.look, eye, .95), Lines: lines };
}

// A toy of the ground on a slab of its grass, for the career map.
export function small(name) {
    const things = new Pen(), plate = new Pen(), c = context(name), { grass: [light, dark] } = c.look, earth = LOOK.prop.trunk;
    PLACES[name].small(things, c);
    for (const i of count(4)) plate.floor(-5.5, i * 1.75 - 3.5, 5.5, i * 1.75 - 1.75, 0, i % 2 ? light : dark);
    plate.block(0, -.9, 0, 11, .88, 7, earth);
    return { Things: things, Plate: plate };
}

// The mouth opens towards -z, the net lies behind it at +z: as it stands at the end of the pitch with positive z.
export function goal() {
    const { width, height, post, deep, roof } = PITCH.goal, frame = new Pen(), net = new Solid();
    const x = width / 2 + post, y = height + post, back = y - .12, cell = .3, white = '#FFFFFF';
    for (const k of both)
        frame.at(k * x, 0, 0).loft(
            [[0, post, post, 2], [y, post, post, 2], [y + post * .7, post * .7, post * .7, 2], [y + post, 0, 0]], white, 12);
    frame.move(T(x, y, 0), RZ(Math.PI / 2)).loft([[0, 0, 0], [0, post, post, 2], [2 * x, post, post, 2], [2 * x, 0, 0]], white, 12);
    for (const k of both) frame.move(T(k * x, back, roof)).loft([[-back, .035, .035, 2], [0, .035, .035, 2], [.03, 0, 0]], white, 6);
    const sheet = (a, b, c, d, wide, tall) => net.quad(T(0, 0, 0), a, b, c, d, q => ({
        uv: [q.s * Math.round(wide / cell), q.t * Math.round(tall / cell)], colour: rgb(paper),
    }));
    sheet([x, y, 0], [-x, y, 0], [x, back, roof], [-x, back, roof], 2 * x, roof);
    sheet([x, back, roof], [-x, back, roof], [x, 0, deep], [-x, 0, deep], 2 * x, 3);
    for (const k of both) {
        sheet([k * x, y, 0], [k * x, back, roof], [k * x, 0, 0], [k * x, 0, roof], roof, 3);
        sheet([k * x, back, roof], [k * x, back, roof], [k * x, 0, roof], [k * x, 0, deep], deep - roof, 3);
    }
    return { frame, net };
}
// One mesh of the net: a thread along the left and upper edge.
export const netPicture = () => draw(32, 32, (x, y) => [255, 255, 255, x < 6 || y < 6 ? 255 : 0]);

// a drop as long as its way in a moment
export const rainPicture = () => draw(64, 64, (x, y) =>
    [255, 255, 255, Math.abs(x - 31.5) < 1 ? Math.round(255 * Math.sin(Math.PI * (y + .5) / 64)) : 0]);
// Behind a kicked ball: full at the bottom, gone at the top, soft at the sides.
export const trailPicture = () => draw(16, 64, (x, y) =>
    [255, 255, 255, Math.round(255 * (y / 63) ** 1.3 * Math.min(1, x / 3, (15 - x) / 3))]);
