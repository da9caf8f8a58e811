/*
 * Implements the handler's input interfaces by passing each event to the method of the same name
 * on `MenuContext`, which is the handler's own or, for a part, that of the containing screen.
 * Events sent through `ReachableContext` are dropped while the handler isn't interactable; without
 * a context, nothing is passed on. The methods are virtual, so an override must call the base
 * method if the context should still receive the event.
 */
using Zorvik.UI.EventSystems;

namespace Zorvik.UI;

// Passes input events on to the menu context. Movement, zoom, tab, axis and debug events are passed on even while the handler isn't interactable.
public partial class BaseUIHandler
    : ICancelHandler,
        IMenuHandler,
        IInteractHandler,
        IRewindHandler,
        IPrimaryMoveHandler,
        ISecondaryMoveHandler,
        IZoomHandler,
        ITabMoveHandler,
        IEscapeHandler,
        IAlternativeMenuHandler,
        IAlternativeMenu2Handler,
        IAlternativeMenu3Handler,
        IAlternativeAxisRightHandler,
        IAlternativeAxisLeftHandler,
        IDebugMenuHandler,
        IPrimaryMoveStopHandler,
        ISecondaryMoveStopHandler
{
    /// <summary>
    /// Evaluated for each event, so a change of focus takes effect at once. A handler that isn't
    /// interactable looks the same to callers as one without a context: both give null.
    /// </summary>
    private MenuContext? ReachableContext => IsInteractable ? MenuContext : null;

    public virtual void OnCancel(EventData? data) => ReachableContext?.OnCancel(data);

    public virtual void OnMenu(EventData? data) => ReachableContext?.OnMenu(data);

    public virtual void OnRewind(EventData? data) => ReachableContext?.OnRewind(data);

    public virtual void OnInteract(EventData? data) => ReachableContext?.OnInteract(data);

    public virtual void OnPrimaryMove(AxisEventData data) => MenuContext?.OnPrimaryMove(data);

    public virtual void OnSecondaryMove(AxisEventData data) => MenuContext?.OnSecondaryMove(data);

    /// <summary>
    /// Takes the same direct route as the move itself, so the context still learns that a move has
    /// ended if the handler became non-interactable in between.
    /// </summary>
    public virtual void OnPrimaryMoveStop() => MenuContext?.OnPrimaryMoveStop();

    public virtual void OnSecondaryMoveStop() => MenuContext?.OnSecondaryMoveStop();

    public virtual void OnZoom(AxisEventData data) => MenuContext?.OnZoom(data);

    public virtual void OnTabMove(AxisEventData data) => MenuContext?.OnTabMove(data);

    public virtual void OnEscape(EventData? data) => ReachableContext?.OnEscape(data);

    public virtual void OnAlternativeMenu(EventData? data) => ReachableContext?.OnAlternativeMenu(data);

    public virtual void OnAlternativeMenu2(EventData? data) => ReachableContext?.OnAlternativeMenu2(data);

    public virtual void OnAlternativeMenu3(EventData? data) => ReachableContext?.OnAlternativeMenu3(data);

    public virtual void OnAlternativeAxisRight(EventData? data) => MenuContext?.OnAlternativeAxisRight(data);

    public virtual void OnAlternativeAxisLeft(EventData? data) => MenuContext?.OnAlternativeAxisLeft(data);

    public virtual void OnDebugMenu(EventData? data) => MenuContext?.OnDebugMenu(data);
}
