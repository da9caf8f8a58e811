/// <summary>Size of the snapshots of cars, and the path of the default ones.</summary>
public sealed class VehicleSnapshotSettings : DataAsset
{
    /// <summary>In pixels.</summary>
    [Authored]
    internal Vector2 _snapshotSize = new(512f, 256f);

    [Authored]
    internal string _defaultSnapshotsPath = "GUI/SpritesBundles/Vehicles";

    public Vector2 SnapshotSize => _snapshotSize;

    /// <summary>A bundle with one snapshot per model.</summary>
    public string DefaultSnapshotsPath => _defaultSnapshotsPath;
}
