using Zorvik.Assets.Sounds;
using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.Kivo.Race.UI;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;

namespace Zorvik.Assets.Screens;

// The player's car, the start and what he is warned of.
internal sealed partial class RaceDisplay
{
    private static UIKivoSpeedometer Dashboard(Component screen)
    {
        Image dash = screen.DisplayPanel(UiAnchor.BottomRight, -Edge, 48f, 500f, 190f, "Dash");
        var meter = dash.SceneObject.AddComponent<UIKivoSpeedometer>();
        meter._gearText = Digits(dash, 150f, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 20f, -16f, 150f, 150f);
        meter._speedValueText = Digits(dash, 96f, UiAnchor.BottomRight).At(UiAnchor.BottomRight, -110f, 24f, 220f, 100f);
        meter._speedUnitText = UiKit.Text(dash, UiStyle.Small, "", UiStyle.Quiet, UiAnchor.BottomLeft).At(UiAnchor.BottomRight, -30f, 34f, 72f, 36f);
        meter._throttleImage = Pedal(dash, -38f, UiStyle.Good);
        meter._brakeImage = Pedal(dash, -62f, UiStyle.Accent);
        meter._leds = [.. Enumerable.Range(0, UIKivoSpeedometer.NBLEDS).Select(i =>
            UiKit.Panel(dash, UiStyle.Line, UiStyle.Slant, name: "Light").At(UiAnchor.TopLeft, 34f + i * 29.4f, -16f, 23f, 20f))];
        (meter._greenColor, meter._redColor, meter._blueColor, meter._greyColor) = (UiStyle.Good, UiStyle.Accent, UiStyle.Sky, UiStyle.Line.WithAlpha(0.6f));
        return meter;
    }

    private static Image Pedal(Component dash, float x, Color color)
    {
        Image track = UiKit.Shape(dash, null, UiStyle.Line, "Pedal").At(UiAnchor.MiddleRight, x, 6f, 14f, 64f);
        Image fill = UiKit.Shape(track, null, color, "Fill").Fill();
        (fill.Kind, fill.FillMethod, fill.FillAmount) = (ImageKind.Filled, FillMethod.Vertical, 0f);
        return fill;
    }

    private static UIKivoSpecialCommand Command(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Command").At(UiAnchor.BottomRight, -Edge - 524f, 48f, 300f, 190f);
        var command = root.SceneObject.AddComponent<UIKivoSpecialCommand>();
        UiRect clutch = UiKit.Box(root, "Clutch").Fill();
        command._clutchSceneObject = clutch.SceneObject;
        command._clutchIdleState = Look(clutch, "Idle", UiStyle.Panel);
        command._clutchPressedState = Look(clutch, "Pressed", UiStyle.Good.WithAlpha(0.85f));
        UiKit.Text(clutch, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 14f, 260f, 40f).Says("RACE_DISPLAY_CLUTCH");
        command._clutchWarningText = UiKit.Fit(UiKit.Text(clutch, UiStyle.Plain, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 126f, 420f, 36f).Says("RACE_DISPLAY_HOLD_CLUTCH").SceneObject;
        Key(clutch);

        UiRect drag = UiKit.Box(root, "Drag").Fill();
        command._drsGo = drag.SceneObject;
        command._drsWaitingGo = Look(drag, "Waiting", UiStyle.Panel);
        Image track = UiKit.Shape(command._drsWaitingGo.Transform, null, UiStyle.Line, "Way").At(UiAnchor.BottomCenter, 0f, 8f, 240f, 10f);
        command._drsWaitingGoFill = UiKit.Shape(track, null, UiStyle.Gold, "Fill").Fill();
        (command._drsWaitingGoFill.Kind, command._drsWaitingGoFill.FillAmount) = (ImageKind.Filled, 0f);
        command._drsAvailableGo = Look(drag, "Available", UiStyle.Gold.WithAlpha(0.9f));
        command._drsUsingGo = Look(drag, "Using", UiStyle.Good.WithAlpha(0.9f));
        foreach (SceneObject look in (ReadOnlySpan<SceneObject>)[command._drsWaitingGo, command._drsAvailableGo, command._drsUsingGo])
            UiKit.Text(look.Transform, UiStyle.Heading, "DRS", alignment: UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 18f, 200f, 44f);
        Key(command._drsAvailableGo.Transform);
        return command;
    }

    private static SceneObject Look(Component parent, string name, Color color)
    {
        SceneObject look = UiKit.Panel(parent, color, UiStyle.Slant, name: name).At(UiAnchor.BottomCenter, 0f, 0f, 290f, 112f).SceneObject;
        look.SetActive(false);
        return look;
    }

    /// <summary>What to press for it.</summary>
    private static void Key(Component parent)
    {
        Label key = UiKit.Text(parent, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 64f, 260f, 36f);
        var hint = key.SceneObject.AddComponent<ControlHint>();
        (hint._actions, hint._label) = ([InputActionType.Clutch], key);
    }

    /// <summary>One more red light for each second; then all are green.</summary>
    private static void Lights(Component screen)
    {
        const int Seconds = 6;
        UiRect root = UiKit.Box(screen, "Lights").At(UiAnchor.TopCenter, 0f, -110f, 560f, 110f);
        var lights = root.SceneObject.AddComponent<UIRaceLights>();
        lights._imageSequence = [.. Enumerable.Range(0, Seconds + 1).Select(lit => Row(root, lit, lit == Seconds))];
        lights._bipSfx = StartSounds.Light;
        lights._finalBipSfx = StartSounds.Go;

        static CanvasGroup Row(Component parent, int lit, bool isGo)
        {
            Image row = UiKit.Panel(parent, UiStyle.Ink.WithAlpha(0.85f), UiStyle.Slant, name: $"Lights {lit}").Fill();
            for (int i = 0; i < Seconds - 1; i++)
            {
                Color color = isGo ? UiStyle.Good : i < lit ? UiStyle.Accent : UiStyle.Line.WithAlpha(0.6f);
                UiKit.Shape(row, UiShapes.Disc, color, "Light").At(UiAnchor.MiddleCenter, (i - (Seconds - 2) * 0.5f) * 98f, 0f, 76f, 76f);
            }
            row.SceneObject.SetActive(false);
            return row.SceneObject.AddComponent<CanvasGroup>();
        }
    }

    /// <summary>Before a rolling start.</summary>
    private static void Countdown(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Countdown").At(UiAnchor.MiddleCenter, 0f, 190f, 400f, 300f);
        var countdown = root.SceneObject.AddComponent<RaceCountdownWidget>();
        countdown._digitFade = AnimationCurve.Linear((0f, 1.6f), (0.25f, 1f), (0.8f, 0.9f), (1f, 0f));
        countdown._digitSequence = [.. Enumerable.Range(0, 6).Select(digit => Digits(root, 220f, UiAnchor.MiddleCenter).Fill())];
        for (int i = 0; i < countdown._digitSequence.Count; i++) countdown._digitSequence[i].Text = $"{i}";
    }

    private static void StartMessages(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Start").At(UiAnchor.MiddleCenter, 0f, 180f, 1400f, 200f);
        var messages = root.SceneObject.AddComponent<UIRaceStartMessages>();
        messages._halo = UiKit.Shape(root, UiShapes.Fade, UiStyle.Gold.WithAlpha(0.5f), "Halo").At(UiAnchor.MiddleCenter, 0f, -60f, 900f, 8f);
        messages._perfect = Message("Perfect", "RACE_DISPLAY_PERFECT_START", UiStyle.Gold);
        messages._good = Message("Good", "RACE_DISPLAY_GOOD_START", UiStyle.Text);
        (messages._startFontSize, messages._endFontSize, messages._fadeOutEndScale) = (600f, 84f, Vector3.One * 1.3f);
        messages._sfx = StartSounds.Praise;

        Label Message(string name, string text, Color color)
        {
            Label message = UiKit.Text(root, new TypeStyle(UiStyle.Display, 84f), "", color, UiAnchor.MiddleCenter).Fill().Says(text);
            (message.SizesItself, message.SceneObject.Name) = (false, name);
            message.SceneObject.AddComponent<Shadow>().EffectDistance = new Vector2(4f, -4f);
            return message;
        }
    }

    private static void Warning(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Warning").At(UiAnchor.TopCenter, 0f, -250f, 900f, 100f);
        var warning = root.SceneObject.AddComponent<UIWrongWay>();
        Image panel = UiKit.Panel(root, UiStyle.Accent, UiStyle.Slant, name: "WrongWay").At(UiAnchor.MiddleCenter, 0f, 0f, 720f, 96f);
        UiKit.Text(panel, new TypeStyle(UiStyle.Display, 60f), "", alignment: UiAnchor.MiddleCenter).Fill().Says("RACE_DISPLAY_WRONG_WAY");
        warning._wrongWayVisuals = [panel.SceneObject];
    }
}
