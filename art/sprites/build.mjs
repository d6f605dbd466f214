import { mkdirSync, writeFileSync } from 'node:fs';
import { cards, packs } from './cards.mjs';
import { icons } from './icons.mjs';
import { kit } from './kit.mjs';
import { writeSheet } from './raster.mjs';
import { tokens } from './tokens.mjs';

const content = new URL('../../content/', import.meta.url).pathname;
for (const room of ['Sprites', 'Look']) mkdirSync(content + room, { recursive: true });

writeFileSync(`${content}Look/tokens.json`, `${JSON.stringify(tokens, null, 2)}\n`);
await writeSheet(`${content}Sprites/Kit`, kit, { width: 2048 });
await writeSheet(`${content}Sprites/Icons`, icons);
await writeSheet(`${content}Sprites/Cards`, cards, { width: 2048 });
await writeSheet(`${content}Sprites/Packs`, packs);
