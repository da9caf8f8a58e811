namespace Zorvik.TrackNetwork;

/// <summary>The pieces of a barrier along the road. Nothing uses it.</summary>
[Storable]
public sealed class Barrier
{
    [Authored]
    internal List<BarrierLoop> _loops = [];

    [Authored]
    internal SceneObject? _begin;

    [Authored]
    internal SceneObject? _end;

    // The following fields are stored, but nothing reads them.
    [Authored]
    internal SceneObject? _beginEnd;

    [Authored]
    internal List<string> _sideIncludeNames = [];

    [Authored]
    internal List<string> _sideExcludeNames = [];

    public List<BarrierLoop> Loops => _loops;
    public SceneObject? Begin
    {
        get => _begin;
        set => _begin = value;
    }

    public SceneObject? End
    {
        get => _end;
        set => _end = value;
    }

    /// <summary>The piece for a barrier that consists of only one piece.</summary>
    public SceneObject? BeginEnd
    {
        get => _beginEnd;
        set => _beginEnd = value;
    }

    // Parts of the names of road sides. The barrier can stand on included sides, but not on excluded sides.

    public List<string> SideIncludeNames => _sideIncludeNames;
    public List<string> SideExcludeNames => _sideExcludeNames;
}

[Storable]
public sealed class BarrierLoop
{
    [Authored]
    internal SceneObject? _model;

    [Authored]
    internal int _repartition = 100; // Stored; nothing reads it.

    public SceneObject? Model
    {
        get => _model;
        set => _model = value;
    }

    /// <summary>How often the piece is used, relative to the others.</summary>
    public int Repartition
    {
        get => _repartition;
        set => _repartition = value;
    }
}
