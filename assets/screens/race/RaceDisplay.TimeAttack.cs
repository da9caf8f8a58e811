using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;

namespace Zorvik.Assets.Screens;

// The display for time attacks, derbies and developers' test races.
internal sealed partial class RaceDisplay
{
    private static SceneObject MakeTimeAttack(SceneObject holder, bool hasRivals, bool mayBeShared)
    {
        SceneObject root = holder.Child("RaceDisplay");
        Canvas screen = UiKit.Screen("Screen");
        screen.Transform.SetParent(root.Transform, keepWorldPlace: false);
        var frame = screen.SceneObject.AddComponent<IUIRaceHud>();
        frame._defaultSelectable = Keys(screen);
        UiRect clock = UiKit.Box(screen, "Clock").Fill();
        clock.SceneObject.AddComponent<CanvasGroup>();
        var hud = clock.SceneObject.AddComponent<UITimeAttackHud>();
        frame._specializedHud = hud;
        hud._digitWidth = 0.64f;

        Image panel = clock.DisplayPanel(UiAnchor.TopCenter, 0f, -34f, 420f, 112f, "Time");
        hud._lapTimeLabel = Digits(panel, 56f, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 8f, 400f, 66f);
        hud._lapCaption = UiKit
            .Text(panel, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.TopCenter, -38f, -10f, 110f, 30f)
            .WithText(DriveTexts.Lap)
            .SceneObject;
        hud._lapLabel = UiKit.Text(panel, UiStyle.Small, "").At(UiAnchor.TopCenter, 80f, -10f, 110f, 30f);
        if (hasRivals)
        {
            hud._positionLabel = Digits(clock.DisplayPanel(UiAnchor.TopLeft, Edge, -34f, 200f, 84f, "Position"), 52f, UiAnchor.MiddleCenter)
                .Fill();
        }
        AddCheckpointResult(clock);
        UiRect times = OwnTimes(clock);
        UiRect hints = Hints(clock);
        var scaler = screen.SceneObject.AddComponent<RaceHudScaler>();
        hud._speedometer = Dashboard(clock);
        scaler._scaler = screen.GetComponent<CanvasScaler>()!;
        scaler._speedometer = (UiRect)hud._speedometer.Transform;
        WheelDisplay(clock);
        frame._map = Map(root);
        AddLights(clock, top: 164f);
        Warning(clock);
        AddPedals(clock);
        frame._pauseButton = PauseButton(clock, frame, hasRivals ? Edge + 216f : Edge);
        if (!mayBeShared)
            return root;
        // In local multiplayer, the hints are larger and further down.
        var lower = hints.SceneObject.AddComponent<RacerViewUIMultiplayerAdaptor>();
        lower._positionAdapting = RacerViewUIMultiplayerAdaptor.TransformBehaviour.Offset;
        lower._positionAdaptation = new Vector3(0f, -170f, 0f);
        lower._adaptScale = true;
        lower._scale = Vector3.One * 1.6f;
        HideInMultiplayer(times);
        HideInMultiplayer(frame._pauseButton);
        Share(root, screen, hud, scaler, frame);
        return root;
    }

    /// <summary>Adds the panel below the clock that shows the time difference and the speed at each checkpoint.</summary>
    private static void AddCheckpointResult(Component clock)
    {
        UiRect place = UiKit.Box(clock, "Checkpoint").At(UiAnchor.TopCenter, -12f, -156f, 420f, 60f);
        var passing = place.SceneObject.AddComponent<UICheckpoint>();
        passing._canvasGroup = place.SceneObject.AddComponent<CanvasGroup>();
        passing._background = UiKit.Panel(place, UiStyle.Good, UiStyle.Slant, name: "Ground").Fill();
        passing._betterTimeColor = UiStyle.Good;
        passing._worseTimeColor = UiStyle.Accent;
        passing._deltaTime = Digits(passing._background, 38f, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 16f, 0f, 220f, 56f);
        passing._speed = UiKit
            .Text(passing._background, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleRight, -16f, 0f, 170f, 56f);
    }

    /// <summary>Adds control hints on the left, above the map.</summary>
    private static UiRect Hints(Component clock)
    {
        const float Row = 34f;
        const float Width = 580f;
        UiRect place = UiKit.Box(clock, "Hints").At(UiAnchor.TopLeft, Edge, -130f, Width, Row * DriveTexts.Controls.Length + 24f);
        var hints = place.SceneObject.AddComponent<UIDriveHints>();
        hints._group = place.SceneObject.AddComponent<CanvasGroup>();
        Image ground = UiKit.Panel(place, UiStyle.Panel, UiStyle.Slant, name: "Ground").Fill();
        for (int i = 0; i < DriveTexts.Controls.Length; i++)
        {
            Label keys = UiKit.Fit(UiKit.Text(ground, UiStyle.Small, "")).At(UiAnchor.TopLeft, 52f, -12f - i * Row, 190f, Row);
            var hint = keys.SceneObject.AddComponent<ControlHint>();
            hint._actions = DriveTexts.Controls[i].Actions;
            hint._label = keys;
            UiKit
                .Fit(UiKit.Text(ground, UiStyle.Small, "", UiStyle.Muted))
                .At(UiAnchor.TopLeft, 256f, -12f - i * Row, Width - 290f, Row)
                .WithText(DriveTexts.Controls[i].Meaning);
        }
        return place;
    }

    private static UiRect OwnTimes(Component clock)
    {
        UiRect place = UiKit.Box(clock, "Own").Fill();
        var times = place.SceneObject.AddComponent<UILapTimes>();
        times._last = OwnTime(place, DriveTexts.Last, UiStyle.Text, 0);
        times._best = OwnTime(place, DriveTexts.Best, UiStyle.Gold, 1);
        times._gap = OwnTime(place, DriveTexts.Gap, UiStyle.Text, 2);
        times._gapRow = times._gap.Transform.Parent!.SceneObject;
        times._won = UiStyle.Good;
        times._lost = UiStyle.Accent;
        return place;
    }

    private static Label OwnTime(Component screen, GameText name, Color color, int row)
    {
        Image panel = screen.DisplayPanel(UiAnchor.TopRight, -60f - row * 12f, -34f - row * 58f, 320f, 52f, name.English);
        UiKit.Text(panel, UiStyle.Small, "", UiStyle.Muted).Fill(26f).WithText(name);
        Label time = Digits(panel, 32f, UiAnchor.MiddleRight).Fill(right: 26f);
        time.Color = color;
        return time;
    }
}
