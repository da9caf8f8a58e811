using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>Opens a zone of the map to whoever buys the entry.</summary>
public sealed class PurchaseActionUnlockZone : StoredRecord, IPurchaseAction
{
    [DtdSerializeField] internal int _unlockedZoneId = int.MaxValue;

    public int UnlockedZoneId => _unlockedZoneId;

    public JSONNode ToJSONString() => new JSONClass
    {
        [Keys.ActionType.Value] = nameof(PurchaseActionUnlockZone),
        [Keys.UID.Value] = JSONNode.Text(_unlockedZoneId),
    };
}
