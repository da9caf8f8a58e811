using Zorvik.Kivo.Race;
using Zorvik.Localization;

namespace Zorvik.Kivo.Duel.UI;

/// <summary>Names the race that is about to start, and what it takes to win.</summary>
public sealed class DuelRaceDataUI : Component
{
    [Authored] internal Label _raceTitleText = null!;
    [Authored(Optional = true)] internal Label? _raceTitleTutoText;

    /// <summary>The picture's colour says how the race stands.</summary>
    [Authored(Optional = true)] internal Image? _raceStatusImage;
    [Authored(Optional = true)] internal Label? _raceObjectiveText;
    [Authored(Optional = true)] internal Label? _raceObjectiveTutoText;

    /// <param name="prefixLocalized">The text that names the mode.</param>
    public void Initialize(SegmentType segment, string prefixLocalized)
    {
        string prefix = LocalizationTools.GetText(prefixLocalized), description = DuelRaceMode.GetGameModeDescription(segment);
        // A whole race, or a drive alone, has no part to name.
        SetTitle(prefix.Length == 0 ? description : segment > SegmentType.RaceFinish ? prefix : $"{prefix} - {description}");
        SetObjectiveText(DuelRaceMode.GetGameModeObjective(segment));
    }

    public void SetObjectiveText(string text)
    {
        if (_raceObjectiveText != null) _raceObjectiveText.Text = text;
        if (_raceObjectiveTutoText != null) _raceObjectiveTutoText.Text = text;
    }

    /// <summary>Names a part of a race by its laps. Parts that begin later also tell in which lap the next one begins.</summary>
    public void ComputeRaceTitle(string segmentName, int startLap, int numberOfLaps)
    {
        string laps = startLap == 1 ? $"{numberOfLaps} Lap{(numberOfLaps < 2 ? "" : "s")}" : $"Lap {startLap} to {startLap + numberOfLaps}";
        SetTitle($"{segmentName} ({laps})");
        SceneObject.Name = $"{segmentName}Item";
    }

    public void SetRaceStatus(Color color)
    {
        if (_raceStatusImage != null) _raceStatusImage.Color = color;
    }

    public void Show() => SceneObject.SetActive(true);
    public void Hide() => SceneObject.SetActive(false);
    public void Destroy() => Destroy(SceneObject);

    private void SetTitle(string title)
    {
        _raceTitleText.Text = title;
        if (_raceTitleTutoText != null) _raceTitleTutoText.Text = title;
    }
}
