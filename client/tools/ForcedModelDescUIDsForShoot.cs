namespace Zorvik.Kivo.Debug;

/// <summary>Cars to show in promotional screenshots.</summary>
public sealed class ForcedModelDescUIDsForShoot : DataAsset
{
    [Authored]
    internal List<int> _modelDescsUIDs = []; // Stored, but the game doesn't use it.

    public List<int> ModelDescsUIDs => _modelDescsUIDs;
}
