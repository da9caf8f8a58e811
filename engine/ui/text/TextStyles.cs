namespace Engine;

/// <summary>A name for a run of tags.</summary>
[Storable]
public sealed class TextStyle
{
    [Authored] internal string _name = "";
    [Authored] internal string _tags = "";

    public TextStyle()
    {
    }

    public TextStyle(string name, string tags) => (_name, _tags) = (name, tags);

    public string Name => _name;

    /// <summary>Opening tags only, as in "&lt;b&gt;&lt;size=120%&gt;".</summary>
    public string Tags => _tags;
}

/// <summary>The styles that texts can name in their tags.</summary>
public sealed class TextStyles : DataAsset
{
    [Authored] internal List<TextStyle> _styles = [];

    public static TextStyles? Standard { get; set; }

    public TextStyle? Find(ReadOnlySpan<char> name)
    {
        foreach (TextStyle style in _styles)
            if (name.Equals(style.Name, StringComparison.OrdinalIgnoreCase)) return style;
        return null;
    }
}
