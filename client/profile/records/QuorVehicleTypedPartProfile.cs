/*
 * Holds one slot of a car: the type of part it takes, the part now fitted, the best one bought,
 * and the sub-parts that sit on it, so the parts form a tree. The copy constructor walks this tree
 * by calling itself, while the dirty check, cleaning, writing, reading and comparing hand the
 * sub-parts to ProfileList. The property setters go through Change, but Clear and SetFromJSON
 * write the fields directly and then call _CleanDirty, so that loaded data doesn't count as a
 * change.
 */
using System.Runtime.CompilerServices;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>A part that is fitted to a car or to another part. The ID <see cref="int.MaxValue"/> means that there is no part.</summary>
public sealed class QuorVehicleTypedPartProfile : IProfile
{
    [DtdSerializeField]
    private int _typeUniqueID = int.MaxValue;

    [DtdSerializeField]
    private int _currentPartUniqueID = int.MaxValue;

    [DtdSerializeField]
    private int _bestBoughtPartUniqueID = int.MaxValue;

    [DtdSerializeField]
    private readonly DirtyList<QuorVehicleTypedPartProfile> _slotSubPartProfiles = new();

    public QuorVehicleTypedPartProfile() { }

    public QuorVehicleTypedPartProfile(int typeUniqueID) => _typeUniqueID = typeUniqueID;

    /// <summary>
    /// Copies the whole tree. Each sub-part goes through this constructor too, so the copy and the
    /// source share no part objects.
    /// </summary>
    public QuorVehicleTypedPartProfile(QuorVehicleTypedPartProfile other)
        : this(other._typeUniqueID)
    {
        _currentPartUniqueID = other._currentPartUniqueID;
        _bestBoughtPartUniqueID = other._bestBoughtPartUniqueID;
        foreach (QuorVehicleTypedPartProfile part in other._slotSubPartProfiles)
            _slotSubPartProfiles._CleanAdd(new QuorVehicleTypedPartProfile(part));
        // The fields above are set without Change, so the copy has to be marked here. Each copied
        // sub-part marks itself in the same way.
        _SetDirty();
    }

    public int TypeUniqueID
    {
        get => _typeUniqueID;
        set => Change(ref _typeUniqueID, value);
    }

    public int CurrentPartUniqueID
    {
        get => _currentPartUniqueID;
        set => Change(ref _currentPartUniqueID, value);
    }

    public int BestBoughtPartUniqueID
    {
        get => _bestBoughtPartUniqueID;
        set => Change(ref _bestBoughtPartUniqueID, value);
    }

    public DirtyList<QuorVehicleTypedPartProfile> SlotSubPartProfiles => _slotSubPartProfiles;

    public void Clear()
    {
        _typeUniqueID = int.MaxValue;
        _currentPartUniqueID = int.MaxValue;
        _bestBoughtPartUniqueID = int.MaxValue;
        _slotSubPartProfiles.Clear();
        _CleanDirty();
    }

    /// <summary>
    /// A change deep in the tree must reach the root, so the sub-parts are asked as well as this
    /// part's own state.
    /// </summary>
    public override bool IsDirty() => base.IsDirty() || IsSlotSubPartProfilesDirty();

    public bool IsSlotSubPartProfilesDirty() => ProfileList.IsDirty(_slotSubPartProfiles);

    public override void _CleanDirty()
    {
        base._CleanDirty();
        // Without this step a changed sub-part would keep IsDirty true after cleaning.
        ProfileList.CleanDirty(_slotSubPartProfiles);
    }

    /// <summary>Writes the part. Returns null for a slot without any part.</summary>
    public override JSONNode? ToJSONString(bool ignoreDirty)
    {
        JSONArray parts = ProfileList.Write(_slotSubPartProfiles, ignoreDirty);
        // The type ID alone doesn't count as content: a slot with type 7 but no fitted, bought or
        // written sub-part gives null.
        if (_currentPartUniqueID == int.MaxValue && _bestBoughtPartUniqueID == int.MaxValue && parts.Count == 0)
            return null;
        var json = new JSONClass
        {
            [Keys.TypeUID.Value] = JSONNode.Text(_typeUniqueID),
            [Keys.CurrentPartUID.Value] = JSONNode.Text(_currentPartUniqueID),
        };
        // Left out when both IDs match, because SetFromJSON then falls back to the current part.
        // With current 12 and best 12 only 12 is written once; with best 15 both are written.
        if (_bestBoughtPartUniqueID != _currentPartUniqueID)
            json[Keys.BestBoughtPartUID.Value] = JSONNode.Text(_bestBoughtPartUniqueID);
        if (parts.Count > 0)
            json[Keys.TypedPartProfiles.Value] = parts;
        return json;
    }

    public override bool SetFromJSON(JSONNode? carPartJSON)
    {
        // Comes before the checks, so a failed read leaves an empty part and not the old values.
        // If only the sub-parts fail, the IDs read before them stay.
        Clear();
        if (carPartJSON?[Keys.TypeUID.Value] is not { } type || carPartJSON[Keys.CurrentPartUID.Value] is not { } current)
            return false;
        _typeUniqueID = type.AsInt;
        _currentPartUniqueID = current.AsInt;
        _bestBoughtPartUniqueID = carPartJSON[Keys.BestBoughtPartUID.Value] is { } best ? best.AsInt : _currentPartUniqueID;
        // A missing list is no error, because ToJSONString omits it when there are no sub-parts.
        if (carPartJSON[Keys.TypedPartProfiles.Value] is { } parts && !SetSlotSubPartsProfilesFromJSON(parts))
            return false;
        _CleanDirty();
        return true;
    }

    /// <summary>
    /// The test rejects a part whose type ID is still int.MaxValue, which is what SetFromJSON
    /// leaves behind when the type or current ID is missing.
    /// </summary>
    public bool SetSlotSubPartsProfilesFromJSON(JSONNode? node) =>
        ProfileList.Read(_slotSubPartProfiles, node, static part => part.TypeUniqueID != int.MaxValue);

    /// <summary>Compares the fitted parts. Parts that were bought but aren't fitted are ignored.</summary>
    public override bool Equals(object? obj) =>
        obj is QuorVehicleTypedPartProfile other
        && _typeUniqueID == other._typeUniqueID
        && _currentPartUniqueID == other._currentPartUniqueID
        && ProfileList.AreEqual(_slotSubPartProfiles, other._slotSubPartProfiles);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() => $"[Car Part Type {_typeUniqueID}] Current part : {_currentPartUniqueID}";
}
