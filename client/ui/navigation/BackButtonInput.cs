using Zorvik.Inputs;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Has the back key press a button of this screen. Of several such screens only the last one hears the key.</summary>
public sealed class BackButtonInput : Component
{
    [Authored] internal Button _backButton = null!;

    private static readonly List<BackButtonInput> _open = [];

    public static bool HasListeners => _open.Count > 0;

    protected override void OnEnable()
    {
        _open.Add(this);
        if (BackButton.TryGetInstance is { } panels) panels.Enable(false);
        HelpBarHelpers.RefreshHelpBar();
    }

    protected override void OnDisable()
    {
        _open.Remove(this);
        if (_open.Count == 0 && BackButton.TryGetInstance is { } panels) panels.Enable(true);
        HelpBarHelpers.RefreshHelpBar();
    }

    /// <summary>By a dialog or a wait, unless the screen is one itself.</summary>
    private bool IsCovered => MenuContext.MenuContextManager.GetLastModalContext() is { } top
        && !(top.Handler is { } screen && Transform.IsChildOf(screen.Transform));

    protected override void OnFrame()
    {
        if (ReferenceEquals(_open[^1], this) && !IsCovered && ZorvikStandaloneInputModule.TryConsumeBack()) _backButton.Clicked.Invoke();
    }
}
