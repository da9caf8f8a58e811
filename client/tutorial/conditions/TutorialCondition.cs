namespace Zorvik.Kivo.Tutorial;

/// <summary>
/// Watches one thing that may happen in the game, and remembers that it did. Whoever waits for it asks once a frame, so he hears of it even
/// if it happened before he began to ask.
/// </summary>
public abstract class TutorialCondition(TutorialConditionType conditionType)
{
    protected readonly TutorialConditionType _conditionType = conditionType;
    protected bool _registered, _validated;

    private Listeners<Action> _conditionValidatedEvent;

    public event Action ConditionValidated { add => _conditionValidatedEvent.Add(value); remove => _conditionValidatedEvent.Remove(value); }

    public TutorialConditionType ConditionType => _conditionType;

    /// <summary>The condition listens to the game.</summary>
    public bool Registered => _registered;

    /// <summary>Once true, only <see cref="ResetCondition"/> takes it back.</summary>
    public bool Validated { get => _validated; set => _validated |= value; }

    public virtual void RegisterCondition() => _registered = true;

    public virtual void CheckCondition()
    {
        if (_registered && _validated) RaiseValidationEvent();
    }

    /// <summary>Lets go of what it listens to, as far as that still exists.</summary>
    public virtual void Delete()
    {
    }

    public virtual void ResetCondition() => (_registered, _validated) = (true, false);

    public void RaiseValidationEvent() => _conditionValidatedEvent.Alive?.Invoke();

    public void Validate() => RaiseValidationEvent();

    protected void Latch() => Validated = true;

    protected void Log(string text) => Logger.Log(GetType().Name, text);
    protected void LogWarning(string text) => Logger.LogWarning(GetType().Name, text);
    protected void LogError(string text) => Logger.LogError(GetType().Name, text);
}
