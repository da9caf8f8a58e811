using System.Collections;

namespace Zorvik.UI.Animation;

/// <summary>Plays small animations of an element, for example when it is clicked.</summary>
public sealed partial class AnimationGenerator : Component
{
    [Authored]
    internal List<GeneratedAnimation> _generatedAnimations = [];

    private UiRect? _rectTransform;
    private ClipPlayer? _animation;
    private Graphic? _graphic;
    private Image? _image;
    private Label? _textLabel;
    private bool _playingAnimation;
    private bool _started;

    public List<GeneratedAnimation> GeneratedAnimations => _generatedAnimations;

    /// <summary>Plays the animations that are triggered by script, unless one is already playing.</summary>
    public void Animate()
    {
        if (!_playingAnimation)
            Execute(GeneratedAnimationTrigger.ScriptCalled, playBackwards: false);
    }

    /// <summary>Plays an animation. Returns false before the first frame and while the component is inactive.</summary>
    public bool ExecuteGeneratedAnimation(GeneratedAnimation description, bool playBackwards)
    {
        if (!_started || !IsActiveAndEnabled)
            return false;
        _playingAnimation |= description.Trigger != GeneratedAnimationTrigger.OnUpdate;
        StartRoutine(Play(description, playBackwards));
        return true;
    }

    /// <summary>Returns whether two descriptions have the same trigger.</summary>
    public bool CheckForDuplicateTriggers(bool mute)
    {
        bool isFound = false;
        foreach (GeneratedAnimationTrigger trigger in Enum.GetValues<GeneratedAnimationTrigger>())
        {
            if (_generatedAnimations.Count(description => description.Trigger == trigger) <= 1)
                continue;
            isFound = true;
            if (!mute)
                Logger.LogError(nameof(AnimationGenerator), $"Trigger \"{trigger}\" was found multiple times : not allowed !");
        }
        return isFound;
    }

    public void OnReset()
    {
        _generatedAnimations = [];
        FindParts();
    }

    protected override void OnFirstFrame()
    {
        if (CheckForDuplicateTriggers(mute: false))
        {
            Enabled = false;
            return;
        }
        FindParts();
        _started = true;
        foreach (GeneratedAnimation description in _generatedAnimations)
            if (description.AnimatedPropertiesFlag != 0)
                GenerateAnimation(description);
        OnEnable();
    }

    protected override void OnEnable() => Execute(GeneratedAnimationTrigger.OnEnable, playBackwards: false);

    protected override void OnDisable()
    {
        StopAllRoutines();
        _playingAnimation = false;
    }

    protected override void OnDestroy()
    {
        foreach (GeneratedAnimation description in _generatedAnimations)
            description.Delete();
        _generatedAnimations.Clear();
        _rectTransform = null;
        _animation = null;
        _graphic = null;
        _image = null;
        _textLabel = null;
    }

    private void FindParts()
    {
        _rectTransform = GetComponent<UiRect>();
        _animation = GetComponent<ClipPlayer>();
        _graphic = GetComponent<Graphic>();
        _image = GetComponent<Image>();
        _textLabel = GetComponent<Label>();
    }

    private void Execute(GeneratedAnimationTrigger trigger, bool playBackwards)
    {
        foreach (GeneratedAnimation description in _generatedAnimations)
            if (description.Trigger == trigger)
                ExecuteGeneratedAnimation(description, playBackwards);
    }

    // Uses real time, so that menus are animated while the game is paused.
    private IEnumerator Play(GeneratedAnimation description, bool playBackwards)
    {
        if (description.GlobalDelay > 0f)
            yield return new WaitSeconds(description.GlobalDelay, real: true);
        ClipState? clip = _animation != null ? _animation[description.AnimationName] : null;
        if (clip is not null)
        {
            clip.Speed = playBackwards ? -1f : 1f;
            clip.Time = playBackwards ? clip.Length : 0f;
            clip.Clip.Sample(SceneObject, clip.Time);
        }
        UISoundManager.TryGetInstance?.PlayUISound(description.Clip);
        AnimatedProperty? sprite = _image != null ? description.Find(GeneratedAnimationProperty.Sprite) : null;
        if (sprite is not null)
            StartRoutine(SwapSpriteLater(description, sprite));
        if (clip is not null)
        {
            _animation!.Play(description.AnimationName);
            // The sprite change isn't part of the clip, but its duration counts as well.
            float seconds = MathF.Max(clip.Length, sprite is null ? 0f : sprite.AnimationDelay + sprite.AnimationDuration);
            if (description.Find(GeneratedAnimationProperty.Color) is null)
                yield return new WaitSeconds(seconds, real: true);
            else
                while (_animation.IsPlaying)
                    yield return null;
            if (sprite is { PingPong: true })
            {
                yield return new WaitSeconds(seconds, real: true);
                SwapSprite(description, sprite);
            }
        }
        description.Event?.Invoke();
        if (description._numbeOfObjectsToToggle > 0)
            foreach (SceneObject? target in description.ObjectsToToggle)
                if (target != null)
                    target.SetActive(!target.ActiveInHierarchy);
        _playingAnimation = false;
    }

    private IEnumerator SwapSpriteLater(GeneratedAnimation description, AnimatedProperty sprite)
    {
        yield return new WaitSeconds(sprite.AnimationDelay, real: true);
        SwapSprite(description, sprite);
    }

    private void SwapSprite(GeneratedAnimation description, AnimatedProperty sprite) =>
        _image!.Sprite = ReferenceEquals(_image.Sprite, description.StartSprite) ? sprite.EndSprite : description.StartSprite;
}
