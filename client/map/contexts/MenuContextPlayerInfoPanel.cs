using Zorvik.UI;

/// <summary>The context of the panel with information about a player. May hide another menu while the panel is open.</summary>
public sealed class MenuContextPlayerInfoPanel : MenuContext
{
    private SceneObject? _menuToReplace;

    public MenuContextPlayerInfoPanel(BaseUIHandler? handler, SceneObject? menuToReplace, MenuContext? ownerContext)
        : base(handler, ownerContext) => (_menuToReplace, _IsModal) = (menuToReplace, true);

    /// <summary>Closes the panel. Set by the code that opened it.</summary>
    public Action? HidePlayerInfoPanel { get; set; }

    public override void OnContextPushed()
    {
        base.OnContextPushed();
        if (_menuToReplace != null)
            _menuToReplace.SetActive(false);
    }

    public override void OnRemove()
    {
        if (_menuToReplace != null)
            _menuToReplace.SetActive(true);
        base.OnRemove();
    }

    public override void Destroy()
    {
        _menuToReplace = null;
        HidePlayerInfoPanel = null;
        base.Destroy();
    }

    public override void OnSlide() => HidePlayerInfoPanel?.Invoke();

    protected override void _OnCancel(EventData? data)
    {
        HidePlayerInfoPanel?.Invoke();
        base._OnCancel(data);
    }
}
