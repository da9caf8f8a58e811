/*
 * Displays one race of a grand prix as a list row and starts it on request. Initialize stores the
 * race and puts the row in its "not raced yet" state, with title, objective and cup positions
 * filled in. ShowCupAndText later fills in and reveals the result, and the play button passes the
 * stored race's ID to MainMenuRaceSelector. Status, tires, weather and temperature are optional
 * parts that the caller sets separately.
 */
using System.Globalization;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu;

namespace Zorvik.Kivo.GrandPrix.UI;

/// <summary>A race of a grand prix in a simple list: its objectives, the result and a start button.</summary>
public sealed class GrandPrixRaceSelectorItem : Component
{
    private const int RankForGold = 1;
    private const int RankForSilver = 2;
    private const int RankForBronze = 3;

    [Authored]
    internal Label _raceTitleText = null!;

    [Authored]
    internal Label _raceObjectiveText = null!;

    [Authored]
    internal Image? _raceStatusImage;

    [Authored]
    internal Image? _tireType;

    [Authored]
    internal Image? _weatherType;

    [Authored]
    internal Label? _temperatureText;

    // Position required for each cup.
    [Authored]
    internal Label _rankForGold = null!;

    [Authored]
    internal Label _rankForSilver = null!;

    [Authored]
    internal Label _rankForBronze = null!;

    [Authored]
    internal Label _playerTimeText = null!;

    [Authored]
    internal Label _resultsQualityText = null!;

    [Authored]
    internal Label _notRacedYetText = null!;

    [Authored]
    internal Image _cupImage = null!;

    [Authored]
    internal string _defaultObjectiveText = "Get ahead of your opponents";

    /// <summary>
    /// Null until Initialize gets a race, and again after OnDestroy; the play button then does
    /// nothing.
    /// </summary>
    private KivoRace? _race;

    public void Initialize(KivoRace? race)
    {
        // A null race leaves the row untouched, including a race stored earlier.
        if (race is null)
            return;
        _race = race;
        SetRaceTitle($"{race.Segment}", 1, race.LapCount);
        SetObjectiveText(_defaultObjectiveText);
        // The order is bronze, silver, gold. All three are ints, so swapped arguments would
        // compile and show wrong positions.
        SetRaceRanksObjectivesText(RankForBronze, RankForSilver, RankForGold);
        ShowNoRacedYetText();
        HidePlayerResults();
    }

    /// <param name="startLap">First lap of the race, from 1. Not shown if it's 1.</param>
    public void SetRaceTitle(string segmentName, int startLap, int numberOfLaps)
    {
        // Also renames the scene object, so a lookup by name has to use the segment name plus
        // "Item".
        SceneObject.Name = segmentName + "Item";
        // From lap 1, one lap gives "(1 Lap)" and five give "(5 Laps)".
        _raceTitleText.Text =
            startLap == 1
                ? $"{segmentName} ({numberOfLaps} Lap{(numberOfLaps < 2 ? "" : "s")})"
                : $"{segmentName} (Lap {startLap} to {startLap + numberOfLaps})";
    }

    public void SetRaceRanksObjectivesText(int bronze, int silver, int gold)
    {
        _rankForBronze.Text = $"P{bronze} = ";
        _rankForSilver.Text = $"P{silver} = ";
        _rankForGold.Text = $"P{gold} = ";
    }

    public void SetObjectiveText(string objectiveText) => _raceObjectiveText.Text = objectiveText;

    public void SetRaceStatus(Color color)
    {
        if (_raceStatusImage != null)
            _raceStatusImage.Color = color;
    }

    public void SetTires(Sprite? tireSprite)
    {
        if (_tireType != null)
            _tireType.Sprite = tireSprite;
    }

    public void SetWeather(Sprite? weatherSprite)
    {
        if (_weatherType != null)
            _weatherType.Sprite = weatherSprite;
    }

    public void SetTemperature(string temperature)
    {
        // Adds the degree sign itself, so pass the bare number.
        if (_temperatureText != null)
            _temperatureText.Text = $"TRACK: {temperature}°";
    }

    public void ShowNoRacedYetText() => _notRacedYetText.SceneObject.SetActive(true);

    public void HideNoRacedYetText() => _notRacedYetText.SceneObject.SetActive(false);

    public void HidePlayerResults() => ShowPlayerResults(false);

    /// <summary>
    /// Leaves the "not raced yet" text alone; HideNoRacedYetText is a separate call.
    /// </summary>
    public void ShowCupAndText(int playerRank, float playerTimeInSeconds, RewardQuality quality)
    {
        Color cupColor = GPEventHelper.GetRewardQualityColor(quality);
        _cupImage.Color = cupColor;
        // The tag below needs whole bytes, which Color32 provides. X2 pads each to two digits:
        // 255, 215, 0 gives "FFD700", whereas an unpadded 0 would shorten the code.
        Color32 color = cupColor;
        // The time is shown in plain seconds with the culture's decimal separator: rank 2 and 92.5
        // give "P2. (92.5)" or "P2. (92,5)".
        _playerTimeText.Text = string.Create(CultureInfo.CurrentCulture, $"P{playerRank}. ({playerTimeInSeconds})");
        _resultsQualityText.Text = $"<color=#{color.R:X2}{color.G:X2}{color.B:X2}>{quality}</color>";
        ShowPlayerResults(true);
    }

    // Bound to the button.
    public void OnPlayButtonPressed() => PlaySelectedRace();

    public void PlaySelectedRace()
    {
        if (_race is { } race)
            MainMenuRaceSelector.TryGetInstance?.StartSelectedRace(race.UniqueID);
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    /// <summary>
    /// Calls the inherited overload with the scene object, so the whole row goes and not just this
    /// component.
    /// </summary>
    public void Destroy() => Destroy(SceneObject);

    protected override void OnDestroy() => _race = null;

    private void ShowPlayerResults(bool isShown)
    {
        _playerTimeText.SceneObject.SetActive(isShown);
        _resultsQualityText.SceneObject.SetActive(isShown);
        // Disables only the image component, so the cup's scene object stays active, unlike those
        // of the two texts.
        _cupImage.Enabled = isShown;
    }
}
