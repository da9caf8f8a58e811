namespace Zorvik.TrackNetwork;

/// <summary>The baked light of one block.</summary>
[Storable]
public sealed class BlockLightmapData
{
    [Authored(Optional = true)] public Texture? Lightmap;

    /// <summary>The part of the world that the lightmap covers.</summary>
    [Authored] public Bounds Bounds;

    /// <summary>The places on the lightmap, for each lit thing of a block that comes and goes, in their order.</summary>
    [Authored] public List<Vector4> TilingOffsets = [];

    /// <summary>Painted light that is added.</summary>
    [Authored(Optional = true)] public Texture? AdditiveTexture;
    [Authored] public Vector4 AdditiveTextureTilingOffset;
}
