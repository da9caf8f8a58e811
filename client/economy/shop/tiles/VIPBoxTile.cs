using Purchase;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.UI;
using Zorvik.Kivo.VIP;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>The parts that a VIP is given each day.</summary>
public sealed class VIPBoxTile : IShopTile
{
    [Authored] internal LocalizedRichText _localizedBoxContent = null!;

    public override TileType TileType => TileType.VIPBox;
    public override ShopContentType ShopPopupContent => ShopContentType.PerformancePartsPack;

    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        StartLoading();
        var pack = base.Initialise(desc, priorityLoad) ? desc!.Purchasable as IShopPackDescription : null;
        if (pack is not null) _localizedBoxContent.AddReplacementString("%%count%%", $"{pack.MaxPartCount}");
        StopLoading();
        return pack is not null;
    }

    public override void OnBuyButtonClicked()
    {
        if (!VIPHelper.IsPlayerVIP() || KivoPlayerProfile.Current is not { } player) return;
        KivoRewardFeedbackManager.TryGetInstance?.BlockInputs(true);
        VIPHelper.SendDailyPremiumPackCollect(player, OnRewardReceived);
        ShopAnalytics.CollectVIPBox();
    }

    private void OnRewardReceived(bool success, int[]? partUIDs)
    {
        KivoRewardFeedbackManager.TryGetInstance?.BlockInputs(false);
        if (!success || partUIDs is null) return;
        KivoRewardFeedbackManager.TryGetInstance?.DisplayPartsFeedback([.. partUIDs.Select(RnDHelpers.FindPartDesc).OfType<PerformancePartDescription>()], null, haveNext: false);
        RnDHelpers.RefreshMainMenuPartNotifications();
        RaiseRefresh();
    }
}
