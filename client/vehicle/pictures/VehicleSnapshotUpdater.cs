using Vehicle;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;

/// <summary>Has a new picture taken of the player's car whenever he has changed its look. What he only tries on doesn't count.</summary>
public sealed class VehicleSnapshotUpdater : Component, IGraphicsUpdatable
{
    [Authored] internal Actor _actor = null!;

    private bool _waitingUpdateGraphics;

    public void RegisterToUpdater() => this.RegisterToActor(UpdateGraphics);
    public void UnregisterFromUpdater() => this.UnregisterToActor(UpdateGraphics);

    /// <summary>The new parts are on the car.</summary>
    public void UpdateGraphics()
    {
        if (!_waitingUpdateGraphics || _actor == null) return;
        _waitingUpdateGraphics = false;
        VehicleSnapshotHelpers.TakeSnapshot(_actor, null, null);
    }

    protected override void OnWake()
    {
        if (_actor != null)
        {
            _actor.PartsSwitched += OnPartsSwitched;
            _actor.PaintSwitched += OnPaintSwitched;
            _actor.DecalsSwitched += OnDecalsSwitched;
        }
        UpdateGraphics();
        RegisterToUpdater();
    }

    protected override void OnDestroy()
    {
        UnregisterFromUpdater();
        if (_actor == null) return;
        _actor.PartsSwitched -= OnPartsSwitched;
        _actor.PaintSwitched -= OnPaintSwitched;
        _actor.DecalsSwitched -= OnDecalsSwitched;
    }

    private void OnPartsSwitched(List<PartDescription> parts, bool applyToProfile) =>
        _waitingUpdateGraphics |= applyToProfile && parts.Exists(static part => part.PartCollection.PartType.IsCosmetic());

    private void OnDecalsSwitched(bool applyToProfile) => _waitingUpdateGraphics |= applyToProfile;

    private void OnPaintSwitched(bool applyToProfile)
    {
        if (applyToProfile) VehicleSnapshotHelpers.TakeSnapshot(_actor, null, null);
    }
}
