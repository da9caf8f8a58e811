namespace Zorvik.UI;

/// <summary>What draggable things have in common: the direction that is theirs, and who gets the drags that aren't.</summary>
internal static class DragDirectionMath
{
    /// <summary>Whether the last step of the pointer went this way.</summary>
    /// <param name="tolerance">Degrees to either side.</param>
    public static bool IsAlong(PointerEventData data, Vector2 direction, float tolerance) => Vector2.Angle(data.Delta, direction) <= tolerance;

    /// <summary>So that a list below a thing still scrolls.</summary>
    public static void Pass<T>(this Component from, EventData data, EventFunction<T> function) where T : IEventHandler =>
        UiEvents.ExecuteUpwards(from.Transform.Parent?.SceneObject, data, function);

    /// <summary>On the plane of a rectangle; the world's origin where the pointer looks past it.</summary>
    public static Vector3 Project(UiRect plane, PointerEventData data)
    {
        UiPoint.TryToWorld(plane, data.Position, data.PressCamera, out Vector3 point);
        return point;
    }
}
