namespace Zorvik.TrackNetwork;

/// <summary>Runs a long list of small updates in turn, a few per frame.</summary>
public sealed class TimeSlicedUpdater : SingletonAutoCreatableForLevel<TimeSlicedUpdater>
{
    private int _next;

    /// <summary>The updates. Callers add and remove their own.</summary>
    public List<Action> Updatables { get; } = [];
    public int MaxUpdatePerFaram { get; set; } = 2;

    protected override void OnFrame()
    {
        // An update may remove itself.
        for (int i = 0; i < MaxUpdatePerFaram && Updatables.Count > 0; i++)
            Updatables[_next++ % Updatables.Count]();
    }
}
