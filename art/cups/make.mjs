// Takes the pictures of all cups with the game itself.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { Studio } from '../evening/studio.mjs';
import { png } from '../models/png.mjs';

const size = 384, fine = 3, studio = new Studio(process.argv[2]), content = new URL('../../content/', import.meta.url);
const cups = JSON.parse(readFileSync(new URL('Catalog/tournaments.json', content)));
const take = (name, ground) => studio.shoot(`<Scene>
  <Object><GameEventDispatcher/></Object>
  <Object tag="MainCamera" position="0 0.8 -2.05" rotation="11 0 0">
    <Camera clear="Color" background="${ground}" fieldOfView="23.5"/>
  </Object>
  <Object rotation="40 50 0"><SunLight/></Object>
  <Object rotation="0 194 0"><MeshRenderer mesh="Cups3D/${name}/Cup"/></Object>
</Scene>`, { w: size, h: size })[0].px;

// What is the same before black and white is solid; smaller pixels are gathered by their solidity.
function cutOut(black, white) {
    const side = size / fine, px = Buffer.alloc(side * side * 4);
    for (let y = 0; y < side; y++) for (let x = 0; x < side; x++) {
        const sum = [0, 0, 0, 0];
        for (let k = 0; k < fine * fine; k++) {
            const at = ((y * fine + Math.floor(k / fine)) * size + x * fine + k % fine) * 4;
            for (const c of [0, 1, 2]) sum[c] += black[at + c];
            sum[3] += 255 - Math.max(0, white[at + 1] - black[at + 1]);
        }
        const out = (y * side + x) * 4;
        for (const c of [0, 1, 2]) px[out + c] = sum[3] ? Math.min(255, Math.round(sum[c] * 255 / sum[3])) : 0;
        px[out + 3] = Math.round(sum[3] / fine ** 2);
    }
    return { w: side, h: side, px };
}

mkdirSync(new URL('Icons/Cups', content), { recursive: true });
for (const { CupName, CupIcon } of cups) {
    const picture = cutOut(take(CupName, '#000000'), take(CupName, '#FFFFFF'));
    writeFileSync(fileURLToPath(new URL(`Icons/Cups/${CupIcon}.png`, content)), png(picture));
}
studio.close();
