namespace Zorvik.Savegame;

/// <summary>Reads its own state from a saved node.</summary>
public interface ISavable
{
    /// <param name="param">What the reader needs beside the node; the save game itself gives none.</param>
    bool LoadFromJSON(JSONNode json, Savegame.Param? param);
}
