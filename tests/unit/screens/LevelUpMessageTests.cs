/*
 * Runs the level-up message through its steps and compares the events it raises with expected
 * texts. The constructor prepares a profile, subscribes to the static events, and shows a cloned
 * message for level 7, so a test starts with the animation already running. Handlers add words to
 * one list, and reading Received joins and empties it, so an assertion sees what happened since
 * the last read. Tests then step a fixed number of frames between presses.
 */
using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Ui;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Tests.Profile;
using Zorvik.UI;

namespace Zorvik.Tests.Screens;

/// <summary>The steps of the level-up message.</summary>
public sealed class LevelUpMessageTests : ProfileTest
{
    private readonly List<string> _received = [];
    /// <summary>
    /// The same object that the game context holds, so the reward test can read the wallet here
    /// after the message has paid into it.
    /// </summary>
    private readonly KivoPlayerProfile _player;
    private readonly LevelUpMessage _message;

    public LevelUpMessageTests()
    {
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game._gameContexts.RemoveAll(static context => context is not IPlayerProfileGameContext);
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player = Read(Describe());
        // No expected text contains "started", so this event would make a comparison fail if it
        // came during the steps that are checked.
        LevelUpMessage.LevelUpAnimationStartedEvent += () => _received.Add("started");
        LevelUpMessage.LevelUpAnimationChangedEvent += step => _received.Add($"{step}");
        LevelUpMessage.LevelUpUIButtonsShownEvent += step => _received.Add($"{step} ready");
        LevelUpMessage.LevelUpLevelShowedEvent += () => _received.Add("seen");
        LevelUpMessage.LevelUpAnimationFinishedEvent += () => _received.Add("finished");
        // Like a message from a bundle, this message is only activated when it is complete.
        LevelUpMessage made = LevelUpScreen.Make();
        // The clone copies the inactive state, so it does not start before it has its parent on
        // the screen.
        made.SceneObject.SetActive(false);
        _message = EngineObject.Clone(made);
        _message.Transform.SetParent(UiKit.Screen().Transform, keepWorldPlace: false);
        _message.SceneObject.SetActive(true);
        MenuContext.MenuContextManager.PushContext(new LevelUpUIMenuContext(_message, null));
        // Initialize() shows the message and then always throws an exception, because the backend grants the rewards, not the message.
        Assert.Throws<PurchaseKivoReworkException>(() => _message.Initialize(7, null, null));
        StepFrames(2);
    }

    private string Received
    {
        // Reading has a side effect: a second read without new events gives an empty text.
        get
        {
            string received = string.Join(", ", _received);
            _received.Clear();
            return received;
        }
    }

    [Fact]
    public void SkippingTheLevelUpAnimationStillShowsNewContent()
    {
        _message.SkipGoldStep();
        StepFrames(40);
        Assert.Equal(("LevelUp, seen", "7"), (Received, _message._level.Text));
        Assert.Same(_message.SkipButton, _message.GetFirstSelectable());
        _message.Skip();
        StepFrames(3);
        Assert.Equal("NewStuff", Received);
        // The second press only ends the entrance animation and hides the skip button. The step's own button or Cancel continues.
        _message.Skip();
        Assert.False(_message.SkipButton.ActiveSelf);
        StepFrames(4);
        Assert.Equal("NewStuff ready", Received);
        Assert.NotSame(_message.SkipButton, _message.GetFirstSelectable());
        _message.MenuContext!.OnCancel(null);
        StepFrames(40);
        Assert.Equal("Close, finished", Received);
        Assert.False(_message.IsEnabled());
        Assert.False(_message.Transform.GetChild(0).SceneObject.ActiveSelf);
    }

    [Fact]
    public void PlayerLevelRewardIsPaidOnceDespiteTwoPresses()
    {
        // The Gold step is played directly with a reward of 25, and the counter is set to the same
        // 25 before the button is pressed.
        _message._accumulatedReward = 25;
        _message.GlobalAnimator!.Play("Gold");
        StepFrames(130);
        Assert.Equal("LevelUp, Gold, Gold ready", Received);
        _message.RewardButtonCounter!.Value = 25f;
        float before = _player.WalletProfile.KivoTickets;
        _message.OnRewardButtonPushed();
        StepFrames(2);
        _message.OnRewardButtonPushed();
        // A second payment would make the difference 50.
        Assert.Equal(25f, _player.WalletProfile.KivoTickets - before);
        StepFrames(40);
        Assert.Equal("Close, finished", Received);
    }

    [Fact]
    public void UnknownAnimationStepsRaiseNoEvents()
    {
        StepFrames(2);
        _received.Clear();
        // Close has no buttons to wait for, so no "ready" event may follow. The text in the next
        // call must not raise the "seen" event either.
        _message.OnButtonsShown((int)LevelUpMessage.LevelUpUIState.Close);
        _message.OnStringAnimationEvent("levelshowed");
        Assert.Empty(_received);
        // State 4 raises no event but logs an error, which ExpectError() below looks for.
        _message.OnAnimChangedState(4);
        Assert.Empty(_received);
        ExpectError("check your anim events");
    }
}
