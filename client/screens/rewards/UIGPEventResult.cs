/*
 * Writes a grand prix result into up to two labels. Initialize reads the score and the subscore,
 * chooses their format from the objective type and passes each label to Show, which either hides
 * it or sets its colour and text.
 */
using Zorvik.Kivo.Event;
using Zorvik.Localization;

namespace Zorvik.Kivo.UI;

/// <summary>Shows a result of a grand prix as text: a time, or a position and its time.</summary>
[Storable]
public class UIGPEventResult
{
    [Authored]
    internal Label? _score;

    [Authored]
    internal Label? _subScore;

    /// <summary>
    /// Kept for derived classes; this class only stores it.
    /// </summary>
    protected GPEventResult? _gpEventScore;

    /// <summary>Shows a result. Hides the labels for which the result has no value.</summary>
    public virtual void Initialize(GPEventResult result, Color textColor)
    {
        _gpEventScore = result;
        bool hasScore = result.TryGetScore(out float score);
        bool hasSubScore = result.TryGetSubScore(out float subScore);
        string? scoreText = null;
        string? subScoreText = null;
        switch (result.ObjectiveType)
        {
            case KivoEventObjectiveType.Time:
                scoreText = FormatTime(score);
                // A time result has one value to show, so the second label is hidden even if the
                // result has a subscore.
                hasSubScore = false;
                break;
            case KivoEventObjectiveType.Rank:
                // The score arrives as a float and the cast drops its fraction: 3.0 becomes 3 and
                // is then formatted as an ordinal.
                scoreText = LocalizationTools.FormatOrdinal((int)score);
                subScoreText = FormatTime(subScore);
                break;
            default:
                Logger.LogError(nameof(UIGPEventResult), $"Invalid objective type :{result.ObjectiveType}");
                break;
        }
        Show(_score, hasScore, scoreText, textColor);
        Show(_subScore, hasSubScore, subScoreText, textColor);
    }

    private static string FormatTime(float seconds) => StringFormattingTools.FormatTime(seconds, noSign: true);

    private static void Show(Label? label, bool isShown, string? text, Color color)
    {
        if (label == null)
            return;
        label.SceneObject.SetActive(isShown);
        if (!isShown)
            return;
        label.Color = color;
        // Null leaves the label's text as it was, which happens for an objective type that
        // Initialize doesn't know.
        if (text is not null)
            label.Text = text;
    }
}
