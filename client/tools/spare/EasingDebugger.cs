/*
 * Turns elapsed time into a progress in each frame, lets GetCurvePoint map it to a point, and
 * makes that the local position of the eased transform. The time starts at zero on enabling and
 * wraps at the period, which repeats the pass.
 */
using Zorvik.Common;

/// <summary>Moves a transform along an easing curve repeatedly, to show the shape of the curve.</summary>
public sealed class EasingDebugger : Component
{
    private const float MinPeriod = 0.001f;

    [Authored]
    internal int _width = 1;

    [Authored]
    internal int _height = 1;

    [Authored]
    internal float _easingPeriod = 1f;

    [Authored]
    internal EasingRange _easingRange = EasingRange.InOut;

    [Authored]
    internal EasingType _easingType = EasingType.Sine;

    [Authored]
    internal Transform? _easedTransform;

    private float _elapsedTime;

    public enum EasingRange
    {
        In = 0,
        Out = 1,
        InOut = 2,
    }

    public int Width
    {
        get => _width;
        set => _width = value;
    }

    public int Height
    {
        get => _height;
        set => _height = value;
    }

    /// <summary>Seconds for one pass along the curve.</summary>
    public float EasingPeriod
    {
        get => _easingPeriod;
        // OnFrame divides by the period, so a value of 0 set here becomes 0.001.
        set => _easingPeriod = MathF.Max(MinPeriod, value);
    }

    public EasingRange Range
    {
        get => _easingRange;
        set => _easingRange = value;
    }

    public EasingType Type
    {
        get => _easingType;
        set => _easingType = value;
    }

    public Transform? EasedTransform
    {
        get => _easedTransform;
        set => _easedTransform = value;
    }

    /// <summary>Returns a point of the curve for a progress from 0 to 1.</summary>
    public Vector3 GetCurvePoint(float step)
    {
        float eased = _easingRange switch
        {
            EasingRange.In => Easing.EaseIn(step, _easingType),
            EasingRange.Out => Easing.EaseOut(step, _easingType),
            _ => Easing.EaseInOut(step, _easingType),
        };
        // Only y is eased, while x advances evenly: with width 4 and height 2, a step of 0.5 eased
        // to 0.5 gives (2, 1, 0).
        return new Vector3(step * _width, _height * eased, 0f);
    }

    protected override void OnEnable() => _elapsedTime = 0f;

    protected override void OnFrame()
    {
        // Placed before the time advances, so the first frame after enabling shows progress 0.
        if (_easedTransform != null)
            _easedTransform.LocalPosition = GetCurvePoint(_elapsedTime / _easingPeriod);
        // The remainder carries the overshoot along: with a period of 1, 0.98 plus a frame of 0.05
        // goes on at 0.03.
        _elapsedTime = (_elapsedTime + Clock.FrameTime) % _easingPeriod;
    }
}
