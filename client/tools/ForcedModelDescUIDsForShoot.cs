namespace Zorvik.Kivo.Debug;

/// <summary>Cars to show in promotional screenshots.</summary>
public sealed class ForcedModelDescUIDsForShoot : DataAsset
{
    [Authored] internal List<int> _modelDescsUIDs = []; // Stored; nothing reads it.

    public List<int> ModelDescsUIDs => _modelDescsUIDs;
}
