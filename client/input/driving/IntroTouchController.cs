using Zorvik.Inputs;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Inputs;

/// <summary>
/// Drives the player's car while he waits for the start: the throttle is down, only the clutch is his. The display shows where his finger is.
/// </summary>
public sealed class IntroTouchController : ITouchController
{
    /// <summary>The controls with which the player drives afterwards.</summary>
    public TouchController? OwnControls { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        (HasManualAcceleration, HasManualBrake) = (false, true);
        (EnginePedalPosition, BrakingControlPedalPosition, HandBrakePosition) = (1f, 0f, 0f);
    }

    /// <summary>An automatic gearbox would take the first gear out again.</summary>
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
        if (!touch.IsOver) _updateControlPositionEvent.Alive?.Invoke(Control.Accelerator, touch.Position);
    }

    protected override void OnFrame() => OwnControls?.TryChangeGearBoxMode();

    protected override void OnDisable()
    {
        if (_showControlEvent.Alive is not { } told) return;
        for (Control control = Control.Accelerator; control < Control.Count; control++) told(control, false);
    }
}
