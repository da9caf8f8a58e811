namespace Zorvik.TrackCommon;

/// <summary>Painted light that is added to the sunlight in a lightmap.</summary>
public class RuntimeLightmapData : Component
{
    [Authored]
    internal Texture? _additiveTexture;

    [Authored]
    internal Vector4 _tilingOffset = new(1f, 1f, 0f, 0f);

    public Texture? AdditiveTexture
    {
        get => _additiveTexture;
        set => _additiveTexture = value;
    }

    public Vector4 tilingOffset
    {
        get => _tilingOffset;
        set => _tilingOffset = value;
    }
}
