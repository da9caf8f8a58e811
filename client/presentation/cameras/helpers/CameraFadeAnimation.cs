/// <summary>Fades the screen between the shots of a cinematic.</summary>
public sealed class CameraFadeAnimation : Component
{
    [Authored]
    internal Color _fadeColor = Color.Black;

    private bool _duringFade;

    public Color FadeColor
    {
        get => _fadeColor;
        set => _fadeColor = value;
    }

    public void FadeOut(float duration)
    {
        if (Begin("fadeOut"))
            FadeManager.TryFadeOut(_fadeColor, duration, OnFinished);
    }

    public void FadeIn(float duration)
    {
        if (Begin("fadeIn"))
            FadeManager.TryFadeIn(_fadeColor, duration, OnFinished);
    }

    /// <summary>Fades the screen out and in again.</summary>
    public void Crossfade(float totalDuration)
    {
        if (Begin("fadeIn"))
            FadeManager.TryCrossFade(_fadeColor, totalDuration, 0f, null, OnFinished);
    }

    /// <summary>Fades the screen in, unless another fade is running. In that case, unlike <see cref="FadeIn"/>, doesn't log a warning.</summary>
    public void TryFadeIn(float duration)
    {
        if (!_duringFade)
            FadeIn(duration);
    }

    private bool Begin(string fade)
    {
        if (_duringFade)
        {
            Log.Warning($"[CameraFadeAnimation] Can't start a {fade} because a fade is currently happening.", this);
            return false;
        }
        _duringFade = true;
        return true;
    }

    private void OnFinished(FadeManager.Result result) => _duringFade = false;
}
