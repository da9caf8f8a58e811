namespace Zorvik.Inputs;

/// <summary>One finger in one frame. The same object tells all of them: who wants to keep one copies it.</summary>
public sealed class TouchData
{
    public int FingerId { get; private set; } = -1;

    /// <summary>In pixels from the bottom left.</summary>
    public Vector2 Position { get; private set; }
    public Vector2 DeltaPosition { get; private set; }
    public TouchPhase Phase { get; private set; }
    public float Pressure { get; private set; } = 1f;

    public bool IsHeld => Phase.IsHeld();
    public bool IsOver => Phase.IsOver();

    public void Set(int fingerId, Vector2 position, Vector2 deltaPosition, TouchPhase phase, float pressure) =>
        (FingerId, Position, DeltaPosition, Phase, Pressure) = (fingerId, position, deltaPosition, phase, pressure);
}
