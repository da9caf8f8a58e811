/*
 * Adds a league index and two currency amounts to a shop pack, and exposes the amounts both as
 * rewards and as JSON.
 */
using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Purchase;

/// <summary>A one-time offer for players who are new in a league.</summary>
public sealed class LeaguePackDescription() : IShopPackDescription(CustomPurchaseType.LeaguePack, ConsumableState.BoughtOnce)
{
    [DtdSerializeField]
    internal int _leagueIndex;

    [DtdSerializeField]
    internal int _kivoCredits;

    [DtdSerializeField]
    internal int _resourcePoints;

    public int LeagueIndex => _leagueIndex;
    public int KivoCredits => _kivoCredits;
    public int ResourcePoints => _resourcePoints;

    /// <summary>
    /// Builds a new list from the current amounts on each read. Both rewards are listed even if an
    /// amount is 0.
    /// </summary>
    private protected override IReadOnlyList<Reward> GivenRewards =>
        [new(Consumable.ResourcePoint, _resourcePoints), new(Consumable.KivoTicket, _kivoCredits)];

    public override JSONClass ToJSONString()
    {
        JSONClass json = base.ToJSONString();
        json[Keys.Purchase.LeagueIndex.Value] = JSONNode.Text(_leagueIndex);
        // The credits go under the wallet's ticket key, matching the KivoTicket reward above.
        json[Keys.Wallet.KivoTickets.Value] = JSONNode.Text(_kivoCredits);
        json[Keys.Wallet.ResourcePoints.Value] = JSONNode.Text(_resourcePoints);
        return json;
    }
}
