/*
 * Tints a stat's value by its ratio: Init takes colours and thresholds from the loaded catalog,
 * and GetColor picks among them.
 */
namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Colours a value by its share of the total.</summary>
public abstract class StatUIBase : IStatUI
{
    /// <summary>Share of each of five equal stats.</summary>
    protected const float EvenRatio = 0.2f;

    // Overridden by the catalog's settings.
    [Authored]
    internal Color _highStatColor = Color.Green;

    [Authored]
    internal Color _mediumStatColor = Color.White;

    [Authored]
    internal Color _lowStatColor = Color.Red;

    [Authored]
    internal float _highStatThreshold = 0.3f;

    [Authored]
    internal float _lowStatThreshold = 0.1f;

    public override void Init()
    {
        // Without a catalog, the authored colours and thresholds stay in use.
        if (RnDHelpers.Catalog?.Description?.GeneralSettings is not { } settings)
        {
            Log.Error("RnDSpider: GraphKivo RnD catalog not loaded !", this);
            return;
        }
        _highStatColor = settings.HighStatColor;
        _mediumStatColor = settings.MediumStatColor;
        _lowStatColor = settings.LowStatColor;
        _highStatThreshold = settings.HighStatThreshold;
        _lowStatThreshold = settings.LowStatThreshold;
    }

    /// <summary>
    /// Both comparisons are strict, so a ratio equal to a threshold is medium. With the authored
    /// 0.3 and 0.1, 0.35 is high, EvenRatio medium and 0.05 low.
    /// </summary>
    protected Color GetColor(float ratio) =>
        ratio > _highStatThreshold ? _highStatColor
        : ratio < _lowStatThreshold ? _lowStatColor
        : _mediumStatColor;
}
