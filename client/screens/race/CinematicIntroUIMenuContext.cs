using Zorvik.UI;

/// <summary>The context of the grid cinematic. Blocks all other input; going back skips the cinematic.</summary>
public sealed class CinematicIntroUIMenuContext : MenuContext
{
    private ICinematicIntroSequence? _introSequence;

    /// <param name="handler">null until the button is shown.</param>
    public CinematicIntroUIMenuContext(CinematicSkipButton? handler, ICinematicIntroSequence introSequence, MenuContext? ownerContext)
        : base(handler, ownerContext, DEFAULT_FLAGS | ContextFlags.Modal)
    {
        _introSequence = introSequence;
        introSequence.ButtonCreated += OnSkipButtonCreated;
    }

    public override void Destroy()
    {
        base.Destroy();
        if (_introSequence is { } film)
            film.ButtonCreated -= OnSkipButtonCreated;
        _introSequence = null;
    }

    protected override void _OnCancel(EventData? data)
    {
        _introSequence?.Skip();
        base._OnCancel(data);
    }

    private void OnSkipButtonCreated(CinematicSkipButton? button)
    {
        if (button == null || _introSequence is not { } film)
            return;
        film.ButtonCreated -= OnSkipButtonCreated;
        OnHandlerLoaded(button);
    }
}
