namespace Engine;

/// <summary>The ways to speak to a graphics card that game rules tell apart. This engine speaks OpenGL.</summary>
public enum GraphicsApi
{
    OpenGlCore,
    OpenGlEs2,
    OpenGlEs3,
    Direct3D11,
    Direct3D12,
    Metal,
    Vulkan,
}

/// <summary>What draws the pictures.</summary>
public static class GraphicsCard
{
    private static readonly string[] _softwareRenderers = ["llvmpipe", "softpipe", "SwiftShader", "Basic Render"];

    public static GraphicsApi Api { get; internal set; } = GraphicsApi.OpenGlCore;

    /// <summary>The card's name as its driver calls it; empty without a window.</summary>
    public static string Name { get; internal set; } = "";
    public static string Version { get; internal set; } = "";

    /// <summary>There is no card: the processor draws, for which each needless step counts.</summary>
    public static bool IsSoftwareRenderer => Array.Exists(_softwareRenderers, static name => Name.Contains(name, StringComparison.Ordinal));

    public static string Vendor { get; internal set; } = "";

    /// <summary>The card's own memory; 0 when the driver doesn't tell.</summary>
    public static int MemoryMegabytes { get; internal set; }
}
