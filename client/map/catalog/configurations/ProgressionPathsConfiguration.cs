using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>The paths through the career, on which each championship unlocks the next.</summary>
public sealed class ProgressionPathsConfiguration : Element
{
    [DtdSerializeField]
    internal List<ProgressionPath> _pathList = [];

    public ProgressionPathsConfiguration() => _type = MapElementType.ProgressionPathsConfiguration;

    public int Count => _pathList.Count;

    public ProgressionPath GetPath(int id) => _pathList[id];

    public List<ProgressionPath> ConstructProgressionList() => [.. _pathList];

    public List<ProgressionPath> GetPathsContainingChampionship(int champId) => _pathList.FindAll(path => path.Contain(champId));

    /// <summary>Recomputes the championships that a championship requires: its predecessor on each path.</summary>
    public void ComputeDirectPathDependanciesForChampionship(ChampionshipSolo champ, MapElementCatalog catalog)
    {
        List<int> needed = champ.NeededValidatedChampionshipToUnlock;
        needed.Clear();
        needed.AddRange(
            _pathList.Select(path => path.GetDirectPathDependancyForChampionship(champ.UniqueID)).Where(static id => id > 0).Distinct()
        );
    }
}
