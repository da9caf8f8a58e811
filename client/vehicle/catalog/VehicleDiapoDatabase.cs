/// <summary>The pictures that stand for cars on slides: of a model, or of all models of a car.</summary>
public sealed class VehicleDiapoDatabase : DataAsset
{
    [Authored] internal List<UIDEntry> _modelDescriptions = [];
    [Authored] internal List<UIDEntry> _descriptions = [];

    /// <summary>The picture of a car; empty for one without.</summary>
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
