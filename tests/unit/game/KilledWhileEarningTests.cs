using Microsoft.Data.Sqlite;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Missions.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.UI;
using Zorvik.Missions;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Everything that a player earns is credited exactly once, even if the game is killed or loses its connection after the finish.</summary>
public sealed class KilledWhileEarningTests : ShippedGameTest
{
    private const float RaceXP = 20f;

    private static WalletProfile Wallet => KivoPlayerProfile.Current!.WalletProfile;
    private static KivoMissionsManager Missions => KivoMissionsManager.Instance!;

    private static KivoTravelDistanceMission? Distance => Missions.CurrentMissions.OfType<KivoTravelDistanceMission>().FirstOrDefault();

    /// <summary>Points, tickets and experience as stored by the services.</summary>
    private (float Points, float Tickets, float XP) Paid => (Read("resourcePoints"), Read("kivoTickets"), Read("xp"));

    [Fact]
    public void EarningsAreCreditedOnceIfTheGameIsKilled()
    {
        SetDate(2026, 12, 1);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        // Skip missions until one counts the distance driven.
        while (Distance is null)
            Missions.SkipMission(Missions.CurrentMissions[^1]!);
        LoseResultOfFirstRace();
        int done = Missions.CurrentMissions.First(static mission => mission?.IsFinished() == true)!.UniqueID;
        LoseNewLevelOfThirdRace();
        LoseRewardOfMission(done);
        ClearErrors();
    }

    /// <summary>Drives a race whose result the services only receive after the game has been restarted.</summary>
    private void LoseResultOfFirstRace()
    {
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        var race = (SingleRaceMode)Manager.CurrentGameMode!;
        Await(() => race.IsRaceStarted, "the start");
        InputDriver.Press(Key.W);
        StepFrames(200);
        InputDriver.Release(Key.W);
        // Enough time must have passed for the services to credit three races.
        SetDate(new DateTime(2026, 12, 1, 12, 10, 0, DateTimeKind.Utc));
        IsNetworkCut = true;
        Finish(race);
        Thread.Sleep(100);
        Restart();
        Await(() => Paid.XP == RaceXP, "the first race to count");
        Assert.True(Distance!.TraveledDistance > 0f);
    }

    /// <summary>Finishes the race that brings a new level. The services count the race, but their response is lost.</summary>
    private void LoseNewLevelOfThirdRace()
    {
        bool isSecondHeard = false;
        KivoExperienceHelpers.PerformSingleRaceEndedRequest(_ => isSecondHeard = true);
        Await(() => isSecondHeard && Paid.XP == 2 * RaceXP, "the second race to count");
        AreResponsesLost = true;
        KivoExperienceHelpers.PerformSingleRaceEndedRequest(null);
        Await(() => Paid.XP == 3 * RaceXP, "the third race to count");
        Restart();
        Await(static () => KivoXpLevelUpRewardsWidget.Instance.IsDisplaying, "the new level");
        Restart();
        StepFrames(200);
        Assert.Equal((3 * RaceXP, true), (Paid.XP, Paid.Points > 0f));
        AssertWallet();
    }

    /// <summary>Collects a mission's reward twice. First the request is lost, then the response.</summary>
    private void LoseRewardOfMission(int done)
    {
        float points = Paid.Points;
        float xp = Paid.XP;
        IsNetworkCut = true;
        Collect();
        Restart();
        Assert.Equal((points, xp), (Paid.Points, Paid.XP));
        AreResponsesLost = true;
        Collect();
        Await(() => Paid.Points > points, "the reward");
        points = Paid.Points;
        xp = Paid.XP;
        Restart();
        StepFrames(100);
        Assert.DoesNotContain(Missions.CurrentMissions, mission => mission?.UniqueID == done);
        Assert.Equal((points, xp), (Paid.Points, Paid.XP));
        AssertWallet();

        void Collect()
        {
            Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Challenges);
            MissionItemUI card = Scenes.FindComponent<MissionsMenuPanel>()!._missionItems.Find(card => card!.Mission?.UniqueID == done)!;
            Assert.True(card._collectRewardsButton.Interactable);
            card._collectRewardsButton.Clicked.Invoke();
            StepFrames(5);
        }
    }

    private void AssertWallet() => Assert.Equal(Paid, (Wallet.ResourcePoints, Wallet.KivoTickets, Wallet.XP));

    private void Restart()
    {
        Kill();
        IsNetworkCut = false;
        AreResponsesLost = false;
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
    }

    private static void Finish(SingleRaceMode race)
    {
        IRaceModeSequence finish = race.GetSequence(RaceModeSequence.Finish)!;
        ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
        race.Sequencer!.PushSequence(finish);
        Await(() => race.IsFinished, "the finish");
        StepFrames(3);
    }

    private float Read(string key)
    {
        using var services = new SqliteConnection($"Data Source={Path.Combine(DataFolder, "servers", "backend.db")};Pooling=false");
        services.Open();
        return Convert.ToSingle(new SqliteCommand($"SELECT json_extract(data, '$.wallet.{key}') FROM players", services).ExecuteScalar());
    }
}
