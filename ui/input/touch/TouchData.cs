namespace Zorvik.Inputs;

/// <summary>One finger in one frame. The same object is reused for all fingers, so copy it to keep it.</summary>
public sealed class TouchData
{
    private int _fingerId = -1;
    private Vector2 _position;
    private Vector2 _deltaPosition;
    private TouchPhase _phase;
    private float _pressure = 1f;

    public int FingerId => _fingerId;

    /// <summary>Position of the finger in pixels, from the bottom left.</summary>
    public Vector2 Position => _position;
    public Vector2 DeltaPosition => _deltaPosition;
    public TouchPhase Phase => _phase;
    public float Pressure => _pressure;

    public bool IsHeld => _phase.IsHeld();
    public bool IsOver => _phase.IsOver();

    public void Set(int fingerId, Vector2 position, Vector2 deltaPosition, TouchPhase phase, float pressure)
    {
        _fingerId = fingerId;
        _position = position;
        _deltaPosition = deltaPosition;
        _phase = phase;
        _pressure = pressure;
    }
}
