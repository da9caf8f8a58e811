namespace Zorvik.Kivo.Debug;

/// <summary>Cars to be shown when pictures of the game are taken.</summary>
public sealed class ForcedModelDescUIDsForShoot : DataAsset
{
    [Authored] internal List<int> _modelDescsUIDs = []; // Stored; nothing reads it.

    public List<int> ModelDescsUIDs => _modelDescsUIDs;
}
