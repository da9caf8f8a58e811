using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

namespace Zorvik.Brenik.UI;

/// <summary>Lists championships. A championship in progress is continued from here.</summary>
public sealed class ChampionshipSelectRacePanel : ILocalMultiplayerSelectRacePanel
{
    [Authored]
    internal ButtonClassic _nextRace = null!;

    /// <summary>Names the next race, or says why it can't start.</summary>
    [Authored]
    internal LocalizedRichText _nextRaceText = null!;

    internal override SceneObject? FirstSelectable => _nextRace.SceneObject.ActiveSelf ? _nextRace.SceneObject : base.FirstSelectable;

    public override void Initialize(MainMenuData data, UIMainMenu mainMenu)
    {
        if (data is { ChampionshipRacesDone: > 0, RunningChampionship: { } running })
            data.ConfigurationChosen = running;
        base.Initialize(data, mainMenu);
        ShowNextRace();
        mainMenu.CurrentPanel?.SetCurrentSelectable(FirstSelectable);
    }

    internal void ShowNextRace()
    {
        bool isRunning = MainMenuPanel.TrySetNextRace(_nextRaceText);
        bool canGoOn = isRunning && Data!.CanContinueChampionship;
        _nextRace.SceneObject.SetActive(canGoOn);
        _nextRaceText.SceneObject.SetActive(isRunning);
        _nextRaceText.SetUniqueId(canGoOn ? "MENUMULTIPLAYER_NEXTRACE_WHERE" : "MENUMULTIPLAYER_NEXTRACE_WAITS");
    }

    // Bound to the button.
    public void OnNextRacePressed()
    {
        if (Menu is not { } menu || Data is not { RunningChampionship: { } running } data)
            return;
        data.ConfigurationChosen = running;
        SharedRaceStart.Start(menu, isNew: false);
    }

    protected override void _InstantiateItems(LocalMultiplayerConfiguration configuration)
    {
        foreach (ChampionshipConfiguration championship in configuration.ChampionshipConfigurations)
            AddItem<ChampionshipRaceItem>().Initialize(Menu!.ChampionshipThumbnails, OnItemPressed, championship);
    }
}
