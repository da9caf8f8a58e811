using Vehicle;
using Zorvik.Common;

namespace Zorvik.Racing.Rendering;

/// <summary>The reflection probe of a car. When it finds reflective materials, it updates the car's graphics in the next frame.</summary>
public class ActorReflection : Reflection
{
    private Actor? _actor;
    private bool _needActorUpdateGraphics;

    /// <summary>Searches for reflective renderers again, unless a search is pending already.</summary>
    public override void RefreshChildrenRenderers()
    {
        if (_needActorUpdateGraphics)
            return;
        base.RefreshChildrenRenderers();
        _needActorUpdateGraphics = GameLoop.IsRunning && Materials is { Length: > 0 };
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        _actor = GetComponentInChildren<Actor>(includeInactive: true) ?? GetComponentInParent<Actor>(includeInactive: true);
        if (_actor is null)
            Logger.LogWarning(GetType().Name, "No vehicle actor found.");
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!_needActorUpdateGraphics)
            return;
        if (_actor != null)
            _actor.UpdateChildrenGraphics();
        // The car may have just copied its shared materials. The reflection must use the copies.
        base.RefreshChildrenRenderers();
        _needActorUpdateGraphics = false;
    }

    protected override void OnDestroy()
    {
        _actor = null;
        base.OnDestroy();
    }
}
