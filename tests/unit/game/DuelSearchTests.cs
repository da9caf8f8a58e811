using MessageBoard;
using Vehicle;
using Zorvik.GameManagement;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using static GameManager;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Tests.Game;

/// <summary>Tests the search for a rival in the menu, including searches that fail or are cancelled.</summary>
public sealed class DuelSearchTests : ShippedGameTest
{
    private static UIMainMenu Menu => Scenes.FindComponent<UIMainMenu>()!;
    private static MainMenuMatchMakerPanel Search => (MainMenuMatchMakerPanel)Menu.MatchMakerPanel!;

    [Fact]
    public void RivalSearchCanBeCancelledFailOrStartADuel()
    {
        OpenDuelPage();
        // Cancelling leads to the menu's first page, not to a page that was opened before.
        Menu.OpenPage(MainMenuPage.Event);
        Menu.OpenPage(MainMenuPage.Duel);
        Begin();
        Search.OnCancelButtonPressed();
        Search.OnCancelButtonPressed();
        AwaitHome();
        Assert.Same(((MainMenuMainPanel)Menu.InitialPanel)._playDuelButton, EventSystem.Current!.Selected);

        // The rival has already been found when the connection breaks. Their car is removed, too.
        for (int i = 0; i < 3; i++)
        {
            Begin();
            AwaitRival();
            StepFrames(30);
            RaiseError();
            AwaitHome();
        }
        StepFrames(60 * 5);
        AwaitHome();
        Assert.Equal(
            ((KivoPlayerProfile)Manager.PlayerProfile!).Car.ModelDescriptionUID,
            Assert.Single(Scenes.FindComponents<Actor>()).ModelDescription!.UniqueID
        );
        Assert.Single(Scenes.FindComponents<RacerModelControler>());

        // Errors elsewhere in the menu don't concern the search.
        Menu.OpenPage(MainMenuPage.Single);
        RaiseError();
        StepFrames(5);
        Assert.Same(Menu.SinglePlayerPreviewPanel, Menu.CurrentPanel);
        Menu.OpenPage(MainMenuPage.Duel);
        ClearErrors();
        // The game waits until the player has read all messages.
        ConfirmDialogManager.Instance.ClearDialogs();

        // A rival with a newer version of the game may have a car that this version doesn't know.
        MatchMaker.Instance.OpponentFound += GiveUnknownCar;
        Begin();
        AwaitRival();
        AwaitMode(DunvikGameModes.Duel);
        var duel = (DuelRaceMode)Manager.CurrentGameMode!;
        Await(() => duel.IsRaceStarted, "the start");
        Assert.Equal(2, duel.Racers.Count(static racer => racer.Actor is { IsCreationComplete: true }));
        duel.OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Same(Menu.InitialPanel, Menu.CurrentPanel);
    }

    /// <summary>Each lost connection shows one message. After the player has answered this message, the next search works.</summary>
    [Fact]
    public void LostConnectionEndsTheRivalSearchWithOneMessage()
    {
        OpenDuelPage();
        // The services search for a rival in real time, so the frames must run in real time as well.
        WebTransfers.StepsWaitForAll = true;
        var dialogs = new List<string>();
        ConfirmDialogManager.TopDialogChanged += dialog =>
        {
            if (dialog is not null)
                dialogs.Add(dialog.Dialog.DialogUID);
        };
        foreach (bool isSearching in new[] { false, true })
        {
            if (isSearching)
            {
                Begin();
                float seconds = 0f;
                MatchMaker.Instance.SearchDurationUpdated += duration => seconds = duration;
                Await(() => seconds > 0f, "the search");
            }
            IsNetworkCut = true;
            if (!isSearching)
                Menu.StartDuel();
            AwaitHome();
            // Waits for the next message, because while the game reconnects the player can only quit.
            Await(
                static () =>
                    ConfirmDialogManager.Instance.TopMessage is { DialogUID: not "NETWORKERROR_RECONNECTING" }
                    && ConfirmDialogManager.Instance.MessageBoardMenuUIContainer!.ContainedMenu is not null,
                "a message"
            );
            StepFrames(60);
            // Only one message appears, possibly more than once.
            Assert.Single(dialogs.Distinct().Except(["NETWORKERROR_RECONNECTING"]));

            IsNetworkCut = false;
            ConfirmDialogManager.Instance.MessageBoardMenuUIContainer!.ContainedMenu!.DialogButtons[0].Button.Clicked.Invoke();
            StepFrames(5);
            Await(static () => !ConfirmDialogManager.Instance.HaveCurrentMessage && GSManager.Instance.IsConnected, "the services");
            AwaitMode(DunvikGameModes.MainMenu);
            Await(static () => Scenes.FindComponent<UIMainMenu>() is { CurrentPanel: not null }, "the menu");
            ClearErrors();
            dialogs.Clear();
        }
        Begin();
        Await(static () => MatchMaker.Instance.Status == MatchMakerStatus.Found, "a rival");
    }

    /// <summary>
    /// A second press right after the first doesn't cancel the search. Once a rival has been found, the back key doesn't quit the game.
    /// </summary>
    [Fact]
    public void DoublePressDoesNotCancelTheRivalSearch()
    {
        OpenDuelPage();
        OneDevice keys = new("keys");
        // The player has had time to see the menu, so this press is meant.
        StepFrames(30);
        keys.Press(pause: 12);
        keys.Press(pause: 30);
        Assert.Same(Search, Menu.CurrentPanel);
        keys.Press();
        AwaitHome();

        ((KivoPlayerProfile)Manager.PlayerProfile!).Ranking.LeagueTier = KivoConstants.TUTORIAL_LEAGUE - 1;
        QuitGamePopup question = Scenes.FindComponent<QuitGamePopup>()!;
        Begin();
        question.Open();
        AwaitRival();
        Assert.False(question.IsOpen);
        keys.GoBack();
        Assert.False(question.IsOpen);
        RaiseError();
        AwaitHome();
        ClearErrors();
        ConfirmDialogManager.Instance.ClearDialogs();
        StepFrames(60);
        keys.GoBack();
        Assert.True(question.IsOpen);
    }

    private static void GiveUnknownCar() => ((KivoPublicPlayerProfile)MatchMaker.Instance.OpponentProfile!).Car.ModelDescriptionUID = 5;

    private static void RaiseError()
    {
        IErrorGameContext errors = GameManager.Instance.GetGameContext<IErrorGameContext>()!;
        errors.RaiseError(NetworkErrorType.MatchmakingError, replaceIfAny: true);
        errors.NetworkError = new();
    }

    private static void AwaitHome()
    {
        // The menu may be reloaded.
        Await(
            static () =>
                Scenes.FindComponent<UIMainMenu>() is { CurrentPanel: { } panel } menu && ReferenceEquals(panel, menu.InitialPanel),
            "the duel's page"
        );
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
