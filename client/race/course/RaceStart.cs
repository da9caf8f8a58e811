/// <summary>The line where a race starts, and on a closed course each lap.</summary>
public sealed class RaceStart : IRaceMarker
{
    public delegate void StartPositionUpdatedDelegate(Transform start);

    private static StartPositionUpdatedDelegate? _startPositionUpdatedEvent;

    public static event StartPositionUpdatedDelegate StartPositionUpdatedEvent
    {
        add => _startPositionUpdatedEvent = _startPositionUpdatedEvent - value + value;
        remove => _startPositionUpdatedEvent -= value;
    }

    public override void UpdatePosition(float time, bool updateOtherMarkers)
    {
        base.UpdatePosition(time, updateOtherMarkers);
        if (Utils.IsActionValid(ref _startPositionUpdatedEvent)) _startPositionUpdatedEvent(Transform);
    }
}
