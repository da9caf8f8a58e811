using QuorProfile;
using Vehicle;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Player;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;

/// <summary>Takes a new snapshot of the player's car when its customisation was changed. Previews are ignored.</summary>
public sealed class VehicleSnapshotUpdater : Component, IGraphicsUpdatable
{
    /// <summary>Prefix of a preferences key, followed by the car's ID. The value describes the car on its last snapshot.</summary>
    private const string LookKey = "pictureShowsCar";

    [Authored]
    internal Actor _actor = null!;

    private bool _waitingUpdateGraphics;

    public void RegisterToUpdater() => this.RegisterToActor(UpdateGraphics);

    public void UnregisterFromUpdater() => this.UnregisterToActor(UpdateGraphics);

    /// <summary>Called when the new parts are on the car.</summary>
    public void UpdateGraphics()
    {
        if (!_waitingUpdateGraphics || _actor == null)
            return;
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
            if (_actor.GetComponent<KivoCustomizer>() is { } customizer)
                customizer.CustomizationApplied += OnLookChanged;
        }
        UpdateGraphics();
        RegisterToUpdater();
    }

    protected override void OnDestroy()
    {
        UnregisterFromUpdater();
        if (_actor == null)
            return;
        _actor.PartsSwitched -= OnPartsSwitched;
        _actor.PaintSwitched -= OnPaintSwitched;
        _actor.DecalsSwitched -= OnDecalsSwitched;
        if (_actor.GetComponent<KivoCustomizer>() is { } customizer)
            customizer.CustomizationApplied -= OnLookChanged;
    }

    private void OnPartsSwitched(List<PartDescription> parts, bool applyToProfile) =>
        _waitingUpdateGraphics |= applyToProfile && parts.Exists(static part => part.PartCollection.PartType.IsCosmetic());

    private void OnDecalsSwitched(bool applyToProfile) => _waitingUpdateGraphics |= applyToProfile;

    /// <summary>Takes a snapshot if the car has changed since the last one. Also called without a change, when the menu opens.</summary>
    private void OnLookChanged(KivoPlayerVehicleCustomization look)
    {
        if (_actor.Profile is not { } car || car.UniqueID == QuorVehicleProfile.NoUniqueID)
            return;
        string key = $"{LookKey}{car.UniqueID}";
        string shown =
            $"{look.ToJSONString(ignoreDirty: true)}{KivoPlayerProfile.Current?.ShownShortName}{KivoPlayerProfile.Current?.Number}";
        if (Preferences.GetText(key) == shown && VehicleSnapshotHelpers.DoesPlayerVehicleSnapshotExist(car))
            return;
        VehicleSnapshotHelpers.TakeSnapshot(_actor, null, (_, picture) =>
        {
            if (picture is not null)
                Preferences.SetText(key, shown);
        });
    }

    private void OnPaintSwitched(bool applyToProfile)
    {
        if (applyToProfile)
            VehicleSnapshotHelpers.TakeSnapshot(_actor, null, null);
    }
}
