namespace Zorvik.TrackCommon;

/// <summary>An airship over the track: what its scene needs of it, and what its animations tell.</summary>
public sealed class ZeppelinDecor : Component
{
    [Authored(Optional = true)] internal Camera? _camera;
    [Authored(Optional = true)] internal Transform? _iconTarget;
    [Authored(Optional = true)] internal SequencePlayer? _introTranslateAnim, _loopPathAnim, _unlockCameraAnim;

    private Listeners<Action<string>> _animationEvent;

    /// <summary>A clip has told something. Holds no handler twice.</summary>
    public event Action<string> AnimationEvent { add => _animationEvent.Add(value); remove => _animationEvent.Remove(value); }

    public Camera? Camera => _camera;
    public Transform? IconTarget => _iconTarget;
    public SequencePlayer? IntroTranslateAnim => _introTranslateAnim;
    public SequencePlayer? LoopPathAnim => _loopPathAnim;
    public SequencePlayer? UnlockCameraAnim => _unlockCameraAnim;

    /// <summary>Hands on an event of the animation. Called by the clips.</summary>
    public void OnAnimationEvent(string stringValue) => _animationEvent.Alive?.Invoke(stringValue);

    protected override void OnDestroy() => _animationEvent = default;
}
