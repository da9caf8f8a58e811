namespace Zorvik.UI.Animation;

/// <summary>Draws attention to a button at intervals, as long as it can be pressed.</summary>
public sealed class UIFlashingButton : Component
{
    [Authored]
    internal AnimationGenerator _buttonScaleAnimation = null!;

    [Authored]
    internal AnimationGenerator _flareEffectAnimation = null!;

    /// <summary>Interval in seconds.</summary>
    [Authored]
    internal float _animationCooldown = 8f;

    [Authored]
    internal Button _targetButton = null!;

    private float _timer;

    protected override void OnEnable()
    {
        _timer = _animationCooldown;
        Play();
    }

    protected override void OnFrame()
    {
        if (!_targetButton.Interactable || !_targetButton.SceneObject.ActiveInHierarchy)
            return;
        _timer += Clock.UnscaledFrameTime;
        if (_timer < _animationCooldown)
            return;
        _timer -= _animationCooldown;
        Play();
    }

    private void Play()
    {
        _buttonScaleAnimation.Animate();
        _flareEffectAnimation.Animate();
    }
}
