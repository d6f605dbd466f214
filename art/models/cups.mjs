// What is won: each cup stands for its ground, 0.6 m high, and is held by its stem.
import { LOOK } from './look.mjs';
import { range } from './maths.mjs';
import { both, fade, glow } from './pen.mjs';
import { boat, FIRE, flame, LAMP, tree } from './props.mjs';

const { coral, paper, sky, ink, plumUp, plumHigh, lilac } = LOOK.colour;
const { Bronze: bronze, Silver: silver, Gold: gold, Platinum: platinum } = LOOK.pack;
const { wood, lava, rock, rockLight, planet, ring } = LOOK.prop;
const smooth = { step: .025 };

function foot(p, colour, metal) {
    p.loft([[0, .13, .13, 3], [.02, .135, .135, 3], [.07, .115, .115, 3], [.07, 0, 0, 3]], colour, 20, smooth);
    p.loft([[.06, .085, .085], [.1, .04, .04], [.16, .03, .03], [.19, .045, .045], [.22, .03, .03], [.26, .06, .06]], metal, 16, smooth);
}
const bowl = (p, metal, wide = .17, high = .24) => p.loft([
    [.24, 0, 0], [.245, .06, .06], [.3, .125, .125], [.24 + high * .6, wide * .94, wide * .94], [.23 + high, wide, wide],
    [.25 + high, wide * 1.08, wide * 1.08], [.25 + high, wide * .92, wide * .92], [.21 + high, wide * .85, wide * .85], [.21 + high, 0, 0],
], metal, 24, smooth);
// two bent pipes at the sides of a bowl
function ears(p, metal, { x = .155, y = .38, r = .085, thick = .02, from = -1.9, to = 1.7 } = {}) {
    for (const side of both) {
        const [solid, paint] = p.on(metal, () => .5), { M } = p.at(0, 0, 0, side > 0 ? 0 : Math.PI);
        solid.grid([range(13).map(i => {
            const a = from + (to - from) * i / 12, c = Math.cos(a), s = Math.sin(a);
            return range(8).map(k => {
                const around = k * Math.PI / 4, out = r + thick * Math.cos(around);
                return solid.point(M, [x + c * out, y + s * out, thick * Math.sin(around)], {}, paint);
            });
        })], true);
    }
}

export const CUPS = {
    'Cup1-BackYard': p => { foot(p, wood, bronze); bowl(p, bronze); ears(p, bronze); tree(p.at(0, .4, 0, 0, .09)); },
    'Cup2-Suburbs': p => {      // the ice that they sell there
        foot(p, plumHigh, silver);
        p.loft([[.24, .03, .03], [.46, .14, .14], [.48, .15, .15], [.48, 0, 0]], bronze, 16, smooth);
        ears(p, silver, { x: .1, r: .08 });
        p.ball(0, .5, 0, [.155, .12, .155], planet, 20); p.ball(0, .6, 0, [.11, .09, .11], paper, 18); p.ball(0, .69, 0, .035, coral, 10);
    },
    'Cup3-Riverside': p => {
        foot(p, wood, silver); bowl(p, silver, .18, .2); p.loft([[.33, .171, .171], [.37, .181, .181]], sky, 24, smooth);
        ears(p, silver, { x: .165, y: .36, r: .075 }); boat(p.at(0, .43, 0, 0, .062), coral, paper);
    },
    'Cup4-Prison': p => {       // behind bars
        const iron = LOOK.state.disabled.face;
        foot(p, plumUp, iron);
        p.loft([[.25, .1, .1], [.27, .15, .15], [.3, .15, .15], [.3, 0, 0]], iron, 20, smooth);
        p.ball(0, .4, 0, .095, gold, 18);
        for (const i of range(8)) p.post(.13 * Math.cos(i * Math.PI / 4), .29, .13 * Math.sin(i * Math.PI / 4), .21, .014, .014, iron, 6);
        p.loft([[.49, 0, 0], [.49, .15, .15], [.53, .15, .15], [.56, .05, .05], [.58, 0, 0]], iron, 20, smooth);
        ears(p, iron, { x: .13, y: .4, r: .08 });
    },
    'Cup5-MetroStadium': p => {     // a tower at night
        foot(p, ink, gold);
        p.block(0, .25, 0, .26, .16, .26, plumHigh); p.block(0, .41, 0, .2, .14, .2, lilac);
        p.block(0, .55, 0, .12, .1, .12, plumHigh); p.post(0, .65, 0, .1, .012, .006, gold);
        for (const turn of range(4)) for (const [y, z, w] of [[.28, .1311, .2], [.34, .1311, .2], [.44, .1011, .15], [.5, .1011, .15]])
            for (const k of [-1, 0, 1]) p.at(0, 0, 0, turn * Math.PI / 2).pane(k * w / 3, y, z, w / 5, .035, LAMP);
        ears(p, gold, { x: .11, y: .4, r: .1 });
    },
    'Cup6-CityClub': p => {
        foot(p, ink, silver); bowl(p, silver, .16, .3); ears(p, silver, { x: .12, y: .41, r: .12, thick: .024, to: 1.5 });
        [coral, sky].forEach((colour, i) => p.loft([
            [.4 + i * .045, .153 + i * .004, .153 + i * .004], [.44 + i * .045, .158 + i * .004, .158 + i * .004],
        ], colour, 24, smooth));
    },
    'Cup7-Olympic': p => {
        foot(p, paper, gold); bowl(p, gold, .17, .2); p.loft([[.36, .165, .165], [.39, .173, .173]], paper, 24, smooth);
        ears(p, gold, { y: .36, r: .075 }); flame(p.at(0, .4, 0, 0, .13));
    },
    'Cup8-GalacticOval': p => {
        foot(p, plumHigh, platinum); p.ball(0, .43, 0, .165, fade(planet, lilac), 26);
        const hoop = p.tilt(0, .43, 0, .25, .3);
        hoop.loft([[-.012, .2, .2], [-.012, .28, .28], [.012, .28, .28], [.012, .2, .2]], ring, 30, smooth);
        p.ball(.19, .6, .04, .035, gold, 10);
    },
    'Cup9-Volcano': p => {
        foot(p, rock, gold); p.loft([[.24, 0, 0], [.25, .19, .19], [.33, .15, .15], [.5, .07, .07], [.5, 0, 0]], fade(rock, rockLight), 11);
        p.ball(0, .5, 0, [.068, .04, .068], glow(lava), 12);
        for (const i of range(5))
            p.at(0, 0, 0, i * 1.257).tilt(0, .5, .068, .42).block(0, -.13 - i % 2 * .05, .004, .03, .14 + i % 2 * .05, .012, glow(lava));
        ears(p, gold, { x: .1, y: .38, r: .11 });
    },
    'Cup10-Inferno': p => {
        foot(p, rock, gold); bowl(p, gold, .18, .22);
        for (const k of both)
            p.tilt(k * .17, .4, 0, 0, -k * .9).loft([
                [0, .045, .045], [.1, .04, .04], [.22, .004, .004, 2, .02], [.23, 0, 0, 2, .02],
            ], paper, 12, smooth);
        flame(p.at(0, .41, 0, 0, .16));
        for (const k of both)
            p.at(k * .1, .43, 0, 0, .08).loft([[0, 0, 0], [.2, .6, .6], [.6, .7, .7], [2, .03, .03], [2.1, 0, 0]], FIRE, 9);
    },
};
