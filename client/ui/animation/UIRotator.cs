namespace Zorvik.UI;

/// <summary>Turns clockwise for as long as it is shown.</summary>
public sealed class UIRotator : Component
{
    /// <summary>Degrees a second.</summary>
    [Authored] internal float speed = 1f;

    protected override void OnFrame() =>
        Transform.Rotation *= Quaternion.AngleAxis(speed * Clock.FrameTime, Vector3.Back);
}
