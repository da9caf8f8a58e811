using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Shop;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Buys one of today's parts in the shop.</summary>
public sealed class GSClaimDailyPartRequest(
    KivoPlayerProfile playerProfile,
    int dailySlotIndex,
    Action<bool, RnDProfile?, KivoShopProfile?, ShopDailySlot?>? callback
) : IGSRequest
{
    private const string FORBIDDEN = "forbidden";

    /// <summary>The ID of the part that the player chose. The services reject the request if this part is no longer for sale.</summary>
    private readonly string _shownPart = FindSlot(playerProfile.ShopProfile, dailySlotIndex)?.ItemId ?? "";

    private ShopDailySlot? _slot;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override IReadOnlyCollection<string> RejectionKeys => [FORBIDDEN];

    protected override void SendRequest() =>
        SendEvent(
            Keys.DailyPack.ClaimDailyPackEventKey.Value,
            new JSONClass { [Keys.DailyPack.SlotIndex.Value] = dailySlotIndex, [Keys.Purchase.Item.Value] = _shownPart }
        );

    protected override bool Read(JSONNode data)
    {
        _slot = new ShopDailySlot();
        return Read(data, "R&D profile", playerProfile.RndProfile.SetFromJSON)
            && Read(data, "SHOP profile", playerProfile.ShopProfile.SetFromJSON)
            && Read(data, "ShopDailySlot", player => _slot.SetFromJSON(player?[Keys.Values.Value]));
    }

    protected override void OnSuccess(JSONNode response) =>
        callback.Alive?.Invoke(true, playerProfile.RndProfile, playerProfile.ShopProfile, _slot);

    protected override void OnFailure(JSONNode? response) =>
        callback.Alive?.Invoke(false, IsRejected ? playerProfile.RndProfile : null, IsRejected ? playerProfile.ShopProfile : null, null);

    private static ShopDailySlot? FindSlot(KivoShopProfile shop, int index) =>
        index == 0 ? shop.FirstShopDailySlot : shop.SecondShopDailySlot;
}
