namespace Engine;

/// <summary>Base class of the data of all UI events.</summary>
public class EventData(EventSystem? system)
{
    public EventSystem? System { get; } = system;

    /// <summary>Whether a handler has consumed the event.</summary>
    public bool Used { get; private set; }

    public void Use() => Used = true;

    public virtual void Reset() => Used = false;
}

public enum MoveDirection
{
    Left = 0,
    Up = 1,
    Right = 2,
    Down = 3,
    None = 4,
}

/// <summary>A navigation step, or the position of a stick.</summary>
public sealed class AxisEventData(EventSystem? system) : EventData(system)
{
    public Vector2 Vector { get; set; }
    public MoveDirection Direction { get; set; } = MoveDirection.None;
}

public enum PointerButton
{
    Left = 0,
    Right = 1,
    Middle = 2,
}

/// <summary>A graphic under a pointer.</summary>
public struct PointerHit
{
    public SceneObject? Target;
    public GraphicRaycaster? Source;
    public Vector2 ScreenPosition;
    public Vector3 WorldPosition;

    /// <summary>Distance from the camera; 0 on an overlay.</summary>
    public float Distance;

    /// <summary>The camera of the target's canvas; null on an overlay.</summary>
    public readonly Camera? Camera => Source.Alive?.Camera;
    public readonly bool IsValid => Target != null;
}

/// <summary>The state of one finger or mouse button: its position, and the objects that it presses and drags.</summary>
public sealed class PointerEventData(EventSystem? system) : EventData(system)
{
    public int Id { get; set; }
    public PointerButton Button { get; set; }

    /// <summary>The pointer's position, in screen pixels from the bottom left.</summary>
    public Vector2 Position { get; set; }

    /// <summary>The movement since the last frame.</summary>
    public Vector2 Delta { get; set; }
    public Vector2 PressPosition { get; set; }
    public Vector2 ScrollDelta { get; set; }

    public PointerHit CurrentHit { get; set; }
    public PointerHit PressHit { get; set; }

    /// <summary>The frontmost object under the pointer; null if there is none.</summary>
    public SceneObject? Entered { get; set; }

    /// <summary>The object under the pointer and all its ancestors, in no particular order.</summary>
    public List<SceneObject> Hovered { get; } = [];

    /// <summary>The object that handled the press. If none did, the object that handles clicks.</summary>
    public SceneObject? Pressed
    {
        get;
        set
        {
            if (ReferenceEquals(field, value))
                return;
            LastPressed = field;
            field = value;
        }
    }

    /// <summary>The object under the pointer at the press, whether it handled the press or not.</summary>
    public SceneObject? RawPressed { get; set; }
    public SceneObject? LastPressed { get; private set; }

    /// <summary>The object that handles the drag.</summary>
    public SceneObject? Dragged { get; set; }
    public bool IsDragging { get; set; }
    public bool UsesDragThreshold { get; set; }

    public bool EligibleForClick { get; set; }
    public int ClickCount { get; set; }

    /// <summary>The unscaled time of the last press.</summary>
    public float ClickTime { get; set; }

    public bool IsMoving => Delta.SquareLength > 0f;
    public Camera? PressCamera => PressHit.Camera;

    public override string ToString() =>
        $"<b>Position</b>: {Position}\n<b>Delta</b>: {Delta}\n<b>Entered</b>: {Entered}\n<b>Pressed</b>: {Pressed}\n<b>Dragged</b>: {Dragged}\n"
        + $"<b>Under it</b>: {CurrentHit.Target}";
}
