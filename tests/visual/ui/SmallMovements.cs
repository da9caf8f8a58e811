/*
 * Arranges several small animations on one page. Show only builds the objects and sets the fields
 * of the components, which then move by themselves. The flags and the button are built under
 * inactive parents, so that their components start with everything in place.
 */
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Visual;

/// <summary>Small animations over a blurred image.</summary>
internal sealed class SmallMovements : GameScreen
{
    public override string Shows => "a swaying sign, flags that cross-fade, a flashing button and a flying card over a blurred image";

    protected override void Show()
    {
        Image ground = UiKit.Shape(Place, null, Color.White, "Ground").Fill();
        UIHelpers.LoadImage(SeriesCircuits.All[0].Design.PicturePath, ground, null, GetType());
        var blur = ground.SceneObject.AddComponent<UIBlurBackground>();
        blur._blurMat = new Material(Shader.Find(GameShaders.BackgroundBlur)!);
        blur._imgColor = new Color(0.7f, 0.7f, 0.75f);

        Image sign = UiKit.Panel(Place, UiStyle.Gold, throwsShadow: true, name: "Sign").At(UiAnchor.TopLeft, 200f, -120f, 300f, 160f);
        // The pivot lies 0.4 * 160 = 64 units above the top edge, so the sign sways as if it hung
        // from a point over it.
        sign.UiRect.Pivot = new Vector2(0.5f, 1.4f);
        UiKit.Text(sign, UiStyle.Heading, "PIT LANE", UiStyle.Ink, UiAnchor.MiddleCenter).Fill();
        sign.SceneObject.AddComponent<UIRollOscillator>();

        UiRect flags = UiKit.Box(Place, "Flags").At(UiAnchor.TopCenter, -200f, -120f, 320f, 214f);
        // Inactive until both images and the list of flags are assigned, since the fader needs
        // them when it starts.
        flags.SceneObject.SetActive(false);
        var fader = flags.SceneObject.AddComponent<SpriteCrossFader>();
        fader._imageBack = UiKit.Shape(flags, null, Color.White, "Back").Fill();
        fader._imageFront = UiKit.Shape(flags, null, Color.White, "Front").Fill();
        fader._spriteList = [.. new[] { "NO", "GR", "IE" }.Select(static code => Resources.Load<Sprite>(Countries.PathOf(code))!)];
        flags.SceneObject.SetActive(true);

        UiRect corner = UiKit.Box(Place, "Corner").At(UiAnchor.TopRight, -200f, -160f, 260f, UiStyle.ButtonHeight);
        // Inactive so that the scaler finds the finished button and its flag already set when it
        // starts.
        corner.SceneObject.SetActive(false);
        UiKit.Button(corner, "COLLECT", isMain: true).Fill().FlashesRepeatedly();
        corner.SceneObject.AddComponent<UIResolutionScaler>()._checkOnUpdate = true;
        corner.SceneObject.SetActive(true);

        Image card = UiKit.Panel(Place, UiStyle.Accent, throwsShadow: true, name: "Card").At(UiAnchor.BottomLeft, 200f, 160f, 180f, 250f);
        // An empty box of the card's size, which serves only as the target of the flight.
        UiRect goal = UiKit.Box(Place, "Goal").At(UiAnchor.BottomRight, -200f, 400f, 180f, 250f);
        var flight = card.SceneObject.AddComponent<TranslationAnimation>();
        flight._animWrapMode = TranslationAnimationWrapMode.PingPong;
        // The sideways deviation is zero at both ends and largest halfway, which bends the path
        // into an arc that still meets the start and the goal.
        flight._verticalDevCurve = AnimationCurve.Smooth((0f, 0f), (0.5f, 1f), (1f, 0f));
        // Starts the flight, so the fields above must be set by now.
        flight.Animate(null, goal, 2f, AnimationCurve.Smooth((0f, 0f), (1f, 1f)));
    }
}
