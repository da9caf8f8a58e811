using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.UI;
using Zorvik.Graphics;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The panel on which two to four players choose their cars.</summary>
internal static class ArcadeCarPanel
{
    private const float Lower = 250f;

    public static void Add(MenuParts menu, MainMenuSelectCarPanel panel, MainMenuPanel next)
    {
        PageFrame page = ArcadeMenu.Frame(panel, "MENUMULTIPLAYER_CARS");
        HorizontalLayout row = UiKit.Row(page.Body, UiStyle.Gap).Fill();
        row.ExpandsWidth = true;
        row.ExpandsHeight = true;
        panel._gridLayoutGroup = row.UiRect;
        panel._vehicleSelectorItemTemplate = AddCard(page.Body, menu);
        panel._vehicleSelectorItemTemplate.AsTemplate();
        SceneObject stage = menu.Level.Child("Players' cars");
        for (int i = 0; i < SceneLayers.SplitCount; i++)
            panel._carCameras.Add(AddCamera(stage, i));
        panel._onSelectorsValidated.Bind(next.Open);
    }

    private static UIMultiDeviceVehicleSelectorItem AddCard(Component parent, MenuParts menu)
    {
        Image card = UiKit.Panel(parent, UiStyle.Panel, name: "Player").At(UiAnchor.MiddleCenter, 0f, 0f, 426f, 700f).Sized(flexible: 1f);
        var item = card.SceneObject.AddComponent<UIMultiDeviceVehicleSelectorItem>();
        item._playerLocalizedText = UiKit
            .Text(card, UiStyle.Action, "", UiStyle.Gold)
            .At(UiAnchor.TopLeft, 28f, -14f, 260f, 44f)
            .WithText("MENUMULTIPLAYER_PLAYER")
            .Localized();
        item._deviceName = UiKit
            .Fit(UiKit.Text(card, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleRight))
            .At(UiAnchor.TopRight, -28f, -18f, 150f, 36f);

        var cars = AddCars(card, menu);
        item._vehicleSelector = cars;
        cars._textCarName = UiKit.Fit(UiKit.Text(card, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter));
        cars._textCarName.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, Lower + 22f), new Vector2(-130f, 54f));

        VerticalLayout choice = Part("Choice");
        VerticalLayout driving = Part("Driving");
        VerticalLayout ready = Part("Ready");
        item._ongoingStateSceneObjects = [choice.SceneObject, .. AddArrows(card, cars)];
        item._controlStateSceneObjects = [driving.SceneObject];
        item._validatedStateSceneObjects = [ready.SceneObject];
        item._vehicleSetLocalizedText = Key(choice, "MENUMULTIPLAYER_STANDARDVEHICLESET", item.SwitchVehicleSet);
        UiKit.UsedTextIds.Add("MENUMULTIPLAYER_CAMPAIGNVEHICLESET");
        item._hints =
        [
            Key(choice, "MENUMULTIPLAYER_CONTROLS", item.OnControlsPressed),
            Key(choice, "MENUMULTIPLAYER_TAKECAR", item.OnValidatePressed, isMain: true),
        ];

        item._drivingAidsControlItem = Option(
            driving,
            item,
            90f,
            "MENUMULTIPLAYER_AIDS_NONE",
            "MENUMULTIPLAYER_AIDS_CUSTOM",
            "MENUMULTIPLAYER_AIDS_VETERAN",
            "MENUMULTIPLAYER_AIDS_EXPERT",
            "MENUMULTIPLAYER_AIDS_PRO",
            "MENUMULTIPLAYER_AIDS_NOVICE"
        );
        item._drivingAidsControlItem._initialStateIndex = (int)AssistancesProfile.Mode.Novice + 1;
        item._rumbleControlItem = Option(driving, item, 0f, "MENUMULTIPLAYER_RUMBLE_OFF", "MENUMULTIPLAYER_RUMBLE_ON");
        item._rumbleControlItem._initialStateIndex = 1;
        item._manualTransmissionControlItem = Option(driving, item, -90f, "MENUMULTIPLAYER_GEARS_AUTO", "MENUMULTIPLAYER_GEARS_MANUAL");
        item._hints.Add(Key(driving, "MENUMULTIPLAYER_TAKECAR", item.OnValidatePressed, isMain: true));

        UiKit
            .Shape(UiKit.Box(ready, "Mark").Sized(height: 84f), UiShapes.Ticked, UiStyle.Good, "Ready")
            .At(UiAnchor.MiddleCenter, 0f, 0f, 76f, 76f);
        UiKit.Text(ready, UiStyle.Heading, "", UiStyle.Good, UiAnchor.MiddleCenter).Sized(height: 50f).WithText("MENUMULTIPLAYER_READY");
        item._hints.Add(Key(ready, "MENUMULTIPLAYER_CHANGECAR", item.OnValidatePressed));

        Label none = UiKit.Paragraph(card, UiStyle.Plain, UiStyle.Muted, UiAnchor.MiddleCenter);
        none.UiRect.Set(new Vector2(0f, 0.5f), new Vector2(1f, 0.5f), new Vector2(0f, 100f), new Vector2(-60f, 90f));
        item._noCampaignVehicleText = none.WithText("MENUMULTIPLAYER_NOCARS").SceneObject;
        return item;

        VerticalLayout Part(string name)
        {
            VerticalLayout column = UiKit.Column(card, 9f, UiAnchor.TopCenter);
            column.Name = name;
            column.ExpandsWidth = true;
            column.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, 16f), new Vector2(-48f, Lower - 40f));
            column.UiRect.Pivot = new Vector2(0.5f, 0f);
            return column;
        }
    }

    /// <summary>Adds a hint with the key for an action. Clicking the hint triggers the action, too.</summary>
    private static LocalizedRichText Key(Component column, string text, Action pressed, bool isMain = false)
    {
        Image face = UiKit.Panel(column, isMain ? UiStyle.Accent : UiStyle.Raised, UiStyle.Slant, name: text).Sized(height: 56f);
        ButtonClassic button = UiKit.Control<ButtonClassic>(face).OnClick(pressed);
        button.Navigation = default;
        LocalizedRichText hint = ArcadeMenu.Hint(face, text, UiStyle.Text, UiAnchor.MiddleCenter);
        hint.Fill(20f, 0f, 20f);
        return hint;
    }

    private static MultiplayerVehicleSelectorControlItem Option(
        Component column,
        UIMultiDeviceVehicleSelectorItem owner,
        float turned,
        params string[] texts
    )
    {
        Image face = UiKit.Panel(column, UiStyle.Raised, UiStyle.Slant, name: texts[0]).Sized(height: 42f);
        var option = UiKit.Control<MultiplayerVehicleSelectorControlItem>(face);
        option.Navigation = default;
        option._icon = UiKit
            .Shape(UiKit.Box(face, "Key").At(UiAnchor.MiddleLeft, 20f, 0f, 24f, 24f), UiShapes.Next, UiStyle.Gold, "Way")
            .At(UiAnchor.MiddleCenter, 0f, 0f, 24f, 24f);
        option._icon.Transform.LocalEulerAngles = new Vector3(0f, 0f, turned);
        option._icons = [.. Enumerable.Repeat(UiShapes.Next, Enum.GetValues<InputSetup>().Length)];
        option._text = UiKit.Fit(UiKit.Text(face, UiStyle.Small, "")).Fill(60f, 0f, 16f);
        option._states = [.. texts.Select(static text => new ControlItemState { _textIdentifier = text, _background = UiShapes.Round })];
        foreach (string text in texts)
            UiKit.UsedTextIds.Add(text);
        return option;
    }

    private static UIVehicleSelector3D AddCars(Image card, MenuParts menu)
    {
        UiRect box = UiKit.Box(card, "Cars");
        box.Set(new Vector2(0f, 0f), Vector2.One, new Vector2(0f, (Lower + 52f - 62f) * 0.5f), new Vector2(0f, -(Lower + 52f + 62f)));
        box.SceneObject.SetActive(false);
        UIVehicleSelector3D cars = CarRow.Add(box, menu.Content, takesKeys: false);
        box.SceneObject.SetActive(true);
        return cars;
    }

    private static SceneObject[] AddArrows(Image card, UIVehicleSelector cars)
    {
        UiRect left = UiKit.Box(card, "Before").At(UiAnchor.BottomLeft, 8f, Lower - 8f, 60f, 60f);
        UiRect right = UiKit.Box(card, "Behind").At(UiAnchor.BottomRight, -8f, Lower - 8f, 60f, 60f);
        UiKit.Arrow(left, isForward: false, cars.OnScrollLeftButtonPressed).Navigation = default;
        UiKit.Arrow(right, isForward: true, cars.OnScrollRightButtonPressed).Navigation = default;
        return [left.SceneObject, right.SceneObject];
    }

    /// <summary>Creates the camera for one player's cars.</summary>
    private static CarCameraContainer AddCamera(SceneObject stage, int player)
    {
        int layer = SceneLayers.FirstSplit + player;
        SceneObject eye = CarRow.AddCamera(stage, $"Player {player + 1}", layer, angle: 36f);
        eye.SetActive(false);
        return new CarCameraContainer { _carCamera = eye.GetComponent<ZorvikCamera>()!, _cameraLayer = layer };
    }
}
