using Zorvik.Kivo.Transition.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>
/// The result of a duel: first the rewards, then the times of both drivers. The player can leave early if the result takes too long.
/// </summary>
public sealed class DuelEndRacePanel : GenericEndRacePanel
{
    // Real seconds from the end of the race until the waiting message, and until the exit button.
    private const float SecondsUntilWaiting = 2.5f;
    private const float SecondsUntilExitButton = 6f;

    private const float UnknownSafeness = -1f;

    [Authored]
    internal DuelEndRaceRewardPanel _rewardPanel = null!;

    [Authored]
    internal DuelEndRaceRecapPanel _recapPanel = null!;

    [Authored]
    internal LoadingScreenPlayerPresentation _playerPresenter = null!;

    [Authored]
    internal LoadingScreenPlayerPresentation _rivalPresenter = null!;

    [Authored]
    internal DuelEndRaceResultsPanel _resultsPanel = null!;

    [Authored]
    internal DuelEndRaceProgressionPanel _progressionRewards = null!;

    [Authored]
    internal KivoReportUI? _reportUI;

    // Shown until the result is available.
    [Authored]
    internal SceneObject _waitingPanel = null!;

    [Authored]
    internal SceneObject _exitButton = null!;

    private DuelRaceMode? _duelRaceMode;
    private FinishState _finishState;
    private bool _isPanelInitialized;
    private float _secondsWaited;

    public DuelEndRaceRewardPanel RewardPanel => _rewardPanel;

    public override void Initialize(IKivoRaceMode? raceMode)
    {
        base.Initialize(raceMode);
        Unsubscribe();
        if (raceMode is DuelRaceMode duel)
        {
            _duelRaceMode = duel;
            duel.DuelResultsUpdated += OnDuelResultsUpdated;
            if (_reportUI != null)
                _reportUI.ReportedPlayerID = duel.OpponentPublicProfile?.PlayerId ?? "";
        }
        else
            Logger.LogError(nameof(DuelEndRacePanel), "Race cast failed");
        _progressionRewards.Initialize();
        _isPanelInitialized = false;
    }

    public override void Show(FinishState state)
    {
        if (_duelRaceMode is not { DuelRewards: { ShouldDisplayEndRacePanel: true } rewards } duel)
        {
            // Activates the panel, which starts the timer of OnFrame.
            SceneObject.SetActive(true);
            return;
        }
        base.Show(FinishState.RaceComplete);
        _finishState = state;
        rewards.HasPlayerCrashed = state == FinishState.CarBroken;
        rewards.CannotLose = duel.CannotLose;
        _waitingPanel.SetActive(false);
        if (_isPanelInitialized)
            Refresh(rewards);
        else
            Fill(duel, rewards);
    }

    public override void Hide()
    {
        _secondsWaited = 0f;
        _waitingPanel.SetActive(false);
        _exitButton.SetActive(false);
        base.Hide();
    }

    public override void UpdateUI(FinishState state) => _finishState = state;

    /// <summary>Bound to a button.</summary>
    public void OnReportButtonPressed()
    {
        if (_reportUI != null)
            _reportUI.SceneObject.SetActive(true);
    }

    protected override void OnFrame()
    {
        if (_isPanelInitialized || _exitButton.ActiveSelf)
            return;
        _secondsWaited += Clock.UnscaledFrameTime;
        _waitingPanel.SetActive(_secondsWaited >= SecondsUntilWaiting);
        _exitButton.SetActive(_secondsWaited >= SecondsUntilExitButton);
    }

    protected override void OnDestroy()
    {
        Unsubscribe();
        base.OnDestroy();
    }

    private void Unsubscribe()
    {
        if (_duelRaceMode is { } duel)
            duel.DuelResultsUpdated -= OnDuelResultsUpdated;
        _duelRaceMode = null;
    }

    private void OnDuelResultsUpdated()
    {
        if (_duelRaceMode is not { } duel)
            return;
        UpdateUI(duel.FinishState);
        // After a breakdown, the result may arrive while the wreck is still being shown. Wait for the end of the race.
        if (duel is { IsFinished: true, DuelRewards.ShouldDisplayEndRacePanel: true })
            Show(duel.FinishState);
    }

    private void Fill(DuelRaceMode duel, DuelRewardsHolder rewards)
    {
        _isPanelInitialized = true;
        _rewardPanel.SceneObject.SetActive(true);
        _rewardPanel.SetRewards(rewards);
        _recapPanel.Initialize(rewards, duel);
        _playerPresenter.Initialize(duel.PlayerProfile);
        _rivalPresenter.Initialize(duel.OpponentPublicProfile);
        (int player, int opponent) = FindPlaces(rewards);
        _resultsPanel.Initialize(player, opponent, rewards, MeasureSafeness(duel));
    }

    private void Refresh(DuelRewardsHolder rewards)
    {
        _recapPanel.UpdateValues();
        _resultsPanel.UpdateValues();
        _rewardPanel.UpdateValues(rewards);
        (int player, int opponent) = FindPlaces(rewards);
        _resultsPanel.UpdatePositions(player, opponent);
    }

    /// <summary>Returns the positions of both drivers by their official times. On this device, the cars may have finished in another order.</summary>
    private static (int Player, int Opponent) FindPlaces(DuelRewardsHolder rewards) =>
        (rewards.IsOpponentWinner ? 2 : 1, rewards.IsPlayerWinner ? 2 : 1);

    private float MeasureSafeness(DuelRaceMode duel)
    {
        if (duel.MainRacer?.GetBehaviourAnalyzer<SafetyRating>() is not { } safety)
        {
            Logger.LogWarning(nameof(DuelEndRacePanel), "Main race has no SafetyRating analyzer");
            return UnknownSafeness;
        }
        float safeness = _finishState == FinishState.RaceComplete ? safety.RaceSafenessNormalized : UnknownSafeness;
        Logger.Log(nameof(DuelEndRacePanel), FormattableString.Invariant($"SafetyRace = {safeness}"));
        return safeness;
    }
}
