using Zorvik.Inputs;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Connects the back key with a button of this screen. Only the screen that was opened last reacts.</summary>
public sealed class BackButtonInput : Component
{
    [Authored]
    internal Button _backButton = null!;

    private static readonly List<BackButtonInput> _open = [];

    public static bool HasListeners => _open.Count > 0;

    protected override void OnEnable()
    {
        _open.Add(this);
        if (BackButton.TryGetInstance is { } panels)
            panels.Enable(false);
        HelpBarHelpers.RefreshHelpBar();
    }

    protected override void OnDisable()
    {
        _open.Remove(this);
        if (_open.Count == 0 && BackButton.TryGetInstance is { } panels)
            panels.Enable(true);
        HelpBarHelpers.RefreshHelpBar();
    }

    /// <summary>Whether another dialog or a loading indicator covers the screen.</summary>
    private bool IsCovered =>
        MenuContext.MenuContextManager.GetLastModalContext() is { } top
        && !(top.Handler is { } screen && Transform.IsChildOf(screen.Transform));

    protected override void OnFrame()
    {
        if (ReferenceEquals(_open[^1], this) && !IsCovered && ZorvikStandaloneInputModule.TryConsumeBack())
            _backButton.Clicked.Invoke();
    }
}
