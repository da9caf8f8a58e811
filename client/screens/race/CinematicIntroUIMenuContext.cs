using Zorvik.UI;

/// <summary>While the grid is filmed nothing else can be pressed. Going back skips the film.</summary>
public sealed class CinematicIntroUIMenuContext : MenuContext
{
    private ICinematicIntroSequence? _introSequence;

    /// <param name="handler">None before the button shows.</param>
    public CinematicIntroUIMenuContext(CinematicSkipButton? handler, ICinematicIntroSequence introSequence, MenuContext? ownerContext)
        : base(handler, ownerContext, DEFAULT_FLAGS | ContextFlags.Modal)
    {
        _introSequence = introSequence;
        introSequence.ButtonCreated += OnSkipButtonCreated;
    }

    public override void Destroy()
    {
        base.Destroy();
        if (_introSequence is { } film) film.ButtonCreated -= OnSkipButtonCreated;
        _introSequence = null;
    }

    protected override void _OnCancel(EventData? data)
    {
        _introSequence?.Skip();
        base._OnCancel(data);
    }

    private void OnSkipButtonCreated(CinematicSkipButton? button)
    {
        if (button == null || _introSequence is not { } film) return;
        film.ButtonCreated -= OnSkipButtonCreated;
        OnHandlerLoaded(button);
    }
}
