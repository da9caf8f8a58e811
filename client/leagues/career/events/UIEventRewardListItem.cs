/*
 * Fills one row of a reward list with its range of ranks, tier number, reward counters, items and
 * highlight. The Init overload that takes ItemParameters unpacks them into the longer overload,
 * which stores the index, range and sprites before the private helpers read them. A null range or
 * rule means that the matching content is kept, so a row can be updated in part. SetPlayer repeats
 * just the highlight when the player's rank arrives later. After ResetItem the row has no range,
 * and SetPlayer does nothing until Init supplies one.
 */
using Purchase;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>The rewards for a range of ranks, both for each day and at the end of the event.</summary>
public class UIEventRewardListItem : Component
{
    private const int None = -1;

    [Authored]
    internal LayoutElement? _layoutElement;

    [Authored]
    internal ItemBackgroundImage? _backgroundImage;

    [Authored]
    internal Label? _rangeText;

    // Texts with the placeholder "%%currentChampionshipRank%%", "%%currentRanking%%" or "%%count%%".
    [Authored]
    internal LocalizedRichText? _localizedRangeText;

    [Authored]
    internal LocalizedRichText? _tierText;

    /// <summary>
    /// Filled by position: text i shows reward i of the final rule. Rewards beyond the end of the
    /// array aren't shown.
    /// </summary>
    [Authored]
    internal TextCounter?[] _finalRewardsTexts = [];

    [Authored]
    internal TextCounter?[] _dailyRewardsTexts = [];

    [Authored]
    internal ItemUI?[] _finalItems = [];

    [Authored]
    internal ItemUI?[] _dailyItems = [];

    [Authored]
    internal Switcher?[] _currentPlayerSwitchers = [];

    /// <summary>The components that switch the row's style according to its index.</summary>
    [Authored]
    internal MultiSwitcher?[] _tierIndexSwitchers = [];

    /// <summary>
    /// Its parity picks the row's background in Highlight.
    /// </summary>
    private int _index = None;
    private (int First, int Last)? _rewardRange;
    private SpriteDictionary? _rewardItemsSpriteDictionary;

    /// <summary>
    /// The first and the last rank of the row. In the row for all remaining ranks, these are the last rank of the other rows
    /// and <see cref="int.MinValue"/>.
    /// </summary>
    public (int First, int Last)? RewardRange => _rewardRange;

    /// <summary>A reward item.</summary>
    [Storable]
    public sealed class ItemUI
    {
        [Authored]
        internal Image? _itemImage;

        [Authored]
        internal Label? _itemNameText;
    }

    /// <summary>The content of a row.</summary>
    public class ItemParameters(
        int index,
        (int First, int Last)? rewardRange,
        RewardRule? finalRewardRule,
        RewardRule? dailyRewardRule,
        int playerRank,
        SpriteDictionary? rewardItemsSpriteDictionary
    )
    {
        /// <summary>
        /// The range is (0, 0) and not null, so a row given these defaults shows "0" and loses its
        /// earlier range.
        /// </summary>
        public ItemParameters()
            : this(None, (0, 0), new RewardRule(), new RewardRule(), None, null) { }

        /// <summary>
        /// Init reads these properties during the call, so changing them afterwards doesn't update
        /// the row.
        /// </summary>
        public int Index { get; set; } = index;
        public (int First, int Last)? RewardRange { get; set; } = rewardRange;
        public RewardRule? FinalRewardRule { get; set; } = finalRewardRule;
        public RewardRule? DailyRewardRule { get; set; } = dailyRewardRule;
        public int PlayerRank { get; set; } = playerRank;
        public SpriteDictionary? RewardItemsSpriteDictionary { get; set; } = rewardItemsSpriteDictionary;
    }

    public virtual void Init(ItemParameters parameters) =>
        Init(
            parameters.Index,
            parameters.RewardRange,
            parameters.FinalRewardRule,
            parameters.DailyRewardRule,
            parameters.PlayerRank,
            parameters.RewardItemsSpriteDictionary
        );

    /// <param name="dailyRewardRule">If null, the row's daily rewards stay unchanged.</param>
    public virtual void Init(
        int index,
        (int First, int Last)? rewardRange,
        RewardRule? finalRewardRule,
        RewardRule? dailyRewardRule,
        int playerRank,
        SpriteDictionary? rewardItemsSpriteDictionary
    )
    {
        // The index and the sprites are stored first because Highlight and InitItemUIs read the
        // fields, not the parameters.
        _index = index;
        _rewardItemsSpriteDictionary = rewardItemsSpriteDictionary;
        // With a null range, the earlier range and its text stay, and Highlight below still tests
        // the rank against that range.
        if (rewardRange is { } range)
        {
            _rewardRange = range;
            ShowRange(FormatRange(range));
        }
        // The index starts at 0 but tiers are shown from 1, so index 0 gives "1".
        if (_tierText != null)
            _tierText.AddReplacementString("%%count%%", $"{index + 1}");
        InitRewardTexts(_finalRewardsTexts, finalRewardRule);
        InitRewardTexts(_dailyRewardsTexts, dailyRewardRule);
        InitItemUIs(_finalItems, finalRewardRule);
        InitItemUIs(_dailyItems, dailyRewardRule);
        Highlight(playerRank);
        foreach (MultiSwitcher? switcher in _tierIndexSwitchers)
            if (switcher != null)
                switcher.Switch(index);
    }

    /// <summary>Highlights the row if it contains the player's rank. Call this when the rank has been loaded.</summary>
    public void SetPlayer(int playerRank)
    {
        // Without a range, Highlight would still run and switch the row to the style for other
        // players, so a row that was reset is left alone.
        if (_rewardRange is not null)
            Highlight(playerRank);
    }

    /// <summary>
    /// Prefers the layout element, then the rect, and returns 0 if the row has neither. SetSize
    /// chooses its target in the same order, so keep the two in step. The numeric value of the axis
    /// is the index into the size vector.
    /// </summary>
    public float GetSize(UiAxis axis) =>
        _layoutElement != null ? _layoutElement.PreferredSize[(int)axis]
        : Transform is UiRect rect ? rect.Size[(int)axis]
        : 0f;

    public void SetSize(UiAxis axis, float size)
    {
        if (_layoutElement == null)
            (Transform as UiRect)?.SetSize(axis, size);
        else
        {
            // The size is changed in a local and then assigned as a whole, so that the property's
            // setter receives the new value. The other axis keeps its size.
            Vector2 preferred = _layoutElement.PreferredSize;
            preferred[(int)axis] = size;
            _layoutElement.PreferredSize = preferred;
        }
    }

    /// <summary>
    /// Clears just the stored state. Texts, images and highlight stay as they are until the next
    /// Init.
    /// </summary>
    public void ResetItem()
    {
        _rewardRange = null;
        _index = None;
    }

    /// <summary>Shows the rewards. Hides texts that have no reward.</summary>
    public static void InitRewardTexts(TextCounter?[] texts, RewardRule? rule)
    {
        // A null rule leaves the texts as they are. To hide them, pass a rule without rewards.
        if (rule is null)
            return;
        for (int i = 0; i < texts.Length; i++)
        {
            // The pattern tests the bare reference and ignores an overloaded ==. The second test
            // catches an object that its own operator reports as null.
            if (texts[i] is not { } text || text == null)
                continue;
            // With three texts and rewards of 500 and 0, the first text shows 500, the second is
            // hidden because its value is below 1, and the third because the rule has no reward at
            // index 2.
            bool isShown = i < rule.Rewards.Count && rule.Rewards[i].Value >= 1;
            text.SceneObject.SetActive(isShown);
            if (isShown)
            {
                text.CounterUnit = rule.Rewards[i].Type;
                text.Value = rule.Rewards[i].Value;
            }
        }
    }

    protected override void OnDestroy() => ResetItem();

    /// <summary>
    /// (4, 10) gives "4 - 10" and (3, 3) gives "3". A last rank below the first marks an open
    /// range, so (10, int.MinValue) gives "10+".
    /// </summary>
    private static string FormatRange((int First, int Last) range) =>
        range.First < range.Last ? $"{range.First} - {range.Last}"
        : range.First == range.Last ? $"{range.First}"
        : $"{range.First}+";

    private void ShowRange(string text)
    {
        if (_rangeText != null)
            _rangeText.Text = text;
        if (_localizedRangeText == null)
            return;
        // The same text is registered for each placeholder, so the localized text may use
        // whichever of them it needs.
        ReadOnlySpan<string> placeholders = ["%%currentChampionshipRank%%", "%%currentRanking%%", "%%count%%"];
        foreach (string reserved in placeholders)
            _localizedRangeText.AddReplacementString(reserved, text);
    }

    private void Highlight(int playerRank)
    {
        // Both ends of the range count. An unknown rank such as -1 lies below ranges that start at
        // 1, so no such row is highlighted. An open range ends at int.MinValue, so it doesn't
        // match a real rank either.
        bool isPlayer = _rewardRange is { } range && range.First <= playerRank && playerRank <= range.Last;
        if (_backgroundImage != null)
            _backgroundImage.SetBackground(evenItem: _index % 2 == 0, isPlayer);
        foreach (Switcher? switcher in _currentPlayerSwitchers)
            if (switcher != null)
                switcher.Switch(isPlayer);
    }

    private void InitItemUIs(ItemUI?[] items, RewardRule? rule)
    {
        // As with the reward texts, a null rule keeps the current images and names.
        if (rule is null)
            return;
        for (int i = 0; i < items.Length; i++)
        {
            if (items[i] is not { } slot)
                continue;
            // A slot beyond the end of the rule's items has no id, so its image and name are
            // hidden below.
            string id = i < rule.Items.Count ? rule.Items[i] : "";
            if (slot._itemImage != null)
            {
                // The picture and the name are looked up separately. If the sprite dictionary is
                // missing or has no picture for the id, the image is hidden but the name can still
                // appear.
                Sprite? picture = id.Length == 0 ? null : _rewardItemsSpriteDictionary?.GetSpriteByKey(id);
                slot._itemImage.Sprite = picture;
                slot._itemImage.SceneObject.SetActive(picture != null);
            }
            if (slot._itemNameText == null)
                continue;
            // If the database, the catalog or its description isn't available, the result is null
            // and the name is hidden.
            IPurchasable? thing =
                id.Length == 0 ? null : DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetPurchasable(id);
            slot._itemNameText.SceneObject.SetActive(thing is not null);
            if (thing is not null)
                slot._itemNameText.Text = thing.GetName();
        }
    }
}

/// <summary>A reward of an e-sports event. The names of teams are always hidden.</summary>
public sealed class UIESportsEventRewardListItem : UIEventRewardListItem
{
    [Authored]
    internal Label?[] _teamNameTexts = [];

    public sealed class ESportsItemParameters(
        int index,
        (int First, int Last)? rewardRange,
        RewardRule? finalRewardRule,
        RewardRule? dailyRewardRule,
        int playerRank,
        SpriteDictionary? rewardItemsSpriteDictionary
    ) : ItemParameters(index, rewardRange, finalRewardRule, dailyRewardRule, playerRank, rewardItemsSpriteDictionary);

    /// <summary>
    /// Hides the names after the normal setup. The longer Init overload doesn't pass through here,
    /// so rows of this type should be filled with a parameter object.
    /// </summary>
    public override void Init(ItemParameters parameters)
    {
        base.Init(parameters);
        foreach (Label? name in _teamNameTexts)
            if (name != null)
                name.SceneObject.SetActive(false);
    }
}
