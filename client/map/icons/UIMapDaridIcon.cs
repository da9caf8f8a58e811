/*
 * Ties an icon to one place of the map and runs its details panel. Initialize links place and icon
 * in both directions, and Release drops the place again. Click checks start from MapInfo and leave
 * the final decision to the map. The panel methods read the animator's current state before they
 * send a trigger, and the out-of-screen callbacks use them to close and reopen the panel. The
 * virtual update and pointer methods do nothing here and are hooks for subclasses.
 */
using Map;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>The icon of a place on the world map. Its panel expands when the camera is near.</summary>
public class UIMapDaridIcon : UIDaridIcon
{
    private const string Expanding = "SuperDaridIcon_Expanding";
    private const string Expanded = "SuperDaridIcon_Expanded";
    private const string Collapsing = "SuperDaridIcon_Collapsing";
    private const string Collapsed = "SuperDaridIcon_Collapsed";

    [Authored]
    internal CanvasGroup? _canvasGroupMain;

    [Authored]
    internal Label? _text2;

    /// <summary>The player's rank on the leaderboard.</summary>
    [Authored]
    internal Label? _textRank;

    [Authored]
    internal UiRect? _rect2;

    /// <summary>Position of the badge for new content.</summary>
    [Authored]
    internal UiRect? _rectNewContent;

    /// <summary>Expands and collapses the panel with details about the place.</summary>
    [Authored]
    internal AnimatorDelayer? _infoPanelAnimatorDelayer;

    [Authored]
    internal AnimatorDelayer? _animatorDelayer;

    /// <summary>The rectangle that the cursor frames.</summary>
    [Authored]
    internal UiRect _selectionBoundingBox = null!;

    [Authored]
    internal float _selectionGlowScale = 1f;

    [Authored]
    internal UIDaridIconExpandAnimator? _expandAnimator;

    [Authored]
    internal UIDaridIconOrderer? _iconOrderer;

    [Authored]
    internal UIMapDaridIconChallengeSticker? _challengeSticker;

    /// <summary>Whether the panel stays collapsed. Nothing sets this to true.</summary>
    protected bool _openMenuMode;

    public CanvasGroup? CanvasGroupMain
    {
        get => _canvasGroupMain.Alive;
        set => _canvasGroupMain = value;
    }

    public Label? Text2
    {
        get => _text2.Alive;
        set => _text2 = value;
    }

    public Label? TextRank
    {
        get => _textRank.Alive;
        set => _textRank = value;
    }

    public UiRect? Rect2
    {
        get => _rect2.Alive;
        set => _rect2 = value;
    }

    public UiRect? RectNewContent
    {
        get => _rectNewContent.Alive;
        set => _rectNewContent = value;
    }

    public AnimatorDelayer? InfoPanelAnimatorDelayer
    {
        get => _infoPanelAnimatorDelayer.Alive;
        set => _infoPanelAnimatorDelayer = value;
    }

    public AnimatorDelayer? AnimatorDelayer
    {
        get => _animatorDelayer.Alive;
        set => _animatorDelayer = value;
    }

    public UiRect SelectionBoundingBox
    {
        get => _selectionBoundingBox;
        set => _selectionBoundingBox = value;
    }

    public float SelectionGlowScale
    {
        get => _selectionGlowScale;
        set => _selectionGlowScale = value;
    }

    public UIDaridIconExpandAnimator? ExpandAnimator
    {
        get => _expandAnimator.Alive;
        set => _expandAnimator = value;
    }

    public UIDaridIconOrderer? IconOrderer
    {
        get => _iconOrderer.Alive;
        set => _iconOrderer = value;
    }

    public MapInfo? MapInfo { get; set; }

    /// <summary>The frame around the icon. Null until the cursor has selected the icon for the first time.</summary>
    public MapCursorSelection? MapCursorSelection { get; set; }

    /// <summary>
    /// The map argument is not read here; later calls take the map from MapInfo.Map. An override
    /// that skips this base call leaves the place without its link to the icon.
    /// </summary>
    public virtual void Initialize(MapInfo mapInfo, global::Map.Map? map)
    {
        MapInfo = mapInfo;
        mapInfo.DaridIcon = this;
        if (Canvas3d is { } canvas)
            canvas.Transform.Position = mapInfo.Transform.Position;
        // Comes after MapInfo is set. The sticker recounts its challenges and redraws at once.
        if (_challengeSticker != null)
            _challengeSticker.SetMapInfo(mapInfo);
    }

    /// <summary>Clears the place when the icon returns to its pool.</summary>
    public void Release()
    {
        // Cuts only this side of the link. The place's own DaridIcon reference is not changed
        // here.
        MapInfo = null;
        FollowedTransform = null;
    }

    /// <summary>
    /// Stores whatever the caller passes, true as well as false; an override can react to the
    /// change.
    /// </summary>
    public virtual void SetOpenMenuMode(bool enable) => _openMenuMode = enable;

    /// <summary>Returns the images that darken while the icon is selected.</summary>
    public virtual List<Image> GetButtonImages() => ButtonNormal?.Image is { } image ? [image] : [];

    public virtual UiRect? GetButtonSclableRectTransform() => ButtonNormal?.UiRect;

    public virtual void UpdateSprites() { }

    public virtual void UpdateTexts() { }

    public virtual void PointerDown() { }

    public virtual void PointerUp() { }

    public virtual void OnUpdateEverySecond() { }

    /// <summary>
    /// False without a place, without a map or when the place forbids interaction, so a released
    /// icon cannot be used. Only when these tests pass is the map asked.
    /// </summary>
    public bool CanUseIcon() => MapInfo is { NoInteraction: false, Map: { } map } place && map.CanClickOnMapInfo(place);

    /// <summary>Returns whether the icon can be used and no custom function has handled the click.</summary>
    public bool TryClickOnIcon() => CanUseIcon() && !MapInfo!.Map!._CallCustomBehaviorClickIconFunctions(MapInfo);

    /// <summary>
    /// Looks up the icon registered on the place, not this component, so the result follows
    /// whichever icon the place holds now. The container is checked first so that no search runs
    /// without an instance.
    /// </summary>
    public MenuContext? GetContextOfSelectable() =>
        MapInfo?.DaridIcon is { } icon && MenuContextContainer.HasInstance
            ? MenuContext.MenuContextManager.FindContextOfSelectable(icon.SceneObject)
            : null;

    /// <summary>
    /// Does nothing for an icon without a place, or whose place has no map.
    /// </summary>
    public void UpdateLastSelectedMapInfo()
    {
        if (MapInfo is { Map: { } map } place)
            map.SetLastSelectedMapInfo(place);
    }

    public bool IsInfoPanelAnimatorAvailable() => InfoPanelAnimatorDelayer is not null;

    /// <summary>
    /// Call only after IsInfoPanelAnimatorAvailable has returned true, because IsPanelIn assumes
    /// that the delayer exists.
    /// </summary>
    public bool IsInfoPanelAnimExpandingOrExpanded() => IsPanelIn(Expanding) || IsPanelIn(Expanded);

    /// <summary>
    /// Not the exact opposite of the expanding query: with an uninitialised animator, or in a state
    /// outside these four, both return false.
    /// </summary>
    public bool IsInfoPanelAnimCollapsingOrCollapsed() => IsPanelIn(Collapsing) || IsPanelIn(Collapsed);

    /// <summary>
    /// Returns true only if the trigger was really sent. A missing expand animator counts as a
    /// refusal.
    /// </summary>
    public bool AnimExpandIfNeeded() => ExpandAnimator?.IsAnimCanBeExpanded() == true && AnimExpand();

    /// <summary>
    /// Refuses while the icon is out of the screen or the panel is already opening or open. A panel
    /// in Collapsing passes the state test, so it can be reversed halfway and the result is true.
    /// </summary>
    public override bool AnimExpand()
    {
        if (!IsInfoPanelAnimatorAvailable() || IsInOutScreenMode() || IsInfoPanelAnimExpandingOrExpanded())
            return false;
        InfoPanelAnimatorDelayer!.SetTrigger("Expand");
        return true;
    }

    /// <summary>
    /// Works in out-of-screen mode too, unlike AnimExpand.
    /// </summary>
    public override bool AnimCollapse()
    {
        if (!IsInfoPanelAnimatorAvailable() || IsInfoPanelAnimCollapsingOrCollapsed())
            return false;
        InfoPanelAnimatorDelayer!.SetTrigger("Collapse");
        return true;
    }

    /// <summary>
    /// Skips both the state test and the out-of-screen test of AnimExpand, and does not report
    /// whether a trigger was sent.
    /// </summary>
    public void AnimForceExpand() => InfoPanelAnimatorDelayer?.SetTrigger("ForceExpand");

    public void AnimExit()
    {
        // Only a fully collapsed panel is left alone; one that is still collapsing gets the
        // trigger as well.
        if (IsInfoPanelAnimatorAvailable() && !IsPanelIn(Collapsed))
            InfoPanelAnimatorDelayer!.SetTrigger("Exit");
    }

    protected override void OnDestroy()
    {
        _text2 = null;
        _textRank = null;
        _rect2 = null;
        _rectNewContent = null;
        _infoPanelAnimatorDelayer = null;
        _animatorDelayer = null;
        MapCursorSelection = null;
        _expandAnimator = null;
        _iconOrderer = null;
        MapInfo = null;
        base.OnDestroy();
    }

    protected override void OnOutScreenEnter()
    {
        base.OnOutScreenEnter();
        AnimExit();
    }

    protected override void OnOutScreenLeave()
    {
        AnimExpandIfNeeded();
        base.OnOutScreenLeave();
    }

    /// <summary>
    /// Compares hashes on layer 0 only, so the four constants must match the state names in the
    /// animator exactly.
    /// </summary>
    private bool IsPanelIn(string state) =>
        InfoPanelAnimatorDelayer!.Animator is { IsInitialized: true } animator
        && animator.GetCurrentState(0).NameHash == Animator.HashOf(state);
}
