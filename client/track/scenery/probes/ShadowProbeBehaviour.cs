namespace Zorvik.TrackNetwork;

/// <summary>The plate of one probe, in a colour of its own.</summary>
public sealed class ShadowProbeBehaviour : Engine.Component
{
    private static readonly PropertyId _color = "_Color";

    /// <summary>On a track of the older kind that of the block.</summary>
    public int arcIndex;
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
