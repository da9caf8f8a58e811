using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Common.Camera;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The paint shop for the academy's car, with lists of liveries, stickers and paints.</summary>
internal sealed class PaintShop : IScreenTexts
{
    private const float TabWidth = 290f;
    private const float TabHeight = 60f;
    private const float Room = PaintLists.TextureHeight + TabHeight + 64f;
    private const float PlaceSize = 46f;

    /// <summary>Distance of a button from its sticker position, in metres.</summary>
    private const float BesidePlace = 0.17f;

    // The camera's distance in metres, and its angles in degrees.
    private const float Distance = 6.4f;
    private const float FieldOfView = 40f;
    private const float Side = 62f;

    public static GameText[] Texts =>
        [
            new("PAINT_SHOP", "Paint shop", "Atelier de peinture", "Lackiererei", "Taller de pintura", "Verniciatura"),
            new("PAINT_OPEN", "Paint this car", "Peindre la voiture", "Auto lackieren", "Pintar el coche", "Vernicia l’auto"),
            new("PAINT_LIVERY", "Livery", "Livrée", "Design", "Decoración", "Livrea"),
            new("PAINT_STICKER", "Sticker", "Autocollant", "Aufkleber", "Pegatina", "Adesivo"),
            new("PAINT_FIRST", "Main colour", "Couleur principale", "Hauptfarbe", "Color principal", "Colore principale"),
            new("PAINT_SECOND", "Second colour", "2e couleur", "Zweite Farbe", "Segundo color", "Secondo colore"),
            new("PAINT_THIRD", "Third colour", "3e couleur", "Dritte Farbe", "Tercer color", "Terzo colore"),
            new("PAINT_TURN", "Other side", "Autre côté", "Andere Seite", "Otro lado", "Altro lato"),
            new("PAINT_NOSE", "Nose", "Nez", "Nase", "Morro", "Muso"),
            new("PAINT_ENGINE", "Engine cover", "Capot moteur", "Motorabdeckung", "Tapa del motor", "Cofano motore"),
            new("PAINT_SIDEPOD", "Sidepod", "Ponton", "Seitenkasten", "Pontón", "Fiancata"),
            new("PAINT_COCKPIT", "Cockpit", "Cockpit", "Cockpit", "Cockpit", "Abitacolo"),
            new("PAINT_WING", "Rear wing", "Aileron arrière", "Heckflügel", "Alerón trasero", "Ala posteriore"),
        ];

    /// <summary>The sticker positions on the car, in the order of their IDs. Distance is the camera's distance in metres.</summary>
    private static readonly (string Name, Vector3 Point, Vector3 Outward, float Distance)[] _places =
    [
        ("PAINT_NOSE", new(0f, 0.42f, 2.27f), new(0f, 1f, 0.2f), 3.4f),
        ("PAINT_ENGINE", new(0.16f, 0.83f, -0.8f), Vector3.Right, 4f),
        ("PAINT_ENGINE", new(-0.16f, 0.83f, -0.8f), Vector3.Left, 4f),
        ("PAINT_SIDEPOD", new(0.68f, 0.36f, -0.42f), Vector3.Right, 4f),
        ("PAINT_SIDEPOD", new(-0.68f, 0.36f, -0.42f), Vector3.Left, 4f),
        ("PAINT_COCKPIT", new(0.34f, 0.42f, 1.02f), Vector3.Right, 3.6f),
        ("PAINT_COCKPIT", new(-0.34f, 0.42f, 1.02f), Vector3.Left, 3.6f),
        ("PAINT_WING", new(0.48f, 0.57f, -2.365f), Vector3.Right, 3.2f),
        ("PAINT_WING", new(-0.48f, 0.57f, -2.365f), Vector3.Left, 3.2f),
    ];

    public static void AddTo(UiRect page, CustoPanelPreviewer cars)
    {
        MainLiveryCustoPanel livery = AddPanel<MainLiveryCustoPanel>(page, "Livery", "PAINT_SHOP", "PAINT_LIVERY", out UiRect behind);
        UiKit.Shape(behind, null, Color.Clear, "Car").Fill().BlocksPointers = true;
        livery._custoLocationsManager = AddPlaces(behind);
        livery._cameraConfig = View("Painting, left", -Side);
        livery._otherSideCameraConfig = View("Painting, right", Side);
        UiKit
            .Button(livery, "")
            .At(UiAnchor.BottomRight, -UiStyle.Margin, Room - TabHeight, 240f, TabHeight)
            .OnClick(livery.OnOtherSideClicked)
            .WithText("PAINT_TURN");

        StickerCustoPanel stickers = AddPanel<StickerCustoPanel>(page, "Stickers", "PAINT_STICKER", "PAINT_STICKER", out _);
        stickers._cameraConfigs = _places
            .Select(
                static (place, i) =>
                    new StickerCameraConfig(
                        i + 1,
                        CloseView(place.Name, place.Point, place.Outward, place.Distance),
                        new LocalizedString(place.Name)
                    )
            )
            .ToArray();

        // Some stickers are as dark as the usual background of the list items, so these items get a brighter one.
        SceneObject template = stickers._textureList._itemTemplate;
        foreach (CustoTextureScrollListItem item in template.GetComponentsInChildren<CustoTextureScrollListItem>(includeInactive: true))
            PaintLists.Brighten(item);

        cars._subPanels = [livery, stickers];
        cars._freeCameraManager = cars.SceneObject.AddComponent<CustoFreeCameraManager>();
        cars._freeCameraManager._longPressCameraConfig = View("Painting, by hand", 0f);
        cars._freeCameraManager._longPressCameraConfig.minHeight = 4f;
        cars._freeCameraManager._longPressCameraConfig.maxHeight = 60f;
    }

    /// <param name="behind">An empty layer behind all controls.</param>
    private static T AddPanel<T>(UiRect page, string name, string subject, string pictures, out UiRect behind)
        where T : IVehicleAppearanceCustoPanel, new()
    {
        UiRect box = UiKit.Box(page, name).Fill();
        var panel = box.SceneObject.AddComponent<T>();
        behind = UiKit.Box(box, "Behind").Fill();
        UiKit
            .Shape(box, null, UiStyle.Accent, "Mark")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -MenuHeader.Height - 40f, 14f, 100f)
            .Slant = UiStyle.Slant;
        UiKit
            .Text(box, UiStyle.Action, "", UiStyle.Gold)
            .At(UiAnchor.TopLeft, UiStyle.Margin + 58f, -MenuHeader.Height - 34f, 800f, 40f)
            .WithText(subject);
        panel._title = UiKit
            .Text(box, UiStyle.WindowTitle, "")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 48f, -MenuHeader.Height - 74f, 900f, 70f);

        UiRect bench = UiKit.Box(box, "Bench");
        bench.Pivot = new Vector2(0.5f, 0f);
        bench.Set(Vector2.Zero, new Vector2(1f, 0f), Vector2.Zero, new Vector2(0f, Room));
        panel._listPartParent = UiKit.Box(bench, "Rows").Fill(0f, 0f, 0f, TabHeight + 20f).SceneObject;
        Image ground = UiKit.Shape(panel._listPartParent.Transform, null, UiStyle.Ink.WithAlpha(0.82f), "Ground").Fill();
        ground.BlocksPointers = true;
        panel._textureList = PaintLists.AddTextures(panel._listPartParent.Transform);
        Place(panel._textureList, PaintLists.TextureHeight);
        panel._colorLists = [.. Enumerable.Range(0, 3).Select(_ => PaintLists.AddColors(panel._listPartParent.Transform))];
        foreach (CustoColorScrollList list in panel._colorLists)
        {
            Place(list, PaintLists.ColorHeight);
            list.SceneObject.SetActive(false);
        }

        HorizontalLayout tabs = UiKit.Row(bench, 10f).At(UiAnchor.TopLeft, UiStyle.Margin, 0f, 4f * TabWidth + 30f, TabHeight);
        panel._tabsController = tabs.SceneObject.AddComponent<TabPanelController>();
        foreach (string text in new[] { pictures, "PAINT_FIRST", "PAINT_SECOND", "PAINT_THIRD" })
        {
            panel._tabsController._buttonList.Add(
                UiKit.PanelTab(tabs, panel._tabsController, isOn: text == pictures).Sized(TabWidth, TabHeight).WithText(text)
            );
        }
        panel._tabsController._panelList =
        [
            (UiRect)panel._textureList.Transform,
            .. panel._colorLists.Select(static list => (UiRect)list.Transform),
        ];
        return panel;
    }

    private static void Place(Component list, float height)
    {
        var rect = (UiRect)list.Transform;
        rect.Set(new Vector2(0f, 0.5f), new Vector2(1f, 0.5f), Vector2.Zero, new Vector2(-2f * UiStyle.Margin, height));
    }

    private static CustoLocationsManager AddPlaces(UiRect behind)
    {
        UiRect box = UiKit.Box(behind, "Places").Fill();
        var manager = box.SceneObject.AddComponent<CustoLocationsManager>();
        // The buttons are beside the stickers, so that these stay visible.
        manager._places = _places
            .Select(static place => new CustoLocationsManager.Place(
                place.Point + WayToButton(place.Point, place.Outward) * BesidePlace,
                place.Outward.Normalized
            ))
            .ToArray();
        manager._stickerLocationsButtons = _places
            .Select(
                (place, i) =>
                {
                    Image face = UiKit
                        .Shape(box, UiShapes.Disc, UiStyle.Ink.WithAlpha(0.8f), place.Name)
                        .At(UiAnchor.MiddleCenter, 0f, 0f, PlaceSize, PlaceSize);
                    UiKit.Shape(face, UiShapes.Ring, UiStyle.Gold, "Ring").Fill();
                    Image plus = UiKit.Shape(face, UiShapes.Cross, UiStyle.Text, "Plus").Fill(9f, 9f, 9f, 9f);
                    plus.Transform.LocalEulerAngles = new Vector3(0f, 0f, 45f);
                    return (Button)UiKit.Control<ButtonClassic>(face).OnClick(manager.OnCustoLocationClicked, i + 1);
                }
            )
            .ToArray();
        return manager;

        static Vector3 WayToButton(Vector3 point, Vector3 outward)
        {
            if (outward.Y > 0.5f)
                return Vector3.Forward;
            return point.Z < -2f ? Vector3.Up : Vector3.Down;
        }
    }

    /// <summary>Returns a camera position that shows the car above the lists.</summary>
    private static OrbitCameraConfig View(string name, float angle) =>
        new()
        {
            Name = name,
            angle = angle,
            minHeight = 10f,
            maxHeight = 30f,
            distance = Distance,
            fov = FieldOfView,
            targetUpOffset = 0.05f,
            enableZoom = true,
            minZoomFov = 18f,
        };

    /// <summary>Returns a camera position close to a sticker. Angles are measured from the car's front.</summary>
    private static OrbitCameraConfig CloseView(string name, Vector3 point, Vector3 outward, float distance)
    {
        bool isAbove = outward.Y > 0.5f;
        return new()
        {
            Name = name,
            angle = isAbove ? -24f : MathF.Sign(outward.X) * 80f,
            minHeight = isAbove ? 30f : 8f,
            maxHeight = isAbove ? 55f : 25f,
            distance = distance,
            fov = FieldOfView,
            targetSideOffset = -point.X,
            targetForwardOffset = -point.Z,
            targetUpOffset = point.Y - distance * 0.05f,
            enableZoom = true,
            minZoomFov = 18f,
        };
    }
}
