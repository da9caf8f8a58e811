namespace Engine;

/// <summary>Graphics APIs that the game's rendering code distinguishes. This engine always uses OpenGL.</summary>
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

/// <summary>Information about the graphics card.</summary>
public static class GraphicsCard
{
    private static readonly string[] _softwareRenderers = ["llvmpipe", "softpipe", "SwiftShader", "Basic Render"];

    public static GraphicsApi Api { get; internal set; } = GraphicsApi.OpenGlCore;

    /// <summary>The renderer's name given by the driver; empty without a window.</summary>
    public static string Name { get; internal set; } = "";
    public static string Version { get; internal set; } = "";

    /// <summary>Whether the processor does the rendering, for example because there is no graphics card.</summary>
    public static bool IsSoftwareRenderer => Array.Exists(_softwareRenderers, static name => Name.Contains(name, StringComparison.Ordinal));

    public static string Vendor { get; internal set; } = "";

    /// <summary>Dedicated memory of the card; 0 if the driver doesn't report it.</summary>
    public static int MemoryMegabytes { get; internal set; }
}
