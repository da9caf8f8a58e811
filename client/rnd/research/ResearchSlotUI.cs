/*
 * Displays one research slot and turns a press into the step that fits its state. The slot arrives
 * through Init, called by ResearchManagerUI, and later changes through the static
 * ResearchChangedEvent; both lead to ChangeState, which switches the visible objects and makes
 * OnFrame rewrite the countdown and the price. Presses act on the slot directly or open one of two
 * popups. The static _requested is shared by the widgets, so a pending collection in one blocks
 * collecting in another.
 */
using Zorvik.Common;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Tutorial;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>A slot for a blueprint. Its button triggers the next step: start, speed up, or collect.</summary>
public sealed class ResearchSlotUI : RnDUIComponent
{
    /// <summary>The finished slot whose parts have been requested.</summary>
    private static ResearchSlot? _requested;

    // Objects that are shown in each state.
    [Authored]
    internal SceneObject[] _stateEmpty = [];

    [Authored]
    internal SceneObject[] _stateNonEmpty = [];

    [Authored]
    internal SceneObject[] _stateWaiting = [];

    [Authored]
    internal SceneObject[] _stateResearching = [];

    [Authored]
    internal SceneObject[] _stateFinished = [];

    /// <summary>Shown when a second blueprint can be researched at the same time.</summary>
    [Authored]
    internal SceneObject[] _vipResearchAvailable = [];

    /// <summary>The blueprint, coloured by rarity.</summary>
    [Authored]
    internal Image _boxImage = null!;

    [Authored]
    internal Label _remainingTimeText = null!;

    [Authored]
    internal Label _fastTrackPriceText = null!;

    [Authored]
    internal Button _button = null!;

    /// <summary>
    /// Whether only VIPs get new blueprints in this slot. While it is empty, it is transparent for other players. Former VIPs can still research the
    /// blueprint that it contains.
    /// </summary>
    [Authored]
    internal bool _isPremiumSlot;

    [Authored]
    internal CanvasGroup[] _premiumCanvasGroups = [];

    [Authored]
    internal float _premiumCanvasGroupAlphaDisabled = 0.1f;

    [Authored]
    internal FastTrackResearchUI _fastTrackPopup = null!;

    [Authored]
    internal RnDResearchPopup _researchPopup = null!;

    private ResearchSlot? _slot;
    /// <summary>
    /// The displayed state. It can be ahead of the slot's own state, as in the tutorial, where it
    /// changes before StartResearch is called.
    /// </summary>
    private ResearchSlotState _state;

    /// <summary>Remaining seconds in the displayed text; -1 without a valid clock.</summary>
    private int _counterUpdate;

    /// <summary>
    /// A static field outlives the widgets, so it is cleared when the game loop ends. The static
    /// constructor runs once, which gives one handler for all widgets.
    /// </summary>
    static ResearchSlotUI() => GameLoop.Ended += static () => _requested = null;

    public bool IsPremiumSlot => _isPremiumSlot;
    public ResearchSlotState State => _state;

    private static ResearchManagerUI? Manager => ResearchManagerUI.TryGetInstance;

    public void Init(ResearchSlot slot, int index)
    {
        _slot = slot;
        _requested = null;
        ChangeState(slot.State);
    }

    public void Reset() => ChangeState(ResearchSlotState.Empty);

    public void ChangeState(ResearchSlotState state)
    {
        _state = state;
        // A former VIP's waiting blueprint keeps the slot opaque; once it is empty, the alpha
        // drops to the disabled value.
        bool isLocked = _isPremiumSlot && !ResearchManagerUI.IsVIP && state == ResearchSlotState.Empty;
        foreach (CanvasGroup group in _premiumCanvasGroups)
            group.Alpha = isLocked ? _premiumCanvasGroupAlphaDisabled : 1f;
        // A waiting blueprint turns on _stateNonEmpty and _stateWaiting. An object listed in
        // several arrays ends up as the last of these calls leaves it.
        Show(_stateEmpty, state == ResearchSlotState.Empty);
        Show(_stateNonEmpty, state != ResearchSlotState.Empty);
        Show(_stateWaiting, state == ResearchSlotState.Waiting);
        Show(_stateResearching, state == ResearchSlotState.Researching);
        Show(_stateFinished, state == ResearchSlotState.Finished);
        _button.Interactable = state != ResearchSlotState.Empty;
        _boxImage.Enabled = _slot is { Rarity: not PartRarity.None };
        if (_slot is { Rarity: not PartRarity.None } slot && _palette is { } colors)
            _boxImage.Color = colors.GetRarityColor(slot.Rarity);
        // Equals neither a number of seconds nor -1, so the next OnFrame while researching writes
        // both texts and sets the button by the clock, even if the time is unchanged.
        _counterUpdate = int.MinValue;
        UpdateStartResearchTextState();
    }

    // Bound to the button.
    public void OnButtonClicked()
    {
        if (_slot is not { } slot || Manager is not { } manager)
            return;
        PerformancePartUIManager.TryGetInstance?.Menu.Exit();
        switch (_state)
        {
            // Matches if nothing is requested or the requested slot is no longer finished.
            // Otherwise no case applies and the press does nothing.
            case ResearchSlotState.Finished when _requested is not { State: ResearchSlotState.Finished }:
                _requested = slot;
                // Subscribed before the call, so that an answer raised during CompleteResearch
                // isn't missed.
                ResearchSlot.FastTrackFinishedEvent += OnCompletionEnded;
                slot.CompleteResearch(isFastTrack: false);
                break;
            // Has to come before the next case, which would open the popup.
            case ResearchSlotState.Researching when TutorialManager.IsPlayerInTutorialLeague():
                Logger.Log(nameof(ResearchSlotUI), "Tutorial - do not enable Fast track");
                break;
            case ResearchSlotState.Researching when !_fastTrackPopup.IsShown:
                _fastTrackPopup.Init(slot, isCurrentResearch: true);
                break;
            // Comes before the tutorial case, so the limit of parallel researches applies there
            // too. The popup then offers the running research with the lowest rarity, not the
            // selected blueprint.
            case ResearchSlotState.Waiting when !manager.IsResearchAvailable():
                if (manager.GetCurrentResearchSlot() is { } current && !_fastTrackPopup.IsShown)
                    _fastTrackPopup.Init(current, isCurrentResearch: false);
                break;
            case ResearchSlotState.Waiting when TutorialManager.IsPlayerInTutorialLeague():
                ChangeState(ResearchSlotState.Researching);
                slot.StartResearch();
                break;
            case ResearchSlotState.Waiting:
                // Nothing starts yet: OnPopupClosed starts the research only if the popup reports
                // true.
                _researchPopup.Show(slot.Rarity, slot.LeagueTier, OnPopupClosed);
                break;
        }
    }

    public void OnPopupClosed(bool researchStarted)
    {
        if (researchStarted)
            _slot?.StartResearch();
    }

    protected override void OnEnable()
    {
        ResearchSlot.ResearchChangedEvent += OnResearchChanged;
        // Changes aren't heard while the widget is disabled, so the state is read again.
        if (_slot is { } slot)
            ChangeState(slot.State);
    }

    protected override void OnDisable() => ResearchSlot.ResearchChangedEvent -= OnResearchChanged;

    /// <summary>Unsubscribes here instead of in <see cref="OnDisable"/>, because the response may arrive while another page is open.</summary>
    protected override void OnDestroy() => ResearchSlot.FastTrackFinishedEvent -= OnCompletionEnded;

    /// <summary>Updates the text once per second.</summary>
    protected override void OnFrame()
    {
        if (_state != ResearchSlotState.Researching || _slot is not { } slot)
            return;
        bool isTimeKnown = ZorvikTime.TryGetInstance is { IsTimeValid: true };
        // Rounded up, so 0.2 seconds still show as 00:00:01 and zero appears only when the time is
        // over. A negative rest counts as zero, which keeps -1 free for the missing clock.
        int seconds = isTimeKnown ? Math.Max(0, (int)Math.Ceiling(slot.ComputeTimeLeft().TotalSeconds)) : -1;
        if (seconds == _counterUpdate)
            return;
        _counterUpdate = seconds;
        // Without a valid clock, neither time nor price can be shown, so the button is disabled
        // until it returns.
        _button.Interactable = isTimeKnown;
        // 3725 seconds give 01:02:05. Hours aren't wrapped into days: 100 hours show as 100:00:00.
        _remainingTimeText.Text = isTimeKnown
            ? $"{seconds / 3600:D2}:{seconds / 60 % 60:D2}:{seconds % 60:D2}"
            : $"{TextIcon.TIME} --:--:--";
        // Computed again with each new second, so the price follows the time left.
        _fastTrackPriceText.Text = isTimeKnown
            ? FormatHelper.FormatPrice(Consumable.KivoTicket, RnDHelpers.ComputeFastTrackCost(slot), setFreeTextifEmpty: true)
            : $"- {TextIcon.KIVO_TICKETS}";
    }

    private static void Show(SceneObject[] targets, bool isShown)
    {
        foreach (SceneObject target in targets)
            target.SetActive(isShown);
    }

    private void UpdateStartResearchTextState() =>
        Show(_vipResearchAvailable, _state == ResearchSlotState.Waiting && Manager?.IsVIPResearchAvailable() == true);

    private void OnResearchChanged(ResearchSlotEventType change, ResearchSlot slot)
    {
        if (!ReferenceEquals(slot, _slot))
        {
            // A research that starts or ends in another slot can change whether a second one is
            // possible here, so only that hint is refreshed.
            UpdateStartResearchTextState();
            return;
        }
        _requested = null;
        // Without a manager the comparison with null is false, and nothing is reported.
        if (change == ResearchSlotEventType.ResearchStarted && Manager?.GetNbParallelResearch() > 1)
            ResearchAnalytics.ReportParallelResearch();
        // A change of the slot settles the request, so its answer is no longer needed.
        ResearchSlot.FastTrackFinishedEvent -= OnCompletionEnded;
        ChangeState(
            change switch
            {
                ResearchSlotEventType.LootBoxAttached => ResearchSlotState.Waiting,
                ResearchSlotEventType.ResearchStarted => ResearchSlotState.Researching,
                ResearchSlotEventType.ResearchFinished => ResearchSlotState.Finished,
                ResearchSlotEventType.LootBoxDetached => ResearchSlotState.Empty,
                _ => throw new NotImplementedException($"Unknown event: {change}"),
            }
        );
    }

    /// <summary>Allows another press if the parts weren't received.</summary>
    private void OnCompletionEnded(bool success, ResearchSlot slot)
    {
        // The event is static: an answer for another slot must not end this widget's request.
        if (!ReferenceEquals(slot, _slot))
            return;
        ResearchSlot.FastTrackFinishedEvent -= OnCompletionEnded;
        _requested = null;
    }
}
