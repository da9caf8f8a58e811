using global::Network;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.VIP;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>Sells a week of VIP status to players without it.</summary>
public sealed class VIPOfferTile : SpecialOfferTile
{
    private bool _wasSeen;

    public override bool IsValid() => VIPHelper.IsVIPEnabled() && !VIPHelper.IsPlayerVIP();

    /// <summary>Does nothing, because the tile already shows everything.</summary>
    public override void OnInfoButtonClicked() { }

    internal override void OnShown()
    {
        if (!_wasSeen)
            ShopAnalytics.ReportVIPShown();
        _wasSeen = true;
    }

    /// <summary>Fetches the player's data again, because it contains the date on which the VIP status ends.</summary>
    protected override void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        base.OnRewardsReceived(success, rewards);
        if (success && KivoPlayerProfile.Current is { } player)
            RequestHelper.Instance.PerformUpdatePlayerProfile(player, null);
    }
}
