namespace Zorvik.Kivo.Tutorial;

/// <summary>Waits for an event in the game. Checked once per frame.</summary>
public abstract class TutorialCondition(TutorialConditionType conditionType)
{
    protected readonly TutorialConditionType _conditionType = conditionType;
    protected bool _registered;
    protected bool _validated;

    private Listeners<Action> _conditionValidatedEvent;

    public event Action ConditionValidated
    {
        add => _conditionValidatedEvent.Add(value);
        remove => _conditionValidatedEvent.Remove(value);
    }

    public TutorialConditionType ConditionType => _conditionType;

    /// <summary>Whether the condition listens to the game.</summary>
    public bool Registered => _registered;

    /// <summary>Whether the condition is met. Once true, it is only reset by <see cref="ResetCondition"/>.</summary>
    public bool Validated
    {
        get => _validated;
        set => _validated |= value;
    }

    public virtual void RegisterCondition() => _registered = true;

    public virtual void CheckCondition()
    {
        if (_registered && _validated)
            RaiseValidationEvent();
    }

    /// <summary>Unsubscribes from all events whose sources still exist.</summary>
    public virtual void Delete() { }

    public virtual void ResetCondition()
    {
        _registered = true;
        _validated = false;
    }

    public void RaiseValidationEvent() => _conditionValidatedEvent.Alive?.Invoke();

    public void Validate() => RaiseValidationEvent();

    protected void Latch() => Validated = true;

    protected void Log(string text) => Logger.Log(GetType().Name, text);

    protected void LogWarning(string text) => Logger.LogWarning(GetType().Name, text);

    protected void LogError(string text) => Logger.LogError(GetType().Name, text);
}
