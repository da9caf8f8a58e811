/*
 * Runs a race of the shipped game and checks what reaches an analytics adapter when it starts,
 * ends, is retried and is given up. The test launches the game, registers Reports with the race
 * service, and then reads the two lists that Reports fills. Drive and End move the race on by
 * stepping frames, so the checks after them depend on that order. The last check reads the stored
 * records of the track.
 */
using Analytics;
using Database;
using RaceData;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Tests.Game;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Race;

/// <summary>What the services and the statistics receive about a race.</summary>
public sealed class RaceReportTests : ShippedGameTest
{
    [Fact]
    public void RaceIsReportedToAnalyticsAtStartAndEnd()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Manager.PlayerProfile!.AnalyticsEnabled = true;
        var reports = new Reports(AnalyticsManager.Instance);
        AnalyticsManager.Instance.GetService<RaceService>()!.AddAdapters(reports);
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        KivoTrack track = catalog.FindTrack("Larkmoor")!;
        // Several races can share a track, so the game mode has to match as well.
        KivoRace race = catalog.Races.Values.First(race => race.TrackUID == track.UniqueID && race.GameMode == DunvikGameModes.Single);
        var player = new PlayerVehicleData(new VehicleProfileGeneratorSettings().GenerateProfile());
        Manager.PushGameMode(track.LevelName, DunvikGameModes.Single, new RaceModeData(null, race, playerVehicles: player));
        AwaitMode(DunvikGameModes.Single);
        var mode = (SingleRaceMode)Manager.CurrentGameMode!;
        Await(() => mode.IsRaceStarted, "the start");
        AnalyticsRaceParameters start = Assert.Single(reports.Starts);
        Assert.Equal(race.Name, start.RaceName);
        Assert.Equal(track.Name, start.TrackName);
        Assert.Equal("START", $"{start.RaceSegment}");
        Assert.False(start.IsRetry);
        Assert.True(start.TrackLoadingTime > 0);
        Assert.NotEmpty(start.EventName);
        Assert.NotEmpty(start.VehicleName);
        Assert.True(start.VehiclePI > 0f);

        // The race ends immediately, so the player hasn't won.
        End(mode, FinishState.RaceComplete);
        // Single also proves that the end was reported only once. The race time is 0 because
        // nothing was driven.
        AnalyticsRaceParameters end = Assert.Single(reports.Ends);
        Assert.Equal("FAIL", $"{end.FinishType}");
        Assert.Equal(0, end.PlayerRaceTimeInMS);
        Assert.Equal(race.OpponentCount, end.OpponentCount);
        mode.OnRetry();
        // IsFinished is still true from the first race, so waiting for IsRaceStarted alone could
        // end too early.
        Await(() => mode.IsRaceStarted && !mode.IsFinished, "the second start");
        Assert.True(reports.Starts[1].IsRetry);

        Drive(mode, seconds: 12f);
        // Top speed is read before End, which steps more frames and finishes the race.
        int speed = mode.MainRacer!.Progression!.TopSpeed;
        End(mode, FinishState.PlayerGaveUp);
        Assert.Equal(2, reports.Ends.Count);
        Assert.Equal("QUIT", $"{reports.Ends[1].FinishType}");
        // Drive steps 12 * 60 = 720 frames, about 12,000 ms; the range leaves a second on either
        // side.
        Assert.InRange(reports.Ends[1].PlayerRaceTimeInMS, 11_000, 13_000);
        // A race that was given up still records its top speed, while the second value stays 0.
        Assert.Equal(new KivoTrackRecords(track.UniqueID, 0, speed), KivoPlayerStats.GetTrackRecords(track.UniqueID));
    }

    private static void Drive(SingleRaceMode mode, float seconds)
    {
        var car = (CarDynamics)mode.MainRacer!.Actor!.Dynamics;
        var driver = new LineDriver(car);
        car.Inputs = driver;
        // Counts frames at 60 per second. The inputs are updated before each frame so that the car
        // moves with fresh ones.
        for (int i = 0; i < seconds * 60f; i++)
        {
            driver.UpdateInputs();
            StepFrames(1);
        }
    }

    private static void End(SingleRaceMode mode, FinishState state)
    {
        // The state must be set before the sequence is pushed, since it decides the finish type
        // that is reported.
        var finish = mode.GetSequence(RaceModeSequence.Finish)!;
        ((IFinishSequence)finish).Initialize(state);
        mode.Sequencer!.PushSequence(finish);
        Await(() => mode.IsFinished, "the end");
        StepFrames(30);
    }

    /// <summary>
    /// Keeps the reports in the order of the calls, so index 1 is the report of the second race.
    /// </summary>
    private sealed class Reports(AnalyticsManager analytics) : ApiService(analytics), IRaceServiceAPI
    {
        public readonly List<AnalyticsRaceParameters> Starts = [];
        public readonly List<AnalyticsRaceParameters> Ends = [];

        public override AnalyticsAPI Provider => AnalyticsAPI.ProductAnalytics;

        public void StartRace(PlayerData player, AnalyticsRaceParameters race) => Starts.Add(race);

        public void EndRace(PlayerData player, AnalyticsRaceParameters race) => Ends.Add(race);
    }
}
