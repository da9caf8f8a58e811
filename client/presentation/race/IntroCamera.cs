/// <summary>A camera that shows the grid before a race.</summary>
public class IntroCamera : Component
{
    /// <summary>What the camera moves relative to.</summary>
    public enum CameraRelativePosition
    {
        Vehicle = 0,
        Level = 1,
    }

    [Authored]
    internal CameraRelativePosition _relativePosition;

    private Listeners<Action> _onAnimationFinished;

    public event Action OnAnimationFinished
    {
        add => _onAnimationFinished.Add(value);
        remove => _onAnimationFinished.Remove(value);
    }

    public CameraRelativePosition RelativePosition => _relativePosition;

    // Called by the animation at its end.
    public void NotifyAnimationFinished() => _onAnimationFinished.Alive?.Invoke();
}
