/// <summary>Registers which pointers are over its object, so that the world behind can ignore these pointers.</summary>
public sealed class UIClickCatcher : Component, IPointerEnterHandler, IPointerExitHandler
{
    private static readonly Dictionary<int, bool> _catchClicks = [];

    static UIClickCatcher() => GameLoop.Ended += _catchClicks.Clear;

    public static bool IsTouchCatch(int index) => _catchClicks.GetValueOrDefault(index);

    public void OnPointerEnter(PointerEventData data) => _catchClicks[data.Id] = true;

    public void OnPointerExit(PointerEventData data) => _catchClicks[data.Id] = false;

    protected override void OnEnable() => _catchClicks.Clear();
}
