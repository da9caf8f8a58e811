using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Player;

// The player's season. While an event lends a car from another season, the season of this car is used.
public sealed partial class KivoPlayerInfoManager
{
    private int _seasonYearOverride = None;

    /// <summary>Returns the player's current season.</summary>
    public static int GetSeasonYear() =>
        TryGetInstance is { _seasonYearOverride: > 0 } manager ? manager._seasonYearOverride : KivoConstants.SEASON_YEAR;

    public void OverrideSeasonYear(int yearOverride)
    {
        if (yearOverride > 0)
            _seasonYearOverride = yearOverride;
    }

    public void CancelYearOverride() => _seasonYearOverride = None;
}
