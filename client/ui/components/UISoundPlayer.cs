namespace Zorvik.UI;

/// <summary>Makes a control heard when it is pressed. It stands before the control, which may lead away from the screen.</summary>
public sealed class UISoundPlayer : UiBehaviour, IPointerClickHandler, ISubmitHandler
{
    [Authored] internal UISoundManager.UISoundAction _soundAction = UISoundManager.UISoundAction.Confirm;

    public void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Left) Play();
    }

    public void OnSubmit(EventData data) => Play();

    private void Play()
    {
        if (GetComponent<Selectable>() is { } control && control.IsInteractable()) UISoundManager.TryGetInstance?.PlayUIAction(_soundAction);
    }
}
