/*
 * Lets an object be moved without dragging: a click selects it in the event system, and OnSelect
 * and OnDeselect announce the change to drop targets through AnyTapTapDraggableSelected. If
 * CanEmulateDragBySelectDrop is false, the events go to Pass instead. BeginSelection and
 * EndSelection share _selected, so repeated calls have no effect, and they create and destroy the
 * frame.
 */
using Zorvik.Inputs;

namespace Zorvik.UI;

// Selection with taps and keys instead of dragging.
public partial class Draggable
{
    private UiRect? _selectionFrameInstance;
    private bool _selected;

    public virtual void OnPointerClick(PointerEventData data)
    {
        if (CanEmulateDragBySelectDrop())
            EventSystem.Current?.Select(SceneObject, data);
        else
            this.Pass(data, UiEvents.PointerClick);
    }

    public virtual void OnSelect(EventData data)
    {
        if (CanEmulateDragBySelectDrop())
        {
            BeginSelection();
            AnyTapTapDraggableSelected?.Invoke(this, true, data);
            return;
        }
        // With a main device the frame also appears on objects that can't be moved by taps, but
        // the selection isn't announced to drop targets.
        if (InputManager.HasMainDevice())
            BeginSelection();
        this.Pass(data, UiEvents.Select);
    }

    public virtual void OnDeselect(EventData data)
    {
        EndSelection(alsoDeselectInEventSystem: false);
        if (CanEmulateDragBySelectDrop())
            AnyTapTapDraggableSelected?.Invoke(this, false, data);
        else
            this.Pass(data, UiEvents.Deselect);
    }

    internal bool CanEmulateDragBySelectDrop() => _canBeDragged && !_dragging && _enableTapTapDraggable;

    internal void BeginSelection()
    {
        if (_selected)
            return;
        _selected = true;
        if (_selectionFrameTemplate == null)
            return;
        DestroyFrame();
        _selectionFrameInstance = Clone(_selectionFrameTemplate, Transform);
        _selectionFrameInstance.SceneObject.SetActive(true);
    }

    internal void EndSelection(bool alsoDeselectInEventSystem)
    {
        if (!_selected)
            return;
        _selected = false;
        // Leaves the event system alone if the selection has already moved to another object.
        // _selected is false by now, so an OnDeselect caused by this call finds nothing left to
        // end.
        if (alsoDeselectInEventSystem && EventSystem.Current is { } events && events.Selected == SceneObject)
            events.Select(null);
        DestroyFrame();
    }

    private void DestroyFrame()
    {
        if (_selectionFrameInstance != null)
            Destroy(_selectionFrameInstance.SceneObject);
        _selectionFrameInstance = null;
    }
}
