/*
 * Fills in the numbers on a part's card: its performance index, the bonus that a legendary part
 * gives or a standard part receives, the stat by which the player sorts, and the rows of the
 * enlarged card. UpdatePI writes the index and returns the stats that UpdateBonusStats then draws,
 * so both run together when a card is set up or its part changes. On a legendary card the bonus
 * and the sort indicator take turns, and the indicator's active flag decides which one shows. Text
 * and visibility are set separately, so a hidden label can still hold a value that later code
 * reads.
 */
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

// The part's stats, and the bonuses of legendary parts.
public sealed partial class PerformancePartUI
{
    /// <summary>A line with the name and the value of a stat.</summary>
    [Storable]
    public sealed class Stat
    {
        [Authored]
        internal SceneObject _sceneObject = null!;

        [Authored]
        internal Label _label = null!;

        [Authored]
        internal Label _value = null!;

        public SceneObject SceneObject => _sceneObject;
        public Label Label => _label;
        public Label Value => _value;
    }

    /// <summary>The last stat that cards show. <see cref="RnDPerformanceStat.Starter"/> isn't shown.</summary>
    private const RnDPerformanceStat LastShownStat = RnDPerformanceStat.Handling;

    [Authored]
    internal Label _PI = null!;

    [Authored]
    internal Label _notFoundPI = null!;

    /// <summary>Parent of the stats. Only visible on the enlarged card.</summary>
    [Authored]
    internal SceneObject? _statGO;

    /// <summary>
    /// The number of rows limits how many stats the enlarged card can show. UpdateBigCardStats
    /// fills them from the first one and leaves the rest hidden.
    /// </summary>
    [Authored]
    internal List<Stat> _stats = [];

    // The bonus that a legendary part gives, or that another part receives.
    [Authored]
    internal SceneObject _singleStatLegendaryLayer = null!;

    [Authored]
    internal Label _PIBoostPercentage = null!;

    [Authored]
    internal SceneObject? _dualStatIconLayer;

    /// <summary>
    /// Shares its indexes with _legendaryBonusStats and needs at least as many entries, because
    /// ShowEachBonus takes its bounds from the labels alone.
    /// </summary>
    [Authored]
    internal Image[] _legendaryPartIcons = [];

    [Authored]
    internal Label[] _legendaryBonusStats = [];

    [Authored]
    internal Label? _legendaryPartStatName;

    /// <summary>One icon for each stat.</summary>
    [Authored]
    internal List<Sprite?> _iconStats = [];

    // The stat by which the player has sorted the parts.
    [Authored]
    internal Label _statPointsIndicator = null!;

    [Authored]
    internal Label _statPointsName = null!;

    [Authored]
    internal SceneObject? _statPointsBackground;

    private RuntimePerformanceStats _bonusStats;
    /// <summary>
    /// The stat from the last ShowStatPointsIndicator call, kept so that a language change, an
    /// upgrade or a new bonus can redraw the indicator.
    /// </summary>
    private RnDPerformanceStat _displayedStat = RnDPerformanceStat.Aero;

    /// <summary>The card that this one enlarges.</summary>
    private PerformancePartUI? _shownCard;

    public IReadOnlyList<Stat> Stats => _stats;

    /// <summary>
    /// The points that a legendary part adds to all standard parts of the deck, or that a standard part gains from legendary parts.
    /// </summary>
    public RuntimePerformanceStats BonusStat
    {
        // An enlarged copy reads the total of the card it shows, so it also sees a bonus that
        // changes later. The setter and UpdateStandardPartBonusStat still write to this card's own
        // field.
        get => _shownCard != null ? _shownCard.BonusStat : _bonusStats;
        set => _bonusStats = value;
    }

    /// <summary>
    /// DisplayIndicator switches this object, and the bonus code reads it back to keep the bonus
    /// hidden while the indicator is up.
    /// </summary>
    private bool IsIndicatorShown => _statPointsIndicator.SceneObject.ActiveSelf;
    /// <summary>
    /// Counts the stats of the owned part. Without a part the comparison is with null and gives
    /// false, even if the description of a legendary part has several stats.
    /// </summary>
    private bool HasManyStats => IsLegendary && _part?.CurrentStats.GetStatCount() > 1;

    /// <summary>Updates the performance index on the card. Returns the stats to show as a bonus.</summary>
    public RuntimePerformanceStats? UpdatePI()
    {
        if (_partDesc is not { } description)
            return null;
        switch (_state)
        {
            // Nobody owns a part here, so the base stats of the description are used. A legendary
            // part gets no index, but its stats are still returned as a bonus.
            case PerformancePartState.NotFound:
                string performance = IsLegendary ? "" : $"{description.PerformanceStats.VehiclePI}";
                _notFoundPI.Text = performance;
                _PI.Text = performance;
                return new RuntimePerformanceStats(description.PerformanceStats);
            // The index of a legendary part is the points it adds to the deck, and its own stats
            // are the bonus. A standard part returns null, which makes UpdateBonusStats hide the
            // bonus.
            case PerformancePartState.Found when _part is { } part:
                _PI.Text = $"{(IsLegendary ? BonusStat : part.CurrentStats).VehiclePI}";
                _notFoundPI.Text = IsLegendary ? "" : _PI.Text;
                return IsLegendary ? part.CurrentStats : null;
            default:
                return null;
        }
    }

    /// <param name="newStats">Null hides them.</param>
    public void UpdateBonusStats(RuntimePerformanceStats? newStats)
    {
        // Only a legendary part with two or more stats gets the layer with one icon for each stat,
        // which takes the place of the default icon.
        bool hasMany = newStats is { } many && IsLegendary && many.GetStatCount() > 1;
        _defaultIcon.SceneObject.SetActive(!hasMany);
        if (_dualStatIconLayer != null)
            _dualStatIconLayer.SetActive(hasMany);
        if (newStats is not { } stats)
        {
            _singleStatLegendaryLayer.SetActive(false);
            return;
        }
        if (hasMany)
        {
            _singleStatLegendaryLayer.SetActive(false);
            ShowEachBonus(stats);
            return;
        }
        // A legendary part gives percentages and a standard part receives points, so a value of 5
        // reads "+5%" on the first and "+5" on the second.
        _PIBoostPercentage.Text = IsLegendary ? $"+{stats.VehiclePI}%" : $"+{stats.VehiclePI}";
        // A standard card only gets its text here. ShowBonusStat makes the layer visible.
        if (IsLegendary)
            _singleStatLegendaryLayer.SetActive(!IsIndicatorShown);
    }

    /// <summary>Updates the card of a legendary part after its <see cref="BonusStat"/> has changed.</summary>
    public void UpdateLegendaryPartBonusStat()
    {
        if (_state == PerformancePartState.Locked)
            return;
        _PI.Text = _notFoundPI.Text = $"{BonusStat.VehiclePI}";
        if (_part is not { } part)
            return;
        UpdateBonusStats(part.CurrentStats);
        _statPointsIndicator.Text = $"{BonusStat[_displayedStat]}";
    }

    /// <summary>Adds the bonus from one legendary part to the total on this card.</summary>
    public void UpdateStandardPartBonusStat(IPerformanceStats stats)
    {
        // Adds up over several calls, so ResetBonusStats has to run before the legendary parts are
        // counted again, or their bonuses count twice.
        _bonusStats += new RuntimePerformanceStats(stats);
        UpdateBonusStats(_bonusStats);
    }

    public void ResetBonusStats()
    {
        _bonusStats = default;
        UpdateBonusStats(null);
    }

    public void ShowBonusStat() => DisplayBonusStat(true);

    public void HideBonusStat() => DisplayBonusStat(false);

    /// <summary>Shows the points of a stat, unless the part can be upgraded.</summary>
    public void ShowStatPointsIndicator(RnDPerformanceStat stat)
    {
        if (_part is not { } part)
            return;
        _displayedStat = stat;
        _statPointsName.Text = RnDHelpers.GetPerformanceStatLocalization(stat);
        RuntimePerformanceStats values = part.CurrentStats;
        if (IsLegendary)
        {
            // HideBonusStat only affects a legendary part with several stats, so the layer for a
            // single one is switched off separately.
            HideBonusStat();
            _singleStatLegendaryLayer.SetActive(false);
            values = BonusStat;
        }
        _statPointsIndicator.Text = $"{values[stat]}";
        DisplayIndicator(!part.IsUpgradable());
    }

    public void HideStatPointsIndicator()
    {
        if (IsLegendary && _part is not null)
        {
            // Brings back the layer for one bonus or the layer for several, depending on the part.
            // ShowBonusStat then turns on the labels of the second kind.
            _singleStatLegendaryLayer.SetActive(!HasManyStats);
            if (_dualStatIconLayer != null)
                _dualStatIconLayer.SetActive(HasManyStats);
            ShowBonusStat();
        }
        // Hiding the indicator isn't enough, because DisableBigCard would show it again if its
        // text weren't blank.
        _statPointsName.Text = "";
        _statPointsIndicator.Text = "";
        DisplayIndicator(false);
    }

    // The enlarged card.

    public void EnableBigCard()
    {
        if (_part is not { } part)
            return;
        if (_statGO != null)
            _statGO.SetActive(true);
        if (_nameText != null)
            _nameText.SceneObject.SetActive(true);
        if (IsLegendary && !HasManyStats)
        {
            // The card already shows the only value of this part, so just add the part's name.
            if (_legendaryPartStatName != null)
                _legendaryPartStatName.SceneObject.SetActive(true);
            foreach (Stat row in _stats)
                row.SceneObject.SetActive(false);
        }
        else
        {
            UpdateBigCardStats(part.CurrentStats, _stats, showPercents: IsLegendary);
            HideBonusStat();
        }
        DisplayIndicator(false);
    }

    public void DisableBigCard()
    {
        // EnableBigCard hides the indicator but keeps its text, so a text that isn't blank means
        // that the indicator has to return.
        DisplayIndicator(!string.IsNullOrWhiteSpace(_statPointsIndicator.Text));
        HideBigTexts();
    }

    public void UpdateBigCardStats(IPerformanceStats? perfStats, IReadOnlyList<Stat> stats, bool showPercents)
    {
        if (perfStats is null || _partDesc is not { } description)
            return;
        // The rows are reused. Without this, a part with fewer stats would leave rows of the
        // previous part visible.
        foreach (Stat row in stats)
            row.SceneObject.SetActive(false);
        int shown = 0;
        for (RnDPerformanceStat stat = RnDPerformanceStat.Power; stat <= LastShownStat && shown < stats.Count; stat++)
        {
            // The base stats of the description choose the rows, while the values come from
            // perfStats. If only Power and Handling are nonzero in the description, they take rows
            // 0 and 1.
            if (description.PerformanceStats.GetStat(stat) == 0)
                continue;
            Stat row = stats[shown++];
            row.SceneObject.SetActive(true);
            row.Label.Text = RnDHelpers.GetPerformanceStatLocalization(stat);
            row.Label.Color = Color.White;
            row.Value.Text = showPercents ? $"{perfStats.GetStat(stat)}%" : $"{perfStats.GetStat(stat)}";
            row.Value.Color = showPercents && _palette is { } colors ? colors.LegendaryRarity : Color.White;
        }
    }

    private void UpdateStatNames()
    {
        if (_legendaryPartStatName != null && _partDesc is { } description)
            _legendaryPartStatName.Text = description.Name;
        if (IsIndicatorShown)
            _statPointsName.Text = RnDHelpers.GetPerformanceStatLocalization(_displayedStat);
        // Refills the rows under the same condition as EnableBigCard, and only while they are
        // visible. Hidden rows get their new names when the card is next enlarged.
        if (_part is { } part && _statGO is { ActiveSelf: true } && (!IsLegendary || HasManyStats))
            UpdateBigCardStats(part.CurrentStats, _stats, showPercents: IsLegendary);
    }

    private void HideBigTexts()
    {
        ReadOnlySpan<SceneObject?> bigTexts = [_nameText?.SceneObject, _legendaryPartStatName?.SceneObject, _statGO];
        foreach (SceneObject? target in bigTexts)
            if (target != null)
                target.SetActive(false);
    }

    private void DisplayIndicator(bool isShown)
    {
        _statPointsIndicator.SceneObject.SetActive(isShown);
        _statPointsName.SceneObject.SetActive(isShown);
        if (_statPointsBackground != null)
            _statPointsBackground.SetActive(isShown);
    }

    private void DisplayBonusStat(bool isShown)
    {
        // A legendary part with one stat matches neither branch. UpdateBonusStats and the
        // indicator methods switch its layer themselves.
        if (!IsLegendary)
            _singleStatLegendaryLayer.SetActive(isShown);
        else if (HasManyStats)
            foreach (Label bonus in _legendaryBonusStats)
                bonus.SceneObject.SetActive(isShown);
    }

    private void ShowEachBonus(RuntimePerformanceStats stats)
    {
        int shown = 0;
        for (RnDPerformanceStat stat = RnDPerformanceStat.Power; stat <= LastShownStat && shown < _legendaryBonusStats.Length; stat++)
        {
            if (stats[stat] <= 0)
                continue;
            // The stat's number is its index in _iconStats. A missing entry gives null instead of
            // an exception.
            _legendaryPartIcons[shown].Sprite = _iconStats.ElementAtOrDefault((int)stat);
            _legendaryBonusStats[shown].Text = $"+{stats[stat]}%";
            _legendaryBonusStats[shown++].SceneObject.SetActive(!IsIndicatorShown);
        }
        // Clears the slots that an earlier part may have filled. With two bonuses and three
        // labels, only slot 2 is cleared.
        for (; shown < _legendaryBonusStats.Length; shown++)
        {
            _legendaryPartIcons[shown].Sprite = null;
            _legendaryBonusStats[shown].SceneObject.SetActive(false);
        }
    }
}
