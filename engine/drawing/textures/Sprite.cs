namespace Engine;

/// <summary>A part of a texture, for UI.</summary>
public sealed class Sprite : EngineObject
{
    [Authored]
    internal Texture _texture = Texture.White;

    [Authored]
    internal Rect _rect;

    /// <summary>Stored; nothing reads it.</summary>
    [Authored]
    internal Vector2 _pivot;

    [Authored]
    internal float _pixelsPerUnit = 100f;

    [Authored]
    internal Vector4 _border;

    public Sprite(Texture texture, Rect rect, Vector2 pivot, float pixelsPerUnit = 100f, Vector4 border = default)
    {
        _texture = texture;
        _rect = rect;
        _pivot = pivot;
        _pixelsPerUnit = pixelsPerUnit;
        _border = border;
        Name = texture.Name;
    }

    private Sprite() { }

    public Texture Texture => _texture;

    /// <summary>The sprite's area of the texture in pixels, from the bottom left.</summary>
    public Rect Rect => _rect;

    /// <summary>Widths of the left, bottom, right and top border in pixels. Borders keep their size when the sprite is stretched.</summary>
    public Vector4 Border => _border;

    /// <summary>The area in texture coordinates, from 0 to 1.</summary>
    public Rect Uv =>
        new(_rect.X / _texture.Width, _rect.Y / _texture.Height, _rect.Width / _texture.Width, _rect.Height / _texture.Height);
}
