using Social;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Kivo.UI.Ads;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>
/// The home page, with the button that starts a duel. The menu behind “More races” has its own class of this name, in the folder `arcade`.
/// </summary>
public sealed class MainMenuMainPanel : MainMenuPanel
{
    [Authored]
    internal SceneObject _playDuelButton = null!;

    [Authored]
    internal SceneObject? _eliteRewardsButton;

    [Authored]
    internal KivoAdButton? _mainMenuAdButton;

    // The text about duels, and the text that replaces it while the game is open to friends.
    [Authored]
    internal SceneObject _about = null!;

    [Authored]
    internal SceneObject _friendsHint = null!;

    private KivoPlayerProfile? _playerProfile;

    public KivoAdButton? MainMenuAdButton => _mainMenuAdButton.Alive;

    /// <summary>Whether the player's duels are still tutorials against AI rivals.</summary>
    private static bool IsInOnboarding =>
        TutorialManager.IsPlayerInTutorialLeague() && TutorialManager.TryGetInstance?.IsOnboardingInProgress() == true;

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        parentMenu.ShowDefaultWidgets();
        parentMenu.SetCameraInitialPosition(false);
        if (GameManager.TryGetInstance is { } game)
            _playerProfile = game.PlayerProfile as KivoPlayerProfile;
        UpdateButton();
    }

    public override void Show()
    {
        base.Show();
        ParentMenu?.ShowResearchSlots();
    }

    public override void Hide()
    {
        base.Hide();
        ParentMenu?.HideResearchSlots();
    }

    // Bound to the buttons.

    public void OnPlayDuelButtonPressed()
    {
        if (IsInOnboarding)
            TutorialManager.Instance.LaunchNextOnBoardingTutorial();
        else
            ParentMenu?.StartDuel();
    }

    public void OnEliteRewardsButtonPressed()
    {
        if (_playerProfile is null)
            Logger.LogError(nameof(MainMenuMainPanel), "Unable to display elite rewards as player profile is null !");
        else if (_playerProfile.Ranking.PendingEliteSeasonRewards is not { Count: > 0 } pending)
            Logger.LogError(nameof(MainMenuMainPanel), "Unable to display elite rewards as none is pending !");
        else
        {
            (string code, KivoPlayerRanking.EliteSeasonResult result) = pending.First();
            EliteLeagueRewardPopup popup = EliteLeaguePopups.Instance.RewardPopup;
            popup.OnClose -= UpdateButton;
            popup.OnClose += UpdateButton;
            popup.OpenSeasonEnd(code, result);
            ShowButton(hasRewards: false);
        }
    }

    /// <summary>Updates the button, because a season may have ended while the page was hidden.</summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateButton();
    }

    /// <summary>Shows the rewards button while there are pending rewards, otherwise the duel button.</summary>
    private void UpdateButton() => ShowButton(_playerProfile?.Ranking.PendingEliteSeasonRewards.Count > 0);

    private void ShowButton(bool hasRewards)
    {
        _playDuelButton.SetActive(!hasRewards);
        bool meetsFriends = Club.Invitation is not null && !IsInOnboarding;
        _friendsHint.SetActive(meetsFriends);
        _about.SetActive(!meetsFriends);
        if (_eliteRewardsButton != null)
            _eliteRewardsButton.SetActive(hasRewards);
    }
}
