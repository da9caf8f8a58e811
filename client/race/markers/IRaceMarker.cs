/// <summary>A line across the road that a race cares about.</summary>
public abstract class IRaceMarker : Component
{
}
