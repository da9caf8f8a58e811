/// <summary>Unused settings for the glow of selectable objects.</summary>
public sealed class FocusableGlowSettings : DataAsset
{
    public const string GlowSettingsFilename = "GlowSettings";

    [Authored]
    internal float _shopPrintGlowFrequency = 1.2f; // Stored; nothing reads it.

    [Authored]
    internal float _shopPrintGlowMinReflective; // Stored; nothing reads it.

    [Authored]
    internal float _shopPrintGlowMaxReflective = 1f; // Stored; nothing reads it.

    private static FocusableGlowSettings? _glowSettings;

    static FocusableGlowSettings() => GameLoop.Ended += static () => _glowSettings = null;

    public static FocusableGlowSettings? GlowSettings
    {
        get
        {
            if (_glowSettings == null)
                _glowSettings = Resources.Load<FocusableGlowSettings>(GlowSettingsFilename);
            return _glowSettings;
        }
    }

    public float ShopPrintGlowFrequency
    {
        get => _shopPrintGlowFrequency;
        set => _shopPrintGlowFrequency = value;
    }

    public float ShopPrintGlowMinReflective
    {
        get => _shopPrintGlowMinReflective;
        set => _shopPrintGlowMinReflective = value;
    }

    public float ShopPrintGlowMaxReflective
    {
        get => _shopPrintGlowMaxReflective;
        set => _shopPrintGlowMaxReflective = value;
    }
}
