using Zorvik.Driving;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Missions;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>What counts from the laps of a race when it ends.</summary>
public sealed class CountedLapTests : ShippedGameTest
{
    /// <summary>The player has driven the fastest lap of a qualifying, but crosses the line last.</summary>
    [Fact]
    public void MissionCountsTheRankByTheFastestLapOfAQualifying()
    {
        SingleRaceMode race = StartRaceOfSeveralLaps(SegmentType.Qualifying);
        var mission = new KivoFinishSingleRaceMission { _minRanking = 1 };
        mission.Activate();
        mission.OnGameModeStarted(race);
        var car = (CarDynamics)race.MainRacer!.Actor!.Dynamics;
        car.DynamicSettings = RnDHelpers.GenerateDynamicSettings(new RuntimePerformanceStats(700));
        car.Inputs = new Tests.Vehicle.Driver { Brake = 1f };
        StepFrames(60 * 60);
        DriveUntil(race, () => race.IsFinished);
        Assert.Equal(race.RacersCount, race.MainRacer.Actor.RaceRanking);
        Await(static () => Scenes.FindComponent<SingleModeEndRacePanel>() is { _panelParent.ActiveInHierarchy: true }, "the result");
        Assert.Equal(0, Scenes.FindComponent<SingleModeEndRacePanel>()!._leaderboard.PlayerIndex);
        Assert.True(mission.IsFinished());
    }

    /// <summary>The best lap and the distance count once, although the player never finishes the race.</summary>
    /// <param name="isAlone">Whether the player drives alone until the connection is lost. Otherwise, they close the game during a race.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BestLapOfAnInterruptedRaceIsSaved(bool isAlone)
    {
        IRaceMode race = isAlone ? StartSoloDrive("PortLanterne") : StartRaceOfSeveralLaps(SegmentType.RaceStart);
        int track = race.GetRace()!.TrackUID;
        float lap = 0f;
        DriveUntil(race, () => race.MainRacer!.Progression!.GetLapTime(0, out lap));
        Assert.False(race.IsFinished || KivoPlayerStats.ContainsTrackRecords(track));
        long distance = (long)race.MainRacer!.Actor!.Dynamics.Distance;
        if (isAlone)
            Manager.PopToSpecificMode(SceneNames.MainMenu, DunvikGameModes.MainMenu);
        else
            Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal((int)(lap * 1000f), KivoPlayerStats.GetTrackRecords(track)!.LapTimeMS);
        Assert.InRange(KivoPlayerStats.TotalDistanceDrivenMeters, distance, distance + 500);
    }

    private SingleRaceMode StartRaceOfSeveralLaps(SegmentType segment)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage()._lapsNumberToggle.ActivateNextState(1);
        SingleRaceMode race = BeginSingleRace("PortLanterne", segment);
        Await(() => race.IsRaceStarted, "the start");
        return race;
    }

    private static void DriveUntil(IRaceMode race, Func<bool> isEnough)
    {
        var car = (CarDynamics)race.MainRacer!.Actor!.Dynamics;
        var driver = new LineDriver(car);
        car.Inputs = driver;
        for (int i = 0; i < 60 * 300 && !isEnough(); i++)
        {
            driver.UpdateInputs();
            StepFrames(1);
        }
    }
}
