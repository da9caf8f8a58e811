/*
 * Shows a shop tile whose pack is requested through VIPHelper. Initialise fills in the texts from
 * the pack's description, and a click on the buy button sends the request, whose answer arrives in
 * OnRewardReceived. CheckAvailable sets the covering layer and runs on setup, on enabling and on
 * each click, since the VIP status can change while the tile exists.
 */
using Purchase;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.UI;
using Zorvik.Kivo.VIP;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>A box of parts, which VIPs can open once per day.</summary>
public sealed class VIPBoxTile : IShopTile
{
    [Authored]
    internal LocalizedRichText _localizedBoxContent = null!;

    [Authored]
    internal LocalizedRichText _leagueTierText = null!;

    [Authored]
    internal LocalizedString _eliteLeagueLocalizedString = new();

    [Authored]
    internal LocalizedString _leagueTierLocalizedString = new();

    /// <summary>Covers the box of a player who is no longer a VIP.</summary>
    [Authored]
    internal SceneObject _teasingLayer = null!;

    public override TileType TileType => TileType.VIPBox;
    public override ShopContentType ShopPopupContent => ShopContentType.PerformancePartsPack;

    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        StartLoading();
        var pack = base.Initialise(desc, priorityLoad) ? desc!.Purchasable as IShopPackDescription : null;
        if (pack is not null)
        {
            _localizedBoxContent.AddReplacementString("%%count%%", $"{pack.MaxPartCount}");
            NameLeague(_leagueTierText, _eliteLeagueLocalizedString, _leagueTierLocalizedString);
        }
        // Also runs without a pack, so that the layer is set and loading ends even when Initialise
        // returns false.
        CheckAvailable();
        StopLoading();
        return pack is not null;
    }

    /// <summary>Updates the tile, because the VIP status may have ended in the meantime.</summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        CheckAvailable();
    }

    /// <summary>
    /// While VIP is disabled altogether the layer stays hidden, even though the player isn't a VIP.
    /// </summary>
    public void CheckAvailable() => _teasingLayer.SetActive(VIPHelper.IsVIPEnabled() && !VIPHelper.IsPlayerVIP());

    public override void OnBuyButtonClicked()
    {
        CheckAvailable();
        if (!VIPHelper.IsPlayerVIP() || KivoPlayerProfile.Current is not { } player)
            return;
        // OnRewardReceived undoes this, so a path that blocks here must end in that callback.
        KivoRewardFeedbackManager.TryGetInstance?.BlockInputs(true);
        VIPHelper.SendDailyPremiumPackCollect(player, OnRewardReceived);
        ShopAnalytics.ReportVIPBoxCollected();
    }

    private void OnRewardReceived(bool success, int[]? partUIDs)
    {
        // Comes before the check, because a failed request must release the inputs too.
        KivoRewardFeedbackManager.TryGetInstance?.BlockInputs(false);
        if (!success || partUIDs is null)
            return;
        ShopHelpers.RevealParts(partUIDs);
        RaiseRefresh();
    }
}
