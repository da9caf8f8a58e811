namespace Engine;

/// <summary>A typeface by name, weight and slant. What it lacks comes from the system's other fonts.</summary>
public sealed class Font : DataAsset
{
    [Authored] internal string _families = Fonts.StandardFamilies;

    /// <summary>How bold the font is, from 100, thin, to 900, black.</summary>
    [Authored] internal int _weight = 400;
    [Authored] internal bool _isSlanted;
    [Authored] internal float _letterSpacing;
    [Authored] internal bool _hasEqualDigits;

    private static Font? _standard;

    private FontFace? _face, _boldFace;

    /// <summary>The font of texts without one of their own.</summary>
    public static Font Standard
    {
        get => _standard != null ? _standard : _standard = Make(Fonts.StandardFamilies, 400);
        set => _standard = value;
    }

    /// <summary>The room that is added between letters, as a part of the font size.</summary>
    public float LetterSpacing => _letterSpacing;

    /// <summary>All digits take the same width, so that running numbers stand still.</summary>
    public bool HasEqualDigits => _hasEqualDigits;

    internal FontFace Face => _face ??= Fonts.Find(_families, _weight, _isSlanted);
    internal FontFace BoldFace => _boldFace ??= Fonts.Find(_families, Math.Min(900, Math.Max(700, _weight + 200)), _isSlanted);

    /// <summary>Families are tried in order, separated by commas.</summary>
    public static Font Make(string families, int weight, bool slanted = false, float letterSpacing = 0f, bool equalDigits = false)
    {
        var font = Create<Font>();
        font.Name = $"{families.Split(',')[0]} {weight}{(slanted ? " slanted" : "")}";
        (font._families, font._weight, font._isSlanted, font._letterSpacing, font._hasEqualDigits) =
            (families, weight, slanted, letterSpacing, equalDigits);
        return font;
    }
}
