/*
 * Fills the front of a large card, either from a description alone or from a part of the player.
 * Both Init methods call Begin first, which resets the animations and sets the preview flag, and
 * then write the head, the stats and the progress. ShowStats packs the stats that are at least 1
 * into the first lines and counts them in _statNumber, which AnimateNextStat later uses as its
 * limit. In a preview the new values are highlighted, and cards with matching labels show the
 * current values too.
 */
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>The front of a large card: the part's stats at its current or next level, and the number of copies.</summary>
public sealed partial class PartFrontDisplayer : RnDUIComponent
{
    private const string LevelPlaceholder = "%%partLevel%%";
    /// <summary>
    /// Marks an override as absent. In _requiredPartCount it is a negative number, so it also
    /// selects the display for the last level.
    /// </summary>
    private const int NoOverride = -1;

    [Authored]
    internal LocalizedRichText _levelText = null!;

    [Authored]
    internal Label _partName = null!;

    [Authored]
    internal Label _pi = null!;

    [Authored]
    internal Label? _cost;

    [Authored]
    internal Label? _partCountText;

    /// <summary>One line for each stat. The next two arrays contain the lines' objects and clips.</summary>
    [Authored]
    internal PartStatReveal[] _stats = [];

    [Authored]
    internal SceneObject[] _statsDisplayers = [];

    [Authored]
    internal ClipPlayer[] _animStats = [];

    [Authored]
    internal ClipPlayer? _animPi;

    [Authored]
    internal Label[] _textToColorByRarity = [];

    [Authored]
    internal Image[] _toColorByRarity = [];

    [Authored]
    internal Image _icon = null!;

    [Authored]
    internal SceneObject? _newPartFeedbackDisplay;

    [Authored]
    internal UiRect? _progressContainer;

    [Authored]
    internal Image? _progressBar;

    /// <summary>The part's current values beside those of the next level.</summary>
    [Authored]
    internal LocalizedRichText? _oldLevel;

    /// <summary>
    /// Filled only if there are as many labels as entries in _stats.
    /// </summary>
    [Authored]
    internal Label[] _oldStatsValues = [];

    [Authored]
    internal Label? _oldPi;

    [Authored]
    internal Color _upgradedStatsColor = Color.White;

    /// <summary>Delay from one line to the next, in seconds. The lowest line appears first.</summary>
    [Authored]
    internal float _defaultWaitTime = 0.4f;

    /// <summary>
    /// Number of lines that ShowStats has filled, always from index 0 without gaps.
    /// </summary>
    private int _statNumber;
    /// <summary>
    /// Copies needed for the next level. A negative value means that the last level is reached, see
    /// HasLastLevel.
    /// </summary>
    private int _requiredPartCount;
    /// <summary>
    /// The number on the card, from which CountUp starts. CountUp changes it only when it ends.
    /// </summary>
    private int _displayedPartCount;
    private bool _isUpgradePreview;

    /// <summary>Shows a part that the player doesn't have yet.</summary>
    public void Init(PerformancePartDescription partDescription, bool displayProgress)
    {
        Begin(isPreview: false, partDescription.IsLegendary);
        _levelText.AddReplacementString(LevelPlaceholder, "1");
        // The entry at index 1 gives the requirement for a part at level 1. If the catalog, the
        // entry or its count is missing, the card uses the display for the last level.
        _requiredPartCount = RnDHelpers.Catalog?.Description?.UpgradeLevels.ElementAtOrDefault(1)?.GetPartCount(partDescription.Rarity)
            ?? NoOverride;
        ShowHead(partDescription);
        ShowStats(new RuntimePerformanceStats(partDescription.PerformanceStats), partDescription, isDelayed: false);
        ShowProgress(false);
        DisplayNewFeedback(true);
    }

    /// <param name="levelOffset">1 shows the part at its next level.</param>
    /// <param name="overridePartCount">-1 for the actual number of copies.</param>
    /// <param name="overrideRequiredPartCount">-1 for the number that the next level requires.</param>
    public void Init(PerformancePart part, bool displayProgress, int levelOffset, int overridePartCount, int overrideRequiredPartCount)
    {
        // A part without a description leaves the card as it was.
        if (part.Description is not { } description)
            return;
        Begin(isPreview: levelOffset > 0, description.IsLegendary);
        _levelText.AddReplacementString(LevelPlaceholder, $"{part.Level + levelOffset}");
        ShowHead(description);
        if (_oldLevel != null && _oldStatsValues.Length == _stats.Length)
        {
            _oldLevel.AddReplacementString(LevelPlaceholder, $"{part.Level}");
            ShowOldStats(part.CurrentStats, description);
        }
        // An offset of 0 gives the current stats. For a part at level 3, an offset of 1 adds one
        // upgrade, and the title shows 4. The lines are delayed only in a preview on a card
        // without stat clips.
        ShowStats(
            part.CurrentStats + part.GetUpgradeStats() * levelOffset,
            description,
            isDelayed: _isUpgradePreview && _animStats.Length == 0
        );
        if (displayProgress)
            _displayedPartCount = overridePartCount == NoOverride ? part.PartCount : overridePartCount;
        DisplayNewFeedback(part.Level == 1 && (overridePartCount == 1 || part.PartCount == 0));
        // Must be set before ShowProgress, because WriteCount uses it for the text and the fill.
        _requiredPartCount = overrideRequiredPartCount == NoOverride ? part.GetRequiredPartCount() : overrideRequiredPartCount;
        ShowProgress(displayProgress);
    }

    /// <summary>
    /// Replaces the whole color including its alpha, while PartBackDisplayer keeps the alpha of
    /// each image.
    /// </summary>
    public void InitColors(Color color)
    {
        foreach (Label text in _textToColorByRarity)
            text.Color = color;
        foreach (Image image in _toColorByRarity)
            image.Color = color;
    }

    public void DisplayNewFeedback(bool display)
    {
        if (_newPartFeedbackDisplay != null)
            _newPartFeedbackDisplay.SetActive(display);
    }

    /// <summary>Shows a stat. Nothing calls this method.</summary>
    public void AskDisplayStat(int statIndex)
    {
        if (statIndex < _statNumber && statIndex < _statsDisplayers.Length)
            _statsDisplayers[statIndex].SetActive(true);
    }

    private static string Write(int value, PerformancePartDescription part) => part.IsLegendary ? $"{value}%" : $"{value}";

    private void ShowHead(PerformancePartDescription part)
    {
        _partName.Text = PerformancePartUI.NameOf(part);
        if (_cost != null)
            _cost.Text = $"{part.Cost}";
        _icon.Sprite = RnDIconCache.TryGetInstance?.GetPerformancePartIcon(part.SpriteBundlePath);
        // Without an icon cache or a sprite the image is hidden, so that no empty image appears.
        _icon.SceneObject.SetActive(_icon.Sprite is not null);
    }

    private void ShowStats(RuntimePerformanceStats stats, PerformancePartDescription part, bool isDelayed)
    {
        _pi.Text = part.IsLegendary ? "" : HighlightUpgrade($"{stats.VehiclePI}");
        foreach (SceneObject line in _statsDisplayers)
            line.SetActive(false);
        Color color = _palette?.GetRarityColor(part.Rarity) ?? Color.White;
        _statNumber = 0;
        // Runs through the enum by value, so a stat appears only if its value lies between those
        // of Power and Starter.
        for (RnDPerformanceStat stat = RnDPerformanceStat.Power; stat <= RnDPerformanceStat.Starter; stat++)
        {
            if (stats[stat] < 1)
                continue;
            // All lines are taken, so the remaining stats are dropped. A card that has no lines at
            // all does this without an error.
            if (_statNumber == _stats.Length)
            {
                if (_stats.Length > 0)
                    Log.Error($"there should be maximum {_stats.Length} stats affected!", this);
                return;
            }
            _stats[_statNumber]
                .SetValues(RnDHelpers.GetPerformanceStatLocalization(stat), HighlightUpgrade(Write(stats[stat], part)), color);
            // An inactive card shows its lines at once instead of starting a routine.
            if (!isDelayed || !IsActiveAndEnabled)
                _statsDisplayers[_statNumber].SetActive(true);
            else
                StartRoutine(ShowLater(_statNumber));
            _statNumber++;
        }
    }

    private void ShowOldStats(RuntimePerformanceStats stats, PerformancePartDescription part)
    {
        foreach (Label value in _oldStatsValues)
            value.Text = "";
        if (_oldPi != null)
            _oldPi.Text = part.IsLegendary ? "" : $"{stats.VehiclePI}";
        int shown = 0;
        // Uses the same order and the same minimum as ShowStats.
        for (RnDPerformanceStat stat = RnDPerformanceStat.Power; stat <= RnDPerformanceStat.Starter; stat++)
            if (stats[stat] >= 1 && shown < _oldStatsValues.Length)
                _oldStatsValues[shown++].Text = Write(stats[stat], part);
    }

    /// <summary>Highlights the values of the next level.</summary>
    private string HighlightUpgrade(string value)
    {
        if (!_isUpgradePreview)
            return value;
        return $"<color=#{Hex(_upgradedStatsColor.R)}{Hex(_upgradedStatsColor.G)}{Hex(_upgradedStatsColor.B)}>{value}</color>";

        // Turns a color component from 0 to 1 into two hexadecimal digits: 1 gives FF, and 0.5
        // gives 80, because 127.5 is rounded to 128.
        static string Hex(float part) => ((int)MathF.Round(part * 255f)).ToString("X2");
    }

    private System.Collections.IEnumerator ShowLater(int line)
    {
        yield return new WaitSeconds((_statsDisplayers.Length - line) * _defaultWaitTime);
        _statsDisplayers[line].SetActive(true);
    }
}
