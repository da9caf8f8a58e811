using Zorvik.UI;

/// <summary>The menu context of a full-screen message. Going back closes the message.</summary>
public sealed class FullscreenMessageMenuContext(UIFullscreenMessage menu)
    : MenuContext(menu, null, ContextFlags.Backable | ContextFlags.Modal)
{
    protected override void _OnCancel(EventData? data) => (Handler as UIFullscreenMessage)?.OnCloseButtonPressed();
}
