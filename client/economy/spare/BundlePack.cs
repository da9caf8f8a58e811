/*
 * Holds what a bundle contains: two amounts and a list of part ids, filled by SetFromJSON and read
 * through the properties. Until that call the amounts are 0 and the list is empty.
 */
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Shop;

public enum BundleType
{
    DailyPack = 0,
    CustomBundle = 1,
}

/// <summary>The contents of a bundle, as the backend reports them.</summary>
public sealed class BundlePack(BundleType bundleType)
{
    private readonly BundleType _bundleType = bundleType;
    private int _kivoTickets;
    private int _resourcesPoints;
    private readonly List<int> _partDescUids = [];

    public int KivoTickets => _kivoTickets;
    public int ResourcesPoints => _resourcesPoints;
    public IReadOnlyList<int> PartDescUids => _partDescUids;

    /// <summary>Reads the contents. Missing values become 0. Returns false if the JSON is null.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        _kivoTickets = json?[Keys.Wallet.KivoTickets.Value].AsInt ?? 0;
        _resourcesPoints = json?[Keys.Wallet.ResourcePoints.Value].AsInt ?? 0;
        // PartDescUids exposes this same list, so a second read replaces the contents for callers
        // who kept a reference as well.
        _partDescUids.Clear();
        _partDescUids.AddRange(json?[Keys.Purchase.PartDescUids.Value]?.AsArray?.Select(static part => part.AsInt) ?? []);
        return json is not null;
    }

    /// <summary>
    /// Parts 7 and 9 end the text with "Perf Part 0 : 7, Perf Part 1 : 9, ".
    /// </summary>
    public override string ToString() =>
        $"{_bundleType} : Kivo Tickets : {_kivoTickets}, Ressources Points : {_resourcesPoints}, "
        + string.Concat(_partDescUids.Select(static (part, i) => $"Perf Part {i} : {part}, "));
}
