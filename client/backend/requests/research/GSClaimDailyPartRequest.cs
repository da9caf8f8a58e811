using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Shop;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Buys one of the parts that the shop has today.</summary>
public sealed class GSClaimDailyPartRequest(
    KivoPlayerProfile playerProfile, int dailySlotIndex, Action<bool, RnDProfile?, KivoShopProfile?, ShopDailySlot?>? callback) : IGSRequest
{
    private const string FORBIDDEN = "forbidden";

    /// <summary>What lay there when the player pressed. Until the request goes out it may be another day.</summary>
    private readonly string _seen =
        (dailySlotIndex == 0 ? playerProfile.ShopProfile.FirstShopDailySlot : playerProfile.ShopProfile.SecondShopDailySlot)?.ItemId ?? "";

    private ShopDailySlot? _slot;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override IReadOnlyCollection<string> Refusals => [FORBIDDEN];

    protected override void SendRequest() => SendEvent(Keys.DailyPack.ClaimDailyPackEventKey.Value,
        new JSONClass { [Keys.DailyPack.SlotIndex.Value] = dailySlotIndex, [Keys.Purchase.Item.Value] = _seen });

    protected override bool Read(JSONNode data)
    {
        _slot = new ShopDailySlot();
        return Read(data, "R&D profile", playerProfile.RndProfile.SetFromJSON) && Read(data, "SHOP profile", playerProfile.ShopProfile.SetFromJSON)
            && Read(data, "ShopDailySlot", player => _slot.SetFromJSON(player?[Keys.Values.Value]));
    }

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true, playerProfile.RndProfile, playerProfile.ShopProfile, _slot);

    protected override void OnFailure(JSONNode? response) =>
        callback.Alive?.Invoke(false, IsRefused ? playerProfile.RndProfile : null, IsRefused ? playerProfile.ShopProfile : null, null);
}
