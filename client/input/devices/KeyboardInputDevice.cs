namespace Zorvik.Inputs;

/// <summary>The keyboard, together with the mouse. Any key or click counts as use.</summary>
public sealed class KeyboardInputDevice : EngineInputDevice
{
    /// <summary>Higher than any gamepad's, even if the keyboard has the id of a gamepad.</summary>
    public override float SortOrder => Slot;

    /// <summary>Whether the keyboard has the id of a gamepad that was lost.</summary>
    internal bool IsReplacement => JoystickId != Slot;

    internal override bool IsPressed => base.IsPressed || InputManager.AnyKeyIsPressed;

    public override void Update(ulong updateTick, float deltaTime)
    {
        ControlKeys.Update();
        base.Update(updateTick, deltaTime);
        if (Keyboard.WasAnyPressed || Mouse.WasPressed(Mouse.Left) || Mouse.WasPressed(Mouse.Right)) RequestActivation();
    }

    protected override VibrationControl? CreateVibrationControl() => null;
}
