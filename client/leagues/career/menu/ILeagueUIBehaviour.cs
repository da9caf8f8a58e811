namespace Zorvik.UI;

/// <summary>A part of the screens of the world map's league.</summary>
public abstract class ILeagueUIBehaviour : Component
{
    [Authored(Optional = true)] internal LeagueUIDatabase? _leagueDatabase;

    public LeagueUIDatabase? LeagueDatabase => _leagueDatabase != null ? _leagueDatabase : null;

    public abstract void Init(QuorLeagueProfile? profile);
}
