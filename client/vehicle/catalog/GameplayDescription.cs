/*
 * Keeps the descriptive and performance values of a car as plain stored fields with defaults, so a
 * new record is filled in before anything is set. The properties read and write these fields
 * without checking ranges or whether a minimum lies below its maximum. Class is the exception, as
 * it is worked out from the subclass on each read. Clone copies the values of another record into
 * this one, field by field.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>
/// Name, manufacturer, performance and cameras of a car. Minimum values apply without upgrades, maximum values with all upgrades. The id int.MaxValue
/// means none.
/// </summary>
public sealed class GameplayDescription(int uniqueID) : StoredRecord
{
    /// <summary>
    /// The constructor parameter only supplies the starting value. Later the id changes only within
    /// the assembly, as Clone does on request, because the property has no setter.
    /// </summary>
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal string _name = "Unamed";

    /// <summary>
    /// Test for int.MaxValue, not 0, to see whether a manufacturer is set. The two camera ids below
    /// follow the same rule.
    /// </summary>
    [DtdSerializeField]
    internal int _constructorUID = int.MaxValue;

    [DtdSerializeField]
    internal SubClass _subClass = SubClass.A1;

    [DtdSerializeField]
    internal bool _hasRearEngine;

    /// <summary>
    /// Equals the default maximum of 305, so upgrades add no speed until one of the two is changed.
    /// Acceleration, brake and agility start out equal in the same way.
    /// </summary>
    [DtdSerializeField]
    internal float _minSpeed = 305f;

    [DtdSerializeField]
    internal float _minAcceleration = 3f;

    [DtdSerializeField]
    internal float _minBrake = 1.5f;

    [DtdSerializeField]
    internal float _minAgility = 1.5f;

    /// <summary>
    /// Starts at 0 against a maximum of 0.5, so this range is open by default, like that of
    /// fiability with 800 to 2000.
    /// </summary>
    [DtdSerializeField]
    internal float _minOversteering;

    [DtdSerializeField]
    internal float _minFiability = 800f;

    [DtdSerializeField]
    internal float _maxSpeed = 305f;

    [DtdSerializeField]
    internal float _maxAcceleration = 3f;

    [DtdSerializeField]
    internal float _maxBrake = 1.5f;

    [DtdSerializeField]
    internal float _maxAgility = 1.5f;

    [DtdSerializeField]
    internal float _maxOversteering = 0.5f;

    [DtdSerializeField]
    internal float _maxFiability = 2000f;

    [DtdSerializeField]
    internal string _purchaseTooltipEngine = "";

    [DtdSerializeField]
    internal string _purchaseTooltipTires = "";

    [DtdSerializeField]
    internal int _racingCameraSettingsUID = int.MaxValue;

    [DtdSerializeField]
    internal int _dualSplitCameraSettingsUID = int.MaxValue;

    /// <summary>
    /// Gives the id 0, while the other fields get the same defaults as with the main constructor.
    /// </summary>
    public GameplayDescription()
        : this(0) { }

    public int UniqueID => _uniqueID;
    public string Name
    {
        get => _name;
        set => _name = value;
    }

    public int ConstructorUID
    {
        get => _constructorUID;
        set => _constructorUID = value;
    }

    public SubClass SubClass
    {
        get => _subClass;
        set => _subClass = value;
    }

    /// <summary>
    /// Has no field or setter, so it can't disagree with the subclass. A new subclass needs an
    /// entry in ClassesBySubClass before this can be read for it. For a new record it is the class
    /// listed for A1.
    /// </summary>
    public Class Class => Catalog.ClassesBySubClass[_subClass];
    public bool HasRearEngine
    {
        get => _hasRearEngine;
        set => _hasRearEngine = value;
    }

    /// <summary>In km/h.</summary>
    public float MinSpeed
    {
        get => _minSpeed;
        set => _minSpeed = value;
    }

    public float MaxSpeed
    {
        get => _maxSpeed;
        set => _maxSpeed = value;
    }

    /// <summary>Seconds to 100 km/h.</summary>
    public float MinAcceleration
    {
        get => _minAcceleration;
        set => _minAcceleration = value;
    }

    /// <summary>
    /// Also a time, with all upgrades. As fewer seconds are better, the maximum can be the smaller
    /// number: 3 without upgrades and 2.5 with them is a valid pair. Don't sort or clamp the two by
    /// size.
    /// </summary>
    public float MaxAcceleration
    {
        get => _maxAcceleration;
        set => _maxAcceleration = value;
    }

    public float MinBrake
    {
        get => _minBrake;
        set => _minBrake = value;
    }

    public float MaxBrake
    {
        get => _maxBrake;
        set => _maxBrake = value;
    }

    public float MinAgility
    {
        get => _minAgility;
        set => _minAgility = value;
    }

    public float MaxAgility
    {
        get => _maxAgility;
        set => _maxAgility = value;
    }

    public float MinOversteering
    {
        get => _minOversteering;
        set => _minOversteering = value;
    }

    public float MaxOversteering
    {
        get => _maxOversteering;
        set => _maxOversteering = value;
    }

    public float MinFiability
    {
        get => _minFiability;
        set => _minFiability = value;
    }

    public float MaxFiability
    {
        get => _maxFiability;
        set => _maxFiability = value;
    }

    public string PurchaseTooltipEngine
    {
        get => _purchaseTooltipEngine;
        set => _purchaseTooltipEngine = value;
    }

    public string PurchaseTooltipTires
    {
        get => _purchaseTooltipTires;
        set => _purchaseTooltipTires = value;
    }

    public int RacingCameraSettingsUID
    {
        get => _racingCameraSettingsUID;
        set => _racingCameraSettingsUID = value;
    }

    /// <summary>The cameras for two players in split screen.</summary>
    public int DualSplitCameraSettingsUID
    {
        get => _dualSplitCameraSettingsUID;
        set => _dualSplitCameraSettingsUID = value;
    }

    /// <summary>
    /// Overwrites this record with the values of the passed one, which stays unchanged. Without
    /// cloneUniqueID this record keeps its own id, so a car can take over another's values and
    /// remain distinct. The argument must not be null.
    /// </summary>
    public void Clone(GameplayDescription description, bool cloneUniqueID)
    {
        if (cloneUniqueID)
            _uniqueID = description._uniqueID;
        // Each field is copied by hand, so a new field must be added here, or a clone silently
        // keeps its old value. The fields are numbers, flags, enum values and immutable strings,
        // so later changes to one record don't affect the other.
        _name = description._name;
        _constructorUID = description._constructorUID;
        _subClass = description._subClass;
        _hasRearEngine = description._hasRearEngine;
        _minSpeed = description._minSpeed;
        _minAcceleration = description._minAcceleration;
        _minBrake = description._minBrake;
        _minAgility = description._minAgility;
        _minOversteering = description._minOversteering;
        _minFiability = description._minFiability;
        _maxSpeed = description._maxSpeed;
        _maxAcceleration = description._maxAcceleration;
        _maxBrake = description._maxBrake;
        _maxAgility = description._maxAgility;
        _maxOversteering = description._maxOversteering;
        _maxFiability = description._maxFiability;
        _purchaseTooltipEngine = description._purchaseTooltipEngine;
        _purchaseTooltipTires = description._purchaseTooltipTires;
        _racingCameraSettingsUID = description._racingCameraSettingsUID;
        _dualSplitCameraSettingsUID = description._dualSplitCameraSettingsUID;
    }
}
