using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Small marks that say what something is.</summary>
internal static class Tooltips
{
    public const float Size = 28f;

    private const float Width = 440f, Height = 116f;

    /// <summary>The tip's text opens below it, and over whatever comes later on the screen it lies behind.</summary>
    public static Component Add(Component parent, TooltipType type)
    {
        Image disc = UiKit.Shape(parent, UiShapes.Ring, UiStyle.Quiet, $"{type}?");
        var bubble = disc.SceneObject.AddComponent<TooltipBubble>();
        (bubble._tooltipType, bubble._bubbleGo) = (type, disc.SceneObject);
        bubble._button = UiKit.Control<ButtonClassic>(disc);
        // Keys would have to pass all of them on their way.
        bubble._button.Navigation = default;
        UiKit.Text(disc, UiStyle.Small, "?", UiStyle.Quiet, UiAnchor.MiddleCenter).Fill();
        Image inset = UiKit.Panel(disc, UiStyle.Raised, name: "Inset").At(UiAnchor.TopCenter, 0f, -Size - 22f, Width, Height);
        bubble._insetText = UiKit.Paragraph(inset, UiStyle.Small, alignment: UiAnchor.MiddleLeft).Fill(22f, 10f, 22f, 10f);
        (bubble._insetGo = inset.SceneObject).SetActive(false);
        return disc;
    }

    /// <summary>Words that something else opens. The next touch closes them.</summary>
    public static Image AddNote(Component parent, string text)
    {
        Image note = UiKit.Panel(parent, UiStyle.Raised, name: "Note");
        UiKit.Fit(UiKit.Paragraph(note, UiStyle.Small, alignment: UiAnchor.MiddleLeft)).Fill(22f, 10f, 22f, 10f).Says(text);
        note.SceneObject.AddComponent<TooltipBubble>()._insetGo = note.SceneObject;
        note.SceneObject.SetActive(false);
        return note;
    }
}
