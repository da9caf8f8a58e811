namespace Engine;

/// <summary>Small pictures that texts show between their letters, by number. All lie on one texture.</summary>
public sealed class SpriteSheet : DataAsset
{
    /// <summary>Where the standard sheet lies among the built-in resources.</summary>
    public const string ResourcePath = "Ui/TextPictures";

    [Authored(Optional = true)] internal List<Sprite?> _sprites = [];

    /// <summary>How much higher than the others each picture stands, as a part of the font size. Those behind the last have none.</summary>
    [Authored(Optional = true)] internal float[] _lifts = [];

    private static SpriteSheet? _standard;
    private static bool _wasSought;

    static SpriteSheet() => GameLoop.Ended += static () => (_standard, _wasSought) = (null, false);

    /// <summary>The sheet that every rich text reads: the one that ships, unless somebody sets another.</summary>
    public static SpriteSheet? Standard
    {
        get
        {
            if (_standard != null || _wasSought) return _standard;
            _wasSought = true;
            return _standard = Resources.Load<SpriteSheet>(ResourcePath);
        }
        set => _standard = value;
    }

    public IReadOnlyList<Sprite?> Sprites => _sprites;

    public Sprite? Find(int number) => (uint)number < (uint)_sprites.Count ? _sprites[number] : null;

    public float LiftOf(int number) => (uint)number < (uint)_lifts.Length ? _lifts[number] : 0f;
}
