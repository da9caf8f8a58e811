namespace Zorvik.Racing.Rendering;

/// <summary>A car that isn't a ghost but is transparent for a moment, for example after a reset to the track.</summary>
public sealed class OneTimeGhostGraphics(Transform ghost) : GhostGraphics(ghost), IComparable<OneTimeGhostGraphics>
{
    public int CompareTo(OneTimeGhostGraphics? other) => base.CompareTo(other);

    public override void UpdateRenderers()
    {
        if (Ghost == null)
            return;
        UpdateRenderersAndMaterials();
        UpdateTransparentRender(Manager.Ghosts.Count, 1f, becomeGhost: true);
        EnableRenderers(true);
        State = GraphicsState.Transparent;
    }

    public void SetGhostitude(int ghostPosition, float ghostitude)
    {
        GraphicsState state =
            ghostitude == 0f ? GraphicsState.Invisible
            : ghostitude == 1f ? GraphicsState.Opaque
            : GraphicsState.Transparent;
        State = ApplyGhostState(state, ghostPosition, ghostitude);
    }
}
