// Takes the loading screen's pictures with the game itself. Run: node art/evening/make.mjs build/play/korvanta
import { execFileSync } from 'node:child_process';
import { copyFileSync, cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { inflateSync } from 'node:zlib';
import { png } from '../models/png.mjs';

const here = fileURLToPath(new URL('.', import.meta.url)), root = join(here, '../..'), work = mkdtempSync(join(tmpdir(), 'evening-'));
const steps = 8, crop = { x: 176, y: 556, w: 300, h: 388 }, columns = 4;   // all of the runner, his ball and their shadows

// RGB or RGBA, as the game writes them
function read(file) {
    const data = readFileSync(file), parts = [];
    let w, h, bytes;
    for (let at = 8; at < data.length;) {
        const length = data.readUInt32BE(at), kind = data.toString('latin1', at + 4, at + 8), body = data.subarray(at + 8, at + 8 + length);
        if (kind === 'IHDR') w = body.readUInt32BE(0), h = body.readUInt32BE(4), bytes = body[9] === 6 ? 4 : 3;
        if (kind === 'IDAT') parts.push(body);
        at += length + 12;
    }
    const raw = inflateSync(Buffer.concat(parts)), line = w * bytes, px = Buffer.alloc(w * h * 4, 255), now = Buffer.alloc(line), above = Buffer.alloc(line);
    for (let y = 0; y < h; y++) {
        const filter = raw[y * (line + 1)];
        for (let i = 0; i < line; i++) {
            const a = i < bytes ? 0 : now[i - bytes], b = above[i], c = i < bytes ? 0 : above[i - bytes], p = a + b - c;
            const near = Math.abs(p - a) <= Math.abs(p - b) && Math.abs(p - a) <= Math.abs(p - c) ? a : Math.abs(p - b) <= Math.abs(p - c) ? b : c;
            now[i] = raw[y * (line + 1) + 1 + i] + [0, a, b, a + b >> 1, near][filter];
        }
        for (let x = 0; x < w; x++) now.copy(px, (y * w + x) * 4, x * bytes, x * bytes + 3);
        now.copy(above);
    }
    return { w, h, px };
}

mkdirSync(join(work, 'content/Scenes'), { recursive: true });
for (const folder of ['Input', 'Look', 'Models', 'PlayerParts', 'Stadiums', 'Tables']) cpSync(join(root, 'content', folder), join(work, 'content', folder), { recursive: true });
copyFileSync(join(here, 'Scene.xml'), join(work, 'content/Scenes/Start.xml'));
copyFileSync(join(here, 'Runner.controller.xml'), join(work, 'content/Runner.controller.xml'));
copyFileSync(process.argv[2], join(work, 'korvanta'));
// A picture takes a frame of its own.
const names = Array.from({ length: steps }, (_, i) => `${i + 1}.png`);
writeFileSync(join(work, 'script'), names.map(name => `advance 2 frames\npicture ${name}\n`).join('') + 'quit\n');
execFileSync(join(work, 'korvanta'), ['--offscreen', '--size', '750x1334', '--script', join(work, 'script'), '--pictures', work, '--data', join(work, 'data')], { stdio: 'inherit' });

const pictures = names.map(name => read(join(work, name))), { w, h } = crop, strip = { w: w * columns, h: h * steps / columns, px: Buffer.alloc(w * h * steps * 4) };
pictures.forEach((picture, i) => {
    for (let y = 0; y < h; y++) picture.px.copy(strip.px, (((i / columns | 0) * h + y) * strip.w + i % columns * w) * 4, ((crop.y + y) * picture.w + crop.x) * 4, ((crop.y + y) * picture.w + crop.x + w) * 4);
});
writeFileSync(join(root, 'content/Sprites/Evening.png'), png(pictures[0]));
writeFileSync(join(root, 'content/Sprites/Runner.png'), png(strip));
writeFileSync(join(root, 'content/Sprites/Runner.sheet.xml'),
    `<Sheet pixelsPerUnit="1">\n${names.map((_, i) => `  <Sprite name="run${i + 1}" rect="${i % columns * w} ${(i / columns | 0) * h} ${w} ${h}"/>\n`).join('')}</Sheet>\n`);
rmSync(work, { recursive: true, force: true });
