using Zorvik.Serialization;

namespace Zorvik.Catalogs;

/// <summary>The order in which championships unlock one another.</summary>
public sealed class ProgressionPath
{
    private const int None = -1;

    [DtdSerializeField]
    internal List<int> _championshipList = [];

    [DtdSerializeField]
    internal string _name = "";

    public string Name => _name;
    public int Count => _championshipList.Count;

    public List<int> ConstructChampionshipList() => [.. _championshipList];

    /// <summary>Returns the championship at an index, from 0.</summary>
    public int GetChampionship(int id) => _championshipList[id];

    /// <summary>Returns the index of a championship; -1 if it isn't on the path.</summary>
    public int FindIndex(int id) => _championshipList.IndexOf(id);

    public bool Contain(int id) => _championshipList.Contains(id);

    /// <summary>Returns the previous championship on the path, which unlocks this one; -1 if there is none.</summary>
    public int GetDirectPathDependancyForChampionship(int champId)
    {
        int index = FindIndex(champId);
        return index > 0 ? _championshipList[index - 1] : None;
    }
}
