// A solid collects vertices and triangles of one mesh. Its main tool is the loft: a stack of rounded rings
// [y, half width, half depth, squareness (2 round .. 6 boxy), shift in z], joined by a smooth curve.
import { add, apply, chain, cross, range, RX, RY, RZ, sub, T, unit } from './maths.mjs';

const curve = ([a, b, c, d], t) => .5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
const defaults = [0, 0, 0, 2.4, 0];
const complete = rings => rings.map(r => defaults.map((d, k) => r[k] ?? d));
// the ring at t = 0..1 between ring i and the next
const between = (rings, i, t) => {
    const four = [rings[Math.max(0, i - 1)], rings[i], rings[i + 1], rings[Math.min(rings.length - 1, i + 2)]];
    return defaults.map((_, k) => curve(four.map(r => r[k]), t));
};

// The ring of a loft at height y, or none above and below it.
export function ringAt(rings, y) {
    const all = complete(rings), i = all.findIndex((ring, k) => k + 1 < all.length && ring[0] <= y && y < all[k + 1][0]);
    if (i < 0) return null;
    let low = 0, high = 1;
    for (let n = 0; n < 20; n++) { const t = (low + high) / 2; if (between(all, i, t)[0] < y) low = t; else high = t; }
    return between(all, i, low);
}

export class Solid {
    vertices = [];      // { p, n, ...what its paint gave: uv, colour, skin, bob }
    triangles = [];

    // Adds sheets of rows of points with smooth normals; a row of one point is a pole. `closed` joins last column to first.
    // Points at the same place share their normal, so that a seam in the texture never shows in the light.
    grid(sheets, closed) {
        const base = this.vertices.length, sums = new Map(), place = v => v.p.map(c => Math.round(c * 2e4)).join();
        for (const rows of sheets) {
            const start = rows.map(row => this.vertices.push(...row) - row.length);
            const at = (y, x) => start[y] + (rows[y].length === 1 ? 0 : x % rows[y].length);
            for (let y = 0; y + 1 < rows.length; y++) {
                const n = Math.max(rows[y].length, rows[y + 1].length);
                for (let x = 0; x < (closed ? n : n - 1); x++) {
                    for (const face of [[at(y, x), at(y + 1, x), at(y, x + 1)], [at(y, x + 1), at(y + 1, x), at(y + 1, x + 1)]]) {
                        const [a, b, c] = face.map(i => this.vertices[i]), n = cross(sub(b.p, a.p), sub(c.p, a.p));
                        if (Math.hypot(...n) < 1e-9) continue;
                        this.triangles.push(face);
                        for (const v of [a, b, c]) sums.set(place(v), add(sums.get(place(v)) ?? [0, 0, 0], n));
                    }
                }
            }
        }
        for (const v of this.vertices.slice(base)) v.n = unit(sums.get(place(v)) ?? [0, 1, 0]);
    }

    // paint(point) gives the rest of a vertex. It sees the local place (x, y, z), `angle` (0 = +x, a quarter = +z), `half`
    // (0 front, 1 back), `rise` (metres along the profile from the first ring) and `girth` (metres round the ring from the
    // middle of its half). seg: columns; step: wanted height of a row in metres; round: curve the end caps too; split: separate
    // front and back halves; seam: one cut at the back.
    loft(M, rings, paint, { seg = 20, step = .06, split = false, seam = false, round = false, subdivide = true } = {}) {
        const full = complete(rings), last = full.length - 1, outline = [];
        full.forEach((ring, i) => {
            outline.push(ring);
            if (i === last) return;
            const next = full[i + 1], cap = !round && (ring[1] < 1e-6 || next[1] < 1e-6);
            const n = !subdivide || cap ? 1 : Math.max(1, Math.round(Math.hypot(next[0] - ring[0], next[1] - ring[1]) / step));
            for (let s = 1; s < n; s++) outline.push(between(full, i, s / n).map((v, k) => k === 1 || k === 2 ? Math.max(.001, v) : v));
        });
        const arcs = split ? [[0, .5], [.5, 1]] : seam ? [[-.25, .75]] : [[0, 1]], cut = split || seam;
        this.grid(arcs.map(([from, to], half) => {
            const n = Math.round(seg * (to - from)), rows = [];
            let rise = 0;
            outline.forEach(([y, rx, rz, square, shift], i) => {
                if (i) rise += Math.hypot(y - outline[i - 1][0], (rx + rz - outline[i - 1][1] - outline[i - 1][2]) / 2);
                const pole = { angle: (from + to) * Math.PI, half, rise, girth: 0 };
                if (rx < 1e-6 && !seam) return void rows.push([this.point(M, [0, y, shift], pole, paint)]);
                const around = range(cut ? n + 1 : n).map(k => {
                    const angle = (from + (to - from) * k / n) * 2 * Math.PI;
                    const c = Math.cos(angle), s = Math.sin(angle), e = 2 / Math.max(2, square);
                    const bend = (v, r) => Math.abs(v) < 1e-9 ? 0 : Math.sign(v) * Math.abs(v) ** e * r;
                    return { angle, local: [bend(c, rx), y, bend(s, rz) + shift] };
                });
                let walked = 0;
                const girths = around.map((a, k) => walked += k ? Math.hypot(...sub(a.local, around[k - 1].local)) : 0);
                const middle = walked / 2;
                rows.push(around.map((a, k) => this.point(M, a.local, { angle: a.angle, half, rise, girth: girths[k] - middle }, paint)));
            });
            return rows;
        }), !cut);
    }

    point(M, local, about, paint) {
        const p = apply(M, local), [x, y, z] = local;
        return { p, ...(typeof paint === 'function' ? paint({ x, y, z, p, ...about }) : paint) };
    }

    ball(M, r, paint, { seg = 16, rows = Math.max(3, Math.round(seg / 2)), square = 2, ...more } = {}) {
        const [rx, ry, rz] = Array.isArray(r) ? r : [r, r, r];
        this.loft(M, range(rows + 1).map(i => {
            const a = -Math.PI / 2 + i * Math.PI / rows, c = i === 0 || i === rows ? 0 : Math.cos(a);
            return [Math.sin(a) * ry, c * rx, c * rz, square];
        }), paint, { seg, subdivide: false, ...more });
    }

    // A flat four-cornered sheet with hard edges: top left, top right, low left, low right as seen from its front.
    quad(M, a, b, c, d, paint) {
        const corners = [a, b, c, d].map((p, i) => this.point(M, p, { s: i % 2, t: i >> 1 }, paint));
        this.grid([[corners.slice(0, 2), corners.slice(2)]], false);
    }

    // Drops triangles whose corners are all hidden, then vertices that no triangle uses.
    prune(hidden) {
        const out = this.vertices.map(v => hidden(v.p)), place = new Map();
        this.triangles = this.triangles.filter(t => !t.every(i => out[i]));
        for (const i of this.triangles.flat()) if (!place.has(i)) place.set(i, place.size);
        this.triangles = this.triangles.map(t => t.map(i => place.get(i)));
        this.vertices = [...place.keys()].map(i => this.vertices[i]);
        return this;
    }
}

export const placed = ({ at: [x, y, z] = [0, 0, 0], turn = [0, 0, 0] }, side = 1) =>
    chain(T(side * x, y, z), RX(turn[0]), RY(side * turn[1]), RZ(side * turn[2]));
