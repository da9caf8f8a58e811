using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Closes the topmost screen when the player presses the back key.</summary>
public sealed class AndroidEventsManager : Component
{
    /// <summary>Runs after OnFrame, so that screens with their own back button can handle the key first.</summary>
    protected override void OnLateFrame()
    {
        if (MenuContext.MenuContextManager.GetLastContext() is not { } top || !ZorvikStandaloneInputModule.TryConsumeBack())
            return;
        if (top.Handler is { } handler)
            handler.OnEscape(null);
        else
            top.OnEscape(null);
    }
}
