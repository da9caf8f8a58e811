/// <summary>Sprites by key, shared by several screens.</summary>
public sealed class SpriteDictionaryData : DataAsset
{
    [Authored]
    internal SpriteDictionary _spriteDictionary = new();

    public SpriteDictionary SpriteDictionary => _spriteDictionary;
}
