using Zorvik.Kivo.Race;
using Zorvik.Localization;

namespace Zorvik.Kivo.Duel.UI;

/// <summary>Names the race that is about to start, and what it takes to win.</summary>
public sealed class DuelRaceDataUI : Component
{
    [Authored] internal Label _raceTitleText = null!;
    [Authored(Optional = true)] internal Label? _raceTitleTutoText;
    [Authored(Optional = true)] internal Label? _raceObjectiveText;
    [Authored(Optional = true)] internal Label? _raceObjectiveTutoText;

    /// <param name="prefixLocalized">The text that names the mode.</param>
    public void Initialize(SegmentType segment, string prefixLocalized)
    {
        string prefix = LocalizationTools.GetText(prefixLocalized), description = DuelRaceMode.GetGameModeDescription(segment);
        // A whole race, or a drive alone, has no part to name.
        _raceTitleText.Text = prefix.Length == 0 ? description : segment > SegmentType.RaceFinish ? prefix : $"{prefix} - {description}";
        if (_raceTitleTutoText != null) _raceTitleTutoText!.Text = _raceTitleText.Text;
        SetObjectiveText(DuelRaceMode.GetGameModeObjective(segment));
    }

    public void SetObjectiveText(string text)
    {
        if (_raceObjectiveText != null) _raceObjectiveText!.Text = text;
        if (_raceObjectiveTutoText != null) _raceObjectiveTutoText!.Text = text;
    }

    public void Show() => SceneObject.SetActive(true);
    public void Hide() => SceneObject.SetActive(false);
}
