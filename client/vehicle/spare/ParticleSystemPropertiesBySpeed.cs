using Zorvik.Common;

namespace Zorvik.Common.Particles;

/// <summary>Adjusts the number, lifetime and size of particles to the object's speed.</summary>
public sealed class ParticleSystemPropertiesBySpeed : ParticleSpeedComponent
{
    [Authored]
    internal SystemProperty _enabledProperties;

    [Authored]
    internal Interpolator? _frequencyInterpolator;

    [Authored]
    internal Interpolator? _startLifetimeInterpolator;

    [Authored]
    internal Interpolator? _startSizeInterpolator;

    [Flags]
    public enum SystemProperty
    {
        None = 0,
        Frequency = 1,
        StartLifetime = 2,
        StartSize = 4,
        All = -1,
    }

    public SystemProperty EnabledProperties
    {
        get => _enabledProperties;
        set => _enabledProperties = value;
    }

    public Interpolator? FrequencyInterpolator
    {
        get => _frequencyInterpolator;
        set => _frequencyInterpolator = value;
    }

    public Interpolator? StartLifetimeInterpolator
    {
        get => _startLifetimeInterpolator;
        set => _startLifetimeInterpolator = value;
    }

    public Interpolator? StartSizeInterpolator
    {
        get => _startSizeInterpolator;
        set => _startSizeInterpolator = value;
    }

    public bool IsModuleEnabled(SystemProperty property) => (_enabledProperties & property) == property;

    public void UpdateFrequency(float currentSpeed)
    {
        if (IsModuleEnabled(SystemProperty.Frequency) && _frequencyInterpolator != null)
            System!.Rate = _frequencyInterpolator.GetInterpolatedValue(currentSpeed);
    }

    public void UpdateStartLifetime(float currentSpeed)
    {
        if (IsModuleEnabled(SystemProperty.StartLifetime) && _startLifetimeInterpolator != null)
            System!.StartLifetime = _startLifetimeInterpolator.GetInterpolatedValue(currentSpeed);
    }

    public void UpdateStartSize(float currentSpeed)
    {
        if (IsModuleEnabled(SystemProperty.StartSize) && _startSizeInterpolator != null)
            System!.StartSize = _startSizeInterpolator.GetInterpolatedValue(currentSpeed);
    }

    protected override void Follow(float speed)
    {
        UpdateFrequency(speed);
        UpdateStartLifetime(speed);
        UpdateStartSize(speed);
    }
}

/// <summary>Destroys a particle system when it has finished.</summary>
public sealed class ParticleSystemAutoDispose : Component
{
    private ParticleSystem? _selfToDipose;

    protected override void OnWake()
    {
        _selfToDipose = GetComponent<ParticleSystem>();
        if (_selfToDipose is null)
            Logger.LogWarning(nameof(ParticleSystemAutoDispose), $"Has no effect without a particle system on {Name}");
    }

    protected override void OnLateFrame()
    {
        if (_selfToDipose is null || _selfToDipose.IsAlive())
            return;
        SceneObject.SetActive(false);
        Transform.SetParent(null);
        Destroy(SceneObject);
    }
}
