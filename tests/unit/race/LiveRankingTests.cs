/*
 * Checks the live order of cars on a straight road, and which of them get the simplified
 * simulation. `Add` puts a car at a distance along the road, and `Places` lists the ranks in the
 * order of the array, not of the ranking. Ranks settle in `UpdateRanking`, which has to follow
 * `Init`. `DynamicsLODSwitcher` works on the same `LiveRanking`, so the tests update the ranking
 * before they ask it to choose.
 */
using Database;
using RaceSettings;
using Vehicle;
using Zorvik.Tests.Tracks;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Race;

public sealed class LiveRankingTests : GameTest
{
    private readonly LineRoad _road = LineRoad.Straight();

    [Fact]
    public void FinishedCarsKeepTheirRank()
    {
        Actor[] cars = [Add(120f), Add(300f), Add(250f), Add(10f)];
        var ranking = new LiveRanking();
        // An update before `Init` has no cars to sort and must simply pass.
        ranking.UpdateRanking();
        ranking.Init([.. cars], player: cars[0], rival: cars[2]);
        // `Init` numbers the cars in the order given. The player's rank stays 0 until the first
        // update, and 0 doesn't count as winning.
        Assert.Equal("1 2 3 4", Places(cars));
        Assert.Equal(0, ranking.PlayerRank);
        Assert.False(ranking.IsPlayerWinning());
        ranking.UpdateRanking();
        // The distances are 120, 300, 250 and 10, so the cars rank third, first, second and
        // fourth.
        Assert.Equal("3 1 2 4", Places(cars));
        Assert.Equal(3, ranking.PlayerRank);
        Assert.Equal(2, ranking.RivalRank);
        cars[1].TryFinishRace(heroFrameCount: 60f);
        // A finished car and an inactive car leave `ActiveActors` but keep ranks 1 and 2. The
        // player is therefore still third overall, yet has index 0 among the active cars.
        cars[2].ForceInactive = true;
        ranking.UpdateRanking();
        Assert.Equal("3 1 2 4", Places(cars));
        Assert.Equal(3, ranking.PlayerRank);
        Assert.Equal(0, ranking.PlayerActiveIndex);
        Assert.Equal([cars[0], cars[3]], ranking.ActiveActors);

        // Updating the ranking must not allocate memory, even over 100 calls.
        Assert.Equal(
            0,
            Allocations.Of(() =>
            {
                for (int i = 0; i < 100; i++)
                    ranking.UpdateRanking();
            })
        );
    }

    /// <summary>The second car finishes later, then drives past the first one.</summary>
    [Fact]
    public void PassingAfterTheFinishDoesntChangeTheRanking()
    {
        Actor[] cars = [Add(250f), Add(300f), Add(100f)];
        for (int i = 0; i < 2; i++)
        {
            Assert.True(cars[i].TryFinishRace(heroFrameCount: 60f));
            // The finish times come from these frame counts, 600 and 660. The first car wins by 60
            // frames although it stands 50 m behind the second, at 250 m against 300 m.
            cars[i].Dynamics.FrameCount = 600f + 60f * i;
            cars[i].SetRaceTimeFromDynamicsTime();
        }
        var ranking = new LiveRanking();
        ranking.Init([.. cars], player: cars[2], rival: null);
        ranking.UpdateRanking();
        Assert.Equal(cars, ranking.SortedActors);
        Assert.Equal(3, ranking.PlayerRank);
    }

    [Fact]
    public void DebugToggleChangesHowRivalsAreSimulated()
    {
        DunvikDebugManager.Instance.DebugSettings._noFakeSimulation = false;
        Actor[] cars = [Add(300f), Add(200f), Add(100f)];
        var ranking = new LiveRanking();
        ranking.Init([.. cars], player: cars[1], rival: null);
        ranking.UpdateRanking();
        var switcher = new DynamicsLODSwitcher { enableDebug = true };
        switcher.ToggleLOD(ranking.PlayerActiveIndex);
        switcher.Init(ranking);
        foreach (string expected in new[] { "True False True", "False False False", "True False True" })
        {
            // One toggle per pass switches the two rivals between simplified and full simulation.
            // The player's car, second in the array, is fully simulated in all three passes.
            switcher.ToggleLOD(ranking.PlayerActiveIndex);
            switcher.UpdateDynamicsLOD();
            Assert.Equal(expected, string.Join(' ', cars.Select(static car => car.Dynamics.IsFakeSimulationEnabled)));
        }
    }

    /// <summary>Two players share the screen. Rivals near either player are fully simulated.</summary>
    [Fact]
    public void OnlyRivalsNearAPlayerAreFullySimulated()
    {
        DunvikDebugManager.Instance.DebugSettings._noFakeSimulation = false;
        RaceSettingsCatalog settings = DataAsset.Create<RaceSettingsCatalog>();
        settings.Description = new RaceSettingsDescription(1);
        settings.IsCatalogLoaded = true;
        new SceneObject("database").AddComponent<DatabaseManager>().Catalogs = [settings];
        Actor[] cars = [Add(300f, isPlayer: true), Add(120f, isPlayer: true), Add(110f), Add(20f)];
        var ranking = new LiveRanking();
        ranking.Init([.. cars], player: cars[0], rival: null);
        ranking.UpdateRanking();
        var switcher = new DynamicsLODSwitcher();
        switcher.Init(ranking);
        switcher.UpdateDynamicsLOD();
        // The car at 110 m is 190 m behind the first player but 10 m behind the second, so it is
        // fully simulated. The car at 20 m is 100 m from the nearest player and gets the
        // simplified simulation.
        Assert.Equal([false, false, false, true], cars.Select(static car => car.Dynamics.IsFakeSimulationEnabled));
    }

    private static string Places(Actor[] cars) => string.Join(' ', cars.Select(static car => car.RaceRanking));

    /// <summary>Adds a car at this distance along the road, in metres. The start line is at 400 m.</summary>
    private Actor Add(float way, bool isPlayer = false)
    {
        // The actor is added while the car is being made, so that `GetComponent` finds it after
        // placing.
        CarDynamics car = RoadCar.MakeUnplaced(instantiate: static car =>
            car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null)
        );
        car.IsHero = isPlayer;
        car.Analyzer.CreateRacingLineAnalyzer(
            _road.Line,
            reversedRacingLine: null,
            cloneRacingLines: false,
            noWrongWay: false,
            stayOnMainItemSeries: false,
            [Line(400f, isStart: true), Line(800f, isStart: false)],
            raceLapCount: 1
        );
        return RoadCar.Place(car, new Vector3(0f, 0f, way), 0f, _road.Plain).GetComponent<Actor>()!;
    }

    /// <summary>
    /// Uses the first item of the line at or beyond this distance, so the marker can stand slightly
    /// farther along. `First` throws if the road is too short.
    /// </summary>
    private Checkpoint Line(float way, bool isStart) =>
        Lines.CheckpointAt(_road.Line.Items.First(item => item.Position.Z >= way), isStart, isEnd: !isStart);
}
