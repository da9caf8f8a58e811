using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>The device's back key leaves the screen on top, unless somebody else has acted on that press.</summary>
public sealed class AndroidEventsManager : Component
{
    /// <summary>After the screens with a back button of their own.</summary>
    protected override void OnLateFrame()
    {
        if (MenuContext.MenuContextManager.GetLastContext() is not { } top || !ZorvikStandaloneInputModule.TryConsumeBack()) return;
        if (top.Handler is { } handler) handler.OnEscape(null);
        else top.OnEscape(null);
    }
}
