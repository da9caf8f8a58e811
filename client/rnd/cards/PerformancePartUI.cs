/*
 * Sets up a card for a part, keeps it current while it is enabled, and clears it for reuse. Both
 * Init methods and Clone end in _Init, which stores the part, description, state, side and
 * permissions first, because the methods that draw the card read them from these fields. While
 * enabled, the card is registered with the manager and listens for upgrades, recycling, removed
 * "new" flags and language changes. Before reuse, OnPartReleased breaks the link with the slot and
 * Reset clears the rest.
 */
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

public enum PerformancePartState
{
    /// <summary>
    /// Also the value that Reset gives a card, so an empty card counts as found although it has no
    /// part.
    /// </summary>
    Found = 0,
    NotFound = 1,

    /// <summary>Only found in a better league.</summary>
    Locked = 2,
}

public enum PerformancePartSide
{
    Front = 0,
    Back = 1,
}

/// <summary>
/// The values are combined as bits by SetPermission, so a new one has to be the next power of two,
/// 4.
/// </summary>
[Flags]
public enum PartUIPermissions
{
    None = 0,
    IsClickable = 1,
    IsDraggable = 2,
}

/// <summary>The card of a part that the player has, or may still find.</summary>
public sealed partial class PerformancePartUI : RnDUIComponent
{
    private const string LevelPlaceholder = "%%partLevel%%";
    private const string LeaguePlaceholder = "%%leagueTier%%";

    /// <summary>
    /// Static, so one subscription hears about the parts of all cards.
    /// </summary>
    private static Listeners<Action<PerformancePartDescription>> _partUpgradedEvent;
    private static Listeners<Action<PerformancePartDescription>> _partRecycledEvent;

    /// <summary>Contains everything on the card except the background.</summary>
    [Authored]
    internal SceneObject _content = null!;

    // The card's two sides, and the overlays of the back.
    [Authored]
    internal SceneObject _frontSide = null!;

    [Authored]
    internal SceneObject _backSide = null!;

    [Authored]
    internal SceneObject _notFoundObj = null!;

    [Authored]
    internal SceneObject _lockedObj = null!;

    [Authored]
    internal SceneObject? _backSideBackground;

    [Authored]
    internal SceneObject? _costGO;

    [Authored]
    internal SceneObject? _newStuff;

    [Authored]
    internal CanvasGroup? _canvasGroup;

    [Authored]
    internal Image _defaultIcon = null!;

    [Authored]
    internal Image _notFoundIcon = null!;

    [Authored]
    internal List<Image> _rarityColoredImages = [];

    [Authored]
    internal List<Label> _rarityColoredTexts = [];

    [Authored]
    internal LocalizedRichText _levelLabel = null!;

    [Authored]
    internal LocalizedRichText _unlockLeagueTierText = null!;

    [Authored]
    internal Label? _nameText;

    [Authored]
    internal Label? _backSideCategoryText;

    [Authored]
    internal Label? _costText;

    private PerformancePart? _part;
    private PerformancePartDescription? _partDesc;
    private PerformancePartState _state;
    private PerformancePartSide _side;
    private PartUIPermissions _permissions;

    /// <summary>
    /// Static fields outlive the cards. Clearing them when the game loop ends keeps old listeners
    /// from being called in a later run.
    /// </summary>
    static PerformancePartUI() =>
        GameLoop.Ended += static () =>
        {
            _partUpgradedEvent = default;
            _partRecycledEvent = default;
        };

    /// <summary>Raised when a card's part has been upgraded.</summary>
    public static event Action<PerformancePartDescription> PartUpgradedEvent
    {
        add => _partUpgradedEvent.Add(value);
        remove => _partUpgradedEvent.Remove(value);
    }

    public static event Action<PerformancePartDescription> PartRecycledEvent
    {
        add => _partRecycledEvent.Add(value);
        remove => _partRecycledEvent.Remove(value);
    }

    /// <summary>The part on the card. Null for a part that the player doesn't have.</summary>
    public PerformancePart? Part => _part;
    public PerformancePartDescription? PartDesc => _partDesc;
    public PerformancePartState State => _state;
    public PerformancePartSide Side => _side;
    /// <summary>
    /// True only if there is a part, which is why OnPointerClick can use _part without a null
    /// check.
    /// </summary>
    public bool IsClickable => _part is not null && _permissions.HasFlag(PartUIPermissions.IsClickable);
    public bool IsDraggable => _part is not null && _permissions.HasFlag(PartUIPermissions.IsDraggable);

    /// <summary>Whether the card is in the visible area of its list. Otherwise its content is deactivated.</summary>
    internal bool IsVisibleInList
    {
        set => _content.SetActive(value);
    }

    private bool IsLegendary => _partDesc is { IsLegendary: true };

    public void Init(PerformancePart part, PartUIPermissions permissions, PerformancePartSide side, PerformancePartState state) =>
        _Init(part, part.Description, permissions, side, state);

    /// <summary>Shows a part that the player doesn't have.</summary>
    public void Init(PerformancePartDescription partDesc) =>
        _Init(null, partDesc, PartUIPermissions.None, PerformancePartSide.Back, FindState(partDesc, isOwned: false));

    /// <summary>Shows the same part and bonus as another card.</summary>
    public void Clone(PerformancePartUI other)
    {
        // Set before _Init, because UpdatePI reads BonusStat, which has to come from the other
        // card by then. Init doesn't clear this link, so a copy needs a Reset before it shows a
        // part of its own.
        _shownCard = other;
        _Init(other._part, other._partDesc, other._permissions, other._side, other._state);
    }

    public static PerformancePartState FindState(PerformancePartDescription part, bool isOwned)
    {
        if (isOwned)
            return PerformancePartState.Found;
        // A lower tier number is a better league. For a player in tier 5, a part unlocked in tier
        // 2 is locked, and one unlocked in tier 5 is merely not found. Without a current profile
        // the comparison with null is false, so the part counts as not found.
        bool isLocked = RnDHelpers.GetUnlockLeagueTier(part) < KivoPlayerProfile.Current?.Ranking.LeagueTier;
        return isLocked ? PerformancePartState.Locked : PerformancePartState.NotFound;
    }

    /// <summary>Resets the card before it is reused.</summary>
    public void Reset()
    {
        _part = null;
        _partDesc = null;
        _shownCard = null;
        _bonusStats = default;
        _state = PerformancePartState.Found;
        _side = PerformancePartSide.Front;
        _permissions = PartUIPermissions.None;
        // Also forgets the slot without telling it. OnPartReleased therefore has to run earlier,
        // or it finds no slot and the slot keeps pointing to this card.
        ResetDrag();
        UnloadIcons();
        EnableUpgrade(false);
        _statPointsName.Text = "";
        _statPointsIndicator.Text = "";
        _notFoundPI.Text = "";
        _PI.Text = "";
        DisplayIndicator(false);
    }

    /// <summary>Removes the card from its slot. Called when the card returns to the pool.</summary>
    public void OnPartReleased()
    {
        if (_currentSocket == null)
            return;
        // The slot may already hold another card, whose link must survive.
        if (ReferenceEquals(_currentSocket.PartUI, this))
            _currentSocket.PartUI = null;
        _currentSocket = null;
    }

    public void UpdateLocalizedTexts()
    {
        if (_partDesc is not { } description)
            return;
        if (_nameText != null)
            _nameText.Text = NameOf(description);
        if (_backSideCategoryText != null)
            _backSideCategoryText.Text = RnDHelpers.GetCategoryLocalization(description.Category);
        UpdateStatNames();
    }

    /// <summary>Returns the localised name, or the working title if there is none.</summary>
    public static string NameOf(PerformancePartDescription description) =>
        description.Name.Length > 0 ? description.Name : description.WorkName;

    /// <summary>
    /// Doesn't repaint the card or rewrite its index. UpdateColor and UpdatePI depend on the state
    /// and have to be called separately.
    /// </summary>
    public void SetState(PerformancePartState state)
    {
        _state = state;
        _notFoundObj.SetActive(state == PerformancePartState.NotFound);
        _lockedObj.SetActive(state == PerformancePartState.Locked);
        if (_backSideBackground != null)
            _backSideBackground.SetActive(state != PerformancePartState.Found);
        // Changes only the field. The objects of the two sides are switched in SwitchToSide, which
        // _Init calls right after this method.
        if (state != PerformancePartState.Found)
            _side = PerformancePartSide.Back;
        if (_costGO != null)
            _costGO.SetActive(state != PerformancePartState.Locked);
    }

    public void SwitchToSide(PerformancePartSide side)
    {
        _side = side;
        _frontSide.SetActive(side == PerformancePartSide.Front);
        _backSide.SetActive(side == PerformancePartSide.Back);
    }

    public void FlipSide() => SwitchToSide(_side == PerformancePartSide.Front ? PerformancePartSide.Back : PerformancePartSide.Front);

    public void SetClickable(bool isClickable)
    {
        // The canvas group decides whether the card receives input at all, while the permission is
        // what IsClickable checks. SetDraggable changes only its permission.
        if (_canvasGroup != null)
        {
            _canvasGroup.Interactable = isClickable;
            _canvasGroup.BlocksRays = isClickable;
        }
        SetPermission(PartUIPermissions.IsClickable, isClickable);
    }

    public void SetDraggable(bool isDraggable) => SetPermission(PartUIPermissions.IsDraggable, isDraggable);

    /// <summary>
    /// Needs the palette and a description, and otherwise leaves the colours as they are. A part
    /// that isn't found keeps the colour of its rarity at half opacity.
    /// </summary>
    public void UpdateColor()
    {
        if (_palette is not { } colors || _partDesc is not { } description)
            return;
        const float faint = 0.5f;
        Color color = _state switch
        {
            PerformancePartState.Locked => colors.DarkGrey,
            PerformancePartState.NotFound => colors.GetRarityColor(description.Rarity).WithAlpha(faint),
            _ => colors.GetRarityColor(description.Rarity),
        };
        foreach (Label text in _rarityColoredTexts)
            text.Color = color;
        foreach (Image image in _rarityColoredImages)
            image.Color = color;
    }

    protected override void OnEnable()
    {
        // Without a manager the card neither registers nor subscribes, so it misses all later
        // changes until it is enabled again.
        if (PerformancePartUIManager.TryGetInstance is not { } manager)
        {
            Logger.LogWarning(nameof(PerformancePartUI), "No PerformancePartUIManager Instance in scene");
            return;
        }
        manager.RegisterPart(this);
        PerformancePart.IsNewFlagRemovedEvent += OnIsNewFlagRemoved;
        RnDUpgradeMenu.PartUpgradedEvent += OnPartChanged;
        RnDRecycleMenu.PartRecycledEvent += OnPartChanged;
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
        // Changes made while the card was disabled didn't reach it, so the level and progress are
        // read again. A card that has no part yet returns at once.
        RefreshUpgradeState();
        // The slot may have moved in the meantime.
        if (_currentSocket != null)
            SnapOnCurrentSocket();
    }

    /// <summary>
    /// Undoes OnEnable. The events of the part and the menus are static and would otherwise keep
    /// calling a disabled card and hold it in memory.
    /// </summary>
    protected override void OnDisable()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
        PerformancePartUIManager.TryGetInstance?.UnregisterPart(this);
        PerformancePart.IsNewFlagRemovedEvent -= OnIsNewFlagRemoved;
        RnDUpgradeMenu.PartUpgradedEvent -= OnPartChanged;
        RnDRecycleMenu.PartRecycledEvent -= OnPartChanged;
    }

    protected override void OnDestroy()
    {
        // The field is shared by all cards, and OnDrag ignores a card while another one is stored
        // there. A destroyed card left in it would block the others.
        if (ReferenceEquals(_draggedPart, this))
            _draggedPart = null;
        _currentSocket = null;
        _shownCard = null;
    }

    private void _Init(
        PerformancePart? part,
        PerformancePartDescription? partDesc,
        PartUIPermissions permissions,
        PerformancePartSide side,
        PerformancePartState state
    )
    {
        // Happens if Clone is given an empty card. The card then keeps what it showed before.
        if (partDesc is null)
            return;
        _part = part;
        _partDesc = partDesc;
        // Stored here although SetState does it again below, because UpdateColor and UpdatePI run
        // before that and choose by state.
        _state = state;
        _permissions = permissions;
        // A reused card may have been enlarged before, so it starts without the texts of the big
        // card.
        HideBigTexts();
        _unlockLeagueTierText.AddReplacementString(LeaguePlaceholder, RnDHelpers.GetLeagueText(RnDHelpers.GetUnlockLeagueTier(partDesc)));
        RefreshUpgradeState();
        if (_newStuff != null)
            _newStuff.SetActive(part is { IsNew: true });
        UpdateColor();
        // UpdatePI runs first as the argument: it writes the index and returns the bonus to draw,
        // or null to hide it.
        UpdateBonusStats(UpdatePI());
        SetState(state);
        // Comes after SetState, which may turn the side to the back, so the side passed by the
        // caller wins.
        SwitchToSide(side);
        // UpdatePI returns null for a locked part, which hides the bonus. A legendary part shows
        // it in each state, with the base stats if the player doesn't have the part.
        if (IsLegendary)
            UpdateBonusStats(part?.CurrentStats ?? new RuntimePerformanceStats(partDesc.PerformanceStats));
        LoadIcon(partDesc.SpriteBundlePath);
        if (_costText != null)
            _costText.Text = $"{partDesc.Cost}";
        UpdateLocalizedTexts();
    }

    /// <summary>
    /// Changes one bit and keeps the others. Taking IsClickable (1) from both permissions (3) gives
    /// 3 &amp; ~1 = 2, which is IsDraggable.
    /// </summary>
    private void SetPermission(PartUIPermissions permission, bool isGiven) =>
        _permissions = isGiven ? _permissions | permission : _permissions & ~permission;

    private void LoadIcon(string path)
    {
        Sprite? icon = RnDIconCache.TryGetInstance?.GetPerformancePartIcon(path);
        ReadOnlySpan<Image> images = [_defaultIcon, _notFoundIcon];
        foreach (Image image in images)
        {
            image.Sprite = icon;
            // An image without a sprite is disabled, whether the cache is missing or has no icon
            // for the path. It is enabled again once an icon is found.
            image.Enabled = icon is not null;
        }
    }

    /// <summary>
    /// Drops the sprites so that a card waiting for reuse doesn't hold on to them.
    /// </summary>
    private void UnloadIcons() => _defaultIcon.Sprite = _notFoundIcon.Sprite = null;

    private void OnLanguageChanged(string language) => UpdateLocalizedTexts();

    private void OnIsNewFlagRemoved(PerformancePart part, PartCategory category)
    {
        // The event is raised for any part, so each card has to check whether it is its own.
        if (_newStuff != null && ReferenceEquals(part, _part))
            _newStuff.SetActive(false);
    }

    /// <summary>Updates the card after its part was upgraded or recycled.</summary>
    private void OnPartChanged(PerformancePart part, int count)
    {
        // Compares the UIDs and not the objects, so the card also accepts another object for the
        // same part and stores it below.
        if (_part?.PartDescUID != part.PartDescUID)
            return;
        _part = part;
        RefreshUpgradeState();
        UpdateBonusStats(UpdatePI());
        // The indicator holds a copy of the value and depends on whether the part can be upgraded,
        // and both may have changed.
        if (IsIndicatorShown)
            ShowStatPointsIndicator(_displayedStat);
    }
}
