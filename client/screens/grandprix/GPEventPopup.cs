using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Something that is asked or told on the page of the grands prix. There is one of each kind.</summary>
public abstract class GPEventPopup<T> : SingletonForLevel<T> where T : GPEventPopup<T>
{
    [Authored] internal PopupWidget _popup = null!;

    public virtual void Hide()
    {
        if (_popup.IsOpen) _popup.Hide();
    }

    /// <summary>Also by the back key.</summary>
    protected virtual void OnClosed()
    {
    }

    protected override void OnFirstFrame() => _popup.HidePopupEvent += OnHidden;

    protected override void OnDestroy()
    {
        if (_popup != null) _popup.HidePopupEvent -= OnHidden;
        base.OnDestroy();
    }

    /// <summary>One that is only covered by another comes back.</summary>
    private void OnHidden()
    {
        if (!_popup.IsOpen) OnClosed();
    }
}
