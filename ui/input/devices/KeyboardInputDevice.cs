namespace Zorvik.Inputs;

/// <summary>The keyboard, together with the mouse. Any key or click counts as use.</summary>
public sealed class KeyboardInputDevice : EngineInputDevice
{
    /// <summary>The keyboard comes after all gamepads, even while it replaces a lost gamepad and has its id.</summary>
    public override float SortOrder => Slot;

    /// <summary>Whether a player uses the keyboard instead of a lost gamepad. The keyboard then has the gamepad's id.</summary>
    internal bool IsReplacement => JoystickId != Slot;

    public override void Update(ulong updateTick, float deltaTime)
    {
        ControlKeys.Update();
        base.Update(updateTick, deltaTime);
        if (Keyboard.WasAnyPressed || Mouse.WasPressed(Mouse.Left) || Mouse.WasPressed(Mouse.Right))
            RequestActivation();
    }

    protected override VibrationControl? CreateVibrationControl() => null;

    private protected override bool HasControlAt(float least) => base.HasControlAt(least) || InputManager.AnyKeyIsPressed;
}
