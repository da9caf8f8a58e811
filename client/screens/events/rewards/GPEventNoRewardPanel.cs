using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>What the player has reached when it brings nothing, and what it would have taken.</summary>
public sealed class GPEventNoRewardPanel : Component
{
    [Authored] internal Label _eventTitleText = null!, _pointsText = null!;

    /// <summary>With "%%points%%": those that the first prize asks for.</summary>
    [Authored] internal LocalizedRichText _neededPoints = null!;
    [Authored] internal Button _closeButton = null!;

    private IKivoEventProfile? _profile;
    private Action? _popupCloseAction;

    public void InitializePanelForEvent(IKivoEventDescription eventDescription, IKivoEventProfile eventProfile, Action popupCloseAction)
    {
        (_profile, _popupCloseAction) = (eventProfile, popupCloseAction);
        _eventTitleText.Text = eventDescription.LocalizedName;
        _pointsText.Text = GPEventHelper.ComputePointsLocalizedText(eventProfile is GPEventSeasonProfile entered ? entered.ComputeTotalPoints() : 0);
        GPEventSeasonDescription? season = eventDescription as GPEventSeasonDescription;
        int needed = season is { GPEventRewardsWithCondition: { Count: > 0 } tiers } ? tiers.Min(tier => season.GetMinScoreForRewardTier(tier.Tier)) : 0;
        _neededPoints.SceneObject.SetActive(needed > 0);
        _neededPoints.AddReplacementString("%%points%%", StringFormattingTools.DotThousandSeparator(needed));
        _closeButton.Interactable = true;
    }

    // Bound to the button. Whatever comes of it, nobody has to look at this any longer.
    public void OnCloseButton()
    {
        if (!_closeButton.Interactable || _profile is not { } profile) return;
        _closeButton.Interactable = false;
        GPEventRewardPopup.AskForRewards(profile, (_, _, _) =>
        {
            if (this == null) return;
            _profile = null;
            _popupCloseAction?.Invoke();
        });
    }
}
