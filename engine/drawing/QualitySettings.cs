namespace Engine;

public enum AnisotropicFiltering
{
    Off,

    /// <summary>Textures are smoothed as each one asks.</summary>
    PerTexture,
    Forced,
}

/// <summary>What the player's machine is asked for. Values read back exactly as written, whatever the graphics card makes of them.</summary>
public static class QualitySettings
{
    private const int ForcedAnisotropy = 8;

    /// <summary>Samples a pixel of the screen; 0 and 1 mean plain edges.</summary>
    public static int AntiAliasing { get; set; } = 4;
    public static AnisotropicFiltering AnisotropicFiltering { get; set; } = AnisotropicFiltering.PerTexture;

    /// <summary>Bones that may move a vertex. Kept for the quality profiles; nothing here is skinned.</summary>
    public static int BlendWeights { get; set; } = 4;

    /// <summary>How long detailed levels stay. Above 1 it is longer.</summary>
    public static float LodBias { get; set; } = 1f;

    /// <summary>The most detailed level that is drawn: 0 all, 1 never the best.</summary>
    public static int MaximumLodLevel { get; set; }

    /// <summary>Top mip maps that are left out. Pictures here are small enough to keep.</summary>
    public static int TextureLimit { get; set; }

    /// <summary>What light may cost: 1 leaves out the sun's shadows and soft smoke, 2 draws shadows coarsely, 3 as they are meant.</summary>
    public static int Tier { get; set; } = 3;

    internal static bool HasSunShadows => Tier >= 2;
    internal static bool HasSoftParticles => Tier >= 2;

    /// <summary>Where the processor draws, each corner counts: scenery far away has fewer, and what would hardly be a dot isn't drawn.</summary>
    internal static bool UsesDistantMeshes => Tier == 1 && GraphicsCard.IsSoftwareRenderer;

    /// <summary>Display refreshes to wait for between pictures; 0 leaves the pace to the target frame rate.</summary>
    public static int VSyncCount { get; set; }

    internal static int AnisotropyFor(Texture texture) => AnisotropicFiltering switch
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
        MaximumLodLevel = TextureLimit = VSyncCount = 0;
    }
}
