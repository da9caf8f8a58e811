/*
 * Describes a reward through serialized fields: two currency amounts, a card pack ID and lists of
 * item IDs. ItemLists pairs each list with its JSON key, and both HasSomethingToReward and
 * ToJSONString walk those pairs, so the check and the output cover the same items. A season
 * description sends this JSON as the reward for buying its pass.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>A reward of currencies, a card pack and items.</summary>
public sealed class GPEventReward : StoredRecord, IDeletable
{
    [DtdSerializeField]
    internal bool _isSeasonPassExclusive;

    [DtdSerializeField]
    internal int _resourcePoints;

    [DtdSerializeField]
    internal int _kivoCredits;

    [DtdSerializeField]
    internal string _cardPackID = "";

    [DtdSerializeField]
    internal List<string> _liveryIDs = [];

    [DtdSerializeField]
    internal List<string> _stickersIDs = [];

    [DtdSerializeField]
    internal List<string> _helmetIDs = [];

    [DtdSerializeField]
    internal List<string> _carIDs = [];

    [DtdSerializeField]
    internal List<string> _physicalRewardIDs = [];

    [DtdSerializeField]
    internal List<string> _gamertagBannerRewardIDs = [];

    [DtdSerializeField]
    internal List<string> _gamertagBadgeRewardIDs = [];

    /// <summary>Whether the menu shows the reward as locked to players without the season's pass.</summary>
    public bool IsSeasonPassExclusive => _isSeasonPassExclusive;
    public int ResourcePoints => _resourcePoints;
    public int KivoCredits => _kivoCredits;

    /// <summary>The ID of the card pack; empty for none.</summary>
    public string CardPackID => _cardPackID;
    /// <summary>
    /// Hands out the stored list itself, as the other list properties do, so a caller that changes
    /// it changes the reward.
    /// </summary>
    public List<string> LiveryUIDs => _liveryIDs;
    public List<string> StickersUIDs => _stickersIDs;
    public List<string> HelmetIDs => _helmetIDs;
    public List<string> CarIDs => _carIDs;
    public List<string> PhysicalRewardIDs => _physicalRewardIDs;
    public List<string> GamertagBannerRewardIDs => _gamertagBannerRewardIDs;
    public List<string> GamertagBadgeRewardIDs => _gamertagBadgeRewardIDs;

    /// <summary>
    /// One filled part is enough: with both amounts 0, no card pack and a single sticker ID, the
    /// last test gives true. The pass flag alone doesn't count.
    /// </summary>
    public bool HasSomethingToReward() =>
        _resourcePoints >= 1
        || _kivoCredits >= 1
        || !string.IsNullOrEmpty(_cardPackID)
        || ItemLists.Exists(static list => list.Ids is { Count: > 0 });

    public JSONNode ToJSONString()
    {
        var json = new JSONClass
        {
            [Keys.GPEvents.IsSeasonPassExclusive.Value] = _isSeasonPassExclusive,
            [Keys.Wallet.ResourcePoints.Value] = _resourcePoints,
            [Keys.Wallet.KivoTickets.Value] = _kivoCredits,
            [Keys.GPEvents.CardPackID.Value] = _cardPackID,
        };
        // Empty lists are written too, as empty arrays, so their keys are present even if there is
        // nothing to give.
        foreach ((string key, List<string> ids) in ItemLists)
            json[key] = new JSONArray(ids.Select(static id => (JSONNode)id));
        return json;
    }

    public void Delete() { }

    /// <summary>
    /// Built anew on each access, but around the stored lists, so it shows their current contents.
    /// A list left out here would be neither counted nor sent.
    /// </summary>
    private List<(string Key, List<string> Ids)> ItemLists =>
        [
            (Keys.Customization.Liveries.Value, _liveryIDs),
            (Keys.Customization.Stickers.Value, _stickersIDs),
            (Keys.Player.Helmets.Value, _helmetIDs),
            (Keys.Player.Cars.Value, _carIDs),
            (Keys.Purchase.PhysicalItem.Value, _physicalRewardIDs),
            (Keys.Player.GamertagBanner.Value, _gamertagBannerRewardIDs),
            (Keys.Player.GamertagBadge.Value, _gamertagBadgeRewardIDs),
        ];
}
