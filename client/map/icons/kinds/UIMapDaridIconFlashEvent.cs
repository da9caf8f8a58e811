using Map;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>The icon of a daily event. The player must first reveal the event. After an attempt, the event is on cooldown.</summary>
public sealed partial class UIMapDaridIconFlashEvent : UIMapDaridIconChampionship
{
    public enum SpriteState
    {
        Default = 0,
        Locked = 1,
        Unrevealed = 2,
        Revealing = 3,
        Cooldown = 4,
    }

    private const string Unknown = "???\n???";
    private const string Duration = "%%duration%%";

    [Authored]
    internal Image _icon = null!;

    [Authored]
    internal Image? _iconOutScreen;

    [Authored]
    internal FlashEventIcons _iconSprites = new();

    [Authored]
    internal LocalizedString _cooldownText = new();

    [Authored]
    internal LocalizedString _lockedText = new();

    [Authored]
    internal LocalizedString _availableText = new();

    [Authored]
    internal LocalizedString _wonText = new();

    private bool _isRevealed;
    private SpriteState _spriteState = SpriteState.Unrevealed;
    private Listeners<Action<SpriteState>> _spriteUpdatedEvent;
    private Listeners<Action<string>> _buttonTextUpdatedEvent;

    public event Action<SpriteState> SpriteUpdated
    {
        add => _spriteUpdatedEvent.Add(value);
        remove => _spriteUpdatedEvent.Remove(value);
    }

    public event Action<string> ButtonTextUpdated
    {
        add => _buttonTextUpdatedEvent.Add(value);
        remove => _buttonTextUpdatedEvent.Remove(value);
    }

    public bool IsRevealed => _isRevealed;
    public bool AutoRevealingEnabled { get; private set; } = true;
    public SpriteState CurrentSpriteState => _spriteState;
    public bool IsLocked => MapInfo is { IsLocked: true } || Event?.StartDate > ZorvikTime.UtcNow;

    private DailyEvent? Event => MapInfo?.UsedEvent as DailyEvent;
    private DaridIconParameters.DailySoloSpriteInfos? RaritySprites =>
        Event is DailyEventSolo solo ? Sprites?.GetDailyEventSoloInfos(solo) : null;

    /// <summary>Seconds until the next free attempt. Negative if the free attempt is available, and 0 after a win.</summary>
    private double CooldownLeft => Event is { Complete: false } daily ? (daily.EndCoolDown - ZorvikTime.UtcNow).TotalSeconds : 0d;

    public void SetAutoRevealing(bool enable) => AutoRevealingEnabled = enable;

    public override void Initialize(MapInfo mapInfo, global::Map.Map? map)
    {
        base.Initialize(mapInfo, map);
        CheckReveal();
        UpdateSprites();
    }

    public void CheckReveal()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is { } player && Event is { } daily)
            _isRevealed = player.FlashEventsProfile.IsRevealed(daily.UniqueID);
    }

    /// <summary>
    /// Reveals the event, or opens its page if the event is already revealed. The page doesn't open by itself after the reveal. Otherwise, a press
    /// meant for the icon could hit the page's start button and use the free attempt.
    /// </summary>
    public override void ButtonPressed()
    {
        if (MapInfo is not { } place || !TryClickOnIcon())
            return;
        UpdateLastSelectedMapInfo();
        if (IsLocked || _isRevealing)
            return;
        if (_isRevealed)
            Open(place);
        else
            Reveal(static () => { });
    }

    public override void UpdateSprites()
    {
        if (_isRevealing)
            return;
        if (IsLocked)
            SetLocked();
        else if (!_isRevealed)
            SetUnrevealed();
        else
        {
            MapInfo!.IsInCooldown = CooldownLeft > 0d;
            if (MapInfo.IsInCooldown)
                SetCooldown();
            else
                SetDefault();
        }
        _spriteUpdatedEvent.Alive?.Invoke(_spriteState);
    }

    public override void OnUpdateEverySecond()
    {
        if (MapInfo is not { } place)
            return;
        bool isInCooldown = CooldownLeft > 0d;
        if (place.IsInCooldown != isInCooldown)
            UpdateSprites();
        UpdateTexts();
    }

    public override void UpdateTexts()
    {
        if (MapInfo is not { } place)
            return;
        if (_isRevealed)
            Write(Text2, GetStateText(place));
        DateTime now = ZorvikTime.UtcNow;
        string left =
            now < place.DateBegin ? MapUtils.GetRemainTimeString(now, place.DateBegin, useSimpleTimeCode: true)
            : now < place.DateEnd ? MapUtils.GetRemainTimeString(now, place.DateEnd, useSimpleTimeCode: true)
            : "";
        Write(_textBottom.Alive, left);
        _buttonTextUpdatedEvent.Alive?.Invoke(left);
    }

    public override bool AnimExpand() => (_isRevealed || MapInfo is { IsLocked: true }) && base.AnimExpand();

    public override bool AnimCollapse() => (_isRevealed || MapInfo is { IsLocked: true }) && base.AnimCollapse();

    public void SetLocked() =>
        Show(
            SpriteState.Locked,
            Sprites?.DailySpriteInfos is { } daily
                ? (daily.Locked, daily.LockedPressed, daily.LockedOutScreen, daily.LockedOutScreenPressed)
                : default,
            _iconSprites.Locked,
            Unknown
        );

    public void SetUnrevealed() =>
        Show(
            SpriteState.Unrevealed,
            Sprites?.DailySpriteInfos is { } daily
                ? (daily.Unrevealed, daily.UnrevealedPressed, daily.UnrevealedOutScreen, daily.UnrevealedOutScreenPressed)
                : default,
            _iconSprites.Unrevealed,
            Unknown
        );

    public void SetDefault() => ShowEvent(SpriteState.Default, _iconSprites.GetSpriteFromEvent(MapInfo!));

    public void SetCooldown() => ShowEvent(SpriteState.Cooldown, _iconSprites.Cooldown);

    public void SetTextAsUnknown() => Write(Text, Unknown);

    public void SetIcon(Sprite? sprite)
    {
        ShowIcon();
        _icon.Sprite = sprite;
        if (_iconOutScreen.Alive is { } edge)
            edge.Sprite = sprite;
    }

    public void ShowIcon() => ActivateIcons(true);

    public void HideIcon() => ActivateIcons(false);

    protected override void OnDestroy()
    {
        _spriteUpdatedEvent = default;
        base.OnDestroy();
    }

    private static void Open(MapInfo place)
    {
        if (place == null || place.Map?.ChooseRaceMenu is not { } menu)
            return;
        MenuContext.MenuContextManager.PushContext(new MenuContextDailyEvent(place, menu, place.DaridIcon?.GetContextOfSelectable()));
    }

    private string GetStateText(MapInfo place)
    {
        if (place.IsLocked)
            return _lockedText.Text;
        if (Event is { Complete: true })
            return _wonText.Text;
        double cooldown = CooldownLeft;
        if (cooldown <= 0d)
            return _availableText.Text;
        string duration = LocalizationTools.FormatDDHHMMSS((float)cooldown, LocalizationTools.TimeSeparator.Space);
        return _cooldownText.Text.Replace(Duration, duration, StringComparison.Ordinal);
    }

    private void ShowEvent(SpriteState state, Sprite? icon) =>
        Show(
            state,
            RaritySprites is { } rarity
                ? (rarity.SpriteNormal, rarity.SpritePressed, rarity.SpriteOutScreen, rarity.SpriteOutScreenPressed)
                : default,
            icon,
            MapInfo!.IconName
        );

    private void Show(
        SpriteState state,
        (Sprite? Normal, Sprite? Pressed, Sprite? Edge, Sprite? EdgePressed) sprites,
        Sprite? icon,
        string title
    )
    {
        SetButtonNormalSprites(sprites.Normal, sprites.Pressed);
        SetButtonOutScreenSprites(sprites.Edge, sprites.EdgePressed);
        SetIcon(icon);
        Write(Text, title);
        _spriteState = state;
    }

    private void ActivateIcons(bool isActive)
    {
        _icon.SceneObject.SetActive(isActive);
        _iconOutScreen.Alive?.SceneObject.SetActive(isActive);
    }

    /// <summary>Icons for the race modes, and for events that are locked, unrevealed or on cooldown.</summary>
    [Storable]
    public sealed class FlashEventIcons
    {
        [Authored]
        internal Sprite? _derby;

        [Authored]
        internal Sprite? _duel;

        [Authored]
        internal Sprite? _radar;

        [Authored]
        internal Sprite? _checkpoint;

        [Authored]
        internal Sprite? _locked;

        [Authored]
        internal Sprite? _cooldown;

        [Authored]
        internal Sprite? _unrevealed;

        public Sprite? Derby => _derby;
        public Sprite? Duel => _duel;
        public Sprite? Radar => _radar;
        public Sprite? Checkpoint => _checkpoint;
        public Sprite? Locked => _locked;
        public Sprite? Cooldown => _cooldown;
        public Sprite? Unrevealed => _unrevealed;

        /// <summary>Returns the icon of the race mode. Time attacks are shown as duels.</summary>
        public Sprite? GetSpriteFromEvent(MapInfo mapInfo) =>
            (mapInfo.UsedEvent as DailyEvent)?.RaceMode switch
            {
                RaceModeType.TimeAttack => _duel,
                RaceModeType.Checkpoint => _checkpoint,
                RaceModeType.Radar => _radar,
                RaceModeType.Derby => _derby,
                _ => null,
            };
    }
}
