namespace Engine;

/// <summary>The position from which the player hears. If several listeners are enabled, the one that was enabled last is used.</summary>
public sealed class SoundListener : Component
{
    private static readonly List<SoundListener> _enabled = [];

    /// <summary>The listener in use. Setting it selects one of the enabled ones.</summary>
    public static SoundListener? Active
    {
        get => _enabled.Count == 0 ? null : _enabled[^1];
        set
        {
            if (value is null || !_enabled.Remove(value))
                return;
            _enabled.Add(value);
        }
    }

    protected override void OnEnable() => _enabled.Add(this);

    protected override void OnDisable() => _enabled.Remove(this);

    internal static void Clear() => _enabled.Clear();
}
