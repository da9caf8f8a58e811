using SkiaSharp;

namespace Engine;

/// <summary>Finds typefaces by family, and replacements for characters that a typeface lacks.</summary>
public static class Fonts
{
    public const string StandardFamilies = "Inter";

    private static readonly Dictionary<(string, int, bool), FontFace> _byName = [];
    private static readonly Dictionary<(int CodePoint, int Weight, bool Slanted), FontFace> _substitutes = [];
    private static readonly List<FontFace> _faces = [];

    /// <summary>Typefaces that come with a packed game, for players who haven't installed them.</summary>
    private static readonly SKTypeface[] _packed =
        Path.Combine(AppContext.BaseDirectory, "fonts") is var folder && Directory.Exists(folder)
            ? [.. Directory.GetFiles(folder).Select(static file => SKTypeface.FromFile(file))]
            : [];

    // These languages draw the same characters differently, so each needs its own font.
    private static readonly Dictionary<string, string> _familyOfLanguage = new()
    {
        ["ja"] = "Noto Sans CJK JP",
        ["ko"] = "Noto Sans CJK KR",
        ["zh"] = "Noto Sans CJK SC",
        ["zh-Hant"] = "Noto Sans CJK TC",
    };

    private static string _language = "ja";

    /// <summary>The language that determines the form of Chinese characters: "ja", "ko", "zh" or "zh-Hant".</summary>
    public static string Language
    {
        get => _language;
        set
        {
            if (_language == value)
                return;
            _language = value;
            _substitutes.Clear();
            TextGraphic.RefreshAll();
        }
    }

    /// <summary>Whether there is no typeface at all, so that no text could be seen.</summary>
    public static bool AreMissing => _packed.Length + SKFontManager.Default.FontFamilyCount == 0;

    /// <summary>Returns the typeface of a family, or <c>null</c> if the family isn't installed.</summary>
    public static SKTypeface? Match(string family, int weight, bool slanted) =>
        Array.Find(_packed, face => face.FamilyName == family && face.FontWeight == weight && face.IsItalic == slanted)
        ?? SKFontManager.Default.MatchFamily(family, StyleOf(weight, slanted));

    /// <summary>Returns the system's default typeface. Requested by name, because Windows ignores weight and slant otherwise.</summary>
    public static SKTypeface GetDefaultTypeface(int weight, bool slanted) =>
        Match(SKTypeface.Default.FamilyName, weight, slanted) ?? SKTypeface.Default;

    /// <summary>Reads the system's list of typefaces in advance, because that takes a while.</summary>
    internal static void Load() => Match(StandardFamilies, 400, slanted: false);

    internal static FontFace Find(string families, int weight, bool slanted)
    {
        if (_byName.TryGetValue((families, weight, slanted), out FontFace? cached))
            return cached;
        SKTypeface? typeface = null;
        foreach (Range part in families.AsSpan().Split(','))
        {
            typeface = Match(families.AsSpan(part).Trim().ToString(), weight, slanted);
            if (typeface is not null)
                break;
        }
        if (typeface is null)
        {
            Log.Warning($"Fonts: none of \"{families}\" is installed; the system's default font is used");
            typeface = GetDefaultTypeface(weight, slanted);
        }
        return _byName[(families, weight, slanted)] = FaceOf(typeface, weight, slanted);
    }

    /// <summary>Returns a face that has the character, or the given one if none does.</summary>
    internal static FontFace FindFor(int codePoint, FontFace face)
    {
        (int, int, bool) key = (codePoint, face.Weight, face.IsSlanted);
        if (_substitutes.TryGetValue(key, out FontFace? cached))
            return cached;
        SKTypeface? typeface = _familyOfLanguage.TryGetValue(_language, out string? family)
            ? Match(family, face.Weight, face.IsSlanted)
            : null;
        FontFace? found = typeface is null ? null : FaceOf(typeface, face.Weight, face.IsSlanted);
        if (found is null || found.GetGlyph(codePoint).Id == 0)
        {
            typeface = SKFontManager.Default.MatchCharacter(null, StyleOf(face.Weight, face.IsSlanted), [_language], codePoint);
            found = typeface is null ? face : FaceOf(typeface, face.Weight, face.IsSlanted);
        }
        return _substitutes[key] = found;
    }

    private static SKFontStyle StyleOf(int weight, bool slanted) =>
        new(weight, (int)SKFontStyleWidth.Normal, slanted ? SKFontStyleSlant.Italic : SKFontStyleSlant.Upright);

    /// <summary>Returns the cached face for a typeface, or creates it.</summary>
    private static FontFace FaceOf(SKTypeface typeface, int weight, bool slanted)
    {
        foreach (FontFace face in _faces)
            if (face.IsSame(typeface, weight, slanted))
                return face;
        var made = new FontFace(typeface, weight, slanted, _faces.Count);
        _faces.Add(made);
        return made;
    }
}
