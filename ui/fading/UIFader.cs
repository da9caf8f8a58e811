using System.Collections;

namespace Zorvik.UI;

/// <summary>Fades its object in and out, up to the opacity that its owner has set.</summary>
public sealed class UIFader : Component
{
    public enum FadeType
    {
        FadeIn = 0,
        FadeOut = 1,
        None = 2,
    }

    /// <summary>Whether fades use real time. They then continue while the game is paused.</summary>
    [Authored]
    internal bool _ignoresTimeScale;

    private FadeType _ongoingFade = FadeType.None;
    private float _ongoingFadeTarget;
    private float _ongoingFadeInverseDuration = 1f;
    private float _ongoingFadeAlpha = 1f;
    private float _userAlpha = 1f;
    private bool _fadedAtLeastOnce;
    private CanvasGroup? _fadingGroup;
    private Listeners<Action<FadeType>> _fadeFinished;

    /// <summary>Raised with the type of the fade that has finished.</summary>
    public event Action<FadeType> FadeFinished
    {
        add => _fadeFinished.Add(value);
        remove => _fadeFinished.Remove(value);
    }

    public FadeType OngoingFade => _ongoingFade;

    public float Alpha
    {
        get => Group.Alpha;
        set
        {
            _userAlpha = value;
            Refresh();
        }
    }

    private CanvasGroup Group => _fadingGroup.Alive ?? Find();

    public void FadeIn(float duration) => Fade(FadeType.FadeIn, duration);

    public void FadeOut(float duration) => Fade(FadeType.FadeOut, duration);

    /// <summary>Stops the fade without raising the event.</summary>
    public void StopFading()
    {
        _ongoingFade = FadeType.None;
        StopAllRoutines();
    }

    protected override void OnWake() => Find();

    protected override void OnDisable() => StopFading();

    private CanvasGroup Find() => _fadingGroup = GetComponent<CanvasGroup>() ?? SceneObject.AddComponent<CanvasGroup>();

    private void Fade(FadeType type, float duration)
    {
        if (_ongoingFade != FadeType.None)
            Redirect(type, duration);
        else if (!IsActiveAndEnabled)
            Group.Alpha = TargetOf(type);
        else
        {
            // The first fade starts from the opposite end.
            if (!_fadedAtLeastOnce)
                Group.Alpha = 1f - TargetOf(type);
            _fadedAtLeastOnce = true;
            StartRoutine(FadeRoutine(type, duration));
        }
    }

    /// <summary>Starts a fade from the current opacity. The fade always takes the full duration.</summary>
    private void Redirect(FadeType type, float duration)
    {
        _ongoingFade = type;
        _ongoingFadeAlpha = Group.Alpha;
        _ongoingFadeTarget = TargetOf(type);
        _ongoingFadeInverseDuration = duration == 0f ? float.MaxValue : MathF.Abs(_ongoingFadeAlpha - _ongoingFadeTarget) / duration;
    }

    private IEnumerator FadeRoutine(FadeType type, float duration)
    {
        Redirect(type, duration);
        while (true)
        {
            _ongoingFadeAlpha = Maths.MoveTowards(
                _ongoingFadeAlpha,
                _ongoingFadeTarget,
                (_ignoresTimeScale ? Clock.UnscaledFrameTime : Clock.FrameTime) * _ongoingFadeInverseDuration
            );
            Refresh();
            if (_ongoingFadeAlpha == _ongoingFadeTarget)
                break;
            yield return null;
        }
        FadeType finished = _ongoingFade;
        // Reset the type first, because a listener may start the next fade.
        _ongoingFade = FadeType.None;
        _fadeFinished.Alive?.Invoke(finished);
    }

    private void Refresh() => Group.Alpha = _ongoingFade == FadeType.None ? _userAlpha : MathF.Min(_ongoingFadeAlpha, _userAlpha);

    private static float TargetOf(FadeType type) => type == FadeType.FadeIn ? 1f : 0f;
}
