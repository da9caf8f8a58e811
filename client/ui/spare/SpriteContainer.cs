/// <summary>A picture and what it is called.</summary>
[Storable]
public sealed class SpriteContainer
{
    [Authored] internal string _key = "";
    [Authored] internal Sprite? _value;

    public string Key { get => _key; set => _key = value; }
    public Sprite? Value { get => _value; set => _value = value; }
}
