using Zorvik.Assets.Ui;
using Zorvik.Localization;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;

namespace Zorvik.Assets.Screens;

// Labels with debug information, and signs for the next checkpoint and the nearest car behind the player.
internal sealed partial class RaceLabels
{
    /// <summary>Scale of the checkpoint sign. Up close, its text is about 1 metre high.</summary>
    private const float SignMetresPerUnit = 0.02f;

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
