// Checks the committed pictures: sheets (names, rectangles, nine-slice borders, icons cut off by their rectangle) and the parts of crests.
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { readPng } from './raster.mjs';

const content = new URL('../../content/', import.meta.url).pathname;
let faults = 0, count = 0;
const bad = text => { faults++; console.log(text); };
const load = path => readPng(readFileSync(`${content}${path}.png`));

// Whether something reaches the outermost pixels.
function isCut({ w, px }, x, y, width, height) {
    const alpha = (u, v) => px[(v * w + u) * 4 + 3];
    for (let u = x; u < x + width; u++) if (alpha(u, y) || alpha(u, y + height - 1)) return true;
    for (let v = y; v < y + height; v++) if (alpha(x, v) || alpha(x + width - 1, v)) return true;
    return false;
}

// What is stretched must be the same all along, else the border cuts through a curve or an edge.
function stretches({ w: W, px }, [x, y, w, h], [left, bottom, right, top]) {
    const at = (u, v) => { const i = (v * W + u) * 4; return px[i + 3] && px.subarray(i, i + 4).join(); };
    for (let v = y; v < y + h; v++) for (let u = x + left; u < x + w - right; u++) if (at(u, v) !== at(x + left, v)) return false;
    for (let u = x; u < x + w; u++) for (let v = y + top; v < y + h - bottom; v++) if (at(u, v) !== at(u, y + top)) return false;
    return true;
}

for (const file of readdirSync(`${content}Sprites`).filter(f => f.endsWith('.sheet.xml'))) {
    const sheet = file.replace('.sheet.xml', ''), picture = load(`Sprites/${sheet}`), names = new Set(), rects = new Map();
    if (picture.w > 4096 || picture.h > 4096) bad(`${sheet} is larger than phones take`);
    for (const [, text] of readFileSync(`${content}Sprites/${file}`, 'utf8').matchAll(/<Sprite ([^>]*)\/>/g)) {
        const field = Object.fromEntries([...text.matchAll(/(\w+)="([^"]*)"/g)].map(m => [m[1], m[2]])), name = `${sheet}/${field.name}`;
        const rect = field.rect.split(' ').map(Number), [x, y, w, h] = rect;
        count++;
        if (names.has(name)) bad(`${name} is there twice`);
        names.add(name);
        if (!(x >= 2 && y >= 2 && w > 0 && h > 0 && x + w <= picture.w - 2 && y + h <= picture.h - 2)) {
            bad(`${name} leaves the picture`);
            continue;
        }
        if (rects.has(field.rect)) continue;      // a second name
        for (const [other, [u, v, s, t]] of rects.values()) if (x < u + s + 2 && u < x + w + 2 && y < v + t + 2 && v < y + h + 2)
            bad(`${name} touches ${other}`);
        rects.set(field.rect, [name, rect]);
        if (field.border) {
            const border = field.border.split(' ').map(Number), [left, bottom, right, top] = border;
            if (left + right >= w || top + bottom >= h) bad(`${name} has no middle`);
            else if (!stretches(picture, rect, border)) bad(`the border of ${name} cuts through its shape`);
        }
        if (sheet === 'Icons' && isCut(picture, ...rect)) bad(`${name} is cut off`);
    }
}

const parts = room => readdirSync(`${content}Emblems/${room}`).map(f => f.replace('.png', ''));
for (const [room, icons] of [['Shapes', 'Icons'], ['Patterns', 'Icons'], ['Labels', 'Icons'], ['Decorations', 'DecorationsIcons']]) {
    if (parts(room).length > 63) bad(`${room}: a profile can remember 63`);
    for (const name of parts(room)) {
        const picture = load(`Emblems/${room}/${name}`);
        count++;
        if (!existsSync(`${content}Emblems/${icons}/${name}.png`)) bad(`${name} has no icon`);
        if (room === 'Shapes' && !existsSync(`${content}Emblems/ShapesMasks/${name}mask.png`)) bad(`${name} has no mask`);
        if ((room === 'Shapes' || room === 'Decorations') && isCut(picture, 0, 0, picture.w, picture.h)) bad(`${name} is cut off`);
        if (room === 'Patterns' && picture.px.some((v, i) => i % 4 === 3 && v < 26)) bad(`${name} has holes`);
    }
}
console.log(`${count} pictures, ${faults} faults`);
process.exit(faults ? 1 : 0);
