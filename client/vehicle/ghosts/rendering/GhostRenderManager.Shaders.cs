using Zorvik.Common;
using Zorvik.Graphics;

namespace Zorvik.Racing.Rendering;

/// <summary>The see-through twin of each shader that has one.</summary>
public sealed class ShadersCollection : SerializableDictionary<Shader, Shader>;

// Which shaders ghosts wear, and where in the order they are drawn.
public sealed partial class GhostRenderManager
{
    /// <summary>Places in the order of drawing from one ghost to the next.</summary>
    private const int _ghostShaderCount = 4;

    /// <summary>How much later than the rest of a car what is written on it is drawn.</summary>
    private const int OverlayOffset = 2024;

    /// <summary>The shaders that cars are made of. Only those that exist count.</summary>
    private static readonly string[] _opaqueShaders =
    [
        GameShaders.CarBody, GameShaders.CarOpaque, "Zorvik/Legacy/Vehicle/OpaquePaint", GameShaders.CarWheel, "Zorvik/Legacy/Vehicle/Light",
        GameShaders.CarAlpha, "Zorvik/Legacy/Common/UnlitOpaque", "Zorvik/Legacy/Vehicle/InteriorReflection",
        "Zorvik/Legacy/Vehicle/InteriorRim",
    ];

    /// <summary>Shaders that are seen through already, and only take a ghost's place in the order.</summary>
    public List<Shader> IndirectGhostShadersToQueue { get; } = [];
    public List<Shader> OverlayGhostShadersToQueue { get; } = [];
    public ShadersCollection ShadersOpaqueToGhost { get; } = new();

    /// <summary>The see-through twin of a shader; none for one that has none.</summary>
    public Shader? _GetGhostShaderFromOpaqueShader(Shader shader) => ShadersOpaqueToGhost.TryGetValue(shader, out Shader? ghost) ? ghost : null;

    public Shader? _GetOpaqueShaderFromGhostShader(Shader shader)
    {
        foreach ((Shader opaque, Shader ghost) in ShadersOpaqueToGhost)
            if (ReferenceEquals(ghost, shader)) return opaque;
        return null;
    }

    /// <summary>Whether a shader looks different on a ghost.</summary>
    public bool IsKnown(Shader shader) => ShadersOpaqueToGhost.ContainsKey(shader) || UsesGhostQueue(shader);

    public int _ComputeGhostRenderQueue(Shader shader, int ghostPosition) =>
        UsesGhostQueue(shader) ? shader.Queue + ghostPosition * _ghostShaderCount + SceneQueues.GhostOffset : shader.Queue;

    public int _ComputeOpaqueRenderQueue(Shader shader) => shader.Queue + (OverlayGhostShadersToQueue.Contains(shader) ? OverlayOffset : 0);

    private bool UsesGhostQueue(Shader shader) => _GetOpaqueShaderFromGhostShader(shader) is not null
        || IndirectGhostShadersToQueue.Contains(shader) || OverlayGhostShadersToQueue.Contains(shader);

    /// <summary>Compiles all ghosts' shaders now: a car that fades in the middle of a race must not hold it up.</summary>
    private void InitializeDefaultShaderValues()
    {
        foreach (string name in _opaqueShaders)
        {
            if (Shader.Find(name) is not { } opaque || Shader.Find(name + GameShaders.Ghost) is not { } ghost) continue;
            ShadersOpaqueToGhost[opaque] = ghost;
            ghost.WarmUp();
        }
        if (Shader.Find("Zorvik/Legacy/Vehicle/LightAdditive") is { } light) IndirectGhostShadersToQueue.Add(light);
        if (Shader.Find("Zorvik/Legacy/Vehicle/Text") is { } text) OverlayGhostShadersToQueue.Add(text);
    }
}
