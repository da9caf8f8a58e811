/*
 * Plays the rise of a grand prix's points along the reward band and reveals the rewards once it is
 * done. Choose has to come before Open, which sets up the band and compares the cursor's value
 * with its next one to decide whether anything has to run. OnFrame then starts the animation after
 * a short wait, and OnPointsJoinNext ends it, swaps the skip button for the continue button and
 * shows the rewards. Two flags carry the state: a change is pending, and its animation has begun.
 */
using Transitions;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Rewards;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The points of a grand prix on the band of its tiers. What a session has brought runs up, and then the rewards open.</summary>
public sealed class GPEventFriezeRewardSubPanel : IGPEventUISubPanel
{
    /// <summary>
    /// Seconds, counted in OnFrame.
    /// </summary>
    private const float TIME_BEFORE_START_ANNIMATION = 0.5f;
    private const int PointsCursor = GPEventRewardFrieze.ACTUAL_SCORE_INDEX_CURSOR;

    [Authored] internal GPEventRewardFrieze _frieze = null!;
    [Authored] internal Label _title = null!;
    [Authored] internal Button _skipIncrementButton = null!, _continueButton = null!;
    [Authored(Optional = true)] internal SoundSource? _soundIncrementPoint;

    private GPEventDescription? _grandPrix;
    private List<RewardList> _rewardLists = [];
    private bool _isPointChange, _isStarted;
    private float _time;

    public GPEventDescription? GrandPrix => _grandPrix;
    public override SceneObject FirstSelectable => (_isPointChange ? _skipIncrementButton : _continueButton).SceneObject;

    /// <summary>A new level is told first.</summary>
    private static bool IsScreenBusy => TransitionManager.TryGetInstance is { IsInTransition: true } || PopupManager.TryGetInstance?.CurrentPopupWidget is not null;

    public void Choose(GPEventDescription grandPrix) => _grandPrix = grandPrix;

    public override void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        base.Open(menu, agent);
        ShowMenuWidgets(showNavigator: false, showHeader: true, showResearchSlots: false);
        if (_grandPrix is not { } grandPrix) return;
        _title.Text = grandPrix.LocalizedName;
        GPEventProfile? profile = GPEventManager.TryGetInstance?.GetCurrentGPEventProfile(grandPrix.UniqueID);
        // Collected now and shown only when the points arrive; without a change of points the list
        // stays empty.
        _rewardLists = profile is { IsPointsChange: true } ? GPEventHelper.GetNewProgressiveRewardAndCurrencies(profile, out _, out _) : [];
        _frieze.Init(grandPrix, profile);
        (_isPointChange, _isStarted, _time) = (_frieze.GetValueCursor(PointsCursor) < _frieze.GetNextValueCursor(PointsCursor), false, 0f);
        ShowButtons();
        // Without a rise there is nothing to wait for, and the continue button is there at once.
        if (_isPointChange) _frieze.AddOnValueJoinNext(PointsCursor, OnPointsJoinNext);
    }

    /// <summary>Who goes on early gets the same. Who hasn't seen the beginning sees it later.</summary>
    public override void Close()
    {
        // Skipping must come before the listener is removed below, since OnPointsJoinNext is what
        // stops the sound and reveals the rewards.
        if (_isPointChange && _isStarted) OnSkipIncrement();
        _isPointChange = false;
        _frieze.RemoveOnValueJoinNext(PointsCursor, OnPointsJoinNext);
        base.Close();
    }

    // Bound to the buttons.

    public void OnSkipIncrement() => _frieze.SetValueToNextValue(PointsCursor);
    public void OnContinue() => GPEventMainMenuPanel?.CloseTopSubPanel();

    protected override void OnFrame()
    {
        // A transition or popup pauses the wait without resetting it: after 0.3 seconds and a
        // popup, 0.2 are still to go.
        if (!_isPointChange || _isStarted || IsScreenBusy) return;
        _time += Clock.FrameTime;
        if (_time < TIME_BEFORE_START_ANNIMATION) return;
        _isStarted = true;
        _frieze.StartAnimationPoints();
        if (_soundIncrementPoint != null) _soundIncrementPoint!.Play();
    }

    private void OnPointsJoinNext()
    {
        // Removes itself, so that one rise is answered once.
        _frieze.RemoveOnValueJoinNext(PointsCursor, OnPointsJoinNext);
        _isPointChange = false;
        if (_soundIncrementPoint != null) _soundIncrementPoint!.Stop();
        ShowButtons();
        GPEventMainMenuPanel?.ParentMenu?.KeepSelection();
        // The field is emptied before the reveal, so the same rewards can't be shown twice.
        List<RewardList> rewards = _rewardLists;
        _rewardLists = [];
        // The services have paid when they took the score.
        if (rewards.Count > 0) RewardsHelper.Reveal(rewards, null);
    }

    private void ShowButtons()
    {
        _skipIncrementButton.SceneObject.SetActive(_isPointChange);
        _continueButton.SceneObject.SetActive(!_isPointChange);
    }
}
