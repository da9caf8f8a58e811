namespace Zorvik.TrackCommon;

/// <summary>The computed lighting of a set of renderers. Baked lightmaps are in `track/network/lighting`.</summary>
public sealed class Lightmap(SceneObject? rootSceneObject)
{
    public SceneObject? RootSceneObject { get; set; } = rootSceneObject;

    /// <summary>Whether this lightmap releases its texture. Several lightmaps can share a texture, but only one may release it.</summary>
    public bool AutoRelease { get; set; } = true;

    /// <summary>
    /// Selects the texture channels that contain this lightmap. Blurred lightmaps share a texture and use one channel each. Other lightmaps use all
    /// channels of their own texture.
    /// </summary>
    public Vector4 channelMask { get; set; } = Vector4.One;

    /// <summary>Whether to start a new texture, even if the previous one has free channels.</summary>
    public bool StartsNewTexture { get; set; }

    /// <summary>The baked fraction of the light. No shader reads it.</summary>
    public float bakeFactor { get; set; }

    /// <summary>The area of the world that needs light.</summary>
    public Bounds worldBounds { get; set; }

    /// <summary>The offset of the lightmap's texture coordinates, in Z and W. X and Y aren't used.</summary>
    public Vector4 TilingOffset { get; set; }

    /// <summary>Painted light that is added.</summary>
    public Texture? AdditiveTexture { get; set; }
    public Vector4 AdditiveTextureTilingOffset { get; set; }

    /// <summary>The index of the texture's channel: 0 to 3 for red, green, blue and alpha.</summary>
    public int channel { get; set; }
    public RenderTexture? LightmapTexture { get; set; }
    public List<Renderer> Renderers { get; } = [];
}
