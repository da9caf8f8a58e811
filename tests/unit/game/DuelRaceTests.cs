using Database;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>A duel through the services, against a rival whom they make up.</summary>
public sealed class DuelRaceTests : ShippedGameTest
{
    [Fact]
    public void ADuelIsFoundRacedAndRewarded()
    {
        DuelRaceMode duel = FindDuel();
        var player = (KivoPlayerProfile)Manager.PlayerProfile!;
        int cups = player.Ranking.CupsPoints;
        Assert.Equal(2, duel.RacersCount);
        Assert.True(duel.IsAiRival() && duel.RivalRacer!.Pilot!.IsRival);
        Await(() => duel.IsRaceStarted, "the start");
        Assert.True(ZorvikTime.UtcNow >= duel.GetStartRaceTime());
        var car = (CarDynamics)duel.MainRacer!.Actor!.Dynamics;
        Assert.False(car.IsOnRoadSide || duel.RivalRacer!.Actor!.Dynamics.IsOnRoadSide);
        var driver = new LineDriver(car);
        car.Inputs = driver;
        for (int i = 0; i < 60 * 300 && !duel.IsFinished; i++)
        {
            driver.Think();
            GameLoop.Step();
        }
        Assert.True(duel.IsFinished);
        Await(() => duel.DuelRewards is { AreMainRewardsReceived: true, AreAllRewardsReceived: true }, "the results");
        DuelRewardsHolder rewards = duel.DuelRewards!;
        Assert.True(rewards.IsPlayerWinner != rewards.IsOpponentWinner);
        Assert.Equal(cups + rewards.DeltaCupsPoints, player.Ranking.CupsPoints);
        Assert.All(rewards.PlayerSectorTicks, static ticks => Assert.True(ticks > 0));
        LeaveThroughResults(duel);
    }

    [Fact]
    public void WhoGivesUpDuringAPauseHasLostAndReadsHisResult()
    {
        DuelRaceMode duel = FindDuel();
        Await(() => duel.IsRaceStarted, "the start");
        Manager.PauseGame();
        Await(() => Manager.CurrentGameLoopState == GameLoopState.Paused, "the pause");
        IRaceModeSequence finish = duel.GetSequence(RaceModeSequence.Finish)!;
        ((IFinishSequence)finish).Initialize(FinishState.PlayerGaveUp);
        duel.Sequencer!.PushSequence(finish);
        Await(() => duel.DuelRewards is { AreMainRewardsReceived: true }, "the results");
        Assert.False(duel.DuelRewards!.IsPlayerWinner);
        Assert.All(duel.DuelRewards.PlayerSectorTicks, static ticks => Assert.Equal(-1, ticks));
        LeaveThroughResults(duel);
    }

    [Fact]
    public void TheRivalWaitsOnlySoLong()
    {
        DuelRaceMode duel = FindDuel();
        Await(() => duel.IsRaceStarted, "the start");
        duel.DuelRewards!.MainQuestRewardsReceived(-10, 0, PartRarity.None, FinishState.Timeout, 0, 0);
        duel.DuelRewards.SideQuestRewardsReceived(0, 0, 0);
        Await(() => duel.IsFinished, "the end");
        Assert.Equal(FinishState.Timeout, duel.FinishState);
        LeaveThroughResults(duel);
    }

    private DuelRaceMode FindDuel()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        MatchMaker search = MatchMaker.Instance;
        search.SearchOpponent();
        Await(() => search.Status == MatchMakerStatus.Found, "a rival");
        DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.FindRace(search.RaceUID)!.LapCount = 1;
        MainMenuRaceSelector.Instance.StartDuelMode(search.RaceUID);
        AwaitMode(DunvikGameModes.Duel);
        // Open questions to the services would hold up each frame.
        WebTransfers.StepsWait = false;
        return (DuelRaceMode)Manager.CurrentGameMode!;
    }

    private void LeaveThroughResults(DuelRaceMode duel)
    {
        Button wayOut = ((DuelEndRacePanel)((KivoRaceModeUI)duel.RaceModeUI!).EndRacePanel)._resultsPanel._quitButton;
        Await(() => wayOut.SceneObject.ActiveInHierarchy && EventSystem.Current!.Selected == wayOut.SceneObject, "the way out");
        wayOut.Clicked.Invoke();
        AwaitMode(DunvikGameModes.MainMenu);
    }
}
