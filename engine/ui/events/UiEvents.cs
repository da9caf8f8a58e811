namespace Engine;

/// <summary>Calls a handler's method for one kind of event.</summary>
public delegate void EventFunction<in T>(T handler, EventData data)
    where T : IEventHandler;

/// <summary>Sends events to the components of an object that handle them.</summary>
public static class UiEvents
{
    public static readonly EventFunction<IPointerEnterHandler> PointerEnter = static (handler, data) =>
        handler.OnPointerEnter(Expect<PointerEventData>(data));
    public static readonly EventFunction<IPointerExitHandler> PointerExit = static (handler, data) =>
        handler.OnPointerExit(Expect<PointerEventData>(data));
    public static readonly EventFunction<IPointerDownHandler> PointerDown = static (handler, data) =>
        handler.OnPointerDown(Expect<PointerEventData>(data));
    public static readonly EventFunction<IPointerUpHandler> PointerUp = static (handler, data) =>
        handler.OnPointerUp(Expect<PointerEventData>(data));
    public static readonly EventFunction<IPointerClickHandler> PointerClick = static (handler, data) =>
        handler.OnPointerClick(Expect<PointerEventData>(data));
    public static readonly EventFunction<IPotentialDragHandler> PotentialDrag = static (handler, data) =>
        handler.OnPotentialDrag(Expect<PointerEventData>(data));
    public static readonly EventFunction<IBeginDragHandler> BeginDrag = static (handler, data) =>
        handler.OnBeginDrag(Expect<PointerEventData>(data));
    public static readonly EventFunction<IDragHandler> Drag = static (handler, data) => handler.OnDrag(Expect<PointerEventData>(data));
    public static readonly EventFunction<IEndDragHandler> EndDrag = static (handler, data) =>
        handler.OnEndDrag(Expect<PointerEventData>(data));
    public static readonly EventFunction<IDropHandler> Drop = static (handler, data) => handler.OnDrop(Expect<PointerEventData>(data));
    public static readonly EventFunction<IScrollHandler> Scroll = static (handler, data) =>
        handler.OnScroll(Expect<PointerEventData>(data));
    public static readonly EventFunction<IUpdateSelectedHandler> UpdateSelected = static (handler, data) => handler.OnUpdateSelected(data);
    public static readonly EventFunction<ISelectHandler> Select = static (handler, data) => handler.OnSelect(data);
    public static readonly EventFunction<IDeselectHandler> Deselect = static (handler, data) => handler.OnDeselect(data);
    public static readonly EventFunction<IMoveHandler> Move = static (handler, data) => handler.OnMove(Expect<AxisEventData>(data));
    public static readonly EventFunction<ISubmitHandler> Submit = static (handler, data) => handler.OnSubmit(data);
    public static readonly EventFunction<ICancelHandler> Cancel = static (handler, data) => handler.OnCancel(data);

    // Handlers may send events themselves, so each call needs its own list.
    private static readonly Stack<List<Component>> _pool = new();

    /// <summary>Casts the data to the type that a handler needs.</summary>
    public static T Expect<T>(EventData data)
        where T : EventData
    {
        return data as T ?? throw new ArgumentException($"Expected {typeof(T).Name}, got {data.GetType().Name}", nameof(data));
    }

    /// <summary>Sends an event to the active components of one object. Returns whether any of them handled it.</summary>
    public static bool Execute<T>(SceneObject? target, EventData data, EventFunction<T> function)
        where T : IEventHandler
    {
        if (target is null || target == null || !target.ActiveInHierarchy)
            return false;
        List<Component> takers = _pool.TryPop(out List<Component>? spare) ? spare : [];
        List<Component> components = target.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is T && components[i].IsActiveAndEnabled)
                takers.Add(components[i]);
        bool any = takers.Count > 0;
        for (int i = 0; i < takers.Count; i++)
        {
            try
            {
                function((T)(object)takers[i], data);
            }
            catch (Exception error)
            {
                Log.Exception(error, takers[i]);
            }
        }
        takers.Clear();
        _pool.Push(takers);
        return any;
    }

    /// <summary>Sends an event to the first object that handles it, from the target upwards. Returns that object.</summary>
    public static SceneObject? ExecuteUpwards<T>(SceneObject? target, EventData data, EventFunction<T> function)
        where T : IEventHandler
    {
        if (target == null)
            return null;
        Transform? at = target.Transform;
        while (at is not null)
        {
            SceneObject candidate = at.SceneObject;
            at = at.Parent;
            if (Execute(candidate, data, function))
                return candidate;
        }
        return null;
    }

    /// <summary>Returns whether an object's own components handle this kind of event.</summary>
    public static bool CanHandle<T>(SceneObject? target)
        where T : IEventHandler
    {
        if (target is null || target == null || !target.ActiveInHierarchy)
            return false;
        List<Component> components = target.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is T && components[i].IsActiveAndEnabled)
                return true;
        return false;
    }

    /// <summary>Returns the first object that handles this kind of event, from the target upwards.</summary>
    public static SceneObject? FindHandler<T>(SceneObject? target)
        where T : IEventHandler
    {
        if (target == null)
            return null;
        for (Transform? at = target.Transform; at is not null; at = at.Parent)
            if (CanHandle<T>(at.SceneObject))
                return at.SceneObject;
        return null;
    }
}
