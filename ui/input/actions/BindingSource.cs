namespace Zorvik.Inputs;

public enum BindingSourceType
{
    None = 0,
    DeviceBindingSource = 1,
    KeyBindingSource = 2,
}

/// <summary>Binds an action to something that the player can press or move. Belongs to one action at a time.</summary>
public abstract class BindingSource
{
    public PlayerAction? BoundTo { get; internal set; }

    public abstract BindingSourceType BindingSourceType { get; }

    /// <summary>Whether the action's device supports this binding. Always true for keys, and for controls that every gamepad has.</summary>
    public abstract bool IsValid { get; }

    public abstract float GetValue(InputDevice? inputDevice);

    public virtual bool GetState(InputDevice? inputDevice) => Utility.IsNotZero(GetValue(inputDevice));

    // Bindings are equal if they read the same input.
    public abstract override bool Equals(object? obj);
    public abstract override int GetHashCode();
}

/// <summary>A control of a device.</summary>
public sealed class DeviceBindingSource(InputControlType control) : BindingSource
{
    public InputControlType Control { get; } = control;
    public override BindingSourceType BindingSourceType => BindingSourceType.DeviceBindingSource;

    public override bool IsValid
    {
        get
        {
            if (BoundTo?.Device is { } device)
                return device.HasControl(Control) || Utility.TargetIsStandard(Control);
            Logger.LogError(nameof(DeviceBindingSource), "Cannot query property 'IsValid' for unbound BindingSource.");
            return false;
        }
    }

    public override float GetValue(InputDevice? inputDevice) => inputDevice?.GetControl(Control).Value ?? 0f;

    public override bool Equals(object? obj) => obj is DeviceBindingSource other && other.Control == Control;

    public override int GetHashCode() => (int)Control;
}

/// <summary>A key, or several keys that are held together. The value is 0 for all devices except the keyboard.</summary>
public sealed class KeyBindingSource(params Key[] keys) : BindingSource
{
    public IReadOnlyList<Key> Keys => keys;
    public override BindingSourceType BindingSourceType => BindingSourceType.KeyBindingSource;
    public override bool IsValid => true;

    public override float GetValue(InputDevice? inputDevice)
    {
        if (inputDevice is not KeyboardInputDevice { IsAttached: true })
            return 0f;
        foreach (Key key in keys)
            if (!ControlKeys.IsHeld(key))
                return 0f;
        return 1f;
    }

    public override bool Equals(object? obj) => obj is KeyBindingSource other && keys.AsSpan().SequenceEqual(other.Keys.ToArray());

    public override int GetHashCode() => keys.Length > 0 ? (int)keys[0] : 0;
}
