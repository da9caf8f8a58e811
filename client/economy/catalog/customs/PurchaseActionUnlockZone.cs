/*
 * Holds the id of the zone that a purchase unlocks and writes it as JSON.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>Unlocks a zone of the map for the buyer.</summary>
public sealed class PurchaseActionUnlockZone : StoredRecord, IPurchaseAction
{
    [DtdSerializeField]
    internal int _unlockedZoneId = int.MaxValue;

    public int UnlockedZoneId => _unlockedZoneId;

    /// <summary>
    /// The action type is the class name, so renaming the class changes the JSON.
    /// </summary>
    public JSONNode ToJSONString() =>
        new JSONClass { [Keys.ActionType.Value] = nameof(PurchaseActionUnlockZone), [Keys.UID.Value] = JSONNode.Text(_unlockedZoneId) };
}
