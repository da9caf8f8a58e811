using Vehicle;
using Zorvik.Common;

namespace Zorvik.Racing.Rendering;

/// <summary>A car's own probe. After it has found new things that shine, everybody who changes the car's look does so again.</summary>
public class ActorReflection : Reflection
{
    private Actor? _actor;
    private bool _needActorUpdateGraphics;

    /// <summary>Looks again for things that shine, unless that was asked for already.</summary>
    public override void RefreshChildrenRenderers()
    {
        if (_needActorUpdateGraphics) return;
        base.RefreshChildrenRenderers();
        _needActorUpdateGraphics = GameLoop.IsRunning && Materials is { Length: > 0 };
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        _actor = GetComponentInChildren<Actor>(includeInactive: true) ?? GetComponentInParent<Actor>(includeInactive: true);
        if (_actor is null) Logger.LogWarning(GetType().Name, "No vehicle actor found.");
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!_needActorUpdateGraphics) return;
        if (_actor != null) _actor.UpdateChildrenGraphics();
        // The car may have got materials of its own just now.
        base.RefreshChildrenRenderers();
        _needActorUpdateGraphics = false;
    }

    protected override void OnDestroy()
    {
        _actor = null;
        base.OnDestroy();
    }
}
