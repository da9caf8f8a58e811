using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A popup of the grand prix page. Each subclass has a single instance.</summary>
public abstract class GPEventPopup<T> : SingletonForLevel<T>
    where T : GPEventPopup<T>
{
    [Authored]
    internal PopupWidget _popup = null!;

    public virtual void Hide()
    {
        if (_popup.IsOpen)
            _popup.Hide();
    }

    /// <summary>Called when the popup was closed, also with the back key.</summary>
    protected virtual void OnClosed() { }

    protected override void OnFirstFrame() => _popup.HidePopupEvent += OnHidden;

    protected override void OnDestroy()
    {
        if (_popup != null)
            _popup.HidePopupEvent -= OnHidden;
        base.OnDestroy();
    }

    /// <summary>Calls OnClosed, unless the popup is only covered by another one.</summary>
    private void OnHidden()
    {
        if (!_popup.IsOpen)
            OnClosed();
    }
}
