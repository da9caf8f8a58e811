namespace Zorvik.UI;

/// <summary>Provides the header, which is a component of the same scene object.</summary>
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
