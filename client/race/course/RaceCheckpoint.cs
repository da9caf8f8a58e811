/// <summary>A line between start and finish: sectors end there.</summary>
public sealed class RaceCheckpoint : IRaceMarker
{
    private bool _isReturnCheckpoint;

    public override bool IsReturnCheckpoint { get => _isReturnCheckpoint; set => _isReturnCheckpoint = value; }
}
