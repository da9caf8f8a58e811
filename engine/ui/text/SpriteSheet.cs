namespace Engine;

/// <summary>Small pictures that texts show between their letters, by number. All lie on one texture.</summary>
public sealed class SpriteSheet : DataAsset
{
    [Authored] internal List<Sprite?> _sprites = [];

    /// <summary>The sheet that every rich text reads.</summary>
    public static SpriteSheet? Standard { get; set; }

    public IReadOnlyList<Sprite?> Sprites => _sprites;

    public Sprite? Find(int number) => (uint)number < (uint)_sprites.Count ? _sprites[number] : null;
}
