/*
 * Lists the catalog's single player races as numbered challenges, each with its track and a play
 * button. InitializePanel shows the menu header and calls Fill, which destroys the old items and
 * clones one for each race whose track is found. Each item keeps its race, so that its button
 * handler can pass the race ID to the race selector component in the scene. Whether an item looks
 * locked depends on its track, not on the player's progress.
 */
using System.Globalization;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Single.UI;

/// <summary>An early version of the single race page. Each race has its own button.</summary>
public sealed class MainMenuSinglePlayerRaceSelectorPanel : MainMenuPanel
{
    [Authored]
    internal Label? _singlePlayerLeagueTitle;

    [Authored]
    internal Transform? _raceGridRoot;

    [Authored]
    internal SinglePlayerRaceSelectorItem? _raceGridItemTemplate;

    private readonly List<SinglePlayerRaceSelectorItem> _raceGridItems = [];

    public IReadOnlyList<SinglePlayerRaceSelectorItem> RaceGridItems => _raceGridItems;

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        parentMenu.ShowHeader();
        Fill();
    }

    public void SetGrandPrixEventTitle(string title)
    {
        if (_singlePlayerLeagueTitle != null)
            _singlePlayerLeagueTitle.Text = title;
    }

    // Bound to the button.
    public void OnBackButtonPressed() => ParentMenu?.PopMenuPanelToInitialPanel();

    internal void Fill()
    {
        // The template only serves as the source of the clones, so it is hidden even if the
        // catalog turns out to be missing.
        if (_raceGridItemTemplate != null)
            _raceGridItemTemplate.Hide();
        foreach (SinglePlayerRaceSelectorItem item in _raceGridItems)
            item.Destroy();
        _raceGridItems.Clear();
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>() is not { } races)
            return;
        foreach (KivoRace race in races.Races.Values.Where(static race => race.GameMode == GameManager.DunvikGameModes.Single))
        {
            // The track is checked first, so a race without a known track creates no item and
            // leaves no gap in the numbering.
            if (races.FindTrack(race.TrackUID) is not KivoTrack track || CreateItem() is not { } item)
                continue;
            // CreateItem has already added the item, so the count is its number starting at 1: the
            // first item becomes challenge 1.
            item.Initialize(_raceGridItems.Count, race, track);
            if (track.AllowInBuild)
                item.Unlock();
            else
                item.Lock();
        }
    }

    protected override void OnDestroy()
    {
        // Only drops the references; unlike Fill, it doesn't destroy the items one by one.
        _raceGridItems.Clear();
        base.OnDestroy();
    }

    /// <summary>
    /// Returns null after a warning if the grid or the template isn't assigned. Fill then skips
    /// that race, so the warning is repeated for each race with a known track.
    /// </summary>
    private SinglePlayerRaceSelectorItem? CreateItem()
    {
        if (_raceGridRoot == null || _raceGridItemTemplate == null)
        {
            Logger.LogWarning(
                nameof(MainMenuSinglePlayerRaceSelectorPanel),
                "Try to add segment item but missing inspector reference link : Abort"
            );
            return null;
        }
        SinglePlayerRaceSelectorItem item = Clone(_raceGridItemTemplate, _raceGridRoot);
        item.Show();
        _raceGridItems.Add(item);
        return item;
    }
}

/// <summary>A race in the early version of the single race page.</summary>
public sealed class SinglePlayerRaceSelectorItem : Component
{
    [Authored]
    internal Label _raceTitleText = null!;

    [Authored]
    internal Image? _raceStatusImage;

    [Authored]
    internal MainMenuUITrackData _trackData = null!;

    [Authored]
    internal Image? _background;

    [Authored]
    internal Image _playImage = null!;

    [Authored]
    internal SceneObject _lockObject = null!;

    [Authored]
    internal Sprite? _trackBackground;

    /// <summary>
    /// Both stay null until Initialize gets a race.
    /// </summary>
    private KivoRace? _race;
    private KivoTrack? _track;

    public KivoRace? Race => _race;
    public KivoTrack? Track => _track;

    /// <param name="index">From 1.</param>
    public void Initialize(int index, KivoRace? race, KivoTrack track)
    {
        // Without a race the item keeps its previous title, name and track.
        if (race is null)
            return;
        _race = race;
        _track = track;
        SetRaceTitle(index, race);
        SceneObject.Name = string.Create(CultureInfo.InvariantCulture, $"Challenge_{index}_Item");
        InitializeTrack(track);
    }

    /// <summary>
    /// The ending depends on the lap count: 1 lap gives "(1 LAP)" and 3 laps give "(3 LAPs)". The
    /// invariant culture keeps the numbers the same in all languages.
    /// </summary>
    public void SetRaceTitle(int index, KivoRace race) =>
        _raceTitleText.Text = string.Create(
            CultureInfo.InvariantCulture,
            $"Challenge {index}: {race.Segment}({race.LapCount} LAP{(race.LapCount < 2 ? ")" : "s)")}"
        );

    public void InitializeTrack(KivoTrack track)
    {
        // The background is optional. Unless both the image and its sprite are assigned, the image
        // keeps its current state and only the track data is filled.
        if (_background != null && _trackBackground != null)
        {
            _background.Sprite = _trackBackground;
            _background.SceneObject.SetActive(true);
        }
        _trackData.Initialize(track);
    }

    public void SetRaceStatus()
    {
        if (_raceStatusImage != null)
            _raceStatusImage.Color = Color.Red;
    }

    public void Lock() => SetLocked(true);

    public void Unlock() => SetLocked(false);

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public void Destroy() => Destroy(SceneObject);

    // Bound to the button.
    public void OnPlayButtonPressed()
    {
        // Does nothing if no race has been set or if the scene has no race selector.
        if (_race is { } race)
            Scenes.FindComponent<MainMenuRaceSelector>()?.StartSelectedRace(race.UniqueID);
    }

    /// <summary>
    /// The lock object and the play image are opposites, so exactly one of them is switched on
    /// after a call.
    /// </summary>
    private void SetLocked(bool isLocked)
    {
        _lockObject.SetActive(isLocked);
        _playImage.Enabled = !isLocked;
    }
}
