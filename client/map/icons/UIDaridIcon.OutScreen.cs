/*
 * Switches an icon between its normal place and the screen's edge. UpdateOutScreen compares the
 * icon's bounds with the stored mode, calls the enter or leave hook when the mode changes, and
 * holds the icon at the edge while it is out. Entering wraps the icon in a temporary canvas with
 * its own sorting order, and leaving puts it back under its former parent.
 */
namespace Zorvik.UI;

// If an icon's place is off the screen, the icon can stay at the screen's edge. There it is drawn above the other icons.
public partial class UIDaridIcon
{
    private const int OutScreenOrder = 1;

    private Canvas? _outScreenCanvas;
    /// <summary>
    /// The parent to return to, recorded when the temporary canvas is created.
    /// </summary>
    private Transform? _iconParent;
    private bool _isInOutScreenMode;

    public bool IsInOutScreenMode() => _isInOutScreenMode;

    protected virtual void UpdateUIOutScreenPosition() =>
        Transform.LocalPosition = Menu!.GetUIOutScreenPosition((Vector3)Get2DPosition(), (Vector2)Transform.LocalScale, _bounds);

    protected virtual void OnOutScreenEnter()
    {
        CreateOutScreenCanvas();
        ShowAtEdge(true);
    }

    protected virtual void OnOutScreenLeave()
    {
        DestroyOutScreenCanvas();
        ShowAtEdge(false);
    }

    private void UpdateOutScreen()
    {
        // Needs a menu: without one, the bounds count as off the screen, and
        // UpdateUIOutScreenPosition would then use a null Menu.
        bool isOut = !IsBoundsOnScreen();
        if (isOut != _isInOutScreenMode)
        {
            // Set before the hooks run, so that overrides already see the new mode.
            _isInOutScreenMode = isOut;
            if (isOut)
                OnOutScreenEnter();
            else
                OnOutScreenLeave();
        }
        // Repeated while the icon is out, because its place keeps moving along the edge.
        if (isOut)
            UpdateUIOutScreenPosition();
    }

    private void ShowAtEdge(bool isOut)
    {
        // Without an edge button, the normal button stays visible at the edge.
        if (ButtonOutScreen is { } edge)
        {
            edge.SceneObject.SetActive(isOut);
            ButtonNormal?.SceneObject.SetActive(!isOut);
        }
        OutScreenHideGroup?.SceneObject.SetActive(!isOut);
    }

    private void CreateOutScreenCanvas()
    {
        if (_outScreenCanvas != null)
            return;
        _iconParent = Transform.Parent;
        // Read before the icon moves. The holder takes over this index, so the icon's siblings
        // keep their order.
        int index = Transform.SiblingIndex;
        var holder = new SceneObject($"Canvas {Name}", typeof(UiRect)) { Layer = SceneObject.Layer };
        holder.Transform.SetParent(_iconParent, keepWorldPlace: false);
        _outScreenCanvas = holder.AddComponent<Canvas>();
        _outScreenCanvas.OverridesSorting = true;
        _outScreenCanvas.SortingOrder = OutScreenOrder;
        holder.Transform.SiblingIndex = index;
        holder.Transform.LocalScale = Vector3.One;
        holder.Transform.LocalPosition = Vector3.Zero;
        Transform.SetParent(holder.Transform, keepWorldPlace: false);
        holder.AddComponent<GraphicRaycaster>();
    }

    private void DestroyOutScreenCanvas()
    {
        if (_outScreenCanvas == null)
            return;
        // Taken from the holder, since siblings may have come or gone in the meantime.
        int index = _outScreenCanvas.Transform.SiblingIndex;
        // OnDestroy also leads here, when the icon or its parent may be gone. Otherwise the icon
        // must leave the holder first, or it would be destroyed with it.
        if (this != null && _iconParent != null)
        {
            Transform.SetParent(_iconParent, keepWorldPlace: false);
            Transform.SiblingIndex = index;
        }
        Destroy(_outScreenCanvas.SceneObject);
        _outScreenCanvas = null;
    }
}
