using Zorvik.Common;

namespace Zorvik.Visual;

/// <summary>Draws an easing curve by moving a transform along it, again and again.</summary>
internal sealed class EasingDebugger : Component
{
    private const float ShortestPeriod = 0.001f;

    private float _easingPeriod = 1f, _elapsedTime;

    public enum EasingRange
    {
        In = 0,
        Out = 1,
        InOut = 2,
    }

    public int Width { get; set; } = 1;
    public int Height { get; set; } = 1;

    /// <summary>Seconds for one way along the curve.</summary>
    public float EasingPeriod { get => _easingPeriod; set => _easingPeriod = MathF.Max(ShortestPeriod, value); }
    public EasingRange Range { get; set; } = EasingRange.InOut;
    public EasingType Type { get; set; } = EasingType.Sine;
    public Transform? EasedTransform { get; set; }

    /// <summary>Where the curve is after a part of the way, from 0 to 1.</summary>
    public Vector3 FindPlace(float step) => new(step * Width, Height * Range switch
    {
        EasingRange.In => Easing.EaseIn(step, Type),
        EasingRange.Out => Easing.EaseOut(step, Type),
        _ => Easing.EaseInOut(step, Type),
    }, 0f);

    protected override void OnEnable() => _elapsedTime = 0f;

    protected override void OnFrame()
    {
        if (EasedTransform != null) EasedTransform.LocalPosition = FindPlace(_elapsedTime / _easingPeriod);
        _elapsedTime = (_elapsedTime + Clock.FrameTime) % _easingPeriod;
    }
}
