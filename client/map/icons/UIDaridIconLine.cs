/*
 * Draws a line between two followed transforms. Initialize either lays it out once in the world,
 * if the icon has its own canvas, or projects it onto the screen, which the base class then
 * repeats as the camera moves. On the screen, both ends are projected, mirrored by FixPositionWay
 * if they landed on the wrong side, and shortened by ClampUIPosition. The look is separate: a
 * SetSprite method stores a state, and StartLineAnimation sends it to the animator.
 */
using DeduzazovudIrad;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>A line between two places in the world. It is shortened if its ends are far off the screen.</summary>
public sealed class UIDaridIconLine : UIDaridIcon
{
    public enum LineState
    {
        On = 0,
        Off = 1,
        Transition = 2,
        Animated = 3,
    }

    /// <summary>
    /// If the aim collider is farther away than this, no aimed point is found and the ends are not
    /// mirrored.
    /// </summary>
    private const float MaxRayLength = 1000f;

    [Authored]
    internal Line _line = null!;

    [Authored]
    internal AnimatorDelayer? _animatorDelayer;

    [Authored]
    internal CanvasGroup? _canvasGroup;

    // In canvas units. If an end of the line is farther than _clampMaxDistance from the screen's centre, the line is shortened to _maxLineLength.
    // FixPositionWay ignores ends that are closer to the centre than _fixMinDistance.
    [Authored]
    internal float _clampMaxDistance = 1500f;

    [Authored]
    internal float _maxLineLength = 3000f;

    [Authored]
    internal float _fixMinDistance = 800f;

    private LineState _lineState = LineState.On;
    private CameraFreeRoam? _cameraFreeRoam;

    public CanvasGroup? CanvasGroup => _canvasGroup.Alive;

    /// <summary>The start of the line.</summary>
    public Transform? FollowedTransform2 { get; private set; }

    public void Initialize(Transform transformStart, Transform transformEnd)
    {
        // The base class follows the end of the line, so PointBegin belongs to the end and
        // PointEnd to the start.
        FollowedTransform = transformEnd;
        FollowedTransform2 = transformStart;
        // Canvas3d must be set before this call, or the line is treated as part of the screen.
        if (Canvas3d is not null)
            Initialize3DMode();
        else
            UpdateUI2DPosition();
    }

    // Takes effect with the next animation.
    public void SetSpriteFull() => _lineState = LineState.On;

    public void SetSpriteInter() => _lineState = LineState.Transition;

    public void SetSpriteDisabled() => _lineState = LineState.Off;

    public void SetSpriteAnim() => _lineState = LineState.Animated;

    public void StartLineAnimation()
    {
        string trigger = _lineState switch
        {
            LineState.On => "InitOn",
            LineState.Off => "InitOff",
            LineState.Transition => "InitTransition",
            _ => "Next",
        };
        _animatorDelayer.Alive?.SetTrigger(trigger);
    }

    /// <summary>
    /// With null, no aimed point is available and the ends stay as projected.
    /// </summary>
    public void SetCameraFreeRoam(CameraFreeRoam? cameraFreeRoam) => _cameraFreeRoam = cameraFreeRoam;

    /// <summary>
    /// Unlike the base method, this leaves the icon's transform alone and moves the two points of
    /// the line.
    /// </summary>
    public override void UpdateUI2DPosition()
    {
        if (Menu is not { } menu || FollowedTransform.Alive is not { } end || FollowedTransform2.Alive is not { } start)
            return;
        Vector3 endPlace = end.Position;
        Vector3 startPlace = start.Position;
        Vector3 first = menu.GetUIPosition(endPlace);
        Vector3 second = menu.GetUIPosition(startPlace);
        if (GetCurrentCameraAimedPoint(menu, out Vector3 target))
        {
            first = FixPositionWay(endPlace, first, target, _fixMinDistance);
            second = FixPositionWay(startPlace, second, target, _fixMinDistance);
        }
        ClampUIPosition(ref first, ref second, _clampMaxDistance, _maxLineLength);
        // Rebuilding the shape is skipped while neither end has moved on the screen.
        if (_line.PointBegin == (Vector2)first && _line.PointEnd == (Vector2)second)
            return;
        _line.PointBegin = (Vector2)first;
        _line.PointEnd = (Vector2)second;
        _line.UpdateShape();
    }

    /// <summary>Mirrors a point that was projected onto the opposite side of the screen.</summary>
    internal static Vector3 FixPositionWay(Vector3 world, Vector3 seen, Vector3 target, float minDistance)
    {
        // Compares the way from the aimed point on the ground with the way from the screen's
        // centre, taking world X as right and world Z as up. With a minimum of 800, a place 200 to
        // the right of the target but seen at (-900, 0) is moved to (900, 0). Seen at (-700, 0),
        // it would stay.
        var ground = new Vector2(world.X - target.X, world.Z - target.Z);
        var screen = (Vector2)seen;
        return screen.Length >= minDistance && Vector2.Dot(ground.Normalized, screen.Normalized) < 0f
            ? new Vector3(-seen.X, -seen.Y, 0f)
            : seen;
    }

    internal static void ClampUIPosition(ref Vector3 first, ref Vector3 second, float radius, float length)
    {
        bool isFirstOut = first.SquareLength > radius * radius;
        bool isSecondOut = second.SquareLength > radius * radius;
        if (isFirstOut && isSecondOut)
        {
            Vector3 way = second - first;
            Vector3 along = way.Normalized;
            // The point of the line that is nearest to the centre; the clamp keeps it between the
            // two ends. With radius 1500 and length 3000, ends at (-4000, 300) and (5000, 300)
            // give (0, 300), and the line then runs from (-1500, 300) to (1500, 300).
            Vector3 nearest = first + along * Maths.Clamp(Vector3.Dot(-first, along), 0f, way.Length);
            if (nearest.Length > radius)
            {
                // The line misses the circle around the centre, so both ends collapse into one
                // point and its length becomes zero.
                first = first.Normalized * radius;
                second = first;
                return;
            }
            first = nearest - along * (length * 0.5f);
            second = nearest + along * (length * 0.5f);
        }
        else if (isFirstOut)
            first = Shorten(first, second, length);
        else if (isSecondOut)
            second = Shorten(second, first, length);

        // Moves the outer end towards the inner one, which stays. From 500 to 4000 is 3500, so a
        // limit of 3000 puts the outer end at 3500; the minimum keeps shorter lines from growing.
        static Vector3 Shorten(Vector3 outer, Vector3 inner, float length) =>
            inner + (outer - inner).Normalized * MathF.Min(length, Vector3.Distance(outer, inner));
    }

    protected override void OnDestroy()
    {
        _cameraFreeRoam = null;
        FollowedTransform2 = null;
        base.OnDestroy();
    }

    /// <summary>Positions the line once, because its ends don't move.</summary>
    private void Initialize3DMode()
    {
        UIDaridIconCanvas3D canvas = Canvas3d!;
        // If the canvas went on turning with the camera, it would swing the root away from the two
        // places.
        canvas.AutoUpdateRotation = false;
        Vector3 end = FollowedTransform!.Position;
        Vector3 start = FollowedTransform2!.Position;
        _line.PointBegin = Vector2.Zero;
        // Converts the distance in the world to canvas units: 50 at a root scale of 0.1 gives 500.
        _line.PointEnd = new Vector2(Vector3.Distance(start, end) / canvas.Root.LocalScale.X, 0f);
        canvas.Transform.Position = end;
        // The line is drawn along the root's X axis from the end, so this axis must point to the
        // start.
        canvas.Root.Rotation = Quaternion.FromToRotation(Vector3.Right, start - end);
        canvas.Root.Rotate(new Vector3(90f, 0f, 0f));
        _line.UpdateShape();
    }

    private bool GetCurrentCameraAimedPoint(UIDaridIconMenu menu, out Vector3 target)
    {
        target = Vector3.Zero;
        if (_cameraFreeRoam.Alive is not { } roaming || roaming._aimCollider == null || menu.WorldCamera is not { } camera)
            return false;
        // The free camera knows its aimed point if the menu uses that same camera. For another
        // camera, a ray through the middle of the screen finds it on the aim collider.
        if (ReferenceEquals(roaming.Camera, camera))
        {
            target = roaming.GetCurrentlyAimedPoint();
            return true;
        }
        Ray ray = camera.ScreenPointToRay(new Vector3(Screen.Width * 0.5f, Screen.Height * 0.5f, 0f));
        if (!roaming._aimCollider.RayCast(ray, MaxRayLength, out RayHit hit))
            return false;
        target = hit.Point;
        return true;
    }
}
