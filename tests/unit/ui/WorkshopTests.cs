/*
 * Checks screens that are assembled in code with UiKit: tabs, a dialog and the build of a page.
 * The tab test works on the shared canvas and clicks through the event system, the dialog test
 * asks the board directly for its first selectable answer, and the build test runs AssetsBuilder
 * on one content class in a temporary folder.
 */
using Zorvik.Assets;
using Zorvik.Assets.Ui;
using Zorvik.Tests.Localization;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

public sealed class WorkshopTests : UiTest
{
    private sealed class Misspelt : ContentPiece
    {
        public override void Build(ContentOutput content) => new PageFrame(UiKit.Root("Page"), "PAGE_THAT_NOBODY_WROTE");
    }

    [Fact]
    public void TabsOpenTheirPanels()
    {
        TestTexts.Load();
        Tabs tabs = UiKit.Column(Canvas).Fill().Tabs();
        VerticalLayout first = tabs.Add("COMMON_BACK", out TabPanelButton firstTab);
        VerticalLayout second = tabs.Add("COMMON_QUIT", out TabPanelButton secondTab);
        GameLoop.Step();
        Assert.Equal((true, false), (first.SceneObject.ActiveSelf, second.SceneObject.ActiveSelf));
        secondTab.Interactable = false;
        // The press must have no effect while the tab is not interactable, so the first panel
        // stays open.
        secondTab.Press();
        Assert.Equal((true, false), (first.SceneObject.ActiveSelf, second.SceneObject.ActiveSelf));
        secondTab.SetInteractable(true);
        var states = new List<bool>();
        foreach (TabPanelButton tab in tabs.Controller.ButtonList)
            tab.ButtonPressedEvent += () => states.Add(tab.isOn);
        Click(CentreOf(secondTab));
        // One click makes two tabs report. The flags are already up to date when the events
        // arrive, and the off state comes before the on state.
        Assert.Equal([false, true], states);
        Assert.Equal((false, true), (first.SceneObject.ActiveSelf, second.SceneObject.ActiveSelf));
        Assert.False(firstTab.isOn);
        Assert.Equal(UiStyle.Accent, secondTab.Image!.Color);
        Assert.Equal(UiStyle.Raised, firstTab.Image!.Color);
        // Selection by code names the panel's object, not its button.
        tabs.Controller.SelectPanel(first.SceneObject);
        Assert.Equal((true, false), (first.SceneObject.ActiveSelf, second.SceneObject.ActiveSelf));
    }

    [Fact]
    public void FirstVisibleDialogAnswerIsSelected()
    {
        UiRect root = UiKit.Root("Message board");
        root.SetParent(Canvas.Transform, keepWorldPlace: false);
        var board = root.SceneObject.AddComponent<UIMessageBoard>();
        var dialog = new DialogFrame(board);
        Button main = dialog.AddAnswer(board.OnDefaultButtonPressed, isMain: true);
        Button other = dialog.AddAnswer(board.OnButtonClosePressed);
        Label body = dialog.Body;
        Label title = dialog.Title;
        // Body is read before Title above, and the title must still come first among the siblings.
        Assert.True(title.Transform.SiblingIndex < body.Transform.SiblingIndex);
        Assert.Same(main.SceneObject, board.GetFirstSelectable());
        main.SceneObject.SetActive(false);
        Assert.Same(other.SceneObject, board.GetFirstSelectable());
    }

    [Fact]
    public void ScreenWithAMissingTextKeyFailsToBuild()
    {
        string folder = Directory.CreateTempSubdirectory("kivo-screens-").FullName;
        // An unknown text key makes the build list the class as failed instead of throwing.
        Assert.Equal([nameof(Misspelt)], AssetsBuilder.Build(folder, [typeof(Misspelt)]).Failed);
        ExpectError("PAGE_THAT_NOBODY_WROTE");
        Directory.Delete(folder, recursive: true);
    }
}
