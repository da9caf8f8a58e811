/// <summary>The paths of car pictures for slides. Each path has the ID of a car, or of one of the car's models.</summary>
public sealed class VehicleDiapoDatabase : DataAsset
{
    [Authored]
    internal List<UIDEntry> _modelDescriptions = [];

    [Authored]
    internal List<UIDEntry> _descriptions = [];

    /// <summary>
    /// Returns the path for the ID of a car or model, or an empty string if there is none. If both have this ID, the model's path is returned.
    /// </summary>
    public string GetSpritePath(int uniqueId) =>
        (_modelDescriptions.Find(entry => entry._uniqueID == uniqueId) ?? _descriptions.Find(entry => entry._uniqueID == uniqueId))?._path
        ?? "";

    public void ClearAll()
    {
        _descriptions.Clear();
        _modelDescriptions.Clear();
    }

    [Storable]
    public sealed class UIDEntry
    {
        [Authored]
        internal int _uniqueID;

        [Authored]
        internal string _path = "";
    }
}
