namespace Engine;

/// <summary>A part of a texture, with a pivot, for UI and signs.</summary>
public sealed class Sprite : EngineObject
{
    [Authored] internal Texture _texture = Texture.White;
    [Authored] internal Rect _rect;
    [Authored] internal Vector2 _pivot;
    [Authored] internal float _pixelsPerUnit = 100f;

    public Sprite(Texture texture, Rect rect, Vector2 pivot, float pixelsPerUnit = 100f)
    {
        (_texture, _rect, _pivot, _pixelsPerUnit) = (texture, rect, pivot, pixelsPerUnit);
        Name = texture.Name;
    }

    private Sprite()
    {
    }

    public Texture Texture => _texture;

    /// <summary>In pixels, from the bottom left of the texture.</summary>
    public Rect Rect => _rect;

    /// <summary>From 0 to 1 within the rectangle.</summary>
    public Vector2 Pivot => _pivot;
    public float PixelsPerUnit => _pixelsPerUnit;
}
