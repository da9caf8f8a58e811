using Zorvik.Catalogs;

namespace Zorvik.Kivo.Tutorial;

/// <summary>A tutorial. It waits for its trigger, runs its steps in order, and is then completed for good.</summary>
public partial class DynamicTutorial : IUnique
{
    private const int None = -1;

    private readonly int _uniqueID;
    private readonly string _name;
    private readonly bool _isOnBoardingTutorial;
    private readonly List<TutorialSequenceStep> _tutorialSequence = [];
    private TutorialCondition? _triggerCondition;
    private int _requiredTutorialValidatedID = None;
    private TutorialState _state;
    private TutorialSequenceStep? _currentStep;
    private bool _sequenceComplete;
    private DynamicTutorialRuntime? _dynamicTutorialRuntime;
    private Listeners<Action> _tutorialValidatedEvent;
    private Listeners<Action> _tutorialCompletedEvent;

    public DynamicTutorial(int uniqueID, string name, bool isOnBoardingTutorial, TutorialCondition? triggerCondition)
    {
        _uniqueID = uniqueID;
        _name = name;
        _isOnBoardingTutorial = isOnBoardingTutorial;
        _triggerCondition = triggerCondition;
    }

    /// <summary>Raised when a step is done.</summary>
    public event Action TutorialValidatedEvent
    {
        add => _tutorialValidatedEvent.Add(value);
        remove => _tutorialValidatedEvent.Remove(value);
    }

    public event Action TutorialCompletedEvent
    {
        add => _tutorialCompletedEvent.Add(value);
        remove => _tutorialCompletedEvent.Remove(value);
    }

    public int UniqueID => _uniqueID;
    public string Name => _name;
    public bool IsOnBoardingTutorial => _isOnBoardingTutorial;
    public TutorialState State => _state;
    public TutorialCondition? TriggerCondition => _triggerCondition;
    public IReadOnlyList<TutorialSequenceStep> TutorialSequence => _tutorialSequence;
    public bool SequenceComplete => _sequenceComplete;

    /// <summary>
    /// The component with the tutorial's additional behaviour, such as starting a race; null if there is none. It is a template until the tutorial
    /// starts, and then a copy of the template.
    /// </summary>
    public DynamicTutorialRuntime? RuntimeObject => _dynamicTutorialRuntime.Alive;

    private static TutorialManager Manager => TutorialManager.Instance;

    public void SetRuntime(DynamicTutorialRuntime? runtime) => _dynamicTutorialRuntime = runtime;

    public void SetRequirement(int tutorialID) => _requiredTutorialValidatedID = tutorialID;

    public void SetTriggerCondition(TutorialCondition? condition) => _triggerCondition = condition;

    public void AddStep(TutorialSequenceStep step)
    {
        step.SetParentTutorial(this);
        _tutorialSequence.Add(step);
    }

    public TutorialSequenceStep? FindStep(int uniqueID) => _tutorialSequence.Find(step => step.UniqueID == uniqueID);

    public virtual void RegisterTutorial()
    {
        _state = TutorialState.Registered;
        if (_triggerCondition is null)
            return;
        _triggerCondition.ConditionValidated += StartTutorial;
        _triggerCondition.RegisterCondition();
    }

    public virtual void StartTutorial()
    {
        if (_requiredTutorialValidatedID != None && !Manager.IsTutorialComplete(_requiredTutorialValidatedID))
        {
            _triggerCondition?.ResetCondition();
            return;
        }
        _state = TutorialState.Active;
        if (_triggerCondition is not null)
            _triggerCondition.ConditionValidated -= StartTutorial;
        if (RuntimeObject is not null)
            Manager.InstantiateRuntime(this);
        // The runtime may have ended the tutorial already.
        if (_state != TutorialState.Active)
            return;
        RegisterNextStep();
        foreach (TutorialSequenceStep step in _tutorialSequence)
            step.PreloadTemplates();
    }

    public void StartTutorialRuntime() => RuntimeObject?.StartRuntime(this);

    /// <summary>Updates the current step, or checks the trigger before the tutorial has started. Called once per frame.</summary>
    public void UpdateTutorial()
    {
        if (_state == TutorialState.Active)
            _currentStep?.UpdateStep();
        else if (_state == TutorialState.Registered)
            _triggerCondition?.CheckCondition();
    }

    public void CompleteSequence()
    {
        _sequenceComplete = true;
        _state = TutorialState.Validated;
        Manager.ValidateTutorial(this);
        Utils.InvokeEach(_tutorialCompletedEvent.Alive, static handler => handler());
        foreach (TutorialSequenceStep step in _tutorialSequence)
            step.CleanStep();
    }

    public void HidePanels()
    {
        foreach (TutorialSequenceStep step in _tutorialSequence)
            if (step.CustomPanel is { } panel && panel != null)
                panel.DestroyCustomTemplate();
    }

    /// <summary>Resets the tutorial. It starts from the first step when its trigger is met again.</summary>
    public void ResetTutorial()
    {
        _triggerCondition?.ResetCondition();
        RegisterTutorial();
        _currentStep = null;
        foreach (TutorialSequenceStep step in _tutorialSequence)
        {
            UnsubscribeFromStep(step);
            step.Reset();
        }
    }

    public virtual void Delete()
    {
        if (_triggerCondition is not null)
        {
            _triggerCondition.ConditionValidated -= StartTutorial;
            _triggerCondition.Delete();
        }
        foreach (TutorialSequenceStep step in _tutorialSequence)
        {
            UnsubscribeFromStep(step);
            step.Delete();
        }
    }

    protected void RegisterNextStep()
    {
        if (_tutorialSequence.Find(static step => !step.IsStepValidated()) is not { } next)
        {
            CompleteSequence();
            return;
        }
        _currentStep = next;
        RegisterStep(next);
    }

    protected void RegisterStep(TutorialSequenceStep step)
    {
        step.StepDisplayedEvent += OnStepDisplayed;
        step.StepValidatedEvent += OnStepValidated;
        step.Register();
        if (step.DisplayCondition is not null)
            step.WaitDisplayCondition();
        else
            step.Display();
    }

    protected void OnStepValidated(TutorialSequenceStep step)
    {
        UnsubscribeFromStep(step);
        if (step.StepType == TutorialStepType.WinOrResetRace)
            Manager.SetOutRaceState();
        Manager.ValidateStep(step);
        _currentStep = null;
        Utils.InvokeEach(_tutorialValidatedEvent.Alive, static handler => handler());
        // A handler may have ended or reset the tutorial.
        if (_state == TutorialState.Active && _currentStep is null)
            RegisterNextStep();
    }

    protected void Log(string text) => Logger.Log(nameof(DynamicTutorial), text);

    protected void LogWarning(string text) => Logger.LogWarning(nameof(DynamicTutorial), text);

    protected void LogError(string text) => Logger.LogError(nameof(DynamicTutorial), text);

    private void UnsubscribeFromStep(TutorialSequenceStep step)
    {
        step.StepDisplayedEvent -= OnStepDisplayed;
        step.StepValidatedEvent -= OnStepValidated;
    }
}
