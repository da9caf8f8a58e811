/*
 * Follows the player from the terms through the start screen to the main menu, with each screen
 * built by hand from the few objects it needs. The terms test checks that acceptance is stored,
 * and the start test that a press counts once, even if it comes before the game is ready. For the
 * main menu, Visit runs one entry into the mode, while PlayerServer counts the profile requests
 * and answers when the test calls Reply.
 */
using Network;
using Zorvik.Common.MainMenu;
using Zorvik.GameManagement;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.Tests.Game;
using Zorvik.Tests.Localization;
using static GameManager;

namespace Zorvik.Tests.Screens;

public sealed class StartScreenTests : GameFlowTest
{
    [Fact]
    public void AcceptedTermsAreStoredIfThereIsNoTutorial()
    {
        TestTexts.Load();
        Manager.StartGame();
        AwaitMode(DunvikGameModes.EULA, Start);
        var terms = new SceneObject("terms").AddComponent<EULAPanel>();
        terms._loader = new SceneObject("loader");
        terms._panel = new SceneObject("panel");
        terms._text = new SceneObject("text", typeof(UiRect)).AddComponent<Label>();
        terms._cameraRender = new SceneObject("eye").AddComponent<Camera>();
        // The panel gets its first frames only after all its fields are set.
        StepFrames(2);
        Assert.True(terms._panel.ActiveSelf);
        Assert.False(EULAPanel.IsAccepted);
        terms.AcceptTermAndConditions();
        Assert.Equal(1, Preferences.GetInt(KivoConstants.EULA_ACCEPTED_KEY));
        StepFrames(3);
        // The camera that served the terms screen is gone a few frames after acceptance.
        Assert.True(terms._cameraRender == null);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EarlyPressOnStartTakesEffectWhenTheGameIsReady(bool isEarly)
    {
        TestTexts.Load();
        var screen = new SceneObject("screen");
        // The screen is activated only when its three fields are set, so that it starts up with
        // them.
        screen.SetActive(false);
        SceneObject text = Child<Label>("text");
        SceneObject button = Child<Button>("button");
        SceneObject place = Child<UiRect>("place");
        var start = screen.AddComponent<StartScreen>();
        start._pressStartText = text.GetComponent<Label>()!;
        start._button = button.GetComponent<Button>()!;
        start._loadingAnimationTarget = place.GetComponent<UiRect>()!;
        screen.SetActive(true);
        Assert.False(text.ActiveSelf || button.ActiveSelf);
        // A press before the game is ready doesn't begin it yet but is remembered.
        // SetGameReadyToStart then begins the game at once; without an early press it only shows
        // the text and the button.
        if (isEarly)
            start.OnStartPressed();
        Assert.False(Manager.HasBegun);
        Manager.SetGameReadyToStart();
        Assert.Equal(isEarly, Manager.HasBegun);
        if (!isEarly)
        {
            Assert.True(text.ActiveSelf && button.ActiveSelf);
            start.OnStartPressed();
        }
        // A second press does nothing.
        start.OnStartPressed();
        Assert.True(Manager.HasBegun);
        Assert.False(text.ActiveSelf || button.ActiveSelf);

        // The child gets its UiRect at creation. The check for null keeps a second one from being
        // added when T is UiRect itself.
        SceneObject Child<T>(string name)
            where T : Component, new()
        {
            var child = new SceneObject(name, typeof(UiRect));
            child.Transform.SetParent(screen.Transform, keepWorldPlace: false);
            if (child.GetComponent<T>() == null)
                child.AddComponent<T>();
            return child;
        }
    }

    [Fact]
    public void MainMenuUpdatesThePlayerProfileOnEachReturn()
    {
        var server = new PlayerServer();
        // Takes the place of the real requests, so the test decides when and how each one ends.
        RequestHelper.Implementation = server;
        // Added by hand, as this test doesn't call StartGame.
        Manager._gameContexts.Add(new IPlayerProfileGameContext(Manager));
        int updates = 0;

        // The login has just loaded the player's data, so the first visit doesn't request it.
        Visit(() => updates++);
        Assert.Equal((0, 1), (server.Requests, updates));

        // The second visit sends a request, and the update waits for its answer: the count stays
        // at 1 until Reply and then becomes 2.
        MainMenu menu = Visit(() => updates++);
        Assert.Equal((1, 1), (server.Requests, updates));
        Assert.False(menu.ProfileUpdated);
        server.Reply(true);
        Assert.Equal(2, updates);
        Assert.True(menu.ProfileUpdated);

        // A failed answer raises no update, so the count stays at 2 and ProfileUpdated stays
        // false. The failure is reported as an error.
        menu = Visit(() => updates++);
        server.Reply(false);
        Assert.Equal((2, false), (updates, menu.ProfileUpdated));
        ExpectError("Player profile update on main menu pre-start failed.");
    }

    /// <summary>
    /// The handler is attached before the mode starts, because on the first visit the update comes
    /// without waiting for a reply. PreStartGameMode has to run before StartGameMode and makes this
    /// menu the current one.
    /// </summary>
    private MainMenu Visit(Action onUpdated)
    {
        var menu = new SceneObject("menu").AddComponent<MainMenu>();
        menu.PlayerProfileUpdated += onUpdated;
        var work = new QueuedAsyncOperations();
        menu.PreStartGameMode(new GameModeRuntimeData(Menu, DunvikGameModes.MainMenu), ref work);
        Assert.Same(menu, MainMenu.Current);
        Assert.NotNull(menu.MainMenuData);
        menu.StartGameMode();
        return menu;
    }

    /// <summary>
    /// The base class gets no helper to forward to, so the requests that a visit may cause are
    /// answered here.
    /// </summary>
    private sealed class PlayerServer() : ForwardingRequestHelper(null!), IRequestHelper
    {
        private Action<bool>? _callback;

        public int Requests { get; private set; }

        /// <summary>
        /// Answers the latest request, since each one replaces the callback. Calling it before any
        /// request fails.
        /// </summary>
        public void Reply(bool isSuccess) => _callback!(isSuccess);

        void IRequestHelper.PerformUpdatePlayerProfile(Zorvik.Common.Player.IPlayerProfile profile, Action<bool>? callback)
        {
            Requests++;
            _callback = callback;
        }

        /// <summary>
        /// Does nothing, so that a logout isn't passed on to the missing helper.
        /// </summary>
        void IRequestHelper.PerformLogout(Zorvik.Common.Player.IPlayerProfile profile, TimeSpan? delay) { }
    }
}
