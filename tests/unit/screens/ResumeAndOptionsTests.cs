/*
 * Checks the countdown after a pause, the touch controls before a start and the race options
 * panel. Each test builds its objects in code, fills their fields directly, drives them through
 * public calls and stepped frames, and compares texts, events or profile values. Make, Part and
 * PedalsOf serve the countdown test, and Part also builds the buttons of the options panel. Events
 * are collected in lists because their order matters as much as their number.
 */
using Zorvik.Inputs;
using Zorvik.Kivo.Inputs;
using Zorvik.Kivo.Player;
using Zorvik.UI;

namespace Zorvik.Tests.Screens;

/// <summary>The countdown after a pause, touch input before the start, and the race settings.</summary>
public sealed class ResumeAndOptionsTests : GameTest
{
    /// <summary>
    /// The braking cases differ by icon: with isManual the left icon is lit, without it the centre
    /// one. With neither pedal held, no icon is lit and the expected text is empty.
    /// </summary>
    [Theory]
    [InlineData(true, true, true, "left accelerator")]
    [InlineData(false, true, false, "centre")]
    [InlineData(true, false, false, "")]
    public void ResumeCountdownShowsThePedalsHeldBeforeThePause(bool isManual, bool brakes, bool accelerates, string shown)
    {
        UIResumeLogic countdown = Make();
        // The pedals must be set before StartCountdown, since the icons are compared right after
        // that call, before any frame is stepped.
        countdown.SetInputState(new UIResumeLogic.InputState(isManual, brakes, accelerates, 0f));
        List<bool> events = [];
        UIResumeLogic.ResumeLogicStartedEvent += events.Add;
        countdown.StartCountdown(showSteeringHelper: false);
        Assert.Equal(
            shown,
            string.Join(' ', PedalsOf(countdown).Where(static pedal => pedal.Enabled).Select(static pedal => pedal.SceneObject.Name))
        );
        Assert.Equal("3", countdown._counter!.Text);
        StepFrames(30);
        Assert.Equal("2", countdown._counter.Text);
        // The 60 frames during the pause are more than the countdown still needs, as 31 are enough
        // after Resume. Without a working pause, the closing false would already be in the list.
        countdown.Pause();
        StepFrames(60);
        Assert.Equal([true], events);
        countdown.Resume();
        StepFrames(31);
        Assert.Equal([true, false], events);
        // Skipping still reports a start and an end, both within the call, so listeners get a
        // complete pair even though no frame passes.
        countdown.SkipCountdown(showSteeringHelper: false);
        Assert.Equal([true, false, true, false], events);
    }

    [Fact]
    public void ThrottleIsFullyOpenBeforeTheStartDespiteTouches()
    {
        var controls = new SceneObject("Racer").AddComponent<IntroTouchController>();
        List<string> events = [];
        controls.ShowControlEvent += (control, isShown) => events.Add($"{control} {isShown}");
        controls.UpdateControlPositionEvent += (control, place) => events.Add($"{control} {place.X}");
        controls.Initialize();
        var touch = new TouchData();
        // One finger goes down at 1, moves to 2 and lifts at 3. The pedal position has to be 1
        // after each phase, including the lift.
        foreach ((float x, TouchPhase phase) in new[] { (1f, TouchPhase.Began), (2f, TouchPhase.Moved), (3f, TouchPhase.Ended) })
        {
            touch.Set(0, new Vector2(x, 0f), default, phase, 1f);
            controls.OnTouch(touch);
            Assert.Equal(1f, controls.EnginePedalPosition);
        }
        // The first touch shows the control and then places it. The lift hides it without a
        // position, so 3 doesn't appear.
        Assert.Equal(["Accelerator True", "Accelerator 1", "Accelerator 2", "Accelerator False"], events);
        events.Clear();
        controls.Enabled = false;
        // The list was cleared just before, so these seven events come from disabling the
        // controller alone.
        Assert.Equal(7, events.Count);
        Assert.Equal("DRS False", events[^1]);
    }

    [Fact]
    public void ChangedRaceOptionsAreStoredImmediately()
    {
        var player = new KivoPlayerProfile();
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game.Enabled = false;
        game.GetGameContext<GameManagement.IPlayerProfileGameContext>()!.PlayerProfile = player;
        player.PreferencesProfile.SpeedUnitValue = SpeedUnit.KMH;
        var panel = new SceneObject("Panel", typeof(UiRect)).AddComponent<RacePanel>();
        // The panel's parts are assigned by hand and have to be in place before InitializePanel,
        // which brings the toggles in line with the profile.
        panel._controlsMenu = panel.SceneObject.AddComponent<UIControlsMenu>();
        panel._controlsButton = Part<ButtonClassic>(panel, "Controls");
        panel._racingLine = Part<ButtonToggle>(panel, "Line");
        panel._ghostName = Part<ButtonToggle>(panel, "Names");
        panel._batterySaving = Part<ButtonToggle>(panel, "Battery");
        panel._kmh = Part<ButtonToggle>(panel, "km/h");
        panel._mph = Part<ButtonToggle>(panel, "mph");
        panel.InitializePanel();
        StepFrames(2);
        Assert.True(panel._kmh.IsOn);
        Assert.False(panel._mph.IsOn);
        Assert.True(panel._racingLine.IsOn);
        // Switching a unit off doesn't choose the other one. The profile keeps KMH until the mph
        // toggle is switched on.
        panel._kmh.IsOn = false;
        Assert.Equal(SpeedUnit.KMH, player.PreferencesProfile.SpeedUnitValue);
        panel._mph.IsOn = true;
        panel._racingLine.IsOn = false;
        panel._ghostName.IsOn = false;
        Assert.Equal(SpeedUnit.MPH, player.PreferencesProfile.SpeedUnitValue);
        Assert.False(player.SettingsProfile.ShowRacingLine);
        Assert.False(player.SettingsProfile.ShowGhostNames);
        panel.TerminatePanel();
        // The settings are kept at the next start, too.
        Assert.False(new KivoSettingsProfile().ShowGhostNames);
        // After TerminatePanel the toggle no longer writes to the profile, so the value stays
        // false although the button is now on.
        panel._racingLine.IsOn = true;
        Assert.False(player.SettingsProfile.ShowRacingLine);
    }

    /// <summary>
    /// The object names given here are the words that the pedal test expects, so renaming an icon
    /// changes its results.
    /// </summary>
    private static UIResumeLogic Make()
    {
        var countdown = new SceneObject("Countdown", typeof(UiRect)).AddComponent<UIResumeLogic>();
        countdown._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        countdown._counter = Part<Label>(countdown, "Number");
        countdown._centerBrakeIcon = Part<Image>(countdown, "centre");
        countdown._leftBrakeIcon = Part<Image>(countdown, "left");
        countdown._acceleratorIcon = Part<Image>(countdown, "accelerator");
        return countdown;
    }

    /// <summary>
    /// This order decides the order of the names in the compared text: centre, left, accelerator.
    /// </summary>
    private static Image[] PedalsOf(UIResumeLogic countdown) =>
        [countdown._centerBrakeIcon!, countdown._leftBrakeIcon!, countdown._acceleratorIcon!];

    /// <summary>
    /// Creates a named child object under the parent and returns its new component, ready to be
    /// assigned to a field.
    /// </summary>
    private static T Part<T>(Component parent, string name)
        where T : Component, new()
    {
        var part = new SceneObject(name, typeof(UiRect));
        part.Transform.SetParent(parent.Transform, keepWorldPlace: false);
        return part.AddComponent<T>();
    }
}
