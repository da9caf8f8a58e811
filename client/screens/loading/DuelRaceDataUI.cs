using Zorvik.Kivo.Race;
using Zorvik.Localization;

namespace Zorvik.Kivo.Duel.UI;

/// <summary>Shows the name and objective of the next race.</summary>
public sealed class DuelRaceDataUI : Component
{
    [Authored]
    internal Label _raceTitleText = null!;

    [Authored]
    internal Label? _raceTitleTutoText;

    /// <summary>Its colour shows the status of the race.</summary>
    [Authored]
    internal Image? _raceStatusImage;

    [Authored]
    internal Label? _raceObjectiveText;

    [Authored]
    internal Label? _raceObjectiveTutoText;

    /// <param name="prefixLocalized">Text id of the mode's name.</param>
    public void Initialize(SegmentType segment, string prefixLocalized)
    {
        string prefix = LocalizationTools.GetText(prefixLocalized);
        string description = DuelRaceMode.GetGameModeDescription(segment);
        // Values after `RaceFinish` don't name a segment. The title is then only the name of the mode.
        SetTitle(
            prefix.Length == 0 ? description
            : segment > SegmentType.RaceFinish ? prefix
            : $"{prefix} - {description}"
        );
        SetObjectiveText(DuelRaceMode.GetGameModeObjective(segment));
    }

    public void SetObjectiveText(string text)
    {
        if (_raceObjectiveText != null)
            _raceObjectiveText.Text = text;
        if (_raceObjectiveTutoText != null)
            _raceObjectiveTutoText.Text = text;
    }

    /// <summary>
    /// Sets the title to the name and laps of a race segment. Ranges include the first lap of the next segment: "Lap 3 to 5" is two laps.
    /// </summary>
    public void ComputeRaceTitle(string segmentName, int startLap, int numberOfLaps)
    {
        string laps = startLap == 1 ? $"{numberOfLaps} Lap{(numberOfLaps < 2 ? "" : "s")}" : $"Lap {startLap} to {startLap + numberOfLaps}";
        SetTitle($"{segmentName} ({laps})");
        SceneObject.Name = $"{segmentName}Item";
    }

    public void SetRaceStatus(Color color)
    {
        if (_raceStatusImage != null)
            _raceStatusImage.Color = color;
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public void Destroy() => Destroy(SceneObject);

    private void SetTitle(string title)
    {
        _raceTitleText.Text = title;
        if (_raceTitleTutoText != null)
            _raceTitleTutoText.Text = title;
    }
}
