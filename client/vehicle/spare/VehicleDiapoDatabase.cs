/// <summary>Pictures of cars for slides. Each is for one model, or for all models of a car.</summary>
public sealed class VehicleDiapoDatabase : DataAsset
{
    [Authored] internal List<UIDEntry> _modelDescriptions = [];
    [Authored] internal List<UIDEntry> _descriptions = [];

    /// <summary>Returns the path of a car's picture, or an empty string if there is none.</summary>
    public string GetSpritePath(int uniqueId) =>
        (_modelDescriptions.Find(entry => entry._uniqueID == uniqueId) ?? _descriptions.Find(entry => entry._uniqueID == uniqueId))?._path ?? "";

    public void ClearAll()
    {
        _descriptions.Clear();
        _modelDescriptions.Clear();
    }

    [Storable]
    public sealed class UIDEntry
    {
        [Authored] internal int _uniqueID;
        [Authored] internal string _path = "";
    }
}
