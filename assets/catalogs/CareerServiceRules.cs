/*
 * Translates the catalog of the world map into one object of plain rules for the services.
 * BuildRules builds the map once and reads zones, races, stars, daily events, districts, contests
 * and leagues from it. The overloads of Describe each turn one kind of record into its
 * counterpart, and Pack sums a list of rewards. GetWinnerReward works without the map: it applies
 * the rate per minute, which the rules also contain, to a given time. CarEventRecords calls it, so
 * the rewards in its events follow the same rate.
 */
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Network;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the services' rules for the career from the records of the world map.</summary>
internal sealed class CareerServiceRules : IAreaRules
{
    private const int EventsPerDay = 3;

    /// <summary>The winner's reward per minute of a race. Duels and daily events pay more.</summary>
    private static readonly RewardPack _race = new() { ResourcePoints = 25, Experience = 25 };

    // Points for the first, second and third star, relative to the points of `GetWinnerReward`. They are multiplied by `RepeatedStarFactor` when a
    // star is won again.
    private static readonly float[] _starShares = [1.5f, 0.25f, 0.25f];
    /// <summary>
    /// Repeating the first star thus gives 1.5 * 0.5 = 0.75 of the winner's points. Three new stars
    /// together give twice the winner's points.
    /// </summary>
    private const float RepeatedStarFactor = 0.5f;

    public static object BuildRules()
    {
        MapElementCatalog map = MapRecords.Build();
        // The races for daily events are those of the first daily events joined with one race for
        // each circuit. Union drops duplicates, and ContainsRace then removes IDs that the map
        // doesn't have, so the services never get an unknown race in this list.
        DailyEventsConfiguration days = map.DailyEventsConfiguration;
        // Kept as an array because it is searched twice, for the solo championships with their
        // rewards for all stars and for the contests between players.
        Event[] events = [.. map.ConstructMapElementEventsArray()];
        // Each league becomes a level, but only the competitions of the first league become
        // contests. Without any league both lists are empty.
        League[] leagues = map.ConstructLeaguesArray();
        // Races describes each race with its own laps. ChangedRaces describes the races of the car
        // events again with the laps of their tiers, under the ID of the map element that they
        // belong to. Both need the races in the map, because the lookups by ID are used without a
        // check for null. ToDictionary throws when two records have the same ID, so a duplicate
        // stops the build. Without a league configuration the number of needed stars is 0.
        return new CareerRules
        {
            NewPlayer = new QuorPlayerProfile().ToJSONString(ignoreDirty: true).ToString(),
            Zones = map.ConstructZonesArray()
                .Select(zone => new CareerZone(
                    zone.UniqueID,
                    zone.ZoneId,
                    zone.StarCountToUnlock,
                    zone.EventList.Where(map.IsChampionshipSolo)
                        .ToDictionary(static id => id, id => map.FindChampionshipSolo(id)!.RacesUIDs.ToList())
                ))
                .ToList(),
            Races = map.ConstructRacesArray()
                .OfType<MapRace>()
                .ToDictionary(static race => race.UniqueID, static race => Describe(race, race.LapCount)),
            ChangedRaces = new()
            {
                [SeriesIds.MapLentCarContests] = CarEventRecords
                    .ListRaces()
                    .ToDictionary(static race => race.Id, race => Describe((MapRace)map.FindMapElementRace(race.Id)!, race.Laps)),
            },
            Race = _race,
            AllStars = events.OfType<ChampionshipSolo>().ToDictionary(static cup => cup.UniqueID, static cup => Pack(cup.CompleteRewards)),
            Stars = new StarRules
            {
                Parts = [.. _starShares],
                RepeatFactor = RepeatedStarFactor,
                Races = map.ConstructRacesArray()
                    .OfType<MapRace>()
                    .Where(static race => race._instantReward is RewardStar)
                    .ToDictionary(static race => race.UniqueID, static race => Describe((RewardStar)race._instantReward!)),
            },
            Daily = new DailyEventRules
            {
                Stars = days.StarsBeforeDailyEvents,
                Count = EventsPerDay,
                CoolDownMinutes = days.CooldownDuration,
                Retry = PurchaseRecords.EventRetry,
                Reroll = PurchaseRecords.EventReroll,
                // All of these are races against rivals. Timed races are left out, because they have no clear winner.
                Races = days
                    .FirstDailyEvents.Select(static each => each.RaceId)
                    .Union(SeriesCircuits.All.Select(static circuit => SeriesIds.MapPackRaces + circuit.Id))
                    .Where(map.ContainsRace)
                    .ToList(),
                Cars = [.. MapRecords.SoldTeams.Select(VehicleRecords.ModelOf)],
                Rarities = days.RarityConfiguration.ConvertAll(static each => new DailyRarity(
                    each.Rarity.ToString(),
                    each.PickingChance,
                    Pack(each.RewardsRandomizer.Rewards.ConvertAll(static reward => reward.Reward))
                )),
            },
            Districts = map.ConstructDistrictPvPArray()
                .Select(static district => new CareerDistrict(
                    district.UniqueID,
                    district.StarMin,
                    district.StarMax,
                    [.. district.EventList]
                ))
                .ToList(),
            Contests = events
                .Where(static each => each.Type == MapElementType.EventPvP)
                .OfType<EventPvP>()
                .Select(static contest => Describe(contest, day: 0))
                .ToList(),
            League = new CareerLeagueRules
            {
                Stars = map.LeagueConfiguration?.StarsNeeded ?? 0,
                Levels = leagues
                    .Select(static league => new CareerLeague(
                        league.Level.ToString(),
                        league.UpPoints,
                        league.DownPoints,
                        Pack(league.Rewards)
                    ))
                    .ToList(),
                Contests = leagues
                    .Take(1)
                    .SelectMany(static league => league._competitions)
                    .SelectMany(static competition => competition.Events, static (competition, id) => (competition, id))
                    .Select(each => Describe((EventPvP)map.FindMapElementEvent(each.id)!, each.competition.StartDay))
                    .ToList(),
            },
        };
    }

    /// <summary>Returns the services' reward for the winner of a race.</summary>
    /// <param name="bestSeconds">The best time for the race.</param>
    public static RewardPack GetWinnerReward(float bestSeconds) =>
        new()
        {
            ResourcePoints = (int)(_race.ResourcePoints * bestSeconds / 60f),
            Experience = (int)(_race.Experience * bestSeconds / 60f),
        };

    /// <summary>
    /// The laps are a parameter because car events drive the same races over other distances than
    /// race.LapCount says. The track has to belong to one of the circuits, in either direction,
    /// since the result of the search is used unchecked.
    /// </summary>
    private static CareerRace Describe(MapRace race, int laps)
    {
        // A lap in the opposite direction has the same length.
        CircuitPlan circuit = Array.Find(SeriesCircuits.All, circuit =>
            race._trackId == SeriesIds.Circuits + circuit.Id || race._trackId == SeriesIds.MapReversedTracks + circuit.Id
        )!;
        // Two times with different purposes: the first comes from the minimum lap time and is the
        // shortest plausible one, the second comes from the lap record and is the best time that
        // rewards are measured by. Both grow with the laps, so 3 laps with a record of 80 seconds
        // give 240 seconds.
        return new CareerRace(
            race._trackId,
            race.GetGameMode(RaceData.RaceModeModifier.None).ToString(),
            (float)circuit.MinLapTime.TotalSeconds * laps,
            circuit.LapRecord * laps
        );
    }

    /// <summary>
    /// Only resource points are passed on, first those of the base reward and then one number for
    /// each star, in the order of StarList. Other rewards in these lists don't reach the services
    /// this way.
    /// </summary>
    private static RaceStars Describe(RewardStar stars) =>
        new(Pack(stars.RewardBaseList.Rewards).ResourcePoints, stars.StarList.ConvertAll(static star => Pack(star.Rewards).ResourcePoints));

    /// <summary>
    /// The day is 0 for contests from the map's events and the competition's StartDay for those of
    /// a league. The final rewards must be set. Their rules keep their order, and the default
    /// rewards follow as a last entry with the highest possible rank: rules for the ranks 1 and 3
    /// become 1, 3 and int.MaxValue. Anyone who looks for the first entry that covers a rank
    /// therefore finds the defaults only after all rules.
    /// </summary>
    private static CareerContest Describe(EventPvP contest, int day) =>
        new(
            contest.UniqueID,
            day,
            contest.DayActivated,
            [.. contest.RacesUIDs],
            [
                .. contest.FinalRewards!.RewardRules.Select(static rule => new RankReward(rule.MinRank, Pack(rule.Rewards))),
                new RankReward(int.MaxValue, Pack(contest.FinalRewards.DefaultRewards.Rewards)),
            ]
        );

    /// <summary>
    /// Entries of the same kind are added up: 100 points, 50 points and 1 ticket become 150 points
    /// and 1 ticket. Other kinds are ignored, experience among them, so Experience isn't set here.
    /// An empty list gives zeros.
    /// </summary>
    private static RewardPack Pack(List<Reward> rewards) =>
        new()
        {
            ResourcePoints = rewards.Where(static reward => reward.Type == Consumable.ResourcePoint).Sum(static reward => reward.Value),
            KivoTickets = rewards.Where(static reward => reward.Type == Consumable.KivoTicket).Sum(static reward => reward.Value),
        };
}
