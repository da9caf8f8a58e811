using Zorvik.Defines;

/// <summary>
/// Circles around something. With a mouse: Alt and the left button turn, the middle button moves along, the wheel comes closer. On a phone
/// one finger turns, and two come closer or move along.
/// </summary>
public sealed partial class OrbitalCamera : Component
{
    [Authored(Optional = true)] internal Transform? _target;
    [Authored] internal Vector3 targetOffset;

    // The distances in metres, and how fast the mouse turns the camera, in degrees a second.
    [Authored] internal float distance = 5f, maxDistance = 20f, minDistance = 0.6f, xSpeed = 200f, ySpeed = 200f;
    [Authored] internal int yMinLimit = -80, yMaxLimit = 80, zoomRate = 40;
    [Authored] internal float panSpeed = 0.3f, zoomDampening = 5f;

    private float xDeg, yDeg, currentDistance, desiredDistance;
    private Quaternion _rotation;

    public static bool IsOnMobile => PlatformManager.Instance.CurrentPlatform is Platform.Android or Platform.IOS;

    /// <summary>Takes one turn away before it limits.</summary>
    public static float ClampAngle(float angle, float min, float max) =>
        Maths.Clamp(angle < -360f ? angle + 360f : angle > 360f ? angle - 360f : angle, min, max);

    protected override void OnEnable()
    {
        if (IsOnMobile) MobileInit();
        else DesktopInit();
    }

    /// <summary>Takes the camera's place again, which may have changed since it was added.</summary>
    protected override void OnFirstFrame() => OnEnable();

    protected override void OnLateFrame()
    {
        if (IsOnMobile) MobileUpdate();
        else DesktopUpdate();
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
        (xDeg, yDeg) = (Vector3.Angle(Vector3.Right, Transform.Right), Vector3.Angle(Vector3.Up, Transform.Up));
    }
}
