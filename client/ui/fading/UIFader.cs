using System.Collections;

namespace Zorvik.UI;

/// <summary>Fades its object in and out, on the game's time. The owner's own opacity is never exceeded.</summary>
public sealed class UIFader : Component
{
    public enum FadeType
    {
        FadeIn = 0,
        FadeOut = 1,
        None = 2,
    }

    /// <summary>For what has to be read while the game stands still.</summary>
    [Authored] internal bool _ignoresTimeScale;

    private FadeType _ongoingFade = FadeType.None;
    private float _ongoingFadeTarget, _ongoingFadeInverseDuration = 1f, _ongoingFadeAlpha = 1f;
    private float _userAlpha = 1f;
    private bool _fadedAtLeastOnce;
    private CanvasGroup? _fadingGroup;
    private Listeners<Action<FadeType>> _fadeFinished;

    /// <summary>Told which fade has reached its end.</summary>
    public event Action<FadeType> FadeFinished { add => _fadeFinished.Add(value); remove => _fadeFinished.Remove(value); }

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

    private CanvasGroup Group => _fadingGroup != null ? _fadingGroup : Find();

    public void FadeIn(float duration) => Fade(FadeType.FadeIn, duration);
    public void FadeOut(float duration) => Fade(FadeType.FadeOut, duration);

    /// <summary>Nobody is told.</summary>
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
        if (_ongoingFade != FadeType.None) Redirect(type, duration);
        else if (!IsActiveAndEnabled) Group.Alpha = TargetOf(type);
        else
        {
            // A menu that was never seen comes out of nothing.
            if (!_fadedAtLeastOnce) Group.Alpha = 1f - TargetOf(type);
            _fadedAtLeastOnce = true;
            StartRoutine(FadeRoutine(type, duration));
        }
    }

    /// <summary>Fades from where it is; the whole duration lies ahead again.</summary>
    private void Redirect(FadeType type, float duration)
    {
        _ongoingFade = type;
        _ongoingFadeAlpha = Group.Alpha;
        _ongoingFadeTarget = TargetOf(type);
        _ongoingFadeInverseDuration =
            duration == 0f ? float.MaxValue : MathF.Abs(_ongoingFadeAlpha - _ongoingFadeTarget) / duration;
    }

    private IEnumerator FadeRoutine(FadeType type, float duration)
    {
        Redirect(type, duration);
        while (true)
        {
            _ongoingFadeAlpha = Maths.MoveTowards(_ongoingFadeAlpha, _ongoingFadeTarget, (_ignoresTimeScale ? Clock.UnscaledFrameTime : Clock.FrameTime) * _ongoingFadeInverseDuration);
            Refresh();
            if (_ongoingFadeAlpha == _ongoingFadeTarget) break;
            yield return null;
        }
        FadeType finished = _ongoingFade;
        // Whoever hears of it may begin the next one.
        _ongoingFade = FadeType.None;
        _fadeFinished.Alive?.Invoke(finished);
    }

    private void Refresh() =>
        Group.Alpha = _ongoingFade == FadeType.None ? _userAlpha : MathF.Min(_ongoingFadeAlpha, _userAlpha);

    private static float TargetOf(FadeType type) => type == FadeType.FadeIn ? 1f : 0f;
}
