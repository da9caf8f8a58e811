using Zorvik.Assets.Sounds;
using Zorvik.Kivo.Transition.UI;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.Ui;

// Numbers, bars, images and badges. Most show a sample until the game replaces it.
public static partial class Pieces
{
    /// <summary>An invisible character that begins each sample text. With it, the visual tests find samples that the game didn't replace.</summary>
    public const char SampleMark = '\u200B';

    /// <summary>Adds a text with an amount of a currency, which counts to each new value.</summary>
    public static TextCounter Counter(this Component parent, Consumable currency, string name = "")
    {
        Label label =
            name.Length > 0
                ? parent.Fact(name).WithDigitFont(UiStyle.Gold)
                : UiKit.Fit(UiKit.Text(parent, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight));
        var counter = label.SceneObject.AddComponent<TextCounter>();
        counter._textLabel = label;
        counter._unit = currency;
        return counter;
    }

    /// <summary>Lets the counter's amount fly to another counter, or to a position that the game sets.</summary>
    public static TextCounterTransfertAnimation TransfersTo(this TextCounter from, TextCounter? to)
    {
        TextCounterTransfertAnimation flight = UiKit.Box(from, "Flight").OutsideLayout().AddTransfer(from);
        flight._endCounter = to;
        return flight;
    }

    /// <summary>Lets an amount fly across the screen in several parts, with a sound for each part that arrives.</summary>
    public static TextCounterTransfertAnimation AddTransfer(
        this Component place,
        TextCounter? from,
        TextCounterTransfertAnimation.Mode mode = TextCounterTransfertAnimation.Mode.FixedTime
    )
    {
        var flight = place.SceneObject.AddComponent<TextCounterTransfertAnimation>();
        flight._startCounter = from;
        flight._mode = mode;
        flight._sfxOnArrival = MenuSounds.Coin;
        return flight;
    }

    /// <summary>Adds a bar that fills from 0 to 1 through its <see cref="Image.FillAmount"/>.</summary>
    public static Image Gauge(this Component parent, string name = "")
    {
        UiRect row = UiKit.Box(parent, "Gauge").Sized(height: name.Length > 0 ? UiStyle.FactHeight : 18f);
        if (name.Length > 0)
            UiKit.Text(row, UiStyle.Small, "", UiStyle.Muted).Part(0f, 0.4f, 24f, 0f).WithText(name);
        Image track = UiKit.Shape(row, null, UiStyle.Line, "Track").Part(name.Length > 0 ? 0.42f : 0f, 1f, 0f, 24f);
        track.UiRect.AnchorMin = new(track.UiRect.AnchorMin.X, 0.5f);
        track.UiRect.AnchorMax = new(1f, 0.5f);
        track.UiRect.SizeDelta = new Vector2(track.UiRect.SizeDelta.X, 14f);
        Image fill = UiKit.Shape(track, null, UiStyle.Accent, "Fill").Fill();
        fill.Kind = ImageKind.Filled;
        fill.FillAmount = 0.6f;
        fill.Slant = UiStyle.Slant;
        track.Slant = UiStyle.Slant;
        return fill;
    }

    /// <summary>Adds an image that keeps its aspect ratio.</summary>
    public static Image Picture(this Component parent, float width = 200f, float height = 200f)
    {
        Image picture = UiKit.Shape(parent, UiShapes.Sample, Color.White, "Picture").Sized(width, height);
        picture.KeepsAspectRatio = true;
        return picture;
    }

    /// <summary>Shows the image of a 3D camera including effects. The game sets the camera.</summary>
    public static PostEffectImage View(this Component parent, float width, float height) =>
        UiKit.Box(parent, "View").Sized(width, height).SceneObject.AddComponent<RawImage>().SceneObject.AddComponent<PostEffectImage>();

    public static Image Flag(this Component parent) => parent.Picture(60f, 40f);

    /// <summary>Adds a badge with the number of new items. To hide the badge, hide the returned label's parent.</summary>
    public static Label Badge(this Component owner)
    {
        Image disc = UiKit.Shape(owner, UiShapes.Disc, UiStyle.Accent, "Badge").At(UiAnchor.TopRight, 10f, 10f, 40f, 40f).OutsideLayout();
        return UiKit.Fit(UiKit.Text(disc, UiStyle.Small, "", alignment: UiAnchor.MiddleCenter)).Fill(4f, 0f, 4f).Sample("2");
    }

    /// <summary>Returns the text on a button, a tab or a row.</summary>
    public static Label GetLabel(this Component holder) => holder.GetComponentInChildren<Label>(includeInactive: true)!;

    /// <summary>Shows a text until the game writes its own.</summary>
    public static Label Sample(this Label label, string text)
    {
        label.Text = SampleMark + text;
        return label;
    }

    private static Label WithDigitFont(this Label label, Color color)
    {
        label.Font = UiStyle.Digits;
        label.Color = color;
        return label;
    }
}
