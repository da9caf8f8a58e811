namespace Engine;

/// <summary>A typeface by family, weight and slant. Missing characters come from the system's other fonts.</summary>
public sealed class Font : DataAsset
{
    [Authored]
    internal string _families = Fonts.StandardFamilies;

    /// <summary>From 100 (thin) to 900 (black).</summary>
    [Authored]
    internal int _weight = 400;

    [Authored]
    internal bool _isSlanted;

    [Authored]
    internal float _letterSpacing;

    [Authored]
    internal bool _hasEqualDigits;

    private static Font? _standard;

    private FontFace? _face;
    private FontFace? _boldFace;

    /// <summary>The default font of texts.</summary>
    public static Font Standard
    {
        get => _standard != null ? _standard : _standard = Make(Fonts.StandardFamilies, 400);
        set => _standard = value;
    }

    /// <summary>Additional space between letters, as a fraction of the font size.</summary>
    public float LetterSpacing => _letterSpacing;

    /// <summary>Whether all digits have the same width, so that changing numbers don't jitter.</summary>
    public bool HasEqualDigits => _hasEqualDigits;

    internal FontFace Face => _face ??= Fonts.Find(_families, _weight, _isSlanted);
    internal FontFace BoldFace => _boldFace ??= Fonts.Find(_families, Math.Min(900, Math.Max(700, _weight + 200)), _isSlanted);

    /// <summary>Creates a font. Families are separated by commas and tried in order.</summary>
    public static Font Make(string families, int weight, bool slanted = false, float letterSpacing = 0f, bool equalDigits = false)
    {
        var font = Create<Font>();
        font.Name = $"{families.Split(',')[0]} {weight}{(slanted ? " slanted" : "")}";
        font._families = families;
        font._weight = weight;
        font._isSlanted = slanted;
        font._letterSpacing = letterSpacing;
        font._hasEqualDigits = equalDigits;
        return font;
    }
}
