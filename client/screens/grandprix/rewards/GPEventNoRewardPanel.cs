/*
 * Shows an event's title, points and state, and sends a request to consume its rewards when the
 * player closes it. InitializePanelForEvent must run before the close button is used, because it
 * prepares the request and stores the callback for closing. OnCloseButton sends the request, its
 * reply arrives in OnConsumeReward, and Close then invokes the callback. Show and Hide change just
 * the visibility.
 */
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Shows the result of an event that gave no reward, and confirms it to the services.</summary>
public sealed class GPEventNoRewardPanel : Component
{
    /// <summary>
    /// Stands for a value that doesn't apply: an id in the request, or points, whose label is then
    /// hidden.
    /// </summary>
    private const int None = -1;

    [Authored]
    internal Label _eventTitleText = null!;

    [Authored]
    internal Label _pointsText = null!;

    [Authored]
    internal LocalizedRichText _completedLocalizedText = null!;

    [Authored]
    internal Button _closeButton = null!;

    /// <summary>The points needed for the season's first reward, with "%%points%%".</summary>
    [Authored]
    internal LocalizedRichText? _neededPoints;

    private Action? _popupCloseAction;
    private Func<GSConsumeRewardsRequest>? _consumeRewardRequest;

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public void InitializePanelForEvent(IKivoEventDescription eventDescription, IKivoEventProfile eventProfile, Action? popupCloseAction)
    {
        (int season, int prix, int points) = eventProfile switch
        {
            GPEventProfile own => (own.SeasonUID, own.DescriptionUID, own.Points),
            GPEventSeasonProfile own => (own.DescriptionUID, None, own.ComputeTotalPoints()),
            GPEventSpecialEventProfile own => (own.SeasonUID, own.DescriptionUID, None),
            _ => (None, None, None),
        };
        _completedLocalizedText.SceneObject.SetActive(eventProfile is GPEventProfile { Completed: true });
        // A score of 0 is shown; the -1 of special events and unknown profiles hides the label.
        _pointsText.SceneObject.SetActive(points >= 0);
        _pointsText.Text = GPEventHelper.ComputePointsLocalizedText(points);
        _pointsText.Color = Color.White;
        _eventTitleText.Text = eventDescription.LocalizedName;
        ShowNeededPoints(eventDescription as GPEventSeasonDescription);
        _closeButton.Interactable = true;
        // Removing the listener first keeps one subscription when the panel is initialized
        // repeatedly, so a click sends one request.
        _closeButton.Clicked.RemoveListener(OnCloseButton);
        _closeButton.Clicked.AddListener(OnCloseButton);
        _consumeRewardRequest = () => new GSConsumeRewardsRequest(season, prix, OnConsumeReward, None);
        _popupCloseAction = popupCloseAction;
    }

    public void Close()
    {
        _closeButton.Clicked.RemoveListener(OnCloseButton);
        _popupCloseAction?.Invoke();
    }

    public void OnCloseButton()
    {
        // Blocks further clicks until OnConsumeReward enables the button again.
        _closeButton.Interactable = false;
        if (_consumeRewardRequest is { } prepare)
            GSManager.Instance.AddRequest(prepare());
        else
        {
            Logger.LogError(nameof(GPEventNoRewardPanel), "_consumeRewardRequest must not be null when calling this function");
            Close();
        }
    }

    public void OnConsumeReward(bool succeed, IKivoEventProfile? profile, int serieId)
    {
        // The reply can arrive after the panel has been destroyed.
        if (this == null)
            return;
        _closeButton.Interactable = true;
        Close();
    }

    private void ShowNeededPoints(GPEventSeasonDescription? season)
    {
        if (_neededPoints == null)
            return;
        // The cheapest tier counts: minimum scores of 300, 150 and 50 give 50. Min throws on an
        // empty sequence of numbers, hence the Count check; without tiers the result is 0 and the
        // text is hidden.
        int needed = season is { GPEventRewardsWithCondition: { Count: > 0 } tiers }
            ? tiers.Min(tier => season.GetMinScoreForRewardTier(tier.Tier))
            : 0;
        _neededPoints.SceneObject.SetActive(needed > 0);
        _neededPoints.AddReplacementNumber("%%points%%", needed);
    }

    protected override void OnDestroy()
    {
        _popupCloseAction = null;
        _consumeRewardRequest = null;
    }
}
