namespace Zorvik.UI;

/// <summary>Rotates its object clockwise while it is visible.</summary>
public sealed class UIRotator : Component
{
    /// <summary>In degrees per second.</summary>
    [Authored]
    internal float speed = 1f;

    protected override void OnFrame() => Transform.Rotation *= Quaternion.AngleAxis(speed * Clock.FrameTime, Vector3.Back);
}
