namespace Engine;

/// <summary>Handles mouse, touch, keyboard and gamepad on the first screen and in tests. Later screens use the game's own input module.</summary>
public class PlainInputModule : PointerInputModule
{
    private const float MoveDeadZone = 0.6f;
    private const float FirstRepeatSeconds = 0.5f;
    private const float RepeatSeconds = 0.1f;

    private float _lastMoveTime = float.NegativeInfinity;
    private Vector2 _lastMove;
    private int _moveCount;

    public override void ActivateModule()
    {
        base.ActivateModule();
        EventSystem.Select(EventSystem.Selected.Alive ?? EventSystem.FirstSelected, GetBaseEvent());
    }

    public override void Process()
    {
        EventData update = GetBaseEvent();
        UiEvents.Execute(EventSystem.Selected, update, UiEvents.UpdateSelected);
        if (EventSystem.SendsNavigation && !update.Used && !SendMove())
            SendButtons();
        if (!ProcessTouches() && Input.HasMouse)
            ProcessMouse();
    }

    /// <summary>Whether an active control is selected.</summary>
    private bool HasSelection =>
        EventSystem.Selected is { } selected
        && selected != null
        && selected.ActiveInHierarchy
        && selected.GetComponent<Selectable>() is not null;

    /// <summary>Selects a first control for keyboards and gamepads, even if the content doesn't define one.</summary>
    private void SelectFirst()
    {
        SceneObject? first = EventSystem.FirstSelected.Alive;
        for (int i = 0; i < Selectable.All.Count && first is not { ActiveInHierarchy: true }; i++)
            if (Selectable.All[i].IsInteractable())
                first = Selectable.All[i].SceneObject;
        EventSystem.Select(first, GetBaseEvent());
    }

    /// <summary>Moves the selection while a direction is held. Returns whether the event was used.</summary>
    private bool SendMove()
    {
        Vector2 move = Input.Move;
        AxisEventData data = GetAxisEvent(move.X, move.Y, MoveDeadZone);
        if (data.Direction == MoveDirection.None)
        {
            _moveCount = 0;
            return false;
        }
        bool isSameWay = Vector2.Dot(move, _lastMove) > 0f;
        float wait =
            _moveCount == 0 ? 0f
            : isSameWay && _moveCount == 1 ? FirstRepeatSeconds
            : RepeatSeconds;
        if (Clock.UnscaledTime <= _lastMoveTime + wait)
            return false;

        if (!HasSelection)
            SelectFirst();
        else
            UiEvents.Execute(EventSystem.Selected, data, UiEvents.Move);
        _moveCount = isSameWay ? _moveCount + 1 : 1;
        _lastMoveTime = Clock.UnscaledTime;
        _lastMove = move;
        return data.Used;
    }

    private void SendButtons()
    {
        EventData data = GetBaseEvent();
        if (Input.IsSubmitPressed && HasSelection)
            UiEvents.Execute(EventSystem.Selected, data, UiEvents.Submit);
        else if (Input.IsSubmitPressed)
            SelectFirst();
        if (Input.IsCancelPressed && !data.Used)
            UiEvents.ExecuteUpwards(EventSystem.Selected, data, UiEvents.Cancel);
    }
}
