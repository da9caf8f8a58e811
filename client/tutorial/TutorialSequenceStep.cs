/*
 * Runs one tutorial step through its states: Inactive, Registered, Active and Validated. Register
 * starts listening for the validation condition and WaitDisplayCondition for the display
 * condition; Display then makes the step active, and ValidateStep ends it and tells the listeners.
 * UpdateStep polls the condition that matters in the current state and also ends the step on a
 * timeout or a decided race. Reset returns the step to Inactive with its conditions kept,
 * CleanStep drops them, and Delete also releases the loaded templates.
 */
using Analytics;
using Zorvik.Catalogs;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.Tutorial;

/// <summary>A step of a tutorial. It appears when its display condition is met, and ends when its validation condition is met.</summary>
public partial class TutorialSequenceStep(int uniqueID, string name, TutorialStepType stepType, int trackingId) : IUnique
{
    /// <summary>
    /// Marks an absent id: a step with this tracking id sends no analytics, and a step with this
    /// panel id names no other step.
    /// </summary>
    private const int None = -1;

    private readonly int _uniqueID = uniqueID;
    private readonly int _trackingId = trackingId;
    private DynamicTutorial? _parentTutoial;
    private TutorialConditionType _displayConditionType;
    private TutorialConditionType _validationConditionType;
    private TutorialCondition? _displayCondition;
    private TutorialCondition? _validationCondition;
    private TutorialState _state;
    /// <summary>
    /// Grows only while the step is active and the car moves. Reset sets it back to 0, so a
    /// restarted tutorial gets the full time again.
    /// </summary>
    private float _drivenSeconds;
    private Listeners<Action<TutorialSequenceStep>> _stepDisplayedEvent;
    private Listeners<Action<TutorialSequenceStep>> _stepValidatedEvent;

    public event Action<TutorialSequenceStep> StepDisplayedEvent
    {
        add => _stepDisplayedEvent.Add(value);
        remove => _stepDisplayedEvent.Remove(value);
    }

    public event Action<TutorialSequenceStep> StepValidatedEvent
    {
        add => _stepValidatedEvent.Add(value);
        remove => _stepValidatedEvent.Remove(value);
    }

    public int UniqueID => _uniqueID;
    public string Name { get; } = name;
    public DynamicTutorial? ParentTutoial => _parentTutoial;
    public TutorialStepType StepType { get; } = stepType;
    public TutorialConditionType DisplayConditionType => _displayConditionType;
    public TutorialConditionType ValidationConditionType => _validationConditionType;
    public TutorialCondition? DisplayCondition => _displayCondition;
    public TutorialCondition? ValidationCondition => _validationCondition;
    public int TrackingId => _trackingId;
    public TutorialState State => _state;
    public DialogData DialogData { get; private set; } = new();
    public CustomPanelData PanelData { get; private set; } = new();
    public MainMenuPage PageToOpen { get; private set; }
    public PartCategory PartTabToOpen { get; private set; }
    public string PopupWidgetPath { get; private set; } = "";
    public PopupType PopupType { get; private set; } = PopupType.Undefined;

    /// <summary>Id of the step whose panel is removed by this step.</summary>
    public int TutorialStepUniqueID { get; private set; } = None;
    public bool ShowHeaderWidget { get; private set; }
    public bool ShowNavigationWidget { get; private set; }
    public bool ShowBackButton { get; private set; }
    public IndicatorType IndicatorType { get; private set; }

    /// <summary>Seconds of driving after which the step ends; 0 for no limit.</summary>
    public float MaxDrivingSeconds { get; init; }

    public TutorialCustomPanel? CustomPanel { get; set; }

    /// <summary>Whether the current condition can only be met in a race.</summary>
    private bool WaitsForRace =>
        _state == TutorialState.Registered
            ? IsRaceCondition(_displayConditionType)
            : _state == TutorialState.Active && IsRaceCondition(_validationConditionType);

    public void SetParentTutorial(DynamicTutorial tutorial) => _parentTutoial = tutorial;

    /// <summary>
    /// Only stores the condition; WaitDisplayCondition subscribes to it. Set it before that call,
    /// because cleanup unsubscribes from the stored condition only and a replaced one would keep
    /// its Display handler.
    /// </summary>
    public void SetDisplayCondition(TutorialConditionType type, TutorialCondition? condition)
    {
        _displayConditionType = type;
        _displayCondition = condition;
    }

    /// <summary>
    /// Set this before Register, which subscribes to the condition stored at that moment.
    /// </summary>
    public void SetValidationCondition(TutorialConditionType type, TutorialCondition? condition)
    {
        _validationConditionType = type;
        _validationCondition = condition;
    }

    /// <summary>
    /// Call this before PreloadTemplates, which decides by the panel and popup paths whether there
    /// is something to load.
    /// </summary>
    public void AddAdditionalData(
        DialogData dialog,
        CustomPanelData panel,
        MainMenuPage page,
        PartCategory partTab,
        string popupWidgetPath,
        PopupType popupType,
        int tutorialStepUniqueID,
        bool showHeader,
        bool showNavigation,
        bool showBackButton,
        IndicatorType indicator
    )
    {
        DialogData = dialog;
        PanelData = panel;
        PageToOpen = page;
        PartTabToOpen = partTab;
        PopupWidgetPath = popupWidgetPath;
        PopupType = popupType;
        TutorialStepUniqueID = tutorialStepUniqueID;
        ShowHeaderWidget = showHeader;
        ShowNavigationWidget = showNavigation;
        ShowBackButton = showBackButton;
        IndicatorType = indicator;
    }

    /// <summary>
    /// Call this once per frame, since UpdateTimeout adds one frame time per call. The decided race
    /// is checked first: a registered step that waits for a race time then ends without having been
    /// displayed. The timeout counts only for an active step, and not for the type Auto, which ends
    /// at the first update after the step is displayed.
    /// </summary>
    public void UpdateStep()
    {
        // Race conditions can't be met after the race, so end the step.
        if (WaitsForRace && TutorialManager.Instance.IsRaceDecided)
            ValidateStep();
        else if (_state == TutorialState.Registered)
            _displayCondition?.CheckCondition();
        else if (_state != TutorialState.Active)
            return;
        else if (_validationConditionType == TutorialConditionType.Auto || UpdateTimeout())
            ValidateStep();
        else
            _validationCondition?.CheckCondition();
    }

    /// <summary>Registers the step. From now on, its validation condition can be met, even before the step appears.</summary>
    public void Register()
    {
        // The state is set first because ValidateStep ignores an inactive step. A condition
        // reported as met during RegisterCondition would otherwise be lost.
        _state = TutorialState.Registered;
        if (_validationCondition is null)
            return;
        _validationCondition.ConditionValidated += ValidateStep;
        _validationCondition.RegisterCondition();
    }

    /// <summary>
    /// Call this after Register, as UpdateStep polls the display condition only in the Registered
    /// state. Without a display condition nothing happens here, and the caller has to call Display
    /// itself.
    /// </summary>
    public void WaitDisplayCondition()
    {
        if (_displayCondition is null)
            return;
        _displayCondition.ConditionValidated += Display;
        _displayCondition.RegisterCondition();
    }

    /// <summary>
    /// Runs as the handler of the display condition or by a direct call. The handler is removed
    /// first, so that the condition can't display the step a second time.
    /// </summary>
    public void Display()
    {
        if (_displayCondition is not null)
            _displayCondition.ConditionValidated -= Display;
        _state = TutorialState.Active;
        _stepDisplayedEvent.Alive?.Invoke(this);
    }

    /// <summary>Ends the step. Does nothing if the tutorial has been reset in the meantime.</summary>
    public void ValidateStep()
    {
        // Also stops a second call, for example when the timeout and the validation condition end
        // the step one after the other. Listeners and analytics are therefore reached once per
        // run.
        if (_state is not (TutorialState.Registered or TutorialState.Active))
            return;
        // A step can end before it appears. Without this line its display condition could still
        // make it active afterwards.
        if (_displayCondition is not null)
            _displayCondition.ConditionValidated -= Display;
        if (_validationCondition is not null)
            _validationCondition.ConditionValidated -= ValidateStep;
        // The state changes before the listeners run, so that they see a validated step and a
        // nested call returns at the check above. Nothing sets the state after them, so a listener
        // may also reset the step.
        _state = TutorialState.Validated;
        Utils.InvokeEach(_stepValidatedEvent.Alive, handler => handler(this));
        SendStepAnalytics();
    }

    public bool IsStepValidated() => _state == TutorialState.Validated;

    /// <summary>
    /// Marks the step as done without telling listeners or sending analytics. The conditions are
    /// dropped for good, so a later Reset can't bring them back. Loaded templates stay until
    /// Delete.
    /// </summary>
    public void CleanStep()
    {
        DeleteConditions();
        _displayCondition = null;
        _validationCondition = null;
        _state = TutorialState.Validated;
    }

    public void Reset()
    {
        // Ignore everything that happens before the tutorial starts again.
        DeleteConditions();
        // DeleteConditions has only detached the conditions; the objects are kept. To use them
        // again, the step needs new calls to Register and WaitDisplayCondition.
        _displayCondition?.ResetCondition();
        _validationCondition?.ResetCondition();
        _state = TutorialState.Inactive;
        _drivenSeconds = 0f;
    }

    /// <summary>
    /// Detaches the conditions before giving up the templates. The state is left as it is.
    /// </summary>
    public virtual void Delete()
    {
        DeleteConditions();
        ReleaseTemplates();
    }

    /// <summary>
    /// UpdateStep uses this list to end steps once the race is decided. Add a new condition here if
    /// only a race can meet it, otherwise its step keeps waiting in the menu.
    /// EndRaceWinSeriesDisplayed is left out because it is met after the duel.
    /// </summary>
    private static bool IsRaceCondition(TutorialConditionType type) =>
        type
            is TutorialConditionType.RaceCountDownCheck
                or TutorialConditionType.RaceTimeCheck
                or TutorialConditionType.RaceFinish
                or TutorialConditionType.SpecialCommandPressed
                or TutorialConditionType.ChangeCamera;

    /// <summary>
    /// Counts time only when the car moves faster than 1 in either direction; slower driving pauses
    /// the count and doesn't clear it. With a limit of 5 seconds and frames of 0.02 seconds, the
    /// step ends after about 250 moving frames. A limit of 0 gives false, and without a car no time
    /// is added.
    /// </summary>
    private bool UpdateTimeout()
    {
        if (MaxDrivingSeconds > 0f && TutorialManager.Instance.DrivenCar is { LongitudinalVelocity: > 1f or < -1f })
            _drivenSeconds += Clock.FrameTime;
        return MaxDrivingSeconds > 0f && _drivenSeconds >= MaxDrivingSeconds;
    }

    /// <summary>
    /// Unsubscribes before deleting, so that a condition can't display or end the step while it is
    /// being torn down. The conditions stay in their fields for Reset.
    /// </summary>
    private void DeleteConditions()
    {
        if (_displayCondition is not null)
        {
            _displayCondition.ConditionValidated -= Display;
            _displayCondition.Delete();
        }
        if (_validationCondition is null)
            return;
        _validationCondition.ConditionValidated -= ValidateStep;
        _validationCondition.Delete();
    }

    /// <summary>
    /// The tracking id is cast directly to the analytics enum, so its number must match a value
    /// there.
    /// </summary>
    private void SendStepAnalytics()
    {
        if (_trackingId == None)
            return;
        AnalyticsManager
            .TryGetInstance?.GetService<KivoOnboardingService>()
            ?.OnboardingStep(IPlayerProfileGameContext.GetAnalyticsPlayerData(), (OnboardingStepTracking)_trackingId);
    }
}
