namespace Zorvik.TrackCommon;

/// <summary>An airship above the track, with its camera and animations.</summary>
public sealed class ZeppelinDecor : Component
{
    [Authored]
    internal Camera? _camera;

    [Authored]
    internal Transform? _iconTarget;

    [Authored]
    internal SequencePlayer? _introTranslateAnim;

    [Authored]
    internal SequencePlayer? _loopPathAnim;

    [Authored]
    internal SequencePlayer? _unlockCameraAnim;

    private Listeners<Action<string>> _animationEvent;

    /// <summary>Raised when an animation clip sends an event. Each handler is stored only once.</summary>
    public event Action<string> AnimationEvent
    {
        add => _animationEvent.Add(value);
        remove => _animationEvent.Remove(value);
    }

    public Camera? Camera => _camera;
    public Transform? IconTarget => _iconTarget;
    public SequencePlayer? IntroTranslateAnim => _introTranslateAnim;
    public SequencePlayer? LoopPathAnim => _loopPathAnim;
    public SequencePlayer? UnlockCameraAnim => _unlockCameraAnim;

    /// <summary>Forwards an event of the animation. Called by the clips.</summary>
    public void OnAnimationEvent(string stringValue) => _animationEvent.Alive?.Invoke(stringValue);

    protected override void OnDestroy() => _animationEvent = default;
}
