/*
 * Feeds the followed car's motion and shade into the camera's image effects, frame by frame.
 * Enabling looks up the car and the camera on the same object; the generic base then fetches its
 * effect on the first frame that has a camera, calls Begin, and calls ApplyCar on frames where the
 * effect is enabled. The exposure controller needs no effect object: it averages the light on the
 * car and writes a compositer property directly. Disabling drops the references, so the next
 * enabling starts afresh.
 */
using Vehicle;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Rendering;
using Zorvik.TrackCommon;
using static Zorvik.Common.Constants;

namespace Zorvik.Racing.Rendering;

/// <summary>Adjusts the effects of a racing camera to the car that the camera follows.</summary>
public abstract class ActorCameraController : LegacyGraphicsComponent
{
    protected Actor? _actor;
    protected ZorvikCamera? _camera;

    protected override void OnEnable()
    {
        // After this early return the car and camera stay null, which the frame methods check
        // before they do anything.
        if (!MatchParadigm())
        {
            DisableGraphicsComponent(this);
            return;
        }
        // Looked up once per enabling; a camera that gets another target keeps the old car here
        // until it is enabled again.
        _actor = GetComponent<ICameraRacing>()?.TargetVehicleActor;
        _camera = GetComponent<ZorvikCamera>();
    }

    protected override void OnDisable()
    {
        _actor = null;
        _camera = null;
    }
}

/// <inheritdoc cref="ActorCameraController"/>
public abstract class ActorCameraController<T> : ActorCameraController
    where T : PostProcessEffect
{
    private T? _effect;
    private bool _initialized;

    protected override void OnFrame()
    {
        // The effects are recreated when the level's lighting changes.
        bool wasEffectDestroyed = _effect is not null && _effect == null;
        // The first test compares the bare reference, the second uses the engine's own equality,
        // which also counts a destroyed object as null. Both together mean that an effect was held
        // and is gone.
        if ((!_initialized || wasEffectDestroyed) && _camera != null)
        {
            _effect = _camera.GetInstancePostEffect<T>();
            // Set even when no effect was found, so the search isn't repeated each frame.
            _initialized = true;
            Begin();
        }
        if (_actor != null && _effect != null && _effect.Enabled)
            ApplyCar(_actor, _effect);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _effect = null;
        _initialized = false;
    }

    /// <summary>
    /// Runs after each fetch of the effect, also when it was recreated, and before the first
    /// ApplyCar with it.
    /// </summary>
    protected virtual void Begin() { }

    protected abstract void ApplyCar(Actor car, T effect);
}

/// <summary>Blurs the edges of the image more at higher speeds. Disabled when players share a screen.</summary>
public sealed class ActorRadialBlurController : ActorCameraController<RadialBlurPostProcess>
{
    [Authored]
    internal float _minSpeedInKmph;

    [Authored]
    internal float _maxSpeedInKmph = 150f;

    [Authored]
    internal float _minRadialBlurLength;

    [Authored]
    internal float _maxRadialBlurLength = 0.1f;

    [Authored]
    internal float _minRadialBlurIntensity = 1f;

    [Authored]
    internal float _maxRadialBlurIntensity = 1f;

    private bool _isSinglePlayerGameMode;

    /// <summary>
    /// Also true without a game manager or game mode, since null doesn't match the pattern.
    /// </summary>
    public static bool IsSinglePlayerGameMode => GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode { IsLocalMultiplayer: true };

    /// <summary>
    /// Kept from here on, so a change of game mode counts only from the next Begin.
    /// </summary>
    protected override void Begin() => _isSinglePlayerGameMode = IsSinglePlayerGameMode;

    protected override void ApplyCar(Actor car, RadialBlurPostProcess effect)
    {
        if (!_isSinglePlayerGameMode)
            return;
        // With the default limits, 75 km/h gives a share of 0.5 and thus a blur length of 0.05.
        // The intensity stays at 1, because its two default ends are equal.
        float share = LerpInterval.Lerp(car.Dynamics.DisplayedLongitudinalVelocity * MpsToKmph, _minSpeedInKmph, _maxSpeedInKmph, 0f, 1f);
        effect.Length = Maths.Lerp(_minRadialBlurLength, _maxRadialBlurLength, share);
        effect.Intensity = Maths.Lerp(_minRadialBlurIntensity, _maxRadialBlurIntensity, share);
    }
}

/// <summary>Moves drops on the glass when the car changes its speed or direction.</summary>
public sealed class ActorParticleAccelerationController : ActorCameraController<RainDropletPostProcess>
{
    private Vector3 _previousVelocity;

    protected override void Begin() => _previousVelocity = default;

    protected override void ApplyCar(Actor car, RainDropletPostProcess effect)
    {
        if (effect.GetScreenParticleEffector<ScreenParticleAccelerationFromAcceleration>() is not { } push)
            return;
        Vector3 velocity = car.Dynamics.Velocity;
        // Old minus new, so the push is opposite to the car's change of velocity: going from 20 to
        // 22 m/s gives 2 backwards. It is the change between two calls, not divided by time.
        push.CurrentAcceleration = _previousVelocity - velocity;
        _previousVelocity = velocity;
    }
}

/// <summary>Moves drops on the glass with the airflow.</summary>
public sealed class ActorWindSpeedController : ActorCameraController<RainDropletPostProcess>
{
    protected override void ApplyCar(Actor car, RainDropletPostProcess effect)
    {
        // The effector gets km/h, not m/s: 20 m/s goes in as 72.
        if (effect.GetScreenParticleEffector<ScreenParticleAccelerationFromWind>() is { } wind)
            wind.CurrentWind = car.Dynamics.DisplayedLongitudinalVelocity * MpsToKmph;
    }
}

/// <summary>Brightens the image in the shade, as eyes adapt to it.</summary>
public sealed class ActorCameraExposureController : ActorCameraController
{
    private static readonly PropertyId _exposureProperty = "_Exposure";

    [Authored]
    internal float _shadowCameraExposure = 1.2f;

    [Authored]
    internal float _lightCameraExposure = 1f;

    /// <summary>
    /// Read only in OnEnable, where it sizes the buffer; a new value has no effect until the next
    /// enabling.
    /// </summary>
    [Authored]
    internal int _exposureDamping = 20;

    private IShadowProbesReceiver? _shadowProbesReceiver;
    private FloatRingBuffer? _lightReceivedFilter;
    private bool _qualityAllowed;

    public float ShadowCameraExposure
    {
        get => _shadowCameraExposure;
        set => _shadowCameraExposure = value;
    }

    public float LightCameraExposure
    {
        get => _lightCameraExposure;
        set => _lightCameraExposure = value;
    }

    /// <summary>The number of frames over which the exposure is averaged.</summary>
    public int ExposureDamping
    {
        get => _exposureDamping;
        set => _exposureDamping = value;
    }

    /// <summary>
    /// Adaptation is on unless a quality profile has settings that forbid it; a missing profile or
    /// missing settings allow it.
    /// </summary>
    public static bool CheckQualityAllowed() =>
        !GraphicsQualityLevel.HasQualityProfile
        || GraphicsQualityLevel.PostEffectsSettings is null or { AllowCameraExposureAdaptation: true };

    protected override void OnEnable()
    {
        // Has to come first, because it finds the car whose receiver is looked up next.
        base.OnEnable();
        if (_actor != null)
            _shadowProbesReceiver = CurrentTrack.GetShadowProbeReceiver(_actor.SceneObject);
        // A new buffer for each enabling, so light from before doesn't count in the average.
        _lightReceivedFilter = new FloatRingBuffer(_exposureDamping);
        _qualityAllowed = CheckQualityAllowed();
    }

    protected override void OnFrame()
    {
        // A skipped frame adds no sample and writes nothing, so the camera keeps its last
        // exposure.
        if (
            !_qualityAllowed
            || _camera == null
            || _actor == null
            || _shadowProbesReceiver is not { } receiver
            || receiver == null
            || !receiver.Enabled
        )
            return;
        // A value of 0 stands for the shadow exposure and 1 for the light one. With the defaults,
        // a mean of 0.25 gives 1.2 - 0.2 * 0.25 = 1.15; the clamp keeps the result between the
        // two.
        _lightReceivedFilter!.Add(receiver.CurrentShadowParam.X);
        _camera._SetCompositerFloatProperty(
            _exposureProperty,
            Maths.Lerp(_shadowCameraExposure, _lightCameraExposure, Maths.Clamp01(_lightReceivedFilter.Mean))
        );
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _shadowProbesReceiver = null;
        _lightReceivedFilter = null;
    }
}
