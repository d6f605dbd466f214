// The world of the game as people tell it: ten places on the career's way, the clubs that play there, and what their
// people are called. A place's people are named from its beginnings and ends. Order matters: it is that of the career.
// club: [name, crest's decoration, shirt's pattern, first colour, second colour, alignment]
// A new club wears sun and coral: on a rival's shirt these and orange are a band, a sash or pins, no more. Light or dark is seen
// by everybody, red and green are not. grass: the colour of shirts that fade into it.
const SUN = '#FFC933', CORAL = '#FF7057', PAPER = '#FFF5E1', PLUM = '#5A4388', SKY = '#4FB6FF', ORANGE = '#FF9F38',
    NAVY = '#1F2457', PINK = '#F57FDD', SILVER = '#C0CDDC', MUD = '#8F4E00';

export const PLACES = [
    {
        id: 'backyard', location: 0, cup: 'Cup1-BackYard',
        begin: 'Gubb Pesk Wobb Tumm Plimm Podg Dabb Trundl Huff Snugg Fidd Rumb Boff Plonk Jibb Wamm Cribb Bumbl'.split(' '),
        end: 'in o us it a et ock ew'.split(' '),
        clubs: [
            ['Apple Thieves', 32, 6, PAPER, CORAL, 0], ['Washing Line', 62, 1, SKY, PAPER, 0], ['Treehouse Seven', 25, 0, PAPER, ORANGE, 2],
            ['Fence Hoppers', 41, 2, PAPER, CORAL, 1], ['Bath Tub Rovers', 36, 3, SKY, PLUM, 0], ['Barbecue Club', 6, 6, NAVY, ORANGE, 1],
        ],
    },
    {
        id: 'suburbs', location: 1, cup: 'Cup2-Suburbs',
        begin: 'Quill Marb Fenn Hebb Pemm Tavv Crump Lodd Wenn Dimm Sudd Yalt Brimm Oddl Trimm Tutt Hedg Gnomm'.split(' '),
        end: 'o ik ow et a is um ett'.split(' '),
        clubs: [
            ['Corner Shop', 33, 9, PAPER, SKY, 0], ['Paper Round', 43, 1, PAPER, PLUM, 0], ['Ice Cream Vans', 33, 4, PAPER, SKY, 1],
            ['Red Postbox', 4, 11, PAPER, CORAL, 2], ['Night Buses', 17, 6, NAVY, SUN, 0], ['Lawn Mowers', 28, 6, NAVY, ORANGE, 1],
        ],
    },
    {
        id: 'riverside', location: 2, cup: 'Cup3-Riverside',
        begin: 'Lumb Bridd Ripp Rudd Orl Dunr Skerr Mudd Reed Wharf Tidd Oomb Eddl Skull Delt Plov Otter Weirr'.split(' '),
        end: 'i o el en ak us ey or a'.split(' '),
        clubs: [
            ['Ferry Folk', 50, 0, NAVY, SKY, 0], ['Bridge Trolls', 49, 8, PLUM, PAPER, 2], ['Dock Street', 5, 4, PAPER, PLUM, 0],
            ['Paddle Steamers', 55, 3, PAPER, SKY, 1], ['Mud Larks', 41, 10, PAPER, MUD, 0], ['Lock Keepers', 53, 1, PLUM, SKY, 2],
            ['Harbour Gulls', 15, 2, PAPER, SKY, 1],
        ],
    },
    {
        id: 'prison', location: 3, cup: 'Cup4-Prison',
        begin: 'Krott Grimm Spoon Klank Vorr Snagg Dregg Brigg Lokk Ruff Skrow Gnash Thokk Brack Clamm Rattl Stonn Bolt'.split(' '),
        end: 'o us ik ek el in um ett ow ash'.split(' '),
        clubs: [
            ['Laundry Wing', 62, 11, PAPER, PLUM, 0], ['Spoon Diggers', 54, 1, PLUM, SILVER, 1], ['Stone Breakers', 54, 5, PLUM, PAPER, 2],
            ['Tower Watch', 48, 7, NAVY, PAPER, 2], ['Kitchen Duty', 31, 9, PAPER, SKY, 0], ['Iron Gates', 53, 11, NAVY, CORAL, 1],
        ],
    },
    {
        id: 'metro', location: 4, cup: 'Cup5-MetroStadium',
        begin: 'Tokk Nimm Bexx Rell Pivv Tramm Lenk Kodd Glimm Wekk Railk Buzz Klikk Blinn Sparr Urb Flekk Wirr'.split(' '),
        end: 'o a ix i on et ux ey al'.split(' '),
        clubs: [
            ['Last Train', 47, 6, NAVY, SUN, 0], ['Ticket Office', 58, 11, PAPER, SKY, 2], ['Neon Foxes', 35, 8, NAVY, PINK, 1],
            ['Skyline Seven', 2, 2, NAVY, SUN, 1], ['Central Clock', 55, 5, PAPER, SKY, 0],
        ],
    },
    {
        id: 'cityclub', location: 6, cup: 'Cup6-CityClub',
        begin: 'Ambr Bellv Dorv Ferdl Gravv Hallv Ivv Montr Ottl Rosv Tresv Velv Quist Lorv Pomm Grandv Opal Vest'.split(' '),
        end: 'ano ette ina one ier erio essa iss ola ent'.split(' '),
        clubs: [
            ['Velvet Lions', 34, 0, PLUM, SUN, 1], ['Grand Hotel', 52, 7, PAPER, PLUM, 0], ['Opera House', 17, 4, PAPER, PLUM, 2],
            ['Golden Spoons', 7, 2, PLUM, SUN, 0], ['Mayor\'s Seven', 53, 2, NAVY, PAPER, 1],
        ],
    },
    {
        id: 'olympic', location: 5, cup: 'Cup7-Olympic',
        begin: 'Hurd Spryn Arch Tork Laur Vault Stadd Champ Relv Thriv Zind Discv Leap Sprim Pentl Medd Podd Strid'.split(' '),
        end: 'a os ix ea on ar is ius elle yn'.split(' '),
        clubs: [
            ['Torch Bearers', 6, 2, PAPER, ORANGE, 1], ['Long Runners', 60, 6, PAPER, CORAL, 0], ['High Jumpers', 15, 8, SKY, PAPER, 1],
            ['Hammer Throwers', 54, 5, NAVY, SKY, 2], ['Gold Medals', 14, 10, PAPER, PLUM, 0],
        ],
    },
    {
        id: 'galactic', location: 7, cup: 'Cup8-GalacticOval', grass: SKY,
        begin: 'Zyx Qorb Xell Ulpp Yonk Nebb Orbl Plutt Kwazz Zorbl Ixx Quarv Blipp Voidd Glorp Umbr Zeen Wibbl'.split(' '),
        end: 'u ax il oo on ib ar ix um eo'.split(' '),
        clubs: [
            ['Comet Tails', 19, 8, PAPER, PINK, 1], ['Saucer Crew', 21, 3, PAPER, NAVY, 0], ['Ninth Planet', 18, 9, PINK, NAVY, 2],
            ['Zero Gravity', 20, 11, PAPER, CORAL, 1],
        ],
    },
    {
        id: 'volcano', location: 8, cup: 'Cup9-Volcano',
        begin: 'Krugg Lavv Smould Ashk Vulk Pumm Tuff Sootk Fumm Kragg Grond Scorr Embr Basalk Cindr Rokk Stomm Brokk'.split(' '),
        end: 'a or ak um ir on ok ish ul at'.split(' '),
        clubs: [
            ['Ash Walkers', 23, 5, PAPER, PLUM, 0], ['Black Glass', 11, 2, PLUM, SKY, 2], ['Lava Surfers', 24, 2, PAPER, ORANGE, 1],
            ['Smoke Signals', 44, 6, PAPER, SKY, 0],
        ],
    },
    {
        id: 'inferno', location: 9, cup: 'Cup10-Inferno',
        begin: 'Blazz Pyrr Infr Charr Furn Vexx Infl Drakk Skald Flarr Mordd Sizz Hekk Onyx Skorch Wrath Kaldr Fumar'.split(' '),
        end: 'ok eth us im oth ax on ul yr'.split(' '),
        clubs: [
            ['Ember Guard', 46, 6, NAVY, ORANGE, 2], ['Night Furnace', 6, 2, NAVY, CORAL, 0], ['Seven Flames', 16, 8, PAPER, SKY, 1],
            ['The Gatekeepers', 48, 5, SKY, PLUM, 1],
        ],
    },
];

// Whom everybody knows: [name, place, type, quality, skin, hair piece, hair colour, more]
export const FAMOUS = [
    ['Vorrin', 'prison', 'Gk', 'RARE', '#F2C7A0', 1, '#B5562F', { beardNum: 1 }],
    ['Skerra', 'riverside', 'Def', 'COMMON', '#F2C7A0', 5, '#B5562F', { isFemale: true }],
    ['Krokko', 'prison', 'Mid', 'EPIC', '#9C6040', 3, '#3A2333', {}],
    ['Lumi', 'riverside', 'Mid', 'RARE', '#F2C7A0', 7, '#E8B04B', { isFemale: true }],
    ['Zindra', 'galactic', 'Fwd', 'LEGENDARY', '#C98556', 6, '#FF7057', { isFemale: true }],
    ['Orlo', 'riverside', 'Fwd', 'MYTHICAL', '#6E4230', 2, '#FFE08A', {}],
    ['Yalto', 'suburbs', 'Mid', 'RARE', '#9C6040', 4, '#3A2333', {}],
    ['Gubbin', 'backyard', 'Gk', 'COMMON', '#F2C7A0', 1, '#E8B04B', { beardNum: 1 }],
    ['Wekko', 'metro', 'Fwd', 'RARE', '#9C6040', 2, '#3A2333', {}],
    ['Quillo', 'suburbs', 'Def', 'RARE', '#C98556', 5, '#3A2333', {}],
];

// Whom a new club begins with: everybody meets them first, so no two sound alike. Six keepers, ten defenders, twelve forwards.
export const FIRST_SQUAD = ('Gubbin Wobbet Tarplo Dozzel Oomfa Klonk ' +
    'Plonkew Hobnax Bisket Trundo Snuggo Rugglo Fiddit Yompa Cobblo Mufflet ' +
    'Zippik Jibbo Quippa Nettlo Pogsa Swirlo Inkle Lollop Vimmik Embelo Umbo Ekkit').split(' ');

// What the syllables make by accident: surnames of real people, and words that hurt or disgust somewhere
export const REFUSED = ('Boffin Boffa Boffo Rudden Rudder Nimmo Grimmett Grimmel Gubba Gubbo Gubbus Charron Peskin Pesko ' +
    'Sparrey Brackin Rippey Meddis Fennett Fenna Zinda Boltin Blinney Blinni Rella Orla Laurelle Montrone Torka Quilla ' +
    'Weirrey Trammell Crumpett Fummat Pomment Podga Podgo Wammo Skerri Loddo Reeden Rumba Charrim Rumbin').split(' ');
