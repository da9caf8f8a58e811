/*
 * Measures how fast an object moves and lets subclasses turn the speed into a particle setting.
 * OnFrame divides the distance since the last frame by the frame time and passes the result to
 * Follow, where an Interpolator maps it to a rate or a lifetime.
 */
using Zorvik.Common;

namespace Zorvik.Common.Particles;

/// <summary>Adjusts the particle system on the same object to the object's speed.</summary>
public abstract class ParticleSpeedComponent : Component
{
    private Vector3 _lastPosition;

    protected ParticleSystem? System { get; private set; }

    protected override void OnWake()
    {
        System = GetComponent<ParticleSystem>();
        if (System is not null)
            return;
        Logger.LogWarning(GetType().Name, $"{GetType().Name} has no effect without a particle system on {Name}");
        Enabled = false;
    }

    /// <summary>
    /// Movement while disabled must not count. Otherwise 100 m covered in that time would read as
    /// 5000 m/s in a first frame of 0.02 s.
    /// </summary>
    protected override void OnEnable() => _lastPosition = Transform.Position;

    protected override void OnFrame()
    {
        Vector3 position = Transform.Position;
        // The speed can't be calculated if no time has passed.
        if (System is { IsPlaying: true } && Clock.FrameTime > 0f)
            Follow(Vector3.Distance(position, _lastPosition) / Clock.FrameTime);
        // Updated even if Follow was skipped, so that the next speed covers one frame only.
        _lastPosition = position;
    }

    protected override void OnDestroy() => System = null;

    /// <param name="speed">In m/s.</param>
    protected abstract void Follow(float speed);
}

/// <summary>Adjusts the number of particles per second.</summary>
public sealed class ParticleModuleFrequencyBySpeed : ParticleSpeedComponent
{
    [Authored]
    internal Interpolator? _interpolator;

    public Interpolator? SpeedInterpolator
    {
        get => _interpolator;
        set => _interpolator = value;
    }

    /// <summary>
    /// OnFrame has checked System before this call, so it isn't null here. Without an interpolator,
    /// the rate stays as it was.
    /// </summary>
    protected override void Follow(float speed)
    {
        if (_interpolator == null)
            Logger.LogError(nameof(ParticleModuleFrequencyBySpeed), "Interpolator is null.");
        else
            System!.Rate = _interpolator.GetInterpolatedValue(speed);
    }
}

/// <summary>Adjusts the lifetime of new particles.</summary>
public sealed class ParticleModuleStartLifetimeBySpeed : ParticleSpeedComponent
{
    [Authored]
    internal Interpolator _interpolator = null!;

    public Interpolator SpeedInterpolator
    {
        get => _interpolator;
        set => _interpolator = value;
    }

    /// <summary>
    /// Without an interpolator the lifetime stays as it was, and nothing is logged.
    /// </summary>
    protected override void Follow(float speed)
    {
        if (_interpolator != null)
            System!.StartLifetime = _interpolator.GetInterpolatedValue(speed);
    }
}
