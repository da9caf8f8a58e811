using Store;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Savegame;

namespace Zorvik.Kivo.Shop;

public enum ShopOfferType
{
    LeaguePack = 0,
    SeasonPass = 2,
}

/// <summary>An offer that the shop highlights.</summary>
public abstract class IShopOffer(ShopOfferType offerType) : ISavable
{
    private protected const string OFFER_TYPE_KEY = "_offerType";
    private protected const string STORE_ITEM_KEY = "_storeItem";

    public ShopOfferType OfferType { get; } = offerType;

    /// <summary>The item of the store; null if it is no longer sold.</summary>
    public virtual IQuorStoreItem? StoreItem => null;

    public static bool TryGetTypeFromJSON(JSONNode? json, out ShopOfferType offerType)
    {
        JSONNode? type = json?[OFFER_TYPE_KEY];
        offerType = (ShopOfferType)(type?.AsInt ?? 0);
        return type is not null;
    }

    /// <summary>Reads a stored offer. Returns null if it can't be read or its type is unknown.</summary>
    public static IShopOffer? Load(JSONNode? json)
    {
        if (!TryGetTypeFromJSON(json, out ShopOfferType offerType))
            return null;
        IShopOffer? offer = offerType switch
        {
            ShopOfferType.LeaguePack => new LeagueShopOffer(),
            ShopOfferType.SeasonPass => new SeasonPassOffer(),
            _ => null,
        };
        return offer?.LoadFromJSON(json, null) == true ? offer : null;
    }

    public virtual JSONNode SaveToJSON(Savegame.Savegame.Param? param) => new JSONClass { [OFFER_TYPE_KEY] = $"{(int)OfferType}" };

    public virtual bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param) => json?.HasKey(OFFER_TYPE_KEY) == true;

    private protected static IQuorStoreItem? FindItem(JSONNode json) =>
        QuorStoreManager.TryGetInstance?.GetStoreItem(json[STORE_ITEM_KEY].AsText);
}

/// <summary>The pack of a league. It is offered for a limited time after the player has reached the league for the first time.</summary>
public sealed class LeagueShopOffer : IShopOffer
{
    private const string LEAGUE_INDEX_KEY = "_leagueIndex";

    private IQuorStoreItem? _storeItem;

    public LeagueShopOffer()
        : base(ShopOfferType.LeaguePack) { }

    public LeagueShopOffer(int leagueIndex, IQuorStoreItem storeItem)
        : this() => (LeagueIndex, _storeItem) = (leagueIndex, storeItem);

    public int LeagueIndex { get; private set; }
    public override IQuorStoreItem? StoreItem => _storeItem;

    public override JSONNode SaveToJSON(Savegame.Savegame.Param? param)
    {
        JSONNode json = base.SaveToJSON(param);
        json[LEAGUE_INDEX_KEY] = $"{LeagueIndex}";
        json[STORE_ITEM_KEY] = StoreItem?.Id ?? "";
        return json;
    }

    public override bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param)
    {
        if (!base.LoadFromJSON(json, param) || !json!.HasKey(LEAGUE_INDEX_KEY) || !json.HasKey(STORE_ITEM_KEY))
            return false;
        LeagueIndex = json[LEAGUE_INDEX_KEY].AsInt;
        _storeItem = FindItem(json);
        return true;
    }
}

/// <summary>The pass of a running season.</summary>
public sealed class SeasonPassOffer : IShopOffer
{
    /// <summary>The JSON key under which the season's id is stored.</summary>
    private const string SEASON_YEAR_KEY = "_seasonYear";

    private IQuorStoreItem? _storeItem;

    public SeasonPassOffer()
        : base(ShopOfferType.SeasonPass) { }

    public SeasonPassOffer(int seasonUId)
        : this() => (SeasonUId, _storeItem) = (seasonUId, QuorStoreManager.TryGetInstance?.GetStoreItem(SeasonPassHelper.EventPassOffer));

    public int SeasonUId { get; private set; }
    public override IQuorStoreItem? StoreItem => _storeItem;

    public override JSONNode SaveToJSON(Savegame.Savegame.Param? param)
    {
        JSONNode json = base.SaveToJSON(param);
        json[SEASON_YEAR_KEY] = $"{SeasonUId}";
        json[STORE_ITEM_KEY] = StoreItem?.Id ?? "";
        return json;
    }

    public override bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param)
    {
        if (!base.LoadFromJSON(json, param) || !json!.HasKey(SEASON_YEAR_KEY) || !json.HasKey(STORE_ITEM_KEY))
            return false;
        SeasonUId = json[SEASON_YEAR_KEY].AsInt;
        _storeItem = FindItem(json);
        return true;
    }
}

/// <summary>Any item of the store, for screens that list offers. It is never stored.</summary>
public sealed class GenericShopOffer(IQuorStoreItem? storeItem) : IShopOffer(ShopOfferType.LeaguePack)
{
    public override IQuorStoreItem? StoreItem => storeItem;
}
