/// <summary>Raises events when an animation requests to start or stop an effect. Must be on the same object as the animator.</summary>
public sealed class AnimationFxEventSlave : Component
{
    private Listeners<Action> _playReceivedEvent;
    private Listeners<Action> _stopReceivedEvent;

    public event Action PlayReceived
    {
        add => _playReceivedEvent.Add(value);
        remove => _playReceivedEvent.Remove(value);
    }

    public event Action StopReceived
    {
        add => _stopReceivedEvent.Add(value);
        remove => _stopReceivedEvent.Remove(value);
    }

    // Called by animations.

    public void PlayFx() => _playReceivedEvent.Alive?.Invoke();

    public void StopFx() => _stopReceivedEvent.Alive?.Invoke();
}
