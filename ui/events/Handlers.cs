namespace Zorvik.UI.EventSystems;

// Events of the game's menus, in addition to the engine's own.

public interface IMenuHandler : IEventHandler
{
    void OnMenu(EventData data);
}

public interface IPauseHandler : IEventHandler
{
    void OnPause(EventData data);
}

public interface IRewindHandler : IEventHandler
{
    void OnRewind(EventData data);
}

public interface IInteractHandler : IEventHandler
{
    void OnInteract(EventData data);
}

public interface IChangeZoomHandler : IEventHandler
{
    void OnChangeZoom(EventData data);
}

public interface IPrimaryMoveHandler : IEventHandler
{
    void OnPrimaryMove(AxisEventData data);
}

public interface ISecondaryMoveHandler : IEventHandler
{
    void OnSecondaryMove(AxisEventData data);
}

/// <summary>Called once after each move, when the stick has returned to its centre.</summary>
public interface IPrimaryMoveStopHandler : IEventHandler
{
    void OnPrimaryMoveStop();
}

public interface ISecondaryMoveStopHandler : IEventHandler
{
    void OnSecondaryMoveStop();
}

public interface IZoomHandler : IEventHandler
{
    void OnZoom(AxisEventData data);
}

public interface ITabMoveHandler : IEventHandler
{
    void OnTabMove(AxisEventData data);
}

/// <summary>Called when the button has been held long enough and is still pressed.</summary>
public interface ISubmitHoldReadyHandler : IEventHandler
{
    void OnSubmitHoldReady(HoldEventData data);
}

/// <summary>Called when the button is released after a hold. No submit event follows.</summary>
public interface ISubmitHoldHandler : IEventHandler
{
    void OnSubmitHold(HoldEventData data);
}

public interface ISubmitLongHoldReadyHandler : IEventHandler
{
    void OnSubmitLongHoldReady(HoldEventData data);
}

public interface ISubmitLongHoldHandler : IEventHandler
{
    void OnSubmitLongHold(HoldEventData data);
}

public interface IBeginSubmitHoldHandler : IEventHandler
{
    void OnBeginSubmitHold(HoldEventData data);
}

public interface IEndSubmitHoldHandler : IEventHandler
{
    void OnEndSubmitHold(HoldEventData data);
}

/// <summary>Handles the device's back key. Called by <see cref="AndroidEventsManager"/>, not by the event system.</summary>
public interface IEscapeHandler : IEventHandler
{
    void OnEscape(EventData data);
}

public interface IAlternativeMenuHandler : IEventHandler
{
    void OnAlternativeMenu(EventData data);
}

public interface IAlternativeMenu2Handler : IEventHandler
{
    void OnAlternativeMenu2(EventData data);
}

public interface IAlternativeMenu3Handler : IEventHandler
{
    void OnAlternativeMenu3(EventData data);
}

public interface IAlternativeAxisRightHandler : IEventHandler
{
    void OnAlternativeAxisRight(EventData data);
}

public interface IAlternativeAxisLeftHandler : IEventHandler
{
    void OnAlternativeAxisLeft(EventData data);
}

public interface IDebugMenuHandler : IEventHandler
{
    void OnDebugMenu(EventData data);
}
