namespace Zorvik.UI;

/// <summary>Provides the header on its object.</summary>
public sealed class UIHeaderFinder : Singleton<UIHeaderFinder>
{
    private UIHeaderMenu? _header;

    public UIHeaderMenu? Header => _header != null ? _header : _header = GetComponent<UIHeaderMenu>();

    protected override void OnDestroy()
    {
        _header = null;
        base.OnDestroy();
    }
}
