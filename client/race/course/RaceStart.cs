/// <summary>The start line. On a closed course each lap starts here.</summary>
public sealed class RaceStart : IRaceMarker
{
    /// <summary>
    /// The event is static, so a listener isn't tied to one start line and gets the moved line's
    /// transform as its argument.
    /// </summary>
    public delegate void StartPositionUpdatedDelegate(Transform start);

    private static Listeners<StartPositionUpdatedDelegate> _startPositionUpdatedEvent;

    public static event StartPositionUpdatedDelegate StartPositionUpdatedEvent
    {
        add => _startPositionUpdatedEvent.Add(value);
        remove => _startPositionUpdatedEvent.Remove(value);
    }

    public override void UpdatePosition(float time, bool updateOtherMarkers)
    {
        base.UpdatePosition(time, updateOtherMarkers);
        // Comes after the base call, so that listeners read the transform as that call leaves it.
        _startPositionUpdatedEvent.Alive?.Invoke(Transform);
    }
}
