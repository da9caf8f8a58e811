using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>What a model says to a part or a paint.</summary>
public enum ModelInstallableStatus
{
    Default = 0,
    Installable = 1,
    NonInstallable = 2,

    /// <summary>The part or paint belongs to another car.</summary>
    WrongModel = 3,
}

/// <summary>What a model says to one part, paint or decal. If it can't be fitted, the rest doesn't matter.</summary>
public sealed class ModelInstallableRule : StoredRecord
{
    [DtdSerializeField] internal bool _installable;
    [DtdSerializeField] internal bool _purchased;
    [DtdSerializeField] internal bool _potentialDefault;

    public bool Installable { get => _installable; set => _installable = value; }

    /// <summary>The part or paint comes with the model.</summary>
    public bool Purchased { get => _purchased; set => _purchased = value; }

    /// <summary>A new car may have it.</summary>
    public bool PotentialDefault { get => _potentialDefault; set => _potentialDefault = value; }
}
