using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.Purchase;

namespace Purchase;

/// <summary>The pass of a year.</summary>
public sealed class SeasonPassPackDescription() : IShopPackDescription(CustomPurchaseType.SeasonPass, ConsumableState.BoughtOnce)
{
    [DtdSerializeField] internal int _seasonYear;
    [DtdSerializeField] internal float _packValue;

    public int SeasonYear => _seasonYear;

    /// <summary>What its things would cost one by one.</summary>
    public float PackValue => _packValue;

    public override JSONClass ToJSONString()
    {
        JSONClass json = base.ToJSONString();
        json[Keys.SeasonYear.Value] = JSONNode.Text(_seasonYear);
        return json;
    }
}
