/*
 * Holds the stored tuning values of one rival profile, as serialized fields with read-only
 * properties over them. AiManager wraps these profiles in runtime ones, sorts them by ratio and
 * blends the two around the requested skill, so a car may drive with values that lie between two
 * records. A new value needs a field, a property and a line in the copying constructor.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.AI;

/// <summary>A rival's driving profile in the game's data.</summary>
public sealed class AiProfile : StoredRecord, IAiProfile, IUnique
{
    /// <summary>
    /// AISettingsDescription.FindAiProfile searches by this id and returns the first match, so of
    /// two profiles with the same id the later one isn't found.
    /// </summary>
    [DtdSerializeField]
    internal int _uniqueID;

    /// <summary>
    /// The profile's place on the skill scale, and the key by which AiManager sorts and blends.
    /// With neighbours at 0.5 and 1, a request for 0.75 gives a blend factor of (0.75 - 0.5) / (1 -
    /// 0.5) = 0.5.
    /// </summary>
    [DtdSerializeField]
    internal float _ratio = 1f;

    /// <summary>
    /// This initial value, like the others here, is what a profile created in code has until
    /// something overwrites it.
    /// </summary>
    [DtdSerializeField]
    internal float _anticipationTime = 2f;

    [DtdSerializeField]
    internal float _maxLateralDeviationCoefficient = 0.6f;

    [DtdSerializeField]
    internal float _maxRandomLateralDeviationCoefficient = 0.2f;

    [DtdSerializeField]
    internal float _randomLateralDeviationCoefficientRangeSize = 0.02f;

    [DtdSerializeField]
    internal float _randomLateralDeviationUpdatePeriod = 1f;

    /// <summary>
    /// Has no initializer and so starts at 0, as do the other fields without one.
    /// </summary>
    [DtdSerializeField]
    internal float _additionalDynamicSettingsLevel;

    [DtdSerializeField]
    internal float _stabilityAssistanceCoefficient = 0.5f;

    [DtdSerializeField]
    internal float _velocityCautionCoefficient = 0.5f;

    [DtdSerializeField]
    internal float _jumpCautionCoefficient = 1f;

    [DtdSerializeField]
    internal float _lateralCautionDistanceAgainstHero = 1f;

    [DtdSerializeField]
    internal float _frontCautionDistanceAgainstHero = 20f;

    /// <summary>
    /// Starts at 0, whereas the matching distance against the hero starts at 1; the front distances
    /// differ too, with 10 here and 20 there.
    /// </summary>
    [DtdSerializeField]
    internal float _lateralCautionDistanceAgainstOpponent;

    [DtdSerializeField]
    internal float _frontCautionDistanceAgainstOpponent = 10f;

    [DtdSerializeField]
    internal float _extraAccelerationCoefficient = 0.5f;

    [DtdSerializeField]
    internal float _extraDampingCoefficient;

    [DtdSerializeField]
    internal float _extraLateralFriction;

    [DtdSerializeField]
    internal float _extraLongitudinalFriction;

    public AiProfile() { }

    /// <summary>
    /// Sets the id alone; the tuning fields keep their initial values. The copying constructor runs
    /// this first and then overwrites them.
    /// </summary>
    public AiProfile(int uniqueID) => _uniqueID = uniqueID;

    /// <summary>Copies a profile under another id.</summary>
    public AiProfile(AiProfile other, int uniqueID)
        : this(uniqueID)
    {
        // The fields are copied one by one, so one that is left out causes no error: the copy
        // would just keep its initial value, for example 2 for the anticipation time. The id is
        // not taken over, because the chained constructor has already set the new one.
        _ratio = other._ratio;
        _anticipationTime = other._anticipationTime;
        _maxLateralDeviationCoefficient = other._maxLateralDeviationCoefficient;
        _maxRandomLateralDeviationCoefficient = other._maxRandomLateralDeviationCoefficient;
        _randomLateralDeviationCoefficientRangeSize = other._randomLateralDeviationCoefficientRangeSize;
        _randomLateralDeviationUpdatePeriod = other._randomLateralDeviationUpdatePeriod;
        _additionalDynamicSettingsLevel = other._additionalDynamicSettingsLevel;
        _stabilityAssistanceCoefficient = other._stabilityAssistanceCoefficient;
        _velocityCautionCoefficient = other._velocityCautionCoefficient;
        _jumpCautionCoefficient = other._jumpCautionCoefficient;
        _lateralCautionDistanceAgainstHero = other._lateralCautionDistanceAgainstHero;
        _frontCautionDistanceAgainstHero = other._frontCautionDistanceAgainstHero;
        _lateralCautionDistanceAgainstOpponent = other._lateralCautionDistanceAgainstOpponent;
        _frontCautionDistanceAgainstOpponent = other._frontCautionDistanceAgainstOpponent;
        _extraAccelerationCoefficient = other._extraAccelerationCoefficient;
        _extraDampingCoefficient = other._extraDampingCoefficient;
        _extraLateralFriction = other._extraLateralFriction;
        _extraLongitudinalFriction = other._extraLongitudinalFriction;
    }

    /// <summary>
    /// The properties have no setters, so code that edits a profile has to write to the internal
    /// fields.
    /// </summary>
    public int UniqueID => _uniqueID;
    public float Ratio => _ratio;
    public float AnticipationTime => _anticipationTime;
    public float MaxLateralDeviationCoefficient => _maxLateralDeviationCoefficient;
    public float MaxRandomLateralDeviationCoefficient => _maxRandomLateralDeviationCoefficient;
    public float RandomLateralDeviationCoefficientRangeSize => _randomLateralDeviationCoefficientRangeSize;
    public float RandomLateralDeviationUpdatePeriod => _randomLateralDeviationUpdatePeriod;
    public float AdditionalDynamicSettingsLevel => _additionalDynamicSettingsLevel;
    public float StabilityAssistanceCoefficient => _stabilityAssistanceCoefficient;
    public float VelocityCautionCoefficient => _velocityCautionCoefficient;
    public float JumpCautionCoefficient => _jumpCautionCoefficient;
    public float LateralCautionDistanceAgainstHero => _lateralCautionDistanceAgainstHero;
    public float FrontCautionDistanceAgainstHero => _frontCautionDistanceAgainstHero;
    public float LateralCautionDistanceAgainstOpponent => _lateralCautionDistanceAgainstOpponent;
    public float FrontCautionDistanceAgainstOpponent => _frontCautionDistanceAgainstOpponent;
    public float ExtraAccelerationCoefficient => _extraAccelerationCoefficient;
    public float ExtraDampingCoefficient => _extraDampingCoefficient;
    public float ExtraLateralFriction => _extraLateralFriction;
    public float ExtraLongitudinalFriction => _extraLongitudinalFriction;

    /// <summary>
    /// Names the id for the comparison, the one field in which a copy made by the copying
    /// constructor is meant to differ from its source.
    /// </summary>
    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_uniqueID));
}
