using Zorvik.Defines;

/// <summary>
/// Orbits a target. Mouse: Alt and the left button rotate, the middle button pans, the wheel zooms. Phone: one finger rotates, two fingers zoom or
/// pan.
/// </summary>
public sealed partial class OrbitalCamera : Component
{
    [Authored]
    internal Transform? _target;

    [Authored]
    internal Vector3 targetOffset;

    // Distances are in metres. The rotation speeds are multiplied by the mouse movement and DegreesPerUnit.
    [Authored]
    internal float distance = 5f;

    [Authored]
    internal float maxDistance = 20f;

    [Authored]
    internal float minDistance = 0.6f;

    [Authored]
    internal float xSpeed = 200f;

    [Authored]
    internal float ySpeed = 200f;

    [Authored]
    internal int yMinLimit = -80;

    [Authored]
    internal int yMaxLimit = 80;

    [Authored]
    internal int zoomRate = 40;

    [Authored]
    internal float panSpeed = 0.3f;

    [Authored]
    internal float zoomDampening = 5f;

    private float xDeg;
    private float yDeg;
    private float currentDistance;
    private float desiredDistance;
    private Quaternion _rotation;

    public static bool IsOnMobile => PlatformManager.Instance.CurrentPlatform is Platform.Android or Platform.IOS;

    /// <summary>Limits an angle to a range, after removing at most one full turn.</summary>
    public static float ClampAngle(float angle, float min, float max)
    {
        if (angle < -360f)
            angle += 360f;
        else if (angle > 360f)
            angle -= 360f;
        return Maths.Clamp(angle, min, max);
    }

    protected override void OnEnable()
    {
        if (IsOnMobile)
            MobileInit();
        else
            DesktopInit();
    }

    /// <summary>Reads the camera's position again, because it may have changed since the component was added.</summary>
    protected override void OnFirstFrame() => OnEnable();

    protected override void OnLateFrame()
    {
        if (IsOnMobile)
            MobileUpdate();
        else
            DesktopUpdate();
    }

    private void DesktopInit()
    {
        if (_target == null)
        {
            _target = new SceneObject("Cam Target").Transform;
            _target.Position = Transform.Position + Transform.Forward * distance;
        }
        distance = currentDistance = desiredDistance = Vector3.Distance(Transform.Position, _target.Position);
        _rotation = Transform.Rotation;
        xDeg = Vector3.Angle(Vector3.Right, Transform.Right);
        yDeg = Vector3.Angle(Vector3.Up, Transform.Up);
    }
}
