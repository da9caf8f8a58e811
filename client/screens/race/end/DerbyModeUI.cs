using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Race.UI;

/// <summary>Shows the result of a derby.</summary>
public sealed class DerbyModeUI : IRaceModeUI
{
    /// <summary>Seconds until the result is shown, so that the player sees the car cross the line.</summary>
    private const float Delay = 2.5f;

    [Authored]
    internal SceneObject _screen = null!;

    [Authored]
    internal KivoUISingleModeLeaderboard _leaderboard = null!;

    // Only one of these texts is shown: the position of a single player, the winner in local multiplayer, or "Retired" if the car was wrecked.
    [Authored]
    internal LocalizedRichText _place = null!;

    [Authored]
    internal LocalizedRichText _winner = null!;

    [Authored]
    internal LocalizedRichText _gaveUp = null!;

    [Authored]
    internal Button _retryButton = null!;

    [Authored]
    internal Button _continueButton = null!;

    [Authored]
    internal Button _backButton = null!;

    [Authored]
    internal Button _quitButton = null!;

    /// <summary>The stars of a championship race. Players without a star see the hint.</summary>
    [Authored]
    internal List<Image> _stars = [];

    [Authored]
    internal Sprite _star = null!;

    [Authored]
    internal Sprite _noStar = null!;

    [Authored]
    internal SceneObject _starHint = null!;

    /// <summary>Shown after a daily event that the player hasn't won yet.</summary>
    [Authored]
    internal SceneObject _winHint = null!;

    [Authored]
    internal RunRewardsPanel _runRewards = null!;

    [Authored]
    internal FocusKeeper _focus = null!;

    private float _wait;

    // Bound to the buttons. Any player may press them.

    public void RaceAgain() => RaceMode?.OnRetry();

    public void Continue() => RaceMode?.OnLocalMultiplayerContinue();

    public void Quit()
    {
        if (RaceMode is { IsLocalMultiplayer: true })
            RaceMode.OnGoToMainMenu();
        else
            RaceMode?.OnQuit();
    }

    public override void Hide()
    {
        base.Hide();
        _wait = 0f;
        _screen.SetActive(false);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _screen.SetActive(false);
    }

    protected override void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        base.OnSequenceChanged(sequence, eventType);
        if (eventType != Sequencer.SequenceEventType.Started)
            return;
        if (sequence is IResetSequence)
            Hide();
        if (sequence is not IFinishSequence finish)
            return;
        _wait = finish.FinishState is FinishState.RaceComplete or FinishState.CarBroken ? Delay : float.Epsilon;
        // The rewards of the previous race may have arrived in the meantime.
        _runRewards.Clear();
    }

    protected override void OnFrame()
    {
        if (_wait <= 0f || RaceMode is not { } race)
            return;
        bool hasResult = race.FinishState is FinishState.RaceComplete or FinishState.CarBroken;
        if (GameManager.TryGetInstance is { } game && game.IsPaused())
        {
            if (hasResult)
                return;
            // The player has given up in the pause menu, so the game is paused.
            game.ResumeGame();
        }
        _wait -= Clock.FrameTime;
        if (!hasResult)
        {
            // Leave immediately, because there is no result.
            _wait = 0f;
            Quit();
        }
        else if (_wait <= 0f)
            ShowResult(race);
    }

    private void ShowResult(IRaceMode race)
    {
        bool isShared = race.IsLocalMultiplayer;
        bool isComplete = race.FinishState == FinishState.RaceComplete;
        _screen.SetActive(true);
        _leaderboard.InitializeLeaderboard();
        _place.SceneObject.SetActive(isComplete && !isShared);
        _winner.SceneObject.SetActive(isComplete && isShared);
        _gaveUp.SceneObject.SetActive(!isComplete);
        _place.AddReplacementString("%%currentRanking%%", LocalizationTools.FormatOrdinal(_leaderboard.PlayerIndex + 1));
        _winner.AddReplacementString("%%playerName%%", Label.WithoutTags(_leaderboard.WinnerName));
        // Races of a local multiplayer championship can't be repeated.
        _retryButton.SceneObject.SetActive(
            !race.IsLocalChampionship && race.GetPermissions()?.HasFlag(RaceModePermissions.CanRetryLeaderboard) != false
        );
        ReadOnlySpan<Button> sharedRaceButtons = [_continueButton, _quitButton];
        foreach (Button button in sharedRaceButtons)
            button.SceneObject.SetActive(isShared);
        _backButton.SceneObject.SetActive(!isShared);
        ShowStars(
            isComplete && !isShared && MapElementCatalog.Current?.IsChampionshipSolo(race.EventId) == true,
            race.Ranking?.PlayerRank ?? 0
        );
        _winHint.SetActive(race.RaceModeData?.Event is DailyEventSolo { Complete: false } && race.Ranking?.PlayerRank != 1);
        // Select the first visible button.
        _focus._main = _retryButton.Transform.Parent!.GetComponentInChildren<Button>()!;
    }

    private void ShowStars(bool areWon, int rank)
    {
        int won = rank > 0 ? Math.Max(0, _stars.Count + 1 - rank) : 0;
        for (int i = 0; i < _stars.Count; i++)
        {
            _stars[i].SceneObject.SetActive(areWon);
            _stars[i].Sprite = i < won ? _star : _noStar;
        }
        _starHint.SetActive(areWon && won == 0);
    }
}
