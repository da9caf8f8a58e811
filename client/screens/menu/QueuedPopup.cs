namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A popup in the queue of modal windows. The queue waits until the popup is closed.</summary>
public sealed class QueuedPopup(PopupWidget popup, ModalWindowOrder order, Action show) : IModalWindow
{
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    public event Action<IModalWindow> WindowClosedEvent
    {
        add => _windowClosedEvent.Add(value);
        remove => _windowClosedEvent.Remove(value);
    }

    public ModalWindowOrder Order => order;
    public bool IsDestroyed => popup == null;

    public void Enqueue() => ModalWindowQueue.Instance.Enqueue(this, 0);

    public void Show()
    {
        popup.HidePopupEvent += OnHidden;
        show();
        OnHidden();
    }

    public void Hide() => popup.Hide();

    private void OnHidden()
    {
        if (popup.IsOpen)
            return;
        popup.HidePopupEvent -= OnHidden;
        _windowClosedEvent.Alive?.Invoke(this);
    }
}
