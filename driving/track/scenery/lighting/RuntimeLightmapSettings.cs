namespace Zorvik.TrackCommon;

/// <summary>The settings for lightmaps that are computed at runtime.</summary>
[Storable]
public sealed class RuntimeLightmapSettings
{
    [Authored]
    internal int _lightmapSize = 1024;

    [Authored]
    internal int _depthTextureSize = 2048;

    [Authored]
    internal float _shadowsDepthBias = 0.003f;

    [Authored]
    internal float _shadowsNormalBias = 0.9f;

    [Authored]
    internal float _billboardShadowsDepthBias = 0.006f;

    [Authored]
    internal bool _fakeAoEnabled = true;

    [Authored]
    internal float _fakeAoScaleFactor = 1f;

    [Authored]
    internal float _fakeAoLightTranslationFactor = 0.5f;

    [Authored]
    internal bool _blur = true;

    [Authored]
    internal float _atlasResolution = 0.002f; // Stored; nothing reads it.

    [Authored]
    internal int _atlasPadding = 1; // Stored; nothing reads it.

    [Authored]
    internal bool _forceDeform = true;

    [Authored]
    internal Texture? _debugTexture; // Stored; nothing reads it.

    [Authored]
    internal bool _enableDebugTexture; // Stored; nothing reads it.

    [Authored]
    internal bool _ignoreExtra = true; // Stored; nothing reads it.

    /// <summary>The side length of a lightmap in texels.</summary>
    public int LightmapSize
    {
        get => _lightmapSize;
        set => _lightmapSize = value;
    }

    /// <summary>The side length of the depth texture for the sun in texels.</summary>
    public int DepthTextureSize
    {
        get => _depthTextureSize;
        set => _depthTextureSize = value;
    }

    public float ShadowsDepthBias
    {
        get => _shadowsDepthBias;
        set => _shadowsDepthBias = value;
    }

    public float ShadowsNormalBias
    {
        get => _shadowsNormalBias;
        set => _shadowsNormalBias = value;
    }

    public float BillboardShadowsDepthBias
    {
        get => _billboardShadowsDepthBias;
        set => _billboardShadowsDepthBias = value;
    }

    /// <summary>Whether additional meshes darken the ground around objects.</summary>
    public bool FakeAoEnabled
    {
        get => _fakeAoEnabled;
        set => _fakeAoEnabled = value;
    }

    public float FakeAoScaleFactor
    {
        get => _fakeAoScaleFactor;
        set => _fakeAoScaleFactor = value;
    }

    /// <summary>The distance by which the additional meshes are moved towards the sun, in metres.</summary>
    public float FakeAoLightTranslationFactor
    {
        get => _fakeAoLightTranslationFactor;
        set => _fakeAoLightTranslationFactor = value;
    }

    public bool Blur
    {
        get => _blur;
        set => _blur = value;
    }

    public float AtlasResolution
    {
        get => _atlasResolution;
        set => _atlasResolution = value;
    }

    public int AtlasPadding
    {
        get => _atlasPadding;
        set => _atlasPadding = value;
    }

    /// <summary>Whether tools rebuild the track before they light it.</summary>
    public bool ForceDeform
    {
        get => _forceDeform;
        set => _forceDeform = value;
    }

    public Texture? DebugTexture
    {
        get => _debugTexture;
        set => _debugTexture = value;
    }

    public bool EnableDebugTexture
    {
        get => _enableDebugTexture;
        set => _enableDebugTexture = value;
    }

    public bool IgnoreExtra
    {
        get => _ignoreExtra;
        set => _ignoreExtra = value;
    }
}
