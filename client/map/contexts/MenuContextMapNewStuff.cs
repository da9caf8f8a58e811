using Zorvik.Inputs;

/// <summary>The context of the news on the map. Cancel shows the next page. On the last page, it closes the news.</summary>
public sealed class MenuContextMapNewStuff : MenuContext
{
    private Map.Map? _map;
    private bool _canEscape;

    public MenuContextMapNewStuff(UIMapNewStuffMenu? handler, Map.Map? map, MenuContext? ownerContext)
        : base(handler, ownerContext) => (_map, _IsModal) = (map, true);

    public bool CanEscape
    {
        set => _canEscape = value;
    }

    private UIMapNewStuffMenu? Menu => Handler as UIMapNewStuffMenu;

    public override void Destroy()
    {
        _map = null;
        base.Destroy();
    }

    public override void OnAlternativeAxisRight(EventData? data) => Menu?.ScrollToNext();

    public override void OnAlternativeAxisLeft(EventData? data) => Menu?.ScrollToPrevious();

    public override void SetupHelpBar() => GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.MapNewStuff);

    protected override void _OnCancel(EventData? data)
    {
        if (Menu is { } menu)
        {
            if (!_canEscape && !menu.IsOnLastItem())
            {
                menu.ScrollToNext();
                return;
            }
            if (_map != null)
                _map.HideMapNewStuff();
        }
        base._OnCancel(data);
    }
}
