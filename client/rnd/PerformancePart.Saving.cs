/*
 * Converts a part to and from JSON in two forms. ToJSONString uses the backend's keys and leaves
 * out IsNew, while SaveToJSON writes IsNew too, under the keys that LoadFromJSON reads back.
 */
using Zorvik.Savegame;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.ResearchAndDevelopment;

// Conversion to JSON, for the backend and for a file.
public sealed partial class PerformancePart : ISavable
{
    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.UID.Value] = JSONNode.Text(UniqueID),
            [Keys.RnD.PerformancePartDescUID.Value] = JSONNode.Text(PartDescUID),
            [Keys.RnD.PerformancePartLevel.Value] = JSONNode.Text(Level),
            [Keys.RnD.PerformancePartCount.Value] = JSONNode.Text(PartCount),
        };

    public JSONNode SaveToJSON(Savegame.Savegame.Param? param) =>
        new JSONClass
        {
            ["_uniqueID"] = JSONNode.Text(UniqueID),
            ["_partDescUID"] = JSONNode.Text(PartDescUID),
            ["_level"] = JSONNode.Text(Level),
            ["_partCount"] = JSONNode.Text(PartCount),
            ["_isNew"] = JSONNode.Text(IsNew),
        };

    /// <summary>Loads the part. Returns false if the game no longer contains it.</summary>
    public bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param)
    {
        // A save without an ID gets a random one. This and the next field are already overwritten
        // when the method returns false.
        UniqueID = json?["_uniqueID"] is { } id ? id.AsInt : DrawUniqueID();
        PartDescUID = (json?["_partDescUID"]).AsInt;
        if (RnDHelpers.FindPartDesc(PartDescUID) is null)
            return false;
        // A stored level of 0 or less becomes 1.
        Level = Math.Max(1, json!["_level"].AsInt);
        PartCount = json["_partCount"].AsInt;
        IsNew = json["_isNew"].AsBool;
        // Comes last because the stats are computed from the description ID and level set above,
        // at once or when the catalog has loaded.
        InitWithCatalog();
        return true;
    }
}
