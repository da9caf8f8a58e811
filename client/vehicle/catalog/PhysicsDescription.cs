using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>The data for a car's simulation, and how it changes with the car's upgrades.</summary>
public sealed partial class PhysicsDescription(int uniqueID)
{
    /// <summary>Older data begins with outdated records of this length in bytes. Newer data is always shorter.</summary>
    private const int OldModelsLength = 10150;

    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal DateTime _contentDate;

    [DtdSerializeField]
    internal List<byte> _content = [];

    [DtdSerializeField]
    internal List<byte> _levelingModels = [];

    private LevelingAccelerationModel _levelingAccelerationModel = new();
    private LevelingMaxVelocityModel _levelingMaxVelocityModel = new();
    private LevelingBrakingModel _levelingBrakingModel = new();
    private LevelingAgilityModel _levelingAgilityModel = new();
    private LevelingOversteeringModel _levelingOversteeringModel = new();
    private LevelingDataRange _levelingDataRange = new();

    public PhysicsDescription()
        : this(0) { }

    /// <summary>The same id as the car's.</summary>
    public int UniqueID => _uniqueID;

    /// <summary>When the car's data was last changed.</summary>
    public DateTime ContentDate => _contentDate;

    /// <summary>A copy of the car's data.</summary>
    public byte[] Content
    {
        get => [.. _content];
        set => Change(ref _content, [.. value]);
    }

    // The following models each rate one aspect of the car, for example its braking, from 0 to 1.

    public LevelingAccelerationModel LevelingAccelerationModel
    {
        get => _levelingAccelerationModel;
        set => Change(ref _levelingAccelerationModel, value);
    }

    public LevelingMaxVelocityModel LevelingMaxVelocityModel
    {
        get => _levelingMaxVelocityModel;
        set => Change(ref _levelingMaxVelocityModel, value);
    }

    public LevelingBrakingModel LevelingBrakingModel
    {
        get => _levelingBrakingModel;
        set => Change(ref _levelingBrakingModel, value);
    }

    public LevelingAgilityModel LevelingAgilityModel
    {
        get => _levelingAgilityModel;
        set => Change(ref _levelingAgilityModel, value);
    }

    public LevelingOversteeringModel LevelingOversteeringModel
    {
        get => _levelingOversteeringModel;
        set => Change(ref _levelingOversteeringModel, value);
    }

    /// <summary>The range in which upgrades change the car's data.</summary>
    public LevelingDataRange LevelingDataRange
    {
        get => _levelingDataRange;
        set => Change(ref _levelingDataRange, value);
    }

    public void Clone(PhysicsDescription source, bool cloneUniqueID)
    {
        if (cloneUniqueID)
            _uniqueID = source._uniqueID;
    }

    public void OnPreSerialize()
    {
        using var stream = new MemoryStream();
        using var writer = new SerializationWriter(stream, allowUpdateHeader: false, length: -1);
        _levelingDataRange.Serialize(writer);
        _levelingModels = [.. stream.ToArray()];
    }

    /// <summary>Reads the range in which upgrades change the car's data. Ignores unreadable data.</summary>
    public void OnPostDeserialize()
    {
        if (_levelingModels.Count == 0)
            return;
        try
        {
            using var stream = new MemoryStream([.. _levelingModels]);
            using var reader = new SerializationReader(stream, length: -1);
            if (_levelingModels.Count > OldModelsLength)
                stream.Position += OldModelsLength;
            var range = new LevelingDataRange();
            range.Deserialize(reader);
            _levelingDataRange = range;
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            Log.Warning($"uniqueID: {_uniqueID}, OnPostDeserialize exception: {error.Message}", error);
        }
    }

    /// <summary>Returns whether the other description belongs to the same car and has the same date.</summary>
    public override bool Equals(object? obj) =>
        obj is PhysicsDescription other && (_uniqueID, _contentDate) == (other._uniqueID, other._contentDate);

    public override int GetHashCode() => _uniqueID;

    private void Change<T>(ref T field, T value)
    {
        field = value;
        _contentDate = DateTime.Now;
    }
}
