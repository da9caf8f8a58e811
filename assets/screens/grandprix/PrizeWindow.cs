using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>What a season has brought at its end. It comes by itself.</summary>
internal sealed class PrizeWindow : IMenuArea
{
    public static void AddTo(MenuParts menu) => menu.Popups.SceneObject.AddComponent<GPEventCheckRewards>()._rewardPopup = Add(menu.Popups, menu.Content);

    public static GPEventRewardPopup Add(Component popups, ContentOutput content)
    {
        GPEventRewardPopup popup = RewardPopups.MakeStage<GPEventRewardPopup>(popups, "Season's prize", out UiRect stage);
        popup._type = PopupType.GPEventReward;
        UiRect place = UiKit.Box(stage, "Prize").Fill();
        GPEventSeriesRewardPanel prize = popup._rewardPopup = place.SceneObject.AddComponent<GPEventSeriesRewardPanel>();
        UiKit.Text(place, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, -64f, 1400f, 56f).Says("LEVEL_CONGRATULATIONS");
        prize._eventTitleText = UiKit.Fit(UiKit.Text(place, UiStyle.Title, "", alignment: UiAnchor.MiddleCenter)).At(UiAnchor.TopCenter, 0f, -118f, 1500f, 104f);
        prize._cupImage = TierPieces.Cup(place, content).At(UiAnchor.TopCenter, 0f, -236f, 210f, 210f);
        prize._eventTierText = UiKit.Fit(UiKit.Text(place, UiStyle.WindowTitle, "", alignment: UiAnchor.MiddleRight)).At(UiAnchor.TopCenter, -420f, -300f, 560f, 72f);
        prize._pointsText = UiKit.Fit(UiKit.Text(place, UiStyle.WindowTitle, "", UiStyle.Gold)).At(UiAnchor.TopCenter, 420f, -300f, 560f, 72f);
        prize._rewardsUI = TierPieces.AddCards(UiKit.Box(place, "Cards").At(UiAnchor.TopCenter, 0f, -484f, 1500f, 440f));
        prize._collectRewardButton = UiKit.Button(place, "", isMain: true).At(UiAnchor.BottomCenter, 0f, 56f, UiStyle.ButtonWidth + 60f, UiStyle.ButtonHeight)
            .Calls(prize.OnCollectButton).Says("LEVEL_COLLECT");
        popup._defaultSelectable = prize._collectRewardButton.SceneObject;
        return popup;
    }
}
