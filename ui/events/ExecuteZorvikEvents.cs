namespace Zorvik.UI.EventSystems;

/// <summary>Delivers the game's own events to components, for use with <see cref="UiEvents.Execute"/>.</summary>
public static class ExecuteZorvikEvents
{
    public static EventFunction<IMenuHandler> menuHandler { get; } = static (handler, data) => handler.OnMenu(data);
    public static EventFunction<IPauseHandler> pauseHandler { get; } = static (handler, data) => handler.OnPause(data);
    public static EventFunction<IRewindHandler> rewindHandler { get; } = static (handler, data) => handler.OnRewind(data);
    public static EventFunction<IInteractHandler> interactHandler { get; } = static (handler, data) => handler.OnInteract(data);
    public static EventFunction<IChangeZoomHandler> changeZoomHandler { get; } = static (handler, data) => handler.OnChangeZoom(data);
    public static EventFunction<IPrimaryMoveHandler> primaryMoveHandler { get; } =
        static (handler, data) => handler.OnPrimaryMove(UiEvents.Expect<AxisEventData>(data));
    public static EventFunction<ISecondaryMoveHandler> secondaryMoveHandler { get; } =
        static (handler, data) => handler.OnSecondaryMove(UiEvents.Expect<AxisEventData>(data));
    public static EventFunction<IPrimaryMoveStopHandler> primaryMoveStopHandler { get; } =
        static (handler, data) => handler.OnPrimaryMoveStop();
    public static EventFunction<ISecondaryMoveStopHandler> secondaryMoveStopHandler { get; } =
        static (handler, data) => handler.OnSecondaryMoveStop();
    public static EventFunction<IZoomHandler> zoomHandler { get; } =
        static (handler, data) => handler.OnZoom(UiEvents.Expect<AxisEventData>(data));
    public static EventFunction<ITabMoveHandler> tabMoveHandler { get; } =
        static (handler, data) => handler.OnTabMove(UiEvents.Expect<AxisEventData>(data));
    public static EventFunction<ISubmitHoldReadyHandler> submitHoldReadyHandler { get; } =
        static (handler, data) => handler.OnSubmitHoldReady(UiEvents.Expect<HoldEventData>(data));
    public static EventFunction<ISubmitHoldHandler> submitHoldHandler { get; } =
        static (handler, data) => handler.OnSubmitHold(UiEvents.Expect<HoldEventData>(data));
    public static EventFunction<ISubmitLongHoldReadyHandler> submitLongHoldReadyHandler { get; } =
        static (handler, data) => handler.OnSubmitLongHoldReady(UiEvents.Expect<HoldEventData>(data));
    public static EventFunction<ISubmitLongHoldHandler> submitLongHoldHandler { get; } =
        static (handler, data) => handler.OnSubmitLongHold(UiEvents.Expect<HoldEventData>(data));
    public static EventFunction<IBeginSubmitHoldHandler> beginSubmitHoldHandler { get; } =
        static (handler, data) => handler.OnBeginSubmitHold(UiEvents.Expect<HoldEventData>(data));
    public static EventFunction<IEndSubmitHoldHandler> endSubmitHoldHandler { get; } =
        static (handler, data) => handler.OnEndSubmitHold(UiEvents.Expect<HoldEventData>(data));
    public static EventFunction<IAlternativeMenuHandler> alternativeMenuHandler { get; } =
        static (handler, data) => handler.OnAlternativeMenu(data);
    public static EventFunction<IAlternativeMenu2Handler> alternativeMenu2Handler { get; } =
        static (handler, data) => handler.OnAlternativeMenu2(data);
    public static EventFunction<IAlternativeMenu3Handler> alternativeMenu3Handler { get; } =
        static (handler, data) => handler.OnAlternativeMenu3(data);
    public static EventFunction<IAlternativeAxisRightHandler> alternativeAxisRightHandler { get; } =
        static (handler, data) => handler.OnAlternativeAxisRight(data);
    public static EventFunction<IAlternativeAxisLeftHandler> alternativeAxisLeftHandler { get; } =
        static (handler, data) => handler.OnAlternativeAxisLeft(data);
    public static EventFunction<IDebugMenuHandler> debugMenuHandler { get; } = static (handler, data) => handler.OnDebugMenu(data);
}
