using global::Network;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.VIP;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>A week as VIP, for who isn't one.</summary>
public sealed class VIPOfferTile : SpecialOfferTile
{
    private bool _wasSeen;

    public override bool IsValid() => VIPHelper.IsVIPEnabled() && !VIPHelper.IsPlayerVIP();

    /// <summary>The tile says all: nothing more can be opened.</summary>
    public override void OnInfoButtonClicked()
    {
    }

    internal override void OnShown()
    {
        if (!_wasSeen) ShopAnalytics.ReportVIPShown();
        _wasSeen = true;
    }

    /// <summary>How long it lasts, the player's data tells.</summary>
    protected override void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        base.OnRewardsReceived(success, rewards);
        if (success && KivoPlayerProfile.Current is { } player) RequestHelper.Instance.PerformUpdatePlayerProfile(player, null);
    }
}
