// Every movement of the toy player, in the order of the model's file.
import { DUELS } from './moves/duels.mjs';
import { FEELINGS } from './moves/feelings.mjs';
import { KEEPER } from './moves/keeper.mjs';
import { PLAY } from './moves/play.mjs';
import { SUPER } from './moves/super.mjs';

export const CLIPS = [...PLAY, ...DUELS, ...SUPER, ...KEEPER, ...FEELINGS];
export const RESTING = CLIPS[0].at(0);
