/*
 * Checks how lap times, sector times, best times and the final time follow from the lines a racer
 * crosses. The constructor sets up a race of three laps, starts the racer's progression and
 * subscribes to its events before the race begins. Cross then hands crossings with chosen times
 * straight to the progression, without any driving. Markers count on through the race, three to a
 * lap: 0 is the start, and 3, 6 and 9 end a lap.
 */
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackCommon;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Race;

/// <summary>Tests lap and sector times. The tests choose when a car crosses the lines of the course.</summary>
public sealed class RacerProgressionTests : GameTest
{
    private const int LapCount = 3;

    private readonly RaceDebug _race = new SceneObject("race").AddComponent<RaceDebug>();
    private readonly RacerProgression _progression;
    private readonly Actor _actor;
    private readonly List<string> _received = [];

    public RacerProgressionTests()
    {
        RaceModeSettings settings = _race.SceneObject.AddComponent<RaceModeSettings>();
        settings.LapCount = LapCount;
        // Two checkpoints and the start line divide a lap into three sectors.
        settings.InitializeChrono(new KivoRace(1) { CheckpointCount = 2, MarkerTimes = [0f, 0.3f, 0.6f] });
        // These tests have no closed track, so they use the mode in which laps always end at the start line.
        settings.Mode = RouteMode.RoundaboutLoop;
        _race.ModeSettings = settings;
        CarDynamics car = RoadCar.MakeUnplaced(instantiate: static car =>
            car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null)
        );
        _actor = RoadCar.Place(car, Vector3.Zero, 0f, RoadCar.MakePlain()).GetComponent<Actor>()!;
        var racer = new Racer(_race, _actor, RacerViewType.UnRendered, 0, Racer.NoDevice, TouchController.Config.None, null, 0);
        // Progression is read only after this call, which starts the racer's game mode with the
        // chrono and lap count.
        racer.OnGameModeStart(settings.Chrono!, checkpoints: null, LapCount, Racer.NoDevice);
        _progression = racer.Progression!;
        // These events are static. Dispose must remove the handlers, or later tests would still
        // call this instance.
        RacerProgression.NewLapEvent += RecordLap;
        RacerProgression.CheckpointEvent += RecordLap;
        _race.BeginRace();
    }

    public override void Dispose()
    {
        RacerProgression.NewLapEvent -= RecordLap;
        RacerProgression.CheckpointEvent -= RecordLap;
        base.Dispose();
    }

    [Fact]
    public void SectorTimesAddUpToLapTimesAndLapTimesToTheRaceTime()
    {
        // Laps one and two take 92.5 - 2.5 = 90 and 182.5 - 92.5 = 90. Their sectors are 30, 32,
        // 28 and 27.5, 32, 30.5, so the best times mix both laps, while SectorTime holds the
        // latest ones.
        Drive((0, 2.5f), (1, 32.5f), (2, 64.5f), (3, 92.5f), (4, 120f), (5, 152f), (6, 182.5f));
        Assert.Equal([90f, 90f], Laps());
        Assert.Equal([27.5f, 32f, 28f], Sectors(static sector => sector.BestTime));
        Assert.Equal([27.5f, 32f, 30.5f], Sectors(static sector => sector.SectorTime));
        // Until the race is finished, the final time has these extreme values, so callers must not
        // use it as a time.
        Assert.Equal(TimeSpan.MaxValue, _progression.FinalTime);
        Assert.Equal(long.MinValue, _progression.FinalTimeInTicks);
        Drive((7, 212f), (8, 240f), (9, 272f));
        Assert.Equal(89.5f, _progression.BestLapTime);
        // The race time counts from 0 and not from the start line: 2.5 + 90 + 90 + 89.5 = 272
        // seconds, at 10,000,000 ticks each.
        Assert.Equal(272f, _progression.FinalTimeInSeconds);
        Assert.Equal(2_720_000_000L, _progression.FinalTimeInTicks);
        // The second lap took as long as the first, so it isn't a new best.
        Assert.Equal(["1", "2", "lap 90 best", "4", "5", "lap 90", "7", "8", "lap 89.5 best end"], _received);
    }

    [Fact]
    public void DrivingBackOverTheLineDoesntShortenTheLap()
    {
        Drive((0, 2f), (1, 32f), (2, 62f), (3, 92f));
        Cross(3, 100f, isBack: true);
        Drive((3, 110f), (4, 140f), (5, 170f), (6, 200f));
        // The second lap still counts from the first crossing at 92, so it takes 200 - 92 = 108.
        // Counting from 110 would give 90.
        Assert.Equal([90f, 108f], Laps());
    }

    [Fact]
    public void RewindTakesBackLapsAndBestTimes()
    {
        Drive((0, 0.5f), (1, 30.5f), (2, 60.5f), (3, 90.5f), (4, 110.5f));
        VehicleManager.Instance.IsRewinding = true;
        Cross(4, 0f, isBack: true);
        Cross(3, 0f, isBack: true);
        Assert.Empty(Laps());
        Assert.Equal(float.MaxValue, _progression.BestLapTime);
        Assert.Equal(3, _progression.NextCheckpointIndex);
        // Marker 4 had improved the first sector to 110.5 - 90.5 = 20. Taking it back restores 30,
        // and the third sector loses its only time.
        Assert.Equal([30f, 30f, float.MaxValue], Sectors(static sector => sector.BestTime));
        // During a rewind the given time is ignored: crossing forward again brings back the stored
        // lap of 90.
        Cross(3, 0f);
        Assert.Equal([90f], Laps());
        Cross(3, 0f, isBack: true);
        VehicleManager.Instance.IsRewinding = false;
        // Once the rewind is over, the new time counts: 88.5 - 0.5 = 88.
        Drive((3, 88.5f));
        Assert.Equal([88f], Laps());

        // After a rewind to the grid, the start line begins the first lap again.
        VehicleManager.Instance.IsRewinding = true;
        for (int marker = 3; marker >= 0; marker--)
            Cross(marker, 0f, isBack: true);
        VehicleManager.Instance.IsRewinding = false;
        Drive((0, 1f), (1, 31f), (2, 61f), (3, 92f));
        Assert.Equal([91f], Laps());
    }

    [Fact]
    public void RetryClearsLapsAndBestTimes()
    {
        Drive((0, 2f), (1, 32f), (2, 62f), (3, 92f));
        int restarts = 0;
        TrackPlugin.Proxy.RestartRaceEvent += CountRestart;
        _race.Retry();
        TrackPlugin.Proxy.RestartRaceEvent -= CountRestart;
        Assert.Equal(1, restarts);
        Assert.Empty(Laps());
        Assert.Equal(0, _progression.CurrentLap);
        Assert.Equal(float.MaxValue, _progression.BestLapTime);
        // Retry only resets the race; it has to begin again before new crossings are timed.
        _race.BeginRace();
        Drive((0, 1f), (1, 31f), (2, 61f), (3, 81f));
        Assert.Equal([80f], Laps());

        void CountRestart() => restarts++;
    }

    private void Drive(params ReadOnlySpan<(int Marker, float Time)> crossings)
    {
        foreach ((int marker, float time) in crossings)
            Cross(marker, time);
    }

    /// <summary>
    /// Builds the event data for one crossing. Going back, the next marker is the one just crossed
    /// and the lap is that of the marker before it: marker 3 gives lap index 1 forwards but 0
    /// backwards. For marker 0 going back, -1 / 3 is rounded towards zero, so the index stays 0.
    /// </summary>
    private void Cross(int marker, float time, bool isBack = false)
    {
        var crossing = new CheckpointCrossedEventArgs
        {
            Time = time,
            CheckpointIndex = marker,
            NextCheckpointIndex = isBack ? marker : marker + 1,
            RaceLapCount = LapCount,
            RaceLapIndex = (isBack ? marker - 1 : marker) / 3,
            IsRaceFinished = marker == 3 * LapCount,
        };
        var args = new RaceMarkerCrossedEventArgs();
        args.Set(crossing, _race.RaceModeSettings!.Chrono!.CheckpointSequence);
        _progression.OnMarkerPassed(_actor, args);
    }

    /// <summary>
    /// GetLapTime returns false for a lap that isn't complete or was taken back. Nine indices are
    /// tried, more than the three laps, so that surplus laps would show up.
    /// </summary>
    private float[] Laps() =>
        [
            .. Enumerable
                .Range(0, 9)
                .Where(i => _progression.GetLapTime(i, out _))
                .Select(i =>
                {
                    _progression.GetLapTime(i, out float time);
                    return time;
                }),
        ];

    private float[] Sectors(Func<RacerProgression.SectorData, float> read) =>
        [.. Enumerable.Range(0, 3).Select(i => read(_progression.GetSectorById(i)!))];

    /// <summary>
    /// Receives both events. A marker index divisible by 3 is the end of a lap; the others are
    /// written as a plain number.
    /// </summary>
    private void RecordLap(RacerProgression.LapData data) =>
        _received.Add(
            data.MarkerIndex % 3 != 0
                ? $"{data.MarkerIndex}"
                : $"lap {data.LapTimeInSeconds}{(data.IsBestLap ? " best" : "")}{(data.IsEnd ? " end" : "")}"
        );
}
