namespace Zorvik.TrackCommon;

/// <summary>The light on one set of renderers, and where it lies in a texture. One that was baked beforehand is in `track/network/lighting`.</summary>
public sealed class Lightmap(SceneObject? rootSceneObject)
{
    public SceneObject? RootSceneObject { get; set; } = rootSceneObject;

    /// <summary>The texture goes with the lightmap. Several may share one, of which a single one lets go.</summary>
    public bool AutoRelease { get; set; } = true;

    /// <summary>The colour of the texture that holds it; all of them for one that has its texture to itself.</summary>
    public Vector4 channelMask { get; set; } = Vector4.One;

    /// <summary>The lightmap never goes into the texture of those before it, though the other colours of that may be free.</summary>
    public bool OpensTexture { get; set; }

    /// <summary>How much of the light is baked, for shaders.</summary>
    public float bakeFactor { get; set; }

    /// <summary>The part of the world that the light has to reach.</summary>
    public Bounds worldBounds { get; set; }

    /// <summary>The part of the second texture coordinates: scale, then offset.</summary>
    public Vector4 TilingOffset { get; set; }

    /// <summary>Painted light that is added on top.</summary>
    public Texture? AdditiveTexture { get; set; }
    public Vector4 AdditiveTextureTilingOffset { get; set; }

    /// <summary>Red, green, blue or alpha.</summary>
    public int channel { get; set; }
    public RenderTexture? LightmapTexture { get; set; }
    public List<Renderer> Renderers { get; } = [];
}
