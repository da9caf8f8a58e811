using Vehicle;
using Zorvik.Common;
using Zorvik.Rendering;
using Zorvik.Vehicle;

namespace Zorvik.Racing.Rendering;

/// <summary>Lets components in a car's graphics subscribe to <see cref="IRebuildable.UpdateGraphics"/>, and finds the car's wheels.</summary>
public static class ActorGraphicsComponentExtension
{
    public static void RegisterToActor(this Component component, Action callback)
    {
        if (component.GetComponentInParent<IRebuildable>(includeInactive: true) is { } actor)
            actor.UpdateGraphics += callback;
    }

    public static void UnregisterToActor(this Component component, Action callback)
    {
        if (component.GetComponentInParent<IRebuildable>(includeInactive: true) is { } actor)
            actor.UpdateGraphics -= callback;
    }

    /// <summary>Returns the node of a car's model to which one of its wheels is attached.</summary>
    public static Transform? FindWheel(this Transform car, FourWheel wheel) =>
        car.FindChildRecursively(
            wheel switch
            {
                FourWheel.FrontLeft => "H_WheelFL",
                FourWheel.FrontRight => "H_WheelFR",
                FourWheel.RearLeft => "H_WheelRL",
                _ => "H_WheelRR",
            },
            allowIncompleteName: false
        );
}
