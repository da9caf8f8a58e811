namespace Zorvik.UI;

/// <summary>Functions that draggable elements share.</summary>
internal static class DragHelpers
{
    /// <summary>Returns whether the last movement of the pointer was in this direction.</summary>
    /// <param name="tolerance">Degrees to either side.</param>
    public static bool IsAlong(PointerEventData data, Vector2 direction, float tolerance) =>
        Vector2.Angle(data.Delta, direction) <= tolerance;

    /// <summary>Passes an event on to the ancestors, so that a surrounding list can scroll.</summary>
    public static void Pass<T>(this Component from, EventData data, EventFunction<T> function)
        where T : IEventHandler
    {
        UiEvents.ExecuteUpwards(from.Transform.Parent?.SceneObject, data, function);
    }

    /// <summary>Returns the world position under the pointer on the rectangle's plane, or zero if there is none.</summary>
    public static Vector3 Project(UiRect plane, PointerEventData data)
    {
        UiPoint.TryToWorld(plane, data.Position, data.PressCamera, out Vector3 point);
        return point;
    }
}
