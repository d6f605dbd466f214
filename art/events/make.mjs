// Takes the events' banners with the game itself.
import { mkdirSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { actors } from '../evening/actors.mjs';
import { Studio } from '../evening/studio.mjs';
import { LOOK } from '../models/look.mjs';
import { blend, clamp, rgb } from '../models/maths.mjs';
import { lookOf } from '../models/grounds.mjs';
import { glow } from '../models/pen.mjs';
import { png } from '../models/png.mjs';
import { lanterns, target } from '../models/props.mjs';

const size = { w: 1404, h: 912 }, frames = 30;      // two pixels a unit; half a second
const studio = new Studio(process.argv[2]);

const { model, player, ball } = actors(studio, frames);

// A banner looks up: its evening reaches higher than that of a match.
const take = (ground, { eye, turn, view = 41 }, things) => studio.shoot(`<Scene>
  <Object><GameEventDispatcher/></Object>
  <Object name="Eye" tag="MainCamera" position="${eye.join(' ')}" rotation="${turn.join(' ')} 0">
    <Camera clear="Sky" fieldOfView="${view}" farthest="200"/>
  </Object>
  <Object name="Sun" rotation="40 238 0"><SunLight shadowDistance="14"/></Object>
  <Use template="Stadiums/${ground}/Field"/><Use template="Stadiums/${ground}/Decoration"/>
  ${model('Evening', p => p.pane(0, -4, -110, 300, 46, glow(lookOf(ground).sky[1], lookOf(ground).sky[0])))}
  ${things.join('\n  ')}
</Scene>`, size, 1, frames)[0];

// The event's name stands over the upper left of its banner, the time left over the lower left corner.
const content = fileURLToPath(new URL('../../content/', import.meta.url));
const save = (name, picture) => writeFileSync(`${content}Icons/Events/${name}.png`, png(picture));
mkdirSync(`${content}Icons/Events`, { recursive: true });

const string = isLit => model('Lanterns', p => lanterns(p.at(0, 0, -30), [-7, 4.5], [6.4, 6.5], 9, isLit));
const low = { eye: [.9, 1.1, -18.4], turn: [-8.6, 182.4] };
save('penalties', take('MetroStadium', low, [
    string(true), player('Showcase', 'PenaltyFollow', .1, [-1.2, -22.6], 200),
    player('Vorrin', 'DiveMiddle', .4, [1.1, -29], 0), ball(-.62, 1.72, -24.6),
]));
save('targets', take('Suburbs', low, [
    model('Targets', p => [[-2.4, 1.1, .7], [.3, 2, .8], [2.7, .9, .5]].forEach(([x, h, r]) => target(p.at(x, 0, -29.6), h, r))),
    player('Mokko', 'KickFollow', .12, [-1.3, -22.8], 196), ball(-.2, 1.5, -25),
]));
save('matches', take('CityClub', { eye: [.4, 1.2, -17.2], turn: [0, 180] }, [
    player('Showcase', 'Run', .2, [-.5, -22], 60), player('Away', 'Run', .45, [-1.9, -22.5], 75),
    player('Mokko', 'RunAsking', .3, [2.6, -25.5], 20), ball(.4, .3, -21.7),
]));

// Somebody of the first seven cannot play: no event, but taken at the same place.
const hurt = take('MetroStadium', { eye: [0, 1.7, -15.6], turn: [3, 180], view: 30 }, [
    player('Showcase', 'OnBack', .5, [-1.05, -21.8], 62), player('Mokko', 'DefeatStand', .5, [1.25, -21.9], 14), ball(.5, .24, -20.9),
]);
const strip = 744, above = 130;
const seen = hurt.px.subarray(above * hurt.w * 4, (above + strip) * hurt.w * 4);
writeFileSync(`${content}Sprites/NotFit.png`, png({ w: hurt.w, h: strip, px: seen }));

// No event: nobody is there, and the lamps are off.
const empty = take('MetroStadium', low, [string(false)]), [dark, pale] = [LOOK.colour.night, LOOK.colour.plumHigh].map(rgb);
for (let i = 0; i < empty.px.length; i += 4) {
    const light = clamp((empty.px[i] * .3 + empty.px[i + 1] * .6 + empty.px[i + 2] * .1) / 170);
    dark.forEach((c, k) => { empty.px[i + k] = Math.round(blend(c, pale[k], light)); });
}
save('EventBaner_comingsoon', empty);
studio.close();
