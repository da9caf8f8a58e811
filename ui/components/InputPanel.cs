/// <summary>An area that reports when a pointer is pressed on it and when the pointer is released.</summary>
public sealed class InputPanel : Component, IPointerDownHandler, IPointerUpHandler
{
    private Listeners<Action> _onDown;
    private Listeners<Action> _onUp;

    public event Action OnDown
    {
        add => _onDown.Add(value);
        remove => _onDown.Remove(value);
    }

    public event Action OnUp
    {
        add => _onUp.Add(value);
        remove => _onUp.Remove(value);
    }

    void IPointerDownHandler.OnPointerDown(PointerEventData data) => _onDown.Alive?.Invoke();

    void IPointerUpHandler.OnPointerUp(PointerEventData data) => _onUp.Alive?.Invoke();
}
