// The pitch, its goal, and the backyard around it. Sizes are metres; the middle of the pitch is the origin, goals lie at z = +-30.
import { LOOK } from './look.mjs';
import { range, rgb, RZ, T } from './maths.mjs';
import { both, Pen } from './pen.mjs';
import { boards, fence, house, peg, tree, treehouse, washing } from './props.mjs';
import { Solid } from './solid.mjs';
import { draw } from './textures.mjs';

const { paper, coral, sun, sky } = LOOK.colour, { leafLight } = LOOK.prop;

const PITCH = {
    width: 20, length: 60, line: .13, above: .025, band: 4,
    area: [15, 18], goalArea: [10, 6], spot: 13,          // penalty area and goal area: width, depth; spot: from the goal line
    circle: 4, arc: 7, corner: 1,
    goal: { width: 8, height: 3.05, post: .08, deep: 1.9, roof: 1.65 },
};
const X = PITCH.width / 2, Z = PITCH.length / 2;

function ring(p, x, z, r, from = 0, to = 2 * Math.PI, seg = 64) {
    const [solid, paint] = p.on(paper), row = far => range(seg + 1).map(i => { const a = from + (to - from) * i / seg; return solid.point(p.M, [x + Math.cos(a) * far, PITCH.above, z + Math.sin(a) * far], {}, paint); });
    solid.grid([[row(r + PITCH.line / 2), row(r - PITCH.line / 2)]], false);
}

// grass: two colours. The lines are a mesh of their own: a match may draw them itself.
export function pitch([light, dark]) {
    const grass = new Pen(), lines = new Pen(), flags = new Pen(), far = 90, rim = 1.6, w = PITCH.line, { area, goalArea, spot, arc } = PITCH;
    const low = -Z - rim, bands = range(Math.ceil((PITCH.length + 2 * rim) / PITCH.band) + 1).map(i => Math.floor(low / PITCH.band) * PITCH.band + i * PITCH.band);
    for (const z of bands) {
        const from = Math.max(z, low), to = Math.min(z + PITCH.band, -low);
        if (to > from) grass.floor(-X - rim, from, X + rim, to, 0, Math.round(z / PITCH.band) % 2 ? dark : light);
    }
    grass.floor(-far, -far, far, low, 0, dark); grass.floor(-far, -low, far, far, 0, dark);
    grass.floor(-far, low, -X - rim, -low, 0, dark); grass.floor(X + rim, low, far, -low, 0, dark);

    const line = (x0, z0, x1, z1) => lines.floor(Math.min(x0, x1) - w / 2, Math.min(z0, z1) - w / 2, Math.max(x0, x1) + w / 2, Math.max(z0, z1) + w / 2, PITCH.above, paper);
    const dot = (x, z) => lines.floor(x - w, z - w, x + w, z + w, PITCH.above, paper);
    line(-X, 0, X, 0); dot(0, 0); ring(lines, 0, 0, PITCH.circle);
    for (const s of both) {
        line(s * X, -Z, s * X, Z); line(-X, s * Z, X, s * Z); dot(0, s * (Z - spot));
        for (const [width, deep] of [area, goalArea]) { line(-width / 2, s * (Z - deep), width / 2, s * (Z - deep)); for (const k of both) line(k * width / 2, s * (Z - deep), k * width / 2, s * Z); }
        const half = Math.acos((area[1] - spot) / arc), towards = -s * Math.PI / 2;
        ring(lines, 0, s * (Z - spot), arc, towards - half, towards + half, 24);
        for (const k of both) {
            const middle = Math.atan2(-s, -k);
            ring(lines, k * X, s * Z, PITCH.corner, middle - Math.PI / 4, middle + Math.PI / 4, 10);
            flags.post(k * X, 0, s * Z, 1.5, .04, .04, paper); flags.block(k * (X - .25), 1.1, s * Z, .5, .34, .03, coral);
        }
    }
    return { grass, lines, flags };
}

// The mouth opens towards -z, the net lies behind it at +z: as it stands at the end of the pitch with positive z.
export function goal() {
    const { width, height, post, deep, roof } = PITCH.goal, frame = new Pen(), net = new Solid(), x = width / 2 + post, y = height + post, back = y - .12, cell = .3, white = '#FFFFFF';
    for (const k of both) frame.at(k * x, 0, 0).loft([[0, post, post, 2], [y, post, post, 2], [y + post * .7, post * .7, post * .7, 2], [y + post, 0, 0]], white, 12);
    frame.move(T(x, y, 0), RZ(Math.PI / 2)).loft([[0, 0, 0], [0, post, post, 2], [2 * x, post, post, 2], [2 * x, 0, 0]], white, 12);
    for (const k of both) frame.move(T(k * x, back, roof)).loft([[-back, .035, .035, 2], [0, .035, .035, 2], [.03, 0, 0]], white, 6);
    const sheet = (a, b, c, d, wide, tall) => net.quad(T(0, 0, 0), a, b, c, d, q => ({ uv: [q.s * Math.round(wide / cell), q.t * Math.round(tall / cell)], colour: rgb(paper) }));
    sheet([x, y, 0], [-x, y, 0], [x, back, roof], [-x, back, roof], 2 * x, roof);
    sheet([x, back, roof], [-x, back, roof], [x, 0, deep], [-x, 0, deep], 2 * x, 3);
    for (const k of both) { sheet([k * x, y, 0], [k * x, back, roof], [k * x, 0, 0], [k * x, 0, roof], roof, 3); sheet([k * x, back, roof], [k * x, back, roof], [k * x, 0, roof], [k * x, 0, deep], deep - roof, 3); }
    return { frame, net };
}
// One mesh of the net: a thread along the left and upper edge.
export const netPicture = () => draw(32, 32, (x, y) => [255, 255, 255, x < 6 || y < 6 ? 255 : 0]);

// Behind a goal line; far = the end that the camera looks at first
function yardEnd(p, chance, far) {
    fence(p.at(0, 0, -3.4), 2 * X + 6.8);
    for (const x of far ? [-6.4, -5.5, -4.2, 7.6] : [5.1, 6.2, -7]) peg(p.at(x, .75, -4), chance);
    const s = far ? 1 : -1;
    treehouse(p.at(-5.6 * s, 0, -8));
    washing(p.at(1.7 * s, 0, -5.6), 6.6, [[sun, coral], [sky], [paper]]);
    house(p.at(7.6 * s, 0, -14), 5.2, 3.4, far ? coral : sky);
    house(p.at(-12.5 * s, 0, -16), 5, 2.8, far ? sky : coral);
    tree(p.at(.6 * s, 0, -17, 0, 1.5)); tree(p.at(13 * s, 0, -10, 0, 1.3), leafLight);
}
function yardSide(p, chance, s) {
    fence(p.at(0, 0, -3.4), 2 * Z + 6.8);
    for (const x of [-25, -12, -1, 11, 24]) tree(p.at(x + s * 2, 0, -6.4 + x % 3 * .4, 0, 1.3), x % 2 ? undefined : leafLight);
    for (const x of [-18.5, 17]) house(p.at(x * s, 0, -12), 5, 3, x > 0 ? paper : coral);
    for (const x of [-8, -6.9, 4.5, 19]) peg(p.at(x * s, .75, -4), chance);
}

// One mesh for each side, so that only those in view are drawn.
export function backyard() {
    let seed = 7;
    const chance = () => (seed = seed * 16807 % 2147483647) / 2147483647, out = {}, gap = 1.05, planks = [coral, paper];
    const side = (name, fill) => fill((out[name] = new Pen()));
    side('FarEnd', p => yardEnd(p.at(0, 0, -Z), chance, true));
    side('NearEnd', p => yardEnd(p.at(0, 0, Z, Math.PI), chance, false));
    for (const k of both) side(k < 0 ? 'Left' : 'Right', p => yardSide(p.at(k * X, 0, 0, -k * Math.PI / 2), chance, k));
    // low boards where the ball is turned back
    side('Boards', p => {
        const open = PITCH.goal.width / 2 + .4, long = X + gap - open;
        for (const k of both) {
            boards(p.at(k * (X + gap), 0, 0, -k * Math.PI / 2), 2 * (Z + gap), .45, planks);
            for (const e of both) boards(p.at(k * (open + long / 2), 0, e * (Z + gap), e > 0 ? Math.PI : 0), long, .45, planks);
        }
    });
    return out;
}

// The small stage of the main menu: the players stand around the origin, the camera in front of them at +z.
export function menuYard([light, dark]) {
    const p = new Pen(), lines = new Pen();
    for (const i of range(16)) p.floor(-40, (i - 10) * 4, 40, (i - 9) * 4, 0, i % 2 ? dark : light);
    ring(lines.at(0, 0, .3), 0, 0, 2.5);
    fence(p.at(0, 0, -5.5), 24.8, .48);
    house(p.at(-5, 0, -10), 4.6, 3, coral); house(p.at(5.2, 0, -11), 5, 2.7, sky);
    tree(p.at(1.9, 0, -9, 0, .95), undefined, 24); tree(p.at(2.9, 0, -10.5, 0, 1.15), leafLight, 24); tree(p.at(-1.9, 0, -10.5, 0, .9), leafLight, 24);
    return { Yard: p, Lines: lines };
}
// Behind a kicked ball: full at the bottom, gone at the top, soft at the sides.
export const trailPicture = () => draw(16, 64, (x, y) => [255, 255, 255, Math.round(255 * (y / 63) ** 1.3 * Math.min(1, x / 3, (15 - x) / 3))]);
