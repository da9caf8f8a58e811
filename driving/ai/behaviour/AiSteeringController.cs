namespace Zorvik.Ai;

/// <summary>Limits how fast the steering turns, and smooths it.</summary>
public sealed class AiSteeringController
{
    private const int MAX_FILTER_SIZE = 8;

    private float _previousSteering;
    private float _previousFilteredSteering;
    private SteeringFilter _filter;

    /// <param name="filterOrder">Number of values that are averaged.</param>
    public void Reset(int filterOrder)
    {
        _previousSteering = 0f;
        _previousFilteredSteering = 0f;
        _filter.Reset(filterOrder, MAX_FILTER_SIZE);
    }

    /// <param name="steeringCommand">From -1 to 1, like the result.</param>
    /// <param name="steeringSpeed">The largest change per second.</param>
    public float SmoothSteering(float steeringCommand, float steeringSpeed, float deltaTime)
    {
        _previousSteering = Maths.Clamp(Maths.MoveTowards(_previousSteering, steeringCommand, steeringSpeed * deltaTime), -1f, 1f);
        _filter.AddValue(_previousSteering);
        _previousFilteredSteering = _filter.GetFilteredValue();
        return Maths.Clamp(_previousFilteredSteering, -1f, 1f);
    }

    public void Delete() => _filter.Delete();
}
