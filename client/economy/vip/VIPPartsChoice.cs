/*
 * Holds the ID of one choice and the IDs of its parts, and converts both from and to JSON.
 */
using Zorvik.Kivo.ResearchAndDevelopment;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.VIP;

/// <summary>Parts of which a VIP may choose one.</summary>
public sealed class VIPPartsChoice : IUnique
{
    public int UniqueID { get; private set; }
    public int[] PerformanceParstsDescsUIDs { get; private set; } = [];

    /// <summary>The rarity of the first part, which represents all of them.</summary>
    public PartRarity Rarity =>
        PerformanceParstsDescsUIDs is [var first, ..] ? RnDHelpers.FindPartDesc(first)?.Rarity ?? PartRarity.None : PartRarity.None;

    public bool SetFromJSON(JSONNode? json)
    {
        // Both values are looked up before either property is set, so a missing one returns false
        // and leaves the previous choice intact.
        if (json?[Keys.UID.Value] is not { } id || json[Keys.RnD.PerfsPartsDescsUIDs.Value] is not { } parts)
            return false;
        UniqueID = id.AsInt;
        PerformanceParstsDescsUIDs = [.. parts.AsArray.Select(static part => part.AsInt)];
        return true;
    }

    /// <summary>
    /// Uses the same two keys as SetFromJSON, so a change to a key or to the layout must be made in
    /// both methods.
    /// </summary>
    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.UID.Value] = JSONNode.Text(UniqueID),
            [Keys.RnD.PerfsPartsDescsUIDs.Value] = new JSONArray(PerformanceParstsDescsUIDs.Select(static part => JSONNode.Text(part))),
        };
}
