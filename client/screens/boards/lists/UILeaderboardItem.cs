/*
 * Shows one ranked player and loads the portrait only when the row is visible. UILeaderboard
 * describes each row with LeaderboardInitParameters, which Init unpacks into the longer overload
 * that subclasses can override. That overload first clears the previous player, then sets name,
 * rank, delta, background and tier. The portrait is requested at once for a visible row, otherwise
 * by OnVisibilityChanged. The rank field, the request's emitter and two flags track the portrait
 * between these calls, and Clear resets them together.
 */
using Social;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A player's row on a leaderboard. Rows are reused while scrolling.</summary>
public class UILeaderboardItem : ScrollRectItem
{
    [Authored]
    internal Label? _rankText;

    /// <summary>A portrait or a flag.</summary>
    [Authored]
    internal Image? _profileImage;

    [Authored]
    internal PlayerNameText? _textPlayerName;

    [Authored]
    internal RankDeltaSwitcher? _rankDeltaSwitcher;

    [Authored]
    internal ItemBackgroundImage? _backgroundImage;

    [Authored]
    internal LeaderboardItemRankImage? _rankImage;

    /// <summary>
    /// Shows the flag of the player's country instead of requesting a portrait.
    /// </summary>
    [Authored]
    internal bool _onlyLoadFlag;

    // The first two lists mark the local player's row, the third shows the tier of each row.
    [Authored]
    internal SceneObject?[] _currentPlayerUIObjects = [];

    [Authored]
    internal Switcher?[] _currentPlayerSwitchers = [];

    [Authored]
    internal MultiSwitcher?[] _tierSwitchers = [];

    private RankField? _currentRankField;
    /// <summary>
    /// Kept so that Clear can cancel a pending request. Stays null when only a flag is loaded.
    /// </summary>
    private LoadPortraitRequestEmitter? _emitter;
    /// <summary>
    /// Together with _portraitLoaded this keeps OnVisibilityChanged from requesting a portrait
    /// again each time the row scrolls into view.
    /// </summary>
    private bool _portraitLoading;
    private bool _portraitLoaded;

    public RankField? CurrentRankField
    {
        get => _currentRankField;
        // Replaces the reference only. Name, rank and portrait change through Init.
        set => _currentRankField = value;
    }

    public PlayerNameText? TextPlayerName => _textPlayerName;
    public Label? RankText => _rankText;

    /// <summary>The content of a row.</summary>
    public class LeaderboardInitParameters(
        int itemIndex,
        string name,
        UiRect? itemTemplate,
        Action<ScrollRectItem>? itemClickedEvent,
        RankField? rankField,
        int rank = -1,
        bool showRankDelta = false,
        bool isNew = true,
        int rankDelta = 0,
        bool showPoints = true,
        int tier = -1
    ) : InitializationParameters(itemIndex, name, itemTemplate, itemClickedEvent)
    {
        /// <summary>
        /// Init reads these values once per call, so a later change shows only after another Init.
        /// </summary>
        public RankField? RankField { get; set; } = rankField;
        public int Rank { get; set; } = rank;
        public bool ShowRankDelta { get; set; } = showRankDelta;
        public bool IsNew { get; set; } = isNew;
        public int RankDelta { get; set; } = rankDelta;
        public bool ShowPoints { get; set; } = showPoints;
        public int Tier { get; set; } = tier;
    }

    public override void Init(InitializationParameters parameters)
    {
        base.Init(parameters);
        if (parameters is LeaderboardInitParameters row)
            Init(row.RankField, row.Rank, row.ShowRankDelta, row.IsNew, row.RankDelta, row.ShowPoints, row.Tier);
    }

    /// <param name="showPoints">Ignored by rows without points.</param>
    public virtual void Init(RankField? rankField, int rank, bool showRankDelta, bool isNew, int rankDelta, bool showPoints, int tier)
    {
        // Comes first because the row may still hold another player, whose pending portrait would
        // otherwise arrive on the new one.
        Clear();
        // A null field leaves the row without a player, and OnVisibilityChanged then loads nothing
        // for it.
        if (rankField is null)
            return;
        bool isPlayer = rankField.IsPlayer;
        _currentRankField = rankField;
        if (_rankText != null)
        {
            // A negative rank, such as the default of -1, means unranked and leaves the text
            // blank. Rank 0 would be shown as a number.
            if (rank < 0)
                _rankText.Text = "";
            else
                _rankText.SetNumber(rank);
        }
        // Hidden until ShowPortrait has a sprite, as Clear has just removed the old one.
        if (_profileImage != null)
            _profileImage.SceneObject.SetActive(false);
        // Rows outside the view skip the request, which saves loading portraits nobody scrolls to.
        if (IsVisible)
            LoadPortrait();
        // The local player's name comes from NicknameManager. Without that manager, the social
        // nickname is used as for other players.
        SetupPlayerName(
            isPlayer && NicknameManager.TryGetInstance is { } names
                ? names.RetrieveOwnName()
                : SocialHelper.GetCorrectSocialNickname(rankField)
        );
        ShowDelta(showRankDelta, isNew, rankDelta);
        // Alternates the background by rank, not by itemIndex: rank 4 counts as even, rank 5 as
        // odd, and so does -1, because -1 % 2 is -1.
        if (_backgroundImage != null)
            _backgroundImage.SetBackground(evenItem: rank % 2 == 0, isPlayer);
        if (_rankImage != null)
            _rankImage.SetupImage(rank);
        foreach (SceneObject? shown in _currentPlayerUIObjects)
            if (shown != null)
                shown.SetActive(isPlayer);
        foreach (Switcher? switcher in _currentPlayerSwitchers)
            if (switcher != null)
                switcher.Switch(isPlayer);
        SetupTierUI(tier);
    }

    protected virtual void SetupPlayerName(string name)
    {
        if (_textPlayerName != null)
            _textPlayerName.SetPlayerName(name, useLeagueStyle: false, active: true, LeagueLevel.Count);
    }

    protected virtual void SetupTierUI(int tier)
    {
        // A negative tier, the default, means that no tier was given, so it must not reach the
        // switchers as an index.
        if (tier < 0)
            return;
        foreach (MultiSwitcher? switcher in _tierSwitchers)
            if (switcher != null)
                switcher.Switch(tier);
    }

    /// <param name="path">Path of a picture that is part of the game. If it's empty, the image is hidden.</param>
    private protected void ShowPicture(string? path, Image? image)
    {
        if (image == null)
            return;
        // The pattern rejects null as well as an empty path, so path! below is reached only with
        // text in it.
        image.Enabled = path is { Length: > 0 };
        if (image.Enabled)
            UIHelpers.LoadImage(path!, image, null, GetType(), PriorityLoad.Low);
    }

    protected override void OnVisibilityChanged(bool visible)
    {
        base.OnVisibilityChanged(visible);
        // Catches up on the portrait that Init left out while the row was out of view. A row
        // without a player, or with a request running or finished, is skipped.
        if (visible && _currentRankField is not null && !_portraitLoaded && !_portraitLoading)
            LoadPortrait();
    }

    protected override void OnDestroy()
    {
        // Cancels the request and releases the sprite while the image is still at hand, before the
        // base class is torn down.
        Clear();
        _currentPlayerUIObjects = [];
        _currentPlayerSwitchers = [];
        _tierSwitchers = [];
        base.OnDestroy();
    }

    /// <summary>Clears the row's player and portrait. Stops loading the portrait if necessary.</summary>
    private void Clear()
    {
        _currentRankField = null;
        PortraitManager.CancelPortraitLoad(_emitter);
        _emitter = null;
        _portraitLoading = false;
        _portraitLoaded = false;
        if (_profileImage == null)
            return;
        // The sprite goes back to PortraitManager before the reference to it is dropped.
        PortraitManager.ReleaseSprite(_profileImage.Sprite);
        _profileImage.Sprite = null;
    }

    private void ShowDelta(bool isShown, bool isNew, int delta)
    {
        if (_rankDeltaSwitcher == null)
            return;
        if (isShown)
            _rankDeltaSwitcher.SetRank(delta, isNew);
        else
            _rankDeltaSwitcher.DisableAll();
        _rankDeltaSwitcher.SceneObject.SetActive(isShown);
    }

    private void LoadPortrait()
    {
        if (_profileImage == null)
            return;
        _profileImage.SceneObject.SetActive(false);
        // Set before the request because ShowPortrait resets it, and for a flag that happens
        // within this very call.
        _portraitLoading = true;
        if (_onlyLoadFlag)
            ShowPortrait(PortraitManager.LoadFlag(_currentRankField!.FlagCountryCode));
        else
            _emitter = PortraitManager.LoadPortrait(_currentRankField!, ShowPortrait);
    }

    /// <summary>Shows a portrait. May be called twice: with a flag first, and with the portrait later.</summary>
    private void ShowPortrait(Sprite? portrait)
    {
        _portraitLoading = false;
        // Already true after a preliminary flag, so scrolling the row out and back in doesn't
        // start a second request while the portrait is on its way.
        _portraitLoaded = true;
        _profileImage!.Sprite = portrait;
        _profileImage.SceneObject.SetActive(true);
    }
}
