using Zorvik.Inputs;
using Zorvik.UI;

/// <summary>Orbits the target that all cameras of this type share.</summary>
public sealed class CameraAround : Component
{
    [Authored]
    internal int m_speed = 20;

    [Authored]
    internal float m_max_distance = 5f;

    [Authored]
    internal float m_min_distance = 2.8f;

    // Limits of the camera's angles, in degrees. An axis has no limits if one of its values is 0.
    [Authored]
    internal float m_Yrotation_min;

    [Authored]
    internal float m_Yrotation_max;

    [Authored]
    internal float m_Xrotation_min;

    [Authored]
    internal float m_Xrotation_max;

    [Authored]
    internal Vector3 m_offset;

    private Controls _control = null!;

    /// <summary>The target of all these cameras.</summary>
    public static Transform? Target { get; set; }

    protected override void OnFirstFrame()
    {
        if (TempSceneManager._carTransform is { } car)
            Target = car;
        _control = new Controls(m_max_distance);
        _control.SetRotation(Transform.EulerAngles);
        _control.SetMinMaxDistance(m_min_distance, m_max_distance);
        if (m_Xrotation_min != 0f && m_Xrotation_max != 0f)
            _control.SetXRotationLimits(m_Xrotation_min, m_Xrotation_max);
        if (m_Yrotation_min != 0f && m_Yrotation_max != 0f)
            _control.SetYRotationLimits(m_Yrotation_min, m_Yrotation_max);
        _control.SetSpeed(m_speed);
    }

    protected override void OnFrame()
    {
        _control.Update();
        Vector2 angles = _control.GetRotation();
        Transform.Rotation = Quaternion.Euler(angles.Y, angles.X, 0f);
        if (Target != null)
            Transform.Position = Target.Position + m_offset - Transform.Forward * _control.GetDistance();
    }
}
