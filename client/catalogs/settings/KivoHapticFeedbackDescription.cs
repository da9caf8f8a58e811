using Zorvik.Catalogs;
using Zorvik.Common.Haptics;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.HapticFeedback;

/// <summary>A vibration of the device.</summary>
public sealed class HapticFeedback : StoredRecord
{
    // Limits of the speed from which the device vibrates, in km/h.
    public const int MIN_TRIGGER_VELOCITY = 0;
    public const int MAX_TRIGGER_VELOCITY = 380;

    [DtdSerializeField]
    internal string _triggerMaterialName = ""; // Stored; nothing reads it.

    [DtdSerializeField]
    internal int _triggerMinVelocity; // Stored; nothing reads it.

    [DtdSerializeField]
    internal HapticTypes _type = HapticTypes.LightImpact;

    [DtdSerializeField]
    internal bool _customDuration; // Stored; nothing reads it.

    [DtdSerializeField]
    internal long _duration;

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _intensityKeyframes = [];

    private AnimationCurve? _intensityCurve;

    /// <param name="triggerOnEvent">Ignored. Whether an event triggers the vibration, instead of the ground.</param>
    public HapticFeedback(bool triggerOnEvent) => _ = triggerOnEvent;

    /// <summary>The ground that should trigger the vibration. Has no effect.</summary>
    public string TriggerMaterialName => _triggerMaterialName;
    public int TriggerMinVelocity
    {
        get => _triggerMinVelocity;
        set => _triggerMinVelocity = value;
    }

    public HapticTypes Type
    {
        get => _type;
        set => _type = value;
    }

    public bool CustomDuration
    {
        get => _customDuration;
        set => _customDuration = value;
    }

    public long Duration
    {
        get => _duration;
        set => _duration = value;
    }

    public AnimationCurve GetIntensityCurve()
    {
        if (_intensityCurve is null)
            SerializableKeyframe.ApplyToAnimationCurve(ref _intensityCurve!, _intensityKeyframes ?? []);
        return _intensityCurve;
    }
}

/// <summary>The vibrations, and the list of devices that don't support them.</summary>
public sealed class KivoHapticFeedbackDescription : StoredRecord
{
    [DtdSerializeField]
    internal List<HapticFeedback> _hapticFeedbacks = [];

    [DtdSerializeField]
    internal HapticFeedback _collisionHaptic = new(triggerOnEvent: true); // Stored; nothing reads it.

    [DtdSerializeField]
    internal HapticFeedback _perfectStartHaptic = new(triggerOnEvent: true); // Stored; nothing reads it.

    [DtdSerializeField]
    internal HapticFeedback _goodStartHaptic = new(triggerOnEvent: true); // Stored; nothing reads it.

    [DtdSerializeField]
    internal HapticFeedback _DRSHaptic = new(triggerOnEvent: true); // Stored; nothing reads it.

    [DtdSerializeField]
    internal bool _disableAllIOSDevices; // Stored; nothing reads it.

    [DtdSerializeField]
    internal bool _disableAllAndroidDevices;

    [DtdSerializeField]
    internal List<string> _androidUnsupportedDevices = [];

    /// <summary>The vibrations for the different kinds of ground.</summary>
    public List<HapticFeedback> HapticFeedbacks => _hapticFeedbacks;
    public HapticFeedback CollisionHaptic => _collisionHaptic;
    public HapticFeedback PerfectStartHaptic => _perfectStartHaptic;
    public HapticFeedback GoodStartHaptic => _goodStartHaptic;
    public HapticFeedback DRSHaptic => _DRSHaptic;
    public bool DisableAllIOSDevices => _disableAllIOSDevices;
    public bool DisableAllAndroidDevices => _disableAllAndroidDevices;
    public List<string> AndroidUnsupportedDevices => _androidUnsupportedDevices;

    /// <summary>Creates the curves now, so that none are created during a race.</summary>
    public void InitIntensityCurves() => _hapticFeedbacks.ForEach(static feedback => feedback.GetIntensityCurve());
}
