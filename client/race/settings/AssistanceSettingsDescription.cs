using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace RaceSettings;

/// <summary>The effect of each level of assistance, and the levels of each named mode.</summary>
public sealed class AssistanceSettingsDescription : StoredRecord
{
    /// <summary>
    /// The levels of assistance in each mode. In the game's data, the index is the value of <see cref="AssistancesProfile.Mode"/>. This default list
    /// has another order, but all its levels are 0.
    /// </summary>
    [DtdSerializeField]
    internal List<AssistancesProfile> _assistancesProfiles =
    [
        new(AssistancesProfile.Mode.Custom),
        new(AssistancesProfile.Mode.Novice),
        new(AssistancesProfile.Mode.Pro),
        new(AssistancesProfile.Mode.Expert),
        new(AssistancesProfile.Mode.Veteran),
    ];

    [DtdSerializeField]
    internal List<float> _brakingAssistanceBindings = [0f, 0.1f, 0.25f, 0.5f, 1f];

    [DtdSerializeField]
    internal List<float> _accelerationAssistanceBindings = [0f, 0.1f, 0.25f, 0.5f, 1f];

    [DtdSerializeField]
    internal List<float> _brakingAssitanceOpponentsSpeedBindings = [0f, 0.1f, 0.25f, 0.5f, 1f];

    [DtdSerializeField]
    internal List<SerializableKeyframe> _curveKeys = [];

    [DtdSerializeField]
    internal float _defaultMinSteeringSensitivity = 0.75f;

    [DtdSerializeField]
    internal float _defaultMaxSteeringSensitivity = 1.25f;

    private AnimationCurve _jumpCautionCurve = new();

    public List<AssistancesProfile> AssistancesProfiles => _assistancesProfiles;

    // The effects at the assistance levels 0, 0.25, 0.5, 0.75 and 1.
    public List<float> BrakingAssistanceBindings => _brakingAssistanceBindings;
    public List<float> AccelerationAssistanceBindings => _accelerationAssistanceBindings;
    public List<float> BrakingAssitanceOpponentsSpeedBindings => _brakingAssitanceOpponentsSpeedBindings;

    /// <summary>The car's caution before a jump, by the level of the braking assistance. Has no effect.</summary>
    public AnimationCurve JumpCautionCurve
    {
        get => _jumpCautionCurve;
        set => _jumpCautionCurve = value;
    }

    public float DefaultMinSteeringSensitivity
    {
        get => _defaultMinSteeringSensitivity;
        set => _defaultMinSteeringSensitivity = value;
    }

    public float DefaultMaxSteeringSensitivity
    {
        get => _defaultMaxSteeringSensitivity;
        set => _defaultMaxSteeringSensitivity = value;
    }

    public void OnPreSerialize(ICatalog catalog) => SerializableKeyframe.ExtractFromAnimationCurve(_jumpCautionCurve, ref _curveKeys);

    public void OnPostDeserialize(ICatalog catalog) => SerializableKeyframe.ApplyToAnimationCurve(ref _jumpCautionCurve, _curveKeys);

    protected override bool HasSameContent(StoredRecord other) =>
        StoredFields.AreEqual(
            this,
            other,
            nameof(_accelerationAssistanceBindings),
            nameof(_defaultMinSteeringSensitivity),
            nameof(_defaultMaxSteeringSensitivity)
        );
}
