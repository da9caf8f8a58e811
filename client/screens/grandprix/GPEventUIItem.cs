/*
 * Holds what event cards have in common: the widgets, the season they show, the action button's
 * listener and helpers that fill pictures and texts. Initialize has to run first, because the
 * picture helpers and the joined flag read the season it stores. Subclasses decide the status and
 * the click action, then pass the status to UpdateInfos and InitButtons. Optional widgets may be
 * null, and the helpers skip them, so cards with different layouts can share this code.
 */
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A card with a picture and a button that depends on the event's status.</summary>
public abstract class GPEventUIItem : IGPEventUISeasonCalendarItem
{
    /// <summary>
    /// Start of the key under which joining is stored; season 42 gives SEASON_JOINED_42. Changing
    /// it would make the game forget the joins already stored on a device.
    /// </summary>
    private const string SeasonJoined = "SEASON_JOINED_";

    [Authored]
    internal Image? _backgroundSolidColor; // Stored; nothing reads it.

    [Authored]
    internal Image? _backgroundImage;

    [Authored]
    internal Image? _headerBackgroundImage;

    [Authored]
    internal Image? _titleImage;

    [Authored]
    internal SceneObject? _headerObject;

    [Authored]
    internal Label? _titleText;

    [Authored]
    internal SceneObject? _regularTooltip;

    [Authored]
    internal Image? _regularTooltipImage;

    [Authored]
    internal Label? _regularTooltipText;

    [Authored]
    internal Button _actionButton = null!;

    [Authored]
    internal Image? _actionButtonBackgroundImage;

    [Authored]
    internal LocalizedRichText _actionButtonLocalizedString = null!;

    [Authored]
    internal Label? _actionButtonText; // Stored; nothing reads it.

    [Authored]
    internal SceneObject? _loader;

    [Authored]
    internal LocalizedString _joinButtonString = new();

    [Authored]
    internal LocalizedString _resumeButtonString = new();

    [Authored]
    internal EventColorPalette _eventColorPalette = null!;

    private protected IEventUISubPanel? _parentSubPanel;

    public Button ActionButton => _actionButton;
    public EventColorPalette EventColorPalette => _eventColorPalette;

    /// <summary>The season, or null for other types of events.</summary>
    public GPEventSeasonDescription? GpEventSeasonDescription { get; private protected set; }

    /// <summary>
    /// Null while there is no event manager; pictures then keep the sprite they have.
    /// </summary>
    private protected static GPSeasonUIResourcesManager? Pictures => GPEventManager.TryGetInstance?.SeasonUIResourcesManager;

    public override void Initialize(IEventUISubPanel parentSubPanel, IKivoEventDescription? eventDescription)
    {
        _parentSubPanel = parentSubPanel;
        GpEventSeasonDescription = eventDescription as GPEventSeasonDescription;
    }

    /// <summary>
    /// Takes away the listener that InitButtons added, so a cleared card no longer reacts to
    /// clicks.
    /// </summary>
    public override void Clear()
    {
        base.Clear();
        if (_actionButton != null)
            _actionButton.Clicked.RemoveListener(OnActionButtonClick);
    }

    /// <summary>
    /// Does nothing here; cards that show progress override it.
    /// </summary>
    public virtual void RefreshUIWithProfile(IKivoEventProfile? eventProfile) { }

    public abstract void OnActionButtonClick();
    public abstract EventStatus ComputeEventStatus(IKivoEventDescription? eventDescription, IKivoEventProfile? profile);

    public virtual void UpdateInfos(EventStatus status)
    {
        if (_loader != null)
            _loader.SetActive(IsRequesting(status));
    }

    /// <summary>
    /// Subclasses call this first and then restrict the button, since it turns the button visible
    /// and clickable for every status.
    /// </summary>
    public virtual void InitButtons(EventStatus status)
    {
        _actionButton.SceneObject.SetActive(true);
        _actionButton.Interactable = true;
        // Removed before it is added, so calling this again for a new status doesn't make one
        // click run the handler twice.
        _actionButton.Clicked.RemoveListener(OnActionButtonClick);
        _actionButton.Clicked.AddListener(OnActionButtonClick);
    }

    /// <summary>
    /// A card that can join events must override this, as the base version handles no result and
    /// just logs an error.
    /// </summary>
    public virtual void OnEventJoin(bool success, GPEventProfile? gpEventProfile) =>
        Logger.LogError(GetType().Name, "Should not get called! Something went wrong..");

    public virtual void OnParentDestroyed() { }

    /// <summary>Stores on this device that the player has joined the season.</summary>
    public void MarkAsJoined()
    {
        if (GpEventSeasonDescription is { } season)
            StoredPrefsHelper.SetInt($"{SeasonJoined}{season.UniqueID}", 1);
    }

    /// <summary>
    /// False without a season, without a stored value, or with a stored value other than 1.
    /// </summary>
    protected bool IsJoined =>
        GpEventSeasonDescription is { } season
        && StoredPrefsHelper.TryGetInt($"{SeasonJoined}{season.UniqueID}", out int joined)
        && joined == 1;

    protected void InitializeBackground(Image? container, bool show) =>
        InitializePicture(container, GPSeasonUIResourcesIndex.seasonBackground, GpEventSeasonDescription?.UiSpriteBackgroundPath, show);

    protected void InitializeTitleImage(bool show) => InitializeTitleImage(_titleImage, show);

    protected void InitializeTitleImage(Image? container, bool show) =>
        InitializePicture(container, GPSeasonUIResourcesIndex.seasonTitle, GpEventSeasonDescription?.UiSpriteTitlePath, show);

    protected void InitializeRewardSprite(Image? container, bool show) =>
        InitializePicture(container, GPSeasonUIResourcesIndex.teasingReward, GpEventSeasonDescription?.UiSpriteRewardsPath, show);

    /// <summary>
    /// Without a sprite the image component is disabled, so the previous background doesn't stay
    /// visible.
    /// </summary>
    protected void InitializeBackgroundWithSprite(Sprite? sprite)
    {
        if (_backgroundImage == null)
            return;
        _backgroundImage.Enabled = sprite is not null;
        if (sprite is not null)
            _backgroundImage.Sprite = sprite;
    }

    /// <summary>
    /// An empty text hides the whole label, which lets callers pass "" for parts that don't apply.
    /// Without a colour the label keeps its current one.
    /// </summary>
    protected static void InitializeText(Label? container, string text, Color? color = null)
    {
        if (container == null)
            return;
        container.SceneObject.SetActive(text.Length > 0);
        container.Text = text;
        if (color is { } own)
            container.Color = own;
    }

    protected void DisplayHeader(bool show)
    {
        if (_headerObject != null)
            _headerObject.SetActive(show);
    }

    /// <summary>
    /// The tooltip's visibility follows the show argument, not the text: an empty text hides the
    /// label but leaves the tooltip's frame as requested.
    /// </summary>
    protected void InitializedTootips(string text, Color? color, bool show)
    {
        InitializeText(_regularTooltipText, text);
        if (_regularTooltipImage != null && color is { } own)
            _regularTooltipImage.Color = own;
        if (_regularTooltip != null)
            _regularTooltip.SetActive(show);
    }

    protected static void Show(Component? part, bool show)
    {
        if (part != null)
            part.SceneObject.SetActive(show);
    }

    protected override void OnDestroy()
    {
        SpriteLoaderHelper.ClearUnrefSprite();
        base.OnDestroy();
    }

    /// <summary>
    /// Shows the picture if it is wanted and the season has a path for it; otherwise its object is
    /// hidden and nothing is loaded. The callers take the path from the season, so a path that
    /// isn't empty also proves that the season isn't null.
    /// </summary>
    private void InitializePicture(Image? container, GPSeasonUIResourcesIndex slot, string? path, bool show)
    {
        if (container == null)
            return;
        container.SceneObject.SetActive(show && path is { Length: > 0 });
        if (show && path is { Length: > 0 })
            Pictures?.SetSeasonResourceSprite(GpEventSeasonDescription!.UniqueID, slot, path, container);
    }
}
