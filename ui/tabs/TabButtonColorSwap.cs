/*
 * Colours the text and image of a tab according to the isOn of its TabPanelButton. It subscribes
 * to the button's event in the first frame, and Select then runs on each notification until the
 * component is destroyed.
 */
namespace Zorvik.UI;

/// <summary>Changes the colours of a tab while it is selected.</summary>
public sealed class TabButtonColorSwap : Component
{
    [Authored]
    internal Label? _buttonText;

    [Authored]
    internal Image? _buttonImage;

    [Authored]
    internal Color _selectedButtonColor = Color.Black;

    [Authored]
    internal Color _unselectedButtonColor = Color.White;

    [Authored]
    internal Color _selectedTextColor = Color.White;

    [Authored]
    internal Color _unselectedTextColor = Color.Black;

    [Authored]
    internal TabPanelButton _tabState = null!;

    public void Select()
    {
        bool isOn = _tabState.isOn;
        if (_buttonImage != null)
            _buttonImage.Color = isOn ? _selectedButtonColor : _unselectedButtonColor;
        if (_buttonText != null)
            _buttonText.Color = isOn ? _selectedTextColor : _unselectedTextColor;
    }

    protected override void OnFirstFrame()
    {
        _tabState.ButtonPressedEvent += Select;
        // Sets the initial colours, since the event only reports later changes.
        Select();
    }

    protected override void OnDestroy()
    {
        // Unsubscribes before the reference is cleared, so that the button doesn't keep calling a
        // destroyed component.
        if (_tabState != null)
            _tabState.ButtonPressedEvent -= Select;
        _buttonText = null;
        _buttonImage = null;
        _tabState = null!;
    }
}
