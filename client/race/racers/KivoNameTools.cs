/*
 * Draws names at random from a bag of indices without putting them back, and refills the bag when
 * it is empty.
 */
namespace Zorvik.Kivo.Localization;

/// <summary>Short names for drivers without one. All are used before any is repeated.</summary>
public static class KivoNameTools
{
    /// <summary>
    /// Shared by all callers and kept between races. The last index of one bag can be the first of
    /// the next, so a direct repeat is possible only there.
    /// </summary>
    private static readonly List<int> _shuffleBag = [];

    public static string[] Names { get; } =
    [
        "ALV",
        "BRO",
        "CEL",
        "DAN",
        "EKI",
        "FOR",
        "GUI",
        "HAL",
        "IVO",
        "JAK",
        "KOS",
        "LUN",
        "MAR",
        "NEV",
        "OST",
        "PRI",
        "QUE",
        "RAS",
        "SOL",
        "TOR",
    ];

    /// <summary>
    /// Each read takes an index out of the bag, so read it once and keep the result.
    /// </summary>
    public static int NextRandomIndex
    {
        get
        {
            if (_shuffleBag.Count == 0)
                _shuffleBag.AddRange(Enumerable.Range(0, Names.Length));
            int place = SharedRandom.Range(0, _shuffleBag.Count);
            int index = _shuffleBag[place];
            _shuffleBag.RemoveAt(place);
            return index;
        }
    }

    public static string GetRandomName() => Names[NextRandomIndex];
}
