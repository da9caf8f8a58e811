using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>A league in the list at the end of a season.</summary>
public sealed class LeagueRewardLevelItem : ILeagueUIBehaviour
{
    [Authored]
    internal LeagueImage? _leagueImage;

    [Authored]
    internal EngineEvent _focusEvent = new();

    [Authored]
    internal EngineEvent _unfocusEvent = new();

    [Authored]
    internal EngineEvent _glowEvent = new();

    public LeagueLevel Level { get; private set; }

    public void Init(LeagueLevel level)
    {
        Level = level;
        if (_leagueImage != null)
            _leagueImage.SetupLeagueImage(isActive: true, level);
    }

    /// <summary>Not supported, because the item doesn't belong to a player.</summary>
    public override void Init(QuorLeagueProfile? profile) => throw new NotImplementedException();

    public void Focus(bool showGlow)
    {
        _focusEvent.Invoke();
        if (showGlow)
            _glowEvent.Invoke();
    }

    public void Unfocus() => _unfocusEvent.Invoke();
}
