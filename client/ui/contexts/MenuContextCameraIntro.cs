namespace Zorvik.UI;

/// <summary>A film that opens a level has the focus. Nothing leads back out of it.</summary>
public sealed class MenuContextCameraIntro(BaseUIHandler handler, MenuContext? ownerContext) : MenuContext(handler, ownerContext,
    ContextFlags.Modal | ContextFlags.UseMenu | ContextFlags.UseTouchNavigation | ContextFlags.UseSwipeNavigation);
