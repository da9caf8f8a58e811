using Zorvik.Common.Tools;
using Zorvik.Inputs;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Notifications;
using Zorvik.Race;
using Zorvik.UI;

// The UI that some tools need on the screen.
public sealed partial class DeveloperDesk
{
    private const float SmallText = 13f;

    private static readonly Vector2 _middle = new(0.5f, 0.5f);
    private static readonly Vector2 _topLeft = new(0f, 1f);

    /// <summary>The position below a window at <see cref="DebugPanel.Position"/>.</summary>
    private static readonly Vector2 _below = DebugPanel.Position - new Vector2(0f, 630f);
    private static readonly Color _ground = Color.Black.WithAlpha(0.75f);

    private static void MakeMark(TouchDebugger tool)
    {
        SceneObject screen = OpenFor(tool);
        UiRect mark = DeveloperOverlay.Add(screen.Transform, "Finger");
        mark.SizeDelta = new Vector2(200f, 66f);
        mark.SceneObject.AddComponent<Image>().Color = _ground;
        mark.SceneObject.SetActive(false);
        tool._uiParent = (UiRect)screen.Transform;
        tool._touchUITemplate = mark.SceneObject.AddComponent<TouchDebuggerUI>();
        tool._touchUITemplate._fingerIdText = Write(mark, 0f, 1f, 0f, 22f);
        tool._touchUITemplate._coordsText = Write(mark, 0f, 1f, 22f, 22f);
        tool._touchUITemplate._deltaCoordsText = Write(mark, 0f, 1f, 44f, 22f);
    }

    private static void MakeBindings(InputBindingsTest tool)
    {
        UiRect face = AddFace(OpenFor(tool), new Vector2(640f, 620f));
        tool._leftStickHorizontal = Write(face, 0f, 0.25f, 6f, 24f);
        tool._leftStickVertical = Write(face, 0.25f, 0.5f, 6f, 24f);
        tool._rightStickHorizontal = Write(face, 0.5f, 0.75f, 6f, 24f);
        tool._rightStickVertical = Write(face, 0.75f, 1f, 6f, 24f);
        UiRect room = DeveloperOverlay.Add(face, "Controls");
        room.Stretch(8f, 8f, 8f, 36f);
        var grid = room.SceneObject.AddComponent<GridLayout>();
        grid.CellSize = new Vector2(74f, 52f);
        grid.Spacing = new Vector2(4f, 4f);
        UiRect control = DeveloperOverlay.Add(room, "Control");
        UiRect picture = DeveloperOverlay.Add(control, "Picture");
        picture.Set(_middle, _middle, new Vector2(0f, 8f), new Vector2(34f, 34f));
        Write(control, 0f, 1f, 38f, 14f).FontSize = 8f;
        tool._originalButton = control.SceneObject.AddComponent<MultiplatformButton>();
        tool._originalButton._buttonImage = picture.SceneObject.AddComponent<Image>();
        tool._originalButton._mode = IMultiplatformButton.Mode.ControlType;
        tool._originalButton._highlightWhenPressed = true;
    }

    private static void MakeGraphs(PerformanceGraphsPanel tool)
    {
        UiRect face = AddFace(OpenFor(tool), new Vector2(640f, 340f));
        (tool._playerSpiderGraph, tool._playerIPDisplay) = AddGraph(face, "You", 0f);
        (tool._opponentSpiderGraph, tool._opponentIPDisplay) = AddGraph(face, "The rival", 0.5f);
    }

    private static (RnDSpiderGraph, StatCounter) AddGraph(UiRect face, string name, float left)
    {
        const float radius = 100f;
        Write(face, left, left + 0.3f, 8f, 24f).Text = name;
        Label points = Write(face, left + 0.3f, left + 0.5f, 8f, 24f);
        var counter = points.SceneObject.AddComponent<StatCounter>();
        counter._statBaseText = points;
        counter._mode = StatCounterMode.PI;
        UiRect place = DeveloperOverlay.Add(face, name);
        place.Set(new Vector2(left + 0.25f, 0.45f), new Vector2(left + 0.25f, 0.45f), Vector2.Zero, new Vector2(radius, radius) * 2f);
        var spider = place.SceneObject.AddComponent<RnDSpiderGraph>();
        UiRect shape = DeveloperOverlay.Add(place, "Shape");
        shape.Set(_middle, _middle, Vector2.Zero, Vector2.Zero);
        spider._spiderGraph = shape.SceneObject.AddComponent<SpiderGraph>();
        spider._spiderGraph.Color = Color.Yellow.WithAlpha(0.7f);
        spider._spiderGraph._maxRadius = radius;
        string[] axes = ["Power", "Brakes", "Handling", "Weight", "Aero"];
        for (int i = 0; i < axes.Length; i++)
        {
            (float y, float x) = MathF.SinCos(MathF.PI * 0.5f + i * MathF.Tau / axes.Length);
            UiRect axis = DeveloperOverlay.Add(place, axes[i]);
            axis.Set(_middle, _middle, new Vector2(x, y) * (radius + 16f), new Vector2(80f, 20f));
            Write(axis, 0f, 1f, 0f, 20f).Text = axes[i];
        }
        return (spider, counter);
    }

    private static void MakeRivals(OpponentVisualizer tool)
    {
        UiRect face = AddFace(OpenFor(tool), new Vector2(640f, 230f));
        string[] titles = ["Name", "Ratio", "State", "Base", "Behaviour", "Assistances", "Auto level", "Exhaustion"];
        UiRect[] columns = [.. titles.Select(MakeColumn)];
        tool._nameColumn = columns[0];
        tool._ratioColumn = columns[1];
        tool._stateColumn = columns[2];
        tool._baseRatioColumn = columns[3];
        tool._behaviourRatioColumn = columns[4];
        tool._assistancesRatioColumn = columns[5];
        tool._autoLevelRatioColumn = columns[6];
        tool._exhaustionColumn = columns[7];

        UiRect MakeColumn(string title, int i)
        {
            UiRect column = DeveloperOverlay.Add(face, title);
            // The column for the names is twice as wide.
            column.Set(
                new Vector2(i == 0 ? 0f : (i + 1f) / (titles.Length + 1), 0f),
                new Vector2((i + 2f) / (titles.Length + 1), 1f),
                Vector2.Zero,
                Vector2.Zero
            );
            column.SceneObject.AddComponent<VerticalLayout>().ExpandsWidth = true;
            column.Pivot = _topLeft;
            Write(column, 0f, 1f, 0f, 20f).Text = title;
            return column;
        }
    }

    private static void MakeClock(MultiplayerSynchronizationDebugger tool)
    {
        UiRect face = AddFace(OpenFor(tool), new Vector2(320f, 60f), _below + new Vector2(320f, 0f));
        tool._root = face.SceneObject;
        tool._text = Write(face, 0f, 1f, 4f, 52f);
    }

    /// <summary>Adds the list of reminders, which grows with its content and scrolls.</summary>
    private static void MakeReminders(NotificationDebugger tool)
    {
        UiRect view = DeveloperOverlay.Add(AddFace(OpenFor(tool), new Vector2(640f, 520f)), "View");
        UiRect list = DeveloperOverlay.Add(view, "List");
        view.Stretch(8f, 8f, 8f, 8f);
        view.SceneObject.AddComponent<RectMask>();
        list.Set(_topLeft, _topLeft, Vector2.Zero, Vector2.Zero);
        tool._notificationsList = list.SceneObject.AddComponent<Label>();
        tool._notificationsList.FontSize = SmallText;
        tool._notificationsList.Alignment = UiAnchor.TopLeft;
        var scroll = view.SceneObject.AddComponent<ScrollView>();
        scroll.Horizontal = false;
        scroll.Movement = ScrollMovement.Clamped;
        scroll.Content = list;
    }

    private static void MakeReminder(NotificationTester tool)
    {
        UiRect face = AddFace(OpenFor(tool), new Vector2(620f, 420f));
        tool._delayValue = Write(face, 0f, 1f, 6f, 22f);
        (string, Action)[] delays =
        [
            ("- 30 s", tool.SubDelay30s),
            ("- 10 s", tool.SubDelay10s),
            ("+ 10 s", tool.AddDelay10s),
            ("+ 30 s", tool.AddDelay30s),
        ];
        for (int i = 0; i < delays.Length; i++)
            AddButton<Button>(face, i * 0.25f, (i + 1) * 0.25f, 34f, delays[i].Item1).Clicked.AddListener(delays[i].Item2);
        UiRect room = DeveloperOverlay.Add(face, "Notifications");
        room.Stretch(8f, 8f, 8f, 70f);
        var grid = room.SceneObject.AddComponent<GridLayout>();
        grid.CellSize = new Vector2(196f, 28f);
        grid.Spacing = new Vector2(4f, 4f);
        tool._firstButton = AddButton<ButtonClassic>(room, 0f, 1f, 0f, "");
    }

    private static T AddButton<T>(UiRect parent, float left, float right, float top, string text)
        where T : Button, new()
    {
        const float height = 28f;
        UiRect face = DeveloperOverlay.Add(parent, text);
        face.Pivot = _topLeft;
        face.Set(new Vector2(left, 1f), new Vector2(right, 1f), new Vector2(2f, -top), new Vector2(-4f, height));
        var image = face.SceneObject.AddComponent<Image>();
        image.Color = Color.Grey.WithAlpha(0.5f);
        image.BlocksPointers = true;
        Write(face, 0f, 1f, 0f, height).Text = text;
        return face.SceneObject.AddComponent<T>();
    }

    /// <summary>Shows whether a sphere around the car is in view. The sphere never collides with anything.</summary>
    private static void AddFrustumView(FrustumFunctionsDebugger tool)
    {
        tool.TestCamera = CameraManager.MainFrameCurrentCamera;
        tool.DebugText = Write(AddFace(OpenFor(tool), new Vector2(300f, 34f), _below), 0f, 1f, 6f, 22f);
        var sphere = new SceneObject("Around the car");
        sphere.Transform.SetParent(tool.Transform, keepWorldPlace: false);
        tool.CulledSphere = sphere.AddComponent<SphereCollider>();
        tool.CulledSphere.Enabled = false;
        tool.CulledSphere.Radius = 2f;
        var follower = sphere.AddComponent<FixedOffsetCam>();
        follower._target = Race?.MainRacer?.Actor?.Transform;
        follower._offset = Vector3.Zero;
    }

    /// <summary>Adds a camera that starts at the current camera's position and follows the car.</summary>
    private static void MakeCamera(FixedOffsetCam tool)
    {
        if (CameraManager.MainFrameCurrentCamera is not { } shown || Race?.MainRacer?.Actor is not { } car)
            return;
        tool._target = car.Transform;
        tool.updateOffset = true;
        tool.Transform.Position = shown.Transform.Position;
        tool.Transform.Rotation = shown.Transform.Rotation;
        ShootTools.AddCamera(tool.SceneObject);
    }

    private static SceneObject OpenFor(Component tool)
    {
        SceneObject screen = DeveloperOverlay.Open(tool.GetType().Name);
        screen.GetComponent<Canvas>()!.SortingOrder = SortingOrder - 2;
        screen.Transform.SetParent(tool.Transform, keepWorldPlace: false);
        return screen;
    }

    /// <summary>Adds a draggable panel.</summary>
    /// <param name="place">Null for the position beside the desk.</param>
    private static UiRect AddFace(SceneObject screen, Vector2 size, Vector2? place = null)
    {
        UiRect face = DeveloperOverlay.Add(screen.Transform, "Face");
        face.Pivot = _topLeft;
        face.Set(_topLeft, _topLeft, place ?? DebugPanel.Position, size);
        var image = face.SceneObject.AddComponent<Image>();
        image.Color = _ground;
        image.BlocksPointers = true;
        face.SceneObject.AddComponent<DraggableUI>();
        return face;
    }

    private static Label Write(UiRect parent, float left, float right, float top, float height)
    {
        UiRect place = DeveloperOverlay.Add(parent, "Text");
        place.Pivot = _topLeft;
        place.Set(new Vector2(left, 1f), new Vector2(right, 1f), new Vector2(0f, -top), new Vector2(0f, height));
        var label = place.SceneObject.AddComponent<Label>();
        label.FontSize = SmallText;
        label.Alignment = UiAnchor.MiddleCenter;
        return label;
    }
}
