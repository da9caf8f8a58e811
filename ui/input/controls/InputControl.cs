namespace Zorvik.Inputs;

/// <summary>A control of a device: a button, a trigger or one direction of a stick.</summary>
public sealed class InputControl(string handle, InputControlType target) : InputControlBase
{
    /// <summary>Used for every control that a device lacks.</summary>
    public static readonly InputControl Null = new("None", InputControlType.None);

    private ulong _zeroTick;

    /// <summary>The control's name, for example "Left Bumper".</summary>
    public string Handle { get; } = handle;
    public InputControlType Target { get; } = target;
    public bool IsButton { get; } = Utility.TargetIsButton(target);
    public bool IsAnalog => !IsButton;
    public bool IsStandard => Utility.TargetIsStandard(Target);

    public bool IsUsed => IsButton ? WasRepeated || IsDoubleClickHolding || WasClick || IsPressed || LastState : Value != 0f;

    /// <summary>Whether the control hasn't moved since it was created, or since <see cref="SetZeroTick"/>.</summary>
    public bool IsOnZeroTick => UpdateTick == _zeroTick;

    public void SetZeroTick() => _zeroTick = UpdateTick;
}
