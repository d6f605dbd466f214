// The look's colours by name, shared with the pictures of the screens.
import { readFileSync } from 'node:fs';

export const LOOK = JSON.parse(readFileSync(new URL('../sprites/look.json', import.meta.url)));
