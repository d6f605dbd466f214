// Footballs: radius 0.5 around the origin. A design is a function from a direction to a colour.
import { LOOK } from './look.mjs';
import { clamp, dot, rgb, T, unit } from './maths.mjs';
import { Solid } from './solid.mjs';
import { draw } from './textures.mjs';

const { paper, ink, sun, coral, sky, mint, lilac, plumHigh, night } = LOOK.colour;
const { lava, rock, leaf, leafLight, planet, ring, neon } = LOOK.prop;
const golden = (1 + Math.sqrt(5)) / 2;
// the twelve corners of an icosahedron: where a ball's dark patches sit
const CORNERS = [-1, 1].flatMap(a => [-golden, golden].flatMap(b => [[0, a, b], [a, b, 0], [b, 0, a]])).map(unit);
const nearest = d => Math.max(...CORNERS.map(c => dot(c, d)));
const second = d => { const all = CORNERS.map(c => dot(c, d)).sort((a, b) => b - a); return all[0] - all[1]; };
const sector = (d, n) => Math.floor((Math.atan2(d[0], d[2]) / (2 * Math.PI) + 1) * n) % n;

const BALLS = [
    { at: d => nearest(d) > .944 ? ink : paper },
    { at: d => nearest(d) > .944 ? coral : sun },
    { at: d => Math.abs(d[1]) > .95 ? paper : [coral, paper, sky, paper, sun, paper][sector(d, 6)] },
    { at: d => Math.abs(d[1]) < .16 ? sun : Math.abs(d[1]) < .5 ? plumHigh : lilac },
    {
        at: d => {
            const arc = k => Math.abs(Math.hypot(d[0] + k * 1.05, d[1]) - .72);
            return Math.min(Math.abs(d[0]), Math.abs(d[2]), arc(-1), arc(1)) < .035 ? ink : LOOK.kit[5];
        },
    },
    {
        at: d => {
            const [a, b] = [Math.abs(d[0]), Math.abs(d[1]), Math.abs(d[2])].sort((x, y) => x - y), r = Math.hypot(a - .577, b - .577);
            return r < .2 ? mint : r > .3 && r < .42 ? paper : plumHigh;
        },
    },
    { at: d => ((Math.atan2(d[0], d[2]) * 6 / Math.PI + .5 * Math.sin(d[1] * 9)) % 2 + 2) % 2 < .9 && Math.abs(d[1]) < .97 ? leaf : neon },
    { at: d => second(d) < .05 ? paper : sky },
    {
        at: d => {
            const y = d[1] * .94 + d[0] * .34;
            return Math.abs(y) < .13 ? ring : Math.abs(y - .5) < .1 || Math.abs(y + .48) < .07 ? lilac : planet;
        },
    },
    { at: d => second(d) < .06 ? lava : rock },
    { at: d => nearest(d) > .93 ? sun : nearest(d) > .885 ? paper : night },
    { at: d => d[0] * d[1] * d[2] > 0 ? coral : paper },
];

// Small round pictures: x runs once round the ball, y from top to bottom; nine samples a pixel.
function skin(at) {
    const w = 512, h = 256, fine = [1 / 6, .5, 5 / 6];
    return draw(w, h, (x, y) => {
        const sum = [0, 0, 0];
        for (const a of fine) for (const b of fine) {
            const round = (x + a) / w * 2 * Math.PI, down = (y + b) / h * Math.PI, s = Math.sin(down);
            rgb(at([Math.cos(round) * s, Math.cos(down), Math.sin(round) * s])).forEach((c, k) => sum[k] += c / 9);
        }
        return [...sum.map(Math.round), 255];
    });
}
const wrapped = () => {
    const solid = new Solid();
    const uv = q => [q.angle / (2 * Math.PI), .5 - .992 * Math.asin(clamp(q.y * 2, -1, 1)) / Math.PI];
    solid.ball(T(0, 0, 0), .5, q => ({ uv: uv(q) }), { seg: 36, rows: 18, seam: true });
    return solid;
};

// What colour the ball shows in a direction, for flat pictures of it
export const ballColours = BALLS.map(({ at }) => at);

export const balls = BALLS.map(({ at }) => ({ solid: wrapped(), picture: skin(at) }));
