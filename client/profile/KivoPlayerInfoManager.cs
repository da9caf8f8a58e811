using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Player;

/// <summary>Tells the menus what the servers changed about the player.</summary>
public sealed class KivoPlayerInfoManager : Singleton<KivoPlayerInfoManager>
{
    private const int NoOverride = -1;

    private int _seasonYearOverride = NoOverride;

    /// <summary>The season that the player is in.</summary>
    public static int GetSeasonYear() =>
        TryGetInstance is { _seasonYearOverride: > 0 } manager ? manager._seasonYearOverride : KivoConstants.SEASON_YEAR;

    /// <summary>For an event that lends the player a car of another season.</summary>
    public void OverrideSeasonYear(int year)
    {
        if (year > 0) _seasonYearOverride = year;
    }

    public void CancelYearOverride() => _seasonYearOverride = NoOverride;

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }
}
