// The ten digits for shirts. Outlines: League Spartan Black, SIL Open Font License 1.1; 1000 units are about 0.73 of a digit's height.
import { range } from './maths.mjs';

const OUTLINES = [
    `M27 659C27 163 286 -24 590 -24C896 -24 1152 163 1152 659C1152 1109 896 1344 590 1344C286 1344 27 1109 27 659Z
     M414 659C414 870 467 1006 590 1006C714 1006 765 870 765 659C765 422 714 314 590 314C467 314 414 421 414 659Z`,
    'M205 826V0H592V1320H421L8 1094V730Z',
    `M574 1019C658 1019 706 986 706 904C706 691 91 312 77 304V0H1083V334H654C666 336 1094 550 1094 898
     C1094 1051 1005 1344 574 1344C133 1344 21 1006 13 957L341 805C346 822 427 1019 574 1019Z`,
    `M50 1019 358 872C374 944 434 1038 536 1038C606 1038 650 992 650 933C650 869 606 827 541 827H507V557H533
     C611 557 670 515 670 437C670 357 616 307 533 307C440 307 379 421 360 506L5 333C45 179 214 -24 534 -24
     C829 -24 1051 160 1051 424C1051 590 944 701 858 718C925 742 994 842 994 962C994 1200 789 1344 539 1344
     C243 1344 85 1158 50 1019Z`,
    'M912 1320H459L-10 581V278H526V0H912V278H1066V613H912ZM526 613H373L523 851H526Z',
    `M346 427 16 286C77 120 229 -24 523 -24C806 -24 1032 162 1032 467C1032 768 818 888 627 888C546 888 472 862 461 850
     L488 986H966V1320H166L45 624L360 507C374 533 422 584 507 584C594 584 642 528 642 443C642 357 594 296 507 296
     C422 296 374 336 346 427Z`,
    `M653 893C613 893 598 886 590 880L978 1320H528L221 950C131 843 43 693 43 459C43 149 275 -24 558 -24
     C840 -24 1067 173 1067 451C1067 733 848 893 653 893Z
     M555 288C472 288 405 355 405 438C405 520 472 587 555 587C637 587 704 520 704 438C704 355 637 288 555 288Z`,
    'M93 1320V986H658L77 0H502L1109 1066V1320Z',
    `M560 -24C826 -24 1074 134 1074 371C1074 547 979 645 850 712C947 776 1011 846 1011 992C1011 1211 814 1344 558 1344
     C309 1344 99 1211 99 992C99 846 166 776 267 712C136 645 43 547 43 371C43 134 294 -24 560 -24Z
     M560 830C499 830 450 880 450 941C450 1000 499 1050 560 1050C619 1050 669 1000 669 941C669 880 619 830 560 830Z
     M558 310C496 310 445 362 445 424C445 486 496 538 558 538C621 538 672 486 672 424C672 362 621 310 558 310Z`,
    `M440 427C480 427 495 434 503 440L115 0H565L872 370C962 477 1050 627 1050 861C1050 1171 818 1344 535 1344
     C253 1344 26 1147 26 869C26 587 245 427 440 427Z
     M538 1032C621 1032 688 965 688 882C688 800 621 733 538 733C456 733 389 800 389 882C389 965 456 1032 538 1032Z`,
];

// Closed polygons of a digit; curves become eight short lines each.
function polygons(path) {
    const out = [];
    let here = [0, 0];
    for (const [, kind, text] of path.matchAll(/([MLHVCZ])([^MLHVCZ]*)/g)) {
        const n = (text.match(/-?\d+/g) ?? []).map(Number);
        if (kind === 'M') out.push([here = n]);
        for (let i = 0; kind === 'L' && i < n.length; i += 2) out.at(-1).push(here = n.slice(i, i + 2));
        if (kind === 'H') out.at(-1).push(here = [n[0], here[1]]);
        if (kind === 'V') out.at(-1).push(here = [here[0], n[0]]);
        for (let i = 0; kind === 'C' && i < n.length; i += 6) {
            const [a, b, c, d, e, f] = n.slice(i, i + 6), [x, y] = here;
            for (const k of range(8)) {
                const t = (k + 1) / 8, s = 1 - t;
                out.at(-1).push([
                    s * s * s * x + 3 * s * s * t * a + 3 * s * t * t * c + t * t * t * e,
                    s * s * s * y + 3 * s * s * t * b + 3 * s * t * t * d + t * t * t * f,
                ]);
            }
            here = [e, f];
        }
    }
    return out;
}

// Gives a test for each digit: does it cover the point (x, y)? Both run from 0 to 1 over its box, y upwards.
export const DIGITS = OUTLINES.map(path => {
    const shapes = polygons(path), all = shapes.flat();
    const [low, high] = ['min', 'max'].map(end => [0, 1].map(k => Math[end](...all.map(p => p[k]))));
    return (u, v) => {
        const x = low[0] + u * (high[0] - low[0]), y = low[1] + v * (high[1] - low[1]);
        let inside = false;
        for (const shape of shapes) shape.forEach(([ax, ay], i) => {
            const [bx, by] = shape[(i + 1) % shape.length];
            if (ay > y !== by > y && x < ax + (y - ay) / (by - ay) * (bx - ax)) inside = !inside;
        });
        return inside;
    };
});
