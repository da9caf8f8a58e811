/*
 * Shows how canvases in the world and on the screen overlap. Build sets up a small scene, places
 * two boards with AddBoard, stands a box before the second one and then adds a canvas on the
 * screen, which covers them all.
 */
using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

internal sealed class UiInTheWorld : UiScene
{
    public override string Shows => "a panel in the world, one that is half hidden by a box, and an overlay in front of everything";

    public override void Build()
    {
        AddEvents();
        Daylight.Create();
        AddCamera(new Vector3(-0.3f, 2f, -6.6f), new Vector3(0.1f, 1.45f, 0f));
        Add("Meadow", Shapes.Plane(900f, 900f), Paint(Palette.Grass, shine: 0f), new Vector3(0f, -0.03f, 0f));
        Add("Road", Shapes.Plane(60f, 7f), Paint(Palette.Asphalt, 0.1f, 0.08f), new Vector3(0f, 0f, 0f));

        Canvas board = AddBoard("GRID", "1  KIVO\n2  ARAI\n3  MÜLLER\n4  OKAFOR", new Vector3(-2f, 1.75f, 0f), -18f);
        UiKit.Button(board, "JOIN", isMain: true).At(UiAnchor.BottomRight, -40f, 40f, 220f, UiStyle.ButtonHeight);
        AddBoard("LAP 12", "+0.482\nto the leader", new Vector3(2.2f, 1.75f, 1f), 16f);
        // Nearer to the camera than the second board, at z -0.9 against 1, so it hides part of
        // that board.
        SceneObject box = Add("Box", Shapes.Box(1.2f, 1.2f, 1.2f, 0.05f), Paint(Palette.Signal), new Vector3(1.9f, 0.6f, -0.9f));
        box.Transform.EulerAngles = new Vector3(0f, 30f, 0f);

        Canvas screen = UiKit.Screen("Overlay");
        Image chip = UiKit.Panel(screen, UiStyle.Accent, UiStyle.Slant).At(UiAnchor.TopLeft, UiStyle.Margin, -56f, 420f, 72f);
        UiKit.Text(chip, UiStyle.Action, "OVER EVERYTHING", alignment: UiAnchor.MiddleCenter).Fill();
    }

    private static Canvas AddBoard(string title, string text, Vector3 place, float turn)
    {
        Canvas board = UiKit.Screen(title);
        // Removed at once, so that no scaler for the screen acts on the board, whose size comes
        // from the scale below.
        EngineObject.DestroyNow(board.GetComponent<CanvasScaler>());
        board.Mode = CanvasMode.World;
        UiRect rect = board.UiRect;
        rect.SizeDelta = new Vector2(720f, 520f);
        // Turns layout units into world units: 720 by 520 become 3.6 by 2.6. Texts and offsets on
        // the board stay in layout units.
        rect.LocalScale = new Vector3(0.005f, 0.005f, 0.005f);
        rect.Position = place;
        rect.EulerAngles = new Vector3(0f, turn, 0f);
        UiKit.Panel(board, UiStyle.Panel).Fill();
        UiKit.Text(board, UiStyle.Title, title).At(UiAnchor.TopLeft, 44f, -28f, 600f, 110f);
        Label body = UiKit.Text(board, UiStyle.Heading, text, UiStyle.Muted, UiAnchor.TopLeft).At(UiAnchor.TopLeft, 44f, -160f, 600f, 320f);
        body.LineSpacing = 1.2f;
        return board;
    }
}
