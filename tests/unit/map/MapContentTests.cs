/*
 * Checks the map data made by MapRecords, and the career and duel payouts for races on its
 * circuits. The constructor builds the data, sends it through the serializer and loads the result
 * into a new catalog, so the tests read what survives storage. xUnit creates the class again for
 * each test, so changes to _map don't carry over. The map tests follow ids from events to races to
 * tracks and compare them with SeriesCircuits and fixed limits.
 */
using Database;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Common;
using Zorvik.Network;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Tests.WorldMap;

/// <summary>The world map that ships.</summary>
public sealed class MapContentTests : GameTest
{
    private readonly MapElementCatalog _map = DataAsset.Create<MapElementCatalog>();

    public MapContentTests()
    {
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(_map);
        // OnPreSerialize has to run before the data is turned into bytes, and OnPostDeserialize
        // runs once the catalog holds the stored copy. The loaded event comes last, so its
        // handlers meet a filled catalog.
        IDatabaseData made = MapRecords.BuildData();
        made.OnPreSerialize(_map);
        var stored = DtdTools.Deserialize<MapElementCatalogData>(DtdTools.Serialize(made))!;
        _map.SetDatabaseData(stored);
        stored.OnPostDeserialize(_map);
        _map.RaiseLoadedEvent();
    }

    [Fact]
    public void AllChampionshipsCanBeUnlockedWithAnyCar()
    {
        List<ChampionshipSolo> left = [.. _map.FindEventsByType(MapElementType.ChampionshipSolo).Cast<ChampionshipSolo>()];
        HashSet<int> won = [];
        int stars = 0;
        int rounds = 0;
        // Plays the career in rounds. FindAll returns a new list, so a championship that opens
        // through this round's wins or stars waits for the next round. Every pass removes at least
        // one entry from left, so the loop ends.
        while (left.FindAll(IsOpen) is { Count: > 0 } open)
        {
            foreach (ChampionshipSolo cup in open)
            {
                // Each race is open from the start or unlocked by an earlier one.
                HashSet<int> driven = [];
                foreach (MapRace race in cup.ConstructVisibleRacesList())
                {
                    // One of the needed races is enough. The set starts empty for each
                    // championship, so a race listed before the one that unlocks it fails, as does
                    // one that relies on another championship.
                    Assert.True(race.NeededRacesToUnlock.Count == 0 || driven.Overlaps(race.NeededRacesToUnlock), cup.Name);
                    driven.Add(race.UniqueID);
                }
                // Three stars for each distinct race: four races add 12. A race listed twice
                // counts once because driven is a set.
                stars += 3 * driven.Count;
                won.Add(cup.UniqueID);
            }
            left.RemoveAll(open.Contains);
            rounds++;
        }
        // IsOpen refuses a championship with vehicle descriptions in every round, so it would stay
        // in left. Invitation must be the one entry that can't be opened.
        Assert.Equal(["Invitation"], left.Select(static cup => cup.Name));
        Assert.InRange(rounds, 5, 8);
        Assert.All(_map.ConstructZonesArray(), zone => Assert.InRange(zone.StarCountToUnlock, 0, stars));

        // Reads won and stars as they are at the start of a round. The higher star limit counts:
        // with 10 for the championship and 12 for its zone, 12 stars are needed. The zone must
        // exist once the first two conditions hold.
        bool IsOpen(ChampionshipSolo cup) =>
            cup.VehicleDescriptions.Count == 0
            && won.IsSupersetOf(cup.NeededValidatedChampionshipToUnlock)
            && stars >= Math.Max(cup.StarCountToUnlock, _map.FindZoneFromEvent(cup.UniqueID)!.StarCountToUnlock);
    }

    [Fact]
    public void EveryMapRaceHasATrackAndAnEvent()
    {
        foreach (MapRace race in _map.ConstructRacesArray().Cast<MapRace>())
        {
            var track = (TrackElement)_map.FindTrack(race.TrackUID)!;
            Assert.Equal(RoadType.Circuit, race.GetRoadType());
            Assert.True(_map.IsRaceInAnEvent(race));
            // There is one more time than there are checkpoints: 4 checkpoints need 5 marker
            // times.
            Assert.Equal(race.CheckpointCount + 1, race.MarkerTimes.Count);
            Assert.Contains(SeriesCircuits.All, circuit =>
                track.LevelName == circuit.LevelName || track.LevelName == $"{circuit.LevelName}Reverse"
            );
        }
        LocalMultiplayerConfiguration shared = _map.LocalMultiplayerConfiguration;
        Assert.Equal(
            SeriesCircuits.All.Select(static circuit => circuit.Name),
            shared.ArcadeConfigurations.Select(static each => each.GetName())
        );
        Assert.All(shared.ChampionshipConfigurations, each =>
            Assert.True(each.Races.Count is >= 3 and <= 5 && each.Races.TrueForAll(shared.ContainsRace), each.Name)
        );
    }

    [Fact]
    public void MapIconsDoNotOverlap()
    {
        // Two signs must be this far apart in metres, either in the X or in the Z direction.
        const float aside = 18f;
        const float behind = 18f;
        // Includes the circuits, because daily events are shown there.
        Element[] signs =
        [
            .. _map.ConstructMapElementEventsArray()
                .Where(static each => each is ChampionshipSolo or CarEvent || each.Type == MapElementType.EventPvP),
            .. SeriesCircuits.All.Select(circuit => (TrackElement)_map.FindTrack(SeriesIds.Circuits + circuit.Id)!),
            _map.FindLevel(MapRecords.Dealer)!,
            _map.LeagueConfiguration!,
        ];
        // Without this, a filter that finds nothing would leave the loops below no pairs to
        // compare, and the test would pass.
        Assert.True(signs.Length > 20);
        for (int i = 0; i < signs.Length; i++)
        {
            for (int j = 0; j < i; j++)
            {
                Vector3 way = signs[i].Position - signs[j].Position;
                // Enough distance on one axis will do, and height is ignored. An offset of 18 in X
                // and 0 in Z passes, while 17 in both fails although the signs are about 24 metres
                // apart.
                Assert.True(
                    MathF.Abs(way.X) >= aside || MathF.Abs(way.Z) >= behind,
                    $"{signs[i].UniqueID} at {signs[i].Position}, {signs[j].UniqueID} at {signs[j].Position}"
                );
            }
        }
        Assert.Equal(MapRecords.LeaguePlace, _map.LeagueConfiguration!.Position);
    }

    [Fact]
    public void ContestsAndLeaguesHaveValidReferences()
    {
        DailyEventsConfiguration days = _map.DailyEventsConfiguration;
        Assert.Equal(1f, days.RarityConfiguration.Sum(static each => each.PickingChance), 4);
        Assert.All(days.FirstDailyEvents, each =>
            Assert.Equal(
                GameManager.DunvikGameModes.Derby,
                _map.FindMapElementRace(each.RaceId)!.GetGameMode(RaceData.RaceModeModifier.None)
            )
        );
        Assert.All(_map.ConstructDistrictPvPArray().SelectMany(static district => district.EventList), id =>
            Assert.IsType<EventPvP>(_map.FindMapElementEvent(id))
        );
        Assert.Single(_map.ConstructCarEventList());
        // The camera stops above the sign of a contest. Circuits within these limits, in metres, are then visible.
        Assert.All(_map.ConstructMapElementEventsArray().Where(static each => each.Type == MapElementType.EventPvP), contest =>
            Assert.All(contest.RacesUIDs, race =>
            {
                Vector3 way = ((TrackElement)_map.FindTrack(_map.FindMapElementRace(race)!.TrackUID)!).Position - contest.Position;
                Assert.True(way is { X: >= -15f and <= 45f, Z: >= -24f and <= 54f }, $"{contest.Name}: {way}");
            })
        );

        // The competitions fill the week without a gap, and no level promotes and demotes at the same points.
        League[] leagues = _map.ConstructLeaguesArray();
        Assert.Equal((int)LeagueLevel.Count, leagues.Length);
        foreach (League league in leagues)
        {
            Assert.True(league.Active, $"{league.Level}");
            float[] limits =
            [
                league.DownPointsCertain,
                league.DownPoints,
                league.DownPointsClose,
                league.UpPointsClose,
                league.UpPoints,
                league.UpPointsCertain,
            ];
            // Equal neighbours pass here, since sorting leaves them as they are. The strict
            // comparison below is what keeps demotion and promotion apart.
            Assert.Equal(limits.Order(), limits);
            Assert.True(league.DownPointsClose < league.UpPointsClose, $"{league.Level}");
            // Lists the days in the order of the competitions. In a league of 7 days, 3 days from
            // day 0 and 4 days from day 3 give 0 to 6. A gap drops a day and an overlap repeats
            // one, so both fail.
            Assert.Equal(
                Enumerable.Range(0, league.DayDuration),
                league._competitions.SelectMany(static each => Enumerable.Range(each.StartDay, each.DayDuration))
            );
            Assert.All(league._competitions.SelectMany(static each => each.Events), id =>
                Assert.True(_map.LeagueConfiguration!.ContainEvent(id) && _map.FindMapElementEvent(id) is EventRanked)
            );
        }
        Assert.Equal(1f, _map.RewardConfiguration.GetRaceBonusRatioByRewindUsed(0));
        Assert.Equal(0.4f, _map.RewardConfiguration.GetRaceBonusRatioByRewindUsed(3));
        Assert.Equal(0.8f, _map.RewardConfiguration.GetRaceBonusRatioByAssistanceLevel(4f));
    }

    /// <summary>Races that were won before are the easiest to win again, so they pay least.</summary>
    [Fact]
    public void DuelsAndDailyRacesPayAtLeastAsMuchAsRepeatedRaces()
    {
        var rules = (CareerRules)CareerServiceRules.BuildRules();
        DuelRules duels = DuelRecords.Build();
        const int laps = 2;
        const int sectors = 3;
        // The longest time for these laps among circuits of league 8 and above. Max throws if no
        // circuit qualifies.
        float slowest = SeriesCircuits.All.Where(static circuit => circuit.League >= 8).Max(static circuit => circuit.LapRecord) * laps;
        Assert.All(rules.Daily.Rarities, rarity =>
            Assert.All(rules.Daily.Races, race =>
                Assert.True(rarity.Reward.ResourcePoints >= Again(rules.Races[race].BestSeconds), $"{rarity.Name} {race}")
            )
        );
        // The bonus is added before the multiplier applies. With 10 points per sector, a bonus of
        // 6 and a multiplier of 1.5, a duel pays (30 + 6) * 1.5 = 54.
        Assert.All(duels.Leagues, league =>
            Assert.True(
                (duels.DuelConfiguration.ResourcePointsPerSector * sectors + league.DuelGoodRaceSafenessResourcePointsBonus)
                    * league.RewardMultiplier
                    >= Again(slowest),
                $"{league.MinCupsPoints}"
            )
        );
        Assert.InRange(duels.BoostPercentage, 0f, 1f);

        // ResourcePoints is paid per minute, so 90 seconds pay one and a half times that amount.
        float Again(float seconds) => rules.Race.ResourcePoints * seconds / 60f;
    }
}
