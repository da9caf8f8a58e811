/*
 * Fills the widgets of a player panel from a career profile and owns the portrait shown in it.
 * Init can be called again for another player, since it first cancels the pending download and
 * releases the old sprite. PortraitManager delivers pictures through ShowPortrait, and OnDestroy
 * gives back whatever is still held.
 */
using System.Globalization;
using Zorvik.Common.Player;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>Displays a player of the world map's career: name, picture, level and progress.</summary>
public sealed class PlayerInfo : Component
{
    [Authored]
    internal PlayerNameText? _textPlayerName;

    [Authored]
    internal Image _playerPortrait = null!;

    [Authored]
    internal XPGauge _levelGauge = null!;

    [Authored]
    internal Label _levelText = null!;

    [Authored]
    internal TextCounter _playerLeaguePoints = null!;

    [Authored]
    internal TextCounter _playerStars = null!;

    [Authored]
    internal LeagueImage _playerLeagueImage = null!;

    /// <summary>
    /// Null when nothing is being downloaded, which CancelPortraitLoad accepts.
    /// </summary>
    private LoadPortraitRequestEmitter? _emitter;

    public void Init(QuorPlayerProfile profile)
    {
        QuorLeagueProfile league = profile.MapProfile.LeagueProfile;
        // The career profile has neither the level nor the picture of the local player.
        bool isOwn = QuorPlayerProgressionHelper.FindProfile()?.AuthLogin == profile.AuthLogin;
        IPlayerProfile player = isOwn ? GameManager.Instance.PlayerProfile! : profile;
        string name = isOwn ? NicknameManager.Instance.RetrieveOwnName() : NicknameManager.Instance.RetrieveProfileName(profile);
        if (_textPlayerName != null)
            _textPlayerName!.SetPlayerName(name, useLeagueStyle: true, league.Active, league.LeagueLevel);

        ReleasePortrait();
        // Must come before LoadPortrait, which can call ShowPortrait before it returns. Hiding the
        // portrait afterwards would hide the flag just shown.
        _playerPortrait.SceneObject.SetActive(false);
        _emitter = PortraitManager.LoadPortrait(player, ShowPortrait);

        _levelGauge.Init(QuorPlayerHelper.GetCurrentLevelProgression(player));
        // At least two digits: level 7 is shown as "07", level 123 as "123".
        _levelText.Text = QuorPlayerHelper.GetShownLevel(player).ToString("D2", CultureInfo.InvariantCulture);
        _playerStars.Value = profile.GetTotalStars();
        if (league.Active)
            _playerLeaguePoints.Value = FormatHelper.FormatLeaguePoints(league.Points);
        _playerLeagueImage.SetupLeagueImage(league);
    }

    protected override void OnDestroy()
    {
        ReleasePortrait();
        base.OnDestroy();
    }

    /// <summary>Displays a portrait. May be called twice: with the flag, then with the picture.</summary>
    private void ShowPortrait(Sprite? portrait)
    {
        // The flag is replaced without being released here, because PortraitManager releases it
        // before passing on the picture.
        _playerPortrait.Sprite = portrait;
        _playerPortrait.SceneObject.SetActive(true);
    }

    private void ReleasePortrait()
    {
        PortraitManager.CancelPortraitLoad(_emitter);
        _emitter = null;
        if (_playerPortrait == null)
            return;
        PortraitManager.ReleaseSprite(_playerPortrait.Sprite);
        _playerPortrait.Sprite = null;
    }
}
