namespace Zorvik.UI;

/// <summary>Provides the header, which is a component of the same scene object.</summary>
public sealed class UIHeaderFinder : Singleton<UIHeaderFinder>
{
    private UIHeaderMenu? _header;

    public UIHeaderMenu? Header
    {
        get
        {
            if (_header == null)
                _header = GetComponent<UIHeaderMenu>();
            return _header;
        }
    }

    protected override void OnFirstFrame() => MenuContext.MenuKeyPressed += ShowSubMenu;

    protected override void OnDestroy()
    {
        MenuContext.MenuKeyPressed -= ShowSubMenu;
        _header = null;
        base.OnDestroy();
    }

    private void ShowSubMenu() => Header?.ShowHeaderSubMenu();
}
