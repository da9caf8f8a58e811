using Vehicle;

namespace Zorvik.Racing.Rendering;

/// <summary>Lets what belongs to a car's look hear when the car was built anew.</summary>
public static class ActorGraphicsComponentExtension
{
    public static void RegisterToActor(this Component component, Action callback)
    {
        if (component.GetComponentInParent<Actor>(includeInactive: true) is { } actor) actor.UpdateGraphics += callback;
    }

    public static void UnregisterToActor(this Component component, Action callback)
    {
        if (component.GetComponentInParent<Actor>(includeInactive: true) is { } actor) actor.UpdateGraphics -= callback;
    }
}
