namespace Zorvik.UI.Animation;

/// <summary>Repeats the animations of elements at intervals, to draw attention to them.</summary>
public sealed class AnimationRepeater : Component
{
    [Authored]
    internal AnimationGenerator?[] _animationToTrigger = [];

    /// <summary>Interval in seconds of real time. The animations are also repeated while the game is paused.</summary>
    [Authored]
    internal float _repeatDelay = 5f;

    private float _timer;

    public void Animate()
    {
        foreach (AnimationGenerator? animation in _animationToTrigger)
            if (animation != null)
                animation.Animate();
    }

    protected override void OnEnable()
    {
        _timer = _repeatDelay;
        Animate();
    }

    protected override void OnFrame()
    {
        _timer += Clock.UnscaledFrameTime;
        if (_timer < _repeatDelay)
            return;
        _timer -= _repeatDelay;
        Animate();
    }
}
