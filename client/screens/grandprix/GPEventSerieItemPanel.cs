using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A session of a grand prix, with the player's result and a start button. The last session of a series also has a reward button.</summary>
public sealed class GPEventSerieItemPanel : Component
{
    private const string Time = "%%time%%";
    private const string Ranking = "%%currentRanking%%";
    private const string NoTime = "\n--:--.--";
    private const string NoRank = "\n--";
    private const float SecondsPerMinute = 60f;

    /// <summary>Contains "%%time%%".</summary>
    [Authored]
    internal LocalizedRichText _bestTimeText = null!;

    /// <summary>Contains "%%currentRanking%%": the position on the grid or at the finish.</summary>
    [Authored]
    internal LocalizedRichText _gridPositionText = null!;

    // The time and points of the last attempt, each with its own container.
    [Authored]
    internal Label _actualTime = null!;

    [Authored]
    internal LocalizedRichText _actualPoints = null!;

    [Authored]
    internal SceneObject _lockedPanel = null!;

    /// <summary>Highlighted if this session is next.</summary>
    [Authored]
    internal Switcher _light = null!;

    [Authored]
    internal Button _playButton = null!;

    [Authored]
    internal Button _rewardButton = null!;

    [Authored]
    internal LocalizedRichText _playButtonText = null!;

    // Icons on the reward button: available and collected.
    [Authored]
    internal SceneObject _rewardAvailableIcon = null!;

    [Authored]
    internal SceneObject _rewardTakenIcon = null!;

    [Authored]
    internal LocalizedString _startSessionString = new();

    [Authored]
    internal LocalizedString _completedSessionString = new();

    [Authored]
    internal LocalizedString _lockedSessionString = new();

    [Authored]
    internal LocalizedString _joinString = new();

    [Authored]
    internal LocalizedString _joinForPriceString = new();

    private GPEventUISeriesSubPanel? _subPanelParent;
    private GPEventSerie? _serie;
    private GPEventSerieProfile? _seriesProfile;
    private int _sessionIndex;
    private bool _hasClickedToLaunch;

    /// <summary>Whether the session can be started, or the grand prix joined.</summary>
    public bool IsNext => SceneObject.ActiveSelf && _playButton.Interactable;
    public bool IsRewardWaiting => _rewardButton.SceneObject.ActiveSelf && _seriesProfile?.Rewards.IsWaiting == true;

    /// <param name="gpEventProfile">null if the player hasn't joined yet.</param>
    public void SetSerieInfo(GPEventUISeriesSubPanel subPanelParent, GPEventSerie serie, GPEventProfile? gpEventProfile, int sessionIndex)
    {
        _subPanelParent = subPanelParent;
        _serie = serie;
        _seriesProfile = gpEventProfile?.GetSerieProfile(serie.Id);
        _sessionIndex = sessionIndex;
        Init(gpEventProfile);
    }

    // Bound to the buttons.

    /// <summary>Starts the session, or joins the grand prix if the player hasn't joined yet.</summary>
    public void OnPlaySerieButtonClicked()
    {
        if (_hasClickedToLaunch || _subPanelParent is not { } parent || _serie is not { } serie)
            return;
        if (_seriesProfile is null)
            parent.Join();
        else
        {
            _hasClickedToLaunch = true;
            parent.LaunchSession(serie, _sessionIndex, OnNotStarted);
        }
    }

    public void OnRewardButtonClicked()
    {
        if (_serie is { } serie)
            _subPanelParent?.OpenSerieReward(serie);
    }

    protected override void OnDestroy()
    {
        _subPanelParent = null;
        _serie = null;
        _seriesProfile = null;
        base.OnDestroy();
    }

    private void OnNotStarted() => _hasClickedToLaunch = false;

    private void Init(GPEventProfile? gpEventProfile)
    {
        _hasClickedToLaunch = false;
        GPEventSerie serie = _serie!;
        GPEventSessionProfile? session = _seriesProfile?.SessionProfiles.ElementAtOrDefault(_sessionIndex);
        if (session is not null && serie.SessionUIDs.IndexOf(session.GPEventSessionDescriptionUID) < 0)
        {
            Logger.LogError(nameof(GPEventSerieItemPanel), "No Session description, Set default series");
            return;
        }
        // In a race the position is the score and the time is the subscore.
        bool isRace = serie.SerieType == GPEventSerieType.Race;
        float best = (isRace ? session?.BestSubScore : session?.BestScore) ?? 0f;
        _bestTimeText.AddReplacementString(Time, session is { BestScore: not 0f } ? $"\n{FormatTime(best)}" : NoTime);
        int place =
            session is not { HasScored: true } ? 0
            : isRace ? (int)session.Score
            : FindGridPosition(gpEventProfile);
        _gridPositionText.AddReplacementString(Ranking, place > 0 ? $"\n{LocalizationTools.FormatOrdinal(place)}" : NoRank);
        float last = (isRace ? session?.SubScore : session?.Score) ?? 0f;
        _actualTime.Transform.Parent!.SceneObject.SetActive(last > 0f);
        _actualTime.Text = FormatTime(last);
        _actualPoints.Transform.Parent!.SceneObject.SetActive(session is { Points: not 0 });
        _actualPoints.AddReplacementString("%%points%%", $"{session?.Points ?? 0}");
        UpdateStatusPanel(session);
        ShowReward();
    }

    private void UpdateStatusPanel(GPEventSessionProfile? session)
    {
        bool isOpen = _subPanelParent!.IsOpen;
        bool isFirst = _sessionIndex == 0 && ReferenceEquals(_serie, _subPanelParent.GrandPrix?.GPEventSeries.FirstOrDefault());
        bool isDriven = session is { HasScored: true };
        bool isSessionLocked = _seriesProfile is null ? !isFirst : _seriesProfile.Locked || session is null || session.Locked;
        bool isLocked = !isDriven && (!isOpen || isSessionLocked);
        _lockedPanel.SetActive(isLocked);
        _playButton.Interactable = !isLocked && !isDriven;
        _light.Switch(_playButton.Interactable);
        int price = _seriesProfile is null ? _subPanelParent.EntryCost : 0;
        LocalizedString playText =
            isDriven ? _completedSessionString
            : isLocked ? _lockedSessionString
            : _seriesProfile is not null ? _startSessionString
            : price > 0 ? _joinForPriceString
            : _joinString;
        _playButtonText.SetUniqueId(playText.Identifier);
        _playButtonText.AddReplacementString("%%price%%", $"{price}{FormatHelper.GetConsumableIcon(Consumable.KivoTicket)}");
    }

    private void ShowReward()
    {
        _rewardButton.SceneObject.SetActive(_sessionIndex == _serie!.SessionUIDs.Count - 1);
        _rewardAvailableIcon.SetActive(IsRewardWaiting);
        _rewardTakenIcon.SetActive(_seriesProfile is { Rewards.Consumed: true });
        _rewardButton.Interactable = _seriesProfile is not { Rewards.Consumed: true };
    }

    /// <summary>Returns the starting position, which is stored with the race.</summary>
    private static int FindGridPosition(GPEventProfile? profile) => profile?.Series.ElementAtOrDefault(1)?.Position ?? 0;

    private static string FormatTime(float seconds) =>
        StringFormattingTools.FormatLapTime((int)(seconds / SecondsPerMinute), seconds % SecondsPerMinute);
}
