namespace Engine;

/// <summary>Shows a texture, such as the picture of a camera.</summary>
public class RawImage : Graphic
{
    [Authored]
    internal Texture? _texture;

    [Authored]
    internal Rect _uvRect = new(0f, 0f, 1f, 1f);

    public Texture? Texture
    {
        get => _texture;
        set
        {
            if (ReferenceEquals(_texture, value))
                return;
            _texture = value;
            MarkVerticesDirty();
        }
    }

    /// <summary>The visible part of the texture, from 0 to 1. Larger values repeat it.</summary>
    public Rect UvRect
    {
        get => _uvRect;
        set
        {
            if (_uvRect.Equals(value))
                return;
            _uvRect = value;
            MarkVerticesDirty();
        }
    }

    protected internal override Texture? MainTexture => _texture;

    protected override void FillMesh(UiMesh mesh) =>
        mesh.AddQuad(UiRect.Rect, _uvRect, Color, _texture != null ? UiFill.Texture : UiFill.Plain);
}
