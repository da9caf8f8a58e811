namespace Engine;

/// <summary>Translates device input into events. Must be on the same object as the event system, which runs one module at a time.</summary>
public abstract class InputModule : Component
{
    private AxisEventData? _axisData;
    private EventData? _baseData;

    public EventSystem EventSystem { get; private set; } = null!;

    /// <summary>Whether the machine has the devices that the module needs.</summary>
    public virtual bool IsSupported => true;

    /// <summary>Returns whether the module wants to become the current one.</summary>
    public virtual bool ShouldActivate() => IsActiveAndEnabled;

    public virtual void ActivateModule() { }

    public virtual void DeactivateModule() { }

    /// <summary>Called each frame, even if the module isn't the current one.</summary>
    public virtual void UpdateModule() { }

    /// <summary>Called each frame for the current module.</summary>
    public abstract void Process();

    public virtual bool IsPointerOver(int pointerId) => false;

    protected override void OnEnable()
    {
        EventSystem = GetComponent<EventSystem>()!;
        if (EventSystem == null)
            Log.Error($"{GetType().Name} needs an event system beside it", this);
        else
            EventSystem.FindModules();
    }

    protected override void OnDisable()
    {
        if (EventSystem == null)
            return;
        EventSystem.RemoveModule(this);
        EventSystem.FindModules();
    }

    /// <summary>Returns a reused event without data of its own.</summary>
    protected EventData GetBaseEvent()
    {
        _baseData ??= new EventData(EventSystem);
        _baseData.Reset();
        return _baseData;
    }

    /// <summary>Returns a reused event for the position of a stick. In the dead zone, the direction is <c>None</c>.</summary>
    protected AxisEventData GetAxisEvent(float x, float y, float deadZone)
    {
        _axisData ??= new AxisEventData(EventSystem);
        _axisData.Reset();
        _axisData.Vector = new Vector2(x, y);
        _axisData.Direction = DirectionOf(x, y, deadZone);
        return _axisData;
    }

    public static MoveDirection DirectionOf(float x, float y, float deadZone)
    {
        if (x * x + y * y < deadZone * deadZone || (x == 0f && y == 0f))
            return MoveDirection.None;
        if (MathF.Abs(x) > MathF.Abs(y))
            return x > 0f ? MoveDirection.Right : MoveDirection.Left;
        return y > 0f ? MoveDirection.Up : MoveDirection.Down;
    }

    protected static PointerHit FirstHit(List<PointerHit> hits)
    {
        for (int i = 0; i < hits.Count; i++)
            if (hits[i].IsValid)
                return hits[i];
        return default;
    }

    /// <summary>Sends exit and enter events, up to the common ancestor of the old and the new object.</summary>
    protected static void HandleEnterExit(PointerEventData pointer, SceneObject? target)
    {
        if (target == null || pointer.Entered == null)
        {
            for (int i = 0; i < pointer.Hovered.Count; i++)
                UiEvents.Execute(pointer.Hovered[i], pointer, UiEvents.PointerExit);
            pointer.Hovered.Clear();
            if (target == null)
            {
                pointer.Entered = null;
                return;
            }
        }
        if (ReferenceEquals(pointer.Entered, target))
            return;

        Transform? common = CommonAncestor(pointer.Entered, target);
        if (pointer.Entered != null)
        {
            for (Transform? at = pointer.Entered.Transform; at is not null && !ReferenceEquals(at, common); at = at.Parent)
            {
                UiEvents.Execute(at.SceneObject, pointer, UiEvents.PointerExit);
                pointer.Hovered.Remove(at.SceneObject);
            }
        }
        pointer.Entered = target;
        for (Transform? at = target.Transform; at is not null && !ReferenceEquals(at, common); at = at.Parent)
        {
            UiEvents.Execute(at.SceneObject, pointer, UiEvents.PointerEnter);
            pointer.Hovered.Add(at.SceneObject);
        }
    }

    private static Transform? CommonAncestor(SceneObject? a, SceneObject b)
    {
        if (a == null)
            return null;
        for (Transform? at = a.Transform; at is not null; at = at.Parent)
            if (b.Transform.IsChildOf(at))
                return at;
        return null;
    }
}
