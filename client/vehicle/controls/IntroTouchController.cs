using Zorvik.Inputs;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Inputs;

/// <summary>
/// Controls the player's car before the start, with the throttle fully open. The player only controls the clutch, which `UIKivoStartMiniGame` sets.
/// </summary>
public sealed class IntroTouchController : ITouchController
{
    /// <summary>The controls with which the player drives afterwards.</summary>
    public TouchController? OwnControls { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        HasManualAcceleration = false;
        HasManualBrake = true;
        EnginePedalPosition = 1f;
        BrakingControlPedalPosition = 0f;
        HandBrakePosition = 0f;
    }

    /// <summary>Returns the player's own type of gearbox. Otherwise, a car with manual gears would shift back into neutral on the grid.</summary>
    public override GearBoxType GetGearBoxType() => OwnControls?.GetGearBoxType() ?? GearBoxType;

    public override void OnTouch(TouchData touch)
    {
        base.OnTouch(touch);
        if (touch.Phase is TouchPhase.Began || touch.IsOver)
        {
            EnginePedalPosition = 1f;
            _showControlEvent.Alive?.Invoke(Control.Accelerator, !touch.IsOver);
        }
        else if (!touch.IsHeld)
        {
            Log.Error($"Unknown touch phase {touch.Phase}");
            return;
        }
        if (!touch.IsOver)
            _updateControlPositionEvent.Alive?.Invoke(Control.Accelerator, touch.Position);
    }

    protected override void OnFrame() => OwnControls?.TryChangeGearBoxMode();

    protected override void OnDisable()
    {
        if (_showControlEvent.Alive is not { } handlers)
            return;
        for (Control control = Control.Accelerator; control < Control.Count; control++)
            handlers(control, false);
    }
}
