using Zorvik.GameManagement;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Race;
using static GameManager;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Tests.Game;

/// <summary>The search for a rival, as the player sees it. Whatever ends it leads home, and the next one works.</summary>
public sealed class DuelSearchTests : ShippedGameTest
{
    private static UIMainMenu Menu => Scenes.FindComponent<UIMainMenu>()!;
    private static MainMenuMatchMakerPanel Search => (MainMenuMatchMakerPanel)Menu.MatchMakerPanel!;

    [Fact]
    public void ASearchIsCancelledFailsAndLeadsIntoADuel()
    {
        OpenDuelPage();
        Begin();
        Search.OnCancelButtonPressed();
        Search.OnCancelButtonPressed();
        AwaitHome();

        // The rival is there already when the connection breaks.
        Begin();
        Await(() => MatchMaker.Instance.Status == MatchMakerStatus.Found, "a rival");
        StepFrames(30);
        RaiseError();
        AwaitHome();
        StepFrames(60 * 5);
        AwaitHome();

        // Errors elsewhere in the menu are none of the search's business.
        Menu.OpenPage(MainMenuPage.Single);
        RaiseError();
        StepFrames(5);
        Assert.Same(Menu.SinglePlayerPreviewPanel, Menu.CurrentPanel);
        Menu.OpenPage(MainMenuPage.Duel);
        Forgive();

        Begin();
        AwaitMode(DunvikGameModes.Duel);
        WebTransfers.StepsWait = false;
        ((DuelRaceMode)Manager.CurrentGameMode!).OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Same(Menu.InitialPanel, Menu.CurrentPanel);
    }

    [Fact]
    public void WithoutANetworkTheSearchEndsAtHome()
    {
        OpenDuelPage();
        IsNetworkCut = true;
        Menu.StartDuel();
        AwaitHome();
        Forgive();
        IsNetworkCut = false;

        // The cable is pulled while somebody is looked for. What comes next is up to the player, who is asked whether to try again.
        Begin();
        float seconds = 0f;
        MatchMaker.Instance.SearchDurationUpdated += duration => seconds = duration;
        Await(() => seconds > 0f, "the search");
        IsNetworkCut = true;
        AwaitHome();
        Forgive();
    }

    private static void RaiseError()
    {
        IErrorGameContext errors = GameManager.Instance.GetGameContext<IErrorGameContext>()!;
        errors.RaiseError(NetworkErrorType.MatchmakingError, replaceIfAny: true);
        errors.NetworkError = new();
    }

    private static void AwaitHome()
    {
        Await(() => ReferenceEquals(Menu.CurrentPanel, Menu.InitialPanel), "the duel's page");
        Assert.False(Search.SceneObject.ActiveSelf);
        Assert.True(MainMenuNavigator.Instance.SceneObject.ActiveSelf && Menu.Header!.SceneObject.ActiveSelf);
    }

    private static void Begin()
    {
        Menu.StartDuel();
        Assert.Same(Search, Menu.CurrentPanel);
        Assert.True(Search.CancelBtn.SceneObject.ActiveInHierarchy && Search.CancelBtn.Interactable);
    }

    private void OpenDuelPage()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Menu.OpenPage(MainMenuPage.Duel);
    }
}
