namespace Zorvik.UI;

/// <summary>Unused settings for controls that grow and tilt while they are selected.</summary>
public sealed class SelectableExpanderSettings : DataAsset
{
    public static readonly string SelectableExpanderSettingsFilename = "SelectableExpanderSettings";
    public static readonly string DaridIconExpanderSettingsFilename = "DaridIconExpanderSettings";

    private static SelectableExpanderSettings? _global;
    private static SelectableExpanderSettings? _daridIcons;

    [Authored]
    internal float _unitsAddedToSize; // Stored; nothing reads it.

    [Authored]
    internal float _zOffset = 10f; // Stored; nothing reads it.

    [Authored]
    internal float _expandSpeed = 5f; // Stored; nothing reads it.

    // In degrees.
    [Authored]
    internal float _maxPitchRotation = 5f; // Stored; nothing reads it.

    // In degrees.
    [Authored]
    internal float _maxYawRotation = 8f; // Stored; nothing reads it.

    [Authored]
    internal float _expandRatioWhenPressed = 0.6f; // Stored; nothing reads it.

    static SelectableExpanderSettings() =>
        GameLoop.Ended += static () =>
        {
            _global = null;
            _daridIcons = null;
        };

    public static SelectableExpanderSettings? GlobalSettings =>
        _global ??= Resources.Load<SelectableExpanderSettings>(SelectableExpanderSettingsFilename);

    /// <summary>The settings for the icons of the map.</summary>
    public static SelectableExpanderSettings? DaridIconSettings =>
        _daridIcons ??= Resources.Load<SelectableExpanderSettings>(DaridIconExpanderSettingsFilename);

    public float UnitsAddedToSize
    {
        get => _unitsAddedToSize;
        set => _unitsAddedToSize = value;
    }

    public float ZOffset
    {
        get => _zOffset;
        set => _zOffset = value;
    }

    public float ExpandSpeed
    {
        get => _expandSpeed;
        set => _expandSpeed = value;
    }

    public float MaxPitchRotation
    {
        get => _maxPitchRotation;
        set => _maxPitchRotation = value;
    }

    public float MaxYawRotation
    {
        get => _maxYawRotation;
        set => _maxYawRotation = value;
    }

    public float ExpandRatioWhenPressed
    {
        get => _expandRatioWhenPressed;
        set => _expandRatioWhenPressed = value;
    }
}
