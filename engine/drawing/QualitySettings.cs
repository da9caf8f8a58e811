namespace Engine;

public enum AnisotropicFiltering
{
    Off,

    /// <summary>Uses the setting of each texture.</summary>
    PerTexture,
    Forced,
}

/// <summary>Quality settings requested by the game. Values are returned exactly as set, even if the graphics card doesn't support them.</summary>
public static class QualitySettings
{
    private const int ForcedAnisotropy = 8;

    /// <summary>Samples per screen pixel; 0 and 1 turn anti-aliasing off.</summary>
    public static int AntiAliasing { get; set; } = 4;
    public static AnisotropicFiltering AnisotropicFiltering { get; set; } = AnisotropicFiltering.PerTexture;

    /// <summary>Maximum number of bones per vertex. Only stored for the quality profiles, without effect.</summary>
    public static int BlendWeights { get; set; } = 4;

    /// <summary>Multiplies the distance up to which detailed levels are shown.</summary>
    public static float LodBias { get; set; } = 1f;

    /// <summary>The most detailed level of detail that is drawn; 0 allows all levels.</summary>
    public static int MaximumLodLevel { get; set; }

    /// <summary>Number of top mip levels to skip. Without effect, because the textures are small enough.</summary>
    public static int TextureLimit { get; set; }

    /// <summary>Quality of the lighting: 1 has neither sun shadows nor soft particles, 2 has coarse shadows, 3 has full shadows.</summary>
    public static int Tier { get; set; } = 3;

    internal static bool HasSunShadows => Tier >= 2;
    internal static bool HasSoftParticles => Tier >= 2;

    /// <summary>Whether to draw distant scenery with less detail, to relieve a software renderer.</summary>
    internal static bool UsesDistantMeshes => Tier == 1 && GraphicsCard.IsSoftwareRenderer;

    /// <summary>Number of display refreshes per frame; 0 leaves the pace to the target frame rate.</summary>
    public static int VSyncCount { get; set; }

    internal static int AnisotropyFor(Texture texture) =>
        AnisotropicFiltering switch
        {
            AnisotropicFiltering.Off => 1,
            AnisotropicFiltering.Forced => Math.Max(ForcedAnisotropy, texture.Anisotropy),
            _ => texture.Anisotropy,
        };

    internal static void Reset()
    {
        AntiAliasing = 4;
        AnisotropicFiltering = AnisotropicFiltering.PerTexture;
        BlendWeights = 4;
        LodBias = 1f;
        Tier = 3;
        VSyncCount = 0;
        TextureLimit = 0;
        MaximumLodLevel = 0;
    }
}
