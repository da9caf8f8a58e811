using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.Purchase;

namespace Purchase;

/// <summary>The pack with the season pass of one year.</summary>
public sealed class SeasonPassPackDescription() : IShopPackDescription(CustomPurchaseType.SeasonPass, ConsumableState.BoughtOnce)
{
    [DtdSerializeField]
    internal int _seasonYear;

    [DtdSerializeField]
    internal float _packValue;

    public int SeasonYear => _seasonYear;

    /// <summary>The value of its contents if bought separately, as a multiple of the price.</summary>
    public float PackValue => _packValue;

    public override JSONClass ToJSONString()
    {
        JSONClass json = base.ToJSONString();
        json[Keys.SeasonYear.Value] = JSONNode.Text(_seasonYear);
        return json;
    }
}
