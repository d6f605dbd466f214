// Has the built game photograph scenes that are no part of it.
import { execFileSync } from 'node:child_process';
import { copyFileSync, cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { inflateSync } from 'node:zlib';
import { range } from '../models/maths.mjs';

// RGB or RGBA; what the game itself has taken lets nothing through
export function read(file, keepsAlpha = false) {
    const data = readFileSync(file), parts = [];
    let w, h, bytes;
    for (let at = 8; at < data.length;) {
        const length = data.readUInt32BE(at), kind = data.toString('latin1', at + 4, at + 8), body = data.subarray(at + 8, at + 8 + length);
        if (kind === 'IHDR') w = body.readUInt32BE(0), h = body.readUInt32BE(4), bytes = body[9] === 6 ? 4 : 3;
        if (kind === 'IDAT') parts.push(body);
        at += length + 12;
    }
    const raw = inflateSync(Buffer.concat(parts)), line = w * bytes;
    const px = Buffer.alloc(w * h * 4, 255), now = Buffer.alloc(line), above = Buffer.alloc(line);
    for (let y = 0; y < h; y++) {
        const filter = raw[y * (line + 1)];
        for (let i = 0; i < line; i++) {
            const a = i < bytes ? 0 : now[i - bytes], b = above[i], c = i < bytes ? 0 : above[i - bytes], p = a + b - c;
            const [da, db, dc] = [a, b, c].map(v => Math.abs(p - v)), near = da <= db && da <= dc ? a : db <= dc ? b : c;
            now[i] = raw[y * (line + 1) + 1 + i] + [0, a, b, a + b >> 1, near][filter];
        }
        for (let x = 0; x < w; x++) now.copy(px, (y * w + x) * 4, x * bytes, x * bytes + (keepsAlpha ? bytes : 3));
        now.copy(above);
    }
    return { w, h, px };
}

export class Studio {
    // a copy of the content, to which whoever comes here may add his own
    folder = mkdtempSync(join(tmpdir(), 'studio-'));

    constructor(program) {
        const content = fileURLToPath(new URL('../../content/', import.meta.url));
        for (const name of ['Input', 'Look', 'Match', 'MiniGames', 'Models', 'PlayerParts', 'Cups3D', 'Stadiums', 'Tables'])
            cpSync(content + name, join(this.folder, 'content', name), { recursive: true });
        mkdirSync(join(this.folder, 'content/Scenes'));
        copyFileSync(program, join(this.folder, 'korvanta'));
    }
    // Each picture takes a frame of its own, after others that are not seen.
    shoot(scene, { w, h }, pictures = 1, wait = 2) {
        const at = name => join(this.folder, name);
        writeFileSync(at('content/Scenes/Start.xml'), scene);
        writeFileSync(at('script'), `${range(pictures).map(i => `advance ${wait} frames\npicture ${i}.png\n`).join('')}quit\n`);
        const sizes = ['--size', `${w}x${h}`], places = ['--script', at('script'), '--pictures', this.folder, '--data', at('data')];
        execFileSync(at('korvanta'), ['--offscreen', ...sizes, ...places], { stdio: 'inherit' });
        return range(pictures).map(i => read(at(`${i}.png`)));
    }
    close() { rmSync(this.folder, { recursive: true, force: true }); }
}
