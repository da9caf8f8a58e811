/*
 * Shows one competition as a tile in the season's calendar and reacts to a press on it. Init sets
 * the dates, the cover, the name and the two pictures, then asks for the competition's board if
 * the player is registered and it has begun. The board comes later through OnEventBoardReceived,
 * which adds points and rank. OnTileClicked uses the profile stored by Init to open the
 * competition through LeagueManager or to queue a dialog.
 */
using Network;
using Map;
using MessageBoard;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>A competition in the calendar of a season, with the player's place in it. A press opens it, or says why it can't be opened.</summary>
public sealed class LeagueCompetitionTile : TimedTile
{
    [Authored] internal ChampionshipDiapoNames _diapoNamesDataAsset = null!;
    [Authored] internal Label _competitionNameText = null!;

    /// <summary>Covers it while it doesn't run.</summary>
    [Authored] internal SceneObject _inactiveCompetitionForeground = null!;
    [Authored] internal Image _imageDiapoBackground = null!, _imageDiapoCars = null!;

    /// <summary>What the player has made of it.</summary>
    [Authored] internal Label _leaguePointsText = null!, _playerRankText = null!;

    /// <summary>
    /// One loader for each picture, so that each can be unloaded by itself in OnDestroy.
    /// </summary>
    private readonly ChampionshipDiapoLoader _diapoBackgroundLoader = new(), _diapoCarsLoader = new();
    private QuorEventProfile? _eventProfile;

    public QuorEventProfile? EventProfile => _eventProfile;

    public sealed class CompetitionTileParameters(float tileStart, float tileLength, QuorEventProfile eventProfile) : TileParameters(tileStart, tileLength)
    {
        public QuorEventProfile EventProfile { get; } = eventProfile;
    }

    public override void Init(TileParameters tileParameters)
    {
        // The calendar hands over plain TileParameters; this sends those of a competition to the
        // fuller Init, and others to the base.
        if (tileParameters is CompetitionTileParameters competition) Init(competition.TileStart, competition.TileLength, competition.EventProfile);
        else base.Init(tileParameters);
    }

    public void Init(float tileStart, float tileLength, QuorEventProfile eventProfile)
    {
        _eventProfile = eventProfile;
        // Uses the delayed end, as LeagueSeasonCalendar does for the tile's length, so state and
        // width agree.
        Init(tileStart, tileLength, eventProfile.StartDate, EventHelpers.GetDelayedEventRankedEndDate(eventProfile));
        // Read after the dates have been passed on, since the time state depends on them.
        _inactiveCompetitionForeground.SetActive(CurrentTimeState != TimeState.Active);
        (_leaguePointsText.Text, _playerRankText.Text) = ("", "");
        // A competition that isn't in the catalogue keeps the name and pictures the tile had, but
        // its board is still requested.
        if (Find(eventProfile) is { } found)
        {
            _competitionNameText.Text = found.Name;
            _diapoBackgroundLoader.BeginLoadDiapoSprite(_imageDiapoBackground, _diapoNamesDataAsset.GetBackgroundSpriteName(found.DiapoBackground));
            _diapoCarsLoader.BeginLoadDiapoSprite(_imageDiapoCars, _diapoNamesDataAsset.GetCarSpriteName(found.DiapoCars));
        }
        // Before the start, or without registration, no board is requested and both texts stay
        // empty.
        if (HasBegun && eventProfile.IsRegistered)
            LeaderBoardManager.TryGetInstance?.GetEventBoardAsync(eventProfile.UniqueID, $"{GameManager.DunvikGameModes.TimeAttack}", new IBoardAsyncCallback(OnEventBoardReceived, null, null),
                IBoard.BoardType.EventLeague);
    }

    /// <summary>Bound to the tile.</summary>
    public void OnTileClicked()
    {
        if (_eventProfile is not { } own) return;
        // The order decides: not begun tells the remaining time; running opens for everybody;
        // finished opens only for a registered player, and others get the dialog with the name.
        if (!HasBegun) Tell("LEAGUE_EVENTNOTSTARTED", "%%time%%", MapUtils.GetRemainTimeString(ZorvikTime.UtcNow, StartDate, useSimpleTimeCode: false));
        else if (!IsFinished || own.IsRegistered) LeagueManager.TryGetInstance?.GotoLeagueCompetition(own.UniqueID);
        else Tell("LEAGUE_EVENTFINISHED", "%%championshipName%%", Find(own)?.Name ?? "");
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Makes a later press do nothing, as OnTileClicked returns without a profile.
        _eventProfile = null;
        _diapoBackgroundLoader.UnloadDiapoSprite();
        _diapoCarsLoader.UnloadDiapoSprite();
    }

    private static EventRanked? Find(QuorEventProfile profile) =>
        MapElementCatalog.Current is { } map && map.ContainsEvent(profile.UniqueID) ? map.FindMapElementEvent(profile.UniqueID) as EventRanked : null;

    private static void Tell(string dialog, string reserved, string replacement) => ConfirmDialogManager.TryGetInstance?.QueueDialog(
        dialog, callback: null, removeCloseButton: false, removeDefaultButton: false, shouldCloseMessageBoardAfterClick: true)?.AddReplacementString(DialogTextPart.Body, reserved, replacement);

    private void OnEventBoardReceived(bool isSuccess, IBoard? eventBoard, IBoardAsyncCallback? callback, object? customData)
    {
        // Without a row of his own on the board the player sees neither points nor rank.
        if (!isSuccess || eventBoard is not EventBoardLeague board || GameManager.TryGetInstance?.PlayerProfile is not { } player
            || board.GetEventRankFieldLeagueCompetition(player.ServerUID) is not { } own) return;
        // Compared after formatting, so a change that formats to 0 leaves the text empty.
        if (FormatHelper.FormatLeaguePoints(own.DeltaPoints) != 0f) _leaguePointsText.Text = own.GetFormattedDeltaLeaguePoints();
        // Ranks count from 1; 0 or less leaves the text empty.
        if (board.EventLeaderBoard is { PlayerRank: > 0 and var rank }) _playerRankText.Text = LocalizationTools.FormatOrdinal(rank);
    }
}
