/*
 * Sets an image to the background sprite that the league database holds for a league level and its
 * active state; with a null profile, no image or no league data, the previous sprite stays.
 */
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>A background in the colours of a league.</summary>
public sealed class LeagueBackgroundImage : Component
{
    [Authored]
    internal LeagueUIDatabase _leagueDatabase = null!;

    [Authored]
    internal Image? _image;

    public void SetupLeagueBackground(QuorLeagueProfile? profile)
    {
        if (profile is not null)
            SetupLeagueBackground(profile.Active, profile.LeagueLevel);
    }

    public void SetupLeagueBackground(bool isActive, LeagueLevel leagueLevel)
    {
        if (_image != null && _leagueDatabase.GetLeagueData(isActive, leagueLevel) is { } league)
            _image.Sprite = league.LeagueBackgroundImage;
    }
}
