/*
 * Stores how many crafting points went into one module type, and converts this to and from JSON.
 * Changes made through the constructor with values or the property mark the record dirty, while
 * Clear and SetFromJSON leave it clean.
 */
using Zorvik.Serialization;

namespace QuorProfile;

/// <summary>Points that the player has put into one module of a car.</summary>
public sealed class QuorCraftingModuleProfile : IProfile
{
    private const string ModuleTypeUniqueIDKey = "moduleTypeUID";
    private const string InvestedCraftingPointsKey = "investedCP";

    /// <summary>
    /// int.MaxValue means that no module type has been set; Clear restores it.
    /// </summary>
    [DtdSerializeField]
    private int _moduleTypeUniqueID = int.MaxValue;

    [DtdSerializeField]
    private int _investedCraftingPoints;

    public QuorCraftingModuleProfile() { }

    public QuorCraftingModuleProfile(int moduleTypeUniqueID, int investedCraftingPoints)
    {
        _moduleTypeUniqueID = moduleTypeUniqueID;
        _investedCraftingPoints = investedCraftingPoints;
        _SetDirty();
    }

    /// <summary>
    /// The copy is dirty even if the other record is clean, because the constructor it calls marks
    /// it.
    /// </summary>
    public QuorCraftingModuleProfile(QuorCraftingModuleProfile other)
        : this(other._moduleTypeUniqueID, other._investedCraftingPoints) { }

    public int ModuleTypeUniqueID => _moduleTypeUniqueID;

    public int InvestedCraftingPoints
    {
        get => _investedCraftingPoints;
        set => Change(ref _investedCraftingPoints, value);
    }

    public void Clear()
    {
        _moduleTypeUniqueID = int.MaxValue;
        _investedCraftingPoints = 0;
        _CleanDirty();
    }

    /// <summary>
    /// Writes both values even when nothing has changed, whatever ignoreDirty says.
    /// </summary>
    public override JSONNode? ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [ModuleTypeUniqueIDKey] = JSONNode.Text(_moduleTypeUniqueID),
            [InvestedCraftingPointsKey] = JSONNode.Text(_investedCraftingPoints),
        };

    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        // Clearing first means that a failed read leaves an empty record, not the old values.
        Clear();
        if (profileJSON?[ModuleTypeUniqueIDKey] is not { } type || profileJSON[InvestedCraftingPointsKey] is not { } points)
            return false;
        _moduleTypeUniqueID = type.AsInt;
        _investedCraftingPoints = points.AsInt;
        return true;
    }

    public override string ToString() => $"[Car Module {_moduleTypeUniqueID}] CP Count : {_investedCraftingPoints}";
}
