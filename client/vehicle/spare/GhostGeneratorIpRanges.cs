using Zorvik.Common;

namespace GhostGeneratorInternal;

/// <summary>Range of the performance index for the cars of an event's ghosts.</summary>
[Storable]
public sealed class ChampionshipIpRange
{
    [Authored]
    internal int _eventUID;

    [Authored]
    internal int _ipMin;

    [Authored]
    internal int _ipMax;

    public ChampionshipIpRange(int eventUID, int ipMin, int ipMax) => (_eventUID, _ipMin, _ipMax) = (eventUID, ipMin, ipMax);

    private ChampionshipIpRange() { }

    public int EventUID => _eventUID;
    public int IpMin => _ipMin;
    public int IpMax => _ipMax;
}

/// <summary>Ranges of the performance index for the ghosts of all events, imported from a table.</summary>
public sealed class GhostGeneratorIpRanges : DataAsset
{
    private const int Columns = 3;

    [Authored]
    internal List<ChampionshipIpRange> _ipRanges = [];

    /// <summary>Path of the table.</summary>
    [Authored]
    internal string _importPath = "";

    /// <summary>Returns the range for an event. Leaves both values unchanged if the event has no range.</summary>
    public void GetIpRange(int eventUID, ref int ipMin, ref int ipMax)
    {
        if (_ipRanges.Find(range => range.EventUID == eventUID) is { } own)
        {
            ipMin = own.IpMin;
            ipMax = own.IpMax;
        }
    }

    public void Import() => ImportFromCSV(_importPath);

    /// <summary>Reads the ranges from a table. Each line contains the event, minimum and maximum: "12;300;450".</summary>
    public void ImportFromCSV(string filePath)
    {
        _ipRanges = File.ReadLines(filePath)
            .Select(static line => line.Split(';'))
            .Where(static cells => cells.Length >= Columns)
            .Select(static cells => Array.ConvertAll(cells, StringFormattingTools.ConvertToInt))
            .Select(static numbers => new ChampionshipIpRange(numbers[0], numbers[1], numbers[2]))
            .ToList();
    }
}
