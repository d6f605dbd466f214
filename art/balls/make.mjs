// Takes the pictures of the match balls with the game itself. Run: node art/balls/make.mjs build/play/korvanta
import { readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { cutOut, Studio } from '../evening/studio.mjs';
import { range } from '../models/maths.mjs';
import { png } from '../models/png.mjs';

const file = name => fileURLToPath(new URL(`../../content/${name}`, import.meta.url));
const balls = JSON.parse(readFileSync(file('Catalog/balls.json'), 'utf8')).map(ball => ball.Id);
const columns = 4, rows = Math.ceil(balls.length / columns), pixels = 240, density = 1.5, cell = 1.08;      // a ball is one metre wide

const studio = new Studio(process.argv[2]);
const take = ground => studio.shoot(`<Scene>
  <Object name="Eye" tag="MainCamera" position="0 0 -20"><Camera isOrthographic="true" orthographicSize="${rows * cell / 2}" clear="Color" background="${ground}"/></Object>
  <Object name="Sun" rotation="38 40 0"><SunLight/></Object>
  ${range(balls.length).map(i => `<Object position="${(i % columns - (columns - 1) / 2) * cell} ${((rows - 1) / 2 - (i / columns | 0)) * cell} 0" rotation="-24 205 0"><MeshRenderer mesh="Models/Balls/Ball${String(i + 1).padStart(2, '0')}"/></Object>`).join('\n  ')}
</Scene>`, { w: columns * pixels, h: rows * pixels })[0];
writeFileSync(file('Sprites/Balls.png'), png(cutOut(take('#000000'), take('#FFFFFF'))));
writeFileSync(file('Sprites/Balls.sheet.xml'), `<Sheet pixelsPerUnit="${density}">\n${balls.map((id, i) => `  <Sprite name="${id}" rect="${i % columns * pixels} ${(i / columns | 0) * pixels} ${pixels} ${pixels}"/>\n`).join('')}</Sheet>\n`);
studio.close();
