using Zorvik.Assets.Sounds;
using Zorvik.Assets.Ui;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Kivo.Race.UI;
using Zorvik.Localization;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;

namespace Zorvik.Assets.Screens;

// The dashboard, the start lights, the map and the messages.
internal sealed partial class RaceDisplay
{
    /// <summary>Depth of the map's camera. The map is in front of the race, but behind all texts.</summary>
    private const float MapDepth = 50f;

    /// <summary>Space for the dashboard and its margin.</summary>
    private const float DashboardRoom = 524f;

    private static UIKivoSpeedometer Dashboard(Component screen)
    {
        Image dash = screen.DisplayPanel(UiAnchor.BottomRight, -Edge, 48f, 500f, 190f, "Dash");
        var meter = dash.SceneObject.AddComponent<UIKivoSpeedometer>();
        meter._gearText = Digits(dash, 150f, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 20f, -16f, 150f, 150f);
        meter._speedValueText = Digits(dash, 92f, UiAnchor.BottomRight).At(UiAnchor.BottomRight, -112f, 15f, 220f, 100f);
        meter._speedUnitText = UiKit
            .Text(dash, UiStyle.Small, "", UiStyle.Muted, UiAnchor.BottomLeft)
            .At(UiAnchor.BottomRight, -30f, 34f, 72f, 36f);
        meter._rpmValueText = Digits(dash, 25f, UiAnchor.MiddleRight).At(UiAnchor.TopRight, -106f, -42f, 120f, 28f);
        meter._rpmValueText.Color = UiStyle.Muted;
        meter._throttleImage = Pedal(dash, -38f, UiStyle.Good);
        meter._brakeImage = Pedal(dash, -62f, UiStyle.Accent);
        meter._leds = Enumerable
            .Range(0, UIKivoSpeedometer.NBLEDS)
            .Select(i =>
                UiKit.Panel(dash, UiStyle.Line, UiStyle.Slant, name: "Light").At(UiAnchor.TopLeft, 34f + i * 29.4f, -16f, 23f, 20f)
            )
            .ToList();
        meter._greenColor = UiStyle.Good;
        meter._redColor = UiStyle.Accent;
        meter._blueColor = UiStyle.Sky;
        meter._greyColor = UiStyle.Line.WithAlpha(0.6f);
        return meter;
    }

    /// <summary>Adds the steering wheel's display, which is ten centimetres wide.</summary>
    private static UIKivoSpeedometer3D WheelDisplay(Component screen)
    {
        var display = new SceneObject("Display") { Layer = Layers.Ui }.AddComponent<Canvas>();
        display.Transform.SetParent(screen.Transform, keepWorldPlace: false);
        display.Mode = CanvasMode.World;
        display.Transform.LocalScale = Vector3.One * 0.0005f;
        ((UiRect)display.Transform).SizeDelta = new Vector2(200f, 110f);
        UiRect shown = UiKit.Box(display, "Shown").Fill();
        var meter = display.SceneObject.AddComponent<UIKivoSpeedometer3D>();
        meter._canvas = display;
        meter._screen = shown.SceneObject;
        meter._gearText = Digits(shown, 96f, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 6f, 0f, 86f, 100f);
        meter._speedValueText = Digits(shown, 46f, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -10f, 0f, 110f, 60f);
        meter._gearText.Color = UiStyle.Gold;
        meter._leds = Enumerable
            .Range(0, UIKivoSpeedometer.NBLEDS)
            .Select(i => UiKit.Shape(shown, null, UiStyle.Line, "Light").At(UiAnchor.TopLeft, 4f + i * 12.9f, 4f, 10f, 8f))
            .ToList();
        return meter;
    }

    private static Image Pedal(Component dash, float x, Color color)
    {
        Image track = UiKit.Shape(dash, null, UiStyle.Line, "Pedal").At(UiAnchor.MiddleRight, x, 6f, 14f, 64f);
        Image fill = UiKit.Shape(track, null, color, "Fill").Fill();
        fill.Kind = ImageKind.Filled;
        fill.FillMethod = FillMethod.Vertical;
        fill.FillAmount = 0f;
        return fill;
    }

    private static UIKivoSpecialCommand Command(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Command").At(UiAnchor.BottomRight, -Edge - DashboardRoom, 48f, 300f, 190f);
        var command = root.SceneObject.AddComponent<UIKivoSpecialCommand>();
        UiRect clutch = UiKit.Box(root, "Clutch").Fill();
        command._clutchSceneObject = clutch.SceneObject;
        command._clutchIdleState = AddState(clutch, "Idle", UiStyle.Panel);
        command._clutchPressedState = AddState(clutch, "Pressed", UiStyle.Good.WithAlpha(0.85f));
        UiKit
            .Text(clutch, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 14f, 260f, 40f)
            .WithText("RACE_DISPLAY_CLUTCH");
        // The hint has a background, because the road behind it may be white.
        Image hint = UiKit.Panel(clutch, UiStyle.Panel, UiStyle.Slant, name: "Hint").At(UiAnchor.BottomCenter, 14f, 122f, 340f, 42f);
        UiKit
            .Fit(UiKit.Text(hint, UiStyle.Plain, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .Fill(18f, right: 18f)
            .WithText("RACE_DISPLAY_HOLD_CLUTCH");
        command._clutchWarningText = hint.SceneObject;
        AddKey(clutch);
        clutch.Pressed(command.ClutchButtonPressed, command.ClutchButtonReleased);

        UiRect drag = UiKit.Box(root, "Drag").Fill();
        command._drsGo = drag.SceneObject;
        command._drsWaitingGo = AddState(drag, "Waiting", UiStyle.Panel);
        Image track = UiKit.Shape(command._drsWaitingGo.Transform, null, UiStyle.Line, "Way").At(UiAnchor.BottomCenter, 0f, 8f, 240f, 10f);
        command._drsWaitingGoFill = UiKit.Shape(track, null, UiStyle.Gold, "Fill").Fill();
        command._drsWaitingGoFill.Kind = ImageKind.Filled;
        command._drsWaitingGoFill.FillAmount = 0f;
        command._drsAvailableGo = AddState(drag, "Available", UiStyle.Gold.WithAlpha(0.9f));
        command._drsUsingGo = AddState(drag, "Using", UiStyle.Good.WithAlpha(0.9f));
        foreach (SceneObject look in new[] { command._drsWaitingGo, command._drsAvailableGo, command._drsUsingGo })
        {
            UiKit
                .Text(
                    look.Transform,
                    UiStyle.Heading,
                    "DRS",
                    look == command._drsWaitingGo ? UiStyle.Text : UiStyle.Ink,
                    UiAnchor.MiddleCenter
                )
                .At(UiAnchor.BottomCenter, 0f, look == command._drsUsingGo ? 34f : 18f, 200f, 44f);
        }
        AddKey(command._drsAvailableGo.Transform, UiStyle.Ink);
        command._drsAvailableGo.Transform.Pressed(command.DRSButtonPressed);
        command._audioDisengageDRS = MenuSounds.Flap;
        return command;
    }

    private static SceneObject AddState(Component parent, string name, Color color)
    {
        SceneObject look = UiKit.Panel(parent, color, UiStyle.Slant, name: name).At(UiAnchor.BottomCenter, 0f, 0f, 290f, 112f).SceneObject;
        look.SetActive(false);
        return look;
    }

    /// <summary>Adds the name or icon of the key or button for the clutch, which also activates DRS.</summary>
    private static void AddKey(Component parent, Color? color = null)
    {
        Label key = UiKit.Text(parent, UiStyle.Plain, "", color, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 64f, 260f, 36f);
        var hint = key.SceneObject.AddComponent<ControlHint>();
        hint._actions = [InputActionType.Clutch];
        hint._label = key;
    }

    /// <summary>Adds the start lights. Another one turns red each second, until all turn green.</summary>
    private static void AddLights(Component screen, float top = 110f)
    {
        const int Seconds = 6;
        UiRect root = UiKit.Box(screen, "Lights").At(UiAnchor.TopCenter, 0f, -top, 560f, 110f);
        var lights = root.SceneObject.AddComponent<UIRaceLights>();
        lights._imageSequence = [.. Enumerable.Range(0, Seconds + 1).Select(lit => Row(root, lit, lit == Seconds))];
        lights._bipSfx = StartSounds.Light;
        lights._finalBipSfx = StartSounds.Go;

        static CanvasGroup Row(Component parent, int lit, bool isGo)
        {
            Image row = UiKit.Panel(parent, UiStyle.Ink.WithAlpha(0.85f), UiStyle.Slant, name: $"Lights {lit}").Fill();
            for (int i = 0; i < Seconds - 1; i++)
            {
                Color color =
                    isGo ? UiStyle.Good
                    : i < lit ? UiStyle.Accent
                    : UiStyle.Line.WithAlpha(0.6f);
                UiKit.Shape(row, UiShapes.Disc, color, "Light").At(UiAnchor.MiddleCenter, (i - (Seconds - 2) * 0.5f) * 98f, 0f, 76f, 76f);
            }
            row.SceneObject.SetActive(false);
            return row.SceneObject.AddComponent<CanvasGroup>();
        }
    }

    /// <summary>Adds the countdown to a rolling start.</summary>
    private static void AddCountdown(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Countdown").At(UiAnchor.MiddleCenter, 0f, 190f, 400f, 300f);
        var countdown = root.SceneObject.AddComponent<RaceCountdownWidget>();
        countdown._digitFade = AnimationCurve.Linear((0f, 1.6f), (0.25f, 1f), (0.8f, 0.9f), (1f, 0f));
        countdown._digitSequence = [.. Enumerable.Range(0, 6).Select(digit => Digits(root, 220f, UiAnchor.MiddleCenter).Fill())];
        // Add dark edges, because the sun may be right behind the digits.
        foreach (Label digit in countdown._digitSequence)
        {
            foreach (float side in new[] { 6f, -6f })
            {
                var edge = digit.SceneObject.AddComponent<Shadow>();
                edge.EffectDistance = new Vector2(side, -side);
                edge.EffectColor = UiStyle.Ink.WithAlpha(0.7f);
            }
        }
        for (int i = 0; i < countdown._digitSequence.Count; i++)
            countdown._digitSequence[i].Text = i == 0 ? "GO" : $"{i}";
    }

    /// <summary>Adds a map of the roads around the car. It has its own camera.</summary>
    private static MiniMapRenderer Map(SceneObject root)
    {
        SceneObject holder = root.Child("Map");
        var map = holder.GetOrAdd<MiniMapRenderer>();
        // Touch steering needs the corners of the screen. Only players with keys or a gamepad see the map in the lower corner.
        map._center = new Vector2(0.115f, 0.5f);
        map._size = new Vector2(0.17f, 0.3f);
        map._blurSize = 0.3f;
        holder.GetOrAdd<MiniMapOffsetDeviceConnectionHandler>()._miniMapOffset = new Vector2(0f, -0.3f);
        map._worldToScreenRatio = 0.00042f;
        map._bendAngle = 0f;
        map._trackMaterial = MakeMapMaterial("Map roads", UiStyle.Text.WithAlpha(0.9f), shape: 0f);
        map._playerMaterial = MakeMapMaterial("Map player", UiStyle.Accent, shape: 2f);
        map._ghostMaterial = MakeMapMaterial("Map rivals", UiStyle.Gold, shape: 1f);
        map._playerScale = 84f;
        map._ghostScale = 42f;
        Camera eye = holder.Child("Map camera").GetOrAdd<Camera>();
        eye._cullingMask = 1 << SceneLayers.Minimap;
        eye._clear = CameraClear.Nothing;
        eye._depth = MapDepth;
        eye._isOrthographic = true;
        eye._near = 1f;
        eye._far = 1000f;
        eye._orthographicSize = 100f;
        eye.Transform.LocalPosition = new Vector3(0f, 500f, 0f);
        eye.Transform.LocalEulerAngles = new Vector3(90f, 0f, 0f);
        map._mapCamera = eye;
        return map;

        static Material MakeMapMaterial(string name, Color color, float shape)
        {
            var look = new Material(Shader.Find("Zorvik/UI/Minimap")!) { Name = name };
            look.SetColor("_Color", color);
            look.SetFloat("_Shape", shape);
            return look;
        }
    }

    private static void StartMessages(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Start").At(UiAnchor.MiddleCenter, 0f, 180f, 1400f, 200f);
        var messages = root.SceneObject.AddComponent<UIRaceStartMessages>();
        messages._halo = UiKit
            .Shape(root, UiShapes.Fade, UiStyle.Gold.WithAlpha(0.5f), "Halo")
            .At(UiAnchor.MiddleCenter, 0f, -60f, 900f, 8f);
        messages._perfect = Message("Perfect", "RACE_DISPLAY_PERFECT_START", UiStyle.Gold);
        messages._good = Message("Good", "RACE_DISPLAY_GOOD_START", UiStyle.Text);
        messages._startFontSize = 600f;
        messages._endFontSize = 84f;
        messages._fadeOutEndScale = Vector3.One * 1.3f;
        messages._sfx = StartSounds.Praise;

        Label Message(string name, string text, Color color)
        {
            Label message = UiKit.Text(root, new TypeStyle(UiStyle.Display, 84f), "", color, UiAnchor.MiddleCenter).Fill().WithText(text);
            message.IsAutoSized = false;
            message.SceneObject.Name = name;
            message.SceneObject.AddComponent<Shadow>().EffectDistance = new Vector2(4f, -4f);
            return message;
        }
    }

    /// <summary>Adds the messages, which are shown below the clock and the positions, the newest first.</summary>
    private static void AddMessages(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Messages").At(UiAnchor.MiddleLeft, 60f, -60f, 420f, 260f);
        var manager = root.SceneObject.AddComponent<HUDMessagesManager>();
        manager._messageItemRoot = UiKit.Column(root).Fill();
        manager._messageItemModel = Message(manager._messageItemRoot);
        manager._messageData = new HUDMessagesData { Name = "Race messages" };
        manager._messageData._messagesConfigs =
        [
            Config(HUDMessageType.CornerCut, "RACE_MESSAGE_CORNER_CUT", UiStyle.Accent, UiShapes.Cross),
            Config(HUDMessageType.WrongWay, "RACE_DISPLAY_WRONG_WAY", UiStyle.Accent, UiShapes.Cross),
            Config(HUDMessageType.Contact, "RACE_MESSAGE_CONTACT", UiStyle.Accent, UiShapes.Cross),
            Config(HUDMessageType.DRSEnabled, "RACE_MESSAGE_DRS", UiStyle.Good, UiShapes.Check),
            Config(HUDMessageType.SpeedTrap, "RACE_MESSAGE_SPEED_TRAP", UiStyle.Sky, UiShapes.Next),
            Config(HUDMessageType.ManualGears, "RACE_MESSAGE_MANUAL_GEARS", UiStyle.Sky, UiShapes.Check),
            Config(HUDMessageType.AutomaticGears, "RACE_MESSAGE_AUTOMATIC_GEARS", UiStyle.Sky, UiShapes.Check),
            Config(HUDMessageType.RivalOut, "RACE_MESSAGE_RIVAL_OUT", UiStyle.Good, UiShapes.Check),
            Config(HUDMessageType.RivalDisconnected, "RACE_MESSAGE_RIVAL_UNHEARD", UiStyle.Gold, UiShapes.Check),
            Config(HUDMessageType.RivalLeft, "RACE_MESSAGE_RIVAL_LEFT", UiStyle.Good, UiShapes.Check),
            Config(HUDMessageType.Stuck, "RACE_MESSAGE_STUCK", UiStyle.Sky, UiShapes.Next),
        ];

        // The display activates its direct children. The penalty's panel must stay hidden, so it has a parent of its own.
        UiRect place = UiKit.Box(screen, "Penalty").At(UiAnchor.BottomRight, -60f, 250f, 340f, 52f);
        var penalty = place.SceneObject.AddComponent<UIEnginePenalty>();
        Image panel = UiKit.Panel(place, UiStyle.Accent, UiStyle.Slant, name: "Engine").Fill();
        UiKit
            .Text(panel, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter)
            .Fill(12f, right: 12f)
            .WithText("RACE_DISPLAY_ENGINE_PENALTY");
        panel.SceneObject.SetActive(false);
        penalty._enginePenaltyVisuals = [panel.SceneObject];

        static HUDMessageConfig Config(HUDMessageType type, string text, Color color, Sprite icon) =>
            new()
            {
                _type = type,
                _text = new LocalizedString(text),
                _icon = icon,
                _iconBGColor = color,
                _textBGColor = UiStyle.Panel,
            };

        static HUDMessageItem Message(Component parent)
        {
            UiRect place = UiKit.Box(parent, "Message").Sized(400f, 52f);
            UiRect sliding = UiKit.Box(place, "Sliding").At(UiAnchor.MiddleLeft, 0f, 0f, 400f, 52f);
            var item = place.SceneObject.AddComponent<HUDMessageItem>();
            item._sliding = sliding;
            item._group = sliding.SceneObject.AddComponent<CanvasGroup>();
            item._textBackground = UiKit.Panel(sliding, UiStyle.Panel, UiStyle.Slant, name: "Ground").Fill();
            item._iconBackground = UiKit
                .Panel(sliding, UiStyle.Accent, UiStyle.Slant, name: "Mark")
                .At(UiAnchor.MiddleLeft, 10f, 0f, 34f, 34f);
            item._icon = UiKit.Shape(item._iconBackground, UiShapes.Disc, UiStyle.Text, "Icon").Fill(3f, 3f, 3f, 3f);
            item._message = UiKit.Fit(UiKit.Text(sliding, UiStyle.Plain, "")).Fill(60f, right: 16f);
            return item;
        }
    }

    private static void Warning(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Warning").At(UiAnchor.TopCenter, 0f, -250f, 900f, 100f);
        var warning = root.SceneObject.AddComponent<UIWrongWay>();
        Image panel = UiKit.Panel(root, UiStyle.Accent, UiStyle.Slant, name: "WrongWay").At(UiAnchor.MiddleCenter, 0f, 0f, 720f, 96f);
        UiKit
            .Text(panel, new TypeStyle(UiStyle.Display, 60f), "", alignment: UiAnchor.MiddleCenter)
            .Fill()
            .WithText("RACE_DISPLAY_WRONG_WAY");
        warning._wrongWayVisuals = [panel.SceneObject];
    }
}
