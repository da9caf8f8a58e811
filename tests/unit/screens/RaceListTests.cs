using System.Globalization;
using Database;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;
using Zorvik.Tests.Ui;
using static GameManager;

namespace Zorvik.Tests.Screens;

public sealed class RaceListTests : UiTest
{
    [Fact]
    public void RaceListIsFilteredAndStartsOnlyASelectedRace()
    {
        var races = DataAsset.Create<KivoRacesCatalog>();
        foreach (int track in new[] { 1, 2 })
            races.Tracks.Add(track, new KivoTrack(track) { _name = $"Track {track}", _allowInBuild = true });
        AddRace(10, "Sprint", 1, DunvikGameModes.Single, SegmentType.RaceStart);
        AddRace(11, "Final", 1, DunvikGameModes.GrandPrix, SegmentType.RaceFinish);
        AddRace(12, "Hills", 2, DunvikGameModes.Single, SegmentType.RaceStart);
        AddRace(13, "Two", 2, DunvikGameModes.Duel, SegmentType.RaceStart);
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(races);
        var menu = MakeInactive<UIMainMenu>();
        Zorvik.Assets.Screens.RaceListPage.Add(menu, new SceneObject("Races").AddComponent<MainMenuRaceSelector>());
        var panel = (MainMenuRaceSelectorPanel)menu.RaceSelectorPanel!;
        for (int visit = 0; visit < 2; visit++)
            panel.InitializePanel(menu);
        Assert.Equal(["Sprint", "Final", "Hills"], Shown());
        Assert.False(panel._startRaceButton.Interactable);
        Assert.Equal(["All", "Track 1", "Track 2"], panel._trackFilterDropDown.Options.Select(static option => option.Text));
        panel.RaceGridItems[1].SelectRace();
        Assert.True(panel._startRaceButton.Interactable);
        panel._trackFilterDropDown.Value = 1;
        Assert.Equal(["Sprint", "Final"], Shown());
        Assert.False(panel._startRaceButton.Interactable);
        panel._segmentFilterDropDown.Value = 1 + (int)SegmentType.RaceFinish;
        Assert.Equal(["Final"], Shown());
        panel._trackFilterDropDown.Value = 2;
        Assert.Empty(Shown());
        panel._segmentFilterDropDown.Value = 1 + (int)SegmentType.NoSegment;
        Assert.Equal(["Hills"], Shown());

        string[] Shown() => [.. panel.RaceGridItems.Select(static item => item.RaceName)];

        void AddRace(int id, string name, int track, DunvikGameModes mode, SegmentType segment) =>
            races.Races.Add(
                id,
                new KivoRace(id)
                {
                    _name = name,
                    _trackUID = track,
                    _gameMode = mode,
                    _segmentType = segment,
                }
            );
    }

    [Fact]
    public void GrandPrixEntryShowsItsDatesAndResults()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        var data = MakeInactive<MainMenuUIRaceData>();
        data._grandPrixDatesText = UiKit.Text(data, UiStyle.Plain, "");
        data._segmentListGridRoot = UiKit.Column(data).Transform;
        MainMenuUIRaceSegmentItem row = data._grandPrixSegmentTemplate = UiKit
            .Box(data, "Row")
            .SceneObject.AddComponent<MainMenuUIRaceSegmentItem>();
        row._raceIndexAndSegment = Text();
        row._raceResults = Text();
        row._raceMedalText = Text();
        row._notRacedYetText = Text();
        row._cupImage = UiKit.Shape(row, null, Color.White, "Cup");
        data.SceneObject.SetActive(true);
        data.Initialize();
        data.SetGrandPrixDatesText("1 May", "7 May", 2026, 3);
        Assert.Equal("1 May - 7 May 2026<color=\"red\">(3 DAYS LEFT)</color>", data._grandPrixDatesText.Text);
        data.AddSegmentItemNotRacedYet(SegmentType.Qualifying);
        data.AddSegmentItem(SegmentType.RaceStart, RewardQuality.GOLD);
        data.Segments[1].SetRaceResults(3, 83.5f);
        Assert.True(data.Segments[0]._notRacedYetText.SceneObject.ActiveSelf);
        Assert.False(data.Segments[0]._cupImage.Enabled);
        Assert.Equal("2: <b>RaceStart</b>", data.Segments[1]._raceIndexAndSegment.Text);
        Assert.Equal("<b>P3</b> (1:23.500)", data.Segments[1]._raceResults.Text);
        Assert.Equal("<color=#C18E26>GOLD</color>", data.Segments[1]._raceMedalText.Text);
        data.ClearSegmentList();
        Assert.Empty(data.Segments);

        Label Text() => UiKit.Text(row, UiStyle.Plain, "");
    }

    private T MakeInactive<T>()
        where T : Component, new()
    {
        UiRect place = UiKit.Box(Canvas, typeof(T).Name);
        place.SceneObject.SetActive(false);
        return place.SceneObject.AddComponent<T>();
    }
}
