/*
 * Works out where the sun appears on the screen and runs a four-state machine that turns this into
 * a fade value. PlaceSun has to run first in a frame, because it moves the quad whose corners
 * IsSunOnScreen projects and sets the fade duration. UpdateVisibility takes that result and
 * changes _visibleState and _transitionValue, which the rest of the class uses to scale or skip
 * the flares.
 */
namespace Zorvik.Rendering;

// Tracks the sun's position on the screen and fades the flares in and out.
public sealed partial class LensFlarePostProcess
{
    public enum VisibilityState
    {
        Visible = 0,
        Hidden = 1,
        VisibleToHidden = 2,
        HiddenToVisible = 3,
    }

    /// <summary>In seconds.</summary>
    private const float FadeTime = 0.01f;

    /// <summary>
    /// X is the factor for the quad's up direction and Y the one for its right direction.
    /// </summary>
    private static readonly Vector2[] _sunCorners = [new(1f, 1f), new(-1f, 1f), new(1f, -1f), new(-1f, -1f)];

    private VisibilityState _visibleState = VisibilityState.Hidden;
    /// <summary>
    /// Runs from 0 (invisible) to 1 (full). As it starts at 1, the first appearance goes to Visible
    /// without a fade.
    /// </summary>
    private float _transitionValue = 1f;
    private float _startTransitionTime;
    /// <summary>
    /// A duration in seconds despite its name; PlaceSun sets it.
    /// </summary>
    private float _lensFlareFadeSpeed;

    private void PlaceSun(Camera camera, Transform light, Transform sun)
    {
        _lensFlareFadeSpeed = FadeTime;
        Quaternion offset = Quaternion.Euler(_sunRotationOffset.X, _sunRotationOffset.Y, 0f);
        // The light shines along its forward direction, so the sun lies the opposite way, measured
        // from the camera.
        sun.Position = camera.Transform.Position - light.Rotation * offset * Vector3.Forward * _sunDistance;
        sun.LocalScale = Vector3.One * _sunSize;
        _lightScreenPosition = camera.WorldToViewportPoint(sun.Position);
        // A sun at the right edge, (1, 0.5), gives 0; one at the top centre, (0.5, 1), gives a
        // quarter turn.
        _rotationAngle = MathF.Atan2(_lightScreenPosition.Y - 0.5f, _lightScreenPosition.X - 0.5f);
    }

    private bool IsSunOnScreen(Camera camera, Transform sun)
    {
        foreach (Vector2 corner in _sunCorners)
        {
            Vector3 place = camera.WorldToViewportPoint(sun.Position + (sun.Up * corner.X + sun.Right * corner.Y) * (_sunSize * 0.5f));
            // One corner inside is enough. The Z test rejects points behind the camera, whose X
            // and Y can still fall between 0 and 1.
            if (place is { X: >= 0f and <= 1f, Y: >= 0f and <= 1f, Z: >= 0f })
                return true;
        }
        return false;
    }

    /// <summary>Fades the flares in and out. Returns false while they are invisible.</summary>
    private bool UpdateVisibility(bool isOnScreen)
    {
        switch (_visibleState)
        {
            case VisibilityState.Visible:
                if (!isOnScreen)
                    Begin(VisibilityState.VisibleToHidden);
                return true;
            case VisibilityState.Hidden:
                if (!isOnScreen)
                    return false;
                Begin(VisibilityState.HiddenToVisible);
                return true;
            case VisibilityState.VisibleToHidden:
                if (isOnScreen)
                    Begin(VisibilityState.HiddenToVisible);
                else if (_transitionValue > 0f)
                    _transitionValue = Transition(1f, 0f);
                else
                {
                    // Reached one call after the value has dropped to 0, so the flares are updated
                    // once at zero size before updates stop.
                    _visibleState = VisibilityState.Hidden;
                    return false;
                }
                return true;
            default:
                if (!isOnScreen)
                    Begin(VisibilityState.VisibleToHidden);
                else if (_transitionValue < 1f)
                    _transitionValue = Transition(0f, 1f);
                else
                    _visibleState = VisibilityState.Visible;
                return true;
        }
    }

    private void Begin(VisibilityState state)
    {
        _visibleState = state;
        _startTransitionTime = Clock.GameTime;
    }

    private float Transition(float from, float to)
    {
        // The time still needed from the current value. Fading in from 0 with 0.01 s, 0.004 s
        // after the start gives a share of 0.4 and a value of 0.4.
        float left = _lensFlareFadeSpeed - Maths.Lerp(from, to, _transitionValue) * _lensFlareFadeSpeed;
        float share = (Clock.GameTime - _startTransitionTime) / left;
        // 0 / 0 gives NaN when the duration and the elapsed time are both zero; the fade then
        // counts as finished.
        return Maths.Lerp(from, to, float.IsNaN(share) ? 1f : Maths.Clamp01(share));
    }

    /// <summary>Returns the radius around the sun's centre in which its visibility is sampled, in pixels.</summary>
    private float GetSunSizeInPixels(Transform sun)
    {
        Vector3 edge = _camera!.WorldToViewportPoint(sun.Position + (sun.Up + sun.Right) * (0.25f * _sunSize));
        // A width of 0.02 on a 1920 x 1080 screen gives 38.4 and 21.6, so the result is 21.6.
        float size = MathF.Abs(edge.X - _camera.WorldToViewportPoint(sun.Position).X);
        return MathF.Min(size * Screen.Width, size * Screen.Height);
    }
}
