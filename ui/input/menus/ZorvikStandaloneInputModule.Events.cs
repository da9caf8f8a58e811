using Zorvik.UI.EventSystems;

namespace Zorvik.Inputs;

// Sends the game's own events to the selected object, or to its nearest parent that handles them.
public partial class ZorvikStandaloneInputModule
{
    private const float AxisDeadZone = 0.01f;

    private bool _lastPrimaryMoveWasStop = true;
    private bool _lastSecondaryMoveWasStop = true;

    /// <summary>Sends the player's input to the selected object as the game's own events. Returns whether an event was used.</summary>
    private bool SendZorvikCustomNavigationEventsToSelectedObject()
    {
        StandaloneActionSet actions = ActionSet!;
        return SendPress(actions.menu, ExecuteZorvikEvents.menuHandler)
            || SendAxis(actions.tabMove.Value, 0f, ExecuteZorvikEvents.tabMoveHandler)
            || SendAxis(0f, actions.zoom.Value, ExecuteZorvikEvents.zoomHandler)
            || SendStick(
                actions.move,
                ref _lastPrimaryMoveWasStop,
                ExecuteZorvikEvents.primaryMoveHandler,
                ExecuteZorvikEvents.primaryMoveStopHandler
            )
            || SendStick(
                actions.secondaryMove,
                ref _lastSecondaryMoveWasStop,
                ExecuteZorvikEvents.secondaryMoveHandler,
                ExecuteZorvikEvents.secondaryMoveStopHandler
            );
    }

    private void SendZorvikCustomActionEventsToSelectedObject()
    {
        StandaloneActionSet actions = ActionSet!;
        _ =
            SendPress(actions.pause, ExecuteZorvikEvents.pauseHandler)
            || SendPress(actions.rewind, ExecuteZorvikEvents.rewindHandler)
            || SendClick(actions.interact, ExecuteZorvikEvents.interactHandler)
            || SendClick(actions.alternativeMenu, ExecuteZorvikEvents.alternativeMenuHandler)
            || SendClick(actions.alternativeMenu2, ExecuteZorvikEvents.alternativeMenu2Handler)
            || SendClick(actions.alternativeMenu3, ExecuteZorvikEvents.alternativeMenu3Handler)
            || SendClick(actions.alternativeAxisRight, ExecuteZorvikEvents.alternativeAxisRightHandler)
            || SendClick(actions.alternativeAxisLeft, ExecuteZorvikEvents.alternativeAxisLeftHandler)
            || SendClick(actions.debugMenu, ExecuteZorvikEvents.debugMenuHandler)
            || (actions.changeZoom.Value > 0f && Send(GetBaseEvent(), ExecuteZorvikEvents.changeZoomHandler));
    }

    private bool SendPress<T>(PlayerAction action, EventFunction<T> function)
        where T : IEventHandler
    {
        return action.WasPressed && SendOnce(action, function);
    }

    private bool SendClick<T>(PlayerAction action, EventFunction<T> function)
        where T : IEventHandler
    {
        return action.WasClick && SendOnce(action, function);
    }

    private bool SendOnce<T>(PlayerAction action, EventFunction<T> function)
        where T : IEventHandler
    {
        if (InputManager.IsPressConsumed(action) || !Send(GetBaseEvent(), function))
            return false;
        InputManager.ConsumePress(action);
        return true;
    }

    private bool SendAxis<T>(float x, float y, EventFunction<T> function)
        where T : IEventHandler
    {
        AxisEventData data = GetAxisEvent(x, y, AxisDeadZone);
        return data.Direction != MoveDirection.None && Send(data, function);
    }

    /// <summary>Sends the movement of a stick. The end of a movement is only sent once.</summary>
    private bool SendStick<TMove, TStop>(TwoAxisInputControl stick, ref bool wasStop, EventFunction<TMove> move, EventFunction<TStop> stop)
        where TMove : IEventHandler
        where TStop : IEventHandler
    {
        AxisEventData data = GetAxisEvent(stick.X, stick.Y, AxisDeadZone);
        bool isStop = data.Direction == MoveDirection.None;
        if (isStop && wasStop)
            return false;
        wasStop = isStop;
        return isStop ? Send(data, stop) : Send(data, move);
    }

    private bool Send<T>(EventData data, EventFunction<T> function)
        where T : IEventHandler
    {
        UiEvents.ExecuteUpwards(EventSystem.Selected, data, function);
        return data.Used;
    }
}
