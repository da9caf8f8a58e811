/*
 * Shows a grand prix's reward row and, if the profile has new points, runs a sequence that starts
 * in Open. Open prepares the row, delays balance updates if currencies are due and puts the panel
 * into the modal window queue. When the queue calls Show, SetScrollForAnimation starts the
 * animation and OnFrame moves it along. Once the frieze reports that the points cursor has reached
 * its next value, OnPointsJoinNext stops the sound and reveals the rewards, after which
 * GiveCurrencies shows the balances and raises WindowClosedEvent. _isPointChange and _delayedStart
 * tell the waiting and the running state apart.
 */
using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Rewards;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Shows the rewards of a grand prix in detail. Animates new points, then reveals the rewards that they unlock.</summary>
public sealed class GPEventFriezeRewardSubPanel : IGPEventUISubPanel, IModalWindow
{
    private const float TIME_BEFORE_START_ANNIMATION = 0.5f;
    private const int Points = GPEventRewardFrieze.ACTUAL_SCORE_INDEX_CURSOR;
    private const int None = -1;
    private const int FramesForLevel = 10;

    [Authored]
    internal GPEventRewardFrieze _frieze = null!;

    [Authored]
    internal Label _title = null!;

    [Authored]
    internal Button _skipIncrementButton = null!;

    [Authored]
    internal Button _continueButton = null!;

    [Authored]
    internal TrackPreview? _trackPreview;

    [Authored]
    internal SoundSource? _soundIncrementPoint;

    private List<RewardList> _rewardLists = [];
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    // Whether there are new points, whether their animation still has to start, and whether the animation is running.
    private bool _isPointChange;
    private bool _delayedStart;
    private bool _needScrollUpdate;

    /// <summary>
    /// True while the panel waits in the modal window queue, so that opening it again doesn't
    /// enqueue it twice.
    /// </summary>
    private bool _isQueued;
    private float _time;
    private float _scrollAnimationDuration;
    private float _startScrollXPos;
    private float _stopScrollXPos;

    public event Action<IModalWindow> WindowClosedEvent
    {
        add => _windowClosedEvent.Add(value);
        remove => _windowClosedEvent.Remove(value);
    }

    public ModalWindowOrder Order => ModalWindowOrder.League;

    public override void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        base.Open(menu, agent);
        ShowMenuWidgets(showNavigator: false, showHeader: true, showResearchSlots: false);
        _isPointChange = false;
        ShowSkip(false);
        if (agent?.ContentDescription is not GPEventDescription grandPrix)
        {
            SeasonalManager.TryGetInstance?.RefreshSeasonalContents(stopsSleep: true);
            LogError("CurEventAgent has not been started");
            return;
        }
        GPEventProfile? profile = GPEventManager.TryGetInstance?.GetCurrentGPEventProfile(grandPrix.UniqueID);
        _title.Text = grandPrix.LocalizedName;
        if (_trackPreview != null)
            _trackPreview.Show(grandPrix.GetFirstTrack(out KivoRace? race), race);
        _frieze.Init(grandPrix, profile);
        // Has to come before the animation is armed below, because ScrollToItem returns at once
        // while an animation waits for its start.
        ScrollToItem(None);
        if (profile is not { HasNewPoints: true })
            return;
        _rewardLists = GPEventHelper.GetNewProgressiveRewardAndCurrencies(profile, out float tickets, out float resourcePoints);
        // Keeps the wallet from showing the new currencies before the rewards are revealed;
        // GiveCurrencies and Show end the delay with ShowBalances.
        if (tickets > 0f || resourcePoints > 0f)
            GPEventManager.DelayBalanceUpdates();
        _isPointChange = true;
        _delayedStart = true;
        _frieze.AddOnValueJoinNext(Points, OnPointsJoinNext);
        if (!_isQueued)
            Enqueue();
    }

    /// <summary>Closes the panel. A running animation ends immediately.</summary>
    public override void Close()
    {
        base.Close();
        // These two flags together mean that the animation is running. The object is already
        // inactive here, so ShowSkip selects no button.
        if (_isPointChange && !_delayedStart)
            OnSkipIncrement();
        _isPointChange = false;
        if (_trackPreview != null)
            _trackPreview.Clear();
    }

    /// <param name="indiceItem">Index of the reward to centre, or -1 for the player's points.</param>
    public void ScrollToItem(int indiceItem)
    {
        if (_isPointChange && _delayedStart)
            return;
        if (!_frieze.IsReward)
            LogError("No reward in list");
        else if (indiceItem < 0)
            Scroll(ViewportWidth / 3f - GetPosition(_frieze.GetValueCursor(Points)));
        else if (indiceItem < _frieze.RewardList.Count)
            Scroll(ViewportWidth / 2f - GetPosition(_frieze.RewardList[indiceItem].ThresholdValue));
    }

    // Bound to the skip button.

    public void OnSkipIncrement()
    {
        ShowSkip(false);
        // The value is set before the scroll, which reads the cursor's value to find its target.
        _frieze.SetValueToNextValue(Points);
        ScrollToItem(None);
    }

    // Implementation of IModalWindow.

    public void Enqueue()
    {
        _isQueued = true;
        ModalWindowQueue.Instance.Enqueue(this, 0);
    }

    public void Show()
    {
        _isQueued = false;
        // WindowClosedEvent isn't raised when the animation starts; GiveCurrencies raises it after
        // the rewards. The other two branches raise it at once, and the one for a new level puts
        // the panel back into the queue first.
        if (KivoPlayerInfoManager.TryGetInstance?.LevelChanged == true)
        {
            // The popup for the new level is shown first. Its button for equipping parts would leave this panel, so the button is hidden.
            if (KivoXpLevelUpRewardsWidget.TryGetInstance is { } level)
                level.IsEquipPartDisplay = false;
            else
                Logger.LogError(nameof(GPEventFriezeRewardSubPanel), "KivoXpLevelUpRewardsWidget has no instance.");
            _isQueued = true;
            ModalWindowQueue.Instance.Enqueue(this, FramesForLevel);
        }
        else if (_isPointChange && SceneObject.ActiveInHierarchy)
        {
            SetScrollForAnimation();
            return;
        }
        else
            GPEventManager.ShowBalances();
        _windowClosedEvent.Alive?.Invoke(this);
    }

    public void Hide() => Close();

    protected override void OnFrame()
    {
        if (!_isPointChange || _delayedStart)
            return;
        _time += Clock.FrameTime;
        // Two stages share _time: a wait of 0.5, then the scroll. Resetting _time to 0 between
        // them makes the scroll start at _startScrollXPos.
        if (_needScrollUpdate)
            Scroll(Maths.Lerp(_startScrollXPos, _stopScrollXPos, Maths.Clamp01(_time / _scrollAnimationDuration)));
        else if (_time > TIME_BEFORE_START_ANNIMATION)
        {
            _needScrollUpdate = true;
            _time = 0f;
            _frieze.StartAnimationPoints();
            if (_soundIncrementPoint != null)
                _soundIncrementPoint!.Play();
        }
    }

    protected override void OnDestroy()
    {
        if (_frieze != null)
            _frieze.RemoveOnValueJoinNext(Points, OnPointsJoinNext);
        _windowClosedEvent = default;
        _rewardLists = [];
        base.OnDestroy();
    }

    // Width of the visible part of the reward row, and position of a score in the row.

    private float ViewportWidth => ((UiRect)_frieze.RewardContainer.Parent!).Size.X;

    /// <summary>
    /// A score above MaxValue is placed at the position of MaxValue.
    /// </summary>
    private float GetPosition(float value) => _frieze.GetPosition(MathF.Min(value, _frieze.MaxValue));

    /// <summary>Scrolls the row, but not past its ends.</summary>
    private void Scroll(float x) =>
        _frieze.RewardContainer.AnchoredPosition = new Vector2(
            Math.Clamp(x, MathF.Min(ViewportWidth - _frieze.WidthContainer, 0f), 0f),
            _frieze.RewardContainer.AnchoredPosition.Y
        );

    private void SetScrollForAnimation()
    {
        _delayedStart = false;
        _needScrollUpdate = false;
        _time = 0f;
        float from = _frieze.GetValueCursor(Points);
        float to = _frieze.GetNextValueCursor(Points);
        // The points cursor moves from one third to two thirds of the view. With a view of 900 and
        // a row of 2000, positions 500 and 1000 give offsets of 300 - 500 = -200 and 600 - 1000 =
        // -400, within the limits of -1100 and 0 in Scroll.
        _startScrollXPos = ViewportWidth / 3f - GetPosition(from);
        _stopScrollXPos = 2f * ViewportWidth / 3f - GetPosition(to);
        // From 100 to 400 at 100 points a second takes 3 seconds, or 2 if MaxValue is 300. The
        // minimum of 0.01 avoids a division by zero in OnFrame when there is nothing left to move,
        // for example when the cursor is already at MaxValue.
        _scrollAnimationDuration = MathF.Max((MathF.Min(_frieze.MaxValue, to) - from) / _frieze.NbValueIncrementSec, 0.01f);
        Scroll(_startScrollXPos);
        ShowSkip(true);
    }

    private void OnPointsJoinNext()
    {
        // Open adds the listener again for each new animation, so it is removed here to run once.
        _frieze.RemoveOnValueJoinNext(Points, OnPointsJoinNext);
        _isPointChange = false;
        if (_soundIncrementPoint != null)
            _soundIncrementPoint!.Stop();
        ShowSkip(false);
        GiveReward();
    }

    private void GiveReward()
    {
        // The field is emptied before the reveal, so the same rewards can't be shown a second
        // time.
        List<RewardList> rewards = _rewardLists;
        _rewardLists = [];
        RewardsHelper.Reveal(rewards, GiveCurrencies);
    }

    /// <summary>Shows the current balances in the wallet, including changes that have arrived during the animation.</summary>
    private void GiveCurrencies()
    {
        GPEventManager.ShowBalances();
        _windowClosedEvent.Alive?.Invoke(this);
    }

    private void ShowSkip(bool isShown)
    {
        _skipIncrementButton.SceneObject.SetActive(isShown);
        _continueButton.SceneObject.SetActive(!isShown);
        if (SceneObject.ActiveInHierarchy)
            (isShown ? _skipIncrementButton : _continueButton).Select();
    }
}
