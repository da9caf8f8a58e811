namespace Zorvik.UI;

/// <summary>A tier, a race or a prize on the way through a car event.</summary>
public abstract class ICarEventStepUI : Component
{
    public enum State
    {
        Locked = 0,
        Current = 1,
        Finished = 2,
    }

    public State CurrentState { get; private set; } = State.Current;

    public virtual void SetState(State state) => CurrentState = state;
}
