/// <summary>
/// On a handheld console, hides the frame around this control and shows another object while none of the listed controls can be selected.
/// </summary>
public sealed class UIFocusableHighlighterDisabler : Component
{
    [Authored]
    internal List<Selectable> _relatedSelectable = [];

    [Authored]
    internal SceneObject? _objectToActivateWhenCantHighlight;

    public List<Selectable> RelatedSelectables => _relatedSelectable;

    public bool ShouldHideHighlighter() => DeviceHelper.IsSwitch() && !_relatedSelectable.Exists(UINavigationUtils.CanBeSelected);

    protected override void OnLateFrame()
    {
        if (_objectToActivateWhenCantHighlight is not { } other || other == null)
            return;
        bool isNeeded = ShouldHideHighlighter();
        if (other.ActiveSelf != isNeeded)
            other.SetActive(isNeeded);
    }
}
