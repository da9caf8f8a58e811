using SeasonalContent;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.UI;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>The return from a grand prix session that has brought points.</summary>
public sealed class PointsBandTests : ShippedGameTest
{
    /// <param name="goesBack">Whether the player goes back instead of watching the animation.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NewGrandPrixPointsAreShownOnceBeforeTheirReward(bool goesBack)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        GPEventSeasonDescription season = GPEventManager.FindSeason(SeriesIds.GrandPrixSeason)!;
        GPEventDescription grandPrix = FindGrandPrix(season, 0);
        float before = Wallet.KivoTickets;
        WinPoints(season, grandPrix);

        GPEventMainMenuPanel page = Scenes.FindComponent<UIMainMenu>()!.GPEventPanel!;
        var band = Assert.IsType<GPEventFriezeRewardSubPanel>(page.PeekSubPanel());
        GPEventProfile profile = GPEventManager.Instance.GetCurrentGPEventProfile(grandPrix.UniqueID)!;
        GPEventHelper.GetNewProgressiveRewardAndCurrencies(profile, out float tickets, out _);
        Assert.True(tickets > 0f);
        Await(() => band._skipIncrementButton.SceneObject.ActiveInHierarchy, "its turn");
        StepFrames(120);
        Assert.InRange(band._frieze.GetValueCursor(1), 1f, profile.Points - 1f);
        Assert.Equal(before, Wallet.KivoTickets);
        Assert.All(band._frieze.RewardList, static tier =>
            Assert.NotNull(tier.GetComponentInChildren<GPEventRewardTypeSprite>()!._image.Sprite)
        );
        if (goesBack)
            InputDriver.Tap(Key.Escape);
        do
        {
            if (!goesBack || KivoRewardFeedbackManager.Instance.IsShowing)
                InputDriver.Tap(Key.Return);
            StepFrames(20);
        } while (KivoRewardFeedbackManager.Instance.IsShowing);
        Assert.Equal(profile.Points, band._frieze.GetValueCursor(1));
        Assert.Equal(before + tickets, Wallet.KivoTickets);

        if (goesBack)
        {
            StepFrames(60);
            AssertOnlyThisGrandPrixIsCollected(page, FindGrandPrix(season, 1));
        }
        else
        {
            ContinueWithAKey(page, band);
            LookAtOwnRanks(page);
        }
        Assert.Equal(before + tickets, Wallet.KivoTickets);
    }

    private static GPEventDescription FindGrandPrix(GPEventSeasonDescription season, int place) =>
        (GPEventDescription)GPEventManager.Instance.SeasonalContentCatalog.FindSeasonalContent(season.GPEventDescriptionUIDs[place])!;

    /// <summary>Takes part in the first session of the grand prix, and returns to the menu with new points.</summary>
    private void WinPoints(GPEventSeasonDescription season, GPEventDescription grandPrix)
    {
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        menu.OpenPage(MainMenuPage.Event);
        GPEventMainMenuPanel page = menu.GPEventPanel!;
        page.OpenSeasonGetProfilesSubPanel(season.UniqueID);
        Await(() => page.PeekSubPanel() is GPEventUISeasonSubPanel, "the season");
        page.OpenSeriesSubPanel(grandPrix);
        StartSession();
        AwaitMode(DunvikGameModes.GrandPrix);
        var session = (GrandPrixRaceMode)Manager.CurrentGameMode!;
        Await(() => session.IsRaceStarted, "the start");
        session.HasCrossedEndLine = true;
        session.SendScoreRequest(session.GetObjectiveValue() - 1f, 0f);
        AwaitMode(DunvikGameModes.MainMenu);
    }

    /// <summary>Checks that a reward of the shown grand prix is collected, even after a restart, and none of the next one.</summary>
    private static void AssertOnlyThisGrandPrixIsCollected(GPEventMainMenuPanel page, GPEventDescription next)
    {
        GPEventUISeriesSubPanel shown = Assert.IsType<GPEventUISeriesSubPanel>(page.PeekSubPanel());
        GPEventRewardFrieze tiers = shown._rewardFrieze;
        int collected = tiers.RewardList.Count(static tier => tier.IsCollected);
        Assert.True(collected > 0);
        shown.OnResetButtonClicked();
        GPEventRetryPopup.Instance.OnBuyButton();
        Await(() => tiers.GetValueCursor(GPEventRewardFrieze.SumCursor) == 0f, "the restart");
        Assert.Equal(collected, tiers.RewardList.Count(static tier => tier.IsCollected));
        page.OpenSeriesSubPanel(next);
        Assert.DoesNotContain(tiers.RewardList, static tier => tier.IsCollected);
    }

    private static void ContinueWithAKey(GPEventMainMenuPanel page, GPEventFriezeRewardSubPanel band)
    {
        Assert.Same(band._continueButton.SceneObject, EventSystem.Current!.Selected);
        // The menu ignores input for a moment after rewards were shown.
        StepFrames(60);
        InputDriver.Tap(Key.Return);
        StepFrames(5);
        Assert.IsType<GPEventUISeriesSubPanel>(page.PeekSubPanel());
        StepFrames(60);
        Assert.True(ModalWindowQueue.Instance.CurrentWindow is null);
    }

    /// <summary>Goes to the player's rank with keys, first in the grand prix and then in the season.</summary>
    private static void LookAtOwnRanks(GPEventMainMenuPanel page)
    {
        OneDevice hand = new("keys");
        hand.Choose("Top drivers");
        var ranks = Assert.IsType<GPEventUILeaderboardSubPanel>(page.PeekSubPanel());
        var around = Assert.IsType<KivoUIGPEventLeaderboard>(ranks.FindLeaderboardUI(-1));
        AssertShowsPlayer(around);
        Assert.False(around._goldTierLabel!.SceneObject.ActiveInHierarchy);
        Assert.False(around._silverTierLabel!.SceneObject.ActiveInHierarchy);
        Assert.True(around._bronzeTierLabel!.SceneObject.ActiveInHierarchy);
        hand.GoBack();
        hand.GoBack();
        Assert.IsType<GPEventUISeasonSubPanel>(page.PeekSubPanel());
        hand.Choose("My rank");
        AssertShowsPlayer(Scenes.FindComponent<GPEventUISeasonTabMyRank>()!._leaderboard);
    }

    /// <summary>Checks that the list is scrolled to the player's row.</summary>
    private static void AssertShowsPlayer(IKivoUIGPLeaderboard list)
    {
        Await(() => list.IsLeaderboardLoaded, "the board");
        StepFrames(5);
        Assert.True(list.ScrollRect.FindItemInContentList(list.PlayerIndex) is { IsVisible: true });
    }

    private static WalletProfile Wallet => KivoPlayerProfile.Current!.WalletProfile;
}
