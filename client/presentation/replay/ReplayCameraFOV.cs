using Zorvik.Common;

/// <summary>Zooms by how far away is what a camera films.</summary>
public sealed class ReplayCameraFOV : Component
{
    // In metres.
    [Authored] internal float _minDistance, _maxDistance;

    // The angles of view from top to bottom, in degrees.
    [Authored] internal float _FOVAtMinDistance, _FOVAtMaxDistance;

    public void UpdateCamera(float currentDistance, Camera camera)
    {
        float share = currentDistance > _maxDistance ? 1f : currentDistance < _minDistance ? 0f
            : Easing.EaseInOut(Maths.InverseLerp(_minDistance, _maxDistance, currentDistance), EasingType.Sine);
        camera.FieldOfView = Maths.Lerp(_FOVAtMinDistance, _FOVAtMaxDistance, share);
    }
}
