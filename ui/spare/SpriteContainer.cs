/// <summary>A sprite and its key.</summary>
[Storable]
public sealed class SpriteContainer
{
    [Authored]
    internal string _key = "";

    /// <summary>
    /// Marked as required, but the type still allows null, so users of Value must handle it.
    /// </summary>
    [Authored(isOptional: false)]
    internal Sprite? _value;

    public string Key
    {
        get => _key;
        set => _key = value;
    }

    public Sprite? Value
    {
        get => _value;
        set => _value = value;
    }
}
