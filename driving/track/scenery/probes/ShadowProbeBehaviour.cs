namespace Zorvik.TrackNetwork;

/// <summary>Displays a probe as a plate with its own colour.</summary>
public sealed class ShadowProbeBehaviour : Engine.Component
{
    private static readonly PropertyId _color = "_Color";

    public int arcIndex;

    /// <summary>The index of the probe's block, for older tracks. Their probes belong to blocks instead of arcs.</summary>
    public int blockIndex
    {
        get => arcIndex;
        set => arcIndex = value;
    }

    public int index;
    public float intensity;
    public Color color = Color.White;

    private readonly PropertyBlock _block = new();

    protected override void OnFrame()
    {
        _block.SetColor(_color, color);
        GetComponent<Renderer>()!.SetPropertyBlock(_block);
    }
}
