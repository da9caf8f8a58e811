using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>A step on the ladder of leagues. Content says how it looks while the player stands on it.</summary>
public sealed class LeagueRewardLevelItem : ILeagueUIBehaviour
{
    [Authored(Optional = true)] internal LeagueImage? _leagueImage;
    [Authored] internal EngineEvent _focusEvent = new(), _unfocusEvent = new(), _glowEvent = new();

    public LeagueLevel Level { get; private set; }

    public void Init(LeagueLevel level)
    {
        Level = level;
        if (_leagueImage != null) _leagueImage.SetupLeagueImage(isActive: true, level);
    }

    /// <summary>The item belongs to a league, not to a player.</summary>
    public override void Init(QuorLeagueProfile? profile) => throw new NotImplementedException();

    public void Focus(bool showGlow)
    {
        _focusEvent.Invoke();
        if (showGlow) _glowEvent.Invoke();
    }

    public void Unfocus() => _unfocusEvent.Invoke();
}
