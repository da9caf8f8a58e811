using Zorvik.UI.Animation;

namespace Zorvik.Kivo.UI.Ads;

/// <summary>Plays an animation from time to time while the button can be pressed.</summary>
public sealed class KivoAnimatedAdButton : KivoAdButton
{
    [Authored]
    internal AnimationGenerator? _buttonScaleAnimation;

    [Authored]
    internal AnimationGenerator? _flareEffectAnimation;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _animationCooldown = 8f;

    private float _timer;

    protected override void OnEnable()
    {
        base.OnEnable();
        _timer = _animationCooldown;
    }

    protected override void OnFrame()
    {
        if (!_button.Interactable || !_button.SceneObject.ActiveInHierarchy)
            return;
        _timer += Clock.UnscaledFrameTime;
        if (_timer < _animationCooldown)
            return;
        _timer -= _animationCooldown;
        Play(_buttonScaleAnimation);
        Play(_flareEffectAnimation);
    }

    private static void Play(AnimationGenerator? animation)
    {
        if (animation != null && animation.SceneObject.ActiveInHierarchy)
            animation.Animate();
    }
}
