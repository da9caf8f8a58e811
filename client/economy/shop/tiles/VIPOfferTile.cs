using global::Network;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.VIP;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>A week as VIP, for who isn't one.</summary>
public sealed class VIPOfferTile : SpecialOfferTile
{
    public override bool IsValid() => VIPHelper.IsVIPEnabled() && !VIPHelper.IsPlayerVIP();

    public override void OnInfoButtonClicked()
    {
        base.OnInfoButtonClicked();
        ShopAnalytics.ShowVIP();
    }

    /// <summary>How long it lasts, the player's data tells.</summary>
    protected override void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        base.OnRewardsReceived(success, rewards);
        if (success && KivoPlayerProfile.Current is { } player) RequestHelper.Instance.PerformUpdatePlayerProfile(player, null);
    }
}
