namespace Zorvik.TrackNetwork;

/// <summary>Serves a long list of small updates in turns, a few a frame.</summary>
public sealed class TimeSlicedUpdater : SingletonAutoCreatableForLevel<TimeSlicedUpdater>
{
    private int _next;

    /// <summary>Callers add and remove theirs.</summary>
    public List<Action> Updatables { get; } = [];
    public int MaxUpdatePerFaram { get; set; } = 2;

    protected override void OnFrame()
    {
        // An update may take itself out.
        for (int i = 0; i < MaxUpdatePerFaram && Updatables.Count > 0; i++) Updatables[_next++ % Updatables.Count]();
    }
}
