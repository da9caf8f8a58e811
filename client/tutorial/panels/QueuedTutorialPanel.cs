namespace Zorvik.Kivo.Tutorial;

/// <summary>A tutorial panel in the main menu. Other windows may open at the same time, so it waits in the <see cref="ModalWindowQueue"/>.</summary>
public abstract class QueuedTutorialPanel : TutorialCustomPanel, IModalWindow
{
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    event Action<IModalWindow> IModalWindow.WindowClosedEvent
    {
        add => _windowClosedEvent.Add(value);
        remove => _windowClosedEvent.Remove(value);
    }

    ModalWindowOrder IModalWindow.Order => ModalWindowOrder.Lesson;

    public override void Show()
    {
        _panel.SetActive(false);
        Enqueue();
    }

    public void Enqueue() => ModalWindowQueue.Instance.Enqueue(this, 0);

    void IModalWindow.Show() => Open();

    public override void Hide()
    {
        base.Hide();
        OnClosed();
        _windowClosedEvent.Alive?.Invoke(this);
    }

    /// <summary>Shows the panel. Called when the panel's turn has come.</summary>
    protected virtual void Open() => base.Show();

    /// <summary>Called when the panel has closed, before the next window opens.</summary>
    protected virtual void OnClosed() { }
}
