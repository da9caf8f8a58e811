namespace Engine;

/// <summary>Inline pictures of texts, by number. All of them share one texture.</summary>
public sealed class SpriteSheet : DataAsset
{
    /// <summary>Path of the standard sheet in the built-in resources.</summary>
    public const string ResourcePath = "Ui/TextPictures";

    [Authored(isOptional: true)]
    internal List<Sprite?> _sprites = [];

    /// <summary>Additional vertical offset of each picture, as a fraction of the font size. Missing values count as 0.</summary>
    [Authored]
    internal float[] _lifts = [];

    private static SpriteSheet? _standard;
    private static bool _wasSearched;

    static SpriteSheet() =>
        GameLoop.Ended += static () =>
        {
            _standard = null;
            _wasSearched = false;
        };

    /// <summary>The sheet used by all rich texts: the built-in one unless another is set.</summary>
    public static SpriteSheet? Standard
    {
        get
        {
            if (_standard != null || _wasSearched)
                return _standard;
            _wasSearched = true;
            return _standard = Resources.Load<SpriteSheet>(ResourcePath);
        }
        set => _standard = value;
    }

    public IReadOnlyList<Sprite?> Sprites => _sprites;

    public Sprite? Find(int number) => (uint)number < (uint)_sprites.Count ? _sprites[number] : null;

    public float GetBaselineOffset(int number) => (uint)number < (uint)_lifts.Length ? _lifts[number] : 0f;
}
