using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>The ways through the career. Each championship opens the one behind it.</summary>
public sealed class ProgressionPathsConfiguration : Element
{
    [DtdSerializeField] internal List<ProgressionPath> _pathList = [];

    public ProgressionPathsConfiguration() => _type = MapElementType.ProgressionPathsConfiguration;

    public int Count => _pathList.Count;

    public ProgressionPath GetPath(int id) => _pathList[id];
    public List<ProgressionPath> ConstructProgressionList() => [.. _pathList];
    public List<ProgressionPath> GetPathsContainingChampionship(int champId) => _pathList.FindAll(path => path.Contain(champId));

    /// <summary>Says anew what a championship waits for: on each way the one before it.</summary>
    public void ComputeDirectPathDependanciesForChampionship(ChampionshipSolo champ, MapElementCatalog catalog)
    {
        List<int> needed = champ.NeededValidatedChampionshipToUnlock;
        needed.Clear();
        needed.AddRange(_pathList.Select(path => path.GetDirectPathDependancyForChampionship(champ.UniqueID)).Where(static id => id > 0).Distinct());
    }
}
