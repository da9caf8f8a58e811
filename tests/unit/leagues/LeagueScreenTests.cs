using Microsoft.Data.Sqlite;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Tests.Game;
using static GameManager;

namespace Zorvik.Tests.Leagues;

/// <summary>The leagues in the running game, with its services.</summary>
public sealed class LeagueScreenTests : ShippedGameTest
{
    private static KivoPlayerRanking Ranking => KivoPlayerProfile.Current!.Ranking;

    [Fact]
    public void ARewardIsCollectedOnceAndOnlyWhenItWasPaid()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        LeagueInfosWidget leagues = menu.LeagueInfosPanel!;
        // The device thinks that he has had more cups than the services know.
        Ranking.CupsPoints = 300;
        leagues.UpdateEliteAndShow();
        LeagueStepRewardMarker first = leagues._leaguePath.StepRewardMarkers[0], second = leagues._leaguePath.StepRewardMarkers[1];
        Assert.Equal((true, false, false), (first.Collectable, second.Collectable, MainMenuNavigator.Instance.SceneObject.ActiveInHierarchy));
        first._rewardButton!.Clicked.Invoke();
        Assert.False(first.Collectable && first._rewardButton.SceneObject.ActiveSelf);
        Await(() => first._rewardButton.SceneObject.ActiveSelf, "the refused reward");
        Assert.Equal((true, false), (first.Collectable, first.Consumed));
        ExpectError("GSConsumeLeagueProgressionRewardsRequest");
        Forgive();

        BackButton.Instance.PerformBack();
        Assert.Equal((false, true, true), (leagues.IsShown, MainMenuNavigator.Instance.SceneObject.ActiveInHierarchy, menu.InitialPanel.SceneObject.ActiveInHierarchy));
    }
    [Fact]
    public void WhatWasCollectedStaysCollected()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        using (var services = new SqliteConnection($"Data Source={Path.Combine(DataFolder, "servers", "backend.db")};Pooling=false"))
        {
            services.Open();
            new SqliteCommand("UPDATE players SET data = json_set(data, '$.ranking.cupsPoints', 270, '$.ranking.maxCupsPoints', 350, '$.ranking.leagueTier', 8)", services).ExecuteNonQuery();
        }
        LeagueStepRewardMarker[] markers = Open();
        // He has lost some of the cups that brought him the second one.
        Assert.Equal([true, true, false], markers.Take(3).Select(static marker => marker.Collectable));
        GameManager game = Manager;
        float before = game.PlayerProfile!.WalletProfile.ResourcePoints;
        bool isFetched = false;
        KivoPlayerProfile.Current!.PlayerProfileUpdatedEvent += _ => isFetched = true;
        markers[0]._rewardButtonBis!.Clicked.Invoke();
        Await(() => Ranking.LeagueProgressionRewardsConsumed.Contains(0) && Ranking.AvailableLeagueProgressionRewardsCount == 1, "the reward");
        Await(() => game.PlayerProfile.WalletProfile.ResourcePoints == before + 150f && isFetched, "the points");

        markers = Open();
        Assert.Equal((false, true, true), (markers[0].Collectable, markers[0].Consumed, markers[1].Collectable));
        Assert.Equal(before + 150f, Manager.PlayerProfile!.WalletProfile.ResourcePoints);

        LeagueStepRewardMarker[] Open()
        {
            Launch(termsAreAccepted: true);
            AwaitMode(DunvikGameModes.MainMenu);
            LeagueInfosWidget leagues = Scenes.FindComponent<UIMainMenu>()!.LeagueInfosPanel!;
            leagues.UpdateEliteAndShow();
            return [.. leagues._leaguePath.StepRewardMarkers];
        }
    }
}
