// The names that the game uses at run time, taken from the look: one group a kind, one plain value a name.
import { look } from './kit.mjs';
import { flagColours } from './prizes.mjs';

const each = (group, value) => Object.fromEntries(Object.entries(group).map(([name, entry]) => [name, value(entry, name)]));
const renamed = (group, name, value = v => v) => Object.fromEntries(Object.entries(group).map(([key, entry]) => [name(key), value(entry)]));

export const tokens = {
    colour: {
        ...look.colour,
        ...each(look.quality, q => q.face), MYTHICAL2: look.quality.MYTHICAL.faceBottom,
        ...look.currency,
        ...renamed(look.pack, key => `pack${key}`),
        ...each(look.state, s => s.face),
        ...renamed(Object.fromEntries(Object.entries(look.state).filter(([, s]) => s.textOnPaper)),
            key => `${key}Text`, s => s.textOnPaper),
        ...look.condition,
        ...renamed(flagColours, key => `flag_${key}`),
        primary: look.colour[look.button.primary], secondary: look.colour[look.button.secondary],
        buy: look.colour[look.button.buy], danger: look.colour[look.button.danger],
        edgeTint: look.edge.tint,
    },
    alpha: { scrim: look.scrim.alpha, pattern: look.card.patternAlpha },
    text: each(Object.fromEntries(Object.entries(look.type).filter(([, t]) => t.size)), t => ({
        font: look.font[t.weight].replace('.otf', ''), size: t.size,
    })),
    textShape: {
        least: look.type.least, baselineFromCentre: look.font.baselineFromCentre,
        lineHeight: look.font.lineHeight, digitCell: look.font.digitCell,
    },
    radius: { ...look.radius, blockBig: 24, blockSmall: 16 },
    space: look.space,
    milliseconds: look.time,
    ease: look.ease,
};
