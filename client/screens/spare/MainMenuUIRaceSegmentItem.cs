/*
 * Displays one numbered race row and offers separate switches for the cup with its medal text and
 * for the note about a missing result. The switches don't affect each other, so the caller has to
 * hide one group when it shows the other.
 */
using System.Globalization;
using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A race of a grand prix, with its result or a note that it hasn't been driven yet.</summary>
public sealed class MainMenuUIRaceSegmentItem : Component
{
    private const float SecondsPerMinute = 60f;

    [Authored]
    internal Label _raceIndexAndSegment = null!;

    [Authored]
    internal Label _raceResults = null!;

    [Authored]
    internal Label _raceMedalText = null!;

    [Authored]
    internal Label _notRacedYetText = null!;

    [Authored]
    internal Image _cupImage = null!;

    /// <param name="index">From 1.</param>
    public void SetRaceIndexAndSegment(int index, string segmentName) => _raceIndexAndSegment.Text = $"{index}: <b>{segmentName}</b>";

    public void SetRaceResults(int rank, float raceTimeInSeconds)
    {
        // The cast drops the fraction, and the remainder is printed with three decimals: 83.5
        // seconds give 1 minute and 23.500 seconds. The decimal separator follows the user's
        // culture.
        int minutes = (int)(raceTimeInSeconds / SecondsPerMinute);
        _raceResults.Text = string.Create(
            CultureInfo.CurrentCulture,
            $"<b>P{rank}</b> ({minutes}:{raceTimeInSeconds - minutes * SecondsPerMinute:0.000})"
        );
    }

    public void ShowCupAndText(RewardQuality quality)
    {
        Color color = GPEventHelper.GetRewardQualityColor(quality);
        // The text tag needs two hex digits per channel, so the colour is converted to bytes
        // first: 255, 128, 0 becomes FF8000. Alpha is left out of the tag.
        Color32 bytes = color;
        _raceMedalText.Text = $"<color=#{bytes.R:X2}{bytes.G:X2}{bytes.B:X2}>{quality}</color>";
        _raceMedalText.SceneObject.SetActive(true);
        _cupImage.Color = color;
        _cupImage.Enabled = true;
    }

    public void HideCupAndText()
    {
        _raceMedalText.SceneObject.SetActive(false);
        _cupImage.Enabled = false;
    }

    public void ShowNoRacedYetText() => _notRacedYetText.SceneObject.SetActive(true);

    public void HideNoRacedYetText() => _notRacedYetText.SceneObject.SetActive(false);

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public void Destroy() => Destroy(SceneObject);
}
