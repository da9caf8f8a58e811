using Zorvik.Catalogs;
using Zorvik.Common.Haptics;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.HapticFeedback;

/// <summary>One way in which the device shakes.</summary>
public sealed class HapticFeedback : StoredRecord
{
    // The limits of the speed at which the device shakes, in km/h.
    public const int MIN_TRIGGER_VELOCITY = 0;
    public const int MAX_TRIGGER_VELOCITY = 380;

    [DtdSerializeField] internal string _triggerMaterialName = ""; // Stored; nothing reads it.
    [DtdSerializeField] internal int _triggerMinVelocity; // Stored; nothing reads it.
    [DtdSerializeField] internal HapticTypes _type = HapticTypes.LightImpact;
    [DtdSerializeField] internal bool _customDuration; // Stored; nothing reads it.
    [DtdSerializeField] internal long _duration;
    [DtdSerializeField] internal List<SerializableKeyframe>? _intensityKeyframes = [];

    private AnimationCurve? _intensityCurve;

    /// <param name="triggerOnEvent">Something happened, in contrast to a ground that the car is on. Both are made alike.</param>
    public HapticFeedback(bool triggerOnEvent) => _ = triggerOnEvent;

    /// <summary>The ground that it belongs to.</summary>
    public string TriggerMaterialName => _triggerMaterialName;
    public int TriggerMinVelocity { get => _triggerMinVelocity; set => _triggerMinVelocity = value; }
    public HapticTypes Type { get => _type; set => _type = value; }
    public bool CustomDuration { get => _customDuration; set => _customDuration = value; }
    public long Duration { get => _duration; set => _duration = value; }

    public AnimationCurve GetIntensityCurve()
    {
        if (_intensityCurve is null) SerializableKeyframe.ApplyToAnimationCurve(ref _intensityCurve!, _intensityKeyframes ?? []);
        return _intensityCurve;
    }
}

/// <summary>How and where devices shake.</summary>
public sealed class KivoHapticFeedbackDescription : StoredRecord
{
    [DtdSerializeField] internal List<HapticFeedback> _hapticFeedbacks = [];
    [DtdSerializeField] internal HapticFeedback _collisionHaptic = new(triggerOnEvent: true); // Stored; nothing reads it.
    [DtdSerializeField] internal HapticFeedback _perfectStartHaptic = new(triggerOnEvent: true); // Stored; nothing reads it.
    [DtdSerializeField] internal HapticFeedback _goodStartHaptic = new(triggerOnEvent: true); // Stored; nothing reads it.
    [DtdSerializeField] internal HapticFeedback _DRSHaptic = new(triggerOnEvent: true); // Stored; nothing reads it.
    [DtdSerializeField] internal bool _disableAllIOSDevices; // Stored; nothing reads it.
    [DtdSerializeField] internal bool _disableAllAndroidDevices;
    [DtdSerializeField] internal List<string> _androidUnsupportedDevices = [];

    /// <summary>How the device shakes, by the ground that the car is on.</summary>
    public List<HapticFeedback> HapticFeedbacks => _hapticFeedbacks;
    public HapticFeedback CollisionHaptic => _collisionHaptic;
    public HapticFeedback PerfectStartHaptic => _perfectStartHaptic;
    public HapticFeedback GoodStartHaptic => _goodStartHaptic;
    public HapticFeedback DRSHaptic => _DRSHaptic;
    public bool DisableAllIOSDevices => _disableAllIOSDevices;
    public bool DisableAllAndroidDevices => _disableAllAndroidDevices;
    public List<string> AndroidUnsupportedDevices => _androidUnsupportedDevices;

    /// <summary>Makes the curves now, so that none is made while racing.</summary>
    public void InitIntensityCurves() => _hapticFeedbacks.ForEach(static feedback => feedback.GetIntensityCurve());
}
