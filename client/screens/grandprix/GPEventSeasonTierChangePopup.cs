using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Shows that the player has reached another tier of the season.</summary>
public sealed class GPEventSeasonTierChangePopup : GPEventPopup<GPEventSeasonTierChangePopup>
{
    [Authored]
    internal Label _headerTitleText = null!;

    [Authored]
    internal LocalizedRichText _contentHeaderText = null!;

    [Authored]
    internal LocalizedRichText _tierText = null!;

    [Authored]
    internal Image _tierImage = null!;

    [Authored]
    internal GPEventRewardTypeSprite _backgroundHeader = null!;

    [Authored]
    internal List<RewardQualityInfo> _rewardQualityInfos = [];

    public bool TryShow(GPEventSeasonDescription? seasonDescription, GPEventSeasonProfile? gpEventSeasonProfile)
    {
        if (seasonDescription is null || gpEventSeasonProfile is null)
            return false;
        if (seasonDescription.GetRewardByTier(gpEventSeasonProfile.RewardTier) is not { } reward)
        {
            Logger.LogError(GetType().Name, $"No reward found from tier {gpEventSeasonProfile.RewardTier}");
            Hide();
            return false;
        }
        _popup.ShowQueued(ModalWindowOrder.Season);
        _headerTitleText.Text = seasonDescription.LocalizedName;
        _backgroundHeader.Show(reward.RewardQuality);
        if (FindRewardQualityInfo(reward.RewardQuality) is not { } info)
            return true;
        _contentHeaderText.SetUniqueId(info.LocalizedString.Identifier);
        _contentHeaderText.AddReplacementString("%%count%%", reward.ComputeRewardQualityNumberText());
        Color32 color = info.Color;
        _tierText.AddReplacementString(
            "%%rewardType%%",
            $"<b><color=#{color.R:X2}{color.G:X2}{color.B:X2}>{reward.ComputeLocalizedRewardQuality().ToUpper(System.Globalization.CultureInfo.CurrentCulture)}</color></b>"
        );
        _tierImage.SceneObject.SetActive(info.Sprite is not null);
        _tierImage.Sprite = info.Sprite;
        return true;
    }

    public RewardQualityInfo? FindRewardQualityInfo(RewardQuality rewardQuality) =>
        _rewardQualityInfos.Find(info => info.RewardQuality == rewardQuality);

    // Bound to the button.
    public void OnCloseButton() => Hide();
}
