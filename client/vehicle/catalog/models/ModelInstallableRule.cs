using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>Whether a model accepts a part or a paint.</summary>
public enum ModelInstallableStatus
{
    Default = 0,
    Installable = 1,
    NonInstallable = 2,

    /// <summary>The part or paint belongs to another car.</summary>
    WrongModel = 3,
}

/// <summary>
/// A model's rule for one part, paint or decal. <see cref="Purchased"/> and <see cref="PotentialDefault"/> only apply to installable items.
/// </summary>
public sealed class ModelInstallableRule : StoredRecord
{
    [DtdSerializeField]
    internal bool _installable;

    [DtdSerializeField]
    internal bool _purchased;

    [DtdSerializeField]
    internal bool _potentialDefault;

    public bool Installable
    {
        get => _installable;
        set => _installable = value;
    }

    /// <summary>Whether the item is included in the purchase of the model.</summary>
    public bool Purchased
    {
        get => _purchased;
        set => _purchased = value;
    }

    /// <summary>Whether a new car may have the item.</summary>
    public bool PotentialDefault
    {
        get => _potentialDefault;
        set => _potentialDefault = value;
    }
}
