using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>A category that describes the strengths of a deck of research parts.</summary>
public sealed class DeckCategory : StoredRecord
{
    public const int STAT_COUNT = 5;

    [DtdSerializeField]
    internal string _categoryName = "name";

    /// <summary>Weights of power, aero, lightweight, brakes and handling.</summary>
    [DtdSerializeField]
    internal List<float> _statsWeight = [.. Enumerable.Repeat(0f, STAT_COUNT)];

    [DtdSerializeField]
    internal string _categoryIconPath = "";

    public DeckCategory() { }

    public DeckCategory(string categoryName) => (_categoryName, _statsWeight) = (categoryName, []);

    public string CategoryName => _categoryName;
    public List<float> StatsWeight
    {
        get => _statsWeight;
        set => _statsWeight = value;
    }

    /// <summary>Path of the icon.</summary>
    public string CategoryIcon
    {
        get => _categoryIconPath;
        set => _categoryIconPath = value;
    }
}
