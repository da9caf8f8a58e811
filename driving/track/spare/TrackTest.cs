/*
 * Invokes a settable drawing delegate on each frame callback while editor mode is on. The
 * transforms, blocks and environment are only held here for other code to set and read.
 */
namespace Zorvik.TrackNetwork;

/// <summary>Holds two positions on a track and a drawing function, for experiments in the editor.</summary>
public sealed class TrackTest : Engine.Component
{
    [Authored]
    internal Transform? _transformSource;

    [Authored]
    internal Transform? _transformTarget;

    public Transform? TransformSource
    {
        get => _transformSource;
        set => _transformSource = value;
    }

    public Transform? TransformTarget
    {
        get => _transformTarget;
        set => _transformTarget = value;
    }

    public Block? BlockSource { get; set; }
    public Block? BlockTarget { get; set; }
    public TrackEnvironment? Environment { get; set; }
    public Action? DrawGizmoEvent { get; set; }

    protected override void OnFrame()
    {
        // A null delegate is skipped, so the component can run before a drawing function is
        // assigned.
        if (TrackTools.EditorMode)
            DrawGizmoEvent?.Invoke();
    }
}
