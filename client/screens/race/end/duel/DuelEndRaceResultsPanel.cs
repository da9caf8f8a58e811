using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the positions and times of both drivers. The values appear one after the other.</summary>
public sealed partial class DuelEndRaceResultsPanel : Component
{
    private const int NotInitialized = -1;
    private const int FirstStep = 0;
    private const int SafetyStep = 3;
    private const int LastStep = 4;

    [Authored]
    internal DuelEndRaceSafetyRatingRewardPanel _safetyRatingRewardPanel = null!;

    [Authored]
    internal string _sector1DisplayAnimationName = "Sector1Display";

    [Authored]
    internal string _sector2DisplayAnimationName = "Sector2Display";

    [Authored]
    internal string _sector3DisplayAnimationName = "Sector3Display";

    [Authored]
    internal Button _skipButton = null!;

    [Authored]
    internal Button _quitButton = null!;

    [Authored]
    internal KivoReportUI? _reportUI;

    [Authored]
    internal Button? _reportButton;

    [Authored]
    internal Canvas? _resultsHolderPanelCanvas;

    [Authored]
    internal Canvas? _sectorsRewardHolderPanelCanvas;

    [Authored]
    internal Canvas? _graphsHolderPanelCanvas;

    /// <summary>Switches between the results and the graphs.</summary>
    [Authored]
    internal Button? _toggleButton;

    [Authored]
    internal SceneObject? _toggleButtonObject;

    [Authored]
    internal Slider? _toggleSlider;

    // Offers an advert that increases the rewards.
    [Authored]
    internal SceneObject? _boostDuelRewardsAdButtonContainer;

    [Authored]
    internal SceneObject? _boostDuelRewardsAdButton;

    private DuelRewardsHolder? _duelRewardHolder;
    private float _safetyRating;
    private ClipPlayer? _anim;
    private int _currentStep = NotInitialized;

    private static bool IsOnboardingRace => GameManager.TryGetInstance?.CurrentGameMode is DuelRaceMode { IsOnboardingRace: true };

    /// <param name="safetyRating">From 0 to 1, or -1 if there is none.</param>
    public void Initialize(int playerRanking, int opponentRanking, DuelRewardsHolder duelRewardHolder, float safetyRating)
    {
        _duelRewardHolder = duelRewardHolder;
        _safetyRating = safetyRating;
        LocalizedString heading = _sectorLocalizedString;
        for (int i = 0; i < _sectorLabels.Length; i++)
            _sectorLabels[i].Text = heading.Text.Replace("%%count%%", $"{i + 1}");
        UpdatePositions(playerRanking, opponentRanking);
        UpdateValues();
        SetSafetyRatingReward();
        _currentStep = FirstStep;
        _anim = GetComponent<ClipPlayer>();
        if (_toggleButton != null)
            _toggleButton.Clicked.AddListener(OnToggleResults);
        if (_reportUI != null)
            _reportUI.ReportSentEvent += OnReportSent;
        if (FindPlayer()?.AdsProfile.BoostDuelRewardsAd is { } ad)
            ad.AdCompleted += OnAdPlayed;
    }

    public void UpdateValues()
    {
        SetRaceTime();
        SetSectors();
        if (_boostDuelRewardsAdButton != null)
            _boostDuelRewardsAdButton.SetActive(_duelRewardHolder!.SectorsWonCount() > 0);
    }

    public void SetSafetyRatingReward()
    {
        _safetyRatingRewardPanel.InitPanel();
        _safetyRatingRewardPanel.SafetyRatingValue = _safetyRating;
        _safetyRatingRewardPanel.SafetyBonusValue = _duelRewardHolder!.BonusResourcePoints;
    }

    /// <summary>Called when the clip of a step ends. Starts the next step, unless the player has skipped this one.</summary>
    public void CallNextStep(int currentStep)
    {
        if (currentStep == _currentStep)
            NextStep();
    }

    public void NextStep()
    {
        if (_currentStep is < FirstStep or > LastStep)
            throw new NotImplementedException($"Step {_currentStep} is not handled !");
        if (_currentStep == LastStep)
        {
            ShowExitButtons();
            return;
        }
        if (_anim != null)
            _anim.JumpToEnd();
        string clip = _currentStep switch
        {
            0 => _sector1DisplayAnimationName,
            1 => _sector2DisplayAnimationName,
            _ => _sector3DisplayAnimationName,
        };
        if (_currentStep++ == SafetyStep)
            _safetyRatingRewardPanel.Show(anim: true);
        // Continue if the clip is missing, so that the buttons always appear.
        else if (_anim == null || !_anim.Play(clip))
            NextStep();
    }

    // Handlers for the buttons, the advert and the report.

    /// <summary>Shows all remaining steps.</summary>
    public void SkipReveal()
    {
        while (_currentStep is >= FirstStep and < LastStep)
            NextStep();
        _safetyRatingRewardPanel.GetComponent<ClipPlayer>()?.JumpToEnd();
        CallNextStep(LastStep);
    }

    public void OnToggleResults()
    {
        bool showsGraphs = _resultsHolderPanelCanvas is { SceneObject.ActiveSelf: true };
        // Deactivate the whole objects. The graphics of a disabled canvas would still be drawn by its parent canvas.
        if (_resultsHolderPanelCanvas != null)
            _resultsHolderPanelCanvas.SceneObject.SetActive(!showsGraphs);
        if (_sectorsRewardHolderPanelCanvas != null)
            _sectorsRewardHolderPanelCanvas.SceneObject.SetActive(!showsGraphs);
        if (_graphsHolderPanelCanvas != null)
            _graphsHolderPanelCanvas.SceneObject.SetActive(showsGraphs);
        if (_toggleSlider != null)
            _toggleSlider.Value = showsGraphs ? 1f : 0f;
        if (showsGraphs)
            _safetyRatingRewardPanel.Hide();
        else
            _safetyRatingRewardPanel.Show(anim: false);
    }

    /// <summary>Requests the increased rewards for watching the advert and closes the results.</summary>
    public void OnAdPlayed()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is not { } mode)
            Logger.LogWarning(nameof(DuelEndRaceResultsPanel), "No game manager or current game mode found.");
        else if (mode is not DuelRaceMode duel)
            Logger.LogWarning(nameof(DuelEndRaceResultsPanel), $"Current game mode is not {nameof(DuelRaceMode)}");
        else if (duel.SyncMultiplayerWrapper is not { } session)
            Logger.LogWarning(nameof(DuelEndRaceResultsPanel), $"Sync multiplayer wrapper is not a {nameof(KivoSyncMultiplayerWrapper)}");
        else
            session.BoostDuelRewardsAdWatched();
        _quitButton.Clicked.Invoke();
    }

    /// <summary>Disables the button, because only one report can be sent.</summary>
    public void OnReportSent()
    {
        if (_reportButton != null)
            _reportButton.Interactable = false;
        if (_reportUI != null)
            _reportUI.ReportSentEvent -= OnReportSent;
    }

    protected override void OnDestroy()
    {
        if (_reportUI != null)
            _reportUI.ReportSentEvent -= OnReportSent;
        if (_duelRewardHolder is not null && FindPlayer()?.AdsProfile.BoostDuelRewardsAd is { } ad)
            ad.AdCompleted -= OnAdPlayed;
        _duelRewardHolder = null;
    }

    private static KivoPlayerProfile? FindPlayer()
    {
        if (GameManager.TryGetInstance is not { } game)
            return null;
        if (game.PlayerProfile is KivoPlayerProfile player)
            return player;
        Logger.LogError(nameof(DuelEndRaceResultsPanel), "Failed to cast player profile.");
        return null;
    }

    private void ShowExitButtons()
    {
        bool isLesson = IsOnboardingRace;
        _skipButton.SceneObject.SetActive(false);
        _quitButton.SceneObject.SetActive(true);
        if (_reportButton != null)
            _reportButton.SceneObject.SetActive(!isLesson && _reportUI != null && _reportUI.IsAvailable);
        if (_toggleButtonObject != null)
            _toggleButtonObject.SetActive(!isLesson);
        if (_boostDuelRewardsAdButtonContainer != null)
        {
            _boostDuelRewardsAdButtonContainer.SetActive(
                !isLesson && _duelRewardHolder?.FinishState is not (FinishState.CarBroken or FinishState.PlayerGaveUp)
            );
        }
    }
}
