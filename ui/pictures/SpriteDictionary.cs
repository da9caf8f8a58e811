/// <summary>Sprites by key.</summary>
[Storable]
public sealed class SpriteDictionary
{
    [Authored]
    internal List<SpriteContainer> _sprites = [];

    [Storable]
    public sealed class SpriteContainer
    {
        [Authored]
        internal string _key = "";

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

    public Sprite? GetSpriteByKey(string key) => _sprites.Find(entry => entry.Key == key)?.Value;
}
