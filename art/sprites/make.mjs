import { mkdirSync, writeFileSync } from 'node:fs';
import { cards, packs, tornPacks } from './cards.mjs';
import { editors } from './editors.mjs';
import { writeEmblems } from './emblems.mjs';
import { icons } from './icons.mjs';
import { ball, controls, kit, look } from './kit.mjs';
import { prizes } from './prizes.mjs';
import { draw, writePng, writeSheet } from './raster.mjs';
import { squad } from './squad.mjs';
import { tokens } from './tokens.mjs';

const content = new URL('../../content/', import.meta.url).pathname;
for (const room of ['Sprites', 'Look', 'BoosterPacks']) mkdirSync(content + room, { recursive: true });

writeFileSync(`${content}Look/tokens.json`, `${JSON.stringify(tokens, null, 2)}\n`);
await writeSheet(`${content}Sprites/Kit`, kit, { width: 2048 });
await writeSheet(`${content}Sprites/Hud`, controls);
await writeSheet(`${content}Sprites/Icons`, icons);
await writeSheet(`${content}Sprites/Cards`, cards, { width: 2048 });
await writeSheet(`${content}Sprites/Packs`, packs);
for (const { name, top, bottom } of tornPacks) {
    writePng(`${content}BoosterPacks/BoosterPackTop${name}.png`, await draw(top, 120, 32, 3));
    writePng(`${content}BoosterPacks/BoosterPackBottom${name}.png`, await draw(bottom, 120, 160, 3));
}
await writeSheet(`${content}Sprites/Prizes`, prizes, { width: 2048 });
await writeSheet(`${content}Sprites/Squad`, squad);
await writeSheet(`${content}Sprites/Editors`, editors, { width: 2048 });
await writeEmblems(`${content}Emblems/`);

// The window's icon: the ball on the corner of the pitch.
const { night, plum, plumUp, sun } = look.colour;
writePng(`${content}Look/window.png`, await draw(`<clipPath id="tile"><rect x="4" y="4" width="248" height="248" rx="56"/></clipPath>
    <g clip-path="url(#tile)">
    <path d="M0 0H256V256H0z" fill="${plum}"/><path d="M0 64H256V128H0zM0 192H256V256H0z" fill="${plumUp}"/>
    <path d="M0 0H208A208 208 0 0 1 0 208z" fill="${sun}"/>
    <path d="M227 0A227 227 0 0 1 0 227" fill="none" stroke="${sun}" stroke-width="10"/></g>
    <g transform="translate(28 28)">${ball(120, 0.1)}</g>`, 256, 256));

// What the whole screen fades to
writePng(`${content}Look/night.png`, await draw(`<path fill="${night}" d="M0 0H2V2H0z"/>`, 2, 2));

// A phone's notch and round corners, laid over the whole screen to see what they would hide.
writePng(`${content}Look/notch.png`, await draw(`<path fill-rule="evenodd" fill="${night}" d="M0 0H375V812H0z
    M40 0A40 40 0 0 0 0 40V772A40 40 0 0 0 40 812H335A40 40 0 0 0 375 772V40A40 40 0 0 0 335 0H298
    A6 6 0 0 0 292 6V8A22 22 0 0 1 270 30H105A22 22 0 0 1 83 8V6A6 6 0 0 0 77 0z"/>`, 375, 812, 2));
