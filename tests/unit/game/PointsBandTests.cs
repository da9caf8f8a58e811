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
        var grandPrix = (GPEventDescription)
            GPEventManager.Instance.SeasonalContentCatalog.FindSeasonalContent(season.GPEventDescriptionUIDs[0])!;
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        menu.OpenPage(MainMenuPage.Event);
        GPEventMainMenuPanel page = menu.GPEventPanel!;
        page.OpenSeasonGetProfilesSubPanel(season.UniqueID);
        Await(() => page.PeekSubPanel() is GPEventUISeasonSubPanel, "the season");
        page.OpenSeriesSubPanel(grandPrix);
        float before = Wallet.KivoTickets;
        StartSession();
        AwaitMode(DunvikGameModes.GrandPrix);
        var session = (GrandPrixRaceMode)Manager.CurrentGameMode!;
        Await(() => session.IsRaceStarted, "the start");
        session.HasCrossedEndLine = true;
        session.SendScoreRequest(session.GetObjectiveValue() - 1f, 0f);
        AwaitMode(DunvikGameModes.MainMenu);

        page = Scenes.FindComponent<UIMainMenu>()!.GPEventPanel!;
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
        Assert.Equal((profile.Points, before + tickets), (band._frieze.GetValueCursor(1), Wallet.KivoTickets));

        if (goesBack)
        {
            StepFrames(60);
            GPEventRewardFrieze tiers = Assert.IsType<GPEventUISeriesSubPanel>(page.PeekSubPanel())._rewardFrieze;
            Assert.Equal(before + tickets, Wallet.KivoTickets);
            Assert.Contains(tiers.RewardList, static tier => tier.IsCollected);
            // The next grand prix has its own rewards.
            page.OpenSeriesSubPanel(
                (GPEventDescription)GPEventManager.Instance.SeasonalContentCatalog.FindSeasonalContent(season.GPEventDescriptionUIDs[1])!
            );
            Assert.DoesNotContain(tiers.RewardList, static tier => tier.IsCollected);
            return;
        }
        Assert.Same(band._continueButton.SceneObject, EventSystem.Current!.Selected);
        // The menu ignores input for a moment after rewards were shown.
        StepFrames(60);
        InputDriver.Tap(Key.Return);
        StepFrames(5);
        Assert.IsType<GPEventUISeriesSubPanel>(page.PeekSubPanel());
        StepFrames(60);
        Assert.Equal(before + tickets, Wallet.KivoTickets);
        Assert.True(ModalWindowQueue.Instance.CurrentWindow is null);

        // Keys also lead to the player's rank, first in the grand prix and then in the season.
        OneDevice hand = new("keys");
        hand.Choose("Top drivers");
        KivoUIGPEventLeaderboard around = Assert.IsType<KivoUIGPEventLeaderboard>(
            Assert.IsType<GPEventUILeaderboardSubPanel>(page.PeekSubPanel()).FindLeaderboardUI(-1)
        );
        AssertShowsPlayer(around);
        Assert.Equal(
            [false, false, true],
            new[] { around._goldTierLabel, around._silverTierLabel, around._bronzeTierLabel }.Select(static cup =>
                cup!.SceneObject.ActiveInHierarchy
            )
        );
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
