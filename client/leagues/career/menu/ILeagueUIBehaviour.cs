namespace Zorvik.UI;

/// <summary>Base class for panels and widgets about leagues.</summary>
public abstract class ILeagueUIBehaviour : Component
{
    [Authored]
    internal LeagueUIDatabase? _leagueDatabase;

    public LeagueUIDatabase? LeagueDatabase => _leagueDatabase.Alive;

    public abstract void Init(QuorLeagueProfile? profile);
}
