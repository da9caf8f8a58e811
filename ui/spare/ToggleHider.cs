/*
 * Listens to the toggle on the same object between OnEnable and OnDisable, and sets its image to
 * the opposite of each reported value.
 */
namespace Zorvik.UI;

/// <summary>Hides the image of the toggle on its object while the toggle is on.</summary>
public sealed class ToggleHider : Component
{
    [Authored]
    internal bool _disableImageWhenToggled = true;

    private Toggle? _selfToggle;

    public bool DisableImageWhenToggled
    {
        get => _disableImageWhenToggled;
        // Only read at the next change of the toggle; setting it doesn't touch the image.
        set => _disableImageWhenToggled = value;
    }

    public void OnToggleChanged(bool isOn)
    {
        if (_disableImageWhenToggled && _selfToggle?.Image is { } image)
            image.Enabled = !isOn;
    }

    protected override void OnEnable()
    {
        _selfToggle = GetComponent<Toggle>();
        _selfToggle?.ValueChanged.AddListener(OnToggleChanged);
    }

    protected override void OnDisable()
    {
        // Uses the stored toggle, so the listener is removed from the object it was added to.
        _selfToggle?.ValueChanged.RemoveListener(OnToggleChanged);
        _selfToggle = null;
    }
}
