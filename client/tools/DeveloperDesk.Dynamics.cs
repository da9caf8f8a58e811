using Zorvik.UI;
using Zorvik.Vehicle;

// The drawer at the right edge of the screen, with a row for each parameter of a car.
public sealed partial class DeveloperDesk
{
    private const float DrawerWidth = 620f;
    private const float DrawerHeight = 680f;
    private const float HandleWidth = 44f;
    private const float NumberHeight = 26f;

    internal static void MakeDynamics(UICarDynamics tool)
    {
        tool._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        tool._dynamics = Race?.MainRacer?.Actor?.Dynamics as CarDynamics;
        Vector2 right = new(1f, 0.5f);
        UiRect drawer = DeveloperOverlay.Add(OpenFor(tool).Transform, "Drawer");
        drawer.Pivot = new Vector2(0f, 0.5f);
        drawer.Set(right, right, Vector2.Zero, new Vector2(DrawerWidth, DrawerHeight));

        UiRect handle = DeveloperOverlay.Add(drawer, "Handle");
        handle.Pivot = right;
        handle.Set(new Vector2(0f, 0.5f), new Vector2(0f, 0.5f), Vector2.Zero, new Vector2(HandleWidth, 160f));
        var face = handle.SceneObject.AddComponent<Image>();
        face.Color = _ground;
        face.BlocksPointers = true;
        Write(handle, 0f, 1f, 66f, 28f).Text = "Car";
        tool._translator = handle.SceneObject.AddComponent<TouchTranslator>();
        tool._translator._dragabbleTransform = drawer;
        tool._translator._minPosition = 0f;
        tool._translator._maxPosition = -DrawerWidth;

        UiRect panel = tool._panelContent = DeveloperOverlay.Add(drawer, "Numbers");
        panel.Stretch();
        face = panel.SceneObject.AddComponent<Image>();
        face.BlocksPointers = true;
        face.Color = _ground;
        UiRect view = DeveloperOverlay.Add(panel, "View");
        UiRect list = DeveloperOverlay.Add(view, "Groups");
        view.Stretch(8f, 8f, 8f, 8f);
        view.SceneObject.AddComponent<RectMask>();
        list.Pivot = _topLeft;
        list.Set(_topLeft, Vector2.One, Vector2.Zero, Vector2.Zero);
        list.SceneObject.AddComponent<VerticalLayout>().ExpandsWidth = true;
        list.SceneObject.AddComponent<ContentFitter>().Vertical = FitMode.Preferred;
        var scroll = view.SceneObject.AddComponent<ScrollView>();
        scroll.Horizontal = false;
        scroll.Movement = ScrollMovement.Clamped;
        scroll.Content = list;

        tool._panelChassisContent = Group("Chassis");
        tool._panelEngineContent = Group("Engine");
        tool._panelGearboxContent = Group("Gearbox");
        tool._panelFrontContent = Group("Front axle");
        tool._panelRearContent = Group("Rear axle");
        tool._panelBrainContent = Group("How drivers see it");
        tool._panelContextsContent = Group("Start of a race");
        tool._variableTemplate = MakeNumber(panel);

        UiRect Group(string name)
        {
            UiRect group = DeveloperOverlay.Add(list, name);
            group.SceneObject.AddComponent<VerticalLayout>().ExpandsWidth = true;
            UiRect title = DeveloperOverlay.Add(group, "Title");
            title.SceneObject.AddComponent<LayoutElement>().PreferredSize = new Vector2(-1f, NumberHeight + 6f);
            Write(title, 0f, 1f, 0f, NumberHeight + 6f).Text = $"<b>{name}</b>";
            return group;
        }
    }

    private static SceneObject MakeNumber(UiRect parent)
    {
        UiRect row = DeveloperOverlay.Add(parent, "Number");
        row.SceneObject.SetActive(false);
        row.SceneObject.AddComponent<LayoutElement>().PreferredSize = new Vector2(-1f, NumberHeight);
        var number = row.SceneObject.AddComponent<UIVariable>();
        number._textName = Write(row, 0f, 0.42f, 0f, NumberHeight);
        number._textValue = Write(row, 0.48f, 0.62f, 0f, NumberHeight);
        number._textName.Alignment = UiAnchor.MiddleLeft;
        AddButton<Button>(row, 0.42f, 0.48f, 0f, "-").Clicked.Bind(number.Sub);
        AddButton<Button>(row, 0.62f, 0.68f, 0f, "+").Clicked.Bind(number.Add);
        AddButton<Button>(row, 0.68f, 0.74f, 0f, "0").Clicked.Bind(number.SetDefaultValue);

        UiRect line = DeveloperOverlay.Add(row, "Slider");
        UiRect knob = DeveloperOverlay.Add(line, "Knob");
        line.Set(new Vector2(0.76f, 0.2f), new Vector2(0.99f, 0.8f), Vector2.Zero, Vector2.Zero);
        var face = line.SceneObject.AddComponent<Image>();
        face.Color = Color.Grey.WithAlpha(0.4f);
        face.BlocksPointers = true;
        knob.SceneObject.AddComponent<Image>().Color = Color.White;
        knob.SizeDelta = new Vector2(10f, 0f);
        number._slider = line.SceneObject.AddComponent<Slider>();
        number._slider.MinValue = -1000f;
        number._slider.MaxValue = 1000f;
        number._slider.Value = 0f;
        number._slider.Handle = knob;
        number._slider.ValueChanged.Bind(number.OnSliderValueChanged);
        return row.SceneObject;
    }
}
