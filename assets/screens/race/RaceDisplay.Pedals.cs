using Zorvik.Assets.Ui;
using Zorvik.UI.RaceHUD;
using Control = ITouchController.Control;

namespace Zorvik.Assets.Screens;

// The touch controls.
internal sealed partial class RaceDisplay
{
    private static void AddPedals(Component screen)
    {
        Pedal(screen, Control.Accelerator, UiStyle.Good, "▲", 0f);
        Pedal(screen, Control.Brake, UiStyle.Accent, "■", 0f);
        Pedal(screen, Control.SteerLeft, UiStyle.Sky, "◀", -800f);
        Pedal(screen, Control.SteerRight, UiStyle.Sky, "▶", 800f);
        UIRacePedal wheel = Pedal(screen, Control.VirtualWheel, UiStyle.Sky, "", 0f);
        Image spoke = UiKit.Shape(wheel, null, UiStyle.Sky, "Spoke").At(UiAnchor.MiddleCenter, 0f, 0f, 200f, 16f);
        UiKit.Shape(spoke, null, UiStyle.Sky, "Spoke").At(UiAnchor.TopCenter, 0f, 0f, 16f, 108f);
    }

    private static UIRacePedal Pedal(Component screen, Control control, Color color, string sign, float x)
    {
        float size = control == Control.VirtualWheel ? 280f : 170f;
        UiRect place = UiKit.Box(screen, control.ToString()).At(UiAnchor.MiddleCenter, x, 0f, size, size);
        UiKit.Shape(place, UiShapes.Disc, UiStyle.Ink.WithAlpha(0.35f), "Ground").Fill();
        UiKit.Shape(place, UiShapes.Ring, color, "Edge").Fill();
        if (sign.Length > 0)
            UiKit.Text(place, UiStyle.Heading, sign, color, UiAnchor.MiddleCenter).Fill();
        var pedal = place.SceneObject.AddComponent<UIRacePedal>();
        pedal._controlType = control;
        pedal._canvasGroup = place.SceneObject.AddComponent<CanvasGroup>();
        pedal._canvasGroup.Alpha = 0f;
        pedal._scaleByAspectRatio = 0.8f;
        return pedal;
    }
}
