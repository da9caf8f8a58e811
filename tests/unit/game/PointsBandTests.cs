using SeasonalContent;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.UI;
using Zorvik.Network;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Back from a session of a grand prix that has brought points.</summary>
public sealed class PointsBandTests : ShippedGameTest
{
    [Fact]
    public void NewPointsAreShownOnceAndThenTheWalletGrows()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        GPEventSeasonDescription season = GPEventManager.FindSeason(SeriesIds.GrandPrixSeason)!;
        var grandPrix = (GPEventDescription)GPEventManager.Instance.SeasonalContentCatalog.FindSeasonalContent(season.GPEventDescriptionUIDs[0])!;
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        menu.OpenPage(MainMenuPage.Event);
        GPEventMainMenuPanel page = menu.GPEventPanel!;
        page.OpenSeasonGetProfilesSubPanel(season.UniqueID);
        Await(() => page.PeekSubPanel() is GPEventUISeasonSubPanel, "the season");
        Answer(told => new GSJoinEventRequest(season.UniqueID, grandPrix.UniqueID, told));

        // As a race leaves it.
        GPEventManager.KeepBalances();
        WalletProfile wallet = KivoPlayerProfile.Current!.WalletProfile;
        float before = wallet.KivoTickets;
        GPEventSerie qualifying = grandPrix.GPEventSeries[0];
        GPEventSessionDescription lap = qualifying.GetGPEventSessionDescriptionByIndex(0)!;
        long time = KivoEventObjectiveTypeHelper.ConvertScoreToServer(KivoEventObjectiveType.Time, lap.Objectives!.GetObjectiveValuesForPoolId(0)!.Value - 1f);
        Answer(told => new GSSessionScoreRequest(season.UniqueID, grandPrix.UniqueID, told, qualifying.Id, lap.UniqueID, time, 0));
        GPEventProfile profile = GPEventManager.Instance.GetCurrentGPEventProfile(grandPrix.UniqueID)!;
        GPEventHelper.GetNewProgressiveRewardAndCurrencies(profile, out float tickets, out _);
        Assert.True(tickets > 0f);

        page.OpenSeriesSubPanel(grandPrix);
        var band = Assert.IsType<GPEventFriezeRewardSubPanel>(page.PeekSubPanel());
        Await(() => band._skipIncrementButton.SceneObject.ActiveInHierarchy, "its turn");
        StepFrames(120);
        Assert.InRange(band._frieze.GetValueCursor(1), 1f, profile.Points - 1f);
        Assert.Equal(before, wallet.KivoTickets);
        do
        {
            InputDriver.Tap(Key.Return);
            StepFrames(20);
        }
        while (KivoRewardFeedbackManager.Instance.IsShowing);
        Assert.Equal((profile.Points, before + tickets), (band._frieze.GetValueCursor(1), wallet.KivoTickets));

        Assert.Same(band._continueButton.SceneObject, EventSystem.Current!.Selected);
        InputDriver.Tap(Key.Return);
        StepFrames(5);
        Assert.IsType<GPEventUISeriesSubPanel>(page.PeekSubPanel());
        StepFrames(60);
        Assert.Equal(before + tickets, wallet.KivoTickets);
        Assert.True(ModalWindowQueue.Instance.CurrentWindow is null);
    }

    private void Answer(Func<Action<bool, GPEventProfile?>, IGSRequest> ask)
    {
        bool? isGranted = null;
        GSManager.Instance.AddRequest(ask((granted, _) => isGranted = granted));
        Await(() => isGranted is not null, "an answer");
        Assert.True(isGranted);
    }
}
