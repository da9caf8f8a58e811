/*
 * Shows the season rewards and the minimum cups of the elite tiers, with a tab for each tier.
 * InitializeReward builds the tabs once and fills two dictionaries, both keyed by the id of the
 * tier's season pack, which is also the id of the tab. A tab change goes through OnRankTabChanged
 * to SelectItem, which looks up that id and fills the reward list and the header. The texts are
 * composed while building, so a change of language empties the panel through ResetScreen, and the
 * next InitializeReward builds it again.
 */
using System.Globalization;
using Purchase;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.UI;
using Zorvik.Localization;

namespace Zorvik.Kivo.Elite.UI;

/// <summary>The season rewards of each elite tier. Each tab has the id of the tier's season pack.</summary>
public sealed class EliteRewardDetailPanel : Component
{
    [Authored]
    internal Label _headerTitleText = null!;

    [Authored]
    internal Label _rewardHeaderTitleText = null!;

    [Authored]
    internal Label _rewardHeaderCupsText = null!;

    [Authored]
    internal RankTabWidget _rankTabWidget = null!;

    [Authored]
    internal RewardUIList? _rewardList;

    /// <summary>Contains "%%leagueSeasonName%%".</summary>
    [Authored]
    internal LocalizedString _eliteRewardPopupTitle = new();

    // Contain "%%leagueTier%%".
    [Authored]
    internal LocalizedString _eliteTierName = new();

    [Authored]
    internal LocalizedString _eliteRewardTitle = new();

    /// <summary>
    /// A null value means that no reward was found for a known tier, which differs from a missing
    /// id. The rewards are held here until Clear deletes them.
    /// </summary>
    private readonly Dictionary<int, UIReward?> _rewardsById = [];
    private readonly Dictionary<int, EliteDetailHeaderConfig> _headerById = [];
    private Action? _popupCloseAction;
    private bool _initialized;

    private readonly record struct EliteDetailHeaderConfig(string Title, string Score);

    /// <param name="tierButtonIndex">Index of the tab. A negative value keeps the selected tab, or selects the first tab if none is selected.</param>
    public void InitializeReward(KivoLeagueDescription leagueDescription, Action? popupCloseAction, int tierButtonIndex)
    {
        // A second call before a reset only changes the tab, because running the rest again would
        // add the tabs and attach the handlers twice.
        if (_initialized)
        {
            if (tierButtonIndex >= 0)
                _rankTabWidget.SelectRank(tierButtonIndex, silentSelect: false);
            return;
        }
        _headerTitleText.Text =
            $"{KivoEliteLeaguesTools.GetLocalizedSeasonMonthTitle(' ')} {_eliteRewardPopupTitle.Text.Replace("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT)}";
        // Without a manager or a catalog this is null. AddTier then finds no packs but still adds
        // the tabs and headers.
        PurchaseDescription? goods = DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;
        // Index 0 gets no tab. With a count of 4, tiers 1, 2 and 3 become tabs 0, 1 and 2, so
        // tierButtonIndex counts tabs and not tiers.
        for (int i = 1; i < leagueDescription.GetEliteLeaguesCount(); i++)
        {
            if (leagueDescription.GetEliteLeague(i, clampEliteLeagueIndex: true) is { } tier)
                AddTier(i, tier, goods);
            else
                Logger.LogWarning(nameof(EliteRewardDetailPanel), "leagueDescription shouldn't be null, bypass!");
        }
        // Attached before the selection below, so that a tab change raised by it reaches
        // SelectItem and fills the panel at once.
        _rankTabWidget.TabChangedEvent += OnRankTabChanged;
        // No tab is selected yet during a build, so -1 becomes 0, the first tab.
        _rankTabWidget.SelectRank(Math.Max(tierButtonIndex, 0), silentSelect: false);
        _initialized = true;
        _popupCloseAction = popupCloseAction;
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
    }

    public void SelectItem(int id)
    {
        // A stored null counts as found and is shown as an empty reward. The warning is for ids
        // that AddTier hasn't stored.
        if (_rewardsById.TryGetValue(id, out UIReward? reward))
        {
            if (_rewardList == null)
            {
                Logger.LogWarning(nameof(EliteRewardDetailPanel), "Reward list is null, Abort initialization");
            }
            else
            {
                _rewardList.InitializeReward(
                    reward ?? new UIReward(0, 0, null, null, null, null, null, null),
                    isEventPassPresentAndOwned: false,
                    1f
                );
            }
        }
        else
            Logger.LogWarning(nameof(EliteRewardDetailPanel), $"Can't find any reward with id: {id}");
        if (_headerById.TryGetValue(id, out EliteDetailHeaderConfig header))
            SetHeaderInfo(header.Title, header.Score);
        else
            Logger.LogWarning(nameof(EliteRewardDetailPanel), $"Can't find any reward with id: {id}");
    }

    /// <summary>Clears the panel, for example after a change of language. The panel is rebuilt when it is opened again.</summary>
    public void ResetScreen()
    {
        _rankTabWidget.Unselect();
        // The handler comes off before the tabs are removed, so that their removal can't start a
        // new selection.
        _rankTabWidget.TabChangedEvent -= OnRankTabChanged;
        _rankTabWidget.ClearItems();
        Clear();
    }

    public void SetHeaderInfo(string headerText, string cupsText)
    {
        _rewardHeaderTitleText.Text = headerText;
        _rewardHeaderCupsText.Text = cupsText;
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    // Bound to the button.
    public void Close() => _popupCloseAction?.Invoke();

    protected override void OnDestroy()
    {
        Clear();
        _popupCloseAction = null;
    }

    private void AddTier(int index, KivoEliteLeagueElement tier, PurchaseDescription? goods)
    {
        int id = tier.SeasonRewardShopUID;
        // The catalog key is the id as text, in the invariant culture so that it doesn't depend on
        // the device's language. The pack is null if the catalog or the entry is missing, or if
        // the entry is of another type.
        var pack = goods?.GetCustom(id.ToString(CultureInfo.InvariantCulture)) as SpecialEventPackDescription;
        _rewardsById[id] = UIRewardHelper.GetRewardFromSpecialEventPackDescription(pack);
        string icon = KivoEliteLeaguesTools.GetEliteIcon(index, isTinted: false);
        _rankTabWidget.AddItem(id, $"{icon} {Name(_eliteTierName)}", KivoConstants.UNKNOWN_QUALITY_COLOR, selected: false);
        _headerById[id] = new EliteDetailHeaderConfig(
            $"{icon} {Name(_eliteRewardTitle)}",
            tier.MinCupsPoints.ToString(CultureInfo.InvariantCulture)
        );

        // Puts the tier number into a text: for index 2, "%%leagueTier%%" becomes "2". A text
        // without the placeholder stays as it is.
        string Name(LocalizedString text) => text.Text.Replace("%%leagueTier%%", index.ToString(CultureInfo.InvariantCulture));
    }

    private void OnRankTabChanged(int id)
    {
        // An unknown id is dropped silently here, whereas SelectItem would log two warnings.
        if (_headerById.ContainsKey(id))
            SelectItem(id);
    }

    private void OnLanguageChanged(string language) => ResetScreen();

    /// <summary>
    /// Shared by ResetScreen and OnDestroy. It leaves the tabs alone, so a caller that wants to
    /// build the panel again must remove them first, as ResetScreen does.
    /// </summary>
    private void Clear()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
        // Must run before the dictionary is cleared, since the rewards are reached through it.
        foreach (UIReward? reward in _rewardsById.Values)
            reward?.Delete();
        _rewardsById.Clear();
        _headerById.Clear();
        // Makes the next InitializeReward build the panel instead of only switching the tab.
        _initialized = false;
    }
}
