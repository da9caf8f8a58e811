using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Kivo.Shop;

namespace Zorvik.Kivo.TargetingMessage.UI;

/// <summary>Announces the Halloween season and offers its pass to players who don't own it.</summary>
public sealed class TargetingMessageHalloweenEvent : CustomTargetingMessagePopup
{
    [Authored]
    internal SceneObject _seasonPassButton = null!;

    private TargetingMessagePopup? _targetingMessagePopup;
    private GPEventSeasonDescription? _halloweenSeasonDescription;

    public override void Initialize(TargetingMessagePopup targetingMessagePopup, string uid)
    {
        _targetingMessagePopup = targetingMessagePopup;
        targetingMessagePopup.PromoLayerUI.Init(
            ShopHelpers.GetGroupedDateBasedPromoByContentType(ShopContentType.SeasonPass),
            computePromoPercentage: false
        );
        _halloweenSeasonDescription = GPEventManager.FindSeason(HalloweenGyroButton.HALLOWEEN_SEASON_UID);
        _seasonPassButton.SetActive(
            _halloweenSeasonDescription is { } season
                && !SeasonPassHelper.DoPlayerOwnSeasonPass(season.UniqueID)
                && SeasonPassHelper.IsEventPassForSale(season)
        );
    }

    // Bound to the button.
    public void OnClick()
    {
        if (_halloweenSeasonDescription is not { } season)
            return;
        _targetingMessagePopup?.ClosePopup();
        MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(MainMenuPage.Event);
        SeasonPassHelper.OpenShopPopUpForSeasonPass(season.UniqueID);
    }

    protected override void OnDestroy()
    {
        _targetingMessagePopup = null;
        _halloweenSeasonDescription = null;
        base.OnDestroy();
    }
}
