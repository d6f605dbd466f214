// Checks every committed sheet: names, rectangles, nine-slice borders, and icons that their rectangle cuts off.
import { readdirSync, readFileSync } from 'node:fs';
import { readPng } from './raster.mjs';

const folder = new URL('../../content/Sprites/', import.meta.url).pathname;
let faults = 0, count = 0;
for (const file of readdirSync(folder).filter(f => f.endsWith('.sheet.xml'))) {
    const sheet = file.replace('.sheet.xml', ''), { w: W, h: H, px } = readPng(readFileSync(`${folder}${sheet}.png`));
    const bad = text => { faults++; console.log(`${sheet}: ${text}`); };
    const at = (x, y) => { const i = (y * W + x) * 4; return px[i + 3] ? px[i] << 24 | px[i + 1] << 16 | px[i + 2] << 8 | px[i + 3] : 0; };
    const names = new Set(), rects = new Map();
    if (W > 2048 || H > 2048) bad(`${W} x ${H} is more than every graphics card takes`);
    for (const [, text] of readFileSync(folder + file, 'utf8').matchAll(/<Sprite ([^>]*)\/>/g)) {
        const field = Object.fromEntries([...text.matchAll(/(\w+)="([^"]*)"/g)].map(m => [m[1], m[2]])), { name } = field;
        const [x, y, w, h] = field.rect.split(' ').map(Number);
        count++;
        if (names.has(name)) bad(`${name} is there twice`);
        names.add(name);
        if (!(x >= 2 && y >= 2 && w > 0 && h > 0 && x + w <= W - 2 && y + h <= H - 2)) { bad(`${name} leaves the picture`); continue; }
        if (rects.has(field.rect)) continue;      // a second name
        for (const [other, [u, v, s, t]] of rects.values()) if (x < u + s + 2 && u < x + w + 2 && y < v + t + 2 && v < y + h + 2) bad(`${name} touches ${other}`);
        rects.set(field.rect, [name, [x, y, w, h]]);

        if (field.border) {
            // What is stretched must be the same all along, else the border cuts through a curve or an edge.
            const [left, bottom, right, top] = field.border.split(' ').map(Number);
            if (left + right >= w || top + bottom >= h) { bad(`${name} has no middle`); continue; }
            let even = true;
            for (let v = y; v < y + h; v++) for (let u = x + left; u < x + w - right; u++) even &&= at(u, v) === at(x + left, v);
            for (let u = x; u < x + w; u++) for (let v = y + top; v < y + h - bottom; v++) even &&= at(u, v) === at(u, y + top);
            if (!even) bad(`the border of ${name} cuts through its shape`);
        }
        if (sheet === 'Icons') {
            let cut = false;
            for (let u = x; u < x + w; u++) cut ||= at(u, y) !== 0 || at(u, y + h - 1) !== 0;
            for (let v = y; v < y + h; v++) cut ||= at(x, v) !== 0 || at(x + w - 1, v) !== 0;
            if (cut) bad(`${name} is cut off`);
        }
    }
}
console.log(`${count} sprites, ${faults} faults`);
process.exit(faults ? 1 : 0);
