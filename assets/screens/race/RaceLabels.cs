using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Race.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The labels in a race: names above the cars ahead, and markers for the cars behind the player.</summary>
internal sealed partial class RaceLabels : IScreenTexts
{
    /// <summary>A character of 100 units is 40 centimetres high.</summary>
    private const float MetresPerUnit = 0.004f;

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
}
