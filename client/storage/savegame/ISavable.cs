namespace Zorvik.Savegame;

/// <summary>Writes itself as a saved node, and reads its state from one.</summary>
public interface ISavable
{
    /// <param name="param">What the writer needs beside itself; the save game gives none.</param>
    JSONNode SaveToJSON(Savegame.Param? param);

    /// <param name="json">None when the thing's own file can't be read.</param>
    /// <param name="param">What the reader needs beside the node; the save game itself gives none.</param>
    bool LoadFromJSON(JSONNode? json, Savegame.Param? param);
}

/// <summary>Has a file of its own, whose content is an object.</summary>
public interface ISavableRoot : ISavable
{
    SaveType SaveType { get; }
}

/// <summary>The things with a file of their own. It is named after the member.</summary>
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
