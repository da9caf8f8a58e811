using QuorProfile;
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Serialization;

/// <summary>The parts of one type that a generated car can have. Levels are indexes in the model's list of installable parts.</summary>
[Storable]
public sealed class PartProfileGenerator : StoredRecord
{
    [Authored]
    [DtdSerializeField]
    internal int _partType = int.MaxValue;

    [Authored]
    [DtdSerializeField]
    internal int _partLevelMin;

    [Authored]
    [DtdSerializeField]
    internal int _partLevelMax;

    public PartProfileGenerator() { }

    public PartProfileGenerator(int partType) => _partType = partType;

    public int PartType
    {
        get => _partType;
        set => _partType = value;
    }

    public int PartLevelMin
    {
        get => _partLevelMin;
        set => _partLevelMin = value;
    }

    public int PartLevelMax
    {
        get => _partLevelMax;
        set => _partLevelMax = value;
    }
}

/// <summary>Paint of one area of a generated car.</summary>
[Storable]
public sealed class PaintProfileGenerator : StoredRecord
{
    [Authored]
    [DtdSerializeField]
    internal PaintTarget _target;

    [Authored]
    [DtdSerializeField]
    internal int _paintUID = int.MaxValue;

    public PaintProfileGenerator() { }

    public PaintProfileGenerator(PaintTarget target) => _target = target;

    public PaintTarget Target => _target;
    public int PaintUID
    {
        get => _paintUID;
        set => _paintUID = value;
    }

    /// <summary>Applies the paint to its area of the car. Returns false if the car doesn't support this paint there.</summary>
    public bool TryModifyPaint(QuorVehicleProfile profile, ModelDescription model)
    {
        if (model.VehicleDescription.FindPaintDescription(_paintUID)?.Target != _target)
            return false;
        profile.SetPaintUniqueID(_target, _paintUID);
        return true;
    }
}
