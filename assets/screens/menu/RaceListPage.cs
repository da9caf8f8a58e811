using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>A page with a list of races, for developers. No button opens it.</summary>
internal static class RaceListPage
{
    private const float Width = 1100f;
    private const float ChoiceWidth = 350f;

    public static void Add(UIMainMenu menu, Kivo.MainMenu.MainMenuRaceSelector races)
    {
        UiRect box = UiKit.Box(menu, "All races").Fill();
        UiKit.Shape(box, null, UiStyle.Ink.WithAlpha(0.86f), "Shade").Fill();
        var panel = box.SceneObject.AddComponent<MainMenuRaceSelectorPanel>();
        menu._raceSelectorPanel = panel;
        panel._raceSelector = races;
        VerticalLayout column = UiKit.Column(box, UiStyle.SmallGap).At(UiAnchor.TopCenter, 0f, -MenuHeader.Height - 24f, Width, 760f);
        HorizontalLayout filters = UiKit.Row(column, UiStyle.SmallGap).Sized(height: UiStyle.RowHeight);
        panel._trackFilterDropDown = Choice();
        panel._trackFilterDropDown.ValueChanged.Bind(panel.OnTrackFilterValueChange);
        panel._gameModeFilterDropDown = Choice();
        panel._gameModeFilterDropDown.ValueChanged.Bind(panel.OnGameModeFilterValueChange);
        panel._segmentFilterDropDown = Choice();
        panel._segmentFilterDropDown.ValueChanged.Bind(panel.OnSegmentFilterValueChange);

        VerticalLayout rows = column.List();
        panel._raceListGridRoot = rows.Transform;
        ButtonClassic row = UiKit.Button(rows, "Race").Sized(height: UiStyle.RowHeight);
        RaceSelectorItem item = panel._raceGridItemTemplate = row.SceneObject.AddComponent<RaceSelectorItem>();
        item._raceSelectorPanel = panel;
        item._raceNameText = row.GetLabel();
        row.OnClick(item.SelectRace);

        HorizontalLayout answers = UiKit.Row(column, UiStyle.Gap).Sized(height: UiStyle.ButtonHeight);
        panel._startRaceButton = UiKit
            .Button(answers, "", isMain: true)
            .Sized(ChoiceWidth, UiStyle.ButtonHeight)
            .OnClick(panel.OnStartRaceButtonPressed)
            .WithText("MENU_RACE");
        UiKit.Button(answers, "").Sized(ChoiceWidth, UiStyle.ButtonHeight).OnClick(panel.OnBackPressed).WithText("COMMON_BACK");
        box.SceneObject.SetActive(false);

        DropDown Choice() => UiKit.Choice(filters, 0, "All").Sized(ChoiceWidth, UiStyle.RowHeight);
    }
}
