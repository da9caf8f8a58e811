namespace Zorvik.TrackNetwork;

/// <summary>The baked lighting of one block.</summary>
[Storable]
public sealed class BlockLightmapData
{
    [Authored]
    public Texture? Lightmap;

    /// <summary>The area of the world that the lightmap covers.</summary>
    [Authored]
    public Bounds Bounds;

    /// <summary>The lightmap areas of the lit objects, in the order of the block's instances. Empty if the track isn't streamed.</summary>
    [Authored]
    public List<Vector4> TilingOffsets = [];

    /// <summary>Painted light that is added to the lightmap.</summary>
    [Authored]
    public Texture? AdditiveTexture;

    [Authored]
    public Vector4 AdditiveTextureTilingOffset;
}
