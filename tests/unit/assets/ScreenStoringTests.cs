using Zorvik.Assets;
using Zorvik.Assets.Ui;

namespace Zorvik.Tests.Assets;

public sealed class ScreenStoringTests : EngineTest
{
    private sealed class Menu : Component
    {
        internal int Pressed;

        public void OnPressed() => Pressed++;
    }

    private sealed class Menus : ContentPiece
    {
        public override void Build(ContentOutput content)
        {
            Canvas screen = UiKit.Screen("Everything");
            Menu menu = screen.SceneObject.AddComponent<Menu>();
            VerticalLayout column = UiKit.Column(UiKit.Panel(screen, UiStyle.Panel, throwsShadow: true).Fill()).Fill();
            UiKit.Text(column, UiStyle.Heading, "Settings");
            UiKit.Button(column, "Race", isMain: true).Clicked.Bind(menu.OnPressed);
            UiKit.CheckBox(column, isOn: true);
            UiKit.Slider(column, 0.3f);
            UiKit.Field(column, "name");
            UiKit.Choice(column, 1, "dry", "wet");
            UiKit.List(column, out _);
            content.Resource("Menus/Everything", screen.SceneObject);
        }
    }

    [Fact]
    public void StoredScreenKeepsItsButtonsAndImagesAfterLoading()
    {
        string folder = Path.Combine(DataFolder, "content");
        BuildReport report = AssetsBuilder.Build(folder, [typeof(Menus), typeof(UiLook)]);
        Assert.Empty(report.EmptyReferences);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = folder });
        SceneObject copy = EngineObject.Clone(Resources.Load<SceneObject>("Menus/Everything")!);
        StepFrames(2);
        copy.GetComponentInChildren<Button>()!.Clicked.Invoke();
        Assert.Equal(1, copy.GetComponent<Menu>()!.Pressed);
        Assert.Same(Resources.Load<Sprite>("Ui/UiShapes/Round"), copy.GetComponentInChildren<Image>()!.Sprite);
    }
}
