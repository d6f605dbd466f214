// Draws all colours that makers pick from.
import { writeFileSync } from 'node:fs';
import { png } from '../models/png.mjs';

const w = 576, h = 320, px = new Uint8Array(w * h * 4).fill(255);
const hue = (x, k) => Math.min(1, Math.max(0, Math.abs((x * 6 + k) % 6 - 3) - 1));
for (let y = 0; y < h; y++) for (let x = 0; x < w; x++) {
    const grey = x >= w - 32, up = 1 - y / (h - 1);   // white above, black below; greys at the right
    [0, 4, 2].forEach((k, i) => {
        const pure = hue(x / (w - 32), k);
        px[(y * w + x) * 4 + i] = Math.round(255 * (grey ? up : up > .5 ? pure + (1 - pure) * (up * 2 - 1) : pure * up * 2));
    });
}
writeFileSync(new URL('../../content/Makers/Spectrum.png', import.meta.url), png({ w, h, px }));
