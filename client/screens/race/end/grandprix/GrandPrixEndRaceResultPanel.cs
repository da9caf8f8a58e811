using Zorvik.Kivo.Event;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the times, position and points of a session, and counts the points up to the player's new total.</summary>
public abstract partial class GrandPrixEndRaceResultPanel : Component
{
    private const float TIME_ANIMATION_POINTS = 2.5f;
    private const float TIME_DELAY_ANIMATION = 1f;

    private const int PointsCursor = GPEventRewardFrieze.SumCursor;

    private const string Ranking = "%%currentRanking%%";
    private const string Time = "%%time%%";
    private const string Points = "%%points%%";

    [Authored]
    internal Button? _skipButton;

    [Authored]
    internal Button? _retryButton;

    [Authored]
    internal Button? _quitButton;

    [Authored]
    internal LocalizedRichText? _quitButtonText;

    [Authored]
    internal LocalizedString _validateString = new();

    [Authored]
    internal LocalizedString _mainMenuString = new();

    [Authored]
    internal GrandPrixEndRaceResultHeader _header = null!;

    [Authored]
    internal GPEventRewardFrieze? _rewardFrieze;

    [Authored]
    internal SoundSource? _soundIncrementPoint;

    [Authored]
    internal Label? _actualTimeText;

    [Authored]
    internal LocalizedRichText? _bestTimeText;

    [Authored]
    internal LocalizedRichText? _timeRewardPointsText;

    [Authored]
    internal SceneObject? _dnfText;

    [Authored]
    internal SceneObject? _qualifContainer;

    [Authored]
    internal SceneObject? _raceContainer;

    [Authored]
    internal SceneObject? _nextRaceStartPositionText;

    [Authored]
    internal LocalizedRichText? _positionQualifText;

    [Authored]
    internal LocalizedRichText? _nextPositionTimeQualifText;

    [Authored]
    internal LocalizedRichText? _positionRewardPointsText;

    [Authored]
    internal Label? _positionRaceText;

    private bool _isAnimationStarted;
    private bool _startDelay;
    private bool _isPointChange;
    private float _time;

    public GrandPrixRaceMode? GPRaceMode { get; private set; }

    protected bool AreExitButtonsShown => _quitButton is { } quit && quit != null && quit.SceneObject.ActiveSelf;

    public virtual void Initialize(GrandPrixEndRacePanel grandPrixEndRacePanel, GrandPrixRaceMode gpRaceMode)
    {
        SceneObject.SetActive(true);
        GPRaceMode = gpRaceMode;
        _isAnimationStarted = false;
        _isPointChange = false;
        _header.Initialize(grandPrixEndRacePanel, gpRaceMode);
        ShowExitButtons(false);
        GPEventDescription? description = gpRaceMode.GetGPEventDescription();
        GPEventProfile? profile = description is null ? null : GPEventManager.Instance.GetCurrentGPEventProfile(description.UniqueID);
        if (_rewardFrieze != null)
            _rewardFrieze.Init(description, profile, FindPointsBefore(gpRaceMode, profile));
        bool isQualif = gpRaceMode.RaceModeData?.SegmentType == SegmentType.Qualifying;
        ActiveContainerPanel(!gpRaceMode.HasCrossedEndLine, isQualif);
        if (!gpRaceMode.HasCrossedEndLine)
            ActivateButtons(false);
        else if (isQualif)
            SetQualifPanel(gpRaceMode, profile, description);
        else
            SetRacePanel(gpRaceMode, profile);
        _startDelay = true;
        _time = 0f;
    }

    public virtual void Reset()
    {
        _header.Reset();
        ShowExitButtons(false);
        _startDelay = false;
        if (_soundIncrementPoint != null)
            _soundIncrementPoint.Stop();
        if (_rewardFrieze != null)
            _rewardFrieze.RemoveOnValueJoinNext(PointsCursor, OnFriezePointJoint);
    }

    /// <param name="hasCrossedLine">Whether the quit button says "Continue" instead of "Main menu".</param>
    public void ActivateButtons(bool hasCrossedLine)
    {
        if (_quitButtonText != null)
            _quitButtonText.SetUniqueId((hasCrossedLine ? _validateString : _mainMenuString).Identifier);
        ShowExitButtons(true);
        // When the player has given up, the game is still paused, and nothing else selects the button.
        if (_quitButton != null && GameManager.TryGetInstance?.IsPaused() == true)
            _quitButton.Select();
    }

    public void ActiveContainerPanel(bool isDNF, bool isQualif)
    {
        Show(_dnfText, isDNF);
        Show(_qualifContainer, isQualif && !isDNF);
        Show(_raceContainer, !isQualif && !isDNF);
        foreach (Component? part in new Component?[] { _skipButton, _actualTimeText, _timeRewardPointsText, _bestTimeText })
            if (part != null)
                part.SceneObject.SetActive(!isDNF);
    }

    /// <summary>Starts counting the points, or ends a running count immediately. No button is bound to this method.</summary>
    public void SkipFriezeAnimation()
    {
        if (!_isAnimationStarted)
            StartAnimationPoint();
        else if (_rewardFrieze != null)
            _rewardFrieze.SetValueToNextValue(PointsCursor);
    }

    public void StartAnimationPoint()
    {
        _startDelay = false;
        _time = 0f;
        _isAnimationStarted = true;
        if (_rewardFrieze != null)
            _rewardFrieze.StartAnimationPoints();
        // Without new points, nothing is counted. Show the buttons immediately.
        if (!_isPointChange && GPRaceMode is { HasCrossedEndLine: true })
            OnFriezePointJoint();
        else if (_isPointChange && _soundIncrementPoint != null)
            _soundIncrementPoint.Play();
    }

    public void OnFriezePointJoint()
    {
        if (_skipButton != null)
            _skipButton.SceneObject.SetActive(false);
        ActivateButtons(true);
        if (_rewardFrieze != null)
            _rewardFrieze.RemoveOnValueJoinNext(PointsCursor, OnFriezePointJoint);
        if (_soundIncrementPoint != null)
            _soundIncrementPoint.Stop();
        _isPointChange = false;
    }

    protected override void OnFrame()
    {
        if (!_startDelay || _isAnimationStarted)
            return;
        _time += Clock.FrameTime;
        if (_time >= TIME_DELAY_ANIMATION)
            StartAnimationPoint();
    }

    protected override void OnDestroy()
    {
        if (_rewardFrieze != null)
            _rewardFrieze.RemoveOnValueJoinNext(PointsCursor, OnFriezePointJoint);
        GPRaceMode = null;
    }

    private static void Show(SceneObject? part, bool isShown)
    {
        if (part != null)
            part.SetActive(isShown);
    }

    private static void Write(LocalizedRichText? text, string placeholder, string value)
    {
        if (text != null)
            text.AddReplacementString(placeholder, value);
    }

    private void ShowExitButtons(bool isShown)
    {
        if (_quitButton != null)
            _quitButton.SceneObject.SetActive(isShown);
        if (_retryButton != null)
            _retryButton.SceneObject.SetActive(isShown);
    }
}
