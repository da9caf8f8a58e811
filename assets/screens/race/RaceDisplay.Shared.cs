using Zorvik.Assets.Ui;
using Zorvik.Graphics;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;

namespace Zorvik.Assets.Screens;

// In local multiplayer, each display is drawn into its player's part of the screen.
internal sealed partial class RaceDisplay
{
    /// <summary>The cameras that draw the displays are far below the scene. Otherwise, they would also draw the labels above the cars.</summary>
    private const float MapCameraHeight = -4000f;

    private static void Share(SceneObject root, Canvas screen, UITimeAttackHud hud, RaceHudScaler scaler, IUIRaceHud frame)
    {
        var shared = root.GetOrAdd<SharedRaceView>();
        shared._canvas = screen;
        shared._scaler = scaler;
        shared._hud = frame;
        shared._hudCamera = AddMapCamera(root);
        // Showing the display activates all direct children of `screen` and `hud`. Each of these two panels is one level deeper, so that it can stay
        // hidden.
        Image ground = UiKit.Box(screen, "Finish").Fill().DisplayPanel(UiAnchor.MiddleCenter, 0f, 60f, 300f, 130f, "Message");
        shared._messageBackground = ground.SceneObject;
        shared._message = Digits(ground, 84f, UiAnchor.MiddleCenter).Fill();
        Image name = UiKit.Box(hud, "Name").Fill().DisplayPanel(UiAnchor.TopLeft, Edge, -126f, 200f, 44f, "Player");
        shared._nameBackground = name.SceneObject;
        hud._playerName = UiKit.Fit(UiKit.Text(name, UiStyle.Plain, "", UiStyle.Gold, UiAnchor.MiddleCenter)).Fill(12f, right: 12f);
        shared._hudCamera.SceneObject.SetActive(false);
    }

    /// <summary>Hides a part of the display in local multiplayer.</summary>
    private static void HideInMultiplayer(Component part) =>
        part.SceneObject.AddComponent<RacerViewUIMultiplayerAdaptor>()._disabled = true;

    /// <summary>Creates the template for the quarter of the screen that is free with three players. It shows the running order.</summary>
    public static SceneObject MakeFreePart(SceneObject holder)
    {
        const int rows = 10;
        SceneObject root = holder.Child("FreePart");
        Canvas screen = UiKit.Screen("Screen");
        screen.Transform.SetParent(root.Transform, keepWorldPlace: false);
        screen._camera = AddMapCamera(root);
        screen._mode = CanvasMode.Camera;
        screen.GetComponent<CanvasScaler>()!.ReferenceResolution = new Vector2(1280f, 720f);
        screen.SceneObject.AddComponent<UINoRacer>();
        UiKit.Shape(screen, null, UiStyle.Ink, "Ground").Fill();
        VerticalLayout list = UiKit.Column(screen, spacing: 6f, UiAnchor.MiddleCenter).At(UiAnchor.MiddleCenter, 0f, 0f, 620f, 620f);
        var order = list.SceneObject.AddComponent<RaceOrderPanel>();
        order._player = UiStyle.Gold;
        order._rival = UiStyle.Text;
        for (int i = 0; i < rows; i++)
        {
            UiRect row = UiKit.Box(list, "Row").Sized(620f, 60f);
            Digits(row, 40f, UiAnchor.MiddleRight).At(UiAnchor.MiddleLeft, 0f, 0f, 70f, 56f).Text = $"{i + 1}";
            order._names.Add(UiKit.Fit(UiKit.Text(row, UiStyle.Heading, "")).At(UiAnchor.MiddleLeft, 100f, 0f, 520f, 56f));
        }
        return root;
    }

    private static Camera AddMapCamera(SceneObject root)
    {
        SceneObject holder = root.Child("Eye");
        Camera eye = holder.GetOrAdd<Camera>();
        eye._cullingMask = 1 << Layers.Ui;
        eye._clear = CameraClear.Depth;
        eye._depth = MapDepth + 10f;
        eye._isOrthographic = true;
        eye._near = 1f;
        eye._far = 200f;
        eye._orthographicSize = 50f;
        eye.Transform.LocalPosition = new Vector3(0f, MapCameraHeight, 0f);
        return eye;
    }
}
