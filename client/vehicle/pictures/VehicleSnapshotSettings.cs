/// <summary>How large pictures of cars are, and where those that ship with the game lie.</summary>
public sealed class VehicleSnapshotSettings : DataAsset
{
    /// <summary>In pixels.</summary>
    [Authored] internal Vector2 _snapshotSize = new(512f, 256f);
    [Authored] internal string _defaultSnapshotsPath = "GUI/SpritesBundles/Vehicles";

    public Vector2 SnapshotSize => _snapshotSize;

    /// <summary>A bundle with one picture for each model.</summary>
    public string DefaultSnapshotsPath => _defaultSnapshotsPath;
}
