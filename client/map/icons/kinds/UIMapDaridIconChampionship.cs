using Map;
using NewContent;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>The icon of a championship on the world map. Icons of completed and locked single-player championships are smaller.</summary>
public partial class UIMapDaridIconChampionship : UIMapDaridIcon
{
    [Authored]
    internal Label? _textCarName;

    [Authored]
    internal Label? _textStarComment;

    /// <summary>Shows the stars that the player has won. For a locked championship, shows the stars that the player needs.</summary>
    [Authored]
    internal SceneObject? _panelStars;

    [Authored]
    internal Image _imageButtonNormal = null!;

    [Authored]
    internal Image _imageButtonComplete = null!;

    [Authored]
    internal Label? _textBottom;

    /// <summary>Visible while the icon's info panel is collapsed.</summary>
    [Authored]
    internal CanvasGroup? _closeFadeGroup;

    /// <summary>Hides part of the icon of a completed or locked championship until the panel expands.</summary>
    [Authored]
    internal CanvasGroupFader? _soloCompleteFader;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _closeFadeGroupFadeDuration = 0.4f;

    [Authored]
    internal CanvasGroupFader? _animPreview;

    // Spacers beside the class icon.
    [Authored]
    internal SceneObject? _textOffset1;

    [Authored]
    internal SceneObject? _textOffset2;

    [Authored]
    internal UIMapDaridIconGlow? _glowPanel;

    [Authored]
    internal List<SceneObject> _panelOffRoadList = [];

    [Authored]
    internal NewContentNode? _newContent;

    /// <summary>Background of the name. Its colour shows whether the championship is locked, open or the next one to win.</summary>
    [Authored]
    internal Image? _plate;

    [Authored]
    internal Color _nextPlateColor;

    [Authored]
    internal Color _openPlateColor;

    [Authored]
    internal Color _lockedPlateColor;

    private float _smallerScale = 1f;
    private bool _useCompleteFader;

    public UIMapDaridIconGlow? GlowPanel
    {
        get => _glowPanel.Alive;
        set => _glowPanel = value;
    }

    private protected DaridIconParameters.MapDaridIconParameters? Sprites => UIMapHelper.TryGetInstance?.DaridIconParameters;
    private DaridIconParameters.ChampInfos? ChampInfos => MapInfo?.UsedEvent is { } contest ? Sprites?.GetChampInfos(contest) : null;

    public override void Initialize(MapInfo mapInfo, global::Map.Map? map)
    {
        base.Initialize(mapInfo, map);
        if (mapInfo.Type == MapInfo.MapInfoType.Championship)
        {
            _smallerScale = mapInfo.IsPvP ? 1f : (Menu as UIMapDaridIconMenu)?.GetSmallerChampionshipScale() ?? 1f;
            UpdateTexts();
            UpdateSprites();
        }
        if (_newContent == null || NewContentManager.TryGetInstance is not { } news)
            return;
        news.UnregisterNode(_newContent);
        _newContent.Data = news.RegisterNewNode(_newContent);
    }

    /// <summary>
    /// Opens the championship. A second press closes it. With keys or a gamepad, a second press moves the camera to the first unlocked race instead.
    /// Doesn't collect the championship's reward, because <see cref="DeviceHelper.IsTouchMainController"/> always returns true. The reward has its
    /// own icon.
    /// </summary>
    public override void ButtonPressed()
    {
        if (MapInfo is not { } place || !TryClickOnIcon())
            return;
        if (place.RewardIcon?.DaridIcon is { } reward && !DeviceHelper.IsTouchMainController())
        {
            UpdateLastSelectedMapInfo();
            reward.ButtonPressed();
            if (reward is UIMapDaridIconRewards { Used: true })
                return;
        }
        if (place.Childrens is not { Count: > 0 })
            return;
        UpdateLastSelectedMapInfo();
        MenuContextManager contexts = MenuContext.MenuContextManager;
        if (contexts.GetContextByType(typeof(MenuContextChampionship)) is MenuContextChampionship open)
        {
            if (!open.TryContinue())
                contexts.PopCurrentContext(ignoreModal: false);
        }
        else
        {
            contexts.PushContext(
                new MenuContextChampionship(place, moveCamera: true, place.Map!.ChampionshipMenu, GetContextOfSelectable())
            );
        }
    }

    /// <summary>Updates the images. Complete takes precedence over locked.</summary>
    public override void UpdateSprites()
    {
        if (MapInfo is not { } place || ChampInfos is null)
            return;
        bool isOffRoad = place.UsedEvent!.RoadType == RoadType.OffRoad;
        foreach (SceneObject sign in _panelOffRoadList)
            sign.SetActive(isOffRoad);
        if (place.IsComplete)
            SetButtonComplete();
        else if (place.IsLocked)
            SetButtonLocked();
        else
            SetButtonNormal(place.IsValidated);
        EnableGlow(place.HaveGlow);
    }

    public override void UpdateTexts()
    {
        if (MapInfo is not { UsedEvent: { } contest } place)
            return;
        if (Text is { } title)
            title.Text = place.IconName;
        TextRank?.SceneObject.SetActive(false);
        int suggested = (contest as ChampionshipSolo)?.SuggestedIP ?? 0;
        int ip = place.UsedRace is { } race ? EventHelpers.GetSuggestedIP(race) : suggested;
        if (Text2 is { } strength)
        {
            // For timed events, OnUpdateEverySecond writes the remaining time to this label.
            strength.SceneObject.SetActive(ip >= 1 || contest.AsTimeEvent() is not null);
            strength.Text =
                ip < 1
                    ? ""
                    : FormatSuggestedIndex(
                        ActorHelper.RetrieveBlazonClassTextIcon((contest as ChampionshipSolo)?.GetEventClass() ?? Class.A),
                        $"{suggested}"
                    );
        }
        if (place.CarDesc is { } car && _textCarName != null)
        {
            _textCarName.SceneObject.SetActive(true);
            _textCarName.Text = car.Name;
        }
        if (_textStarComment != null)
        {
            bool hasComment = !string.IsNullOrWhiteSpace(place.IconComment);
            _textStarComment.SceneObject.SetActive(hasComment);
            if (hasComment)
                _textStarComment.Text = place.IconComment;
            if (_panelStars != null)
                _panelStars.SetActive(hasComment);
        }
        if (contest.VehicleClasses.Count == 0)
            return;
        if (_textOffset1 != null)
            _textOffset1.SetActive(true);
        if (_textOffset2 != null)
            _textOffset2.SetActive(true);
    }

    public override void OnUpdateEverySecond()
    {
        if (MapInfo is not { } place || place.UsedEvent?.AsTimeEvent() is not { } timed)
            return;
        MapUtils.GetTimeEventAvailableInfos(
            ZorvikTime.UtcNow,
            place,
            timed,
            out string text,
            out string date,
            out bool updateUI,
            out bool isLocked
        );
        if (updateUI)
        {
            Write(Text2, text);
            Write(_textBottom.Alive, date);
        }
        if (isLocked == place.IsLocked || !place.IsZoneDiscovered)
            return;
        place.SetLocked(isLocked, LockChildrens: true);
        UpdateSprites();
    }

    public void EnableGlow(bool enable)
    {
        if (MapInfo is not { } place)
            return;
        place.HaveGlow = enable;
        if (_plate != null)
        {
            _plate.Color =
                enable ? _nextPlateColor
                : place.IsLocked ? _lockedPlateColor
                : _openPlateColor;
        }
        if (GlowPanel is not { } glow)
            return;
        glow.SceneObject.SetActive(enable);
        if (!enable)
        {
            glow.ImageFader.ForceFadeOut();
            return;
        }
        glow.ImageFader.ForceFadeIn();
        glow.ApplyColor((Menu as UIMapDaridIconMenu)?.GetChampionshipSoloColor(place.UsedEvent as ChampionshipSolo) ?? Color.White);
    }

    /// <summary>Formats the recommended performance index. Without a class icon, a text explains the number.</summary>
    private static string FormatSuggestedIndex(string sign, string suggested) =>
        sign.Length > 0
            ? $"{sign} {suggested}"
            : LocalizationTools.GetText("CHAMPIONSHIP_SUGGESTED").Replace("%%suggestedPI%%", suggested, StringComparison.Ordinal);

    private protected static void Write(Label? label, string text)
    {
        if (label is not null && label.Text != text)
            label.Text = text;
    }
}
