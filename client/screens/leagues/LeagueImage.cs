/*
 * Puts the sprites from the league database on an image, a button or both, whichever are assigned.
 * If the profile is null or the database has no entry for the league, the old sprites stay.
 */
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>The emblem of a league.</summary>
public sealed class LeagueImage : Component
{
    [Authored]
    internal LeagueUIDatabase _leagueDatabase = null!;

    [Authored]
    internal Image? _image;

    /// <summary>Shows the league's sprites in its normal and in its pressed state.</summary>
    [Authored]
    internal Button? _button;

    [Authored]
    internal bool _useSmallSprite;

    public void SetupLeagueImage(QuorLeagueProfile? profile)
    {
        if (profile is not null)
            SetupLeagueImage(profile.Active, profile.LeagueLevel);
    }

    public void SetupLeagueImage(bool isActive, LeagueLevel leagueLevel)
    {
        if (_leagueDatabase.GetLeagueData(isActive, leagueLevel) is not { } league)
            return;
        if (_image != null)
            _image.Sprite = _useSmallSprite ? league.LeagueSpriteSmall : league.LeagueSpriteBig;
        if (_button == null)
            return;
        if (_button.TargetGraphic is Image face)
            face.Sprite = league.LeagueButtonSprite;
        // The set is read, changed and assigned back, so only the pressed sprite differs and the
        // button's other states keep theirs.
        StateSprites faces = _button.Sprites;
        faces.Pressed = league.LeagueButtonPressedSprite;
        _button.Sprites = faces;
    }
}
