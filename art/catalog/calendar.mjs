// What the game offers from day to day: the shop's weekly offers and its player of the moment, and the events. They are
// laid out for some years; whoever adds a year moves LAST_DAY and writes the texts of its seasons.
const FIRST_DAY = Date.UTC(2025, 11, 29), LAST_DAY = Date.UTC(2030, 11, 30), DAY = 86400e3;   // both Mondays
const HARD = 1, NO_CASH = 3;
const day = time => new Date(time).toISOString().slice(0, 10), clock = time => new Date(time).toISOString().slice(11, 19);

// In gems, a little under what the packs ask for as good a player; a gem buys a hundred coins and costs at least 130.
const WORTH = [5, 25, 70, 160], A_GEM = 130;

export function calendar(inPacks, champions, clubs, PRIZE, composed) {
    // Everybody's turn comes before anybody's second; neighbours in the list come from different places.
    const turns = [0, 1, 2, 3].map(quality => {
        const all = inPacks.filter(p => p.PlayerQuality === quality).map(p => p.Id), step = [7, 13, 11, 7][quality];
        return all.length % step ? all.map((_, i) => all[i * step % all.length]) : all;
    });
    const next = turns.map((all, quality) => { let i = quality; return () => all[i++ % all.length]; });

    // ---- the shop's weeks
    const weeks = [], moments = [];
    const packs = [['SILVER', 20], ['GOLD', 55], ['SILVER', 20], ['PLATINUM', 125]];
    const stock = [['XP_BOOST', 5, 800], ['XP_CAN_2', 2, 500], ['XP_BOOST', 10, 1500], ['XP_CAN_3', 1, 900]];
    for (let time = FIRST_DAY, week = 1; time < LAST_DAY; time += 7 * DAY, ++week) {
        const id = `week${week}`, quality = [1, 2, 1, 3][week % 4];
        const [pack, gems] = packs[(week + 1) % 4], [thing, amount, coins] = stock[week % 4];
        const offers = [
            { RewardType: PRIZE.PLAYER, RewardId: next[quality](), Amount: 1, Price: WORTH[quality], CurrencyType: HARD, Unlimited: false },
            { RewardType: PRIZE[`BOOSTER_PACK_${pack}`], Amount: 1, Price: gems, CurrencyType: HARD, Unlimited: false },
            { RewardType: PRIZE[thing], Amount: amount, Price: coins, CurrencyType: 0, Unlimited: false },
            { RewardType: PRIZE.GEMS, RewardId: '25', Amount: 25, Price: 25 * A_GEM, CurrencyType: 0, Unlimited: false },
            { RewardType: PRIZE.GEMS, RewardId: '10', Amount: 10, Price: 2000, CurrencyType: 0, Unlimited: true },
            { RewardType: PRIZE.BOOSTER_PACK_PLATINUM, Amount: 1, Price: 9000, CurrencyType: 0, Unlimited: false },
        ];
        weeks.push({
            Id: id, WeekId: week, OfferId: 0,
            StartDate: day(time), StartTime: '00:00:00', EndDate: day(time + 6 * DAY), EndTime: '23:59:59',
            RewardType: PRIZE.NONE, CurrencyType: NO_CASH,
        });
        offers.forEach((offer, i) => weeks.push({ Id: `${id}_${i + 1}`, WeekId: week, OfferId: i + 1, ...offer }));

        // A new player on Monday and one on Thursday evening, for less than in a week's offer
        [time, time + 3.75 * DAY].forEach((from, i) => {
            const kind = [1, 2, 1, 1, 2, 1, 3][(2 * week + i) % 7];
            moments.push({
                Id: `${id}_${i + 1}`, StartDate: day(from), Time: clock(from),
                RewardId: next[kind](), RewardType: 1, Price: WORTH[kind] - [0, 5, 10, 20][kind],
            });
        });
    }
    moments.push({ Id: 'end', StartDate: day(LAST_DAY), Time: '00:00:00', RewardId: '', RewardType: 0, Price: 0 });

    // ---- events
    const keeper = i => clubs[i].GoalKeeper, reward = (type, amount) => ({ rewardType: PRIZE[type], rewardAmount: String(amount) });
    const row = (id, from, days, type, rest) => ({
        Id: id, Visible: true, StartDate: day(from), StartTime: '00:00:00', DurationInSecs: days * 86400,
        EventType: type, RewardType1: PRIZE.NONE, RewardType2: PRIZE.NONE, ...rest,
    });
    const events = [], nights = [];

    // Six seasons a year: penalties, targets, matches, and again. Who plays a little every day has everything in half of its
    // time. Those of 2026 began with a shorter way, and keep it. From then on each leads to a champion, whom no pack holds, and
    // all of them come within twenty months.
    for (let year = 2026; year < 2031; ++year)
        for (let i = 0; i < 6; ++i) {
            const from = Date.UTC(year, 2 * i, 1), days = (Date.UTC(year, 2 * i + 2, 1) - from) / DAY;
            const kind = [5, 6, 7][i % 3], turn = 6 * (year - 2026) + i, isLong = year > 2026;
            const best = kind === 7 || isLong ? champions[turn % champions.length].Id : next[3]();
            const prizes = [
                reward('SKULLIES', isLong ? 2000 : 600), reward('XP_BOOST', isLong ? 10 : 5), reward('GEMS', isLong ? 50 : 15),
                reward(turn % 2 ? 'BOOSTER_PACK_GOLD' : 'BOOSTER_PACK_SILVER', 1), reward('PLAYER', best),
            ];
            const points = { 5: [5, 10, 15, 20, 30], 6: [100, 200, 300, 400, 500], 7: [20, 40, 60, 80, 100] }[kind]
                .map(few => isLong ? 2 * few : few);
            const opponents = [0, 9, 18, 27, 36].map(first => first + turn % 9), places = [0, 1, 2, 3, 4].map(n => (n + turn) % 10);
            const common = { isMainTier: true, requirement: '', complete: points.reduce((a, b) => a + b) };
            const step = more => points.map((complete, n) => ({ ...prizes[n], complete, ...more(n), locationId: places[n] }));
            const data = {
                5: () => ({
                    ...common, energies: 5, energyRecoverTime: 3600, oportunitiesPerEnergy: 5,
                    goalkeeperLevelStart: 3, goalkeeperLevelEnd: 40,
                    steps: step(n => ({ goalkeeperId: keeper(opponents[n]), playerId: '' })),
                }),
                6: () => ({
                    ...common, energies: 5, energyRecoverTime: 3600, oportunitiesPerEnergy: 45,
                    difficulty: turn % 3, minScore: 5, maxScore: 15,
                    steps: step(() => ({ playerId: '' })),
                }),
                7: () => ({
                    ...common, energies: 5, energyRecoverTime: 3600, oportunitiesPerEnergy: 1,
                    startDifficultyLevel: 1, endDifficultyLevel: 30, score: 10,
                    steps: step(n => ({ teamA: '', teamB: clubs[opponents[n]].Id })),
                }),
            }[kind]();
            const name = { 5: 'Penalties', 6: 'Targets', 7: 'Matches' }[kind];
            events.push(row(`season${year}_${i + 1}`, from, days, kind, {
                Title: `Season${name}`, SubTitle: `Season${name}Desc`, BannerName: name.toLowerCase(), IconName: name.toLowerCase(),
                MinUserLevel: 1, EntryFee1: 0, CurrencyType1: 0, EntryFeeN: 40, CurrencyTypeN: HARD, CanRetryIfWon: false,
                EventData: data,
            }));

            // Five matches against the best, for whoever has won everything else: as often as he likes.
            const night = [[10, 'XP_CAN_3', 1], [20, 'GEMS', 5], [20, 'BOOSTER_PACK_GOLD', 1]];
            nights.push(row(`champions${year}_${i + 1}`, from, days, 7, {
                Title: 'ChampionsNight', SubTitle: 'ChampionsNightDesc', BannerName: 'matches', IconName: 'matches',
                MinUserLevel: 7, EntryFee1: 0, CurrencyType1: 0, EntryFeeN: 3000, CurrencyTypeN: 0, CanRetryIfWon: true,
                EventData: {
                    isMainTier: false, requirement: '', complete: 50, energies: 5, energyRecoverTime: 3600, oportunitiesPerEnergy: 1,
                    startDifficultyLevel: 28, endDifficultyLevel: 28, score: 10,
                    steps: night.map(([complete, type, amount], n) => ({
                        ...reward(type, amount), complete, locationId: 7 + n, teamA: '', teamB: clubs.at(-1 - (turn + 3 * n) % 10).Id,
                    })),
                },
            }));
        }

    // Challenges that wait for whoever is ready, each behind the one before it. Trying is free, trying again costs a little.
    const challenges = [
        ['duel1', 0, 3, 2, 'GEMS', 10],
        ['derby1', 3, 8, 3, 'XP_CAN_2', 3],
        ['duel2', 0, 20, 5, 'GEMS', 20],
        ['derby2', 3, 26, 5, 'XP_CAN_3', 2],
        ['duel3', 0, 38, 6, 'GEMS', 40],
        ['derby3', 3, 50, 8, 'PLAYER', champions.at(-1).Id],
    ];
    challenges.forEach(([id, type, rival, amount, prize, worth], i) => events.push(row(id, FIRST_DAY, (LAST_DAY - FIRST_DAY) / DAY, type, {
        Title: `${type ? 'Derby' : 'Duel'}${1 + (i >> 1)}`, SubTitle: type ? 'DerbyDesc' : 'DuelDesc',
        BannerName: type ? 'matches' : 'penalties', IconName: type ? 'matches' : 'penalties', MinUserLevel: [1, 2, 3, 5, 7, 9][i],
        EntryFee1: 0, CurrencyType1: 0, EntryFeeN: 50 * (i + 1), CurrencyTypeN: 0, CanRetryIfWon: false,
        RewardType1: PRIZE[prize], RewardAmountOrId1: String(worth),
        EventData: {
            isMainTier: false, requirement: i ? challenges[i - 1][0] : '',
            ...type ? { teamUser: '', teamRival: clubs[rival].Id } : { complete: amount, goalkeeperId: keeper(rival), playerId: '' },
        },
    })));

    events.push(...nights);

    // What makers have composed is open to everybody for as long as the calendar goes.
    composed.forEach(({ Id: id, EventType: type, ...own }) => {
        const [name, picture] = {
            0: ['Duel', 'penalties'],
            3: ['Derby', 'matches'],
            5: ['SeasonPenalties', 'penalties'],
            6: ['SeasonTargets', 'targets'],
            7: ['SeasonMatches', 'matches'],
        }[type];
        events.push(row(id, FIRST_DAY, (LAST_DAY - FIRST_DAY) / DAY, type, {
            Title: id, SubTitle: `${name}Desc`, BannerName: picture, IconName: picture, MinUserLevel: 1,
            EntryFee1: 0, CurrencyType1: 0, EntryFeeN: type > 3 ? 40 : 50, CurrencyTypeN: type > 3 ? HARD : 0, CanRetryIfWon: false,
            ...type < 5 && { RewardType1: PRIZE.GEMS, RewardAmountOrId1: '10' }, ...own,
        }));
    });
    return { weeklyOffers: weeks, timeLimitedOffers: moments, events };
}
