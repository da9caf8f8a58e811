namespace Zorvik.Inputs;

/// <summary>The keyboard with the mouse beside it. Any key or click means that the player uses them.</summary>
public sealed class KeyboardInputDevice : EngineInputDevice
{
    /// <summary>Behind every gamepad, also with a player's number.</summary>
    public override float SortOrder => Slot;

    /// <summary>They have the number of a gamepad that was lost.</summary>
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
