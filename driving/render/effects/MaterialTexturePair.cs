namespace Zorvik.Racing.Rendering;

/// <summary>The textures that a car's tyres get from driving on a surface.</summary>
[Storable]
public sealed class MaterialTexturePair
{
    /// <summary>The name of the surface's material.</summary>
    [Authored]
    internal string _material = "";

    [Authored]
    internal Texture? _texture;

    [Authored]
    internal Texture? _bumpMap;

    public string Material
    {
        get => _material;
        set => _material = value;
    }

    public Texture? Texture
    {
        get => _texture;
        set => _texture = value;
    }

    public Texture? BumpMap
    {
        get => _bumpMap;
        set => _bumpMap = value;
    }
}
