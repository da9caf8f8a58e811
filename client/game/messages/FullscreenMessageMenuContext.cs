using Zorvik.UI;

/// <summary>A message covers the screen: going back closes it.</summary>
public sealed class FullscreenMessageMenuContext(UIFullscreenMessage menu)
    : MenuContext(menu, null, ContextFlags.Backable | ContextFlags.Modal)
{
    protected override void _OnCancel(EventData? data) => (Handler as UIFullscreenMessage)?.OnCloseButtonPressed();
}
