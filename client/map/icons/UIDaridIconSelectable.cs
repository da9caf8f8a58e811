/*
 * Connects the event system's submit, cancel and move input to an icon that has two buttons.
 * CurrentButton chooses between them by the icon's out-of-screen mode, and submit goes to that
 * one. A click on either button ends in OnClicked, which raises OnIconClicked with this component.
 * The icon is fetched on wake because OnEnable needs it to attach the click listeners.
 */
using Zorvik.UI.EventSystems;

namespace Zorvik.UI;

/// <summary>The part of an icon that keys and gamepads select. It presses the button that is currently visible.</summary>
public class UIDaridIconSelectable : Selectable, ISubmitHandler, ICancelHandler, IUIHighlightForwarder
{
    private UIDaridIcon? _icon;
    private Listeners<Action<UIDaridIconSelectable>> _onIconClicked;

    public event Action<UIDaridIconSelectable> OnIconClicked
    {
        add => _onIconClicked.Add(value);
        remove => _onIconClicked.Remove(value);
    }

    public UIDaridIcon? DaridIcon => _icon.Alive;
    public Button? CurrentButton =>
        DaridIcon is not { } icon ? null
        : icon.IsInOutScreenMode() ? icon.ButtonOutScreen
        : icon.ButtonNormal;
    /// <summary>
    /// Without a button the highlight falls back to this object; without an icon there is none.
    /// </summary>
    public SceneObject? ForwardUIHighlightTo => DaridIcon is null ? null : CurrentButton?.SceneObject ?? SceneObject;

    public virtual void OnSubmit(EventData data) => CurrentButton?.OnSubmit(data);

    public virtual void OnCancel(EventData data)
    {
        // Starts at the parent, because starting here would find this same cancel handler again.
        if (Transform.Parent is { } parent)
            UiEvents.ExecuteUpwards(parent.SceneObject, data, UiEvents.Cancel);
    }

    public override void OnMove(AxisEventData data)
    {
        if (Navigation.Mode == NavigationMode.None)
            return;
        // The selection stays where it is when the neighbour is disabled or is not an icon.
        if (FindUIDaridIcon(data.Vector) is { IsActiveAndEnabled: true } next)
            data.System?.Select(next.SceneObject, data);
    }

    /// <summary>Returns the next icon in a direction on the screen.</summary>
    protected virtual UIDaridIconSelectable? FindUIDaridIcon(Vector2 dir) => FindSelectable((Vector3)dir) as UIDaridIconSelectable;

    protected override void OnWake()
    {
        base.OnWake();
        _icon = GetComponent<UIDaridIcon>();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        DaridIcon?.ButtonNormal?.Clicked.AddListener(OnClicked);
        DaridIcon?.ButtonOutScreen?.Clicked.AddListener(OnClicked);
    }

    protected override void OnDisable()
    {
        DaridIcon?.ButtonNormal?.Clicked.RemoveListener(OnClicked);
        DaridIcon?.ButtonOutScreen?.Clicked.RemoveListener(OnClicked);
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _icon = null;
    }

    private void OnClicked() => _onIconClicked.Alive?.Invoke(this);
}
