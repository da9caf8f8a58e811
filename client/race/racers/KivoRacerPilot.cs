namespace Zorvik.Kivo.Race;

/// <summary>Who drives a car in a race.</summary>
public sealed class KivoRacerPilot
{
    /// <summary>None until the race has placed its cars.</summary>
    public Racer? Racer { get; set; }

    /// <summary>The place on the grid, from 0.</summary>
    public int InitialRanking { get; set; }

    /// <summary>The player himself.</summary>
    public bool IsHero { get; set; }
    public bool IsRival { get; set; }
    public bool IsHuman { get; set; }
}
