/*
 * Holds the settings that apply across the leagues, under an ID that KivoLeagueCatalog checks
 * before it removes them. EliteLeagueIndex is a position in the list of leagues, so adding or
 * moving leagues there can change which one counts as elite.
 */
using Zorvik.Catalogs;
using Zorvik.Kivo.Tools;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.League;

/// <summary>Settings for all leagues.</summary>
public sealed class KivoLeagueConfiguration(int uniqueID) : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal int _maxCupsPointsAllowed = 9999;

    [DtdSerializeField]
    internal int _onBoardingLeagueIndex = KivoConstants.TUTORIAL_LEAGUE;

    /// <summary>
    /// The default of 0 is the first league in the list and thus the best. GetLeagueByCupsPoints
    /// searches the tiers if the league it found has this index.
    /// </summary>
    [DtdSerializeField]
    internal int _eliteLeagueIndex;

    [DtdSerializeField]
    internal int _eliteLeagueResetMinCupsPoints;

    [DtdSerializeField]
    internal int _eliteLeagueResetMaxCupsPoints;

    [DtdSerializeField]
    internal List<LeagueProgressionReward> _leagueProgressionRewards = [];

    public int UniqueID => _uniqueID;

    public int MaxCupsPointsAllowed => _maxCupsPointsAllowed;

    /// <summary>The league of new players.</summary>
    public int OnBoardingLeagueIndex => _onBoardingLeagueIndex;

    /// <summary>The league that is divided into tiers.</summary>
    public int EliteLeagueIndex => _eliteLeagueIndex;
    public int EliteLeagueResetMinCupsPoints => _eliteLeagueResetMinCupsPoints;
    public int EliteLeagueResetMaxCupsPoints => _eliteLeagueResetMaxCupsPoints;
    public List<LeagueProgressionReward> LeagueProgressionRewards => _leagueProgressionRewards;
}
