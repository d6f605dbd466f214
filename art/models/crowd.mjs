// Those who watch: pegs on terraces. What a crowd wears comes as { shirts, skins, steps, extra }.
import { LOOK } from './look.mjs';
import { both, count, fade, glow } from './pen.mjs';

const { paper, coral, sun, sky } = LOOK.colour, { neon, rock, rockLight, wood } = LOOK.prop;
const SKINS = ['#B8917F', '#A87B68', '#8A5B50', '#6B4446'], HAIRS = ['#4A3142', '#5E3B42', '#8A5148', '#A58A5C'];

const stalk = (p, k, out, lean, rings, colour) => p.tilt(k * out, 1.13, 0, 0, -k * lean).loft(rings, colour, 3);
const antennas = p => {
    for (const k of both) {
        stalk(p, k, .1, .35, [[0, .03, .03], [.34, .03, .03]], neon);
        stalk(p, k, .1, .35, [[.28, 0, 0], [.37, .09, .09], [.46, 0, 0]], glow(neon));
    }
};
const horns = p => { for (const k of both) stalk(p, k, .13, .3, [[0, .09, .09], [.33, 0, 0]], paper); };

// Kit colours mixed with plum: the crowd never outshines the players.
export const FANS = {
    shirts: ['#C99A4B', '#B45A5E', '#B9A7B5', '#4C7CB8', '#8F7CB8', '#B9A7B5'], skins: SKINS, steps: ['#4E3A78', '#58438A'],
};
export const CROWDS = {
    fans: FANS,
    neighbours: { ...FANS, steps: [wood, '#B98270'] },
    inmates: { ...FANS, shirts: [[paper, '#3B2A5C']], steps: ['#6F6888', '#7A7394'] },
    aliens: {
        ...FANS, shirts: ['#8F7CB8', '#7FA05A', '#4C7CB8', '#B9A7B5'], skins: ['#86A867', '#7C97B8', '#9C86B4'], bald: true,
        steps: ['#2F2360', '#3A2C74'], extra: antennas,
    },
    climbers: { ...FANS, steps: [rock, rockLight] },
    devils: { ...FANS, shirts: ['#B45A5E', '#C99A4B', '#8F5A6E'], steps: [rock, rockLight], extra: horns },
};

// One spectator; `chance` gives numbers from 0 to 1. A pair of colours is a striped shirt.
export function peg(p, chance, { shirts, skins, extra, bald } = FANS) {
    const pick = list => list[Math.floor(chance() * list.length)], q = p.bobbing(chance());
    const shirt = pick(shirts), skin = pick(skins), hair = bald ? skin : pick(HAIRS), cheers = chance() < .22;
    if (Array.isArray(shirt)) for (const i of count(5)) {
        const ring = k => [k * .17, .3 - k * .045, .24 - k * .035];
        q.loft([ring(i), ring(i + 1)], shirt[i % 2], 5);
    } else q.loft([[0, .3, .24], [.5, .26, .21], [.84, .06, .06]], shirt, 5);
    q.loft([[.79, .15, .15], [1.02, .24, .24]], skin, 6);
    q.loft([[1, .25, .25], [1.15, .2, .2], [1.25, 0, 0]], hair, 6);
    if (cheers) for (const k of both)
        q.tilt(k * .2, .62, 0, 0, -k * .35).loft([[0, .08, .08], [.56, .06, .06]], [shirt].flat()[0], 3);
    if (extra && chance() < .6) extra(q);
}

// Steps 1.15 deep and 0.62 high, rising away from the pitch; full: share of the places taken.
export function terrace(p, length, rows, full, chance, crowd = FANS) {
    for (const r of count(rows)) {
        const colour = crowd.steps[r % 2];
        p.block(0, 0, -r * 1.15, length, .9 + r * .62, 1.15, fade(colour, colour));
        for (let x = -length / 2 + .5; x < length / 2 - .3; x += .86) if (chance() < full)
            peg(p.at(x + chance() * .22, .9 + r * .62, -r * 1.15, (chance() - .5) * .5, .9 + chance() * .2), chance, crowd);
    }
}

// Standing on the ground, in loose rows.
export function people(p, xs, chance, crowd = FANS) {
    for (const x of xs) peg(p.at(x, 0, (chance() - .5) * .5, 0, .95 + chance() * .2), chance, crowd);
}

// A flag that somebody in the crowd swings.
export function waved(p, colours, chance) {
    const q = p.bobbing(chance()), [top, low = top] = colours;
    q.post(0, .8, 0, 2.3, .035, .03, paper, 4);
    q.pane(.62, 2.5, 0, 1.2, .4, top); q.pane(.62, 2.1, 0, 1.2, .4, low);
}
export const FLAGS = [[sun, coral], [coral, paper], [sky, paper], [paper, sun]];
