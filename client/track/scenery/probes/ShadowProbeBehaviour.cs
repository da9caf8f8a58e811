namespace Zorvik.TrackNetwork;

/// <summary>The plate of one probe, in a colour of its own.</summary>
public sealed class ShadowProbeBehaviour : Engine.Component
{
    private static readonly PropertyId _color = "_Color";

    public int arcIndex;

    /// <summary>The block to which the probe belongs, on a track of the older kind, whose grids cover blocks.</summary>
    public int blockIndex { get => arcIndex; set => arcIndex = value; }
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
