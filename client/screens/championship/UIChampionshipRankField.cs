/*
 * Fills one leaderboard row with rank, name, portrait and two values, and links its toggle to the
 * player info panel. InitChampionshipUI and InitRaceUI both call InitUI first, since it sets the
 * colour, panel and rank field that the value texts rely on. Pictures arrive through ShowPortrait,
 * either directly as a flag or later from the request held in _emitter. Switching the toggle on
 * opens the info panel, and the panel's hidden event switches the toggle off again.
 */
using Social;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>A player's row on a leaderboard of the world map. Pressing the row shows details about the player.</summary>
public class UIChampionshipRankField : Component
{
    /// <summary>
    /// Opening rich-text tag without a closing one, so it colours the rest of the label's text.
    /// </summary>
    private const string OwnColor = "<#F29B00>";

    [Authored]
    internal Toggle _toggle = null!;

    [Authored]
    internal Image _imagePlayer = null!;

    [Authored]
    internal Label _textRank = null!;

    [Authored]
    internal Label _textValue1 = null!;

    [Authored]
    internal Label _textValue2 = null!;

    [Authored]
    internal PlayerNameText? _textName;

    [Authored]
    internal Image? _imageHightLight;

    private UIMapLeaderboard? _leaderboardPanel;
    private RankField? _rankField;
    /// <summary>
    /// The portrait request of the current row, kept so that it can be cancelled. It stays null
    /// when a flag is shown.
    /// </summary>
    private LoadPortraitRequestEmitter? _emitter;
    /// <summary>
    /// Empty for other players, which lets the texts put it in front without a check.
    /// </summary>
    private string _color = "";

    public Toggle Toggle => _toggle;

    public void SetInfo(UIMapLeaderboard? leaderboardPanel, RankField? rankField)
    {
        _leaderboardPanel = leaderboardPanel;
        _rankField = rankField;
    }

    /// <param name="id">Index of the row.</param>
    public void InitChampionshipUI(
        Event? currentEvent,
        RankField rankField,
        int id,
        UIMapLeaderboard leaderboardPanel,
        ToggleGroup group,
        int leaderboardCount,
        bool showLeaguePoints
    )
    {
        bool isLeague = currentEvent is EventRanked;
        InitUI(rankField, id, leaderboardPanel, group, leaderboardCount, isLeague);
        _textValue1.Text = _color + LocalizationTools.FormatPoints(rankField.Value);
        // League points need all three conditions; otherwise the text is emptied, so that a reused
        // row doesn't keep an old value.
        _textValue2.Text =
            isLeague && showLeaguePoints && rankField is RankFieldLeagueCompetition row ? _color + row.GetFormattedDeltaLeaguePoints() : "";
    }

    /// <inheritdoc cref="InitChampionshipUI"/>
    public void InitRaceUI(
        Event? currentEvent,
        RankField rankField,
        int id,
        UIMapLeaderboard leaderboardPanel,
        ToggleGroup group,
        int leaderboardCount
    )
    {
        bool isLeague = currentEvent is EventRanked;
        InitUI(rankField, id, leaderboardPanel, group, leaderboardCount, isLeague);
        // Negative values are raised to 0 before they are formatted as a time.
        _textValue1.Text =
            _color + RankFieldHelpers.FormatTime(MathF.Max(rankField.Value, 0f), useSpacingFirst: false, _textValue1.FontSize);
        // A value of 0 or less means no result and is shown with zero points, whatever the kind of
        // event.
        bool hasResult = rankField.Value > 0f;
        if (!hasResult)
            _textValue2.Text = _color + LocalizationTools.FormatPoints(0f);
        else if (isLeague && !EventHelpers.IsMultiRace(currentEvent!.UniqueID))
            _textValue2.Text = FindLeaguePoints(rankField);
        else if (currentEvent is ESportsEvent)
            _textValue2.Text = "";
        else
            _textValue2.Text = _color + LocalizationTools.FormatPoints(EventBoard.ComputePlayerPoint(id + 1, leaderboardCount));
    }

    public void ShowPlayerInfoPanel()
    {
        if (
            _leaderboardPanel is not { SelectedCell: { } place } panel
            || _rankField is not { } shown
            || PlayerInfoManager.TryGetInstance is not { } players
        )
            return;
        // The selection marker is pointed at this row first, because its transform is then handed
        // to the info panel.
        place.Target = Transform as UiRect;
        players.DisplayPlayerInfoPanel(
            new PlayerInfoParameters(
                PlayerInfoPanelType.Regular,
                shown.Login,
                SocialType.Dunvik,
                place.Transform,
                panel.CurrentEvent,
                panel.CurrentRace,
                CanViewCar: true,
                HideOnOverflow: false
            )
        );
        // The handler removes itself when the panel is hidden, and OnDestroy removes it if the row
        // goes away first.
        players.PlayerInfoPanelHiddenEvent += OnPlayerInfoPanelHidden;
    }

    /// <summary>
    /// Called from InitUI once _color is set, so an override can use the colour, but
    /// _leaderboardPanel and _rankField still hold the previous row's values at that point.
    /// </summary>
    protected virtual void SetupPlayerName(string playerName, bool isLeague)
    {
        if (_textName == null)
            return;
        _textName.SetPlayerName(playerName, isLeague, active: true, LeagueLevel.Count);
        // SetPlayerName escapes tags, so the colour is added afterwards.
        if (_color.Length > 0 && _textName.GetComponent<Label>() is { } label)
            label.Text = _color + label.Text;
    }

    protected override void OnFirstFrame() => _toggle.ValueChanged.AddListener(OnToggle);

    protected override void OnDestroy()
    {
        _leaderboardPanel = null;
        _rankField = null;
        ReleasePortrait();
        if (PlayerInfoManager.TryGetInstance is { } players)
            players.PlayerInfoPanelHiddenEvent -= OnPlayerInfoPanelHidden;
    }

    private void InitUI(RankField rankField, int id, UIMapLeaderboard panel, ToggleGroup group, int count, bool isLeague)
    {
        _toggle.Group = group;
        _color = rankField.IsPlayer ? OwnColor : "";
        SetupPlayerName(
            rankField.IsPlayer ? NicknameManager.Instance.RetrieveOwnName() : SocialHelper.GetCorrectSocialNickname(rankField),
            isLeague
        );
        // Rows without a positive value show no rank. Otherwise index 0 is shown as rank 1.
        _textRank.Text =
            rankField.Value <= 0f ? "" : _color + RankFieldHelpers.GetRankWithTextSize(_textRank, id + 1, emptyIfRankZero: true);
        SetInfo(panel, rankField);
        // The old request is cancelled before a new one starts; otherwise a late picture of the
        // previous player could appear in this row. The image then stays hidden until ShowPortrait
        // receives a sprite.
        ReleasePortrait();
        _imagePlayer.SceneObject.SetActive(false);
        if (_imageHightLight != null)
            _imageHightLight.SceneObject.SetActive(rankField.IsPlayer);
        // Long boards use flags instead of one portrait request per row. With a maximum of 50, a
        // board of 50 still loads portraits and one of 51 shows flags.
        if (panel.DownloadPlayerImageMaxCount < count)
            ShowPortrait(PortraitManager.LoadFlag(rankField.FlagCountryCode));
        else
            _emitter = PortraitManager.LoadPortrait(rankField, ShowPortrait);
    }

    /// <summary>
    /// Only the player's own row gets a text here. The points come from the league board's entry
    /// for the same login, which is why InitUI must have stored the panel already.
    /// </summary>
    private string FindLeaguePoints(RankField row)
    {
        if (!row.IsPlayer || _leaderboardPanel?.Leaderboard?.Parent is not EventBoardLeague league)
            return "";
        if (league.GetEventRankFieldLeagueCompetition(row.Login) is { } found)
            return _color + found.GetFormattedDeltaLeaguePoints();
        Logger.LogError(nameof(UIChampionshipRankField), "Could not find a RankFieldLeagueCompetition for this login.");
        return "";
    }

    /// <summary>
    /// The request can finish after the image is gone, hence the null check.
    /// </summary>
    private void ShowPortrait(Sprite? sprite)
    {
        if (_imagePlayer == null)
            return;
        _imagePlayer.Sprite = sprite;
        _imagePlayer.SceneObject.SetActive(sprite is not null);
    }

    private void ReleasePortrait()
    {
        PortraitManager.CancelPortraitLoad(_emitter);
        _emitter = null;
        if (_imagePlayer == null)
            return;
        PortraitManager.ReleaseSprite(_imagePlayer.Sprite);
        _imagePlayer.Sprite = null;
    }

    /// <summary>
    /// Without a panel, as after SetInfo with null or OnDestroy, toggling does nothing.
    /// </summary>
    private void OnToggle(bool isOn)
    {
        if (_leaderboardPanel is null)
            return;
        if (isOn)
            ShowPlayerInfoPanel();
        else if (PlayerInfoManager.TryGetInstance is { IsPlayerInfoPanelDisplayed: true } players)
            players.HidePlayerInfoPanel();
    }

    private void OnPlayerInfoPanelHidden()
    {
        if (PlayerInfoManager.TryGetInstance is { } players)
            players.PlayerInfoPanelHiddenEvent -= OnPlayerInfoPanelHidden;
        // If this change raises OnToggle, the panel is hidden again only if it is still displayed.
        _toggle.IsOn = false;
    }
}
