using System.Text.Json.Nodes;
using Purchase;
using SeasonalContent;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.UI;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.UI;
using static GameManager;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;
using Prix = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Tests.Game;

/// <summary>A season that ends while the player looks at the menu.</summary>
public sealed class SeasonPrizeTests : ShippedGameTest
{
    private GrandPrixSeason _season = null!;

    /// <summary>The rules of the services, with one season that has already ended. In the game's calendar, this season is still open.</summary>
    protected override GameRules Rules
    {
        get
        {
            GameRules rules = base.Rules;
            List<GrandPrixSeason> seasons = rules.GrandsPrix!.Seasons;
            int open = seasons.FindIndex(static season => season.End > DateTime.UtcNow && season.End < DateTime.MaxValue);
            _season = seasons[open];
            seasons[open] = _season with
            {
                End = DateTime.UtcNow.AddDays(-1),
                Over = DateTime.UtcNow.AddDays(9),
                Specials = _season.Specials.ConvertAll(static special => special with { Results = DateTime.UtcNow.AddDays(-1) }),
            };
            return rules;
        }
    }

    [Fact]
    public void SeasonPrizeIsPaidOnceAfterAFailedRequest()
    {
        HaveDriven(points: 200_000);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        float tickets = Wallet.KivoTickets;
        StepFrames(60);
        Assert.False(Scenes.FindComponent<GPEventRewardPopup>()!.IsOpen);
        EndSeason();
        Await(static () => Scenes.FindComponent<GPEventRewardPopup>() is { IsOpen: true }, "the prize");
        StepFrames(20);
        Assert.Equal("Gold", Scenes.FindComponent<GPEventRewardPopup>()!._rewardPopup._eventTierText.Text);
        // If the services fail while the player collects the prize, it isn't lost.
        FailingRequest = Prix.GetRewardsEventKey.Value;
        InputDriver.Tap(Key.Return);
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "a message");
        Assert.Equal(tickets, Wallet.KivoTickets);
        FailingRequest = null;
        DismissDialogs();
        Await(static () => Scenes.FindComponent<GPEventRewardPopup>() is { IsOpen: true }, "the prize once more");
        StepFrames(30);
        for (int i = 0; i < 100 && IsRewardShown; i++)
        {
            InputDriver.Tap(Key.Return);
            StepFrames(20);
        }
        Assert.False(IsRewardShown);
        StepFrames(60);
        Assert.Equal(tickets + 50f, Wallet.KivoTickets);
        Assert.NotEmpty(KivoPlayerProfile.Current!.RndProfile.GenerateOwnedPartsList());

        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        EndSeason();
        StepFrames(200);
        Assert.False(Scenes.FindComponent<GPEventRewardPopup>()!.IsOpen);
        Assert.Equal(tickets + 50f, Wallet.KivoTickets);
        ClearErrors();
    }

    [Fact]
    public void SeveralSeasonPrizesAreShownOneAfterTheOther()
    {
        HaveDriven(points: 40_000, count: int.MaxValue);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var popup = Scenes.FindComponent<GPEventRewardPopup>()!;
        List<IKivoEventProfile> waiting =
        [
            .. KivoPlayerProfile
                .Current!.SeasonalContentProfiles.OfType<IKivoEventProfile>()
                .Where(static profile => profile.MustConsumeRewards()),
        ];
        Assert.True(waiting.Count > 1);
        float all =
            Wallet.KivoTickets
            + waiting
                .SelectMany(static profile => profile.RewardLists)
                .Sum(static list => list.GetRewardsByType(Consumable.KivoTicket).Sum(static reward => (float)reward.Value));
        int closed = 0;
        popup.HidePopupEvent += () => closed += popup.IsOpen ? 0 : 1;
        EndSeason();
        Await(() => popup.IsOpen, "the first prize");
        StepFrames(30);
        // The game is killed while it shows the prize. The player still gets the prize, but only once.
        Kill();
        ClearErrors();
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        popup = Scenes.FindComponent<GPEventRewardPopup>()!;
        popup.HidePopupEvent += () => closed += popup.IsOpen ? 0 : 1;
        EndSeason();
        Await(() => popup.IsOpen, "the first prize again");
        for (int i = 0; i < 200 && (popup.IsOpen || KivoRewardFeedbackManager.Instance.IsShowing); i++)
        {
            InputDriver.Tap(Key.Return);
            StepFrames(20);
        }
        StepFrames(60);
        Assert.Equal(waiting.Count, closed);
        Assert.False(popup.IsOpen);
        Assert.Equal(all, Wallet.KivoTickets);
    }

    [Fact]
    public void PopupClosesWhenTheServicesRefuseASeasonPrize()
    {
        HaveDriven(points: 200_000);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        EndSeason();
        Await(static () => Scenes.FindComponent<GPEventRewardPopup>() is { IsOpen: true }, "the prize");
        StepFrames(20);
        ChangePlayer(static player => player[Keys.Player.SeasonalContentProfiles.Value] = new JsonArray());
        InputDriver.Tap(Key.Return);
        Await(static () => !Scenes.FindComponent<GPEventRewardPopup>()!.IsOpen, "the end of the popup");
        StepFrames(120);
        Assert.False(Scenes.FindComponent<GPEventRewardPopup>()!.IsOpen);
        ClearErrors();
    }

    [Fact]
    public void SeasonResultWithoutAPrizeIsShownOnce()
    {
        HaveDriven(points: 1200);
        for (int i = 0; i < 2; i++)
        {
            Launch(termsAreAccepted: true);
            AwaitMode(DunvikGameModes.MainMenu);
            float tickets = Wallet.KivoTickets;
            EndSeason();
            StepFrames(200);
            var popup = Scenes.FindComponent<GPEventRewardPopup>()!;
            Assert.Equal(i == 0, popup.IsOpen);
            Assert.Equal(i == 0, popup._noRewardPopup.SceneObject.ActiveInHierarchy);
            if (i > 0)
                return;
            Assert.StartsWith("1200", popup._noRewardPopup._pointsText.Text);
            // Opens the details of what could be won, and goes back.
            popup.OpenRewardDetailsPanel();
            Assert.True(popup._detailsPopup._rewardPanel.SceneObject.ActiveInHierarchy);
            InputDriver.Tap(Key.Escape);
            StepFrames(20);
            Assert.True(popup._noRewardPopup.SceneObject.ActiveInHierarchy);
            InputDriver.Tap(Key.Return);
            Await(() => !popup.IsOpen, "the menu");
            Assert.Equal(tickets, Wallet.KivoTickets);
        }
    }

    /// <summary>Stores that the player has scored this many points in each of the season's first grands prix.</summary>
    private void HaveDriven(int points, int count = 1)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        GrandPrixEvent[] driven = [.. _season.Events.Take(count)];
        ChangePlayer(player =>
            player[Keys.Player.SeasonalContentProfiles.Value] = new JsonArray([
                DescribeSeason(),
                .. driven.Select(prix => DescribeGrandPrix(prix.UID)),
            ])
        );

        JsonObject DescribeSeason() =>
            new()
            {
                [Keys.Type.Value] = "GpSeasonProfile",
                [Prix.SeasonalContentDescriptionUID.Value] = _season.UID,
                [Keys.Ranking.LeagueTier.Value] = 9,
                [Keys.IsRegistered.Value] = true,
                [Prix.PointsArray.Value] = new JsonArray([
                    .. driven.Select(prix => new JsonObject { [Prix.EventUID.Value] = prix.UID, [Keys.Value.Value] = points }),
                ]),
            };

        JsonObject DescribeGrandPrix(int uid) =>
            new()
            {
                [Keys.Type.Value] = "GpEventProfile",
                [Prix.SeasonalContentDescriptionUID.Value] = uid,
                [Prix.SeasonUID.Value] = _season.UID,
                [Prix.Completed.Value] = count > 1,
                [Prix.Points.Value] = points,
                [Prix.BestPoints.Value] = points,
                [Prix.Closed.Value] = false,
                [Prix.Series.Value] = new JsonArray(),
            };
    }

    private void EndSeason() => SeasonalManager.Instance.TimeOffset = _season.End.AddHours(1) - ZorvikTime.UtcNow;

    private static WalletProfile Wallet => KivoPlayerProfile.Current!.WalletProfile;

    private static bool IsRewardShown => Scenes.FindComponent<GPEventRewardPopup>()!.IsOpen || KivoRewardFeedbackManager.Instance.IsShowing;
}
