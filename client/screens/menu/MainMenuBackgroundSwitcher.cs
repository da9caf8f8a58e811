namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>
/// Switches the background of a menu. The main menu has one background for its pages and one for the search for an opponent. The arcade menu fades
/// between pictures of tracks.
/// </summary>
public sealed class MainMenuBackgroundSwitcher : Component
{
    /// <summary>Pause between the fade-out and the fade-in, as a fraction of <see cref="_transitionDuration"/>.</summary>
    private const float PauseFraction = 0.5f;

    [Authored]
    internal Image? _mainBackground;

    [Authored]
    internal Image? _slidingOnBackground;

    [Authored]
    internal Image? _slidingAwayBackground;

    /// <summary>Duration of each fade in seconds.</summary>
    [Authored]
    internal float _transitionDuration = 1f;

    [Authored]
    internal SceneObject _defaultBackground = null!;

    [Authored]
    internal SceneObject _matchMakerBackground = null!;

    public void ShowDefaultBackground() => Show(_defaultBackground, _matchMakerBackground);

    public void ShowMatchMakerBackground() => Show(_matchMakerBackground, _defaultBackground);

    public void SwitchBackground(Sprite sprite)
    {
        if (_mainBackground is not { } main || _slidingOnBackground is not { } on || _slidingAwayBackground is not { } away)
            return;
        // Finish the previous transition first.
        if (on.Enabled)
            OnEndSwitch();
        main.Enabled = false;
        Begin(on, sprite, 0f).WithDelay(_transitionDuration * (1f + PauseFraction)).OnComplete(OnEndSwitch);
        Begin(away, main.Sprite, 1f);
    }

    public void OnEndSwitch()
    {
        if (_mainBackground is not { } main || _slidingOnBackground is not { } on || _slidingAwayBackground is not { } away)
            return;
        Tween.KillAll(on);
        Tween.KillAll(away);
        main.Sprite = on.Sprite;
        main.Enabled = true;
        away.Enabled = false;
        on.Enabled = false;
        on.FillAmount = 0f;
    }

    protected override void OnWake() => ShowDefaultBackground();

    private Tween Begin(Image image, Sprite? sprite, float alpha)
    {
        image.Sprite = sprite;
        image.Color = image.Color with { A = alpha };
        // An image without a sprite would be white.
        image.Enabled = sprite is not null;
        return Tween.Alpha(image, 1f - alpha, _transitionDuration);
    }

    private static void Show(SceneObject shown, SceneObject hidden)
    {
        shown.SetActive(true);
        hidden.SetActive(false);
    }
}
