/// <summary>Forwards animation events to code and to listeners that are set in the content.</summary>
public sealed class AnimationEventCatcher : Component
{
    [Authored]
    internal EngineEventString _stringEngineEvent = new();

    [Authored]
    internal EngineEventInt _intEngineEvent = new();

    private Listeners<Action<int>> _animationEvent;
    private Listeners<Action<string>> _animationStringEvent;

    public event Action<int> AnimationEvent
    {
        add => _animationEvent.Add(value);
        remove => _animationEvent.Remove(value);
    }

    public event Action<string> AnimationStringEvent
    {
        add => _animationStringEvent.Add(value);
        remove => _animationStringEvent.Remove(value);
    }

    // Called by animations.

    public void SendEvent(int intValue)
    {
        _animationEvent.Alive?.Invoke(intValue);
        _intEngineEvent.SendEvent(intValue);
    }

    public void SendEventString(string stringValue)
    {
        _animationStringEvent.Alive?.Invoke(stringValue);
        _stringEngineEvent.SendEvent(stringValue);
    }

    protected override void OnDestroy()
    {
        _animationEvent = default;
        _animationStringEvent = default;
    }
}
