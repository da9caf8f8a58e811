namespace Zorvik.Savegame;

/// <summary>Writes its state to a JSON node, and reads it from one.</summary>
public interface ISavable
{
    /// <summary>Returns the state as a JSON node.</summary>
    /// <param name="param">Additional data for writing, or null.</param>
    JSONNode SaveToJSON(Savegame.Param? param);

    /// <summary>Reads the state from a JSON node.</summary>
    /// <param name="json">Null if the object's own file can't be read.</param>
    /// <param name="param">Additional data for reading, or null.</param>
    bool LoadFromJSON(JSONNode? json, Savegame.Param? param);
}

/// <summary>An object with its own file, which contains a JSON object.</summary>
public interface ISavableRoot : ISavable
{
    SaveType SaveType { get; }
}

/// <summary>Selects the file of an <see cref="ISavableRoot"/>. The file is named after the member.</summary>
public enum SaveType
{
    Savegame = 0,
    StoredPrefs = 1,
    MissionsProgression = 2,
    DLCs = 3,
    CarSnapshot = 4,
    Records = 5,
    ResearchAndDevelopment = 6,
    OdrTagsDownloaded = 7,
    ShopOffers = 8,
    TargetinMessages = 9,
    Unknown = 1000,
}
