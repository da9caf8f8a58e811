using System.Text.Json.Nodes;

namespace Zorvik.Savegame;

/// <summary>Reads its own state from a saved node.</summary>
public interface ISavable
{
    /// <param name="param">What the reader needs beside the node; the save game itself gives none.</param>
    bool LoadFromJSON(JsonNode json, Savegame.Param? param);
}
