using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.Ui;

// Switches, animations and changes of appearance.
public static partial class Pieces
{
    /// <summary>Adds a row with an on/off switch.</summary>
    public static ButtonToggle Switch(this Component parent, string text)
    {
        HorizontalLayout row = parent.ListRow();
        UiKit.Text(row, UiStyle.Action, "").Sized(200f, UiStyle.RowHeight, flexible: 1f).WithText(text);
        return UiKit.Switch(row);
    }

    /// <summary>Adds a number that animates to each new value.</summary>
    public static TextAnimator RunningNumber(this Component parent, string name) =>
        parent.Fact(name).WithDigitFont(UiStyle.Text).Sample("128").AnimatesNumber();

    /// <summary>Makes the label's number count to each new value.</summary>
    public static TextAnimator AnimatesNumber(this Label label)
    {
        var number = label.SceneObject.AddComponent<TextAnimator>();
        number._text = label;
        return number;
    }

    /// <summary>Adds an animation in which the image pulses in another colour a few times. The game starts it.</summary>
    public static PulseColor WithColorPulse(this Image target, Color color, int times = 3, float secondsEach = 0.8f)
    {
        var pulse = target.SceneObject.AddComponent<PulseColor>();
        pulse._image = target;
        pulse._targetColor = color;
        pulse._nbRepetitions = times;
        pulse._period = secondsEach;
        return pulse;
    }

    /// <summary>Makes the object pulse at intervals while it is visible.</summary>
    public static T PulsesRepeatedly<T>(this T target, float secondsBetween = 3f)
        where T : Component
    {
        var repeater = target.SceneObject.AddComponent<AnimationRepeater>();
        repeater._animationToTrigger = [target.WithPulse()];
        repeater._repeatDelay = secondsBetween;
        return target;
    }

    /// <summary>Adds an animation in which the object grows slightly and shrinks again. The game starts it.</summary>
    public static AnimationGenerator WithPulse(this Component target)
    {
        var swell = new GeneratedAnimation { _trigger = GeneratedAnimationTrigger.ScriptCalled, _animatedPropertiesFlag = 1 };
        swell.RepairScriptedBehaviour();
        swell._animationName = swell.GetAnimationName();
        var size = swell.AnimatedProperties[(int)GeneratedAnimationProperty.LocalScale]!;
        size._enabled = true;
        size._pingPong = true;
        size._curve = CurveType.EaseInOut;
        size._animationDuration = 0.4f;
        size._endValue = new Vector3(1.06f, 1.06f, 1f);

        var clips = target.SceneObject.AddComponent<ClipPlayer>();
        clips._playsAutomatically = false;
        var generator = target.SceneObject.AddComponent<AnimationGenerator>();
        generator._generatedAnimations = [swell];
        return generator;
    }

    /// <summary>Makes the button flash every few seconds while it can be pressed.</summary>
    public static ButtonClassic FlashesRepeatedly(this ButtonClassic button)
    {
        Image flare = UiKit.Panel(button, Color.White.WithAlpha(0f), UiStyle.Slant, name: "Flare").Fill();
        flare.OutsideLayout();
        var flash = new GeneratedAnimation { _trigger = GeneratedAnimationTrigger.ScriptCalled, _animatedPropertiesFlag = 1 };
        flash.RepairScriptedBehaviour();
        flash._animationName = flash.GetAnimationName();
        var color = flash.AnimatedProperties[(int)GeneratedAnimationProperty.Color]!;
        color._enabled = true;
        color._pingPong = true;
        color._curve = CurveType.EaseInOut;
        color._animationDuration = 0.5f;
        color._endColor = Color.White.WithAlpha(0.4f);
        flare.SceneObject.AddComponent<ClipPlayer>()._playsAutomatically = false;
        var generator = flare.SceneObject.AddComponent<AnimationGenerator>();
        generator._generatedAnimations = [flash];
        var again = button.SceneObject.AddComponent<UIFlashingButton>();
        again._buttonScaleAnimation = button.WithPulse();
        again._flareEffectAnimation = generator;
        again._targetButton = button;
        return button;
    }

    /// <summary>Adds an image that covers its parent and keeps its own aspect ratio. Edges that don't fit are cut off.</summary>
    /// <param name="ratio">Width divided by height.</param>
    public static Image CoverImage(this UiRect place, float ratio)
    {
        place.SceneObject.AddComponent<RectMask>();
        Image picture = UiKit.Shape(place, null, Color.White, "Picture").Fill();
        var shape = picture.SceneObject.AddComponent<AspectRatioFitter>();
        shape._aspectMode = AspectRatioFitter.AspectMode.EnvelopeParent;
        shape._aspectRatio = ratio;
        return picture;
    }

    /// <summary>Makes the object fade out and in continuously.</summary>
    public static T FadesInAndOut<T>(this T target, float faintest = 0.3f)
        where T : Component
    {
        var glow = target.SceneObject.AddComponent<AlphaAnimator>();
        glow._currentCanvasGroup = GroupOf(target);
        glow._endAlphaValue = faintest;
        return target;
    }

    /// <summary>Darkens a screen except for a hole over the object that is being explained. The game places the hole.</summary>
    public static HighlightHoleMask Spotlight(this Component screen, float shade = UiStyle.DialogShade)
    {
        UiRect root = UiKit.Box(screen, "Spotlight").Fill();
        var column = root.SceneObject.AddComponent<VerticalLayout>();
        column.ExpandsWidth = true;
        var mask = root.SceneObject.AddComponent<HighlightHoleMask>();
        mask._verticalLayout = column;
        mask._north = Shade(column, Vector2.Zero);
        var row = UiKit.Box(column, "Row").SceneObject.AddComponent<HorizontalLayout>();
        row.ExpandsHeight = true;
        mask._center = Element(row, new Vector2(1f, 0f));
        mask._west = Shade(row, Vector2.Zero);
        mask._centerImage = Element(UiKit.Box(row, "Hole"), Vector2.Zero);
        Shade(row, new Vector2(1f, 0f));
        Shade(column, new Vector2(0f, 1f));
        return mask;

        LayoutElement Shade(Component parent, Vector2 grows) =>
            Element(UiKit.Shape(parent, null, UiStyle.Ink.WithAlpha(shade), "Shade"), grows);

        static LayoutElement Element(Component place, Vector2 grows)
        {
            var element = place.SceneObject.AddComponent<LayoutElement>();
            element.FlexibleSize = grows;
            return element;
        }
    }

    /// <summary>Uses the same size for all texts, so that each of them fits.</summary>
    public static TextSizeLinker ShareTextSize(this Component holder, params Label[] texts)
    {
        var linker = holder.SceneObject.AddComponent<TextSizeLinker>();
        linker._linkedTexts = [.. texts];
        return linker;
    }

    /// <summary>Makes a text readable in front of any image.</summary>
    public static Label WithShadow(this Label label)
    {
        var shadow = label.SceneObject.AddComponent<RichTextShadow>();
        shadow._richText = label;
        shadow._effectDistance = new Vector2(2f, -3f);
        shadow._effectColor = UiStyle.Ink.WithAlpha(0.7f);
        return label;
    }

    /// <summary>Lets the game switch an image or text between two colours.</summary>
    public static ColorSwitcher Colors(this Graphic target, Color on, Color off)
    {
        ColorSwitcher switcher;
        if (target is Label label)
        {
            var text = target.SceneObject.AddComponent<TextColorSwitcher>();
            text._richText = label;
            switcher = text;
        }
        else
        {
            var image = target.SceneObject.AddComponent<ImageColorSwitcher>();
            image._image = (Image)target;
            switcher = image;
        }
        switcher._onColor = on;
        switcher._offColor = off;
        return switcher;
    }

    /// <summary>Lets the game fade several objects in and out together. They keep their current state until the first fade.</summary>
    public static CanvasGroupFader Fader(this Component screen, params Component[] targets)
    {
        var fader = UiKit.Box(screen, "Fader").OutsideLayout().SceneObject.AddComponent<CanvasGroupFader>();
        fader._canvasGroups = [.. targets.Select(GroupOf)];
        fader._fadeInDuration = UiStyle.FadeSeconds;
        fader._fadeOutDuration = UiStyle.FadeSeconds;
        fader.SceneObject.SetActive(false);
        return fader;
    }

    /// <summary>Shows the children one after the other each time the holder is activated.</summary>
    public static ChildObjectsEnabler ShowsChildrenInTurn(this Component holder, float secondsBetween = 0.06f)
    {
        var steps = holder.SceneObject.AddComponent<ChildObjectsEnabler>();
        steps._timeBetweenEachEnable = secondsBetween;
        return steps;
    }

    private static CanvasGroup GroupOf(Component target) =>
        target.GetComponent<CanvasGroup>() ?? target.SceneObject.AddComponent<CanvasGroup>();
}
