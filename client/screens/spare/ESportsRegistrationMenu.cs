/*
 * Shows an e-sports event with two alternating panels, description and rewards, and registers the
 * player once the terms are accepted. Init hands the agent to both panels and must run before
 * JoinEvent has any effect. The terms toggle drives the join button, while the reward items are
 * loaded only when the player asks for them.
 */
using SeasonalContent;

namespace Zorvik.UI;

/// <summary>Lets the player accept the terms of an e-sports event and join it.</summary>
public sealed class ESportsRegistrationMenu : IMenu
{
    [Authored]
    internal ESportsEventDescriptionPanel? _descriptionPanel;

    [Authored]
    internal Button? _joinButton;

    [Authored]
    internal Button? _seeRewardsButton;

    [Authored]
    internal UIESportsEventRewardListPanel? _rewardListPanel;

    [Authored]
    internal Toggle? _eulaToggle;

    [Authored]
    internal Label? _joinText;

    private ESportsEventAgent? _agent;

    public ESportsEventDescriptionPanel? DescriptionPanel => _descriptionPanel;
    public Button? JoinButton => _joinButton;
    public Button? SeeRewardsButton => _seeRewardsButton;
    public UIESportsEventRewardListPanel? RewardListPanel => _rewardListPanel;
    public Toggle? EULAToggle => _eulaToggle;
    public Label? JoinText => _joinText;

    /// <summary>
    /// A layout without a toggle counts as agreed, so joining remains possible there.
    /// </summary>
    private bool IsAgreed => _eulaToggle == null || _eulaToggle.IsOn;

    public void Init(ESportsEventAgent agent)
    {
        _agent = agent;
        if (_descriptionPanel != null)
            _descriptionPanel.Init(agent);
        // Rank -1 and the two false flags skip the loading at this point; ShowRewards requests the
        // items later.
        if (_rewardListPanel != null)
            _rewardListPanel.Init(agent, ESportsEventTexts.FindEvent(agent), playerRank: -1, loadPlayerRank: false, loadItems: false);
        HideRewardsPanel();
        // Sets the button from the toggle's present state, without waiting for the player to touch
        // it.
        OnTermsToggled(IsAgreed);
    }

    /// <summary>Bound to the toggle of the terms, which have to be accepted before joining.</summary>
    public void OnTermsToggled(bool isOn)
    {
        if (_joinButton != null)
            _joinButton.Interactable = isOn;
    }

    // Bound to the buttons.

    public void JoinEvent()
    {
        // Checks the terms again, so that joining doesn't depend on the button's state alone.
        if (IsAgreed)
            _agent?.RegisterToESportsEvent();
    }

    public void ShowRewards()
    {
        // ItemsLoaded prevents a second load when the panel is reopened. ShowRewardsPanel only
        // switches and loads nothing.
        if (_rewardListPanel != null && !_rewardListPanel.ItemsLoaded)
            _rewardListPanel.LoadItems();
        ShowRewardsPanel();
    }

    public void ShowRewardsPanel() => SwitchPanel(isRewards: true);

    public void HideRewardsPanel() => SwitchPanel(isRewards: false);

    public void CloseMenu() => OnCancel(null);

    /// <summary>
    /// Sets the two panels to opposite states, so one replaces the other.
    /// </summary>
    private void SwitchPanel(bool isRewards)
    {
        if (_rewardListPanel != null)
            _rewardListPanel.SceneObject.SetActive(isRewards);
        if (_descriptionPanel != null)
            _descriptionPanel.SceneObject.SetActive(!isRewards);
    }
}

/// <param name="agent">Agent of the event to join.</param>
public sealed class ESportsRegistrationMenuContext(BaseUIHandler? handler, ESportsEventAgent? agent, MenuContext? ownerContext)
    : MenuContext(handler, ownerContext)
{
    /// <summary>
    /// Can be null, whereas ESportsRegistrationMenu.Init expects an agent, so check it before
    /// passing it on.
    /// </summary>
    public ESportsEventAgent? Agent { get; } = agent;
}
