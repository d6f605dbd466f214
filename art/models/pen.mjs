// A pen draws props out of boxes and lofts: origin on the ground, y up, z towards the pitch, metres.
// p.at(x, y, z, turn, size) is the same pen elsewhere. A colour is '#RRGGBB', fade(low, top), or glow(low, top), which keeps
// its colour in shadow.
import { blend, chain, clamp, range, rgb, RX, RY, RZ, S, T } from './maths.mjs';
import { Solid } from './solid.mjs';

export const fade = (low, top = low) => ({ low: rgb(low), top: rgb(top) });
export const glow = (low, top) => ({ ...fade(low, top), own: true });

export class Pen {
    constructor(sheets = { lit: new Solid(), own: new Solid() }, M = T(0, 0, 0), bob = 0) { Object.assign(this, { sheets, M, bob }); }
    move(...steps) { return new Pen(this.sheets, chain(this.M, ...steps), this.bob); }
    at(x, y, z, turn = 0, size = 1) { return this.move(T(x, y, z), RY(turn), S(size)); }
    tilt(x, y, z, back, side = 0) { return this.move(T(x, y, z), RX(-back), RZ(side)); }
    // everything drawn with this pen bobs in its own rhythm, 0..1
    bobbing(phase) { return new Pen(this.sheets, this.M, 1 + phase); }

    // height: a point's share of the way from the lowest to the highest
    on(colour, height) {
        const { bob } = this, { low, top, own } = colour.low ? colour : fade(colour);
        return [own ? this.sheets.own : this.sheets.lit, q => ({ colour: low.map((c, k) => blend(c, top[k], height(q))), bob })];
    }
    loft(rings, colour, seg = 8, options) {
        const ends = rings.map(r => r[0]), low = Math.min(...ends), high = Math.max(...ends);
        const [solid, paint] = this.on(colour, q => clamp((q.y - low) / (high - low)));
        solid.loft(this.M, rings, paint, { seg, step: 9, ...options });
    }
    ball(x, y, z, r, colour, seg = 10) {
        const up = r[1] ?? r, [solid, paint] = this.on(colour, q => clamp(q.y / up / 2 + .5));
        solid.ball(chain(this.M, T(x, y, z)), r, paint, { seg, rows: Math.max(4, Math.round(seg * .6)) });
    }
    quad(a, b, c, d, colour) { const [solid, paint] = this.on(colour, q => 1 - q.t); solid.quad(this.M, a, b, c, d, paint); }
    post(x, y, z, h, r0, r1, colour, seg = 6) {
        this.at(x, y, z).loft([[0, r0, r0], [h - r1 * .3, r1, r1], [h, r1 * .7, r1 * .7], [h, 0, 0]], colour, seg);
    }
    pane(x, y, z, w, h, colour) { this.quad([x - w / 2, y + h, z], [x + w / 2, y + h, z], [x - w / 2, y, z], [x + w / 2, y, z], colour); }
    floor(x0, z0, x1, z1, y, colour) { this.quad([x0, y, z0], [x1, y, z0], [x0, y, z1], [x1, y, z1], colour); }
    // a flat strip along points of an outer and an inner edge, seen from where the outer one runs to the right
    strip(outer, inner, colour) {
        const [solid, paint] = this.on(colour, q => q.s), row = (points, s) => points.map(p => solid.point(this.M, p, { s }, paint));
        solid.grid([[row(outer, 1), row(inner, 0)]], false);
    }

    // a box that may narrow to w1, d1 at the top; nobody sees it from below
    block(x, y, z, w, h, d, colour, w1 = w, d1 = d) {
        const a = w / 2, b = d / 2, c = w1 / 2, e = d1 / 2, t = y + h, lid = colour.low ? { ...colour, low: colour.top } : colour;
        this.quad([x - c, t, z + e], [x + c, t, z + e], [x - a, y, z + b], [x + a, y, z + b], colour);
        this.quad([x + c, t, z - e], [x - c, t, z - e], [x + a, y, z - b], [x - a, y, z - b], colour);
        this.quad([x + c, t, z + e], [x + c, t, z - e], [x + a, y, z + b], [x + a, y, z - b], colour);
        this.quad([x - c, t, z - e], [x - c, t, z + e], [x - a, y, z - b], [x - a, y, z + b], colour);
        if (c && e) this.quad([x - c, t, z - e], [x + c, t, z - e], [x - c, t, z + e], [x + c, t, z + e], lid);
    }
    // a roof whose ridge points to the pitch, with the wall under it
    gable(x, y, z, w, h, d, roof, wall) {
        const a = w / 2, f = z + d / 2, b = z - d / 2, top = y + h - .01;
        this.quad([x, y + h, f], [x, y + h, b], [x + a, y, f], [x + a, y, b], roof);
        this.quad([x, y + h, b], [x, y + h, f], [x - a, y, b], [x - a, y, f], roof);
        this.quad([x, top, f - .12], [x, top, f - .12], [x - a + .01, y, f - .12], [x + a - .01, y, f - .12], wall);
    }

    // changes every colour drawn so far: tint(colour, place, normal)
    tinted(tint) {
        for (const { vertices } of Object.values(this.sheets)) for (const v of vertices) v.colour = tint(v.colour, v.p, v.n);
        return this;
    }

    // [[solid, material], ...] for Glb.mesh
    pieces(lit, own) { return [[this.sheets.lit, lit], [this.sheets.own, own]]; }
}

export const both = [-1, 1], count = range;
