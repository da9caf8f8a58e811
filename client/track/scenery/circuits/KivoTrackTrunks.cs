using System.Globalization;

namespace Zorvik.TrackNetwork;

/// <summary>Parts of a trunk that are treated alike.</summary>
public enum KivoTrackZone
{
    RoadAndSide = 0,
    Extra = 1,
    Locators = 2,
}

/// <summary>The trunks into which the scene of a circuit is cut, one for each block of its track.</summary>
public sealed class KivoTrackTrunks
{
    private const string RootName = "Trunks", TrunkName = "Trunk_";

    private readonly List<SceneObject?> _trunks = [];

    public KivoTrackTrunks(Track track)
    {
        if (track.SceneObject == null) return;
        foreach (Transform child in track.SceneObject!.Transform.Root)
        {
            if (child.Name != RootName) continue;
            Root = child.SceneObject;
            break;
        }
        if (Root is null) return;
        foreach (Transform child in Root.Transform)
        {
            int index = GetTrunkIndex(child.SceneObject);
            while (_trunks.Count <= index) _trunks.Add(null);
            _trunks[index] = child.SceneObject;
        }
    }

    /// <summary>None for tracks whose blocks hold their own meshes.</summary>
    public SceneObject? Root { get; }
    public int Count => _trunks.Count;

    /// <summary>None for a number that is missing.</summary>
    public SceneObject? this[int index] => _trunks[index];

    /// <summary>Names count from 1.</summary>
    public static int GetTrunkIndex(SceneObject trunk) => int.Parse(trunk.Name.Replace(TrunkName, ""), CultureInfo.InvariantCulture) - 1;

    public SceneObject? GetRoot(int trunkIndex, KivoTrackZone zone)
    {
        string name = zone switch { KivoTrackZone.RoadAndSide => "Main", KivoTrackZone.Extra => "Extra", _ => "MergedLocators" };
        if (_trunks[trunkIndex] is not { } trunk) return null;
        foreach (Transform child in trunk.Transform)
            if (child.Name == name) return child.SceneObject;
        return null;
    }
}
