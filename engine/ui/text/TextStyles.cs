namespace Engine;

/// <summary>A named sequence of tags.</summary>
[Storable]
public sealed class TextStyle
{
    [Authored]
    internal string _name = "";

    [Authored]
    internal string _tags = "";

    public TextStyle() { }

    public TextStyle(string name, string tags) => (_name, _tags) = (name, tags);

    public string Name => _name;

    /// <summary>Opening tags only, such as "&lt;b&gt;&lt;size=120%&gt;".</summary>
    public string Tags => _tags;
}

/// <summary>The styles that texts can use in their tags.</summary>
public sealed class TextStyles : DataAsset
{
    /// <summary>Path of the standard styles in the built-in resources.</summary>
    public const string ResourcePath = "Ui/TextStyles";

    [Authored]
    internal List<TextStyle> _styles = [];

    private static TextStyles? _standard;
    private static bool _wasSearched;

    static TextStyles() =>
        GameLoop.Ended += static () =>
        {
            _standard = null;
            _wasSearched = false;
        };

    /// <summary>The styles used by all rich texts: the built-in ones unless others are set.</summary>
    public static TextStyles? Standard
    {
        get
        {
            if (_standard != null || _wasSearched)
                return _standard;
            _wasSearched = true;
            return _standard = Resources.Load<TextStyles>(ResourcePath);
        }
        set => _standard = value;
    }

    public TextStyle? Find(ReadOnlySpan<char> name)
    {
        foreach (TextStyle style in _styles)
            if (name.Equals(style.Name, StringComparison.OrdinalIgnoreCase))
                return style;
        return null;
    }
}
