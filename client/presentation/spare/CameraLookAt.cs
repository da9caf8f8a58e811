/*
 * Turns the camera each frame by the angles that a `Controls` object tracks, and leaves its
 * position alone.
 */
using Zorvik.Inputs;

/// <summary>Looks around from a fixed position.</summary>
public sealed class CameraLookAt : Component
{
    [Authored]
    internal int m_speed = 20;

    [Authored]
    internal float m_distance = 5f;

    private Controls _control = null!;

    protected override void OnFirstFrame()
    {
        _control = new Controls(m_distance);
        // Starts from the present rotation instead of from zero.
        _control.SetRotation(Transform.EulerAngles);
        _control.SetXRotationLimits(-20f, 140f);
        _control.SetYRotationLimits(0f, 40f);
        _control.SetSpeed(m_speed);
    }

    protected override void OnFrame()
    {
        _control.Update();
        Vector2 angles = _control.GetRotation();
        // The X angle turns sideways and the Y angle tilts, hence the swapped order.
        Transform.LocalRotation = Quaternion.Euler(angles.Y, angles.X, 0f);
    }
}
