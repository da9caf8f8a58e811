using Map;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>The shortcut to the next daily event. It shows the same state as the event's icon on the map.</summary>
public sealed class UIMapShortCutFlashEvent : Component
{
    [Authored]
    internal Button _button = null!;

    // Images on the button, for events that are open, locked or on cooldown.
    [Authored]
    internal Image _imageGameMode = null!;

    [Authored]
    internal Image _imageLocked = null!;

    [Authored]
    internal Image _imageWait = null!;

    [Authored]
    internal Label _textCooldown = null!;

    private global::Map.Map? _map;
    private UIMapDaridIconFlashEvent? _flashEvenIcon;

    /// <summary>Returns the daily event, or null until there is one with a race.</summary>
    public DailyEventSolo? GetMapElementFlashEvent() =>
        _flashEvenIcon is { MapInfo: { UsedRace: not null } place } icon && icon != null ? place.UsedEvent as DailyEventSolo : null;

    public DaridIconParameters.DailySoloInfos? GetDailySoloInfos() =>
        GetMapElementFlashEvent() is null ? null : GetParameters()?.DailySpriteInfos;

    /// <summary>Follows the icon of a new daily event. Other icons are logged and ignored.</summary>
    public void OnNewFlashEvent(MapInfo? mapInfo)
    {
        Follow(false);
        if (mapInfo == null || mapInfo.DaridIcon is not { } shown || shown == null)
            Logger.LogError(nameof(UIMapShortCutFlashEvent), "mapInfo of icon null null");
        else if (shown is not UIMapDaridIconFlashEvent icon)
            Logger.LogError(nameof(UIMapShortCutFlashEvent), "icon not flash event");
        else
        {
            _flashEvenIcon = icon;
            Follow(true);
            OnSpriteUpdated(icon.CurrentSpriteState);
            icon.UpdateTexts();
        }
    }

    public void OnSpriteUpdated(UIMapDaridIconFlashEvent.SpriteState spriteState)
    {
        ReadOnlySpan<Component> parts = [_imageGameMode, _imageLocked, _imageWait, _textCooldown];
        foreach (Component part in parts)
            part.SceneObject.SetActive(false);
        switch (spriteState)
        {
            case UIMapDaridIconFlashEvent.SpriteState.Default:
                SetButtonRarity();
                SetGameModeSprite();
                _textCooldown.SceneObject.SetActive(true);
                break;
            case UIMapDaridIconFlashEvent.SpriteState.Locked:
                SetButtonLocked();
                _imageLocked.SceneObject.SetActive(true);
                _textCooldown.SceneObject.SetActive(true);
                break;
            case UIMapDaridIconFlashEvent.SpriteState.Unrevealed or UIMapDaridIconFlashEvent.SpriteState.Revealing:
                SetButtonUnreavealed();
                break;
            case UIMapDaridIconFlashEvent.SpriteState.Cooldown:
                SetButtonRarity();
                _imageWait.SceneObject.SetActive(true);
                _textCooldown.SceneObject.SetActive(true);
                break;
        }
    }

    public void OnButtonTextUpdated(string text)
    {
        if (_flashEvenIcon != null && _textCooldown.Text != text)
            _textCooldown.Text = text;
        // The player may have won the event in the meantime.
        ShowNextEvent();
    }

    public void SetButtonRarity()
    {
        if (GetMapElementFlashEvent() is { } today && GetParameters()?.GetDailyEventSoloInfos(today) is { } rarity)
            Show(rarity.SpriteShortcut, rarity.SpriteShortcutPressed);
    }

    public void SetGameModeSprite()
    {
        if (GetMapElementFlashEvent() is not { } today)
            return;
        _imageGameMode.SceneObject.SetActive(true);
        if (GetParameters()?.GetRaceGameModeInfos(today.RaceMode) is { } mode)
            _imageGameMode.Sprite = mode.SpriteMiniNormal;
    }

    public void SetButtonLocked()
    {
        if (GetDailySoloInfos() is { } daily)
            Show(daily.ShortcutLocked, daily.ShortcutLockedPressed);
    }

    public void SetButtonUnreavealed()
    {
        if (GetDailySoloInfos() is { } daily)
            Show(daily.ShortcutUnrevealed, daily.ShortcutUnrevealedPressed);
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        if (game.CurrentGameMode is { CurrentState: IGameMode.State.Active } running)
            OnGameModeStarted(running);
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        Follow(false);
        if (_map is { } map)
            map.FlashEventAdded -= OnFlashEventAdded;
        _map = null;
        _flashEvenIcon = null;
    }

    private static DaridIconParameters.MapDaridIconParameters? GetParameters() => UIMapHelper.TryGetInstance?.DaridIconParameters;

    /// <summary>Shows today's event each time the map opens, because the map then recreates its places.</summary>
    private void OnGameModeStarted(IGameMode gameMode)
    {
        if (gameMode is not global::Map.Map map)
            return;
        _map = map;
        map.FlashEventAdded += OnFlashEventAdded;
        ShowNextEvent();
    }

    private void OnFlashEventAdded(MapInfo added) => ShowNextEvent();

    private void ShowNextEvent()
    {
        if (_map?.FindNextDailyEvent() is { DaridIcon: { } icon } next && icon != null && !ReferenceEquals(icon, _flashEvenIcon))
            OnNewFlashEvent(next);
    }

    private void Follow(bool follows)
    {
        if (_flashEvenIcon is not { } icon)
            return;
        icon.SpriteUpdated -= OnSpriteUpdated;
        icon.ButtonTextUpdated -= OnButtonTextUpdated;
        if (!follows)
            return;
        icon.SpriteUpdated += OnSpriteUpdated;
        icon.ButtonTextUpdated += OnButtonTextUpdated;
    }

    private void Show(Sprite? normal, Sprite? pressed)
    {
        _button.Sprites = new StateSprites { Pressed = pressed };
        if (_button.TargetGraphic is Image face)
            face.Sprite = normal;
    }
}
