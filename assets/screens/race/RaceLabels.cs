using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Race.UI;
using Zorvik.Localization;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;

namespace Zorvik.Assets.Screens;

/// <summary>The labels in a race: names above the cars ahead, markers for the cars behind the player, and signs at the checkpoints.</summary>
internal sealed class RaceLabels : IScreenTexts
{
    /// <summary>A character of 100 units is 40 centimetres high.</summary>
    private const float MetresPerUnit = 0.004f;

    /// <summary>Scale of the checkpoint sign. Up close, its text is about 1 metre high.</summary>
    private const float SignMetresPerUnit = 0.02f;

    public static GameText[] Texts =>
        [
            new("RACE_SIGN_CHECKPOINT", "Checkpoint", "Point de passage", "Kontrollpunkt", "Punto de control", "Checkpoint"),
            new("RACE_SIGN_NEXT_LAP", "Next lap", "Tour suivant", "Nächste Runde", "Siguiente vuelta", "Prossimo giro"),
            new("RACE_SIGN_FINISH", "Finish", "Arrivée", "Ziel", "Meta", "Traguardo"),
            new("RACE_SIGN_TURN", "Turn around", "Demi-tour", "Wenden", "Da la vuelta", "Inversione"),
        ];

    /// <summary>
    /// Adds the labels of a race. Duels, single races and grands prix mark up to three cars behind the player, other races only one.
    /// </summary>
    public static void AddTo(SceneObject level, bool isOfSeries)
    {
        SceneObject holder = level.Child("Labels");
        SceneObject templates = holder.Child("Templates").Deactivate();
        RaceARManager labels = isOfSeries ? holder.GetOrAdd<KivoRaceARManager>() : holder.GetOrAdd<RaceARManager>();
        labels._nicknameTemplate = isOfSeries ? DriversName(templates, UiStyle.Panel) : Nickname<NicknameAR>(templates, UiStyle.Panel);
        labels._debugTemplate = Figures(templates);
        if (labels is not KivoRaceARManager manager)
        {
            labels._followerTemplate = Follower(templates);
            labels._checkpointTemplate = Checkpoint(templates);
            return;
        }
        manager._rivalTemplate = DriversName(templates, UiStyle.Accent);
        manager._kivofollowerTemplate = Followers(templates);
    }

    /// <summary>Adds a driver's name, with their badge if there is one.</summary>
    private static KivoNicknameAR DriversName(SceneObject parent, Color color)
    {
        KivoNicknameAR label = Nickname<KivoNicknameAR>(parent, color);
        Image badge = UiKit.Shape(label._rootTransform, null, Color.Clear, "Badge").At(UiAnchor.MiddleLeft, 238f, 0f, 62f, 62f);
        label._gamertagUI = badge.SceneObject.AddComponent<GamertagUI>();
        label._gamertagUI._badgeImage = badge;
        return label;
    }

    private static T Nickname<T>(SceneObject parent, Color color)
        where T : NicknameAR, new()
    {
        SceneObject root = parent.Child("Nickname");
        var label = root.GetOrAdd<T>();
        // The label is close above the car and has a similar size on the screen at all distances.
        label._minScaleDistance = 3f;
        label._minScale = 0.4f;
        label._maxScale = 4f;
        Canvas sign = WorldSign(root, new Vector3(0f, 0.6f, 0f), new Vector2(230f, 70f), MetresPerUnit);
        var holder = UiKit.Box(sign, "Root").At(UiAnchor.BottomCenter, 0f, 0f, 230f, 70f);
        label._group = sign.SceneObject.AddComponent<CanvasGroup>();
        label._rootTransform = holder;
        Image ground = UiKit.Panel(holder, color, UiStyle.Slant, name: "Ground").Fill();
        label._rank = UiKit
            .Text(ground, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleLeft, 14f, 0f, 80f, 60f);
        label._nickname = UiKit.Text(ground, UiStyle.Heading, "").At(UiAnchor.MiddleLeft, 100f, 0f, 120f, 60f);
        // The driver's flag, or the picture of the player who recorded the ghost.
        label._flag = UiKit.Shape(holder, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.MiddleLeft, -66f, 0f, 60f, 40f);
        label._portrait = UiKit.Shape(holder, null, Color.White, "Portrait").At(UiAnchor.MiddleLeft, -72f, 0f, 66f, 66f);
        label._portrait.KeepsAspectRatio = true;
        return label;
    }

    private static DebugAR Figures(SceneObject parent)
    {
        SceneObject root = parent.Child("Figures");
        var label = root.GetOrAdd<DebugAR>();
        label._minScale = 1f;
        label._maxScale = 6f;
        Canvas sign = WorldSign(root, new Vector3(0f, 1.5f, 0f), new Vector2(260f, 70f), MetresPerUnit);
        label._group = sign.SceneObject.AddComponent<CanvasGroup>();
        UiRect holder = UiKit.Box(sign, "Root").Fill();
        label._rootTransform = holder;
        Image ground = UiKit.Panel(holder, UiStyle.Panel, UiStyle.Slant, name: "Ground").Fill();
        label._physLOD = UiKit.Text(ground, UiStyle.Action, "").At(UiAnchor.MiddleLeft, 14f, 0f, 170f, 60f);
        label._graphLOD = UiKit.Text(ground, UiStyle.Number, "", UiStyle.Gold).At(UiAnchor.MiddleRight, -10f, 0f, 50f, 60f);
        return label;
    }

    private static FollowerAR Follower(SceneObject parent)
    {
        SceneObject root = parent.Child("Follower");
        var label = root.GetOrAdd<FollowerAR>();
        Canvas sign = WorldSign(root, new Vector3(0f, 0f, 0.5f), new Vector2(420f, 100f), metresPerUnit: 0.00048f);
        label._group = sign.SceneObject.AddComponent<CanvasGroup>();
        UiRect place = UiKit.Box(sign, "Behind").Fill();
        Image ground = UiKit.Panel(place, UiStyle.Panel, UiStyle.Slant, name: "Ground").At(UiAnchor.TopCenter, 0f, 0f, 420f, 62f);
        label._rank = UiKit
            .Text(ground, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleLeft, 16f, 0f, 80f, 56f);
        label._nickname = UiKit.Text(ground, UiStyle.Heading, "").At(UiAnchor.MiddleLeft, 104f, 0f, 130f, 56f);
        label._distance = UiKit
            .Text(ground, new TypeStyle(UiStyle.Digits, 28f), "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleRight, -24f, 0f, 170f, 56f);
        Image arrow = UiKit.Shape(place, UiShapes.Next, UiStyle.Accent, "Arrow").At(UiAnchor.BottomCenter, 0f, 0f, 30f, 30f);
        arrow.Transform.LocalEulerAngles = new Vector3(0f, 0f, -90f);
        label._hotspot = arrow.UiRect;
        return label;
    }

    private static ARCheckpoint Checkpoint(SceneObject parent)
    {
        const float Width = 460f;
        const float Height = 520f;
        SceneObject root = parent.Child("Checkpoint");
        var sign = root.GetOrAdd<ARCheckpoint>();
        sign._canvas = WorldSign(root, Vector3.Zero, new Vector2(Width, Height), SignMetresPerUnit);
        sign._canvasGroup = sign._canvas.SceneObject.AddComponent<CanvasGroup>();
        sign._verticalLine = UiKit.Shape(sign._canvas, null, UiStyle.Gold, "Pole").At(UiAnchor.BottomCenter, 0f, 0f, 6f, Height - 150f);
        sign._horizontalLine = UiKit.Shape(sign._canvas, null, UiStyle.Gold, "Line").At(UiAnchor.BottomCenter, 0f, 0f, Width, 8f);
        Image ground = UiKit.Panel(sign._canvas, UiStyle.Panel, UiStyle.Slant, name: "Ground").At(UiAnchor.TopCenter, 0f, 0f, Width, 150f);
        sign._ground = ground.UiRect;
        // The column centres the label when the time is hidden.
        VerticalLayout texts = UiKit.Column(ground, 4f, UiAnchor.MiddleCenter).Fill(30f, right: 30f);
        sign._label = UiKit
            .Fit(UiKit.Text(texts, new TypeStyle(UiStyle.Display, 56f), "", alignment: UiAnchor.MiddleCenter))
            .Sized(height: 70f);
        sign._time = UiKit.Text(texts, new TypeStyle(UiStyle.Digits, 50f), "", alignment: UiAnchor.MiddleCenter).Sized(height: 60f);
        sign._betterTimeColor = UiStyle.Good;
        sign._worseTimeColor = UiStyle.AccentBright;
        sign._checkpointText = new LocalizedString("RACE_SIGN_CHECKPOINT");
        sign._nextLapText = new LocalizedString("RACE_SIGN_NEXT_LAP");
        sign._finishText = new LocalizedString("RACE_SIGN_FINISH");
        sign._roundAboutText = new LocalizedString("RACE_SIGN_TURN");
        return sign;
    }

    private static KivoFollowerAR Followers(SceneObject parent)
    {
        Canvas screen = UiKit.Screen("Followers", order: -1);
        screen.Transform.SetParent(parent.Transform, keepWorldPlace: false);
        var followers = screen.SceneObject.AddComponent<KivoFollowerAR>();
        followers._group = screen.GetComponent<CanvasGroup>();
        followers._items = [.. Enumerable.Range(0, 3).Select(_ => Follower(screen))];
        // The width of a marker, and a margin.
        followers._overlapDistance = 230f;
        return followers;
    }

    private static KivoFollowerARItem Follower(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Follower").At(UiAnchor.MiddleCenter, 0f, 0f, 210f, 74f);
        var item = root.SceneObject.AddComponent<KivoFollowerARItem>();
        item._group = root.SceneObject.AddComponent<CanvasGroup>();
        Image ground = UiKit.Panel(root, UiStyle.Panel, UiStyle.Slant, name: "Ground").Fill();
        // Distinguishes the rival in a duel from the other cars.
        item._rivalObject = UiKit.Panel(ground, UiStyle.Accent, UiStyle.Slant, name: "Rival").Fill().SceneObject;
        item._teamColorImage = UiKit.Panel(ground, UiStyle.Accent, UiStyle.Slant, name: "Team").At(UiAnchor.MiddleLeft, 12f, 0f, 10f, 52f);
        item._rankText = UiKit
            .Text(ground, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleLeft, 26f, 0f, 48f, 60f);
        item._racerTagText = UiKit.Text(ground, UiStyle.Action, "").At(UiAnchor.TopLeft, 88f, -4f, 112f, 34f);
        item._gapText = UiKit
            .Text(ground, new TypeStyle(UiStyle.Digits, 24f), "", UiStyle.Muted)
            .At(UiAnchor.BottomLeft, 74f, 4f, 126f, 30f);
        item._arrowImage = UiKit.Shape(root, UiShapes.Next, UiStyle.Accent, "Arrow").At(UiAnchor.BottomCenter, 0f, -30f, 28f, 28f);
        item._arrowImage.UiRect.Pivot = new Vector2(0.5f, 0.5f);
        // The markers are below and beside the player's car. They leave room for the map and the DRS button.
        item._ovalRadii = new Vector2(400f, 450f);
        item._buttons = new Vector2(-50f, -330f);
        // In the cockpit view, the markers are higher, so that they don't cover the display on the steering wheel.
        item._cockpitOvalRadii = new Vector2(400f, 185f);
        return item;
    }

    private static Canvas WorldSign(SceneObject root, Vector3 place, Vector2 size, float metresPerUnit)
    {
        var sign = new SceneObject("Sign") { Layer = Layers.Ui }.AddComponent<Canvas>();
        sign.Mode = CanvasMode.World;
        sign.Transform.SetParent(root.Transform, keepWorldPlace: false);
        sign.Transform.LocalPosition = place;
        ((UiRect)sign.Transform).SizeDelta = size;
        sign.Transform.LocalScale = Vector3.One * metresPerUnit;
        return sign;
    }
}
