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

        var duel = (DuelRaceMode)Manager.CurrentGameMode!;
        var player = (KivoPlayerProfile)Manager.PlayerProfile!;
        int cups = player.Ranking.CupsPoints;
        Assert.Equal(2, duel.RacersCount);
        Assert.True(duel.IsAiRival() && duel.RivalRacer!.Pilot!.IsRival);
        Await(() => duel.IsRaceStarted, "the start");
        Assert.True(ZorvikTime.UtcNow >= duel.GetStartRaceTime());
        var car = (CarDynamics)duel.MainRacer!.Actor!.Dynamics;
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

        var display = (KivoRaceModeUI)duel.RaceModeUI!;
        Button wayOut = ((DuelEndRacePanel)display.EndRacePanel)._resultsPanel._quitButton;
        Await(() => wayOut.SceneObject.ActiveInHierarchy && EventSystem.Current!.Selected == wayOut.SceneObject, "the way out");
        wayOut.Clicked.Invoke();
        AwaitMode(DunvikGameModes.MainMenu);
    }
}
