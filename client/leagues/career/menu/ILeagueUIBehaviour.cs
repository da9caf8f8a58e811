namespace Zorvik.UI;

/// <summary>Base class for the league's screens on the world map.</summary>
public abstract class ILeagueUIBehaviour : Component
{
    [Authored(Optional = true)] internal LeagueUIDatabase? _leagueDatabase;

    public LeagueUIDatabase? LeagueDatabase => _leagueDatabase != null ? _leagueDatabase : null;

    public abstract void Init(QuorLeagueProfile? profile);
}
