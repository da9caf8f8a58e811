/// <summary>A line across the road that a race cares about.</summary>
public abstract class IRaceMarker : Component
{
    /// <summary>Where it lies along the track, from 0 to 1.</summary>
    protected float _time;

    public float SplineTime { get => _time; set => _time = value; }

    /// <summary>Crossing it finishes a lap.</summary>
    public bool IsLapMarker { get; set; }

    /// <summary>The way turns back here. Only checkpoints can.</summary>
    public virtual bool IsReturnCheckpoint
    {
        get => false;
        set { }
    }
}
