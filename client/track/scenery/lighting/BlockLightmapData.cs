namespace Zorvik.TrackNetwork;

/// <summary>The baked light of one block.</summary>
public sealed class BlockLightmapData
{
    public Texture? Lightmap;

    /// <summary>What the lightmap covers, in the world.</summary>
    public Bounds Bounds;

    /// <summary>For each lit thing of a block that comes and goes, in their order.</summary>
    public List<Vector4> TilingOffsets = [];

    /// <summary>Painted light that is added.</summary>
    public Texture? AdditiveTexture;
    public Vector4 AdditiveTextureTilingOffset;
}
