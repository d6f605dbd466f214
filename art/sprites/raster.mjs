// Shapes to pixels: SVG in, straight-alpha pictures out, several of them packed into one sheet.
import { spawn } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { deflateSync, inflateSync } from 'node:zlib';

const FINE = 4;     // every pixel is the mean of 4 x 4, so that shapes that share an edge show no seam
const PAD = 4;      // repeated edge pixels round each sprite: two levels of shrinking never meet the neighbour
const JOBS = 3;

// A picture is { w, h, px }: rows from the top, four bytes a pixel, colour not multiplied by alpha.
export const blank = (w, h) => ({ w, h, px: new Uint8Array(w * h * 4) });

function convert(svg) {
    return new Promise((done, fail) => {
        const run = spawn('rsvg-convert', ['--format=png']), out = [];
        run.on('error', () => fail(new Error('rsvg-convert is missing: install librsvg2-bin')));
        run.stdout.on('data', part => out.push(part));
        run.stderr.on('data', text => fail(new Error(`${text}${svg.slice(0, 400)}`)));
        run.on('close', () => done(readPng(Buffer.concat(out))));
        run.stdin.end(svg);
    });
}

export async function draw(body, w, h, scale = 1) {
    const W = Math.round(w * scale), H = Math.round(h * scale);
    const big = await convert(`<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink"
        width="${W * FINE}" height="${H * FINE}"
        viewBox="0 0 ${w} ${h}" preserveAspectRatio="none" color="#fff" fill="#fff">${body}</svg>`);
    const out = blank(W, H);
    for (let y = 0; y < H; y++) for (let x = 0; x < W; x++) {
        let r = 0, g = 0, b = 0, a = 0;
        for (let v = 0; v < FINE; v++) for (let u = 0; u < FINE; u++) {
            const i = ((y * FINE + v) * big.w + x * FINE + u) * 4, k = big.px[i + 3];
            r += big.px[i] * k; g += big.px[i + 1] * k; b += big.px[i + 2] * k; a += k;
        }
        if (a) out.px.set([Math.round(r / a), Math.round(g / a), Math.round(b / a), Math.round(a / FINE / FINE)], (y * W + x) * 4);
    }
    return bleed(out);
}

// Gives transparent pixels the colour of their nearest neighbours: filtering then mixes no black into an edge.
export function bleed(pic) {
    const { w, h, px } = pic, known = new Uint8Array(w * h);
    let edge = [];
    for (let i = 0; i < w * h; i++) if (px[i * 4 + 3]) { known[i] = 1; edge.push(i); }
    while (edge.length) {
        const next = [];
        for (const i of edge) for (const j of [i % w ? i - 1 : -1, (i + 1) % w ? i + 1 : -1, i - w, i + w]) {
            if (j < 0 || j >= w * h || known[j]) continue;
            known[j] = 1; next.push(j);
            px.set(px.subarray(i * 4, i * 4 + 3), j * 4);
        }
        edge = next;
    }
    return pic;
}

export function paste(to, from, x0, y0, pad = 0) {
    const clamp = (v, n) => Math.min(Math.max(v, 0), n - 1);
    for (let y = -pad; y < from.h + pad; y++) for (let x = -pad; x < from.w + pad; x++) {
        const i = (clamp(y, from.h) * from.w + clamp(x, from.w)) * 4;
        to.px.set(from.px.subarray(i, i + 4), ((y0 + y) * to.w + x0 + x) * 4);
    }
}

export async function inTurn(list, work) {
    const out = [];
    let next = 0;
    await Promise.all(Array.from({ length: JOBS }, async () => {
        while (next < list.length) { const i = next++; out[i] = await work(list[i]); }
    }));
    return out;
}

// Lowest free place first, the tallest sprite first. All places are multiples of 4.
function pack(pics, width) {
    const top = new Array(width / 4).fill(0), order = pics.map((_, i) => i), place = [];
    order.sort((a, b) => pics[b].h - pics[a].h || pics[b].w - pics[a].w || a - b);
    for (const i of order) {
        const w = Math.ceil((pics[i].w + 2 * PAD) / 4), h = Math.ceil((pics[i].h + 2 * PAD) / 4) * 4;
        let best = null;
        for (let x = 0; x + w <= top.length; x++) {
            const y = Math.max(...top.slice(x, x + w));
            if (!best || y < best.y) best = { x, y };
        }
        if (!best) throw new Error(`a sprite of ${pics[i].w} pixels is wider than its sheet`);
        top.fill(best.y + h, best.x, best.x + w);
        place[i] = [best.x * 4 + PAD, best.y + PAD];
    }
    return { place, height: Math.max(...top) };
}

// Writes FILE.png and FILE.sheet.xml. A sprite is { name, size: [w, h], svg, border, pivot, scale, gap } or { name, same: 'other' }.
// Sizes and borders are in canvas units; border = left, bottom, right, top; gap = a heading before it.
export async function writeSheet(file, sprites, { unit = 2, width = 1024 } = {}) {
    const drawn = sprites.filter(s => !s.same);
    const pics = await inTurn(drawn, s => s.picture ?? draw(s.svg, ...s.size, s.scale ?? unit));
    const { place, height } = pack(pics, width), sheet = blank(width, height);
    const rect = {};
    drawn.forEach((s, i) => {
        paste(sheet, pics[i], ...place[i], PAD);
        rect[s.name] = { s, text: [...place[i], pics[i].w, pics[i].h].join(' ') };
    });
    const lines = sprites.map(s => {
        const { s: from, text } = rect[s.same ?? s.name];
        const border = from.border ? ` border="${from.border.map(v => v * unit).join(' ')}"` : '';
        const pivot = (from.pivot ?? [0.5, 0.5]).join(' '), heading = s.gap ? `\n  <!-- ${s.gap} -->\n` : '';
        return `${heading}  <Sprite name="${s.name}" rect="${text}"${border} pivot="${pivot}"/>\n`;
    });
    writePng(`${file}.png`, sheet);
    writeFileSync(`${file}.sheet.xml`, `<Sheet pixelsPerUnit="${unit}">\n${lines.join('').replace(/^\n/, '')}</Sheet>\n`);
    console.log(`${file}: ${sprites.length} sprites, ${width} x ${height}`);
}

function predict(kind, a, b, c) {
    if (kind < 4) return [0, a, b, (a + b) >> 1][kind];
    const p = a + b - c, pa = Math.abs(p - a), pb = Math.abs(p - b), pc = Math.abs(p - c);
    return pa <= pb && pa <= pc ? a : pb <= pc ? b : c;
}

function crc32(data) {
    let crc = -1;
    for (const byte of data) {
        crc ^= byte;
        for (let k = 0; k < 8; k++) crc = crc >>> 1 ^ (crc & 1 && 0xEDB88320);
    }
    return (crc ^ -1) >>> 0;
}

export function writePng(file, { w, h, px }) {
    const row = w * 4, rows = Buffer.alloc((row + 1) * h), tries = [0, 1, 2, 3, 4].map(() => Buffer.alloc(row));
    for (let y = 0; y < h; y++) {
        let best = 0, least = Infinity;
        for (let kind = 0; kind < 5; kind++) {
            let sum = 0;
            for (let x = 0; x < row; x++) {
                const i = y * row + x, a = x < 4 ? 0 : px[i - 4], b = y ? px[i - row] : 0, c = x < 4 || !y ? 0 : px[i - row - 4];
                const v = tries[kind][x] = px[i] - predict(kind, a, b, c);
                sum += Math.min(v & 255, 256 - (v & 255));
            }
            if (sum < least) { least = sum; best = kind; }
        }
        rows[y * (row + 1)] = best;
        tries[best].copy(rows, y * (row + 1) + 1);
    }
    const chunk = (name, data) => {
        const out = Buffer.alloc(data.length + 12);
        out.writeUInt32BE(data.length, 0); out.write(name, 4, 'latin1'); data.copy(out, 8);
        out.writeUInt32BE(crc32(out.subarray(4, data.length + 8)), data.length + 8);
        return out;
    };
    const head = Buffer.alloc(13);
    head.writeUInt32BE(w, 0); head.writeUInt32BE(h, 4); head.set([8, 6, 0, 0, 0], 8);
    writeFileSync(file, Buffer.concat([
        Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'), chunk('IHDR', head),
        chunk('IDAT', deflateSync(rows, { level: 9 })), chunk('IEND', Buffer.alloc(0)),
    ]));
}

export function readPng(data) {
    let w = 0, h = 0, kind = 0;
    const parts = [];
    for (let i = 8; i < data.length; i += data.readUInt32BE(i) + 12) {
        const name = data.toString('latin1', i + 4, i + 8), body = data.subarray(i + 8, i + 8 + data.readUInt32BE(i));
        if (name === 'IHDR') {
            w = body.readUInt32BE(0); h = body.readUInt32BE(4); kind = body[9];
            if (body[8] !== 8 || (kind !== 6 && kind !== 2) || body[12]) throw new Error('only plain 8-bit colour pictures');
        }
        if (name === 'IDAT') parts.push(body);
    }
    const raw = inflateSync(Buffer.concat(parts)), n = kind === 6 ? 4 : 3, row = w * n, px = new Uint8Array(row * h);
    for (let y = 0; y < h; y++) for (let x = 0; x < row; x++) {
        const i = y * row + x, a = x < n ? 0 : px[i - n], b = y ? px[i - row] : 0, c = x < n || !y ? 0 : px[i - row - n];
        px[i] = raw[y * (row + 1) + 1 + x] + predict(raw[y * (row + 1)], a, b, c);
    }
    if (n === 4) return { w, h, px };
    const out = blank(w, h);
    for (let i = 0; i < w * h; i++) out.px.set([...px.subarray(i * 3, i * 3 + 3), 255], i * 4);
    return out;
}
