using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

namespace Zorvik.Brenik.UI;

/// <summary>Championships. One that has begun goes on from here.</summary>
public sealed class ChampionshipSelectRacePanel : ILocalMultiplayerSelectRacePanel
{
    private const string NumberPlaceholder = "%%count%%", CountPlaceholder = "%%count2%%", NamePlaceholder = "%%trackName%%";

    [Authored] internal ButtonClassic _nextRace = null!;

    /// <summary>Names the race that comes next.</summary>
    [Authored] internal LocalizedRichText _nextRaceText = null!;

    public override IRaceItem? CurrentItem
    {
        get => base.CurrentItem;
        set
        {
            base.CurrentItem = value;
            ShowNextRace();
        }
    }

    public override void Initialize(MainMenuData data, UIMainMenu mainMenu)
    {
        base.Initialize(data, mainMenu);
        if (_nextRace.SceneObject.ActiveSelf) mainMenu.CurrentPanel?.SetCurrentSelectable(_nextRace.SceneObject);
    }

    // Bound to the button.
    public void OnNextRacePressed()
    {
        if (Menu is { } menu) SharedRaceStart.TryStart(menu);
    }

    protected override void InstantiateItems(LocalMultiplayerConfiguration configuration)
    {
        foreach (ChampionshipConfiguration championship in configuration.ChampionshipConfigurations)
            AddItem<ChampionshipRaceItem>().Initialize(Menu!.ChampionshipThumbnails, OnItemPressed, championship);
    }

    private void ShowNextRace()
    {
        bool isRunning = Data is { ChampionshipRacesDone: > 0, IsChampionshipOver: false };
        _nextRace.SceneObject.SetActive(isRunning);
        _nextRaceText.SceneObject.SetActive(isRunning);
        if (!isRunning || Data!.ConfigurationChosen is not ChampionshipConfiguration { Races: { } races }) return;
        _nextRaceText.AddReplacementString(NumberPlaceholder, $"{Data.ChampionshipRacesDone + 1}");
        _nextRaceText.AddReplacementString(CountPlaceholder, $"{races.Count}");
        _nextRaceText.AddReplacementString(NamePlaceholder, MapElementCatalog.Current?.GetTrackName(races[Data.ChampionshipRacesDone]) ?? "");
    }
}
