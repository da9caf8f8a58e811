namespace Engine;

/// <summary>A part of a texture, with a pivot, for UI and signs.</summary>
public sealed class Sprite(Texture texture, Rect rect, Vector2 pivot, float pixelsPerUnit = 100f) : EngineObject
{
    public Texture Texture { get; } = texture;

    /// <summary>In pixels, from the bottom left of the texture.</summary>
    public Rect Rect { get; } = rect;

    /// <summary>From 0 to 1 within the rectangle.</summary>
    public Vector2 Pivot { get; } = pivot;
    public float PixelsPerUnit { get; } = pixelsPerUnit;
}
