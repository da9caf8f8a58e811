/*
 * Draws one race of an event as a calendar tile and opens the race's menu when it is pressed. Init
 * stores the ids, looks the race and event up in the catalog, clears the previous pictures,
 * requests new ones and finally asks for the event's leaderboard. Sprites and ranks arrive later
 * through callbacks, so the tile is complete only some time after Init returns. The opened menu is
 * kept in _menu together with two event subscriptions, which OnChooseRaceMenuHidden takes back
 * when the menu hides or the tile is destroyed.
 */
using Map;
using Network;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

/// <summary>A race in the calendar of an event, with the player's rank. Pressing it opens the race's menu.</summary>
public sealed partial class EventRaceUITile : TimedTile
{
    /// <summary>
    /// Gets the name of the track the race is driven on, which is looked up through the race's
    /// TrackUID.
    /// </summary>
    [Authored]
    internal Label? _raceNameText;

    /// <summary>One icon for each <see cref="TimedTile.TimeState"/>.</summary>
    [Authored]
    internal Image?[] _raceIcons = new Image?[(int)TimeState.Count];

    [Authored]
    internal Image? _raceModeIcon;

    /// <summary>
    /// Filled by OnEventBoardReceived as long as the race isn't finished; otherwise it stays reset.
    /// </summary>
    [Authored]
    internal PlayerInfos? _activePlayerInfos;

    /// <summary>
    /// Takes the place of the active panel once IsFinished is true. Only one of the two is filled
    /// for each response.
    /// </summary>
    [Authored]
    internal PlayerInfos? _finishedPlayerInfos;

    [Authored]
    internal EventColorDatabase? _eventColorDatabase;

    /// <summary>
    /// Coloured only while the race is active. In other states Init leaves the colour as it is.
    /// </summary>
    [Authored]
    internal Image? _tileLining;

    /// <summary>Whether to show how the player's rank has changed since their last visit.</summary>
    [Authored]
    internal bool _showDeltaRank;

    [Authored]
    internal VehicleClassImageDatabase? _backgroundImageDatabase;

    [Authored]
    internal Image? _backgroundImage;

    [Authored]
    internal ChampionshipDiapoNames? _championshipDiapoNames;

    [Authored]
    internal Image? _diapoBackground;

    [Authored]
    internal Image? _diapoBlazon;

    [Authored]
    internal Image? _diapoCars;

    [Authored]
    internal Image? _roadTypeImage;

    /// <summary>One for each kind of road.</summary>
    [Authored]
    internal Sprite?[] _roadTypeSprites = new Sprite?[Enum.GetValues<RoadType>().Length];

    /// <summary>
    /// Each layer has its own loader, because a loader is told to unload without being given an
    /// image or a name.
    /// </summary>
    private readonly ChampionshipDiapoLoader _diapoBackgroundLoader = new();
    private readonly ChampionshipDiapoLoader _diapoBlazonLoader = new();
    private readonly ChampionshipDiapoLoader _diapoCarsLoader = new();
    private int _eventId;
    private int _raceId;
    /// <summary>
    /// Remembers which path was requested, because UnloadImages has to release the sprite under the
    /// same path.
    /// </summary>
    private string _backgroundPath = "";
    private UIChooseRaceMenu? _menu;

    private static MapElementCatalog? Catalog => MapElementCatalog.Current;

    public override void Init(TileParameters tileParameters)
    {
        // The calendar passes parameters as the base type. Those made for a race lead to the
        // overload with ids and dates, all others to the inherited behaviour.
        if (tileParameters is EventRaceTileParameters race)
            Init(race.TileStart, race.TileLength, race.StartDate, race.EndDate, race.RaceId, race.EventId, race.IsRegistered);
        else
            base.Init(tileParameters);
    }

    // Dates are in UTC.
    public void Init(float tileStart, float tileLength, DateTime startDate, DateTime endDate, int raceId, int eventId, bool isRegistered)
    {
        // The base gets the dates before CurrentTimeState and HasBegun are read further down.
        Init(tileStart, tileLength, startDate, endDate);
        _raceId = raceId;
        _eventId = eventId;
        MapRace? race = Catalog?.FindMapElementRace(raceId);
        Event? contest = Catalog?.FindMapElementEvent(eventId);
        // A race can only have been found if the catalog exists, which is why Catalog is not
        // tested again here. A track that is missing or of another type becomes null, and
        // ShowImages then skips the road picture.
        Element? track = race is not null && Catalog!.ContainsTrack(race.TrackUID) ? Catalog.FindTrack(race.TrackUID) as Element : null;
        if (_raceNameText != null && race is not null)
            _raceNameText.Text = Catalog!.FindTrack(race.TrackUID)?.Name ?? "";
        if (CurrentTimeState == TimeState.Active && _tileLining != null && contest is not null && _eventColorDatabase is { } colors)
            _tileLining.Color = colors.GetColorForRace(contest);
        // Has to come before ShowImages. It empties the race icons and the road picture, and would
        // otherwise wipe what ShowImages has just assigned.
        UnloadImages();
        ShowImages(contest, race, track as TrackElement);
        InitializePlayerInfos(eventId, isRegistered);
    }

    /// <summary>Bound to the tile.</summary>
    public void OnTileClicked()
    {
        // If no menu could be opened, the method ends without subscribing to anything.
        _menu = UIMapHelper.ShowChooseRaceMenu(_eventId, _raceId, ownerContext: null);
        if (_menu is not { } menu)
            return;
        menu.MenuHiddenEvent += OnChooseRaceMenuHidden;
        if (GameManager.Instance.GetGameContext<IErrorGameContext>() is { } errors)
            errors.OnMultiplayerLogout += OnMultiplayerLogout;
    }

    /// <summary>
    /// Runs when the menu reports that it is hidden, and also from OnDestroy. Removing a handler
    /// that was never added has no effect in C#, so it may run without an open menu.
    /// </summary>
    public void OnChooseRaceMenuHidden()
    {
        if (_menu != null)
            _menu.MenuHiddenEvent -= OnChooseRaceMenuHidden;
        // Uses TryGetInstance, unlike OnTileClicked, so that a missing manager is tolerated when
        // the tile is being destroyed.
        if (GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>() is { } errors)
            errors.OnMultiplayerLogout -= OnMultiplayerLogout;
        _menu = null;
    }

    /// <summary>Closes the menu: races against other players require a login.</summary>
    public void OnMultiplayerLogout()
    {
        _menu?.Hide();
        _menu = null;
        MenuContext.MenuContextManager.RemoveAllContextType(typeof(MenuContextRace));
    }

    /// <summary>
    /// Besides the sprites, the subscriptions must go even if the menu is still open. Otherwise the
    /// menu and the game context would keep a reference to the destroyed tile and call it.
    /// </summary>
    protected override void OnDestroy()
    {
        base.OnDestroy();
        UnloadImages();
        OnChooseRaceMenuHidden();
    }

    /// <summary>
    /// Fills each picture whose image is assigned and whose data was found. Any argument may be
    /// null, and the pictures that depend on it are then left out.
    /// </summary>
    private void ShowImages(Event? contest, MapRace? race, TrackElement? track)
    {
        DaridIconParameters.MapDaridIconParameters? sprites = UIMapHelper.TryGetInstance?.DaridIconParameters;
        DaridIconParameters.RaceInfos? infos = contest is null ? null : sprites?.GetRaceInfos(contest);
        TimeState state = CurrentTimeState;
        // The array can be given another length when it is authored. In that case no icon is
        // touched, because the state could be an index outside it.
        if (_raceIcons.Length == (int)TimeState.Count)
        {
            foreach (Image? icon in _raceIcons)
                icon?.SceneObject.SetActive(false);
            if (_raceIcons[(int)state] is { } shown && shown != null)
            {
                // Only an active race gets the normal sprite. Every other state shares the locked
                // one, so those states differ by which icon object is switched on.
                shown.Sprite = state == TimeState.Active ? infos?.SpriteNormal : infos?.SpriteLocked;
                shown.SceneObject.SetActive(true);
            }
        }
        if (_raceModeIcon != null && race is not null && sprites?.GetRaceGameModeInfos(race) is { } mode)
            _raceModeIcon.Sprite = mode.SpriteNormal;
        if (_backgroundImage != null)
        {
            // Stays hidden until OnImageBackgroundLoaded has a sprite to show. An event without
            // vehicle subclasses therefore has no background.
            _backgroundImage.SceneObject.SetActive(false);
            // The first subclass alone decides the picture, even if the event allows several.
            if (contest is { VehicleSubClasses: { Count: > 0 } cars } && _backgroundImageDatabase is { } grounds)
                LoadBackground(grounds.GetSubClassImageBundlePath(cars.GetByte(0)));
        }
        if (contest is not null && _championshipDiapoNames is { } names)
        {
            if (_diapoBackground != null)
                _diapoBackgroundLoader.BeginLoadDiapoSprite(_diapoBackground, names.GetBackgroundSpriteName(contest.DiapoBackground));
            if (_diapoBlazon != null)
                _diapoBlazonLoader.BeginLoadDiapoSprite(_diapoBlazon, names.GetBlazonSpriteName(contest.DiapoBlazon));
            if (_diapoCars != null)
                _diapoCarsLoader.BeginLoadDiapoSprite(_diapoCars, names.GetCarSpriteName(contest.DiapoCars));
        }
        if (track is null || _roadTypeImage == null)
            return;
        // The enum value is the index. A value outside the array, such as 3 with three sprites,
        // yields null, and the next line then hides the image.
        _roadTypeImage.Sprite = _roadTypeSprites.ElementAtOrDefault((int)track.RoadType);
        _roadTypeImage.SceneObject.SetActive(_roadTypeImage.Sprite is not null);
    }

    private void LoadBackground(string path)
    {
        // Stored before the request, so that UnloadImages can release the path even while the
        // sprite is still loading.
        _backgroundPath = path;
        if (path.Length > 0)
            SpriteLoaderHelper.LoadAsyncSprite(path, OnImageBackgroundLoaded);
    }

    /// <summary>
    /// The image is tested again because the sprite arrives later, when the image may no longer be
    /// there.
    /// </summary>
    private void OnImageBackgroundLoaded(Sprite sprite)
    {
        if (_backgroundImage == null)
            return;
        _backgroundImage.Sprite = sprite;
        _backgroundImage.SceneObject.SetActive(true);
    }

    /// <summary>
    /// Runs before each refill and when the tile is destroyed. Images are emptied before the
    /// background is released, so none still points to a released sprite.
    /// </summary>
    private void UnloadImages()
    {
        ReadOnlySpan<ChampionshipDiapoLoader> loaders = [_diapoBackgroundLoader, _diapoBlazonLoader, _diapoCarsLoader];
        foreach (ChampionshipDiapoLoader loader in loaders)
            loader.UnloadDiapoSprite();
        ReadOnlySpan<Image?> images = [.. _raceIcons, _backgroundImage, _roadTypeImage];
        foreach (Image? image in images)
            if (image != null)
                image.Sprite = null;
        if (_backgroundPath.Length > 0)
            SpriteLoaderHelper.ReleaseSprite(_backgroundPath, callback: OnImageBackgroundLoaded);
        // Forgetting the path keeps a second call, for instance OnDestroy after Init, from
        // releasing the same sprite twice.
        _backgroundPath = "";
    }

    /// <summary>
    /// Both panels are reset first, so nothing from an earlier race remains while the request is
    /// running. They stay that way if the race hasn't begun or the player isn't registered.
    /// </summary>
    private void InitializePlayerInfos(int eventId, bool isRegistered)
    {
        _activePlayerInfos?.Reset();
        _finishedPlayerInfos?.Reset();
        if (HasBegun && isRegistered)
        {
            LeaderBoardManager.TryGetInstance?.GetEventBoardAsync(
                eventId,
                $"{GameManager.DunvikGameModes.TimeAttack}",
                new IBoardAsyncCallback(OnEventBoardReceived, null, null),
                LeaderBoardManager.GetEventBoardTypeFromEvent(eventId)
            );
        }
    }

    /// <summary>
    /// The response covers the whole event, and the board of this tile's race is picked out by
    /// _raceId. A failed request or a missing race board leaves the panels reset.
    /// </summary>
    private void OnEventBoardReceived(bool isSuccess, IBoard? board, IBoardAsyncCallback? nested, object? customData)
    {
        if (!isSuccess || (board as EventBoard)?.GetRaceLeaderBoard(_raceId) is not { } race)
            return;
        if (QuorPlayerProgressionHelper.GetProfile() is null)
        {
            Logger.LogError(nameof(EventRaceUITile), "Player profile cast failed");
            return;
        }
        // The player's own row supplies the result to display. Without it no panel is filled and
        // no board is stored for the next comparison.
        if (race.RankFields.Find(static row => row.IsPlayer) is not { } own)
            return;
        // Includes the object's name, so tiles with different names remember their ranks
        // separately. An object named "Tile" with race 12 gives "Tile12".
        string key = $"{SceneObject.Name}{_raceId}";
        // Zero means that no earlier rank is known. A change from rank 8 to rank 5 passes true and
        // 3 to the panel, a drop from 5 to 8 passes true and -3, and an unknown rank passes false
        // and 0.
        int previous = 0;
        // Must be read before the new board is stored under the same key below, or the rank would
        // be compared with itself.
        if (_showDeltaRank)
            previous = LeaderboardContainer.Instance.RaceBoardDictionary?.GetValueOrDefault(key)?.PlayerRank ?? 0;
        (IsFinished ? _finishedPlayerInfos : _activePlayerInfos)?.SetupInfos(
            race.PlayerRank,
            own.Value,
            previous > 0,
            previous > 0 ? previous - race.PlayerRank : 0
        );
        // Store a copy, because the original keeps changing.
        if (_showDeltaRank)
            LeaderboardContainer.Instance.AddRaceBoard((LeaderBoardRace)race.Clone(), key);
    }

    /// <summary>
    /// Carries the arguments of Init through the calendar. The ids come before the dates here but
    /// after them in Init, and both ids are integers, so a mix-up would still compile.
    /// </summary>
    public sealed class EventRaceTileParameters(
        float tileStart,
        float tileLength,
        int raceId,
        int eventId,
        DateTime startDate,
        DateTime endDate,
        bool isRegistered
    ) : TileParameters(tileStart, tileLength)
    {
        public int RaceId { get; set; } = raceId;
        public int EventId { get; set; } = eventId;
        public DateTime StartDate { get; set; } = startDate;
        public DateTime EndDate { get; set; } = endDate;
        public bool IsRegistered { get; set; } = isRegistered;
    }
}
