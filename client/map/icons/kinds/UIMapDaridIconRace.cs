using Map;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>A race of a championship, with the stars that the player has won.</summary>
public sealed class UIMapDaridIconRace : UIMapDaridIcon
{
    [Authored]
    internal MultiPointRepartition? _stars;

    [Authored]
    internal Image? _imageGameModeNormal;

    [Authored]
    internal Image? _imageGameModePressed;

    [Authored]
    internal SceneObject? _imageLock;

    [Authored]
    internal SceneObject? _panelInfos;

    [Authored]
    internal List<SceneObject> _panelOffRoadList = [];

    [Authored]
    internal UiRect? _scalableButtonTransform;

    [Authored]
    internal UiRect? _scalableStreamingTransform;

    /// <summary>Shown for circuits that are loaded while driving.</summary>
    [Authored]
    internal SceneObject? _streamingImages;

    [Authored]
    internal float _streamingScale = 1.2f;

    public MultiPointRepartition? Stars => _stars.Alive;
    public Image? ImageGameModeNormal => _imageGameModeNormal.Alive;
    public Image? ImageGameModePressed => _imageGameModePressed.Alive;
    public SceneObject? ImageLock => _imageLock.Alive;
    public SceneObject? PanelInfos => _panelInfos.Alive;

    public override void Initialize(MapInfo mapInfo, global::Map.Map? map)
    {
        base.Initialize(mapInfo, map);
        // The icon is reused and may still show the rank of another race.
        if (TextRank is { } rank)
            rank.Text = "";
        UpdateSprites();
        UpdateTexts();
    }

    public override UiRect? GetButtonSclableRectTransform() => _scalableButtonTransform.Alive ?? base.GetButtonSclableRectTransform();

    /// <summary>Opens the race's menu, or closes it if it is open.</summary>
    public override void ButtonPressed()
    {
        if (MapInfo is not { } place || !TryClickOnIcon())
            return;
        UpdateLastSelectedMapInfo();
        MenuContextManager contexts = MenuContext.MenuContextManager;
        if (contexts.FindContext(typeof(MenuContextRace)) is { } open)
        {
            contexts.PopToContext(open, ignoreModal: false);
            contexts.PopCurrentContext(ignoreModal: false);
        }
        else
        {
            contexts.PushContext(
                new MenuContextRace(place, place.Map!.ChooseRaceMenu, travelCam: true, openLeagueAtRemove: false, GetContextOfSelectable())
            );
        }
    }

    public override void UpdateSprites()
    {
        if (
            MapInfo is not { UsedEvent: { } contest, UsedRace: { } race } place
            || UIMapHelper.TryGetInstance?.DaridIconParameters is not { } sprites
            || sprites.GetRaceInfos(contest) is not { } infos
        )
            return;
        if (!place.IsPvP && place.IsLocked && Rect2?.GetComponent<Image>() is { } second)
            second.Color = second.Color with { A = place.Map?.MapParameters.RaceSoloMicroAlpha ?? 1f };
        // The icon may have belonged to another race before.
        ShowStars(place, hasStars: !place.IsPvP && !place.IsLocked && contest is not Tuto);
        bool isOffRoad = race.GetRoadType() == RoadType.OffRoad;
        foreach (SceneObject sign in _panelOffRoadList)
            sign.SetActive(isOffRoad);
        PanelInfos?.SetActive(true);
        if (ButtonNormal?.Image is { } button)
            button.Sprite = place.IsLocked ? infos.SpriteLocked : infos.SpriteNormal;
        ImageLock?.SetActive(place.IsLocked);
        if (!place.IsPvP)
            AnimatorDelayer?.SetTrigger(place.IsLocked ? "Locked" : "Unlocked");
        DaridIconParameters.GameModeSpriteInfos? mode = sprites.GetRaceGameModeInfos(race);
        if (ImageGameModeNormal is { } normal)
            normal.Sprite = mode?.SpriteNormal;
        if (ImageGameModePressed is { } pressed)
            pressed.Sprite = mode?.SpritePressed;
        if (_scalableStreamingTransform.Alive is not { } scaled || _streamingImages.Alive is not { } marker)
            return;
        bool isStreamed = MapBuilder.GetTrack(race.TrackUID)?.IsStreaming() == true;
        float scale = isStreamed ? _streamingScale : 1f;
        scaled.LocalScale = new Vector3(scale, scale, scale);
        marker.SetActive(isStreamed);
    }

    public override void UpdateTexts()
    {
        if (MapInfo is not { } place)
            return;
        if (Text is { } title)
            title.Text = place.IconName;
        if (place.IsPvP && TextRank is { } rank)
            rank.Text = "";
    }

    private void ShowStars(MapInfo place, bool hasStars)
    {
        if (Stars is not { } stars)
            return;
        stars.SceneObject.SetActive(hasStars);
        if (hasStars)
            stars.SetRepartition(place.Stars, QuorPlayerProgressionHelper.MAX_STARS_PER_RACE);
    }
}
