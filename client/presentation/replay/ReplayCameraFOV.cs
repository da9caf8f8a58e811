using Zorvik.Common;

/// <summary>Sets the field of view by the distance of the target.</summary>
public sealed class ReplayCameraFOV : Component
{
    // In metres.
    [Authored]
    internal float _minDistance;

    [Authored]
    internal float _maxDistance;

    // Vertical field of view, in degrees.
    [Authored]
    internal float _FOVAtMinDistance;

    [Authored]
    internal float _FOVAtMaxDistance;

    public void UpdateCamera(float currentDistance, Camera camera)
    {
        float share =
            currentDistance > _maxDistance ? 1f
            : currentDistance < _minDistance ? 0f
            : Easing.EaseInOut(Maths.InverseLerp(_minDistance, _maxDistance, currentDistance), EasingType.Sine);
        camera.FieldOfView = Maths.Lerp(_FOVAtMinDistance, _FOVAtMaxDistance, share);
    }
}
