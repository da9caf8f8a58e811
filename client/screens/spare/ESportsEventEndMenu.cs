/*
 * Takes a player through the end of an e-sports event, panel by panel. Init clears the old
 * content, finds the player's rank in the reward lists, builds one row per reward tier and focuses
 * the player's own tier. NextPanel then uses the current panel and tier to decide what follows or
 * whether to close. Rows are matched by their Tier and not by their place in the list, since the
 * display order can be reversed.
 */
using SeasonalContent;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>A tier in the row of an e-sports event's rewards.</summary>
public sealed class ESportsEventRewardTierItem : Component
{
    [Authored]
    internal Image? _itemPicture;

    [Authored]
    internal EngineEvent _onFocus = new();

    [Authored]
    internal EngineEvent _onUnfocus = new();

    [Authored]
    internal EngineEvent _onGlow = new();

    /// <summary>
    /// Index in the event's reward rules, set by Init; FocusTier compares against it.
    /// </summary>
    public int Tier { get; private set; } = -1;

    public void Init(int tier, Sprite? picture)
    {
        Tier = tier;
        if (_itemPicture != null)
            _itemPicture.Sprite = picture;
    }

    public void Focus(bool showGlow)
    {
        _onFocus.Invoke();
        if (showGlow)
            Glow();
    }

    public void Glow() => _onGlow.Invoke();

    public void Unfocus() => _onUnfocus.Invoke();
}

/// <summary>Shows the player's result in an e-sports event: the position, then the rewards, then a contact form for the best players.</summary>
public sealed class ESportsEventEndMenu : RewardStandaloneMenu
{
    public enum EndEventPanels
    {
        EventSummary = 0,
        Rewards = 1,
        ContactForm = 2,
    }

    [Authored]
    internal SpriteDictionaryData? _rewardItemsSpriteDictionary;

    [Authored]
    internal ScrollRectList? _itemsScrollRect;

    [Authored]
    internal ESportsEventRewardTierItem? _tierItemTemplate;

    [Authored]
    internal Label? _rankText;

    [Authored]
    internal Label? _rewardItemText; // Stored; nothing reads it.

    [Authored]
    internal Label?[] _formDescriptionTexts = [];

    [Authored]
    internal MultiSwitcher?[] _tierSwitchers = [];

    [Authored]
    internal SoundFXs? _soundFXs;

    /// <summary>The last tier whose players see the contact form. The best tier is 0.</summary>
    [Authored]
    internal int _maxTierToContact = 1;

    [Authored]
    internal EngineEvent _onShowEventSummary = new();

    [Authored]
    internal EngineEvent _onShowRewards = new();

    [Authored]
    internal EngineEvent _onShowContactForm = new();

    /// <summary>Whether the best tier is at the end.</summary>
    [Authored]
    internal bool _inverseTiersOrder = true;

    /// <summary>
    /// Rows in display order, which is the reverse of the tier order if _inverseTiersOrder is set.
    /// </summary>
    private readonly List<ESportsEventRewardTierItem> _rewardTierItems = [];

    /// <summary>The player's tier. 0 is the best, -1 means none.</summary>
    private int _currentTier = -1;
    private EndEventPanels _currentPanel;

    [Storable]
    public sealed class SoundFXs
    {
        [Authored]
        internal SoundSource? _fall;

        [Authored]
        internal SoundSource? _stamp;

        public SoundSource? Fall => _fall;
        public SoundSource? Stamp => _stamp;
    }

    /// <summary>
    /// Place of the player's row in _rewardTierItems. With three rows in inverse order, tier 0
    /// gives 3 - 0 - 1 = 2, the last row, and tier 2 gives 0. Needs a tier of 0 or more.
    /// </summary>
    public int CurrentItemIndex => _inverseTiersOrder ? _rewardTierItems.Count - _currentTier - 1 : _currentTier;

    /// <summary>
    /// With the default maximum of 1, tiers 0 and 1 qualify and 2 doesn't. The lower bound is
    /// needed because -1, no tier, would pass the upper one.
    /// </summary>
    private bool IsContacted => _currentTier >= 0 && _currentTier <= _maxTierToContact;

    public void Init(ESportsEventAgentResults agentResults, List<RewardList> rewardLists)
    {
        // Has to come first: rows of an earlier call would otherwise remain, and the tier must be
        // -1 in case no event is found below.
        ResetContent();
        foreach (Label? text in _formDescriptionTexts)
            if (text != null)
                text.Text = ESportsEventTexts.Describe(agentResults);
        // The first RewardListEvent supplies the rank and the event; the other lists are ignored.
        if (rewardLists.OfType<RewardListEvent>().FirstOrDefault() is not { } won)
            return;
        if (_rankText != null)
            _rankText.Text = $"{won.Rank}";
        // If the event isn't in the catalog or isn't an EventPvP, no rows are added and the tier
        // stays -1, so the menu closes after the summary.
        if (
            MapElementCatalog.Current is { } map
            && map.ContainsEvent(won.Event)
            && map.FindMapElementEvent(won.Event) is EventPvP { FinalRewards: var tiers }
        )
        {
            // The rows have to exist before FocusTier, which walks through them.
            AddTiers(tiers.RewardRules);
            FocusTier(tiers.GetRewardRuleIndexForRank(won.Rank), showGlow: true);
        }
        GoToPanel(EndEventPanels.EventSummary);
    }

    /// <summary>Does nothing, because the rewards come from the tiers of the event.</summary>
    public override void Init(List<RewardList> rewardLists) { }

    public override void ShowReward(RewardList rewardList) { }

    public void ResetContent()
    {
        // The scroll list and _rewardTierItems hold the same rows, so they are emptied together.
        if (_itemsScrollRect != null)
            _itemsScrollRect.ResetContent();
        _rewardTierItems.Clear();
        _currentTier = -1;
    }

    public void FocusTier(int tier, bool showGlow)
    {
        // A tier of -1 matches no row, so each one is unfocused, and the switchers keep their
        // state.
        _currentTier = tier;
        foreach (ESportsEventRewardTierItem item in _rewardTierItems)
        {
            if (item.Tier == tier)
                item.Focus(showGlow);
            else
                item.Unfocus();
        }
        foreach (MultiSwitcher? switcher in _tierSwitchers)
            if (switcher != null && tier >= 0)
                switcher.Switch(tier);
    }

    public void GoToPanel(EndEventPanels panel)
    {
        // NextPanel starts from this value, so panels should be changed through this method and
        // not by invoking the events directly.
        _currentPanel = panel;
        EngineEvent shown = panel switch
        {
            EndEventPanels.EventSummary => _onShowEventSummary,
            EndEventPanels.Rewards => _onShowRewards,
            _ => _onShowContactForm,
        };
        shown.Invoke();
    }

    // Bound to the buttons.

    public void Continue() => NextPanel();

    /// <summary>Shows the next panel. Closes the menu after the last one.</summary>
    public void NextPanel()
    {
        // With the default contact limit, tier 1 sees the summary, the rewards and the form; tier
        // 3 closes after the rewards, and -1 after the summary.
        if (_currentPanel == EndEventPanels.EventSummary && _currentTier >= 0)
            GoToPanel(EndEventPanels.Rewards);
        else if (_currentPanel == EndEventPanels.Rewards && IsContacted)
            GoToPanel(EndEventPanels.ContactForm);
        else
            OnCancel(null);
    }

    /// <summary>Opens an email to the organiser.</summary>
    public void AccessContactForm()
    {
        string subject = Escape(ExternalLinksHelper.GetESportsRegisterSubjectLocalizedId());
        string body = Escape(ExternalLinksHelper.GetESportsRegisterBodyLocalizedId());
        Device.OpenLink($"mailto:{ExternalLinksHelper.GetESportsRegisterEmail()}?subject={subject}&body={body}");
    }

    // Bound to the animations.

    public void PlayFallSFX() => _soundFXs?.Fall?.Play();

    public void PlayStampSFX() => _soundFXs?.Stamp?.Play();

    /// <summary>
    /// Percent-encodes the text, so that an "&amp;" in a translation becomes "%26" and doesn't
    /// start a new parameter of the mailto link.
    /// </summary>
    private static string Escape(string textId) => Uri.EscapeDataString(LocalizationTools.GetText(textId));

    private void AddTiers(List<RewardRule> tiers)
    {
        if (_itemsScrollRect == null || _tierItemTemplate == null)
            return;
        IEnumerable<int> order = Enumerable.Range(0, tiers.Count);
        // Three tiers in inverse order are added as 2, 1, 0, which puts the best one last.
        // CurrentItemIndex relies on the same flag, so it must not change while rows exist.
        foreach (int tier in _inverseTiersOrder ? order.Reverse() : order)
        {
            ESportsEventRewardTierItem item = Clone(_tierItemTemplate);
            item.SceneObject.SetActive(true);
            Sprite? picture = null;
            // Only the first item of a tier is pictured. A tier without items, or a missing
            // dictionary, gives a null picture.
            if (tiers[tier].Items is [var id, ..] && _rewardItemsSpriteDictionary != null)
                picture = _rewardItemsSpriteDictionary.SpriteDictionary.GetSpriteByKey(id);
            item.Init(tier, picture);
            _itemsScrollRect.AddContent((UiRect)item.Transform);
            _rewardTierItems.Add(item);
        }
    }
}
