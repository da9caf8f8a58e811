using Zorvik.Common;
using Zorvik.Graphics;

namespace Zorvik.Racing.Rendering;

/// <summary>The transparent variants of shaders.</summary>
public sealed class ShadersCollection : SerializableDictionary<Shader, Shader>;

// Shaders and render queues of ghosts.
public sealed partial class GhostRenderManager
{
    /// <summary>Number of render queue values per ghost.</summary>
    private const int _ghostShaderCount = 4;

    /// <summary>Offset in the render queue for text on a car.</summary>
    private const int OverlayOffset = 2024;

    /// <summary>Names of the shaders of cars. Missing ones are ignored.</summary>
    private static readonly string[] _opaqueShaders =
    [
        GameShaders.CarBody,
        GameShaders.CarOpaque,
        "Zorvik/Legacy/Vehicle/OpaquePaint",
        GameShaders.CarWheel,
        "Zorvik/Legacy/Vehicle/Light",
        GameShaders.CarAlpha,
        "Zorvik/Legacy/Common/UnlitOpaque",
        "Zorvik/Legacy/Vehicle/InteriorReflection",
        "Zorvik/Legacy/Vehicle/InteriorRim",
    ];

    /// <summary>Shaders that are already transparent. Only their render queue changes on a ghost.</summary>
    public List<Shader> IndirectGhostShadersToQueue { get; } = [];
    public List<Shader> OverlayGhostShadersToQueue { get; } = [];
    public ShadersCollection ShadersOpaqueToGhost { get; } = new();

    /// <summary>Returns the transparent variant of a shader, or null if it has none.</summary>
    public Shader? _GetGhostShaderFromOpaqueShader(Shader shader) =>
        ShadersOpaqueToGhost.TryGetValue(shader, out Shader? ghost) ? ghost : null;

    public Shader? _GetOpaqueShaderFromGhostShader(Shader shader)
    {
        foreach ((Shader opaque, Shader ghost) in ShadersOpaqueToGhost)
            if (ReferenceEquals(ghost, shader))
                return opaque;
        return null;
    }

    /// <summary>Returns whether a ghost changes the shader or its render queue.</summary>
    public bool IsKnown(Shader shader) => ShadersOpaqueToGhost.ContainsKey(shader) || UsesGhostQueue(shader);

    public int _ComputeGhostRenderQueue(Shader shader, int ghostPosition) =>
        UsesGhostQueue(shader) ? shader.Queue + ghostPosition * _ghostShaderCount + SceneQueues.GhostOffset : shader.Queue;

    public int _ComputeOpaqueRenderQueue(Shader shader) => shader.Queue + (OverlayGhostShadersToQueue.Contains(shader) ? OverlayOffset : 0);

    private bool UsesGhostQueue(Shader shader) =>
        _GetOpaqueShaderFromGhostShader(shader) is not null
        || IndirectGhostShadersToQueue.Contains(shader)
        || OverlayGhostShadersToQueue.Contains(shader);

    /// <summary>Finds the shaders of cars and their transparent variants. The variants are compiled now to avoid a delay during the race.</summary>
    private void InitializeDefaultShaderValues()
    {
        foreach (string name in _opaqueShaders)
        {
            if (Shader.Find(name) is not { } opaque || Shader.Find(name + GameShaders.Ghost) is not { } ghost)
                continue;
            ShadersOpaqueToGhost[opaque] = ghost;
            ghost.WarmUp();
        }
        if (Shader.Find("Zorvik/Legacy/Vehicle/LightAdditive") is { } light)
            IndirectGhostShadersToQueue.Add(light);
        if (Shader.Find("Zorvik/Legacy/Vehicle/Text") is { } text)
            OverlayGhostShadersToQueue.Add(text);
    }
}
