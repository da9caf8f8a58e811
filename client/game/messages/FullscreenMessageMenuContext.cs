using Zorvik.UI;

/// <summary>Going back closes the message, which covers the screen.</summary>
public sealed class FullscreenMessageMenuContext(UIFullscreenMessage menu)
    : MenuContext(menu, null, ContextFlags.Backable | ContextFlags.Modal)
{
    protected override void _OnCancel(EventData? data) => (Handler as UIFullscreenMessage)?.OnCloseButtonPressed();
}
