/*
 * Checks how player actions get their values from device controls, and how a car's bindings are
 * chosen by controller style and gearbox. The first three tests share one device and one menu
 * action set, both driven by Play, which reports the controls, commits the device and then updates
 * the set, all with the same tick. The last test builds its own pad, binding sheets and rules. It
 * calls the creator directly and needs no ticks.
 */
using Zorvik.Inputs;
using Zorvik.Vehicle;
using static Zorvik.Inputs.BindingRuleInputStyleTransmission;
using static Zorvik.Inputs.InputControlType;

namespace Zorvik.Tests.Input;

public sealed class PlayerActionTests : GameTest
{
    /// <summary>
    /// An eighth of a second is exact in binary, so hold times add up without rounding and can be
    /// compared exactly.
    /// </summary>
    private const float Step = 0.125f;

    private readonly InputDevice _device = new("pad", "pad");
    private readonly StandaloneActionSet _menu;
    private ulong _tick;

    public PlayerActionTests()
    {
        // Play can only report controls added here. Submit gets two of them, so that a test can
        // tell which one gives the value.
        InputControlType[] controls = [Action1, RightTrigger, LeftStickUp, LeftTrigger];
        foreach (InputControlType control in controls)
            _device.AddControl(control, "");
        var bindings = DataAsset.Create<StandaloneActionSetBindings>();
        bindings._submit = [Action1, RightTrigger];
        bindings._primaryUp = [LeftStickUp];
        bindings._zoomOut = [LeftTrigger];
        // The 0.5 and 2 are the seconds needed for a hold and for a long hold.
        _menu = StandaloneActionSet.CreateActionSet(bindings, 0.5f, 2f, _device);
    }

    [Fact]
    public void ActionTakesValueOfStrongestControl()
    {
        Play((RightTrigger, 0.4f), (LeftStickUp, 1f), (LeftTrigger, 0.5f));
        // Action1 reports 0 in the same tick, so the trigger's 0.4 wins. Zooming out counts as
        // negative, which turns 0.5 into -0.5.
        Assert.Equal(0.4f, _menu.submit.Value);
        Assert.Equal(-0.5f, _menu.zoom.Value);
        Assert.Equal(Vector2.Up, _menu.move.Value);
        Assert.True(_menu.submit.WasPressed && _menu.move.Up.WasPressed);
        _menu.Enabled = false;
        Play((RightTrigger, 0.4f));
        // A disabled set gives 0 although the trigger is still at 0.4.
        Assert.Equal(0f, _menu.submit.Value);
        Assert.Same(_menu.zoom, _menu.GetPlayerAction((int)InputActionType.Zoom));
        // This follows the order in the binding list, not what was pressed: only the trigger was
        // used here.
        Assert.Equal(Action1, _menu.submit.FirstInputControlType);
        Assert.Equal(LeftStickUp, _menu.move.AllInputControlsType.Single());
    }

    [Fact]
    public void HoldRequiresFullyPressedButton()
    {
        Play((RightTrigger, 0.9f));
        // Even 0.9 does not start the hold.
        Assert.Equal(0f, _menu.submitHold.Value);
        Play();
        var completed = new List<bool>();
        for (int i = 0; i < 5; i++)
        {
            Play((Action1, 1f));
            // One tick of 0.125 s is a quarter of the 0.5 s hold, hence 0.25. The fourth tick
            // completes it, and JustCompleteHold is true for that tick only. After five ticks,
            // 0.625 s, the long hold of 2 s is still incomplete.
            if (i == 0)
                Assert.Equal(0.25f, _menu.submitHold.Value);
            completed.Add(_menu.submitHold.JustCompleteHold);
        }
        Assert.Equal([false, false, false, true, false], completed);
        Assert.False(_menu.submitLongHold.IsHold);
        Play();
        Assert.True(_menu.submitHold.WasHold && !_menu.submitLongHold.WasHold);
    }

    [Fact]
    public void ActionTriggeredByCodeLastsOneTick()
    {
        Play();
        // The values are set between two ticks, show up in the next Play and are gone in the one
        // after it.
        _menu.interact.TriggerWithValue(1f);
        _menu.move.TriggerWithValue(0f, -1f);
        Play();
        Assert.True(_menu.interact.WasPressed && _menu.move.Down.IsPressed);
        Play();
        Assert.False(_menu.interact.IsPressed || _menu.move.IsPressed);

        var binding = new DeviceBindingSource(Action1);
        _menu.pause.AddDefaultBinding(binding);
        // A binding object can belong to one action only, so adding it to a second one throws.
        Assert.Throws<ZorvikInputException>(() => _menu.menu.AddDefaultBinding(binding));
    }

    [Fact]
    public void FirstMatchingRuleSelectsTheCarsControlBindings()
    {
        // Each sheet has a different tilt control, so the sheet behind an action set can be
        // recognised by that control.
        CarControllerActionSetBindings usual = Sheet(Action4);
        CarControllerActionSetBindings any = Sheet(Action3);
        CarControllerActionSetBindings automatic = Sheet(Action2);
        var creator = new SceneObject("race").AddComponent<CarControllerActionSetCreator>();
        creator.DefaultBinding = usual;
        // The order matters. The first rule fits every gearbox but is passed over, as its bindings
        // are not for a car. The rule for All comes before the one for SemiAuto, so a
        // semi-automatic gearbox gets "any" and the last rule is never reached.
        creator.BindingsRules =
        [
            Rule(DataAsset.Create<StandaloneActionSetBindings>(), TransmissionType.All),
            Rule(automatic, TransmissionType.Auto),
            Rule(any, TransmissionType.All),
            Rule(usual, TransmissionType.SemiAuto),
        ];
        var pad = new EngineInputDevice();
        pad.Setup(new XboxOneWinProfile(), 1, "pad");
        Assert.Equal(
            [automatic, any, any],
            new[] { GearBoxType.Automatic, GearBoxType.Manual, GearBoxType.SemiAutomatic }.Select(gearBox =>
                creator.FindWantedBinding(pad, gearBox)
            )
        );
        // No rule fits this device's style, so the default binding is returned.
        Assert.Same(usual, creator.FindWantedBinding(_device, GearBoxType.Automatic));

        CarControllerActionSet first = CarControllerActionSetCreator.CreateCarActionSet(pad, null, GearBoxType.Automatic)!;
        Assert.True(first.Enabled);
        first.Enabled = false;
        // The new set takes over Enabled from the one it replaces, so controls that were switched
        // off stay off when the gearbox changes.
        CarControllerActionSet second = CarControllerActionSetCreator.CreateCarActionSet(pad, first, GearBoxType.Manual)!;
        Assert.False(second.Enabled);
        Assert.Equal(Action3, second.steerTiltLeft.FirstInputControlType);
        // With the null device, the previous set is kept instead of a new one being built.
        Assert.Same(second, CarControllerActionSetCreator.CreateCarActionSet(InputDevice.Null, second, GearBoxType.Manual));
    }

    private static CarControllerActionSetBindings Sheet(InputControlType tilt)
    {
        var sheet = DataAsset.Create<CarControllerActionSetBindings>();
        sheet._tiltLeft = [tilt];
        return sheet;
    }

    private static BindingRuleInputStyleTransmission Rule(ActionSetBindings binding, TransmissionType transmission) =>
        new()
        {
            Binding = binding,
            Transmission = transmission,
            DeviceInputStyle = [InputStyle.XBoxOne],
        };

    /// <summary>
    /// Runs one tick, and without arguments it releases all controls. The values must be reported
    /// before Commit, and the menu is updated last so that it reads this tick's state.
    /// </summary>
    private void Play(params (InputControlType Control, float Value)[] pressed)
    {
        _tick++;
        foreach ((InputControlType control, float value) in pressed)
            _device.UpdateWithValue(control, value, _tick, Step);
        // Report 0 for all controls. This doesn't change pressed controls, because the strongest value of a tick counts.
        foreach (InputControl? control in _device.Controls)
            control?.UpdateWithValue(0f, _tick, Step);
        _device.Commit(_tick, Step);
        _menu.Update(_tick, Step);
    }
}
