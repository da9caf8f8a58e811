using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>All leagues side by side. The player's own shines.</summary>
public sealed class AllLeaguesPanel : ILeagueUIBehaviour
{
    /// <summary>By level.</summary>
    [Authored] internal UILeagueInfo[] _leagueInfoPreviews = [];

    public bool IsInitialized { get; private set; }

    public override void Init(QuorLeagueProfile? profile)
    {
        for (int i = 0; i < _leagueInfoPreviews.Length; i++) _leagueInfoPreviews[i].Init((LeagueLevel)i, profile is { Active: true } && (int)profile.LeagueLevel == i);
        IsInitialized = true;
    }

    /// <summary>None of its own.</summary>
    public SceneObject? GetFirstSelectable() => null;
}
