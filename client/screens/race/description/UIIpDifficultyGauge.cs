/*
 * Compares a car's performance with the value suggested for a race and shows the resulting
 * difficulty as coloured rows and a label. Both Init overloads just find the car's value; Show
 * then works out the difficulty, fills the gauge through SetLevel and raises ChangeColor. SetEmpty
 * goes straight to SetLevel with zero rows, so listeners aren't told.
 */
using QuorProfile;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

/// <summary>Shows how difficult a race is with a certain car. More coloured rows mean a harder race.</summary>
public sealed class UIIpDifficultyGauge : Component
{
    [Authored]
    internal List<Image> _rowList = [];

    [Authored]
    internal Label _textChampionshipIp = null!;

    [Authored]
    internal Label _textDifficulty = null!;

    private Listeners<Action<Color>> _changeColor;

    /// <summary>Raised when the gauge shows a difficulty, with its colour.</summary>
    public event Action<Color> ChangeColor
    {
        add => _changeColor.Add(value);
        remove => _changeColor.Remove(value);
    }

    public Label TextChampionshipIp => _textChampionshipIp;

    // Return false if the car's performance isn't known yet.

    public bool Init(VehicleStatistics vehicleStatistics, MapRace race) => Show((int)vehicleStatistics.OverallIP, race);

    public bool Init(QuorVehicleProfile vehicleProfile, MapRace race) =>
        Show(VehicleHelpers.GetVehicleIP(vehicleProfile.UniqueID, race.GetRoadType()), race);

    public void SetEmpty() => SetLevel(0, Levels?.DisabledColor ?? Color.White, "");

    protected override void OnDestroy() => _changeColor = default;

    /// <summary>
    /// Callers must expect null; they then fall back to white and an empty label.
    /// </summary>
    private static IPDifficultyLevels? Levels => IPDifficultyLevels.Get();

    private bool Show(int vehicleIP, MapRace race)
    {
        // A fractional OverallIP such as 0.9 was cut to 0 and also ends here. The gauge keeps what
        // it showed before.
        if (vehicleIP < 1)
        {
            Logger.LogWarning(nameof(UIIpDifficultyGauge), "Can't get ip now. AnalyticsVehicleStatistics not ready?");
            return false;
        }
        int suggested = EventHelpers.GetSuggestedIP(race);
        int difficulty = VehicleHelpers.GetChampionshipIpDifficulty(vehicleIP, suggested);
        Color color = Levels?.GetDifficultyColor(difficulty) ?? Color.White;
        SetLevel(difficulty, color, Levels?.GetDifficultyLabel(difficulty) ?? "");
        _textChampionshipIp.Text = $"{suggested}";
        _changeColor.Alive?.Invoke(color);
        return true;
    }

    private void SetLevel(int rows, Color color, string difficulty)
    {
        // With five rows and a difficulty of 2, rows 0 and 1 get the colour and rows 2 to 4 the
        // disabled one. A difficulty above the row count colours the whole list.
        for (int i = 0; i < _rowList.Count; i++)
            _rowList[i].Color = i < rows ? color : Levels?.DisabledColor ?? Color.White;
        _textDifficulty.Text = difficulty;
        _textDifficulty.Color = color;
    }
}
